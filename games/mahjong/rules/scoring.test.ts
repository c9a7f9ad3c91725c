/*
 * Checks what each seat gains or loses at the end of a round, and with it the count of birds,
 * which birds hit and who is banker next. A row gives a variant, its options and the changes to a
 * standard ending; `stakesOf` turns the first two into stakes, and `pointsOf` applies these to the
 * ending. The points are listed by seat and sum to zero in each row.
 */
import { describe, expect, it } from "vitest";
import { MahjongHuType as Hu } from "./hu-types";
import type { MahjongParams } from "./params";
import { birdsFor, type Ending, hits, nextBanker, pointsOf, type Winner } from "./scoring";
import { tiles } from "./testing";
import { stakesOf } from "./variants";

/**
 * The one wildcard matters: options that reward a hand without red dragons apply in the rows that
 * set `laizi` to 0. `more` is spread last, so a given list of types replaces HU_ZI_MO instead of
 * adding to it.
 */
const winner = (seat: number, more: Partial<Winner> = {}): Winner => ({
  seat,
  types: [Hu.HU_ZI_MO],
  points: 8,
  laizi: 1,
  concealed: false,
  ...more,
});

/** Seat 0 is the banker, seat 1 has won by its own draw, if not said otherwise. */
const ending = (more: Partial<Ending> = {}): Ending => ({
  players: 4,
  banker: 0,
  streak: 0,
  winners: [winner(1)],
  gangs: [],
  birds: [],
  piao: [0, 0, 0, 0],
  ...more,
});

/**
 * Seat 2 loses the tile that it adds to its peng. It pays either 3 * 2 = 6, as for an own draw by
 * all three, or 1 as for a discard.
 */
const robbed = { feeder: 2, isRobbed: true };
/**
 * Under variant 1 the open gang takes 3 from seat 3, the concealed one 2 from each and the one on
 * a peng 1 from each. Seat 0 thus gets 6 - 1 = 5, seat 1 gets 3 - 2 - 1 = 0, seat 2 gets 3 - 2 =
 * 1, and seat 3 pays 3 + 2 + 1 = 6.
 */
const gangs: Ending["gangs"] = [
  { seat: 1, sort: "ming", tile: 1, from: 3 },
  { seat: 0, sort: "an", tile: 9 },
  { seat: 2, sort: "peng", tile: 49 },
];

