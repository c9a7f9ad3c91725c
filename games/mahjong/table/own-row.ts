import { Component, clamp, director, type Timer } from "#engine";

const DESIGNED = 1280;
/** Larger tiles would cover the table. */
const LARGEST = 1.15;

/** Where the player's own tiles lie: phones are wider than the design, and fingers like large tiles. */
export class OwnRow extends Component {
  #resized: Timer | null = null;

  override onEnable(): void {
    const widen = () => {
      this.node.scale = clamp(director.clear.width / DESIGNED, 1, LARGEST);
    };
    this.#resized = director.resized.add(widen);
    widen();
  }

  override onDisable(): void {
    this.#resized?.stop();
  }
}
