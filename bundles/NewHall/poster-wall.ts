import { Component, type Node } from "#engine";

const GAP = 22;

/** A phone that is held upright leaves more height than posters can use. */
const HIGHEST = 0.7;

/** On a wall that is less than so many times as wide as high, the smaller posters need three rows. */
const WIDE = 1.9;

/**
 * Fills the box of the node around it with its posters. The first is as high as the wall; the others hang beside it in
 * rows, the fuller ones below.
 */
export class PosterWall extends Component {
  #wall: Node | null = null;

  override start(): void {
    this.#wall = this.node.parent!;
    this.#wall.on("size", this.#hang);
    this.#hang();
  }

  override onDestroy(): void {
    this.#wall?.off("size", this.#hang);
  }

  #hang = (): void => {
    const { width } = this.#wall!;
    const height = Math.min(this.#wall!.height, HIGHEST * width);
    const [first, ...others] = this.node.children.filter(({ active }) => active);
    if (!first) return;
    const share = Math.max(0.27 * width, Math.min(0.7 * height, 0.4 * width));
    const edge = others.length > 0 ? share : width;
    hang([first], 0, edge, height, height / 2);

    const rows = Math.min(width > WIDE * height ? 2 : 3, others.length);
    const rowHeight = (height - (rows - 1) * GAP) / rows;
    for (let row = 0; row < rows; row++) {
      const [from, to] = [row, row + 1].map((end) => Math.floor((others.length * end) / rows));
      const top = height / 2 - row * (rowHeight + GAP);
      hang(others.slice(from, to), edge + GAP, width - edge - GAP, rowHeight, top);
    }

    /** Posters side by side, from `left` on. */
    function hang(posters: readonly Node[], left: number, room: number, high: number, top: number): void {
      const wide = (room - (posters.length - 1) * GAP) / posters.length;
      for (const [i, poster] of posters.entries()) {
        poster.setSize(wide, high);
        poster.setPosition(left - width / 2 + wide / 2 + i * (wide + GAP), top - high / 2);
      }
    }
  };
}
