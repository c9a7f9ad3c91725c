/*
 * Checks the size of each room's pack and how it is dealt, then the statistics of the unshuffled
 * deal. The table follows `sdhRoom` through `packOf` to `dealOf`. The later tests run many deals
 * from a fixed seed, so their limits give the same result on every run.
 */
import { describe, expect, it } from "vitest";
import { BIG_JOKER, pointsOf, SMALL_JOKER, suitOf } from "../../shared/poker/cards";
import { seeded, shuffled } from "../../shared/random";
import { asPlayed, dealOf, packOf, sdhRoom } from "./room";

describe("the pack of a room", () => {
  it.each([
    ["长沙", 2, {}, 1, 92, 21, 8],
    ["长沙去6", 2, { less_6: 1 }, 1, 84, 19, 8],
    ["长沙去6去王", 22, { less_6: 1, DaXiaoWang: 1 }, 1, 80, 18, 8],
    ["长沙, gold room", 2, { less_6: 1, DaXiaoWang: 1 }, 2, 92, 21, 8],
    ["湘潭", 3, {}, 1, 84, 19, 8],
    ["二七王", 4, {}, 1, 92, 28, 8],
    ["岳阳去6", 12, { less_6: 1 }, 1, 84, 26, 6],
    ["岳阳去王", 122, { DaXiaoWang: 1 }, 1, 88, 27, 7],
    ["衡阳", 7, {}, 1, 84, 19, 8],
    ["南县", 13, {}, 1, 92, 21, 8],
    ["二七鬼", 11, {}, 1, 76, 17, 8],
  ])("%s", (_, subType, params, roomType, size, hand, bottom) => {
    const room = sdhRoom(subType, params, roomType);
    const pack = packOf(room);
    // With three players and 84 cards, 76 / 3 rounds up to 26 each, which leaves 6 at the bottom
    // instead of 8.
    expect([pack.length, dealOf(room)]).toEqual([size, { hand, bottom }]);
    expect(new Set(pack).size).toBe(size / 2);
    expect(pointsOf(pack)).toBe(200);
  });
});

describe("不洗牌", () => {
  const room = sdhRoom(22);
  const { hand, bottom } = dealOf(room);
  const deals = (count: number) => {
    const random = seeded(1);
    return Array.from({ length: count }, () => asPlayed(room, shuffled(packOf(room), random), random));
  };

  it("seldom brings all four jokers to one player", () => {
    const jokers = [SMALL_JOKER, BIG_JOKER];
    // Position divided by hand size gives the chair. The bottom lies at the end and counts as a
    // fifth holder.
    const together = deals(200).filter((deck) => {
      const holders = deck.flatMap((card, i) => (jokers.includes(card) ? Math.floor(i / hand) : []));
      return new Set(holders).size === 1;
    });
    expect(together.length).toBeLessThan(20);
  });

  it("gives every chair as much of what the banker finds in the bottom", () => {
    const held = [0, 0, 0, 0];
    for (const deck of deals(2000)) {
      const found = deck.slice(-bottom).map(suitOf);
      // Adds, for each card a chair holds, the number of bottom cards in its suit: three spades
      // against two in the bottom add 6.
      for (const [i, card] of deck.slice(0, -bottom).entries())
        held[Math.floor(i / hand)]! += found.filter((suit) => suit === suitOf(card)).length;
    }
    expect(Math.max(...held) / Math.min(...held)).toBeLessThan(1.04);
  });
});
