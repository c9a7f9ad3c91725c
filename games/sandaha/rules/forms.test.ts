/*
 * Checks how cards are sorted into singles, pairs, tractors and throws, and how tractors are found
 * in a hand. The same cards can change form with the room and the trump, so most cases pair a room
 * with a trump and compare results. The last two tests cover the warning before a tractor is
 * broken and the count shown for choosing trumps.
 */
import { describe, expect, it } from "vitest";
import { findDOUBLE_LINE, findTractors, formOf, getColorCountAndBouble } from "./forms";
import { orderOf } from "./order";
import { sdhRoom } from "./room";
import { SDHLogic } from "./sdh-global";
import { cards, text } from "./testing";

const { CT_ERROR, CT_SINGLE, CT_DOUBLE, CT_DOUBLE_LINE, CT_THROW_DOUBLE, CT_THROW_SINGLE } = SDHLogic;
/**
 * Trump arguments for `orderOf`. With NONE no suit is trump, so an ace of spades is a side card
 * like any other.
 */
const [SPADES, NONE, FOUR_COLOURS] = [0x30, 0x40, 0x50];
const classic = sdhRoom(2);
const less6 = sdhRoom(2, { less_6: 1 });
const nanxian = sdhRoom(13);
const chaling = sdhRoom(112, { tan72: 0 });
/**
 * Same family of rules as `chaling`, but here equal 7s or 2s may fill neighbouring places of one
 * tractor.
 */
const tan72 = sdhRoom(11, { tan72: 1 });

describe("the form of a play", () => {
  // A play that is no single, pair or tractor is an error as soon as it holds one side card. If
  // all are trumps, it is a throw of pairs or of singles. 8s and 6s are neighbours in the classic
  // room because the 7s between them are trumps; without 6s, the 8s move next to the 5s.
  it.each([
    ["nothing", classic, SPADES, "", CT_ERROR],
    ["a card", classic, SPADES, "♥5", CT_SINGLE],
    ["a pair", classic, SPADES, "♥5 ♥5", CT_DOUBLE],
    ["two equal trumps of two suits", classic, SPADES, "♥7 ♦7", CT_THROW_SINGLE],
    ["both jokers", classic, SPADES, "王 小", CT_THROW_SINGLE],
    ["joker pairs", classic, SPADES, "小 王 小 王", CT_DOUBLE_LINE],
    ["small jokers over the trump 7s", classic, SPADES, "小 小 ♠7 ♠7", CT_DOUBLE_LINE],
    ["side 7s over the trump 2s", classic, SPADES, "♥7 ♠2 ♥7 ♠2", CT_DOUBLE_LINE],
    ["side 7s of two suits", classic, SPADES, "♥7 ♥7 ♦7 ♦7", CT_THROW_DOUBLE],
    ["side 2s over the trump aces", classic, SPADES, "♦2 ♦2 ♠A ♠A ♠K ♠K", CT_DOUBLE_LINE],
    ["2s over an ace that is no trump", classic, NONE, "♠2 ♠2 ♠A ♠A", CT_ERROR],
    ["trump pairs apart", classic, SPADES, "♠A ♠A ♠Q ♠Q", CT_THROW_DOUBLE],
    ["trumps of all sorts", classic, SPADES, "♠A ♠A ♠Q", CT_THROW_SINGLE],
    ["side cards together", classic, SPADES, "♥5 ♥6", CT_ERROR],
    ["side pairs apart", classic, SPADES, "♥5 ♥5 ♥9 ♥9", CT_ERROR],
    ["pairs of two suits", classic, SPADES, "♥6 ♥6 ♦5 ♦5", CT_ERROR],
    ["8s over 6s", classic, SPADES, "♥8 ♥8 ♥6 ♥6", CT_DOUBLE_LINE],
    ["8s over 5s", classic, SPADES, "♥8 ♥8 ♥5 ♥5", CT_ERROR],
    ["8s over 5s without 6s", less6, SPADES, "♥8 ♥8 ♥5 ♥5", CT_DOUBLE_LINE],
    ["plain 7s in 南县", nanxian, SPADES, "♥8 ♥8 ♥7 ♥7", CT_DOUBLE_LINE],
    ["10s in 南县", nanxian, SPADES, "♥X ♥X ♠2 ♠2", CT_DOUBLE_LINE],
    ["二七鬼: trump 7s and side 7s", chaling, SPADES, "♠7 ♠7 ♥7 ♥7", CT_DOUBLE_LINE],
    ["二七鬼: 7s running on into the 2s", chaling, SPADES, "♠7 ♠7 ♥7 ♥7 ♠2 ♠2", CT_THROW_DOUBLE],
    ["二七鬼: 2s running on into the kings", chaling, SPADES, "♠2 ♠2 ♥2 ♥2 ♠K ♠K", CT_THROW_DOUBLE],
    ["二七鬼: side 2s and kings", chaling, SPADES, "♥2 ♥2 ♠K ♠K ♠Q ♠Q", CT_DOUBLE_LINE],
    ["二七鬼: equal 7s", chaling, SPADES, "♠7 ♠7 ♥7 ♥7 ♦7 ♦7", CT_THROW_DOUBLE],
    ["二七鬼: equal 7s with the option", tan72, SPADES, "♠7 ♠7 ♥7 ♥7 ♦7 ♦7", CT_DOUBLE_LINE],
    ["二七鬼: all 7s with the option", tan72, SPADES, "♠7 ♠7 ♥7 ♥7 ♦7 ♦7 ♣7 ♣7", CT_DOUBLE_LINE],
    ["二七鬼: equal 2s over kings with the option", tan72, SPADES, "♥2 ♥2 ♦2 ♦2 ♠K ♠K", CT_DOUBLE_LINE],
    ["二七鬼: 8s over 7s with four colours", chaling, FOUR_COLOURS, "♥8 ♥8 ♥7 ♥7 ♥5 ♥5", CT_DOUBLE_LINE],
  ])("%s", (_, room, main, play, form) => expect(formOf(orderOf(room, main), cards(play))).toBe(form));
});

