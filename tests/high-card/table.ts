import { cardName } from "#bundles/kit/cards/names";
import type { Handlers, HandlersOf } from "#client/online/handlers";
import { LoginAPI } from "#client/online/login-api";
import type { PartClass } from "#client/online/scene-listener";
import { Clocks, nobodysTurn, type Turn, turnOf } from "#client/table/clocks";
import { GameTable } from "#client/table/game-table";
import { Readiness } from "#client/table/readiness";
import { RoundPart } from "#client/table/round-part";
import { Seats } from "#client/table/seats";
import { type Atlas, Component, Sprite, tween } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import type { RoomReply } from "#protocol/bodies/rooms";
import { NetId } from "#protocol/const";
import "./messages";

/** All that a player knows of a round. */
interface Round {
  hand: readonly number[];
  /** by chair: chair 1 plays first */
  played: readonly number[];
  turn: Turn;
}

class HighCardRound extends RoundPart<Round, HighCardTable> {
  static override readonly handlers: Handlers = {
    [NetId.S2C_TONGHUALE_DEAL]: "netDeal",
    [NetId.S2C_TONGHUALE_OUT_CARD]: "netOutCard",
    [NetId.S2C_TONGHUALE_GAME_ROUND_END]: "netRoundEnd",
  } satisfies HandlersOf<HighCardRound>;

  protected override read({
    roomInfo,
    selfInfo,
    played,
    seconds,
  }: RoomReply & Partial<Round> & { seconds?: number }) {
    const isPlaying = roomInfo.status > 2;
    return {
      hand: selfInfo.hand_cards,
      played: played ?? [],
      turn: isPlaying ? turnOf([(played?.length ?? 0) + 1], seconds ?? 0) : nobodysTurn,
    };
  }

  protected override show(): void {
    const { hand, played, turn } = this.state;
    const seats = this.table.part(Seats);
    for (const [i, card] of this.table.hand.entries()) card.code = hand[i];
    for (const card of this.table.played.values()) card.code = undefined;
    for (const [i, code] of played.entries())
      this.table.played.get(seats.getRelativeSelfPosition(i + 1))!.code = code;
    this.table.part(Clocks).show(turn);
  }

  /** The player has touched a card of the hand. */
  play(card: number): void {
    if (this.state.turn.chairs.includes(this.table.part(Seats).self.chairID))
      LoginAPI.sendMsg(NetId.C2S_TONGHUALE_OUT_CARD, { card });
  }

  netDeal({ cards, seconds }: BodyOf<typeof NetId.S2C_TONGHUALE_DEAL>): Promise<void> {
    this.table.beginRound();
    return this.change({ hand: cards, played: [], turn: turnOf([1], seconds) });
  }

  netOutCard({ index, card, seconds }: BodyOf<typeof NetId.S2C_TONGHUALE_OUT_CARD>): Promise<void> {
    const { hand, played } = this.state;
    const seats = this.table.part(Seats);
    const next = index < seats.playerData.size ? turnOf([index + 1], seconds) : nobodysTurn;
    const place = this.table.played.get(seats.getRelativeSelfPosition(index))!;
    return this.change(
      { hand: hand.filter((other) => other !== card), played: [...played, card], turn: next },
      () => place.land(card),
    );
  }

  netRoundEnd({ gains }: BodyOf<typeof NetId.S2C_TONGHUALE_GAME_ROUND_END>): void {
    const seats = this.table.part(Seats);
    for (const [i, gain] of gains.entries()) seats.change(i + 1, { score: seats.of(i + 1)!.score + gain });
    this.table.part(Readiness).ended();
  }
}

/** A place for a card. */
export class CardPlace extends Component {
  faces: Atlas = {};
  #code: number | undefined;

  get code(): number | undefined {
    return this.#code;
  }
  set code(code: number | undefined) {
    this.#code = code;
    this.node.active = code !== undefined;
    if (code !== undefined) this.node.need("", Sprite).picture = this.faces[cardName(code)]!;
  }

  /** The card falls onto its place. */
  land(code: number): Promise<boolean> {
    this.code = code;
    this.node.scale = 1.4;
    return tween(this.node).to(0.2, { scale: 1 }, "quadIn").finished();
  }
}

export class HighCardTable extends GameTable {
  static override readonly parts: readonly PartClass[] = [HighCardRound];

  get hand(): readonly CardPlace[] {
    return this.node.need("hand").componentsBelow(CardPlace);
  }
  get played(): ReadonlyMap<number, CardPlace> {
    return this.perSeat("played", CardPlace);
  }

  onPlay(_: unknown, place: string): void {
    const { code } = this.hand[Number(place)]!;
    if (code !== undefined) this.part(HighCardRound).play(code);
  }
}
