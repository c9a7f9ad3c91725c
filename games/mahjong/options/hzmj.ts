/*
 * Declares the options of an HZMJ room, with two values under `usual` that no row offers.
 */
import { AllGameID } from "#protocol/const";
import { anyDelayRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, counted, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { optionTable } from "../../shared/options/table";

/**
 * For `ma`, 2, 4 and 6 are numbers of tiles, but 100 marks 一码全中码 and must not be read as a count.
 */
export default optionTable({
  name: "HZMJRuleOld",
  games: [AllGameID.HZMJ],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(4, 3, 2),
    radioRow("模式", "can_dian_pao", [
      [0, "自摸胡"],
      [1, "点炮胡（可抢杠胡）"],
    ]),
    checkRow("玩法", [
      ["zhuang_xian", "庄算闲"],
      ["can_qi_xiao_dui", "可胡七对"],
    ]),
    radioRow("中码", "ma", [...counted("码", 2, 4, 6), [100, "一码全中码"]]),
    advancedRow,
    anyDelayRow,
  ],
  usual: { hong_zhong_lai_zi: 1, g_qu_zi_pai: 1 },
});
