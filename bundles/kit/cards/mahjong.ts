/**
 * Mahjong tiles: ivory in front, jade behind. A tile on the table is two pictures, a body that shows how it stands or
 * lies, and its face on it; so one face serves all seats.
 */
import peacock from "icon:fluent-emoji-flat/peacock";
import { type Atlas, atlas, type Color, fonts, type Pen, type Recipe } from "#engine";
import { ink, moods, SOFT_MARGIN, shadows } from "../theme";

/** The size of a face picture. */
export const FACE = { width: 68, height: 96 } as const;

const ivory = { fill: 0xfffdf4, edge: 0xd5c59d } as const;
const jade = { light: 0x36a882, dark: 0x1c7a5d, edge: 0x0f5340 } as const;
const green = jade.dark;
const blue = 0x1c5aa0;
const { black, red } = ink;

/**
 * x and y are steps from the middle of the face, with y growing downwards. `dots` multiplies them
 * by 20.5 and 27, `sticks` by 18 and 34 or 28: a dot at [1, 1] lies 20.5 to the right and 27 down.
 */
type Mark = readonly [x: number, y: number, color: Color];
/**
 * One mark for each x, all at the same height and in one color.
 */
const rowOf = (y: number, color: Color, ...xs: number[]): Mark[] => xs.map((x) => [x, y, color]);

/** Where the marks of a suit lie: -1, 0 and 1 are left, middle and right, top, middle and bottom. */
const DOTS: readonly (readonly Mark[])[] = [
  [],
  [
    [0, -1, green],
    [0, 1, blue],
  ],
  [
    [-1, -1, blue],
    [0, 0, red],
    [1, 1, green],
  ],
  [
    [-1, -1, blue],
    [1, -1, green],
    [-1, 1, green],
    [1, 1, blue],
  ],
  [
    [-1, -1, blue],
    [1, -1, green],
    [0, 0, red],
    [-1, 1, green],
    [1, 1, blue],
  ],
  [...rowOf(-1, green, -0.8, 0.8), ...rowOf(0.1, red, -0.8, 0.8), ...rowOf(1, red, -0.8, 0.8)],
  [
    [-1, -1.15, green],
    [0, -0.8, green],
    [1, -0.45, green],
    ...rowOf(0.35, red, -0.7, 0.7),
    ...rowOf(1.1, red, -0.7, 0.7),
  ],
  [-1.2, -0.4, 0.4, 1.2].flatMap((y) => rowOf(y, blue, -0.65, 0.65)),
  [...rowOf(-1, green, -1, 0, 1), ...rowOf(0, red, -1, 0, 1), ...rowOf(1, blue, -1, 0, 1)],
];

/** As {@link DOTS}; a fourth number leans the stick. */
const STICKS: readonly (readonly (readonly [...Mark, lean?: number])[])[] = [
  [],
  [
    [0, -0.55, green],
    [0, 0.55, green],
  ],
  [[0, -0.55, green], ...rowOf(0.55, green, -0.8, 0.8)],
  [-0.55, 0.55].flatMap((y) => rowOf(y, green, -0.8, 0.8)),
  [...rowOf(-0.6, green, -1, 1), [0, 0, red], ...rowOf(0.6, green, -1, 1)],
  [-0.55, 0.55].flatMap((y) => rowOf(y, green, -1, 0, 1)),
  [[0, -1, red], ...rowOf(0, green, -1, 0, 1), ...rowOf(1, green, -1, 0, 1)],
  [-0.6, 0.6].flatMap((y) => [
    ...rowOf(y, green, -1.15, 1.15),
    ...([-0.4, 0.4] as const).map((x) => [x, y, green, -62 * x * Math.sign(y)] as const),
  ]),
  [-1, 0, 1].flatMap(
    (y) =>
      [
        [-1, y, green],
        [0, y, red],
        [1, y, green],
      ] as const,
  ),
];

/**
 * The ring has the ivory of the tile, so it looks cut out of the disc. It scales with the radius:
 * at 11.5 it runs at about 7.1 and is 2.2 wide.
 */
function drawDot(pen: Pen, x: number, y: number, radius: number, color: Color): void {
  pen.circle(x, y, radius, { fill: color });
  pen.circle(x, y, radius * 0.62, { edge: ivory.fill, edgeWidth: radius * 0.19 });
}

