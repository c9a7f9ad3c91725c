import { clamp } from "../core/geometry";

/** The share of the speed that is lost in a second is 1 - e^-FRICTION; past an end, much more. */
const FRICTION = 2.2;
const BRAKE = 24;
/** How hard the end draws back what has gone past it. */
const PULL = 11;
/** Below this speed (units a second) nothing seems to move. */
const STILL = 12;
/** How far the content gives way past its end, as a share of what is seen. */
const STRETCH = 0.5;

/**
 * One frame of something that was let go: `at` is its place on a way from 0 to `end`, past which it may go a little
 * before it is drawn back.
 */
export function glide(
  at: number,
  speed: number,
  end: number,
  seconds: number,
): { at: number; speed: number; moves: boolean } {
  const edge = clamp(at, 0, end);
  const isPast = at !== edge;
  const slower = speed * Math.exp(-(isPast ? BRAKE : FRICTION) * seconds);
  const next = at + slower * seconds;
  if (!isPast)
    return Math.abs(slower) < STILL
      ? { at, speed: 0, moves: false }
      : { at: next, speed: slower, moves: true };
  const drawnBack = edge + (next - edge) * Math.exp(-PULL * seconds);
  return Math.abs(drawnBack - edge) < 0.5 && Math.abs(slower) < STILL
    ? { at: edge, speed: 0, moves: false }
    : { at: drawnBack, speed: slower, moves: true };
}

/** Where the content is when a finger pulls it to `wanted`: past its ends it follows less and less. */
export function stretched(wanted: number, end: number, seen: number): number {
  const edge = clamp(wanted, 0, end);
  const past = wanted - edge;
  const most = seen * STRETCH;
  return edge + (most > 0 ? (past * most) / (Math.abs(past) + most) : 0);
}
