import { director, type Vec2 } from "#engine";

/** Where something lies that belongs to a seat, seen from there. */
export type Side = "left" | "right" | "above" | "below";

/** The side of a seat that looks to the middle of the table. */
export function innerSide({ x, y }: Vec2): Side {
  const { center, width } = director.visible;
  if (Math.abs(x - center.x) > width / 4) return x < center.x ? "right" : "left";
  return y > center.y ? "below" : "above";
}
