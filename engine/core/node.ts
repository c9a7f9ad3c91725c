import { type Color, WHITE } from "./color";
import { type Component, type ComponentClass, findComponent } from "./component";
import { Matrix, Rect, radians, type Size, type Vec2, vec } from "./geometry";
import { guarded } from "./log";

/** What a node tells its listeners besides the touches: which of its measures changed, and that it is gone. */
export type NodeChange = "position" | "scale" | "size" | "anchor" | "destroyed";

type Listener = (...args: never[]) => void;

/**
 * A thing in the scene: a place, a size and a look that its children inherit. What it does is the business of
 * the components on it.
 *
 * Positions are in the space of the parent, measured from the parent's anchor, y up, angles in degrees against
 * the clock. The tree holds no renderer object: `engine/view` mirrors it.
 */
export class Node {
  /** Counts the changes of the node's own place, size and look. */
  revision = 0;
  /** Something here or below looks different since the renderer last came by. It clears the mark. */
  stale = true;
  /** Set for a node that outlives the change of scenes (see `Director.persist`). */
  persistent = false;
  /** What the player reads meanwhile: nothing on it or below it hurries when the scene has to catch up. */
  keepsTime = false;

  /** Set by masks: false for points (in the node's space) at which nothing below the node can be seen or touched. */
  clip: ((point: Vec2) => boolean) | null = null;

  #parent: Node | null = null;
  #children: Node[] = [];
  #drawOrder: Node[] | null = null;
  #components: Component[] = [];
  #listeners: Map<string, Set<Listener>> | null = null;
  #active = true;
  #live = false;
  #destroyed = false;
  #x = 0;
  #y = 0;
  #scaleX = 1;
  #scaleY = 1;
  #width = 0;
  #height = 0;
  #anchorX = 0.5;
  #anchorY = 0.5;
  #zIndex = 0;
  #angle = 0;
  #skewX = 0;
  #skewY = 0;
  #opacity = 255;
  #color: Color = WHITE;

  constructor(public name = "") {}

  // --- place and size ---

