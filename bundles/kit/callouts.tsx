/** Panels that belong to something on the screen, and point at it. */
import {
  atlas,
  Component,
  clamp,
  director,
  type Node,
  type Pen,
  type Recipe,
  type Rect,
  ref,
  type Settable,
  type Timer,
} from "#engine";
import { Image, type Piece } from "./basics";
import { NightBox } from "./night";
import { Panel } from "./paper";
import { night, paper } from "./theme";

/** Where a panel stands, seen from what it points at. */
export type Side = "left" | "right" | "above" | "below";

/** From the edge of its panel to its tip. */
export const POINTER = 28;
const BREADTH = 44;
/** A pointer keeps clear of the round corners. */
const CORNER = 46;
/** Between a panel and the edge of the screen. */
const MARGIN = 12;

/** The look of a pointer: as the panel that it grows out of. */
interface PointerLook {
  fill: number;
  edge: number;
  edgeWidth: number;
  breadth?: number;
}

/** Draws a pointer to the right. It begins at (0, 0) and covers the line along which it grows out of its panel. */
export function drawPointer(pen: Pen, { fill, edge, edgeWidth, breadth = BREADTH }: PointerLook): void {
  const [tip, half] = [POINTER - edgeWidth, breadth / 2 - edgeWidth];
  pen.path(`M0 ${-half}L${tip} 0 0 ${half}Z`, { fill });
  pen.path(`M0 ${-half}L${tip} 0 0 ${half}`, { edge, edgeWidth });
}

const pointer = (look: PointerLook): Recipe => ({
  width: POINTER,
  height: BREADTH,
  draw: (pen) => pen.at({ y: BREADTH / 2 }, () => drawPointer(pen, look)),
});

const pictures = atlas({
  paper: pointer({ fill: 0xfaf2df, edge: paper.edge, edgeWidth: 3 }),
  night: pointer({ fill: 0x13392f, edge: night.edge, edgeWidth: 1.5 }),
});

/** Where the pointer belongs on the edge of a panel's box; `reach` is its way from the middle of that edge. */
function onEdge(box: Rect, side: Side, reach: number): { x: number; y: number; angle: number } {
  const { x, y } = box.center;
  const along = (length: number) => clamp(reach, CORNER - length / 2, length / 2 - CORNER);
  const out = POINTER / 2 - 3;
  if (side === "left") return { x: box.right + out, y: y + along(box.height), angle: 0 };
  if (side === "right") return { x: box.x - out, y: y + along(box.height), angle: 180 };
  if (side === "above") return { x: x + along(box.width), y: box.y - out, angle: -90 };
  return { x: x + along(box.width), y: box.top + out, angle: 90 };
}

/**
 * Keeps the pointer of a panel on its edge, however large the panel becomes. With a target, it also keeps the panel
 * beside that, and inside of what the player sees. For components of the client it is a `Component & { target: Node |
 * null }`, which the prefab hands them.
 */
export class PointsAt extends Component {
  pointer: Node | null = null;
  target: Node | null = null;
  /** Null is the side of the target that looks to the middle of the screen. */
  side: Side | null = null;
  /** From the middle of the edge to the pointer, as long as there is no target. */
  reach = 0;
  /** Between the pointer and its target, to leave free what lies there. */
  gap = 0;

  #settling: Timer | null = null;

  override onEnable(): void {
    this.#settling = director.settling.add(() => this.#settle());
  }

  override onDisable(): void {
    this.#settling?.stop();
  }

  #settle(): void {
    const { node, target, side, reach } = this;
    const place = target?.isValid ? this.#placeBeside(target.worldBox) : { side: side ?? "left", reach };
    Object.assign(this.pointer!, onEdge(node.box, place.side, place.reach));
  }

  #placeBeside(goal: Rect): { side: Side; reach: number } {
    const { node } = this;
    const { width, height } = node;
    const { clear } = director;
    const side = this.side ?? (goal.center.x < clear.center.x ? "right" : "left");
    const away = side === "right" || side === "above" ? 1 : -1;
    const beside = side === "left" || side === "right";
    const between = POINTER + this.gap;
    const x = goal.center.x + (beside ? away * (goal.width / 2 + between + width / 2) : 0);
    const y = goal.center.y + (beside ? 0 : away * (goal.height / 2 + between + height / 2));
    const middle = {
      x: clamp(x, clear.x + MARGIN + width / 2, clear.right - MARGIN - width / 2),
      y: clamp(y, clear.y + MARGIN + height / 2, clear.top - MARGIN - height / 2),
    };
    node.worldPosition = {
      x: middle.x + (node.anchorX - 0.5) * width,
      y: middle.y + (node.anchorY - 0.5) * height,
    };
    return { side, reach: beside ? goal.center.y - middle.y : goal.center.x - middle.x };
  }
}

/** What a panel points at, or which way; see {@link PointsAt}. */
export type Pointing = Pick<Settable<PointsAt>, "target" | "side" | "reach" | "gap">;

/** A panel with a pointer. It stands where the prefab puts it, unless its `PointsAt` has a target. */
export const Callout = ({
  target = null,
  side = null,
  reach = 0,
  gap = 0,
  dark = false,
  width = 460,
  height = 600,
  children,
  ...node
}: Piece<Pointing & { dark?: boolean }>) => {
  const Sheet = dark ? NightBox : PlainPanel;
  return (
    <Sheet width={width} height={height} {...node}>
      <PointsAt pointer={ref("pointer")} target={target} side={side} reach={reach} gap={gap} />
      <Image name="pointer" picture={dark ? pictures.night : pictures.paper} zIndex={1} />
      {children}
    </Sheet>
  );
};
const PlainPanel = (props: Piece) => <Panel corners="plain" {...props} />;
