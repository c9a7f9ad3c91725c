import { Component, director, type Node, Rect, Sprite, type Timer, type Vec2, vec } from "#engine";

/** What of a node is held where. The frames look at edges; the others at the point that the node stands on. */
export enum XWidgetAlignMode {
  /** The edges keep their margins inside the reference. */
  内框对齐,
  /** The edges keep their margins outside of it. */
  外框对齐,
  /** On the reference's own point; for the screen, its lower left corner. */
  原点对齐,
  /** In the middle of the reference. */
  中心对齐,
  /** At the height of its point. */
  原点水平对齐,
  /** Above or below its point. */
  原点垂直对齐,
  /** At the height of its middle. */
  中心水平对齐,
  /** Above or below its middle. */
  中心垂直对齐,
}

/** Which edges are held, and at which distance. */
export interface XWidgetFrame {
  alignTop: boolean;
  alignBottom: boolean;
  alignLeft: boolean;
  alignRight: boolean;
  top: number;
  bottom: number;
  left: number;
  right: number;
}

export interface XWidgetConfig {
  alignMode: XWidgetAlignMode;
  /** For the two frames. */
  alignFrame: XWidgetFrame;
  /** From the reference's point or middle. */
  alignVec2: Vec2;
  /** A further distance for the modes that set the height only. */
  horizontalY: number;
  /** The same for those that set the side only. */
  verticalX: number;
}

/**
 * Holds the edges that are named: `pinned({ left: 0, right: 0 })` is a bar across the screen. With a distance from the
 * side of the screen, a node keeps clear of a phone's camera too; in the upper right corner, of a host's own menu.
 */
export const pinned = ({ top, bottom, left, right }: Partial<Record<Edge, number>>): XWidgetConfig => ({
  alignMode: XWidgetAlignMode.内框对齐,
  alignFrame: {
    alignTop: top !== undefined,
    alignBottom: bottom !== undefined,
    alignLeft: left !== undefined,
    alignRight: right !== undefined,
    top: top ?? 0,
    bottom: bottom ?? 0,
    left: left ?? 0,
    right: right ?? 0,
  },
  alignVec2: vec(),
  horizontalY: 0,
  verticalX: 0,
});

/** Holds the node at a distance from the middle of the reference. */
export const centred = (x = 0, y = 0): XWidgetConfig => ({
  ...pinned({}),
  alignMode: XWidgetAlignMode.中心对齐,
  alignVec2: vec(x, y),
});

type Edge = "top" | "bottom" | "left" | "right";

/** Changes of a node that move what is aligned to it. */
const CHANGES = ["anchor", "position", "scale", "size"] as const;

/**
 * Keeps its node in place on screens of every shape: at the edges or in the middle of what the player sees, or of
 * another node.
 */
export class XWidget extends Component {
  static readonly XWidgetAlignMode = XWidgetAlignMode;

  #target: Node | null = null;
  #config = pinned({});
  #loaded = false;
  #applying = false;
  #watched: Node[] = [];
  #resized: Timer | null = null;

