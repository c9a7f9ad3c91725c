import { Arrangement } from "../rules/arrangement";
import { isSpecial, ROW_SIZES, type RowPlace, type SSSCardGroup } from "../rules/groups";
import type { SSSOrder } from "../rules/rows";

/** A card that lies in a row. */
export interface Slot {
  place: RowPlace;
  slot: number;
}

/** The player's cards on their way into three rows, and what the fingers have done so far. It never changes itself. */
export interface Arranging {
  cards: readonly number[];
  offers: readonly (readonly SSSCardGroup[])[];
  order: SSSOrder;
  /** The cards come from the hand, row by row; otherwise a recommendation is changed. */
  byHand: boolean;
  arrangement: Arrangement;
  /** the recommendation that lies there; -1 when the player has changed it */
  offer: number;
  /** the card that waits for the one to change places with */
  picked: Slot | null;
  /** places in the hand of the cards that go into the next row */
  raised: readonly number[];
}

type Cards = Pick<Arranging, "cards" | "offers" | "order">;

/** With recommendations the best one lies there already. Where they aren't allowed, a special hand may still be one. */
export const begin = (cards: Cards, onlyByHand: boolean): Arranging =>
  onlyByHand || !cards.offers.length ? byHand(cards) : choose(cards, 0);

/** Lays out a recommendation. */
export const choose = ({ cards, offers, order }: Cards, offer: number): Arranging => ({
  cards,
  offers,
  order,
  offer,
  byHand: false,
  picked: null,
  raised: [],
  arrangement: Arrangement.ofGroups(offers[offer]!, order),
});

/** All cards back into the hand. */
export const byHand = ({ cards, offers, order }: Cards): Arranging => ({
  cards,
  offers,
  order,
  offer: -1,
  byHand: true,
  picked: null,
  raised: [],
  arrangement: Arrangement.ofHand(cards, order),
});

const changed = (state: Arranging, arrangement: Arrangement): Arranging => ({
  ...state,
  arrangement,
  picked: null,
  raised: arrangement.raised,
});

/**
 * A tap on a card in a row: in a recommendation two cards change places. By hand it goes back, unless others are raised
 * that have room in its row: then the row was meant.
 */
export function tapCard(state: Arranging, tapped: Slot): Arranging {
  const { arrangement, picked, raised } = state;
  if (state.byHand) {
    if (raised.length && fitting(state, tapped.place)) return tapRow(state, tapped.place);
    return changed(state, arrangement.takeBack(tapped.place, tapped.slot));
  }
  if (!picked) return { ...state, picked: tapped };
  if (picked.place === tapped.place) return { ...state, picked: picked.slot === tapped.slot ? null : tapped };
  const swapped = arrangement.swap(picked.place, picked.slot, tapped.place, tapped.slot);
  return { ...changed(state, swapped), offer: -1 };
}

/** A finger has gone over the hand from one card to another: what lies between rises, or sinks again. */
export function slideHand(state: Arranging, from: number, to: number): Arranging {
  const isTouched = (card: number) => card >= Math.min(from, to) && card <= Math.max(from, to);
  const cards = [...state.arrangement.hand.keys()];
  return { ...state, raised: cards.filter((card) => state.raised.includes(card) !== isTouched(card)) };
}

/** A tap beside the hand lowers all of it. */
export const lowerHand = (state: Arranging): Arranging => ({ ...state, raised: [] });

/** A tap on a row that has room: the raised cards go there. The last ones need not be raised. */
export function tapRow(state: Arranging, place: RowPlace): Arranging {
  const { arrangement, raised } = state;
  const all = [...arrangement.hand.keys()];
  const room = arrangement.rows[place]!.filter((card) => card === undefined).length;
  const cards = raised.length || all.length > room ? raised : all;
  return cards.length ? changed(state, arrangement.place(place, cards)) : state;
}

export const press = (state: Arranging, pattern: number): Arranging =>
  changed(state, state.arrangement.press(pattern));
export const clear = (state: Arranging, place: RowPlace): Arranging =>
  changed(state, state.arrangement.clear(place));
export const switchRows = (state: Arranging): Arranging => changed(state, state.arrangement.switchRows());

/** What a row still has room for, of the cards that would go there now. */
export const fitting = ({ arrangement, raised }: Arranging, place: RowPlace): number => {
  const room = arrangement.rows[place]!.filter((card) => card === undefined).length;
  const left = arrangement.hand.length;
  return Math.min(room, raised.length || (left <= room ? left : 0));
};

/** The offer of a special hand, where there is one: it can be laid down whatever the player has arranged. */
export const specialOffer = ({ offers }: Cards): number => offers.findIndex(isSpecial);

export const isFull = (state: Arranging): boolean =>
  ROW_SIZES.every((_, place) => state.arrangement.isComplete(place as RowPlace));
