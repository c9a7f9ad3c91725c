/*
 * Checks what may be played in a turn: tables give hands with the exact offers, refusals or swept
 * plays expected, and a search through every subset of small random hands confirms the offers.
 * Hands are written as rank letters, which `cardsOf` turns into cards and `text` turns back, so
 * the tables leave suits aside. `plainRules` is the base, and a row names just the options it
 * changes. The random part runs from a fixed seed, so a failure can be repeated.
 */
import { describe, expect, it } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { cardsOf, plainRules } from "./fixtures";
import { Kind, rankOf } from "./plays";
import { dealOf, type PdkRules } from "./room";
import { judge, legalPlay, offersFor, playWithin } from "./turn";

/**
 * The index is the rank: 10 gives T, 14 the ace, 15 the two, 16 and 17 the jokers.
 */
const names = "??23456789TJQKA2xX";
const text = (cards: readonly number[]) => cards.map((card) => names[rankOf(card)]).join("");
/**
 * Keeps the order of the offers and of the cards within each, so the tables below pin down both.
 */
const offers = (hand: string, standing: string, options: Partial<PdkRules> = {}) =>
  offersFor({
    hand: cardsOf(hand),
    standing: cardsOf(standing),
    room: { ...plainRules, ...options },
  }).map(({ cards }) => text(cards));

// The order comes from `cheapestFirst`: ranks torn apart, then rank. On an 8, the hand 799JJ2
// offers the 2 first because it tears nothing, then 9 and J, which each break a pair; the 7 is too
// low.
describe("what beats what", () => {
  it.each<[standing: string, hand: string, options: Partial<PdkRules>, expected: string[]]>([
    // Lone cards before torn pairs, bombs last.
    ["8", "799JJ2", {}, ["2", "9", "J"]],
    ["2", "7777AK", {}, ["7777"]],
    ["x", "7777X", {}, ["X", "7777"]],
    ["88", "99TTT2", {}, ["99", "TT"]],
    ["34567", "456789TK", {}, ["87654", "98765", "T9876"]],
    ["9TJQK", "TJQKA2", {}, ["AKQJT"]],
    ["TJQKA", "TJQKA2", {}, []],
    ["3344", "44556688", {}, ["5544", "6655"]],
    // Nothing goes on cards that are no play.
    ["35", "7777 88", {}, []],
    // A triple answers with exactly as many followers as lie there, of any kind.
    ["33345", "777889", {}, ["77798"]],
    ["33345", "7778", {}, []],
    ["33344455 67", "555666 789T", {}, ["666555T987"]],
    ["3334", "7778", { threeWithOne: true }, ["7778"]],
    ["3334", "7778", {}, []],
    ["3333", "4444 xX", {}, ["4444", "Xx"]],
    ["xX", "2222", {}, []],
    // Three aces are a bomb only where the room says so, the highest but for the jokers.
    ["KKKK", "AAA", { threeAces: true }, ["AAA"]],
    ["KKKK", "AAA", {}, []],
    ["AAA", "KKKK", { threeAces: true }, []],
    // Where bombs stay whole, their cards neither decide nor follow.
    ["6", "7777 8", { splitBombs: false }, ["8", "7777"]],
    ["6", "AAA 8", { splitBombs: false, threeAces: true }, ["8", "AAA"]],
    ["33345", "666 8888", { splitBombs: false }, ["8888"]],
    ["33345", "666 8888", {}, ["66688", "88866", "8888"]],
    ["56789", "6789TTTT", { splitBombs: false }, ["TTTT"]],
    // Four with three: each card of the hand shows up as a follower, or the table would grey it out.
    ["3333 456", "8888 9TJQK", { fourWithThree: true }, ["8888JT9", "8888KQJ", "8888"]],
  ])("%s: the hand %s %o answers %j", (standing, hand, options, expected) =>
    expect(offers(hand, standing, options)).toEqual(expected),
  );

  // `judge` reads a lead with `readLastPlay` only if it empties the hand. So 777 is a play when it
  // is all that's left, but not with a 9 behind it, and 7778 can't answer 33345 even as the last
  // four cards.
  it("takes short triples as a leader's last cards only", () => {
    const turn = (hand: string, standing = "") => ({
      hand: cardsOf(hand),
      standing: cardsOf(standing),
      room: plainRules,
    });
    expect(legalPlay(cardsOf("777"), turn("777"))?.kind).toBe(Kind.THREE);
    expect(legalPlay(cardsOf("777"), turn("7779"))).toBeUndefined();
    expect(legalPlay(cardsOf("7778"), turn("7778", "33345"))).toBeUndefined();
    // All seven cards at once are a short last play, and `offersFor` puts such a whole hand before
    // the other leads.
    expect(offersFor(turn("333444 5"))[0]?.cards).toHaveLength(7);
  });

  it("refuses cards that the hand lacks and an opening without the card that must open", () => {
    const turn = { hand: cardsOf("345678"), standing: [], room: plainRules, must: 0x33 };
    // The hand's three is 0x33, so this one isn't held. `must` is lifted to show that the missing
    // card alone is reason enough.
    expect(legalPlay([0x13], { ...turn, must: undefined })).toBeUndefined();
    // A lone 8 is a proper lead otherwise; the opening card is the last thing that `judge` looks
    // at.
    expect(judge(cardsOf("8"), turn)).toBe("首出黑桃三必出");
    expect(legalPlay(cardsOf("34567"), turn)?.kind).toBe(Kind.SINGLE_LINE);
    expect(offersFor(turn).every(({ cards }) => cards.includes(0x33))).toBe(true);
  });
});

