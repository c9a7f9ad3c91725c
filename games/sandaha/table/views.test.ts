import { expect, it } from "vitest";
import { unmarked } from "../rules/marks";
import { orderOf } from "../rules/order";
import { sdhRoom } from "../rules/room";
import { cards, text } from "../rules/testing";
import { groupsOf } from "./views";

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
