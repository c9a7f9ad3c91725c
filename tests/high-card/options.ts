/*
 * Builds the option table that rooms of the high-card test game are opened with, and adds it to
 * the shared list of option tables.
 */
import { optionTables } from "#games/option-tables";
import { anyDelayRow } from "#games/shared/options/auto-play";
import { advancedRow, checkRow, playersRow, radioRow, roundsRow } from "#games/shared/options/rows";
import { optionTable } from "#games/shared/options/table";
import { TestGameID } from "../family";

export const highCardOptions = optionTable({
  name: "HighCardRule",
  games: [TestGameID.HIGH_CARD],
  rows: [
    roundsRow(1, 2, 4, 8),
    playersRow(4, 2, 3),
    radioRow("大小", "low_wins", [
      [0, "大牌赢"],
      [1, "小牌赢"],
    ]),
    checkRow("玩法", [["double", "双倍"]]),
    advancedRow,
    anyDelayRow,
  ],
});

// Runs on import, so whoever needs the options in that list has to import this module for its
// effect.
optionTables.push(highCardOptions);
