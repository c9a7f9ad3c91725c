import { ClipPlayer, type Node } from "#engine";

/** Something bursts in, and is gone. False when it breaks off: the same is shown again, or the table has gone. */
export async function burst(node: Node): Promise<boolean> {
  node.active = true;
  if (!(await node.need("", ClipPlayer).played("burst"))) return false;
  node.active = false;
  return true;
}
