import { type Game, gameOf } from "#protocol/const";
import type { ServerGame } from "#server/game";
import { games } from "#server/games";
import { highCard } from "../high-card/server";

/** A game that can be played at a table. */
export interface Variant {
  name: string;
  game: Game;
  server: ServerGame;
}

const scenes = Object.keys(import.meta.glob("../../bundles/*/scenes/*.tsx"));
const hasScene = ({ game: { table } }: Variant): boolean =>
  scenes.includes(`../../bundles/${table.bundle}/scenes/${table.scene}.tsx`);

const variantsOf = (server: ServerGame): Variant[] =>
  server.subTypes.map((subType) => {
    const game = gameOf(server.mainType, subType)!;
    return { name: `${game.table.scene} ${game.name}`, game, server };
  });

/** Every game that has a table, and the smallest one, whose scene is only in tests. */
export const variants: readonly Variant[] = [
  ...variantsOf(highCard),
  ...games.flatMap(variantsOf).filter(hasScene),
];

/** One for each table. */
export const firstVariants = variants.filter(
  ({ game }, i) => variants.findIndex((other) => other.game.table === game.table) === i,
);
