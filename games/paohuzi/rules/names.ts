/** 名堂: what a won hand is called. */
import { BIG, countCards, isRed, numberOf, POKER_SET } from "../../shared/zipai/cards";
import { CardGroupType, dahuType } from "../../shared/zipai/codes";
import type { ZipaiCardGroup } from "../../shared/zipai/groups";
import type { ZipaiRound } from "../../shared/zipai/round/round";
import type { Win } from "../../shared/zipai/round/witness";

/** A won hand, as far as its names depend on it. */
export interface WonHand extends Omit<Win, "hu"> {
  /** The melds and the groups of the hand. */
  readonly groups: readonly ZipaiCardGroup[];
  /** Those of them that the winner held, the winning card included. */
  readonly own: readonly ZipaiCardGroup[];
  /** What the winning card has made of equal ones, if anything. */
  readonly made: CardGroupType | undefined;
  readonly cards: readonly number[];
  readonly xi: number;
  /** Of each group, in the same order. */
  readonly groupXi: readonly number[];
  readonly reds: number;
  readonly bigs: number;
  readonly isBanker: boolean;
  /** The deck is empty. */
  readonly isLast: boolean;
  /** How often the winner has played a card. */
  readonly plays: number;
  /** How many cards the winner held. */
  readonly held: number;
}

export function wonHand({ win, seats, banker, left, terms }: ZipaiRound): WonHand {
  const { hu, seat, ...others } = win!;
  const groups = [...hu.melds, ...hu.groups];
  const cards = groups.flatMap((group) => group.cards);
  return {
    ...others,
    seat,
    groups,
    cards,
    xi: hu.xi,
    own: hu.groups,
    made: hu.made,
    groupXi: groups.map(({ typ, cards }) => terms.rules.xi(typ, cards[0]!)),
    reds: cards.filter(isRed).length,
    bigs: cards.filter((card) => card !== numberOf(card)).length,
    isBanker: seat === banker,
    isLast: left === 0,
    plays: seats[seat]!.plays,
    held: seats[seat]!.hand.length,
  };
}

export interface Name {
  readonly type: dahuType;
  readonly fits: (hand: WonHand) => boolean;
  /** Names that are part of this one: where it counts, they don't. */
  readonly covers: readonly dahuType[];
}

const T = CardGroupType;
const D = dahuType;
const RUNS: readonly number[] = [T.T_JU, T.T_JU123, T.T_JU2710, T.T_JU1510];
const OWN_TRIPLES: readonly number[] = [T.T_CAN, T.T_WEI, T.T_CHOU_WEI];

const name = (type: dahuType, fits: Name["fits"], ...covers: dahuType[]): Name => ({ type, fits, covers });

/** The same hand by another name. */
export const called = (type: dahuType, like: Name): Name => ({ ...like, type });

const isPairs = ({ groups }: WonHand) => groups.every(({ typ }) => !RUNS.includes(typ));
/** The most cards of one number that the hand has of the small and the big kind alike, or in all. */
const most = ({ cards }: WonHand, count: (small: number, big: number) => number): number => {
  const counts = countCards(cards);
  return Math.max(...POKER_SET.slice(0, 10).map((card) => count(counts[card]!, counts[card + BIG]!)));
};
const empty = ({ groupXi }: WonHand) => groupXi.filter((xi) => xi === 0).length;
const isSequence = ({ cards: [a, b, c] }: ZipaiCardGroup) => b === a! + 1 && c === b + 1;
/** The first cards of all sequences. */
const sequences = ({ groups }: WonHand) => groups.filter(isSequence).map(({ cards }) => cards[0]!);
/** The winning card stands in a group of the hand for which this is true. */
const completes = ({ from, card, own }: WonHand, test: (group: ZipaiCardGroup) => boolean) =>
  from !== "dealt" && own.some((group) => group.cards.includes(card) && test(group));
const isMiddle =
  ({ card }: WonHand) =>
  (group: ZipaiCardGroup) =>
    isSequence(group) && group.cards[1] === card;
const hasGroups = ({ groups }: WonHand, typ: CardGroupType, ...firsts: number[]) =>
  firsts.every((first) => groups.some((group) => group.typ === typ && group.cards[0] === first));
const isRedGroup = ({ cards }: ZipaiCardGroup) => cards.every(isRed);
const waitsSinceDeal = ({ from, plays, isBanker }: WonHand) => from !== "dealt" && plays === Number(isBanker);