describe("Zhuanzhuan and Hongzhong pay", () => {
  // An own draw costs 2 from each seat and a discard 1. Of w1 b5 t3 t9 three birds hit, so each
  // pays 2 + 3 = 5. Stakes add up pair by pair: with 1, 2, 0 and 3, seat 0 pays 2 + 1 + 2 = 5 and
  // seat 3 pays 2 + 3 + 2 = 7. Adding 0 to the results turns -0 into 0, which `toEqual` tells
  // apart.
  it.each<[string, number, MahjongParams, Partial<Ending>, number[]]>([
    ["an own draw", 1, {}, {}, [-2, 6, -2, -2]],
    ["a discard", 1, {}, { feeder: 3 }, [0, 1, 0, -1]],
    ["two wins on one discard", 1, {}, { feeder: 3, winners: [winner(1), winner(2)] }, [0, 1, 1, -2]],
    ["a robbed gang for all", 1, {}, robbed, [0, 6, -6, 0]],
    ["gangs, whoever has won", 1, {}, { winners: [], gangs }, [5, 0, 1, -6]],
    ["more to and by the banker", 1, { zhuang_xian: 1 }, {}, [-3, 7, -2, -2]],
    ["for birds", 1, {}, { birds: tiles("w1 b5 t3 t9") }, [-5, 15, -5, -5]],
    ["for red dragons as birds", 30, {}, { birds: tiles("HZ w4") }, [-3, 9, -3, -3]],
    ["for one bird that counts in full", 30, { ma: 100 }, { birds: tiles("w7") }, [-9, 27, -9, -9]],
    ["a robbed gang as a discard", 301, {}, robbed, [0, 1, -1, 0]],
    ["a robbed gang for all where it is agreed", 301, { qiang_gang_quan_bao: 1 }, robbed, [0, 6, -6, 0]],
    ["an open gang each for himself", 301, {}, { winners: [], gangs }, [4, 0, 0, -4]],
    [
      "the winner's gangs alone",
      301,
      { gang_sui_hu_zou: 1, dian_gang_bao_gang: 1 },
      { gangs },
      [-2, 9, -2, -5],
    ],
    ["no gang in a drawn round", 301, { huang_zhuang_huang_gang: 1 }, { winners: [], gangs }, [0, 0, 0, 0]],
    [
      "one point for a concealed gang",
      301,
      { an_gang_yi_fen: 1 },
      { winners: [], gangs: [gangs[1]!] },
      [3, -1, -1, -1],
    ],
    [
      "for a hand without red dragons",
      301,
      { wu_hong_zhong_liang_fen: 1 },
      { winners: [winner(1, { laizi: 0 })] },
      [-4, 12, -4, -4],
    ],
    [
      "for a concealed hand",
      301,
      { men_qing_yi_fen: 1 },
      { winners: [winner(1, { concealed: true })] },
      [-3, 9, -3, -3],
    ],
    ["what both have staked", 301, {}, { piao: [1, 2, 0, 3] }, [-5, 16, -4, -7]],
    // Counted from the winner: the first sits there, the third two seats on.
    ["for birds by their seats", 301, { zhua_niao: 2 }, { birds: tiles("w1 b3") }, [-3, 10, -3, -4]],
    [
      "by a bird's points",
      301,
      { zhua_niao: 3, niao_fen: 2, zhong_yi_suan_shi: 1 },
      { birds: tiles("w1 HZ") },
      [-42, 126, -42, -42],
    ],
    ["as many as the bird shows", 301, { zhua_niao: 4 }, { feeder: 0, birds: tiles("w4") }, [-5, 5, 0, 0]],
  ])("%s", (_, subType, params, more, points) =>
    expect(pointsOf(ending(more), stakesOf(subType, params)).map((point) => point + 0)).toEqual(points),
  );
});

describe("Changsha pays", () => {
  const big = (...types: Hu[]) => ({ winners: [winner(1, { types })] });
  // A big hand pays 6, and one that counts twice pays 12, so the third row takes 18 from each.
  // Birds by seats add a point: w1 falls on the winner and raises all three payments, w2 only that
  // of seat 2. Where they double, seat 2 pays 2 * 2 * 2 = 8. Four birds on the winner would make
  // 16 times, but the limit holds it at 6 * 8 = 48.
  it.each<[string, MahjongParams, Partial<Ending>, number[]]>([
    ["an ordinary hand", {}, { feeder: 2 }, [0, 1, -1, 0]],
    ["a big one", {}, { ...big(Hu.HU_PENG_PENG), feeder: 2 }, [0, 6, -6, 0]],
    ["two at once, and a four twice", {}, big(Hu.HU_QING_YI_SE, Hu.HU_HAO_HUA_QI_DUI), [-18, 54, -18, -18]],
    [
      "up to a limit",
      { feng_ding_42: 42 },
      { ...big(Hu.HU_QING_YI_SE, Hu.HU_SAN_HAO_HUA_QI_DUI, Hu.HU_TIAN, Hu.HU_MEN_QING) },
      [-42, 126, -42, -42],
    ],
    ["no gangs", {}, { winners: [], gangs }, [0, 0, 0, 0]],
    // From the winner: himself, and the seat after him.
    ["birds by their seats", {}, { birds: tiles("w1 w2") }, [-3, 10, -4, -3]],
    ["birds that double", { zha_niao_type: 1 }, { birds: tiles("w1 w2") }, [-4, 16, -8, -4]],
    [
      "no more than eight times",
      { zha_niao_type: 1 },
      { ...big(Hu.HU_PENG_PENG), feeder: 2, birds: tiles("w1 b5 t1 t9") },
      [0, 48, -48, 0],
    ],
    ["birds counted from the banker", { zhuang_xian: 1 }, { birds: tiles("w1") }, [-4, 8, -2, -2]],
    ["one bird for the last tile", {}, { birds: tiles("w3"), isLastTile: true }, [-2, 7, -2, -3]],
    ["the same for all", { hai_di: 1 }, { birds: tiles("w3"), isLastTile: true }, [-3, 9, -3, -3]],
  ])("%s", (_, params, more, points) =>
    expect(pointsOf(ending(more), stakesOf(793, params)).map((point) => point + 0)).toEqual(points),
  );
});

