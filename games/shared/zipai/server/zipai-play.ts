import type { Body } from "#protocol/codec";
import { NetId } from "#protocol/const";
import type { Answer, Move, Play, Table } from "#server/game";
import { list, Refusal, whole } from "#server/read";
import { deck, INVALID_CARD } from "../cards";
import { OperationType } from "../codes";
import type { ZipaiCardGroup } from "../groups";
import { findDiscardWaits, findWaits, type HuWorth, type Waits } from "../hu";
import type { ZipaiLaidCards, ZipaiOffer, ZipaiSeatCards, ZipaiSeatRecord, ZipaiTurn } from "../messages";
import type { Choice } from "../round/claims";
import { type Opening, type Witness, ZipaiRound } from "../round/round";
import type { RoundTerms } from "../round/terms";
import { playable, type ZipaiCall } from "../seat";
import type { Bets } from "./bets";
import { chooseCall, chooseCard } from "./bot";

const { WIK_PASS } = OperationType;
/** The answers to bets. */
const BETS = [NetId.C2S_PHZ_FPF_DA_NIAO, NetId.C2S_PHZ_PIAO_SCORE, NetId.C2S_PHZ_DA_NIAO];
/** `last_card_type`: how the card in the middle came there. */
const LastCard = { PLAYED: 1, DRAWN: 2 } as const;

/** The rounds of a zipai room. Seats of the rules count from 0, chairs from 1. */
export abstract class ZipaiPlay implements Play, Witness {
  protected round: ZipaiRound | null = null;
  protected banker: number | null = null;
  /** What is bet before the running round, or was. */
  protected bets: Bets | null = null;

  constructor(
    protected readonly table: Table,
    protected readonly terms: RoundTerms,
  ) {}

  /** Who deals the first round. */
  protected abstract firstBanker(): number;
  /** The bets to be made before the next round, if any. */
  protected abstract nextBets(): Bets | null;
  /** Ends the round and tells its result. */
  protected abstract finish(round: ZipaiRound): void;
  abstract dismissed(): void;

  // --- a round ---

  deal(): void {
    const { table, terms } = this;
    this.banker ??= this.firstBanker();
    this.round = null;
    const resting = terms.rests ? (this.banker + terms.players - 1) % terms.players : -1;
    table.tell(NetId.S2C_PHZ_GAME_START, {
      cur_ju: table.round,
      host_id: this.banker + 1,
      shouxing_index: resting + 1,
    });
    this.bets = this.nextBets();
    if (this.bets) this.bets.begin();
    else this.#deal();
  }

