import { Component, type Label } from "#engine";

const SECONDS = 0.6;

/** Counts up, or down, to what the player has won or lost. */
export class CountUp extends Component {
  label!: Label;
  amount = 0;
  write!: (amount: number) => string;

  #passed = 0;

  override start(): void {
    this.update(0);
  }

  override update(seconds: number): void {
    this.#passed += seconds;
    const share = Math.min(1, this.#passed / SECONDS);
    this.label.string = this.write(share < 1 ? Math.round(this.amount * share) : this.amount);
    if (share === 1) this.enabled = false;
  }
}
