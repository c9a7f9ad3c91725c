/** The tables: a cloth with a lattice woven into it, and the mahjong table with its wooden frame. */
import { atlas, type Color, type Picture, picture, type Recipe } from "#engine";
import { FAR, Fill, Image, type Piece, Text } from "./basics";
import { gold } from "./theme";
import { WEAVE, type WeaveName, weaveOf } from "./weaves";

/** Colours of a table cloth, from the middle to the rim, and what is woven into it. */
export interface Cloth {
  colors: readonly [Color, Color, Color];
  weave?: WeaveName;
}
export const jadeCloth: Cloth = { colors: [0x2e9a78, 0x187058, 0x0b3f34] };

/** What players can lay on their tables: jade, the lake at night, the afterglow, wisteria, agarwood. */
export const cloths: readonly Cloth[] = [
  jadeCloth,
  { colors: [0x2f83a0, 0x1d5c7a, 0x0e3550] },
  { colors: [0xb4573d, 0x82352a, 0x471a1a] },
  { colors: [0x7d68b4, 0x54437f, 0x2b2350] },
  { colors: [0xa8783f, 0x714c26, 0x3a2512] },
];

/** One picture for each cloth in use. */
function perCloth(recipe: (colors: Cloth["colors"]) => Recipe): (cloth: Cloth) => Picture {
  const made = new Map<Cloth, Picture>();
  return (cloth) => {
    const known = made.get(cloth) ?? picture(recipe(cloth.colors));
    made.set(cloth, known);
    return known;
  };
}

const feltOf = perCloth(([middle, half, rim]) => ({
  width: 160,
  height: 90,
  draw: (pen) => {
    pen.box(-2, -2, 164, 94, { fill: rim });
    pen.glow(80, 45, 80, 45, [middle, [0.62, half], rim]);
  },
}));

const OVAL = { width: 450, height: 205 };

const felt = atlas({
  /** A quarter of the oval; the others are its mirror images. */
  oval: {
    ...OVAL,
    draw: ({ canvas }) => {
      for (const [radiusX, radiusY, opacity, width] of [
        [449, 204, 0.28, 2],
        [437, 194, 0.14, 1],
      ] as const) {
        canvas.beginPath();
        canvas.ellipse(0, OVAL.height, radiusX, radiusY, 0, -Math.PI / 2, 0);
        canvas.strokeStyle = `rgba(233, 185, 92, ${opacity})`;
        canvas.lineWidth = width;
        canvas.stroke();
      }
    },
  },
});

/** The cloth of a table with its lattice; `title` is the game's name woven into it, `oval` a golden line around the middle. */
export const Felt = ({
  cloth = jadeCloth,
  title = "",
  titleX = 0,
  titleY = 128,
  oval = true,
  children,
  ...node
}: Piece<{ cloth?: Cloth; title?: string; titleX?: number; titleY?: number; oval?: boolean }>) => (
  <node name="felt" {...node}>
    <Fill width={FAR} height={FAR} color={cloth.colors[2]} />
    <Image name="cloth" picture={feltOf(cloth)} y={43} width={1920} height={1080} />
    <node name="lattice">
      {[-2.5, -1.5, -0.5, 0.5, 1.5, 2.5].flatMap((x) =>
        [-1, 0, 1].map((y) => <Image picture={weaveOf(cloth.weave)} x={x * WEAVE + 32} y={y * WEAVE} />),
      )}
    </node>
    {oval && (
      <node name="oval" y={42}>
        {[1, -1].flatMap((x) =>
          [1, -1].map((y) => <Image picture={felt.oval} anchorX={0} anchorY={0} scaleX={x} scaleY={y} />),
        )}
      </node>
    )}
    {title !== "" && (
      <node name="woven" x={titleX} y={titleY}>
        <Text
          name="title"
          string={title}
          font="brush"
          fontSize={62}
          spacing={14}
          color={cloth.colors[2]}
          opacity={115}
        />
      </node>
    )}
    {children}
  </node>
);

// --- the mahjong table: a trapezoid, since it is seen from the player's chair ---

const GROUND = 0x0b2a25;
const WOOD = 0x7a4a1c;
/** The table from its far edge to its near one, and how far the near one reaches out on either side. */
const DESK = { width: 1112, height: 476, side: 180 };
const RAIL = DESK.width - 2 * DESK.side;

const desk = atlas({
  /** The left edge; the right one is its mirror image. */
  side: {
    width: DESK.side,
    height: DESK.height,
    draw: (pen) => {
      pen.path("M0 0H180V8H178L24 464H180V476H0Z", { fill: WOOD });
      pen.path("M0 0H166L0 476Z", { fill: GROUND });
      pen.path("M181 8H178L24 464H181", { edge: gold[1] });
    },
  },
  /** All four edges, seen from above. */
  frame: {
    width: 60,
    height: 60,
    insets: 26,
    draw: (pen) => {
      pen.box(0, 0, 60, 60, { radius: 20, edge: WOOD, edgeWidth: 11 });
      pen.box(10, 10, 40, 40, { radius: 12, edge: gold[1], edgeWidth: 2 });
    },
  },
  rail: {
    width: 4,
    height: 12,
    insets: { top: 2 },
    draw: (pen) => {
      pen.box(-2, 0, 8, 14, { fill: WOOD });
      pen.box(-2, 0, 8, 2, { fill: gold[1] });
    },
  },
});

/** Its rim is lighter than that of other tables: the wood is dark enough. */
const deskFeltOf = perCloth(([middle, half]) => ({
  width: 140,
  height: 60,
  draw: (pen) => {
    pen.box(-2, -2, 144, 64, { fill: half });
    pen.glow(70, 26, 100, 43, [middle, half]);
  },
}));

/** The same from above. */
const FLAT_DESK = { width: 944, height: 504 };

/** The mahjong table: felt in a wooden frame on a dark ground. */
export const MahjongDesk = ({
  cloth = jadeCloth,
  flat = false,
  children,
  ...node
}: Piece<{ cloth?: Cloth; flat?: boolean }>) => (
  <node name="desk" {...node}>
    <Fill width={FAR} height={FAR} color={GROUND} />
    {flat ? (
      <node y={38}>
        <Image picture={deskFeltOf(cloth)} width={FLAT_DESK.width - 8} height={FLAT_DESK.height - 8} />
        <Image picture={desk.frame} {...FLAT_DESK} />
      </node>
    ) : (
      <DeepDesk cloth={cloth} />
    )}
    {children}
  </node>
);

const DeepDesk = ({ cloth }: { cloth: Cloth }) => (
  <node y={38}>
    <Image name="felt" picture={deskFeltOf(cloth)} width={DESK.width - 8} height={DESK.height - 8} />
    {[-1, 1].map((side) => (
      <>
        <Image picture={desk.side} x={(side * DESK.width) / 2} anchorX={0} scaleX={-side} />
        <Fill x={side * 255} y={22} width={2} height={270} angle={side * 15} opacity={40} color={0xfff6df} />
      </>
    ))}
    <Image picture={desk.rail} y={DESK.height / 2 - 4.5} width={RAIL} height={9} scaleY={-1} />
    <Image picture={desk.rail} y={6.5 - DESK.height / 2} width={RAIL} height={13} />
    <Fill y={152} width={440} height={2} opacity={40} color={0xfff6df} />
    <Fill y={-108} width={580} height={2} opacity={40} color={0xfff6df} />
  </node>
);
