/*
 * Plays rounds of ZipaiRound from prepared cards and checks what they tell, offer and end with. A
 * test names the cards it cares about; `begin` fills up the hands, puts the named draws on top of
 * the deck, starts the round and collects its callbacks as short texts in `events`. From there
 * `play` and `answer` drive the round, and `offers`, `player`, `seats` and `win` show where it
 * stands. The order of the named draws decides who gets which card, so changing one of them
 * changes the whole course of a test.
 */
import { describe, expect, it } from "vitest";
import { copiesOf, without } from "../../shared/cards";
import { deck } from "../../shared/zipai/cards";
import { OperationType as W } from "../../shared/zipai/codes";
import { ZipaiRound } from "../../shared/zipai/round/round";
import { roomOf } from "./room";
import type { Params } from "./variant";

/** A hand that begins with these cards. The others are as different as they can be. */
function filled(first: readonly number[], left: number[], size: number): number[] {
  // The first pass adds cards that the hand lacks, the second allows a second copy, so the filling
  // never makes three equal cards that the rules would act on. The chosen cards leave `left`,
  // which the hands share; the loop walks over a copy because of that.
  const hand = [...first];
  for (const copies of [0, 1])
    for (const card of [...left])
      if (hand.length < size && copiesOf(hand, card) === copies)
        hand.push(...left.splice(left.indexOf(card), 1));
  return hand;
}

/** A round in which the hands begin with these cards, and so does the deck: the banker's extra card comes first. */
function begin(hands: readonly number[][], next: readonly number[], params: Params = {}, subType = 10) {
  // The named cards leave the deck before any hand is filled, so the filling can't use up a card
  // that a test expects later. All hands and draws together must fit into one deck: four copies of
  // a card at most.
  const left = without(deck(), [...hands.flat(), ...next])!;
  const { terms } = roomOf(subType, hands.length, params);
  const dealt = hands.map((hand) => filled(hand, left, terms.handSize));
  const events: string[] = [];
  const tell =
    (what: string) =>
    (seat: number, card: unknown): void =>
      void events.push(
        `${seat} ${what} ${typeof card === "number" ? card : (card as { action_id: W }).action_id}`,
      );
  // The hands lie one after the other in the deck, seat 0 first and as the banker. Each must have
  // exactly `handSize` cards, or the named draws would slip into a hand.
  const round = new ZipaiRound(terms, [...dealt.flat(), ...next, ...left], 0, {
    opened: (openings) =>
      void events.push(
        ...openings.map(({ seat, made, drawn }) => `${seat} lays ${made.length} draws ${drawn}`),
      ),
    drew: tell("draws"),
    played: tell("plays"),
    called: tell("calls"),
    letGo: tell("loses"),
  });
  round.start();
  return { round, events };
}
/**
 * An answer of null lets the offer go by; the check makes sure that the round has accepted it.
 */
const pass = (round: ZipaiRound, seat: number) => expect(round.answer(seat, null)).toBe(true);

