import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { Component, tween } from "#engine";

/** As long as it flies at a table. */
const FLIGHT_SECONDS = 0.8;

/** Shows what a thing to throw does: its node flies in, and lands with a sound. */
export class Demonstration extends Component {
  sound = "";

  override start(): void {
    const { node } = this;
    const { x, y } = node;
    tween(node)
      .set({ x: x - 90, y: y - 70, scale: 0.3 })
      .to(FLIGHT_SECONDS, { x, y, scale: 1, angle: -360 }, "sineInOut")
      .set({ angle: 0 })
      .call(() => GameSound.playEffect(`res/sounds/hudong/${this.sound}`, BundleInfo.GAME))
      .to(0.2, { scale: 1.3 }, "sineOut")
      .to(0.3, { scale: 1 }, "sineIn")
      .start();
  }
}
