/** The river at dusk, behind the launch screen and the lobby, and the lanterns that hang before it. */
import { atlas, type Color, type Picture, picture } from "#engine";
import { FAR, Fill, Image, type Piece } from "./basics";
import { lantern } from "./enamel/lantern";

const RIDGE = { width: 1300, height: 120 };

/** The light on the river: from the zenith over the horizon to the near water, and on the hills from far to near. */
export interface Light {
  sky: readonly [Color, Color, Color, Color, Color];
  hills: readonly [Color, Color, Color];
  /** A clear night. */
  stars?: boolean;
}
export const dusk: Light = {
  sky: [0x0d3b3a, 0x2c7566, 0xecba79, 0x9ab58b, 0x0f4a40],
  hills: [0x3f7f72, 0x2a6a5d, 0x12493f],
};

const skies = new Map<Light, Picture>();
function skyIn(light: Light): Picture {
  const [zenith, sky, horizon, far, near] = light.sky;
  const fill = [zenith, [0.36, sky], [0.59, horizon], [0.735, far], near] as const;
  const known =
    skies.get(light) ?? picture({ width: 4, height: 750, draw: (pen) => pen.box(-2, 0, 8, 750, { fill }) });
  skies.set(light, known);
  return known;
}

const river = atlas({
  moon: { width: 258, height: 258, draw: (pen) => pen.glow(129, 129, 129, 129, [0xfff7dc, 0xffe9b4]) },
  halo: {
    width: 60,
    height: 60,
    draw: (pen) =>
      pen.glow(30, 30, 30, 30, [
        [0.5, "rgba(255, 233, 180, .4)"],
        [1, "rgba(255, 233, 180, 0)"],
      ]),
  },
  star: {
    width: 12,
    height: 12,
    draw: (pen) => pen.glow(6, 6, 6, 6, [0xffffff, [0.3, 0xfff3d0], [1, "rgba(255, 243, 208, 0)"]]),
  },
  ridge: {
    ...RIDGE,
    insets: { top: RIDGE.height - 4 },
    draw: (pen) => {
      const turn = (2 * Math.PI) / RIDGE.width;
      const height = (x: number) =>
        50 + 30 * Math.sin(2 * turn * x + 1) + 14 * Math.sin(5 * turn * x + 2) + 5 * Math.sin(11 * turn * x);
      const line = Array.from(
        { length: RIDGE.width / 10 + 1 },
        (_, i) => `L${i * 10} ${height(i * 10).toFixed(1)}`,
      );
      pen.path(`M0 ${RIDGE.height}${line.join("")}V${RIDGE.height}Z`, { fill: 0xffffff });
    },
  },
  boat: {
    width: 280,
    height: 120,
    draw: (pen) => {
      const wood = 0x0b2a25;
      pen.at({ x: 122, y: 66 }, () => {
        pen.path("M-120 0Q0 46 150-6L128 26Q10 52-96 26Z", { fill: wood });
        pen.path("M-30 4Q10-44 62 2Z", { fill: 0x5a3214 });
        pen.path("M96-2V-50", { edge: wood, edgeWidth: 4 });
        pen.path("M-66 0l4-34 12 2 2 32Z", { fill: wood });
        pen.circle(-56, -42, 9, { fill: wood });
        pen.path("M-72-44h32l-16-12Z", { fill: wood });
        pen.at({ x: 79, y: -67, scale: 34 / 96 }, () => lantern(pen));
      });
    },
  },
});

interface Ridge {
  y: number;
  opacity?: number;
  flip?: boolean;
  steep?: number;
}

/** As far as the hills reach: two wide monitors side by side. */
const WIDEST = 2700;

/** From far to near; `y` is where its middle line lies. */
const RIDGES: readonly Ridge[] = [
  { y: -92, opacity: 185 },
  { y: -140, opacity: 217, flip: true, steep: 1.1 },
  { y: -238, steep: 0.6 },
];

/** Thrown like dice, but always the same. */
const dice = (throws: number): number => Math.abs(Math.sin(throws * 12.9898) * 43_758.5453) % 1;

const STARS = Array.from({ length: 160 }, (_, i) => {
  const [across, up, bright] = [dice(i + 1), dice(i + 0.4), dice(i + 0.7) ** 3] as const;
  return {
    x: (across - 0.5) * WIDEST,
    y: 380 - 370 * up,
    size: 5 + 9 * bright,
    opacity: (150 + 105 * bright) * (1 - 0.6 * up),
  };
});

/** The full moon in its haze. */
export const Moon = ({ children, ...node }: Piece) => (
  <node name="moon" {...node}>
    <Image picture={river.halo} width={470} height={470} />
    <Image picture={river.moon} />
    {children}
  </node>
);

/** The boat with its lantern. */
export const Boat = (props: Piece) => <Image picture={river.boat} {...props} />;

/** The river behind the launch screen and the lobby, at dusk or in another `light`; `moon` and `boat` can be left out. */
export const River = ({
  light = dusk,
  moon = true,
  boat = true,
  children,
  ...node
}: Piece<{ light?: Light; moon?: boolean; boat?: boolean }>) => (
  <node name="river" {...node}>
    <Fill width={FAR} height={FAR} y={375 + FAR / 2 - 1} color={light.sky[0]} />
    <Image name="sky" picture={skyIn(light)} width={FAR} height={750} />
    {light.stars &&
      STARS.map(({ size, ...place }) => <Image picture={river.star} width={size} height={size} {...place} />)}
    {moon && <Moon y={125} />}
    {RIDGES.map(({ y, opacity = 255, flip = false, steep = 1 }, i) => (
      <Image
        picture={river.ridge}
        y={y + 50 * steep}
        anchorY={1}
        width={WIDEST / 1.5}
        height={FAR / steep}
        scaleX={flip ? -1.5 : 1.5}
        scaleY={steep}
        color={light.hills[i]!}
        opacity={opacity}
      />
    ))}
    {boat && <Boat name="boat" x={360} y={-192} />}
    {children}
  </node>
);

/** A lantern `cord` units below the edge of the design area at `y`; the cord goes on to the edge of any screen. */
export const Lantern = ({
  cord = 90,
  size = 64,
  children,
  ...node
}: Piece<{ cord?: number; size?: number }>) => (
  <node name="lantern" {...node}>
    <Fill width={2} height={FAR + cord} y={-cord} anchorY={0} color={0x7a4a1c} />
    <Image picture={lanternPicture} width={size} height={size} y={-cord - size / 2 + 6} />
    {children}
  </node>
);
const lanternPicture = picture({
  width: 72,
  height: 72,
  draw: (pen) => pen.at({ scale: 72 / 96 }, () => lantern(pen)),
});
