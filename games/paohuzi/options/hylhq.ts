/*
 * Declares the option table of HYLHQ, for two to four players. Two of its ticks depend on the
 * value of tun_xi, and the score rows come from eitherScoreRows, which takes one key for
 * beat_score and one for add_score. The values to send pass through the shared restOfTwo.
 */
import { AllGameID } from "#protocol/const";
import { delaysRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { drawRow, eitherScoreRows, restOfTwo } from "../../shared/options/scores";
import { is, optionTable } from "../../shared/options/table";
import { hints, tunRow, xingRow } from "../../shared/zipai/options";

/**
 * The conditions on tun_xi exclude each other: 底分2分 goes with 3 and 放炮双倍 with 1, so the two are
 * never offered together. The keys count_limit and xing_count stand in both usual and reset with
 * different values, so a change to one place doesn't carry over to the other.
 */
export default optionTable({
  name: "HYLHQRule",
  games: [AllGameID.HYLHQ],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(2, 3, 4),
    tunRow,
    checkRow("玩法", [
      ["di_score", "底分2分", { when: is("tun_xi", 3) }],
      ["can_1510", "一五十"],
      ["hongheidian", "红黑点"],
      ["qiangzhihu", "有胡必胡"],
      ["tian_di_hai_hu", "天地海胡"],
      ["bu_ke_ming_zhang", "不可明张", { hint: hints.openCards }],
      ["hu_shi_zhong_pai", "胡示众牌", { hint: hints.shownCard }],
      ["is_rand_dealer", "首局庄家随机"],
      ["dian_pao_fan", "放炮双倍", { when: is("tun_xi", 1) }],
    ]),
    radioRow("自摸翻倍", "zimo_fanbei", [
      [0, "自摸不翻倍"],
      [1, "自摸翻倍"],
    ]),
    xingRow,
    drawRow,
    ...eitherScoreRows("beat_score_index_hylhq", "add_score_index_hylhq"),
    advancedRow,
    delaysRow,
  ],
  usual: {
    total_ju: 8,
    count_limit: 3,
    is_rand_dealer: 1,
    zimo_fanbei: 1,
    xing_count: 1,
    distance_warnning: 0,
    points_beishu: 1,
    fengding_score: 0,
    zimo_tun: 1,
    qi_hu_huxi: 6,
  },
  reset: { count_limit: 2, xing_count: 0 },
  sends: restOfTwo,
  roundsBeside: 8,
});
