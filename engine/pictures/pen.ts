import type { Color } from "../core/color";

/** One colour of several: at its own share of the way (0 to 1), else they are evenly spread. */
export type Stop = Color | string | readonly [at: number, color: Color | string];

/** One colour, or several from top to bottom. A text is any CSS colour, for see-through ones. */
export type Paint = Color | string | readonly Stop[];

/** How a recipe writes; `font` is one of `fonts`. */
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
  /** A disc or a ring around a point; the edge lies inside the radius. */
  circle(
    x: number,
    y: number,
    radius: number,
    look: { fill?: Paint; edge?: Paint; edgeWidth?: number },
  ): void;
  /** Colours that run from the middle of an ellipse to its rim. */
  glow(x: number, y: number, radiusX: number, radiusY: number, colors: readonly Stop[]): void;
  /** An SVG path, in its own units, moved and scaled to where it belongs. Several colours run over `height` from `y`. */
  path(
    data: string,
    look: {
      x?: number;
      y?: number;
      scale?: number;
      height?: number;
      fill?: Paint;
      edge?: Paint;
      edgeWidth?: number;
    },
  ): void;
  /** A whole SVG text (an icon), fitted into the box. */
  svg(svg: string, x: number, y: number, width: number, height: number, color?: Color): void;
  /** A line of text; y is the middle of the line. */
  text(text: string, x: number, y: number, style: TextStyle): void;
  /** Lays a soft shadow under everything that `draw` draws. */
  shadow(look: { blur: number; y?: number; color?: string }, draw: () => void): void;
  /** Draws around a point of its own: moved there, turned (degrees, with the clock) and scaled. */
  at(
    place: { x?: number; y?: number; angle?: number; scale?: number; scaleX?: number; scaleY?: number },
    draw: () => void,
  ): void;
  /** Draws only inside a rounded box. */
  inside(x: number, y: number, width: number, height: number, radius: number, draw: () => void): void;
}
