import type { MessageId } from "#protocol/const";
import type { Table } from "#server/game";
import { Refusal, whole } from "#server/read";

/** A bet that everybody makes before the cards are dealt. */
export interface Bet {
  /** The answer's message, and its field with the choice. */
  readonly answer: MessageId;
  readonly field: string;
  /** What can be chosen. Bots take the first, and so does the server for who says nothing. */
  readonly choices: readonly number[];
  /** `status` of the room meanwhile. */
  readonly status: number;
  readonly seconds: number;
  ask(table: Table): void;
  tell(table: Table, chair: number, choice: number): void;
}

/** By seat; null for who still thinks. */
export type Choices = (number | null)[];

/** The bets of a round, or of a match. */
export class Bets {
  readonly choices: Choices;

  constructor(
    private readonly table: Table,
    readonly bet: Bet,
  ) {
    this.choices = table.seats().map(() => null);
  }

  get isOver(): boolean {
    return !this.choices.includes(null);
  }

  of(seat: number): number | null {
    return this.choices[seat] ?? null;
  }

  begin(): void {
    const { table, bet } = this;
    bet.ask(table);
    for (const { chair } of table.seats())
      table.ask(chair, { moves: [bet.answer], seconds: bet.seconds, isForced: true });
  }

  take(chair: number, request: Readonly<Record<string, unknown>>): void {
    const choice = whole(request[this.bet.field]);
    if (!this.bet.choices.includes(choice)) throw new Refusal();
    this.choices[chair - 1] = choice;
    this.bet.tell(this.table, chair, choice);
  }
}
