/** What enamel is made of, and the little things that many drawings have. The light comes from above. */
import type { Pen } from "#engine";
import { gold, paper } from "../theme";

/** Between two fields of enamel, and around them. */
export const WIRE = { edge: 0xffe2a0, edgeWidth: 3.5 } as const;
export const jade = { fill: [0x63cfa8, 0x23896a], ...WIRE } as const;
export const red = { fill: [0xf67c50, 0xc42f1e], ...WIRE } as const;
export const BROWN = 0x7d4310;
export const metal = { fill: gold, edge: BROWN, edgeWidth: 3 } as const;
export const sheet = { fill: paper.fill, edge: 0xb98a45, edgeWidth: 3 } as const;
export const DARK = 0x0f3d33;
/** Gold on enamel. */
export const SHINING = [0xffeeb8, 0xf0bd5c] as const;

/** An old coin: round outside, square inside. */
export function cash(pen: Pen, x: number, y: number, radius: number): void {
  pen.circle(x, y, radius, metal);
  const side = radius * 0.7;
  pen.box(x - side / 2, y - side / 2, side, side, { radius: 1.5, fill: BROWN });
}

export const star = (x: number, y: number, radius: number): string =>
  `${Array.from({ length: 10 }, (_, i) => {
    const reach = i % 2 ? radius * 0.45 : radius;
    const angle = (i * Math.PI) / 5;
    return `${i ? "L" : "M"}${x + reach * Math.sin(angle)} ${y - reach * Math.cos(angle)}`;
  }).join("")}Z`;
