import type { Color } from "../core/color";

/** One colour, or several from top to bottom (evenly spread). A text is any CSS colour, for see-through ones. */
export type Paint = Color | string | readonly (Color | string)[];

export interface TextStyle {
  font: string;
  size: number;
  fill: Paint;
  /** An outline around the letters. */
  outline?: Color | string;
  outlineWidth?: number;
  align?: "left" | "center" | "right";
  spacing?: number;
  bold?: boolean;
}

/**
 * What recipes draw with: Canvas 2D with the few things on top that every picture of this game needs. Coordinates
 * are design units, y down. Recipes never see the screen's resolution.
 */
export interface Pen {
  /** For everything that the helpers do not cover. */
  readonly canvas: CanvasRenderingContext2D;
  /** A rounded box: filled, edged, both. The edge lies inside the box. */
  box(
    x: number,
    y: number,
    width: number,
    height: number,
    look: { radius?: number; fill?: Paint; edge?: Paint; edgeWidth?: number },
  ): void;
  circle(
    x: number,
    y: number,
    radius: number,
    look: { fill?: Paint; edge?: Paint; edgeWidth?: number },
  ): void;
  /** An SVG path, in its own units, moved and scaled to where it belongs. */
  path(
    data: string,
    look: { x?: number; y?: number; scale?: number; fill?: Paint; edge?: Paint; edgeWidth?: number },
  ): void;
  /** A whole SVG text (an icon), fitted into the box. */
  svg(svg: string, x: number, y: number, width: number, height: number, color?: Color): void;
  /** A line of text; y is the middle of the line. */
  text(text: string, x: number, y: number, style: TextStyle): void;
  /** Lays a soft shadow under everything that `draw` draws. */
  shadow(look: { blur: number; y?: number; color?: string }, draw: () => void): void;
}
