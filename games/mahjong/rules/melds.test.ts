import { expect, it } from "vitest";
import { isCountedGang, meldTiles } from "./melds";
import { MahjongOperationType as Op } from "./operations";

it.each([
  ["WIK_LEFT", [8, 7, 9], false],
  ["WIK_CENTER", [6, 7, 8], false],
  ["WIK_RIGHT", [5, 7, 6], false],
  ["WIK_PENG", [7, 7, 7], false],
  ["WIK_BU_PENG_GANG", [7, 7, 7, 7], false],
  ["WIK_GANG_PENG", [7, 7, 7, 7], true],
  ["WIK_BU_AN_GANG", [255, 255, 255, 7], false],
  ["WIK_KAI_AN_GANG", [255, 255, 255, 7], true],
  ["WIK_TING_PAI", undefined, false],
] as const)("%s of 7 lies as %j", (kind, laid, counted) => {
  expect(meldTiles(Op[kind], 7)).toEqual(laid);
  expect(isCountedGang(Op[kind])).toBe(counted);
});
