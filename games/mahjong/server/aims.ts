import type { Shape } from "../rules/complete";
import { MahjongHuType as Hu } from "../rules/hu-types";
import type { MahjongRules } from "../rules/mahjong-rules";
import { isChi } from "../rules/melds";
import { lacking, lackingPairs } from "../rules/reach";
import type { MahjongSeat } from "../rules/seat";
import { groupOf, isSuited, SUIT_TILES, type TileCounts } from "../rules/tiles";

/** How many tiles a hand lacks. */
export type Lack = (hand: TileCounts) => number;

/** A hand to play for, and what it brings. */
interface Aim {
  lack: Lack;
  worth: number;
}

/** What special hands of Changsha mahjong bring, beside an ordinary one. */
const BIG = 3;

/** The hands that a bot may play for. */
export function aimsOf(rules: MahjongRules, { weaves }: MahjongSeat): Aim[] {
  const groups = 4 - weaves.length;
  const knows = (type: Hu) => rules.hands.includes(type);
  const isChangsha = knows(Hu.HU_PENG_PENG);
  const shaped =
    (shape: Shape): Lack =>
    (hand) =>
      lacking(hand, groups, shape);
  /** The same with tiles of some suits only, if the melds allow it. */
  const within = (suits: readonly number[], shape: Shape, worth: number): Aim[] =>
    weaves.some(({ centerCard: tile }) => isSuited(tile) && !suits.includes(groupOf(tile)))
      ? []
      : [{ lack: ({ counts, wild }) => shaped(shape)({ counts: counts.map(ofSuits(suits)), wild }), worth }];

  const { shape, fewestOfSuit = 0 } = rules;
  const melded = new Set(weaves.map(({ centerCard }) => groupOf(centerCard)));
  /** Complete as it is, such a hand doesn't win. */
  const isThin = ({ counts }: TileCounts) =>
    [0, 1, 2].some((suit) => {
      const held = counts.slice(9 * suit, 9 * suit + 9).reduce((sum, count) => sum + count, 0);
      return held > 0 && held < fewestOfSuit && !melded.has(suit);
    });
  const ordinary: Lack = (hand) => shaped(shape)(hand) || Number(isThin(hand));
  const pairs = knows(Hu.HU_QI_DUI) && groups === 4;
  return [
    ...(rules.lacksSuit
      ? [
          [1, 2],
          [0, 2],
          [0, 1],
        ].flatMap((suits) => within(suits, shape, 1))
      : [{ lack: ordinary, worth: 1 }]),
    ...(pairs ? [{ lack: lackingPairs, worth: isChangsha ? BIG : 1 }] : []),
    ...(isChangsha && !weaves.some(({ weaveKind }) => isChi(weaveKind))
      ? [{ lack: shaped({ noRuns: true }), worth: BIG }]
      : []),
    ...(isChangsha ? [0, 1, 2].flatMap((suit) => within([suit], {}, BIG)) : []),
  ];
}

const ofSuits =
  (suits: readonly number[]) =>
  (count: number, place: number): number =>
    place >= SUIT_TILES.length || suits.includes(Math.floor(place / 9)) ? count : 0;
