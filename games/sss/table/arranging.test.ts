/*
 * Takes one fixed deal through the arranging functions and reads the rows back as strings of
 * ranks. The offers come from the real search, so the expected rows depend on its ranking too. No
 * state is altered in place, which lets one state be the start of several different taps.
 */
import { describe, expect, it } from "vitest";
import { cardsOf, ranksOf } from "../rules/fixtures";
import { isSpecial, Place } from "../rules/groups";
import { recommend } from "../rules/search";
import {
  type Arranging,
  begin,
  byHand,
  clear,
  fitting,
  press,
  slideHand,
  tapCard,
  tapRow,
} from "./arranging";

const { back, middle, front } = Place;
const CARDS = cardsOf("A♠ A♥ A♦ K♠ K♥ Q♠ Q♥ Q♦ 9♠ 9♥ 5♠ 5♦ 2♣");
const dealt = { cards: CARDS, offers: recommend(CARDS), order: {} };
/**
 * Empty slots are dropped, so a half-filled row reads as a shorter string and an empty one as "".
 * The order is back, middle, front.
 */
const rows = ({ arrangement }: Arranging) =>
  arrangement.rows.map((row) => ranksOf(row.filter((card) => card !== undefined)));

describe("arranging", () => {
  it("begins with the best recommendation, ready to be laid down", () => {
    const state = begin(dealt, false);
    expect(rows(state)).toEqual(["AAA99", "QQQ55", "KK2"]);
    expect(state.arrangement.isReady).toBe(true);
  });

  it("exchanges two cards of different rows, and forgets a card that is tapped twice", () => {
    const picked = tapCard(begin(dealt, false), { place: front, slot: 2 });
    expect(tapCard(picked, { place: front, slot: 2 })).toMatchObject({ picked: null, offer: 0 });
    // Another card of the same row only moves the pick; nothing is exchanged within a row.
    expect(tapCard(picked, { place: front, slot: 0 }).picked).toEqual({ place: front, slot: 0 });
    // The 2 in front changes places with the last 9 at the back, and offer becomes -1 because the
    // recommendation no longer lies there.
    const swapped = tapCard(picked, { place: back, slot: 4 });
    expect(rows(swapped)).toEqual(["AAA92", "QQQ55", "KK9"]);
    expect(swapped).toMatchObject({ picked: null, offer: -1 });
  });

  it("fills rows by hand in three taps for each, and the last one in a single tap", () => {
    let state = begin(dealt, true);
    expect(state.byHand).toBe(true);
    const FULL_HOUSE = 5;
    for (const place of [back, middle]) {
      // The full house takes a pair that the hand holds exactly twice.
      state = press(state, FULL_HOUSE);
      expect(fitting(state, place)).toBe(5);
      state = tapRow(state, place);
    }
    // Nothing is raised, but the three cards left fit the three free slots, so the row would take
    // them all.
    expect(fitting(state, front)).toBe(3);
    state = tapRow(state, front);
    expect(rows(state)).toEqual(["AAAKK", "QQQ99", "552"]);
    expect(state.arrangement.isReady).toBe(true);
  });

  it("takes cards from the hand as fingers tap them or slide over them, and back again", () => {
    let raised = slideHand(byHand(dealt), 5, 2);
    expect(raised.raised).toEqual([2, 3, 4, 5]);
    // A slide from a card to itself is a tap: 2 and 5 sink, the kings at 3 and 4 stay up.
    for (const card of [2, 5]) raised = slideHand(raised, card, card);
    expect(raised.raised).toEqual([3, 4]);
    const placed = tapRow(raised, front);
    expect(rows(placed)).toEqual(["", "", "KK"]);
    expect(rows(tapCard(placed, { place: front, slot: 0 }))).toEqual(["", "", "K"]);
    // With a card raised, the row is meant and not the card that lies in it.
    const more = tapCard(slideHand(placed, 0, 0), { place: front, slot: 0 });
    expect(rows(more)).toEqual(["", "", "KKA"]);
    expect(clear(placed, front).arrangement.hand).toHaveLength(13);
    // With nothing raised, a row takes the rest only when it has room for all of it.
    expect(tapRow(placed, back)).toBe(placed);
  });

  it("lays down a special hand as it was recommended", () => {
    const cards = cardsOf("A♠ A♥ K♠ K♥ J♠ J♦ 9♣ 9♦ 5♠ 5♥ 3♠ 3♦ 2♣");
    const state = begin({ cards, offers: recommend(cards), order: {} }, false);
    expect(isSpecial(state.arrangement.groups)).toBe(true);
    // After one exchange the groups no longer count as special, though the offer itself is kept in
    // the state.
    const swapped = tapCard(tapCard(state, { place: front, slot: 0 }), { place: back, slot: 0 });
    expect(isSpecial(swapped.arrangement.groups)).toBe(false);
  });
});
