/*
 * Checks the judging of plays, the hints, the opening offers, the swipe selection and the riders
 * of a triple. Tables of written hands fix the exact answers and their order. Seeded random deals
 * check the general promises: what is offered is legal, and where nothing is offered a search
 * through all subsets of the hand finds nothing either.
 */
import { describe, expect, it } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { seeded, shuffled } from "../../shared/random";
import { deck, JOKER } from "./room";
import { bbtzRules, hintsFor, straightIn, withOwnRiders } from "./turn";

const room = { K510Color: 1, siDai: 3 };
const turn = (hand: readonly number[], standing: readonly number[] = []) => ({ hand, standing, room });
/**
 * The judge answers a refused play with the reason as a string, and a legal one with the play
 * itself.
 */
const isLegal = (cards: readonly number[], now: ReturnType<typeof turn>) =>
  typeof bbtzRules.judge(cards, now) !== "string";

// The limit counts the cards beside the four: six cards pass where two may go along, but fail
// where one may, and seven fail with two.
it.each([
  ["3 3 3 3 4 5", 2, undefined],
  ["3 3 3 3 4 5", 1, "四张最多带1张"],
  ["3 3 3 3 4 5 6", 2, "四张最多带2张"],
])("judges %s in a room where a four may take %i along", (text, siDai, reason) => {
  const cards = cardsOf(text);
  const play = bbtzRules.judge(cards, { ...turn(cards), room: { ...room, siDai } });
  expect(typeof play === "string" ? play : undefined).toBe(reason);
});

describe("hints", () => {
  // Ordinary answers come before special ones, and a pair is broken only when the hand holds no
  // special combination. Against a 9 the queens therefore give up ♠Q, until four fours in the same
  // hand take the place of that hint.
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
    expect(hintsFor(turn(cardsOf(hand), last === "nothing" ? [] : cardsOf(last)))).toEqual(
      hints.map(cardsOf),
    );
  });

  it("offers the sky bomb last and nothing against it", () => {
    const hand = [...cardsOf("♦4 ♣4 ♥4 ♠4 9"), JOKER];
    // The single 9 doesn't beat the king, so only special combinations are left, the weakest kind
    // first.
    expect(hintsFor(turn(hand, cardsOf("K")))).toEqual([cardsOf("♦4 ♣4 ♥4 ♠4"), [JOKER]]);
    expect(hintsFor(turn(hand, [JOKER]))).toEqual([]);
  });

  it("finds the bomb that the chosen sort mode has broken up", () => {
    const hand = cardsOf("♦5 ♣5 ♥5 ♠5 ♦10 ♥K");
    // Order 4 takes a mixed 510K out of the fives, so the bomb isn't in this split.
    expect(hintsFor(turn(hand, cardsOf("A")), 4)).toEqual([cardsOf("♦5 ♦10 ♥K")]);
    // The mixed 510K can't beat a pure one. The chosen split then has no answer, and the hints
    // fall back on order 0, which keeps the four fives together.
    expect(hintsFor(turn(hand, cardsOf("♠5 ♠10 ♠K")), 4)).toEqual([cardsOf("♦5 ♣5 ♥5 ♠5")]);
  });

  it("only offers legal plays, and none only when there is none", () => {
    const random = seeded(3);
    // Neighbouring values in few suits make short hands rich in combinations.
    const rich = deck.filter((card) => card === JOKER || ((card & 15) > 4 && (card & 15) !== 12));
    let silent = 0;
    for (let deal = 0; deal < 60; deal++) {
      const cards = shuffled(deal % 2 ? rich : deck, random);
      // Hand and opponent are cut from one shuffled deck, so they never share a card.
      const [hand, other] = [cards.slice(0, 9), cards.slice(9, 20)];
      for (const standing of bbtzRules.offersFor(turn(other))) {
        const now = turn(hand, standing.cards);
        for (const order of [0, 1, 2, 3, 4, 5]) {
          const hints = hintsFor(now, order);
          for (const hint of hints) expect(isLegal(hint, now)).toBe(true);
          if (hints.length > 0) continue;
          silent++;
          // Nine cards have only 512 subsets, few enough to try each one. This catches a hint that
          // is missing, where the loop above only catches hints that are wrong.
          expect(subsets(hand).filter((cards) => isLegal(cards, now))).toEqual([]);
        }
      }
    }
    // Without enough deals that give no hint, the search through the subsets would prove next to
    // nothing.
    expect(silent).toBeGreaterThan(50);
  });

  it("always knows a play to open with", () => {
    const leads = bbtzRules.offersFor(turn(cardsOf("♦3 ♣4 ♦5 ♥5 ♦6 ♣7 K")));
    // The longest straight leads the offers. It uses ♦5 rather than ♥5 because ordinary groups
    // start with diamonds.
    expect(leads[0]!.cards).toEqual(cardsOf("♣7 ♦6 ♦5 ♣4 ♦3"));
    const random = seeded(4);
    for (let size = 1; size < 19; size++) {
      const now = turn(shuffled(deck, random).slice(0, size));
      const plays = bbtzRules.offersFor(now);
      expect(plays.length).toBeGreaterThan(0);
      for (const { cards } of plays) expect(isLegal(cards, now)).toBe(true);
    }
  });
});

// The ace-high six beats the lower five, but of two fives the lower one wins. A 2 never joins a
// straight, a doubled value gives its first card in the swipe, and without five in a row the swipe
// stays as it is.
it.each([
  ["3 4 5 6 7 9 10 J Q K A", "9 10 J Q K A"],
  ["3 4 5 6 7 9 10 J Q K", "3 4 5 6 7"],
  ["♥9 ♠7 ♦7 6 5 4 3 2", "3 4 5 6 ♠7"],
  ["3 4 6 7 8", "3 4 6 7 8"],
  ["", ""],
])("a swipe over %s selects %s", (swipe, selected) => {
  expect(straightIn(cardsOf(swipe))).toEqual(cardsOf(selected));
});

function subsets(cards: readonly number[]): number[][] {
  // Each bit of the counter stands for one card: two cards give 00, 01, 10 and 11, from the empty
  // set to both.
  return Array.from({ length: 2 ** cards.length }, (_, bits) => cards.filter((_, i) => bits & (1 << i)));
}

// The pick replaces the hint only when it holds the same triple and one or two more cards. Two
// kings with 5 and 10 are four cards too, but not a triple.
it.each([
  ["K K K", "K K K 5 10", "K K K 5 10"],
  ["K K K", "K K K 4", "K K K 4"],
  ["K K K", "K K K", "K K K"],
  ["K K K", "Q Q Q 5 10", "K K K"],
  ["K K K", "K K 5 10", "K K K"],
  ["5 10 K", "K K K 5 10", "5 10 K"],
])("the hint %s, after %s was picked, raises %s", (hint, picked, raised) =>
  expect(withOwnRiders(cardsOf(hint), cardsOf(picked))).toEqual(cardsOf(raised)),
);
