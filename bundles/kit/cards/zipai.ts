/** The long cards of the zipai games: a number, written small or big, and once more at the other end. */
import {
  type Atlas,
  atlas,
  type Color,
  type FontName,
  fonts,
  type Pen,
  type Picture,
  type Recipe,
} from "#engine";
import { ink, SOFT_MARGIN, shadows } from "../theme";
import { cardName } from "./names";

const SMALL = [..."一二三四五六七八九十"];
const BIG = [..."壹贰叁肆伍陆柒捌玖拾"];
const RED = new Set([..."二七十贰柒拾"]);

/** The card in a player's columns, which shows one character, and the whole card. */
const SHAPES = {
  s: { width: 106, height: 120, middles: [50] },
  "": { width: 97, height: 287, middles: [54, 233] },
} as const;

/** The designs that players choose among. All keep the red and the black numbers. */
const DESIGNS: readonly { font: FontName; paper: Color; edge: Color; back: Color }[] = [
  { font: "brush", paper: 0xffffff, edge: 0xb9b09c, back: 0x1c7a5d },
  { font: "title", paper: 0xfffbf0, edge: 0xb99f6a, back: 0xb63a24 },
  { font: "brush", paper: 0xf7e6bd, edge: 0xa9803f, back: 0x8c5a24 },
  { font: "brush", paper: 0xfffbf0, edge: 0xb99f6a, back: 0xb63a24 },
  { font: "text", paper: 0xf4fbf4, edge: 0x8fb09f, back: 0x2567a8 },
];

/** Sizes of the characters: large print fills the card. */
const PRINTS = { B: 94, S: 82 } as const;

/** The cards in one of five designs (0 to 4; 3 is the usual one) and in large ("B") or small ("S") print. */
export function zipaiCards(design: number, print: keyof typeof PRINTS): Atlas {
  const { font, paper, edge, back } = DESIGNS[design]!;
  const size = PRINTS[print] * (font === "brush" ? 1 : 0.82);
  const recipes: Record<string, Recipe> = {};
  for (const [prefix, { width, height, middles }] of Object.entries(SHAPES)) {
    const card = (fill: Color, draw: (pen: Pen) => void): Recipe => ({
      width,
      height,
      margin: SOFT_MARGIN,
      draw: (pen) => {
        pen.shadow(shadows.soft, () =>
          pen.box(0, 0, width, height, { radius: 10, fill, edge, edgeWidth: 2.5 }),
        );
        draw(pen);
      },
    });
    for (const [offset, characters] of [
      [1, SMALL],
      [17, BIG],
    ] as const) {
      for (const [i, character] of characters.entries()) {
        recipes[prefix + cardName(offset + i)] = card(paper, (pen) => {
          const fill = RED.has(character) ? ink.red : ink.black;
          for (const y of middles)
            pen.text(character, width / 2, y, { font: fonts[font], size, fill, bold: font === "text" });
        });
      }
    }
    recipes[`${prefix}0xFF`] = card(back, (pen) => {
      pen.box(5, 5, width - 10, height - 10, { radius: 7, edge: 0xffe2a0, edgeWidth: 1.5 });
      pen.path("M0-24 18 0 0 24-18 0ZM0-12 9 0 0 12-9 0Z", { x: width / 2, y: height / 2, edge: 0xffe2a0 });
    });
  }
  return atlas(recipes);
}

/** A pile of so many backs, seen from the side. */
const pile = (backs: number): Recipe => ({
  width: 142 + 2 * (backs - 1),
  height: 46 + 4 * (backs - 1),
  margin: SOFT_MARGIN,
  draw: (pen) => {
    for (let i = 0; i < backs; i++)
      pen.box(2 * i, 4 * (backs - 1 - i), 142, 45, {
        radius: 8,
        fill: 0xb63a24,
        edge: 0xfff6df,
        edgeWidth: 2.5,
      });
  },
});
const PILES = [1, 2, 3, 4, 5, 6, 7, 8];
const piles = atlas(Object.fromEntries(PILES.map((backs) => [backs, pile(backs)])));
/** A back stands for so many cards. */
const A_BACK = 5;

/** The stock of cards that nobody has drawn yet: the fewer they are, the lower it is. */
export const zipaiStock = (left: number): Picture =>
  piles[Math.min(PILES.length, Math.max(1, Math.ceil(left / A_BACK)))]!;
