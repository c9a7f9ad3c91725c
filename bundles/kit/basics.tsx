/** What all other parts of the kit are made with: a picture on a node, a text on a node, pictures made to measure. */
import {
  type Children,
  type Element,
  type Handler,
  Label,
  type NodeProps,
  type Picture,
  picture,
  type Recipe,
  type Settable,
  Sprite,
} from "#engine";
import { type TextName, texts } from "./theme";

/** A kit function is a node: it takes the node's own props, and what you put inside (nodes, components) goes on it. */
export type Piece<Own = object> = Omit<NodeProps, keyof Own> & Own & { children?: Children };

/** What a press does: the props that all buttons share; see `Button`. */
export interface Pressed {
  onClick?: Handler;
  /** Handed to `onClick`, so that many buttons can share a method. */
  data?: string;
}

/** A picture in the box of its node. What you leave out of its size is as the picture was drawn. */
export const Image = ({
  picture,
  grey = false,
  width = picture.width,
  height = picture.height,
  children,
  ...node
}: Piece<{ picture: Picture; grey?: boolean }>) => (
  <node width={width} height={height} {...node}>
    <Sprite picture={picture} grey={grey} />
    {children}
  </node>
);

/** More than any screen, in design units, also than a long phone held upright: for grounds that must leave no edge free. */
export const FAR = 3400;

const white = picture({ width: 4, height: 4, draw: (pen) => pen.box(-2, -2, 8, 8, { fill: 0xffffff }) });

/** A plain area; its colour is the node's. */
export const Fill = (props: Piece) => <Image picture={white} {...props} />;

/** The dark veil between a dialog and what lies behind it; covers every screen. */
export const Veil = ({ opacity = 115, ...props }: Piece) => (
  <Fill width={FAR} height={FAR} color={0x000000} opacity={opacity} {...props} />
);

type TextProps = Omit<NodeProps, keyof Settable<Label>> &
  Settable<Label> & { look?: TextName; children?: Children };

const NODE_PROPS: ReadonlySet<string> = new Set<keyof NodeProps>([
  "name",
  "x",
  "y",
  "width",
  "height",
  "anchorX",
  "anchorY",
  "scale",
  "scaleX",
  "scaleY",
  "angle",
  "skewX",
  "skewY",
  "opacity",
  "zIndex",
  "active",
]);

const ANCHOR = { left: 0, center: 0.5, right: 1 } as const;

/**
 * A text in one of the hands of the theme; the props of `Label` go beside those of the node. `align` says which
 * point of the text `x` is: its beginning, its middle or its end.
 */
export const Text = ({ look = "body", children, ...props }: TextProps): Element => {
  const node = Object.entries(props).filter(([name]) => NODE_PROPS.has(name));
  const label = Object.entries(props).filter(([name]) => !NODE_PROPS.has(name));
  return (
    <node anchorX={ANCHOR[props.align ?? "center"]} {...Object.fromEntries(node)}>
      <Label {...texts[look]} {...Object.fromEntries(label)} />
      {children}
    </node>
  );
};

/**
 * Pictures whose shape follows a measure (round ends, light from above) are drawn once for each measure in use; the
 * other direction is stretched.
 */
export function toMeasure<Measures extends readonly (string | number)[]>(
  recipe: (...measures: Measures) => Recipe,
): (...measures: Measures) => Picture {
  const made = new Map<string, Picture>();
  return (...measures) => {
    const key = measures.join(" ");
    let known = made.get(key);
    if (!known) made.set(key, (known = picture(recipe(...measures))));
    known.path ||= `kit/${key}`;
    return known;
  };
}
