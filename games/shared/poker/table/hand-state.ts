import { Choice } from "#client/table/choice";
import { type CardGroup, type Cell, cellInRows, cellsInColumns, cellsOf, type Grouping } from "./hand-groups";

/** A card in a player's hand. Two equal ones are still two. */
export interface HeldCard {
  readonly code: number;
  /** Chosen to be played. */
  raised: boolean;
  /** Under the finger, or between it and where it landed. */
  focused: boolean;
  /** False for a card that can't be played now: the finger leaves it alone. */
  canOut: boolean;
}

/** A group with its own cards of the hand. */
export interface HeldGroup extends Omit<CardGroup, "cards"> {
  readonly cards: readonly HeldCard[];
}

/** How a hand lies: in rows of so many cards, or each group in a column of its own. */
export interface HandShape {
  readonly rowLength: number;
  readonly inColumns: boolean;
}

/**
 * A player's hand without a screen: what fingers, hints and the server do to it. What is played goes at once; the
 * server's report then confirms or corrects it.
 */
export class HandState {
  /** In the order in which they lie. */
  cards: readonly HeldCard[] = [];
  groups: readonly HeldGroup[] = [];
  /** The finger has left the hand upwards and takes the chosen cards along. */
  pulled = false;

  /** Where the finger landed. */
  #start: HeldCard | null = null;
  /** Played here, and not yet reported by the server. */
  #waiting: readonly HeldCard[] = [];
  /** The codes that were raised when the table was cleared. */
  #chosen = new Choice<readonly number[]>();

  constructor(
    private readonly grouping: Grouping,
    private readonly shape: HandShape,
  ) {}

  get codes(): number[] {
    return this.cards.map(({ code }) => code);
  }

  get raised(): HeldCard[] {
    return this.cards.filter(({ raised }) => raised);
  }

  get isWaiting(): boolean {
    return this.#waiting.length > 0;
  }

  get isTouched(): boolean {
    return this.#start !== null;
  }

  /** Where each card lies. */
  get cells(): readonly Cell[] {
    const { cards, groups, shape } = this;
    if (shape.inColumns) return cellsInColumns(groups.map((group) => group.cards.length));
    if (groups.some(({ startsRow }) => startsRow)) return cellsOf(groups);
    return cards.map((_, i) => cellInRows(i, cards.length, shape.rowLength));
  }

  /** Another hand, or the same one again: then the player finds raised what they had raised. */
  set(codes: readonly number[]): void {
    if (this.cards.length)
      this.#chosen.keep(
        this.codes,
        this.raised.map(({ code }) => code),
      );
    this.#waiting = [];
    this.#hold(codes.map((code) => ({ code, raised: false, focused: false, canOut: true })));
    this.check(this.#chosen.of(codes) ?? []);
  }

  /** The game groups the same cards in another way. */
  regroup(): void {
    this.#hold(this.cards);
  }

  // --- the finger ---

  /** It lands on a card. */
  press(card: HeldCard): void {
    this.#start = card;
    this.slide(card);
  }

