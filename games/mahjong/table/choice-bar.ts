import { GameSound } from "#client/framework/game-sound";
import { Arrival, Component, Signal } from "#engine";
import type { Choice, Way } from "./choices";
import type { MjChoices, MjWays } from "./drawings";

/** What the player can do beside discarding: a button for each choice, and a row above them where one has several ways. */
export class ChoiceBar extends Component {
  buttons!: MjChoices;
  ways!: MjWays;

  readonly picked = new Signal<[way: Way]>();

  #choices: readonly Choice[] = [];
  #open: Choice | null = null;
  /** The last that the player has opened, for who is asked again after a lost connection. */
  #opened = "";

  /** `hint` is a line about them, or about the turn where there is nothing to press. */
  show(choices: readonly Choice[], hint: string): void {
    this.buttons.show(choices.length > 0 || hint ? { choices, hint } : null);
    if (JSON.stringify(choices) === JSON.stringify(this.#choices)) return;
    this.#choices = choices;
    this.#unfold(choices.find((choice) => JSON.stringify(choice) === this.#opened) ?? null);
  }

  onChoose(_: unknown, text: string): void {
    GameSound.playButtonClick();
    const choice = this.#choices.find((one) => one.text === text)!;
    if (choice.ways.length === 1) this.picked.emit(choice.ways[0]!);
    else {
      const opened = choice === this.#open ? null : choice;
      this.#opened = opened ? JSON.stringify(opened) : "";
      this.#unfold(opened);
      // A finger that comes down twice has opened them, and doesn't close them again.
      Arrival.of(this.buttons.node);
    }
  }

  onWay(_: unknown, index: string): void {
    GameSound.playButtonClick();
    this.#opened = "";
    this.picked.emit(this.#open!.ways[Number(index)]!);
  }

  #unfold(choice: Choice | null): void {
    this.#open = choice;
    this.ways.show(choice?.ways ?? null);
  }
}
