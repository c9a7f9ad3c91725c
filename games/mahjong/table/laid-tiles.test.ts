/*
 * Runs `laidTiles` on small hand-made states and picks one property out of the tiles it returns:
 * the giver of a meld's tile, the wildcard mark or the hidden face. `seatOf` turns chairs into
 * seats as the player sees them, so the expected keys name seats, not chairs.
 */
import { expect, it } from "vitest";
import { melds } from "../rules/testing";
import { laidTiles } from "./laid-tiles";
import { type MjState, NOTHING } from "./state";

it("tells who gave the tile of a meld, as its owner sees them", () => {
  // The player has the second of three chairs, and nobody sits opposite.
  const seatOf = (chair: number) => [3, 0, 1][chair - 1]!;
  const from = (provider_id: number, ...texts: string[]) =>
    melds(...texts).map((meld) => ({ ...meld, provider_id }));
  const state = {
    phase: "playing",
    thrower: 0,
    shown: {},
    winners: [],
    rules: { laizi: [] },
    seats: [
      { ...NOTHING, melds: from(2, "WIK_PENG w3", "WIK_GANG_MING w5") },
      { ...NOTHING, melds: [...from(1, "WIK_PENG b3", "WIK_LEFT b5"), ...from(2, "WIK_GANG_AN b9")] },
      { ...NOTHING, melds: from(1, "WIK_PENG t3") },
    ],
  } as unknown as MjState;
  const marked = laidTiles(state, seatOf, "deep").filter(({ giver }) => giver > 0);
  // Chair 1 is seen at seat 3 and took from seat 0: (0 - 3 + 4) % 4 = 1. The run and the gang that
  // chair 2 provided itself give 0, so the filter drops them.
  expect(marked.map(({ key, giver }) => [key, giver])).toEqual([
    ["meld3.0.1", 1],
    ["meld3.1.3", 1],
    ["meld0.0.1", 3],
    ["meld1.0.1", 2],
  ]);
});

it("marks the wildcards of a hand that lies open", () => {
  const wild = { laizi: [8] };
  // The phase has to be "over", or the tiles standing at seat 0 would be left out.
  const state = {
    phase: "over",
    thrower: 0,
    shown: {},
    winners: [],
    rules: wild,
    seats: [{ ...NOTHING, cards: [8, 9, 17, 18] }],
  } as unknown as MjState;
  const marked = laidTiles(state, () => 0, "deep").filter(({ isWild }) => isWild);
  expect(marked.map(({ code }) => code)).toEqual([8]);
});

it("lays the discard with which the player has declared face down, and nobody else's", () => {
  const state = {
    phase: "playing",
    thrower: 1,
    shown: {},
    winners: [],
    rules: { laizi: [] },
    own: 1,
    covered: 1,
    seats: [1, 2].map(() => ({ ...NOTHING, discards: [8, 9, 17] })),
  } as unknown as MjState;
  // `covered` is a slot of the own chair, so slot 1 of the other chair stays open.
  const faces = laidTiles(state, (chair) => 2 * (chair - 1), "deep").map(({ face }) => face !== null);
  expect(faces).toEqual([true, false, true, true, true, true]);
});
