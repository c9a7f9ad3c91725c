/*
 * Declares the options of one room type, with rows that do not depend on one another. The values
 * of `niao_num` are the numbers in its labels, and `usual` gives a value for `can_dian_pao` alone.
 */
import { AllGameID } from "#protocol/const";
import { anyDelayRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { optionTable } from "../../shared/options/table";

export default optionTable({
  name: "ZZMJRule",
  games: [AllGameID.ZZMJ],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(4, 3, 2),
    radioRow("模式", "can_dian_pao", [
      [1, "点炮胡"],
      [0, "自摸胡"],
    ]),
    checkRow("玩法", [
      ["zhuang_xian", "庄算闲"],
      ["can_qi_xiao_dui", "可胡七对"],
    ]),
    radioRow("中码", "niao_num", [
      [2, "2码"],
      [4, "4码"],
      [6, "6码"],
    ]),
    advancedRow,
    anyDelayRow,
  ],
  usual: { can_dian_pao: 0 },
});
