/*
 * Runs the rounds of one table on top of TrickPlay, from the cut through the deal and the tricks
 * to the score. begin shuffles and asks for a cut, #cut deals and starts play, follow books what
 * each move brings, and finish adds the round to the match. While round is null a cut is due, and
 * the methods that answer for a player or describe the table choose their branch by that. Seats
 * count from zero in lists, chairs from one in messages, so indices shift by one between them.
 */
import { NetId, RoomType } from "#protocol/const";
import type { Answer, Table, Thought } from "#server/game";
import { whole } from "#server/read";
import { pointsOf } from "../../shared/poker/cards";
import { Status } from "../../shared/poker/messages";
import { companyOf, settled } from "../../shared/poker/rules/sides";
import { seenInTurn } from "../../shared/poker/server/sight";
import { TrickPlay } from "../../shared/poker/server/trick-play";
import {
  type QfPlayReport,
  type QfRoomRecord,
  type QfScore,
  type QfSeatRecord,
  qfMessages,
} from "../messages";
import { CUT_SHOWN } from "../rules/pace";
import { describePlay, readPlay } from "../rules/plays";
import { dealOf, PLAYERS, type QfParams } from "../rules/room";
import { CUTS, deal, type QfRound, withXi } from "../rules/round";
import { MATCH_POINTS, roundXi, scoreMatch, scoreRound } from "../rules/scoring";
import { offersFor, qfRules } from "../rules/turn";

/** To cut the deck. Then it's cut in the middle, whoever is away. */
const CUT_SECONDS = 10;

/** What a gold room's stake stands for. */
const POINTS_A_STAKE = 100;

