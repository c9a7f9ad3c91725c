import { without } from "../../cards";
import { type dahuType, OperationType } from "../codes";
import { calls, makeCall, type OfferedCard, type ZipaiCall } from "../seat";
import { type Choice, type Claim, inOrder, inQuestion, settle } from "./claims";
import {
  lay,
  mayPlay,
  newSeat,
  type Opening,
  type PlayingSeat,
  punished,
  restingWith,
  surplus,
} from "./seats";
import type { RoundTerms } from "./terms";
import type { Middle, Win, Witness } from "./witness";

const W = OperationType;

/**
 * A round of a zipai game from the deal to its end. It goes on by itself up to the next choice: then a seat has to `play`
 * a card, or the seats in `offers` to `answer` whether they want the one in the middle. Seats count from 0.
 */
export class ZipaiRound {
  readonly seats: PlayingSeat[];
  /** The banker's extra card. */
  readonly hostCard: number;
  /** The seat that gets no cards, if one rests. */
  readonly resting: number | null;
  middle: Middle | null = null;
  /** The seat that has to play a card. */
  player: number | null = null;
  win: Win | null = null;
  isOver = false;
  readonly #deck: number[];
  #drawn = 0;
  #claims: readonly Claim[] = [];
  #choices = new Map<number, Choice>();
  /** Who may still lay down four dealt equal cards, where that is a choice. They are asked for one after the other. */
  readonly #fours = new Map<number, readonly ZipaiCall[]>();

