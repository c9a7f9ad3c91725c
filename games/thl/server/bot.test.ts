/*
 * Plays whole rounds without a server to see that the bot is worth having and doesn't peek. Moves
 * go through `afterMove` and `withXi`, the points through `scoreRound`. All deals draw from one
 * seeded generator, so an extra draw anywhere changes the rounds after it.
 */
import { describe, expect, it } from "vitest";
import { pointsOf } from "../../shared/poker/cards";
import { companyOf } from "../../shared/poker/rules/sides";
import { afterMove } from "../../shared/poker/rules/tricks";
import { seeded, shuffled } from "../../shared/random";
import { dealOf, goldOptions as room } from "../rules/room";
import { deal, type ThlRound, withXi } from "../rules/round";
import { scoreRound } from "../rules/scoring";
import { thlRules } from "../rules/turn";
import { chooseCards } from "./bot";

const company = companyOf(4, true);
const random = seeded(5);
const begin = () => deal(shuffled(dealOf(room).deck, random), 4, Math.floor(random() * 4), room);
const think = (round: ThlRound, luck = random) => chooseCards(round, { room, company, random: luck });

describe("a bot", () => {
  it("wins with its like from two players who take the first offer", () => {
    const rounds = 30;
    let stakes = 0;
    for (let i = 0; i < rounds; i++) {
      // The bots change sides every round, so that a seat's advantage doesn't decide the result.
      const side = i % 2;
      let round = begin();
      while (!round.isOver) {
        const { seat, hands, standing } = round;
        const offers = thlRules.offersFor({ hand: hands[seat]!, standing, room });
        const cards = seat % 2 === side ? think(round) : (offers[0]?.cards ?? []);
        // `seat` was read before the move, because `afterMove` passes the turn on and the 喜分
        // belong to whoever played.
        round = withXi({ ...round, ...afterMove(round, cards, company) }, seat, cards, room);
      }
      const { taken, xi, places: order, hands } = round;
      stakes += scoreRound({ taken: taken.map(pointsOf), xi, order, hands }, room).round_score[side]! / 100;
    }
    expect(stakes / rounds).toBeGreaterThan(1);
  });

  it("knows no more than its player", () => {
    for (let i = 0; i < 5; i++) {
      const round = begin();
      // The other hands are pooled, shuffled and dealt again in their old sizes. The bot's own
      // hand and the number of cards elsewhere stay the same, so its choice must too.
      const mixed = shuffled(round.hands.filter((_, seat) => seat !== round.seat).flat(), random);
      const hands = round.hands.map((hand, seat) =>
        seat === round.seat ? hand : mixed.splice(0, hand.length),
      );
      // Both calls get a fresh generator with the same seed; otherwise the imagined deals would
      // differ by themselves.
      expect(think({ ...round, hands }, seeded(i))).toEqual(think(round, seeded(i)));
    }
  });
});
