import { AllGameID } from "#protocol/const";
import { delaysRow } from "../shared/options/auto-play";
import { advancedRow, counted, playersRow, radioRow } from "../shared/options/rows";
import { optionTable } from "../shared/options/table";

/** The match goes on until somebody has a thousand points: it has no rounds. */
export default optionTable({
  name: "QFRule",
  games: [AllGameID.QF],
  rows: [
    playersRow(3),
    radioRow("玩法", "is_liu67", [
      [0, "不留6和7"],
      [1, "留6和7"],
    ]),
    radioRow("喜分", "xi_score_type", [
      [0, "加法"],
      [1, "乘法"],
    ]),
    radioRow("排名", "rank_reward", [
      [0, "一名奖100分 二名扣40分 末名扣60分"],
      [1, "一名奖100分 二名扣30分 末名扣70分"],
      [2, "一名奖40分 二名不扣分 末名扣40分"],
    ]),
    // In other games this is the number of packs.
    radioRow("奖分", "jiFuPai", counted("分", 100, 200)),
    advancedRow,
    delaysRow,
  ],
  usual: { is_liu67: 1, distance_warnning: 0 },
});
