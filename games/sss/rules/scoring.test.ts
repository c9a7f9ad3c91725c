/*
 * Checks what a round brings to each seat, and when the pool is paid out. Hands are written as
 * text: `arranged` splits them into rows, `special` has `specialHand` read all thirteen cards at
 * once, and `totals` scores them in a room with the given options. The cases share a few named
 * hands and seat them in different company. Dealt hands then show that points only move between
 * seats, and the pool is tested from plain totals without cards.
 */
import { describe, expect, it } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { deckFor } from "./deck";
import { cardsOf } from "./fixtures";
import { groupOf, type SSSCardGroup } from "./groups";
import { roomOf } from "./room";
import { poolAfter, scoresOf } from "./scoring";
import { recommend } from "./search";
import { specialHand } from "./special";

/** Hands written as their back, middle and front row. */
const STRONG = "A♠ K♠ 9♠ 8♠ 7♠ | K♥ Q♥ J♦ 10♣ 9♥ | Q♠ Q♦ 4♥";
/**
 * Loses every row to `STRONG` within the same kind, by rank alone: 3 points, and 6 with the shot.
 */
const MIDDLE = "A♥ J♥ 9♥ 8♥ 6♥ | 9♦ 8♦ 7♥ 6♣ 5♥ | J♠ J♣ 4♣";
const WEAK = "5♠ 5♦ 3♠ 3♦ 2♣ | K♣ K♦ 7♣ 6♦ 2♦ | A♣ 10♦ 8♣";
/**
 * Beats `WEAK` in the middle only by the last card, K-K-7-6-5 against K-K-7-6-2.
 */
const TRIPLE = "A♦ A♠ 3♦ 3♣ 2♠ | K♦ K♠ 7♦ 6♠ 5♣ | 10♥ 10♠ 10♦";
const FOURS = "J♥ J♠ J♣ J♦ 4♣ | 9♥ 9♠ 9♣ 9♦ 5♣ | 3♥ 3♠ 2♠";

const arranged = (text: string): SSSCardGroup[] => text.split(" | ").map((row) => groupOf(cardsOf(row)));
const special = (text: string): SSSCardGroup[] => specialHand(cardsOf(text))!;
const SIX_PAIRS = special("A♠ A♥ K♠ K♥ J♠ J♦ 9♣ 9♦ 5♠ 5♥ 3♠ 3♦ 2♣");
const THREE_FLUSHES = special("A♠ Q♠ 9♠ 6♠ 4♠ K♥ J♥ 8♥ 7♥ 3♥ 10♦ 6♦ 2♦");
const ROYALS = special("A♠ A♥ A♦ K♠ K♥ K♦ Q♠ Q♥ Q♦ J♠ J♥ J♦ J♣");

const totals = (hands: (SSSCardGroup[] | undefined)[], params = {}) =>
  scoresOf(hands, roomOf(params)).map((score) => score?.total);

