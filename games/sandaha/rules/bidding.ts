import { faceOf } from "../../shared/poker/cards";
import { pairsOf } from "./forms";
import { colourOf, type Order, TRUMP } from "./order";
import type { SdhRoom } from "./room";

/** Who wants to bank, and for how little. Seats count from 0. */
export interface Bidding {
  readonly room: SdhRoom;
  /** What each seat has said last: a bid, 0 for a pass, null for nothing yet. */
  readonly calls: readonly (number | null)[];
  /** the standing bid, and whose it is; 0 and -1 when there is none */
  readonly bid: number;
  readonly bidder: number;
  /** 拍: who has doubled the round; -1 for nobody */
  readonly raiser: number;
  /** who is asked; -1 when it is over */
  readonly seat: number;
  /** what each hand obliges its player to */
  readonly duties: readonly Duty[];
  /** who banks when nobody wants to; -1 for nobody */
  readonly heir: number;
}

/** Nothing, to bid once, or to bid the boldest. */
type Duty = "none" | "bid" | "boldest";

/** What the seat that is asked may say. */
export interface BidChoice {
  readonly bids: readonly number[];
  readonly mayPass: boolean;
  readonly mayRaise: boolean;
}

/** Only a bid as low as this may double the round. */
export const RAISED = 50;

/** Cards that are trumps whatever the suit. `order` is that of a round without a trump yet. */
const alwaysTrumps = (order: Order, hand: readonly number[]): number[] =>
  hand.filter((card) => colourOf(order, card) === TRUMP);

function dutyOf(order: Order, hand: readonly number[]): Duty {
  const { bid, boldest, boldestPairs } = order.room.duties;
  const trumps = alwaysTrumps(order, hand);
  if (trumps.length >= boldest || pairsOf(trumps).length >= boldestPairs) return "boldest";
  return trumps.length >= bid ? "bid" : "none";
}

/** Who holds most cards that are always trumps; of equals, whoever is asked first. */
function heirOf(order: Order, hands: readonly (readonly number[])[], first: number): number {
  const seats = hands.map((_, i) => (first + i) % hands.length);
  const count = (seat: number) => alwaysTrumps(order, hands[seat]!).length;
  return seats.reduce((best, seat) => (count(seat) > count(best) ? seat : best));
}

export const beginBidding = (
  order: Order,
  hands: readonly (readonly number[])[],
  first: number,
): Bidding => ({
  room: order.room,
  calls: hands.map(() => null),
  bid: 0,
  bidder: -1,
  raiser: -1,
  seat: first,
  duties: hands.map((hand, seat) => (order.room.rises && seat === first ? "bid" : dutyOf(order, hand))),
  heir: order.room.hasHeir ? heirOf(order, hands, first) : -1,
});

export function choiceOf({ room, bid, raiser, seat, duties, calls }: Bidding): BidChoice {
  const bids = room.bids.slice(bid ? room.bids.indexOf(bid) + 1 : 0);
  const duty = calls[seat] === null ? duties[seat] : "none";
  return {
    bids: duty === "boldest" ? bids.slice(-1) : bids,
    mayPass: duty === "none" || seat < 0,
    mayRaise: room.raises && raiser < 0,
  };
}

/** The bidding after the seat that is asked has bid, or passed with 0; nothing when it may not. */
export function call(bidding: Bidding, bid: number, raises = false): Bidding | undefined {
  const { seat, room } = bidding;
  const { bids, mayPass, mayRaise } = choiceOf(bidding);
  if (bid ? !bids.includes(bid) : !mayPass) return undefined;
  if (raises && !(mayRaise && bid > 0 && bid <= RAISED)) return undefined;
  const said = bidding.calls.map((last, i) => (i === seat ? bid : last));
  const next: Bidding = bid
    ? { ...bidding, calls: said, bid, bidder: seat, raiser: raises ? seat : bidding.raiser }
    : { ...bidding, calls: said };
  const over = { ...next, seat: bid === room.bids.at(-1) ? -1 : nextSeat(next) };
  const isForced = over.seat < 0 && over.bidder < 0 && over.heir >= 0;
  return isForced ? { ...over, bid: room.bids[0]!, bidder: over.heir } : over;
}

/**
 * Whoever can still outbid the standing bid. Where passes aren't for good, a bid asks those again who have passed before
 * it.
 */
function nextSeat({ room, calls, bid, bidder, seat }: Bidding): number {
  const count = calls.length;
  for (let after = 1; after <= count; after++) {
    const next = (seat + after) % count;
    // Once round the table: nobody has outbid it.
    if (next === bidder) return -1;
    const said = calls[next];
    const isOut = said === 0 ? !bid || room.passesForGood : said !== null && room.bidsOnce;
    if (!isOut) return next;
  }
  return -1;
}

/** 冲关: so many 2s, 7s or jokers in a dealt hand are worth one, and each further one as much again. */
const CHONG_GUAN: readonly [least: number, faces: readonly number[]][] = [
  [6, [2]],
  [6, [7]],
  [3, [14, 15]],
];

/** How many times a dealt hand earns the stakes once more, if its player banks and wins; and the cards that do so. */
export function chongGuan({ variant }: SdhRoom, hand: readonly number[]): ChongGuan {
  const found: ChongGuan = { times: 0, cards: [] };
  if (!variant.chongGuan) return found;
  return CHONG_GUAN.reduce(({ times, cards }, [least, faces]) => {
    const held = hand.filter((card) => faces.includes(faceOf(card)));
    if (held.length < least) return { times, cards };
    return { times: times + held.length - least + 1, cards: [...cards, ...held] };
  }, found);
}
export interface ChongGuan {
  times: number;
  cards: readonly number[];
}

/** The bid that it takes to earn them. */
export const chongGuanBid = (times: number): number => (times > 1 ? 60 : 65);
