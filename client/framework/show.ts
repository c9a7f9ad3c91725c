import { instantiate, Label, type ListView, type Node } from "#engine";

/** Writes texts on the labels below a node, by their paths. */
export function showTexts(node: Node, texts: Readonly<Record<string, string>>): void {
  for (const [path, text] of Object.entries(texts)) node.need(path, Label).string = text;
}

/**
 * Shows each item in a child of `parent`. The first child is copied while there are too few; those that are left over
 * are hidden and may show something another time.
 */
export function showItems<Item>(
  parent: Node,
  items: readonly Item[],
  show: (node: Node, item: Item, index: number) => void,
): void {
  while (parent.children.length < items.length) parent.addChild(instantiate(parent.children[0]!));
  for (const [index, node] of parent.children.entries()) {
    node.active = index < items.length;
    if (node.active) show(node, items[index]!, index);
  }
}

/** The same in the rows of a list; `lengthOf` tells their heights where they differ. */
export function showRows<Item>(
  list: ListView,
  items: readonly Item[],
  show: (row: Node, item: Item, index: number) => void,
  lengthOf?: (item: Item) => number,
): void {
  // The rows of before are nobody's any more.
  list.count = 0;
  list.lengthOf = lengthOf ? (index) => lengthOf(items[index]!) : null;
  list.fill = (row, index) => show(row, items[index]!, index);
  list.count = items.length;
}
