/** What players do for their luck: clean hands, a gold ingot, incense, lots from a cup. */
import bubbles from "icon:fluent-emoji-flat/bubbles";
import hands from "icon:fluent-emoji-flat/palms-up-together";
import type { Pen, Recipe } from "#engine";
import { gold, moods } from "./theme";

const EDGE = 0x8c4a12;

/** In a box of 96 units. */
const drawings = {
  xishou: (pen: Pen) => {
    pen.svg(hands, 6, 20, 76, 76);
    pen.svg(bubbles, 42, 0, 50, 50);
  },
  caishen: (pen: Pen) => {
    pen.path("M24 54Q26 24 48 24Q70 24 72 54Z", {
      height: 54,
      fill: [0xfff4c9, 0xf0b94e],
      edge: EDGE,
      edgeWidth: 3,
    });
    // Drawn after the mound: the upper edge dips from y 26 at the tips to 54 in the middle, and so
    // covers the mound's lower corners.
    pen.path("M3 26Q8 76 32 83H64Q88 76 93 26Q80 54 48 54Q16 54 3 26Z", {
      height: 90,
      fill: [0xffe28a, 0xf0b43c, 0xd08a24],
      edge: EDGE,
      edgeWidth: 3,
    });
  },
  shaoxiang: (pen: Pen) => {
    // The sticks share a foot at (48, 62) and end at x 36, 48 and 60. The rim, at y 54 to 64, is
    // drawn later and hides that foot.
    for (const lean of [-12, 0, 12]) {
      pen.path(`M48 62L${48 + lean} 14`, { edge: 0xb5603a, edgeWidth: 4 });
      pen.circle(48 + lean, 13, 5, { fill: 0xffb347, edge: 0xd8382a, edgeWidth: 2 });
    }
    pen.path("M20 60H76Q74 84 62 90H34Q22 84 20 60Z", {
      height: 92,
      fill: gold,
      edge: EDGE,
      edgeWidth: 3,
    });
    pen.box(15, 54, 66, 10, { radius: 5, fill: gold, edge: EDGE, edgeWidth: 2.5 });
  },
  chouqian: (pen: Pen) => {
    // Each lot turns about a point inside the cup. The cup comes last and covers the lots below y
    // 42, so that their red ends stay in sight.
    for (const angle of [-20, -10, 0, 10, 20])
      pen.at({ x: 48, y: 78, angle }, () => {
        pen.box(-4, -72, 8, 70, { radius: 2, fill: 0xf3d9a0, edge: EDGE, edgeWidth: 1.5 });
        pen.box(-4, -72, 8, 13, { radius: 2, fill: 0xd8382a });
      });
    pen.box(24, 42, 48, 50, { radius: 8, ...moods.red, edgeWidth: 3 });
    pen.box(26, 54, 44, 6, { fill: gold });
    pen.box(26, 78, 44, 6, { fill: gold });
  },
};

export type CharmName = keyof typeof drawings;

export const charm = (name: CharmName, size = 96): Recipe => ({
  width: size,
  height: size,
  // The drawings keep to their 96 units: a size of 48 scales by 0.5, and what lies at 96 comes to
  // 48.
  draw: (pen) => pen.at({ scale: size / 96 }, () => drawings[name](pen)),
});
