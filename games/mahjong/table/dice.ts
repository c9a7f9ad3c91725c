import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { MjDicePoints } from "./drawings";

/** From the throw until the dice are taken away. */
const SECONDS = 1.3;

/** Dice in the middle of the table. What they decide, the server has told already. */
export class MjDice extends MjDicePoints {
  #isSeen = false;

  get isSeen(): boolean {
    return this.#isSeen;
  }

  roll(points: readonly number[]): void {
    this.show(points);
    this.appear();
    GameSound.playEffect("res/sounds/op_saizi", BundleInfo.MAHJONG);
    this.#isSeen = true;
    this.unschedule(this.#clear);
    this.scheduleOnce(this.#clear, SECONDS);
  }

  #clear = (): void => {
    this.#isSeen = false;
    this.show(null);
  };
}
