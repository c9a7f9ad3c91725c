/*
 * Checks the scores of a round against numbers worked out by hand. The first table feeds single
 * groups to `xiOf`. The rest hand `scoreRound` a finished round and compare what every seat gets,
 * for two players, three, and two teams. Each case starts from `goldOptions` and names only the
 * options that it changes.
 */
import { describe, expect, it } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { dealGroups } from "./groups";
import { goldOptions, type THLOptions } from "./room";
import { scoreRound, xiOf } from "./scoring";

const room = (options: Partial<THLOptions>): THLOptions => ({ ...goldOptions, ...options });

// With 16 packs and 9 as the last size that doubles, 10 cards bring 100 * 2 ** (9 - 7) + 500 =
// 900. With 21 packs a tong hua starts at 8 cards, so 7 bring nothing.
it.each<[Partial<THLOptions>, number[]]>([
  [{ ji_fu_pai: 16, tong_hua_chen_fa_jia: 9 }, [100, 200, 400, 900, 1400]],
  [{ ji_fu_pai: 16, tong_hua_chen_fa_jia: 10 }, [100, 200, 400, 800, 1300]],
  [{ ji_fu_pai: 21, tong_hua_chen_fa_jia: 9 }, [0, 100, 200, 700, 1200]],
  [{ ji_fu_pai: 21, tong_hua_chen_fa_jia: 10 }, [0, 100, 200, 400, 900]],
  [{ ji_fu_pai: 16, tong_hua_suan_fa: 1, tong_hua_jia_fen: 300 }, [300, 600, 900, 1200, 1500]],
])("the 喜分 of 7 to 11 cards with %o are %j", (options, points) => {
  const least = options.ji_fu_pai === 21 ? 8 : 7;
  const groups = [7, 8, 9, 10, 11].map((size) => dealGroups(Array(size).fill(0x23), least)[0]!);
  expect(groups.map((group) => xiOf(group, room(options)))).toEqual(points);
});

describe("a round", () => {
  const two = { taken: [430, 290], xi: [300, 100], order: [0], hands: [[], cardsOf("K K K K K K K K 3")] };
  const options = { has_chen_si_fen: 1, jie_suan_reward: 500 };

  // Seat 1 holds eight kings, 80 points. Seat 0 counts 430 + 300 + 80 + 500 = 1310 and seat 1
  // counts 290 + 100 - 500 = -110, which is raised to 0 in the first case and makes 1420 in the
  // second.
  it.each<[Partial<THLOptions>, number]>([
    [{ is_dao_fu_jie_suan: 0 }, 1310],
    [{ is_dao_fu_jie_suan: 1 }, 1420],
    // Half of the 80 points stay with their owner.
    [{ is_dao_fu_jie_suan: 1, has_chen_si_fen: 0 }, 1340],
  ])("of two players with %o brings %i", (more, won) => {
    expect(scoreRound(two, room({ ...options, ...more })).round_score).toEqual([won, -won]);
  });

  // Neither the cards left nor the reward count here: 430 + 300 against 290 + 100 leaves 340.
  it("that somebody has given up leaves the scores as they are", () => {
    expect(scoreRound({ ...two, order: [], surrendered: true }, room(options))).toEqual({
      chen_si_score: [0, 0],
      fa_score: [0, 0],
      round_score: [340, -340],
    });
  });

  // The counts are 100, 160 and -100, and each seat settles with both others: seat 0 gets -60 +
  // 200 = 140.
  it("of three fines the last one for the first", () => {
    const end = { taken: [100, 50, 0], xi: [0, 0, 0], order: [1, 0], hands: [[], [], cardsOf("10")] };
    expect(scoreRound(end, room({ is_dao_fu_jie_suan: 1 }))).toEqual({
      chen_si_score: [0, 10, 0],
      fa_score: [0, 100, -100],
      round_score: [140, 320, -460],
    });
  });

  // Both losers pay seat 2, the first opponent out. The teams count 700 + 800 and 400 + 500, so
  // each player wins or loses 600.
  it("of two teams is settled once, for their counts together", () => {
    const hands = [[], cardsOf("3"), [], cardsOf("4")];
    const end = { taken: [700, 500, 600, 600], xi: [0, 0, 0, 0], order: [2, 0], hands };
    expect(scoreRound(end, room({}))).toEqual({
      chen_si_score: [0, 0, 0, 0],
      fa_score: [0, -100, 200, -100],
      round_score: [600, -600, 600, -600],
    });
  });
});
