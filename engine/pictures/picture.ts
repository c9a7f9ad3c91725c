import type { Size } from "../core/geometry";
import type { Pen } from "./pen";

/** How far something reaches in from each edge, in design units. */
export interface Insets {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** How a picture is drawn, and its size in design units. */
export interface Recipe extends Size {
  /** Draws into the box from (0, 0) to (width, height), y down, as Canvas 2D does. */
  draw: (pen: Pen) => void;
  /** Space around the box for what reaches beyond it, such as a shadow. It does not count for the size. */
  margin?: number;
  /** Makes the picture stretchable: what lies within them keeps its size, the middle fills the rest. */
  insets?: number | Partial<Insets>;
}

/**
 * A picture by its recipe. It is drawn when it is first seen, at the resolution of the screen, and kept on a
 * texture with others: sharp on every device, and no file to load.
 */
export class Picture {
  /** Where the picture lies, for messages and for files that replace it. */
  path = "";
  /** Pictures of one family are drawn together: who sees one card soon sees the others. */
  family: readonly Picture[] = [this];
  /** The address of a picture file that stands in for the recipe. */
  file: string | null = null;
  readonly width: number;
  readonly height: number;
  readonly margin: number;
  readonly insets: Insets | null;

  constructor(readonly recipe: Recipe) {
    const { width, height, margin = 0, insets } = recipe;
    this.width = width;
    this.height = height;
    this.margin = margin;
    this.insets = insets === undefined ? null : allInsets(insets);
  }
}

/** One number for all sides, or some of them with 0 for the others. */
export const allInsets = (insets: number | Partial<Insets>): Insets => {
  if (typeof insets === "object") return { left: 0, right: 0, top: 0, bottom: 0, ...insets };
  return { left: insets, right: insets, top: insets, bottom: insets };
};

/** A picture by its recipe: what a file in a bundle exports, or a prefab uses directly. */
export const picture = (recipe: Recipe): Picture => new Picture(recipe);

/** Pictures by name. */
export type Atlas<Name extends string = string> = Readonly<Record<Name, Picture>>;

/** Pictures that belong together, by name: a pack of cards, the parts of a dialog. */
export function atlas<Name extends string>(recipes: Readonly<Record<Name, Recipe | Picture>>): Atlas<Name> {
  const pictures = Object.entries<Recipe | Picture>(recipes).map(([name, recipe]) => {
    const made = recipe instanceof Picture ? recipe : new Picture(recipe);
    made.path ||= name;
    return [name, made] as const;
  });
  const family = pictures.map(([, made]) => made);
  for (const made of family) made.family = family;
  return Object.fromEntries(pictures) as unknown as Atlas<Name>;
}
