/*
 * Declares the options of one room type, in which the wildcard choice `haozi` steers much of the
 * rest. Two conditions built from it decide which scoring row applies and which of the checks can
 * be used.
 */
import { AllGameID } from "#protocol/const";
import { anyDelayRow } from "../../shared/options/auto-play";
import { advancedRow, amountRow, checkRow, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { is, not, optionTable } from "../../shared/options/table";

/**
 * The `dahu` row takes this condition and the `ganghaozi` row its opposite, so one of the two
 * applies at a time: `haozi` 0 gives `dahu`, while 1, 2 or 3 gives `ganghaozi`.
 */
const noWild = is("haozi", 0);
/**
 * Shared by the checks that need a wildcard in play. `kousichengwu` has a condition of its own,
 * which fails only for `haozi` 1 and so still holds for 0.
 */
const withWild = { usable: not(noWild) };

export default optionTable({
  name: "SXKDDMJRule",
  games: [AllGameID.SXKDDMJ],
  rows: [
    roundsRow(8, 16, 32),
    playersRow(4, 3, 2),
    radioRow("耗子", "haozi", [
      [0, "无耗子"],
      [1, "单耗子"],
      [2, "风耗子"],
      [3, "双耗子"],
    ]),
    radioRow(
      "大胡",
      "dahu",
      [
        [0, "大胡翻倍"],
        [1, "大胡+10"],
        [2, "大胡+20"],
      ],
      { when: noWild, keeps: true },
    ),
    radioRow("加庄", "jiazhuang", [
      [0, "不加", { untold: true }],
      [1, "加庄5分"],
      [2, "加庄10分"],
    ]),
    radioRow(
      "杠耗子",
      "ganghaozi",
      [
        [0, "杠耗子40"],
        [1, "杠耗子100"],
      ],
      { when: not(noWild), keeps: true },
    ),
    checkRow("玩法", [
      ["diangangbubaogang", "点杠不包杠"],
      ["guogangbukegang", "过杠不可杠"],
      ["gaitingbukegang", "改变听口不可杠"],
      ["baohubaogang", "包胡包杠"],
      ["guohuzhizimo", "过胡只可自摸"],
      ["can_qi_xiao_dui", "不能胡七小对", withWild],
      ["kousichengwu", "扣4成5", { usable: not(is("haozi", 1)) }],
      ["jindiaojiang_yier", "金吊将1和2可胡", withWild],
      ["jindiaojiang_ershi", "金吊将20", withWild],
      ["fengzuizi", "风嘴子", { excludes: "kousichengwu" }],
    ]),
    amountRow("底分", { key: "points_beishu", least: 1, most: 100, step: 1 }),
    advancedRow,
    anyDelayRow,
  ],
});
