import { Component, instantiate, type Node, onTouch, type Prefab, type Timer, tween, WHITE } from "#engine";
import { HandMahjongState } from "../rules/placement";
import type { MjLastDiscard } from "./drawings";
import type { LaidTile } from "./laid-tiles";

/** A discard comes from the hand: larger at first. */
const LANDING = { scale: 1.7, seconds: 0.16 };
/** When the tile of a slot is dealt. */
export const dealtAfter = (slot: number): number => 0.3 * Math.floor(slot / 4);
/** How it stands up: from so much of its height. */
const STANDING = { from: 0.4, seconds: 0.15 };

const LIGHT = 0xffd97a;
/** Of 255. */
const NEARLY_CLEAR = 20;

interface Shown {
  tile: LaidTile;
  /** what it looks like, to be compared */
  look: string;
  node: Node;
}

/**
 * Shows all tiles that lie on the table. Those that stay where they are aren't touched. While a finger rests on the table,
 * one can look under the discards that lie on others.
 */
export class TableTiles extends Component {
  tile!: (tile: LaidTile) => Prefab;
  /** Where the player's own row lies. */
  ownRow!: Node;
  last!: MjLastDiscard;
  /** What lies behind everything at the table, and gets the fingers there. */
  ground!: Node;

  #shown = new Map<string, Shown>();
  #touches: Timer | null = null;
  #isTouched = false;

  override onEnable(): void {
    const rest = (isTouched: boolean) => () => {
      this.#isTouched = isTouched;
      this.#clear();
    };
    this.#touches = onTouch(this.ground, { start: rest(true), end: rest(false), cancel: rest(false) });
  }

  override onDisable(): void {
    this.#touches?.stop();
  }

  show(tiles: readonly LaidTile[]): void {
    const before = this.#shown;
    const isNew = before.size === 0;
    this.#shown = new Map();
    for (const tile of tiles) {
      const look = JSON.stringify({ ...tile, isLast: false });
      const old = before.get(tile.key);
      if (old?.look === look) before.delete(tile.key);
      this.#shown.set(tile.key, old?.look === look ? old : this.#lay(tile, look, !isNew));
    }
    for (const { node } of before.values()) node.destroy();
    this.last.show(tiles.find(({ isLast }) => isLast) ?? null);
    this.#clear();
  }

  #clear(): void {
    for (const { tile, node } of this.#shown.values())
      if (tile.liesOnAnother) node.opacity = this.#isTouched ? NEARLY_CLEAR : 255;
  }

  /** Lights up the tiles with this code. */
  light(code: number | null): void {
    for (const { tile, node } of this.#shown.values()) node.color = tile.code === code ? LIGHT : WHITE;
  }

  /** The others' hands have just been dealt: four tiles at a time, which stand up. */
  deal(): void {
    for (const { tile, node } of this.#shown.values()) {
      if (tile.seat === 0 || tile.state !== HandMahjongState.Erect) continue;
      const slot = Number(tile.key.split(".").at(-1));
      const { scaleY } = tile;
      tween(node)
        .set({ opacity: 0, scaleY: scaleY * STANDING.from })
        .delay(dealtAfter(slot))
        .set({ opacity: 255 })
        .to(STANDING.seconds, { scaleY }, "backOut")
        .start();
    }
  }

  #lay(tile: LaidTile, look: string, lands: boolean): Shown {
    const node = (tile.isOwnRow ? this.ownRow : this.node).addChild(instantiate(this.tile(tile)));
    const { scaleX, scaleY } = tile;
    if (tile.isLast && lands) {
      node.setScale(scaleX * LANDING.scale, scaleY * LANDING.scale);
      tween(node).to(LANDING.seconds, { scaleX, scaleY }, "quadOut").start();
    }
    return { tile, look, node };
  }
}