function drawStick(pen: Pen, x: number, y: number, height: number, color: Color, lean = 0): void {
  // With the origin in the middle of the stick, `lean` turns it in place.
  pen.at({ x, y, angle: lean }, () => {
    // Two halves with a gap from -1.4 to 1.4 as the joint; at a height of 32 each is 14.6 high.
    // The pale line below crosses the gap.
    for (const end of [-1, 1])
      pen.box(-3.8, end < 0 ? -height / 2 : 1.4, 7.6, height / 2 - 1.4, { radius: 3.2, fill: color });
    pen.box(-1, -height / 2 + 3, 2, height - 6, { fill: "rgba(255, 253, 244, .45)" });
  });
}

const face = (draw: (pen: Pen) => void): Recipe => ({
  ...FACE,
  // Moves the origin to the middle, (34, 48), from where all faces measure.
  draw: (pen) => pen.at({ x: FACE.width / 2, y: FACE.height / 2 }, () => draw(pen)),
});

/**
 * Returns the drawing instead of doing it, so that it can go straight into `face` or be called
 * with a pen among other steps.
 */
const character = (text: string, y: number, size: number, fill: Color) => (pen: Pen) =>
  pen.text(text, 0, y, { font: fonts.brush, size, fill });

const number = (text: string): Recipe =>
  face((pen) => {
    character(text, -20, 38, black)(pen);
    character("萬", 21, 42, red)(pen);
  });

const dots = (rank: number): Recipe =>
  face((pen) => {
    // The single dot is drawn here and returns early, so the first entry of DOTS stays empty and
    // only keeps `rank - 1` a valid index.
    if (rank === 1) {
      drawDot(pen, 0, 0, 25, green);
      drawDot(pen, 0, 0, 11, red);
      return;
    }
    // Fuller faces need smaller dots. Those of the nine stand 20.5 apart: a radius of 9.5 leaves
    // 1.5 between them, while 11.5 would make them overlap.
    const radius = rank < 6 ? 11.5 : rank === 8 ? 9 : 9.5;
    for (const [x, y, color] of DOTS[rank - 1]!) drawDot(pen, x * 20.5, y * 27, radius, color);
  });

const sticks = (rank: number): Recipe =>
  face((pen) => {
    // No return is needed after the bird: the first entry of STICKS is empty, so the loop draws
    // nothing.
    if (rank === 1) pen.svg(peacock, -29, -31, 58, 58);
    // Three levels need short sticks: the nine has its rows 28 apart, which leaves 4 between
    // sticks of 24. The six has two rows 37.4 apart, enough for 32. The step in y below depends on
    // this height.
    const height = rank < 7 && rank !== 5 ? 32 : 24;
    for (const [x, y, color, lean] of STICKS[rank - 1]!)
      drawStick(pen, x * 18, y * (height === 32 ? 34 : 28), height, color, lean);
  });

/**
 * `place` is the tile's number within its set of four, small in the upper right corner.
 */
const flower = (text: string, color: Color, place: number): Recipe =>
  face((pen) => {
    character(text, 8, 50, color)(pen);
    pen.text(String(place), 24, -34, { font: fonts.text, size: 18, fill: color });
  });

const faces: Record<number, Recipe> = {
  65: face(character("中", 0, 62, red)),
  66: face(character("發", 0, 60, green)),
  67: face((pen) => {
    // Two frames around the same middle, without any character.
    pen.box(-23, -34, 46, 68, { radius: 6, edge: blue, edgeWidth: 4 });
    pen.box(-16, -27, 32, 54, { radius: 3, edge: blue, edgeWidth: 1.5 });
  }),
};
// Fills in the three suits, at 1 to 9, 17 to 25 and 33 to 41. These loops have to run before
// `mahjongTiles` copies `faces`; what is added later would be missing there.
for (const [i, text] of [..."一二三四伍六七八九"].entries()) {
  faces[1 + i] = number(text);
  faces[17 + i] = dots(i + 1);
  faces[33 + i] = sticks(i + 1);
}
for (const [i, wind] of [..."东南西北"].entries()) faces[49 + i] = face(character(wind, 0, 58, black));
// For example, i = 6 gives code 87, in green, with the number 3.
for (const [i, text] of [..."春夏秋冬梅兰竹菊"].entries())
  faces[81 + i] = flower(text, i < 4 ? red : green, (i % 4) + 1);

