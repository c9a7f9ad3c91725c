import type { Body } from "#protocol/codec";
import { NetId } from "#protocol/const";
import type { Answer, Move, Points, RunningGame, Table, Thought } from "#server/game";
import { list, Refusal, whole } from "#server/read";
import { deck } from "../cards";
import { OperationType } from "../codes";
import {
  Reason,
  type ZipaiMatchResult,
  type ZipaiPlayerResult,
  type ZipaiRoomRecord,
  type ZipaiSeatRecord,
} from "../messages";
import { paymentsFor } from "../round/payments";
import { ZipaiRound } from "../round/round";
import { restingWith } from "../round/seats";
import type { RoundTerms } from "../round/terms";
import type { ZipaiSeat } from "../seat";
import type { Bets } from "./bets";
import { sightOf, winning } from "./bot";
import { type Offer, replyTo, type ZipaiQuestion } from "./stand-in";
import { Tallies } from "./tallies";
import { type Pay, Telling, type TellingOptions } from "./telling";

const { WIK_PASS } = OperationType;
/** The answers to bets. */
const BETS = [NetId.C2S_PHZ_FPF_DA_NIAO, NetId.C2S_PHZ_PIAO_SCORE, NetId.C2S_PHZ_DA_NIAO];

/** What a game does in its own way. */
export interface ZipaiWays extends TellingOptions {
  /** Sorts the hand of who hasn't won, for the result. */
  sorted(hand: readonly number[]): number[][];
}

/** The rounds of a zipai room. Seats of the rules count from 0, chairs from 1. */
export abstract class ZipaiPlay implements RunningGame {
  protected round: ZipaiRound | null = null;
  /** Who deals the running round, or the next one. */
  protected readonly next: { banker: number | null };
  /** What is bet before the running round, or was. */
  protected bets: Bets | null = null;
  protected readonly tallies: Tallies;
  /** What the running round has brought so far, by seat, or the last one: some groups are paid at once. */
  protected paid: Points = [];
  /** Turns up the next card, when it is time for one. */
  #draw: (() => void) | null = null;
  readonly #telling: Telling;

  constructor(
    protected readonly table: Table,
    protected readonly terms: RoundTerms,
    private readonly ways: ZipaiWays,
  ) {
    this.next = table.memory({ banker: null });
    this.tallies = new Tallies(table, terms.players);
    this.#telling = new Telling(table, ways, terms.pays && ((...laid) => this.#pay(...laid)));
  }

  /** Who deals the first round. */
  protected abstract firstBanker(): number;
  /** The bets to be made before the next round, if any. */
  protected abstract nextBets(): Bets | null;
  /** Ends the round and tells its result. */
  protected abstract finish(round: ZipaiRound): void;

  // --- a round ---

  deal(): void {
    const { table } = this;
    this.next.banker ??= this.firstBanker();
    this.round = null;
    this.paid = table.seats().map(() => 0);
    table.tell(NetId.S2C_PHZ_GAME_START, { cur_ju: table.round, ...this.places() });
    this.bets = this.nextBets();
    if (this.bets) this.bets.begin();
    else this.#deal();
  }

