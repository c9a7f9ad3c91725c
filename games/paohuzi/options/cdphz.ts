/*
 * Declares the option table shared by CDPHZ and CDQMT. Nearly everything turns on wanfa_model: it
 * decides which hands can be ticked, which are fixed or given, which caps are offered and whether
 * 黄番 is asked. The conditions are built once from that key and reused by the rows below. The keys
 * for hands, caps and 囤 carry the names that changde in the rules reads.
 */
import { AllGameID } from "#protocol/const";
import { delaysRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { beatRows } from "../../shared/options/scores";
import { is, optionTable, players } from "../../shared/options/table";

/** The ways to score: 四六番, 六八番 and 八十番 count kinds of hands; 红黑点, 多红对 and 全名堂 know fewer of them. */
const mode = (...modes: number[]) => is("wanfa_model", ...modes);
/**
 * True for 四六番, 六八番 and 八十番, the modes with the full list of hands, the high caps and the 黄番 row.
 */
const byHands = mode(1, 2, 3);

/** The caps of one half of the ways, and those that take their place in the other. */
const CAPS: Readonly<Record<number, number>> = { 50: 10, 100: 20, 10: 50, 20: 100 };
/**
 * Caps below 50 belong to modes 4 to 6, the others to modes 1 to 3: cap(20) is offered with 红黑点,
 * cap(100) with 四六番. A new cap also needs an entry in CAPS, or it falls back to 0 when the mode
 * changes.
 */
const cap = (points: number) =>
  [points, `${points}倍封顶`, { when: points < 50 ? mode(4, 5, 6) : byHands }] as const;
/**
 * Hangs on 不封顶, the one cap without a condition.
 */
const CAP_TIP = "每局结束后，只要有玩家的总分达到封顶，房间就会解散，并显示最终结果。";

/** 全名堂 counts nearly all hands without asking. */
const ALL = { given: mode(6) };

/**
 * The key is_heihu stands in two rows, as 乌胡 for modes 1 to 4 and as 黑胡 for mode 5. Their
 * conditions must stay apart, since both write the same value. 大团圆, 行行息, 假行息, 四七红 and 背靠背 lack
 * ALL, so even 全名堂 has to ask for them.
 */
export default optionTable({
  name: "CDPHZRule",
  games: [AllGameID.CDPHZ, AllGameID.CDQMT],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(3, 2),
    radioRow("模式", "wanfa_model", [
      [1, "四六番"],
      [2, "六八番"],
      [3, "八十番"],
      [4, "红黑点"],
      [5, "多红对"],
      [6, "全名堂"],
    ]),
    checkRow("玩法", [
      ["is_tianhu", "天胡", { when: byHands, fixed: byHands, ...ALL }],
      ["is_dihu", "地胡", { when: byHands, fixed: byHands, ...ALL }],
      ["is_honghu", "红胡", { when: mode(1, 2, 3, 4, 5), fixed: mode(5), ...ALL }],
      ["is_dianhu", "点胡", { when: mode(1, 2, 3, 4, 5), fixed: mode(5), ...ALL }],
      ["is_heihu", "乌胡", { when: mode(1, 2, 3, 4), ...ALL }],
      ["is_heihu", "黑胡", { when: mode(5), fixed: mode(5) }],
      ["is_duiduihu", "对对胡", { when: mode(1, 2, 3, 5), fixed: mode(5), ...ALL }],
      ["is_dazihu", "大字胡", { when: byHands, ...ALL }],
      ["is_xiaozihu", "小字胡", { when: byHands, ...ALL }],
      ["is_haidihu", "海底胡", { when: byHands, ...ALL }],
      ["is_shuahou", "耍猴", { when: byHands, ...ALL }],
      ["is_tinghu", "听胡", { when: byHands, ...ALL }],
      ["is_hongwu", "红乌", { when: mode(4), ...ALL }],
      ["is_hongdui", "红对", { when: mode(5), fixed: mode(5), ...ALL }],
      ["is_heidui", "黑对", { when: mode(5), fixed: mode(5), ...ALL }],
      ["is_datuanyuan", "大团圆", { when: mode(1, 2, 3, 6) }],
      ["is_zhenghangxi", "行行息", { when: mode(1, 2, 3, 6) }],
      ["is_jiahangxi", "假行息", { when: mode(1, 2, 3, 6) }],
      ["is_siqihong", "四七红", { when: mode(1, 2, 3, 6) }],
      ["is_beikaobei", "背靠背", { when: mode(6) }],
    ]),
    radioRow(
      "封顶",
      "fengding_count",
      [[0, "不封顶", { tip: CAP_TIP }], cap(50), cap(100), cap(10), cap(20)],
      {
        // Finds the counterpart of a cap that the new mode doesn't offer: going from 四六番 to 红黑点
        // turns 100 into 20, and going back turns 20 into 100. A value without a counterpart, or a
        // missing one, ends as 0, which is 不封顶.
        otherwise: ({ fengding_count }) => CAPS[Number(fengding_count)] ?? 0,
      },
    ),
    radioRow("番数", "fan_model", [
      [1, "番加番"],
      [2, "番乘番"],
    ]),
    radioRow(
      "黄番",
      "huang_fan",
      [
        [1, "黄番*2"],
        [2, "黄上黄"],
        [0, "无黄番"],
      ],
      { when: byHands },
    ),
    radioRow("加囤", "is_jiatun", [
      [0, "不加囤", { untold: true }],
      [
        1,
        "加囤",
        { amount: { key: "jiatun_count", least: 0, most: 5, step: 1, text: (count) => `加${count}囤` } },
      ],
    ]),
    radioRow(
      "抽牌",
      "choupai_count",
      [
        [20, "抽20"],
        [0, "不抽", { untold: true }],
        [10, "抽10"],
      ],
      { when: players(2) },
    ),
    ...beatRows("beat_score_index_cdphz"),
    advancedRow,
    delaysRow,
  ],
  usual: {
    is_honghu: 1,
    is_dianhu: 1,
    is_heihu: 1,
    is_duiduihu: 1,
    is_dazihu: 1,
    is_xiaozihu: 1,
    is_haidihu: 1,
    is_hongwu: 1,
    huang_fan: 0,
    choupai_count: 0,
    distance_warnning: 0,
    points_beishu: 1,
  },
  roundsBeside: 0,
});
