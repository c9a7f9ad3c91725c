import { Mesh, MeshGeometry } from "pixi.js";

/** Pixi draws what has at most so many corners together with its neighbours. */
const MOST_CORNERS = 100;
const QUARTER = Math.PI / 2;

/** A white shape, for masks. Pixi's own graphics can do much more, and are a tenth of the whole program. */
export type Shape = Mesh<MeshGeometry>;

export const shapeOf = (geometry: MeshGeometry): Shape => new Mesh({ geometry });

/** All that can be seen from the first of its corners, each with an x and a y. */
export function fan(corners: readonly number[]): MeshGeometry {
  const triangles = Array.from({ length: corners.length / 2 - 2 }, (_, i) => [0, i + 1, i + 2]);
  return new MeshGeometry({
    positions: new Float32Array(corners),
    indices: new Uint32Array(triangles.flat()),
  });
}

export const box = (left: number, top: number, width: number, height: number): MeshGeometry =>
  fan([left, top, left + width, top, left + width, top + height, left, top + height]);

/** Points on a circle, from one angle to another. */
export function arc(x: number, y: number, radius: number, begin: number, end: number): number[] {
  const steps = Math.max(1, Math.ceil((Math.abs(end - begin) / QUARTER) * (MOST_CORNERS / 4 - 2)));
  return Array.from({ length: steps + 1 }, (_, i) => begin + ((end - begin) * i) / steps).flatMap((angle) => [
    x + radius * Math.cos(angle),
    y + radius * Math.sin(angle),
  ]);
}

/** A box with round corners, from 0, 0 on. */
export function roundBox(width: number, height: number, wanted: number): MeshGeometry {
  const radius = Math.min(wanted, width / 2, height / 2);
  const [right, bottom] = [width - radius, height - radius];
  return fan([
    ...arc(right, bottom, radius, 0, QUARTER),
    ...arc(radius, bottom, radius, QUARTER, 2 * QUARTER),
    ...arc(radius, radius, radius, 2 * QUARTER, 3 * QUARTER),
    ...arc(right, radius, radius, 3 * QUARTER, 4 * QUARTER),
  ]);
}
