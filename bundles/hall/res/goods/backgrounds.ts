/** Cloths and views as the shop shows them: a small piece of each in a golden frame. */
import { ownCloths } from "#bundles/hall/cloths";
import { lights } from "#bundles/hall/views";
import { type Cloth, jadeCloth } from "#bundles/kit/felt";
import type { Light } from "#bundles/kit/scenery";
import { gold, SOFT_MARGIN, shadows } from "#bundles/kit/theme";
import { weaveOf } from "#bundles/kit/weaves";
import { atlas, type Pen, type Recipe } from "#engine";

/**
 * The hills in `view` have the 150 written into their paths, so a new width must be carried over
 * there too.
 */
const [WIDTH, HEIGHT] = [150, 100];

const framed = (draw: (pen: Pen) => void): Recipe => ({
  width: WIDTH,
  height: HEIGHT,
  margin: SOFT_MARGIN,
  draw: (pen) => {
    pen.shadow(shadows.soft, () => pen.box(0, 0, WIDTH, HEIGHT, { radius: 12, fill: 0x0b2a25 }));
    pen.inside(0, 0, WIDTH, HEIGHT, 12, () => draw(pen));
    // The edge comes last, so that it covers the seam where the drawing is cut off at the round
    // corners.
    pen.box(0, 0, WIDTH, HEIGHT, { radius: 12, edge: gold, edgeWidth: 4 });
  },
});

const cloth = ({ colors: [middle, half, rim], weave }: Cloth): Recipe =>
  framed((pen) => {
    // The glow ends in `rim` as well, so it fades into this ground without a visible border.
    pen.box(0, 0, WIDTH, HEIGHT, { fill: rim });
    pen.glow(WIDTH / 2, HEIGHT / 2, 90, 66, [middle, [0.6, half], rim]);
    // Twice, so that it's seen on so small a piece.
    for (let i = 0; i < 2; i++) pen.at({ scale: 0.6 }, () => weaveOf(weave).recipe.draw(pen));
  });

const view = ({ sky: [zenith, sky, horizon, far, near], hills, stars = false }: Light): Recipe =>
  framed((pen) => {
    pen.box(0, 0, WIDTH, HEIGHT, { fill: [zenith, [0.36, sky], [0.59, horizon], [0.74, far], near] });
    // The remainder scatters the heights without chance, so the picture is the same each time:
    // star 2 stands at x = 44, y = 12 + 46 % 34 = 24.
    if (stars)
      for (let i = 0; i < 9; i++)
        pen.circle(12 + i * 16, 12 + ((i * 23) % 34), i % 3 ? 1.2 : 2, { fill: 0xfff3d0 });
    // Each hill is filled down to the bottom edge, so they must be painted from the back to the
    // front.
    const [back, middle, front] = hills;
    pen.path(`M0 62Q28 44 58 60T116 56 150 62V${HEIGHT}H0Z`, { fill: back });
    pen.path(`M0 74Q36 60 74 74T150 68V${HEIGHT}H0Z`, { fill: middle });
    pen.path(`M0 88Q50 76 92 88T150 84V${HEIGHT}H0Z`, { fill: front });
  });

/**
 * The jade cloth is `cloth_0`, so the players' own begin at `cloth_1`. Names follow the order of
 * the maps, and an entry put in between renames those after it.
 */
export default atlas(
  Object.fromEntries([
    ...[jadeCloth, ...ownCloths.values()].map((one, n) => [`cloth_${n}`, cloth(one)] as const),
    ...[...lights.values()].map((one, n) => [`view_${n}`, view(one)] as const),
  ]),
);
