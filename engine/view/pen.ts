/*
 * Draws recipes on a 2D canvas. Boxes, circles and paths are traced first, then filled and edged
 * in one shared step, which turns a colour or a list of stops into a canvas style. Shadows,
 * placements and clips wrap a callback between save and restore, so they can be nested. Text or an
 * image that is missing clears a flag on the pen, by which the caller knows to draw again.
 */
import { type Color, cssColor } from "../core/color";
import { radians } from "../core/geometry";
import type { Paint, Pen, Stop, TextStyle } from "../pictures/pen";
import { BASE_LINE } from "../text/layout";
import { fontStack, needGlyphs } from "./fonts";
import { imageAt, svgAddress } from "./images";
import { type FlatSvg, flatSvg } from "./svg";

type Box = { x: number; y: number; width: number; height: number };

/** The pen of the browser. The canvas is already scaled: one unit of the recipe is one design unit. */
export class CanvasPen implements Pen {
  /** False when a font or an image was missing: what was drawn should be drawn again when more has come. */
  complete = true;

  /** `isAhead`: nobody waits for the drawing, so no letters are fetched for it. */
  constructor(
    readonly canvas: CanvasRenderingContext2D,
    private readonly isAhead = false,
  ) {}

  box(
    x: number,
    y: number,
    width: number,
    height: number,
    { radius = 0, fill, edge, edgeWidth = 2 }: Parameters<Pen["box"]>[4],
  ): void {
    const { canvas } = this;
    // A stroke is centred on its path, so the path moves in by half the edge: a box 100 wide with
    // an edge of 2 is traced 98 wide, and the stroke ends at 100 again. The radius shrinks as much
    // but stops at 0, since roundRect throws on a negative one.
    const inset = edge === undefined ? 0 : edgeWidth / 2;
    canvas.beginPath();
    canvas.roundRect(
      x + inset,
      y + inset,
      width - 2 * inset,
      height - 2 * inset,
      Math.max(0, radius - inset),
    );
    this.#apply({ x, y, width, height }, fill, edge, edgeWidth);
  }

