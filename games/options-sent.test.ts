/*
 * Pins down with concrete examples what leaves the options dialog and what is made of it later.
 * Most examples look up a table by name, press marks by their Chinese texts, and compare what is
 * sent. Others read a record back into options, ask which option is refused, or turn options into
 * words. Presses build on one another within a hand, so their order matters.
 */
import { describe, expect, it } from "vitest";
import { optionTables } from "./option-tables";
import { beginning, pressed } from "./shared/options/choosing";
import { refusedOption } from "./shared/options/refusing";
import { roomOptions } from "./shared/options/sending";
import { rulesTold } from "./shared/options/telling";
import { Hand } from "./shared/options/testing/hand";

/**
 * Each call starts a fresh hand, so presses in one example can't leak into another. The name must
 * exist, since the lookup has no fallback.
 */
const at = (name: string) => new Hand(optionTables.find((table) => table.name === name)!);

/** What the player presses, and what the game's server gets for it. */
const cases: readonly [table: string, pressed: readonly string[], sent: object][] = [
  // Two players lead the first round in another way than three.
  ["PDKRule", ["3人", "黑桃三先出", "2人"], { count_limit: 2, first_rule: 2 }],
  ["PDKRule", ["三A为炸弹", "十五张"], { poke_type: 2, aaa: 0 }],
  ["PDKRule", ["托管"], { auto_time: 210, tuo_guan: 1 }],
  // Six ways to score: each knows its own hands and caps.
  ["CDPHZRule", ["50倍封顶", "红黑点"], { fengding_count: 10, is_duiduihu: 0, is_hongwu: 1, is_tianhu: 0 }],
  ["CDPHZRule", ["红胡", "多红对"], { is_honghu: 1, is_heihu: 1, is_hongdui: 1, is_hongwu: 0, huang_fan: 0 }],
  ["CDPHZRule", ["大字胡", "全名堂"], { is_dazihu: 1, is_hongwu: 1, is_beikaobei: 0 }],
  [
    "CDPHZRule",
    ["2人", "翻倍", "抽20", "3人"],
    { beat_score: 0, choupai_count: 0, beat_score_index_cdphz: 1 },
  ],
  ["AHPHZRule", ["可胡放炮", "放炮必胡", "可胡放炮", "十胡起胡"], { qiangzhihu: 0, beatsocre2: 0 }],
  ["FPFRule", ["打鸟", "有飘胡", "名堂叠加", "无飘胡"], { da_niao_score: 10, is_mingtang_add: 0 }],
  ["HHHGWRule", ["四六八番", "天胡", "经典模式"], { have_tian_hu: 1, liu_di: 0 }],
  ["HYLHQRule", ["底分2分", "一息一囤"], { di_score: 0 }],
  ["HYLHQRule", ["2人", "加分"], { add_score: 5, beat_score: 0 }],
  ["HYSHKRule", ["不可放炮"], { noCan_dianpao: 0, can_dianpao: 1 }],
  ["CZZPRule", ["4人"], { qi_hu_huxi: 3 }],
  ["YYWHZRule", ["2人", "不可吃", "3人"], { is_no_chi_out_card: 0 }],
  ["YJGHZRule", ["2人", "翻倍"], { beat_score: 20 }],
  ["PHZRule", ["中庄x2", "庄炮", "连中"], { "zhong_zhuang_ex ": 1 }],
  ["PHZRule", ["2人", "37张", "3人"], { liu_di: 0 }],
  ["ZZMJRule", ["超15秒托管"], { tuo_guan: 1, auto_time: 15 }],
  ["HZMJRuleOld", ["一码全中码"], { ma: 100, hong_zhong_lai_zi: 1 }],
  ["HZMJRule", ["方位鸟", "3人"], { zhua_niao: 0 }],
  [
    "HZMJRule",
    ["159中鸟", "无红中+2分", "无红中多2鸟"],
    { wu_hong_zhong_liang_fen: 0, wu_hong_zhong_liang_niao: 1 },
  ],
  ["SXKDDMJRule", ["单耗子", "不能胡七小对", "无耗子"], { can_qi_xiao_dui: 0 }],
  ["SXTDHMJRule", ["带风", "红中耗子", "带风"], { haozi: 3 }],
  [
    "SDHRule",
    ["叫分加拍", "报副留守"],
    { jiao_fen_jia_pai: 0, qi_pai_bu_ke_jiao: 0, bao_fu_liu_shou: 1, baoFuLiuShou: 0 },
  ],
  ["EQGRule", ["副牌不扣底"], { fu_pai_kou_di: 0, tan72: 1 }],
  ["YueYangSDHRule", ["去大小王"], { DaXiaoWang: 1, less_6: 0 }],
  ["BBTZRule", [], { tuo_guan: 1, auto_time: 210, boomKeChai: 1 }],
  ["DTZRule", ["4人", "各自为队", "三副牌", "单局"], { geZiWeiDui: 0, fengDingJieSanFen: -1 }],
  ["THLRule", ["按加法算", "3人"], { tong_hua_chen_fa_jia: 0, jie_suan_reward: 0 }],
  ["SSSRule", ["时长模式"], { total_ju: 0, total_time: 5, is_mapai1: 0, mvp_count: 0 }],
  ["DDZRule", ["双王必当", "抢地主模式"], { dizhu_double_king: 0 }],
  ["GDYRule", ["有牌必出"], { allow_pass: 0 }],
  ["DZDRule", ["3副牌", "保留2", "6人"], { jiFuPai: 4, keep2: 1, Keep2: 0 }],
];

