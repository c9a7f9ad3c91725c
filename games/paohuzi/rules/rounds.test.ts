import { describe, expect, it } from "vitest";
import { PHZSubGame } from "#protocol/const";
import { seeded, shuffled } from "../../shared/random";
import { deck } from "../../shared/zipai/cards";
import type { ZipaiRound } from "../../shared/zipai/round/round";
import { anyPlayer, playRound } from "../../shared/zipai/testing/players";
import { resultOf } from "./result";
import { roomOf } from "./room";
import { variants } from "./variants";

/** Every card that can be seen or drawn in the round, wherever it is. */
const cardsOf = ({ seats, deck, middle, win }: ZipaiRound) => [
  ...seats.flatMap(({ hand, melds, row }) => [...hand, ...melds.flatMap(({ cards }) => cards), ...row]),
  ...deck,
  // The banker holds a dealt one, until somebody else has won it.
  ...(middle && (middle.from !== "dealt" || (win && win.seat !== middle.by)) ? [middle.card] : []),
];
const sorted = (cards: readonly number[]) => [...cards].sort((a, b) => a - b);

/** Everything that can be ticked, so that every rule is met. */
const ALL = {
  choupai_count: 10,
  bu_ke_ming_zhang: 1,
  hu_shi_zhong_pai: 1,
  can_dianpao: 1,
  is_piao_hu: 1,
  xing_count: 1,
  is_papo: 1,
  huang_fan: 2,
  tian_di_hai_hu: 1,
  hongheidian: 1,
  dian_pao_fan: 1,
};

describe.each(Object.entries(PHZSubGame).filter(([, subType]) => subType in variants))("%s", (_, subType) => {
  it.each([2, 3, 4])("keeps cards and points together, whatever %i players do", (players) => {
    const random = seeded(subType * 10 + players);
    const anybody = Array.from({ length: players }, () => anyPlayer(random));
    for (let game = 0; game < 20; game++) {
      // Hardly anybody wins by chance where a hand needs hu-xi.
      const room = roomOf(subType, players, { ...(game % 2 ? ALL : {}), qi_hu_huxi: 1, min_hu_xi: 1 });
      const all = shuffled(deck(), random);
      const inPlay = sorted(all.slice(0, 80 - (room.terms.leftOut ?? 0)));
      const look = (round: ZipaiRound) => expect(sorted(cardsOf(round))).toEqual(inPlay);
      const round = playRound(room.terms, all, game % players, anybody, { look });
      look(round);
      const { points, hand } = resultOf(room, round, {
        drawn: game % 3,
        winner: game % 2,
        piao: [1, 0, 2, 0],
      });
      expect(points.reduce((sum, one) => sum + one, 0)).toBe(0);
      if (!round.win) continue;
      expect(points[round.win.seat]).toBeGreaterThan(0);
      expect(hand!.groups).toHaveLength(Math.ceil((room.terms.handSize + 1) / 3));
    }
  });
});
