import { AllGameID } from "#protocol/const";
import { delaysRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, counted, playersRow, radioRow } from "../../shared/options/rows";
import { beatRows, drawRow, restOfTwo } from "../../shared/options/scores";
import { optionTable } from "../../shared/options/table";
import { hints } from "../../shared/zipai/options";

/** The match goes on until the cap is reached, or until its players vote to end it: it has no rounds. */
export default optionTable({
  name: "BOPIRule",
  games: [AllGameID.BOPI],
  rows: [
    checkRow("玩法", [
      ["is_tiandi_hu", "天地胡"],
      ["is_rand_dealer", "首局随机庄家"],
      ["is_huang_dis", "荒庄6局解散", { hint: hints.drawnRounds }],
    ]),
    playersRow(2, 3, 4),
    radioRow("模式", "mode_count", [
      [0, "经典"],
      [1, "红黑胡"],
      [2, "红黑点"],
    ]),
    ...beatRows("beat_score_index_bopi"),
    drawRow,
    radioRow("封顶", "fengding_score", [
      [
        0,
        "不封顶",
        { told: "不封顶，投票解散时结算", tip: "没有封顶的房间，打到大家投票解散为止，\n解散时照样结算。" },
      ],
      ...counted("胡息", 100, 150, 200, 300),
    ]),
    advancedRow,
    delaysRow,
  ],
  usual: { is_tiandi_hu: 1, is_rand_dealer: 1, distance_warnning: 0, points_beishu: 1 },
  reset: { mode_count: 2, is_huang_dis: 1, beat_score_index_bopi: 1, choupai_count: 0, jiesan_type: 1 },
  sends: restOfTwo,
});
