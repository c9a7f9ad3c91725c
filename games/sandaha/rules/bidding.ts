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
  /** 六机动必踩: who has to bid once */
  readonly bound: readonly boolean[];
}

/** What the seat that is asked may say. */
export interface BidChoice {
  readonly bids: readonly number[];
  readonly mayPass: boolean;
  readonly mayRaise: boolean;
}

/** Only a bid as low as this may double the round. */
const RAISED = 50;
/** 六机动 */
const BINDING = 6;

/** Cards that are trumps whatever the suit. `order` is that of a round without a trump yet. */
export const alwaysTrumps = (order: Order, hand: readonly number[]): number =>
  hand.filter((card) => colourOf(order, card) === TRUMP).length;

export const beginBidding = (
  order: Order,
  hands: readonly (readonly number[])[],
  first: number,
): Bidding => ({
  room: order.room,
  calls: hands.map(() => null),
  ...{ bid: 0, bidder: -1, raiser: -1, seat: first },
  bound: hands.map((hand) => order.room.mustBid && alwaysTrumps(order, hand) >= BINDING),
});

export function choiceOf({ room, bid, raiser, seat, bound, calls }: Bidding): BidChoice {
  const bids = room.bids.slice(bid ? room.bids.indexOf(bid) + 1 : 0);
  return {
    bids,
    mayPass: !bound[seat] || calls[seat] !== null,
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
  return { ...next, seat: bid === room.bids.at(-1) ? -1 : nextSeat(next) };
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
    if (calls[next] !== 0 || (bid > 0 && !room.passesForGood)) return next;
  }
  return -1;
}
