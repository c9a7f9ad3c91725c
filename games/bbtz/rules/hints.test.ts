/*
 * Checks the hints and opening plays of BBTZLogic, and which row a swipe selects. Tables of
 * written-out hands fix the exact answers and their order. Seeded random deals then compare the
 * search with canPlay, the judge of what is legal, and with a brute-force list of plays. Cards are
 * written in the shared notation and turned into numbers by cardsOf.
 */
import { describe, expect, it } from "vitest";
import { without } from "../../shared/cards";
import { pack52 } from "../../shared/poker/cards";
import { cardsOf } from "../../shared/poker/notation";
import { seeded, shuffled } from "../../shared/random";
import { JOKER } from "./cards";
import { straightIn } from "./hints";
import { BBTZLogic } from "./logic";

const logic = new BBTZLogic();

describe("hints", () => {
  it.each<[string, string, string[]]>([
    ["nothing", "3 4 4", []],
    ["9", "5 10 J 7 7 ♥Q ♠Q", ["10", "J", "♠Q"]],
    ["9", "5 10 J 7 7 ♥Q ♠Q ♦4 ♣4 ♥4 ♠4", ["10", "J", "♦4 ♣4 ♥4 ♠4"]],
    ["9", "♦5 ♣10 ♥K J", ["J", "♦5 ♣10 ♥K"]],
    ["8 8", "♦9 ♣9 ♣J ♥J ♠J 2", ["♣9 ♦9", "♠J ♥J"]],
    ["7 7 7 3 4", "♦8 ♣8 ♥8 6 6 9", ["♥8 ♣8 ♦8"]],
    ["4 4 5 5", "♦6 ♣6 ♦7 ♣7 ♦8 ♣8", ["♦6 ♣6 ♦7 ♣7", "♦7 ♣7 ♦8 ♣8"]],
    ["3 3 4 4 5 5", "♦6 ♣6 ♥6 ♦7 ♣7 ♦8 ♣8", ["♦6 ♣6 ♦7 ♣7 ♦8 ♣8", "♣6 ♥6 ♦7 ♣7 ♦8 ♣8"]],
    ["3 3 3 4 4 4 9", "♦5 ♣5 ♥5 ♦6 ♣6 ♥6 9 8", ["♦5 ♣5 ♥5 ♦6 ♣6 ♥6"]],
    ["3 4 5 6 7", "♦4 ♥5 ♦6 ♣7 ♠7 ♥8 ♠9", ["♦4 ♥5 ♦6 ♣7 ♥8", "♥5 ♦6 ♣7 ♥8 ♠9"]],
    ["3 3 3 3 5", "4 4 4 9 J", []],
    ["♥5 ♥10 ♥K", "♠5 ♠10 ♠K ♦5 ♦10 ♦K ♦4 ♣4 ♥4 ♠4", ["♠5 ♠10 ♠K", "♦4 ♣4 ♥4 ♠4"]],
    ["8 8 8 8", "6 6 6 6 ♦9 ♣9 ♥9 ♠9 ♦2 ♣2 ♥2 ♠2", ["♦9 ♣9 ♥9 ♠9", "♦2 ♣2 ♥2 ♠2"]],
    ["♥3 ♥4 ♥5 ♥6 ♥7", "♠3 ♠4 ♠5 ♠6 ♠7 J", ["♠7 ♠6 ♠5 ♠4 ♠3"]],
    ["♥3 ♥4 ♥5 ♥6 ♥7", "♦3 ♦4 ♦5 ♦6 ♦7 J", []],
  ])("answers %s from %s", (last, hand, hints) => {
    // The order of the hints counts, and so does the order of the cards in each. Equal values can
    // be settled by suit: ♥3 to ♥7 fall to the same row in spades, but not in diamonds.
    expect(logic.getResult(cardsOf(hand), last === "nothing" ? [] : cardsOf(last))).toEqual(
      hints.map(cardsOf),
    );
  });

  it("offers the sky bomb last and nothing against it", () => {
    const hand = [...cardsOf("♦4 ♣4 ♥4 ♠4 9"), JOKER];
    // The 9 is too low for the king, so only the two bombs are left, the weaker one first.
    expect(logic.getResult(hand, cardsOf("K"))).toEqual([cardsOf("♦4 ♣4 ♥4 ♠4"), [JOKER]]);
    expect(logic.getResult(hand, [JOKER])).toEqual([]);
  });

  it("finds the bomb that the chosen sort mode has broken up", () => {
    // In this mode ♦5 goes to the 510K, which breaks up the four fives. Against an ace that 510K
    // is the only hint. It can't beat the pure one in spades, so there the whole four has to turn
    // up again.
    const sorted = new BBTZLogic({ isSiDaiType: 1, sortOrder: 4 });
    const hand = cardsOf("♦5 ♣5 ♥5 ♠5 ♦10 ♥K");
    expect(sorted.getResult(hand, cardsOf("A"))).toEqual([cardsOf("♦5 ♦10 ♥K")]);
    expect(sorted.getResult(hand, cardsOf("♠5 ♠10 ♠K"))).toEqual([cardsOf("♦5 ♣5 ♥5 ♠5")]);
  });

  it("only offers legal plays, and none only when there is none", () => {
    const random = seeded(3);
    // Neighbouring values in few suits make short hands rich in combinations.
    const rich = [...pack52().filter((card) => (card & 15) > 4 && (card & 15) !== 12), JOKER];
    // Counts the cases without a hint. The check at the end makes sure that the brute-force
    // comparison really ran, and often.
    let silent = 0;
    for (let deal = 0; deal < 60; deal++) {
      const cards = shuffled(deal % 2 ? rich : [...pack52(), JOKER], random);
      const [hand, other] = [cards.slice(0, 9), cards.slice(9, 20)];
      // Nine cards have 512 subsets, few enough to try them all.
      const plays = subsets(hand).filter((cards) => logic.canPlay(cards));
      for (const last of logic.getPlays(other)) {
        for (const sortOrder of [0, 1, 2, 3, 4, 5]) {
          const hints = new BBTZLogic({ isSiDaiType: 1, sortOrder }).getResult(hand, last);
          for (const hint of hints) {
            expect(without(hand, hint)).toBeDefined();
            expect(logic.canPlay(hint, last)).toBe(true);
          }
          // Hints may leave out legal plays. Only an empty list is a claim, namely that no subset
          // of the hand beats the last play.
          if (hints.length > 0) continue;
          silent++;
          expect(plays.filter((play) => logic.canPlay(play, last))).toEqual([]);
        }
      }
    }
    expect(silent).toBeGreaterThan(50);
  });

  it("always knows a play to open with", () => {
    expect(logic.getPlays(cardsOf("♦3 ♣4 ♦5 ♥5 ♦6 ♣7 K"))[0]).toEqual(cardsOf("♦3 ♣4 ♦5 ♦6 ♣7"));
    const random = seeded(4);
    for (let size = 1; size < 19; size++) {
      const hand = shuffled([...pack52(), JOKER], random).slice(0, size);
      const plays = logic.getPlays(hand);
      expect(plays.length).toBeGreaterThan(0);
      // `without` has to give a remainder, which shows that the play uses only cards of this hand;
      // expect.anything() rejects undefined.
      for (const play of plays)
        expect([logic.canPlay(play), without(hand, play)]).toEqual([true, expect.anything()]);
    }
  });
});

it.each([
  ["3 4 5 6 7 9 10 J Q K A", "9 10 J Q K A"],
  ["3 4 5 6 7 9 10 J Q K", "3 4 5 6 7"],
  ["♥9 ♠7 ♦7 6 5 4 3 2", "3 4 5 6 ♠7"],
  ["3 4 6 7 8", "3 4 6 7 8"],
  ["", ""],
])("a swipe over %s selects %s", (swipe, selected) => {
  // The longest row wins, and of two equally long ones the lower. Of the two sevens one is taken,
  // and the two stays out. A swipe without five in a row comes back whole.
  expect(straightIn(cardsOf(swipe))).toEqual(cardsOf(selected));
});

/**
 * Each number from 0 to 2ⁿ - 1 is one choice: bit i tells whether card i is in it. The work
 * doubles with every card, so this is for short hands.
 */
function subsets(cards: readonly number[]): number[][] {
  return Array.from({ length: 2 ** cards.length }, (_, bits) => cards.filter((_, i) => bits & (1 << i)));
}
