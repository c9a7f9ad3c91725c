import type { Component } from "../core/component";
import { Node } from "../core/node";
import { Scene } from "../core/scene";
import { type Element, Ref } from "./element";

/** What `instantiate` takes: a prefab (the default export of its file), or a node that is to be copied. */
export type Prefab = Element;

/**
 * Makes a new node tree from a prefab, or a copy of a node with its children, components and the references among
 * them. The tree begins to live when it is added to the running scene.
 */
export function instantiate(source: Prefab | Node): Node {
  return source instanceof Node ? new Copy().of(source) : build(source);
}

/** Makes the node tree of a scene, ready for `director.runScene`. */
export function instantiateScene(source: Prefab): Scene {
  const scene = build(source);
  if (scene instanceof Scene) return scene;
  throw new Error(`"${scene.name}" is a prefab, not a scene`);
}

type Assignment = [component: Component, field: string, value: unknown];

function build(source: Prefab): Node {
  const assignments: Assignment[] = [];
  const root = buildNode(source, assignments);
  // References can only be followed when the whole tree is there. Fields are set in the order of the prefab.
  for (const [component, field, value] of assignments) {
    try {
      (component as unknown as Record<string, unknown>)[field] = followed(value, component.node);
    } catch (error) {
      const place = `${component.constructor.name}.${field} on "${component.node.path}"`;
      throw new Error(`${place}: ${(error as Error).message}`, { cause: error });
    }
  }
  finish(root);
  return root;
}

function buildNode({ type, props, children }: Element, assignments: Assignment[]): Node {
  let node: Node;
  if (type === "scene") {
    const { name, width, height } = props as { name: string; width: number; height: number };
    node = new Scene(name, { width, height });
  } else if (type === "node") {
    node = Object.assign(new Node(), props);
  } else {
    throw new Error(`A prefab begins with a node; ${type.name} must sit inside one`);
  }
  for (const child of children) {
    if (typeof child.type === "string") {
      node.addChild(buildNode(child, assignments));
      continue;
    }
    const component = node.addComponent(child.type);
    component.life.building = true;
    component.life.props = Object.keys(child.props);
    for (const [field, value] of Object.entries(child.props)) assignments.push([component, field, value]);
  }
  return node;
}

const finish = (root: Node): void =>
  root.walk((node) => {
    for (const component of node.components) component.life.built();
  });

function followed(value: unknown, from: Node): unknown {
  if (value instanceof Ref) return value.type ? from.need(value.path, value.type) : from.need(value.path);
  return Array.isArray(value) ? value.map((item) => followed(item, from)) : value;
}

const NODE_FIELDS = [
  "x",
  "y",
  "width",
  "height",
  "anchorX",
  "anchorY",
  "scaleX",
  "scaleY",
  "angle",
  "skewX",
  "skewY",
  "opacity",
  "color",
  "zIndex",
  "active",
] as const satisfies readonly (keyof Node)[];

/** One copying of a tree: what pointed into the old tree points into the new one, all else stays shared. */
class Copy {
  #twins = new Map<Node | Component, Node | Component>();

  of(source: Node): Node {
    const node = this.#node(source);
    for (const [old, twin] of this.#twins) if (!(old instanceof Node)) this.#fields(old, twin as Component);
    finish(node);
    return node;
  }

  #node(source: Node): Node {
    const node = new Node(source.name);
    this.#twins.set(source, node);
    for (const field of NODE_FIELDS) (node as unknown as Record<string, unknown>)[field] = source[field];
    for (const component of source.components) {
      const twin = node.addComponent(component.constructor as new () => Component);
      this.#twins.set(component, twin);
    }
    for (const child of source.children) if (child.isValid) node.addChild(this.#node(child));
    return node;
  }

  #fields(source: Component, twin: Component): void {
    const [from, to] = [source, twin] as unknown as Record<string, unknown>[];
    twin.life.building = true;
    twin.life.props = source.life.props;
    for (const field of source.clonedFields()) to![field] = this.#value(from![field]);
    twin.enabled = source.enabled;
  }

  #value(value: unknown): unknown {
    if (Array.isArray(value)) return value.map((item) => this.#value(item));
    if (typeof value !== "object" || value === null) return value;
    if (Object.getPrototypeOf(value) === Object.prototype) {
      return Object.fromEntries(Object.entries(value).map(([name, item]) => [name, this.#value(item)]));
    }
    return this.#twins.get(value as Node) ?? value;
  }
}