/** A tile's body: what looks at the player, and below or above it what is seen of its thickness. */
const body = (
  { width, height }: { width: number; height: number },
  {
    top,
    bottom,
    depth,
    lean = 0,
  }: { top: "ivory" | "jade"; bottom?: "ivory" | "jade"; depth: number; lean?: number },
): Recipe => ({
  width,
  height,
  margin: SOFT_MARGIN,
  // A negative lean shears the lower edge to the left: at -16 and a height of 30 by about 8.6. The
  // shift of 0.29 * 30 = 8.7 brings it back inside the picture.
  draw: (pen) => {
    // Narrow tiles get smaller corners: 22 wide gives about 3.7, 76 gives the full 9.
    const radius = Math.min(9, width / 6);
    const shape = (y: number, high: number, of: "ivory" | "jade", edge: boolean) =>
      pen.box(0, y, width, high, {
        radius,
        fill: of === "ivory" ? ivory.fill : [jade.light, jade.dark],
        ...(edge ? { edge: of === "ivory" ? ivory.edge : jade.edge, edgeWidth: 1.2 } : {}),
      });
    // Unless `bottom` says otherwise, the other material lies under the one on top.
    const [under, over] = [bottom ?? (top === "ivory" ? "jade" : "ivory"), top];
    // Leaning tiles of the side seats keep their upper and lower edges level.
    pen.canvas.transform(1, 0, Math.tan((lean * Math.PI) / 180), 1, lean < 0 ? height * 0.29 : 0, 0);
    pen.shadow(shadows.soft, () => shape(0, height, under, true));
    // The box under it fills the whole body and must come first; this one leaves a strip of it
    // free. Depth 14 at a height of 104 covers 0 to 90, with the strip below. Depth -14 at 118
    // covers 14 to 118, with the strip above.
    if (depth > 0) shape(0, height - depth, over, true);
    else shape(-depth, height + depth, over, true);
  },
});

const mark = (text: string, mood: keyof typeof moods): Recipe => ({
  width: 30,
  height: 30,
  draw: (pen) => {
    pen.path("M0 8a8 8 0 0 1 8-8H30L0 30Z", { height: 30, ...moods[mood], edgeWidth: 1 });
    // The shape fills only the upper left half of the square, so the character stands off the
    // middle to lie on it.
    pen.text(text, 10.5, 10, { font: fonts.title, size: 15, fill: 0xfff6df });
  },
});

const tingMark = (fill: readonly Color[], edge: Color): Recipe => ({
  width: 30,
  height: 26,
  draw: (pen) => pen.path("M3 2H27L15 23Z", { height: 24, fill, edge }),
});

/**
 * Less the depth, a standing front is 104 high and holds a face of 96. A lying one has 90, so the
 * face has to be flattened to fit.
 */
const show = { width: 76, height: 112 };
const stand = { width: 76, height: 118 };
const lie = { width: 76, height: 104 };
const across = { width: 104, height: 84 };

/**
 * All of a mahjong table's tile pictures: faces by their code ("1" to "9" characters, "17" dots, "33" bamboos, "49"
 * winds, "65" dragons, "81" flowers), bodies by state and seat ("Erect_0_0" is the player's own standing tile; 1 sits
 * to the right, 2 opposite, 3 to the left) and the small marks ("icon_lai", "icon_ting2"). "Shown" is the body of a tile
 * outside of the game.
 */
export const mahjongTiles: Atlas = atlas({
  ...faces,
  Shown: body(show, { top: "ivory", depth: 10 }),
  Erect_0_0: body(stand, { top: "ivory", depth: -14 }),
  Erect_1_0: body({ width: 22, height: 30 }, { top: "jade", depth: 8, lean: 16 }),
  Erect_2_0: body({ width: 27, height: 34 }, { top: "jade", depth: 9 }),
  Erect_3_0: body({ width: 22, height: 30 }, { top: "jade", depth: 8, lean: -16 }),
  ErectBack: body(stand, { top: "jade", depth: -14 }),
  Fallen_0_1: body(lie, { top: "ivory", depth: 14 }),
  Fallen_1_1: body(across, { top: "ivory", depth: 14 }),
  Fallen_2_1: body(lie, { top: "ivory", depth: 14 }),
  Fallen_3_1: body(across, { top: "ivory", depth: 14 }),
  Covered_0_4: body(lie, { top: "jade", depth: 14 }),
  Covered_1_4: body(across, { top: "jade", depth: 14 }),
  Covered_2_4: body(lie, { top: "jade", depth: 14 }),
  Covered_3_4: body(across, { top: "jade", depth: 14 }),
  Flip_1: body(lie, { top: "jade", depth: 26 }),
  Flip_2: body({ ...lie, height: 76 }, { top: "jade", depth: 48 }),
  Flip_3: body({ ...lie, height: 76 }, { top: "ivory", depth: 40 }),
  Flip_4: body(lie, { top: "ivory", depth: 26 }),
  icon_lai: mark("赖", "red"),
  icon_hao: mark("耗", "red"),
  icon_ting2: tingMark(moods.amber.fill, moods.amber.edge),
  icon_ting3: tingMark(moods.red.fill, moods.red.edge),
});
