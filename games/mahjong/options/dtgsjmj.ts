/*
 * Declares the options of a DTGSJMJ room: rounds, players, a block of independent ticks and a base
 * score.
 */
import { AllGameID } from "#protocol/const";
import { anyDelayRow } from "../../shared/options/auto-play";
import { advancedRow, amountRow, checkRow, playersRow, roundsRow } from "../../shared/options/rows";
import { optionTable } from "../../shared/options/table";

/**
 * points_beishu is an amount and not a choice from a list: from 1 to 100 in steps of 1. No `usual`
 * values are given here.
 */
export default optionTable({
  name: "DTGSJMJRule",
  games: [AllGameID.DTGSJMJ],
  rows: [
    roundsRow(8, 16, 32),
    playersRow(4, 3, 2),
    checkRow("玩法", [
      ["qi_dui", "七对"],
      ["shi_san_yao", "十三幺"],
      ["yi_pao_duo_xiang", "一炮多响"],
      ["ying_ba_zhang", "硬三张"],
      ["kan_hu", "带砍算砍胡"],
      ["lou_hu", "过胡只可自摸"],
      ["liu_pai", "不留牌"],
      ["zimo_double", "自摸牌型翻倍"],
      ["lun_zhuang", "轮庄"],
      ["lian_zhuang", "连庄分"],
      ["suan_gang_fen", "解散算杠分"],
      ["di_fen_ban", "低分版"],
    ]),
    amountRow("底分", { key: "points_beishu", least: 1, most: 100, step: 1 }),
    advancedRow,
    anyDelayRow,
  ],
});
