import { without } from "../../shared/cards";
import { faceOf, pointsOf } from "../../shared/poker/cards";
import { type BidChoice, RAISED } from "../rules/bidding";
import { formsOf, pairsOf } from "../rules/forms";
import { colourOf, type Order, orderOf, strongestFirst, TRUMP } from "../rules/order";
import { legalPlays } from "../rules/play";
import { packOf, type SdhRoom } from "../rules/room";
import { leadOf, missingSuits, type Round, seatOf } from "../rules/round";
import { SDH_Color } from "../rules/sdh-global";
import { winnerOf } from "../rules/tricks";

const SUITS = [
  SDH_Color.SDH_BLACK_COLOR_VALUE,
  SDH_Color.SDH_RED_COLOR_VALUE,
  SDH_Color.SDH_MEI_COLOR_VALUE,
  SDH_Color.SDH_FANG_COLOR_VALUE,
] as const;

/** The best card of an ordinary suit. */
const isTop = ({ room }: Order, card: number): boolean => faceOf(card) === room.variant.plain[0];

// --- before the first card ---

/**
 * How many points the others will probably catch from a banker with this dealt hand and trump, as thousands of rounds
 * between bots have it. The larger the hands, the less a single card says.
 */
function expectedLoss(order: Order, hand: readonly number[]): number {
  const trumps = hand.filter((card) => colourOf(order, card) === TRUMP);
  const aces = hand.filter((card) => isTop(order, card) && !trumps.includes(card));
  const good = 195 * trumps.length + 170 * aces.length + 150 * pairsOf(trumps).length;
  return 220 - good / hand.length;
}

/** The suit with which the hand is best. */
export const chooseTrump = (room: SdhRoom, hand: readonly number[]): number =>
  SUITS.reduce((best, suit) =>
    expectedLoss(orderOf(room, suit), hand) < expectedLoss(orderOf(room, best), hand) ? suit : best,
  );

/**
 * How much more a bot risks than it expects, so that somebody banks at all: at first, and after each deal that nobody has
 * wanted. Who outbids another risks nothing.
 */
const COURAGE = { first: 8, more: 12 };

/** With so little more to lose than it may, a bot doubles the round: about as often in vain as not. */
const DARING = 10;

/** What a player says when asked; 0 passes. */
export interface Said {
  bid: number;
  /** 拍 */
  raises: boolean;
}

/** Bids the least that still can be bid, as long as the hand is worth it. A rare one is worth a low bid that doubles. */
export function chooseBid(
  room: SdhRoom,
  hand: readonly number[],
  { bids, mayRaise }: BidChoice,
  deals: number,
): Said {
  const loss = expectedLoss(orderOf(room, chooseTrump(room, hand)), hand);
  const low = mayRaise ? bids.find((bid) => bid <= RAISED) : undefined;
  if (low !== undefined && low + DARING >= loss) return { bid: low, raises: true };
  const least = bids[0]!;
  // What the others may catch.
  const allowed = room.rises ? 200 - least : least;
  const courage = least === room.bids[0] ? COURAGE.first + COURAGE.more * deals : 0;
  return { bid: allowed + courage >= loss ? least : 0, raises: false };
}

/**
 * Short side suits go; aces, pairs and trumps stay. Points are as safe there as in the hand: the banker keeps the best card
 * for the last trick.
 */
export function chooseBuried(order: Order, hand: readonly number[], count: number): number[] {
  const suitOf = (card: number) => hand.filter((other) => colourOf(order, other) === colourOf(order, card));
  const worth = (card: number) => {
    if (colourOf(order, card) === TRUMP) return 1000 + order.rankOf(card);
    const isPair = hand.filter((other) => other === card).length > 1;
    const ace = isTop(order, card) ? 60 : 0;
    return ace + 5 * suitOf(card).length + (isPair ? 19 : 0) + (order.rankOf(card) % 16);
  };
  return [...hand].sort((a, b) => worth(a) - worth(b)).slice(0, count);
}

// --- tricks ---

/** What a player knows of the others. */
interface Sight {
  order: Order;
  seat: number;
  hand: readonly number[];
  banker: number;
  /** cards that may still be in the others' hands */
  unseen: readonly number[];
  /** by seat: how likely it holds any one of them */
  share: readonly number[];
  /** by seat: the colours that it has shown to have run out of */
  out: readonly ReadonlySet<number>[];
}

function sightOf(round: Round, buried: readonly number[]): Sight {
  const { order, hands, banker, tricks, plays } = round;
  const seat = seatOf(round);
  const hand = hands[seat]!;
  const known = [...hand, ...tricks.flatMap((trick) => trick.plays.flat()), ...plays.flat()];
  if (seat === banker) known.push(...buried);
  const unseen = without(packOf(order.room), known)!;
  return {
    order,
    seat,
    hand,
    banker,
    unseen,
    out: missingSuits(round, colourOf),
    share: hands.map((other) => other.length / unseen.length),
  };
}