describe("the search for tractors", () => {
  // The number is the length in pairs. In the first row ♥Q and ♥X make no tractor, since the jack
  // between them is missing. In the second, three pairs of side 2s share one rank, so each makes
  // its own tractor with the aces, in rising order of card code. The last two rows show that a
  // refused row of three pairs may still hold two valid rows of two.
  it.each([
    ["windows overlap", classic, "♥A ♥A ♥K ♥K ♥Q ♥Q ♥X ♥X", 2, ["♥A ♥A ♥K ♥K", "♥K ♥K ♥Q ♥Q"]],
    [
      "equal trumps take each other's place",
      classic,
      "♥2 ♥2 ♣2 ♣2 ♦2 ♦2 ♠A ♠A",
      2,
      ["♦2 ♦2 ♠A ♠A", "♣2 ♣2 ♠A ♠A", "♥2 ♥2 ♠A ♠A"],
    ],
    ["10s do so in 南县, 7s do not", nanxian, "♥X ♥X ♦X ♦X ♠2 ♠2", 2, ["♦X ♦X ♠2 ♠2", "♥X ♥X ♠2 ♠2"]],
    ["equal pairs are no row", classic, "♥7 ♥7 ♦7 ♦7", 2, []],
    ["nothing that is not a tractor", chaling, "♠7 ♠7 ♥7 ♥7 ♠2 ♠2", 3, []],
    ["but the shorter ones in it", chaling, "♠7 ♠7 ♥7 ♥7 ♠2 ♠2", 2, ["♠7 ♠7 ♥7 ♥7", "♥7 ♥7 ♠2 ♠2"]],
  ])("%s", (_, room, hand, size, found) =>
    expect(findTractors(orderOf(room, SPADES), cards(hand), size).map(text)).toEqual(found),
  );
});

it("warns before a tractor of any colour is broken, except where none has to be kept", () => {
  // Kings and queens of hearts are the one tractor in this hand; the 9s are a lone pair.
  const breaks = (room: typeof classic, play: string) =>
    findDOUBLE_LINE(orderOf(room, SPADES), cards("♠5 ♥K ♥K ♥Q ♥Q ♣9 ♣9"), cards(play));
  // One card out of the tractor is enough for the warning.
  expect([breaks(classic, "♥Q"), breaks(classic, "♣9 ♣9")]).toEqual([true, false]);
  // With the option at 0, this room asks for no tractor in answer to a led one, so the search is
  // skipped and the result is false.
  expect([breaks(tan72, "♥Q"), breaks(sdhRoom(11, { tan72: 0 }), "♥Q")]).toEqual([true, false]);
});

it("counts the hand for the trump choice, where only the permanent trumps are trumps yet", () => {
  const hand = cards("王 王 小 ♠7 ♠7 ♥2 ♥A ♥A ♥5 ♦5");
  // Object.values gives the card count first and the pairs second, so the expected rows depend on
  // the order of the returned keys.
  const count = (colour: number) => Object.values(getColorCountAndBouble(orderOf(classic), hand, colour));
  // 0x40 gathers the permanent trumps: three jokers, two 7s and the ♥2 make 6 cards with 2 pairs.
  // That leaves hearts, 0x20, with two aces and a 5, hence 3 cards and 1 pair, and spades, 0x30,
  // with nothing.
  expect([0x00, 0x10, 0x20, 0x30, 0x40].map(count)).toEqual([
    [1, 0],
    [0, 0],
    [3, 1],
    [0, 0],
    [6, 2],
  ]);
});
