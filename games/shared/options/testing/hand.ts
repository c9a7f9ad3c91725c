import { afterReset, beginning, changed, isChosen, isRowShown, isShown, pressed, stepped } from "../choosing";
import { sentFields, sentParams } from "../sending";
import type { Amount, Choice, Options, OptionTable } from "../table";
import { textOf } from "../telling";

/** A player at the create-room dialog, without the dialog: presses what can be read there. */
export class Hand {
  constructor(
    private readonly table: OptionTable,
    public options: Options = beginning(table),
  ) {}

  /** Everything that can be pressed now. */
  get choices(): readonly Choice[] {
    return this.table.rows.flatMap((row) =>
      row.choices.filter((choice) => isShown(row, choice, this.options)),
    );
  }

  /** The texts of all that is chosen now. */
  get chosen(): readonly string[] {
    return this.choices
      .filter((choice) => isChosen(choice, this.options))
      .map((choice) => textOf(choice, this.options));
  }

  /** The numbers that can be set now. */
  get amounts(): readonly Amount[] {
    const rows = this.table.rows.filter((row) => isRowShown(row, this.options));
    const chosen = this.choices.filter((choice) => isChosen(choice, this.options));
    return [...rows, ...chosen].flatMap(({ amount }) => amount ?? []);
  }

  press(...texts: readonly string[]): this {
    for (const text of texts) {
      const choice = this.choices.find((one) => textOf(one, this.options) === text);
      if (!choice) throw new Error(`${this.table.name} has no "${text}" now, but ${this.#texts}`);
      this.pressed(choice);
    }
    return this;
  }
  pressed(choice: Choice): this {
    this.options = pressed(this.table, this.options, choice);
    return this;
  }

  /** Sets a number, or with `steps` moves it so many times up or down. */
  set(key: string, number: number): this {
    this.options = changed(this.table, this.options, this.#amount(key), number);
    return this;
  }
  step(key: string, steps: number): this {
    for (let i = 0; i < Math.abs(steps); i++)
      this.options = stepped(this.table, this.options, this.#amount(key), steps > 0 ? 1 : -1);
    return this;
  }

  reset(): this {
    this.options = afterReset(this.table);
    return this;
  }

  get sent(): Options {
    return sentParams(this.table, this.options);
  }
  get fields() {
    return sentFields(this.table, this.options);
  }

  #amount(key: string): Amount {
    const amount = this.amounts.find((one) => one.key === key);
    if (!amount) throw new Error(`${this.table.name} has no number ${key} now`);
    return amount;
  }

  get #texts(): string {
    return this.choices.map((choice) => textOf(choice, this.options)).join(" ");
  }
}
