import { NetId } from "#protocol/const";
import type { Points, Table } from "#server/game";
import { INVALID_CARD } from "../cards";
import { dahuType } from "../codes";
import type { ZipaiCardGroup } from "../groups";
import { findDiscardWaits, findWaits, type HuWorth, type Waits } from "../hu";
import type { ZipaiLaidCards, ZipaiOffer, ZipaiSeatCards, ZipaiSeatRecord, ZipaiTurn } from "../messages";
import { dealSeconds, SHOWN, USUAL_PACE, type ZipaiPace } from "../pace";
import type { ZipaiRound } from "../round/round";
import { type Opening, surplus } from "../round/seats";
import type { Middle, Witness } from "../round/witness";
import { playable, type ZipaiCall } from "../seat";

/** `last_card_type`: how the card in the middle came there. */
const LastCard = { PLAYED: 1, DRAWN: 2 } as const;

export interface TellingOptions {
  /** Players see what their hands wait for. */
  readonly hints: boolean;
  /** What groups bring at once is told in a message of its own, not with the groups. */
  readonly tellsPayments?: boolean;
  /** How fast the room is played, where that isn't as usual. */
  readonly pace?: ZipaiPace;
}

/** Pays what groups bring at once that a seat has just laid down; `middle` is the card that it has taken for them. */
export type Pay = (seat: number, made: readonly ZipaiCardGroup[], middle?: Middle) => Points;

const isPaid = (points: Points): boolean => points.some((one) => one !== 0);

/** Tells everybody what happens in a round, each as far as they may see it, and what the table looks like now. */
export class Telling implements Witness {
  round!: ZipaiRound;
  /** when the card in the middle has set out */
  #broughtAt = 0;

  constructor(
    private readonly table: Table,
    private readonly options: TellingOptions,
    /** Missing where groups bring nothing at once. */
    private readonly pay?: Pay,
  ) {}

  // --- what players are asked ---

  turn(chair: number): ZipaiTurn {
    const { round, table } = this;
    const seat = chair - 1;
    const held = round.seats[seat]!;
    const { rules } = round.terms;
    const free = round.choicesOf(seat);
    const locked = playable(held.hand, rules).filter((card) => !free.includes(card));
    return {
      id: chair,
      opt_time: table.asked(chair)?.secondsLeft ?? 0,
      ...(this.#mayHint(chair) && { out_ting_cards: findDiscardWaits(held, rules, this.#worth) }),
      lockcards: Object.fromEntries(locked.map((card) => [card, 1] as const)),
      other_wei_cards: round.punishedOf(seat),
    };
  }

  offer(chair: number): ZipaiOffer {
    const { number: action_flag, secondsLeft: opt_time } = this.table.asked(chair)!;
    return { actions: this.round.offers.get(chair - 1) ?? [], action_flag, opt_time };
  }

  readonly #worth: HuWorth = (seat, won) => this.round.terms.hu(seat, won)?.xi;

  /** Bots need no telling. */
  #mayHint(chair: number): boolean {
    return this.options.hints && !this.table.seat(chair).bot;
  }

