/*
 * Follows the scores from the deck to the settled match: the points in the cards, the 喜分 of big
 * bombs, what a round gives each seat, and the final columns. Results are listed by seat, whereas
 * `order` lists seats by when they went out.
 */
import { expect, it } from "vitest";
import { pointsOf } from "../../shared/poker/cards";
import { cardsOf } from "../../shared/poker/notation";
import { readPlay } from "./plays";
import { dealOf } from "./room";
import { roundXi, scoreMatch, scoreRound, xiOf } from "./scoring";

// A pack keeps 44 of its 52 cards, or 36 without sixes and sevens, plus two jokers. Three packs
// make 138 or 114; less the six at the bottom, that is 44 or 36 for each player. The points stay
// at 300, as neither sixes nor sevens score.
it.each([
  [1, 138, 44],
  [0, 114, 36],
])("deals three packs, with 留6和7 %i", (is_liu67, size, handSize) => {
  const deal = dealOf({ is_liu67 });
  expect([deal.deck.length, deal.handSize, pointsOf(deal.deck)]).toEqual([size, handSize, 300]);
});

it("pays for bombs of seven cards and more, added up or multiplied", () => {
  const xi = ["8 8 8 8 8 8", "8 8 8 8 8 8 8", "8 8 8 8 8 8 8 8 8", "8 8 8 9 9"];
  expect(xi.map((text) => xiOf(readPlay(cardsOf(text))!))).toEqual([0, 100, 300, 0]);
  // Multiplied means the sum times the number of bombs: (100 + 100) * 2 = 400.
  expect([0, 1].map((xi_score_type) => roundXi([100, 100], { xi_score_type }))).toEqual([200, 400]);
  expect(roundXi([], { xi_score_type: 1 })).toBe(0);
});

it.each([
  [0, [-60, 100, -40]],
  [1, [-70, 100, -30]],
  [2, [-40, 40, 0]],
])("gives the first one out what nobody has played, and each his place: 排名 %i", (rank_reward, places) => {
  // Seat 1 is out first and gets the 25 points of the 5, 10 and K left over: 100 + 25 = 125.
  const end = { taken: [40, 100, 90], order: [1, 2, 0], left: cardsOf("5 10 K 8 9 A J") };
  expect(scoreRound(end, { rank_reward })).toEqual({ points: [40, 125, 90], places });
});

it("settles a match", () => {
  const totals = [1105, 685, 610];
  const xi = [200, 100, 0];
  // Seat 0 wins by its total although seat 2 was out first. 1205, 685 and 610 round to 1200, 700
  // and 600; with the 喜分 they are 1400, 800 and 600. Each is then settled against the other two,
  // so the scores add up to zero: 3 * 1400 - 2800 = 1400.
  expect(scoreMatch(totals, xi, { jiFuPai: 100 }, [2, 0, 1])).toEqual({
    jifen: totals,
    jiangfen: [100, 0, 0],
    zongJiFen: [1205, 685, 610],
    realScore: [1200, 700, 600],
    totalXiFen: xi,
    score: [1400, -400, -1000],
  });
  // Of equal totals the better place wins; a dismissed match has no winner.
  expect(scoreMatch([1000, 1000, 0], [0, 0, 0], { jiFuPai: 200 }, [1, 0, 2]).jiangfen).toEqual([0, 200, 0]);
  expect(scoreMatch(totals, xi, { jiFuPai: 100 }).jiangfen).toEqual([0, 0, 0]);
});