// The reason depends on the order of checks in `judge`: nothing picked, cards not held or no
// pattern, the play to beat, split bombs. "Too low" needs the same kind and no higher rank, as
// with 4 on 6. 456789 on 34567 is the same kind and higher, so its length makes it the wrong type
// instead.
it.each<
  [picked: string, hand: string, standing: string, options: Partial<PdkRules>, reason: string | undefined]
>([
  ["", "345", "", {}, "请选择要出的牌"],
  ["34", "345", "", {}, "牌型不正确"],
  ["77", "345", "", {}, "牌型不正确"],
  ["44", "445", "3", {}, "牌型选择错误"],
  ["4", "445", "33", {}, "牌型选择错误"],
  ["45", "445", "3", {}, "牌型选择错误"],
  ["K", "K5", "7777", {}, "牌型选择错误"],
  ["456789", "456789T", "34567", {}, "牌型选择错误"],
  ["4", "445", "6", {}, "牌型大小错误"],
  ["6666", "66667", "7777", {}, "牌型大小错误"],
  ["56789", "5678999 9", "34567", { splitBombs: false }, "炸弹不可拆"],
  ["A", "AAA 4", "K", { splitBombs: false, threeAces: true }, "炸弹不可拆"],
  ["56789", "5678999 9", "34567", {}, undefined],
  ["9999", "5678999 9", "34567", { splitBombs: false }, undefined],
])("why %s of %s can't be played on %j with %o: %s", (picked, hand, standing, options, reason) => {
  const rules = { ...plainRules, ...options };
  const play = judge(cardsOf(picked), { hand: cardsOf(hand), standing: cardsOf(standing), room: rules });
  // A legal play comes back as an object, so an expected `undefined` means that the cards may be
  // played.
  expect(typeof play === "string" ? play : undefined).toBe(reason);
});

