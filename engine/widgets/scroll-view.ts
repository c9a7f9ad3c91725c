import type { Timer } from "../core/clock";
import { clamp, type Vec2, vec } from "../core/geometry";
import type { Node } from "../core/node";
import { type Tween, tween } from "../core/tween";
import { onTouch, type Touch } from "../input/touch";
import { glide, stretched } from "./glide";
import { callHandler, type Handler } from "./handler";
import { Widget } from "./widget";

/** Where a content begins or ends. */
export type Edge = "top" | "bottom" | "left" | "right";

/** A finger that travels this far scrolls; before that it may still press what lies under it. */
const SLACK = 10;
/** Above this speed (units a second), a finger only stops the content and presses nothing. */
const CATCH_SPEED = 60;
/** How quickly the speed follows that of the finger: all but 1/e of the difference is gone after 1/GRIP seconds. */
const GRIP = 40;
const WHEEL_SECONDS = 0.15;

/**
 * Lets a content that is larger than its parent be moved about in it, by finger or mouse wheel. The parent, which is
 * the scroll view's own node or one below it, is the viewport; put a `Mask` on it.
 *
 * Distances are measured from the upper left corner of the content, x to the right and y down.
 */
export class ScrollView extends Widget {
  /** Where the player can move the content to. */
  direction: "vertical" | "horizontal" | "both" = "vertical";
  /** Whether the content gives way a little past its ends, and springs back. */
  elastic = true;
  /** After every move of the content. */
  onScroll: Handler<ScrollView> = null;
  /** Each time when the lower (or right) end of the content comes into view. */
  onEnd: Handler<ScrollView> = null;

  #content: Node | null = null;
  #offset = vec();
  #speed = vec();
  /** The offset that `onScroll` has heard of. */
  #told = vec();
  /** The size of the viewport, as it was. */
  #seen = { width: 0, height: 0 };
  /** Where the content and the finger were when it began to drag. */
  #drag: { offset: Vec2; finger: Vec2; last: Vec2 } | null = null;
  #gliding = false;
  /** A timed scroll: where it is now, and where it ends. */
  #journey: { at: Vec2; goal: Vec2; moving: Tween<Vec2> } | null = null;
  #atEnd = false;
  #touches: Timer | null = null;

