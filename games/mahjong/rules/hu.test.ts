/*
 * Checks which kinds of win a hand is read as, variant by variant. Tables of hands go through
 * `won`, which builds tiles, melds and rules from short text and option values and gives the kinds
 * back as one string; an empty string stands for no win. The last two cases call `handOf` itself,
 * because they also look at the points of the winning tile and at what a wildcard is taken for.
 * The order of a written hand matters: its last tile is the one that brings the win.
 */
import { describe, expect, it } from "vitest";
import { handOf, huTypes, type Win } from "./hu";
import { MahjongHuType } from "./hu-types";
import type { MahjongParams } from "./params";
import { melds, tiles } from "./testing";
import { mahjongRules, stakesOf } from "./variants";

/**
 * The cut takes off the `HU_` prefix, so that the tables can say `ZI_MO`.
 */
const names = new Map(Object.entries(MahjongHuType).map(([name, type]) => [type as number, name.slice(3)]));

/** What a hand wins with, by name. */
function won(
  subType: number,
  params: MahjongParams,
  hand: string,
  laid: string[] = [],
  win: Partial<Win> = {},
) {
  // The seat draws the tile itself unless `win` says otherwise, as it is spread over the default.
  // The kinds stay in the order in which they are found, so a row with two names depends on it:
  // `QI_DUI`, a shape, comes before `QING_YI_SE`, a trait.
  const types = huTypes(tiles(hand), melds(...laid), mahjongRules(subType, params), { from: "wall", ...win });
  return types.map((type) => names.get(type)).join(" ");
}

const DISCARD = { from: "discard" } as const;

describe("Changsha mahjong", () => {
  // Four runs and a pair of twos, which meets the rule that the pair be of 2, 5 or 8.
  const plain = "w123456 b345678 t22";
  const wrongPair = "w123456 b345678 t33";

  // The tiles in hand and three for each meld, a gang included, have to make 14. Many rows use a
  // pair that is not 2, 5 or 8 to show what lifts that rule: `w111333 b99 t777` wins with a peng
  // as all triplets, but not with a claimed run. Four claims lift it for `t99`; a concealed gang
  // is no claim, which leaves three, and the hand fails.
  it.each<[string, string, string[], Partial<Win>, string]>([
    ["an ordinary hand", plain, [], {}, "ZI_MO"],
    ["the same on a discard", plain, [], DISCARD, "DIAN_PAO"],
    ["a pair that is no 将", wrongPair, [], {}, ""],
    ["a pair that is no 将, for which a special draw is no help", wrongPair, [], { afterGang: true }, ""],
    ["three of a kind", "w111333 b99 t777", ["WIK_PENG w6"], {}, "PENG_PENG"],
    ["three of a kind but for a run", "w111333 b99 t777", ["WIK_LEFT w6"], {}, ""],
    ["one suit with any pair", "w12345677799", ["WIK_LEFT w4"], {}, "QING_YI_SE"],
    ["one suit in another's company", "w12345677799", ["WIK_LEFT b4"], {}, ""],
    ["only 2, 5 and 8, whatever they make", "w2258 b2558 t258", ["WIK_PENG t8"], {}, "JIANG_JIANG"],
    ["seven pairs", "w1133 b557799 t1144", [], {}, "QI_DUI"],
    ["seven pairs with a four", "w1111 b557799 t1144", [], {}, "HAO_HUA_QI_DUI"],
    ["one suit in seven pairs", "w11334455667799", [], {}, "QI_DUI QING_YI_SE"],
    [
      "a lone pair behind four claims",
      "t99",
      ["WIK_PENG w1", "WIK_LEFT w4", "WIK_PENG b3", "WIK_LEFT b4"],
      {},
      "QUAN_QIU_REN",
    ],
    [
      "the same with a concealed gang",
      "t99",
      ["WIK_PENG w1", "WIK_LEFT w4", "WIK_BU_AN_GANG b3", "WIK_LEFT b4"],
      {},
      "",
    ],
    ["the tile after a gang", plain, [], { afterGang: true }, "GANG_SHANG_HUA"],
    ["the discard after a gang", plain, [], { ...DISCARD, afterGang: true }, "GANG_SHANG_PAO"],
    ["a robbed gang", plain, [], { from: "gang" }, "QIANG_GANG"],
    ["the last tile", plain, [], { lastTile: true }, "HAI_DI_LAO_YUE"],
    ["a hand that lacks a tile", "w123456 b345678 t2", [], {}, ""],
  ])("%s", (_, hand, laid, win, types) => expect(won(793, {}, hand, laid, win)).toBe(types));

  // A special kind takes the place of the ordinary one: `plain` is `MEN_QING` alone, and a claimed
  // peng turns the result back into `ZI_MO`.
  it("has hands that only some rooms play", () => {
    expect(won(793, { jia_jiang_hu: 1 }, wrongPair)).toBe("ZI_MO");
    expect(won(793, { can_men_qing: 1 }, plain)).toBe("MEN_QING");
    expect(won(793, { can_men_qing: 1 }, "w123456 b345 t22", ["WIK_PENG w9"])).toBe("ZI_MO");
    expect(won(793, { tiandi_hu: 1 }, plain, [], { opening: true })).toBe("TIAN");
    expect(won(793, { tiandi_hu: 1 }, plain, [], { ...DISCARD, opening: true })).toBe("DI");
  });
});

