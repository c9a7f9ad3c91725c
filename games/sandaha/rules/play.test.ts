/*
 * Tests which plays are legal, which ones are offered, and what the hint tells a follower. Tables
 * of hand-written cases pin the error codes and the hint's fields. Between them, a randomised test
 * takes `playError` as the judge: it tries every selection from a small hand, and the legal ones
 * must be exactly what `legalPlays` yields. The suggestion must be among them, and the hint must
 * leave at least one of them playable. A change to the rules of following therefore has to reach
 * the judge, the search and the hint together.
 */
import { describe, expect, it } from "vitest";
import { without } from "../../shared/cards";
import { breaksTractor, followHint } from "./follow-hint";
import { formOf, isTractor } from "./forms";
import { orderOf } from "./order";
import { legalPlays, playError, suggestPlay } from "./play";
import { sdhRoom } from "./room";
import { SDH_Global, SDHLogic } from "./sdh-global";
import { cards, ORDERS, richDeals, text } from "./testing";

const SPADES = 0x30;
const classic = orderOf(sdhRoom(2), SPADES);
const chaling = orderOf(sdhRoom(112), SPADES);
/**
 * Without `tan72`, and in a variant that doesn't set `answerTractor` to "always", `dutyOf` lists
 * no tractors, so only the number of pairs binds the follower.
 */
const chalingNoDuty = orderOf(sdhRoom(11, { tan72: 0 }), SPADES);
/**
 * Sorting a copy by card code gives one text per selection, whatever order the cards were picked
 * or found in.
 */
const key = (play: readonly number[]) => text([...play].sort((a, b) => a - b));

