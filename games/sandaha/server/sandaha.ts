import type { Body } from "#protocol/codec";
import { type MessageId, NetId, RoomType } from "#protocol/const";
import type { Answer, Move, RunningGame, Table } from "#server/game";
import { list, Refusal, whole } from "#server/read";
import { without } from "../../shared/cards";
import { pointsOf } from "../../shared/poker/cards";
import { BET_SECONDS, Betting, betTypeOf } from "../../shared/poker/server/betting";
import { shuffled } from "../../shared/random";
import {
  Bets,
  FORCED_SECONDS,
  NO_SUIT,
  NOBODY,
  type SdhCall,
  type SdhConfig,
  type SdhPlay,
  type SdhRoomRecord,
  type SdhSeatRecord,
} from "../messages";
import { type Bidding, beginBidding, call, choiceOf, chongGuan, chongGuanBid } from "../rules/bidding";
import { followHint } from "../rules/follow-hint";
import { type Order, orderOf } from "../rules/order";
import { playError, refusalOf } from "../rules/play";
import { dealOf, packOf, type SdhRoom, sdhRoom } from "../rules/room";
import {
  beginRound,
  bottomTimes,
  caughtCards,
  isOver,
  leadOf,
  play,
  type Round,
  seatOf,
  takesTheRest,
  winningSeat,
} from "../rules/round";
import { fromEach, Grade, gradeOf, gradeOfGivingUp, mayGiveUp, pointsFor } from "../rules/scoring";
import { SDH_Color, SDH_Global } from "../rules/sdh-global";
import { leadThatStands } from "../rules/tricks";
import { chooseBid, chooseBuried, choosePlay, chooseTrump } from "./bot";
import { KeptSuits } from "./kept-suits";
import { Match } from "./match";
import { Peeks } from "./peeks";
import { Surrender } from "./surrender";
import { stateOf, trumpsOf } from "./telling";

/** Seconds for each answer, where the players haven't agreed on more. */
const SECONDS = { bid: 15, trump: 20, bury: 30, first: 20, play: 15 };

/** More cards than any hand. */
const MOST_CARDS = 40;

/** In all packs of the family. */
const ALL_POINTS = 200;

const NOT_NOW = "现在不能投降";
/** Everybody has been told already why a move was refused. */
const TOLD = "";

/** The rounds of a room: one player against all others. Seats of the rules count from 0, chairs from 1. */
export class Sandaha implements RunningGame {
  readonly rules: SdhRoom;
  readonly #match: Match;

  // The running round, or the last one: the table stays as it is until the next deal.
  hands: readonly (readonly number[])[] = [];
  bottom: readonly number[] = [];
  bidding: Bidding | null = null;
  trump: number | null = null;
  betting: Betting | null = null;
  buried: readonly number[] = [];
  round: Round | null = null;
  surrender: Surrender | null = null;
  kept: KeptSuits | null = null;
  isOver = false;
  /** how often the cards of this round have been dealt in vain */
  #deals = 0;
  readonly #peeks = new Peeks(this);
  /** how many times the banker's dealt hand earns the stakes once more, with this bid */
  #chongGuan = 0;

  constructor(readonly table: Table) {
    this.rules = sdhRoom(table.options.subType, this.#params, table.type);
    this.#match = new Match(table, this.rules);
  }

  /** In a gold room it depends on the level how high players may bet. */
  get #params(): Body {
    const { table } = this;
    const { params } = table.options;
    return table.type === RoomType.gold ? { ...params, bet_type: betTypeOf(table) } : params;
  }

  get config(): SdhConfig {
    const agreed = this.table.seconds;
    const atLeast = (seconds: number) => Math.max(agreed, seconds);
    return {
      time_out_calling_score: atLeast(SECONDS.bid),
      time_out_setting_trump_card: atLeast(SECONDS.trump),
      time_out_putting_conceal_card: atLeast(SECONDS.bury),
      time_out_bet: BET_SECONDS,
      time_out_out_card: atLeast(SECONDS.play),
      time_out_first_out_card: atLeast(SECONDS.first),
    };
  }

  /** Before the trump is chosen, only the cards that are always trumps are. */
  get order(): Order {
    return orderOf(this.rules, this.trump ?? undefined);
  }