  /** From the parent's anchor to the node's own, to the right. */
  get x(): number {
    return this.#x;
  }
  set x(value: number) {
    this.setPosition(value, this.#y);
  }
  /** Upwards. */
  get y(): number {
    return this.#y;
  }
  set y(value: number) {
    this.setPosition(this.#x, value);
  }
  /** A copy: to move the node, assign a point or set `x` and `y`. */
  get position(): Vec2 {
    return vec(this.#x, this.#y);
  }
  set position({ x, y }: Vec2) {
    this.setPosition(x, y);
  }
  setPosition(x: number, y: number): void {
    if (x === this.#x && y === this.#y) return;
    this.#x = x;
    this.#y = y;
    this.#changed();
    if (this.#listeners) this.emit("position");
  }

  /** A negative scale mirrors. */
  get scaleX(): number {
    return this.#scaleX;
  }
  set scaleX(value: number) {
    this.setScale(value, this.#scaleY);
  }
  get scaleY(): number {
    return this.#scaleY;
  }
  set scaleY(value: number) {
    this.setScale(this.#scaleX, value);
  }
  /** Both scales at once; reads the horizontal one. */
  get scale(): number {
    return this.#scaleX;
  }
  set scale(value: number) {
    this.setScale(value, value);
  }
  /** One value scales both ways. */
  setScale(x: number, y = x): void {
    if (x === this.#scaleX && y === this.#scaleY) return;
    this.#scaleX = x;
    this.#scaleY = y;
    this.#changed();
    if (this.#listeners) this.emit("scale");
  }

  /** Before scaling. Where the box lies is decided by the anchor. */
  get width(): number {
    return this.#width;
  }
  set width(value: number) {
    this.setSize(value, this.#height);
  }
  get height(): number {
    return this.#height;
  }
  set height(value: number) {
    this.setSize(this.#width, value);
  }
  get size(): Size {
    return { width: this.#width, height: this.#height };
  }
  setSize(width: number, height: number): void {
    if (width === this.#width && height === this.#height) return;
    this.#width = width;
    this.#height = height;
    this.#changed();
    if (this.#listeners) this.emit("size");
  }

  /** Which point of the node's box lies at its position: 0 is left, 1 right. */
  get anchorX(): number {
    return this.#anchorX;
  }
  set anchorX(value: number) {
    this.setAnchor(value, this.#anchorY);
  }
  /** 0 is the bottom, 1 the top. */
  get anchorY(): number {
    return this.#anchorY;
  }
  set anchorY(value: number) {
    this.setAnchor(this.#anchorX, value);
  }
  setAnchor(x: number, y: number): void {
    if (x === this.#anchorX && y === this.#anchorY) return;
    this.#anchorX = x;
    this.#anchorY = y;
    this.#changed();
    if (this.#listeners) this.emit("anchor");
  }

  /** Degrees, against the clock. */
  get angle(): number {
    return this.#angle;
  }
  set angle(value: number) {
    if (value === this.#angle) return;
    this.#angle = value;
    this.#changed();
  }

  /** Degrees by which the vertical sides lean. */
  get skewX(): number {
    return this.#skewX;
  }
  set skewX(value: number) {
    if (value === this.#skewX) return;
    this.#skewX = value;
    this.#changed();
  }

  /** Degrees by which the horizontal sides lean. */
  get skewY(): number {
    return this.#skewY;
  }
  set skewY(value: number) {
    if (value === this.#skewY) return;
    this.#skewY = value;
    this.#changed();
  }

  /** 0 to 255; children are at most as visible as their parent. */
  get opacity(): number {
    return this.#opacity;
  }
  set opacity(value: number) {
    if (value === this.#opacity) return;
    this.#opacity = value;
    this.#changed();
  }

  /** Tints the node and all below it. */
  get color(): Color {
    return this.#color;
  }
  set color(value: Color) {
    if (value === this.#color) return;
    this.#color = value;
    this.#changed();
  }

  /** The node's own box in its own space. */
  get box(): Rect {
    return new Rect(-this.#anchorX * this.#width, -this.#anchorY * this.#height, this.#width, this.#height);
  }

  /** From the node's own space to its parent's. */
  get localMatrix(): Matrix {
    const [turnX, turnY] = [radians(this.angle - this.skewX), radians(this.angle + this.skewY)];
    return new Matrix(
      Math.cos(turnY) * this.#scaleX,
      Math.sin(turnY) * this.#scaleX,
      -Math.sin(turnX) * this.#scaleY,
      Math.cos(turnX) * this.#scaleY,
      this.#x,
      this.#y,
    );
  }

  /** From the node's own space to the world's: (0, 0) is the lower left corner of the scene's design area. */
  get worldMatrix(): Matrix {
    let matrix = this.localMatrix;
    for (let node = this.#parent; node; node = node.#parent) matrix = node.localMatrix.after(matrix);
    return matrix;
  }

  /** Where a point of the node's space lies in the world; without one, where the node itself does. */
  toWorld(point: Vec2 = vec()): Vec2 {
    return this.worldMatrix.apply(point);
  }

  /** Where a point of the world lies in the node's space. */
  fromWorld(point: Vec2): Vec2 {
    return this.worldMatrix.inverse().apply(point);
  }

  /** Where a point of `from`'s space lies in this node's space. */
  pointFrom(from: Node, point: Vec2 = vec()): Vec2 {
    return this.fromWorld(from.toWorld(point));
  }

  /** Can be set: the node goes there, wherever its parent is. */
  get worldPosition(): Vec2 {
    return this.toWorld();
  }
  set worldPosition(point: Vec2) {
    this.position = this.#parent ? this.#parent.fromWorld(point) : point;
  }

  /** The node's box in its parent's space, without its children. */
  get boundingBox(): Rect {
    return this.localMatrix.around(this.box);
  }

  /** The upright box around the node in the world, without its children. */
  get worldBox(): Rect {
    return this.worldMatrix.around(this.box);
  }

  /** Has the node drawn anew. Its own setters call it, and widgets whose fields changed. */
  spoil(): void {
    for (let node: Node | null = this; node && !node.stale; node = node.#parent) node.stale = true;
  }

  #changed(): void {
    this.revision += 1;
    this.spoil();
  }

  // --- the tree ---

  /** Can be set, as by `addChild` and `removeFromParent`. */
  get parent(): Node | null {
    return this.#parent;
  }
  set parent(parent: Node | null) {
    if (parent) parent.addChild(this);
    else this.removeFromParent();
  }

  /** In the order in which they were added. */
  get children(): readonly Node[] {
    return this.#children;
  }

  /** Back to front: by `zIndex`, then in the order of the children. */
  get drawOrder(): readonly Node[] {
    this.#drawOrder ??= this.#children.some((child) => child.#zIndex !== 0)
      ? [...this.#children].sort((a, b) => a.#zIndex - b.#zIndex)
      : this.#children;
    return this.#drawOrder;
  }

  /** Among siblings, higher lies in front. */
  get zIndex(): number {
    return this.#zIndex;
  }
  set zIndex(value: number) {
    if (value === this.#zIndex) return;
    this.#zIndex = value;
    if (this.#parent) this.#parent.#reorder();
  }

  /** Adds `child` in front of its siblings, or at `index` among them; it leaves its old parent. */
  addChild(child: Node, index = this.#children.length): Node {
    for (let node: Node | null = this; node; node = node.#parent) {
      if (node === child) throw new Error(`Node "${child.name}" can't lie inside itself`);
    }
    if (child.#parent) child.#detach();
    child.#parent = this;
    this.#children = inserted(this.#children, index, child);
    this.#reorder();
    child.#setLive(this.#live && child.#active);
    return child;
  }

  /** Takes the node out of the tree and keeps it whole: it can be added again. */
  removeFromParent(): void {
    if (!this.#parent) return;
    this.#detach();
    this.#setLive(false);
  }

  /** The place among the children of the parent; -1 as a new value is the last. */
  get siblingIndex(): number {
    return this.#parent ? this.#parent.#children.indexOf(this) : 0;
  }
  set siblingIndex(index: number) {
    const parent = this.#parent;
    if (!parent) return;
    const others = parent.#children.filter((child) => child !== this);
    parent.#children = inserted(others, index < 0 ? others.length : index, this);
    parent.#reorder();
  }

  /** Its children have changed, or stand in another order. */
  #reorder(): void {
    this.#drawOrder = null;
    this.spoil();
  }

  #detach(): void {
    const parent = this.#parent!;
    parent.#children = parent.#children.filter((child) => child !== this);
    parent.#reorder();
    this.#parent = null;
  }

  /** The node at a slash path below this one, or null as soon as a name is missing. */
  find(path: string): Node | null;
  /** The component of that class on the node at the path ("" is this node itself), or null. */
  find<T extends Component>(path: string, type: ComponentClass<T>): T | null;
  find<T extends Component>(path: string, type?: ComponentClass<T>): Node | T | null {
    let node: Node | null = this;
    if (path) {
      for (const name of path.split("/")) {
        node = name === ".." ? node.#parent : (node.#children.find((child) => child.name === name) ?? null);
        if (!node) return null;
      }
    }
    return type ? node.getComponent(type) : node;
  }

  /** As `find`, for what must be there: a missing name is an error that tells what is there instead. */
  need(path: string): Node;
  need<T extends Component>(path: string, type: ComponentClass<T>): T;
  need<T extends Component>(path: string, type?: ComponentClass<T>): Node | T {
    const node = this.find(path);
    if (!node) throw new Error(`Nothing at "${path}" below "${this.path}". ${this.#whatIsNear(path)}`);
    const found = type ? node.getComponent(type) : node;
    if (found) return found;
    const has = node.#components.map((component) => component.constructor.name).join(", ") || "none";
    throw new Error(`"${node.path}" has no ${type?.name}; its components: ${has}`);
  }

  #whatIsNear(path: string): string {
    let node: Node = this;
    for (const name of path.split("/")) {
      const next = node.find(name);
      if (!next) break;
      node = next;
    }
    return `"${node.name}" has: ${node.#children.map((child) => child.name || "(no name)").join(", ") || "no children"}`;
  }

  /** The names from the root to here, for messages. */
  get path(): string {
    return this.#parent ? `${this.#parent.path}/${this.name}` : this.name;
  }

  /** Calls `visit` for this node and all below, parents first; a visit that returns false skips what lies below. */
  walk(visit: (node: Node) => unknown): void {
    if (visit(this) === false) return;
    for (const child of this.#children) child.walk(visit);
  }

  // --- components ---

  /** In the order in which they were added. */
  get components(): readonly Component[] {
    return this.#components;
  }

  /** Puts a new component of the class on the node. In the running scene it loads at once. */
  addComponent<T extends Component>(type: new () => T): T {
    const component = new type();
    component.node = this;
    this.#components = [...this.#components, component];
    this.spoil();
    if (this.#live) component.life.wake();
    return component;
  }

  /** The first component of the class (subclasses count) or of a class with that name, or null. */
  getComponent<T extends Component>(type: ComponentClass<T>): T | null;
  getComponent(type: string): Component | null;
  getComponent(type: ComponentClass | string): Component | null {
    return findComponent(this.#components, type);
  }

  /** All components of the class on this node and below it, parents first. */
  componentsBelow<T extends Component>(type: ComponentClass<T>): T[] {
    const found: T[] = [];
    this.walk((node) => {
      for (const component of node.#components) if (component instanceof type) found.push(component as T);
    });
    return found;
  }

  /** Takes a destroyed component off; `Component.destroy` calls it. */
  dropComponent(component: Component): void {
    this.#components = this.#components.filter((other) => other !== component);
    this.spoil();
  }

  // --- life ---

  /** An inactive node is neither drawn nor touched, and its components rest; so does all below it. */
  get active(): boolean {
    return this.#active;
  }
  set active(value: boolean) {
    if (value === this.#active) return;
    this.#active = value;
    // The node itself may bear the mark from the time when it was not to be seen.
    this.#parent?.spoil();
    if (this.#parent?.activeInHierarchy) this.#setLive(value);
  }

  /** True in the running scene while it and all its parents are active. */
  get activeInHierarchy(): boolean {
    return this.#live;
  }

  /** The director calls it for roots: all other nodes follow their parents. */
  setRunning(running: boolean): void {
    this.#setLive(running && this.#active);
  }

  #setLive(live: boolean): void {
    if (live === this.#live) return;
    const woken: Component[] = [];
    this.#markLive(live, woken);
    for (const component of woken)
      if (component.node.#live === live) live ? component.life.load() : component.life.rest();
    if (live) for (const component of woken) if (component.node.#live) component.life.wake();
  }

  /** Marks the whole branch before any component hears of it, so that all of them see the new state. */
  #markLive(live: boolean, components: Component[]): void {
    this.#live = live;
    components.push(...this.#components);
    for (const child of this.#children)
      if (child.#active && child.#live !== live) child.#markLive(live, components);
  }

  /** False as soon as the node is to be destroyed. Ask before touching a node after a wait. */
  get isValid(): boolean {
    return !this.#destroyed;
  }

  /** Destroys the node, its components and all below it at the end of the frame. */
  destroy(): void {
    if (this.#destroyed) return;
    this.walk((node) => {
      node.#destroyed = true;
    });
    doomed.push(this);
  }

  /** Destroys all children at the end of the frame. */
  destroyChildren(): void {
    for (const child of this.#children) child.destroy();
  }

  /** Ends the nodes whose destruction was asked for; the director calls it at the end of each frame. */
  static destroyDoomed(): void {
    while (doomed.length > 0) {
      for (const node of doomed.splice(0)) {
        node.removeFromParent();
        node.#end();
      }
    }
  }

  #end(): void {
    for (const child of this.#children) child.#end();
    for (const component of this.#components) component.life.end();
    this.emit("destroyed");
    this.#listeners = null;
  }

  // --- events ---

  /** Listens to a change of the node, or to an event of your own that somebody emits on it. */
  on(event: NodeChange | (string & {}), listener: (...args: never[]) => void): void {
    this.#listeners ??= new Map();
    const listeners = this.#listeners.get(event);
    if (listeners) listeners.add(listener);
    else this.#listeners.set(event, new Set([listener]));
  }

  /** Ends what `on` began with the same function. */
  off(event: NodeChange | (string & {}), listener: (...args: never[]) => void): void {
    this.#listeners?.get(event)?.delete(listener);
  }

  /** Tells the listeners at once. One that fails is reported, and the others still hear. */
  emit(event: NodeChange | (string & {}), ...args: unknown[]): void {
    const listeners = this.#listeners?.get(event);
    if (!listeners) return;
    for (const listener of [...listeners]) {
      guarded(`A listener to "${event}" of "${this.path}" failed`, () => listener(...(args as never[])));
    }
  }
}

const doomed: Node[] = [];

/** A new list: whoever holds the old one (a loop, the renderer) is not disturbed and sees that it changed. */
const inserted = <T>(list: readonly T[], index: number, item: T): T[] => [
  ...list.slice(0, index),
  item,
  ...list.slice(index),
];
