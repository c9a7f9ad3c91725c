import { beginning, fitted, isChosen, isRowShown, isShown, known } from "./choosing";
import type { Options, OptionTable, Row, Value } from "./table";
import { textOf } from "./telling";

/** Whether a game's server side can play an option with this value. */
export type Plays = (option: string, value: Value) => boolean;

/** How many rounds and players a room has is no rule of the game. */
const NUMBERS = ["total_ju", "count_limit"];

/**
 * What of a room's options can't be played, by its name in the dialog; nothing when the room can be opened. What was
 * left open is as usual.
 */
export function refusedOption(
  table: OptionTable,
  record: Readonly<Record<string, unknown>>,
  plays: Plays,
): string | undefined {
  const given = known(table, record);
  const options = beginning(table, record);
  for (const row of table.rows) {
    if (!isRowShown(row, options) || NUMBERS.includes(row.choices[0]?.key ?? "")) continue;
    const refused = invented(row, given) ?? unplayed(row, options, plays);
    if (refused) return refused;
  }
  return undefined;
}

/** What has a value that no dialog offers. 0 is what untouched dialogs send. */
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

/** The first choice or number of a row that the game can't play. Where there is nothing to choose, it's the game. */
function unplayed(row: Row, options: Options, plays: Plays): string | undefined {
  const seen = row.choices.filter((choice) => isShown(row, choice, options));
  const chosen = seen.filter((choice) => isChosen(choice, options));
  if (row.amount && !plays(row.amount.key, options[row.amount.key]!)) return row.title;
  if (row.kind === "radio" && seen.length < 2) return undefined;
  const refused = chosen.find(
    ({ key, amount }) => !plays(key, options[key]!) || (amount && !plays(amount.key, options[amount.key]!)),
  );
  return refused && textOf(refused, options);
}
