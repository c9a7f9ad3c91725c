/** The frames that a player can put around their picture: a ring of metal, and what is tied to it. */
import blossom from "icon:fluent-emoji-flat/blossom";
import cherry from "icon:fluent-emoji-flat/cherry-blossom";
import crown from "icon:fluent-emoji-flat/crown";
import dragon from "icon:fluent-emoji-flat/dragon-face";
import fire from "icon:fluent-emoji-flat/fire";
import clover from "icon:fluent-emoji-flat/four-leaf-clover";
import gem from "icon:fluent-emoji-flat/gem-stone";
import star from "icon:fluent-emoji-flat/glowing-star";
import lotus from "icon:fluent-emoji-flat/lotus";
import maple from "icon:fluent-emoji-flat/maple-leaf";
import lantern from "icon:fluent-emoji-flat/red-paper-lantern";
import snow from "icon:fluent-emoji-flat/snowflake";
import { ring } from "#bundles/kit/players";
import { gold } from "#bundles/kit/theme";
import { atlas, type Recipe, type Stop } from "#engine";

const SIZE = 120;
/**
 * Each metal runs from light to dark, and `frame` counts on at least three stops: the first for
 * the thin bright circle, the second to fill the pieces of the rim, the third for their edges.
 */
const SILVER = [0xffffff, 0xc9d3dc, 0x7f8d9a];
const JADE = [0xd7ffe9, 0x4fbf98, 0x1c7a5d];
const LACQUER = [0xffd0b0, 0xe2553a, 0x8e1f13];
const LILAC = [0xf1e6ff, 0xa98be0, 0x6a4a9c];
const ROSE = [0xffeef3, 0xf29bb8, 0xb54f78];
const AMBER = [0xffe6b0, 0xee8f2e, 0xa04a0c];

/** What stands around a ring, each piece on its outer edge and pointing away from it. */
const RIMS = {
  leaves: ["M0 3C-15 -2 -12 -12 -7 -14Q0 -8 0 3ZM0 3C15 -2 12 -12 7 -14Q0 -8 0 3Z", 12],
  lamps: ["M-5 2H5V-1Q9 -6 5 -11H-5Q-9 -6 -5 -1Z", 16],
  ice: ["M-6 3L0 -16L6 3ZM-9 -3L0 -8L9 -3L0 -5Z", 12],
  petals: ["M-15 5Q-15 -8 0 -15Q15 -8 15 5Z", 12],
  points: ["M-10 4L-7 -9L0 -15L7 -9L10 4Z", 14],
  flames: ["M-10 5Q-14 -6 -2 -16Q-1 -9 4 -11Q13 -4 10 5Z", 13],
  buds: ["M0 4A8 8 0 1 1 0.1 4Z", 18],
  stones: ["M0 5L-9 -4L-5 -11H5L9 -4Z", 16],
  blossoms: ["M-13 5C-20 -6 -8 -15 0 -7C8 -15 20 -6 13 5Z", 10],
  rays: ["M-7 4L0 -16L7 4Z", 20],
  maple: ["M-9 5L-14 -5L-6 -5L0 -16L6 -5L14 -5L9 5Z", 11],
  scales: ["M-14 5Q-10 -12 8 -14Q5 -5 14 5Z", 14],
} as const;

/**
 * A jewel and a rim are both optional; without them only the ring and its bright circle are drawn.
 * The shapes reach up to 16 above their origin, so 73 from the centre, while the picture ends at
 * 60. The margin of 20 keeps them from being cut off.
 */
const frame = (metal: readonly Stop[], jewel?: string, rim?: keyof typeof RIMS): Recipe => {
  const plain = ring(SIZE, metal);
  const middle = SIZE / 2;
  return {
    ...plain,
    margin: 20,
    // The order matters: the ring covers the feet of the rim's pieces, and the jewel then covers a
    // part of the ring.
    draw: (pen) => {
      if (rim) {
        const [shape, count] = RIMS[rim];
        // The pen turns about the centre, and each shape is moved 57 up from there, so it points
        // outwards at every angle. The half step shifts the start: twelve pieces stand at 15, 45,
        // 75 degrees and so on, and with an even count the jewel at the bottom falls between two
        // of them.
        for (let i = 0; i < count; i++)
          pen.at({ x: middle, y: middle, angle: ((i + 0.5) * 360) / count }, () =>
            pen.path(shape, { y: 3 - middle, fill: metal[1]!, edge: metal[2]!, edgeWidth: 1.5 }),
          );
      }
      plain.draw(pen);
      pen.circle(middle, middle, middle - 2, { edge: metal[0]!, edgeWidth: 1.5 });
      // Centred, from y = 96 to 130, so it hangs 10 below the picture, within the margin.
      if (jewel) pen.svg(jewel, middle - 17, SIZE - 24, 34, 34);
    },
  };
};

/**
 * The place in this list becomes the name, and `head_0` is the bare golden ring. A new frame
 * belongs at the end, since anywhere else it renames those that follow.
 */
export default atlas(
  Object.fromEntries(
    [
      frame(gold),
      frame(JADE, clover, "leaves"),
      frame(LACQUER, lantern, "lamps"),
      frame(SILVER, snow, "ice"),
      frame(LILAC, lotus, "petals"),
      frame(gold, crown, "points"),
      frame(LACQUER, fire, "flames"),
      frame(JADE, blossom, "buds"),
      frame(SILVER, gem, "stones"),
      frame(ROSE, cherry, "blossoms"),
      frame(gold, star, "rays"),
      frame(AMBER, maple, "maple"),
      frame(JADE, dragon, "scales"),
    ].map((recipe, n) => [`head_${n}`, recipe]),
  ),
);