  /** What is scrolled. It begins at its upper left corner. */
  get content(): Node | null {
    return this.#content;
  }
  set content(content: Node | null) {
    this.stop();
    this.#content?.off("position", this.#moved);
    for (const change of RESHAPED) this.#content?.off(change, this.#reshaped);
    this.#content = content;
    content?.on("position", this.#moved);
    for (const change of RESHAPED) content?.on(change, this.#reshaped);
    this.#offset = vec();
    if (!this.life.building) this.#reshaped();
  }

  override clonedFields(): readonly string[] {
    return [...super.clonedFields(), "content"];
  }

  override onBuilt(): void {
    this.#reshaped();
  }

  /** The node in whose box the content is seen. */
  get viewport(): Node {
    return this.#content?.parent ?? this.node;
  }

  /** How far the content is scrolled. */
  get offset(): Vec2 {
    return this.#offset;
  }

  /** How far it can be scrolled. */
  get range(): Vec2 {
    const { viewport } = this;
    if (!this.#content) return vec();
    const { width, height, scaleX, scaleY } = this.#content;
    return vec(Math.max(0, width * scaleX - viewport.width), Math.max(0, height * scaleY - viewport.height));
  }

  /** The offset as a share of the range: 0 at the start, 1 at the end. */
  get percent(): Vec2 {
    const { offset, range } = this;
    return vec(range.x && offset.x / range.x, range.y && offset.y / range.y);
  }

  /** Goes to an edge, or to a distance from the start; a coordinate that is left out stays. */
  scrollTo(place: Edge | Partial<Vec2>, seconds = 0): void {
    const { x: right, y: bottom } = this.range;
    const edges = { top: { y: 0 }, bottom: { y: bottom }, left: { x: 0 }, right: { x: right } };
    const goal = this.#inside({ ...this.#offset, ...(typeof place === "string" ? edges[place] : place) });
    this.stop();
    if (seconds <= 0) {
      this.#place(goal);
      return;
    }
    const at = { ...this.#offset };
    const moving = tween(at).to(seconds, goal, "quadOut").start();
    this.#journey = { at, goal, moving };
  }

  /** As `scrollTo`, by shares of the range. */
  scrollToPercent({ x, y }: Partial<Vec2>, seconds = 0): void {
    const { range } = this;
    this.scrollTo(
      { ...(x === undefined ? {} : { x: x * range.x }), ...(y === undefined ? {} : { y: y * range.y }) },
      seconds,
    );
  }

  /** Scrolls only as far as it takes to see a node of the content, and so much on either side of it. */
  reveal(node: Node, margin = 0, seconds = 0): void {
    const { viewport } = this;
    const { x: left, right, y: bottom, top } = viewport.box;
    const { worldBox } = node;
    const [from, to] = [vec(worldBox.x, worldBox.y), vec(worldBox.right, worldBox.top)].map((corner) =>
      viewport.fromWorld(corner),
    ) as [Vec2, Vec2];
    const { x, y } = this.#offset;
    const goal = {
      x: x + needed(from.x - margin - left, to.x + margin - right),
      y: y - needed(from.y - margin - bottom, to.y + margin - top),
    };
    this.scrollTo(goal, seconds);
  }

  /** Ends every movement where it is. */
  stop(): void {
    this.#journey?.moving.stop();
    this.#journey = null;
    this.#gliding = false;
    this.#speed = vec();
  }

  override onEnable(): void {
    this.#touches = onTouch(this.node, {
      capture: true,
      start: (touch) => this.#touched(touch),
      move: (touch) => this.#dragged(touch),
      end: () => this.#released(),
      cancel: () => this.#released(),
      wheel: (distance) => this.#wheeled(distance),
    });
  }

  override onDisable(): void {
    this.#touches?.stop();
    this.#drag = null;
    this.stop();
  }

  override onDestroy(): void {
    this.content = null;
  }

  override update(seconds: number): void {
    const { width, height } = this.viewport;
    if (width !== this.#seen.width || height !== this.#seen.height) this.#reshaped();
    if (this.#drag) this.#feelSpeed(this.#drag, seconds);
    else if (this.#gliding) this.#glide(seconds);
    else if (this.#journey) this.#travel(this.#journey);
    else this.#place(this.#inside(this.#offset));
  }

  /** Called after every move of the content and every change of sizes. */
  protected moved(): void {}

  #tell(): void {
    const { offset, range, direction } = this;
    if (offset.x === this.#told.x && offset.y === this.#told.y) return;
    this.#told = offset;
    const axis = direction === "horizontal" ? "x" : "y";
    const wasAtEnd = this.#atEnd;
    this.#atEnd = range[axis] > 0 && offset[axis] >= range[axis] - 1;
    callHandler(this.node, this.onScroll, this, "");
    if (this.#atEnd && !wasAtEnd) callHandler(this.node, this.onEnd, this, "");
  }

  // --- places ---

  #scrolls(axis: "x" | "y"): boolean {
    return this.direction === "both" || this.direction === (axis === "x" ? "horizontal" : "vertical");
  }

  #inside(offset: Vec2): Vec2 {
    const { range } = this;
    return each((axis) => clamp(offset[axis], 0, range[axis]));
  }

  /** The content's position for an offset; a direction that does not scroll keeps its own. */
  #positionAt(offset: Vec2): Vec2 {
    const { viewport } = this;
    const { x, y, width, height, anchorX, anchorY, scaleX, scaleY } = this.#content!;
    const { x: left, top } = viewport.box;
    return vec(
      this.#scrolls("x") ? left - offset.x + anchorX * width * scaleX : x,
      this.#scrolls("y") ? top + offset.y - (1 - anchorY) * height * scaleY : y,
    );
  }

  #place(offset: Vec2): void {
    if (this.#content) this.#content.position = this.#positionAt(offset);
  }

  /** Also hears of moves by others: where the content is, is what counts. */
  #moved = (): void => {
    const content = this.#content!;
    const start = this.#positionAt(vec());
    this.#offset = vec(
      this.#scrolls("x") ? start.x - content.x : 0,
      this.#scrolls("y") ? content.y - start.y : 0,
    );
    this.moved();
    this.#tell();
  };

  /** The content or the viewport has another size: what is seen at the upper left stays there. */
  #reshaped = (): void => {
    const { width, height } = this.viewport;
    this.#seen = { width, height };
    if (!this.#content) return;
    this.#place(this.#drag ? this.#offset : this.#inside(this.#offset));
    this.#moved();
  };

  // --- movement ---

  #feelSpeed(drag: { last: Vec2 }, seconds: number): void {
    if (seconds <= 0) return;
    const share = 1 - Math.exp(-GRIP * seconds);
    this.#speed = each((axis) => {
      const speed = (this.#offset[axis] - drag.last[axis]) / seconds;
      return this.#speed[axis] + (speed - this.#speed[axis]) * share;
    });
    drag.last = this.#offset;
  }

