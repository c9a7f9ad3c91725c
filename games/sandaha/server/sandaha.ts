/*
 * Takes a table through its rounds by building one phase object after another and letting each
 * hand over to the next by callback. A deal makes an Auction, which leads to a Bank, which leads
 * to Tricks with a Surrender beside it; their finish, or the banker giving up, ends in settle. The
 * phases stay in fields that the getters, the moves and the told state read, the furthest one
 * counting, so a deal has to clear the later ones. Moves are looked up by message id and passed to
 * the phase they belong to.
 */
import type { RoomParams } from "#protocol/bodies/rooms";
import { NetId, RoomType } from "#protocol/const";
import type { Answer, Move, RunningGame, Table, Thought } from "#server/game";
import { list, numberIn, Refusal, whole } from "#server/read";
import { dealing } from "../../shared/poker/pace";
import { betTypeOf } from "../../shared/poker/server/betting";
import { shuffled } from "../../shared/random";
import { NO_SUIT, type SdhRoomRecord, type SdhSeatRecord } from "../messages";
import { orderOf } from "../rules/order";
import type { SdhParams } from "../rules/params";
import { asPlayed, dealOf, packOf, type SdhRoom, sdhRoom } from "../rules/room";
import { beginRound } from "../rules/round";
import { Grade, gradeOfGivingUp, mayGiveUp } from "../rules/scoring";
import { SDH_Global } from "../rules/sdh-global";
import { Auction } from "./auction";
import { Bank } from "./bank";
import { Match } from "./match";
import { Peeks } from "./peeks";
import { type Finish, settle } from "./result";
import { secondsAt } from "./seconds";
import { Surrender } from "./surrender";
import { stateOf, trumpsOf } from "./telling";
import { TOLD, Tricks } from "./tricks";

/** More cards than any hand. */
const MOST_CARDS = 40;

const NOT_NOW = "现在不能投降";

/**
 * The rounds of a room: one player against all others. A round goes from phase to phase, and each knows its own rules.
 * Seats of the rules count from 0, chairs from 1.
 */
export class Sandaha implements RunningGame {
  readonly rules: SdhRoom;
  readonly match: Match;
  readonly #peeks = new Peeks(this);
  /** how often the cards of this round have been dealt in vain */
  #deals = 0;

  // The phases of the running round, or of the last one: the table stays as it is until the next deal.
  bottom: readonly number[] = [];
  /**
   * Null before the first deal. Later phases are added beside it without clearing it, so bid and
   * banker can still be read from here during the tricks.
   */
  auction: Auction | null = null;
  bank: Bank | null = null;
  tricks: Tricks | null = null;
  surrender: Surrender | null = null;
  isOver = false;

  constructor(readonly table: Table<SdhParams>) {
    // #params reads this.table, which the parameter property has set before this body runs.
    this.rules = sdhRoom(table.options.subType, this.#params, table.type);
    this.match = new Match(table, this.rules);
  }

  /** In a gold room it depends on the level how high players may bet. */
  get #params(): RoomParams & SdhParams {
    const { table } = this;
    const { params } = table.options;
    // Only a copy gets the bet_type of the level; the options of the table stay as they are.
    return table.type === RoomType.gold ? { ...params, bet_type: betTypeOf(table) } : params;
  }

