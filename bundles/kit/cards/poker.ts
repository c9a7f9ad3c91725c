/** The poker pack. Rank and suit in the upper left corner are all that is seen of a covered card. */

import king from "icon:game-icons/chess-king";
import knight from "icon:game-icons/chess-knight";
import queen from "icon:game-icons/chess-queen";
import clubs from "icon:game-icons/clubs";
import diamonds from "icon:game-icons/diamonds";
import hearts from "icon:game-icons/hearts";
import jester from "icon:game-icons/jester-hat";
import spades from "icon:game-icons/spades";
import { type Atlas, atlas, type Color, fonts, type Pen, type Picture, picture, type Recipe } from "#engine";
import { SOFT_MARGIN, shadows } from "../theme";
import { cardName } from "./names";

/** The size of a card, for rows that lay cards out. */
export const CARD = { width: 114, height: 160 } as const;

const ink = { black: 0x1b1b1b, red: 0xcb2a1c } as const;
const SUITS = [
  { svg: diamonds, color: ink.red },
  { svg: clubs, color: ink.black },
  { svg: hearts, color: ink.red },
  { svg: spades, color: ink.black },
] as const;
const RANKS = ["A", "2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K"] as const;
const COURT: Readonly<Record<string, string>> = { J: knight, Q: queen, K: king };

const card = (draw: (pen: Pen) => void): Recipe => ({
  ...CARD,
  margin: SOFT_MARGIN,
  draw: (pen) => {
    pen.shadow(shadows.soft, () =>
      pen.box(0, 0, CARD.width, CARD.height, { radius: 10, fill: 0xfffdf7, edge: 0xc9b78e, edgeWidth: 1.5 }),
    );
    draw(pen);
  },
});

/** The rank of a card, around this point: all are equally high, so a 10 stands closer. */
function drawRank(pen: Pen, rank: string, x: number, y: number, fill: Color): void {
  const wide = rank.length > 1;
  pen.at({ x, y, scaleX: wide ? 0.78 : 1 }, () =>
    pen.text(rank, 0, 0, { font: fonts.text, size: 42, spacing: wide ? -3 : 0, fill }),
  );
}

const face = (rank: string, { svg, color }: (typeof SUITS)[number]): Recipe =>
  card((pen) => {
    drawRank(pen, rank, 23, 30, color);
    pen.svg(svg, 9, 52, 28, 28, color);
    const court = COURT[rank];
    if (court) pen.svg(court, 30, 67, 78, 78, color);
    else pen.svg(svg, 38, 77, 66, 66, color);
  });

/** A card of which only the upper edge is seen: rank and suit stand beside each other there. */
const edge = (rank: string, { svg, color }: (typeof SUITS)[number]): Recipe =>
  card((pen) => {
    drawRank(pen, rank, 25, 28, color);
    pen.svg(svg, 56, 13, 28, 28, color);
  });

const jokerEdge = (size: string, color: Color): Recipe =>
  card((pen) => {
    for (const [i, character] of [size, "王"].entries())
      pen.text(character, 25 + 40 * i, 28, { font: fonts.brush, size: 36, fill: color });
  });

const joker = (size: string, color: Color): Recipe =>
  card((pen) => {
    for (const [i, character] of [size, "王"].entries())
      pen.text(character, 23, 29 + 34 * i, { font: fonts.brush, size: 36, fill: color });
    pen.svg(jester, 28, 72, 78, 78, color);
  });

/** A card that carries a mark of the round in place of its own face. */
const marked = card((pen) =>
  pen.path("M57 44l11 24 26 3-19 18 5 26-23-13-23 13 5-26-19-18 26-3z", {
    height: 136,
    fill: [0xffcf5e, 0xe58a1c],
    edge: 0x9c5607,
  }),
);

const DIAMOND = "M0-12 9 0 0 12-9 0Z";

const back: Recipe = {
  ...CARD,
  margin: SOFT_MARGIN,
  draw: (pen) => {
    const { width, height } = CARD;
    pen.shadow(shadows.soft, () => pen.box(0, 0, width, height, { radius: 10, fill: 0xfff6df }));
    pen.box(5, 5, width - 10, height - 10, { radius: 7, fill: [0xc2432b, 0xa83220] });
    pen.inside(10, 10, width - 20, height - 20, 4, () => {
      for (let row = 0; row < 14; row++)
        for (let column = 0; column < 7; column++)
          pen.path(DIAMOND, {
            x: 3 + column * 18 + (row % 2) * 9,
            y: 2 + row * 12,
            edge: "rgba(255, 226, 160, .28)",
            edgeWidth: 1,
          });
    });
    pen.box(10, 10, width - 20, height - 20, { radius: 4, edge: "rgba(255, 226, 160, .7)", edgeWidth: 1.5 });
    pen.path(DIAMOND, { x: 57, y: 80, scale: 2.6, fill: 0xb63a24, edge: 0xffe2a0 });
    pen.path(DIAMOND, { x: 57, y: 80, scale: 1.3, fill: 0xffe2a0 });
  },
};

const suited = SUITS.flatMap((suit, i) =>
  RANKS.map((rank, j) => [cardName(16 * i + j + 1), picture(face(rank, suit))] as const),
);
const [small, big, hidden] = [joker("小", ink.black), joker("大", ink.red), back].map(picture);

const faces: Record<string, Picture> = {
  ...Object.fromEntries(suited),
  "0x4E": small!,
  "0x4F": big!,
  // The games with a pack of their own write the jokers so.
  "0x41": small!,
  "0x42": big!,
  "0x61": picture(marked),
  "0x00": hidden!,
};

/**
 * All cards by the names that the tables use: "0x3D" is the king of spades, "paimian" a card's back. The faces of
 * the hand begin with an "s"; they are the same, since a hand is covered as much as a play.
 */
export const pokerCards: Atlas = atlas({
  ...faces,
  ...Object.fromEntries(Object.entries(faces).map(([name, made]) => [`s${name}`, made])),
  paimian: hidden!,
});

/** Cards under others in a column, by the same names. */
const edges: Atlas = atlas({
  ...Object.fromEntries(
    SUITS.flatMap((suit, i) => RANKS.map((rank, j) => [cardName(16 * i + j + 1), edge(rank, suit)])),
  ),
  "0x4E": jokerEdge("小", ink.black),
  "0x4F": jokerEdge("大", ink.red),
  "0x41": jokerEdge("小", ink.black),
  "0x42": jokerEdge("大", ink.red),
});

/** A card's picture where another one covers all but its upper edge. */
export const pokerEdge = (code: number): Picture | null => edges[cardName(code)] ?? pokerFace(code);

/** A card's picture by its code. 0 and less lie face down; from 256 on, a mark of the round hides the face. */
export const pokerFace = (code: number): Picture | null =>
  pokerCards[code <= 0 ? "paimian" : cardName(code < 0x100 ? code : 0x60 + (code >> 8))] ?? null;
