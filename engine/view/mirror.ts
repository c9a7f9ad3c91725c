import { Container } from "pixi.js";
import type { Component, ComponentClass } from "../core/component";
import { radians } from "../core/geometry";
import type { Node } from "../core/node";

/** Draws one component: keeps a Pixi object the way the component's fields say. */
export interface Drawer {
  /** What stands in the node's picture. An update may put another one in its place. */
  readonly view: Container;
  /** Compares the component with what is drawn; true when something changed. */
  update(): boolean;
  /** The component was disabled: `view` is hidden, anything else that it does to the picture must end. */
  rest?(): void;
  destroy(): void;
}

export type DrawerMaker<T extends Component = Component> = (component: T, mirror: Mirror) => Drawer;

/** What is drawn for which component class; subclasses are drawn like their base. */
export class Drawers {
  #makers: [type: ComponentClass, make: DrawerMaker][] = [];

  add<T extends Component>(type: ComponentClass<T>, make: DrawerMaker<T>): this {
    this.#makers.push([type, make as unknown as DrawerMaker]);
    return this;
  }

  make(component: Component, mirror: Mirror): Drawer | null {
    return this.#makers.find(([type]) => component instanceof type)?.[1](component, mirror) ?? null;
  }
}

/** How long a look at the tree may take. What it doesn't get to has its turn in the next one. */
export class Patience {
  ranOut = false;

  constructor(private readonly isOver: () => boolean) {}

  hasTime(): boolean {
    this.ranOut ||= this.isOver();
    return !this.ranOut;
  }
}

/**
 * The picture of one node: a Pixi container that follows it. Each frame the mirror compares the node with what it
 * last saw and touches only what differs, so nodes and components are plain data and know of no renderer.
 */
export class Mirror {
  /** Holds what the node's own components draw, then the children's containers. */
  readonly container = new Container();

  #drawers: { component: Component; drawer: Drawer }[] = [];
  #components: readonly Component[] = [];
  #children: readonly Node[] = [];
  #mirrors: readonly Mirror[] = [];
  #revision = 0;
  #quality = 0;

  constructor(
    readonly node: Node,
    private readonly drawers: Drawers,
    private readonly mirrorOf: (node: Node) => Mirror,
  ) {}

  /**
   * Brings the picture up to date, with all below it; true when anything changed. Branches in which nothing did are
   * passed over, unless they were last drawn with another `quality`: other fonts, another resolution. A branch that was
   * hidden meanwhile finds out when it is shown again. When the patience has run out, the picture is not complete.
   */
  sync(quality: number, patience?: Patience): boolean {
    const { node } = this;
    if ((!node.stale && quality === this.#quality) || patience?.hasTime() === false) return false;
    node.stale = false;
    this.#quality = quality;
    let changed = false;
    if (node.revision !== this.#revision) {
      this.#revision = node.revision;
      this.#place();
      changed = true;
    }
    if (node.components !== this.#components) {
      this.#syncDrawers();
      changed = true;
    }
    for (let i = 0; i < this.#drawers.length; i++) {
      const { component, drawer } = this.#drawers[i]!;
      if (drawer.view.visible !== component.enabled) {
        drawer.view.visible = component.enabled;
        if (!component.enabled) drawer.rest?.();
        changed = true;
      }
      if (component.enabled && drawer.update()) changed = true;
      if (drawer.view.parent !== this.container) this.container.addChildAt(drawer.view, i);
    }
    if (node.drawOrder !== this.#children) {
      this.#syncChildren();
      changed = true;
    }
    for (let i = 0; i < this.#mirrors.length; i++) {
      const mirror = this.#mirrors[i]!;
      const { active } = mirror.node;
      if (mirror.container.visible !== active) {
        mirror.container.visible = active;
        changed = true;
      }
      if (active && mirror.sync(quality, patience)) changed = true;
    }
    if (patience?.ranOut) node.stale = true;
    return changed;
  }

  destroy(): void {
    for (const { drawer } of this.#drawers) drawer.destroy();
    this.container.destroy();
  }

  /** Most changes are moves. What else there is costs Pixi more than a look. */
  #place(): void {
    const { node, container } = this;
    const { scaleX, scaleY, angle, skewX, skewY, opacity, color } = node;
    container.position.set(node.x, -node.y);
    if (scaleX !== container.scale.x || scaleY !== container.scale.y) container.scale.set(scaleX, scaleY);
    if (angle !== -container.angle) container.angle = -angle;
    if (skewX !== 0 || skewY !== 0 || container.skew.x !== 0 || container.skew.y !== 0) {
      container.skew.set(-radians(skewX), -radians(skewY));
    }
    if (opacity / 255 !== container.alpha) container.alpha = opacity / 255;
    if (color !== container.tint) container.tint = color;
  }

  #syncDrawers(): void {
    this.#components = this.node.components;
    const old = this.#drawers;
    this.#drawers = old.filter(({ component }) => this.#components.includes(component));
    for (const entry of old) if (!this.#drawers.includes(entry)) entry.drawer.destroy();
    for (const component of this.#components) {
      if (this.#drawers.some((entry) => entry.component === component)) continue;
      const drawer = this.drawers.make(component, this);
      if (!drawer) continue;
      this.container.addChildAt(drawer.view, this.#drawers.length);
      this.#drawers.push({ component, drawer });
    }
  }

  #syncChildren(): void {
    this.#children = this.node.drawOrder;
    this.#mirrors = this.#children.map(this.mirrorOf);
    const own = this.#drawers.length;
    if (this.container.children.length > own) this.container.removeChildren(own);
    for (const mirror of this.#mirrors) this.container.addChild(mirror.container);
  }
}
