import type { Node, Vec2 } from "#engine";
import type { PokerHandCardManager } from "./poker-hand-card-manager";
import type { Entrance } from "./poker-out-card-manager";

/** Seconds of a part of a card's way to the table. */
const LEG = 0.16;

/** Out of a hand that is seen, from each card's own place there; `scale` is how large it looked. It can always be seen. */
const fromHand =
  (points: readonly Vec2[], scale: number): Entrance =>
  ({ x, y }, i) => ({
    from: { ...points[i]!, scale, opacity: 160 },
    legs: [{ seconds: LEG, to: { x, y, scale: 1, opacity: 255 } }],
  });

/** From a seat whose cards nobody sees. */
const fromSeat =
  (point: Vec2): Entrance =>
  ({ x, y }) => ({
    from: { ...point, opacity: 0 },
    legs: [
      { seconds: LEG, to: { x, y, scale: 0.7, opacity: 255 } },
      { seconds: LEG, to: { scale: 1 }, ease: "backOut" },
    ],
  });

/**
 * How cards come to a row on the table: out of a hand that is seen, else from the portrait of who plays them. Ask before
 * they leave the hand. What only parts them in the row comes along with the card before it.
 */
export function entranceOf(
  cards: readonly number[],
  row: Node,
  { hand, portrait }: { hand: PokerHandCardManager | undefined; portrait: Node },
): Entrance {
  const real = cards.filter((card) => card >= 0);
  const points = hand?.pointsOf(real) ?? [];
  if (!hand || !points.length || points.length < real.length) return fromSeat(row.pointFrom(portrait));
  let next = 0;
  const places = cards.map((card) => row.fromWorld(points[card < 0 ? Math.max(0, next - 1) : next++]!));
  return fromHand(places, hand.node.scale / row.scale);
}
