import { GlobalFunc } from "#client/framework/global-func";
import { Head } from "#client/framework/head";
import { showTexts } from "#client/framework/show";
import { Label, type Node } from "#engine";
import type { PlayerScore } from "#protocol/bodies/records";
import { gainText } from "./room-log";

const WON = 0x2561dc;
const LOST = 0x007511;

/** Fills a player's place in a row of the record dialogs; `number` is how the row writes that of the player. */
export function showPlayer(node: Node, { name, head = "", score }: PlayerScore, number: string): void {
  node.need("head", Head).headUrl = head;
  showTexts(node, { name: GlobalFunc.trimName(name), uid: number, score: gainText(score) });
  node.need("score", Label).color = score >= 0 ? WON : LOST;
}
