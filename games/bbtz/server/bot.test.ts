/*
 * Plays the bot through whole seeded rounds and through single positions. A Player pairs one
 * function for the answers before the first card with one for the cards, so either half can be
 * swapped. pointsIn deals, runs the questions and the tricks by the game's own rules and scores
 * the round; the first test averages that over many seeds, while the second asks chooseCards
 * directly.
 */
import { expect, it } from "vitest";
import { roomOptions } from "../../shared/options/sending";
import { pointsOf } from "../../shared/poker/cards";
import { cardsOf } from "../../shared/poker/notation";
import { afterMove, openTricks } from "../../shared/poker/rules/tricks";
import { seeded, shuffled } from "../../shared/random";
import options from "../options";
import {
  Answer,
  afterAnswer,
  askedIn,
  type Opening,
  opened,
  BBTZGameTablestatus as Status,
  stakesOf,
} from "../rules/opening";
import { companyOf, deck, FIRST_CARD, handSizes, JOKER } from "../rules/room";
import { scoreRound, scoreSides } from "../rules/scoring";
import { bbtzRules } from "../rules/turn";
import { type BbtzRound, chooseCards, saysYes } from "./bot";

const rules = { ...roomOptions(options, {}), canHummer: 0, siDai: 3 };

interface Player {
  says: typeof saysYes;
  plays: (round: BbtzRound) => readonly number[];
}
const bot: Player = { says: saysYes, plays: (round) => chooseCards(round, rules) };
const timid: Player = { ...bot, says: () => false };
const simple: Player = {
  ...bot,
  plays: ({ hands, seat, standing }) =>
    bbtzRules.offersFor({ hand: hands[seat]!, standing, room: rules })[0]?.cards ?? [],
};

/** What a whole round brings each seat. */
function pointsIn(seed: number, players: readonly Player[]): number[] {
  // One generator serves the shuffle and then the answers, so the same seed and players repeat the
  // same round.
  const random = seeded(seed);
  const cards = shuffled(deck, random);
  const hands = handSizes(seed).map((size) => cards.splice(0, size));
  const holderOf = (card: number) => hands.findIndex((hand) => hand.includes(card));
  let opening: Opening = { ...opened(Status.KING_SHOOT), king: holderOf(JOKER) };
  // One seat answers per pass; askedIn then reads the new opening, until it names nobody.
  for (let [seat] = askedIn(opening); seat !== undefined; [seat] = askedIn(opening)) {
    const isYes = players[seat]!.says(opening, hands[seat]!, random);
    opening = afterAnswer(opening, seat, isYes ? Answer.YES : Answer.NO);
  }
  const { banker } = opening;
  // The opening alone can end the round; it is then scored at its stakes as not won by the banker.
  if (opening.status === Status.OVER) return scoreRound(stakesOf(opening), false, rules);
  let round: BbtzRound = { ...openTricks(hands, holderOf(FIRST_CARD)), banker, dealt: hands };
  while (!round.isOver)
    round = { ...round, ...afterMove(round, players[round.seat]!.plays(round), companyOf(banker)) };
  const others = pointsOf(round.taken.filter((_, seat) => seat !== banker).flat());
  const sides = scoreSides({ banker: pointsOf(round.taken[banker]!), others }, round.hands, banker);
  return scoreRound(stakesOf(opening), sides.bankerWins, rules);
}

const ROUNDS = 300;

it.each([
  ["who never shoot and never raise the stake", timid, 0.3],
  ["who always take the first offer", simple, 0.1],
])("a bot wins against two %s", (_, others, least) => {
  let points = 0;
  for (let seed = 0; seed < ROUNDS; seed++) {
    // The bot sits in each seat for 100 of the 300 rounds, so no seat weighs more in the average.
    const seat = seed % 3;
    const players = [0, 1, 2].map((other) => (other === seat ? bot : others));
    points += pointsIn(seed, players)[seat]!;
  }
  // A least of 0.3 asks for more than 90 points over the 300 rounds.
  expect(points / ROUNDS).toBeGreaterThan(least);
});

it.each([
  ["leads no single past somebody with one card", ["3 6 9 9", "7", "4 5"], "", -1, "9 9"],
  ["leaves the trick to its partner", ["A 3 5", "4 6 7", "9 9"], "K", 2, ""],
  ["helps where its partner's card is low", ["J 3 A", "4 6 7", "9 9"], "5", 2, "J"],
  ["keeps its bomb for a trick that is worth it", ["8 8 8 8 3 5 6 9 J", "4 4 6 6 7 7", "9"], "A", 1, ""],
  ["stops the banker's last cards with it", ["8 8 8 8 3 5 6 9 J", "4 4 6", "9"], "A", 1, "8 8 8 8"],
])("%s", (_, hands, standing, owner, expected) => {
  // The bot is seat 0 and the banker seat 1, so seat 2 is its partner. Its bomb stays in hand
  // while the banker holds six cards and is played at three, because the limit is five.
  const round = { ...openTricks(hands.map(cardsOf), 0), standing: cardsOf(standing), owner };
  const play = chooseCards({ ...round, banker: 1, dealt: [] }, rules);
  // Both sides are sorted alike, so the order of cards within a play doesn't count.
  expect([...play].sort()).toEqual(cardsOf(expected).sort());
});
