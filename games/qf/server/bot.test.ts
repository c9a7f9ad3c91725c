/*
 * Tests chooseCards on small fixed positions, on deals whose hidden cards are mixed up, and in
 * whole rounds against players who take offersFor's first offer. Fixed positions start from a
 * dealt round and overwrite its hands, trick and owner. Whole rounds go through afterMove and then
 * withXi until isOver, and scoreRound counts them. Randomness comes from seeded generators, so a
 * failing run can be repeated.
 */
import { describe, expect, it } from "vitest";
import { pointsOf } from "../../shared/poker/cards";
import { cardsOf } from "../../shared/poker/notation";
import { companyOf, settled } from "../../shared/poker/rules/sides";
import { afterMove } from "../../shared/poker/rules/tricks";
import { seeded, shuffled } from "../../shared/random";
import { dealOf, goldOptions, PLAYERS } from "../rules/room";
import { deal, type QfRound, withXi } from "../rules/round";
import { roundXi, scoreRound } from "../rules/scoring";
import { offersFor } from "../rules/turn";
import { chooseCards } from "./bot";

const { deck } = dealOf(goldOptions);
/**
 * Without an argument each call starts a new generator from seed 1 and gives the same deal; a
 * generator passed in moves on from call to call.
 */
const begin = (random = seeded(1)) =>
  deal(shuffled(deck, random), 50, Math.floor(random() * PLAYERS), goldOptions);

/** The bot's hand and what the next two hold; it leads, or answers the player before it. */
const situation = (hands: readonly string[], standing = "", pile = standing): QfRound => ({
  ...begin(),
  seat: 0,
  hands: hands.map(cardsOf),
  bottom: [],
  pile: cardsOf(pile),
  standing: cardsOf(standing),
  owner: standing ? 2 : -1,
});

describe("a bot", () => {
  // No rank comes four times here, so this hand has no bomb. Two of them pooled hold at least four
  // of each rank in it, so the bot's imagined deals can have some.
  const MANY = "5 6 7 8 9 J Q K A 5 6 7 8 9 J Q K A 6 8";
  it.each([
    ["goes out when it can", ["9 9 9 5 6", MANY, MANY], "", "", "9 9 9 5 6"],
    ["spends no bomb on a poor trick", ["6 6 6 6 7 8 9 J Q K K 5 5 A", MANY, MANY], "JOKER", "JOKER", ""],
    [
      "plays its 喜 before it's too late",
      ["8 8 8 8 8 8 8 5 6 9 J", "Q Q", "K 7 7"],
      "A",
      "A 10 10 K",
      "8 8 8 8 8 8 8",
    ],
  ])("%s", (_, hands, standing, pile, expected) => {
    // With three seeds one lucky set of imagined deals can't decide the case. Sorting and the mask
    // leave only the low four bits of each card to compare.
    for (const seed of [1, 2, 3])
      expect(
        chooseCards(situation(hands, standing, pile), seeded(seed))
          .map((card) => card & 15)
          .sort(),
      ).toEqual(
        cardsOf(expected)
          .map((card) => card & 15)
          .sort(),
      );
  });

  it("knows no more than its player", () => {
    const random = seeded(7);
    for (let i = 0; i < 10; i++) {
      const round = begin(random);
      const { hands, bottom, seat } = round;
      const [one, two] = hands.filter((_, other) => other !== seat);
      const mixed = [...bottom, ...two!, ...one!];
      // Every hand keeps its size, and what splice leaves over becomes the bottom.
      const others = hands.map((hand, other) => (other === seat ? hand : mixed.splice(0, hand.length)));
      expect(chooseCards({ ...round, hands: others, bottom: mixed }, seeded(i))).toEqual(
        chooseCards(round, seeded(i)),
      );
    }
  });

  it("wins more than its share from players who take the first offer", () => {
    const random = seeded(5);
    const company = companyOf(PLAYERS);
    const rounds = 90;
    let [first, stakes] = [0, 0];
    for (let i = 0; i < rounds; i++) {
      const bot = i % PLAYERS;
      let round = begin(random);
      while (!round.isOver) {
        const { seat, hands, standing } = round;
        const offer = offersFor({ hand: hands[seat]!, standing })[0]?.cards ?? [];
        const cards = seat === bot ? chooseCards(round, random) : offer;
        // withXi gets the seat from before the move, since afterMove passes the turn on.
        round = withXi({ ...round, ...afterMove(round, cards, company) }, seat, cards);
      }
      const order = [...round.places, round.hands.findIndex(({ length }) => length > 0)];
      const left = [...round.bottom, ...round.hands.flat()];
      const { points, places } = scoreRound({ taken: round.taken.map(pointsOf), order, left }, goldOptions);
      first += Number(order[0] === bot);
      stakes +=
        settled(points.map((all, seat) => all + places[seat]! + roundXi(round.xi[seat]!, goldOptions)))[
          bot
        ]! / 100;
    }
    // Equal players would each be first in a third of the rounds; more than 0.38 of 90 takes at
    // least 35.
    expect(first / rounds).toBeGreaterThan(0.38);
    expect(stakes / rounds).toBeGreaterThan(1);
  });
});