it.each(cases)("%s after %j sends %j", (table, pressed, sent) => {
  // Only the fields that a case lists are compared; the rest of what is sent may be anything. The
  // texts are pressed from left to right, so a later one can undo what an earlier one brought.
  expect(at(table).press(...pressed).sent).toMatchObject(sent);
});

describe("numbers", () => {
  it("go in steps as far as they may, and beyond that there is no limit", () => {
    // The same hand goes through the next four steps, so each result depends on the one before.
    const hand = at("CDPHZRule").press("2人", "翻倍");
    expect(hand.step("beat_score", -1).sent.beat_score).toBe(10);
    // Ten steps up run past the highest number and land on 9999, which stands for no limit.
    // Another step up stays there, and one step down returns to 100, not to 9998.
    expect(hand.step("beat_score", 10).sent.beat_score).toBe(9999);
    expect(hand.step("beat_score", 1).sent.beat_score).toBe(9999);
    expect(hand.step("beat_score", -1).sent.beat_score).toBe(100);
    // Not every amount has an unlimited end: nine steps up stop at 5 here.
    expect(at("CDPHZRule").press("加囤").step("jiatun_count", 9).sent.jiatun_count).toBe(5);
  });

  // Each typed number lines up with the kept one at the same place. In the first table 0 rises to
  // 0.1, 12 drops to 10, and 2.26 is rounded to one decimal, 2.3. The second keeps whole numbers,
  // so 12.6 becomes 13. What isn't a number falls back to 1 and 0.
  it.each([
    ["SXTDHMJRule", "points_beishu", [0, 12, 2.26, Number.NaN], [0.1, 10, 2.3, 1]],
    ["EQGRule", "kuai_zi_fen", [150, 12.6, Number.NaN], [100, 13, 0]],
  ])("that are typed in %s stay within bounds", (table, key, typed, kept) => {
    // A new hand for each number keeps one typed value from influencing the next.
    expect(typed.map((number) => at(table).set(key, number).sent[key])).toEqual(kept);
  });
});

describe("marked cards", () => {
  it("are named, differ, and one stays at least", () => {
    const hand = at("SSSRule").press("码牌");
    expect(hand.chosen).toContain("方块A");
    // This is the only marked card, so pressing it again leaves it marked.
    expect(hand.press("方块A").sent.is_mapai1).toBe(1);
    // The second card has to come first: only with another one marked can 方块A be taken away.
    hand.press("梅花4", "方块A");
    // The remaining card stays in its own field and doesn't move up into the first, which is 0
    // now.
    expect(hand.sent).toMatchObject({ is_mapai1: 0, is_mapai2: 0x14 });
    // The rule for the last card holds for whichever one is left, not just for the first.
    expect(hand.press("梅花4").sent.is_mapai2).toBe(0x14);
  });
});

