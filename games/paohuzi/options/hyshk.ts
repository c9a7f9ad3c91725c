/*
 * Declares the one option table that HYSHK and HSSHK share. It asks whether 放炮 is forbidden, but
 * sends the opposite value along under another key. The 名堂 choice hangs on 飘胡 being on.
 */
import { AllGameID } from "#protocol/const";
import { delaysRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { drawRow, eitherScoreRows, restOfTwo } from "../../shared/options/scores";
import { is, optionTable } from "../../shared/options/table";
import { hints, xingRow } from "../../shared/zipai/options";

/**
 * A change to a row or a usual value reaches both games. 不可放炮 is ticked by usual, so unless a
 * player unticks it, can_dianpao goes out as 0.
 */
export default optionTable({
  name: "HYSHKRule",
  games: [AllGameID.HYSHK, AllGameID.HSSHK],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(2, 3),
    checkRow("玩法", [
      ["di_score", "底分2分"],
      ["can_1510", "一五十"],
      ["noCan_dianpao", "不可放炮"],
      ["qiangzhihu", "有胡必胡"],
      ["tian_di_hai_hu", "天地海胡"],
      ["bu_ke_ming_zhang", "不可明张", { hint: hints.openCards }],
      ["hu_shi_zhong_pai", "胡示众牌", { hint: hints.shownCard }],
      ["is_rand_dealer", "首局庄家随机"],
      ["xiaohong_sanfan", "小红3番"],
    ]),
    xingRow,
    radioRow("飘胡", "is_piao_hu", [
      [0, "无飘胡", { untold: true }],
      [1, "有飘胡", { hint: hints.piaoHu }],
    ]),
    radioRow(
      "",
      "is_mingtang_add",
      [
        [0, "名堂不叠加"],
        [1, "名堂叠加"],
      ],
      { when: is("is_piao_hu", 1) },
    ),
    drawRow,
    ...eitherScoreRows("beat_score_index_hyshk", "add_score_index_hyshk"),
    advancedRow,
    delaysRow,
  ],
  usual: {
    total_ju: 8,
    count_limit: 3,
    noCan_dianpao: 1,
    is_rand_dealer: 1,
    xing_count: 1,
    distance_warnning: 0,
    points_beishu: 1,
    fengding_score: 0,
    zimo_tun: 1,
    zimo_fan: 0,
    qi_hu_huxi: 10,
  },
  reset: { count_limit: 2 },
  // Turns the tick around: a noCan_dianpao of 1 gives a can_dianpao of 0, and 0 gives 1. The
  // option has to hold a number by then, since a missing one would make the result NaN. Standing
  // after the spread, it wins over a can_dianpao from restOfTwo.
  sends: (options) => ({ ...restOfTwo(options), can_dianpao: 1 - Number(options.noCan_dianpao) }),
  roundsBeside: 8,
});
