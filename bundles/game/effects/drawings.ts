/*
 * Draws the still pictures from which the effects are made: smoke, blots of food, backs for
 * shuffling, and the bomb with its blast and sparks. Motion is left to the clips that use them.
 * Most shapes are drawn around an origin that pen.at moves to the middle, and the jagged ones
 * share one function that returns a path.
 */
import { toMeasure } from "#bundles/kit/basics";
import { gold, ink, moods, SOFT_MARGIN, shadows } from "#bundles/kit/theme";
import { atlas, type Color, picture, type Recipe } from "#engine";

/** Of incense, and what a gorilla stirs up. */
export const smoke = picture({
  width: 64,
  height: 64,
  // Fades to nothing at the rim, so that the square of the picture does not show.
  draw: (pen) =>
    pen.glow(32, 32, 32, 32, [
      [0, "rgba(255, 250, 240, .75)"],
      [0.5, "rgba(255, 250, 240, .35)"],
      [1, "rgba(255, 250, 240, 0)"],
    ]),
});

/** What is left of food that hits somebody: a blot with arms, as large as asked for. */
export const splash = toMeasure(
  (color: Color, size: number): Recipe => ({
    width: size,
    height: size,
    // The numbers are meant for a size of 130 and scaled from there: a piece of size 26 is the
    // same blot at 0.2.
    draw: (pen) => {
      pen.at({ x: size / 2, y: size / 2, scale: size / 130 }, () => {
        pen.circle(0, 0, 36, { fill: color });
        for (let i = 0; i < 9; i++)
          pen.at({ angle: i * 40 }, () => {
            // Gives 40, 58, 52 and 46 in turn. The arms look uneven, yet the blot is the same
            // whenever it is drawn.
            const reach = 40 + ((i * 7) % 4) * 6;
            pen.box(0, -7, reach, 14, { radius: 7, fill: color });
            pen.circle(reach, 0, 7 + (i % 3) * 2, { fill: color });
          });
      });
    },
  }),
);

const back = (width: number, height: number, fill: readonly [Color, Color]): Recipe => ({
  width,
  height,
  margin: SOFT_MARGIN,
  // The line inside keeps 10 from each edge, so on a tile of 68 by 92 it runs around 48 by 72.
  draw: (pen) => {
    pen.shadow(shadows.soft, () =>
      pen.box(0, 0, width, height, { radius: 9, fill, edge: 0xfff6df, edgeWidth: 4 }),
    );
    pen.box(10, 10, width - 20, height - 20, { radius: 5, edge: 0xffe2a0, edgeWidth: 1.5 });
  },
});

/** Backs of cards and tiles, for shuffling. */
export const backs = atlas({
  tile: back(68, 92, moods.jade.fill),
  poker: back(96, 134, moods.red.fill),
  zipai: back(58, 150, moods.red.fill),
});

/** A star around the origin, whose rays are not all equally long. */
const star = (rays: number, inner: number, outer: readonly number[]): string => {
  // Even points are the tips and odd ones the notches between them. The quarter turn taken off
  // puts the first tip straight above the origin. The lengths repeat when there are more rays than
  // lengths: six rays with [12, 9] alternate between the two.
  const points = Array.from({ length: 2 * rays }, (_, i) => {
    const reach = i % 2 ? inner : outer[(i / 2) % outer.length]!;
    const way = (Math.PI * i) / rays - Math.PI / 2;
    return `${(reach * Math.cos(way)).toFixed(1)} ${(reach * Math.sin(way)).toFixed(1)}`;
  });
  return `M${points.join("L")}Z`;
};

const SOOT = [0x5a463c, 0x1d1512] as const;

/** The bomb, what it becomes, and what flies from there. */
export const bomb = atlas({
  ball: {
    width: 92,
    height: 92,
    // The order matters: the fuse begins 30 from the middle of a ball with radius 34, so the ball
    // covers its end. The band reaches 32.5 to either side, just inside the round edge at that
    // height.
    draw: (pen) => {
      pen.path("M61 30C68 20 72 12 80 15", { edge: 0x8c4a12, edgeWidth: 5 });
      pen.at({ x: 80, y: 14 }, () =>
        pen.path(star(6, 5, [12, 9]), { fill: gold[0], edge: ink.red, edgeWidth: 2 }),
      );
      pen.circle(43, 54, 34, { fill: SOOT, edge: gold[1], edgeWidth: 3 });
      pen.path("M10.5 47Q43 66 75.5 47V61Q43 80 10.5 61Z", {
        height: 80,
        fill: moods.red.fill,
        edge: gold[1],
        edgeWidth: 2,
      });
      pen.at({ x: 60, y: 31, angle: 40 }, () =>
        pen.box(-12, -6, 24, 12, { radius: 4, fill: gold, edge: 0x8c4a12, edgeWidth: 2 }),
      );
      pen.at({ x: 30, y: 37, angle: -35 }, () =>
        pen.box(-9, -3, 18, 6, { radius: 3, fill: "rgba(255, 246, 223, .55)" }),
      );
    },
  },
  blast: {
    width: 180,
    height: 180,
    // From the largest star to the smallest, as each covers the middle of the one before. The red
    // tips are 7 shorter than the dark ones throughout, which leaves a dark rim around them.
    draw: (pen) =>
      pen.at({ x: 90, y: 90 }, () => {
        pen.path(star(14, 44, [89, 64, 80, 58, 86, 66, 76]), { fill: SOOT[1] });
        pen.path(star(14, 40, [82, 57, 73, 51, 79, 59, 69]), {
          fill: ink.red,
          edge: gold[1],
          edgeWidth: 2.5,
        });
        pen.path(star(14, 26, [66, 38, 54, 34, 62, 40, 50]), { fill: gold[1] });
        pen.path(star(7, 14, [28, 22]), { fill: gold[0] });
      }),
  },
  spark: {
    width: 34,
    height: 34,
    draw: (pen) =>
      pen.at({ x: 17, y: 17 }, () =>
        pen.path(star(4, 5, [16, 11]), { fill: gold[0], edge: ink.red, edgeWidth: 2 }),
      ),
  },
});
