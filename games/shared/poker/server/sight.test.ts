/*
 * Seat 0 holds the same cards in two deals that differ in where the others lie, and must see no
 * difference.
 */
import { expect, it } from "vitest";
import { openTricks } from "../rules/tricks";
import { seenInTurn } from "./sight";

it("tells whoever is to act nothing of where the other cards are", () => {
  const seen = seenInTurn(openTricks([[9, 2], [7], [1, 8]], 0), [3]);
  expect(seen.hands.map(({ length }) => length)).toEqual([2, 1, 2]);
  expect(seen.hands[0]).toEqual([9, 2]);
  expect(seenInTurn(openTricks([[9, 2], [3], [7, 1]], 0), [8])).toEqual(seen);
});
