import { isChosen, isRead, isRowShown, isShown } from "./choosing";
import type { Amount, Choice, Options, OptionTable, Row } from "./table";

/** What a room's options are called: at the table, and where one of them can't be had. */

export const textOf = ({ text }: Choice, options: Options): string =>
  typeof text === "function" ? text(options) : text;

export const amountText = ({ key, text = String }: Amount, options: Options): string =>
  text(Number(options[key]));

/** A number says too little without the name of its row: 60秒, 100息*底分, 130-160. */
const isNumber = (text: string): boolean => /^[\d-]+([分秒张副码]|[胡息]+)?(\*底分)?$/.test(text);
/** And so may a word: 经典. Rounds say enough: 单局. */
const isBare = (text: string): boolean => (text.length < 3 && !text.endsWith("局")) || isNumber(text);
/** Names of rows that say nothing themselves. */
const EMPTY = ["可选", "必选", "玩法", "选项", "名堂", "特殊", "牌堆"];

function withTitle(title: string, text: string): string {
  if (text === "有") return title;
  if (!isBare(text) || EMPTY.includes(title)) return text;
  if (title === "模式") return text + title;
  // 轮庄 says all that there is to say of 做庄.
  const isNamed = !isNumber(text) && [...text].some((letter) => title.includes(letter));
  return isNamed ? text : title + text;
}

/** Nobody is told what goes without saying: what couldn't be chosen, and that something is not there. */
const isTold = (choice: Choice, options: Options): boolean =>
  !choice.untold && (!!choice.card || !choice.fixed?.(options)) && textOf(choice, options) !== "无";

function rowTexts(row: Row, options: Options): string[] {
  const { title, kind, amount, choices } = row;
  if (amount?.told) return [amount.told(Number(options[amount.key]))];
  if (amount) return options[amount.key] ? [`${title}${amountText(amount, options)}`] : [];
  const shown = choices.filter((choice) => isShown(row, choice, options));
  if (kind === "radio" && shown.length < 2) return [];
  return shown
    .filter((choice) => isChosen(choice, options) && isTold(choice, options))
    .map((choice) => {
      const text = choice.told ?? textOf(choice, options);
      const number = choice.amount && !choice.amount.listed ? amountText(choice.amount, options) : "";
      // 加3囤 says 加囤 already.
      if (number.startsWith(text.charAt(0))) return number;
      return (choice.card ? title + text : withTitle(title, text)) + number;
    });
}

/** Whether a room plays what a choice is called; nothing where no choice is called so. */
export function isPlayed(table: OptionTable, params: Options, name: string): boolean | undefined {
  const named = table.rows
    .flatMap(({ choices }) => choices)
    .filter((choice) => textOf(choice, params) === name);
  return named.length ? named.some((choice) => isChosen(choice, params)) : undefined;
}

/** The rows of a room with nothing but what holds in it, for who can't choose: gold rooms go from round to round. */
export const heldRules = (table: OptionTable, options: Options): OptionTable => ({
  ...table,
  rows: table.rows
    .filter((row) => isRowShown(row, options) && !row.untold && row.choices[0]?.key !== "total_ju")
    .map((row) => ({
      ...row,
      choices: row.choices.filter(
        (choice) => isRead(row, choice, options) && isChosen(choice, options) && !choice.untold,
      ),
    }))
    .filter(({ amount, choices }) => amount || choices.length),
});

/** Rounds and players stand elsewhere. */
const NOT_TOLD = ["total_ju", "count_limit"];

/**
 * How a room is played, in a few words each: first what was chosen among several things, then what was added to the
 * game.
 */
export function rulesTold(table: OptionTable, options: Options): readonly string[] {
  const rows = table.rows.filter(
    (row) => isRowShown(row, options) && !row.untold && !NOT_TOLD.includes(row.choices[0]?.key ?? ""),
  );
  const [choices, extras] = [
    rows.filter(({ kind }) => kind === "radio"),
    rows.filter(({ kind }) => kind !== "radio"),
  ];
  const texts = [...choices, ...extras].flatMap((row) => rowTexts(row, options));
  // 飘1分 says 飘 already.
  return texts.filter((text) => !texts.some((other) => other !== text && other.startsWith(text)));
}
