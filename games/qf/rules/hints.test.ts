/*
 * Checks the hints and opening plays of `QFLogic` in two ways. Fixed examples pin down which plays
 * are offered and in what order. Seeded random deals are then compared with slow, plain searches,
 * `slowThrees` and `subsets`, which share only the ranks or the legality check with the code under
 * test.
 */
import { describe, expect, it } from "vitest";
import { without } from "../../shared/cards";
import { BIG_JOKER, pack52, SMALL_JOKER } from "../../shared/poker/cards";
import { cardsOf } from "../../shared/poker/notation";
import { seeded, shuffled } from "../../shared/random";
import { rankOf } from "./cards";
import { QFLogic } from "./logic";
import { describePlay } from "./patterns";

/**
 * Without a table there are no offered cards, so an empty list of hints stays empty.
 */
const logic = new QFLogic();
/**
 * Two packs with their jokers, 108 cards. A joker rank occurs only twice, so jokers never make a
 * triple or a bomb.
 */
const deck = [...pack52(), ...pack52(), SMALL_JOKER, BIG_JOKER, SMALL_JOKER, BIG_JOKER];

/** Hints as ranks, which is what players see. */
const ranks = (hints: number[][]) => hints.map((hint) => hint.map(rankOf).join(" "));

describe("hints", () => {
  it.each<[string, string, string[]]>([
    ["9", "3 5 5 9 10 J J Q Q Q K K K K", ["10", "11", "12", "13 13 13 13"]],
    ["joker", "2 joker JOKER", ["17"]],
    ["K K", "3 3 Q Q A", []],
    ["4 4 5 5 6 6", "5 5 6 6 7 7 8 8", ["5 5 6 6 7 7", "6 6 7 7 8 8"]],
    ["Q Q K K", "A A 2 2 joker joker", ["14 14 15 15"]],
    ["5 6 7 8 9", "6 7 8 9 10 J", ["6 7 8 9 10", "7 8 9 10 11"]],
    ["5 6 7 8 9", "10 J Q K A 2", ["10 11 12 13 14"]],
    ["6 6 6 3 4", "7 7 7 9 10", ["7 7 7 9 10"]],
    ["6 6 6 3 4", "7 7 7 9", []],
    ["6 6 6 3 4", "7 7 7 9 10 10", ["7 7 7 9 10", "7 7 7 10 10"]],
    [
      "Q Q Q 3 4",
      "K K K A A A 2 2 2",
      ["13 13 13 14 14", "13 13 13 14 15", "13 13 13 15 15", "14 14 14 13 13"],
    ],
    ["7 7 7 7", "8 8 8 8 5 5 5 5 5 6 6 6 6 A", ["8 8 8 8", "5 5 5 5 5"]],
  ])("against %s from %s", (last, hand, hints) => {
    const found = ranks(logic.getResult(cardsOf(hand), cardsOf(last), describePlay(cardsOf(last))));
    // Only the first four hints are compared, as some hands have more.
    expect(found.slice(0, 4)).toEqual(hints);
  });

  it("reads the rank of threes from the server's number", () => {
    const [hand, last] = [cardsOf("5 5 5 6 6 6 J K"), cardsOf("5 5 5 3 4")];
    // The number 503 must be read as rank 5. The sixes then beat it, and their first riders are
    // two of the fives.
    expect(ranks(logic.getResult(hand, last, { type: 3, value: 503 }))[0]).toBe("6 6 6 5 5");
    // Four cards can't be triples with two riders each, so there is no hint of that kind, and the
    // hand holds no bomb.
    expect(logic.getResult(hand, last.slice(0, 4), { type: 3, value: 5 })).toEqual([]);
  });

  it("leads with bombs only, or with single cards before broken pairs", () => {
    // With a bomb in hand, neither the 3 nor the nines are offered.
    expect(ranks(logic.getResult(cardsOf("7 7 7 7 3 9 9")))).toEqual(["7 7 7 7"]);
    // 4 and K are held once and come first; then the threes and nines give one card each.
    expect(ranks(logic.getResult(cardsOf("9 9 3 3 3 K 4"), []))).toEqual(["4", "13", "3", "9"]);
    expect(logic.getResult([])).toEqual([]);
  });

  it("falls back to the cards that the server offered", () => {
    const offered = new QFLogic({ canOutArray: [0x05, 0x15] });
    expect(offered.getResult(cardsOf("3"), cardsOf("K K"), { type: 2, value: 13 })).toEqual([[0x05, 0x15]]);
    // The player who leads gets the own hints, whatever the server offered.
    expect(offered.getResult(cardsOf("3"))).toEqual([cardsOf("3")]);
    // An own answer also goes before the offered cards.
    expect(offered.getResult(cardsOf("A A"), cardsOf("K K"), { type: 2, value: 13 })).toEqual([
      cardsOf("A A"),
    ]);
  });

  it.each(["3 3 3 4 5", "3 3 3 4 4 4 5 6 7 8"])(
    "offers against %s what a walk over all cards would find",
    (text) => {
      const last = cardsOf(text);
      const random = seeded(11);
      // Ranks 3 to 8, twos and jokers: so few ranks make triples frequent in 15 cards.
      const few = deck.filter((card) => rankOf(card) < 9 || rankOf(card) > 14);
      let found = 0;
      for (let deal = 0; deal < 60; deal++) {
        const hand = shuffled(few, random).slice(0, 15);
        const hints = logic.getResult(hand, last, describePlay(last));
        const expected = slowThrees(hand, last.length / 5);
        // The threes have to come first, with the very same cards in the same order. Whatever
        // follows must be a bomb, all of one rank.
        expect(hints.slice(0, expected.length)).toEqual(expected);
        for (const bomb of hints.slice(expected.length)) expect(new Set(bomb.map(rankOf)).size).toBe(1);
        found += expected.length;
      }
      // Comparing empty lists proves nothing, so enough plays must have turned up.
      expect(found).toBeGreaterThan(100);
    },
  );

  it("only offers legal plays, and none only when there is none", () => {
    const random = seeded(12);
    let silent = 0;
    for (let deal = 0; deal < 80; deal++) {
      // A few neighbouring ranks make short hands rich in runs and triples.
      const cards = shuffled(deal % 2 ? deck : deck.filter((card) => rankOf(card) > 9), random);
      const [hand, other] = [cards.slice(0, 10), cards.slice(10, 26)];
      // Ten cards have 1024 subsets, few enough to try each one.
      const plays = subsets(hand).filter((cards) => logic.canPlay(cards));
      for (const last of logic.getPlays(other)) {
        const hints = logic.getResult(hand, last, describePlay(last));
        for (const hint of hints)
          expect([logic.canPlay(hint, last), !!without(hand, hint)]).toEqual([true, true]);
        if (hints.length > 0) continue;
        silent++;
        // Where no hint is given, none of the legal plays in the hand may beat `last`.
        expect(plays.filter((play) => logic.canPlay(play, last))).toEqual([]);
      }
    }
    // Makes sure that the case without hints was really met.
    expect(silent).toBeGreaterThan(50);
  });

  it("always knows a play to open with", () => {
    const random = seeded(13);
    for (let size = 1; size < 31; size++) {
      const hand = shuffled(deck, random).slice(0, size);
      const plays = logic.getPlays(hand);
      expect(plays.length).toBeGreaterThan(0);
      for (const play of plays) expect([logic.canPlay(play), !!without(hand, play)]).toEqual([true, true]);
    }
  });
});

