import type { Timer } from "../core/clock";
import { Component } from "../core/component";
import { director } from "../core/director";
import { type Vec2, vec } from "../core/geometry";
import { guarded } from "../core/log";
import type { Node } from "../core/node";

/** A finger (or the mouse button) from its landing to its lifting. */
export class Touch {
  /** World coordinates; so are all points here. */
  point: Vec2;
  previous: Vec2;
  /** The finger has left the screen. A `cancel` without it means that the finger was taken away. */
  lifted = false;
  stopped = false;
  passed = false;
  claimedBy: Node | null = null;

  constructor(
    readonly id: number,
    readonly start: Vec2,
  ) {
    this.point = start;
    this.previous = start;
  }

  /** How far the finger moved since the last event. */
  get delta(): Vec2 {
    return vec(this.point.x - this.previous.x, this.point.y - this.previous.y);
  }

  /** How far the finger is from where it landed. */
  get travelled(): number {
    return Math.hypot(this.point.x - this.start.x, this.point.y - this.start.y);
  }

  /** Whether the finger is over the node's box now, whatever lies in front. */
  isOver(node: Node): boolean {
    return node.box.contains(node.fromWorld(this.point));
  }

  /** No further listener hears of this event; of an `end`, the others hear as of a `cancel`. */
  stop(): void {
    this.stopped = true;
  }

  /** From a `start`: this node does not want the finger alone, those that lie behind it get it too. */
  pass(): void {
    this.passed = true;
  }

  /** Takes the finger for one node: the others that follow it hear `cancel` and nothing more. */
  claim(node: Node): void {
    this.claimedBy = node;
  }
}

/**
 * What a node does with fingers. `end` comes when the finger is lifted over the node, `cancel` when it is lifted
 * elsewhere or taken away. A listener follows one finger at a time.
 */
export interface TouchListener {
  start?(touch: Touch): void;
  move?(touch: Touch): void;
  end?(touch: Touch): void;
  cancel?(touch: Touch): void;
  /** Hears before the nodes below it, instead of after them. */
  capture?: boolean;
  /** True while a pointer cursor should show over the node. */
  clickable?(): boolean;
  /** The mouse wheel turned over the node: how far to scroll, in units of the world. True when that was done. */
  wheel?(distance: Vec2): boolean;
}

interface Follower {
  node: Node;
  listener: TouchListener;
}

const listeners = new WeakMap<Node, TouchListener[]>();

/** Listens to the fingers that land on `node` or on something below it, until the result is stopped. */
export function onTouch(node: Node, listener: TouchListener): Timer {
  listeners.set(node, [...(listeners.get(node) ?? []), listener]);
  return {
    stop: () => {
      listeners.set(node, listeners.get(node)?.filter((other) => other !== listener) ?? []);
    },
  };
}

/** So long a player needs at least to see what is new, and to aim at it. */
const ARRIVAL_SECONDS = 0.3;

/** Two quick taps land no farther from each other. */
const SAME_PLACE = 40;

/**
 * For a surface that takes the place of another one: a finger that lands on it at once was meant for what was there
 * before, and reaches nobody.
 */
export class Arrival extends Component {
  /** The node has just appeared, or shows something else all at once. */
  static of(node: Node): void {
    node.getComponent(Arrival)?.destroy();
    node.addComponent(Arrival);
  }

  override onLoad(): void {
    this.scheduleOnce(() => this.destroy(), ARRIVAL_SECONDS);
  }
}

/**
 * Brings fingers to nodes. The frontmost node with a listener gets the finger, and with it the listeners of its
 * parents; what lies behind hears nothing, unless the node passes the finger on.
 */
export class TouchInput {
  #touches = new Map<number, { touch: Touch; followers: Follower[] }>();
  /** The last tap, and the part of the scene that it was for. */
  #last: { point: Vec2; part: Node; ms: number } | null = null;

  constructor(private readonly root: () => Node | null) {}

