import { Appearing } from "./drawings";

/** From the throw until the dice are taken away. */
const SECONDS = 1.3;

/** Dice in the middle of the table. Nobody waits for them: what they decide, the server has told already. */
export class MjDice extends Appearing<readonly number[]> {
  #isSeen = false;

  get isSeen(): boolean {
    return this.#isSeen;
  }

  roll(points: readonly number[]): void {
    this.show(points);
    this.#isSeen = true;
    this.unschedule(this.#clear);
    this.scheduleOnce(this.#clear, SECONDS);
  }

  #clear = (): void => {
    this.#isSeen = false;
    this.show(null);
  };
}
