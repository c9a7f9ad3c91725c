/*
 * Declares the options of one room type, where a check and a radio row depend on each other across
 * the table: two wildcard choices need `daifeng`, which is set further down among the checks.
 */
import { AllGameID } from "#protocol/const";
import { anyDelayRow } from "../../shared/options/auto-play";
import { advancedRow, amountRow, checkRow, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { is, optionTable } from "../../shared/options/table";

/**
 * When `daifeng` goes off, `haozi` 1 and 2 lose their condition and the row's `otherwise` turns
 * them into 3, no wildcard; a `haozi` of 0 stays 0.
 */
const withWinds = is("daifeng", 1);

export default optionTable({
  name: "SXTDHMJRule",
  games: [AllGameID.SXTDHMJ],
  rows: [
    roundsRow(8, 12, 16),
    playersRow(4, 3, 2),
    radioRow(
      "耗子",
      "haozi",
      [
        [0, "随机耗子"],
        [1, "风耗子", { when: withWinds }],
        [2, "红中耗子", { when: withWinds }],
        [3, "无耗子"],
      ],
      { otherwise: ({ haozi }) => (haozi ? 3 : 0) },
    ),
    checkRow("玩法", [
      ["baoting", "报听"],
      ["daifeng", "带风"],
      ["zhikezimo", "只可胡自摸"],
      ["gaitingbukegang", "改变听口不可杠", { usable: is("baoting", 1) }],
      ["queyimen", "缺一门"],
      ["yipaoduoxiang", "一炮多响", { excludes: "zhikezimo" }],
      ["guogangbukegang", "过杠不可杠"],
      ["guohuzhizimo", "过胡只自摸"],
    ]),
    amountRow("底分", { key: "points_beishu", least: 0.1, most: 10, step: 1, decimals: 1, usual: 1 }),
    advancedRow,
    anyDelayRow,
  ],
});
