import { describe, expect, it } from "vitest";
import { pointsOf } from "../../shared/poker/cards";
import { companyOf } from "../../shared/poker/rules/sides";
import { afterMove } from "../../shared/poker/rules/tricks";
import { type Random, seeded, shuffled } from "../../shared/random";
import { dealOf, goldOptions } from "../rules/room";
import { deal, type ThlRound, withXi } from "../rules/round";
import { scoreRound } from "../rules/scoring";
import { thlRules } from "../rules/turn";
import { chooseCards } from "./bot";

const room = goldOptions;

function tableOf(players: number, random: Random) {
  const company = companyOf(players, players === 4);
  const begin = () =>
    deal(shuffled(dealOf(room).deck, random), players, Math.floor(random() * players), room);
  return { company, begin, think: (round: ThlRound) => chooseCards(round, { room, company, random }) };
}

describe("a bot", () => {
  it.each([
    ["two", 2, 1],
    ["three", 3, 1],
    ["two teams", 4, 1],
  ])("wins from players who take the first offer: %s", (_, players, least) => {
    const { company, begin, think } = tableOf(players, seeded(5));
    const sides = players === 4 ? 2 : players;
    const rounds = 40;
    let stakes = 0;
    for (let i = 0; i < rounds; i++) {
      const side = i % sides;
      let round = begin();
      while (!round.isOver) {
        const { seat, hands, standing } = round;
        const offers = thlRules.offersFor({ hand: hands[seat]!, standing, rules: room });
        const cards = seat % sides === side ? think(round) : (offers[0]?.cards ?? []);
        round = withXi({ ...round, ...afterMove(round, cards, company) }, seat, cards, room);
      }
      const { xi, places, hands } = round;
      const end = scoreRound({ taken: round.taken.map(pointsOf), xi, order: places, hands }, room);
      stakes += end.round_score[side]! / 100;
    }
    expect(stakes / rounds).toBeGreaterThan(least);
  });
});
