/*
 * Takes the server's messages through a round of Qianfen, from the cut over the deal and the
 * tricks to the bottom cards and the result. Most handlers work out the new values with a function
 * from `./state` and pass them to the inherited `change`; deals, plays and tricks go through
 * inherited methods of their own. `show` sets the table from the state alone, so whatever it needs
 * has to be in `QfState`.
 */
import type { Handlers } from "#client/online/handlers";
import { nobodysTurn } from "#client/table/clocks";
import { Results } from "#client/table/results/results";
import { Seats } from "#client/table/seats";
import { Label } from "#engine";
import { ordered } from "#games/shared/poker/ranks";
import type { NamedLook } from "#games/shared/poker/table/named-seat-view";
import { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";
import { TrickRound } from "#games/shared/poker/table/trick-round";
import { NetId } from "#protocol/const";
import type { QfBottom, QfCut, QfCutNotice, QfResult } from "../messages";
import { QFLogicType } from "../rules/plays";
import { qfRules } from "../rules/turn";
import { OwnMoves } from "./own-moves";
import type { QFGameTable } from "./qf-game-table";
import { matchRows, roundResult } from "./result";
import { afterBottom, afterCutNotice, clear, dealt, type QfState, readRoom, settled, withXi } from "./state";

/** Before the deck is there to be cut. */
const BEGINNING_SECONDS = 0.8;
/** How long the bottom cards are seen before the result. */
const BOTTOM_SECONDS = 2;

/** A round of Qianfen as the player sees and plays it. */
export class QfRound extends TrickRound<QfState, QFGameTable> {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_YJ_QIANFEN_QIEPAI_NOTIFY]: (notice) => this.#netCutNotice(notice),
      [NetId.S2C_YJ_QIANFEN_QIEPAI_OVER]: (cut) => this.#netCut(cut),
      [NetId.S2C_YJ_QIANFEN_GAME_START]: (deal) => this.deal(dealt(this.state, deal)),
      // `roundXiFen` holds sums for the round, not what was just added: `withXi` replaces the old
      // sum and moves the total by the difference. From 100 to 200, a total of 300 becomes 400,
      // and the same report twice changes nothing more.
      [NetId.S2C_YJ_QIANFEN_OUT_CARD]: (report) =>
        this.netPlayed(report, withXi(this.state, report.roundXiFen)),
      [NetId.S2C_YJ_QIANFEN_OUT_CARD_ROUND_END]: (report) =>
        this.netTrick(report, { scores: report.group_score }),
      [NetId.S2C_YJ_QIANFEN_GAME_ROUND_END_DI_CARDS]: (bottom) => this.#netBottom(bottom),
      [NetId.S2C_YJ_QIANFEN_GAME_ROUND_END]: (result) => this.#netResult(result),
      [NetId.S2C_YJ_QIANFEN_GAME_TOTAL_END]: (match) =>
        this.table.part(Results).showMatch({ rows: matchRows(match) }),
    };
  }

  protected override readonly moves = OwnMoves;
  protected override readonly read = readRoom;
  protected override readonly clear = clear;

  /** A gold room has one round: its totals say nothing more. */
  protected override get scores() {
    const { scores } = this.state;
    return this.table.isGold()
      ? {
          titles: ["本局分数", "喜分"],
          rows: this.rowsOf(scores.map(({ round, roundXi }) => [round, roundXi])),
        }
      : {
          titles: ["本局分数", "历史总分", "喜分", "总喜分"],
          rows: this.rowsOf(
            scores.map(({ round, total, roundXi, totalXi }) => [round, total, roundXi, totalXi]),
          ),
        };
  }

  /** Of two bombs the one with more cards wins: nobody should have to count them. */
  protected override lookOf(index: number, seat: number): NamedLook {
    const look = super.lookOf(index, seat);
    const size = look.last?.length ?? 0;
    // Before a seat has played, an empty list is read and `?.` covers a missing play. Anything but
    // a bomb keeps the inherited name.
    const isBomb = qfRules.readPlay(look.last ?? [], this.state.room)?.kind === QFLogicType.BOMB;
    return { ...look, ...(isBomb && { name: `${size}张` }) };
  }

  protected override show(): void {
    super.show();
    const { state, table } = this;
    const { phase, cutter, own, bottom } = state;
    table.showBottom(bottom);
    const isCutting = phase === "cutting";
    // Every phase but "cutting" passes null, which destroys the cards of the deck.
    table.deck.show(isCutting ? (cutter === own ? "own" : "other") : null);
    // The button has a clock of its own.
    table.node.need("callButtons").active = isCutting && cutter === own;
    table.node.need("OperationBtnManager0").active = !isCutting;
    // The tip is for those who wait: it stays empty for the cutter, and when no seat is found.
    const name = cutter === own ? undefined : table.part(Seats).of(cutter)?.nick;
    table.node.need("cutCardTip", Label).string = name ? `等待 ${name} 切牌` : "";
    // `afterBottom` fills `turned` and sets `bottom` to 0 in one step, so the count gives way to
    // the open cards.
    table.node.need("bottom/title").active = state.turned.length > 0;
    table.node.need("bottom/OutCardManager3", PokerOutCardManager).data = ordered(state.turned);
  }

  // --- messages ---

  async #netCutNotice(notice: QfCutNotice): Promise<void> {
    const { table } = this;
    table.beginRound();
    table.calls.begin();
    // `afterCutNotice` also clears the last round, but keeps the totals of the match.
    await this.change(afterCutNotice(this.state, notice), () => table.wait(BEGINNING_SECONDS));
  }

  async #netCut({ qie_count, qie_card, outcard_index }: QfCut): Promise<void> {
    const { table } = this;
    const seats = table.part(Seats);
    const player = seats.players.get(seats.getRelativeSelfPosition(outcard_index))!;
    // Nobody waits for it any more.
    await this.change({ cutter: 0, turn: nobodysTurn });
    // `turn` needs the cards that `show` destroys for the phase "cut", so it has to take its card
    // before the table is drawn for that phase.
    await this.change({ phase: "cut" }, () => table.deck.turn(qie_count, qie_card, player.node));
  }

  /** Whoever comes back to a result has seen how it came about. */
  async #netBottom(bottom: QfBottom): Promise<void> {
    // Read before anything below can change the state.
    const isNews = this.state.phase === "playing";
    this.table.part(Results).roundEnds();
    // The points of the bottom go to the chair `shangYouIndex`, counted from 1.
    await this.change(afterBottom(this.state, bottom));
    if (isNews) await this.table.wait(BOTTOM_SECONDS);
  }

  async #netResult(result: QfResult): Promise<void> {
    const { table } = this;
    await this.change(settled(this.state, result));
    const { own } = this.state;
    const told = roundResult(result, own);
    if (!(await table.part(Results).showRound(told))) return;
    // For gold there is no verdict, so a gain above 0 decides: 120 is enough, though another chair
    // has 300.
    if (told.verdict ? told.verdict === "won" : told.rows[own - 1]!.gain > 0) table.calls.end(true);
  }
}