describe("Tuidaohu pays", () => {
  const straight = { winners: [winner(1, { types: [Hu.HU_YI_TIAO_LONG] })] };
  // The row in tenths joins an own draw with the three gangs: seat 3 pays 2 + 6 = 8, which times
  // 0.1 is 0.8. `toEqual` allows no rounding error, so the fractions must come out exactly. With a
  // streak of 2 only the payment between winner and banker grows, from 2 to 4.
  it.each<[string, number, MahjongParams, Partial<Ending>, number[]]>([
    ["special hands", 10, {}, { ...straight, feeder: 2 }, [0, 3, -3, 0]],
    ["twice for an own draw, where it is agreed", 99, { zimo_double: 1 }, straight, [-12, 36, -12, -12]],
    ["the banker's streak", 99, { lian_zhuang: 1 }, { streak: 2 }, [-4, 8, -2, -2]],
    ["less for special hands where it is agreed", 99, { di_fen_ban: 1 }, straight, [-4, 12, -4, -4]],
    [
      "a point more for the middle of a run",
      99,
      {},
      { winners: [winner(1, { types: [Hu.HU_KAN] })], feeder: 2 },
      [0, 2, -2, 0],
    ],
    ["what both have staked", 10, { dui_pu: 1 }, { feeder: 3, piao: [0, 2, 0, 1] }, [0, 4, 0, -4]],
    ["in tenths", 97, { points_beishu: 0.1 }, { gangs }, [0.3, 0.6, -0.1, -0.8]],
  ])("%s", (_, subType, params, more, points) =>
    expect(pointsOf(ending(more), stakesOf(subType, params)).map((point) => point + 0)).toEqual(points),
  );
});

describe("扣点点 pays by the points of the last tile", () => {
  // Without types the list is empty, so in these rows an own draw shows only by the lack of a
  // feeder.
  const won = (points: number, ...types: Hu[]) => ({ winners: [winner(1, { points, types })] });
  const fed = { ...won(8), feeder: 2 };
  // A last tile of 8 costs each seat 16 on an own draw; fed without a declaration, it costs the
  // feeder 3 * 8 = 24. Two special hands give 9 * 2 * 4 = 72 from each. In the last row seat 2
  // pays 24 for the win and 3 * 18 = 54 for the winner's gang, but gets 3 * 10 = 30 for its own:
  // -48.
  it.each<[string, MahjongParams, Partial<Ending>, number[]]>([
    ["twice for an own draw", {}, {}, [-16, 48, -16, -16]],
    ["for all, who gives it without having declared", {}, fed, [0, 24, -24, 0]],
    ["each for himself, if that one has declared", {}, { ...fed, isReady: true }, [-8, 24, -8, -8]],
    ["twice for a special hand", {}, { ...won(10, Hu.HU_QING_YI_SE), feeder: 2 }, [0, 60, -60, 0]],
    ["four times for two", {}, won(9, Hu.HU_QING_YI_SE, Hu.HU_YI_TIAO_LONG), [-72, 216, -72, -72]],
    ["or more by a fixed sum", { dahu: 2 }, won(9, Hu.HU_HAO_HUA_QI_DUI), [-98, 294, -98, -98]],
    ["a four as five", { kousichengwu: 1 }, won(4), [-10, 30, -10, -10]],
    ["a wildcard's pair by its tile", { haozi: 1 }, won(5, Hu.HU_JING_DIAO), [-10, 30, -10, -10]],
    ["or as twenty", { haozi: 1, jindiaojiang_ershi: 1 }, won(5, Hu.HU_JING_DIAO), [-40, 120, -40, -40]],
    ["more with the banker", { jiazhuang: 1 }, fed, [0, 29, -29, 0]],
    ["in points of the room", { points_beishu: 3 }, { ...fed, isReady: true }, [-24, 72, -24, -24]],
    // 1 for each of three, 18 and 10 from each.
    ["gangs by their tiles", {}, { winners: [], gangs }, [44, -25, 12, -31]],
    ["open gangs each for himself", { diangangbubaogang: 1 }, { winners: [], gangs }, [43, -25, 11, -29]],
    [
      "a gang of wildcards",
      { haozi: 1, ganghaozi: 1 },
      { winners: [], gangs: [{ seat: 3, sort: "an", tile: 3, isWild: true }] },
      [-100, -100, -100, 300],
    ],
    [
      "the winner's gangs too, who pays for all",
      { baohubaogang: 1 },
      { ...fed, gangs: [{ seat: 1, sort: "an", tile: 9 }, gangs[2]!] },
      [-10, 68, -48, -10],
    ],
  ])("%s", (_, params, more, points) =>
    expect(pointsOf(ending(more), stakesOf(98, params)).map((point) => point + 0)).toEqual(points),
  );
});

