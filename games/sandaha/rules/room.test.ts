import { describe, expect, it } from "vitest";
import { BIG_JOKER, pointsOf, SMALL_JOKER } from "../../shared/poker/cards";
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
    expect([pack.length, dealOf(room)]).toEqual([size, { hand, bottom }]);
    expect(new Set(pack).size).toBe(size / 2);
    expect(pointsOf(pack)).toBe(200);
  });
});

it("all four jokers seldom come to one player, also with 不洗牌", () => {
  const room = sdhRoom(22);
  const { hand } = dealOf(room);
  const random = seeded(1);
  const jokers = [SMALL_JOKER, BIG_JOKER];
  let together = 0;
  for (let deal = 0; deal < 200; deal++) {
    const deck = asPlayed(room, shuffled(packOf(room), random), random);
    const holders = deck.flatMap((card, i) => (jokers.includes(card) ? Math.floor(i / hand) : []));
    if (new Set(holders).size === 1) together++;
  }
  expect(together).toBeLessThan(20);
});
