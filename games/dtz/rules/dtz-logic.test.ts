/*
 * Checks the hint search in two ways. Fixed hands pin down which plays are offered and in what
 * order, for a lead and against a last play; random hands then compare the hints with
 * `isLegalPlay` and, where there are none, with every possible play. The tests of `DTZLogic`
 * between them cover what it adds to `getHints`: the server's list as a fallback.
 */
import { describe, expect, it } from "vitest";
import { without } from "../../shared/cards";
import { rankOf } from "../../shared/poker/many-packs/patterns";
import { cardsOf } from "../../shared/poker/notation";
import { type Random, seeded, shuffled } from "../../shared/random";
import { DTZLogic, getHints } from "./dtz-logic";
import type { DTZParams, DTZLogicType as Kind } from "./kinds";
import { describePlay, isLegalPlay, type ToBeat } from "./plays";
import { packs } from "./testing";

const PLAIN = { jiFuPai: 3, keDaiPai: 0 };
const CARRYING = { jiFuPai: 3, keDaiPai: 1 };
const FOUR_PACKS = { jiFuPai: 4, keDaiPai: 0 };
const KKKK = "♦K ♣K ♥K ♠K";

describe("hints for a lead", () => {
  // The plane of eights and nines has six cards and may carry two for each triple. That makes 6 +
  // 4 = 10, so with `keDaiPai` the last hint empties the hand; without it the plane goes alone.
  const hand = "♦3 ♣4 ♦8 ♣8 ♥8 ♦9 ♣9 ♥9 ♦J ♣J";
  it.each([
    [hand, CARRYING, ["♦3", "♣4", "♦J ♣J", "♦8 ♣8 ♥8 ♦9 ♣9 ♥9 ♦3 ♣4 ♦J ♣J"]],
    [hand, PLAIN, ["♦3", "♣4", "♦J ♣J", "♦8 ♣8 ♥8 ♦9 ♣9 ♥9"]],
    ["♦5 ♦5 ♦5 ♣5 ♥5 ♣7 ♦9", PLAIN, ["♣7", "♦9", "♣5 ♥5", "♦5 ♦5 ♦5"]],
    [
      "♦3 ♣3 ♦4 ♣4 ♦5 ♣5 ♦7 ♣7 ♦8 ♣8 ♦J ♣J ♦Q ♣Q ♦K ♣K ♦A ♣A",
      PLAIN,
      ["♦7 ♣7 ♦8 ♣8", "♦3 ♣3 ♦4 ♣4 ♦5 ♣5", "♦J ♣J ♦Q ♣Q ♦K ♣K ♦A ♣A"],
    ],
    ["♦A ♣A ♦2 ♣2", PLAIN, ["♦A ♣A", "♦2 ♣2"]],
  ])("%s with %j", (text, params, expected) => {
    // `toEqual` compares the order too, and that is the order in which the hint button offers the
    // plays.
    expect(getHints(cardsOf(text), {}, params)).toEqual(expected.map(cardsOf));
  });
});

// Equal sets of one rank are decided by suit: ♥7 beats a tongzi of ♣7, but ♦7 doesn't. The xi case
// needs four packs, since with three `getHints` returns nothing for a xi before it looks at the
// hand.
describe("hints against", () => {
  it.each([
    ["a single", "4", "♦3 ♦5 ♣5 ♥6 ♥6 ♠6 ♦8 ♣9 ♥9 ♦K", PLAIN, ["♦8", "♦K", "♣9", "♦5", "♥6"]],
    [
      "a pair, with the bombs twice",
      "4 4",
      `♦5 ♣5 ♦6 ♣6 ♦7 ♣7 ♥7 ♦9 ♣9 ${KKKK}`,
      PLAIN,
      ["♦9 ♣9", "♦5 ♣5", "♦6 ♣6", KKKK, "♦7 ♣7", KKKK],
    ],
    ["overlapping lines", "4 4 5 5", "♦5 ♣5 ♦6 ♣6 ♦7 ♣7", PLAIN, ["♦5 ♣5 ♦6 ♣6", "♦6 ♣6 ♦7 ♣7"]],
    ["a line through a three", "3 3 4 4 5 5", "♦5 ♣5 ♦6 ♣6 ♥6 ♦7 ♣7", PLAIN, ["♦5 ♣5 ♦6 ♣6 ♦7 ♣7"]],
    [
      "a plane",
      "3 3 3 4 4 4",
      "♦3 ♣4 ♦5 ♣5 ♥6 ♠7 ♦9 ♦J ♣J ♥J ♦Q ♣Q ♥Q",
      CARRYING,
      ["♦J ♣J ♥J ♦Q ♣Q ♥Q ♦3 ♣4 ♥6 ♠7"],
    ],
    ["a three", "3 3 3", "♦5 ♣5 ♦6 ♣6 ♦9 ♣9 ♥9", CARRYING, ["♦9 ♣9 ♥9 ♦5 ♣5"]],
    [
      "a bomb",
      "9 9 9 9",
      `♦10 ♣10 ♥10 ♠10 ${KKKK} ♦3 ♦3 ♣3 ♥3 ♠3 ♣7 ♣7 ♣7 ♦8 ♦8 ♣8 ♣8 ♥8 ♥8 ♠8 ♠8`,
      PLAIN,
      ["♦10 ♣10 ♥10 ♠10", KKKK, "♦3 ♦3 ♣3 ♥3 ♠3", "♣7 ♣7 ♣7", "♦8 ♦8 ♣8 ♣8 ♥8 ♥8 ♠8 ♠8"],
    ],
    ["a tongzi", "♣7 ♣7 ♣7", "♦7 ♦7 ♦7 ♥7 ♥7 ♥7", PLAIN, ["♥7 ♥7 ♥7"]],
    ["a xi", "♣7 ♣7 ♣7 ♣7", "♦7 ♦7 ♦7 ♦7 ♣7 ♣7 ♣7 ♣7 ♠5 ♠5 ♠5 ♠5", FOUR_PACKS, []],
  ])("%s", (_, last, hand, params, expected) => {
    const toBeat = describePlay(cardsOf(last), params)!;
    expect(getHints(cardsOf(hand), toBeat, params)).toEqual(expected.map(cardsOf));
  });
});

