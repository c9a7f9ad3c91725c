/*
 * Runs the rounds of a table on the server and tells the players what happens. `deal` makes a
 * Round; in a gold room with stakes a Betting comes first, and `#bet` starts the play once it is
 * over. Plays go to the inherited `play`, while the overrides here supply this game's rules and
 * messages. `finish` scores the round and leaves the next banker and the bomb counts in `#match`.
 * Chairs in messages count from 1, seats in a Round from 0.
 */
import { NetId, RoomType } from "#protocol/const";
import type { Answer, Table, Thought } from "#server/game";
import { whole } from "#server/read";
import { without } from "../../shared/cards";
import type { Trick } from "../../shared/poker/rules/tricks";
import { BET_SECONDS, Betting, betTypeOf } from "../../shared/poker/server/betting";
import { SheddingPlay } from "../../shared/poker/server/shedding-play";
import { seenInTurn } from "../../shared/poker/server/sight";
import {
  Bets,
  LAST_PLAY,
  type PdkMatchResult,
  type PdkRoomRecord,
  type PdkSeatRecord,
  Status,
} from "../messages";
import { type PdkParams, roomOf } from "../rules/room";
import { deal, isBomb, nextBanker, plainMove, play, type Round, turnOf } from "../rules/round";
import { bombPoints, isShutOut, payerOf, pointsOf } from "../rules/scoring";
import { canPlay, judge } from "../rules/turn";

