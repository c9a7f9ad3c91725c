import type { BodyOf, Exactly } from "#protocol/bodies";
import { type MessageId, NetId } from "#protocol/const";
import type { Table } from "#server/game";
import { without } from "../../shared/cards";
import type { MjCards } from "../messages";
import type { Offer } from "../rules/seat";
import type { ScoringHand } from "../rules/start-hands";
import { HIDDEN_TILE } from "../rules/tiles";
import type { Asking } from "./asking";
import type { Round } from "./round";
import { cardsOf, hintsOf, noticeFor, wildcardsOf } from "./view";

/**
 * Tells the players what happens in a round. Who is asked is decided before: the message that leads to a question
 * carries what is offered.
 */
export class Telling {
  constructor(
    private readonly table: Table,
    private readonly asking: Asking,
    private readonly round: Round,
  ) {}

  deal(): void {
    const { table, round } = this;
    const roll_dice = [1, 2].map(() => 1 + Math.floor(table.random() * 6));
    table.tellEach(NetId.S2C_MJ_GAME_START, (chair) => ({
      host_id: round.banker + 1,
      cur_id: round.turn + 1,
      cur_ju: table.round,
      nof_left: round.wall.length,
      selfCards: this.#cards(chair - 1, chair),
      othersCards: round.seats.flatMap((_, seat) => (seat + 1 === chair ? [] : this.#cards(seat, chair))),
      notify: this.asking.notify(chair - 1),
      ...wildcardsOf(round),
      roll_dice,
    }));
  }

  /** The seat has drawn its last tile. */
  draw(seat: number): void {
    const tile = this.round.seats[seat]!.drawn!;
    this.#each(NetId.S2C_MJ_DRAW_CARD, seat, (chair) => ({
      id: seat + 1,
      card: chair === seat + 1 ? tile : HIDDEN_TILE,
      nof_left: this.round.wall.length,
      notify: this.asking.notify(chair - 1),
    }));
  }

  /** Somebody may discard now. */
  turn(): void {
    const { turn } = this.round;
    if (!this.asking.mayDiscard(turn)) return;
    this.table.tellEach(NetId.S2C_MJ_OUT_CARD_NOTIFY, (chair) => ({
      id: turn + 1,
      wait_time: this.table.secondsFromNow,
      ...(chair === turn + 1 ? hintsOf(this.round, turn) : { lock_cards: [], TingDatas: [] }),
    }));
  }

  discard(seat: number, tile: number): void {
    this.#each(NetId.S2C_MJ_OUT_CARD, seat, (chair) => ({
      relevant_card: tile,
      out_card_player: seat + 1,
      notify: this.asking.notify(chair - 1),
      out_card_plyer_cards: this.#cards(seat, chair),
    }));
  }

  /** A seat is offered something by itself, not with what led there. */
  offer(seat: number): void {
    const { asking, table, round } = this;
    if (asking.of(seat).length > 0)
      table.tellOne(seat + 1, NetId.S2C_MJ_OPERATE_NOTIFY, noticeFor(asking, round, seat));
  }

  /** A hand that scores without winning: `cards` are the tiles that stay hidden. */
  show(seat: number, { action_id, cards: huCards }: ScoringHand): void {
    this.#each(NetId.S2C_MJ_OPERATE_RESULT, seat, (chair) => {
      const own = this.#cards(seat, chair);
      const hidden = chair === seat + 1 ? without(own.cards, huCards)! : own.cards.slice(huCards.length);
      return {
        id: seat + 1,
        action: action_id,
        relevant_card: huCards[0]!,
        operate_player_cards: { ...own, cards: hidden },
        huCards,
        notify: this.asking.notify(chair - 1),
      };
    });
  }

  /** `from` has given the tile. Replays show both hands. */
  operation(seat: number, offer: Offer, from?: number): void {
    const version = (chair: number, isOpen = false) => ({
      id: seat + 1,
      action: offer.action_id,
      relevant_card: offer.relevant_card,
      operate_player_cards: this.#cards(seat, chair),
      ...(from !== undefined && { relevant_player_cards: this.#cards(from, isOpen ? from + 1 : chair) }),
      notify: this.asking.notify(chair - 1),
    });
    this.table.tellEach(NetId.S2C_MJ_OPERATE_RESULT, (chair) => version(chair), version(seat + 1, true));
  }

  /** Everybody gets their own version; replays show the one of the seat that acts. */
  #each<Id extends MessageId, Version>(
    id: Id,
    seat: number,
    version: (chair: number) => Exactly<BodyOf<Id>, Version>,
  ): void {
    this.table.tellEach(id, version, version(seat + 1));
  }

  #cards(seat: number, viewer: number): MjCards {
    return cardsOf(this.table, this.round, seat, viewer - 1);
  }
}
