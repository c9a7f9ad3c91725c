/*
 * Declares the options of a DZD room as a table: rows that the player picks from, and values under
 * `usual`. Some choices depend on others through `when`, so a change to one row can affect what
 * another offers.
 */
import { AllGameID } from "#protocol/const";
import { noDelayRow } from "../shared/options/auto-play";
import { advancedRow, checkRow, counted, playersRow, radioRow, roundsRow } from "../shared/options/rows";
import { all, is, optionTable, players } from "../shared/options/table";

/**
 * Three packs are offered to four players only, and suanFen8Zha needs both four players and
 * jiFuPai 3. The 4 for jiFuPai stands twice, as the row's `otherwise` and in `usual`; keep the two
 * in step.
 */
export default optionTable({
  name: "DZDRule",
  games: [AllGameID.DZD],
  rows: [
    roundsRow(4, 6, 8, 10),
    playersRow(4, 6),
    radioRow(
      "牌库",
      "jiFuPai",
      [
        [3, "3副牌", { when: players(4), isNew: true, tip: "同一方为一二游时，奖罚分翻倍" }],
        ...counted("副牌", 4, 6, 8),
      ],
      { otherwise: 4 },
    ),
    checkRow("", [
      ["keepA", "保留A"],
      ["keep2", "保留2"],
      ["keep3", "保留3"],
      ["keep4", "保留4"],
    ]),
    radioRow("队友", "xuJuYanXuDuiYou", [
      [1, "续局延续队友"],
      [0, "每小局选队友"],
    ]),
    checkRow("", [["mingXuanDuiYou", "明选队友"]]),
    radioRow("接风", "duiYouJieFeng", [
      [0, "下家接风"],
      [1, "队友接风"],
    ]),
    checkRow("玩法", [
      ["canLianDuiSanLian", "可连对，三连"],
      ["keJianDuiYouPai", "出完可见队友牌"],
    ]),
    checkRow("", [
      ["showOtherCardNumber", "显示剩余牌"],
      ["suanFen8Zha", "8炸及以上奖分", { when: all(players(4), is("jiFuPai", 3)), isNew: true }],
    ]),
    advancedRow,
    noDelayRow,
  ],
  usual: {
    jiFuPai: 4,
    // Servers know the kept ranks under both spellings.
    Keep2: 0,
    Keep3: 0,
    Keep4: 0,
    poker_count: 1,
    game_mode: 2,
    zhuang: 1,
    distance_warnning: 0,
  },
});