/** The rounds of a room. */
export class Qianfen extends TrickPlay<QfRound, unknown, typeof qfMessages> {
  readonly #options: QfParams;
  /** Lists by seat. */
  readonly #match: {
    totals: readonly number[];
    /**
     * Kept apart from totals, because only totals decide when the match is over.
     */
    xi: readonly number[];
    /** who was out first, second and last in the round before */
    order: readonly number[];
  };
  /** The deck that somebody is to cut. */
  #deck: readonly number[] = [];
  /**
   * A chair, counted from one; 0 until the first round begins.
   */
  #cutter = 0;

  constructor(table: Table<QfParams>) {
    super(table, { messages: qfMessages, rules: qfRules, room: {}, company: companyOf(PLAYERS) });
    this.#options = table.options.params;
    const none = Array<number>(PLAYERS).fill(0);
    // Totals and xi may start as the same array, since finish puts new arrays in their place and
    // never writes into the old ones.
    this.#match = table.memory({ totals: none, xi: none, order: [] });
  }

  // --- a round ---

  /** Whoever was last in the round before cuts the deck. */
  protected override begin(): void {
    const { table } = this;
    // Without this the finished round would still be there, and choose and plain would answer with
    // cards instead of a cut.
    this.round = null;
    this.#deck = table.shuffled(dealOf(this.#options).deck);
    // The order is empty before the first round, so a random seat cuts then. Seat 0 is a real
    // answer, which is why this is ?? and not ||; seat 2 becomes chair 3.
    this.#cutter = (this.#match.order.at(-1) ?? Math.floor(table.random() * PLAYERS)) + 1;
    table.tell(NetId.S2C_YJ_QIANFEN_QIEPAI_NOTIFY, {
      cur_ju: table.round,
      qiepai_index: this.#cutter,
      opt_time: CUT_SECONDS,
    });
    table.ask(this.#cutter, {
      moves: [NetId.C2S_YJ_QIANFEN_QIEPAI_OPRATE],
      seconds: CUT_SECONDS,
      isForced: true,
    });
  }

  protected override get ownMoves() {
    return {
      // The count comes from a client and becomes an index into the deck, so it is read against
      // the limits of CUTS first.
      [NetId.C2S_YJ_QIANFEN_QIEPAI_OPRATE]: (_: number, { qie_count }: { qie_count?: unknown }) =>
        this.#cut(whole(qie_count, CUTS.first, CUTS.last)),
    };
  }

  #cut(qie_count: number): void {
    const { table } = this;
    const banker = Math.floor(table.random() * PLAYERS);
    const round = deal(this.#deck, qie_count, banker, this.#options);
    const host_id = banker + 1;
    table.tell(NetId.S2C_YJ_QIANFEN_QIEPAI_OVER, {
      qie_count,
      qie_card: this.#deck[qie_count]!,
      outcard_index: host_id,
    });
    table.shows(CUT_SHOWN);
    // Set before the record, the deal and the first question, which all belong to a round in play.
    this.round = round;
    table.record();
    this.showDeal(round.hands);
    // Each chair is told its own hand only, and of the bottom just the number of cards.
    table.tellEach(NetId.S2C_YJ_QIANFEN_GAME_START, (chair) => ({
      cards: round.hands[chair - 1]!,
      host_id,
      cur_ju: table.round,
      paiDunLeftCardsCount: round.bottom.length,
    }));
    this.askNext();
  }

  protected override follow(round: QfRound, cards: readonly number[]): QfRound | string {
    // A string is passed on untouched. Otherwise the xi goes to the seat that has just played,
    // read from the round before the move.
    const after = super.follow(round, cards);
    return typeof after === "string" ? after : withXi(after, round.seat, cards);
  }

  protected override playDetails(round: QfRound, cards: readonly number[]): Partial<QfPlayReport> {
    const play = readPlay(cards);
    // When the cards don't read as a play the kind is left out, as spreading a falsy value adds no
    // field.
    return {
      roundXiFen: this.#xiOf(round),
      ...(play && { roundCardLogicType: describePlay(play) }),
    };
  }

  protected override trickDetails(round: QfRound) {
    return { group_score: this.#scoresWith(round) };
  }

  #xiOf = ({ xi }: QfRound): number[] => xi.map((made) => roundXi(made, this.#options));

  /** What everybody has, with a round that isn't settled yet. */
  #scoresWith(round: QfRound | null): QfScore[] {
    const { totals, xi } = this.#match;
    const made = round && this.#xiOf(round);
    return totals.map((total, seat) => {
      const roundXi = made?.[seat] ?? 0;
      // The total is that of settled rounds only, while totalXi already includes the running
      // round: 100 before and 200 now gives 300.
      return { round: pointsOf(round?.taken[seat] ?? []), total, roundXi, totalXi: xi[seat]! + roundXi };
    });
  }

  protected override finish(round: QfRound): void {
    const { table } = this;
    const match = this.#match;
    const isGold = table.type === RoomType.gold;
    // Those who are out come in the order they went, then the one who still holds cards.
    const order = [...round.places, round.hands.findIndex(({ length }) => length > 0)];
    const left = [...round.bottom, ...round.hands.flat()];
    const taken = round.taken.map(pointsOf);
    const { points, places } = scoreRound({ taken, order, left }, this.#options);
    const totals = points.map((cards, seat) => cards + places[seat]!);
    const xi = this.#xiOf(round);
    match.order = order;
    match.totals = match.totals.map((before, seat) => before + totals[seat]!);
    match.xi = match.xi.map((before, seat) => before + xi[seat]!);
    // The match must be ended before endRound and isLastRound below, so that they already know of
    // it.
    if (Math.max(...match.totals) >= MATCH_POINTS) table.endMatch();

    // A settled 250 points comes to 2.5 stakes. Only gold rooms are paid by this; the others book
    // the round's points without xi.
    const stakes = settled(totals.map((total, seat) => total + xi[seat]!)).map((all) => all / POINTS_A_STAKE);
    const gains = table.endRound(isGold ? stakes : totals);
    const is_last = table.isLastRound && !isGold;
    table.tell(NetId.S2C_YJ_QIANFEN_GAME_ROUND_END_DI_CARDS, {
      diCards: round.bottom,
      diCardScore: pointsOf(left),
      shangYouIndex: order[0]! + 1,
    });
    // Here order serves only for the number of seats. An order of [2, 0, 1] gives seats 0, 1 and 2
    // the ranks 2, 3 and 1.
    table.tell(NetId.S2C_YJ_QIANFEN_GAME_ROUND_END, {
      player_info: order.map((_, seat) => ({
        rank: order.indexOf(seat) + 1,
        total_score: table.seat(seat + 1).score,
      })),
      group_score: points.map((round_score, seat) => ({
        round_score,
        ex_score: places[seat]!,
        total_score: match.totals[seat]!,
        round_xi_score: xi[seat]!,
        total_xi_score: match.xi[seat]!,
      })),
      user_leftCards: round.hands,
      ...(isGold && { goldScore: gains }),
      is_last,
    });
    if (is_last) this.#tellMatch(order);
  }

  dismissed(): void {
    this.#tellMatch();
  }

  /** The match is settled in the end: what its rounds have brought decides what the players get. */
  #tellMatch(order: readonly number[] = []): void {
    const { table } = this;
    const { totals, xi } = this.#match;
    const result = scoreMatch(totals, xi, this.#options, order);
    // The rounds have already booked the totals, so only the difference is paid: a total of 1050
    // that settles at 700 takes a payment of -350.
    table.pay(result.score.map((score, seat) => score - totals[seat]!));
    table.tell(NetId.S2C_YJ_QIANFEN_GAME_TOTAL_END, { daLeYiJu: table.results.length > 0, ...result });
  }

  // --- who plays for those who are away ---

  choose(chair: number): Answer | Thought {
    const { round, table } = this;
    if (round) {
      const { hands, rest: bottom } = seenInTurn(round, round.bottom);
      return { sight: { ...round, hands, bottom } };
    }
    const { first, usual, last } = CUTS;
    // The draw runs from first to first + last - 1, which stays within the limits as long as first
    // is at most 1.
    const qie_count = table.seat(chair).bot ? first + Math.floor(table.random() * last) : usual;
    return [NetId.C2S_YJ_QIANFEN_QIEPAI_OPRATE, { qie_count }];
  }

  plain(): Answer {
    if (!this.round) return [NetId.C2S_YJ_QIANFEN_QIEPAI_OPRATE, { qie_count: CUTS.usual }];
    const turn = this.turnOf(this.round);
    // Passes on any standing trick. A leader can't pass, but has an offer while holding a card: a
    // loose one goes as a single, and four or more alike as a bomb.
    return [qfMessages.play, { cards: turn.standing.length ? [] : offersFor(turn)[0]!.cards }];
  }

  // --- what the table looks like ---

  override room(): QfRoomRecord {
    const { round, secondsLeft: opt_time } = this;
    const isCut = !round && opt_time !== undefined;
    // A round that is over counts as none here, because finish has already added it to the match
    // and its xi would be counted twice.
    return {
      ...super.room(),
      ...(isCut && { status: Status.BEFORE_DEAL, qiepai_index: this.#cutter, opt_time }),
      group_score: this.#scoresWith(round?.isOver ? null : round),
      paiDunLeftCardsCount: !round || round.isOver ? 0 : round.bottom.length,
    };
  }

  /** Friends go on seeing the points of the match when it is settled. */
  override seat(chair: number, viewer: number): QfSeatRecord & { score?: number } {
    const isGold = this.table.type === RoomType.gold;
    return { ...super.seat(chair, viewer), ...(!isGold && { score: this.#match.totals[chair - 1]! }) };
  }
}
