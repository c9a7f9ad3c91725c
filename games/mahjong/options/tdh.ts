/*
 * Declares the options of one room type as independent rows: no choice here is conditioned on
 * another. `usual` holds `can_dian_pao` at 0 and adds `no_fen_pai`, a different key from the
 * `no_feng_pai` that the checks set.
 */
import { AllGameID } from "#protocol/const";
import { anyDelayRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { optionTable } from "../../shared/options/table";

export default optionTable({
  name: "TDHRule",
  games: [AllGameID.TDH],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(4, 3, 2),
    radioRow("模式", "can_dian_pao", [
      [1, "点炮胡（可抢杠胡）"],
      [0, "自摸胡"],
    ]),
    checkRow("玩法", [
      ["dui_pu", "铺"],
      ["can_shi_san_yao", "可十三幺"],
      ["zhong_fa_bai_shun_zi", "中发白顺子"],
      ["no_feng_pai", "无风牌"],
      ["zou_quan", "走圈"],
    ]),
    advancedRow,
    anyDelayRow,
  ],
  // Some servers ask for the winds under another name; nobody chooses that one.
  usual: { can_dian_pao: 0, no_fen_pai: 0 },
});