  start(id: number, point: Vec2): void {
    if (this.#touches.has(id)) this.cancel(id);
    const touch = new Touch(id, point);
    const followers: Follower[] = [];
    const [first] = this.#at(point);
    this.#last = first ? { point, part: partOf(first), ms: director.clock.elapsed() } : this.#last;
    this.#touches.set(id, { touch, followers });
    for (const target of this.#at(point)) {
      touch.stopped = false;
      touch.passed = false;
      for (const follower of chainOf(target)) {
        if (this.#isBusy(follower.listener)) continue;
        followers.push(follower);
        deliver("start", follower, touch);
        if (touch.stopped) break;
      }
      if (!touch.passed) break;
    }
    this.#settleClaim(id);
  }

  move(id: number, point: Vec2): void {
    const entry = this.#touches.get(id);
    if (!entry) return;
    this.#advance(entry.touch, point);
    for (const follower of entry.followers) {
      deliver("move", follower, entry.touch);
      if (entry.touch.stopped) break;
    }
    this.#settleClaim(id);
  }

  end(id: number, point: Vec2): void {
    const entry = this.#touches.get(id);
    if (!entry) return;
    this.#touches.delete(id);
    if (this.#last) this.#last.ms = director.clock.elapsed();
    this.#advance(entry.touch, point);
    entry.touch.lifted = true;
    for (const follower of entry.followers) {
      const isMeant = !entry.touch.stopped && entry.touch.isOver(follower.node);
      deliver(isMeant ? "end" : "cancel", follower, entry.touch);
    }
  }

  cancel(id: number): void {
    const entry = this.#touches.get(id);
    if (!entry) return;
    this.#touches.delete(id);
    for (const follower of entry.followers) deliver("cancel", follower, entry.touch);
  }

  /** The page went to the background: nobody will tell where the fingers are lifted. */
  cancelAll(): void {
    for (const id of [...this.#touches.keys()]) this.cancel(id);
  }

  /** Offers a turn of the mouse wheel to the frontmost node and its parents, until one uses it. */
  wheel(point: Vec2, distance: Vec2): boolean {
    const [target = null] = this.#at(point);
    for (let node: Node | null = target; node; node = node.parent) {
      if (listeners.get(node)?.some((listener) => listener.wheel?.(distance))) return true;
    }
    return false;
  }

  /** The frontmost node at the point that would get the finger. */
  targetAt(point: Vec2): Node | null {
    const [target = null] = this.#at(point);
    return target;
  }

  /** True when a click at the point would press something. */
  isClickable(point: Vec2): boolean {
    const target = this.targetAt(point);
    return !!target && !!listeners.get(target)?.some((listener) => listener.clickable?.());
  }

  #advance(touch: Touch, point: Vec2): void {
    touch.previous = touch.point;
    touch.point = point;
    touch.stopped = false;
  }

  #isBusy(listener: TouchListener): boolean {
    return [...this.#touches.values()].some(({ followers }) =>
      followers.some((f) => f.listener === listener),
    );
  }

  #settleClaim(id: number): void {
    const entry = this.#touches.get(id);
    const owner = entry?.touch.claimedBy;
    if (!entry || !owner) return;
    entry.touch.claimedBy = null;
    const others = entry.followers.filter(({ node }) => node !== owner);
    entry.followers = entry.followers.filter(({ node }) => node === owner);
    for (const follower of others) deliver("cancel", follower, entry.touch);
  }

  /** A tap has closed what lay here, such as a dialog: the second one in a hurry was meant for that, too. */
  #isLate(point: Vec2): boolean {
    const last = this.#last;
    if (!last || last.part.isValid) return false;
    const isQuick = director.clock.elapsed() - last.ms < ARRIVAL_SECONDS * 1000;
    return isQuick && Math.hypot(point.x - last.point.x, point.y - last.point.y) < SAME_PLACE;
  }

  /** Whom a finger at the point reaches, the frontmost first: nobody through what has just appeared. */
  *#at(point: Vec2): Generator<Node> {
    if (this.#isLate(point)) return;
    for (const node of this.#listening(point)) {
      for (let at: Node | null = node; at; at = at.parent) if (at.getComponent(Arrival)) return;
      yield node;
    }
  }

  /** Nodes with a listener at the point, the frontmost first. */
  *#listening(point: Vec2, node = this.root()): Generator<Node> {
    if (!node?.activeInHierarchy || !node.isValid) return;
    const local = node.fromWorld(point);
    if (node.clip && !node.clip(local)) return;
    for (let i = node.drawOrder.length - 1; i >= 0; i--) yield* this.#listening(point, node.drawOrder[i]!);
    if (listeners.get(node)?.length && node.box.contains(local)) yield node;
  }
}

/** What the node belongs to: the child of the scene that holds it. */
function partOf(node: Node): Node {
  let part = node;
  while (part.parent?.parent) part = part.parent;
  return part;
}

/** Who hears of a finger on `target`: capturing parents from the root down, the node, then the parents upwards. */
function chainOf(target: Node): Follower[] {
  const chain: Follower[] = [];
  for (let node: Node | null = target; node; node = node.parent) {
    const own = listeners.get(node) ?? [];
    for (const listener of own) {
      if (listener.capture) chain.unshift({ node, listener });
      else chain.push({ node, listener });
    }
  }
  return chain;
}

function deliver(
  event: "start" | "move" | "end" | "cancel",
  { node, listener }: Follower,
  touch: Touch,
): void {
  if (!node.isValid || (event !== "cancel" && !node.activeInHierarchy)) return;
  if (!listeners.get(node)?.includes(listener)) return;
  guarded(`Touch ${event} on "${node.path}" failed`, () => listener[event]?.(touch));
}
