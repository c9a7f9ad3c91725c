/**
 * What the compiler calls for the tags in `.tsx` files: prefabs and scenes are trees of nodes with components.
 * See `prefab/element.ts` for the pieces and `prefab/instantiate.ts` for how they come to life.
 */
import { Component } from "./core/component";
import { type Children, Element, type NodeProps, type Settable } from "./prefab/element";

type Props = { children?: Children } & Record<string, unknown>;
type Piece = (props: Props) => Children;

export function jsx(type: Element["type"] | Piece, { children, ...props }: Props): Element | Children {
  if (typeof type === "function" && !(type.prototype instanceof Component)) {
    return (type as Piece)({ children, ...props });
  }
  return new Element(type as Element["type"], props, flat(children));
}

export { jsx as jsxDEV, jsx as jsxs };

/** `<>...</>`: several pieces where one is expected. */
export const Fragment = ({ children }: { children?: Children }): Children => children;

const flat = (children: Children): readonly Element[] =>
  Array.isArray(children) ? children.flatMap(flat) : children instanceof Element ? [children] : [];

type Pieces = Children;
type PieceOfPrefab = Element;

export declare namespace JSX {
  type Element = PieceOfPrefab;
  // biome-ignore lint/suspicious/noExplicitAny: any function that gives pieces may be a tag
  type ElementType = "node" | "scene" | (new () => Component) | ((props: any) => Pieces);
  interface ElementClass extends Component {}
  interface ElementChildrenAttribute {
    children: unknown;
  }
  interface IntrinsicElements {
    node: NodeProps & { children?: Pieces };
    scene: { name: string; width: number; height: number; children?: Pieces };
  }
  /** A component's props are its fields; a function's props are its own. */
  type LibraryManagedAttributes<C, P> = C extends (new () => infer T extends Component) ? Settable<T> : P;
}
