/*
 * Declares the option table of AHPHZ, built from shared row builders and a few rows of its own.
 * Some choices hang on the value of another: 放炮必胡 on can_dianpao, 15息2底分 on a qi_hu_huxi of 15,
 * and the piao_score row on is_piao. The values to send pass through the shared restOfTwo.
 */
import { AllGameID } from "#protocol/const";
import { delaysRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { beatRows, drawRow, restOfTwo } from "../../shared/options/scores";
import { is, optionTable } from "../../shared/options/table";
import { leastHuXiRow, tunRow } from "../../shared/zipai/options";

/**
 * The usual qi_hu_huxi of 15 already meets the condition of the 15息2底分 row. The key beatsocre2 is
 * spelled alike in that row and in usual, so both must change together.
 */
export default optionTable({
  name: "AHPHZRule",
  games: [AllGameID.AHPHZ],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(2, 3),
    checkRow("自摸", [
      ["zimo_tun", "自摸加一囤"],
      ["zimo_fan", "自摸乘两番"],
    ]),
    tunRow,
    checkRow("放炮", [
      ["can_dianpao", "可胡放炮"],
      ["qiangzhihu", "放炮必胡", { when: is("can_dianpao", 1) }],
    ]),
    ...beatRows("beat_score_index_ahphz"),
    drawRow,
    leastHuXiRow,
    checkRow("", [["beatsocre2", "15息2底分"]], { when: is("qi_hu_huxi", 15) }),
    checkRow("玩法", [["is_papo", "爬坡"]]),
    radioRow("飘分", "is_piao", [
      [0, "不飘", { untold: true }],
      [1, "飘"],
    ]),
    radioRow(
      "",
      "piao_score",
      [1, 2, 5].map((score) => [score, `飘${score}分`] as const),
      {
        when: is("is_piao", 1),
        keeps: true,
      },
    ),
    advancedRow,
    delaysRow,
  ],
  usual: {
    total_ju: 8,
    zimo_tun: 1,
    qi_hu_huxi: 15,
    beatsocre2: 1,
    distance_warnning: 0,
    points_beishu: 1,
    fengding_score: 0,
  },
  sends: restOfTwo,
  roundsBeside: 8,
});
