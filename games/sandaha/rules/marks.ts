import { faceOf, suitOf } from "../../shared/poker/cards";
import { colourOf, type Order, TRUMP } from "./order";

/** Above a card's own code: what the hand and the table show on it. */
export const Mark = { TRUMP: 0x100, OWN: 0x200 } as const;

/** The card with its mark: a trump, or one of the trump suit's own cards that stand above the others of their rank. */
export function marked(order: Order, card: number): number {
  if (colourOf(order, card) !== TRUMP) return card;
  const isOwn = suitOf(card) === order.main && order.room.variant.always.includes(faceOf(card));
  return card | (isOwn ? Mark.OWN : Mark.TRUMP);
}

export const unmarked = (card: number): number => card & 0xff;