  /** 筷子: how many each seat holds, where they are counted. */
  get sticks(): readonly number[] | undefined {
    return this.#match.sticks;
  }

  get banker(): number {
    return this.bidding && this.bidding.seat < 0 ? this.bidding.bidder : -1;
  }

  // --- the deal and the bidding ---

  deal(): void {
    if (this.rules.drawsSeats && this.table.round === 1) this.#drawSeats();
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
    const { table, rules } = this;
    const { hand } = dealOf(rules);
    const players = rules.variant.players;
    const cards = this.#match.deck(packOf(rules), this.#deals > 0);
    this.hands = Array.from({ length: players }, (_, i) => cards.slice(i * hand, (i + 1) * hand));
    this.bottom = cards.slice(players * hand);
    Object.assign(this, {
      trump: null,
      betting: null,
      buried: [],
      round: null,
      surrender: null,
      kept: null,
      isOver: false,
    });
    this.bidding = beginBidding(this.order, this.hands, this.#match.opener);
    table.record();
    table.tell(NetId.S2C_SDH_GAME_CONFIG, this.config);
    table.tellEach(NetId.S2C_SDH_GAME_START, (chair) => ({
      cur_ju: table.round,
      hand_card_data: this.hands[chair - 1]!,
    }));
    this.#peeks.showAgain();
    this.#askBid();
  }

  /** What the last bid was, and what can be said now. */
  callOf(last: number): SdhCall {
    const bidding = this.bidding!;
    const { bids, mayPass, mayRaise } = choiceOf(bidding);
    return {
      last_call_user: last < 0 ? NOBODY : last + 1,
      last_call_score: bidding.calls[last] ?? 0,
      current_call_user: bidding.seat < 0 ? NOBODY : bidding.seat + 1,
      call_score_max: Math.max(0, ...bids),
      call_score_min: bids.length ? Math.min(...bids) : 0,
      enable_no_call: mayPass,
      enable_jia_pai: mayRaise,
      jiao_fen_jia_pai_player: bidding.raiser < 0 ? NOBODY : bidding.raiser + 1,
    };
  }

  #askBid(last = -1): void {
    const { table } = this;
    table.tell(NetId.S2C_SDH_CALL_SCORE, this.callOf(last));
    const seconds = this.config.time_out_calling_score;
    table.ask(this.bidding!.seat + 1, { moves: [NetId.C2S_SDH_GRAB_BANKER], seconds });
  }

