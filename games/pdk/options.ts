/*
 * Describes the choices for a room of this family: the rows a player sees, the values it starts
 * from, and the extra fields its request carries. Rows write under the same keys that `usual` and
 * `beside` read, so renaming a key affects all three.
 */
import { AllGameID } from "#protocol/const";
import { lateRow } from "../shared/options/auto-play";
import { advancedRow, checkRow, playersRow, radioRow, roundsRow } from "../shared/options/rows";
import { is, optionTable, players } from "../shared/options/table";

/**
 * Some choices depend on others: who leads first depends on the number of players, and `aaa` needs
 * sixteen cards each, since the fifteen-card deck keeps only 4 − 1 − 2 = 1 ace.
 */
export default optionTable({
  name: "PDKRule",
  // The others are for gold: they have the usual options.
  games: [AllGameID.PDK, AllGameID.PDK_15Z, AllGameID.PDK_DOUBLE, AllGameID.PDK_DOUBLE_15Z, AllGameID.PDK_WZ],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(3, 2),
    radioRow("牌数", "poke_type", [
      [1, "十六张"],
      [2, "十五张"],
    ]),
    radioRow("玩法", "guan_mode", [
      [1, "必须管"],
      [0, "可不要"],
    ]),
    radioRow(
      "首局",
      "first_rule",
      [
        [0, "黑桃三必出", { when: players(3) }],
        [1, "黑桃三先出", { when: players(3) }],
        [2, "庄先出"],
        [3, "随机庄先出", { when: players(2) }],
      ],
      { otherwise: 2 },
    ),
    radioRow("做庄", "host_type", [
      [1, "赢家为庄"],
      [3, "轮庄"],
    ]),
    checkRow("带牌", [
      ["san_yi", "三带一"],
      ["si_san", "可四带三"],
    ]),
    checkRow("选项", [
      ["left_show", "牌数显示"],
      ["zha_chai", "炸弹可拆"],
      ["aaa", "三A为炸弹", { when: is("poke_type", 1) }],
    ]),
    advancedRow,
    lateRow,
  ],
  usual: {
    count_limit: 2,
    guan_mode: 0,
    first_rule: 0,
    zha_chai: 1,
    points_beishu: 0,
    plan_dui: 0,
    houzi: 42,
    quick: 0,
    sub_type: 1,
  },
  // The request of this family repeats some options beside the others.
  beside: ({ count_limit, left_show, poke_type, host_type, zha_chai }) => ({
    people_num: count_limit,
    left_show,
    poke_type,
    host_type,
    zha_chai,
    has_houzi: 0,
    chu_san: 0,
    qiang_guan: 0,
  }),
});