  get #phase(): Auction | Bank | Tricks {
    // Latest first, because the earlier phases stay set: during the tricks all three exist, and
    // only the tricks hold the hands as they are now.
    return this.tricks ?? this.bank ?? this.auction!;
  }
  get hands(): readonly (readonly number[])[] {
    return this.#phase.hands;
  }
  get banker(): number {
    // A seat, not a chair. Without an auction it is -1, so banker + 1 gives 0, which matches no
    // chair.
    return this.auction?.banker ?? -1;
  }

  // --- a round ---

  deal(): void {
    if (this.rules.drawsSeats && this.table.round === 1) this.#drawSeats();
    // Reset here and not in #deal, which runs again within the same round when an auction finds no
    // banker.
    this.#deals = 0;
    this.#peeks.forget();
    this.#deal();
  }

  #drawSeats(): void {
    const { table } = this;
    const chairs = table.seats().map(({ chair }) => chair);
    const updat_user_info = table.reseat(shuffled(chairs, table.random));
    table.tellEach(NetId.S2C_SDH_CHANGE_CHAIRS, (me_new_chair_id) => ({ me_new_chair_id, updat_user_info }));
  }

  #deal(): void {
    const { table, rules, match } = this;
    const { hand } = dealOf(rules);
    const { players } = rules.variant;
    const mixed = table.shuffled(packOf(rules));
    const cards = rules.onlyCut ? asPlayed(rules, mixed, table.random) : mixed;
    // Seat i gets one unbroken slice: with 4 players and 25 cards a hand, seat 2 gets cards 50 to
    // 74, and the bottom starts at card 100.
    const hands = Array.from({ length: players }, (_, i) => cards.slice(i * hand, (i + 1) * hand));
    this.bottom = cards.slice(players * hand);
    this.auction = new Auction(table, rules, hands, match.opener, this.#deals, () => this.#bank());
    // Left standing, the old bank or tricks would still be taken for the current phase.
    this.bank = null;
    this.tricks = null;
    this.surrender = null;
    this.isOver = false;
    table.record();
    table.tell(NetId.S2C_SDH_GAME_CONFIG, secondsAt(table));
    table.tellEach(NetId.S2C_SDH_GAME_START, (chair) => ({
      cur_ju: table.round,
      hand_card_data: hands[chair - 1]!,
    }));
    table.shows(dealing(hand, table.type === RoomType.gold).all);
    this.#peeks.showAgain();
    // Bidding opens last, after the players have been sent their hands.
    this.auction.ask();
  }

  #bank(): void {
    const { table, rules, bottom } = this;
    const { banker, bidding, hands } = this.auction!;
    // Nobody became banker: the same round is dealt again. The count goes up before #deal because
    // the new Auction is given it, 0 for the first deal and 1 for the second.
    if (banker < 0) {
      table.tell(NetId.S2C_SDH_RESEND_CARD, {});
      this.#deals++;
      this.#deal();
      return;
    }
    this.bank = new Bank(table, rules, bidding, hands, bottom, () => this.#play());
    // Begun after the assignment, since #play reads this.bank as soon as the callback comes.
    this.bank.begin();
  }

  #play(): void {
    const { table, rules, banker } = this;
    const { trump, hands, buried } = this.bank!;
    const end = (finish: Finish) => this.#end(finish);
    // Trump has to be chosen by now, as the order of the cards is built from it. The hands come
    // from the bank, not from the auction.
    const round = beginRound(orderOf(rules, trump!), banker, hands);
    this.tricks = new Tricks(table, round, this.auction!.bidding.bid, buried, end);
    this.surrender = new Surrender(table, this.tricks, end);
    // If this is true, nobody is told trump counts or asked for a card.
    if (this.tricks.sweeps()) return;
    // Has to come after this.tricks is set and before the first card, or the list would be empty.
    const wu_zhu_info = trumpsOf(this);
    if (wu_zhu_info.length) table.tell(NetId.S2C_SDH_WUZHU, { wu_zhu_info });
    this.tricks.begin();
  }

  #end(finish: Finish): void {
    // Set before settling, so that a state told from there on has the status OVER.
    this.isOver = true;
    // A vote still running would otherwise reach its time limit after the round has ended.
    this.surrender?.stop();
    settle(this, finish);
  }

  dismissed(): void {
    this.surrender?.stop();
    // Nobody has won or lost the round that was broken off.
    this.isOver = true;
    this.match.dismissed();
  }

  // --- what players do ---

  readonly moves: Readonly<Record<string, Move>> = {
    [NetId.C2S_SDH_GRAB_BANKER]: (chair, { BrabScore, jia_pai }) =>
      this.auction!.bid(chair, whole(BrabScore), jia_pai === true),
    [NetId.C2S_SDH_MAIN_COLOR]: (_, { MainColor }) => this.bank!.chooseTrump(whole(MainColor)),
    [NetId.C2S_SDH_BET]: (chair, { bet }) => this.bank!.bet(chair, whole(bet)),
    [NetId.C2S_SDH_BURIED_CARD]: (_, { BuriedData }) => this.bank!.bury(cardsOf(BuriedData)),
    [NetId.C2S_SDH_OUT_CARD]: (_, { OutCardData, round_num, shou_color }) =>
      this.tricks!.play(numberIn(round_num), cardsOf(OutCardData), numberIn(shou_color) ?? NO_SUIT),
    // Anything but a literal true counts as a no.
    [NetId.C2S_SDH_SURRENDER_RESULT]: (chair, { agreed }) => this.surrender!.answer(chair, agreed === true),
  };

  readonly anytime: Readonly<Record<string, Move>> = {
    [NetId.C2S_SDH_USE_PERSPECTIVE]: (chair) => this.#peeks.ask(chair),
    [NetId.C2S_SDH_SURRENDER]: (chair, { end_type }) => {
      // For the banker alone, and just while the round runs. With no banker this compares with
      // chair 0 and refuses everybody.
      if (this.isOver || chair !== this.banker + 1) throw new Refusal(NOT_NOW);
      const { END_TYPE_GIVE_UP, END_TYPE_FORCE_SURRENDER, END_TYPE_APPLY_SURRENDER } = SDH_Global;
      const { asksToGiveUp, forcedTimes } = this.rules.variant;
      // Tried first, as it doesn't depend on asksToGiveUp. Where it isn't allowed, the request
      // falls through to the refusals below.
      if (end_type === END_TYPE_GIVE_UP && this.#mayGiveUp)
        this.#end({ end_type, grade: gradeOfGivingUp(this.rules, this.auction!.bidding.bid) });
      else if (!asksToGiveUp) throw new Refusal(NOT_NOW);
      else if (end_type === END_TYPE_FORCE_SURRENDER && this.tricks)
        this.#end({ end_type, grade: Grade.大倒, times: forcedTimes });
      else if (end_type === END_TYPE_APPLY_SURRENDER && this.surrender?.mayAsk) this.surrender.ask();
      else throw new Refusal(NOT_NOW);
    },
  };

  get #mayGiveUp(): boolean {
    const { rules, bank, tricks } = this;
    if (!mayGiveUp(rules, this.auction!.bidding.bid)) return false;
    // Without givesUpLate the chance ends once trump is chosen.
    if (!rules.variant.givesUpLate) return bank!.trump === null;
    // Otherwise it lasts until the first card. Both lists count: one finished trick is enough to
    // refuse, even if the running one is still empty. Before the tricks begin both are undefined,
    // which allows it.
    return !tricks?.round.plays.length && !tricks?.round.tricks.length;
  }

  refused(chair: number, id: string, msg: string): void {
    if (msg === TOLD) return;
    const { table } = this;
    if (id === NetId.C2S_SDH_GRAB_BANKER)
      table.tellOne(chair, NetId.S2C_SDH_CALL_SCORE, { ...this.auction!.callOf(), msg });
    else {
      // All other refused moves, a bet or a trump too, are answered as a failed play without
      // cards; the reason is in msg.
      const err_code = SDH_Global.ERROR_CARD_TYPE_ERROR;
      table.tellOne(chair, NetId.S2C_SDH_OUT_CARD_FAILED, { err_code, chair_id: chair, out_cards: [], msg });
    }
  }

  /** For bots, and for those who are away. */
  choose(chair: number): Answer | Thought {
    // The tricks remain the current phase during a vote, so the vote has to be looked at first.
    return this.surrender?.isRunning ? this.surrender.choose() : this.#phase.choose(chair);
  }

  plain(chair: number): Answer {
    if (this.surrender?.isRunning) return this.surrender.choose();
    // Unlike choose, this takes the plain answer of the tricks; bank and auction have no separate
    // one here.
    return this.tricks?.plain() ?? (this.bank ?? this.auction!).choose(chair);
  }

  // --- what the table looks like ---

  room(): SdhRoomRecord {
    return { params: this.#params, ...(this.auction && { game_state_info: stateOf(this) }) };
  }

  seat(chair: number, viewer: number): SdhSeatRecord {
    // Nobody gets another chair's cards: for any other viewer the record is empty.
    if (!this.auction || chair !== viewer) return {};
    const isBanker = chair === this.banker + 1;
    const asked = this.table.asked(chair);
    const advice = this.isOver ? [] : (this.tricks?.adviceFor(chair - 1) ?? []);
    return {
      hand_card_data: this.hands[chair - 1]!,
      ...(advice.length && { auto_out_cards: advice }),
      ...(asked?.isForced && { forced_seconds: asked.secondsLeft }),
      ...((isBanker || this.#peeks.has(chair)) && { conceal_card: this.bottom }),
      ...(isBanker && { banker_conceal_card: this.bank?.buried ?? [] }),
    };
  }
}

const cardsOf = (cards: unknown): number[] => list(cards, MOST_CARDS, (card) => whole(card));
