/*
 * Plays out whole auctions and checks who is asked next, who banks and at what bid. `begin` deals
 * hands and opens the bidding, and `say` feeds the bids through `call`, which returns a new state
 * each time, so a test can branch several ways from one opening. The last table checks the 冲关
 * count of a dealt hand, which needs no auction.
 */
import { describe, expect, it } from "vitest";
import { type Bidding, beginBidding, call, choiceOf, chongGuan, chongGuanBid } from "./bidding";
import { orderOf } from "./order";
import { sdhRoom } from "./room";
import { cards } from "./testing";

/**
 * None of these is a trump before a suit is chosen, so the hand puts its player under no duty in
 * the classic room.
 */
const POOR = cards("♥5 ♥6 ♥8");
/** Six cards that are always trumps. */
const RICH = cards("王 小 ♠7 ♥7 ♠2 ♥2");

/**
 * The number of hands sets the number of seats, and `first` is the seat asked first.
 */
const begin = (params: object, hands = [POOR, POOR, POOR, POOR], first = 0, subType = 2): Bidding =>
  beginBidding(orderOf(sdhRoom(subType, { ...params })), hands, first);
/**
 * "拍50" is a bid of 50 that also doubles. Every bid listed must be legal: a refused one yields
 * undefined, and the next step fails on it.
 */
const say = (bidding: Bidding, ...bids: (number | "拍50")[]): Bidding =>
  bids.reduce((now, bid) => call(now, bid === "拍50" ? 50 : bid, bid === "拍50")!, bidding);

