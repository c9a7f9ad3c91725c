/*
 * Tests a turn from both ends: whether chosen cards may follow what lies on the table, and which
 * plays are offered to a hand. The first tables compare judge and canShowOutBtn, the next one
 * fixes the offers with their order. The last test deals random hands, lets judge decide on the
 * offers, and tries all plays of a hand where nothing was offered.
 */
import { describe, expect, it } from "vitest";
import { without } from "../../shared/cards";
import { cardsOf } from "../../shared/poker/notation";
import { rankOf } from "../../shared/poker/ranks";
import { type Random, seeded, shuffled } from "../../shared/random";
import type { DTZLogicType as Kind, PlayOptions } from "./plays";
import { dealOf } from "./room";
import { canShowOutBtn, dtzRules } from "./turn";

const { judge, offersFor } = dtzRules;
const PLAIN = { jiFuPai: 3, keDaiPai: 0 };
const CARRYING = { jiFuPai: 3, keDaiPai: 1 };
const FOUR_PACKS = { jiFuPai: 4, keDaiPai: 0 };
const KKKK = "♦K ♣K ♥K ♠K";

/**
 * judge answers with a string when it refuses the cards; anything else counts as legal.
 */
const isLegal = (cards: readonly number[], turn: Parameters<typeof judge>[1]) =>
  typeof judge(cards, turn) !== "string";

describe("following", () => {
  // Carried cards need not match in number: 9 9 9 5 goes on 8 8 8 5 6, as only the run's length
  // and rank are compared. Tongzi of one rank are decided by suit, so ♥10 beats ♣10 and ♦10
  // doesn't. The eight fives beat a tongzi as a dizha with three packs, but with four they are a
  // bomb, which is a lower kind.
  it.each([
    ["10", "9", PLAIN, true],
    ["9", "9", PLAIN, false],
    ["10 10", "9", PLAIN, false],
    ["5 5 5 5", "9", PLAIN, true],
    ["6 6 7 7", "5 5 6 6", PLAIN, true],
    ["5 5 6 6", "5 5 6 6", PLAIN, false],
    ["9 9 9", "8 8 8 5 6", CARRYING, true],
    ["9 9 9 5", "8 8 8 5 6", CARRYING, true],
    ["9 9 9 5 6", "8 8 8", CARRYING, true],
    ["9 9 9 5 6 7", "8 8 8 5 6", CARRYING, false],
    ["9 9 9 5", "8 8 8", PLAIN, false],
    ["2 2 2", "A A A", PLAIN, true],
    ["8 8 8 9 9 9", "7 7 7 8 8 8", PLAIN, true],
    ["9 9 9 J J J", "7 7 7 8 8 8", PLAIN, false],
    // An answer takes no further three along.
    ["8 8 8 9 9 9 2 2 2", "7 7 7 8 8 8", CARRYING, false],
    ["10 10 10 10", "9 9 9 9", PLAIN, true],
    ["8 8 8 8", "9 9 9 9", PLAIN, false],
    ["5 5 5 5 5", "A A A A", PLAIN, true],
    ["♦5 ♦5 ♦5", "A A A A A", PLAIN, true],
    ["K", "9 9 9 9", PLAIN, false],
    ["♥10 ♥10 ♥10", "♣10 ♣10 ♣10", PLAIN, true],
    ["♦10 ♦10 ♦10", "♣10 ♣10 ♣10", PLAIN, false],
    ["♦J ♦J ♦J", "♠10 ♠10 ♠10", PLAIN, true],
    ["♦5 ♦5 ♣5 ♣5 ♥5 ♥5 ♠5 ♠5", "♠2 ♠2 ♠2", PLAIN, true],
    ["♦5 ♦5 ♣5 ♣5 ♥5 ♥5 ♠5 ♠5", "♠2 ♠2 ♠2", FOUR_PACKS, false],
    ["♦5 ♦5 ♦5 ♦5", "♠2 ♠2 ♠2", FOUR_PACKS, true],
  ])("with %s on %s under %j: %s", (text, last, rules, allowed) => {
    const cards = cardsOf(text);
    // The hand is just the cards played, so a refusal can't come from cards that the player
    // doesn't hold.
    const turn = { hand: cards, standing: cardsOf(last), room: rules };
    expect([isLegal(cards, turn), canShowOutBtn(cards, turn)]).toEqual([allowed, allowed]);
  });

  // The button follows a looser test than judge. 5 K is no pair, yet it lights on 10 10, while 5 9
  // stays dark; with nothing on the table 5 K stays dark too.
  it.each([
    ["5 K", "10 10", true],
    ["5 9", "10 10", false],
    ["5 6 7 Q", "9 9 10 10", true],
    ["5 6 7 10", "9 9 10 10", false],
    ["5 6 7 2", "9 9 10 10", false],
    ["5 6 K", "9 9 9", false],
    ["5 K", "", false],
  ])("lights the button for %s on %j though it's no play: %s", (text, last, lights) => {
    const cards = cardsOf(text);
    const turn = { hand: cards, standing: cardsOf(last), room: PLAIN };
    expect([isLegal(cards, turn), canShowOutBtn(cards, turn)]).toEqual([false, lights]);
  });
});

