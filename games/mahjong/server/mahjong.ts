/*
 * Drives a table from the stake question through each round to the settlement, taking players'
 * messages in `moves` and changing the `Round`. `Asking` holds what is offered, and the callback
 * given to `asking.begin` decides how play goes on. The state changes first, then the new question
 * opens, and only then is the step told, since messages carry the offers. With nobody left to ask
 * after a discard, play goes on at once to the next seat's draw. Protected steps such as `begin`,
 * `next` and `afterGang` can be overridden by a subclass.
 */
import { NetId, RoomType } from "#protocol/const";
import type { Answer, Points, RunningGame, Table, Thought } from "#server/game";
import { Refusal, whole } from "#server/read";
import type { MjRoomRecord, MjSeatRecord } from "../messages";
import { claims, discards, robs, turnActions } from "../rules/actions";
import { forRound, wallOf } from "../rules/mahjong-rules";
import { isFour } from "../rules/melds";
import { MahjongOperationType as Op } from "../rules/operations";
import { SHOWN } from "../rules/pace";
import { gangPoints, pointsOf } from "../rules/scoring";
import { isAdded, type Offer } from "../rules/seat";
import type { Stakes } from "../rules/stakes";
import { mahjongRules, stakesOf } from "../rules/variants";
import { Asking } from "./asking";
import { type Claim, Claims } from "./claims";
import { endingOf, type Given, type Win } from "./ending";
import { Match } from "./match";
import { Piao } from "./piao";
import { roundResult } from "./result";
import { Round } from "./round";
import { choiceOf, plainAnswer } from "./stand-in";
import { Telling } from "./telling";
import { View } from "./view";

/**
 * Sent for an absent player while the stakes are still open: a stake of 0, which is among the
 * permitted choices, so the deal isn't held up.
 */
const NO_PIAO: Answer = [NetId.C2S_MJ_XIA_PAO, { opt: 0 }];

/** The rounds of a room. Seats of the rules count from 0, chairs from 1. */
export class Mahjong implements RunningGame {
  protected readonly stakes: Stakes;
  protected readonly asking: Asking;
  readonly #rules;
  readonly #piao: Piao;
  readonly #view: View;
  readonly #match: Match;
  /**
   * Null before the first deal and again after each `finish`; the `round` getter asserts that it
   * is set, so use that only while a round runs.
   */
  #round: Round | null = null;
  /**
   * Unlike `#round` this isn't cleared at the end, so the view can still be given the last round
   * between two deals.
   */
  #dealt: Round | null = null;
  #telling: Telling | null = null;

