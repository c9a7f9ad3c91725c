import { platform } from "#client/platform/platform";
import { advancedRow, checkRow } from "#games/shared/options/rows";
import type { OptionTable, Row } from "#games/shared/options/table";

/** How friends can talk at the table. Whoever can't be heard has nothing to choose. */
const voiceBoxes: Row["choices"] = checkRow("", [["close_mic", "语音功能", { on: 0, off: 1 }]]).choices;

/** A game's options with those that only some hosts have. The server asks nobody else for them. */
export function withVoice(table: OptionTable): OptionTable {
  if (!platform().recorder) return table;
  const add = (row: Row) =>
    row === advancedRow ? { ...row, choices: [...row.choices, ...voiceBoxes] } : row;
  return { ...table, rows: table.rows.map(add), usual: { ...table.usual, close_mic: 0 } };
}

/** How the server notes whether a room's players can hear each other: not at all, or by voice messages. */
export const voiceMode = (options: Readonly<Record<string, unknown>>): number =>
  options.close_mic === 0 ? 2 : 1;
