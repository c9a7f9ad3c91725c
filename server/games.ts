import type { ServerGame } from "./game";

/** Every game that has a server side. */
export const games: readonly ServerGame[] = Object.values(
  import.meta.glob<ServerGame>("../games/*/server/index.ts", { eager: true, import: "default" }),
);

/** Those that players can play. */
export const openGames = games.filter(({ isHidden }) => !isHidden);
