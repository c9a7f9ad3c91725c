/*
 * Declares the option table of YYWHZ. Most of it is ticks for 名堂 and 玩法, joined by a cap and the
 * least 胡 to win with, whose choices counted builds from plain numbers. The values to send pass
 * through the shared restOfTwo.
 */
import { AllGameID } from "#protocol/const";
import { delaysRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, counted, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { beatRows, drawRow, restOfTwo } from "../../shared/options/scores";
import { optionTable, players } from "../../shared/options/table";

/**
 * 不可吃 is tied to a table of two, the only tick here with a condition. The cap is a number of 胡
 * before 底分 is multiplied in, so 200 stands for 200 times 底分 and not for 200 points.
 */
export default optionTable({
  name: "YYWHZRule",
  games: [AllGameID.YYWHZ],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(2, 3),
    checkRow("名堂", [
      ["has_quan_ming_tang", "全名堂"],
      ["has_da_xiao_zi_hu", "大小字牌"],
      ["has_tian_hu_bao_ting", "天胡报听"],
      ["is_no_chi_out_card", "不可吃", { when: players(2) }],
      ["is_nei_yuan_hide", "内元不可见"],
      ["has_hua_hu_zi", "花胡子"],
      ["is_xian_jia_bao_ting_8fan", "闲家起手报听8番"],
      ["is_hu_add_1xi", "胡牌1息"],
      ["is_over_peng_no_peng", "过碰限制"],
      ["is_bao_ting_2fan", "报听*2"],
      ["is_hai_di_hu_4fan", "海底*4"],
    ]),
    radioRow("封顶", "max_points", counted("胡*底分", 100, 200, 300, 400)),
    radioRow("胡息", "min_hu_xi", counted("胡起胡", 6, 7)),
    checkRow("玩法", [
      ["is_over_wei_no_wei", "过歪不可再歪"],
      ["is_tian_hu_no_wei", "天胡不单歪"],
      ["is_rand_dealer", "首局随机庄"],
    ]),
    ...beatRows("beat_score_index_yywhz"),
    drawRow,
    advancedRow,
    delaysRow,
  ],
  usual: {
    total_ju: 8,
    count_limit: 3,
    distance_warnning: 0,
    points_beishu: 1,
    zimo_tun: 1,
    zimo_fan: 0,
    tun_xi: 1,
    show_wei: 1,
  },
  reset: { choupai_count: 0 },
  sends: restOfTwo,
  roundsBeside: 8,
});