/** How likely a seat that has still to play beats the highest play so far. */
function threat(
  { order, unseen, share, out }: Sight,
  seat: number,
  lead: readonly number[],
  top: readonly number[],
) {
  const has = share[seat]!;
  const led = colourOf(order, lead[0]!);
  const isPairs = lead.length > 1;
  const rank = Math.max(...top.map(order.rankOf));
  const any = (cards: readonly number[]): number => {
    const chances = isPairs ? pairsOf(cards).map(() => has ** lead.length) : cards.map(() => has);
    return 1 - chances.reduce((none, chance) => none * (1 - chance), 1);
  };
  const of = (colour: number) =>
    out[seat]!.has(colour) ? [] : unseen.filter((card) => colourOf(order, card) === colour);
  const higher = (cards: readonly number[]) => cards.filter((card) => order.rankOf(card) > rank);
  const follows = colourOf(order, top[0]!) === led ? any(higher(of(led))) : 0;
  if (led === TRUMP) return follows;
  const isOut = (1 - has) ** of(led).length;
  const ruffs = any(colourOf(order, top[0]!) === TRUMP ? higher(of(TRUMP)) : of(TRUMP));
  return follows + (1 - follows) * isOut * ruffs;
}

/** What a card is still good for. */
function worthOf({ order, hand, seat, banker }: Sight, cards: readonly number[]): number {
  // The others need their high trumps for the banker's.
  const slope = seat === banker ? 0.55 : 1.1;
  return cards.reduce((sum, card) => {
    const isTrump = colourOf(order, card) === TRUMP;
    const rank = order.rankOf(card) % 16;
    const torn =
      hand.filter((other) => other === card).length > cards.filter((other) => other === card).length;
    return sum + (isTrump ? 2 + rank * slope : isTop(order, card) ? 5 : rank * 0.15) + (torn ? 1.5 : 0);
  }, 0);
}

/** Who wins the last trick decides the bottom. The best card is for it, the more so the fewer cards are left. */
const LAST_TRICK = 400;
function spends({ order, hand }: Sight, cards: readonly number[]): number {
  const best = Math.max(...hand.map(order.rankOf));
  const count = (of: readonly number[]) => of.filter((card) => order.rankOf(card) === best).length;
  return count(cards) < count(hand) ? 0 : LAST_TRICK / hand.length;
}

/** The lead is worth something, above all for the banker. */
const LEAD = 4;
/** Points that a seat which has still to play probably adds. */
const MORE = { banker: 3.5, others: 2.5 };
/** How many plays of each kind are worth a thought. */
const THOUGHTS = 12;

/** What a bot plays. It knows no more than its player can see; `buried` is what the banker has buried. */
export function choosePlay(round: Round, buried: readonly number[]): readonly number[] {
  const sight = sightOf(round, buried);
  const lead = leadOf(round);
  let [best, most]: [readonly number[], number] = [[], Number.NEGATIVE_INFINITY];
  for (const cards of thoughts(sight, lead)) {
    const value = gainOf(sight, round, cards);
    if (value > most) [best, most] = [cards, value];
  }
  return best;
}

function* thoughts({ order, hand }: Sight, lead: readonly number[]): Generator<readonly number[]> {
  if (!lead.length) {
    yield* legalPlays(order, hand, lead);
    return;
  }
  const weakest = [...hand].sort(strongestFirst(order)).reverse();
  const byPoints = [...weakest].sort((a, b) => pointsOf([b]) - pointsOf([a]));
  const poorest = [...weakest].sort((a, b) => pointsOf([a]) - pointsOf([b]));
  for (const cards of [poorest, weakest, byPoints, [...weakest].reverse()]) {
    let thought = 0;
    for (const play of legalPlays(order, cards, lead)) {
      yield play;
      if (++thought >= THOUGHTS) break;
    }
  }
  const led = colourOf(order, lead[0]!);
  if (hand.some((card) => colourOf(order, card) === led)) return;
  const trumps = hand.filter((card) => colourOf(order, card) === TRUMP);
  yield* formsOf(order, trumps, lead.length);
}

/** What a play brings to the player's side, on the whole, and what it costs. */
function gainOf(sight: Sight, round: Round, cards: readonly number[]): number {
  const { order, seat, banker } = sight;
  const plays = [...round.plays, cards];
  const players = round.hands.length;
  const at = winnerOf(order, plays);
  const winner = (round.leader + at) % players;
  const left = Array.from({ length: players - plays.length }, (_, i) => (seat + 1 + i) % players);
  const beats = (other: number) => threat(sight, other, plays[0]!, plays[at]!);
  const keeps = (others: readonly number[]) => others.reduce((all, other) => all * (1 - beats(other)), 1);
  const bankerWins = winner === banker ? keeps(left) : left.includes(banker) ? beats(banker) * 0.8 : 0;
  const chance = seat === banker ? bankerWins : 1 - bankerWins;
  const more = MORE[seat === banker ? "banker" : "others"];
  const points = pointsOf(plays.flat()) + more * left.length * cards.length;
  const leads = winner === seat ? chance * LEAD : 0;
  // With the last cards there is nothing to save.
  const cost = cards.length === sight.hand.length ? 0 : worthOf(sight, cards) + spends(sight, cards);
  return (2 * chance - 1) * points + leads - cost;
}
