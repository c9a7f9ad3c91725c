import { type Node, tween, type Vec2 } from "#engine";
import type { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import type { Entrance } from "#games/shared/poker/table/poker-out-card-manager";
import { FAN, secondsToSee } from "../rules/pace";

/** Seconds of a part of a card's way to the table. */
const LEG = 0.16;

/** How much is seen of a card that has just left a hand: it is never gone. */
const LEAVING = 160;

/** Slammed on the table: it lies there at once. */
export const atOnce: Entrance = ({ x, y }) => ({ from: { x, y }, legs: [] });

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
 * How cards come to a row on the table: out of a hand that is seen, each from its own place there, else from the portrait.
 * Ask before they leave the hand.
 */
export function entranceOf(
  cards: readonly number[],
  row: Node,
  { hand, portrait }: { hand: PokerHandCardManager | undefined; portrait: Node },
): Entrance {
  const points = hand?.pointsOf(cards) ?? [];
  if (!hand || !points.length || points.length < cards.length) return fromSeat(row.pointFrom(portrait));
  const starts = points.map((point) => row.fromWorld(point));
  const scale = hand.node.scale / row.scale;
  return ({ x, y }, i) => ({
    from: { ...starts[i]!, scale, opacity: LEAVING },
    legs: [{ seconds: LEG, to: { x, y, scale: 1, opacity: 255 } }],
  });
}

/** The way of buried cards: one after the other to the middle, where they open like a fan, stay for a while and go out. */
const OPEN = { scale: 0.7, angle: 15 };

/**
 * Card backs come from `points`, or all from the only one, and meet where their nodes lie. Completes when they are gone;
 * with false when something else came before.
 */
export async function buryFan(
  backs: readonly Node[],
  points: readonly Vec2[],
  isQuick: boolean,
): Promise<boolean> {
  const { hold, fade } = secondsToSee(!isQuick).fan;
  const scale = points.length > 1 ? 1 : OPEN.scale / 2;
  const ways = backs.map((back, i) => {
    Object.assign(back, points[i % points.length], { active: true, opacity: 255, angle: 0, scale });
    return tween(back)
      .delay(FAN.apart * i)
      .to(FAN.go, { x: 0, y: 0, scale: OPEN.scale }, "quadOut")
      .delay(FAN.apart * (backs.length - i))
      .to(FAN.turn, { angle: OPEN.angle * ((backs.length - 1) / 2 - i) }, "quadOut")
      .delay(hold)
      .to(fade, { opacity: 0 })
      .set({ active: false })
      .finished();
  });
  return (await Promise.all(ways)).every(Boolean);
}
