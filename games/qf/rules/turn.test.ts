/*
 * Checks `qfRules.judge`, which accepts or refuses chosen cards, and `offersFor`, which lists
 * plays for a hand. Fixed tables pin the reasons and the order of the offers. Seeded random hands
 * then hold the two against each other: what is offered must be legal, and where nothing is
 * offered no legal play may exist.
 */
import { describe, expect, it } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { rankOf } from "../../shared/poker/ranks";
import type { RankedPlay as Play } from "../../shared/poker/rules/judging";
import { seeded, shuffled } from "../../shared/random";
import { dealOf } from "./room";
import { offersFor, qfRules } from "./turn";

const { deck, handSize } = dealOf({ is_liu67: 1 });
const turn = (hand: readonly number[], standing: readonly number[] = []) => ({ hand, standing, room: {} });
const turnOf = (hand: string, standing = "") => turn(cardsOf(hand), cardsOf(standing));
type Turn = ReturnType<typeof turn>;
/**
 * A refusal is a string with the reason; whatever else `judge` returns counts as legal.
 */
const isLegal = (cards: readonly number[], now: Turn) => typeof qfRules.judge(cards, now) !== "string";
/** Plays as ranks, which is what players see. */
const ranks = (plays: readonly Play[]) => plays.map(({ cards }) => cards.map(rankOf).join(" "));

// Cards that the hand lacks get the same reason as cards that form no play. A straight of another
// length is refused like another kind, not as too low.
it.each([
  ["", "8 9", "", "请选择要出的牌"],
  ["8 9", "8 9", "", "牌型不正确"],
  ["9 9", "8 9", "", "牌型不正确"],
  ["9 9", "9 9", "8", "牌型选择错误"],
  ["8", "8 9", "10", "牌型大小错误"],
  ["8 9 10 J Q", "8 9 10 J Q", "5 6 7 8 9 10", "牌型选择错误"],
])("%s of %s can't be played on %j: %s", (cards, hand, standing, reason) =>
  expect(qfRules.judge(cardsOf(cards), turnOf(hand, standing))).toBe(reason),
);

describe("offers", () => {
  // Offers are ranks, with J as 11, A as 14, 2 as 15 and the jokers as 16 and 17. Four kings
  // answer a nine only as a bomb, never as a single king. Bombs come shorter first, so four eights
  // stand before five fives.
  it.each<[string, string, string[]]>([
    ["9", "5 5 9 10 J J Q Q Q K K K K", ["10", "11", "12", "13 13 13 13"]],
    ["joker", "2 joker JOKER", ["17"]],
    ["K K", "5 5 Q Q A", []],
    ["5 5 6 6", "6 6 7 7 8 8", ["6 6 7 7", "7 7 8 8"]],
    ["Q Q K K", "A A 2 2 joker joker", ["14 14 15 15"]],
    ["5 6 7 8 9", "6 7 8 9 10 J", ["6 7 8 9 10", "7 8 9 10 11"]],
    ["5 6 7 8 9", "10 J Q K A 2", ["10 11 12 13 14"]],
    ["6 6 6 5 8", "7 7 7 9", []],
    ["6 6 6 5 8", "7 7 7 9 10 10", ["7 7 7 9 10"]],
    ["Q Q Q 5 6", "K K K A A A 2 2 2", ["13 13 13 14 14", "14 14 14 13 13", "15 15 15 13 13"]],
    ["5 5 5 6 6 6 7 7 7 8", "7 7 7 8 8 8 9 9 9 A A", ["7 7 7 8 8 8 9 9 9 14", "8 8 8 9 9 9 7 7 7 14"]],
    ["7 7 7 7", "8 8 8 8 5 5 5 5 5 6 6 6 6 A", ["8 8 8 8", "5 5 5 5 5"]],
  ])("against %j from %s", (standing, hand, offers) =>
    expect(ranks(offersFor(turnOf(hand, standing)))).toEqual(offers),
  );

  it("lead with what sheds many cards, and keep the bombs for the end", () => {
    const leads = ranks(offersFor(turnOf("5 5 5 5 7 8 9 10 J J K K K")));
    // The straight sheds five cards and comes first; the bomb comes last though it sheds four.
    expect([leads[0], leads.at(-1)]).toEqual(["7 8 9 10 11", "5 5 5 5"]);
  });

  it("are legal, and missing only when nothing can be played", () => {
    const random = seeded(12);
    let silent = 0;
    for (let deal = 0; deal < 40; deal++) {
      // A few neighbouring ranks make short hands rich in runs and triples.
      const cards = shuffled(deal % 2 ? deck : deck.filter((card) => rankOf(card) > 10), random);
      // Ten cards keep the search through all subsets below at 1024 for each standing play.
      const [hand, other] = [cards.slice(0, 10), cards.slice(10, 26)];
      for (const standing of offersFor(turn(other))) {
        const now = turn(hand, standing.cards);
        for (const { cards } of offersFor(now)) expect(isLegal(cards, now)).toBe(true);
        if (offersFor(now).length > 0) continue;
        silent++;
        // With no offer, every subset of the hand is tried, to show that `offersFor` has not
        // overlooked a play.
        expect(subsets(hand).filter((cards) => isLegal(cards, now))).toEqual([]);
      }
    }
    // Guards against an empty test: without enough hands that get no offer, the search above would
    // prove little.
    expect(silent).toBeGreaterThan(25);
  });

  it("always have a lead", () => {
    const random = seeded(13);
    // Runs from a single card up to the full hand of 44, so endgames are covered too.
    for (let size = 1; size <= handSize; size++) {
      const now = turn(shuffled(deck, random).slice(0, size));
      expect(offersFor(now).length).toBeGreaterThan(0);
      for (const { cards } of offersFor(now)) expect(isLegal(cards, now)).toBe(true);
    }
  });
});

function subsets(cards: readonly number[]): number[][] {
  // Each number from 0 on is a mask in which bit i takes card i: 5 takes cards 0 and 2. The count
  // doubles with every card, so this suits short hands only.
  return Array.from({ length: 2 ** cards.length }, (_, bits) => cards.filter((_, i) => bits & (1 << i)));
}
