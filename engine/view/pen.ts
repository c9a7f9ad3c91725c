import { type Color, cssColor } from "../core/color";
import type { Paint, Pen, TextStyle } from "../pictures/pen";
import { fontStack, needGlyphs } from "./fonts";
import { imageAt, svgAddress } from "./images";

type Box = { x: number; y: number; width: number; height: number };

/** The pen of the browser. The canvas is already scaled: one unit of the recipe is one design unit. */
export class CanvasPen implements Pen {
  constructor(readonly canvas: CanvasRenderingContext2D) {}

  box(
    x: number,
    y: number,
    width: number,
    height: number,
    { radius = 0, fill, edge, edgeWidth = 2 }: Parameters<Pen["box"]>[4],
  ): void {
    const { canvas } = this;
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
    this.canvas.arc(x, y, radius - (edge === undefined ? 0 : edgeWidth / 2), 0, 2 * Math.PI);
    this.#apply(
      { x: x - radius, y: y - radius, width: 2 * radius, height: 2 * radius },
      fill,
      edge,
      edgeWidth,
    );
  }

  path(
    data: string,
    { x = 0, y = 0, scale = 1, fill, edge, edgeWidth = 2 }: Parameters<Pen["path"]>[1],
  ): void {
    const { canvas } = this;
    const path = new Path2D();
    path.addPath(new Path2D(data), new DOMMatrix([scale, 0, 0, scale, x, y]));
    canvas.lineJoin = "round";
    canvas.lineCap = "round";
    const all = { x, y, width: 0, height: canvas.canvas.height };
    if (fill !== undefined) {
      canvas.fillStyle = this.#paint(fill, all);
      canvas.fill(path);
    }
    if (edge !== undefined) {
      canvas.strokeStyle = this.#paint(edge, all);
      canvas.lineWidth = edgeWidth;
      canvas.stroke(path);
    }
  }

  svg(svg: string, x: number, y: number, width: number, height: number, color?: Color): void {
    this.canvas.drawImage(imageAt(svgAddress(svg, color)), x, y, width, height);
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
    needGlyphs(font, text);
    setFont(canvas, font, size, bold, spacing);
    canvas.textAlign = align;
    canvas.textBaseline = "alphabetic";
    canvas.lineJoin = "round";
    // The middle of a Chinese character lies at 0.38 of its size above the base line.
    const base = y + size * 0.38;
    const start = align === "center" ? x + spacing / 2 : x;
    if (outline !== undefined) {
      canvas.strokeStyle = css(outline);
      canvas.lineWidth = outlineWidth;
      canvas.strokeText(text, start, base);
    }
    canvas.fillStyle = this.#paint(fill, { x, y: y - size / 2, width: 0, height: size });
    canvas.fillText(text, start, base);
    canvas.letterSpacing = "0px";
  }

  shadow(
    { blur, y = 0, color = "rgba(4, 20, 15, .45)" }: Parameters<Pen["shadow"]>[0],
    draw: () => void,
  ): void {
    const { canvas } = this;
    // Canvas measures shadows in pixels, whatever its scale.
    const { d: scale } = canvas.getTransform();
    canvas.save();
    canvas.shadowBlur = blur * 2 * scale;
    canvas.shadowOffsetY = y * scale;
    canvas.shadowColor = color;
    draw();
    canvas.restore();
  }

  #apply(box: Box, fill: Paint | undefined, edge: Paint | undefined, edgeWidth: number): void {
    const { canvas } = this;
    if (fill !== undefined) {
      canvas.fillStyle = this.#paint(fill, box);
      canvas.fill();
    }
    if (edge !== undefined) {
      canvas.save();
      // Under a shadow, the fill has cast it already; the edge's own would darken the inside.
      if (fill !== undefined) canvas.shadowColor = "transparent";
      canvas.strokeStyle = this.#paint(edge, box);
      canvas.lineWidth = edgeWidth;
      canvas.stroke();
      canvas.restore();
    }
  }

  #paint(paint: Paint, { y, height }: Box): string | CanvasGradient {
    if (typeof paint !== "object") return css(paint);
    const gradient = this.canvas.createLinearGradient(0, y, 0, y + height);
    for (const [i, color] of paint.entries()) gradient.addColorStop(i / (paint.length - 1), css(color));
    return gradient;
  }
}

/** Canvas keeps the font of the last text: the same call serves drawing and measuring. */
export function setFont(
  canvas: CanvasRenderingContext2D,
  family: string,
  size: number,
  bold: boolean,
  spacing: number,
): void {
  canvas.font = `${bold ? 700 : 500} ${size}px ${fontStack(family)}`;
  canvas.letterSpacing = `${spacing}px`;
}

const css = (color: Color | string): string => (typeof color === "number" ? cssColor(color) : color);
