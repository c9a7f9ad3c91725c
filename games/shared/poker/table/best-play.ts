import type { Node } from "#engine";
import type { PokerOutCardManager } from "./poker-out-card-manager";

/** Around the cards. */
const EDGE = 8;

/**
 * Golden light behind the play that has to be beaten, and the seal on it. They lie beside the cards, on the same node.
 * `scale` is that of cards which are at rest.
 */
export function showBest(
  cards: PokerOutCardManager,
  light: Node,
  seal: Node,
  isBest: boolean,
  scale = cards.node.scale,
): void {
  light.active = seal.active = isBest;
  if (!isBest) return;
  const { x, y } = cards.node;
  const { box } = cards;
  const middle = box.center;
  light.setSize(box.width * scale + 2 * EDGE, box.height * scale + 2 * EDGE);
  light.setPosition(x + middle.x * scale, y + middle.y * scale);
  seal.setPosition(x + box.right * scale - EDGE, y + box.top * scale - EDGE);
}
