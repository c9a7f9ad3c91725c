/** What many screens use. Each is drawn in a box of 96 units. */
import type { Pen } from "#engine";
import { gold } from "../theme";
import { BROWN, DARK, jade, metal, red, SHINING, sheet, star } from "./materials";

export const tools = {
  gear: (pen: Pen) => {
    // A tooth takes 45 degrees, and `turn` counts in such steps from its middle. It rises from
    // radius 33 at -0.3 (13.5 degrees before the middle) to 45 at -0.2, and falls likewise. The
    // next one begins at 0.7, which leaves a gap of 0.4, or 18 degrees.
    const teeth = Array.from({ length: 8 }, (_, i) => {
      const at = (radius: number, turn: number) => {
        const angle = ((i + turn) * Math.PI) / 4;
        return `${48 + radius * Math.sin(angle)} ${48 - radius * Math.cos(angle)}`;
      };
      return `${i ? "L" : "M"}${at(33, -0.3)}L${at(45, -0.2)}L${at(45, 0.2)}L${at(33, 0.3)}`;
    });
    pen.path(`${teeth.join("")}Z`, { height: 96, ...metal });
    pen.circle(48, 48, 21, jade);
    pen.circle(48, 48, 9, { fill: DARK });
  },
  // The outline's middle is (23, 54), about which its two jaws mirror each other. The shift by -23
  // and -54 puts that point on the origin, so the wrench turns about its own middle.
  wrench: (pen: Pen) =>
    pen.at({ x: 48, y: 48, angle: 45, scale: 0.84 }, () =>
      pen.path(
        "M14 38A23 23 0 0 1 10 -4V15L23 23L36 15V-4A23 23 0 0 1 32 38V70A23 23 0 0 1 36 112V93L23 85L10 93V112A23 23 0 0 1 14 70Z",
        { x: -23, y: -54, height: 108, ...metal },
      ),
    ),
  headphones: (pen: Pen) => {
    // Brown 13 wide under gold 8 wide leaves a rim of 2.5 on each side. The ear pads start at y 48
    // and hide the band's ends at 60.
    pen.path("M14 60V46A34 34 0 0 1 82 46V60", { edge: BROWN, edgeWidth: 13 });
    pen.path("M14 60V46A34 34 0 0 1 82 46V60", { edge: 0xf4c868, edgeWidth: 8 });
    pen.box(5, 48, 24, 40, { radius: 10, ...red });
    pen.box(67, 48, 24, 40, { radius: 10, ...red });
  },
  microphone: (pen: Pen) => {
    // The holder is half a circle of radius 26 about (48, 46). Its lowest point is therefore y 72,
    // where the stem begins.
    pen.path("M22 42V46A26 26 0 0 0 74 46V42M48 72V88M30 90H66", { edge: 0xf4c868, edgeWidth: 7 });
    pen.box(32, 4, 32, 58, { radius: 16, ...red });
    pen.path("M40 22H56M40 34H56", { edge: 0xffe2a0, edgeWidth: 4 });
  },
  page: (pen: Pen) => {
    pen.path("M18 4H78V72L60 92H18Z", { height: 92, ...sheet });
    // The sheet's outline cuts its corner from (78, 72) to (60, 92); this triangle lies along the
    // cut as the folded paper.
    pen.path("M78 72H60V92Z", { fill: 0xd8b36a });
    for (const y of [22, 37, 52]) pen.path(`M29 ${y}H67`, { edge: 0xa87a3c, edgeWidth: 5 });
    pen.box(28, 64, 18, 18, { radius: 3, fill: [0xf67c50, 0xc42f1e] });
  },
  speech: (pen: Pen) => {
    pen.path("M48 10C74 10 92 24 92 44S74 78 48 78Q42 78 36 76L18 90L20 69Q4 60 4 44C4 24 22 10 48 10Z", {
      height: 90,
      ...sheet,
    });
    for (const x of [28, 48, 68]) pen.circle(x, 44, 6, { fill: 0x23896a });
  },
  scroll: (pen: Pen) => {
    pen.box(18, 12, 60, 72, sheet);
    for (const y of [32, 45, 58]) pen.path(`M30 ${y}H66`, { edge: 0xa87a3c, edgeWidth: 5 });
    // The rollers come last, to cover the sheet's ends at y 12 and 84.
    pen.box(6, 4, 84, 17, { radius: 8, ...red });
    pen.box(6, 75, 84, 17, { radius: 8, ...red });
  },
  shield: (pen: Pen) => {
    pen.path("M48 4L86 16V46Q84 76 48 92Q12 76 10 46V16Z", { height: 92, ...jade });
    pen.path("M29 47L43 61L68 34", { edge: 0xffeeb8, edgeWidth: 10 });
  },
  notes: (pen: Pen) => {
    // The whole line is drawn in brown before any gold, so no rim crosses the gold at the corners.
    // The heads then cover the feet of both stems.
    for (const look of [
      { edge: BROWN, edgeWidth: 13 },
      { edge: 0xf4c868, edgeWidth: 7 },
    ])
      pen.path("M34 72V22L80 12V62", look);
    pen.circle(24, 74, 16, red);
    pen.circle(70, 64, 16, red);
  },
  horn: (pen: Pen) => {
    pen.path("M6 34H24L52 12V84L24 62H6Z", { height: 90, ...metal });
    pen.path("M64 34Q74 48 64 62M76 21Q96 48 76 75", { edge: 0x63cfa8, edgeWidth: 7 });
  },
  door: (pen: Pen) => {
    pen.box(16, 3, 64, 90, { radius: 7, ...red });
    for (const y of [14, 54]) pen.box(27, y, 42, 28, { radius: 4, edge: 0xffe2a0, edgeWidth: 3 });
    pen.circle(68, 48, 5, { fill: SHINING });
  },
  calendar: (pen: Pen) => {
    pen.box(7, 13, 82, 78, { radius: 11, ...sheet });
    pen.box(7, 13, 82, 28, { radius: 11, ...red });
    for (const x of [24, 62]) pen.box(x, 3, 10, 22, { radius: 4, ...metal });
    pen.path("M30 64L43 77L67 52", { edge: 0x23896a, edgeWidth: 9 });
  },
  film: (pen: Pen) => {
    pen.box(4, 14, 88, 68, { radius: 13, ...jade });
    pen.path("M38 31L66 48L38 65Z", { height: 70, fill: SHINING, edge: 0xf0bd5c, edgeWidth: 5 });
  },
  phone: (pen: Pen) => {
    pen.box(20, 2, 56, 92, { radius: 13, ...jade });
    pen.box(28, 12, 40, 66, { radius: 5, fill: DARK });
    // Only the fills are taken, so the keys have no edges. `i` runs through two columns and two
    // rows: 3 gives x 50 and y 37, and red falls on one diagonal.
    for (const [i, { fill }] of [red, metal, metal, red].entries())
      pen.box(33 + (i % 2) * 17, 20 + Math.floor(i / 2) * 17, 13, 13, { radius: 3, fill });
    pen.circle(48, 86, 3.5, { fill: 0xffeeb8 });
  },
  ticket: (pen: Pen) =>
    pen.at({ x: 48, y: 48, angle: -12 }, () => {
      // The arcs of radius 10 bend inwards and bite a notch into each side, from y 16 to 36. The
      // shift by -45 and -26 centres the ticket on the point about which it turns.
      pen.path("M2 0H88V16A10 10 0 0 0 88 36V52H2V36A10 10 0 0 0 2 16Z", {
        x: -45,
        y: -26,
        height: 52,
        ...red,
      });
      pen.path("M18 -18V18", { edge: "rgba(255, 226, 160, .8)", edgeWidth: 3 });
      pen.path(star(14, 14, 14), { x: -28, y: -14, height: 28, fill: SHINING });
    }),
  medal: (pen: Pen) => {
    pen.path("M20 3H42L58 42H38Z", { height: 44, ...red });
    pen.path("M76 3H54L38 42H58Z", { height: 44, ...red });
    // The disc starts at y 31 and hides the ribbons' lower ends at 42.
    pen.circle(48, 62, 31, metal);
    pen.circle(48, 62, 21, jade);
    pen.path(star(48, 61, 13), { fill: 0xffeeb8 });
  },
  cards: (pen: Pen) => {
    pen.at({ x: 35, y: 48, angle: -13 }, () => {
      pen.box(-25, -38, 50, 76, { radius: 8, ...jade });
      pen.path("M0 -17L11 0L0 17L-11 0Z", { edge: 0xffe2a0, edgeWidth: 3 });
    });
    pen.at({ x: 61, y: 50, angle: 11 }, () => {
      pen.box(-25, -38, 50, 76, { radius: 8, ...sheet });
      pen.path("M0 -20L14 0L0 20L-14 0Z", { fill: 0xc42f1e });
    });
  },
  // The bars all end at y 90, so y and height must change together: 50 + 40, 28 + 62, 6 + 84.
  chart: (pen: Pen) => {
    pen.box(10, 50, 22, 40, { radius: 4, ...jade });
    pen.box(37, 28, 22, 62, { radius: 4, ...metal });
    pen.box(64, 6, 22, 84, { radius: 4, ...red });
  },
  abacus: (pen: Pen) => {
    pen.box(3, 8, 90, 80, { radius: 9, fill: DARK });
    // `low` tells how far a rod's lower beads have slid down: with 12 they lie at y 58 and 70
    // instead of 46 and 58. The upper bead moves the other way by a quarter of it, from 21 to 18,
    // and stays clear of the beam at 35.
    for (const [i, low] of [0, 12, 0, 12].entries()) {
      const x = 22 + i * 17.5;
      pen.path(`M${x} 14V82`, { edge: 0xb97f2d, edgeWidth: 3 });
      pen.box(x - 8, 21 - low / 4, 16, 11, { radius: 5.5, fill: red.fill });
      for (const y of [46, 58]) pen.box(x - 8, y + low, 16, 11, { radius: 5.5, fill: jade.fill });
    }
    pen.box(6, 35, 84, 7, { fill: gold });
    // The frame again, now its edge alone, so that it lies over the beam's ends.
    pen.box(3, 8, 90, 80, { radius: 9, edge: gold, edgeWidth: 8 });
  },
  robot: (pen: Pen) => {
    pen.path("M48 22V10", { edge: BROWN, edgeWidth: 6 });
    pen.circle(48, 9, 7, red);
    pen.box(3, 42, 14, 28, { radius: 6, ...metal });
    pen.box(79, 42, 14, 28, { radius: 6, ...metal });
    // The body comes after the ears and the antenna: it covers 5 units of each ear and the
    // antenna's foot.
    pen.box(12, 22, 72, 66, { radius: 18, ...jade });
    pen.box(22, 36, 52, 24, { radius: 12, fill: DARK });
    for (const x of [36, 60]) pen.circle(x, 48, 6, { fill: SHINING });
    pen.path("M37 74H59", { edge: 0xffe2a0, edgeWidth: 5 });
  },
  friends: (pen: Pen) => {
    pen.path("M50 90Q52 54 70 54Q92 56 92 90Z", { height: 92, ...red });
    pen.circle(70, 36, 15, metal);
    // The nearer figure is drawn second, so its shoulders overlap the other's; its head is larger
    // too, 19 against 15.
    pen.path("M4 92Q4 56 34 56Q64 56 64 92Z", { height: 94, ...jade });
    pen.circle(34, 31, 19, metal);
  },
} as const;
