/*
 * Declares the room options of one game: 4, 8 or 12 rounds, four players, a scoring choice and the
 * optional rules.
 */
import { AllGameID } from "#protocol/const";
import { noDelayRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { optionTable } from "../../shared/options/table";

/**
 * Setting jizhu2 or qikabamo can oblige a player to bid, even straight to the lowest bid, so these
 * keys must match the room parameters.
 */
export default optionTable({
  name: "NanXianMoLiuZiRule",
  games: [AllGameID.NANXIANMOLIUZI],
  rows: [
    roundsRow(4, 8, 12),
    playersRow(4),
    radioRow("算分", "xiaoDaoLimite", [
      [130, "130-160"],
      [125, "125-155"],
    ]),
    checkRow("选项", [
      ["jizhu2", "2对机主必叫3分"],
      ["qikabamo", "七卡八摸"],
      ["baoFuLiuShou", "报副"],
      ["kandipai", "查看底牌"],
      ["DanjinShuangchu", "庄家双进单出"],
      ["auto_out_card_on_out_failed", "甩牌失败自动出牌", { isNew: true }],
    ]),
    advancedRow,
    noDelayRow,
  ],
  usual: { auto_out_card_on_out_failed: 1, distance_warnning: 0, points_beishu: 1 },
});
