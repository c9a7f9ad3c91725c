import { Drawing } from "#client/framework/drawing";
import { type Node, tween, vec } from "#engine";
import type { SSSArranged } from "../messages";
import { inDisplayOrder, isSpecial, Place, ROW_SIZES, type RowPlace } from "../rules/groups";
import { isGreat, kindName } from "../rules/kinds";

/** A hand as it lies before a seat: three rows, and a word below them. */
export interface PileView {
  /** By place; 0 lies face down. */
  rows: readonly (readonly number[])[];
  /** 码牌 */
  marked: readonly number[];
  words: string;
  /** Everybody should see the words. */
  great: boolean;
  /** The row that they are about. */
  lit: RowPlace | null;
}

const ALL: readonly RowPlace[] = [Place.front, Place.middle, Place.back];

/** A hand with these rows open, the last one lit. */
export function pileOf(
  rows: SSSArranged | null,
  marked: readonly number[] = [],
  open: readonly RowPlace[] = ALL,
): PileView {
  const lit = rows && open.length ? open.at(-1)! : null;
  const kind = lit !== null && rows![lit]!.cardsType;
  const special = !!rows && isSpecial(rows);
  return {
    rows: ROW_SIZES.map((size, place) =>
      rows && open.includes(place as RowPlace)
        ? inDisplayOrder(rows[place]!, special)
        : Array<number>(size).fill(0),
    ),
    marked,
    words: kind ? kindName(kind, lit!) : "",
    great: kind ? isGreat(kind, lit!) : false,
    lit: special ? null : lit,
  };
}

/**
 * A hand before the rows are compared. A special one stays like that until all others have been: so everybody reads what
 * it is, and its player which.
 */
export function faceDown(rows: SSSArranged, isOwn: boolean): PileView {
  const hidden = pileOf(rows, [], []);
  if (!isSpecial(rows)) return hidden;
  return { ...hidden, words: isOwn ? pileOf(rows).words : "特殊牌型", great: true };
}

/** Before friends who have come in the middle of a round. */
export const comingLater: PileView = {
  rows: [[], [], []],
  marked: [],
  great: false,
  lit: null,
  words: "下一局加入",
};

const TURN_SECONDS = 0.12;
/** From card to card, and for its way, in seconds. */
const DEAL = { apart: 0.05, flight: 0.25 };

/** Where a seat's hand lies. */
export class SSSPile extends Drawing<PileView> {
  /** The cards come from the middle of the table, one after another. */
  deal(view: PileView, middle: Node): void {
    this.show(view);
    const cards = view.rows.flatMap((_, place) => this.content!.need(`row${place}`).children);
    for (const [i, card] of cards.entries()) {
      const { x, y, scale } = card;
      const { x: fromX, y: fromY } = card.parent!.pointFrom(middle, vec());
      tween(card)
        .set({ x: fromX, y: fromY, scale: 0 })
        .delay(i * DEAL.apart)
        .to(DEAL.flight, { x, y, scale }, "quadOut")
        .start();
    }
  }

  /** Turns a row over. */
  open(view: PileView, place: RowPlace): void {
    this.show(view);
    for (const card of this.content!.need(`row${place}`).children) {
      const { scaleX } = card;
      tween(card).set({ scaleX: 0 }).to(TURN_SECONDS, { scaleX }, "quadOut").start();
    }
  }
}
