import type { Amount, Choice, Options, OptionTable, Row, Value } from "./table";

/** What a player sees of a table's options and does with them. Nothing here changes: every choice makes new options. */

const ENDLESS = 9999;

export const isRowShown = ({ when }: Row, options: Options): boolean => when?.(options) ?? true;

const isThere = ({ when }: Choice, options: Options): boolean => when?.(options) ?? true;

/** Whether the choice can be seen. */
export const isShown = (row: Row, choice: Choice, options: Options): boolean =>
  isRowShown(row, options) && isThere(choice, options);

/** Whether it can be read in a room that was created: besides what could be chosen, what was given. */
export const isRead = (row: Row, choice: Choice, options: Options): boolean =>
  isRowShown(row, options) && (isThere(choice, options) || !!choice.given?.(options));

/** Whether it's chosen. A box that stands for a card holds the card. What travels as true is 1 for the server. */
export const isChosen = ({ key, on, card }: Choice, options: Options): boolean =>
  card ? !!options[key] : Number(options[key]) === Number(on);

/** Whether the player can change it. */
export const isOpen = ({ usable, fixed }: Choice, options: Options): boolean =>
  (usable?.(options) ?? true) && !fixed?.(options);

/** All numbers of a table, whether they stand alone or beside a choice. */
export const amountsOf = (table: OptionTable): readonly Amount[] =>
  table.rows.flatMap((row) => [row, ...row.choices]).flatMap(({ amount }) => amount ?? []);

/** A number as the amount allows it. */
export function fitted(
  { least, most, decimals = 0, endless, usual = least }: Amount,
  number: number,
): number {
  if (endless && number > most) return ENDLESS;
  if (!Number.isFinite(number)) return usual;
  return Number(Math.min(most, Math.max(least, number)).toFixed(decimals));
}

/**
 * The options as they can be played: each radio row that is seen has a mark, boxes that exclude each other are not both
 * ticked, and numbers are within their bounds. Of two such boxes, the one that was `touched` last stays.
 */
export function settled(table: OptionTable, options: Options, touched = ""): Options {
  const found: Record<string, Value> = { ...options };
  for (const amount of amountsOf(table)) {
    const { key, least, usual = least } = amount;
    // 0 stands for a number that nobody has set.
    found[key] = least > 0 && !found[key] ? usual : fitted(amount, Number(found[key] ?? usual));
  }
  for (const row of table.rows) {
    if (row.kind === "radio") settleMarks(row, found);
    else for (const box of row.choices) settleBox(table, box, found, touched);
  }
  return found;
}

function settleMarks(row: Row, options: Record<string, Value>): void {
  const marks = row.choices.filter((mark) => isShown(row, mark, options));
  if (!marks.length || marks.some((mark) => isChosen(mark, options))) return;
  const { otherwise } = row;
  const wanted = typeof otherwise === "function" ? otherwise(options) : otherwise;
  const { key, on } = marks.find((mark) => mark.on === wanted) ?? marks[0]!;
  options[key] = on;
}

function settleBox(table: OptionTable, box: Choice, options: Record<string, Value>, touched: string): void {
  const { key, on, off = 0, card, fixed, usable, excludes } = box;
  if (!isChosen(box, options)) options[key] = off;
  if (fixed?.(options) && !isChosen(box, options)) options[key] = card?.(options) ?? on;
  if (usable && !usable(options)) options[key] = off;
  const other = table.rows.flatMap(({ choices }) => choices).find((one) => one.key === excludes);
  if (!other || !isChosen(box, options) || !isChosen(other, options)) return;
  const loser = touched === other.key ? box : other;
  options[loser.key] = loser.off ?? 0;
}

/** The options that a player finds: those of the last time, as far as the table still knows them, or the usual ones. */
export const beginning = (table: OptionTable, saved: Readonly<Record<string, unknown>> = {}): Options =>
  settled(table, { ...table.usual, ...known(table, saved) });

/** What the reset button leads back to. */
export const afterReset = (table: OptionTable): Options => settled(table, { ...table.usual, ...table.reset });

/** The names of all options of a table. */
export const keysOf = (table: OptionTable): ReadonlySet<string> =>
  new Set([
    ...table.rows.flatMap(({ choices }) => choices.map(({ key }) => key)),
    ...amountsOf(table).map(({ key }) => key),
    ...Object.keys(table.usual ?? {}),
  ]);

/** The options among the fields of a record that comes from elsewhere. Some write numbers as texts. */
export function known(table: OptionTable, record: Readonly<Record<string, unknown>>): Options {
  const found: Record<string, Value> = {};
  for (const key of keysOf(table)) {
    const value = record[key];
    if (typeof value === "boolean") found[key] = value;
    else if (typeof value === "number" || (typeof value === "string" && value.trim() !== ""))
      if (Number.isFinite(Number(value))) found[key] = Number(value);
  }
  return found;
}

/** The player has pressed a choice: a mark is set, a box is ticked or cleared. */
export function pressed(table: OptionTable, options: Options, choice: Choice): Options {
  const { key, on, off, card } = choice;
  if (!isOpen(choice, options)) return options;
  const clears = off !== undefined && isChosen(choice, options);
  return settled(table, { ...options, [key]: clears ? off : (card?.(options) ?? on) }, key);
}

/** The player has chosen another card for a box. */
export const exchanged = (table: OptionTable, options: Options, { key }: Choice, card: number): Options =>
  settled(table, { ...options, [key]: card }, key);

/** The player has set a number. */
export const changed = (table: OptionTable, options: Options, amount: Amount, number: number): Options =>
  settled(table, { ...options, [amount.key]: fitted(amount, number) }, amount.key);

/** One step up (1) or down (-1). From no limit it leads back to the most. */
export function stepped(table: OptionTable, options: Options, amount: Amount, direction: 1 | -1): Options {
  const number = Number(options[amount.key]);
  const { most, step } = amount;
  const next = number > most ? most + Math.max(0, direction) : number + direction * step;
  return changed(table, options, amount, next);
}
