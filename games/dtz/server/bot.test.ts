/*
 * These tests run the bot against real rounds: fixed hands for single decisions, and whole rounds
 * played from a seeded source of chance so that a failure can be repeated. Rounds are dealt by the
 * game's own rules and moved on by folding a move's outcome into the round, then adding the
 * rewards, until the round is over. The last test measures strength by letting one side think
 * while the others play their first offer.
 */
import { describe, expect, it } from "vitest";
import { pointsOf } from "../../shared/poker/cards";
import { cardsOf } from "../../shared/poker/notation";
import { companyOf, settled, sidesOf } from "../../shared/poker/rules/sides";
import { afterMove } from "../../shared/poker/rules/tricks";
import { type Random, seeded, shuffled } from "../../shared/random";
import { type DTZOptions, dealOf, goldOptions, inTeams } from "../rules/room";
import { type DtzRound, deal, withRewards } from "../rules/round";
import { scoreRound } from "../rules/scoring";
import { dtzRules } from "../rules/turn";
import { chooseCards } from "./bot";

const TEAMS = { ...goldOptions, jiFuPai: 4 };

function tableOf(players: number, options: DTZOptions) {
  const company = companyOf(players, inTeams(players, options));
  const { deck } = dealOf(players, options);
  const begin = (random: Random) =>
    deal(shuffled(deck, random), players, Math.floor(random() * players), options);
  return { company, begin, think: (round: DtzRound) => chooseCards(round, { deck, room: options, company }) };
}

describe("a bot", () => {
  it.each([
    ["leaves a good trick to its partner", 2, "K", "K 10 10 10", ""],
    ["takes it from the others", 3, "K", "K 10 10 10", "A"],
    ["keeps a set that pays for a better trick than this", 3, "2", "2", ""],
  ])("%s", (_, owner, standing, pile, expected) => {
    const { begin, think } = tableOf(4, TEAMS);
    // The seed settles the deal, so the other three hands, whose sizes the bot weighs, are the
    // same on every run.
    const round = begin(seeded(1));
    // Against a single 2 nothing but the eights will do: there are four, three of them spades, so
    // the third case tests whether the bot holds them back.
    const hands = round.hands.map((hand, seat) =>
      seat ? hand : cardsOf("5 7 7 8 9 9 J Q Q A 2 6 6 ♠8 ♠8 ♠8"),
    );
    // Seat 0 has seat 2 as its partner. An owner of 2 therefore makes the trick its own side's,
    // and 3 an opponent's.
    const turn = { ...round, hands, seat: 0, owner, standing: cardsOf(standing), pile: cardsOf(pile) };
    // Just the low four bits are compared, so cards that differ above them count as equal.
    expect(think(turn).map((card) => card & 15)).toEqual(cardsOf(expected).map((card) => card & 15));
  });

  it.each([
    ["three for gold", 3, { ...goldOptions, youPaiBiDa: 1 }],
    ["two teams", 4, { ...TEAMS, youPaiBiDa: 1 }],
  ])("beats whenever it can where everybody has to: %s", (_, players, options) => {
    const { company, begin, think } = tableOf(players, options);
    const random = seeded(3);
    let passes = 0;
    for (let i = 0; i < 10; i++) {
      let round = begin(random);
      while (!round.isOver) {
        const { seat, hands, standing } = round;
        const cards = think(round);
        if (!cards.length) {
          passes++;
          // An empty choice is right only when the rules have no offer for the same hand and
          // standing cards.
          expect(dtzRules.offersFor({ hand: hands[seat]!, standing, room: options })).toEqual([]);
        }
        round = withRewards({ ...round, ...afterMove(round, cards, company) }, options);
      }
    }
    // Without a pass the check inside the loop would never have run.
    expect(passes).toBeGreaterThan(0);
  });

  it("knows no more than its player", () => {
    const { begin, think } = tableOf(3, goldOptions);
    const random = seeded(7);
    for (let i = 0; i < 20; i++) {
      const round = begin(random);
      const mixed = shuffled(round.hands.filter((_, seat) => seat !== round.seat).flat(), random);
      // Opponents get as many cards as before but other ones. Hand sizes are open to the player,
      // so they have to stay.
      const hands = round.hands.map((hand, seat) =>
        seat === round.seat ? hand : mixed.splice(0, hand.length),
      );
      expect(think({ ...round, hands })).toEqual(think(round));
    }
  });

  it.each([
    ["three for gold", 3, goldOptions, 1],
    ["two teams", 4, TEAMS, 1.5],
  ])("wins from players who take the first offer: %s", (_, players, options, least) => {
    const { company, begin, think } = tableOf(players, options);
    const areTeams = inTeams(players, options);
    const sides = areTeams ? 2 : players;
    const random = seeded(5);
    const rounds = 60;
    let stakes = 0;
    for (let i = 0; i < rounds; i++) {
      // The thinking side moves on with each round: 60 rounds give three players 20 turns each and
      // two teams 30.
      const side = i % sides;
      let round = begin(random);
      while (!round.isOver) {
        const { seat, hands, standing } = round;
        const offers = dtzRules.offersFor({ hand: hands[seat]!, standing, room: options });
        // With teams the remainder picks both partners, seats 0 and 2 or 1 and 3.
        const cards = seat % sides === side ? think(round) : (offers[0]?.cards ?? []);
        round = withRewards({ ...round, ...afterMove(round, cards, company) }, options);
      }
      const { cards, places } = scoreRound(round);
      const totals = round.rewards.map(
        ({ tongZiFen, xiFen }, seat) => pointsOf(cards[seat]!) + places[seat]! + tongZiFen + xiFen,
      );
      // A hundred points make a stake, so a settled 250 adds 2.5.
      stakes += settled(sidesOf(totals, areTeams))[side]! / 100;
    }
    expect(stakes / rounds).toBeGreaterThan(least);
  });
});
