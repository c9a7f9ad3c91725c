import { Component, type Node, type Tween, tween } from "#engine";
import { GameTable } from "../game-table";

const SECONDS = 0.2;

/** While the result is open, the player's own hand steps aside. It comes back with the table, also for a look at it. */
export class HandAside extends Component {
  /** How many results are open: the next one may come before the last is gone. */
  static #open = 0;
  static #fade: Tween<Node> | null = null;

  override onEnable(): void {
    this.#count(1);
  }
  override onDisable(): void {
    this.#count(-1);
  }

  #count(by: number): void {
    HandAside.#open += by;
    const hand = GameTable.instance?.ownHand;
    if (!hand?.isValid) return;
    // Only this: the next round's cards may be on their way to the hand already.
    HandAside.#fade?.stop();
    HandAside.#fade = tween(hand)
      .to(SECONDS, { opacity: HandAside.#open ? 0 : 255 })
      .start();
  }
}