describe("a round", () => {
  it("begins with groups of four, and a new card for the second one", () => {
    const { round, events } = begin([[1, 1, 1, 1, 5, 5, 5, 5], [9, 9, 9, 9], []], [20, 18, 3]);
    // A single group of four brings no new card, so nothing follows the last word for seat 1.
    expect(events).toEqual(["0 lays 2 draws 18", "1 lays 1 draws "]);
    expect(round.player).toBe(0);
    // The banker has 20 cards and the extra one, lays down 8 and draws 1: 14. Seat 1 lays down 4
    // of its 20.
    expect(round.seats.map(({ hand }) => hand.length)).toEqual([14, 16, 20]);
  });

  it("takes a third equal card for the drawer without asking", () => {
    const { round, events } = begin([[10], [24, 24], []], [17, 24, 6]);
    round.play(0, 10);
    // Only seats with an offer have to answer. Once nobody takes the 10, seat 1 draws the 24.
    for (const seat of round.offers.keys()) pass(round, seat);
    expect(events.slice(-2)).toEqual(["1 draws 24", `1 calls ${W.WIK_WEI}`]);
    expect(round.player).toBe(1);
  });

  it("goes on without a card played after a second group of four", () => {
    const { round, events } = begin([[10], [9, 9, 9, 9, 24, 24, 24], []], [17, 24, 6]);
    round.play(0, 10);
    for (const seat of round.offers.keys()) pass(round, seat);
    expect(events).toContain(`1 calls ${W.WIK_TI}`);
    expect(events).toContain("2 draws 6");
    // Of 20 cards, four 9s went at the start and three 24s with the drawn one. A card played after
    // that would leave 12.
    expect(round.seats[1]!.hand).toHaveLength(13);
  });

  it("remembers who has let a card go by", () => {
    const { round } = begin([[24], [], [24, 24]], [17, 3]);
    round.play(0, 24);
    expect(round.offers.get(2)!.map(({ action_id }) => action_id)).toEqual([W.WIK_PENG]);
    pass(round, 2);
    // The peng that was let go by is remembered by its card, which later changes what the seat is
    // offered for a 24.
    expect(round.seats[2]!.noPeng).toEqual([24]);
    // Who has played a card can't eat its like later, nor can the next seat that could have eaten it.
    for (const seat of round.offers.keys()) pass(round, seat);
    expect(round.seats[0]!.noChi).toContain(24);
    expect(round.seats[1]!.noChi).toContain(24);
  });

  describe("with a card that another seat has as a wei", () => {
    // With the 24 that seat 1 draws, all four copies are accounted for: one with the banker, three
    // in the wei.
    const hands = [[24, 10], [24, 24], []];

    /** Seat 1 makes its wei and plays; then it's the banker's turn again, or somebody's offer. */
    function afterWei(params: Params, subType?: number) {
      const { round } = begin(hands, [17, 24], params, subType);
      round.play(0, 10);
      for (const seat of round.offers.keys()) pass(round, seat);
      expect(round.player).toBe(1);
      return round;
    }

    it("kills the hand of who plays it", () => {
      const round = afterWei({});
      // Sets the turn by hand, which spares the test the plays and draws of the other seats in
      // between.
      round.player = 0;
      expect(round.punishedOf(0)).toEqual([24]);
      round.play(0, 24);
      expect(round.seats[0]!.isDead).toBe(true);
      // The wei takes it without being asked.
      expect(round.seats[1]!.melds.at(-1)!.cards).toEqual([24, 24, 24, 24]);
    });

    it("locks it where open cards must be kept", () => {
      // This option turns on `keepsOpenCards`. The room still has `punishesOpenCards` as well, so
      // the test shows that the lock comes first: the card can't be played at all.
      const round = afterWei({ bu_ke_ming_zhang: 1 }, 11);
      round.player = 0;
      expect(round.choicesOf(0)).not.toContain(24);
      expect(round.play(0, 24)).toBe(false);
    });
  });

  /** Waits for a 24, with 12 hu-xi or more. */
  const ready = [17, 18, 19, 2, 7, 10, 4, 5, 6, 20, 21, 22, 3, 3, 19, 8, 9, 10, 24, 24];

  it("lets the banker win with the dealt cards, and others only where they may", () => {
    // The extra card is the third 24 and completes the banker's own hand, so nobody else is asked.
    const dealt = begin([ready, [], []], [24]).round;
    expect([...dealt.offers.keys()]).toEqual([0]);
    expect(dealt.answer(0, { action: W.WIK_HU, path: [] })).toBe(true);
    expect(dealt.win).toMatchObject({ seat: 0, from: "dealt", card: 24 });

    const offered = (subType: number, params?: Params) => [
      ...begin([[], ready, []], [24], params, subType).round.offers.keys(),
    ];
    // The same cards under three terms: room 11 keeps the banker's extra card from the others, its
    // option shares it, and room 10 shares it without an option.
    expect(offered(11)).toEqual([]);
    expect(offered(11, { hu_shi_zhong_pai: 1 })).toEqual([1]);
    expect(offered(10)).toEqual([1]);
    const { round } = begin([[], ready, []], [24]);
    round.answer(1, { action: W.WIK_HU, path: [] });
    expect(round.win).toMatchObject({ seat: 1, by: 0, card: 24, isFirst: true });
    // The extra card was the banker's 21st and has gone over to the winner.
    expect(round.seats[0]!.hand).toHaveLength(20);
    // Who has laid it down holds it no more.
    const laid = begin([[24, 24, 24], ready.slice(0, 18), []], [24]).round;
    // The banker's three 24s and the extra one are a group of four, laid down at the start. That
    // leaves no 24 for seat 1, which is why it gets only the first 18 cards of `ready`.
    expect(laid.offers.has(1)).toBe(false);
  });

  it.each([
    ["can't be won in 剥皮", 10, {}, [W.WIK_PENG]],
    ["can be won in 放炮罚", 14, { qi_hu_huxi: 10 }, [W.WIK_HU, W.WIK_PENG]],
  ] as const)("a played card %s", (_, subType, params, actions) => {
    // The played 24 makes a peng, so the hand has 9 + 3 = 12 hu-xi, enough for the 10 asked for.
    // Where played cards can't be won, `roomOf` lets only a pao win with one. Seat 2 isn't next
    // after the banker, so no chi is offered either.
    const { round } = begin([[24], [], ready], [8], params, subType);
    round.play(0, 24);
    expect(round.offers.get(2)?.map(({ action_id }) => action_id)).toEqual(actions);
  });

  it("ends at once where everybody must win who can", () => {
    const { round } = begin([[24], [], ready], [8], { qiangzhihu: 1 }, 2);
    round.play(0, 24);
    // There is a win right after the play, without an answer from seat 2.
    expect(round.win).toMatchObject({ seat: 2, from: "played", by: 0, isFirst: true });
  });

  describe("in the WHZ games", () => {
    const WAIHUZI = 9;
    const actionsOf = (round: ZipaiRound, seat: number) =>
      round.offers.get(seat)?.map(({ action_id }) => action_id) ?? [];
    /** Everybody lets everything go by until this has happened so many times. */
    function passUntil({ round, events }: ReturnType<typeof begin>, event: string, times: number): void {
      // Some seat must have an offer until the event comes: without one nothing is answered, the
      // events stay as they are and the loop doesn't end.
      while (events.filter((other) => other === event).length < times)
        for (const seat of round.offers.keys()) pass(round, seat);
    }

    it.each([0, 1])("a wei that was let go by can come again, unless the room says no: %i", (no) => {
      // The 17 is the banker's extra card. Then seat 1 draws 24, seat 2 draws 3, the banker 4, and
      // seat 1 the last 24, provided that nobody takes anything.
      const game = begin([[10], [24, 24], []], [17, 24, 3, 4, 24], { is_over_wei_no_wei: no }, WAIHUZI);
      game.round.play(0, 10);
      passUntil(game, "1 draws 24", 1);
      expect(actionsOf(game.round, 1)).toContain(W.WIK_WEI);
      passUntil(game, "1 draws 24", 2);
      expect(actionsOf(game.round, 1).includes(W.WIK_WEI)).toBe(!no);
    });

    it("dealt groups of four are laid down by who wants to, for a new card each", () => {
      const { round, events } = begin([[3, 3, 3, 3, 5, 5, 5, 5], [9, 9, 9, 9], []], [20, 18, 6], {}, WAIHUZI);
      const lay = { action: W.WIK_TI, path: [] };
      // The banker has two groups of four but is offered one call at a time; the second comes
      // after the first is answered.
      expect([actionsOf(round, 0), actionsOf(round, 1)]).toEqual([[W.WIK_TI], [W.WIK_TI]]);
      expect(round.answer(0, lay)).toBe(true);
      expect(round.answer(0, lay)).toBe(true);
      // It's nobody's turn to play while seat 1 still has to decide about its 9s.
      expect(round.player).toBeNull();
      pass(round, 1);
      expect(events).toEqual(["0 lays 1 draws 18", "0 lays 1 draws 6"]);
      expect(round.player).toBe(0);
      // Hands have 19 cards here. The banker goes from 20 to 17 and then to 14, as each group
      // takes four and brings one; seat 1 keeps its four 9s.
      expect(round.seats.map(({ hand }) => hand.length)).toEqual([14, 19, 19]);
    });

    it("who keeps one group of four can still lay down the other", () => {
      const { round } = begin([[3, 3, 3, 3, 5, 5, 5, 5], [], []], [20, 18], {}, WAIHUZI);
      // The 3s are kept and not offered again; the next offer is for the 5s.
      pass(round, 0);
      expect(round.offers.get(0)).toEqual([{ action_id: W.WIK_TI, relevant_card: 5 }]);
      pass(round, 0);
      expect(round.player).toBe(0);
    });

    it.each([0, 1])("a hand that waits since the deal may make a wei, unless the room says no: %i", (no) => {
      // Four triples, 2-7-10 and two pairs: a third 21 or 24 makes one pair a triple and leaves
      // the other as the eye. The drawn 24 therefore fits both a win and a wei.
      const waits = [1, 1, 1, 3, 3, 3, 17, 17, 17, 19, 19, 19, 2, 7, 10, 21, 21, 24, 24];
      const game = begin([[26], waits, []], [9, 24], { is_tian_hu_no_wei: no }, WAIHUZI);
      game.round.play(0, 26);
      passUntil(game, "1 draws 24", 1);
      expect(actionsOf(game.round, 1)).toEqual(no ? [W.WIK_HU] : [W.WIK_HU, W.WIK_WEI]);
    });
  });
});
