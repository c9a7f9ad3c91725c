/*
 * Measures the bot's choices on seeded deals, so that each run sees the same cards. `begin` lets
 * the bot name trump and bury for seat 0, and `caught` then plays whole rounds with one player
 * function for the banker and one for the others. The remaining cases pin down a single lead,
 * single bids, and that the choice of a play doesn't depend on how the hidden cards lie.
 */
import { expect, it } from "vitest";
import { pointsOf } from "../../shared/poker/cards";
import { type Random, seeded, shuffled } from "../../shared/random";
import { orderOf } from "../rules/order";
import { legalPlays } from "../rules/play";
import { dealOf, packOf, type SdhRoom, sdhRoom } from "../rules/room";
import { beginRound, caughtCards, isOver, leadOf, play, type Round, seatOf } from "../rules/round";
import { cards } from "../rules/testing";
import { leadThatStands } from "../rules/tricks";
import { chooseBid, chooseBuried, choosePlay, chooseTrump } from "./bot";

/** Seat 0 has banked with what it was dealt. */
function begin(room: SdhRoom, random: Random): { round: Round; buried: readonly number[] } {
  const { hand, bottom } = dealOf(room);
  const pack = shuffled(packOf(room), random);
  const hands = Array.from({ length: room.variant.players }, (_, i) => pack.slice(i * hand, (i + 1) * hand));
  // Trump is chosen from the dealt hand alone; the bottom joins it only for the burying.
  const order = orderOf(room, chooseTrump(room, hands[0]!));
  const all = [...hands[0]!, ...pack.slice(-bottom)];
  const buried = chooseBuried(order, all, bottom);
  hands[0] = all.filter((card) => !buried.includes(card));
  // Of a pair, one card may have stayed.
  for (const card of new Set(buried))
    if (all.filter((one) => one === card).length > buried.filter((one) => one === card).length)
      hands[0].push(card);
  return { round: beginRound(order, 0, hands), buried };
}

type Player = (round: Round, buried: readonly number[]) => readonly number[];

const anyPlay: Player = (round) => {
  const [first] = legalPlays(round.order, round.hands[seatOf(round)]!, leadOf(round));
  return first!;
};

/** What the banker loses in some rounds. */
function caught(banker: Player, others: Player): number {
  // The same seed in every call gives each pairing the same twelve deals, trumps and buried cards,
  // so only the play differs.
  const random = seeded(3);
  let sum = 0;
  for (let i = 0; i < 12; i++) {
    const { buried, round: dealt } = begin(sdhRoom(2), random);
    let round = dealt;
    while (!isOver(round)) {
      const seat = seatOf(round);
      const cards = (seat === 0 ? banker : others)(round, buried);
      const rest = round.hands.filter((_, other) => other !== seat);
      // A lead may be a throw that another hand beats, so it is first checked against the other
      // three hands; a follow goes in as chosen.
      round = play(round, leadOf(round).length ? cards : leadThatStands(round.order, cards, rest));
    }
    sum += pointsOf(caughtCards(round));
  }
  return sum / 12;
}

it("plays much better than who plays anything, on either side", () => {
  const usual = caught(anyPlay, anyPlay);
  expect(caught(anyPlay, choosePlay)).toBeGreaterThan(usual + 25);
  expect(caught(choosePlay, anyPlay)).toBeLessThan(usual - 25);
});

// It's also what players get as a hint, and the game asks whoever breaks a tractor whether they mean it.
it("leads all that is left when that is a tractor", () => {
  const hands = ["王 小 ♠7 ♠2", "♦7 ♦7 ♥7 ♥7", "♠5 ♠6 ♠8 ♠9", "♣5 ♣6 ♣8 ♣9"].map(cards);
  // The last four cards go at once: `gainOf` charges no cost for a play as long as the hand.
  const round = { ...beginRound(orderOf(sdhRoom(2), 0x00), 0, hands), leader: 1 };
  expect([...choosePlay(round, [])].sort()).toEqual([...hands[1]!].sort());
});

it("doubles the round with a rare hand, where somebody may", () => {
  const room = sdhRoom(2, { jiao_fen_jia_pai: 1 });
  const strong = cards("王 王 小 小 ♠7 ♠7 ♥7 ♣7 ♠2 ♠2 ♥2 ♠A ♠A ♠K ♠Q ♠Q ♠J ♠9 ♠8 ♥A ♣A");
  const weak = cards("♠5 ♠8 ♠9 ♠J ♠Q ♥5 ♥6 ♥8 ♥9 ♥J ♥Q ♣5 ♣6 ♣8 ♣J ♣Q ♦5 ♦6 ♦9 ♦J ♦Q");
  const said = (hand: readonly number[], mayRaise: boolean) =>
    chooseBid(room, hand, { bids: room.bids, mayPass: true, mayRaise }, 0);
  // Nineteen trumps with six pairs alone lower the expected loss to 220 - 4605 / 21, about 1. The
  // weak hand has six hearts at best: 220 - 1170 / 21 is about 164, far above the 60 up to which a
  // bid of 50 doubles.
  expect(said(strong, true)).toEqual({ bid: 50, raises: true });
  expect(said(strong, false)).toEqual({ bid: 80, raises: false });
  expect(said(weak, true)).toEqual({ bid: 0, raises: false });
});

it("knows no more than its player", () => {
  const random = seeded(7);
  for (const subType of [2, 4, 11]) {
    let { round, buried } = begin(sdhRoom(subType), random);
    for (let i = 0; i < 20; i++) {
      const seat = seatOf(round);
      const mixed = shuffled(
        round.hands.flatMap((hand, other) => (other === seat ? [] : hand)),
        random,
      );
      // Each hidden hand keeps its length, which is public and which the bot's chances are
      // computed from.
      const hands = round.hands.map((hand, other) => (other === seat ? hand : mixed.splice(0, hand.length)));
      const cards = choosePlay(round, buried);
      expect(choosePlay({ ...round, hands }, buried)).toEqual(cards);
      round = play(round, cards);
    }
  }
});