describe("offers", () => {
  const hand = "♦5 ♣6 ♦8 ♣8 ♥8 ♦9 ♣9 ♥9 ♦J ♣J";
  // An empty first text is a lead. The order of the offers, and of the cards within them, is part
  // of what is expected. In the last row nothing is left: ♦7 is the lower suit, an equal xi of ♣7
  // doesn't win, and the fives rank lower.
  it.each([
    ["", hand, CARRYING, ["♦5", "♣6", "♦J ♣J", "♦8 ♣8 ♥8 ♦9 ♣9 ♥9 ♦5 ♣6 ♦J ♣J"]],
    ["", hand, PLAIN, ["♦5", "♣6", "♦J ♣J", "♦8 ♣8 ♥8 ♦9 ♣9 ♥9"]],
    ["", "♦5 ♦5 ♦5 ♣5 ♥5 ♣7 ♦9", PLAIN, ["♣7", "♦9", "♣5 ♥5", "♦5 ♦5 ♦5"]],
    [
      "",
      "♦5 ♣5 ♦6 ♣6 ♦8 ♣8 ♦9 ♣9 ♦10 ♣10 ♦Q ♣Q ♦K ♣K ♦A ♣A ♦2 ♣2",
      PLAIN,
      ["♦2 ♣2", "♦5 ♣5 ♦6 ♣6", "♦8 ♣8 ♦9 ♣9 ♦10 ♣10", "♦Q ♣Q ♦K ♣K ♦A ♣A"],
    ],
    ["7", "♦5 ♦8 ♣8 ♥9 ♥9 ♠9 ♦J ♣Q ♥Q ♦A", PLAIN, ["♦J", "♦A", "♣Q", "♦8", "♥9"]],
    // The bombs twice.
    [
      "5 5",
      `♦6 ♣6 ♦7 ♣7 ♦8 ♣8 ♥8 ♦10 ♣10 ${KKKK}`,
      PLAIN,
      ["♦10 ♣10", "♦6 ♣6", "♦7 ♣7", KKKK, "♦8 ♣8", KKKK],
    ],
    ["5 5 6 6", "♦7 ♣7 ♦8 ♣8 ♦9 ♣9", PLAIN, ["♦7 ♣7 ♦8 ♣8", "♦8 ♣8 ♦9 ♣9"]],
    ["5 5 6 6 7 7", "♦8 ♣8 ♦9 ♣9 ♥9 ♦10 ♣10", PLAIN, ["♦8 ♣8 ♦9 ♣9 ♦10 ♣10"]],
    ["5 5 5 6 6 6", "♦5 ♣6 ♦7 ♣7 ♥8 ♠9 ♦J ♣J ♥J ♦Q ♣Q ♥Q", CARRYING, ["♦J ♣J ♥J ♦Q ♣Q ♥Q ♦5 ♣6 ♥8 ♠9"]],
    ["5 5 5", "♦6 ♣6 ♦7 ♣7 ♦9 ♣9 ♥9", CARRYING, ["♦9 ♣9 ♥9 ♦6 ♣6"]],
    [
      "9 9 9 9",
      `♦10 ♣10 ♥10 ♠10 ${KKKK} ♦5 ♦5 ♣5 ♥5 ♠5 ♣7 ♣7 ♣7 ♦8 ♦8 ♣8 ♣8 ♥8 ♥8 ♠8 ♠8`,
      PLAIN,
      ["♦10 ♣10 ♥10 ♠10", KKKK, "♦5 ♦5 ♣5 ♥5 ♠5", "♣7 ♣7 ♣7", "♦8 ♦8 ♣8 ♣8 ♥8 ♥8 ♠8 ♠8"],
    ],
    ["♣7 ♣7 ♣7", "♦7 ♦7 ♦7 ♥7 ♥7 ♥7", PLAIN, ["♥7 ♥7 ♥7"]],
    ["♣7 ♣7 ♣7 ♣7", "♦7 ♦7 ♦7 ♦7 ♣7 ♣7 ♣7 ♣7 ♠5 ♠5 ♠5 ♠5", FOUR_PACKS, []],
  ])("against %j from %s with %j", (standing, hand, rules, expected) => {
    const offers = offersFor({ hand: cardsOf(hand), standing: cardsOf(standing), room: rules });
    expect(offers.map(({ cards }) => cards)).toEqual(expected.map(cardsOf));
  });

  /** Few ranks, so that sets are frequent in a hand small enough to try every play. */
  const deal = (rules: PlayOptions, size: number, random: Random) => {
    // lowest lies between 5 and 13 and highest one to four above it, so at least two ranks other
    // than jokers remain. With three packs that is 24 cards or more, enough for the 16 of the
    // largest deal.
    const lowest = 5 + Math.floor(random() * 9);
    const highest = lowest + 1 + Math.floor(random() * 4);
    const { deck } = dealOf(3, { ...rules, kouDiPai: 0 });
    const few = deck.filter((card) => rankOf(card) >= lowest && rankOf(card) <= highest);
    return shuffled(few, random).slice(0, size);
  };
  // Counting from 1 leaves out the empty set. Each bit stands for a card by position: 5, binary
  // 101, takes the first and the third. Eight cards give 255 plays to try, and each further card
  // doubles that.
  const everyPlay = (hand: number[]) =>
    Array.from({ length: 2 ** hand.length - 1 }, (_, bits) => hand.filter((_, i) => (bits + 1) & (1 << i)));

  it.each([3, 4].flatMap((jiFuPai) => [0, 1].map((keDaiPai) => ({ jiFuPai, keDaiPai }))))(
    "are legal, and missing only when there is no legal play: %j",
    (rules) => {
      // The four rooms get the seeds 30, 31, 40 and 41, so a failure comes back with the same
      // hands.
      const random = seeded(rules.jiFuPai * 10 + rules.keDaiPai);
      const seen = new Set<Kind>();
      let stuck = 0;
      for (let round = 0; round < 300; round++) {
        const leads = offersFor({ hand: deal(rules, 16, random), standing: [], room: rules });
        // The play to beat is itself an offer for a lead, so it is a real play under these rules.
        const standing = leads[Math.floor(random() * leads.length)]!;
        seen.add(standing.kind);
        const hand = deal(rules, 8, random);
        for (const turn of [
          { hand, standing: [], room: rules },
          { hand, standing: standing.cards, room: rules },
        ]) {
          const offers = offersFor(turn);
          for (const { cards } of offers) {
            // An offer must be made of cards in the hand, with no card used more often than it is
            // held.
            expect(without(hand, cards)).toBeDefined();
            expect(isLegal(cards, turn), `${cards} on ${turn.standing}`).toBe(true);
          }
          // The full search runs only where nothing was offered. Offers that leave out some legal
          // play are accepted, as long as there is one.
          if (offers.length > 0) continue;
          stuck++;
          expect(everyPlay(hand).filter((cards) => isLegal(cards, turn))).toEqual([]);
        }
      }
      // Without this the search above could go unused and the test would still pass.
      expect(stuck).toBeGreaterThan(30);
      // Of nine kinds one is out of reach in either room: three packs can't hold a xi, and with
      // four packs a dizha counts as a bomb.
      expect(seen.size, "kinds of plays to beat").toBe(8);
    },
  );
});
