import { type MessageId, NetId } from "#protocol/const";
import type { Table } from "#server/game";
import { Refusal, whole } from "#server/read";
import type { MjNotify } from "../messages";
import { MahjongOperationType as Op } from "../rules/operations";
import type { Offer } from "../rules/seat";

const isWin = ({ action_id }: Offer): boolean => action_id === Op.WIK_CHI_HU;

/** Gets the offer that a seat has taken, or null when it has passed, and all that it was offered. */
type Answered = (seat: number, offer: Offer | null, offers: readonly Offer[]) => void;

/** What each seat may do at this moment, and what its answer leads to. */
export class Asking {
  readonly #offers = new Map<number, readonly Offer[]>();
  #answered: Answered = () => undefined;

  /** `mustHu`: who can win has no other choice. */
  constructor(
    private readonly table: Table,
    private readonly mustHu: boolean | undefined,
  ) {}

  /** A new question to one seat or several; what was open is no more. */
  begin(answered: Answered): void {
    this.#offers.clear();
    this.table.stopAsking();
    this.#answered = answered;
  }

  /** Asks a seat that has a choice. At its turn it may also discard. */
  ask(seat: number, offers: readonly Offer[], isTurn = false): void {
    const wins = this.mustHu ? offers.filter(isWin) : [];
    const choice = wins.length > 0 ? wins : offers;
    const moves: MessageId[] = [];
    if (isTurn && wins.length === 0) moves.push(NetId.C2S_MJ_OUT_CARD);
    if (choice.length > 0) {
      moves.push(NetId.C2S_MJ_OPERATE_REQUEST);
      this.#offers.set(seat, choice);
    }
    if (moves.length > 0) this.table.ask(seat + 1, { moves });
  }

  /** Somebody thinks about an offer. */
  get isOpen(): boolean {
    return this.#offers.size > 0;
  }
  of(seat: number): readonly Offer[] {
    return this.#offers.get(seat) ?? [];
  }
  mayDiscard(seat: number): boolean {
    return !!this.table.asked(seat + 1)?.moves.includes(NetId.C2S_MJ_OUT_CARD);
  }
  mustTake(seat: number): boolean {
    return !!this.mustHu && this.of(seat).some(isWin);
  }

  answer(seat: number, request: { action?: unknown; relevant_card?: unknown }): void {
    const offers = this.of(seat);
    const action = whole(request.action);
    const tile = whole(request.relevant_card ?? 0);
    const taken = offers.find((offer) => offer.action_id === action && offer.relevant_card === tile);
    if (!taken && (action !== Op.WIK_NULL || this.mustTake(seat))) throw new Refusal();
    this.#offers.delete(seat);
    this.#answered(seat, taken ?? null, offers);
  }

  /** What a seat is offered, as it is told. */
  notify(seat: number): MjNotify {
    const question = this.table.asked(seat + 1);
    return {
      wait_time: question?.secondsLeft ?? 0,
      actions: this.of(seat),
      action_flag: question?.number ?? 0,
      ...(this.mustTake(seat) && { no_pass: 1 }),
    };
  }
}
