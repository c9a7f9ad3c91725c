import { describe, expect, it } from "vitest";
import { pointsOf } from "../../shared/poker/cards";
import { dealOf, packOf, sdhRoom } from "./room";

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
