import { without } from "../../shared/cards";
import { sortByRank } from "../../shared/poker/cards";
import {
  groupOf,
  inDisplayOrder,
  isSpecial,
  Place,
  ROW_SIZES,
  type RowPlace,
  type SSSCardGroup,
} from "./groups";
import { patternsIn } from "./patterns";
import { rankOf, readRow, type SSSOrder } from "./rows";

/** A slot of a row: the card in it, or nothing. */
type Slot = number | undefined;

interface State {
  /** The cards that lie in no row, highest first. */
  hand: readonly number[];
  /** The slots of the back, the middle and the front row. */
  rows: readonly (readonly Slot[])[];
  order: SSSOrder;
  /** A recommendation as the server sent it; it holds until a card changes its row. */
  given?: readonly SSSCardGroup[];
  /** The pattern button pressed last, and which of its offers it raised. */
  pressed?: { button: number; offer: number };
}

const PLACES: readonly RowPlace[] = [Place.back, Place.middle, Place.front];
const emptyRow = (place: RowPlace) => Array<Slot>(ROW_SIZES[place]).fill(undefined);
const cardsIn = (row: readonly Slot[]) => row.filter((card) => card !== undefined);

/**
 * Thirteen cards on their way into three rows. It never changes: every step gives a new arrangement, and the dialog
 * draws the one it holds.
 */
export class Arrangement {
  private found?: number[][][];

  private constructor(private readonly state: State) {}

  /** All cards still in the hand. */
  static ofHand(cards: readonly number[], order: SSSOrder = {}): Arrangement {
    return new Arrangement({ hand: sortByRank(cards, rankOf), rows: PLACES.map(emptyRow), order });
  }

  /** A recommended arrangement, each row in display order. */
  static ofGroups(given: readonly SSSCardGroup[], order: SSSOrder = {}): Arrangement {
    return new Arrangement({
      hand: [],
      rows: given.map((row) => inDisplayOrder(row, isSpecial(given))),
      order,
      given,
    });
  }

  get hand(): readonly number[] {
    return this.state.hand;
  }

  get rows(): readonly (readonly Slot[])[] {
    return this.state.rows;
  }

  /** What each pattern button offers; a button without an offer is disabled. */
  get patterns(): readonly (readonly number[][])[] {
    this.found ??= patternsIn(this.hand);
    return this.found;
  }

  /** Places in the hand of the cards that the pattern button pressed last has raised. */
  get raised(): number[] {
    const { pressed } = this.state;
    const places: number[] = [];
    for (const card of pressed ? this.patterns[pressed.button]![pressed.offer]! : [])
      places.push(this.hand.findIndex((other, place) => other === card && !places.includes(place)));
    return places;
  }

  /** The pattern button pressed last. */
  get pattern(): number | undefined {
    return this.state.pressed?.button;
  }

  /** Raises the first offer of a pattern button; pressed again, the next one. */
  press(button: number): Arrangement {
    const offers = this.patterns[button]?.length ?? 0;
    if (!offers) return this;
    const { pressed } = this.state;
    const offer = pressed?.button === button ? (pressed.offer + 1) % offers : 0;
    return new Arrangement({ ...this.state, pressed: { button, offer } });
  }

  /** Puts cards, named by their places in the hand, into the empty slots of a row; what finds no slot stays. */
  place(place: RowPlace, cards: readonly number[]): Arrangement {
    const inOrder = this.hand.filter((_, card) => cards.includes(card));
    const placed: number[] = [];
    const row = this.rows[place]!.map((slot) => {
      const next = inOrder[placed.length];
      if (slot !== undefined || next === undefined) return slot;
      placed.push(next);
      return next;
    });
    return placed.length ? this.moved(without(this.hand, placed)!, { [place]: row }) : this;
  }

  /** Takes the card of one slot back into the hand. */
  takeBack(place: RowPlace, slot: number): Arrangement {
    const row = this.rows[place]!.map((card, at) => (at === slot ? undefined : card));
    return this.moved([...this.hand, ...cardsIn([this.rows[place]![slot]])], { [place]: row });
  }

  /** Takes whole rows back into the hand. */
  clear(...places: RowPlace[]): Arrangement {
    const cards = places.flatMap((place) => cardsIn(this.rows[place]!));
    return this.moved(
      [...this.hand, ...cards],
      Object.fromEntries(places.map((place) => [place, emptyRow(place)])),
    );
  }

  /** Exchanges the middle and the back row. */
  switchRows(): Arrangement {
    const [back, middle] = this.rows;
    return this.moved(this.hand, { [Place.back]: middle!, [Place.middle]: back! });
  }

  /** Exchanges the cards of two slots. Within one row nothing else changes, so a recommendation stays what it is. */
  swap(place: RowPlace, slot: number, otherPlace: RowPlace, otherSlot: number): Arrangement {
    const rows = this.rows.map((row) => [...row]);
    rows[place]![slot] = this.rows[otherPlace]![otherSlot];
    rows[otherPlace]![otherSlot] = this.rows[place]![slot];
    const given = place === otherPlace ? this.state.given : undefined;
    return new Arrangement({ ...this.state, rows, given });
  }

  isComplete(place: RowPlace): boolean {
    return cardsIn(this.rows[place]!).length === ROW_SIZES[place];
  }

  /** The rows as they are drawn and sent; a row that is not complete has no cards and no kind. */
  get groups(): readonly SSSCardGroup[] {
    const { given, order } = this.state;
    return (
      given ?? PLACES.map((place) => groupOf(this.isComplete(place) ? cardsIn(this.rows[place]!) : [], order))
    );
  }

  /**
   * For each row whether it stands on the wrong side of another: no row may beat one further back, and equal rows
   * are in order. A recommendation is in order by itself.
   */
  get outOfOrder(): readonly boolean[] {
    if (this.state.given) return [false, false, false];
    const strengths = this.groups.map(({ cards }) => readRow(cards, this.state.order).strength);
    const wrong = (front: RowPlace, back: RowPlace) =>
      front > back && this.isComplete(front) && this.isComplete(back) && strengths[front]! > strengths[back]!;
    return PLACES.map((place) => PLACES.some((other) => wrong(place, other) || wrong(other, place)));
  }

  /** True when the arrangement may be sent. */
  get isReady(): boolean {
    return PLACES.every((place) => this.isComplete(place)) && !this.outOfOrder.includes(true);
  }

  /** The state after cards have moved between hand and rows: no button counts as pressed any more. */
  private moved(hand: readonly number[], rows: Readonly<Record<number, readonly Slot[]>>): Arrangement {
    return new Arrangement({
      hand: sortByRank(hand, rankOf),
      rows: this.rows.map((row, place) => rows[place] ?? row),
      order: this.state.order,
    });
  }
}
