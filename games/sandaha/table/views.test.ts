/*
 * Checks the functions that turn a round's state into what is drawn, without drawing anything.
 * Hands are written as card texts and go through the real order and room rules. The states start
 * from cleared and gain just the fields a test sets, then are cast to SdhState, so the compiler
 * won't report a field that a view newly reads.
 */
import { expect, it } from "vitest";
import type { SdhResult } from "../messages";
import { unmarked } from "../rules/marks";
import { orderOf } from "../rules/order";
import { sdhRoom } from "../rules/room";
import { cards, text } from "../rules/testing";
import { rowsOf } from "./result";
import { afterResult, cleared, type SdhState } from "./state";
import { groupsOf, scoreView, suitView } from "./views";

// In the first row ♥K ♥K ♥Q ♥Q stops growing because ♥8 ♣5 is no further pair. ♥8 then opens a new
// plain group, since the last one is gold, and ♣5 joins it. ♣8 and ♣6 count as neighbours here, ♣8
// and ♣5 don't.
it.each([
  ["in the middle", "♠9 ♥K ♥K ♥Q ♥Q ♥8 ♣5", ["♠9", "[♥K ♥K ♥Q ♥Q]", "♥8 ♣5"]],
  ["at the end", "♠9 ♣6 ♣6 ♣5 ♣5", ["♠9", "[♣6 ♣6 ♣5 ♣5]"]],
  ["as all that is left", "♣8 ♣8 ♣6 ♣6 ♣5 ♣5", ["[♣8 ♣8 ♣6 ♣6 ♣5 ♣5]"]],
  ["nowhere", "♣8 ♣8 ♣5 ♣5 ♣5", ["♣8 ♣8 ♣5 ♣5 ♣5"]],
])("a hand shows its tractors: %s", (_, hand, expected) => {
  // groupsOf puts marks on the cards it returns, so they are taken off again before the texts are
  // compared.
  const groups = groupsOf(orderOf(sdhRoom(2), 0x30), cards(hand));
  const shown = groups.map((group) => {
    const lying = text(group.cards.map(unmarked));
    return group.mood ? `[${lying}]` : lying;
  });
  expect(shown).toEqual(expected);
});

const SEVENS = cards("♠7 ♠7 ♥7 ♥7 ♣7 ♣7 ♦7");

it("what a rare hand has earned is told at its player's seat", () => {
  const before = cleared({ hands: [[], [], []] });
  const result = afterResult(before, {
    user_chong_card: [[], SEVENS, []],
    chong_times: 2,
  } as unknown as SdhResult);
  const state = { ...before, ...result } as unknown as SdhState;
  expect([1, 2, 3].map((chair) => suitView(state, chair, false))).toEqual([
    null,
    { words: "冲2关", suits: [], cards: SEVENS },
    null,
  ]);
});

// Chair 3 alone catches points here: three kings, a ten and a five make 30 + 10 + 5 = 45. The
// banker's own trick adds nothing.
it("the score tells which cards the others have caught", () => {
  const tricks = [
    { winner: 1, cards: ["♠K", "♠X", "♠5", "♠8"].map(cards) },
    { winner: 3, cards: ["♥K ♥K", "♥5 ♥6", "♥A ♥A", "♥X ♥K"].map(cards) },
  ];
  const room = sdhRoom(2);
  const state = { ...cleared({ hands: [[], [], [], []] }), room, own: 2, banker: 1, tricks };
  const cardsAt = (caught: number) => scoreView({ ...state, caught } as unknown as SdhState)!.cards;
  expect(cardsAt(45)).toEqual([
    ["K", 3],
    ["10", 1],
    ["5", 1],
  ]);
  // The points of the last trick are still on their way.
  expect(cardsAt(0)).toEqual([]);
});

// The finished trick holds 30 of 200 points, which leaves 170; ♥K ♥5 on the table take 15 more. In
// the last row the plays are that same trick, so they must not count twice.
it.each([
  ["runs", ["♥K", "♥5"], 3, 155],
  ["was broken off by a surrender", ["♥K", "♥5"], 0, 155],
  ["is over, and still lies there", ["♠K", "♠X", "♠5", "♠5"], 0, 170],
])("the score tells which points are left while a trick %s", (_, plays, next, left) => {
  const tricks = [{ winner: 1, cards: ["♠K", "♠X", "♠5", "♠5"].map(cards) }];
  const before = cleared({ hands: [[], [], [], []] });
  const state = { ...before, room: sdhRoom(2), own: 2, banker: 1, tricks, plays: plays.map(cards), next };
  expect(scoreView(state as unknown as SdhState)!.left).toBe(left);
  // What was buried lies open then.
  const over = { ...state, phase: "over", buried: cards("♥X ♥5") };
  expect(scoreView(over as unknown as SdhState)!.left).toBe(left - 15);
});

it.each([
  ["in points", 0, "80分"],
  ["in tens, where a round's points are divided", 1, "8分"],
])("the result tells what a bid that rises was worth: %s", (_, pai_ju_fen_chu_10, worth) => {
  const room = sdhRoom(11, { pai_ju_fen_chu_10 });
  const state = { ...cleared({ hands: [[], [], [], []] }), room, bid: 180, banker: 1, trump: 0x30 };
  const result = { caught: 10, conceal_card: [], banker_conceal_card: [], user_score: [0], total_score: [0] };
  const [row] = rowsOf(state as unknown as SdhState, result as unknown as SdhResult);
  expect(row!.figures.rising!.worth).toBe(worth);
});
