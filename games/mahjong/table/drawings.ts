/** What the scene draws from data. */
import { Drawing } from "#client/framework/drawing";
import { ClipPlayer } from "#engine";
import type { Choice, Way } from "./choices";
import type { LaidTile } from "./laid-tiles";
import type { Bird } from "./result";
import type { Waiting } from "./waiting";

export class MjWays extends Drawing<readonly Way[]> {}

/** What points at the last discard. */
export class MjLastDiscard extends Drawing<LaidTile> {}

/** Stays as it is while it is told the same, so that it may move, and a finger may rest on it. */
class Steady<Facts> extends Drawing<Facts> {
  #told = "";

  override show(facts: Facts | null): void {
    const told = JSON.stringify(facts);
    if (told === this.#told) return;
    this.#told = told;
    super.show(facts);
  }

  /** It has just happened: whatever has a clip "appear" comes with it. */
  appear(): void {
    for (const player of this.content?.componentsBelow(ClipPlayer) ?? []) player.play("appear");
  }
}

/** Buttons, and a line about what the player is offered. */
export class MjChoices extends Steady<{ choices: readonly Choice[]; hint: string }> {}

/** What the hand waits for, and whether it is played by itself; null where that can't be chosen now. */
export class MjWaiting extends Steady<Waiting & { auto: boolean | null }> {}

/** What is turned up for the winners (鸟). */
export class MjBirds extends Steady<readonly Bird[]> {}

/** Single tiles that everybody is to see. */
export class MjShownTiles extends Steady<readonly number[]> {}

/** The last discard of somebody else, large. */
export class MjThrown extends Steady<Thrown> {}

export interface Thrown {
  seat: number;
  tile: number;
  isWild: boolean;
}

/** What the player has drawn for a hand that waits, before it comes into the hand. */
export class MjDrawn extends Steady<{ tile: number; wins: boolean }> {}

export class MjDicePoints extends Steady<readonly number[]> {}
