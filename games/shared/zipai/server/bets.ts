import type { MessageId } from "#protocol/const";
import type { Table } from "#server/game";
import { whole } from "#server/read";

/** A bet that everybody may make before the cards are dealt. */
export interface Bet {
  /** The answer's message, and its field with the choice. */
  readonly answer: MessageId;
  readonly field: string;
  /** The highest choice; 0 stands for none yet. */
  readonly most: number;
  /** What a bot chooses, or the server for who is away. */
  readonly usual: number;
  /** `status` of the room meanwhile. */
  readonly status: number;
  readonly seconds: number;
  ask(table: Table): void;
  tell(table: Table, chair: number, choice: number): void;
}

/** The bets of a round, or of a match. */
export class Bets {
  /** By seat; 0 for who still thinks. */
  readonly choices: number[];

  constructor(
    private readonly table: Table,
    readonly bet: Bet,
  ) {
    this.choices = table.seats().map(() => 0);
  }

  get isOver(): boolean {
    return !this.choices.includes(0);
  }

  begin(): void {
    const { table, bet } = this;
    bet.ask(table);
    for (const { chair } of table.seats()) table.ask(chair, { moves: [bet.answer], seconds: bet.seconds });
  }

  take(chair: number, request: Readonly<Record<string, unknown>>): void {
    const choice = whole(request[this.bet.field], 1, this.bet.most);
    this.choices[chair - 1] = choice;
    this.bet.tell(this.table, chair, choice);
  }
}
