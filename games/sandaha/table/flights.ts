import { type Node, tween, type Vec2 } from "#engine";
import type { Entrance } from "#games/shared/poker/table/poker-out-card-manager";

/** Slammed on the table: it lies there at once. */
export const atOnce: Entrance = ({ x, y }) => ({ from: { x, y }, legs: [] });

/** The way of buried cards: one after the other to the middle, where they open like a fan, stay for a while and go out. */
const FAN = { apart: 0.016, go: 0.25, scale: 0.7, turn: 0.2, angle: 15 };

/** How long the fan can be seen, and how long it takes to go out. */
const STAY = { friends: { hold: 0.15, fade: 0.05 }, gold: { hold: 0.75, fade: 0.25 } };

/**
 * Card backs come from `points`, or all from the only one, and meet where their nodes lie. Completes when they are gone;
 * with false when something else came before.
 */
export async function buryFan(
  backs: readonly Node[],
  points: readonly Vec2[],
  isQuick: boolean,
): Promise<boolean> {
  const { hold, fade } = isQuick ? STAY.friends : STAY.gold;
  const scale = points.length > 1 ? 1 : FAN.scale / 2;
  const ways = backs.map((back, i) => {
    Object.assign(back, points[i % points.length], { active: true, opacity: 255, angle: 0, scale });
    return tween(back)
      .delay(FAN.apart * i)
      .to(FAN.go, { x: 0, y: 0, scale: FAN.scale }, "quadOut")
      .delay(FAN.apart * (backs.length - i))
      .to(FAN.turn, { angle: FAN.angle * ((backs.length - 1) / 2 - i) }, "quadOut")
      .delay(hold)
      .to(fade, { opacity: 0 })
      .set({ active: false })
      .finished();
  });
  return (await Promise.all(ways)).every(Boolean);
}
