/** Light and colour for great moments: a glow, rays behind everything, petals that come down. */
import { atlas, type Color, Component, type Recipe, type Stop, tween } from "#engine";
import { FAR, Image, type Piece } from "./basics";
import { gold } from "./theme";

/** Large enough to keep its edges smooth over the whole screen. */
const WEDGE = { width: 100, height: 500 };

const petal = (colors: readonly Stop[]): Recipe => ({
  width: 30,
  height: 18,
  draw: (pen) => pen.path("M1 12C7 1 22 0 29 5 24 17 9 20 1 12Z", { fill: colors, height: 18 }),
});

const pictures = atlas({
  /** A ray with its origin at the lower end. */
  ray: {
    ...WEDGE,
    draw: (pen) =>
      pen.path(`M0 0H${WEDGE.width}L${WEDGE.width / 2} ${WEDGE.height}Z`, {
        height: WEDGE.height,
        fill: ["rgba(255, 226, 140, 0)", [0.5, "rgba(255, 226, 140, .13)"], "rgba(255, 236, 170, .5)"],
      }),
  },
  glow: {
    width: 90,
    height: 90,
    draw: (pen) =>
      pen.glow(45, 45, 45, 45, [
        [0.45, "rgba(255, 208, 92, .95)"],
        [0.7, "rgba(255, 208, 92, .4)"],
        [1, "rgba(255, 208, 92, 0)"],
      ]),
  },
  red: petal([0xff9a84, 0xe0503f]),
  cream: petal([0xfff6d0, 0xf0d68a]),
  foil: { width: 12, height: 20, draw: (pen) => pen.box(0, 0, 12, 20, { radius: 2, fill: gold }) },
});

/** Lies behind what counts now: whose turn it is, the tile that won. */
export const Glow = ({ width = 180, height = width, ...props }: Piece) => (
  <Image picture={pictures.glow} width={width} height={height} {...props} />
);

const RAYS = 16;

/** A dark screen makes them greenish without it. */
export const EMBER = 0xffdfb8;

/** Light from one point over the whole screen. */
export const Rays = ({ color = 0xffffff, children, ...node }: Piece<{ color?: Color }>) => (
  <node name="rays" {...node}>
    {Array.from({ length: RAYS }, (_, i) => (
      <Image
        picture={pictures.ray}
        color={color}
        anchorY={0}
        width={(WEDGE.width / WEDGE.height) * 1100}
        height={1100}
        angle={(i * 360) / RAYS}
      />
    ))}
    {children}
  </node>
);

/** Lets what lies on its node come down to where the prefab puts it, once. */
class Settles extends Component {
  override start(): void {
    for (const [i, { x, y, angle }] of this.node.children.entries()) {
      const child = this.node.children[i]!;
      const seconds = 1.1 + (i % 5) * 0.22;
      child.setPosition(x + (i % 2 ? 70 : -70), y + 420);
      child.angle = angle + 300;
      tween(child).to(seconds, { x, y, angle }, "quadOut").start();
    }
  }
}

/** Where petals and foil come to rest: at the sides, clear of what is read in the middle and in the upper left corner. */
const PLACES: readonly (readonly [keyof typeof pictures, x: number, y: number, angle: number])[] = [
  ["cream", -612, 172, 12],
  ["cream", -528, 196, 62],
  ["foil", -396, 196, 68],
  ["red", -310, 286, 14],
  ["red", -373, 252, 24],
  ["foil", -470, 120, 8],
  ["foil", -560, 20, 60],
  ["cream", -497, 30, 6],
  ["red", -613, 61, 74],
  ["red", -481, -204, 46],
  ["cream", -610, -240, 38],
  ["foil", -545, -290, -80],
  ["cream", 306, 284, -42],
  ["foil", 436, 282, -10],
  ["red", 371, 263, 18],
  ["red", 470, 238, -14],
  ["foil", 612, 246, -60],
  ["cream", 484, 128, 66],
  ["red", 520, 32, 16],
  ["foil", 540, 76, -42],
  ["cream", 490, -100, -20],
  ["red", 569, -129, 40],
  ["foil", 500, -230, -8],
  ["cream", 540, -180, 20],
];

/** Petals and gold foil for the winner. They fall once and lie still, `below` what is read at the sides. */
export const Petals = ({ below = FAR, children, ...node }: Piece<{ below?: number }>) => (
  <node name="petals" {...node}>
    <Settles />
    {PLACES.filter(([, , y]) => y < below).map(([kind, x, y, angle]) => (
      <Image picture={pictures[kind]} x={x} y={y} angle={angle} />
    ))}
    {children}
  </node>
);
