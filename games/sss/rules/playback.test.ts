/*
 * Checks the script that `playbackOf` makes of a comparison: which scene comes at which second,
 * and what the player on one chair has won by then. `hand` gives a result with fixed points,
 * `comparison` puts such results on chairs, and `told` shortens the steps to text. That text
 * leaves out the sums, so the later tests read them from the steps.
 */
import { describe, expect, it } from "vitest";
import { type Compared, playbackOf } from "./playback";
import { SSSLogicType } from "./rows";

/** A hand that has won one, two and three points with its rows. Only its kinds matter. */
const hand = (changes: Partial<Compared> = {}, kind = SSSLogicType.SHUN): Compared => ({
  group: [
    { cards: [1, 2, 3, 4, 5], cardsType: kind },
    { cards: [6, 7, 8, 9, 10], cardsType: SSSLogicType.WU_LONG },
    { cards: [11, 12, 13], cardsType: SSSLogicType.WU_LONG },
  ],
  tou_score: 1,
  zhong_score: 2,
  wei_score: 3,
  total_score: 6,
  mvp_score: 0,
  daqiang_player: [],
  is_quanleida: false,
  ...changes,
});
const comparison = (...compare_data: (Compared | null)[]) => ({ compare_data });

/** The script as "1 row, 2 row ...". */
const told = (message: ReturnType<typeof comparison>, own = 1) =>
  playbackOf(message, own)
    .map(({ at, kind }) => `${at} ${kind}`)
    .join(", ");

describe("the script of a comparison", () => {
  // Rows take a second each from 1 on, and half a second passes after the last hand. Six rows, a
  // call and a shot of two seconds thus end at 1 + 6 + 1 + 2 + 0.5 = 10.5.
  it.each<[what: string, message: ReturnType<typeof comparison>, expected: string]>([
    ["two hands", comparison(hand(), hand()), "1 row, 2 row, 3 row, 4 row, 5 row, 6 row, 7.5 end"],
    ["a free chair", comparison(hand(), null), "1 row, 2 row, 3 row, 4.5 end"],
    [
      "shots, after one call for all",
      comparison(hand({ daqiang_player: [{ index: 2, score: 6 }] }), hand()),
      "1 row, 2 row, 3 row, 4 row, 5 row, 6 row, 7 call, 8 shot, 10.5 end",
    ],
    [
      "a special hand, whole",
      comparison(hand(), hand({}, SSSLogicType.QING_LONG)),
      "1 row, 2 row, 3 row, 4 special, 6 end",
    ],
    [
      "a home run, and who takes the pool",
      comparison(hand({ is_quanleida: true, mvp_score: 9 })),
      "1 row, 2 row, 3 row, 4.5 homeRun, 8 pool, 11 end",
    ],
  ])("%s", (_, message, expected) => expect(told(message)).toBe(expected));

  it("counts what the player wins: a row when all of its place lie open, then shots, and in the end all", () => {
    const shot = { index: 1, score: 6 };
    const self = hand({ total_score: -10 });
    const message = comparison(self, hand({ daqiang_player: [shot] }), hand({ daqiang_player: [shot] }));
    const totals = playbackOf(message, 1).map(({ sums }) => sums!.total);
    // Nine rows, three for each place: 1, 2 and 3 points come with the last row of their place.
    // The call changes nothing, each shot takes 6, and the end takes the 4 still lacking to -10.
    expect(totals).toEqual([0, 0, 1, 1, 1, 3, 3, 3, 6, 6, 0, -6, -10]);
    expect(playbackOf(message, 1).at(-1)!.sums).toMatchObject({
      rows: [3, 2, 1],
      extras: { 打枪: -12, 特殊牌型: -4 },
    });
  });

  it("names all that makes up what the seat gets", () => {
    const shots = [2, 3].map((index) => ({ index, score: 6 }));
    // The rows bring 6 and the shots 12, which leaves 42 - 18 = 24 for the home run. The pool
    // comes on top of `total_score`.
    const self = hand({ daqiang_player: shots, is_quanleida: true, total_score: 42, mvp_score: 100 });
    const { sums } = playbackOf(comparison(self, hand(), hand()), 1).at(-1)!;
    expect(sums).toEqual({ rows: [3, 2, 1], extras: { 打枪: 12, 全垒打: 24, 奖池: 100 }, total: 142 });
  });

  it("counts nothing for who has come in the middle of the round", () =>
    expect(playbackOf(comparison(hand(), null), 2).every(({ sums }) => sums === null)).toBe(true));
});
