import { GlobalFunc } from "#client/framework/global-func";
import { Head } from "#client/framework/head";
import { showTexts } from "#client/framework/show";
import { Label, type Node } from "#engine";
import type { PlayerScore } from "#protocol/bodies/records";

const WON = 0x2561dc;
const LOST = 0x007511;

/** Fills a player's place in a row of the record dialogs; `written` is how the row writes number and score. */
export function showPlayer(
  node: Node,
  { name, head = "", score }: PlayerScore,
  written: { uid: string; score: string },
): void {
  node.need("head", Head).headUrl = head;
  showTexts(node, { name: GlobalFunc.trimName(name), ...written });
  node.need("score", Label).color = score >= 0 ? WON : LOST;
}
