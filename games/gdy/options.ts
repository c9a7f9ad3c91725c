/*
 * Declares the options of a GDY room: the rows to pick from, and values under `usual`, some for
 * keys that have no row, such as count_limit.
 */
import { AllGameID } from "#protocol/const";
import { noDelayRow } from "../shared/options/auto-play";
import { advancedRow, checkRow, counted, playersRow, radioRow, roundsRow } from "../shared/options/rows";
import { optionTable } from "../shared/options/table";

/**
 * allow_pass runs against its label: ticking 有牌必出 gives 0, leaving it unticked gives 1.
 */
export default optionTable({
  name: "GDYRule",
  games: [AllGameID.GDY],
  rows: [
    roundsRow(2, 4, 8, 12),
    playersRow(2, 3, 4, 5),
    radioRow("庄家", "zhuang", [
      [1, "随机庄"],
      [2, "赢家庄"],
      [3, "轮流庄"],
    ]),
    radioRow("玩法", "game_mode", [
      [1, "经典玩法"],
      [2, "癞子玩法"],
    ]),
    radioRow("牌数", "poker_count", counted("副", 1, 2)),
    checkRow("选项", [
      ["allow_pass", "有牌必出", { on: 0, off: 1 }],
      ["bu_ke_chu_wang_zha", "不可出王炸"],
      ["ke_chu_lian_dui", "可出连对"],
    ]),
    advancedRow,
    noDelayRow,
  ],
  usual: { count_limit: 3, game_mode: 2, ke_chu_lian_dui: 1, ruanzha: 1, distance_warnning: 0 },
});
