import type { Component, ComponentClass } from "../core/component";
import type { Node } from "../core/node";

/** What stands in a prefab where a node or component of the same prefab is meant. */
export class Ref<T extends Node | Component = Node | Component> {
  declare readonly target: T;

  constructor(
    readonly path: string,
    readonly type: ComponentClass | null,
  ) {}
}

/**
 * Points at another node of the prefab, or at a component on it. The path is a slash path from the node that
 * carries the referring component; ".." is the parent and "" the node itself.
 */
export function ref(path: string): Ref<Node>;
export function ref<T extends Component>(path: string, type: ComponentClass<T>): Ref<T>;
export function ref(path: string, type: ComponentClass | null = null): Ref {
  return new Ref(path, type);
}

type Fill<V> = V extends Node | Component
  ? V | Ref<V>
  : V extends readonly (infer Item)[]
    ? readonly Fill<Item>[]
    : V;

// biome-ignore lint/suspicious/noExplicitAny: any function at all
type AnyFunction = (...args: any[]) => any;

/**
 * Methods take any argument that could be theirs, function fields only what they say: that tells them apart. A field
 * with a function that takes nothing looks like a method.
 */
type IsMethod<F> = F extends AnyFunction ? (((...args: never[]) => never) extends F ? true : false) : false;

/** Names of the fields that a prefab may set: no methods, nothing that can only be read, nothing of the engine's own. */
type FieldOf<T> = {
  [K in keyof T]: IsMethod<T[K]> extends true ? never : IsReadonly<T, K> extends true ? never : K;
}[Exclude<keyof T, "node">];

/** Two types are the same to the compiler only when `readonly` stands at the same fields. */
type IsReadonly<T, K extends keyof T> =
  (<X>() => X extends Pick<T, K> ? 1 : 2) extends <X>() => X extends { -readonly [P in K]: T[P] } ? 1 : 2
    ? false
    : true;

/** The fields without which a component can't work: they hold what only a prefab can give, and can't be null. */
type NeededOf<T> = {
  [K in FieldOf<T>]: T[K] extends Node | Component | Element | AnyFunction ? K : never;
}[FieldOf<T>];

/** The props of a component class: its public fields, with references in place of nodes and components. */
export type Settable<T> = { [K in NeededOf<T>]: Fill<T[K]> } & {
  [K in Exclude<FieldOf<T>, NeededOf<T>>]?: Fill<T[K]>;
};

/** What can be set on a `<node>`; all else is the business of its components. */
export type NodeProps = Partial<
  Pick<
    Node,
    | "name"
    | "x"
    | "y"
    | "width"
    | "height"
    | "anchorX"
    | "anchorY"
    | "scale"
    | "scaleX"
    | "scaleY"
    | "angle"
    | "skewX"
    | "skewY"
    | "opacity"
    | "color"
    | "zIndex"
    | "active"
  >
>;

/** What may stand between two tags: pieces, lists of them, and nothing. */
export type Children = Element | readonly Children[] | boolean | null | undefined;

/** One piece of a prefab: a node with its children, or a component that sits on the node around it. */
export class Element {
  constructor(
    readonly type: "node" | "scene" | (new () => Component),
    readonly props: Readonly<Record<string, unknown>>,
    readonly children: readonly Element[],
  ) {}
}
