import type { AllGameID } from "#protocol/const";
import type { OptionTable } from "./shared/options/table";

/**
 * What can be chosen for the private rooms of all games. Each game has its own in `options.ts` or `options/`; tests add
 * that of theirs.
 */
export const optionTables: OptionTable[] = Object.values(
  import.meta.glob<OptionTable>(["./*/options.ts", "./*/options/*.ts", "!./shared/**", "!./**/*.test.ts"], {
    eager: true,
    import: "default",
  }),
);

/** The table of a game; none where nobody can create a room. */
export const optionTableOf = (game: AllGameID | undefined): OptionTable | undefined =>
  optionTables.find(({ games }) => game !== undefined && games.includes(game));
