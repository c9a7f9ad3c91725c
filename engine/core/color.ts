/** A colour as 0xRRGGBB. How transparent a thing is stands beside it, as `opacity` from 0 to 255. */
export type Color = number;

/** As a tint, it changes nothing. */
export const WHITE: Color = 0xffffff;

/** Of three parts from 0 to 255. */
export const rgb = (red: number, green: number, blue: number): Color => (red << 16) | (green << 8) | blue;

/** `#RRGGBB`, as style sheets and Canvas 2D write it. */
export const cssColor = (color: Color): string => `#${color.toString(16).padStart(6, "0")}`;

/** The colour that a text such as `#D3E037` names, or null. */
export function parseColor(text: string): Color | null {
  const digits = /^#?([0-9a-f]{6})$/i.exec(text.trim())?.[1];
  return digits === undefined ? null : Number.parseInt(digits, 16);
}
