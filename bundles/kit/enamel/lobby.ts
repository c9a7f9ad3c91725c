/** What the lobby offers. Each is drawn in a box of 96 units. */
import { fonts, type Pen } from "#engine";
import { BROWN, cash, DARK, jade, metal, red, SHINING, sheet, star, WIRE } from "./materials";

/**
 * The keys become `EnamelName`s in `../enamel`. `tools` and `lantern` are spread after these, so a
 * key that is used twice would draw theirs.
 */
export const lobbyThings = {
  purse: (pen: Pen) => {
    // The middle coin is last, so it lies before the other two. The bag and its band follow and
    // hide the coins' lower edges.
    for (const [x, y] of [
      [30, 24],
      [66, 24],
      [48, 19],
    ] as const) {
      pen.circle(x, y, 17, metal);
      pen.circle(x, y, 10, { edge: BROWN, edgeWidth: 2 });
    }
    pen.path("M28 38C8 52 2 74 14 86Q20 92 48 92Q76 92 82 86C94 74 88 52 68 38Z", { height: 92, ...jade });
    pen.box(21, 31, 54, 13, { radius: 6.5, ...red });
    cash(pen, 48, 67, 15);
  },
  redEnvelope: (pen: Pen) => {
    pen.box(15, 3, 66, 90, { radius: 10, ...red });
    // The flap's curve aims at y 56 but gets only halfway there from 26, to 41. The coin around y
    // 43 therefore sits on its tip.
    pen.path("M17 26V12Q17 5 24 5H72Q79 5 79 12V26Q48 56 17 26Z", {
      height: 50,
      fill: [0xff9a68, 0xd9432c],
      ...WIRE,
      edgeWidth: 3,
    });
    cash(pen, 48, 43, 17);
  },
  gift: (pen: Pen) => {
    pen.box(12, 42, 72, 50, { radius: 7, fill: [0xffd873, 0xe2962c], edge: BROWN, edgeWidth: 3 });
    pen.box(39, 42, 18, 49, { fill: [0xf0653f, 0xbb2a1b] });
    pen.path("M48 28C34 2 10 4 16 18Q20 28 48 28ZM48 28C62 2 86 4 80 18Q76 28 48 28Z", {
      height: 30,
      ...red,
    });
    // The lid comes after the bow and the box: it hides the bow's foot at y 28 and the box's upper
    // edge at 42, and juts out 7 units on either side.
    pen.box(5, 27, 86, 20, { radius: 7, fill: [0xfff0b8, 0xf2b447], edge: BROWN, edgeWidth: 3 });
    pen.box(38, 28.5, 20, 17, { fill: [0xf67c50, 0xd23c26] });
  },
  moonCard: (pen: Pen) =>
    pen.at({ x: 48, y: 48, angle: -8 }, () => {
      pen.box(-44, -31, 88, 62, { radius: 11, ...jade });
      // Two arcs join the same ends, and both bulge to the left: the outer one to about x -5, the
      // inner one to about 11. What lies between them is a crescent some 17 units thick.
      pen.path("M22 0A21 21 0 1 0 22 40A24 24 0 0 1 22 0Z", { x: -34, y: -20, height: 40, fill: SHINING });
      pen.path(star(13, 13, 14), { x: 8, y: -12, height: 26, fill: SHINING });
    }),
  lens: (pen: Pen) => {
    // The handle is drawn straight down from the middle of the lens and then turned as a whole.
    // The rim, 37 in radius, comes later and covers the handle's inner end, which begins at 31.
    pen.at({ x: 41, y: 40, angle: -45 }, () => {
      pen.box(-9, 36, 18, 26, { radius: 8, ...red });
      pen.box(-7, 31, 14, 10, { radius: 3, ...metal });
    });
    pen.circle(40, 40, 37, metal);
    pen.circle(40, 40, 28, { fill: [0xe6fff3, 0x8fd8bb], edge: BROWN, edgeWidth: 2 });
    pen.path(
      "M40 22C46 31 55 36 55 45Q54 53 45 51Q43 56 48 60H32Q37 56 35 51Q26 53 25 45C25 36 34 31 40 22Z",
      {
        fill: DARK,
      },
    );
  },
  stall: (pen: Pen) => {
    pen.box(14, 38, 68, 54, { radius: 6, ...jade });
    pen.box(26, 56, 20, 36, { radius: 4, fill: [0xffe9b0, 0xe9a83e] });
    pen.box(54, 56, 20, 18, { radius: 4, fill: [0xffe9b0, 0xe9a83e] });
    // Five stripes of 17.6 fill the 88 units from x 4 to 92; the even ones are red, so both outer
    // ones are. Each ends in half an ellipse, whose radius of 8.8 is half a stripe.
    for (let i = 0; i < 5; i++) {
      const x = 4 + i * 17.6;
      const look = i % 2 ? { fill: [0xfffaf0, 0xeed9a8] } : { fill: [0xf67c50, 0xc42f1e] };
      pen.path(`M${x} 8H${x + 17.6}V40A8.8 9 0 0 1 ${x} 40Z`, { height: 50, ...look });
    }
    // The stripes have no edges of their own. This line goes once around them all, so its stops at
    // 74.4, 56.8, 39.2 and 21.6 must change together with the width of a stripe.
    pen.path(
      "M4 8H92V40A8.8 9 0 0 1 74.4 40A8.8 9 0 0 1 56.8 40A8.8 9 0 0 1 39.2 40A8.8 9 0 0 1 21.6 40A8.8 9 0 0 1 4 40Z",
      WIRE,
    );
  },
  fortune: (pen: Pen) => {
    // Turned by 45 degrees, a side of 66 becomes a diagonal of about 93, which just fits the box.
    // The character is drawn outside the turn and stays upright.
    pen.at({ x: 48, y: 48, angle: 45 }, () =>
      pen.box(-33, -33, 66, 66, { radius: 7, ...WIRE, fill: 0xc42f1e }),
    );
    pen.at({ x: 48, y: 48, angle: 45 }, () =>
      pen.box(-27, -27, 54, 54, { radius: 3, edge: 0xe9a83e, edgeWidth: 1.5 }),
    );
    pen.text("福", 48, 49, { font: fonts.brush, size: 50, fill: SHINING });
  },
  trophy: (pen: Pen) => {
    // The same line twice, 10 wide and then 5, leaves a brown rim of 2.5 on both sides of the
    // gold. The bowl then covers the handles' ends.
    pen.path("M24 16H8Q6 44 30 48M72 16H88Q90 44 66 48", { edge: BROWN, edgeWidth: 10 });
    pen.path("M24 16H8Q6 44 30 48M72 16H88Q90 44 66 48", { edge: 0xf0bd5c, edgeWidth: 5 });
    pen.box(42, 54, 12, 22, metal);
    pen.path("M20 6H76Q78 58 48 62Q18 58 20 6Z", { height: 62, ...metal });
    pen.path(star(48, 30, 15), { fill: 0xc42f1e });
    pen.box(24, 72, 48, 20, { radius: 6, ...jade });
  },
  book: (pen: Pen) => {
    pen.path("M4 20Q28 12 48 22Q68 12 92 20V84Q68 76 48 86Q28 76 4 84Z", { height: 90, ...jade });
    pen.path("M11 14Q32 6 48 18V78Q32 66 11 74Z", { height: 80, ...sheet });
    // The left page mirrored about x 48: each x becomes 96 - x, as 11 becomes 85.
    pen.path("M85 14Q64 6 48 18V78Q64 66 85 74Z", { height: 80, ...sheet });
    for (const y of [28, 40, 52])
      pen.path(`M19 ${y}Q31 ${y - 4} 40 ${y + 3}`, { edge: 0xb98a45, edgeWidth: 3.5 });
    pen.path("M62 9Q68 8 74 9V40L68 33L62 40Z", { height: 40, fill: [0xf67c50, 0xc42f1e] });
  },
  megaphone: (pen: Pen) =>
    pen.at({ x: 0, y: 18, angle: -14, scale: 0.95 }, () => {
      pen.path("M20 50L30 84Q32 88 36 88H42Q47 87 46 82L38 48Z", { height: 90, ...metal });
      pen.path("M20 28L74 4V80L20 56Z", { height: 84, ...red });
      pen.box(2, 25, 22, 34, { radius: 9, ...jade });
      pen.box(69, -1, 14, 86, { radius: 7, ...metal });
    }),
  firecracker: (pen: Pen) => {
    pen.path("M62 32Q70 10 80 16", { edge: 0xf4c868, edgeWidth: 5 });
    pen.path(star(80, 16, 16), { height: 32, fill: [0xfff4c9, 0xffb347] });
    pen.at({ x: 42, y: 58, angle: 35 }, () => {
      pen.box(-18, -36, 36, 72, { radius: 8, ...red });
      // `edgeWidth` has to follow the spread, or the 3 of `metal` would win.
      pen.box(-19, -27, 38, 12, { radius: 2, ...metal, edgeWidth: 2 });
      pen.box(-19, 16, 38, 12, { radius: 2, ...metal, edgeWidth: 2 });
    });
  },
  beads: (pen: Pen) => {
    pen.path("M72 20L24 48L72 76", { edge: BROWN, edgeWidth: 12 });
    pen.path("M72 20L24 48L72 76", { edge: 0xf4c868, edgeWidth: 6 });
    for (const [x, y] of [
      [72, 20],
      [24, 48],
      [72, 76],
    ] as const) {
      pen.circle(x, y, 19, jade);
      pen.circle(x - 5, y - 7, 4.5, { fill: "rgba(255, 255, 255, .75)" });
    }
  },
  letter: (pen: Pen) => {
    pen.box(4, 16, 88, 64, { radius: 9, ...sheet });
    pen.path("M8 74L36 46M88 74L60 46", { edge: 0xd8b36a, edgeWidth: 3 });
    // The flap's curve is lowest at y 53, which is where the seal has its centre. The two folds
    // below end on the flap's slanting sides.
    pen.path("M7 21L40 50Q48 56 56 50L89 21", { edge: 0xb98a45, edgeWidth: 3.5 });
    pen.circle(48, 53, 14, red);
  },
} as const;
