import { rankOf } from "#games/shared/poker/ranks";
import type { CardGroup } from "#games/shared/poker/table/hand-groups";
import { DTZHandPokerDiKuang as Frame, groupHand } from "../rules/hand";
import type { PlayOptions } from "../rules/plays";

/** A hand with more cards lies in two rows. */
const ROW = 23;
/** Better a few more cards in a row than a rank that lies in both. */
const WORTH = 4;

const SETS: Readonly<Record<number, Pick<CardGroup, "name" | "mood">>> = {
  [Frame.TongZi]: { name: "筒子", mood: "jade" },
  [Frame.Xi]: { name: "喜", mood: "gold" },
  [Frame.DiZha]: { name: "地炸", mood: "red" },
};

/**
 * The hand from the lowest rank to the highest, each set in its frame. When it needs two rows, the highest ranks lie in
 * the upper one; no set is in both.
 */
export const rowsOf =
  (room: PlayOptions) =>
  (cards: readonly number[]): readonly CardGroup[] => {
    const groups = groupHand(cards, room).flatMap(({ cards, frame }): CardGroup[] =>
      frame === Frame.Wu ? cards.map((card) => ({ cards: [card] })) : [{ cards, ...SETS[frame]! }],
    );
    if (cards.length <= ROW) return groups;
    const at = breakOf(groups);
    const [first, ...lower] = groups.slice(0, at);
    return [...groups.slice(at), { ...first!, startsRow: true }, ...lower];
  };

/** How many groups lie in the lower row, which is to be as full as it can. */
function breakOf(groups: readonly CardGroup[]): number {
  let count = 0;
  let [best, least] = [0, Number.POSITIVE_INFINITY];
  for (const [i, { cards }] of groups.entries()) {
    const tears = i > 0 && rankOf(groups[i - 1]!.cards[0]!) === rankOf(cards[0]!);
    const cost = Math.abs(count - ROW) + (tears ? WORTH : 0);
    if (cost < least) [best, least] = [i, cost];
    count += cards.length;
  }
  return best;
}