describe("offers over random hands", () => {
  const random = seeded(20240611);
  const flag = () => random() < 0.5;
  const pick = <T>(items: readonly T[]) => items[Math.floor(random() * items.length)]!;
  /** Few ranks, so that small hands are full of patterns. */
  const deck = dealOf(4).deck.filter((card) => [3, 4, 5, 6, 7, 13, 14, 15, 16, 17].includes(rankOf(card)));
  const triples: readonly number[] = [Kind.THREE_TAKE_SINGLE, Kind.THREE_TAKE_DOUBLE];

  // Each bit stands for a card: 5 picks the first and the third. Counting from 1 leaves out the
  // empty set, and eight cards give 255 sets; the number doubles with each further card.
  function* subsets(hand: readonly number[]): Generator<number[]> {
    for (let bits = 1; bits < 1 << hand.length; bits++) yield hand.filter((_, i) => bits & (1 << i));
  }

  it("are all legal, and miss nothing that an exhaustive search finds", () => {
    const met = new Set<number>();
    for (let round = 0; round < 70; round++) {
      const rules = { threeWithOne: flag(), fourWithThree: flag(), threeAces: flag(), splitBombs: flag() };
      const dealt = shuffled(deck, random);
      const hand = dealt.slice(0, 8);
      const leader = dealt.slice(8, 22);
      // A lead that empties the hand ends the round, so nobody would have to answer it.
      const leads = offersFor({ hand: leader, standing: [], room: rules }).filter(
        (play) => play.cards.length < leader.length,
      );
      // Drawing the kind before the play gives a kind with few leads the same chance as one with
      // many.
      const kind = pick([...new Set(leads.map((play) => play.kind))]);
      const standing = pick(leads.filter((play) => play.kind === kind));
      for (const turn of [
        { hand, standing: standing.cards, room: rules },
        { hand, standing: [], room: rules },
      ]) {
        const found = offersFor(turn);
        for (const play of found) expect(legalPlay(play.cards, turn)).toBeDefined();
        const legal = [...subsets(hand)].filter((cards) => legalPlay(cards, turn));
        // An empty offer makes a follower pass, so it must come up exactly when no subset is
        // legal.
        expect(found.length > 0).toBe(legal.length > 0);
        // Leads are compared no further than this; the ranks below are checked for answers alone.
        if (!turn.standing.length) continue;
        met.add(standing.kind);
        // The table lets a player touch only ranks that are offered, except where triples choose their followers.
        if (triples.includes(standing.kind) || standing.kind === Kind.THREE_LINE_TAKE_DOUBLE) continue;
        // Offers name one choice of suits where the search finds them all, so only the ranks can
        // be compared.
        const ranks = (sets: readonly number[][]) => new Set(sets.flat().map(rankOf));
        expect(ranks(found.map(({ cards }) => cards))).toEqual(ranks(legal));
      }
    }
    // Guards the test itself: the random leads must have brought at least nine kinds to answer.
    expect(met.size).toBeGreaterThanOrEqual(9);
  });
});

// The set counts different cards, so a deck with a card twice would come out too small.
it.each([
  [1, 1, 48, 16],
  [3, 1, 48, 16],
  [1, 2, 45, 15],
  [2, 1, 45, 15],
  [5, 1, 45, 15],
  [4, 1, 54, 16],
])("sub type %i with card option %i plays with %i cards, %i each", (subType, pokeType, size, handSize) => {
  const deal = dealOf(subType, pokeType);
  expect([new Set(deal.deck).size, deal.handSize]).toEqual([size, handSize]);
});

// A sweep is left alone when it has under four cards, is already a play, or looks like a row of
// pairs lacking one card. 33445 has five cards in three neighbouring ranks, 2 * 3 - 1, with one of
// them single, so it stays.
it.each([
  ["3456778", "", "876543"],
  ["34567 9", "", "76543"],
  ["777 8 9 T", "", "77798"],
  ["89 9 TJ", "88", "99"],
  // Still being picked card by card: left alone.
  ["777 8", "", ""],
  ["33445", "", ""],
  ["334455667", "", ""],
  ["3 4 9", "", ""],
])("of the cards %s that a finger has swept, with %j to beat, it means %j", (picked, standing, play) => {
  // `playWithin` takes the picked cards for the hand, so the turn's own hand can be empty.
  const turn = { hand: [], standing: cardsOf(standing), room: plainRules };
  expect(text(playWithin(cardsOf(picked), turn))).toBe(play);
});