describe("what may be played", () => {
  const {
    NO_ERROR,
    ERROR_CARD_NOT_EXIST,
    ERROR_CARD_TYPE_ERROR,
    ERROR_CARD_NOT_ENOUGH,
    ERROR_CARD_COLOR_ERROR,
    ERROR_PAIR_EXIST,
    ERROR_SERIAL_PAIR_EXIST,
    ERROR_SAME_COLOR_CARD_EXIST,
  } = SDH_Global;

  // The columns are order, hand, lead, play and expected code; an empty lead means that the player
  // leads. Where a play breaks several rules, the first check in `playError` decides. ♥9 ♥9 ♥5 ♥5
  // has the two pairs that are asked for, but is refused earlier because ♥X ♥X ♥9 ♥9 could answer
  // the tractor.
  it.each([
    ["lead: any single", classic, "♥5 ♥6", "", "♥5", NO_ERROR],
    ["lead: no side cards together", classic, "♥5 ♥6", "", "♥5 ♥6", ERROR_CARD_TYPE_ERROR],
    ["lead: a card twice that is there once", classic, "♥5 ♥6", "", "♥5 ♥5", ERROR_CARD_NOT_EXIST],
    ["as many cards as the lead", classic, "♥5 ♥6", "♥A", "♥5 ♥6", ERROR_CARD_NOT_ENOUGH],
    ["the led colour", classic, "♥5 ♣6", "♥A", "♣6", ERROR_CARD_COLOR_ERROR],
    ["a heart 7 is no heart", classic, "♥7 ♣6", "♥A", "♣6", NO_ERROR],
    ["all that is left of the colour", classic, "♥5 ♣6 ♣8", "♥A ♥A", "♣6 ♣8", ERROR_SAME_COLOR_CARD_EXIST],
    ["then anything", classic, "♥5 ♣6 ♣8", "♥A ♥A", "♥5 ♣8", NO_ERROR],
    ["a pair for a pair", classic, "♥5 ♥6 ♥9 ♥9", "♥A ♥A", "♥5 ♥6", ERROR_PAIR_EXIST],
    ["singles when there is no pair", classic, "♥5 ♥6 ♥9", "♥A ♥A", "♥5 ♥6", NO_ERROR],
    [
      "a tractor for one",
      classic,
      "♥X ♥X ♥9 ♥9 ♥5 ♥5",
      "♥A ♥A ♥K ♥K",
      "♥9 ♥9 ♥5 ♥5",
      ERROR_SERIAL_PAIR_EXIST,
    ],
    ["else pairs", classic, "♥X ♥X ♥8 ♥8 ♥5 ♥6", "♥A ♥A ♥K ♥K", "♥8 ♥8 ♥5 ♥6", ERROR_PAIR_EXIST],
    ["else every pair", classic, "♥X ♥X ♥8 ♥J ♥5", "♥A ♥A ♥K ♥K", "♥X ♥X ♥8 ♥J", NO_ERROR],
    [
      "more pairs than a throw asks for",
      classic,
      "♠5 ♠5 ♠8 ♠8 ♠X ♠X",
      "♠A ♠A ♠K ♠J",
      "♠5 ♠5 ♠8 ♠8",
      NO_ERROR,
    ],
    [
      "fewer pairs than a throw asks for",
      classic,
      "♠5 ♠5 ♠8 ♠9 ♠X",
      "♠A ♠A ♠K",
      "♠8 ♠9 ♠X",
      ERROR_PAIR_EXIST,
    ],
    [
      "no tractor duty in some rooms",
      chalingNoDuty,
      "♥X ♥X ♥9 ♥9 ♥5 ♥5",
      "♥K ♥K ♥Q ♥Q",
      "♥9 ♥9 ♥5 ♥5",
      NO_ERROR,
    ],
    [
      "a row that is no tractor binds nobody",
      chaling,
      "♠7 ♠7 ♥7 ♥7 ♠2 ♠2",
      "♠K ♠K ♠Q ♠Q ♠J ♠J",
      "♠7 ♠7 ♥7 ♥7 ♠2 ♠2",
      NO_ERROR,
    ],
  ])("%s", (_, order, hand, lead, play, error) =>
    expect(playError(order, cards(hand), cards(lead), cards(play))).toBe(error),
  );

  /** Every different selection of `size` cards, the slow and obvious way. */
  function selections(hand: readonly number[], size: number): Map<string, number[]> {
    // Either copy of a card gives the same key, so selections that differ only in the copy used
    // are stored once.
    const found = new Map<string, number[]>();
    // Each bit stands for one position in the hand: 5 is binary 101 and takes the first and third
    // card. The work doubles with every card, and the shift overflows from 31 cards on, so this
    // suits small hands only.
    for (let bits = 0; bits < 1 << hand.length; bits++) {
      const play = hand.filter((_, i) => bits & (1 << i));
      if (play.length === size) found.set(key(play), play);
    }
    return found;
  }

  it("always leaves a play: the search finds every legal one, and the hint bars none that it needs", () => {
    const forms = new Set<number>();
    ORDERS.forEach(({ name, order }, seed) => {
      for (const [leader, hand] of richDeals(order, seed, 20)) {
        // The leader's first card picks the size, which keeps the choice repeatable: ♥5 is 0x25,
        // 37 % 8 is 5, and the entry there is 6. Sizes 4 and 6 stand twice because tractors of two
        // and three pairs need them.
        const leads = [...selections(leader, [1, 2, 3, 4, 4, 6, 6, 7][leader[0]! % 8]!).values()];
        // A tractor is preferred because it asks the most of a follower. Otherwise the first
        // selection with a form other than 0 leads, and a deal without one is skipped.
        const lead =
          leads.find((play) => isTractor(order, play)) ?? leads.find((play) => formOf(order, play));
        if (!lead) continue;
        forms.add(formOf(order, lead));
        const what = `${name}: ${text(hand)} on ${text(lead)}`;

        const legal = [...selections(hand, lead.length)].filter(
          ([, play]) => !playError(order, hand, lead, play),
        );
        expect(legal.length, what).toBeGreaterThan(0);
        // This stays an array: in a `Set`, a play that the search yields twice would go unnoticed.
        const found = [...legalPlays(order, hand, lead)].map(key);
        expect(found.sort(), what).toEqual(legal.map(([name]) => name).sort());
        expect(found, what).toContain(key(suggestPlay(order, hand, lead)));

        const { OutCardArr, UpCardArr, bAutoUp } = followHint(order, hand, lead);
        const open = new Set(OutCardArr.flat());
        // A play survives the hint if it uses open cards only and contains every raised card;
        // `without` gives nothing usable when one of them is missing from the play.
        const left = legal.filter(
          ([, play]) => play.every((card) => open.has(card)) && without(play, UpCardArr),
        );
        expect(left.length, `${what}, open ${text([...open])}, up ${text(UpCardArr)}`).toBeGreaterThan(0);
        if (!bAutoUp) expect(UpCardArr).toEqual([]);
      }
    });
    // Guards the test itself: if the random deals stopped producing one of the five forms of lead,
    // the checks above would pass without covering it.
    expect(forms).toEqual(new Set([1, 2, 3, 4, 5]));
  });

  // Three of the four pairs must be chosen, which makes four candidates. ♥2 ♥2 ♦2 ♦2 ♠Q ♠Q is
  // missing from the result because without the kings nothing joins the queens to the 2s.
  it("also finds the equal pairs that answer a tractor in some rooms", () => {
    const order = orderOf(sdhRoom(112, { tan72: 1 }), SPADES);
    const hand = cards("♥2 ♥2 ♦2 ♦2 ♠K ♠K ♠Q ♠Q");
    const found = [...legalPlays(order, hand, cards("♠J ♠J ♠X ♠X ♠9 ♠9"))].map(text);
    expect(found).toEqual(["♥2 ♥2 ♦2 ♦2 ♠K ♠K", "♥2 ♥2 ♠K ♠K ♠Q ♠Q", "♦2 ♦2 ♠K ♠K ♠Q ♠Q"]);
  });

  // `legalPlays` keeps the order of the hand, so the cheap lead comes from the sorting in
  // `suggestPlay`. ♥8 costs its rank of 3, ♥9 costs 4, ♥5 costs 101 for its points, and ♠5 costs
  // 1101 as a trump with points.
  it("leads every single, pair and tractor, cheap side cards before points and trumps", () => {
    const hand = cards("♠5 ♥5 ♥8 ♥8 ♥9 ♥9");
    const leads = [...legalPlays(classic, hand, [])].map(text);
    expect(leads).toEqual(["♠5", "♥5", "♥8", "♥9", "♥8 ♥8", "♥9 ♥9", "♥9 ♥9 ♥8 ♥8"]);
    expect(text(suggestPlay(classic, hand, []))).toBe("♥8");
  });
});

