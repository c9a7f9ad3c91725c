import type { Shape } from "../rules/complete";
import { MahjongHuType as Hu } from "../rules/hu-types";
import type { MahjongRules } from "../rules/mahjong-rules";
import { isChi } from "../rules/melds";
import { lacking, lackingPairs } from "../rules/reach";
import type { MahjongSeat } from "../rules/seat";
import { groupOf, isSuited, KINDS, rankOf, SUIT_TILES, type TileCounts } from "../rules/tiles";

/** How many tiles a hand lacks. */
export type Lack = (hand: TileCounts) => number;

/** A hand to play for, and what it brings. */
interface Aim {
  lack: Lack;
  worth: number;
  /** How much less likely each tile that is lacking makes it. */
  step: number;
}

/** For a hand that grows mostly by its own draws. */
const DRAWN = 0.12;
/** Special hands of Changsha mahjong whose triplets everybody's discards can bring. */
const CLAIMED = { triplets: 0.3, suit: 0.25, eyes: 0.25 };
/** What they bring, beside an ordinary one. */
const BIG = 5;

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
  const within = (suits: readonly number[], shape: Shape, more: Omit<Aim, "lack">): Aim[] =>
    weaves.some(({ centerCard: tile }) => isSuited(tile) && !suits.includes(groupOf(tile)))
      ? []
      : [
          {
            lack: ({ counts, wild }) => shaped(shape)({ counts: counts.map(ofSuits(suits)), wild }),
            ...more,
          },
        ];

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
  const plain = { worth: 1, step: DRAWN };
  const big = (lack: Lack, step: number): Aim => ({ lack, worth: BIG, step });
  const hasRun = weaves.some(({ weaveKind }) => isChi(weaveKind));
  return [
    ...(rules.lacksSuit
      ? [
          [1, 2],
          [0, 2],
          [0, 1],
        ].flatMap((suits) => within(suits, shape, plain))
      : [{ lack: ordinary, ...plain }]),
    ...(pairs ? [{ lack: lackingPairs, worth: isChangsha ? BIG : 1, step: DRAWN }] : []),
    ...(isChangsha && !hasRun ? [big(shaped({ noRuns: true }), CLAIMED.triplets)] : []),
    ...(isChangsha && !hasRun && weaves.every(({ centerCard }) => isEye(centerCard))
      ? [big(lackingEyes(3 * groups + 2), CLAIMED.eyes)]
      : []),
    ...(isChangsha
      ? [0, 1, 2].flatMap((suit) => within([suit], {}, { worth: BIG, step: CLAIMED.suit }))
      : []),
  ];
}

const isEye = (tile: number): boolean => isSuited(tile) && rankOf(tile) % 3 === 2;

/** How many of so many tiles are no 2, 5 or 8 yet (将将胡). */
const lackingEyes =
  (size: number): Lack =>
  ({ counts }) =>
    counts.reduce((left, count, place) => (isEye(KINDS[place]!) ? left - count : left), size);

const ofSuits =
  (suits: readonly number[]) =>
  (count: number, place: number): number =>
    place >= SUIT_TILES.length || suits.includes(Math.floor(place / 9)) ? count : 0;