describe("the create request", () => {
  it("has its rounds where the game looks for them", () => {
    expect(at("ZZMJRule").press("8局").fields.total_ju).toBe(8);
    const { total_ju, params } = at("AHPHZRule").press("16局").fields;
    // The two places differ on purpose of the test: after 16局 the outer field holds 8, while the
    // JSON text in `params` holds 16.
    expect([total_ju, JSON.parse(params).total_ju]).toEqual([8, 16]);
  });

  it("repeats some options of Paodekuai", () => {
    // The last three fields belong to none of the three pressed texts, yet they must be there too.
    expect(at("PDKRule").press("3人", "十五张", "牌数显示").fields).toMatchObject({
      people_num: 3,
      poke_type: 2,
      left_show: 1,
      host_type: 1,
      zha_chai: 1,
      has_houzi: 0,
    });
  });
});

describe("a room", () => {
  const [pdk] = optionTables.filter(({ name }) => name === "PDKRule");

  it("is as usual where its request leaves something open, or says it in texts", () => {
    // Texts such as "3" become numbers. The 0 for `poke_type` gives way to the usual 1, and
    // `zha_chai` and `san_yi`, which the record lacks, are filled in.
    const options = roomOptions(pdk!, { count_limit: "3", poke_type: 0, guan_mode: "1", of_others: {} });
    expect(options).toMatchObject({ count_limit: 3, poke_type: 1, guan_mode: 1, zha_chai: 1, san_yi: 0 });
  });

  it.each(optionTables.map((table) => [table.name, table] as const))(
    "keeps its options when they are read again, in numbers: %s",
    (_, table) => {
      const all = table.rows.flatMap(({ choices }) => choices);
      const usual = beginning(table);
      // Presses each choice of the table in turn, each on the options that the last one left. This
      // leads away from the usual options, so that two different starting points are read twice.
      const others = all.reduce((options, choice) => pressed(table, options, choice), usual);
      for (const options of [usual, others]) {
        const once = roomOptions(table, options);
        expect(roomOptions(table, once)).toEqual(once);
      }
    },
  );

  it("is refused by the name of what no dialog offers", () => {
    // Each record is judged by itself, though it names only one or two options. The first is
    // accepted and gives undefined; the others give the Chinese name of the option at fault.
    const refused = [{ san_yi: 1, aaa: 1 }, { poke_type: 3 }, { zha_chai: 7 }].map((record) =>
      refusedOption(pdk!, record),
    );
    expect(refused).toEqual([undefined, "牌数", "炸弹可拆"]);
  });

  it("is told in a few words: what was chosen first, then what was added", () => {
    const { options } = at("PDKRule").press("三带一", "托管");
    const words = ["十六张", "可不要", "庄先出", "赢家为庄", "托管", "三带一", "炸弹可拆"];
    // The whole list is compared, order included. 托管 comes before 三带一 although it was pressed
    // after it, so the order of the presses doesn't decide.
    expect(rulesTold(pdk!, options)).toEqual(words);
  });

  // Each case holds the table, the presses, the words that must be told, and a pattern that must
  // not occur. With 刺激 pressed, for example, 刺激模式 is told and nothing may contain 经典.
  it.each([
    ["PHZRule", ["中庄x2"], ["中庄x2"], /无|强制/],
    ["YJGHZRule", [], ["封顶100息*底分"], /想平/],
    ["YJGHZRule", ["有"], ["无想平"], /有/],
    ["CDPHZRule", ["加囤"], ["加0囤", "红胡"], /天胡|地胡|加囤/],
    ["CZZPRule", ["刺激"], ["刺激模式"], /经典/],
    ["DDZRule", ["轮庄"], ["轮庄"], /选项/],
    ["CSMJRule", ["一鸟全中"], ["海底一鸟全中"], /一只鸟/],
  ])("is told in words that stand alone: %s, %j", (name, pressed, told, untold) => {
    const table = optionTables.find((one) => one.name === name)!;
    const words = rulesTold(table, at(name).press(...pressed).options);
    // The expected words may stand anywhere among others. The pattern below is then tried on all
    // words joined, so it also finds a part of a longer word.
    expect(words).toEqual(expect.arrayContaining(told));
    expect(words.join()).not.toMatch(untold);
  });

  it("is told with the cards that were marked, and without what nobody has put into it", () => {
    const [sss] = optionTables.filter(({ name }) => name === "SSSRule");
    const { options } = at("SSSRule").press("码牌");
    // An exact comparison, so that a word for anything else would fail it.
    expect(rulesTold(sss!, options)).toEqual(["理牌30秒", "中途加入", "码牌方块A"]);
  });
});
