import { isChosen, isRowShown, isShown } from "./choosing";
import type { Amount, Choice, Options, OptionTable, Row } from "./table";

/** What a room's options are called: at the table, and where one of them can't be had. */

export const textOf = ({ text }: Choice, options: Options): string =>
  typeof text === "function" ? text(options) : text;

export const amountText = ({ key, text = String }: Amount, options: Options): string =>
  text(Number(options[key]));

/** A word or a number that says too little without the name of its row: 60秒, 经典. Rounds say enough: 单局. */
const isBare = (text: string): boolean => /^(..?|\d+[分秒])$/.test(text) && !text.endsWith("局");
/** Names of rows that say nothing themselves. */
const EMPTY = ["可选", "必选", "玩法"];

function withTitle(title: string, text: string, isNameless: boolean): string {
  if (title.includes(text)) return title;
  if (EMPTY.includes(title)) return text;
  return isNameless && !text.includes(title) ? title + text : text;
}

function rowTexts(row: Row, options: Options): string[] {
  const { title, amount, choices } = row;
  if (amount) return options[amount.key] ? [`${title}${amountText(amount, options)}`] : [];
  return choices
    .filter((choice) => !choice.untold && isShown(row, choice, options) && isChosen(choice, options))
    .map((choice) => {
      const text = textOf(choice, options);
      const number = choice.amount && !choice.amount.listed ? amountText(choice.amount, options) : "";
      return withTitle(title, text, isBare(text) || !!choice.card) + number;
    });
}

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
  return [...choices, ...extras].flatMap((row) => rowTexts(row, options));
}
