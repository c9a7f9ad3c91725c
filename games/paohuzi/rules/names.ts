/** 名堂: what a won hand is called. */
import { countCards, isRed, numberOf, POKER_SET } from "../../shared/zipai/cards";
import { CardGroupType, dahuType } from "../../shared/zipai/codes";
import type { ZipaiCardGroup } from "../../shared/zipai/groups";
import type { ZipaiRound } from "../../shared/zipai/round/round";
import type { Win } from "../../shared/zipai/round/witness";

/** A won hand, as far as its names depend on it. */
export interface WonHand extends Omit<Win, "hu"> {
  /** The melds and the groups of the hand. */
  readonly groups: readonly ZipaiCardGroup[];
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
    ...{ seat, groups, cards, xi: hu.xi },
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
}

const T = CardGroupType;
const D = dahuType;
const RUNS: readonly number[] = [T.T_JU, T.T_JU123, T.T_JU2710, T.T_JU1510];

const name = (type: dahuType, fits: Name["fits"]): Name => ({ type, fits });
const isPairs = ({ groups }: WonHand) => groups.every(({ typ }) => !RUNS.includes(typ));
/** The numbers of which the hand has so many copies of both the small and the big card. */
const twins = ({ cards }: WonHand, copies: number): number => {
  const counts = countCards(cards);
  return POKER_SET.slice(0, 10).filter((card) => counts[card]! >= copies && counts[card + 16]! >= copies)
    .length;
};
const empty = ({ groupXi }: WonHand) => groupXi.filter((xi) => xi === 0).length;

export const names = {
  any: name(D.HU_PING_HU, () => true),
  dealt: name(D.hu_tianhu, ({ from }) => from === "dealt"),
  first: name(D.hu_dihu, ({ from, isBanker, isFirst }) => from !== "dealt" && !isBanker && isFirst),
  last: name(D.hu_haidihu, ({ from, isLast }) => from !== "dealt" && isLast),
  drawn: name(D.hu_zimo, ({ from }) => from === "drawn" || from === "dealt"),
  /** The hand waited from the deal on. */
  waiting: name(
    D.hu_tinghu,
    ({ from, isFirst, plays, isBanker }) => from !== "dealt" && !isFirst && plays === Number(isBanker),
  ),
  red: name(D.hu_honghu, ({ reds }) => reds >= 10),
  /** Where thirteen red cards have a name of their own. */
  smallRed: name(D.hu_xiaohong, ({ reds }) => reds >= 10 && reds < 13),
  bigRed: name(D.hu_dahong, ({ reds }) => reds >= 13),
  thirteenRed: name(D.HU_SHI_SAN_HONG, ({ reds }) => reds >= 13),
  manyRed: name(D.HONG_WU, ({ reds }) => reds >= 13),
  fourOrSevenRed: name(D.HU_SI_QI_RED, ({ reds }) => reds === 4 || reds === 7),
  oneRed: name(D.hu_dianhu, ({ reds }) => reds === 1),
  black: name(D.hu_heihu, ({ reds }) => reds === 0),
  pairs: name(D.hu_duiduihu, isPairs),
  redPairs: name(D.RED_HU_PAIRS, (hand) => isPairs(hand) && hand.reds >= 10),
  blackPairs: name(D.BLACK_HU_PAIRS, (hand) => isPairs(hand) && hand.reds === 0),
  big: name(D.hu_dazihu, ({ bigs }) => bigs >= 18),
  small: name(D.hu_xiaozihu, ({ bigs, cards }) => cards.length - bigs >= 16),
  /** The winner held a single card. */
  single: name(D.hu_shuahou, ({ from, held }) => from !== "dealt" && held === 1),
  /** 花胡子 */
  redEverywhere: name(D.HU_HUA_MAN_YUAN, ({ groups }) => groups.every(({ cards }) => cards.some(isRed))),
  reunion: name(D.HU_DA_TUAN_YUAN, (hand) => twins(hand, 4) > 0),
  backToBack: name(D.HU_BEI_KAO_BEI, (hand) => twins(hand, 4) === 0 && twins(hand, 3) > 0),
  allCount: name(D.HU_ALL_XI, (hand) => empty(hand) === 0),
  allButOneCount: name(D.HU_JIA_HANG_HANG, (hand) => empty(hand) === 1),
  exactly10: name(D.HU_XIAO_KA, ({ xi }) => xi === 10),
  exactly20: name(D.HU_DA_KA, ({ xi }) => xi === 20),
  /** A hand without any hu-xi; it counts as if it had many. */
  flat: name(D.HU_PIAO_HU, ({ groupXi }) => groupXi.every((xi) => xi === 0)),
} satisfies Record<string, Name>;
