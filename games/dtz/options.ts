import { AllGameID } from "#protocol/const";
import { noDelayRow } from "../shared/options/auto-play";
import { advancedRow, checkRow, counted, playersRow, radioRow } from "../shared/options/rows";
import { all, is, not, optionTable, players } from "../shared/options/table";

/** The match goes on until a team has the points that were agreed: it has no rounds. */
export default optionTable({
  name: "DTZRule",
  games: [AllGameID.DTZ],
  rows: [
    playersRow(2, 3, 4),
    radioRow("分数", "fengDingJieSanFen", [
      ...counted("分", 600, 1000),
      [-1, "单局", { told: "打一局定胜负" }],
    ]),
    radioRow("牌数", "jiFuPai", [
      [3, "三副牌"],
      [4, "四副牌"],
      [5, "四喜玩法"],
    ]),
    radioRow("奖励", "jiangLiFen", [
      [0, "无奖励", { untold: true }],
      ...counted("分", 100, 200, 300, 500, 1000),
    ]),
    checkRow("玩法", [
      ["xianShiYuPai", "显示余牌"],
      ["keDaiPai", "可带牌", { when: not(is("jiFuPai", 5)) }],
      ["youPaiBiDa", "有牌必打"],
      ["kouDiPai", "扣底牌", { when: players(4) }],
      ["geZiWeiDui", "各自为队", { when: all(players(4), not(is("jiFuPai", 3))) }],
      ["suiJiZhuang", "随机为庄"],
    ]),
    advancedRow,
    noDelayRow,
  ],
  usual: { jiFuPai: 4, distance_warnning: 0 },
});
