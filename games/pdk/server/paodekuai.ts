import { without } from "#games/shared/cards";
import { NetId, RoomType } from "#protocol/const";
import type { Answer, Points, RunningGame, Table } from "#server/game";
import { list, Refusal, whole } from "#server/read";
import { Bets, LAST_PLAY, type PdkDeal, type PdkMatchResult } from "../messages";
import { roomOf } from "../rules/room";
import { deal, mayPass, nextBanker, play, type Round, turnOf } from "../rules/round";
import { bombPoints, isShutOut, payerOf, pointsOf } from "../rules/scoring";
import { canPlay, judge, offersFor } from "../rules/turn";
import { Betting, betTypeOf } from "./bets";
import { chooseCards } from "./bot";

/** `status` of a room that has dealt: while players bet, and while they play. */
const Status = { BETTING: 99, PLAYING: 101 } as const;

/** Before the server passes for who has nothing to play: the others see that it was their turn. */
const PASS_MS = 1000;

/** The rounds of a room. Seats of the rules count from 0, chairs from 1. */
export class Paodekuai implements RunningGame {
  readonly #room;
  #round: Round | null = null;
  #betting: Betting | null = null;
  /** What each seat has played since somebody last led; a pass is an empty play, and stays until the winner leads. */
  #lastPlays: (readonly number[] | null)[] = [];
  #banker: number | undefined;
  #results: PdkMatchResult[] = [];

  constructor(private readonly table: Table) {
    const { subType: sub_type, players: count_limit, params } = table.options;
    this.#room = roomOf({ roomInfo: { sub_type, count_limit, params: this.#params(params) } });
  }

  // --- a round ---

  deal(): void {
    const { table } = this;
    const round = deal(this.#room, table.random, this.#banker, table.shuffled(this.#room.deck));
    this.#round = round;
    this.#lastPlays = round.hands.map(() => null);
    table.record();
    this.#betting = table.type === RoomType.gold && betTypeOf(table) > 0 ? new Betting(table) : null;
    if (this.#betting) {
      this.#betting.begin((chair) => this.#dealFor(chair));
      return;
    }
    table.tellEach(NetId.S2C_PDK_GAME_START, (chair) => this.#dealFor(chair));
    this.#askNext();
  }

  #dealFor(chair: number): PdkDeal {
    const { banker, hands, must, rest } = this.#round!;
    return {
      host_id: banker + 1,
      cur_ju: this.table.round,
      cards: hands[chair - 1]!,
      ...(must !== undefined && { need_out_3: must }),
      // Only how many there are: nobody may know them yet.
      rest_cards: rest.map(() => 0),
    };
  }

  readonly moves = {
    [NetId.C2S_PDK_OUT_CARD]: (chair: number, { card_data }: { card_data?: unknown }) =>
      this.#play(
        chair,
        list(card_data, 20, (card) => whole(card)),
      ),

    [NetId.C2S_PDK_BET]: (chair: number, { bet }: { bet?: unknown }) => {
      const betting = this.#betting!;
      betting.take(chair, whole(bet));
      if (!betting.isOver) return;
      const host_id = this.#round!.banker + 1;
      this.table.tell(NetId.S2C_PDK_BET, { index: Bets.OVER, host_id, bet_max: betting.highest });
      this.#askNext();
    },
  };