describe("the table's engine", () => {
  const nine = describePlay(cardsOf("9 9 9"), PLAIN)!;

  it("falls back to what the server lists", () => {
    const table = { params: PLAIN, canOutArray: [0x03, 0x13] };
    const logic = new DTZLogic(table);
    expect(logic.getResult(cardsOf("3 3"), nine.cards, nine)).toEqual([[0x03, 0x13]]);
    // The engine reads `canOutArray` from the table at each call, so changing the same object is
    // enough and no new `DTZLogic` is needed.
    table.canOutArray = [];
    expect(logic.getResult(cardsOf("3 3"), nine.cards, nine)).toEqual([]);
  });

  it("reads the rank of a three from the leading digits of its value", () => {
    const logic = new DTZLogic({ params: PLAIN, canOutArray: [] });
    // Taken as a rank, 903 would be above every card and leave no hint. The empty `canOutArray`
    // makes sure that the one result comes from the search.
    expect(logic.getResult(cardsOf("10 10 10"), nine.cards, { ...nine, value: 903 })).toHaveLength(1);
  });
});

describe("over random hands", () => {
  /** Few ranks, so that sets are frequent in a hand small enough to try every play. */
  const deal = (params: DTZParams, size: number, random: Random) => {
    // The lowest rank is 3 to 13 and the highest one to four above it, so a hand draws on two to
    // five neighbouring ranks.
    const lowest = 3 + Math.floor(random() * 11);
    const highest = lowest + 1 + Math.floor(random() * 4);
    const few = packs(params.jiFuPai!).filter((card) => rankOf(card) >= lowest && rankOf(card) <= highest);
    return shuffled(few, random).slice(0, size);
  };
  // Each number from 1 up is a bit mask over the hand; `bits + 1` leaves out the empty play. Eight
  // cards give 255 plays, and each further card doubles the work.
  const everyPlay = (hand: number[]) =>
    Array.from({ length: 2 ** hand.length - 1 }, (_, bits) => hand.filter((_, i) => (bits + 1) & (1 << i)));

  it.each([3, 4].flatMap((jiFuPai) => [0, 1].map((keDaiPai) => ({ jiFuPai, keDaiPai }))))(
    "every hint is legal, and no hint means no legal play: %j",
    (params) => {
      // Every combination has its own fixed seed, 30, 31, 40 or 41, so a failure can be repeated.
      const random = seeded(params.jiFuPai * 10 + params.keDaiPai);
      const seen = new Set<Kind>();
      let stuck = 0;
      for (let round = 0; round < 500; round++) {
        // The play to beat is picked from the hints for a lead, which brings up planes and bombs
        // far more often than random cards would.
        const leads = getHints(deal(params, 16, random), {}, params);
        const toBeat = describePlay(leads[Math.floor(random() * leads.length)]!, params)!;
        seen.add(toBeat.type);
        const hand = deal(params, 8, random);
        for (const situation of [{}, toBeat] as ToBeat[]) {
          const hints = getHints(hand, situation, params);
          for (const hint of hints) {
            expect(without(hand, hint)).toBeDefined();
            expect(isLegalPlay(hint, situation, params), `${hint} on ${JSON.stringify(situation)}`).toBe(
              true,
            );
          }
          if (hints.length > 0) continue;
          stuck++;
          expect(everyPlay(hand).filter((cards) => isLegalPlay(cards, situation, params))).toEqual([]);
        }
      }
      // Guards against a test that proves nothing: the search through all plays runs only for
      // hands without a hint.
      expect(stuck).toBeGreaterThan(50);
      // `getHints` tells nine kinds apart, but dizha belongs to three packs and xi to the other
      // rooms, which leaves eight for each run.
      expect(seen.size, "kinds of plays to beat").toBe(8);
    },
  );
});
