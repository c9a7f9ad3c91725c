import type { Handlers } from "#client/online/handlers";
import type { PartClass } from "#client/online/scene-listener";
import { Beginners } from "#client/table/beginners";
import { Seats } from "#client/table/seats";
import { director } from "#engine";
import type { PlaceReport, PlayReport, TablePoints, TrickReport, TurnNotice } from "../messages";
import { placeName } from "../rules/sides";
import type { Scores } from "./score-board";
import type { SheddingMoves } from "./shedding-moves";
import { SheddingRound } from "./shedding-round";
import { afterPlay } from "./shedding-state";
import { TrickMoves } from "./trick-moves";
import { afterNotice, afterPlace, afterTrick, type TrickState } from "./trick-state";
import type { TrickTable } from "./trick-table";

/**
 * A round in which the tricks bring points: all that `messages.ts` knows is heard and shown here. A game deals, tells how
 * the round ends, and what its score board has; for that it may hear these messages itself, and hand on what they change.
 */
export abstract class TrickRound<
  State extends TrickState = TrickState,
  Table extends TrickTable<State["room"]> = TrickTable<State["room"]>,
> extends SheddingRound<State, Table> {
  override get handlers(): Handlers {
    const { turn, played, points, trick, place } = this.table.messages;
    return {
      ...(turn && { [turn]: (notice: TurnNotice) => this.netTurn(notice) }),
      ...(points && { [points]: (points: TablePoints) => this.update({ points }) }),
      [played]: (report: PlayReport) => this.netPlayed(report),
      [trick]: (report: TrickReport) => this.netTrick(report),
      [place]: (report: PlaceReport) => this.update(afterPlace(this.state, report)),
    };
  }

  protected override readonly moves: PartClass<SheddingMoves<State, Table>> = TrickMoves<State, Table>;

  /** So long everybody can look at the last play of a trick, however soon somebody takes it. */
  protected readonly trickSeconds: number = 1;
  /** After each trick the table rests for so long, also when the others' passes have taken their time. */
  protected readonly restsAfterTrick: boolean = false;
  #playedAt = Number.NEGATIVE_INFINITY;

  /** What the score board tells. */
  protected abstract get scores(): Scores | null;

  /** A row for each player, from the numbers by chair, or for each team. They stand as they sit, the player first. */
  protected rowsOf(numbers: readonly (readonly number[])[], teams?: readonly string[]): Scores["rows"] {
    const seats = this.table.part(Seats);
    return numbers
      .map((numbers, i) => ({
        at: seats.getRelativeSelfPosition(i + 1),
        numbers,
        name: teams?.[i] ?? seats.of(i + 1)?.nick ?? "",
      }))
      .sort((one, other) => one.at - other.at);
  }

  protected override show(): void {
    super.show();
    const { state, table } = this;
    const seats = table.part(Seats);
    for (const [i, { place }] of state.seats.entries()) {
      const seat = seats.getRelativeSelfPosition(i + 1);
      table.showPlace(seat, placeName(place, state.seats.length));
      table.showTeam(seat, table.areTeams ? i % 2 : null);
    }
    table.board.show(state.phase === "waiting" ? null : this.scores);
    table.points.show(state.phase === "playing" ? state.points : null);
    // The news and what a game tells besides have the place of the badge.
    table.part(Beginners).offer(state.phase === "waiting");
  }

  /** The same as `change`, for what all such games have. */
  protected update(changes: Partial<TrickState>): Promise<void> {
    return this.change(changes as Partial<State>);
  }

  protected async netTurn(notice: TurnNotice, more: Partial<State> = {}): Promise<void> {
    await this.update({ ...afterNotice(this.state, notice), ...more });
    this.table.part(this.moves).help();
  }

  protected netPlayed({ index: chair, cards, msg }: PlayReport, more: Partial<State> = {}): unknown {
    if (!cards) return this.refused(chair, msg);
    if (cards.length) this.#playedAt = director.clock.elapsed();
    return this.played(chair, cards, { ...afterPlay(this.state, { chair, cards }), ...more });
  }

  /** The last play of a trick, and so of the round, is seen before somebody takes it. */
  protected netTrick({ max_id, cur_round_score }: TrickReport, more: Partial<State> = {}): Promise<void> {
    const { table } = this;
    const seen = this.restsAfterTrick ? 0 : (director.clock.elapsed() - this.#playedAt) / 1000;
    return this.change({ ...afterTrick(this.state), ...more } as Partial<State>, async () => {
      if (seen < this.trickSeconds && !(await table.wait(this.trickSeconds - seen))) return false;
      const seats = table.part(Seats);
      const winner = seats.players.get(seats.getRelativeSelfPosition(max_id));
      if (winner && cur_round_score) table.points.pay(winner.node);
      return true;
    });
  }
}
