/*
 * Checks how a won Penghu round is paid, and that whole rounds come to an end without losing a
 * card. The payment cases build only as much of a round as resultOf reads and vary the room's
 * options, the streak and the bets. The last test instead plays real rounds with random players,
 * under terms from penghuRoom.
 */
import { describe, expect, it } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { deck } from "../../shared/zipai/cards";
import { dahuType, CardGroupType as T } from "../../shared/zipai/codes";
import type { ZipaiRound } from "../../shared/zipai/round/round";
import type { Win } from "../../shared/zipai/round/witness";
import { anyPlayer, playRound } from "../../shared/zipai/testing/players";
import { resultOf } from "./result";
import { type Params, penghuRoom } from "./room";

/** Seat 0 deals and seat 1 wins 4 points with a sao hu, if not said otherwise. */
function result(params: Params, won: Partial<Win>, wins = 0, birds = [0, 0, 0]) {
  const hu = { xi: 4, melds: [], groups: [], made: T.T_WEI, hu_type: dahuType.HU_SAO_HU, wuDui: 0 };
  const win: Win = { seat: 1, card: 24, by: 1, from: "drawn", isFirst: false, hu, ...won };
  // resultOf reads just the win, the banker and the number of seats, so the cast stands in for a
  // whole round.
  const round = { win, banker: 0, seats: [0, 0, 0] } as unknown as ZipaiRound;
  return resultOf(penghuRoom(3, params), round, wins, birds);
}

describe("a won round of Penghu", () => {
  const played = { by: 0, from: "played" } as const;
  const byBanker = { seat: 0, by: 0 };

  // Each loser owes the hu's 4 points, multiplied only between banker and winner, plus bets. With
  // the card played by a banker on a streak, the banker's part is 4 x 2 x 2 = 16, and the 4 of
  // seat 2 fall to them too: 20. With bets 5, 6 and 10, seat 0 owes 4 + 5 + 6 = 15 and seat 2 owes
  // 4 + 10 + 6 = 20.
  it.each<[why: string, params: Params, won: Partial<Win>, wins: number, birds: number[], points: number[]]>([
    ["is paid by everybody", {}, {}, 0, [0, 0, 0], [-4, 8, -4]],
    ["is paid by the discarder for all", {}, played, 0, [0, 0, 0], [-8, 8, 0]],
    [
      "counts for the banker as often as they win",
      { zhong_zhuang: 0 },
      byBanker,
      4,
      [0, 0, 0],
      [40, -20, -20],
    ],
    ["up to four times", { zhong_zhuang: 2 }, byBanker, 6, [0, 0, 0], [32, -16, -16]],
    ["or twice", { zhong_zhuang: 1 }, byBanker, 6, [0, 0, 0], [16, -8, -8]],
    ["or once", { zhong_zhuang: 4 }, byBanker, 6, [0, 0, 0], [8, -4, -4]],
    ["costs the banker as much", { zhong_zhuang: 1 }, {}, 1, [0, 0, 0], [-8, 12, -4]],
    [
      "doubles the banker's own part again for playing the card",
      { zhong_zhuang: 1, "zhong_zhuang_ex ": 1 },
      played,
      1,
      [0, 0, 0],
      [-20, 20, 0],
    ],
    ["adds both bets", { daniao: 1, daniao_type: 2 }, {}, 0, [5, 6, 10], [-15, 35, -20]],
    ["or only the banker's", { daniao: 1, daniao_type: 0 }, {}, 0, [5, 6, 10], [-15, 19, -4]],
  ])("%s", (_, params, won, wins, birds, points) => {
    expect(result(params, won, wins, birds).points).toEqual(points);
  });

  // Only a winner who isn't the banker gets the first-card hu; the banker keeps the name of the hu
  // that was found.
  it("has a name of its own on the first card", () => {
    expect(result({}, { isFirst: true }).hu).toMatchObject({ hu_type: dahuType.hu_dihu, xi: 10 });
    expect(result({}, { ...byBanker, isFirst: true }).hu!.hu_type).toBe(dahuType.HU_SAO_HU);
  });
});

it("is played to its end whatever anybody does", () => {
  // The fixed seed makes a failing game come up again in the next run.
  const random = seeded(1);
  for (let game = 0; game < 60; game++) {
    const players = 2 + (game % 3);
    // Games of two players alternate between leaving out no cards and 14; with more players
    // `liu_di` has no effect.
    const { terms } = penghuRoom(players, { qiangzhihu: 1, liu_di: game % 2, wu_dui: 1 });
    const anybody = Array.from({ length: players }, () => anyPlayer(random));
    const { seats, deck: left, middle } = playRound(terms, shuffled(deck(), random), game % players, anybody);
    const cards = seats.flatMap(({ hand, melds, row }) => [hand, row, ...melds.map((meld) => meld.cards)]);
    // A card in the middle belongs to no seat and no longer to the deck, so it is counted by
    // itself. One that was dealt is not added.
    const isOut = middle && middle.from !== "dealt" ? 1 : 0;
    expect(cards.flat().length + left.length + isOut).toBe(80 - (terms.leftOut ?? 0));
  }
});
