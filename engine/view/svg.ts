/** One shape of an icon, ready for the canvas. */
export interface Shape {
  /** Path data, whatever the shape was in the SVG text. */
  data: string;
  fill: string;
  rule: CanvasFillRule;
  opacity: number;
  stroke: string;
  strokeWidth: number;
}

/** A drawing of plain shapes and the box that it fills. */
export interface FlatSvg {
  width: number;
  height: number;
  shapes: readonly Shape[];
}

type Attributes = Readonly<Record<string, string>>;

const known = new Map<string, FlatSvg | null>();

/**
 * Icons are a handful of filled shapes. Read as such they can be drawn at once and at any size, where an image must
 * first be decoded in the background. Null for a drawing that uses more than that (clips, filters, texts).
 */
export function flatSvg(svg: string): FlatSvg | null {
  let flat = known.get(svg);
  if (flat === undefined) known.set(svg, (flat = read(svg)));
  return flat;
}

function read(svg: string): FlatSvg | null {
  const open: Attributes[] = [{}];
  const shapes: Shape[] = [];
  let [width, height] = [0, 0];
  for (const [, end, name = "", text = "", empty] of svg.matchAll(/<(\/?)([\w:]+)([^>]*?)(\/?)>/g)) {
    if (end) {
      open.pop();
      continue;
    }
    const own = Object.fromEntries(
      [...text.matchAll(/([\w-]+)="([^"]*)"/g)].map(([, key, value]) => [key, value]),
    );
    const all = inherited(open.at(-1)!, own);
    if (["transform", "clip-path", "mask", "filter", "style", "class"].some((key) => key in own)) return null;
    if (name === "svg") [width, height] = boxOf(own);
    else if (name !== "g") {
      const data = pathOf(name, own);
      if (data === null || all.fill?.startsWith("url") || all.stroke?.startsWith("url")) return null;
      shapes.push(shapeOf(data, all));
    }
    if (!empty) open.push(all);
  }
  return width > 0 ? { width, height, shapes } : null;
}

/** Opacities multiply on the way down, all other looks are taken over. */
const inherited = (parent: Attributes, own: Attributes): Attributes => ({
  ...parent,
  ...own,
  opacity: String(Number(parent.opacity ?? 1) * Number(own.opacity ?? 1)),
});

/** Only drawings that begin at the corner of their box are flat: all icons do. */
function boxOf({ viewBox = "", width, height }: Attributes): [number, number] {
  const [x, y, wide, high] = viewBox
    ? viewBox.split(/[ ,]+/).map(Number)
    : [0, 0, Number(width), Number(height)];
  return x === 0 && y === 0 && wide && high ? [wide, high] : [0, 0];
}

const shapeOf = (data: string, look: Attributes): Shape => ({
  data,
  fill: look.fill ?? "#000",
  rule: look["fill-rule"] === "evenodd" ? "evenodd" : "nonzero",
  opacity: Number(look.opacity),
  stroke: look.stroke ?? "none",
  strokeWidth: Number(look["stroke-width"] ?? 1),
});

function pathOf(name: string, look: Attributes): string | null {
  const [x, y, width, height] = ["x", "y", "width", "height"].map((key) => Number(look[key] ?? 0)) as [
    number,
    number,
    number,
    number,
  ];
  if (name === "path") return look.d ?? "";
  if (name === "circle" || name === "ellipse") {
    const [rx, ry] = [Number(look.rx ?? look.r), Number(look.ry ?? look.r)];
    const [cx, cy] = [Number(look.cx ?? 0), Number(look.cy ?? 0)];
    return `M${cx - rx} ${cy}a${rx} ${ry} 0 1 0 ${2 * rx} 0a${rx} ${ry} 0 1 0 ${-2 * rx} 0z`;
  }
  if (name !== "rect") return null;
  const r = Math.min(Number(look.rx ?? look.ry ?? 0), width / 2, height / 2);
  const corner = (dx: number, dy: number) => (r ? `a${r} ${r} 0 0 1 ${dx} ${dy}` : "");
  return `M${x + r} ${y}h${width - 2 * r}${corner(r, r)}v${height - 2 * r}${corner(-r, r)}h${2 * r - width}${corner(-r, -r)}v${2 * r - height}${corner(r, -r)}z`;
}
