/*
 * Declares the room options of a three-player game. A single radio picks the deck, and `sends`
 * translates it into two separate flags.
 */
import { AllGameID } from "#protocol/const";
import { anyDelayRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, counted, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { optionTable } from "../../shared/options/table";

/**
 * paiKuValue 1 sends less_6 1 and DaXiaoWang 0, 2 sends the reverse, and 0 sends 0 for both, so
 * the flags are never both 1. The comparison is strict: the values must stay numbers, as the text
 * "1" would match neither.
 */
export default optionTable({
  name: "YueYangSDHRule",
  games: [AllGameID.YUEYANGSDH],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(3),
    radioRow("小光", "xiaoGuangLimite", counted("分小光", 25, 30)),
    radioRow("牌堆", "paiKuValue", [
      [0, "两副牌"],
      [1, "去6"],
      [2, "去大小王"],
    ]),
    radioRow("玩法", "Iswuzhu", [
      [1, "打无主"],
      [0, "不打无主"],
    ]),
    checkRow("选项", [
      ["DanjinShuangchu", "双进单出"],
      ["biChangZhu", "比常主"],
      ["baoFuLiuShou", "报副留守"],
      ["kandipai", "查看底牌"],
      ["auto_out_card_on_out_failed", "甩牌失败自动出牌", { isNew: true }],
    ]),
    advancedRow,
    anyDelayRow,
  ],
  usual: {
    Iswuzhu: 0,
    auto_out_card_on_out_failed: 1,
    distance_warnning: 0,
    points_beishu: 1,
    MaxScore: 0,
  },
  // The rules know the cards that stay out under these names.
  sends: ({ paiKuValue }) => ({ less_6: Number(paiKuValue === 1), DaXiaoWang: Number(paiKuValue === 2) }),
});