  #deal(): void {
    const { table, terms } = this;
    const round = new ZipaiRound(terms, table.shuffled(deck()), this.banker!, this);
    this.round = round;
    table.record();
    const { banker, hostCard, left } = round;
    table.tellEach(NetId.S2C_PHZ_INIT_CARD, (chair) => ({
      cards: round.seats[chair - 1]!.hand.slice(0, terms.handSize),
      left_num: left + 1,
    }));
    table.tellEach(NetId.S2C_PHZ_SHOW_HOST_CARD, () => ({
      ...{ host_id: banker + 1, relevant_card: hostCard, left_num: left },
    }));
    round.start();
    this.#goOn();
  }

  readonly moves: Readonly<Record<string, Move>> = {
    [NetId.C2S_PHZ_OUT_CARD]: (chair, { relevant_card }) => {
      if (!this.round!.play(chair - 1, whole(relevant_card))) throw new Refusal("这张牌不能出");
      this.#goOn();
    },

    [NetId.C2S_PHZ_OPERATE_REQUEST]: (chair, { action_id, group }) => {
      const { middle } = this.round!;
      const action = whole(action_id) as OperationType;
      const path = list(group ?? [], 4, (gid) => whole(gid));
      if (!this.round!.answer(chair - 1, action === WIK_PASS ? null : { action, path })) throw new Refusal();
      if (this.round!.middle === middle && !this.round!.isOver) {
        this.#takeBack(chair);
        return;
      }
      this.table.stopAsking();
      this.#goOn();
    },

    ...Object.fromEntries(BETS.map((id) => [id, (chair: number, request: Body) => this.#bet(chair, request)])),
  };

  #bet(chair: number, request: Body): void {
    this.bets!.take(chair, request);
    if (this.bets!.isOver) this.#deal();
  }

  /** Asks whoever the round waits for. */
  #goOn(): void {
    const { table } = this;
    const round = this.round!;
    if (round.isOver) this.finish(round);
    else if (round.player !== null) {
      const id = round.player + 1;
      table.ask(id, { moves: [NetId.C2S_PHZ_OUT_CARD] });
      const { seconds: opt_time } = table;
      table.tellEach(
        NetId.S2C_PHZ_OUT_CARD_NOTIFY,
        (chair) => (chair === id ? this.#turn(id) : { id, opt_time }),
        { id, opt_time },
      );
    } else
      for (const seat of round.offers.keys()) {
        table.ask(seat + 1, { moves: [NetId.C2S_PHZ_OPERATE_REQUEST] });
        table.tellOne(seat + 1, NetId.S2C_PHZ_OPERATE_NOTIFY, this.#offer(seat + 1));
      }
  }

  /** The player has answered while others still think. */
  #takeBack(chair: number): void {
    const nothing: ZipaiOffer = { actions: [], action_flag: 0, opt_time: 0 };
    this.table.tellOne(chair, NetId.S2C_PHZ_OPERATE_NOTIFY, nothing);
  }

  // --- what players are asked ---

  #turn(chair: number): ZipaiTurn {
    const round = this.round!;
    const seat = chair - 1;
    const held = round.seats[seat]!;
    const { rules } = this.terms;
    const free = round.choicesOf(seat);
    const locked = playable(held.hand, rules).filter((card) => !free.includes(card));
    return {
      id: chair,
      opt_time: this.table.asked(chair)?.secondsLeft ?? 0,
      out_ting_cards: findDiscardWaits(held, rules, this.#worth),
      lockcards: Object.fromEntries(locked.map((card) => [card, 1] as const)),
      other_wei_cards: round.punishedOf(seat),
    };
  }

  #offer(chair: number): ZipaiOffer {
    const { number: action_flag, secondsLeft: opt_time } = this.table.asked(chair)!;
    return { actions: this.round!.offers.get(chair - 1) ?? [], action_flag, opt_time };
  }

  readonly #worth: HuWorth = (seat, won) => this.terms.hu(seat, won)?.xi;

  /** What completes the player's hand. Bots need no telling. */
  #waits(chair: number): { ting_cards?: Waits } {
    if (this.table.seat(chair).bot) return {};
    return { ting_cards: findWaits(this.round!.seats[chair - 1]!, this.#worth) };
  }

  // --- what happens ---

  opened(openings: readonly Opening[]): void {
    const { table } = this;
    const round = this.round!;
    const body = (viewer?: number) => ({
      all_player_cards: openings.map(({ seat, made, spent }) => this.#laid(seat, made, spent)),
      bu_cards_list: round.seats.map((_, seat) => {
        const drawn = openings.find((opening) => opening.seat === seat)?.drawn ?? [];
        return viewer === undefined || viewer === seat + 1 ? drawn : drawn.map(() => INVALID_CARD);
      }),
      left_num: round.left,
    });
    table.tellEach(NetId.S2C_PHZ_UPDATA_POINTS, body, body());
  }

  drew(seat: number, relevant_card: number): void {
    const { left: left_num } = this.round!;
    this.table.tell(NetId.S2C_PHZ_DRAW_CARD, { id: seat + 1, relevant_card, left_num });
  }

  played(seat: number, relevant_card: number, dies: boolean): void {
    const id = seat + 1;
    const body = { id, relevant_card };
    this.table.tellEach(
      NetId.S2C_PHZ_OUT_CARD,
      (chair) => (chair === id ? { ...body, ...this.#waits(id) } : body),
      body,
    );
    if (dies) this.table.tell(NetId.S2C_PHZ_SI_SHOUT, { id });
  }

  called(
    seat: number,
    call: ZipaiCall,
    made: readonly ZipaiCardGroup[],
    spent: readonly number[],
  ): void {
    const id = seat + 1;
    const { action_id: action, relevant_card } = call;
    const operate_player_cards = this.#laid(seat, made, spent);
    const body = { id, action, relevant_card, operate_player_cards };
    this.table.tellEach(
      NetId.S2C_PHZ_OPERATE_RESULT,
      (chair) =>
        chair === id
          ? { ...body, operate_player_cards: { ...operate_player_cards, ...this.#waits(id) } }
          : body,
      body,
    );
  }

  letGo(seat: number, relevant_card: number): void {
    const { row: outcards } = this.round!.seats[seat]!;
    this.table.tell(NetId.S2C_PHZ_DISCARD_CARD, { id: seat + 1, relevant_card, outcards });
  }

  #cards(seat: number): ZipaiSeatCards {
    const { melds: groups, row: outcards } = this.round!.seats[seat]!;
    const { xi } = this.terms.rules;
    const out_xi = groups.reduce((sum, { typ, cards }) => sum + xi(typ, cards[0]!), 0);
    return { index: seat + 1, groups, out_xi, outcards };
  }
  #laid(seat: number, tmp_groups: readonly ZipaiCardGroup[], tmp_dels: readonly number[]): ZipaiLaidCards {
    return { ...this.#cards(seat), tmp_groups, tmp_dels };
  }

  // --- who plays for those who are away ---

  choose(chair: number): Answer {
    const { bets, round } = this;
    if (!round) return [bets!.bet.answer, { [bets!.bet.field]: bets!.bet.usual }];
    const seat = chair - 1;
    if (round.player === seat) return [NetId.C2S_PHZ_OUT_CARD, { relevant_card: chooseCard(round, seat) }];
    return this.#answer(chair, chooseCall(round, seat));
  }

  plain(chair: number): Answer {
    const { round } = this;
    if (round?.player !== chair - 1) return round ? this.#answer(chair, null) : this.choose(chair);
    return [NetId.C2S_PHZ_OUT_CARD, { relevant_card: round.choicesOf(chair - 1)[0]! }];
  }

  #answer(chair: number, choice: Choice): Answer {
    const { number: action_flag } = this.table.asked(chair)!;
    const { action: action_id = WIK_PASS, path: group = [] } = choice ?? {};
    const { card: relevant_card } = this.round!.middle!;
    return [NetId.C2S_PHZ_OPERATE_REQUEST, { action_flag, action_id, relevant_card, group }];
  }

  // --- what the table looks like ---

  room() {
    const { table, round, bets } = this;
    const asked = table.seats().find(({ chair }) => table.asked(chair));
    const isPlaying = round !== null && !round.isOver;
    const bringer = isPlaying ? (round.player ?? round.middle?.by ?? -1) : -1;
    return {
      ...(bets && !round && { status: bets.bet.status }),
      host_id: this.banker === null ? 0 : this.banker + 1,
      shouxing_index: (round?.resting ?? -1) + 1,
      left_num: round?.left ?? 0,
      cur_id: bringer + 1,
      opt_time: asked ? table.asked(asked.chair)!.secondsLeft : 0,
    };
  }

  seat(chair: number, viewer: number): Partial<ZipaiSeatRecord> {
    const { round } = this;
    if (!round || round.isOver) return {};
    const { hand, isDead } = round.seats[chair - 1]!;
    const { middle } = round;
    const isBringer = middle !== null && middle.from !== "dealt" && middle.by === chair - 1;
    const { groups, out_xi, outcards } = this.#cards(chair - 1);
    return {
      allcards: {
        ...{ groups, out_xi, outcards },
        cards: chair === viewer ? hand : [],
        last_card: isBringer ? middle.card : 0,
        last_card_type: isBringer ? (middle.from === "drawn" ? LastCard.DRAWN : LastCard.PLAYED) : 0,
        ...(chair === viewer && this.#waits(chair)),
      },
      is_si_shou: Number(isDead),
      ...(chair === viewer && this.#lastPacket(chair)),
    };
  }

  /** What the player is being asked, as it was told. */
  #lastPacket(chair: number): Pick<ZipaiSeatRecord, "lastpacket"> {
    if (!this.table.asked(chair)) return {};
    const lastpacket =
      this.round!.player === chair - 1
        ? { cmd: NetId.S2C_PHZ_OUT_CARD_NOTIFY, ...this.#turn(chair) }
        : { cmd: NetId.S2C_PHZ_OPERATE_NOTIFY, ...this.#offer(chair) };
    return { lastpacket };
  }

  refused(chair: number, id: string, err: string): void {
    if (id === NetId.C2S_PHZ_OUT_CARD) this.table.tellOne(chair, NetId.S2C_PHZ_OUT_CARD, { err });
    else if (this.round && this.table.asked(chair))
      this.table.tellOne(chair, NetId.S2C_PHZ_OPERATE_NOTIFY, this.#offer(chair));
  }
}