describe("points of a round", () => {
  // In the home run `STRONG` wins 3 + 3 with its rows and three times 3 for each of two shots, 24
  // in all. Where A♥ is marked, `MIDDLE` loses 12 and 2 at double points, while `STRONG` and
  // `TRIPLE` still settle a single one. Three marked cards that each count make every row six
  // times as dear: 18, and 18 again for the shot.
  it.each<
    [what: string, hands: (SSSCardGroup[] | undefined)[], expected: (number | undefined)[], params?: object]
  >([
    ["three rows won count twice", [STRONG, MIDDLE].map(arranged), [6, -6]],
    ["a front row of three of a kind takes three", [WEAK, TRIPLE].map(arranged), [-10, 10]],
    ["each row counts by itself", [STRONG, TRIPLE].map(arranged), [-1, 1]],
    [
      "four of a kind takes four at the back and eight in the middle",
      [STRONG, FOURS].map(arranged),
      [-11, 11],
    ],
    ["equal rows draw", [STRONG, STRONG].map(arranged), [0, 0]],
    ["who shoots everybody takes it twice", [STRONG, MIDDLE, WEAK].map(arranged), [24, -6, -18]],
    ["a free chair takes no part", [arranged(STRONG), undefined, arranged(MIDDLE)], [6, undefined, -6]],
    ["a special hand wins from everybody", [SIX_PAIRS, arranged(STRONG), arranged(MIDDLE)], [8, 2, -10]],
    ["the dearer special hand wins", [SIX_PAIRS, ROYALS], [-24, 24]],
    ["a higher kind wins where both score the same", [SIX_PAIRS, THREE_FLUSHES], [4, -4]],
    ["equal special hands draw", [SIX_PAIRS, SIX_PAIRS], [0, 0]],
    ["a marked card doubles", [STRONG, MIDDLE].map(arranged), [12, -12], { is_mapai: 1, is_mapai1: 0x31 }],
    [
      "a marked card doubles between its holder and the others only",
      [MIDDLE, STRONG, TRIPLE].map(arranged),
      [-14, 11, 3],
      { is_mapai: 1, is_mapai1: 0x21 },
    ],
    [
      "several marked cards double once",
      [STRONG, MIDDLE].map(arranged),
      [12, -12],
      { is_mapai: 1, is_mapai1: 0x31, is_mapai2: 0x21, is_mapai3: 0x3d, mapai_count: 1 },
    ],
    [
      "or each of them counts",
      [STRONG, MIDDLE].map(arranged),
      [36, -36],
      { is_mapai: 1, is_mapai1: 0x31, is_mapai2: 0x21, is_mapai3: 0x3d, mapai_count: 2 },
    ],
    [
      "marked cards count only in rooms with them",
      [STRONG, MIDDLE].map(arranged),
      [6, -6],
      { is_mapai1: 0x31 },
    ],
    ["special hands have their price", [ROYALS, arranged(WEAK)], [24, -24], { is_mapai: 1, is_mapai1: 0x31 }],
  ])("%s", (_, hands, expected, params) => expect(totals(hands, params)).toEqual(expected));

  it("follow the room's order of straights", () => {
    const low = arranged("A♥ 2♦ 3♣ 4♠ 5♠ | Q♣ Q♦ 8♣ 6♥ 4♣ | K♥ 9♣ 3♠");
    const high = arranged("K♠ Q♥ J♦ 10♣ 9♠ | Q♠ J♣ 8♥ 7♣ 5♦ | 10♥ 8♦ 2♣");
    // The straight from the ace counts 14 against 13, so all three rows are won and shot. With the
    // option it counts 1: that row is lost, and 1 + 1 - 1 is left without a shot.
    expect(totals([low, high])).toEqual([6, -6]);
    expect(totals([low, high], { is_a5small: 1 })).toEqual([1, -1]);
  });

  it("add up to nothing, however many play and whatever they hold", () => {
    const random = seeded(5);
    for (let round = 0; round < 20; round++) {
      const players = 2 + (round % 5);
      const deck = shuffled(deckFor(players), random);
      const hands = Array.from(
        { length: players },
        (_, i) => recommend(deck.slice(i * 13, (i + 1) * 13))[0]!,
      );
      // Odd rounds have marked cards that each count, even rounds have none, so the sums are
      // checked with and without multiplied rows.
      const params = { is_mapai: round % 2, is_mapai1: 0x31, is_mapai2: 0x14, mapai_count: 1 + (round % 2) };
      const scores = scoresOf(hands, roomOf(params));
      expect(scores.reduce((sum, score) => sum + score!.total, 0)).toBe(0);
      for (const place of [0, 1, 2])
        expect(scores.reduce((sum, score) => sum + score!.rows[place]!, 0)).toBe(0);
    }
  });
});

describe("the pool", () => {
  const room = roomOf({ reward_score: 20, mvp_count: 2 });
  // Two wins are enough here. From [1, 0, 1] the first seat reaches 2 and gets 20 from both
  // others, and the third seat loses its count as well. Two takers get 20 each from the one payer,
  // and the seat without a total pays nothing.
  it.each<[what: string, before: number[], totals: (number | undefined)[], wins: number[], paid: number[]]>([
    ["counts the rounds won", [1, 0, 0], [-3, 3, 0], [1, 1, 0], [0, 0, 0]],
    ["goes to who has won enough", [1, 0, 1], [3, -3, 0], [0, 0, 0], [40, -20, -20]],
    ["goes to several at once", [1, 1, 0, 0], [2, 3, -5, undefined], [0, 0, 0, 0], [20, 20, -40, 0]],
    ["waits for friends who come late", [], [3, -3], [1, 0], [0, 0]],
  ])("%s", (_, before, totals, wins, paid) =>
    expect(poolAfter(before, totals, room)).toEqual({ wins, paid }),
  );

  // The ninth win would reach `mvp_count`, but without a `reward_score` `roomOf` sets `poolWins`
  // to 0.
  it("is there only when somebody has put points into it", () =>
    expect(poolAfter([8], [1, -1], roomOf({ reward_score: 0, mvp_count: 9 })).paid).toEqual([0, 0]));
});
