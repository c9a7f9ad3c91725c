import { director, type Node, TextWidget, type TouchInput, type Vec2 } from "#engine";

/**
 * Shows the running scene to developers and to tests, from the browser's console: `inspector.tree()`. Paths are names
 * from the scene down, such as "register/btnLogin"; names may be left out at their beginning. Hidden nodes are passed over.
 */
export class Inspector {
  constructor(private readonly touches: TouchInput) {}

  /** What can be seen of the scene, or of what lies below the path: a line for each node, with components and texts. */
  tree(path = ""): string {
    const lines: string[] = [];
    const add = (node: Node, indent: string) => {
      if (!node.activeInHierarchy) return;
      const components = node.components.map((component) => component.constructor.name).join(" ");
      const text = node.getComponent(TextWidget)?.string;
      lines.push(`${indent}${node.name || "-"}  ${components}${text ? ` "${text}"` : ""}`);
      for (const child of node.children) add(child, `${indent}  `);
    };
    add(this.find(path), "");
    return lines.join("\n");
  }

  /** All texts on the screen, from back to front. */
  get texts(): string[] {
    const widgets = director.scene?.componentsBelow(TextWidget) ?? [];
    return widgets.filter(({ node }) => node.activeInHierarchy).map(({ string }) => string);
  }

  find(path: string): Node {
    const { scene } = director;
    if (!scene) throw new Error("No scene runs");
    let found: Node | null = null;
    scene.walk((node) => {
      found ??= node.activeInHierarchy ? seenBelow(node, path ? path.split("/") : []) : null;
      return !found;
    });
    if (!found) throw new Error(`Nothing at "${path}" in ${scene.name}:\n${this.tree()}`);
    return found;
  }

  /** Where a player would tap on the node, in CSS pixels from the game's corner. An error when the tap would go elsewhere. */
  placeOf(path: string): Vec2 {
    const node = this.find(path);
    const { center } = node.worldBox;
    const hit = this.touches.targetAt(center);
    if (!hit || !(isWithin(hit, node) || isWithin(node, hit)))
      throw new Error(`A tap on "${node.path}" goes to ${hit ? `"${hit.path}"` : "nothing"}`);
    return director.toScreen(center);
  }

  /** Taps on the node as a finger does. */
  tap(path: string): void {
    this.placeOf(path);
    const { center } = this.find(path).worldBox;
    this.touches.start(-1, center);
    this.touches.end(-1, center);
  }
}

/** The first node at the path that isn't hidden: others may have the same names. */
function seenBelow(node: Node, [name, ...rest]: readonly string[]): Node | null {
  if (name === undefined) return node;
  for (const child of node.children) {
    const found = child.active && child.name === name ? seenBelow(child, rest) : null;
    if (found) return found;
  }
  return null;
}

function isWithin(node: Node, other: Node): boolean {
  for (let at: Node | null = node; at; at = at.parent) if (at === other) return true;
  return false;
}
