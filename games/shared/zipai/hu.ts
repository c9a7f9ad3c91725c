/** Is a seat's hand a hu, with how many hu-xi and in which groups, and what does it wait for. */
import { without } from "../cards";
import { countCards, POKER_SET } from "./cards";
import { CardGroupType } from "./codes";
import type { ZipaiCardGroup } from "./groups";
import { fourthCard, makeCall, type OfferedCard, playable, type ZipaiRules, type ZipaiSeat } from "./seat";
import { bestSplit } from "./split";

/** A hand that is complete. */
export interface Hu {
  /** Hu-xi of the melds and the hand together. */
  xi: number;
  /** The open melds; one that the winning card has made a ti or pao is among them. */
  melds: readonly ZipaiCardGroup[];
  /** The cards of the hand, the winning one included. */
  groups: ZipaiCardGroup[];
  /** What the winning card completes, when that is three or four equal cards. */
  made?: CardGroupType | undefined;
}

const T = CardGroupType;

/** The most hu-xi that the seat's cards and the winning one bring when the hand is split without breaking a rule. */
function arrange({ hand, melds }: ZipaiSeat, rules: ZipaiRules, won?: OfferedCard): Hu | undefined {
  const counts = countCards(hand);
  const kept = rules.keepsTriples ? POKER_SET.filter((card) => counts[card]! >= 3) : [];
  const together = kept.map((card): ZipaiCardGroup => {
    const cards = new Array<number>(counts[card]!).fill(card);
    counts[card] = 0;
    return { typ: cards.length === 4 ? T.T_TI : T.T_CAN, cards };
  });
  if (won) counts[won.card]!++;
  // The third equal card decides whether three of them were held, drawn or completed by somebody else's card.
  const typed = (typ: CardGroupType, first: number) => {
    if (typ !== T.T_CAN || first !== won?.card) return typ;
    return won.from === "drawn" ? T.T_WEI : T.T_PENG;
  };
  const loose = counts.reduce((sum, copies) => sum + copies, 0);
  const split = bestSplit(counts, loose % 3 === 2, {
    shapes: rules.shapes,
    xi: (typ, first) => rules.xi(typed(typ, first), first),
  });
  if (!split) return undefined;
  const groups = split.groups.map(({ typ, cards }) => ({ typ: typed(typ, cards[0]!), cards }));
  const xi = [...melds, ...together].reduce(
    (sum, { typ, cards }) => sum + rules.xi(typ, cards[0]!),
    split.xi,
  );
  const made = groups.find(({ typ }) => typ === T.T_WEI || typ === T.T_PENG)?.typ;
  return { xi, melds, groups: [...together, ...groups], made };
}

/** The ways in which the winning card can complete the hand: in the hand, or as the fourth of equal cards. */
export function arrangements(seat: ZipaiSeat, rules: ZipaiRules, won?: OfferedCard): Hu[] {
  const ways = [arrange(seat, rules, won)];
  const fourth = won && fourthCard(seat, won);
  const called = fourth && makeCall(seat, fourth);
  if (called) {
    const way = arrange(called.seat, rules);
    ways.push(way && { ...way, made: called.made[0]!.typ });
  }
  return ways.filter((way) => way !== undefined);
}

/**
 * The seat's best hu with the card on offer (none: with the cards it was dealt), or nothing when the cards do not come
 * out even or bring too few hu-xi.
 */
export function findHu(seat: ZipaiSeat, rules: ZipaiRules, won?: OfferedCard): Hu | undefined {
  const found = arrangements(seat, rules, won).filter(({ xi }) => xi >= rules.minXi);
  const { flatXi } = rules;
  if (flatXi !== undefined) {
    // The least hu-xi that the hand can be split for: none at all, whatever its eye is worth, is a hu of its own.
    const xi: ZipaiRules["xi"] = (typ, first) => (typ === T.T_DUI ? 0 : -rules.xi(typ, first));
    const least = arrangements(seat, { ...rules, xi }, won);
    found.push(...least.filter(({ xi }) => xi === 0).map((way) => ({ ...way, xi: flatXi })));
  }
  return found.sort((a, b) => b.xi - a.xi)[0];
}

/** Hu-xi by winning card, as messages carry a seat's waits. */
export type Waits = Record<number, number>;

/** A game's own measure of a hu: its hu-xi, or nothing when the card does not complete the hand. */
export type HuWorth = (seat: ZipaiSeat, won: OfferedCard) => number | undefined;

/** Measures a hu by its hu-xi under these rules. */
export const byXi =
  (rules: ZipaiRules): HuWorth =>
  (seat, won) =>
    findHu(seat, rules, won)?.xi;

/** The cards that complete the seat's hand, each with what it brings when the seat draws it itself. */
export function findWaits(seat: ZipaiSeat, worth: HuWorth): Waits {
  const own = countCards([...seat.hand, ...seat.melds.flatMap(({ cards }) => cards)]);
  const waits: Waits = {};
  for (const card of POKER_SET) {
    const xi = own[card]! < 4 ? worth(seat, { card, from: "drawn" }) : undefined;
    if (xi !== undefined) waits[card] = xi;
  }
  return waits;
}

/** The cards whose play leaves the hand waiting, each with the waits that it leaves. */
export function findDiscardWaits(seat: ZipaiSeat, rules: ZipaiRules, worth: HuWorth): Record<number, Waits> {
  const plays: Record<number, Waits> = {};
  for (const card of playable(seat.hand, rules)) {
    const waits = findWaits({ ...seat, hand: without(seat.hand, [card])! }, worth);
    if (Object.keys(waits).length > 0) plays[card] = waits;
  }
  return plays;
}
