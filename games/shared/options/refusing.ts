import { beginning, fitted, isChosen, isRowShown, known } from "./choosing";
import type { Options, OptionTable, Row } from "./table";
import { textOf } from "./telling";

/** How many rounds and players a room has is no rule of the game. */
const NUMBERS = ["total_ju", "count_limit"];

/**
 * What of a room's options has a value that no dialog offers, by its name there; nothing when the room can be opened.
 * What was left open is as usual.
 */
export function refusedOption(
  table: OptionTable,
  record: Readonly<Record<string, unknown>>,
): string | undefined {
  const given = known(table, record);
  const options = beginning(table, record);
  return table.rows
    .filter((row) => isRowShown(row, options) && !NUMBERS.includes(row.choices[0]?.key ?? ""))
    .map((row) => invented(row, given))
    .find(Boolean);
}

/** 0 is what untouched dialogs send. */
function invented({ kind, title, choices, amount }: Row, given: Options): string | undefined {
  if (kind === "boxes") {
    const box = choices.find(
      (one) => !one.card && !isChosen(one, given) && ![one.off, undefined].includes(given[one.key]),
    );
    return box && textOf(box, given);
  }
  const value = given[(amount ?? choices[0]!).key];
  const fits = amount
    ? fitted(amount, Number(value)) === value
    : choices.some((mark) => isChosen(mark, given));
  return value && !fits ? title : undefined;
}
