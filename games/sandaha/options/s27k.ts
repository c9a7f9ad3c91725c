/*
 * Declares the room options of a three-player game, with 4, 8 or 16 rounds.
 */
import { AllGameID } from "#protocol/const";
import { lateRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { optionTable } from "../../shared/options/table";

/**
 * The wanfa radio offers the single value 0. distance_warnning and points_beishu have no row of
 * their own here and stand only in `usual`.
 */
export default optionTable({
  name: "S27KRule",
  games: [AllGameID.S27K],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(3),
    radioRow("玩法", "wanfa", [[0, "经典玩法"]]),
    checkRow("选项", [
      ["koudiDouble", "扣底翻倍"],
      ["kandipai", "查看底牌"],
      ["auto_out_card_on_out_failed", "甩牌失败自动出牌", { isNew: true }],
    ]),
    advancedRow,
    lateRow,
  ],
  usual: { auto_out_card_on_out_failed: 1, distance_warnning: 0, points_beishu: 1 },
});
