/*
 * Declares the room options of this game as rows of choices, with the values that a new room
 * usually has. Conditions name other options by key, so a key that changes in its row has to
 * change in its condition and in the usual values too.
 */
import { AllGameID } from "#protocol/const";
import { delaysRow } from "../shared/options/auto-play";
import { advancedRow, amountRow, checkRow, playersRow, radioRow, roundsRow } from "../shared/options/rows";
import { is, optionTable, players } from "../shared/options/table";

/** These boxes can be ticked, but not cleared again. */
const stays = (key: string) => ({ fixed: is(key, 1) });

/**
 * With the usual values tong_hua_suan_fa is 2, which meets the condition of the row for 9 or 10.
 * The three boxes built with stays are usually 1, so the condition that fixes them holds from the
 * beginning. The reward row depends on a room for two players.
 */
export default optionTable({
  name: "THLRule",
  games: [AllGameID.THL],
  rows: [
    roundsRow(1, 2, 4, 8),
    playersRow(2, 3, 4),
    radioRow("牌数", "ji_fu_pai", [
      [16, "16副牌"],
      [21, "21副牌"],
    ]),
    radioRow("沉死", "has_chen_si_fen", [
      [0, "沉死各一半"],
      [1, "沉死给对手"],
    ]),
    radioRow("结算", "is_dao_fu_jie_suan", [
      [1, "倒负结算"],
      [0, "不倒负结算"],
    ]),
    radioRow("同花", "tong_hua_suan_fa", [
      [1, "按加法算"],
      [2, "按乘法算"],
    ]),
    radioRow(
      "",
      "tong_hua_chen_fa_jia",
      [
        [9, "9同后加分"],
        [10, "10同后加分"],
      ],
      { when: is("tong_hua_suan_fa", 2) },
    ),
    amountRow("加分", { key: "tong_hua_jia_fen", least: 100, most: 1000, step: 100, usual: 500 }),
    checkRow("玩法", [
      ["is_show_shen_yu_card_count", "显示剩余牌"],
      ["hua_hu", "不用8", stays("hua_hu")],
      ["tong_bu_ke_dai", "同花不可拆", stays("tong_bu_ke_dai")],
      ["zha_bu_ke_dai", "炸弹不可拆", stays("zha_bu_ke_dai")],
      ["can_tou_xiang", "可投降"],
    ]),
    amountRow(
      "奖励",
      { key: "jie_suan_reward", least: 100, most: 1000, step: 100, usual: 500 },
      { when: players(2) },
    ),
    advancedRow,
    delaysRow,
  ],
  usual: {
    ji_fu_pai: 21,
    has_chen_si_fen: 1,
    is_dao_fu_jie_suan: 0,
    tong_hua_suan_fa: 2,
    is_show_shen_yu_card_count: 1,
    hua_hu: 1,
    tong_bu_ke_dai: 1,
    zha_bu_ke_dai: 1,
    youPaiBiDa: 0,
    distance_warnning: 0,
  },
});
