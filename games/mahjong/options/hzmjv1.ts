/*
 * Declares the options of one room type as a table of rows, most of which tie labels to the values
 * of one parameter. Rows depend on one another through conditions over those values: the choice
 * made for `zhua_niao` governs the rows for `niao_fen`, the specials and `ma`, while the seat
 * count governs one of its own choices. `usual` and `reset` give values by key, and `usual` also
 * names keys that no row written out here offers, such as `hong_zhong_lai_zi`.
 */
import { AllGameID } from "#protocol/const";
import { anyDelayRow } from "../../shared/options/auto-play";
import {
  advancedRow,
  amountRow,
  checkRow,
  counted,
  playersRow,
  radioRow,
  roundsRow,
} from "../../shared/options/rows";
import { is, not, optionTable, players } from "../../shared/options/table";

/**
 * Shared by the `niao_fen` row and the specials, so that both hang on the same choice; with
 * `zhua_niao` at 0, 1, 2 or 4 the condition fails for both.
 */
const oneForAll = is("zhua_niao", 3);

/**
 * A change to the seats reaches `zhua_niao`: its value 2 is tied to four players, and the row
 * names 0 as the value to take otherwise. At 0 the condition of the `ma` row fails as well.
 */
export default optionTable({
  name: "HZMJRule",
  games: [AllGameID.HZMJV1],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(4, 3, 2),
    radioRow("红中", "hong_zhong_count", counted("红中", 4, 6, 8)),
    radioRow("胡牌", "can_dian_pao", [
      [2, "无红中可捉炮"],
      [0, "不可捉炮"],
      [1, "可捉炮"],
    ]),
    radioRow("碰牌", "can_peng", [
      [2, "有红中不可碰"],
      [1, "可碰"],
      [0, "不可碰"],
    ]),
    radioRow("抢杠", "can_qiang_gang_hu", [
      [2, "无红中抢杠胡"],
      [1, "可抢杠胡"],
      [0, "不可抢杠胡"],
    ]),
    checkRow("玩法", [
      ["zhuang_xian", "庄闲"],
      ["can_qi_xiao_dui", "可胡七对"],
      ["can_chi", "可吃"],
      ["you_hu_bi_hu", "有胡必胡"],
      ["gang_sui_hu_zou", "杠随胡走"],
      ["huang_zhuang_huang_gang", "荒庄荒杠"],
      ["qiang_gang_quan_bao", "抢杠全包"],
      ["dian_gang_bao_gang", "点杠包杠"],
      ["an_gang_yi_fen", "暗杠1分"],
      ["wu_hong_zhong_liang_fen", "无红中+2分"],
      [
        "wu_hong_zhong_liang_niao",
        "无红中多2鸟",
        { usable: is("zhua_niao", 1), excludes: "wu_hong_zhong_liang_fen" },
      ],
      ["men_qing_yi_fen", "门清+1分"],
      ["bu_ke_chu_hong_zhong", "不可出红中"],
    ]),
    radioRow("飘分", "piao_fen", [
      [1, "每局飘分"],
      [2, "首局飘分"],
      [0, "不飘分"],
      [3, "固定飘1"],
      [4, "固定飘2"],
      [5, "固定飘3"],
    ]),
    radioRow(
      "抓鸟",
      "zhua_niao",
      [
        [1, "159中鸟"],
        [2, "方位鸟", { when: players(4) }],
        [3, "一鸟全中"],
        [4, "摸几奖几"],
        [0, "不抓鸟"],
      ],
      { otherwise: 0 },
    ),
    radioRow("鸟分", "niao_fen", counted("分", 1, 2), { when: oneForAll, keeps: true }),
    checkRow(
      "特殊",
      [
        ["zhong_yi_suan_shi", "中1算10"],
        ["zhong_hong_zhong_suan_shi_er", "中红中算12"],
      ],
      { when: oneForAll, keeps: true },
    ),
    amountRow(
      "抓鸟数",
      { key: "ma", least: 1, most: 6, step: 1, keeps: true },
      { when: not(is("zhua_niao", 0)) },
    ),
    advancedRow,
    anyDelayRow,
  ],
  usual: {
    can_dian_pao: 0,
    can_peng: 1,
    can_qiang_gang_hu: 1,
    can_chi: 1,
    you_hu_bi_hu: 1,
    piao_fen: 0,
    zhua_niao: 0,
    hong_zhong_lai_zi: 1,
    g_qu_zi_pai: 1,
  },
  reset: { ma: 2 },
});
