import { GameSound } from "#client/framework/game-sound";
import { Component, Signal } from "#engine";
import type { Choice, Way } from "./choices";
import type { MjChoices, MjWays } from "./drawings";

/** Long rounds need the felt on which the buttons lie: then these are smaller, on its edge. */
const ON_THE_EDGE = { scale: 0.62, y: -48 };

export class LeavesRoom extends Component {
  set isCrowded(isCrowded: boolean) {
    this.node.scale = isCrowded ? ON_THE_EDGE.scale : 1;
    this.node.y = isCrowded ? ON_THE_EDGE.y : 0;
  }
}

/** What the player can do beside discarding: a button for each choice, and a row above them where one has several ways. */
export class ChoiceBar extends Component {
  buttons!: MjChoices;
  ways!: MjWays;

  readonly picked = new Signal<[way: Way]>();

  #choices: readonly Choice[] = [];
  #open: Choice | null = null;

  show(choices: readonly Choice[]): void {
    if (JSON.stringify(choices) === JSON.stringify(this.#choices)) return;
    this.#choices = choices;
    this.buttons.show(choices.length > 0 ? choices : null);
    this.#unfold(null);
  }

  onChoose(_: unknown, text: string): void {
    GameSound.playButtonClick();
    const choice = this.#choices.find((one) => one.text === text)!;
    if (choice.ways.length === 1) this.picked.emit(choice.ways[0]!);
    else this.#unfold(choice === this.#open ? null : choice);
  }

  onWay(_: unknown, index: string): void {
    GameSound.playButtonClick();
    this.picked.emit(this.#open!.ways[Number(index)]!);
  }

  #unfold(choice: Choice | null): void {
    this.#open = choice;
    this.ways.show(choice?.ways ?? null);
  }
}
