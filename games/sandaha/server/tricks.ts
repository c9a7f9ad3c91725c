import { NetId, RoomType } from "#protocol/const";
import type { Answer, Table, Thought } from "#server/game";
import { Refusal } from "#server/read";
import { pointsOf } from "../../shared/poker/cards";
import { FORCED_SECONDS, NO_SUIT, NOBODY, type SdhPlay } from "../messages";
import { followHint } from "../rules/follow-hint";
import { secondsToSee } from "../rules/pace";
import { playError, refusalOf, suggestPlay } from "../rules/play";
import {
  bottomTimes,
  caughtCards,
  isOver,
  leadOf,
  play,
  type Round,
  seatOf,
  takesTheRest,
  trickNumber,
  winningSeat,
} from "../rules/round";
import { gradeOf } from "../rules/scoring";
import { SDH_Global } from "../rules/sdh-global";
import { leadThatStands } from "../rules/tricks";
import { choosePlay } from "./bot";
import { KeptSuits } from "./kept-suits";
import type { Finish } from "./result";
import { secondsAt } from "./seconds";
import { answerWith, type Turn } from "./stand-in";

/** A move is refused without a word: everybody has been told already, or it's no news. */
export const TOLD = "";

/** So often a throw may fail in one lead, where its player leads again: everybody sees each, and the replay keeps it. */
const MOST_FAILED = 5;

/** The cards are played, trick by trick. */
export class Tricks {
  readonly kept: KeptSuits;
  /** The throws that have failed in this lead. */
  #failed = 0;

  constructor(
    private readonly table: Table,
    public round: Round,
    private readonly bid: number,
    private readonly buried: readonly number[],
    private readonly end: (finish: Finish) => void,
  ) {
    this.kept = new KeptSuits(round.hands.length);
  }

  get hands(): readonly (readonly number[])[] {
    return this.round.hands;
  }