/** The plain way to find plays of `triples` triples above a three: every choice of cards, then drop the repeated ones. */
function slowThrees(hand: readonly number[], triples: number): number[][] {
  const sorted = [...hand].sort((a, b) => rankOf(a) - rankOf(b));
  const held = (rank: number) => sorted.filter((card) => rankOf(card) === rank);
  // Ranks held four times or more are bombs, which are neither broken for a body nor for riders.
  const loose = sorted.filter((card) => held(rankOf(card)).length < 4);
  return [4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15]
    .map((low) => Array.from({ length: triples }, (_, i) => held(low + i)))
    .filter((body) => body.every((cards) => cards.length === 3))
    .flatMap((body) => {
      // A body uses up all three cards of its ranks, so no rider shares a rank with it.
      const others = without(loose, body.flat())!;
      return distinctChoices(others, 2 * triples).map((riders) => [...body.flat(), ...riders]);
    });
}

/** All choices of `count` cards by position; of those with equal ranks only the first. */
function distinctChoices(cards: readonly number[], count: number): number[][] {
  const met = new Map<string, number[]>();
  const choose = (from: number, taken: number[]) => {
    if (taken.length === count) {
      const key = taken.map(rankOf).join();
      // The first choice met is kept. From two threes and a four, taking two gives 3 3 and 3 4
      // once; the second 3 4 is dropped.
      if (!met.has(key)) met.set(key, taken);
      return;
    }
    // Going on from `at + 1` keeps the positions rising, so the same cards are never taken in
    // another order.
    for (let at = from; at < cards.length; at++) choose(at + 1, [...taken, cards[at]!]);
  };
  choose(0, []);
  return [...met.values()];
}

function subsets(cards: readonly number[]): number[][] {
  // Bit `i` decides on card `i`: 5 is binary 101 and takes the first and third card. The list
  // doubles with every card, so this suits short hands only.
  return Array.from({ length: 2 ** cards.length }, (_, bits) => cards.filter((_, i) => bits & (1 << i)));
}
