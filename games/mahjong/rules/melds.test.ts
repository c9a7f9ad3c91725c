/*
 * Checks on tile 7 how `meldTiles` orders the tiles of a meld, which of them it hides, and that a
 * kind that is no meld gives undefined.
 */
import { expect, it } from "vitest";
import { meldTiles } from "./melds";
import { MahjongOperationType as Op } from "./operations";

it.each([
  ["WIK_LEFT", [8, 7, 9]],
  ["WIK_CENTER", [6, 7, 8]],
  ["WIK_RIGHT", [5, 7, 6]],
  ["WIK_PENG", [7, 7, 7]],
  ["WIK_BU_PENG_GANG", [7, 7, 7, 7]],
  ["WIK_GANG_PENG", [7, 7, 7, 7]],
  ["WIK_BU_AN_GANG", [255, 255, 255, 7]],
  ["WIK_KAI_AN_GANG", [255, 255, 255, 7]],
  ["WIK_TING_PAI", undefined],
] as const)("%s of 7 lies as %j", (kind, laid) => {
  expect(meldTiles(Op[kind], 7)).toEqual(laid);
});