describe("the bidding", () => {
  it("goes down until all others have passed", () => {
    // Seat 2 opens with 80, and seat 0 passes for good. After the 60 only seats 3 and 1 are still
    // asked, and both pass.
    const over = say(begin({ qi_pai_bu_ke_jiao: 1 }, undefined, 2), 80, 75, 0, 70, 60, 0, 0);
    expect(over).toMatchObject({ seat: -1, bid: 60, bidder: 2, calls: [0, 0, 60, 75].with(3, 0) });
  });

  it("asks those again who have passed before a lower bid, if passes aren't for good", () => {
    expect(say(begin({}), 0, 80).seat).toBe(2);
    // Seat 0 passed before the 80 of seat 1, so it gets another chance once seats 2 and 3 have
    // passed.
    expect(say(begin({}), 0, 80, 0, 0).seat).toBe(0);
    expect(say(begin({ qi_pai_bu_ke_jiao: 1 }), 0, 80, 0, 0).seat).toBe(-1);
  });

  it("is over at the lowest bid, and when everybody has passed", () => {
    expect(say(begin({}), 5)).toMatchObject({ seat: -1, bidder: 0 });
    // With no standing bid a pass counts as final in either mode; otherwise the table would be
    // asked round forever.
    for (const params of [{}, { qi_pai_bu_ke_jiao: 1 }])
      expect(say(begin(params), 0, 0, 0, 0)).toMatchObject({ seat: -1, bidder: -1 });
  });

  it("begins where the room says, and takes nothing that doesn't outbid", () => {
    const begun = begin({ MaxScore: 60 });
    expect(choiceOf(begun).bids).toEqual([60, 55, 50, 45, 40, 35, 30, 25, 20, 15, 10, 5]);
    // 70 lies above the opening bid, and 57 and 0.5 are not on the list of bids.
    expect([70, 57, 0.5].map((bid) => call(begun, bid))).toEqual([undefined, undefined, undefined]);
    expect(call(say(begun, 50), 50)).toBeUndefined();
  });

  it("lets one player double the round, with a low bid", () => {
    const begun = begin({ jiao_fen_jia_pai: 1 });
    // 55 is above the limit of 50 for doubling, and a pass can't double at all.
    expect([call(begun, 55, true), call(begun, 0, true)]).toEqual([undefined, undefined]);
    // The raiser stays seat 0 although seat 1 outbids it: doubling belongs to the round, not to
    // the standing bid.
    expect(say(begun, "拍50", 45)).toMatchObject({ raiser: 0, bidder: 1 });
    expect(call(say(begun, "拍50"), 45, true)).toBeUndefined();
    expect(call(begin({}), 50, true)).toBeUndefined();
  });

  it("has who holds six cards that are always trumps bid once", () => {
    const begun = begin({ liu_ji_dong_bi_cai: 1 }, [RICH, POOR, RICH, POOR]);
    expect(call(begun, 0)).toBeUndefined();
    // Seat 2 has not spoken yet, so its duty holds even though a bid already stands.
    expect(call(say(begun, 80, 0), 0)).toBeUndefined();
    // The last 0 is seat 0's second turn. Its duty ended with the 80, so now it may pass.
    expect(say(begun, 80, 0, 75, 0, 0)).toMatchObject({ bidder: 2 });
  });

  // In the first row the 7s don't count, as they are plain cards here. A hand bound to the boldest
  // bid gets just the last one on the list, 70.
  it.each([
    ["two pairs that are always trumps", { jizhu2: 1 }, "♠2 ♠2 ♥X ♥X ♥7 ♥7", [70], false],
    ["seven of them", { qikabamo: 1 }, "王 小 ♠X ♥X ♠2 ♥2 ♣2", [80, 75, 70], false],
    ["eight of them", { qikabamo: 1 }, "王 小 ♠X ♥X ♠2 ♥2 ♣2 ♦2", [70], false],
    ["without the options", {}, "王 王 小 小 ♠X ♥X ♠2 ♥2 ♣2 ♦2", [80, 75, 70], true],
  ])("of 南县 leaves little choice to who holds %s", (_, params, hand, bids, mayPass) => {
    expect(choiceOf(begin(params, [cards(hand), POOR, POOR, POOR], 0, 13))).toMatchObject({ bids, mayPass });
  });

  it("of 二七鬼 rises from the first bidder's on, who has to bid", () => {
    const begun = begin({ MinScore: 170 }, undefined, 1, 11);
    expect(choiceOf(begun)).toMatchObject({ bids: [170, 180, 190, 200, 210], mayPass: false });
    expect(call(say(begun, 180), 170)).toBeUndefined();
    // Seat 2 is out after its pass, so the last 0 is seat 3's, and the turn comes back to seat 1,
    // whose 190 stands.
    expect(say(begun, 170, 0, 180, 0, 190, 0)).toMatchObject({ seat: -1, bidder: 1, bid: 190 });
    expect(say(begun, 210)).toMatchObject({ seat: -1, bidder: 1 });
  });

  it("of 二七鬼 may ask everybody once only", () => {
    // Seat 0 has bid 150 and may not answer the 160, so the search reaches the bidder and stops.
    expect(say(begin({ jiao_fen: 1 }, undefined, 0, 11), 150, 160, 0, 0)).toMatchObject({
      seat: -1,
      bidder: 1,
    });
    expect(say(begin({}, undefined, 0, 11), 150, 160, 0, 0).seat).toBe(0);
  });

  it("of 岳阳 finds a banker when nobody wants to: whoever has most cards that are always trumps", () => {
    // Seats 1 and 2 hold equally many such cards. The tie goes to seat 1, which is asked earlier,
    // and it banks at the opening bid.
    const all = (params: object) => say(begin(params, [POOR, RICH, RICH], 0, 12), 0, 0, 0);
    expect(all({ biChangZhu: 1 })).toMatchObject({ seat: -1, bidder: 1, bid: 80 });
    expect(all({})).toMatchObject({ seat: -1, bidder: -1 });
  });
});

// Columns after the hand are times, cards that count, and the bid needed. Eight 7s give 8 - 6 + 1
// = 3 and three jokers give 1, so 4 times with 11 cards; more than one time lowers the bid from 65
// to 60.
it.each([
  ["six 2s", 4, "♠2 ♠2 ♥2 ♥2 ♣2 ♣2 ♠7", 1, 6, 65],
  ["eight 7s and three jokers", 4, "♠7 ♠7 ♥7 ♥7 ♣7 ♣7 ♦7 ♦7 王 王 小", 4, 11, 60],
  ["not enough of anything", 4, "♠2 ♠2 ♥2 ♥2 ♣2 ♥7 ♥7 ♣7 ♣7 ♦7 王 王", 0, 0, 65],
  ["another game", 2, "♠2 ♠2 ♥2 ♥2 ♣2 ♣2 王 王 小 小", 0, 0, 65],
])("冲关: %s", (_, subType, hand, times, count, bid) => {
  const found = chongGuan(sdhRoom(subType), cards(hand));
  expect([found.times, found.cards.length]).toEqual([times, count]);
  expect(chongGuanBid(times)).toBe(bid);
});
