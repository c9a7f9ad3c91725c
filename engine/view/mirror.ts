import { Container } from "pixi.js";
import type { Component, ComponentClass } from "../core/component";
import { radians } from "../core/geometry";
import type { Node } from "../core/node";

/** Draws one component: keeps a Pixi object the way the component's fields say. */
export interface Drawer {
  readonly view: Container;
  /** Compares the component with what is drawn; true when something changed. */
  update(): boolean;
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

/**
 * The picture of one node: a Pixi container that follows it. Each frame the mirror compares the node with what it
 * last saw and touches only what differs, so nodes and components are plain data and know of no renderer.
 */
export class Mirror {
  /** Holds what the node's own components draw, then the children's containers. */
  readonly container = new Container();

  #drawers = new Map<Component, Drawer>();
  #components: readonly Component[] = [];
  #children: readonly Node[] = [];
  #x = 0;
  #y = 0;
  #scaleX = 1;
  #scaleY = 1;
  #angle = 0;
  #skewX = 0;
  #skewY = 0;
  #opacity = 255;
  #color = 0xffffff;

  constructor(
    readonly node: Node,
    private readonly drawers: Drawers,
    private readonly mirrorOf: (node: Node) => Mirror,
  ) {}

  /** Brings the picture up to date, with all below it; true when anything changed. */
  sync(): boolean {
    const { node } = this;
    let changed = this.#syncPlace();
    if (node.components !== this.#components) {
      this.#syncDrawers();
      changed = true;
    }
    for (const [component, drawer] of this.#drawers) {
      if (drawer.view.visible !== component.enabled) {
        drawer.view.visible = component.enabled;
        changed = true;
      }
      if (component.enabled && drawer.update()) changed = true;
    }
    if (node.drawOrder !== this.#children) {
      this.#syncChildren();
      changed = true;
    }
    for (const child of this.#children) {
      const mirror = this.mirrorOf(child);
      if (mirror.container.visible !== child.active) {
        mirror.container.visible = child.active;
        changed = true;
      }
      if (child.active && mirror.sync()) changed = true;
    }
    return changed;
  }

  destroy(): void {
    for (const drawer of this.#drawers.values()) drawer.destroy();
    this.container.destroy();
  }

  #syncPlace(): boolean {
    const { node, container } = this;
    let changed = false;
    if (node.x !== this.#x || node.y !== this.#y) {
      container.position.set((this.#x = node.x), -(this.#y = node.y));
      changed = true;
    }
    if (node.scaleX !== this.#scaleX || node.scaleY !== this.#scaleY) {
      container.scale.set((this.#scaleX = node.scaleX), (this.#scaleY = node.scaleY));
      changed = true;
    }
    if (node.angle !== this.#angle) {
      container.rotation = -radians((this.#angle = node.angle));
      changed = true;
    }
    if (node.skewX !== this.#skewX || node.skewY !== this.#skewY) {
      container.skew.set(-radians((this.#skewX = node.skewX)), -radians((this.#skewY = node.skewY)));
      changed = true;
    }
    if (node.opacity !== this.#opacity) {
      container.alpha = (this.#opacity = node.opacity) / 255;
      changed = true;
    }
    if (node.color !== this.#color) {
      container.tint = this.#color = node.color;
      changed = true;
    }
    return changed;
  }

  #syncDrawers(): void {
    this.#components = this.node.components;
    for (const [component, drawer] of this.#drawers) {
      if (this.#components.includes(component)) continue;
      this.#drawers.delete(component);
      drawer.destroy();
    }
    for (const component of this.#components) {
      if (this.#drawers.has(component)) continue;
      const drawer = this.drawers.make(component, this);
      if (!drawer) continue;
      this.container.addChildAt(drawer.view, this.#drawers.size);
      this.#drawers.set(component, drawer);
    }
  }

  #syncChildren(): void {
    this.#children = this.node.drawOrder;
    const own = this.#drawers.size;
    if (this.container.children.length > own) this.container.removeChildren(own);
    for (const child of this.#children) this.container.addChild(this.mirrorOf(child).container);
  }
}