  get #toSee() {
    return secondsToSee(this.table.type === RoomType.gold);
  }

  /** What the others have caught so far. */
  get caught(): number {
    return pointsOf(caughtCards(this.round));
  }

  /** How the round would end for the banker with what the others have caught. */
  grade(caught = this.caught): number {
    const { banker, tricks, order } = this.round;
    const hasLostTrick = tricks.some(({ winner }) => winner !== banker);
    return gradeOf(order.room, this.bid, caught, hasLostTrick);
  }

  begin(): void {
    this.#tell({ last_out_user: NOBODY, last_out_cards: [], is_biggest: false });
    this.ask(secondsAt(this.table).time_out_first_out_card);
  }

  ask(seconds = secondsAt(this.table).time_out_out_card): void {
    this.table.ask(seatOf(this.round) + 1, {
      moves: [NetId.C2S_SDH_OUT_CARD],
      seconds,
      isForced: this.#isForced,
    });
  }

  play(trick: number | null, cards: readonly number[], keeps: number): void {
    const { round, table } = this;
    // It was meant for an earlier one, and comes late.
    if (trick !== trickNumber(round)) throw new Refusal(TOLD);
    const { hands, order } = round;
    const seat = seatOf(round);
    const lead = leadOf(round);
    const error = playError(order, hands[seat]!, lead, cards);
    if (error) throw new Refusal(refusalOf(error));
    const others = hands.filter((_, other) => other !== seat);
    const stands = lead.length ? cards : leadThatStands(order, cards, others);
    if (stands.length < cards.length) {
      const { playsFailed } = order.room;
      const isTooMuch = !playsFailed && this.#failed++ === MOST_FAILED;
      table.tell(NetId.S2C_SDH_OUT_CARD_FAILED, {
        err_code: SDH_Global.ERROR_THROW_FAILED,
        chair_id: seat + 1,
        out_cards: cards,
        ...(isTooMuch && { msg: `甩牌已经失败${MOST_FAILED}次，这次自动出最小的一张` }),
      });
      table.shows(this.#toSee.failedThrow);
      // The same question is still open, and its time runs on.
      if (!playsFailed && !isTooMuch) throw new Refusal(TOLD);
    }
    this.#lay(stands, keeps);
  }

  #lay(cards: readonly number[], keeps = NO_SUIT, isLast = false): void {
    const before = this.round;
    const { order, leader, hands } = before;
    const seat = seatOf(before);
    const plays = [...before.plays, cards];
    const is_biggest = winningSeat(order, { leader, plays }, hands.length) === seat;
    this.round = play(before, cards);
    this.#failed = 0;
    const suits = this.kept.tell(before, this.round, keeps);
    this.#tell({ last_out_user: seat + 1, last_out_cards: cards, is_biggest, ...suits }, isLast);
    if (this.round.plays.length === 0) this.#tellTrick();
    if (isOver(this.round)) this.#settle();
    else if (!this.sweeps()) this.#goOn();
  }

  /** Whoever has as many cards left as are asked for has no choice. */
  #goOn(): void {
    const { round } = this;
    const hand = round.hands[seatOf(round)]!;
    if (hand.length === (leadOf(round).length || 1)) this.#lay(hand, NO_SUIT, true);
    else this.ask(this.#isForced ? FORCED_SECONDS : undefined);
  }

  /** Whoever follows can only play one thing, and has nothing to say with it. */
  get #isForced(): boolean {
    const { round } = this;
    const { order, hands } = round;
    const lead = leadOf(round);
    if (!lead.length || !order.room.variant.hurriesForced || this.kept.hasToSay(round)) return false;
    return followHint(order, hands[seatOf(round)]!, lead).UpCardArr.length === lead.length;
  }

  #tell(played: Omit<SdhPlay, "is_last_turn" | "current_out_user" | "round_num">, isLast = false): void {
    const { round } = this;
    const next = seatOf(round);
    const isTrickOver = round.plays.length === 0 && played.last_out_user !== NOBODY;
    const told: SdhPlay = {
      ...played,
      is_last_turn: isLast,
      current_out_user: isTrickOver ? NOBODY : next + 1,
      round_num: round.tricks.length + (isTrickOver ? 0 : 1),
    };
    const forNext = () => {
      const advice = this.adviceFor(next);
      if (!advice.length) return told;
      return { ...told, auto_out_cards: advice, ...(this.#isForced && { is_unique_card: 1 }) };
    };
    this.table.tellEach(
      NetId.S2C_SDH_OUT_CARD,
      (chair) => (chair === next + 1 && !isLast ? forNext() : told),
      told,
    );
  }

  #tellTrick(): void {
    const { round } = this;
    const { winner, plays } = round.tricks.at(-1)!;
    const caught = winner === round.banker ? [] : plays;
    this.table.tell(NetId.S2C_SDH_ADD_SCORE, {
      score: pointsOf(caught.flat()),
      multiple: Math.min(0, this.grade()),
      current_out_user: isOver(round) ? NOBODY : round.leader + 1,
      card_list: caught.map((cards) => cards.filter((card) => pointsOf([card]) > 0)),
    });
    this.table.shows(this.#toSee.trick);
  }

  /** 无机动清光 */
  sweeps(): boolean {
    const { hands, banker } = this.round;
    if (!takesTheRest(this.round)) return false;
    this.end({ end_type: SDH_Global.END_TYPE_NO_TRUMP_CARD, banker_cards: hands[banker]! });
    return true;
  }

  /** The last trick is over, and its winner has the bottom. */
  #settle(): void {
    const bottom = bottomTimes(this.round);
    const caught = this.caught + bottom * pointsOf(this.buried);
    this.end({ end_type: SDH_Global.END_TYPE_NORMAL, caught, bottom });
  }

  /** What a player could do now: what a bot would. */
  adviceFor(seat: number): readonly number[] {
    return seatOf(this.round) === seat ? choosePlay(this.round, this.buried) : [];
  }

  choose(): Thought {
    const { order, ...round } = this.round;
    const { options, type } = this.table;
    const seat = seatOf(this.round);
    const sight: Turn = {
      round: { ...round, hands: round.hands.map((hand, i) => (i === seat ? hand : hand.map(() => 0))) },
      trump: order.main,
      buried: seat === round.banker ? this.buried : [],
      room: [options.subType, options.params, type],
    };
    return { sight };
  }

  plain(): Answer {
    const { round } = this;
    return answerWith(round, suggestPlay(round.order, round.hands[seatOf(round)]!, leadOf(round)));
  }
}
