/*
 * Shows the test game on the client and sends the player's moves. HighCardRound holds what is
 * known of the round: the reply on entering a room and the server's messages become its state, and
 * `show` draws that state onto the card places. HighCardTable finds these places in the scene, and
 * each CardPlace draws one card or hides itself. A touched card is only sent; it leaves the hand
 * when the server tells that it was played.
 */
import { cardName } from "#bundles/kit/cards/names";
import type { Handlers } from "#client/online/handlers";
import { LoginAPI } from "#client/online/login-api";
import type { PartClass } from "#client/online/scene-listener";
import type { ClothChoices } from "#client/table/backgrounds";
import { Clocks, nobodysTurn, type Turn, turnOf } from "#client/table/clocks";
import { GameTable } from "#client/table/game-table";
import type { RoundRow } from "#client/table/results/result";
import { Results } from "#client/table/results/results";
import { RoundPart } from "#client/table/round-part";
import { Seats } from "#client/table/seats";
import type { Operations } from "#client/table/table-part";
import { type Atlas, Component, Sprite, tween } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import type { RoomReply } from "#protocol/bodies/rooms";
import { RoomType } from "#protocol/const";
import { HighCardId } from "./messages";

/** All that a player knows of a round. */
interface Round {
  hand: readonly number[];
  /** by chair: chair 1 plays first */
  played: readonly number[];
  turn: Turn;
}

/** What a row of the result shows: the card that the player has played. */
export interface ResultRow extends RoundRow {
  card: number;
}

class HighCardRound extends RoundPart<Round, HighCardTable> {
  override get handlers(): Handlers {
    return {
      [HighCardId.DEAL]: (message) => this.netDeal(message),
      [HighCardId.PLAYED]: (message) => this.netOutCard(message),
      [HighCardId.ROUND_END]: (message) => this.netRoundEnd(message),
      [HighCardId.MATCH_END]: (message) => this.netMatchEnd(message),
    };
  }

  override get operations(): Operations {
    return {
      /** The player has touched a card of the hand. */
      play: (place) => {
        // The place is the number in the button's data. Its code is undefined when no card lies
        // there, and then nothing is sent.
        const card = this.table.hand[Number(place)]!.code;
        const isTurn = this.state.turn.chairs.includes(this.table.part(Seats).self.chairID);
        if (isTurn && card !== undefined) LoginAPI.sendMsg(HighCardId.PLAY, { card });
      },
    };
  }

  /**
   * Rebuilds the round for a player who enters or comes back. The turn follows from the number of
   * cards played: with two on the table, it's chair 3's.
   */
  protected override read({
    roomInfo,
    selfInfo,
    played,
    seconds,
  }: RoomReply<object, { hand_cards: readonly number[] }> & Partial<Round> & { seconds?: number }) {
    const isPlaying = roomInfo.status > 2;
    return {
      hand: selfInfo.hand_cards,
      played: played ?? [],
      turn: isPlaying ? turnOf([(played?.length ?? 0) + 1], seconds ?? 0) : nobodysTurn,
    };
  }

  /**
   * Draws everything anew, whatever was there before. With two cards left, the third place of the
   * hand gets undefined and hides. The played places are all cleared first, since `played` only
   * reaches the chairs that have had their turn.
   */
  protected override show(): void {
    const { hand, played, turn } = this.state;
    const seats = this.table.part(Seats);
    for (const [i, card] of this.table.hand.entries()) card.code = hand[i];
    for (const card of this.table.played.values()) card.code = undefined;
    for (const [i, code] of played.entries())
      this.table.played.get(seats.getRelativeSelfPosition(i + 1))!.code = code;
    this.table.part(Clocks).show(turn);
  }

  netDeal({ cards, seconds }: BodyOf<typeof HighCardId.DEAL>): Promise<void> {
    this.table.beginRound();
    return this.change({ hand: cards, played: [], turn: turnOf([1], seconds) });
  }

  /**
   * The index is a chair, counted from 1: of three players, 2 passes the turn to chair 3, and 3 to
   * nobody. Another player's card isn't in the hand, so the filter takes nothing out.
   */
  netOutCard({ index, card, seconds }: BodyOf<typeof HighCardId.PLAYED>): Promise<void> {
    const { hand, played } = this.state;
    const seats = this.table.part(Seats);
    const next = index < seats.playerData.size ? turnOf([index + 1], seconds) : nobodysTurn;
    const place = this.table.played.get(seats.getRelativeSelfPosition(index))!;
    return this.change(
      { hand: hand.filter((other) => other !== card), played: [...played, card], turn: next },
      () => place.land(card),
    );
  }

  async netRoundEnd({ gains, scores, isOver }: BodyOf<typeof HighCardId.ROUND_END>): Promise<void> {
    const { played } = this.state;
    // The message brings no cards, so they come from the state, which has them in the same order
    // by chair as the gains.
    const rows = gains.map((gain, i) => ({ chair: i + 1, gain, total: scores[i]!, card: played[i]! }));
    await this.table.part(Results).showRound<ResultRow>({ rows, isLast: isOver });
  }

  netMatchEnd({ scores, rounds }: BodyOf<typeof HighCardId.MATCH_END>): void {
    // Turns the list by round into one by chair: rounds of [2, -1, -1] and [-1, 2, -1] give chair
    // 1 the row [2, -1].
    const rows = scores.map((total, i) => ({ chair: i + 1, total, rounds: rounds.map((one) => one[i]!) }));
    this.table.part(Results).showMatch({ rows });
  }
}

/** A place for a card. */
export class CardPlace extends Component {
  faces: Atlas = {};
  #code: number | undefined;

  get code(): number | undefined {
    return this.#code;
  }
  /**
   * Undefined hides the whole node, children included, so a hand card's button goes with it. The
   * last picture stays on the sprite but isn't seen.
   */
  set code(code: number | undefined) {
    this.#code = code;
    this.node.active = code !== undefined;
    if (code !== undefined) this.node.need("", Sprite).picture = this.faces[cardName(code)]!;
  }

  /** The card falls onto its place. */
  land(code: number): Promise<boolean> {
    // Setting the code comes first, since it makes the node active and gives it its picture before
    // it shrinks from 1.4 to its own size.
    this.code = code;
    this.node.scale = 1.4;
    return tween(this.node).to(0.2, { scale: 1 }, "quadIn").finished();
  }
}

export class HighCardTable extends GameTable {
  static override readonly parts: readonly PartClass[] = [HighCardRound];

  override backgrounds: ClothChoices = {
    [RoomType.srf]: { key: "tablePokerBGIndex_HighCard", count: 3, default: 2 },
  };

  /**
   * The order counts: `show` fills the places by index, and `play` finds the touched card by the
   * same index.
   */
  get hand(): readonly CardPlace[] {
    return this.node.need("hand").componentsBelow(CardPlace);
  }
  /**
   * The keys are seats as the player sees them, not chairs, so look-ups go through
   * `getRelativeSelfPosition`.
   */
  get played(): ReadonlyMap<number, CardPlace> {
    return this.perSeat("played", CardPlace);
  }
}