  constructor(protected readonly table: Table) {
    const { subType, params } = table.options;
    this.#rules = mahjongRules(subType, params);
    this.stakes = stakesOf(subType, params);
    this.asking = new Asking(table, this.#rules.mustHu);
    this.#match = new Match(table, this.stakes);
    this.#piao = new Piao(table);
    this.#view = new View(table, this.asking, this.#piao);
  }

  protected get round(): Round {
    return this.#round!;
  }
  protected get telling(): Telling {
    return this.#telling!;
  }

  readonly moves = {
    // The choice that fills the last null closes the question, and that same message starts the
    // deal.
    [NetId.C2S_MJ_XIA_PAO]: (chair: number, { opt }: { opt?: unknown }) => {
      this.#piao.choose(chair - 1, whole(opt));
      if (!this.#piao.isOpen) this.#deal();
    },
    [NetId.C2S_MJ_OUT_CARD]: (chair: number, { relevant_card }: { relevant_card?: unknown }) =>
      this.#discard(chair - 1, whole(relevant_card)),
    [NetId.C2S_MJ_OPERATE_REQUEST]: (chair: number, request: object) =>
      this.asking.answer(chair - 1, request),
  };

  // --- the deal ---

  deal(): void {
    // If this room doesn't ask now, `begin` leaves nothing open and the deal follows at once;
    // otherwise the last choice in `moves` deals.
    this.#piao.begin();
    if (!this.#piao.isOpen) this.#deal();
  }

  /**
   * The round and its `Telling` must be set before `begin`, which reads them through the getters.
   * `telling.deal` comes after it, because the start message already carries the first offers.
   */
  #deal(): void {
    const { table, asking } = this;
    const rules = forRound(this.#rules, table.random);
    const round = new Round(rules, table.shuffled(wallOf(rules)), table.options.players, this.#match.banker);
    this.#round = round;
    this.#dealt = round;
    this.#telling = new Telling(table, asking, round);
    table.record();
    table.shows(SHOWN.dice + SHOWN.deal);
    this.begin();
    this.telling.deal();
    this.tellFirst();
  }

  /** Asks whoever may move first. */
  protected begin(): void {
    // No draw here: the `Round` constructor has already drawn for the banker, who starts with 13 +
    // 1 = 14 tiles.
    this.offerTurn();
  }
  protected tellFirst(): void {
    this.telling.turn();
  }

  // --- a turn ---

  protected draw(seat: number): void {
    const { round } = this;
    // An empty wall ends the round without a winner. This must come before `round.draw`, which
    // takes the first tile of the wall without checking. Draws after a gang pass through here too.
    if (round.wall.length === 0) {
      this.finish([]);
      return;
    }
    round.draw(seat);
    this.offerTurn();
    this.telling.draw(seat);
    this.telling.turn();
  }

  /** The seat whose turn it is may do something with its tiles, and must discard in the end. */
  protected offerTurn(): void {
    // Without an offer the seat has declined: that is noted, then it is asked again with no
    // offers, so that just the discard is left to it.
    this.asking.begin((seat, offer, offers) => {
      if (offer) {
        this.act(seat, offer);
        return;
      }
      this.round.pass(seat, offers);
      this.asking.ask(seat, [], true);
      this.telling.turn();
    });
    this.asking.ask(this.round.turn, this.turnOffers(), true);
  }

  protected turnOffers(): Offer[] {
    const { seats, turn, rules, moment } = this.round;
    return turnActions(seats[turn]!, rules, moment);
  }

  /**
   * A win here comes from the seat's own tiles, so `finish` gets no `given`; a meld is likewise
   * laid without a `from`.
   */
  protected act(seat: number, offer: Offer): void {
    if (offer.action_id === Op.WIK_CHI_HU) this.finish([{ seat }]);
    else if (offer.action_id === Op.WIK_TING_PAI) this.#declare(seat, offer);
    else this.#lay(seat, offer);
  }

  /**
   * The turn stays with the seat, which is asked anew and still has to discard; that discard is
   * what turns `declared` into `fixed`.
   */
  #declare(seat: number, offer: Offer): void {
    this.round.declare(seat);
    this.offerTurn();
    this.telling.operation(seat, offer);
    this.telling.turn();
  }

  // --- tiles that others may want ---

  #discard(seat: number, tile: number): void {
    const { round, asking } = this;
    // Checked before anything changes, so a refused tile leaves the round as it was.
    if (!discards(round.seats[seat]!, round.rules).includes(tile)) throw new Refusal("这张牌现在不能打");
    // Discarding instead of taking an offer counts as letting it pass. The offers have to be read
    // now, since `give` opens a new question.
    round.pass(seat, asking.of(seat));
    round.discard(seat, tile);
    this.give({ from: seat }, (other) => this.claimsOn(tile, seat, other));
    this.telling.discard(seat, tile);
    // Comes after the telling, or the next seat's draw would be told before this discard.
    if (!asking.isOpen) this.pass();
  }

  protected claimsOn(tile: number, from: number, seat: number): Offer[] {
    const { round } = this;
    // True for one seat: with 4 players and a discard from seat 3, (3 + 1) % 4 = 0, so just seat 0
    // follows.
    const fromPrevious = seat === round.after(from);
    return claims(round.seats[seat]!, tile, round.rules, { ...round.moment, fromPrevious });
  }

  /** Offers a tile to everybody who can use it. Whoever calls it goes on by itself when nobody can. */
  protected give(given: Given, offersOf: (seat: number) => Offer[]): void {
    const { asking, round } = this;
    const wanted = new Map<number, readonly Offer[]>();
    for (let seat = 0; seat < round.players; seat++) {
      const offers = seat === given.from ? [] : offersOf(seat);
      if (offers.length > 0) wanted.set(seat, offers);
    }
    const claims = new Claims(wanted, given.from, round.players, this.stakes.severalWin);
    asking.begin((seat, offer, offers) => {
      // Any answer but a win lets the rest pass, so a seat that takes a peng although it could
      // have won is marked as having passed the win.
      if (offer?.action_id !== Op.WIK_CHI_HU) round.pass(seat, offers);
      claims.answer(seat, offer);
      const { granted } = claims;
      // An empty list is truthy as well: when everybody has declined, it still reaches `#grant`,
      // which moves play on.
      if (granted) this.#grant(granted, given);
    });
    for (const [seat, offers] of wanted) asking.ask(seat, offers);
  }

  /**
   * The first claim decides. If it is a win, all granted claims become wins, so two winners end
   * the round together; otherwise just the first is laid. With no claim, a gang stands and a
   * discard passes.
   */
  #grant(claims: readonly Claim[], given: Given): void {
    const [best] = claims;
    const wins = claims.map(({ seat, offer }) => ({ seat, tile: offer.relevant_card }));
    if (!best && given.isGang) this.afterGang(given.from);
    else if (!best) this.pass();
    else if (best.offer.action_id === Op.WIK_CHI_HU) this.finish(wins, given);
    else this.#lay(best.seat, best.offer, given.from);
  }

  /** Nobody wants what was discarded. */
  protected pass(): void {
    // Both flags are cleared before the next draw, whose offers depend on `moment`. Until then
    // `afterGang` also holds for claims on the discard that follows a gang's draw.
    const { round } = this;
    round.isOpening = false;
    round.afterGang = false;
    this.next(round.after(round.turn));
  }

  protected next(seat: number): void {
    this.draw(seat);
  }

  /** Puts down a meld, with the tile of another seat or with own ones. */
  #lay(seat: number, offer: Offer, from?: number): void {
    // A meld of three leads straight to a discard, without a draw. A four is first offered to the
    // others, and its draw waits until nobody has robbed it.
    const { round, asking } = this;
    const { action_id: kind, relevant_card } = offer;
    round.lay(seat, offer, from);
    if (!isFour(kind)) {
      this.offerTurn();
      this.telling.operation(seat, offer, from);
      this.telling.turn();
      return;
    }
    const win = { action_id: Op.WIK_CHI_HU, relevant_card };
    // Just an added fourth tile can be robbed. For other fours each seat gets an empty list, no
    // question opens, and `afterGang` runs below.
    this.give({ from: seat, isGang: true }, (other) =>
      isAdded(kind) && robs(round.seats[other]!, relevant_card, round.rules, round.moment) ? [win] : [],
    );
    this.telling.operation(seat, offer, from);
    if (!asking.isOpen) this.afterGang(seat);
  }

