import { Label, type Node } from "#engine";
import { type AllGameID, gameByID } from "#protocol/const";

/** How far a name moves up when something stands below it. */
const UP = 13;

/** Writes a game's name on its tab, and below it what tells the game from another one of the same name. */
export function writeGameTab(tab: Node, name: string, id: AllGameID): void {
  const { note } = gameByID(id)!;
  const text = tab.need("text", Label);
  text.string = name;
  text.node.y = note ? UP : 0;
  tab.need("note", Label).string = note;
}