  #travel({ at, goal }: { at: Vec2; goal: Vec2 }): void {
    this.#place(at);
    if (at.x === goal.x && at.y === goal.y) this.#journey = null;
  }

  #glide(seconds: number): void {
    const { range } = this;
    const [x, y] = (["x", "y"] as const).map((axis) =>
      glide(this.#offset[axis], this.#speed[axis], range[axis], seconds),
    );
    const offset = vec(x!.at, y!.at);
    this.#speed = vec(x!.speed, y!.speed);
    this.#gliding = x!.moves || y!.moves;
    this.#place(this.elastic ? offset : this.#inside(offset));
  }

  #touched(touch: Touch): void {
    const isFast = Math.hypot(this.#speed.x, this.#speed.y) > CATCH_SPEED;
    this.stop();
    if (!isFast) return;
    touch.stop();
    this.#begin(touch);
  }

  #begin(touch: Touch): void {
    touch.claim(this.node);
    this.#drag = { offset: this.#offset, last: this.#offset, finger: this.viewport.fromWorld(touch.point) };
  }

  #dragged(touch: Touch): void {
    if (!this.#drag) {
      const [x, y] = [Math.abs(touch.point.x - touch.start.x), Math.abs(touch.point.y - touch.start.y)];
      const { range } = this;
      const axis = x > y ? "x" : "y";
      if (Math.max(x, y) > SLACK && this.#scrolls(axis) && range[axis] > 0) this.#begin(touch);
      return;
    }
    const { offset, finger } = this.#drag;
    const { x, y } = this.viewport.fromWorld(touch.point);
    const { range } = this;
    const wanted = vec(offset.x - (x - finger.x), offset.y + (y - finger.y));
    this.#place(
      this.elastic
        ? each((axis) => stretched(wanted[axis], range[axis], this.#seen[axis === "x" ? "width" : "height"]))
        : this.#inside(wanted),
    );
  }

  #released(): void {
    this.#gliding = !!this.#drag;
    this.#drag = null;
  }

  #wheeled({ x, y }: Vec2): boolean {
    const { range } = this;
    // A usual mouse has one wheel: it also turns what lies in a row.
    const by = this.direction === "horizontal" ? vec(x || y) : vec(x, y);
    if (!["x" as const, "y" as const].some((axis) => by[axis] && this.#scrolls(axis) && range[axis] > 0))
      return false;
    const from = this.#journey?.goal ?? this.#offset;
    this.scrollTo({ x: from.x + by.x, y: from.y + by.y }, WHEEL_SECONDS);
    return true;
  }
}

const RESHAPED = ["size", "scale", "anchor"] as const;

const each = (value: (axis: "x" | "y") => number): Vec2 => vec(value("x"), value("y"));

/** The way to go for what begins so far beyond one edge (less than 0), or ends so far beyond the other. */
const needed = (begins: number, ends: number): number => (begins < 0 ? begins : Math.max(0, ends));