  #play(chair: number, cards: readonly number[]): void {
    const before = this.#round!;
    const after = play(before, cards);
    if (!after) throw new Refusal(cards.length ? reasonOf(cards, before) : "有牌可出，不能不要");
    this.#round = after;
    const isFirst = before.standing.length === 0;
    this.#lastPlays = this.#lastPlays.map((last, seat) => {
      if (seat === chair - 1) return cards;
      return isFirst || seat === after.seat ? null : last;
    });

    const left = after.hands[chair - 1]!.length;
    this.table.tell(NetId.S2C_PDK_OUT_CARD, {
      index: chair,
      cur_user: after.seat + 1,
      out_card_data: cards,
      left_num: after.isOver ? LAST_PLAY : left,
      baoting: left === 1,
      show_btn: true,
      left_time: this.#hasToPass(after) ? 0 : this.table.seconds,
    });
    this.#payBombs(before, after);
    if (after.isOver) this.#finish(after);
    else this.#askNext();
  }

  /** Who must beat and can't has no choice: the server passes for them. */
  #askNext(): void {
    const round = this.#round!;
    const chair = round.seat + 1;
    if (this.#hasToPass(round)) this.table.after(PASS_MS, () => this.#play(chair, []));
    else this.table.ask(chair, { moves: [NetId.C2S_PDK_OUT_CARD] });
  }

  #hasToPass(round: Round): boolean {
    return round.room.mustBeat && round.standing.length > 0 && !canPlay(turnOf(round));
  }

  /** For gold, a bomb is paid at once. Friends settle it with the round. */
  #payBombs(before: Round, after: Round): void {
    if (this.table.type !== RoomType.gold) return;
    const owner = after.bombs.findIndex((count, seat) => count > before.bombs[seat]!);
    if (owner < 0) return;
    const paid = this.table.pay(bombPoints(owner, this.#room.players, this.#times));
    const chiars_score = paid.map((add_score, seat) => ({ index: seat + 1, add_score }));
    this.table.tell(NetId.S2C_PDK_BOMB_SCORE, { chiars_score });
  }

  get #times(): number {
    return this.#betting?.highest ?? 1;
  }

  #finish(round: Round): void {
    const { table } = this;
    this.#banker = nextBanker(round);
    const unpaid = table.type === RoomType.gold ? { ...round, bombs: round.hands.map(() => 0) } : round;
    const points: Points = pointsOf(unpaid, this.#times);
    const gains = table.endRound(points);
    const players = gains.map((score, seat) => ({
      index: seat + 1,
      score,
      total_score: table.seat(seat + 1).score,
      zhai: round.bombs[seat]!,
      is_chuntian: isShutOut(round, seat),
      is_baopei: payerOf(round) === seat,
      hands: round.hands[seat]!,
    }));
    this.#results = players.map(({ index, score, total_score, zhai }, seat) => ({
      index,
      total_score,
      total_zhai: zhai + (this.#results[seat]?.total_zhai ?? 0),
      scoreSet: [...(this.#results[seat]?.scoreSet ?? []), score],
    }));
    const over = table.isLastRound && table.type !== RoomType.gold;
    table.tell(NetId.S2C_PDK_RESULT, {
      players,
      rest_cards: round.rest,
      ...(over && { results: this.#results }),
    });
  }

  // --- who plays for those who are away ---

  choose(): Answer {
    if (this.#betting && !this.#betting.isOver) return [NetId.C2S_PDK_BET, { bet: 1 }];
    return [NetId.C2S_PDK_OUT_CARD, { card_data: chooseCards(this.#round!, this.table.random) }];
  }

  plain(): Answer {
    const round = this.#round!;
    const card_data = mayPass(round) ? [] : offersFor(turnOf(round))[0]!.cards;
    return [NetId.C2S_PDK_OUT_CARD, { card_data }];
  }

  // --- what the table looks like: after a round it stays as it is until the next deal ---

  room() {
    const { table } = this;
    const round = this.#round;
    const params = this.#params(table.options.params);
    if (!round) return { params };
    const isBetting = this.#betting !== null && !this.#betting.isOver;
    const asked = table.seats().find(({ chair }) => table.asked(chair));
    return {
      params,
      ...(!round.isOver && { status: isBetting ? Status.BETTING : Status.PLAYING }),
      host_id: round.banker + 1,
      last_user: round.owner + 1,
      next_index: round.seat + 1,
      ...(asked && { left_time: table.asked(asked.chair)!.secondsLeft }),
      last_out_card: round.standing,
      out_cards: without(this.#room.deck, [...round.hands.flat(), ...round.rest]),
      ...(round.must !== undefined && { need_out_3: round.must }),
      left_num: round.rest.length,
      ...(this.#betting && { chairs_bet: this.#betting.bets, bet_max: this.#betting.highest }),
    };
  }

  /** A gold room's options stand with its level. */
  #params(params: object) {
    const { type, base } = this.table;
    return type === RoomType.gold
      ? { ...params, cnf: { base, params: { ...params, bet_type: betTypeOf(this.table) } } }
      : params;
  }

  seat(chair: number, viewer: number) {
    const round = this.#round;
    if (!round) return {};
    const hand = round.hands[chair - 1]!;
    return {
      hand: chair === viewer ? hand : [],
      left_num: hand.length,
      baoting: hand.length === 1,
      last_out_card: this.#lastPlays[chair - 1],
    };
  }

  refused(chair: number, _id: string, text: string): void {
    const cur_user = this.#round!.seat + 1;
    this.table.tellOne(chair, NetId.S2C_PDK_OUT_CARD, { index: chair, cur_user, errcode: "e1", str: text });
  }

  dismissed(): void {
    const results = this.table.seats().map(({ chair, score }) => ({
      index: chair,
      total_score: score,
      total_zhai: this.#results[chair - 1]?.total_zhai ?? 0,
      scoreSet: this.#results[chair - 1]?.scoreSet ?? [],
    }));
    // Nobody has won or lost the round that was broken off.
    this.table.tell(NetId.S2C_PDK_RESULT, { players: [], results });
  }
}

function reasonOf(cards: readonly number[], round: Round): string {
  const reason = judge(cards, turnOf(round));
  return typeof reason === "string" ? reason : "还没轮到您";
}
