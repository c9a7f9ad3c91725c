import { amountsOf, beginning, isChosen, isRowShown, isShown } from "./choosing";
import type { Amount, Choice, Options, OptionTable, Row, Value } from "./table";

/** What travels from the dialog to the server, and how both sides read it. */

/** All numbers that the player can see now. */
const seenAmounts = (table: OptionTable, options: Options): readonly Amount[] =>
  table.rows
    .filter((row) => isRowShown(row, options))
    .flatMap((row) => [
      row,
      ...row.choices.filter((choice) => isShown(row, choice, options) && isChosen(choice, options)),
    ])
    .flatMap(({ amount }) => amount ?? []);

/** The params of a room with these options. What the player can't see counts as not chosen, unless it is given. */
export function sentParams(table: OptionTable, options: Options): Options {
  const params: Record<string, Value> = { ...options };
  const seen = new Set(table.rows.flatMap((row) => seenChoices(row, options).map(({ key }) => key)));
  for (const { choices, keeps } of table.rows)
    for (const { key, off = 0 } of choices) if (!keeps && !seen.has(key)) params[key] = off;
  for (const { key, on, given } of table.rows.flatMap(({ choices }) => choices))
    if (given?.(params)) params[key] = on;
  const amounts = seenAmounts(table, options);
  for (const amount of amountsOf(table))
    if (!amount.keeps && !amounts.includes(amount)) params[amount.key] = 0;
  for (const { sends } of [...table.rows, table]) Object.assign(params, sends?.(params));
  return params;
}

const seenChoices = (row: Row, options: Options): readonly Choice[] =>
  row.choices.filter((choice) => isShown(row, choice, options));

/** The fields of the create request that come from the options; the params travel as JSON text. */
export function sentFields(table: OptionTable, options: Options) {
  const params = sentParams(table, options);
  const { total_ju = 0, ...others } = params;
  const inside = table.roundsBeside !== undefined;
  return {
    ...table.beside?.(params),
    total_ju: table.roundsBeside ?? total_ju,
    params: JSON.stringify(inside ? params : others),
  };
}

/** The options of a room that somebody has created, whole: what was left open is as usual. */
export const roomOptions = <Key extends string>(
  table: OptionTable<Key>,
  record: Readonly<Record<string, unknown>>,
): Readonly<Record<Key, number>> => {
  const params = sentParams(table, beginning(table, record));
  return Object.fromEntries(Object.entries(params).map(([key, value]) => [key, Number(value)])) as Record<
    Key,
    number
  >;
};