describe("the hint for a follower", () => {
  const { CT_DOUBLE_LINE, CT_THROW_DOUBLE } = SDHLogic;

  // The columns are order, lead, hand, open cards and raised cards. `undefined` means that the
  // hint leaves the selection alone, while an empty string means that it sets an empty one.
  it.each([
    ["one card of the colour", classic, "♥A", "♥5 ♣6 ♣8", "♥5", "♥5"],
    ["several", classic, "♥A", "♥5 ♥6 ♣8", "♥5 ♥6", undefined],
    ["too few: all go, the rest is free", classic, "♥A ♥A", "♥5 ♣6 ♣8", "♥5 ♣6 ♣8", "♥5"],
    ["none: nothing goes", classic, "♥A", "♣6 ♣8", "♣6 ♣8", undefined],
    ["the only pair", classic, "♥A ♥A", "♥5 ♥5 ♥6", "♥5 ♥5", "♥5 ♥5"],
    ["no pair", classic, "♥A ♥A", "♥5 ♥8 ♥6", "♥5 ♥8 ♥6", undefined],
    ["no pair and no choice", classic, "♥A ♥A", "♥5 ♥8 ♣6", "♥5 ♥8", "♥5 ♥8"],
    ["the only tractor", classic, "♥A ♥A ♥K ♥K", "♥9 ♥9 ♥8 ♥8 ♥5 ♥5", "♥9 ♥9 ♥8 ♥8", "♥9 ♥9 ♥8 ♥8"],
    ["just enough pairs", classic, "♥A ♥A ♥K ♥K", "♥9 ♥9 ♥5 ♥5 ♥J", "♥5 ♥5 ♥9 ♥9", "♥5 ♥5 ♥9 ♥9"],
    ["too few pairs", classic, "♥A ♥A ♥K ♥K", "♥9 ♥9 ♥5 ♥8 ♥J", "♥9 ♥9 ♥5 ♥8 ♥J", "♥9 ♥9"],
    ["a pair throw", classic, "♠A ♠A ♠J ♠J", "♠9 ♠9 ♠5 ♠5 ♠Q", "♠5 ♠5 ♠9 ♠9", "♠5 ♠5 ♠9 ♠9"],
    ["a mixed throw takes all pairs", classic, "♠A ♠A ♠J", "♠9 ♠9 ♠5 ♠Q", "♠9 ♠9 ♠5 ♠Q", "♠9 ♠9"],
    ["a mixed throw and no pair clears the selection", classic, "♠A ♠J", "♠9 ♠5 ♠Q", "♠9 ♠5 ♠Q", ""],
    [
      "a row that is no tractor",
      chaling,
      "♠K ♠K ♠Q ♠Q ♠J ♠J",
      "♠7 ♠7 ♥7 ♥7 ♠2 ♠2",
      "♠2 ♠2 ♥7 ♥7 ♠7 ♠7",
      "♠2 ♠2 ♥7 ♥7 ♠7 ♠7",
    ],
  ])("%s", (_, order, lead, hand, open, up) => {
    const { OutCardArr, UpCardArr, bAutoUp } = followHint(order, cards(hand), cards(lead));
    expect([key(OutCardArr.flat()), bAutoUp, key(UpCardArr)]).toEqual([
      key(cards(open)),
      up !== undefined,
      key(cards(up ?? "")),
    ]);
  });

  it("tells what the lead was and how far the hand can match it", () => {
    const tractor = followHint(classic, cards("♥9 ♥9 ♥5 ♥8"), cards("♥A ♥A ♥K ♥K"));
    expect(tractor).toMatchObject({
      bIsEnough: true,
      FirstOutCardType: CT_DOUBLE_LINE,
      TheSameType: false,
      DoubleCount: 1,
    });
    const thrown = followHint(classic, cards("♠9 ♠9 ♠5 ♠5"), cards("♠A ♠A ♠J ♠J"));
    expect(thrown).toMatchObject({ FirstOutCardType: CT_THROW_DOUBLE, TheSameType: false, DoubleCount: 2 });
    expect(followHint(classic, cards("♥9 ♥9"), cards("♥A ♥A")).TheSameType).toBe(true);
    // ♠9 is a trump, so a single heart faces a lead of two.
    expect(followHint(classic, cards("♥9 ♠9"), cards("♥A ♥A")).bIsEnough).toBe(false);
  });
});

describe("the question before a tractor is broken", () => {
  const hand = "♥K ♥K ♥Q ♥Q ♣9 ♣8 ♦5";

  // An empty lead means that the player leads. In the third case both clubs have to go and two
  // cards are free, so adding ♥Q is a choice that splits the tractor. In the last case all four
  // hearts are forced, and there is nothing to ask.
  it.each([
    ["for a pair of it", "", hand, "♥Q ♥Q", true],
    ["not for all of it", "", hand, "♥K ♥K ♥Q ♥Q", false],
    ["for a card beside the last ones of the led suit", "♣A ♣A ♣K ♣K", hand, "♣9 ♣8 ♦5 ♥Q", true],
    ["not for others beside those", "♣A ♣A", "♥K ♥K ♥Q ♥Q ♣9 ♦5", "♣9 ♦5", false],
    ["not for what has to go", "♥A ♥A ♥J ♥J ♥X ♥X", "♥K ♥K ♥Q ♥Q ♣8 ♣6 ♦5", "♥K ♥K ♥Q ♥Q ♣8 ♣6", false],
  ])("comes %s", (_, lead, own, play, asks) => {
    expect(breaksTractor(classic, cards(own), cards(lead), cards(play))).toBe(asks);
  });
});
