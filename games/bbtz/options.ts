import { AllGameID } from "#protocol/const";
import { advancedRow, checkRow, playersRow, radioRow, roundsRow } from "../shared/options/rows";
import { optionTable } from "../shared/options/table";

export default optionTable({
  name: "BBTZRule",
  games: [AllGameID.BBTZ],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(3),
    checkRow("玩法", [
      ["canHummer", "可锤"],
      ["K510Color", "正510K分花色"],
      ["yuPaiCount", "显示剩余牌"],
      ["isZhuDou", "助抖"],
      ["isShuangJin", "反枪双进单出"],
    ]),
    radioRow(
      "炸弹可拆",
      "siDai",
      [1, 2, 3].map((more) => [more, `4带${more}`] as const),
    ),
    advancedRow,
  ],
  usual: {
    canHummer: 1,
    K510Color: 1,
    jiesan_type: 1,
    // Here the server always plays for whoever is away, after so many seconds. Nobody can choose it.
    boomKeChai: 1,
    tuo_guan: 1,
    auto_time: 210,
  },
});
