/*
 * Checks the card helpers on small literal hands, passing in a rank order of its own wherever a
 * helper leaves ranking to the game.
 */
import { describe, expect, it } from "vitest";
import {
  BIG_JOKER,
  faceOf,
  groupByRank,
  isRun,
  longestRun,
  pack52,
  runsOfLength,
  SMALL_JOKER,
  sortByRank,
  suitOf,
} from "./cards";

/** Aces above kings, twos above aces: the order of most shedding games. */
const rankOf = (card: number) => (faceOf(card) < 3 ? faceOf(card) + 13 : faceOf(card));

describe("poker cards", () => {
  it("reads face and suit below any marker bits", () => {
    expect([faceOf(0x3d), suitOf(0x3d)]).toEqual([13, 0x30]);
    // Bit 0x100 is a marker: the masks 0x0f and 0xf0 both drop it.
    expect([faceOf(0x13d), suitOf(0x13d)]).toEqual([13, 0x30]);
    expect([SMALL_JOKER, BIG_JOKER]).toEqual([78, 79]);
    expect(new Set(pack52()).size).toBe(52);
  });

  it("groups by the game's own ranks, in ascending order", () => {
    // Spreading the map exposes its insertion order, so rank 3 must precede 14 although an ace
    // leads the hand.
    expect([...groupByRank([0x01, 0x13, 0x23, 0x11], rankOf)]).toEqual([
      [3, [0x13, 0x23]],
      [14, [0x01, 0x11]],
    ]);
  });

  // In the last case two runs tie at length two, and the higher wins.
  it.each([
    [[], []],
    [
      [5, 3, 4, 4, 9],
      [3, 4, 5],
    ],
    [
      [3, 4, 8, 9],
      [8, 9],
    ],
  ])("finds the longest run of %j", (ranks, run) => expect(longestRun(ranks)).toEqual(run));

  it("finds overlapping runs of one length", () => {
    // The second 3 adds no run; starts 5, 6 and 9 lack a successor.
    expect(runsOfLength([9, 5, 4, 3, 3, 6], 3)).toEqual([
      [3, 4, 5],
      [4, 5, 6],
    ]);
    expect(runsOfLength([3, 4, 6, 7], 3)).toEqual([]);
  });

  it("takes a run only when every rank stands once", () => {
    expect(isRun([5, 3, 4])).toBe(true);
    expect(isRun([3, 4, 4])).toBe(false);
    // An empty list equals its longest run in length, so only the explicit length check rejects
    // it.
    expect(isRun([])).toBe(false);
  });

  it("sorts without losing a card and leaves the hand alone", () => {
    const hand = [0x03, 0x32, 0x11, 0x33];
    expect(sortByRank(hand, rankOf)).toEqual([0x32, 0x11, 0x33, 0x03]);
    expect(hand).toEqual([0x03, 0x32, 0x11, 0x33]);
  });
});
