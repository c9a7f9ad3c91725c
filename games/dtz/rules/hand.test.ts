/*
 * Tests how a hand is sorted into framed sets, that no card gets lost on the way, and when playing
 * some cards counts as tearing a bomb.
 */
import { expect, it } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { seeded, shuffled } from "../../shared/random";
import { checkBreakBomb, groupHand } from "./hand";
import { dealOf } from "./room";

const THREE = { jiFuPai: 3, keDaiPai: 0 };
const FOUR = { jiFuPai: 4, keDaiPai: 0 };

// The last column has one frame digit per card, in the order of the sets. Of nine fives with three
// ♦5, the dizha takes eight and the third ♦5 stays loose in front: 0, then eight times 3.
it.each([
  // Dizha with a loose third copy in front.
  ["♦5 ♦5 ♦5 ♣5 ♣5 ♥5 ♥5 ♠5 ♠5", THREE, "033333333"],
  ["♦5 ♦5 ♦5 ♣5 ♣5 ♥5 ♥5 ♠5", THREE, "00000111"],
  ["♦5 ♦5 ♦5 ♦5", FOUR, "2222"],
  ["♦5 ♦5 ♦5 ♦5 ♣5 ♣5 ♣5 ♣5 ♥5", FOUR, "022222222"],
  ["♦5 ♦5 ♣5 ♥5 ♠5", THREE, "00000"],
  ["♦5 ♦5 ♦5 ♣5 ♣5 ♥5 ♠5", FOUR, "0000111"],
  ["♣3 ♦3 ♦A", FOUR, "000"],
])("groups %s with %j", (text, params, frames) => {
  const sets = groupHand(cardsOf(text), params);
  expect(sets.flatMap(({ cards, frame }) => cards.map(() => frame)).join("")).toBe(frames);
});

it("loses no card of a full hand", () => {
  // Grouping changes the order, so both sides are sorted before they are compared.
  const byCode = (cards: number[]) => [...cards].sort((a, b) => a - b);
  for (let seed = 0; seed < 50; seed++) {
    const room = seed % 2 ? FOUR : THREE;
    const hand = shuffled(dealOf(3, { ...room, kouDiPai: 0 }).deck, seeded(seed)).slice(0, 44);
    expect(byCode(groupHand(hand, room).flatMap(({ cards }) => cards))).toEqual(byCode(hand));
  }
});

// Columns are the cards played, the hand, the room and the answer. A tongzi played together with
// ♣5 still asks, because the four cards as a whole match no single set.
it.each([
  ["one card of a tongzi", "♦5", "♦5 ♦5 ♦5", THREE, true],
  ["a whole tongzi", "♦5 ♦5 ♦5", "♦5 ♦5 ♦5 ♣5", THREE, false],
  ["a whole loose bomb", "5 5 5 5 5", "5 5 5 5 5", THREE, false],
  ["four of five", "5 5 5 5", "5 5 5 5 5", THREE, true],
  ["three of a xi", "♦5 ♦5 ♦5", "♦5 ♦5 ♦5 ♦5", FOUR, true],
  ["three of one of two xi", "♦5 ♦5 ♦5", "♦5 ♦5 ♦5 ♦5 ♣5 ♣5 ♣5 ♣5", FOUR, true],
  ["a whole xi", "♦5 ♦5 ♦5 ♦5", "♦5 ♦5 ♦5 ♦5", FOUR, false],
  ["the loose copy beside a dizha", "♦5", "♦5 ♦5 ♦5 ♣5 ♣5 ♥5 ♥5 ♠5 ♠5", THREE, false],
  ["a tongzi out of a dizha", "♦5 ♦5 ♦5", "♦5 ♦5 ♦5 ♣5 ♣5 ♥5 ♥5 ♠5 ♠5", THREE, true],
  ["a tongzi and what else is of its rank", "♦5 ♦5 ♦5 ♣5", "♦5 ♦5 ♦5 ♣5", THREE, true],
  ["a pair from elsewhere", "6 6", "6 6 5 5 5 5", THREE, false],
])("asks about tearing a bomb: %s", (_, picked, hand, params, asks) => {
  expect(checkBreakBomb(cardsOf(picked), cardsOf(hand), params)).toBe(asks);
});
