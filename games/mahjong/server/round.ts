import { without } from "../../shared/cards";
import type { Moment } from "../rules/actions";
import type { MahjongRules } from "../rules/mahjong-rules";
import { isConcealed, isFour } from "../rules/melds";
import { MahjongOperationType as Op } from "../rules/operations";
import type { Gang } from "../rules/scoring";
import { isAdded, lay, type MahjongSeat, type Offer } from "../rules/seat";
import { type ScoringHand, shownTogether } from "../rules/start-hands";
import { facesOf } from "../rules/waits";
import type { Sight } from "./bot";

const HAND = 13;

/** 补 of Changsha mahjong: the next draw is as any other. */
const isPlainFour = (kind: number): boolean =>
  kind === Op.WIK_BU_MING_GANG || kind === Op.WIK_BU_AN_GANG || kind === Op.WIK_BU_PENG_GANG;

/** The tiles of a round: where they lie, and how they move. Seats count from 0. */
export class Round {
  readonly seats: MahjongSeat[];
  readonly discards: number[][];
  readonly gangs: Gang[] = [];
  readonly wall: number[];
  turn: number;
  lastDrawer: number;
  /** The next tile comes, or has come, right after a gang. */
  afterGang = false;
  /** Nobody but the banker has moved. */
  isOpening = true;
  /** Whose discard was the last one; nobody's when it has been claimed. */
  thrower: number | null = null;
  /** By seat, how many discards lay there when it declared that it waits: the next one is the one it declared with. */
  readonly declaredAt: (number | null)[];
  /** Tiles that an opened gang has turned up, until it is known whose they are. */
  turnedUp: number[] = [];
  /** By seat, the hands that it has shown in this round without winning. */
  readonly shownHands: ScoringHand[][];
  /** By seat, the tiles of them that still lie open: until the next turn. */
  openTiles: readonly (readonly number[])[] = [];

  constructor(
    readonly rules: MahjongRules,
    tiles: readonly number[],
    readonly players: number,
    readonly banker: number,
  ) {
    const hand = (_: unknown, seat: number) => tiles.slice(seat * HAND, (seat + 1) * HAND);
    this.seats = Array.from({ length: players }, hand).map((cards) => ({ cards, weaves: [] }));
    this.discards = this.seats.map(() => []);
    this.declaredAt = this.seats.map(() => null);
    this.shownHands = this.seats.map(() => []);
    this.wall = tiles.slice(players * HAND, tiles.length - (rules.keepsBack ?? 0));
    this.turn = banker;
    this.lastDrawer = banker;
    this.draw(banker);
  }

  get moment(): Moment {
    return { lastTile: this.wall.length === 0, afterGang: this.afterGang, opening: this.isOpening };
  }

  after(seat: number): number {
    return (seat + 1) % this.players;
  }

  show(seat: number, hand: ScoringHand): void {
    this.shownHands[seat]!.push(hand);
    this.openTiles = this.seats.map((_, other) => {
      const open = this.openTiles[other] ?? [];
      return other === seat ? shownTogether(open, hand.cards) : open;
    });
  }

  draw(seat: number): void {
    this.openTiles = [];
    const tile = this.wall.shift()!;
    const before = this.seats[seat]!;
    const passedHu = this.rules.guoHu === "round" && before.passedHu;
    this.seats[seat] = { ...before, cards: [...before.cards, tile], drawn: tile, passedHu };
    this.turn = seat;
    this.lastDrawer = seat;
  }

  declare(seat: number): void {
    this.seats[seat] = { ...this.seats[seat]!, declared: true };
    this.declaredAt[seat] = this.discards[seat]!.length;
  }

  discard(seat: number, tile: number): void {
    this.openTiles = [];
    const { drawn: _, declared, ...before } = this.seats[seat]!;
    const cards = without(before.cards, [tile])!;
    this.seats[seat] = { ...before, cards, fixed: before.fixed || declared };
    this.discards[seat]!.push(tile);
    this.thrower = seat;
  }

  /** Takes a tile out of the discards again: somebody has claimed it. */
  takeBack(seat: number, tile: number): void {
    const row = this.discards[seat]!;
    row.splice(row.lastIndexOf(tile), 1);
    if (this.declaredAt[seat] === row.length) this.declaredAt[seat] = null;
    this.thrower = null;
  }

  /** Lays down a meld, with a discard of another seat's or with own tiles. */
  lay(seat: number, offer: Offer, from: number | undefined): void {
    this.openTiles = [];
    const { action_id: kind, relevant_card: tile } = offer;
    if (from !== undefined) this.takeBack(from, tile);
    this.seats[seat] = lay(this.seats[seat]!, offer, (from ?? seat) + 1)!;
    this.turn = seat;
    this.isOpening = false;
    this.afterGang = isFour(kind) && !isPlainFour(kind);
    if (!isFour(kind)) return;
    const sort = isAdded(kind) ? "peng" : isConcealed(kind) ? "an" : "ming";
    this.gangs.push({ seat, sort, tile, isWild: this.rules.laizi.includes(tile), from });
  }

  /** Somebody wins on the tile that was added last: the gang is a peng again. */
  rob(seat: number, tile: number): void {
    const before = this.seats[seat]!;
    const weaves = before.weaves.map((weave) =>
      isAdded(weave.weaveKind) && weave.centerCard === tile ? { ...weave, weaveKind: Op.WIK_PENG } : weave,
    );
    this.seats[seat] = { ...before, weaves };
    this.gangs.pop();
  }

  turnUp(count: number): readonly number[] {
    this.turnedUp = this.wall.splice(0, count);
    return this.turnedUp;
  }

  /** One of the tiles completes the seat's hand; the others are discards. */
  takeTurnedUp(seat: number, tile: number): void {
    const before = this.seats[seat]!;
    this.seats[seat] = { ...before, cards: [...before.cards, tile], drawn: tile };
    this.discards[seat]!.push(...without(this.turnedUp, [tile])!);
    this.turnedUp = [];
  }

  discardTurnedUp(seat: number): readonly number[] {
    const tiles = this.turnedUp;
    this.discards[seat]!.push(...tiles);
    this.thrower = seat;
    this.turnedUp = [];
    return tiles;
  }

  /** What the seat has let pass, where that has consequences. */
  pass(seat: number, offers: readonly Offer[]): void {
    const before = this.seats[seat]!;
    const gangs = offers.filter(({ action_id }) => isFour(action_id));
    this.seats[seat] = {
      ...before,
      passedHu: before.passedHu || offers.some(({ action_id }) => action_id === Op.WIK_CHI_HU),
      ...(this.rules.guoGang && {
        passedGangs: [...(before.passedGangs ?? []), ...gangs.map((offer) => offer.relevant_card)],
      }),
    };
  }

  /** What a seat knows of the round. */
  seenBy(seat: number): Sight {
    const { rules, players, wall, seats } = this;
    const ready = seats.filter(({ fixed }, other) => fixed && other !== seat).length;
    return { own: seats[seat]!, rules, open: this.openTo(seat), left: wall.length, ready, players };
  }

  /** What lies open before a seat: all discards and the others' melds. */
  openTo(seat: number): number[] {
    const others = this.seats.filter((_, other) => other !== seat);
    return [...this.discards.flat(), ...others.flatMap(({ weaves }) => facesOf(weaves))];
  }
}
