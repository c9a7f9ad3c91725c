/*
 * Turns the server's messages into states and the states into what the table shows. A handler
 * builds the next state with a function from the state module, hands it to the inherited round,
 * and adds voices or toasts once that is done. show then sets the words, stakes and prompts anew
 * from the state alone, so nothing drawn there has to be remembered between messages. Chairs in
 * messages count from 1, places in the opening from 0, and seats on screen from the player's own.
 */
import { showToast } from "#client/framework/dialogs/tell";
import type { Handlers } from "#client/online/handlers";
import { Backgrounds } from "#client/table/backgrounds";
import { Results } from "#client/table/results/results";
import { Seats } from "#client/table/seats";
import { Label } from "#engine";
import type { PlaceReport } from "#games/shared/poker/messages";
import type { SeatLook } from "#games/shared/poker/table/shedding-seat-view";
import { TrickRound } from "#games/shared/poker/table/trick-round";
import { afterPlace } from "#games/shared/poker/table/trick-state";
import { NetId } from "#protocol/const";
import type { BbtzAnswer, BbtzQuestion, BbtzResult } from "../messages";
import {
  Answer,
  lastWords,
  NOBODY,
  QUESTIONS,
  questionIn,
  BBTZGameTablestatus as Status,
  sealsOf,
  stakesOf,
  wantBoth,
} from "../rules/opening";
import { doublesOf } from "../rules/scoring";
import type { BBTZGameTable } from "./bbtz-game-table";
import { OwnMoves } from "./own-moves";
import { matchRows, rowsOf } from "./result";
import {
  answered,
  asked,
  type BbtzState,
  clear,
  dealt,
  playing,
  readRoom,
  settled,
  withPlay,
  withTaken,
} from "./state";

/** A round as the player sees and plays it. */
export class BbtzRound extends TrickRound<BbtzState, BBTZGameTable> {
  override get handlers(): Handlers {
    // Four messages share this handler, because the status inside the answer tells which question
    // it belongs to.
    const answer = (answer: BbtzAnswer) => this.#netAnswer(answer);
    return {
      [NetId.S2C_TIANZHA_NOTIFY_CHUI_BEGIN]: (question) => this.#netQuestion(question),
      [NetId.S2C_TIANZHA_NOTIFY_STATE_CHANGE]: (question) => this.#netQuestion(question),
      [NetId.S2C_TIANZHA_NOTIFY_CHUI]: answer,
      [NetId.S2C_TIANZHA_CAL_BANKER]: answer,
      [NetId.S2C_TIANZHA_NOTIFY_DOU_DAO]: answer,
      [NetId.S2C_TIANZHA_NOTIFY_LEI_DAO]: answer,
      [NetId.S2C_TIANZHA_GAME_START]: (deal) => this.deal(dealt(this.state, deal)),
      [NetId.S2C_TIANZHA_OUT_CARD_NOTIFY]: async (notice) => {
        // The index is set only when somebody has to be named as the leader; the voice starts
        // before the turn is shown.
        if (notice.heiTaoSanIndex) this.table.calls.lead(this.#seatOf(notice.heiTaoSanIndex));
        await this.netTurn(notice, playing(this.state));
      },
      // Without cards no new state is built, and the missing cards are passed on in its place.
      [NetId.S2C_TIANZHA_OUT_CARD]: (report) =>
        this.netPlayed(report, report.cards && withPlay(this.state, report.cards, report.score_card_list)),
      // Each play has told it already.
      [NetId.S2C_TIANZHA_TABLE_SCORE]: () => {},
      [NetId.S2C_TIANZHA_OUT_CARD_ROUND_END]: (report) => this.netTrick(report, withTaken(report)),
      [NetId.S2C_TIANZHA_OUT_CARD_RANK]: (place) => this.#netPlace(place),
      [NetId.S2C_TIANZHA_GAME_ROUND_END]: (result) => this.#netResult(result),
      [NetId.S2C_TIANZHA_GAME_TOTAL_END]: (match) =>
        this.table.part(Results).showMatch({ rows: matchRows(match) }),
    };
  }

  protected override readonly restsAfterTrick = true;
  protected override readonly moves = OwnMoves;
  protected override readonly read = readRoom;
  protected override readonly clear = clear;

  protected override get countsShown(): boolean {
    const { room, phase } = this.state;
    // Card counts stay hidden during the questions, even in a room that shows them.
    return room.yuPaiCount === 1 && phase !== "asking";
  }

  /** Who sees all numbers needs no warning. */
  protected override lookOf(index: number, seat: number): SeatLook {
    const look = super.lookOf(index, seat);
    return { ...look, isLast: look.isLast && !look.left };
  }

  /** What both sides have taken, as soon as there are two. */
  protected override get scores() {
    const { taken, phase, banker } = this.state;
    // The banker here is a chair counted from 1, so 0 means there is none yet.
    if (phase === "asking" || !banker) return null;
    return {
      titles: [phase === "over" ? "总分" : "捡分"],
      rows: [
        { name: "庄", numbers: [taken.banker_score], cards: taken.banker_score_cards },
        { name: "闲", numbers: [taken.xian_score], cards: taken.xian_score_cards },
      ],
    };
  }

  /**
   * From a chair counted from 1 to a seat on screen, where 0 is the player's own.
   */
  #seatOf(chair: number): number {
    return this.table.part(Seats).getRelativeSelfPosition(chair);
  }

