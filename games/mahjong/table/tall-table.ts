import { Component, clamp, director, type Node, type Timer } from "#engine";

/** The height that the scene is designed for, and how much of it the felt takes. */
const DESIGNED = 720;
const FELT = 476;
/** On a felt that is higher still, the tiles would look too long. */
const HIGHEST = 1.32;
/** Where the felt's middle line lies, and how near its lower edge comes to the player's tiles. */
const MIDDLE = 38;
const CLOSER = 8;

/**
 * Tablets are higher than phones: the felt grows with the screen, as if one sat more above it, and the player's own
 * tiles stay at the lower edge.
 */
export class TallTable extends Component {
  /** The felt, and what lies on it. */
  felt: readonly Node[] = [];
  /** What stands above the felt, and keeps its shape. */
  above: readonly Node[] = [];
  /** What belongs to the lower edge. */
  below: readonly Node[] = [];
  /** Portraits at the sides, with what lies beside them. */
  beside: readonly Node[] = [];
  own: Node | null = null;

  #designed = new Map<Node, number>();
  #resized: Timer | null = null;

  override onLoad(): void {
    for (const node of [...this.felt, ...this.above, ...this.below, ...this.beside, this.own!])
      this.#designed.set(node, node.y);
    this.#resized = director.resized.add(() => this.#grow());
    this.#grow();
  }

  override onDestroy(): void {
    this.#resized?.stop();
  }

  #grow(): void {
    const more = Math.max(0, director.visible.height - DESIGNED);
    const grown = clamp((FELT + more - CLOSER) / FELT, 1, HIGHEST);
    // The lower edge of the felt goes down with the player's tiles.
    const rise = (MIDDLE - FELT / 2) * (1 - grown) - more / 2 + (more > 0 ? CLOSER : 0);
    const place = (nodes: readonly Node[], to: (y: number) => number) => {
      for (const node of nodes) node.y = to(this.#designed.get(node)!);
    };
    for (const node of this.felt) node.scaleY = grown;
    place([...this.felt, ...this.above], (y) => y * grown + rise);
    place(this.below, (y) => y - more / 2);
    place(this.beside, (y) => y + 0.2 * more);
    place([this.own!], (y) => y + 0.42 * more);
  }
}
