/*
 * Builds the table of settings for a room of this game: each row ties a key to its choices, and
 * `when` makes some rows depend on another setting. The three boxes for marked cards also depend
 * on each other, since each reads what the others hold to pick its own card and to tell whether it
 * is fixed. Default values and fields sent beside the rows close the table.
 */
import { AllGameID } from "#protocol/const";
import { delaysRow } from "../shared/options/auto-play";
import { advancedRow, amountRow, checkRow, counted, playersRow, radioRow } from "../shared/options/rows";
import { is, not, type Options, optionTable, players } from "../shared/options/table";
import { cardWords } from "../shared/poker/cards";

const MARKED = ["is_mapai1", "is_mapai2", "is_mapai3"] as const;
type Marked = (typeof MARKED)[number];
const withMarked = is("is_mapai", 1);

/** Cards that a box offers when it's ticked: its own first one, if no other box has it. */
const FIRST = { is_mapai1: 0x01, is_mapai2: 0x14, is_mapai3: 0x28 } as const satisfies Record<Marked, number>;
/**
 * While the box itself is empty, the other two hold at most two of the three first cards, so a
 * free one is found. If box 2 holds 0x01 and box 3 nothing, box 1 gets 0x14.
 */
const free = (key: Marked) => (options: Options) =>
  [FIRST[key], ...Object.values(FIRST)].find((card) => MARKED.every((one) => options[one] !== card))!;

/** A box with a card. One card at least stays marked. */
const markedBox = (key: Marked, tip?: string) => {
  const others = MARKED.filter((other) => other !== key);
  // Also true when no box is ticked at all; `fixed` then picks out the first box alone.
  const isLast = (options: Options) => others.every((other) => !options[other]);
  const fixed = (options: Options) => isLast(options) && (key === MARKED[0] || !!options[key]);
  // An empty box shows the card it would get if ticked now, so its label can change when another
  // box does.
  const text = (options: Options) => cardWords(Number(options[key]) || free(key)(options));
  return [key, text, { card: free(key), fixed, ...(tip && { tip }) }] as const;
};

export default optionTable({
  name: "SSSRule",
  games: [AllGameID.SSS],
  rows: [
    radioRow(
      "模式",
      "game_model",
      [
        [1, "局数模式"],
        [2, "时长模式", { tip: "点击开始后倒计时。时间到了，打完这一局就结算并解散房间。" }],
      ],
      { untold: true },
    ),
    radioRow("局数", "total_ju", counted("局", 5, 10, 20, 30), { when: is("game_model", 1) }),
    radioRow("时间", "total_time", counted("分钟", 5, 10, 15, 20), { when: is("game_model", 2) }),
    playersRow(2, 3, 4, 5, 6),
    radioRow("理牌", "lipai_time", counted("秒", 30, 60, 120)),
    amountRow("奖池分", { key: "reward_score", least: 0, most: 1000, step: 1 }),
    amountRow(
      "MVP",
      {
        key: "mvp_count",
        least: 1,
        most: 9,
        step: 1,
        usual: 9,
        // Three rounds read as 先赢3局得奖池分.
        told: (rounds) => `先赢${rounds}局得奖池分`,
      },
      { when: not(is("reward_score", 0)) },
    ),
    checkRow("玩法", [
      ["is_mapai", "码牌", { tip: "选定的牌在谁手里，谁和别人比牌的输赢就翻倍。", untold: true }],
      ["is_a5small", "A-5最小", { tip: "勾选后，A2345 是最小的顺子和同花顺；不勾选时是第二大的。" }],
      ["is_shoudong", "只允许手动理牌"],
      ["is_join", "中途加入"],
    ]),
    checkRow(
      "码牌",
      [
        markedBox("is_mapai1"),
        markedBox("is_mapai2"),
        markedBox("is_mapai3", "可以选一张、两张或三张不同的牌。"),
      ],
      { when: withMarked },
    ),
    radioRow(
      "码牌倍数",
      "mapai_count",
      [
        [1, "固定2倍", { untold: true }],
        [
          2,
          "每张+2倍",
          { tip: "固定2倍：有几张码牌都是2倍。每张+2倍：两家手里的码牌加起来，一张2倍，两张4倍，三张6倍。" },
        ],
      ],
      { when: withMarked },
    ),
    advancedRow,
    delaysRow,
  ],
  usual: {
    count_limit: 4,
    total_ju: 10,
    is_join: 1,
    hua_hu: 1,
    youPaiBiDa: 0,
    distance_warnning: 0,
    wanfa_model: 0,
  },
  reset: { is_shoudong: 1 },
  // Other games with these cards ask for them.
  sends: (options) => ({
    tong_bu_ke_dai: 1,
    zha_bu_ke_dai: 1,
    ...(!players(2)(options) && { jie_suan_reward: 0 }),
  }),
  roundsBeside: 0,
});