  #bid(chair: number, bid: number, raises: boolean): void {
    const { table } = this;
    const next = call(this.bidding!, bid, raises);
    if (!next) throw new Refusal(bid ? `叫分要比别人${this.rules.rises ? "高" : "低"}` : "必须叫分");
    this.bidding = next;
    if (next.seat >= 0) {
      this.#askBid(chair - 1);
      return;
    }
    table.tell(NetId.S2C_SDH_CALL_SCORE, this.callOf(chair - 1));
    if (next.bidder < 0) {
      table.tell(NetId.S2C_SDH_RESEND_CARD, {});
      this.#deals++;
      this.#deal();
    } else this.#bank();
  }

  // --- the banker takes the bottom, names the trump and buries as many cards ---

  #bank(): void {
    const { table, banker, bottom, rules } = this;
    const times = chongGuan(rules, this.hands[banker]!);
    this.#chongGuan = this.bidding!.bid <= chongGuanBid(times) ? times : 0;
    this.hands = this.hands.map((hand, seat) => (seat === banker ? [...hand, ...bottom] : hand));
    const told = { banker_user: banker + 1, call_score: this.bidding!.bid };
    const open = { ...told, conceal_card: bottom };
    const sees = (chair: number) => rules.opensBottom || chair === banker + 1;
    table.tellEach(NetId.S2C_SDH_BANKER_INFO, (chair) => (sees(chair) ? open : told), open);
    this.#askBanker(NetId.C2S_SDH_MAIN_COLOR, this.config.time_out_setting_trump_card);
  }

  #askBanker(move: MessageId, seconds: number): void {
    this.table.ask(this.banker + 1, { moves: [move], seconds });
  }

  #chooseTrump(suit: number): void {
    const trump = suit << 4;
    const isOffered =
      trump <= SDH_Color.SDH_BLACK_COLOR_VALUE || this.rules.moreTrumps.some(({ main }) => main === trump);
    if (!isOffered) throw new Refusal();
    this.trump = trump;
    this.table.tell(NetId.S2C_SDH_SET_TRUMP_CARD, { trump_color: suit });
    if (this.rules.bets) {
      this.betting = new Betting(this.table);
      this.table.tell(NetId.S2C_SDH_BET, { chair_id: Bets.BEGIN });
      this.betting.ask(NetId.C2S_SDH_BET);
    } else this.#askToBury();
  }

  #bet(chair: number, bet: number): void {
    const { table } = this;
    const betting = this.betting!;
    betting.take(chair, bet);
    table.tell(NetId.S2C_SDH_BET, { chair_id: chair, bet, bet_max: betting.highest });
    if (!betting.isOver) return;
    table.tell(NetId.S2C_SDH_BET, { chair_id: Bets.OVER });
    this.#askToBury();
  }

  #askToBury(): void {
    this.#askBanker(NetId.C2S_SDH_BURIED_CARD, this.config.time_out_putting_conceal_card);
  }

  #bury(cards: readonly number[]): void {
    const { table, banker, bottom } = this;
    const left = without(this.hands[banker]!, cards);
    if (!left || cards.length !== bottom.length) throw new Refusal(`请埋 ${bottom.length} 张牌`);
    this.buried = cards;
    this.hands = this.hands.map((hand, seat) => (seat === banker ? left : hand));
    this.round = beginRound(this.order, banker, this.hands);
    this.kept = new KeptSuits(this.hands.length);
    this.surrender = new Surrender(this.table, banker, (isAgreed) => this.#voted(isAgreed));
    const open = { banker_conceal_card: cards };
    const hidden = { banker_conceal_card: [] };
    table.tellEach(NetId.S2C_SDH_PUT_CONCEAL_CARD, (chair) => (chair === banker + 1 ? open : hidden), open);
    if (this.#sweeps()) return;
    const wu_zhu_info = trumpsOf(this);
    if (wu_zhu_info.length) table.tell(NetId.S2C_SDH_WUZHU, { wu_zhu_info });
    this.#tellPlay({ last_out_user: NOBODY, last_out_cards: [], is_biggest: false });
    this.#askPlay(this.config.time_out_first_out_card);
  }

  // --- tricks ---

  /** Whoever follows can only play one thing, and has nothing to say with it. */
  get #isForced(): boolean {
    const round = this.round!;
    const lead = leadOf(round);
    if (!lead.length || !this.rules.variant.hurriesForced || this.kept!.hasToSay(round)) return false;
    return followHint(round.order, round.hands[seatOf(round)]!, lead).UpCardArr.length === lead.length;
  }

  #askPlay(seconds = this.config.time_out_out_card): void {
    this.table.ask(seatOf(this.round!) + 1, { moves: [NetId.C2S_SDH_OUT_CARD], seconds });
  }

  /** What a player could do now: what a bot would. */
  adviceFor(seat: number): readonly number[] {
    const { round } = this;
    if (!round || this.isOver || seatOf(round) !== seat) return [];
    return choosePlay(round, this.buried);
  }

  #tellPlay(played: Omit<SdhPlay, "is_last_turn" | "current_out_user" | "round_num">, isLast = false): void {
    const round = this.round!;
    const next = seatOf(round);
    const isTrickOver = round.plays.length === 0 && played.last_out_user !== NOBODY;
    const told: SdhPlay = {
      ...played,
      is_last_turn: isLast,
      current_out_user: isTrickOver ? NOBODY : next + 1,
      round_num: round.tricks.length + (isTrickOver ? 0 : 1),
    };
    const advice = isLast ? [] : this.adviceFor(next);
    const forNext = { ...told, auto_out_cards: advice, ...(this.#isForced && { is_unique_card: 1 }) };
    this.table.tellEach(
      NetId.S2C_SDH_OUT_CARD,
      (chair) => (chair === next + 1 && advice.length ? forNext : told),
      told,
    );
  }

  #play(cards: readonly number[], keeps: number): void {
    const round = this.round!;
    const { hands, order } = round;
    const seat = seatOf(round);
    const lead = leadOf(round);
    const error = playError(order, hands[seat]!, lead, cards);
    if (error) throw new Refusal(refusalOf(error));
    const others = hands.filter((_, other) => other !== seat);
    const stands = lead.length ? cards : leadThatStands(order, cards, others);
    if (stands.length < cards.length) {
      const failed = { err_code: SDH_Global.ERROR_THROW_FAILED, chair_id: seat + 1, out_cards: cards };
      this.table.tell(NetId.S2C_SDH_OUT_CARD_FAILED, failed);
      // The same question is still open, and its time runs on.
      if (!this.rules.playsFailed) throw new Refusal(TOLD);
    }
    this.#lay(stands, keeps);
  }

  #lay(cards: readonly number[], keeps = NO_SUIT, isLast = false): void {
    const before = this.round!;
    const seat = seatOf(before);
    const plays = [...before.plays, cards];
    const players = before.hands.length;
    const is_biggest = winningSeat(before.order, { leader: before.leader, plays }, players) === seat;
    this.round = play(before, cards);
    this.hands = this.round.hands;
    this.#tellPlay(
      {
        ...{ last_out_user: seat + 1, last_out_cards: cards, is_biggest },
        ...this.kept!.tell(before, this.round, keeps),
      },
      isLast,
    );
    if (this.round.plays.length === 0) this.#tellTrick();
    if (isOver(this.round)) this.#end();
    else if (!this.#sweeps()) this.#goOn();
  }

  /** Whoever has as many cards left as are asked for has no choice. */
  #goOn(): void {
    const round = this.round!;
    const hand = round.hands[seatOf(round)]!;
    if (hand.length === (leadOf(round).length || 1)) this.#lay(hand, NO_SUIT, true);
    else if (this.#isForced)
      this.table.ask(seatOf(round) + 1, {
        ...{ moves: [NetId.C2S_SDH_OUT_CARD], seconds: FORCED_SECONDS, isForced: true },
      });
    else this.#askPlay();
  }

  /** How the round would end for the banker with what the others have caught. */
  grade(caught = pointsOf(caughtCards(this.round!))): number {
    const { banker, tricks } = this.round!;
    const hasLostTrick = tricks.some(({ winner }) => winner !== banker);
    return gradeOf(this.rules, this.bidding!.bid, caught, hasLostTrick);
  }

  #tellTrick(): void {
    const round = this.round!;
    const { winner, plays } = round.tricks.at(-1)!;
    const caught = winner === round.banker ? [] : plays;
    this.table.tell(NetId.S2C_SDH_ADD_SCORE, {
      score: pointsOf(caught.flat()),
      multiple: Math.min(0, this.grade()),
      current_out_user: isOver(round) ? NOBODY : round.leader + 1,
      card_list: caught.map((cards) => cards.filter((card) => pointsOf([card]) > 0)),
    });
  }

  /** 无机动清光 */
  #sweeps(): boolean {
    const { hands, banker } = this.round!;
    if (!takesTheRest(this.round!)) return false;
    this.#finish({ end_type: SDH_Global.END_TYPE_NO_TRUMP_CARD, banker_cards: hands[banker]! });
    return true;
  }

  // --- giving up ---

  readonly anytime: Readonly<Record<string, Move>> = {
    [NetId.C2S_SDH_USE_PERSPECTIVE]: (chair) => this.#peeks.ask(chair),
    [NetId.C2S_SDH_SURRENDER]: (chair, { end_type }) => {
      if (this.isOver || chair !== this.banker + 1) throw new Refusal(NOT_NOW);
      const { END_TYPE_GIVE_UP, END_TYPE_FORCE_SURRENDER, END_TYPE_APPLY_SURRENDER } = SDH_Global;
      const { asksToGiveUp, forcedTimes } = this.rules.variant;
      if (end_type === END_TYPE_GIVE_UP && this.#mayGiveUp)
        this.#finish({ end_type, grade: gradeOfGivingUp(this.rules, this.bidding!.bid) });
      else if (!asksToGiveUp) throw new Refusal(NOT_NOW);
      else if (end_type === END_TYPE_FORCE_SURRENDER && this.round)
        this.#finish({ end_type, grade: Grade.大倒, times: forcedTimes });
      else if (end_type === END_TYPE_APPLY_SURRENDER && this.surrender?.mayAsk) this.surrender.ask();
      else throw new Refusal(NOT_NOW);
    },
  };

  get #mayGiveUp(): boolean {
    const { round, trump, rules, bidding } = this;
    if (!mayGiveUp(rules, bidding!.bid)) return false;
    return rules.variant.givesUpLate ? !round?.plays.length && !round?.tricks.length : trump === null;
  }

  /** Whether the others can hardly get more out of the round than what the banker offers. */
  #isEnough(): boolean {
    const { tricks, plays } = this.round!;
    const caught = pointsOf(caughtCards(this.round!));
    const left = ALL_POINTS - pointsOf([...tricks.flatMap((trick) => trick.plays.flat()), ...plays.flat()]);
    return this.grade(caught + left / 2) >= Math.min(Grade.垮庄, this.grade());
  }

  #voted(isAgreed: boolean): void {
    if (isAgreed) {
      const grade = Math.min(Grade.垮庄, this.grade());
      this.#finish({ end_type: SDH_Global.END_TYPE_APPLY_SURRENDER, grade });
    } else this.#askPlay();
  }

  // --- the end ---

  #end(): void {
    const round = this.round!;
    const times = bottomTimes(round);
    const caught = pointsOf(caughtCards(round)) + times * pointsOf(this.buried);
    this.#finish({ end_type: SDH_Global.END_TYPE_NORMAL, grade: this.grade(caught), caught, bottom: times });
  }

  #finish({
    end_type,
    caught = this.round ? pointsOf(caughtCards(this.round)) : 0,
    grade = this.grade(caught),
    times = 1,
    bottom = 0,
    banker_cards,
  }: {
    end_type: number;
    caught?: number;
    grade?: number;
    times?: number;
    bottom?: number;
    banker_cards?: readonly number[];
  }): void {
    const { table, rules, banker, bidding, betting } = this;
    const { bid, raiser } = bidding!;
    this.isOver = true;
    this.surrender?.stop();
    this.#remember(grade, end_type);
    const raised = raiser < 0 ? 1 : 2;
    const points = pointsFor(rules, {
      ...{ banker, bid, grade, caught, times: times * raised * (betting?.highest ?? 1) },
      ...(this.trump !== null && { main: this.trump }),
    });
    const more = fromEach(rules, banker, grade > 0 ? this.#chongGuan : 0);
    const sticks = this.#match.paySticks(grade > 0 ? banker : -1);
    const user_score = table.endRound(points.map((won, seat) => won + more[seat]! + (sticks?.[seat] ?? 0)));
    const isLast = table.isLastRound;
    table.tell(NetId.S2C_SDH_GAME_OVER, {
      end_type,
      multiple: grade,
      user_score,
      total_score: table.seats().map(({ score }) => score),
      conceal_score: pointsOf(this.buried),
      conceal_multi: bottom,
      conceal_card: this.bottom,
      banker_conceal_card: this.buried,
      caught,
      ...(banker_cards && { banker_cards }),
      ...(this.sticks && { kuai_zi: this.sticks }),
      ...(sticks && { kuai_zi_fen: sticks.map((won) => won * table.base) }),
      ...(more[banker]! > 0 && {
        user_chong_score: more.map((won) => won * table.base),
        user_chong_card: more.map((_, seat) => (seat === banker ? this.#chongGuan : 0)),
      }),
      is_game_over: Number(isLast),
    });
    if (isLast && table.type !== RoomType.gold) this.#match.tellResult();
  }

  #remember(grade: number, end_type: number): void {
    const { banker, round, hands, buried } = this;
    const hasWon = grade > 0;
    this.#match.remember({
      ...{ banker, hasWon, isChongGuan: hasWon && this.#chongGuan > 0 },
      hasGivenUp: end_type !== SDH_Global.END_TYPE_NORMAL && end_type !== SDH_Global.END_TYPE_NO_TRUMP_CARD,
      stack: [
        ...(round?.tricks.flatMap(({ plays }) => plays.flat()) ?? []),
        ...(round?.plays.flat() ?? []),
        ...hands.flat(),
        ...buried,
      ],
    });
  }

  dismissed(): void {
    this.surrender?.stop();
    // Nobody has won or lost the round that was broken off.
    this.isOver = true;
    this.#match.tellResult();
  }

  // --- requests ---

  readonly moves: Readonly<Record<string, Move>> = {
    [NetId.C2S_SDH_GRAB_BANKER]: (chair, { BrabScore, jia_pai }) =>
      this.#bid(chair, whole(BrabScore), jia_pai === true),
    [NetId.C2S_SDH_MAIN_COLOR]: (_, { MainColor }) => this.#chooseTrump(whole(MainColor)),
    [NetId.C2S_SDH_BET]: (chair, { bet }) => this.#bet(chair, whole(bet)),
    [NetId.C2S_SDH_BURIED_CARD]: (_, { BuriedData }) => this.#bury(cardsOf(BuriedData)),
    [NetId.C2S_SDH_OUT_CARD]: (_, { OutCardData, shou_color }) =>
      this.#play(cardsOf(OutCardData), Number(shou_color ?? NO_SUIT)),
    [NetId.C2S_SDH_SURRENDER_RESULT]: (chair, { agreed }) => this.surrender!.answer(chair, agreed === true),
  };

  refused(chair: number, id: string, msg: string): void {
    if (msg === TOLD) return;
    const { table } = this;
    if (id === NetId.C2S_SDH_GRAB_BANKER)
      table.tellOne(chair, NetId.S2C_SDH_CALL_SCORE, { ...this.callOf(-1), msg });
    else {
      const err_code = SDH_Global.ERROR_CARD_TYPE_ERROR;
      table.tellOne(chair, NetId.S2C_SDH_OUT_CARD_FAILED, { err_code, chair_id: chair, out_cards: [], msg });
    }
  }

  // --- who plays for those who are away ---

  choose(chair: number): Answer {
    const { rules, banker, hands, bidding, bottom } = this;
    const hand = hands[chair - 1]!;
    if (this.surrender?.isRunning) return [NetId.C2S_SDH_SURRENDER_RESULT, { agreed: this.#isEnough() }];
    if (this.round)
      return [
        NetId.C2S_SDH_OUT_CARD,
        { OutCardData: this.adviceFor(chair - 1), round_num: 0, shou_color: -1 },
      ];
    if (banker < 0) {
      const { bids, mayPass } = choiceOf(bidding!);
      const bid = chooseBid(rules, hand, bids, this.#deals);
      return [NetId.C2S_SDH_GRAB_BANKER, { BrabScore: mayPass ? bid : bid || bids[0]!, jia_pai: false }];
    }
    if (this.trump === null) return [NetId.C2S_SDH_MAIN_COLOR, { MainColor: chooseTrump(rules, hand) >> 4 }];
    if (this.betting && !this.betting.isOver) return [NetId.C2S_SDH_BET, { bet: 1 }];
    return [NetId.C2S_SDH_BURIED_CARD, { BuriedData: chooseBuried(this.order, hand, bottom.length) }];
  }

  // --- what the table looks like ---

  room(): SdhRoomRecord {
    return { params: this.#params, ...(this.bidding && { game_state_info: stateOf(this) }) };
  }

  seat(chair: number, viewer: number): SdhSeatRecord {
    if (!this.bidding || chair !== viewer) return {};
    const isBanker = chair === this.banker + 1;
    const advice = this.adviceFor(chair - 1);
    return {
      hand_card_data: this.hands[chair - 1]!,
      ...(advice.length && { auto_out_cards: advice }),
      ...((isBanker || this.#peeks.has(chair)) && { conceal_card: this.bottom }),
      ...(isBanker && { banker_conceal_card: this.buried }),
      ...(this.surrender?.isRunning && { voted: this.surrender.hasAnswered(chair) }),
    };
  }
}

const cardsOf = (cards: unknown): number[] => list(cards, MOST_CARDS, (card) => whole(card));
