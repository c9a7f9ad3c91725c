import type { MessageId } from "#protocol/const";
import type { Table } from "#server/game";
import { Refusal } from "#server/read";

/** Up to this stake nobody raises it; above the second, players may also choose four times. */
const STAKES = { plain: 50, high: 1000 };

/** For each player. */
export const BET_SECONDS = 10;

/** 0: nobody bets. 1: once or twice the stake. 2: four times, too. */
export const betTypeOf = (table: Table): number =>
  table.base <= STAKES.plain ? 0 : table.base < STAKES.high ? 1 : 2;

/** The players of a gold room raise the stakes, before anybody has played. The highest bet counts for all. */
export class Betting {
  /** What each has chosen, by chair; 0 for who still thinks. */
  readonly bets: number[];

  constructor(private readonly table: Table) {
    this.bets = table.seats().map(() => 0);
  }

  get highest(): number {
    return Math.max(1, ...this.bets);
  }
  get isOver(): boolean {
    return !this.bets.includes(0);
  }

  /** Whoever says nothing in time doesn't raise. */
  ask(move: MessageId): void {
    for (const { chair } of this.table.seats())
      this.table.ask(chair, { moves: [move], seconds: BET_SECONDS, isForced: true });
  }

  take(chair: number, bet: number): void {
    const offered = betTypeOf(this.table) === 2 ? [1, 2, 4] : [1, 2];
    if (!offered.includes(bet)) throw new Refusal();
    this.bets[chair - 1] = bet;
  }
}
