/*
 * Checks the numbers of a room and of its scores: deck and hand sizes, teams, what a set pays,
 * what a round brings and how a match is settled. Rewards are tested on plays that readPlay has
 * made under the same room, since the kind, and so the pay, depends on the packs.
 */
import { expect, it } from "vitest";
import { pointsOf } from "../../shared/poker/cards";
import { cardsOf } from "../../shared/poker/notation";

import { sidesOf } from "../../shared/poker/rules/sides";
import { readPlay } from "./plays";
import { BIG_JOKER, dealOf, inTeams } from "./room";
import { isMatchOver, rewardOf, scoreMatch, scoreRound } from "./scoring";

// A pack without threes and fours has 44 cards, or 46 with jokers, which only 牌数 4 has. The hands
// are for two, three and four players, then for four with 扣底牌: 132 / 4 = 33, less 2 is 31.
it.each([
  [3, 132, [41, 41, 33, 31]],
  [4, 184, [46, 46, 46, 44]],
  [5, 176, [44, 44, 44, 42]],
])("deals with 牌数 %i %i cards, in hands of %j", (jiFuPai, size, hands) => {
  const deals = [2, 3, 4, 4].map((players, i) => dealOf(players, { jiFuPai, kouDiPai: i === 3 ? 1 : 0 }));
  expect(deals.map(({ handSize }) => handSize)).toEqual(hands);
  expect(deals.map(({ deck }) => deck.length)).toEqual([size, size, size, size]);
});

it("makes teams of four players, unless they don't want any", () => {
  expect([3, 4, 5].map((jiFuPai) => inTeams(4, { jiFuPai, geZiWeiDui: 0 }))).toEqual([false, true, true]);
  expect([inTeams(3, { jiFuPai: 4, geZiWeiDui: 0 }), inTeams(4, { jiFuPai: 4, geZiWeiDui: 1 })]).toEqual([
    false,
    false,
  ]);
});

// Three packs hold a card only three times, so a xi has no value in the first column. Four kings
// of one suit in 四喜 pay 400 + 100 * (13 - 12) = 500.
it.each([
  ["♦Q ♦Q ♦Q", [0, 0, 0]],
  ["♦K ♦K ♦K", [100, 0, 100]],
  ["♦A ♦A ♦A", [200, 0, 200]],
  ["♦2 ♦2 ♦2", [300, 0, 300]],
  ["5 5 5 5 5 5 5 5", [400, 0, 0]],
  ["♦5 ♦5 ♦5 ♦5", [undefined, 100, 100]],
  ["♦K ♦K ♦K ♦K", [undefined, 100, 500]],
  ["♦2 ♦2 ♦2 ♦2", [undefined, 100, 700]],
  ["K K K K", [0, 0, 0]],
])("%s that take a trick are worth %j with 3 packs, 4, and 四喜", (text, rewards) => {
  for (const [i, jiFuPai] of [3, 4, 5].entries()) {
    const room = { jiFuPai, keDaiPai: 0 };
    if (rewards[i] !== undefined) expect(rewardOf(readPlay(cardsOf(text), room)!, room)).toBe(rewards[i]);
  }
  const jokers = readPlay(Array(4).fill(BIG_JOKER), { jiFuPai: 4, keDaiPai: 0 })!;
  expect(rewardOf(jokers, { jiFuPai: 4 })).toBe(200);
});

it("gives the first one out what is left in hands, and each a place", () => {
  // Seats 3 and 1 are out; seat 2 with one card comes before seat 0 with three. Seat 3 adds the 35
  // points left in hands to its own 10, which makes 45.
  const hands = [cardsOf("5 10 K"), [], cardsOf("K"), []];
  const taken = ["", "K", "5 5", "10 6"].map(cardsOf);
  const round = scoreRound({ taken, places: [3, 1], hands });
  expect(round.cards.map(pointsOf)).toEqual([0, 10, 10, 45]);
  expect(round.places).toEqual([-50, -20, -30, 100]);
  expect(scoreRound({ taken: [[], [], []], places: [1, 2], hands: [[5], [], []] }).places).toEqual([
    -60, 100, -40,
  ]);
});

it("settles a match", () => {
  // The reward makes 640 into 840 before settling. Each seat then gets its difference to both
  // others: 430 + 590 = 1020 for the first.
  expect(scoreMatch([640, 410, 250], 3, { jiangLiFen: 200 }, [1, 0, 2])).toEqual({
    best: 0,
    zongFen: [840, 410, 250],
    shengFuFen: [1020, -270, -750],
  });
  const teams = sidesOf([400, 200, 100, 250], true);
  expect(scoreMatch(teams, 4, { jiangLiFen: 200 }, [0, 2, 1, 3]).shengFuFen).toEqual([250, -250, 250, -250]);
  const ends = [600, -1].map((fengDingJieSanFen) => isMatchOver([599, 10], { fengDingJieSanFen }));
  expect([...ends, isMatchOver([10, 600], { fengDingJieSanFen: 600 })]).toEqual([false, true, true]);
});
