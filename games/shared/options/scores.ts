import { radioRow } from "./rows";
import { type Amount, all, is, type Options, players, type Row, type Test } from "./table";

/** What two players may agree on: low scores count more, and some cards stay out. */

const BEAT_TIP = `例如选择小于10分、翻2倍：结算分数低于10分时，先翻2倍再结算。
选择不限制时，所有结算分数都会翻倍，请谨慎选择。`;
const ADD_TIP = `例如选择小于5分、加5分：结算分数低于5分时，先加5分再结算。
选择不限制时，所有结算分数都会加分，请谨慎选择。`;

/** The scores that are low. */
const below = <Key extends string>(key: Key, least: number, most: number, usual: number): Amount<Key> => ({
  key,
  least,
  most,
  usual,
  step: least,
  endless: true,
  text: (points) => (points > most ? "不限制" : `小于${points}分`),
});

interface Agreement {
  /** The threshold that stands there first. */
  usual?: number;
  /** When two players can agree on it. */
  when?: Test;
}

/** 翻倍: low scores are multiplied. `key` is the game's own name for it. */
export const beatRows = <Key extends string>(
  key: Key,
  { usual = 10, when = () => true }: Agreement = {},
): readonly Row<Key | "beat_score" | "beat_count">[] => {
  const marks = [
    [0, "不翻倍", { tip: BEAT_TIP, untold: true }],
    [1, "翻倍", { amount: below("beat_score", 10, 100, usual) }],
  ] as const;
  const times = [2, 3, 4].map((count) => [count, `翻${count}倍`] as const);
  return [
    radioRow("翻倍", key, marks, { when: all(players(2), when), keeps: true }),
    radioRow("", "beat_count", times, { when: all(players(2), when, is(key, 1)), keeps: true }),
  ];
};

/** 加分: low scores get points on top. */
const addRows = <Key extends string>(
  key: Key,
  when: Test,
): readonly Row<Key | "add_score" | "add_count">[] => {
  const marks = [
    [0, "不加分", { tip: ADD_TIP, untold: true }],
    [1, "加分", { amount: below("add_score", 5, 50, 5) }],
  ] as const;
  const points = [5, 10, 15].map((count) => [count, `加${count}分`] as const);
  return [
    radioRow("加分", key, marks, { when: all(players(2), when), keeps: true }),
    radioRow("", "add_count", points, { when: all(players(2), when, is(key, 1)), keeps: true }),
  ];
};

/** 翻倍 or 加分: whoever has chosen one is not asked for the other. */
export const eitherScoreRows = <Beat extends string, Add extends string>(beat: Beat, add: Add) => [
  ...beatRows(beat, { when: (options) => is(beat, 1)(options) || is(add, 0)(options) }),
  ...addRows(add, is(beat, 0)),
];

/** 抽牌: that many cards stay out. */
export const drawRow = radioRow(
  "抽牌",
  "choupai_count",
  [
    [20, "随机抽20张"],
    [10, "随机抽10张"],
    [0, "不抽", { untold: true }],
  ],
  { when: players(2) },
);

/** Zipai for more than two players say that no cards are left over. */
export const restOfTwo = (options: Options): { liu_di?: number } =>
  players(2)(options) ? {} : { liu_di: 0 };
