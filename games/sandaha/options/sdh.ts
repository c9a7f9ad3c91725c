/*
 * Declares the room options of a four-player game, and derives one further parameter from a
 * checkbox when the choices are sent.
 */
import { AllGameID } from "#protocol/const";
import { lateRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { optionTable } from "../../shared/options/table";

/**
 * MaxScore is where the descending bids begin: 60 gives 60, 55 and so on down to 5. `sends` turns
 * the checkbox into a number, so true gives qi_pai_bu_ke_jiao 1, which makes passes final, and
 * false gives 0.
 */
export default optionTable({
  name: "SDHRule",
  games: [AllGameID.SDH],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(4),
    radioRow("叫分", "MaxScore", [
      [80, "80起叫"],
      [70, "70起叫"],
      [60, "60起叫"],
    ]),
    radioRow("玩法", "Iswuzhu", [
      [1, "打无主"],
      [0, "不打无主"],
    ]),
    radioRow("小光", "xiao_guang_score", [
      [25, "25分小光"],
      [30, "30分小光"],
    ]),
    checkRow("选项", [
      ["no_shuffle_mode", "不洗牌"],
      ["less_6", "去6"],
      ["DaXiaoWang", "去大小王"],
      ["DanjinShuangchu", "双进单出"],
      ["kandipai", "查看底牌"],
      ["bao_fu_liu_shou", "报副留守"],
      ["jiao_fen_jia_pai", "叫分加拍", { on: true }],
      ["wu_ji_dong_qing_guang", "无机动清光"],
      ["liu_ji_dong_bi_cai", "六机动必踩"],
      ["auto_out_card_on_out_failed", "甩牌失败自动出牌"],
    ]),
    advancedRow,
    lateRow,
  ],
  usual: {
    Iswuzhu: 0,
    xiao_guang_score: 30,
    jiao_fen_jia_pai: true,
    auto_out_card_on_out_failed: 1,
    points_beishu: 1,
    distance_warnning: 0,
    baoFuLiuShou: 0,
  },
  // The two go together.
  sends: ({ jiao_fen_jia_pai }) => ({ qi_pai_bu_ke_jiao: Number(jiao_fen_jia_pai) }),
});
