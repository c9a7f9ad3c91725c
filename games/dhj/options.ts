/*
 * Lays out the room options of one game as rows for `optionTable`, and gives usual values beside
 * them.
 */
import { AllGameID } from "#protocol/const";
import { noDelayRow } from "../shared/options/auto-play";
import {
  advancedRow,
  amountRow,
  checkRow,
  counted,
  playersRow,
  radioRow,
  roundsRow,
} from "../shared/options/rows";
import { optionTable } from "../shared/options/table";

/**
 * `xianShiShengYuPaiCount` is both a check and a usual value, while `game_mode` and `zhuang` get a
 * value without a row spelled out here.
 */
export default optionTable({
  name: "DHJRule",
  games: [AllGameID.DHJ],
  rows: [
    roundsRow(4, 6, 8),
    playersRow(4),
    radioRow("牌库", "jiFuPai", counted("副牌", 1, 2)),
    amountRow("奖罚分", { key: "jiangFaFen", least: 0, most: 100, step: 10, usual: 10 }),
    checkRow("玩法", [
      ["keJianDuiYouPai", "出完可见队友牌"],
      ["xianShiShengYuPaiCount", "显示剩余牌"],
    ]),
    advancedRow,
    noDelayRow,
  ],
  usual: {
    xianShiShengYuPaiCount: 1,
    poker_count: 1,
    game_mode: 2,
    zhuang: 1,
    duiYouJieFeng: 0,
    distance_warnning: 0,
  },
});
