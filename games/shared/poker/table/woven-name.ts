import { GameTable } from "#client/table/game-table";
import { Tween, tween } from "#engine";

const SECONDS = 0.15;

/** The name of the game is woven into some cloths. It steps back while there is something to read over it. */
export function showWovenName(isShown: boolean): void {
  const table = GameTable.instance?.node;
  const name = table?.find("Background/felt/woven") ?? table?.find("woven");
  if (!name) return;
  Tween.stopAll(name);
  tween(name)
    .to(SECONDS, { opacity: isShown ? 255 : 0 })
    .start();
}