  /** `goOn` turns up the next card: once everybody has seen where the last one has gone. */
  constructor(
    readonly terms: RoundTerms,
    deck: readonly number[],
    readonly banker: number,
    private readonly witness: Witness,
    private readonly later: (goOn: () => void) => void = (goOn) => goOn(),
  ) {
    const { players, handSize, leftOut = 0 } = terms;
    this.#deck = deck.slice(0, deck.length - leftOut);
    this.resting = restingWith(banker, terms);
    this.seats = Array.from({ length: players }, (_, seat) =>
      newSeat(seat === this.resting ? [] : this.#deck.splice(0, handSize), terms),
    );
    this.hostCard = this.#deck.shift()!;
    this.#change(banker, { hand: [...this.seats[banker]!.hand, this.hostCard] });
  }

  /** How many cards can still be drawn. */
  get left(): number {
    return this.#deck.length;
  }
  /** The cards that are still to be drawn. Nobody may see them before the end. */
  get deck(): readonly number[] {
    return this.#deck;
  }

  /** What the seats are asked that haven't answered yet, each with all that it may choose. */
  get offers(): ReadonlyMap<number, readonly ZipaiCall[]> {
    if (this.#fours.size) return new Map([...this.#fours].map(([seat, [next]]) => [seat, [next!]]));
    const offers = new Map<number, ZipaiCall[]>();
    for (const { seat, call } of inQuestion(this.#claims))
      if (!this.#choices.has(seat)) offers.set(seat, [...(offers.get(seat) ?? []), call]);
    return offers;
  }

  // --- moves ---

  /** Begins: four equal cards are laid down, and the banker plays, if the dealt cards haven't won. */
  start(): void {
    const { rules } = this.terms;
    const seats = this.#inTurn(this.banker);
    if (rules.keepsTriples) {
      const openings = seats.map((seat) => this.#open(seat, (held) => calls(held, rules)[0]));
      const made = openings.filter((opening) => opening.made.length > 0);
      if (made.length) this.witness.opened(made);
    } else for (const seat of seats) this.#askForFours(seat, () => true);
    this.#offerDealt();
  }

  /** Plays a card from the hand; false when the seat may not. */
  play(seat: number, card: number): boolean {
    if (seat !== this.player || !this.choicesOf(seat).includes(card)) return false;
    const { hand, noChi, plays, isDead } = this.seats[seat]!;
    const dies = this.punishedOf(seat).includes(card);
    this.#change(seat, {
      hand: without(hand, [card])!,
      noChi: [...noChi, card],
      plays: plays + 1,
      isDead: isDead || dies,
    });
    this.player = null;
    this.witness.played(seat, card, dies);
    this.#offer({ card, by: seat, from: "played" });
    return true;
  }

  /** The seat tells everybody that it plays for this. */
  declare(seat: number, name: dahuType): void {
    this.#change(seat, { declared: [...this.seats[seat]!.declared, name] });
  }

  /** Takes a seat's answer to its offer; false when it wasn't offered that. */
  answer(seat: number, choice: Choice): boolean {
    const offer = this.offers.get(seat);
    const call = offer?.find(({ action_id }) => action_id === choice?.action);
    if (!offer || (choice && !call)) return false;
    if (call && call.action_id !== W.WIK_HU && !makeCall(this.seats[seat]!, call, choice!.path)) return false;
    if (this.#fours.size) {
      this.#answerFour(seat, call);
      return true;
    }
    this.#choices.set(seat, choice);
    const declines = (...actions: OperationType[]) =>
      offer.some(({ action_id }) => actions.includes(action_id)) &&
      !(call && actions.includes(call.action_id));
    const { noPeng, noWei } = this.seats[seat]!;
    const { card } = this.middle!;
    if (declines(W.WIK_PENG) && !this.terms.forgetsPeng) this.#change(seat, { noPeng: [...noPeng, card] });
    if (declines(W.WIK_WEI, W.WIK_CHOU_WEI)) this.#change(seat, { noWei: [...noWei, card] });
    this.#settle();
    return true;
  }

  /** The cards that the seat may play now. */
  choicesOf(seat: number): number[] {
    return mayPlay(this.seats[seat]!, this.#others(seat), this.terms);
  }

  /** Those after which it can't chi or peng any more. */
  punishedOf(seat: number): number[] {
    if (this.seats[seat]!.isDead) return [];
    return punished(this.choicesOf(seat), this.#others(seat), this.terms);
  }

  // --- what follows from them ---

  #open(seat: number, next: Parameters<typeof lay>[4]): Opening {
    const draw = (count: number) => this.#deck.splice(0, count);
    const { held, ...opening } = lay(this.seats[seat]!, seat === this.banker, this.terms, draw, next);
    this.seats[seat] = held;
    return { seat, ...opening };
  }

  #askForFours(seat: number, isOpen: (card: number) => boolean): void {
    const fours = calls(this.seats[seat]!, this.terms.rules).filter((call) => isOpen(call.relevant_card));
    if (fours.length) this.#fours.set(seat, fours);
    else this.#fours.delete(seat);
  }

  #answerFour(seat: number, call?: ZipaiCall): void {
    const [, ...others] = this.#fours.get(seat)!;
    const chosen = [call];
    const opening = this.#open(seat, () => chosen.shift());
    if (call) this.witness.opened([opening]);
    // The card that the seat gets for its group may bring another one.
    const open = [...others.map(({ relevant_card }) => relevant_card), ...opening.drawn];
    this.#askForFours(seat, (card) => open.includes(card));
    this.#offerDealt();
  }

  /** The dealt cards may win, once everybody has laid down what they want to. */
  #offerDealt(): void {
    const dealt: Middle = { card: this.hostCard, by: this.banker, from: "dealt" };
    if (this.#fours.size) this.middle ??= dealt;
    else this.#offer(dealt);
  }

  #draw(seat: number): void {
    const card = this.#deck.shift();
    if (card === undefined) {
      this.middle = null;
      this.isOver = true;
      return;
    }
    this.#drawn++;
    this.witness.drew(seat, card);
    this.#offer({ card, by: seat, from: "drawn" });
  }

  #offer(middle: Middle): void {
    this.middle = middle;
    this.#choices = new Map();
    const { players } = this.terms;
    const claims = this.#inTurn(middle.by).flatMap((seat) => this.#claimsOf(seat, middle));
    this.#claims = inOrder(claims, (seat) => (seat - middle.by + players) % players);
    this.#settle();
  }

  /** The card as the seat sees it; nothing for the cards that it was dealt. */
  #seenBy(seat: number, { card, by, from }: Middle): OfferedCard | undefined {
    if (from === "dealt") return seat === by ? undefined : { card, from: "turned" };
    const seen = from === "drawn" && seat !== by ? "turned" : from;
    return { card, from: seen, next: seat === this.next(by) };
  }

