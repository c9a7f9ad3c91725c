/*
 * Tests the bot from outside, through the cards it returns: set positions with one right answer, a
 * check that hidden cards don't sway it, whole rounds under random options, and a contest with
 * players who take the first offer. The random sources are seeded, so results can be repeated.
 */
import { describe, expect, it } from "vitest";
import { seeded } from "../../shared/random";
import { cardsOf, roomWith } from "../rules/fixtures";
import { goldRoomOf, type PdkParams } from "../rules/room";
import { deal, play, type Round, turnOf } from "../rules/round";
import { pointsOf } from "../rules/scoring";
import { offersFor } from "../rules/turn";
import { chooseCards } from "./bot";

/** The bot's own hand and what the next two hold; it leads, or answers the player before it. */
function situation(hands: readonly string[], standing = "", params: Partial<PdkParams> = {}): Round {
  // The deal merely fills in the remaining fields. Naming seat 0 as banker also keeps `must`
  // unset, and one play for each seat means that nobody counts as shut out.
  const room = roomWith(params);
  const held = hands.map(cardsOf);
  const followed = standing ? { standing: cardsOf(standing), owner: 2 } : {};
  return { ...deal(room, seeded(1), 0), hands: held, rest: [], plays: [1, 1, 1], ...followed };
}

describe("a bot", () => {
  // In the third case the next player holds just a T. Answering the 6 with 7 or 9 would let it go
  // out and make the bot pay for everybody, which leaves the ace.
  it.each([
    ["leads the card that nobody beats and goes out with the other", ["32", "4567", "789TJ"], "", "2"],
    ["leads no single past a player with one card", ["3 55 K", "6", "789TJQ"], "", "55"],
    ["stops the next player's last card with its highest", ["7 99 A", "T", "889JJQ"], "6", "A"],
    ["tears no bomb for a longer straight", ["4444 56789 T", "33 7788TTQQ", "33 JJQQKKAA"], "", "56789T"],
    [
      "spends its bomb where the rest goes out after it",
      ["7777 9TJQKA", "33 4455 8899", "33 JJQQKK"],
      "5",
      "7777",
    ],
  ])("%s", (_, hands, standing, expected) => {
    // The bot samples random deals, so the answer has to hold for several seeds. Sorting makes
    // card order irrelevant.
    for (const seed of [1, 2, 3])
      expect([...chooseCards(situation(hands, standing), seeded(seed))].sort()).toEqual(
        cardsOf(expected).sort(),
      );
  });

  it("knows no more than its player", () => {
    const random = seeded(7);
    const room = roomWith(goldRoomOf(4).params, 4);
    for (let i = 0; i < 30; i++) {
      const round = deal(room, random);
      const { hands, rest, seat } = round;
      const [one, two] = hands.filter((_, other) => other !== seat);
      const mixed = [...rest, ...two!, ...one!];
      // The unseen cards change places while every hand keeps its size, which players can see.
      // `chooseCards` sorts the unseen ranks before shuffling, so equal seeds must lead to the
      // same move.
      const others = hands.map((hand, other) => (other === seat ? hand : mixed.splice(0, hand.length)));
      expect(chooseCards({ ...round, hands: others, rest: mixed }, seeded(i))).toEqual(
        chooseCards(round, seeded(i)),
      );
    }
  });

  it("finds a legal move in every room", () => {
    const random = seeded(11);
    const any = (count: number) => Math.floor(random() * count);
    for (let i = 0; i < 25; i++) {
      const boxes = { san_yi: any(2), si_san: any(2), aaa: any(2), zha_chai: any(2), guan_mode: any(2) };
      const params = { ...boxes, first_rule: any(4) };
      let round = deal(roomWith(params, 1 + any(5), 2 + any(2)), random);
      while (!round.isOver) {
        const cards = chooseCards(round, random);
        const next = play(round, cards);
        // `play` gives nothing for an illegal move, a forbidden pass included.
        expect(next, `${cards} of ${round.hands[round.seat]} on ${round.standing}`).toBeDefined();
        round = next!;
      }
    }
  });

  it("wins far more than its share from players who take the first hint", () => {
    const { params, players } = goldRoomOf(1);
    const room = roomWith(params);
    const random = seeded(20);
    const rounds = 120;
    let [won, points] = [0, 0];
    for (let i = 0; i < rounds; i++) {
      // The bot changes seats from round to round, so no seat's advantage decides the result.
      const bot = i % players;
      let round = deal(room, random);
      while (!round.isOver) {
        const cards = round.seat === bot ? chooseCards(round, random) : offersFor(turnOf(round))[0]?.cards;
        round = play(round, cards ?? [])!;
      }
      // Once a round is over, `seat` is the winner.
      won += Number(round.seat === bot);
      points += pointsOf(round)[bot]!;
    }
    // Over 120 rounds this takes at least 51 wins and more than 300 points. A round's points add
    // up to zero, so equal players would average nothing.
    expect(won / rounds).toBeGreaterThan(0.42);
    expect(points / rounds).toBeGreaterThan(2.5);
  });
});
