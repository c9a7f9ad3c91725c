import { GameTable } from "#client/table/game-table";
import { Tween, tween } from "#engine";

const SECONDS = 0.15;

/** In the cloth, or on it where one scene serves several games. */
const PLACES = ["Background/felt/woven", "woven"];

/** The name of the game is woven into some cloths. It steps back while there is something to read over it. */
export function showWovenName(isShown: boolean): void {
  const table = GameTable.instance?.node;
  const name = PLACES.map((place) => table?.find(place)).find((node) => node);
  if (!name) return;
  Tween.stopAll(name);
  tween(name)
    .to(SECONDS, { opacity: isShown ? 255 : 0 })
    .start();
}
