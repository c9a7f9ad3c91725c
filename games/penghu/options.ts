/*
 * Describes the options of a Penghu room as one table of rows, shared by three game ids.
 * Conditions on earlier choices decide when the dependent rows and choices apply. The room's
 * parameter type is derived from this table, and penghuRoom turns the chosen numbers into the
 * terms of play, so a changed key or number has to be changed there too.
 */
import { AllGameID } from "#protocol/const";
import { anyDelayRow } from "../shared/options/auto-play";
import { advancedRow, checkRow, counted, playersRow, radioRow, roundsRow } from "../shared/options/rows";
import { all, is, not, optionTable, players } from "../shared/options/table";

const withBirds = is("daniao", 1);
/**
 * The two ways of betting with fixed points. penghuRoom keeps the same pair in AROUND and ignores
 * `weiniao` for other values.
 */
const around = is("daniao_type", 1, 3);

/**
 * Several numbers are positions in lists of penghuRoom: `zhong_zhuang` in STREAKS, `daniao_type`
 * in BIRDS and `liu_di` in LEFT_OUT. Choice 1 of `liu_di`, for example, leaves out 14 cards.
 * Reordering the choices would change what they mean.
 */
export default optionTable({
  name: "PHZRule",
  games: [AllGameID.PHZ, AllGameID.PENGHU_NEW, AllGameID.PENGHU_NEW_EX],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(4, 3, 2),
    radioRow("发牌", "fa_pai", [
      [1, "一张"],
      [2, "两张", { isNew: true }],
    ]),
    radioRow("中庄机制", "zhong_zhuang", [
      [0, "连中"],
      [1, "中庄x2"],
      [2, "四首相乘"],
      [3, "八首相乘"],
      [4, "不中庄"],
      [5, "新中庄x2", { tip: "碰四清10分，偎四清12分" }],
    ]),
    // Servers know this option with a blank at its end.
    radioRow(
      "中庄X2",
      "zhong_zhuang_ex ",
      [
        [0, "无"],
        [1, "庄炮"],
      ],
      { when: is("zhong_zhuang", 1), keeps: true },
    ),
    radioRow("强制胡牌", "qiangzhihu", [[1, "强制"]]),
    radioRow("七对", "qidui_can", [
      [1, "七对不带坎"],
      [0, "七对带坎"],
    ]),
    checkRow("可选", [
      ["hupaitishi", "胡牌提示"],
      ["wu_dui", "无对", { tip: "起手无对时，胡牌分数加6分" }],
      ["daniao", "打鸟"],
    ]),
    radioRow("必选", "playSpeed", [
      [0, "标准", { untold: true }],
      [1, "快速"],
    ]),
    radioRow(
      "留底",
      "liu_di",
      ["51张", "37张", "23张"].map((text, i) => [i, text] as const),
      {
        when: players(2),
      },
    ),
    radioRow(
      "打鸟玩法",
      "daniao_type",
      [
        [0, "有庄有鸟"],
        [1, "围鸟加鸟"],
        [2, "自由压鸟"],
        [3, "围鸟"],
      ],
      { when: withBirds, keeps: true },
    ),
    radioRow(
      "围鸟",
      "weiniao",
      counted("分", 3, 6, 8, 16).map(
        ([points, text]) => [points, text, points > 6 ? { when: not(is("daniao_type", 3)) } : {}] as const,
      ),
      { when: all(withBirds, around), keeps: true },
    ),
    advancedRow,
    anyDelayRow,
  ],
  usual: { qidui_can: 0, hupaitishi: 1, distance_warnning: 0, points_beishu: 1 },
});