  /** What the node is aligned to; null is the visible screen. */
  get target(): Node | null {
    return this.#target;
  }
  set target(target: Node | null) {
    this.#target = target === this.node ? null : target;
    if (!this.#loaded) return;
    this.#watch();
    this.applyAlign();
  }

  /** Its fields may be changed one by one; `applyAlign` then brings them into force. */
  get config(): XWidgetConfig {
    return this.#config;
  }
  set config(config: XWidgetConfig) {
    // A prefab hands the same record to all that are made of it.
    this.#config = { ...config, alignFrame: { ...config.alignFrame }, alignVec2: { ...config.alignVec2 } };
    if (this.#loaded) this.applyAlign();
  }

  override clonedFields(): readonly string[] {
    return ["config", "target"];
  }

  override onLoad(): void {
    this.#loaded = true;
    const sprite = this.getComponent(Sprite);
    if (sprite) sprite.sizeMode = "custom";
    this.#watch();
    this.applyAlign();
    // In the next frame the rest of the scene has its new place too.
    this.#resized = director.resized.add(() => this.scheduleOnce(this.#apply));
  }

  override onDestroy(): void {
    this.#resized?.stop();
    this.#unwatch();
  }

  /** Puts the node where it belongs. */
  applyAlign(): void {
    // The node's own move may reach the reference, when that lies below it.
    if (this.#applying || this.#target?.isValid === false) return;
    this.#applying = true;
    const { alignMode: mode } = this.#config;
    if (mode === XWidgetAlignMode.内框对齐) this.#frame(1);
    else if (mode === XWidgetAlignMode.外框对齐) this.#frame(-1);
    else this.#point(mode);
    this.#applying = false;
  }

  #apply = (): void => this.applyAlign();

  #watch(): void {
    this.#unwatch();
    for (let node = this.#target ?? this.node.parent; node; node = node.parent) this.#watched.push(node);
    for (const node of this.#watched) for (const change of CHANGES) node.on(change, this.#apply);
  }

  #unwatch(): void {
    for (const node of this.#watched) for (const change of CHANGES) node.off(change, this.#apply);
    this.#watched = [];
  }

  /** Holds edges at their margins: inwards with 1, outwards with -1. */
  #frame(way: 1 | -1): void {
    const { node } = this;
    const frame = this.#config.alignFrame;
    const around = this.#target?.worldBox ?? director.visible;
    const margin = (edge: Edge, held: boolean) => (held ? way * frame[edge] : null);
    const { x, y, width, height } = node.worldBox;
    const sides = this.#target || way < 0 ? around : director.clear;
    const inCorner = !this.#target && way > 0 && frame.alignTop && frame.alignRight;
    const corner = inCorner ? director.cornerWidth(frame.top) : 0;
    const across = hold(
      [x, width],
      [frame.left > 0 ? sides.x : around.x, (frame.right > 0 ? sides.right : around.right) - corner],
      margin("left", frame.alignLeft),
      margin("right", frame.alignRight),
    );
    const up = hold(
      [y, height],
      [around.y, around.top],
      margin("bottom", frame.alignBottom),
      margin("top", frame.alignTop),
    );
    const local = this.#inParent(new Rect(across[0], up[0], across[1], up[1]));
    const { scaleX, scaleY, anchorX, anchorY } = node;
    if (frame.alignLeft || frame.alignRight) {
      node.width = scaleX === 0 ? 0 : local.width / Math.abs(scaleX);
      node.x = local.x + local.width * (scaleX < 0 ? 1 - anchorX : anchorX);
    }
    if (frame.alignTop || frame.alignBottom) {
      node.height = scaleY === 0 ? 0 : local.height / Math.abs(scaleY);
      node.y = local.y + local.height * (scaleY < 0 ? 1 - anchorY : anchorY);
    }
  }

  #point(mode: XWidgetAlignMode): void {
    const { alignVec2: offset, horizontalY, verticalX } = this.#config;
    const Mode = XWidgetAlignMode;
    const centre = mode === Mode.中心对齐 || mode === Mode.中心水平对齐 || mode === Mode.中心垂直对齐;
    const at = centre ? this.#centre : this.#origin;
    const place = vec(at.x + offset.x, at.y + offset.y);
    const { x, y } = this.node.parent?.fromWorld(place) ?? place;
    if (mode === Mode.原点对齐 || mode === Mode.中心对齐) this.node.setPosition(x, y);
    else if (mode === Mode.原点水平对齐 || mode === Mode.中心水平对齐) this.node.y = y + horizontalY;
    else this.node.x = x + verticalX;
  }

  get #origin(): Vec2 {
    return this.#target?.toWorld() ?? director.visible;
  }

  get #centre(): Vec2 {
    return this.#target?.toWorld(this.#target.box.center) ?? director.visible.center;
  }

  #inParent({ x, y, right, top }: Rect): Rect {
    const corners = [vec(x, y), vec(right, top)];
    return Rect.around(corners.map((corner) => this.node.parent?.fromWorld(corner) ?? corner));
  }
}

/** On some nodes the same component goes by this name. */
export { XWidget as XWidget1334 };

/**
 * One direction of a frame: where something of that length begins, and its length then. Held at both ends it is
 * stretched, at one end moved, at none it stays.
 */
function hold(
  [start, length]: readonly [number, number],
  [low, high]: readonly [number, number],
  fromLow: number | null,
  fromHigh: number | null,
): [start: number, length: number] {
  if (fromLow === null) return [fromHigh === null ? start : high - fromHigh - length, length];
  const begin = low + fromLow;
  return [begin, fromHigh === null ? length : Math.max(0, high - fromHigh - begin)];
}
