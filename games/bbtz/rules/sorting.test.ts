/*
 * Pins down how a hand is split into special combinations and ordinary cards, how that split is
 * laid out, and which extraction order the richer sort mode picks. The fixed hands hold cards that
 * several combinations want, so the expected result shows who takes them first. Random deals from
 * a fixed seed then check that every order keeps the hand complete.
 */
import { describe, expect, it } from "vitest";
import { pack52, sortByRank } from "../../shared/poker/cards";
import { cardsOf } from "../../shared/poker/notation";
import { rankOf } from "../../shared/poker/ranks";
import { seeded, shuffled } from "../../shared/random";
import { JOKER } from "./room";
import { arrange, richestOrder, splitHand } from "./sorting";

const ORDERS = [0, 1, 2, 3, 4, 5];

/** The filled slots of a split by number. */
const slots = (hand: number[], order: number) =>
  Object.fromEntries(
    Object.entries(splitHand(hand, order).allMatrix).filter(([, groups]) => groups.length > 0),
  );

describe("splitting a hand", () => {
  it("lets a bomb and a ground bomb fight for their cards", () => {
    const hand = cardsOf("♦3 ♣3 ♥3 ♠3 ♦4 ♣4 ♦5 ♣5 ♥6 ♠6 ♥7 ♠7");
    const line = cardsOf("♥7 ♠7 ♥6 ♠6 ♦5 ♣5 ♦4 ♣4");
    // Order 0 starts with ground bombs, which take the two lowest suits of each value. That breaks
    // the threes, so ♠3 and ♥3 end up among the ordinary cards.
    expect(slots(hand, 0)).toEqual({ 1: [[...line, ...cardsOf("♦3 ♣3")]] });
    expect(splitHand(hand).hand).toEqual(cardsOf("♠3 ♥3"));
    for (const order of ORDERS.slice(1)) {
      expect(slots(hand, order)).toEqual({ 1: [line], 3: [cardsOf("♦3 ♣3 ♥3 ♠3")] });
    }
  });

  it("lets a long straight lend its end to a 510K", () => {
    const hand = cardsOf("♥5 ♥6 ♥7 ♥8 ♥9 ♥10 ♣10 ♠K");
    expect(slots(hand, 0)).toEqual({ 2: [cardsOf("♥10 ♥9 ♥8 ♥7 ♥6 ♥5")] });
    // These orders take all six hearts first. The rest then lacks only a five, and the straight
    // can spare its low end because five cards remain.
    for (const order of [2, 3, 5]) {
      expect(slots(hand, order)).toEqual({ 2: [cardsOf("♥10 ♥9 ♥8 ♥7 ♥6")], 5: [cardsOf("♥5 ♣10 ♠K")] });
    }
    // Here the king is missing, so the card comes off the top of the straight instead.
    expect(slots(cardsOf("♠5 ♠10 ♥8 ♥9 ♥10 ♥J ♥Q ♥K"), 3)).toEqual({
      2: [cardsOf("♥Q ♥J ♥10 ♥9 ♥8")],
      5: [cardsOf("♠5 ♠10 ♥K")],
    });
    // A straight of exactly five lends nothing, since four cards would no longer be a straight.
    expect(slots(cardsOf("♥5 ♥6 ♥7 ♥8 ♥9 ♣10 ♠K"), 3)).toEqual({ 2: [cardsOf("♥9 ♥8 ♥7 ♥6 ♥5")] });
  });

  it("orders the groups of every slot", () => {
    const sets = cardsOf("♠5 ♠10 ♠K ♣5 ♣10 ♣K ♥5 ♦10 ♦K");
    expect(slots([...sets, ...cardsOf("4 4 4 4 9 9 9 9"), JOKER], 1)).toEqual({
      0: [[JOKER]],
      3: [cardsOf("♦9 ♣9 ♥9 ♠9"), cardsOf("♦4 ♣4 ♥4 ♠4")],
      4: [cardsOf("♠5 ♠10 ♠K"), cardsOf("♣5 ♣10 ♣K")],
      5: [cardsOf("♥5 ♦10 ♦K")],
    });
    // Longer straights come first, then the higher top card. The pairs of 5, 6, 7 and 10 make no
    // run of four values, so no ground bomb takes them beforehand.
    expect(slots(cardsOf("♠3 ♠4 ♠5 ♠6 ♠7 ♦10 ♦J ♦Q ♦K ♦A ♥5 ♥6 ♥7 ♥8 ♥9 ♥10"), 0)).toEqual({
      2: [cardsOf("♥10 ♥9 ♥8 ♥7 ♥6 ♥5"), cardsOf("♦A ♦K ♦Q ♦J ♦10"), cardsOf("♠7 ♠6 ♠5 ♠4 ♠3")],
    });
    expect(splitHand([])).toEqual({ allMatrix: [[], [], [], [], [], [], []], hand: [] });
  });

  it("loses and invents no card in any order", () => {
    const random = seeded(1);
    for (let deal = 0; deal < 100; deal++) {
      const hand = sortByRank(shuffled([...pack52(), JOKER], random).slice(0, 18), rankOf);
      for (const order of ORDERS) {
        const { cards, special } = arrange(hand, order);
        // The dealt hand is sorted beforehand because this comparison depends on the order of the
        // cards.
        expect(sortByRank(cards, rankOf)).toEqual(hand);
        expect(cards.slice(0, special.length)).toEqual(special);
      }
    }
  });
});

describe("the sort mode with more combinations", () => {
  it("takes the order that finds the most, the later of equal ones", () => {
    const bombAndLine = cardsOf("♦3 ♣3 ♥3 ♠3 ♦4 ♣4 ♦5 ♣5 ♥6 ♠6 ♥7 ♠7");
    // Order 0 finds one combination and orders 1 to 5 find two each, so the last of them wins.
    expect(richestOrder(bombAndLine)).toBe(5);
  });

  it("takes other combinations when there are no more, and none when all orders agree", () => {
    // Order 4 is the first to break the fives for a 510K.
    expect(richestOrder(cardsOf("5 5 5 5 10 K"))).toBe(4);
    expect(richestOrder(cardsOf("3 3 4 9 9 9 9"))).toBeUndefined();
  });

  it("shows the hand as the table's mode says", () => {
    const hand = cardsOf("♦3 ♣3 ♥3 ♠3 ♠K");
    expect(arrange(hand)).toEqual({ cards: cardsOf("♠K ♠3 ♥3 ♣3 ♦3"), special: [] });
    expect(arrange(hand, 0)).toEqual({
      cards: cardsOf("♦3 ♣3 ♥3 ♠3 ♠K"),
      special: cardsOf("♦3 ♣3 ♥3 ♠3"),
    });
  });
});
