/*
 * Declares the room options of a four-player game whose bids rise, including how often players may
 * bid and how 筷子 are settled.
 */
import { AllGameID } from "#protocol/const";
import { anyDelayRow } from "../../shared/options/auto-play";
import { advancedRow, amountRow, checkRow, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { optionTable } from "../../shared/options/table";

/**
 * fu_pai_kou_di and tan72 are inverted: on is 0 and off is 1. With tan72 at 1, equal 7s or 2s may
 * stand in one tractor, which the ticked box forbids. A jiao_fen of 1 asks nobody again who has
 * already bid.
 */
export default optionTable({
  name: "EQGRule",
  games: [AllGameID.ZZEQG],
  rows: [
    roundsRow(4, 8, 12),
    playersRow(4),
    radioRow("叫分", "jiao_fen", [
      [1, "每人只能叫一次"],
      [0, "不限叫分次数"],
    ]),
    radioRow("不叫分", "MinScore", [
      [170, "第一人叫170分"],
      [150, "第一人叫150分"],
    ]),
    radioRow("续局首叫", "xu_ju_shou_jiao", [
      [0, "赢家首叫"],
      [1, "轮流首叫"],
    ]),
    radioRow("筷子结算", "kuai_zi_jie_suan", [
      [0, "每四局结算"],
      [1, "每小局结算"],
    ]),
    amountRow("筷子分", { key: "kuai_zi_fen", least: 0, most: 100, step: 1 }),
    checkRow("玩法", [
      ["wu_si_se", "五色四色"],
      ["random_seat", "首次随机调整座位"],
      ["fu_pai_kou_di", "副牌不扣底", { on: 0, off: 1 }],
      ["tan72", "坦克不可正副7正副2", { on: 0, off: 1 }],
      ["pai_ju_fen_chu_10", "牌局分除10"],
      ["bu_ke_ban_he", "不可拌禾"],
      ["auto_out_card_on_out_failed", "甩牌失败自动出牌", { isNew: true }],
    ]),
    advancedRow,
    anyDelayRow,
  ],
  usual: { auto_out_card_on_out_failed: 1, sub_type: 1 },
});
