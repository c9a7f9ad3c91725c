/*
 * Checks the card order by printing it as a row and by probing single numbers in it. A room is
 * built from a sub type and its options, `orderOf` computes the ranks for a trump, and the
 * resulting row, rank or colour is compared with a literal. A row shows only which card stands
 * above which, so exact ranks are pinned separately. The remaining tests check which cards count
 * as trumps.
 */
import { describe, expect, it } from "vitest";
import { groupByRank } from "../../shared/poker/cards";
import { colourOf, orderOf, strongestFirst, TRUMP } from "./order";
import type { SdhParams } from "./params";
import { packOf, sdhRoom } from "./room";
import { cards, ORDERS, text } from "./testing";

const [DIAMONDS, CLUBS, HEARTS, SPADES, NONE, FOUR_COLOURS] = [0x00, 0x10, 0x20, 0x30, 0x40, 0x50];

/** Every card once, strongest first, equal ones in brackets. */
function ladder(subType: number, main: number, params?: SdhParams): string {
  const order = orderOf(sdhRoom(subType, params), main);
  // The pack holds each card twice, and the `Set` keeps one of each. Equal ranks fall back on the
  // card's code, so spades come first inside the brackets.
  const once = [...new Set(packOf(order.room))].sort(strongestFirst(order));
  const ranks = [...groupByRank(once, order.rankOf).values()].reverse();
  return ranks.map((equal) => (equal.length > 1 ? `(${text(equal)})` : text(equal))).join(" ");
}

describe("the order of the cards", () => {
  const spades = "♠A ♠K ♠Q ♠J ♠X ♠9 ♠8 ♠6 ♠5";
  const [hearts, clubs, diamonds] = ["♥", "♣", "♦"].map((suit) => spades.replaceAll("♠", suit));

  // The side suits are placed by `shownSuit`, so their row depends on the trump. With hearts as
  // trumps, diamonds and clubs change places; with clubs as trumps, spades and hearts do. In the
  // other cases the colours alternate already.
  it.each([
    ["spades", 2, SPADES, `王 小 ♠7 (♥7 ♣7 ♦7) ♠2 (♥2 ♣2 ♦2) ${spades} ${hearts} ${clubs} ${diamonds}`],
    ["hearts", 2, HEARTS, `王 小 ♥7 (♠7 ♣7 ♦7) ♥2 (♠2 ♣2 ♦2) ${hearts} ${spades} ${diamonds} ${clubs}`],
    ["clubs", 4, CLUBS, `王 小 ♣7 (♠7 ♥7 ♦7) ♣2 (♠2 ♥2 ♦2) ${clubs} ${hearts} ${spades} ${diamonds}`],
    ["diamonds", 12, DIAMONDS, `王 小 ♦7 (♠7 ♥7 ♣7) ♦2 (♠2 ♥2 ♣2) ${diamonds} ${spades} ${hearts} ${clubs}`],
    ["no trump suit", 2, NONE, `王 小 (♠7 ♥7 ♣7 ♦7) (♠2 ♥2 ♣2 ♦2) ${spades} ${hearts} ${clubs} ${diamonds}`],
  ])("runs down from the jokers, red and black in turn: %s", (_, subType, main, expected) =>
    expect(ladder(subType, main)).toBe(expected),
  );

  it("takes 10s for 7s in 南县", () =>
    expect(ladder(13, SPADES)).toContain(
      "王 小 ♠X (♥X ♣X ♦X) ♠2 (♥2 ♣2 ♦2) ♠A ♠K ♠Q ♠J ♠9 ♠8 ♠7 ♠6 ♠5 ♥A ♥K ♥Q ♥J ♥9 ♥8 ♥7 ♥6 ♥5 ♣A",
    ));

  it("knows no aces in 二七鬼, and plain 7s and 2s with four colours", () => {
    expect(ladder(11, SPADES)).toMatch(/^王 小 ♠7 \(♥7 ♣7 ♦7\) ♠2 \(♥2 ♣2 ♦2\) ♠K ♠Q ♠J ♠X ♠9 ♠8 ♠5 ♥K/);
    // The variant's `noTrumps` list replaces `plain` here and leaves only the jokers as trumps, so
    // ♠7 and ♠2 rank within spades and ♥K follows ♠2 directly.
    expect(ladder(112, FOUR_COLOURS)).toMatch(/^王 小 ♠K ♠Q ♠J ♠X ♠9 ♠8 ♠7 ♠5 ♠2 ♥K/);
  });

  // The numbers matter: the server and stored rounds speak of steps between them.
  it.each([
    [2, {}, 1, "♥5", 0x21],
    [2, { less_6: 1 }, 1, "♥5", 0x22],
    [2, { less_6: 1 }, 2, "♥5", 0x21],
    [122, { less_6: 1 }, 3, "♥5", 0x21],
    [122, { less_6: 1 }, 1, "♥5", 0x22],
    [3, {}, 2, "♥5", 0x22],
    [7, {}, 1, "♥5", 0x22],
    [4, { less_6: 1 }, 1, "♥5", 0x21],
    [2, {}, 1, "♥6", 0x22],
    [2, {}, 1, "♠2", 75],
    [2, {}, 1, "♥2", 74],
    [2, {}, 1, "♥7", 76],
    [11, {}, 1, "♥2", 72],
    [11, {}, 1, "♠K", 71],
  ])("ranks in sub type %i with %j, room type %i: %s at %i", (subType, params, roomType, card, rank) =>
    expect(orderOf(sdhRoom(subType, params, roomType), SPADES).rankOf(cards(card)[0]!)).toBe(rank),
  );

  // A card in neither list of its variant gets rank 0. Two of those in a pack would share a rank
  // outside the trumps and fail here as well.
  it("gives two cards one rank only when both are always trumps", () => {
    for (const { name, order } of ORDERS)
      for (const equal of groupByRank([...new Set(packOf(order.room))], order.rankOf).values())
        if (equal.length > 1) expect(colourOf(order, equal[0]!), `${name}: ${text(equal)}`).toBe(TRUMP);
  });
});

// The 10 is a side card in sub type 2 but a trump in 13, where the 7 takes its place among the
// side cards.
it.each([
  [2, NONE, "♥X ♠K ♥K"],
  [2, SPADES, "♥X ♥K"],
  [13, NONE, "♥7 ♠K ♥K"],
  [112, FOUR_COLOURS, "♥7 ♥2 ♥X ♠K ♥K"],
])("tells side cards from trumps in sub type %i with trump %i", (subType, main, sides) => {
  const order = orderOf(sdhRoom(subType), main);
  expect(text(cards("王 ♥7 ♥2 ♥X ♠K ♥K").filter((card) => colourOf(order, card) !== TRUMP))).toBe(sides);
});
