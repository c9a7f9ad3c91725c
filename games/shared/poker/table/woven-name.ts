import { GameTable } from "#client/table/game-table";
import { type Node, Tween, tween } from "#engine";

const SECONDS = 0.15;

/** What there is to read over each name. */
const covers = new WeakMap<Node, Set<string>>();

/** The name of the game is woven into some cloths. It steps back while there is something to read over it. */
export function showWovenName(isShown: boolean, over = "words"): void {
  const table = GameTable.instance?.node;
  const name = table?.find("Background/felt/woven") ?? table?.find("woven");
  if (!name) return;
  const covering = covers.get(name) ?? new Set();
  covers.set(name, covering);
  if (covering.has(over) === !isShown) return;
  if (isShown) covering.delete(over);
  else covering.add(over);
  Tween.stopAll(name);
  tween(name)
    .to(SECONDS, { opacity: covering.size ? 0 : 255 })
    .start();
}