describe("birds", () => {
  it("are more for a hand without red dragons where it is agreed", () => {
    const stakes = stakesOf(301, { zhua_niao: 1, ma: 3, wu_hong_zhong_liang_niao: 1 });
    const count = (...winners: Winner[]) => birdsFor({ winners }, stakes);
    // Three birds are agreed, a winner without wildcards gets two more, and a round without a
    // winner has none.
    expect([count(winner(1)), count(winner(1, { laizi: 0 })), count()]).toEqual([3, 5, 0]);
  });

  it("hit when they change what is paid", () => {
    const told = (subType: number, params: MahjongParams, more: Partial<Ending>) =>
      tiles("w1 w2 w4").map((bird) => hits(bird, ending(more), stakesOf(subType, params)));
    // Variant 1 goes by the bird's number, so seats don't matter here.
    expect(told(1, {}, {})).toEqual([true, false, false]);
    // Seat 1 has won from seat 2.
    expect(told(301, { zhua_niao: 2 }, { feeder: 2 })).toEqual([true, true, false]);
  });
});

// The last argument is the seat that drew last; it decides only in the third case. With
// `lun_zhuang` the turn passes from seat 3 round to seat 0, though seat 1 has won.
it("the winner is banker next, or who has fed several, or who drew last", () => {
  expect(nextBanker(ending(), stakesOf(1), 3)).toBe(1);
  expect(nextBanker(ending({ winners: [winner(1), winner(2)], feeder: 3 }), stakesOf(1), 0)).toBe(3);
  expect(nextBanker(ending({ winners: [] }), stakesOf(1), 2)).toBe(2);
  expect(nextBanker(ending({ banker: 3 }), stakesOf(99, { lun_zhuang: 1 }), 2)).toBe(0);
});

it.each([
  [10, { zou_quan: 1 }],
  [97, {}],
  [98, {}],
  [99, {}],
])("in %i with %j the banker stays until beaten, then the next seat follows", (subType, params) => {
  const next = (...winners: number[]) =>
    nextBanker(
      ending({ banker: 2, winners: winners.map((seat) => winner(seat)) }),
      stakesOf(subType, params),
      0,
    );
  // Seat 1 beats banker 2, yet seat 3 follows: the next banker is counted from the old one, not
  // from the winner. The 0 given as last to draw must not show up, not even in a round without a
  // winner.
  expect([next(2), next(), next(1)]).toEqual([2, 2, 3]);
});
