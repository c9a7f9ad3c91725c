import { Component, tween } from "#engine";
import { GameTable } from "../game-table";

const SECONDS = 0.2;

/** While the result is open, the player's own hand steps aside. It comes back with the table, also for a look at it. */
export class HandAside extends Component {
  override onEnable(): void {
    this.#fade(0);
  }
  override onDisable(): void {
    this.#fade(255);
  }

  #fade(opacity: number): void {
    const hand = GameTable.instance?.ownHand;
    if (hand?.isValid) tween(hand).to(SECONDS, { opacity }).start();
  }
}
