import { platform } from "#client/platform/platform";
import { advancedRow, checkRow } from "#games/shared/options/rows";
import type { OptionTable, Row } from "#games/shared/options/table";

/** How friends can talk at the table: all the time, or by messages. Whoever can't be heard has nothing to choose. */
const voiceBoxes: Row["choices"] = checkRow("", [
  ["voip_chat", "实时语音", { excludes: "close_mic", isNew: true }],
  ["close_mic", "语音功能", { on: 0, off: 1, excludes: "voip_chat" }],
]).choices;

/** A game's options with those that only some hosts have. The server asks nobody else for them. */
export function withVoice(table: OptionTable): OptionTable {
  if (!platform().recorder) return table;
  const add = (row: Row) =>
    row === advancedRow ? { ...row, choices: [...row.choices, ...voiceBoxes] } : row;
  return { ...table, rows: table.rows.map(add), usual: { ...table.usual, close_mic: 0 } };
}

/** How the server notes whether a room's players can hear each other: not at all, by messages, or all the time. */
export const voiceMode = ({ voip_chat, close_mic }: Readonly<Record<string, unknown>>): number =>
  voip_chat === 1 ? 3 : close_mic === 0 ? 2 : 1;
