/** A suit without its card, and the seal that trumps carry. */
import clubs from "icon:game-icons/clubs";
import diamonds from "icon:game-icons/diamonds";
import hearts from "icon:game-icons/hearts";
import spades from "icon:game-icons/spades";
import { atlas, fonts, type Recipe } from "#engine";
import { Image, type Piece } from "../basics";
import { gold, ink, type Mood, moods, SOFT_MARGIN, shadows } from "../theme";

const SUITS = [
  { svg: diamonds, color: ink.red },
  { svg: clubs, color: ink.black },
  { svg: hearts, color: ink.red },
  { svg: spades, color: ink.black },
] as const;

const SIZE = 54;

const sign = ({ svg, color }: (typeof SUITS)[number]): Recipe => ({
  width: SIZE,
  height: SIZE,
  margin: SOFT_MARGIN,
  draw: (pen) => {
    pen.shadow(shadows.soft, () =>
      pen.circle(SIZE / 2, SIZE / 2, SIZE / 2, { fill: 0xfffdf7, edge: gold, edgeWidth: 3 }),
    );
    pen.svg(svg, 12, 12, SIZE - 24, SIZE - 24, color);
  },
});

const seal = ({ fill }: Mood, word = "主"): Recipe => ({
  width: 34,
  height: 34,
  draw: (pen) => {
    pen.circle(17, 17, 17, { fill, edge: 0xffe9b0, edgeWidth: 1.5 });
    pen.text(word, 17, 17, { font: fonts.title, size: 23, fill: ink.light });
  },
});

const pictures = atlas({
  diamonds: sign(SUITS[0]),
  clubs: sign(SUITS[1]),
  hearts: sign(SUITS[2]),
  spades: sign(SUITS[3]),
  trump: seal(moods.red),
  own: seal(moods.amber),
  points: seal(moods.jade, "分"),
});

/** What trumps carry: red, and golden the trump suit's own among those that are always trumps. */
export const trumpSeals = { trump: pictures.trump, own: pictures.own };

/** What cards carry that count points, where that matters. */
export const pointsSeal = pictures.points;

const NAMES = ["diamonds", "clubs", "hearts", "spades"] as const;

/** A suit on a white disc: 0 diamonds, 1 clubs, 2 hearts, 3 spades. */
export const SuitSign = ({ suit, width = SIZE, ...props }: Piece<{ suit: number }>) => (
  <Image picture={pictures[NAMES[suit]!]} width={width} height={width} {...props} />
);
