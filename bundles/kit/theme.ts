/**
 * The colours and letters of the game, once: dusk on a southern river; paper, jade, lacquer red, warm gold. Flat
 * shapes with one soft light from above. Pictures and prefabs take their values from here.
 */
import { type Color, type FontName, rgb, type Stop } from "#engine";

/** What texts are written in. */
export const ink = {
  /** On paper: what is read, what stands back, what is chosen. */
  paper: 0x5b3d22,
  quiet: 0x7d6039,
  chosen: 0xc23a22,
  /** Names of settings and fields, in the title hand. */
  field: 0x8a6235,
  /** On dark grounds and on pictures. */
  light: 0xfff6df,
  lightQuiet: 0xb9d8c8,
  number: 0xffe9b0,
  score: 0xffd978,
  /** Characters of cards and tiles. */
  black: 0x1d1d1b,
  red: 0xc5281c,
} as const satisfies Record<string, Color>;

/** The dark bars, chips and discs over the tables. */
export const night = {
  fill: ["rgba(22, 66, 58, .92)", "rgba(11, 42, 37, .92)"],
  edge: 0xd8b36a,
} as const;

/** Panels of paper, from above to below. */
export const paper = {
  fill: [0xfffaf0, 0xf3e6c8],
  edge: 0x8c5a24,
  line: 0xd8b36a,
  fretwork: 0xc08f43,
  /** A sunk part of a panel: the column of tabs, every other row. */
  shade: 0xe9d6ab,
  /** Fields and marks to write on. */
  field: 0xfffdf7,
  fieldEdge: 0xc9a45f,
  markEdge: 0xb58a4a,
  dots: 0xdcc79a,
} as const;

/** The paper of a panel at a share of its height, from above. */
export function paperAt(share: number): Color {
  const [above, below] = paper.fill;
  const part = (shift: number) => {
    const [from, to] = [(above >> shift) & 255, (below >> shift) & 255];
    return Math.round(from + (to - from) * share);
  };
  return rgb(part(16), part(8), part(0));
}

export const gold = [0xffe9b0, 0xe9b95c, 0xb97f2d] as const satisfies readonly Stop[];

/** The look of something to press: `outline` goes around the light letters on it. */
export interface Mood {
  fill: readonly [Color, Color];
  edge: Color;
  outline: Color;
}

/** Amber begins something (create, hint), red is the strong action (play, confirm), jade the calm one (pass, cancel). */
export const moods = {
  amber: { fill: [0xffcf5e, 0xe58a1c], edge: 0x9c5607, outline: 0x8a4a05 },
  red: { fill: [0xf4774a, 0xc5301f], edge: 0x8e1f13, outline: 0x7a1a10 },
  jade: { fill: [0x4fbf98, 0x1c7a5d], edge: 0x0f5340, outline: 0x0c4434 },
} as const satisfies Record<string, Mood>;
export type MoodName = keyof typeof moods;

/** Light from above on things that can be pressed. */
export const shine = ["rgba(255, 255, 255, .55)", "rgba(255, 255, 255, 0)"] as const;

/** Shadows: `drop` under what floats (panels, buttons, calls), `soft` under what lies on the table. */
export const shadows = {
  drop: { blur: 5, y: 5, color: "rgba(4, 20, 15, .45)" },
  soft: { blur: 2, y: 2, color: "rgba(4, 20, 15, .5)" },
} as const;

/** Space that a picture with such a shadow needs around it. */
export const DROP_MARGIN = 18;
export const SOFT_MARGIN = 8;

/**
 * One hand for each kind of text; {@link Text} takes them by name. A phone shows half of what is designed: 22 units are
 * the least that can be read there.
 */
export const texts = {
  /** What is read on paper. */
  body: { font: "text", fontSize: 23, color: ink.paper },
  /** Remarks on paper. */
  note: { font: "text", fontSize: 22, color: ink.quiet },
  /** What a row or field is called, on paper. */
  field: { font: "title", fontSize: 25, color: ink.field },
  /** Headings on paper. */
  heading: { font: "title", fontSize: 30, color: ink.paper },
  /** What is read on dark grounds. */
  light: { font: "text", fontSize: 23, color: ink.light },
  lightQuiet: { font: "text", fontSize: 22, color: ink.lightQuiet },
  /** Numbers on dark grounds: gold, diamonds, room numbers. */
  number: { font: "text", fontSize: 24, color: ink.number },
  /** Names below icons. */
  caption: { font: "title", fontSize: 22, color: ink.light, outline: 0x0b2a25, outlineWidth: 2 },
  /** Words that burst over the table: 碰, 胡, 不要. */
  call: { font: "brush", fontSize: 46, color: ink.light, outline: 0x0b3f34, outlineWidth: 3 },
  /** The great ones among them, in gold: 胡, 炸弹. */
  shout: {
    font: "brush",
    fontSize: 92,
    color: 0xfff0b8,
    shade: 0xe8962a,
    outline: 0x8a1c10,
    outlineWidth: 6,
  },
} as const satisfies Record<string, TextLook>;
export type TextName = keyof typeof texts;

export interface TextLook {
  font: FontName;
  fontSize: number;
  color: Color;
  shade?: Color | null;
  bold?: boolean;
  outline?: Color | null;
  outlineWidth?: number;
}

/** Words and numbers on paper that take sides. */
export const sides = {
  /** Points that somebody wins or loses. */
  won: 0xc42c1c,
  lost: 0x1c7a5d,
  /** What somebody said to a question. */
  yes: 0x1c7a5d,
  no: 0xc42c1c,
  open: 0xb0690f,
} as const satisfies Record<string, Color>;
