/** The clocks that a player can put on the table: a dial each, with something that peeps over its rim. */
import cake from "icon:fluent-emoji-flat/birthday-cake";
import butterfly from "icon:fluent-emoji-flat/butterfly";
import cat from "icon:fluent-emoji-flat/cat-face";
import cherry from "icon:fluent-emoji-flat/cherry-blossom";
import crown from "icon:fluent-emoji-flat/crown";
import dog from "icon:fluent-emoji-flat/dog-face";
import dragon from "icon:fluent-emoji-flat/dragon-face";
import clover from "icon:fluent-emoji-flat/four-leaf-clover";
import fox from "icon:fluent-emoji-flat/fox";
import frog from "icon:fluent-emoji-flat/frog";
import star from "icon:fluent-emoji-flat/glowing-star";
import grapes from "icon:fluent-emoji-flat/grapes";
import hibiscus from "icon:fluent-emoji-flat/hibiscus";
import ice from "icon:fluent-emoji-flat/ice-cream";
import lemon from "icon:fluent-emoji-flat/lemon";
import lotus from "icon:fluent-emoji-flat/lotus";
import maple from "icon:fluent-emoji-flat/maple-leaf";
import panda from "icon:fluent-emoji-flat/panda";
import peach from "icon:fluent-emoji-flat/peach";
import penguin from "icon:fluent-emoji-flat/penguin";
import rabbit from "icon:fluent-emoji-flat/rabbit-face";
import rocket from "icon:fluent-emoji-flat/rocket";
import snow from "icon:fluent-emoji-flat/snowflake";
import strawberry from "icon:fluent-emoji-flat/strawberry";
import sunflower from "icon:fluent-emoji-flat/sunflower";
import tiger from "icon:fluent-emoji-flat/tiger-face";
import melon from "icon:fluent-emoji-flat/watermelon";
import { gold, SOFT_MARGIN, shadows } from "#bundles/kit/theme";
import { CLOCK_FACES, type ClockFace } from "#client/hall/goods/clock-faces";
import { atlas, type Recipe } from "#engine";

const SIZE = 100;
/**
 * The dial's radius. Around a centre at 50 it leaves 14 on each side, which the offsets of the
 * face and the friend use up.
 */
const DIAL = 36;
const WHITE = 0xffffff;
const NIGHT = 0x16423a;

/** From the second clock on; the first is plain. */
const FRIENDS = [
  maple,
  strawberry,
  butterfly,
  penguin,
  clover,
  rocket,
  melon,
  snow,
  hibiscus,
  frog,
  peach,
  grapes,
  cherry,
  tiger,
  sunflower,
  star,
  fox,
  rabbit,
  crown,
  lemon,
  panda,
  lotus,
  cat,
  dragon,
  dog,
  ice,
  cake,
];

/**
 * The dial follows the number, not the middle of the picture, so that whatever offset a face has,
 * its digits stand in the centre of the dial.
 */
const clock = ({ labelColor, clockPosX, clockPosY }: ClockFace, friend: string | undefined): Recipe => ({
  width: SIZE,
  height: SIZE,
  margin: SOFT_MARGIN,
  draw: (pen) => {
    // The offsets count from the picture's middle with y upwards, while the pen counts from the
    // top left corner with y downwards; hence the minus. A `clockPosY` of -6 puts the centre at 50
    // + 6 = 56.
    const [x, y] = [SIZE / 2 + clockPosX, SIZE / 2 - clockPosY];
    // Only pure white digits get the night-coloured dial; any other colour gets the cream one.
    const dark = labelColor === WHITE;
    pen.shadow(shadows.soft, () =>
      pen.circle(x, y, DIAL, { fill: dark ? NIGHT : 0xfffaf0, edge: gold, edgeWidth: 4 }),
    );
    // On a dark dial this inner ring is gold, on a light one it has the colour of the digits.
    pen.circle(x, y, DIAL - 5, { edge: dark ? gold[1] : labelColor, edgeWidth: 2.5 });
    // Painted last to lie over the rim: it starts 8 above the dial's top and to the right of its
    // middle.
    if (friend) pen.svg(friend, x + 9, y - DIAL - 8, 36, 36);
  },
});

/**
 * Index 0 looks up `FRIENDS[-1]`, which is undefined, so the first clock stays plain. A face
 * beyond the end of the list would be plain as well.
 */
export default atlas(
  Object.fromEntries(CLOCK_FACES.map((face, n) => [`clock_${n}`, clock(face, FRIENDS[n - 1])])),
);
