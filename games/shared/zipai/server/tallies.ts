import type { Points, Table } from "#server/game";
import type { ZipaiMatchResult } from "../messages";

/** How a match has gone for everybody, for its result. */
export class Tallies {
  readonly #seats;

  constructor(
    private readonly table: Table,
    players: number,
  ) {
    const tallies = Array.from({ length: players }, () => ({
      zong_hu_xi: 0,
      hu_count: 0,
      zhong_zhuang_count: 0,
      dianpao_count: 0,
    }));
    this.#seats = table.memory({ tallies }).tallies;
  }

  /** The most hu-xi that anybody has won. */
  get mostXi(): number {
    return Math.max(...this.#seats.map(({ zong_hu_xi }) => zong_hu_xi));
  }

  /** `xi` is what the win adds to everybody's hu-xi, by seat. `stays`: the banker has won and goes on. */
  countWin(winner: number, xi: readonly number[], discarder: number | undefined, stays: boolean): void {
    for (const [i, one] of xi.entries()) this.#seats[i]!.zong_hu_xi += one;
    const seat = this.#seats[winner]!;
    seat.hu_count++;
    seat.zhong_zhuang_count += Number(stays);
    if (discarder !== undefined) this.#seats[discarder]!.dianpao_count++;
  }

  /** `more` is what the end of the match has brought on top. */
  results(more: Points = []): ZipaiMatchResult[] {
    return this.table.seats().map(({ chair, uid, score }) => ({
      index: chair,
      uid,
      score,
      is_da_niao: 0,
      more_points: more[chair - 1] ?? 0,
      ...this.#seats[chair - 1]!,
      points_list: this.table.results.map((points) => points[chair - 1] ?? 0),
    }));
  }
}
