/*
 * Ties the server's messages for a round to what the table shows. A deal, a finished trick or a
 * result is first turned into new state by the functions of the state module, and the board, the
 * hand, the stock and the seats are then drawn from that state. Results of a round and of the
 * match also go to the Results part as rows, worked out with the same room settings.
 */
import type { Handlers } from "#client/online/handlers";
import { Results } from "#client/table/results/results";
import { Seats } from "#client/table/seats";
import { TrickRound } from "#games/shared/poker/table/trick-round";
import { NetId } from "#protocol/const";
import type { DtzResult } from "../messages";
import type { DTZGameTable } from "./dtz-game-table";
import { rowsOf as groupsOf } from "./hand";
import { OwnMoves } from "./own-moves";
import { matchRows, roundResult } from "./result";
import { clear, type DtzState, dealt, readRoom, settled, withScores } from "./state";

/** What sets are called on the score board, by `jiFuPai`. */
const SETS: Readonly<Record<number, string>> = { 3: "筒子/地炸", 4: "喜牌", 5: "筒子/喜牌" };

/** A round of Datongzi as the player sees and plays it. */
export class DtzRound extends TrickRound<DtzState, DTZGameTable> {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_DATONGZI_GAME_START]: (deal) => this.deal(dealt(this.state, deal)),
      // withScores yields nothing but the scores, with each player's total kept. The trick itself
      // is read from the report by netTrick.
      [NetId.S2C_DATONGZI_OUT_CARD_ROUND_END]: (report) =>
        this.netTrick(report, withScores(this.state, report)),
      [NetId.S2C_DATONGZI_GAME_ROUND_END]: (result) => this.#netResult(result),
      [NetId.S2C_DATONGZI_GAME_TOTAL_END]: (match) =>
        this.table.part(Results).showMatch({ rows: matchRows(match, this.#room) }),
    };
  }

  protected override readonly moves = OwnMoves;
  protected override readonly read = readRoom;
  protected override readonly clear = clear;

  protected override get countsShown(): boolean {
    return this.table.params.xianShiYuPai === 1;
  }

  protected override get tellsLastCard(): boolean {
    return false;
  }

  /** Two partners have the same points, and a line together. A gold room has one round: its totals say nothing more. */
  protected override get scores() {
    const { table, state } = this;
    const sets = SETS[state.room.jiFuPai] ?? "喜牌";
    // Teams alternate by chair, as in roundResult, so the first two scores belong to different
    // teams and stand for both.
    const scores = table.areTeams ? state.scores.slice(0, 2) : state.scores;
    const teams = table.areTeams ? ["A 队", "B 队"] : undefined;
    const isGold = table.isGold();
    // Here `sets` is the number from the score, not the title above. The order must match the
    // titles: round 100, total 800 and sets 700 give [100, 800, 700], or [100, 700] in a gold
    // room.
    const numbers = scores.map(({ round, total, sets }) => (isGold ? [round, sets] : [round, total, sets]));
    return {
      titles: isGold ? ["本局分数", sets] : ["本局分数", "历史总分", sets],
      rows: this.rowsOf(numbers, teams),
    };
  }

  /**
   * Built anew at each reading, so it follows the room in the current state.
   */
  get #room() {
    return { jiFuPai: this.state.room.jiFuPai, areTeams: this.table.areTeams, isGold: this.table.isGold() };
  }

  protected override show(): void {
    const { state, table } = this;
    const { hand } = table;
    // The grouping depends on the room's options, so it is renewed from the state at every show,
    // before the inherited part runs.
    hand.groups = groupsOf(state.room);
    super.show();
    table.showStock(state.stock);
    if (!table.isGold()) this.#showPoints();
  }

  /** While the match's points stand on the board, the seats tell those of the round. */
  #showPoints(): void {
    const { phase, scores } = this.state;
    // Scores are listed from 0, chairs are counted from 1. Null replaces the number while the
    // phase is waiting.
    for (const [i, { round }] of scores.entries())
      this.table.part(Seats).change(i + 1, { shownScore: phase === "waiting" ? null : round });
  }

  async #netResult(result: DtzResult): Promise<void> {
    const { table } = this;
    // The settled state has to be in place first: the lines below read the own chair and the room
    // from this.state, not from the message.
    await this.change(settled(this.state, result));
    const told = roundResult(result, this.state.own, this.#room);
    // When showRound answers with something falsy, the closing call is skipped.
    if (!(await table.part(Results).showRound(told))) return;
    table.calls.end(told.verdict === "won");
  }
}