  #deal(): void {
    const { table, terms } = this;
    this.#draw = null;
    const round = new ZipaiRound(terms, table.shuffled(deck()), this.next.banker!, this.#telling, (draw) => {
      this.#draw = draw;
    });
    this.round = round;
    this.#telling.round = round;
    table.record();
    this.#telling.dealt();
    round.start();
    this.goOn();
  }

  get moves(): Readonly<Record<string, Move>> {
    const bet: Move = (chair, request) => this.#bet(chair, request);
    return {
      [NetId.C2S_PHZ_OUT_CARD]: (chair, request) => this.#play(chair, request),
      [NetId.C2S_PHZ_OPERATE_REQUEST]: (chair, request) => this.#call(chair, request),
      ...Object.fromEntries(BETS.map((id) => [id, bet])),
    };
  }

  #play(chair: number, { relevant_card }: Body): void {
    if (!this.round!.play(chair - 1, whole(relevant_card))) throw new Refusal("这张牌不能出");
    this.goOn();
  }

  #call(chair: number, { action_id, group }: Body): void {
    const round = this.round!;
    const { middle } = round;
    const action = whole(action_id) as OperationType;
    const path = list(group ?? [], 4, (gid) => whole(gid));
    if (!round.answer(chair - 1, action === WIK_PASS ? null : { action, path })) throw new Refusal();
    if (round.middle !== middle || round.isOver) {
      this.table.stopAsking();
      this.goOn();
      return;
    }
    if (round.offers.has(chair - 1)) {
      this.#offer(chair);
      return;
    }
    // Others still think: the player's own offer is taken back.
    const nothing = { actions: [], action_flag: 0, opt_time: 0 };
    this.table.tellOne(chair, NetId.S2C_PHZ_OPERATE_NOTIFY, nothing);
  }

  #offer(chair: number): void {
    this.table.ask(chair, { moves: [NetId.C2S_PHZ_OPERATE_REQUEST] });
    this.table.tellOne(chair, NetId.S2C_PHZ_OPERATE_NOTIFY, this.#telling.offer(chair));
  }

  #bet(chair: number, request: Body): void {
    this.bets!.take(chair, request);
    if (this.bets!.isOver) this.#deal();
  }

  /** What follows, once everybody has seen what has happened. A win needs no waiting for. */
  protected goOn(): void {
    if (this.round!.isOver) {
      this.finish(this.round!);
      return;
    }
    this.table.whenSeen(() => {
      const draw = this.#draw;
      this.#draw = null;
      if (draw) {
        draw();
        this.goOn();
      } else this.ask();
    });
  }

  /** Asks whoever the round waits for. */
  protected ask(): void {
    const { table } = this;
    const round = this.round!;
    for (const seat of round.offers.keys()) this.#offer(seat + 1);
    if (round.player === null) return;
    const id = round.player + 1;
    table.ask(id, { moves: [NetId.C2S_PHZ_OUT_CARD] });
    const turn = { id, opt_time: table.seconds };
    const own = () => this.#telling.turn(id);
    table.tellEach(NetId.S2C_PHZ_OUT_CARD_NOTIFY, (chair) => (chair === id ? own() : turn), turn);
  }

  #pay(...laid: Parameters<Pay>): Points {
    const points = paymentsFor(this.round!, ...laid);
    if (points.every((one) => one === 0)) return [];
    const gains = this.table.pay(points);
    this.paid = this.paid.map((sum, i) => sum + gains[i]!);
    return gains;
  }

  /** Pays the end of the round. `tempPoints` is what it has brought on top of the groups. */
  protected endRound(points: Points): { gains: Points; tempPoints: Points } {
    const gains = this.table.endRound(points);
    const tempPoints = gains.map((gain, i) => gain - this.paid[i]!);
    this.paid = gains;
    return { gains, tempPoints };
  }

  // --- its result ---

  /** What the result says of a player in any case; the winner's groups are added to it. */
  protected playerResult(chair: number, points: Points, seat?: ZipaiSeat): ZipaiPlayerResult {
    const { uid, name, head, score } = this.table.seat(chair);
    const { hand, melds } = seat ?? { hand: [], melds: [] };
    return {
      index: chair,
      uid,
      name,
      head,
      score,
      points: points[chair - 1] ?? 0,
      allcards: { groups: melds },
      hand,
      handgroups: this.ways.sorted(hand).map((cards) => ({ cards })),
    };
  }

  dismissed(): void {
    const { round, table } = this;
    table.tell(NetId.S2C_PHZ_HU, {
      reason: Reason.DISMISSED,
      fangpao_index: -1,
      result: table.seats().map(({ chair }) => this.playerResult(chair, [], round?.seats[chair - 1])),
      left_cards: round?.deck ?? [],
      gameresult: this.matchResult(this.settle()),
    });
  }

  /** Pays what the end of the match brings on top of its rounds. */
  protected settle(): Points {
    return [];
  }

  /** `more` is what the end of the match has brought on top of its rounds. */
  protected matchResult(more?: Points): ZipaiMatchResult[] {
    return this.tallies.results(more);
  }

  // --- who plays for those who are away ---

  choose(chair: number): Answer | Thought {
    const { round, table } = this;
    const seat = chair - 1;
    if (!round || winning(round.offers.get(seat) ?? [])) return this.plain(chair);
    const offer = round.player === seat ? null : this.#offerTo(chair);
    const sight: ZipaiQuestion = { ...sightOf(round, seat), options: table.options, offer };
    return { sight };
  }

  plain(chair: number): Answer {
    const { bets, round } = this;
    if (!round) return [bets!.bet.answer, { [bets!.bet.field]: bets!.bet.choices[0] }];
    const { cards, offered } = sightOf(round, chair - 1);
    if (round.player === chair - 1) return [NetId.C2S_PHZ_OUT_CARD, { relevant_card: cards[0]! }];
    return replyTo(this.#offerTo(chair), winning(offered));
  }

  #offerTo(chair: number): Offer {
    return {
      action_flag: this.table.asked(chair)!.number,
      relevant_card: this.round!.middle!.card,
    };
  }

  // --- what the table looks like: after a round it stays as it is until the next one ---

  /** The banker and the seat that rests in the running round, or the last one; 0 for nobody. */
  protected places(): Pick<ZipaiRoomRecord, "host_id" | "shouxing_index" | "zhuang_count"> {
    const { round, terms } = this;
    const banker = round?.banker ?? this.next.banker;
    if (banker === null) return { host_id: 0, shouxing_index: 0 };
    const resting = restingWith(banker, terms);
    return { host_id: banker + 1, shouxing_index: resting === null ? 0 : resting + 1 };
  }

  room(): Partial<ZipaiRoomRecord> {
    const { table, round, bets } = this;
    const asked = table.seats().find(({ chair }) => table.asked(chair));
    const bringer = round?.middle?.from === "dealt" ? undefined : round?.middle?.by;
    // Until they are asked, it's nobody's turn to play a card.
    const player = round?.player != null && table.asked(round.player + 1) ? round.player : undefined;
    const active = round?.isOver === false ? (player ?? bringer) : undefined;
    return {
      ...(bets && !round && { status: bets.bet.status }),
      ...this.places(),
      left_num: round?.left ?? 0,
      cur_id: active === undefined ? 0 : active + 1,
      opt_time: asked ? table.asked(asked.chair)!.secondsLeft : 0,
    };
  }

  seat(chair: number, viewer: number): Partial<ZipaiSeatRecord> {
    return this.round ? this.#telling.seat(chair, viewer) : {};
  }

  refused(chair: number, id: string, err: string): void {
    const { table, round } = this;
    if (id === NetId.C2S_PHZ_OUT_CARD) table.tellOne(chair, NetId.S2C_PHZ_OUT_CARD, { err });
    else if (round && table.asked(chair))
      table.tellOne(chair, NetId.S2C_PHZ_OPERATE_NOTIFY, this.#telling.offer(chair));
  }
}