/** The rounds of a room. */
export class Paodekuai extends SheddingPlay<Round> {
  protected override readonly playId = NetId.C2S_PDK_OUT_CARD;
  readonly #room;
  /**
   * Null in a round without bets. It stays after the last bet, because its highest bet multiplies
   * the points until the round ends.
   */
  #betting: Betting | null = null;
  /** What goes on from round to round. */
  readonly #match: {
    banker?: number;
    /** the bombs of each seat that nobody has beaten */
    bombs: readonly number[];
  };

  constructor(table: Table<PdkParams>) {
    super(table);
    const { subType, players, params } = table.options;
    this.#room = roomOf(subType, players, params);
    this.#match = table.memory({ bombs: Array(players).fill(0) });
  }

  // --- a round ---

  deal(): void {
    const { table } = this;
    this.round = deal(this.#room, table.random, this.#match.banker, table.shuffled(this.#room.deck));
    table.record();
    this.showDeal(this.round.hands);
    // Set anew with every deal, so that no bets of the last round multiply this one.
    this.#betting = table.type === RoomType.gold && betTypeOf(table) > 0 ? new Betting(table) : null;
    if (this.#betting) {
      // Takes the place of the game start message: it brings the same cards, and the client deals
      // on BEGIN. Nobody is asked for cards until `#bet` has seen the last bet.
      table.tellEach(NetId.S2C_PDK_BET, (chair) => ({
        ...this.#dealFor(chair),
        index: Bets.BEGIN,
        timer: BET_SECONDS,
      }));
      this.#betting.ask(NetId.C2S_PDK_BET);
      return;
    }
    table.tellEach(NetId.S2C_PDK_GAME_START, (chair) => this.#dealFor(chair));
    this.askNext();
  }

  #dealFor(chair: number) {
    const { banker, hands, must, rest } = this.round!;
    return {
      host_id: banker + 1,
      cur_ju: this.table.round,
      cards: hands[chair - 1]!,
      ...(must !== undefined && { need_out_3: must }),
      // Only how many there are: nobody may know them yet.
      rest_cards: rest.map(() => 0),
      left_time: this.table.secondsFromNow,
    };
  }

  readonly moves = {
    [NetId.C2S_PDK_OUT_CARD]: (chair: number, { card_data }: { card_data?: unknown }) =>
      this.play(chair, card_data),

    [NetId.C2S_PDK_BET]: (chair: number, { bet }: { bet?: unknown }) => this.#bet(chair, whole(bet)),
  };

  /**
   * Takes the bet before telling of it, so that `bet_max` is read afterwards. The last bet sends a
   * second message, with OVER, and only then is the first player asked.
   */
  #bet(chair: number, bet: number): void {
    const { table } = this;
    const betting = this.#betting!;
    betting.take(chair, bet);
    table.tell(NetId.S2C_PDK_BET, { index: chair, bet, bet_max: betting.highest });
    if (!betting.isOver) return;
    const host_id = this.round!.banker + 1;
    const { seconds: left_time } = table;
    table.tell(NetId.S2C_PDK_BET, { index: Bets.OVER, host_id, bet_max: betting.highest, left_time });
    this.askNext();
  }

  /**
   * Gives the round after the play, or the text of a refusal. No cards mean a pass, and a refused
   * pass has a text of its own.
   */
  protected override follow(round: Round, cards: readonly number[]): Round | string {
    return play(round, cards) ?? (cards.length ? reasonOf(cards, round) : "有牌可出，不能不要");
  }

  /**
   * `round` is read as it stands after the play: `cur_user` is whoever comes next. With 1 card
   * left `baoting` is true; once the round is over, LAST_PLAY goes out instead of the number.
   */
  protected override tellPlay(chair: number, cards: readonly number[], round: Round): void {
    const left = round.hands[chair - 1]!.length;
    this.table.tell(NetId.S2C_PDK_OUT_CARD, {
      index: chair,
      cur_user: round.seat + 1,
      out_card_data: cards,
      left_num: round.isOver ? LAST_PLAY : left,
      baoting: left === 1,
      show_btn: true,
      left_time: this.hasToPass(round) ? 0 : this.table.seconds,
    });
  }

  protected override canBeat(round: Round): boolean {
    return canPlay(turnOf(round));
  }
  /**
   * An empty `standing` gives false: whoever leads has nothing to pass on. Otherwise the room must
   * oblige players to beat what they can, and this one must have nothing that does.
   */
  protected override hasToPass(round: Round): boolean {
    return round.room.mustBeat && round.standing.length > 0 && !this.canBeat(round);
  }

  /** For gold, a bomb is paid at once. Friends settle it with the round. */
  protected override tellTrick({ winner, best }: Trick): void {
    if (this.table.type !== RoomType.gold || !isBomb(best, this.#room)) return;
    // The message tells what `pay` returns, not the points that were asked for. Entry 0 belongs to
    // chair 1.
    const paid = this.table.pay(bombPoints(winner, this.#room.players, this.#times));
    const chiars_score = paid.map((add_score, seat) => ({ index: seat + 1, add_score }));
    this.table.tell(NetId.S2C_PDK_BOMB_SCORE, { chiars_score });
  }

  get #times(): number {
    return this.#betting?.highest ?? 1;
  }

  protected override finish(round: Round): void {
    const { table } = this;
    this.#match.banker = nextBanker(round);
    // Has to come before `#matchResults` reads the sums: 1, 0, 2 so far and 0, 1, 0 in this round
    // make 1, 1, 2.
    this.#match.bombs = this.#match.bombs.map((before, seat) => before + round.bombs[seat]!);
    // `tellTrick` has paid gold bombs already, so they count as 0 for the points, or they would be
    // paid twice. `zhai` below still takes the true number from `round`.
    const unpaid = table.type === RoomType.gold ? { ...round, bombs: round.hands.map(() => 0) } : round;
    const gains = table.endRound(pointsOf(unpaid, this.#times));
    const players = gains.map((score, seat) => ({
      index: seat + 1,
      score,
      total_score: table.seat(seat + 1).score,
      zhai: round.bombs[seat]!,
      is_chuntian: isShutOut(round, seat),
      is_baopei: payerOf(round) === seat,
      hands: round.hands[seat]!,
    }));
    const isOver = table.isLastRound && table.type !== RoomType.gold;
    table.tell(NetId.S2C_PDK_RESULT, {
      players,
      rest_cards: round.rest,
      ...(isOver && { results: this.#matchResults() }),
    });
  }

  /**
   * The client takes an empty `players` as no round to show and goes straight to the match. Bombs
   * of the broken-off round don't count, since only `finish` adds them.
   */
  dismissed(): void {
    // Nobody has won or lost the round that was broken off.
    this.table.tell(NetId.S2C_PDK_RESULT, { players: [], results: this.#matchResults() });
  }

  #matchResults(): PdkMatchResult[] {
    return this.table.seats().map(({ chair, score }) => ({
      index: chair,
      total_score: score,
      total_zhai: this.#match.bombs[chair - 1]!,
      scoreSet: this.roundsOf(chair),
    }));
  }

  // --- who plays for those who are away ---

  choose(): Answer | Thought {
    // A bet of 1 is also the factor of a round without bets, so it raises nothing for the absent
    // player.
    if (this.#betting && !this.#betting.isOver) return [NetId.C2S_PDK_BET, { bet: 1 }];
    const round = this.round!;
    return { sight: { ...round, ...seenInTurn(round, round.rest) } };
  }

  plain(): Answer {
    return [NetId.C2S_PDK_OUT_CARD, { card_data: plainMove(this.round!) }];
  }

  // --- what the table looks like ---

  room(): PdkRoomRecord {
    // `out_cards` is worked out as the deck less all hands and the cards nobody got: 48 cards with
    // 25 held and 3 left over make 20 played.
    const { round } = this;
    const level = this.#level;
    if (!round) return level;
    const isBetting = this.#betting !== null && !this.#betting.isOver;
    const left_time = this.secondsLeft;
    return {
      ...level,
      ...(!round.isOver && { status: isBetting ? Status.BETTING : Status.PLAYING }),
      host_id: round.banker + 1,
      last_user: round.owner + 1,
      next_index: round.seat + 1,
      ...(left_time !== undefined && { left_time }),
      last_out_card: round.standing,
      out_cards: without(this.#room.deck, [...round.hands.flat(), ...round.rest])!,
      ...(round.must !== undefined && { need_out_3: round.must }),
      left_num: round.rest.length,
      ...(this.#betting && { chairs_bet: this.#betting.bets, bet_max: this.#betting.highest }),
    };
  }

  /** In a gold room it depends on the level how high players may bet. */
  get #level(): Pick<PdkRoomRecord, "params"> {
    const { type, base, options } = this.table;
    if (type !== RoomType.gold) return {};
    const params = { ...options.params, bet_type: betTypeOf(this.table) };
    return { params: { ...options.params, cnf: { base, params } } };
  }

  /**
   * Others get an empty hand but the true `left_num`; the cards themselves go to the viewer's own
   * chair alone.
   */
  seat(chair: number, viewer: number): PdkSeatRecord {
    const { round } = this;
    if (!round) return {};
    const hand = round.hands[chair - 1]!;
    return {
      hand: chair === viewer ? hand : [],
      left_num: hand.length,
      baoting: hand.length === 1,
      last_out_card: round.last[chair - 1]!,
    };
  }

  /**
   * Goes to the one chair only. The client knows a refusal from a play by its `errcode`.
   */
  refused(chair: number, _id: string, text: string): void {
    const cur_user = this.round!.seat + 1;
    this.table.tellOne(chair, NetId.S2C_PDK_OUT_CARD, { index: chair, cur_user, errcode: "e1", str: text });
  }
}

/**
 * A string from `judge` says what is wrong with the cards. Anything else means that the cards
 * would do, which leaves the turn as the reason.
 */
function reasonOf(cards: readonly number[], round: Round): string {
  const reason = judge(cards, turnOf(round));
  return typeof reason === "string" ? reason : "还没轮到您";
}
