import { toMeasure } from "#bundles/kit/basics";
import { moods, SOFT_MARGIN, shadows } from "#bundles/kit/theme";
import { atlas, type Color, picture, type Recipe } from "#engine";

/** Of incense, and what a gorilla stirs up. */
export const smoke = picture({
  width: 64,
  height: 64,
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
    draw: (pen) => {
      pen.at({ x: size / 2, y: size / 2, scale: size / 130 }, () => {
        pen.circle(0, 0, 36, { fill: color });
        for (let i = 0; i < 9; i++)
          pen.at({ angle: i * 40 }, () => {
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