  /** What completes the player's hand. One that has a card to play waits for nothing yet. */
  #waits(chair: number): { ting_cards?: Waits } {
    if (!this.#mayHint(chair)) return {};
    const held = this.round.seats[chair - 1]!;
    const mustPlay = surplus(held, this.round.terms) === 1;
    return { ting_cards: mustPlay ? {} : findWaits(held, this.#worth) };
  }

  // --- what happens ---

  dealt(): void {
    const { table } = this;
    const { seats, terms, banker, hostCard: relevant_card, left: left_num } = this.round;
    const wu_dui = seats.flatMap(({ declared }, i) => (declared.includes(dahuType.HU_WU_DUI) ? [i + 1] : []));
    table.tellEach(NetId.S2C_PHZ_INIT_CARD, (chair) => ({
      cards: seats[chair - 1]!.hand.slice(0, terms.handSize),
      left_num: left_num + 1,
      ...(wu_dui.length && { wu_dui }),
      ...(chair !== banker + 1 && this.#waits(chair)),
    }));
    const host_id = banker + 1;
    const hostCard = { host_id, relevant_card, left_num };
    const covered = { ...hostCard, relevant_card: INVALID_CARD };
    table.tellEach(
      NetId.S2C_PHZ_SHOW_HOST_CARD,
      (chair) => (terms.coversHostCard && chair !== host_id ? covered : hostCard),
      hostCard,
    );
    table.shows(dealSeconds(terms.handSize, this.#pace));
    this.#bring();
    this.#leave();
  }

  opened(openings: readonly Opening[]): void {
    const { round, table } = this;
    const laidFor = (viewer?: number) =>
      openings.map(({ seat, made, spent }) => {
        const cards = this.#laid(seat, made, spent);
        if (viewer === undefined) return cards;
        if (viewer === seat + 1) return { ...cards, ...this.#waits(viewer) };
        const [groups, tmp_groups] = [this.#covered(cards.groups), this.#covered(made)];
        const isHidden = tmp_groups.some((group, i) => group !== made[i]);
        return { ...cards, groups, tmp_groups, tmp_dels: isHidden ? spent.map(() => INVALID_CARD) : spent };
      });
    const paid = openings.map(({ seat, made }) => this.pay?.(seat, made) ?? []);
    const tempPoints = round.seats.map((_, i) => paid.reduce((sum, points) => sum + (points[i] ?? 0), 0));
    const body = (viewer?: number) => ({
      all_player_cards: laidFor(viewer),
      bu_cards_list: round.seats.map((_, seat) => {
        const drawn = openings.find((opening) => opening.seat === seat)?.drawn ?? [];
        return viewer === undefined || viewer === seat + 1 ? drawn : drawn.map(() => INVALID_CARD);
      }),
      left_num: round.left,
      ...(this.pay && this.#paid(tempPoints)),
    });
    table.tellEach(NetId.S2C_PHZ_UPDATA_POINTS, body, body());
    this.#tellPaid(tempPoints);
    table.shows(this.#pace.opening);
  }

  drew(seat: number, relevant_card: number): void {
    const { left: left_num } = this.round;
    this.table.tell(NetId.S2C_PHZ_DRAW_CARD, { id: seat + 1, relevant_card, left_num });
    this.#bring();
  }

  played(seat: number, relevant_card: number, dies: boolean): void {
    const id = seat + 1;
    const body = { id, relevant_card };
    const own = { ...body, ...this.#waits(id) };
    this.table.tellEach(NetId.S2C_PHZ_OUT_CARD, (chair) => (chair === id ? own : body), body);
    this.#bring();
    if (!dies) return;
    this.table.tell(NetId.S2C_PHZ_SI_SHOUT, { id });
    this.table.shows(SHOWN.death);
  }

  called(
    seat: number,
    { action_id: action, relevant_card }: ZipaiCall,
    made: readonly ZipaiCardGroup[],
    spent: readonly number[],
    middle: Middle,
  ): void {
    const id = seat + 1;
    const cards = this.#laid(seat, made, spent);
    const points = this.pay?.(seat, made, middle) ?? [];
    const body = (operate_player_cards: ZipaiLaidCards) => ({
      id,
      action,
      relevant_card,
      operate_player_cards,
      ...(isPaid(points) && this.#paid(points)),
    });
    const own = { ...cards, ...this.#waits(id) };
    const [groups, tmp_groups] = [this.#covered(cards.groups), this.#covered(made)];
    this.table.tellEach(
      NetId.S2C_PHZ_OPERATE_RESULT,
      (chair) => body(chair === id ? own : { ...cards, groups, tmp_groups }),
      body(cards),
    );
    this.#tellPaid(points);
    this.#leave(this.#pace.call);
  }

  letGo(seat: number, relevant_card: number): void {
    const { row: outcards } = this.round.seats[seat]!;
    this.table.tell(NetId.S2C_PHZ_DISCARD_CARD, { id: seat + 1, relevant_card, outcards });
    this.#leave();
  }

  // --- how long it takes to see that ---

  get #pace(): ZipaiPace {
    return this.options.pace ?? USUAL_PACE;
  }
  #bring(): void {
    this.#broughtAt = this.table.seenAt;
  }
  /** The card in the middle goes when everybody has read it. */
  #leave(least = 0): void {
    const { times } = this.#pace;
    const read = (this.table.seenAt - this.#broughtAt) / 1000;
    const seconds = Math.max(0, times * SHOWN.card - read) + times * SHOWN.flight;
    this.table.shows(Math.max(least, seconds));
  }

  #paid(tempPoints: Points): { tempPoints?: Points } {
    return this.options.tellsPayments ? {} : { tempPoints };
  }
  #tellPaid(chair_scores: Points): void {
    if (this.options.tellsPayments && isPaid(chair_scores))
      this.table.tell(NetId.S2C_PHZ_TI_LONG_SCORE, { chair_scores });
  }

  #cards(seat: number): ZipaiSeatCards {
    const { melds: groups, row: outcards } = this.round.seats[seat]!;
    const { xi } = this.round.terms.rules;
    const out_xi = groups.reduce((sum, { typ, cards }) => sum + xi(typ, cards[0]!), 0);
    return { index: seat + 1, groups, out_xi, outcards };
  }
  #laid(seat: number, tmp_groups: readonly ZipaiCardGroup[], tmp_dels: readonly number[]): ZipaiLaidCards {
    return { ...this.#cards(seat), tmp_groups, tmp_dels };
  }

  /** Groups as others see them: some lie face down. The result names them all. */
  #covered(groups: readonly ZipaiCardGroup[]): readonly ZipaiCardGroup[] {
    const { terms } = this.round;
    if (!terms.hides) return groups;
    return groups.map((group) =>
      terms.hides!(group.typ) ? { ...group, cards: group.cards.map(() => INVALID_CARD) } : group,
    );
  }

  // --- what the table looks like ---

  /** A seat's cards as the player on chair `viewer` may see them, and what that player is asked. */
  seat(chair: number, viewer: number): Pick<ZipaiSeatRecord, "allcards" | "is_si_shou" | "lastpacket"> {
    const { seats, middle, isOver } = this.round;
    const { hand, isDead } = seats[chair - 1]!;
    const isBringer = middle !== null && middle.from !== "dealt" && middle.by === chair - 1;
    const { index: _, ...open } = this.#cards(chair - 1);
    const isOwn = chair === viewer;
    return {
      allcards: {
        ...open,
        groups: isOwn || isOver ? open.groups : this.#covered(open.groups),
        cards: isOwn || isOver ? hand : [],
        last_card: isBringer ? middle.card : 0,
        last_card_type: isBringer ? (middle.from === "drawn" ? LastCard.DRAWN : LastCard.PLAYED) : 0,
        ...(isOwn && this.#waits(chair)),
      },
      is_si_shou: Number(isDead),
      ...(isOwn && this.table.asked(chair) && { lastpacket: this.#asked(chair) }),
    };
  }

  /** What the player is being asked, as it was told. */
  #asked(chair: number): NonNullable<ZipaiSeatRecord["lastpacket"]> {
    return this.round.player === chair - 1
      ? { cmd: NetId.S2C_PHZ_OUT_CARD_NOTIFY, ...this.turn(chair) }
      : { cmd: NetId.S2C_PHZ_OPERATE_NOTIFY, ...this.offer(chair) };
  }
}