  protected override show(): void {
    super.show();
    const { state, table } = this;
    const grounds = table.part(Backgrounds);
    // The player's own word stands there.
    grounds.showName(!table.seatViews.get(0)!.pass.active, "pass");
    // On small phones the hands that a replay shows cover half of it.
    grounds.showName(!state.seats.some(({ hand }, i) => i + 1 !== state.own && hand.length > 0), "hands");
    const { opening, phase, room, isOutKing, turn, own } = state;
    const isAsking = phase === "asking";
    const question = isAsking ? questionIn(opening) : undefined;
    const stakes = stakesOf(opening);
    for (const [i, said] of opening.said.entries()) {
      const seat = this.#seatOf(i + 1);
      // The joker's mark is for the other seats only, and it goes when the round is over.
      const isKing = i === opening.king && seat !== 0 && phase !== "over";
      table.showWords(seat, {
        ...((isAsking && lastWords(opening, i)) || { text: "", isBold: false }),
        king: !isKing ? null : isAsking ? "shown" : isOutKing ? "out" : "held",
      });
      // The opening counts its banker from 0, so only NOBODY can stand for none; a test for zero
      // would drop the first chair.
      const pays = opening.banker !== NOBODY && opening.banker !== i;
      table.showStakes(seat, {
        seals: sealsOf(said, i, opening.banker),
        times: pays ? 2 ** doublesOf(stakes, i, room) : 0,
      });
    }
    const isAsked = turn.chairs.includes(own);
    const names = turn.chairs.map((chair) => table.part(Seats).of(chair)?.nick).join("、");
    // A replay shows neither prompt. In a live round the two exclude each other: who is asked
    // reads the question, the rest read whom they wait for.
    const live = question && !table.isReplay();
    table.node.need("about", Label).string = live && isAsked ? question.about : "";
    table.node.need("awaited", Label).string =
      live && !isAsked && names ? `等待 ${names} 选择${question.yes}或${question.no}` : "";
  }

  // --- messages ---

  async #netQuestion(question: BbtzQuestion): Promise<void> {
    // The hammer question opens a new round, so the table is reset before asked builds on the
    // state.
    if (question.status === Status.HAMMER) this.table.beginRound();
    await this.change(asked(this.state, question));
  }

  async #netAnswer(answer: BbtzAnswer): Promise<void> {
    // The state has to change first: wantBoth below must already find this answer in the opening.
    await this.change(answered(this.state, answer));
    // The question names the field that carries its answer, and the words that calls turns into a
    // voice.
    const { yes, no, field } = QUESTIONS.find(({ status }) => status === answer.status)!;
    this.table.calls.answer(this.#seatOf(answer.index), answer[field] === Answer.YES ? yes : no);
    if (answer.status === Status.BACK_SHOOT && wantBoth(this.state.opening))
      void showToast("两家反枪，由下家当庄");
  }

  async #netPlace(place: PlaceReport): Promise<void> {
    await this.update(afterPlace(this.state, place));
    // Only the first player to run out of cards is called; later places just change the state.
    if (place.rank === 1) this.table.calls.out(this.#seatOf(place.index));
  }

  async #netResult(result: BbtzResult): Promise<void> {
    const { table } = this;
    await this.change(settled(this.state, result));
    const rows = rowsOf(result);
    const told = { rows, isLast: result.is_game_over, seconds: result.opt_time };
    // When showRound yields nothing truthy, the closing sound is left out.
    if (!(await table.part(Results).showRound(told))) return;
    // Rows follow the chairs, so chair 1 is row 0. A gain of exactly 0 doesn't count as a win.
    table.calls.end(rows[this.state.own - 1]!.gain > 0);
  }
}