  #claimsOf(seat: number, middle: Middle): Claim[] {
    const { terms } = this;
    const { card, by, from } = middle;
    if (from === "played" && seat === by) return [];
    const held = this.seats[seat]!;
    const seen = this.#seenBy(seat, middle);
    const claims: Claim[] = [];
    const isHeld = this.seats[by]!.hand.includes(card);
    const mayWin = from !== "dealt" || seat === by || (terms.sharesHostCard && isHeld);
    if (mayWin && terms.hu(held, seen)) {
      const call = { action_id: W.WIK_HU, relevant_card: card };
      claims.push({ seat, call, isForced: terms.mustWin?.(seen?.from ?? "dealt") ?? false });
    }
    if (from === "dealt") return claims;
    for (const call of calls(held, terms.rules, seen)) {
      if (terms.forbids?.(call, held, seen!)) continue;
      const isChoice = call.action_id === W.WIK_PENG || call.action_id === W.WIK_CHI;
      if (!isChoice || !held.isDead)
        claims.push({ seat, call, isForced: !isChoice && terms.rules.keepsTriples });
    }
    return claims;
  }

  #settle(): void {
    const claim = settle(this.#claims, this.#choices);
    if (claim === undefined) return;
    const path = claim ? (this.#choices.get(claim.seat)?.path ?? []) : [];
    const middle = this.middle!;
    this.#claims = [];
    if (!claim) this.#letGo(middle);
    else if (claim.call.action_id === W.WIK_HU) this.#end(claim.seat, middle);
    else this.#call(claim, path, middle);
  }

  #letGo({ card, by, from }: Middle): void {
    this.middle = null;
    if (from === "dealt") {
      this.#turnOf(by);
      return;
    }
    this.#change(by, { row: [...this.seats[by]!.row, card] });
    // Whoever could have eaten it can't later.
    for (const seat of [by, this.next(by)]) this.#change(seat, { noChi: [...this.seats[seat]!.noChi, card] });
    this.witness.letGo(by, card);
    this.later(() => this.#draw(this.next(by)));
  }

  #call({ seat, call }: Claim, path: readonly number[], middle: Middle): void {
    const called = makeCall(this.seats[seat]!, call, path)!;
    this.#change(seat, called.seat);
    this.middle = null;
    this.witness.called(seat, call, called.made, called.spent, middle);
    // After a second group of four there is no card to spare.
    if (surplus(this.seats[seat]!, this.terms) === 1) this.#turnOf(seat);
    else this.later(() => this.#draw(this.next(seat)));
  }

  /** The seat plays a card, if all that it holds aren't threes. */
  #turnOf(seat: number): void {
    if (this.choicesOf(seat).length) this.player = seat;
    else this.later(() => this.#draw(this.next(seat)));
  }

  #end(seat: number, middle: Middle): void {
    const seen = this.#seenBy(seat, middle);
    const hu = this.terms.hu(this.seats[seat]!, seen)!;
    // The banker's extra card has gone to their hand already.
    if (middle.from === "dealt" && seat !== middle.by)
      this.#change(middle.by, { hand: without(this.seats[middle.by]!.hand, [middle.card])! });
    const isFirst =
      this.#drawn <= 1 && this.seats.every(({ plays }, i) => plays <= Number(i === this.banker));
    this.win = { seat, card: middle.card, by: middle.by, from: seen?.from ?? "dealt", hu, isFirst };
    this.isOver = true;
  }

  // --- seats ---

  next(seat: number): number {
    const next = (seat + 1) % this.terms.players;
    return next === this.resting ? this.next(next) : next;
  }

  #others(seat: number): PlayingSeat[] {
    return this.seats.filter((_, other) => other !== seat);
  }

  /** The seats that play, from this one on. */
  #inTurn(first: number): number[] {
    const { players } = this.terms;
    const order = Array.from({ length: players }, (_, i) => (first + i) % players);
    return order.filter((seat) => seat !== this.resting);
  }

  #change(seat: number, change: Partial<PlayingSeat>): void {
    this.seats[seat] = { ...this.seats[seat]!, ...change };
  }
}
