import type { Node, Vec2 } from "#engine";
import type { Pose } from "#games/shared/poker/table/hand-poker";
import type { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import type { Entrance } from "#games/shared/poker/table/poker-out-card-manager";

/** Seconds of a part of a card's way to the table. */
const LEG = 0.16;

/** How much is seen of a card that has just left a hand: it is never gone. */
const LEAVING = 160;

/** Out of a hand that is seen, from each card's own place there. */
const fromHand =
  (starts: readonly Partial<Pose>[]): Entrance =>
  ({ x, y }, i) => ({
    from: starts[i]!,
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

/** How cards come to a row on the table: out of a hand that is seen, else from the portrait. Ask before they leave the hand. */
export function entranceOf(
  cards: readonly number[],
  row: Node,
  { hand, portrait }: { hand: PokerHandCardManager | undefined; portrait: Node },
): Entrance {
  const real = cards.filter((card) => card >= 0);
  const points = hand?.pointsOf(real) ?? [];
  if (!hand || !points.length || points.length < real.length) return fromSeat(row.pointFrom(portrait));
  const scale = hand.node.scale / row.scale;
  let taken = 0;
  return fromHand(
    cards.map((card) => {
      // What only parts the cards in the row was nowhere before, and comes along with the last one.
      const isReal = card >= 0;
      const point = points[isReal ? taken++ : Math.max(0, taken - 1)]!;
      return { ...row.fromWorld(point), scale, opacity: isReal ? LEAVING : 0 };
    }),
  );
}
