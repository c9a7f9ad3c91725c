/*
 * Declares the option table of FPF, where the cap in 胡息 takes the place that a number of rounds
 * has in the sibling tables. The 名堂 choice hangs on 飘胡 being on, and 打鸟 brings an amount of its
 * own. The long explanations are hints attached to single choices, and the values to send pass
 * through the shared restOfTwo.
 */
import { AllGameID } from "#protocol/const";
import { delaysRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, counted, playersRow, radioRow } from "../../shared/options/rows";
import { beatRows, drawRow, restOfTwo } from "../../shared/options/scores";
import { is, optionTable } from "../../shared/options/table";
import { hints, leastHuXiRow } from "../../shared/zipai/options";

/**
 * A template literal keeps its line breaks, so each rule stands on its own line of the hint.
 * Indenting these lines would put the spaces into the text as well.
 */
const BIRD_HINT = `两家都不打鸟，不加分。
一家打鸟，输赢加一份打鸟分。
两家都打鸟，输赢加两份打鸟分。
分数高的得打鸟分，分数低的输打鸟分。
分数相同，打鸟分不算。
放炮的玩家付清这一局的胡息或分数。`;

/** The match goes on until the cap is reached: it has no rounds. */
export default optionTable({
  name: "FPFRule",
  games: [AllGameID.FPF],
  rows: [
    checkRow("玩法", [
      ["is_tianhu_zimo", "天胡自摸", { hint: "勾选后,天胡自摸200胡\n取消勾选,天胡自摸100胡" }],
      ["is_rand_dealer", "首局随机庄家"],
      ["is_huang_dis", "荒庄6局解散", { hint: hints.drawnRounds }],
    ]),
    playersRow(2, 3),
    radioRow("封顶", "fengding_score", counted("胡息", 200, 400)),
    leastHuXiRow,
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
    radioRow("打鸟", "is_da_niao", [
      [0, "不打鸟", { untold: true }],
      [
        1,
        "打鸟",
        {
          amount: {
            key: "da_niao_score",
            least: 10,
            most: 100,
            step: 10,
            // Labels the amounts from 10 to 100 in steps of 10, so 30 reads 30分.
            text: (n) => `${n}分`,
            keeps: true,
          },
          hint: BIRD_HINT,
        },
      ],
    ]),
    ...beatRows("beat_score_index_fpf"),
    drawRow,
    advancedRow,
    delaysRow,
  ],
  usual: { is_rand_dealer: 1, qi_hu_huxi: 15, auto_time: 180, distance_warnning: 0 },
  reset: { auto_time: 10 },
  sends: restOfTwo,
});
