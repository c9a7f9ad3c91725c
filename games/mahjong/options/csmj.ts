/*
 * Declares the options of a CSMJ room, mostly single ticks for ways to score, followed by choices
 * about birds, the last tile and the cap on points.
 */
import { AllGameID } from "#protocol/const";
import { noDelayRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { optionTable } from "../../shared/options/table";

/**
 * The choices of zha_niao_num are built from the numbers, so 2 becomes [2, "扎2鸟"]; `as const`
 * keeps each a pair of number and label. feng_ding_42 holds the cap itself, 42, or 0 for none, not
 * a flag of 1. The zha_niao in `usual` is a key of its own beside zha_niao_type and zha_niao_num.
 */
export default optionTable({
  name: "CSMJRule",
  games: [AllGameID.CSMJ],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(4, 3, 2),
    checkRow("玩法", [
      ["play_lls", "六六顺"],
      ["play_qys", "缺一色"],
      ["play_bbh", "板板胡"],
      ["play_sx", "大四喜"],
      ["play_jjg", "节节高"],
      ["play_st", "三同"],
      ["play_yzn", "一只鸟", { tip: "起手胡的一种：条子里只有一张幺鸡。" }],
      ["play_jtyn", "金童玉女"],
      ["play_yzh", "一枝花"],
      ["play_ztlls", "中途六六顺"],
      ["play_ztsx", "中途大四喜"],
      ["play_mhsn", "梅花三弄"],
      ["zhuang_xian", "庄闲算分"],
      ["tiandi_hu", "天胡/地胡"],
      ["jia_jiang_hu", "假将胡"],
      ["can_men_qing", "门清"],
    ]),
    radioRow("扎鸟", "zha_niao_type", [
      [0, "中鸟加分"],
      [1, "中鸟翻倍"],
    ]),
    radioRow(
      "",
      "zha_niao_num",
      [2, 4, 6, 8].map((birds) => [birds, `扎${birds}鸟`] as const),
    ),
    radioRow("海底", "hai_di", [
      [0, "只算一鸟", { untold: true }],
      [1, "一鸟全中", { told: "海底一鸟全中" }],
    ]),
    radioRow("封顶", "feng_ding_42", [
      [0, "不封顶"],
      [42, "42分封顶"],
    ]),
    advancedRow,
    noDelayRow,
  ],
  usual: { zha_niao: 1, piao_niao: 0, ding_piao: 0, auto_time: 15 },
});