describe("the other variants", () => {
  const pairs = "w1133 b557799 t1144";
  // The dragon completes the bamboo-side tiles `b34567` as b2, b5 or b8.
  const withRed = "w123456 b34567 t33 HZ";
  // One to nine in a suit and a pair of nines: an ordinary hand where any pair will do, a special
  // one where the straight counts.
  const straight = "w123456789 b34599";
  // Thirteen tiles, to which a row adds the fourth dragon. The ten others are too scattered for
  // four wildcards to complete, so only the rule about four dragons can make them win.
  const useless = "w1479 b147 t147 HZ HZ HZ";

  // In the rows for the middle of a run, `b4446` takes b5 as b44 and b456, but also b6 as b444 and
  // b66. Two tiles would do, so b5 is no `KAN` until `kan_hu` is set. The rows for 扣点点 vary the
  // last tile, since its points decide: 2 is too few, 5 is enough for an own draw, and 6 for a
  // discard as well.
  it.each<[string, number, MahjongParams, string, Partial<Win>, string]>([
    ["Zhuanzhuan: any pair", 1, {}, straight, {}, "ZI_MO"],
    ["Zhuanzhuan: discards only where they count", 1, {}, straight, DISCARD, ""],
    ["Zhuanzhuan: discards", 1, { can_dian_pao: 1 }, straight, DISCARD, "DIAN_PAO"],
    ["Zhuanzhuan: no seven pairs", 1, {}, pairs, {}, ""],
    ["Zhuanzhuan: seven pairs", 1, { can_qi_xiao_dui: 1 }, pairs, {}, "QI_DUI"],
    ["Hongzhong: red dragons stand in", 30, {}, withRed, {}, "ZI_MO"],
    ["Hongzhong: red dragons win on no discard", 301, { can_dian_pao: 2 }, withRed, DISCARD, ""],
    ["Hongzhong: but others do", 301, { can_dian_pao: 2 }, straight, DISCARD, "DIAN_PAO"],
    ["Hongzhong: and rob no gang", 301, { can_qiang_gang_hu: 2 }, withRed, { from: "gang" }, ""],
    ["Hongzhong: all four win with anything", 30, {}, `${useless} HZ`, {}, "SI_HUN"],
    ["Hongzhong: but not with another's tile", 30, { can_dian_pao: 1 }, useless, DISCARD, ""],
    ["Hongzhong: nor where there are more of them", 301, { hong_zhong_count: 8 }, `${useless} HZ`, {}, ""],
    ["Tuidaohu: a straight", 10, {}, straight, {}, "YI_TIAO_LONG"],
    [
      "Tuidaohu: a run of dragons",
      10,
      { zhong_fa_bai_shun_zi: 1 },
      "w123456 b345 F1 F1 HZ FC BB",
      {},
      "ZI_MO",
    ],
    [
      "Tuidaohu: thirteen orphans",
      10,
      { can_shi_san_yao: 1 },
      "w19 b19 t19 F1 F2 F3 F4 HZ FC BB BB",
      {},
      "SHI_SAN_YAO",
    ],
    ["Tuidaohu: a suit too many", 97, { queyimen: 1 }, "w123456 b345678 t22", {}, ""],
    ["Tuidaohu: a suit missing", 97, { queyimen: 1 }, "w123456 b34567822", {}, "ZI_MO"],
    ["Guaisanjiao: the middle of a run", 99, {}, "w123456 b35678 t22 b4", {}, "KAN"],
    ["Guaisanjiao: not where other tiles would do", 99, {}, "w123456 t345 b4446 b5", DISCARD, "DIAN_PAO"],
    ["Guaisanjiao: unless that is agreed", 99, { kan_hu: 1 }, "w123456 t345 b4446 b5", DISCARD, "KAN"],
    ["Guaisanjiao: a suit that is a pair alone", 99, { ying_ba_zhang: 1 }, "w123456 b345678 t22", {}, ""],
    ["Guaisanjiao: a suit of a group", 99, { ying_ba_zhang: 1 }, "w12345688 b345 t222", {}, "ZI_MO"],
    ["扣点点: a two wins never", 98, {}, "w123456 b345678 t22", {}, ""],
    ["扣点点: a five by an own draw", 98, {}, "w123456 b34678 t22 b5", {}, "ZI_MO"],
    ["扣点点: but not on a discard", 98, {}, "w123456 b34678 t22 b5", DISCARD, ""],
    ["扣点点: a six on any tile", 98, {}, "w123456 b34578 t22 b6", DISCARD, "DIAN_PAO"],
    ["扣点点: honours", 98, {}, "w123456 b345678 F1 F1", DISCARD, "DIAN_PAO"],
    ["扣点点: a run of winds", 98, { fengzuizi: 1 }, "w123456 b345 t22 F1 F2 F4", {}, "ZI_MO"],
    ["扣点点: no pairs with wildcards", 98, { haozi: 1, can_qi_xiao_dui: 1 }, pairs, {}, ""],
  ])("%s", (_, subType, params, hand, win, types) => expect(won(subType, params, hand, [], win)).toBe(types));

  // For a drawn wildcard `handOf` tries the tiles that are no wildcards and keeps the best win. In
  // the last hand b78 can become b678 or b789, and b9 beats b6 by 9 points to 6.
  it("扣点点 lets a wildcard wait for its pair, and stand for the best tile", () => {
    const hand = (cards: string, params: MahjongParams = {}) =>
      handOf(
        tiles(cards),
        [],
        { ...mahjongRules(98, { haozi: 1, ...params }), laizi: tiles("t7") },
        { from: "wall" },
      );
    const free = { types: [MahjongHuType.HU_JING_DIAO], points: 5 };
    // Four runs are complete and t7 waits for its pair, so t5 counts with its own 5 points. The
    // same hand with t1 has too few points unless the option lowers the limit.
    expect(hand("w123456 b345678 t75")).toEqual(free);
    expect(hand("w123456 b345678 t71").types).toEqual([]);
    expect(hand("w123456 b345678 t71", { jindiaojiang_yier: 1 })).toEqual({ ...free, points: 1 });
    // The wildcard is b3, b6 or b9.
    expect(hand("w123456 b34578 t227")).toMatchObject({ points: 9 });
  });

  it("扣点点 lets it stand for what pays most, which need not have most points", () => {
    const rules = { ...mahjongRules(98, { haozi: 1 }), laizi: tiles("t7") };
    const { win } = stakesOf(98, { haozi: 1 });
    // Two tiles complete w56789: w7 makes an ordinary hand of 7 points, w4 a straight of 4. Ranked
    // by points alone w7 would be kept; ranked by what the stakes pay, w4 is.
    const hand = handOf(tiles("w12356789 b345 t227"), [], rules, { from: "wall" }, ({ types, points }) =>
      win(types, true, points),
    );
    expect(hand).toEqual({ types: [MahjongHuType.HU_YI_TIAO_LONG], points: 4 });
  });
});
