/*
 * Declares the option table of HHHGW, which is played in a classic mode or as 四六八番. The mode
 * decides whether 天胡 and 地胡 are asked, and the same condition settles what is sent for them.
 */
import { AllGameID } from "#protocol/const";
import { delaysRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { beatRows, drawRow, restOfTwo } from "../../shared/options/scores";
import { is, optionTable } from "../../shared/options/table";

/**
 * Used by both the 玩法 row and sends, so what is asked and what is forced can't drift apart.
 */
const withMoreHands = is("is_468_fan", 1);

export default optionTable({
  name: "HHHGWRule",
  games: [AllGameID.HHHGW],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(2, 3),
    radioRow("模式", "is_468_fan", [
      [0, "经典模式"],
      [1, "四六八番"],
    ]),
    checkRow(
      "玩法",
      [
        ["have_tian_hu", "天胡"],
        ["have_di_hu", "地胡"],
      ],
      { when: withMoreHands },
    ),
    checkRow("放炮", [
      ["can_dianpao", "可胡放炮"],
      ["dianpao_qiangzhihu", "放炮必胡", { when: is("can_dianpao", 1) }],
    ]),
    ...beatRows("beat_score_index_hhhgw"),
    drawRow,
    advancedRow,
    delaysRow,
  ],
  usual: {
    total_ju: 8,
    count_limit: 3,
    have_tian_hu: 1,
    have_di_hu: 1,
    distance_warnning: 0,
    points_beishu: 1,
    fengding_score: 0,
    beatsocre2: 0,
    zimo_tun: 1,
    zimo_fan: 0,
    qi_hu_huxi: 15,
    tun_xi: 3,
  },
  // The order matters: the forced values come last and win over the ticks. Unticking 天胡 in 四六八番
  // and then going back to 经典模式 still sends 1. In 四六八番 the spread of false adds nothing, and the
  // ticks stand.
  sends: (options) => ({
    ...restOfTwo(options),
    // The classic way counts both without asking.
    ...(!withMoreHands(options) && { have_tian_hu: 1, have_di_hu: 1 }),
  }),
  roundsBeside: 8,
});