  /** The gang stands. */
  protected afterGang(seat: number): void {
    this.draw(seat);
  }

  // --- the end ---

  /** The round is over: these have won, with their own draw or with a tile that was given; or nobody has. */
  protected finish(wins: readonly Win[], given?: Given): void {
    const { round, table, stakes } = this;
    const piao = round.seats.map((_, seat) => this.#piao.of(seat));
    // Read before `add` changes it: a banker with two earlier rounds in a row is settled with 2,
    // and `add` then makes it 3 if the banker stays.
    const { streak } = this.#match;
    const ending = endingOf(round, wins, given, stakes, { piao, streak });
    this.#match.add(ending, round.lastDrawer);
    const gains = table.endRound(pointsOf(ending, stakes));
    table.tell(NetId.S2C_MJ_HU, roundResult(table, round, ending, stakes, gains));
    this.#round = null;
    // In a gold room the last round doesn't bring the match result.
    if (table.isLastRound && table.type !== RoomType.gold) this.dismissed();
  }

  unpaid(): Points {
    const { stakes } = this;
    // Gangs count here as in a round without winners, and just while a round runs under stakes
    // where they outlast it. The spread copies the round's fields, not its methods or the `moment`
    // getter.
    return this.#round && stakes.gangsOutlast ? gangPoints({ ...this.round, winners: [] }, stakes) : [];
  }

  /** Tells the result of the match. */
  dismissed(): void {
    const { table } = this;
    table.tell(NetId.S2C_MJ_RESULT, { stat: this.#match.result(), result_stat: 1 });
  }

  // --- who plays for those who are away ---

  choose(chair: number): Answer | Thought {
    // Hands over what the seat sees, for the choice to be made elsewhere; `plain` below gives a
    // finished answer instead.
    return this.#piao.isOpen ? NO_PIAO : { sight: choiceOf(this.asking, this.round, chair - 1) };
  }

  plain(chair: number): Answer {
    return this.#piao.isOpen ? NO_PIAO : plainAnswer(this.asking, this.round, chair - 1);
  }

  // --- what the table looks like ---

  room(): MjRoomRecord {
    // Between rounds the banker shown is already that of the next one, since `add` has run.
    return this.#view.room(this.#round, this.#dealt, this.#round?.banker ?? this.#match.banker);
  }
  seat(chair: number, viewer: number): MjSeatRecord {
    return this.#view.seat(this.#round, this.#dealt, chair - 1, viewer - 1);
  }
  more(viewer: number) {
    return this.#view.more(this.#round, viewer - 1);
  }
}
