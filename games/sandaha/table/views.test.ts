import { expect, it } from "vitest";
import type { SdhResult } from "../messages";
import { unmarked } from "../rules/marks";
import { orderOf } from "../rules/order";
import { sdhRoom } from "../rules/room";
import { cards, text } from "../rules/testing";
import { afterResult, cleared, type SdhState } from "./state";
import { groupsOf, scoreView, suitView } from "./views";

it.each([
  ["in the middle", "♠9 ♥K ♥K ♥Q ♥Q ♥8 ♣5", ["♠9", "[♥K ♥K ♥Q ♥Q]", "♥8 ♣5"]],
  ["at the end", "♠9 ♣6 ♣6 ♣5 ♣5", ["♠9", "[♣6 ♣6 ♣5 ♣5]"]],
  ["as all that is left", "♣8 ♣8 ♣6 ♣6 ♣5 ♣5", ["[♣8 ♣8 ♣6 ♣6 ♣5 ♣5]"]],
  ["nowhere", "♣8 ♣8 ♣5 ♣5 ♣5", ["♣8 ♣8 ♣5 ♣5 ♣5"]],
])("a hand shows its tractors: %s", (_, hand, expected) => {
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

it("the score tells which cards the others have caught", () => {
  const tricks = [
    { winner: 1, cards: ["♠K", "♠X", "♠5", "♠8"].map(cards) },
    { winner: 3, cards: ["♥K ♥K", "♥5 ♥6", "♥A ♥A", "♥X ♥K"].map(cards) },
  ];
  const room = sdhRoom(2);
  const state = { ...cleared({ hands: [[], [], [], []] }), room, own: 2, banker: 1, tricks };
  const caught = scoreView(state as unknown as SdhState)!.cards;
  expect(caught).toEqual([
    ["K", 3],
    ["10", 1],
    ["5", 1],
  ]);
});