  /** It has come to another card: exactly those between there and the start are in focus. */
  slide(card: HeldCard): void {
    if (!this.#start) return;
    const { cells, cards } = this;
    const [from, to] = [cells[cards.indexOf(this.#start)]!, cells[cards.indexOf(card)]!];
    const crossed = cards.filter((other, i) => {
      const { row, column } = cells[i]!;
      return other.canOut && isBetween(row, from.row, to.row) && isBetween(column, from.column, to.column);
    });
    // A slide over single cards passes over those that are only chosen together.
    const loose = crossed.filter((other) => !this.#isWhole(other));
    const whole = crossed.includes(this.#start) ? this.#start : crossed[0];
    const meant = loose.length || !whole ? loose : this.#groupOf(whole).cards;
    for (const other of cards) other.focused = meant.includes(other);
  }

  /**
   * It is lifted: each card in focus changes sides, or stays chosen when it was pulled up. Gives the codes of those that
   * are chosen now; null when there were none in focus.
   */
  lift(): readonly number[] | null {
    const slid = this.cards.filter(({ focused }) => focused);
    const wholeOnes = slid.some((card) => this.#isWhole(card));
    const rises = this.pulled || slid.some(({ raised }) => !raised);
    for (const card of this.cards)
      if (card.focused) card.raised = wholeOnes ? rises : this.pulled || !card.raised;
      else if (slid.length && (wholeOnes || this.#isWhole(card))) card.raised = false;
    this.letGo();
    return slid.length ? slid.filter(({ raised }) => raised).map(({ code }) => code) : null;
  }

  /** It is gone without having meant anything. */
  letGo(): void {
    this.#start = null;
    this.pulled = false;
    for (const card of this.cards) card.focused = false;
  }

  /** Nothing is chosen any more, as after a tap on the empty table. Tells whether anything was. */
  lower(): boolean {
    const { raised } = this;
    for (const card of raised) card.raised = false;
    return raised.length > 0;
  }

  // --- the table ---

  /** Chooses exactly the cards with these codes, one for each, as far as the hand has them. A set is taken whole. */
  check(codes: readonly number[]): void {
    this.lower();
    const sets = this.groups.map(({ cards }) => cards).filter(({ length }) => length === codes.length);
    const set = sets.find((cards) => cardsWith(codes, cards).length === codes.length);
    for (const card of set ?? cardsWith(codes, this.cards)) card.raised = card.canOut;
  }

  /** Says which cards can be played now. The others are not chosen any more. */
  limit(canOut: (code: number) => boolean): void {
    for (const card of this.cards) {
      card.canOut = canOut(card.code);
      card.raised &&= card.canOut;
      card.focused &&= card.canOut;
    }
  }

  /** The chosen cards leave the hand; the server has still to say so. */
  play(): number[] {
    const played = this.raised;
    if (played.length > 0) {
      this.#waiting = played;
      this.#hold(this.cards.filter(({ raised }) => !raised));
    }
    return played.map(({ code }) => code);
  }

  /**
   * The server's report of what this hand has played. True when those cards are gone already; else the ones that were
   * played here come back, and the reported ones go.
   */
  report(codes: readonly number[]): boolean {
    const waiting = this.#waiting;
    this.#waiting = [];
    const isKnown =
      waiting.length > 0 &&
      waiting.length === codes.length &&
      cardsWith(codes, waiting).length === codes.length;
    if (!isKnown) {
      const all = [...this.cards, ...waiting];
      const gone = new Set(cardsWith(codes, all));
      this.#hold(all.filter((card) => !gone.has(card)));
    }
    this.lower();
    return isKnown;
  }

  /** The cards take their places in the game's order; a finger on them holds nothing any more. */
  #hold(cards: readonly HeldCard[]): void {
    const left = [...cards];
    const take = (code: number) =>
      left.splice(
        left.findIndex((card) => card.code === code),
        1,
      )[0]!;
    this.groups = this.grouping(cards.map(({ code }) => code)).map((group) => ({
      ...group,
      cards: group.cards.map(take),
    }));
    this.cards = this.groups.flatMap((group) => group.cards);
    this.letGo();
  }

  #groupOf(card: HeldCard): HeldGroup {
    return this.groups.find((group) => group.cards.includes(card))!;
  }

  #isWhole(card: HeldCard): boolean {
    return this.#groupOf(card).isWhole === true;
  }
}

const isBetween = (value: number, one: number, other: number): boolean =>
  value >= Math.min(one, other) && value <= Math.max(one, other);

/** Bits above the low byte are marks of the round: with or without them, it is the same card. */
export const isSameCard = (one: number, other: number): boolean => (one & 0xff) === (other & 0xff);

/** One card for each code. */
function cardsWith(codes: readonly number[], cards: readonly HeldCard[]): HeldCard[] {
  const wanted = [...codes];
  return cards.filter(({ code }) => {
    const at = wanted.findIndex((one) => isSameCard(one, code));
    if (at >= 0) wanted.splice(at, 1);
    return at >= 0;
  });
}