export const names = {
  any: name(D.HU_PING_HU, () => true),
  dealt: name(D.hu_tianhu, ({ from }) => from === "dealt"),
  first: name(
    D.hu_dihu,
    ({ from, isBanker, isFirst }) => from !== "dealt" && !isBanker && isFirst,
    D.hu_tinghu,
    D.HU_JU_SHOU,
  ),
  last: name(D.hu_haidihu, ({ from, isLast }) => from !== "dealt" && isLast),
  drawn: name(D.hu_zimo, ({ from }) => from === "drawn" || from === "dealt"),
  /** The hand waited from the deal on. */
  waiting: name(D.hu_tinghu, waitsSinceDeal),
  red: name(D.hu_honghu, ({ reds }) => reds >= 10),
  /** Where thirteen red cards have a name of their own. */
  smallRed: name(D.hu_xiaohong, ({ reds }) => reds >= 10 && reds < 13),
  bigRed: name(D.hu_dahong, ({ reds }) => reds >= 13),
  thirteenRed: name(D.HU_SHI_SAN_HONG, ({ reds }) => reds >= 13),
  manyRed: name(D.HONG_WU, ({ reds }) => reds >= 13, D.hu_honghu),
  fourOrSevenRed: name(D.HU_SI_QI_RED, ({ reds }) => reds === 4 || reds === 7),
  oneRed: name(D.hu_dianhu, ({ reds }) => reds === 1),
  black: name(D.hu_heihu, ({ reds }) => reds === 0),
  pairs: name(D.hu_duiduihu, isPairs),
  redPairs: name(D.RED_HU_PAIRS, (hand) => isPairs(hand) && hand.reds >= 10, D.hu_honghu, D.hu_duiduihu),
  blackPairs: name(D.BLACK_HU_PAIRS, (hand) => isPairs(hand) && hand.reds === 0, D.hu_heihu, D.hu_duiduihu),
  big: name(D.hu_dazihu, ({ bigs }) => bigs >= 18),
  small: name(D.hu_xiaozihu, ({ bigs, cards }) => cards.length - bigs >= 16),
  eighteenSmall: name(D.HU_SHI_BA_XIAO, ({ bigs, cards }) => cards.length - bigs >= 18),
  /** The winner held a single card. */
  single: name(D.hu_shuahou, ({ from, held }) => from !== "dealt" && held === 1),
  /** A red card in every group. */
  redEverywhere: name(D.HU_HUA_MAN_YUAN, ({ groups }) => groups.every(({ cards }) => cards.some(isRed))),
  /** All red cards are in one group, and it has no others. */
  redInOne: name(D.HU_YI_KUAI_BIAN, ({ groups, reds }) =>
    groups.some((group) => isRedGroup(group) && group.cards.length === reds),
  ),
  /** The same, and the winner has made three equal cards of them alone. */
  redTriple: name(D.HU_JIN_WU_CANG_JIAO, ({ groups, reds }) =>
    groups.some((group) => isRedGroup(group) && reds === 3 && OWN_TRIPLES.includes(group.typ)),
  ),
  reunion: name(
    D.HU_DA_TUAN_YUAN,
    (hand) => most(hand, Math.min) === 4,
    D.HU_XIAO_TUAN_YUAN,
    D.HU_BEI_KAO_BEI,
  ),
  smallReunion: name(
    D.HU_XIAO_TUAN_YUAN,
    (hand) => most(hand, (small, big) => small + big) >= 7,
    D.HU_BEI_KAO_BEI,
  ),
  backToBack: name(D.HU_BEI_KAO_BEI, (hand) => most(hand, Math.min) >= 3),
  sameTwice: name(D.HU_YI_BAN_GAO, (hand) => new Set(sequences(hand)).size < sequences(hand).length),
  steps: name(D.HU_BU_BU_GAO, (hand) =>
    sequences(hand).some((first, _, all) => all.includes(first + 1) && all.includes(first + 2)),
  ),
  joined: name(D.HU_SHOU_QIAN_SHOU, (hand) =>
    sequences(hand).some((first, _, all) => all.includes(first + 3)),
  ),
  middle: name(D.HU_ZUAN_NIU_JIAO, (hand) => completes(hand, isMiddle(hand))),
  middleThree: name(
    D.HU_ZHUO_XIAO_SAN,
    (hand) => hand.card === 3 && completes(hand, isMiddle(hand)),
    D.HU_ZUAN_NIU_JIAO,
  ),
  pair: name(D.HU_DAN_DING, (hand) => completes(hand, ({ typ }) => typ === T.T_DUI)),
  drawnFour: name(D.HU_SHEN_LONG_BAIWEI, ({ from, made }) => from === "drawn" && made === T.T_TI),
  twoFours: name(
    D.HU_ER_LONG_XIZHU,
    ({ groups }) =>
      groups.filter(({ cards }) => cards.length === 4).length >= 2 &&
      groups.some((group) => group.typ === T.T_DUI && isRedGroup(group)),
  ),
  gold: name(D.HU_JYMT, (hand) => hasGroups(hand, T.T_JU2710, 2, 2 + BIG)),
  allGold: name(
    D.HU_ZHENG_JYMT,
    (hand) => hasGroups(hand, T.T_JU2710, 2, 2 + BIG) && hasGroups(hand, T.T_JU123, 1, 1 + BIG),
    D.HU_JYMT,
  ),
  allCount: name(D.HU_ALL_XI, (hand) => empty(hand) === 0),
  allButOneCount: name(D.HU_JIA_HANG_HANG, (hand) => empty(hand) === 1),
  exactly10: name(D.HU_XIAO_KA, ({ xi }) => xi === 10),
  exactly20: name(D.HU_DA_KA, ({ xi }) => xi === 20),
  /** A hand without any hu-xi; it counts as if it had many. */
  flat: name(D.HU_PIAO_HU, ({ groupXi }) => groupXi.every((xi) => xi === 0)),
} satisfies Record<string, Name>;
