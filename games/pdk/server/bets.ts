import { NetId } from "#protocol/const";
import type { Table } from "#server/game";
import { Refusal } from "#server/read";
import { Bets, type PdkDeal } from "../messages";

/** Up to this stake nobody raises it; above the second, players may also choose four times. */
const STAKES = { plain: 50, high: 1000 };
const SECONDS = 10;

/** 0: nobody bets. 1: once or twice the stake. 2: four times, too. */
export const betTypeOf = (table: Table): number =>
  table.base <= STAKES.plain ? 0 : table.base < STAKES.high ? 1 : 2;

/** The players of a gold room raise the stakes, before anybody has played. */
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

  begin(deal: (chair: number) => PdkDeal): void {
    const { table } = this;
    table.tellEach(NetId.S2C_PDK_BET, (chair) => ({ ...deal(chair), index: Bets.BEGIN, timer: SECONDS }));
    for (const { chair } of table.seats()) table.ask(chair, { moves: [NetId.C2S_PDK_BET], seconds: SECONDS });
  }

  take(chair: number, bet: number): void {
    const offered = betTypeOf(this.table) === 2 ? [1, 2, 4] : [1, 2];
    if (!offered.includes(bet)) throw new Refusal();
    this.bets[chair - 1] = bet;
    this.table.tell(NetId.S2C_PDK_BET, { index: chair, bet, bet_max: this.highest });
  }
}
