import { NetId } from "#protocol/const";
import type { Table } from "#server/game";
import type { SdhRoom } from "../rules/room";

/** What a chair counts for the match's result. */
interface Counts {
  wins: number;
  banks: number;
  surrenders: number;
  chongGuans: number;
}

/** How a round has ended, as far as the match counts it. */
export interface Ending {
  /** the banker's seat */
  banker: number;
  hasWon: boolean;
  hasGivenUp: boolean;
  isChongGuan: boolean;
}

/** What goes on from round to round. Seats count from 0. */
export class Match {
  readonly #memory: {
    /** the seat that bids first */
    opener: number;
    counts: readonly Counts[];
    /** 筷子, by seat: what each holds, how many each has won in the whole match, and what they have brought so far */
    sticks: readonly number[];
    won: readonly number[];
    paid: readonly number[];
  };

  constructor(
    private readonly table: Table,
    private readonly rules: SdhRoom,
  ) {
    const seats = Array.from({ length: table.options.players }, (_, seat) => seat);
    this.#memory = table.memory({
      opener: Math.floor(table.random() * seats.length),
      counts: seats.map(() => ({ wins: 0, banks: 0, surrenders: 0, chongGuans: 0 })),
      sticks: seats.map(() => 0),
      won: seats.map(() => 0),
      paid: seats.map(() => 0),
    });
  }

  get opener(): number {
    return this.#memory.opener;
  }

  /** 筷子, by seat; nothing where nobody counts them. */
  get sticks(): readonly number[] | undefined {
    return this.rules.sticks.points ? this.#memory.sticks : undefined;
  }

  /** A banker who wins takes a stick. After some rounds everybody pays the others for theirs: by seat, if it's now. */
  paySticks(winner: number): readonly number[] | null {
    const { points, rounds } = this.rules.sticks;
    if (!points) return null;
    const memory = this.#memory;
    const oneMore = (held: number, seat: number) => held + Number(seat === winner);
    memory.sticks = memory.sticks.map(oneMore);
    memory.won = memory.won.map(oneMore);
    if (this.table.round % rounds !== 0) return null;
    const won = this.#settleSticks();
    memory.sticks = won.map(() => 0);
    return won;
  }

  /** What those that the players hold bring, by seat. */
  #settleSticks(): readonly number[] {
    const { sticks, paid } = this.#memory;
    const all = sticks.reduce((sum, held) => sum + held, 0);
    const won = sticks.map((held) => this.rules.sticks.points * (held * sticks.length - all));
    this.#memory.paid = paid.map((before, seat) => before + won[seat]!);
    return won;
  }

  /** The players stop before the next payment: sticks that they have won count all the same. */
  dismissed(): void {
    if (this.sticks) this.table.pay(this.#settleSticks());
    this.tellResult();
  }

  remember({ banker, hasWon, hasGivenUp, isChongGuan }: Ending): void {
    const memory = this.#memory;
    const { opener, counts } = memory;
    memory.opener = this.rules.winnerOpens && hasWon ? banker : (opener + 1) % counts.length;
    memory.counts = counts.map(({ wins, banks, surrenders, chongGuans }, seat) => {
      const isBanker = seat === banker;
      return {
        wins: wins + Number(hasWon === isBanker),
        banks: banks + Number(isBanker),
        surrenders: surrenders + Number(isBanker && hasGivenUp),
        chongGuans: chongGuans + Number(isBanker && isChongGuan),
      };
    });
  }

  tellResult(): void {
    const statement = this.table.seats().map(({ chair, score }) => {
      const { wins, banks, surrenders, chongGuans } = this.#memory.counts[chair - 1]!;
      return {
        index: chair,
        total_score: score,
        times_on_wins: wins,
        times_on_banker: banks,
        times_on_surrender: surrenders,
        times_on_chongguan: chongGuans,
        ...(this.sticks && {
          total_kuai_zi: this.#memory.won[chair - 1]!,
          total_kuai_zi_score: this.#memory.paid[chair - 1]! * this.table.base,
        }),
      };
    });
    this.table.tell(NetId.S2C_SDH_STATEMENT, { create_index: 1, statement });
  }
}