  circle(
    x: number,
    y: number,
    radius: number,
    { fill, edge, edgeWidth = 2 }: Parameters<Pen["circle"]>[3],
  ): void {
    this.canvas.beginPath();
    // Radius 10 with an edge of 4 is traced at 8, and the stroke covers 6 to 10. An edge wider
    // than twice the radius would make arc throw.
    this.canvas.arc(x, y, radius - (edge === undefined ? 0 : edgeWidth / 2), 0, 2 * Math.PI);
    this.#apply(
      { x: x - radius, y: y - radius, width: 2 * radius, height: 2 * radius },
      fill,
      edge,
      edgeWidth,
    );
  }

  glow(x: number, y: number, radiusX: number, radiusY: number, colors: readonly Stop[]): void {
    const { canvas } = this;
    // Circle and gradient both have radius 1 and are stretched together, so the colours follow the
    // ellipse.
    this.at({ x, y, scaleX: radiusX, scaleY: radiusY }, () => {
      canvas.beginPath();
      canvas.arc(0, 0, 1, 0, 2 * Math.PI);
      canvas.fillStyle = withStops(canvas.createRadialGradient(0, 0, 0, 0, 0, 1), colors);
      canvas.fill();
    });
  }

  path(
    data: string,
    { x = 0, y = 0, scale = 1, height = 0, fill, edge, edgeWidth = 2 }: Parameters<Pen["path"]>[1],
  ): void {
    const { canvas } = this;
    const path = new Path2D();
    // The scale goes into the path, not the canvas, so edgeWidth and the gradient's height aren't
    // scaled with it. With height left at 0, a gradient paints nothing.
    path.addPath(new Path2D(data), new DOMMatrix([scale, 0, 0, scale, x, y]));
    canvas.lineJoin = "round";
    canvas.lineCap = "round";
    this.#apply({ x, y, width: 0, height }, fill, edge, edgeWidth, path);
  }

  svg(svg: string, x: number, y: number, width: number, height: number, color?: Color): void {
    const flat = flatSvg(svg);
    if (!flat) {
      this.image(svgAddress(svg, color), x, y, width, height);
      return;
    }
    // Keeps the proportions and centres the rest: a 20 by 10 drawing in 40 by 40 gets the scale 2,
    // becomes 40 by 20 and starts 10 below y.
    const scale = Math.min(width / flat.width, height / flat.height);
    const [left, top] = [x + (width - flat.width * scale) / 2, y + (height - flat.height * scale) / 2];
    this.#shapes(flat, left, top, scale, color);
  }

  /** The image at an address, as soon as there is one. */
  image(address: string, x: number, y: number, width: number, height: number): void {
    const image = imageAt(address);
    if (image) this.canvas.drawImage(image, x, y, width, height);
    else this.complete = false;
  }

  text(text: string, x: number, y: number, style: TextStyle): void {
    const { canvas } = this;
    const {
      font,
      size,
      fill,
      outline,
      outlineWidth = 3,
      align = "center",
      spacing = 0,
      bold = false,
    } = style;
    if (!needGlyphs(font, text, this.isAhead)) {
      this.complete = false;
      // A browser fetches what is drawn.
      if (this.isAhead) return;
    }
    canvas.save();
    // Letter spacing follows the last letter too, so centred text would sit half a spacing too far
    // left.
    canvas.translate(align === "center" ? x + spacing / 2 : x, y + BASE_LINE * size);
    // Lengths in design units are divided by this: at size 50 it is 0.5, and a spacing of 4 is set
    // as 8px.
    const scale = size / LETTER_SIZE;
    canvas.scale(scale, scale);
    setFont(canvas, font, bold);
    canvas.letterSpacing = `${spacing / scale}px`;
    canvas.textAlign = align;
    canvas.textBaseline = "alphabetic";
    canvas.lineJoin = "round";
    if (outline !== undefined) {
      canvas.strokeStyle = css(outline);
      canvas.lineWidth = outlineWidth / scale;
      canvas.strokeText(text, 0, 0);
    }
    // The origin is on the base line, so the gradient reaches from half a size above y to half a
    // size below it. Filling after the outline hides the stroke's inner half.
    canvas.fillStyle = this.#paint(fill, {
      x: 0,
      y: -(BASE_LINE + 0.5) * LETTER_SIZE,
      width: 0,
      height: LETTER_SIZE,
    });
    canvas.fillText(text, 0, 0);
    canvas.restore();
  }

  shadow(
    { blur, y = 0, color = "rgba(4, 20, 15, .45)" }: Parameters<Pen["shadow"]>[0],
    draw: () => void,
  ): void {
    const { canvas } = this;
    // Canvas measures shadows in pixels, whatever its scale.
    const { c, d } = canvas.getTransform();
    // The length of the transform's second column is the vertical scale, even when the canvas is
    // turned. At 3, a blur of 4 becomes 24 and a y of 2 becomes 6.
    const scale = Math.hypot(c, d);
    canvas.save();
    canvas.shadowBlur = blur * 2 * scale;
    canvas.shadowOffsetY = y * scale;
    canvas.shadowColor = color;
    draw();
    canvas.restore();
  }

  at(
    { x = 0, y = 0, angle = 0, scale = 1, scaleX = scale, scaleY = scale }: Parameters<Pen["at"]>[0],
    draw: () => void,
  ): void {
    const { canvas } = this;
    canvas.save();
    canvas.translate(x, y);
    canvas.rotate(radians(angle));
    canvas.scale(scaleX, scaleY);
    draw();
    canvas.restore();
  }

  inside(x: number, y: number, width: number, height: number, radius: number, draw: () => void): void {
    const { canvas } = this;
    canvas.save();
    canvas.beginPath();
    canvas.roundRect(x, y, width, height, radius);
    // A clip can only shrink: nested ones leave what they share, and restore is what ends each.
    canvas.clip();
    draw();
    canvas.restore();
  }

  #shapes({ shapes }: FlatSvg, x: number, y: number, scale: number, color?: Color): void {
    const { canvas } = this;
    const paint = (name: string) => (name === "currentColor" ? css(color ?? 0) : name);
    this.at({ x, y, scale }, () => {
      // Read once, so that opacities don't pile up: under 0.5, two shapes of 0.5 are each drawn at
      // 0.25.
      const { globalAlpha } = canvas;
      for (const { data, fill, rule, opacity, stroke, strokeWidth } of shapes) {
        const path = new Path2D(data);
        canvas.globalAlpha = globalAlpha * opacity;
        if (fill !== "none") {
          canvas.fillStyle = paint(fill);
          canvas.fill(path, rule);
        }
        if (stroke !== "none") {
          canvas.strokeStyle = paint(stroke);
          canvas.lineWidth = strokeWidth;
          canvas.stroke(path);
        }
      }
    });
  }

  /**
   * Without a path it takes the canvas's current one, so the caller must have traced it just
   * before. The edge comes last and lies over the fill.
   */
  #apply(box: Box, fill: Paint | undefined, edge: Paint | undefined, edgeWidth: number, path?: Path2D): void {
    const { canvas } = this;
    if (fill !== undefined) {
      canvas.fillStyle = this.#paint(fill, box);
      if (path) canvas.fill(path);
      else canvas.fill();
    }
    if (edge !== undefined) {
      canvas.save();
      // Under a shadow, the fill has cast it already; the edge's own would darken the inside.
      if (fill !== undefined) canvas.shadowColor = "transparent";
      canvas.strokeStyle = this.#paint(edge, box);
      canvas.lineWidth = edgeWidth;
      if (path) canvas.stroke(path);
      else canvas.stroke();
      canvas.restore();
    }
  }

  #paint(paint: Paint, { y, height }: Box): string | CanvasGradient {
    if (typeof paint !== "object") return css(paint);
    return withStops(this.canvas.createLinearGradient(0, y, 0, y + height), paint);
  }
}

function withStops(gradient: CanvasGradient, stops: readonly Stop[]): CanvasGradient {
  for (const [i, stop] of stops.entries()) {
    // Bare colours are spread evenly: three land at 0, 0.5 and 1. A single one would give 0 / 0,
    // which addColorStop refuses, so they must be two or more.
    const [at, color] = typeof stop === "object" ? stop : ([i / (stops.length - 1), stop] as const);
    gradient.addColorStop(at, css(color));
  }
  return gradient;
}

/**
 * Letters are measured and drawn at this size and scaled to the one that is wanted: a browser begins anew with a font at
 * each size that it has not seen.
 */
export const LETTER_SIZE = 100;

/** Drawing and measuring set the same fonts, {@link LETTER_SIZE} pixels high. */
export function setFont(canvas: CanvasRenderingContext2D, family: string, bold: boolean): void {
  canvas.font = `${bold ? 700 : 500} ${LETTER_SIZE}px ${fontStack(family)}`;
}

const css = (color: Color | string): string => (typeof color === "number" ? cssColor(color) : color);
