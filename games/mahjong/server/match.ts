/*
 * Keeps the state that outlives a single `Round` in one record from `table.memory`. At the end of
 * each round `add` works out the next banker and adds to the counts, and `result` joins these with
 * the table's scores. Counts are kept by seat from 0, while the result names chairs from 1.
 */
import type { Table } from "#server/game";
import type { MjMatchPlayer } from "../messages";
import { type Ending, nextBanker } from "../rules/scoring";
import type { Stakes } from "../rules/stakes";

const NONE = {
  total_zi_mo_count: 0,
  total_dian_pao_count: 0,
  total_jie_pao_count: 0,
  total_gang_an_count: 0,
  total_gang_ming_and_peng_count: 0,
};

/** What goes on from round to round: the banker, and what the match's result counts of each player. */
export class Match {
  readonly #kept;

  constructor(
    private readonly table: Table,
    private readonly stakes: Stakes,
  ) {
    this.#kept = table.memory({ banker: 0, streak: 0, counts: [] as (typeof NONE)[] });
  }

  get banker(): number {
    return this.#kept.banker;
  }
  /** Earlier rounds in a row with the same banker. */
  get streak(): number {
    return this.#kept.streak;
  }

  /** A round is over. `lastDrawer` has drawn its last tile. */
  add(ending: Ending, lastDrawer: number): void {
    const banker = nextBanker(ending, this.stakes, lastDrawer);
    // A banker who stays goes from 0 to 1 to 2; a change sets it back to 0. Compare with
    // `ending.banker`, the one who held this round.
    this.#kept.streak = banker === ending.banker ? this.streak + 1 : 0;
    this.#kept.banker = banker;

    const { winners, feeder, gangs, players } = ending;
    // A seat without counts starts from `NONE`. If seat 1 feeds two winners, it gets 2 under
    // `total_dian_pao_count` and each winner 1 under `total_jie_pao_count`. Three own gangs with
    // one "an" add 1 and 2.
    this.#kept.counts = Array.from({ length: players }, (_, seat) => {
      const before = this.#kept.counts[seat] ?? NONE;
      const hasWon = winners.some((winner) => winner.seat === seat);
      const own = gangs.filter((gang) => gang.seat === seat);
      const hidden = own.filter(({ sort }) => sort === "an").length;
      return {
        total_zi_mo_count: before.total_zi_mo_count + Number(hasWon && feeder === undefined),
        total_jie_pao_count: before.total_jie_pao_count + Number(hasWon && feeder !== undefined),
        total_dian_pao_count: before.total_dian_pao_count + (feeder === seat ? winners.length : 0),
        total_gang_an_count: before.total_gang_an_count + hidden,
        total_gang_ming_and_peng_count: before.total_gang_ming_and_peng_count + own.length - hidden,
      };
    });
  }

  result(): MjMatchPlayer[] {
    return this.table.seats().map(({ chair, score }) => ({
      id: chair,
      ...(this.#kept.counts[chair - 1] ?? NONE),
      total_score: score,
    }));
  }
}
