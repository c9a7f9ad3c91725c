/** The paper fan that rises behind a result and says how it went for the player. */
import { atlas, type Color, type Recipe, type Stop } from "#engine";
import { Image, type Piece, Text } from "./basics";

const RADIUS = 252;
/** The lower part of the half circle is always behind the sheet. */
const SHOWN = 210;
const RISE = 180;

interface Verdict {
  /** The rim, the folds of the paper, the letters and what lies around them. */
  rim: readonly Stop[];
  folds: readonly [light: readonly Stop[], dark: readonly Stop[]];
  letters: { color: Color; outline: Color };
}

const VERDICTS = {
  won: {
    rim: [0xe2432c, 0xb92a1a],
    folds: [
      [0xffefc0, 0xf6c65e],
      [0xf9d27a, 0xeeb03f],
    ],
    letters: { color: 0xc0261a, outline: 0xfff3d4 },
  },
  lost: {
    rim: [0x8fae9f, 0x54786a],
    folds: [
      [0xd5e2da, 0xafc6ba],
      [0xc0d3c8, 0x9db8ab],
    ],
    letters: { color: 0x1c5748, outline: 0xeef5f0 },
  },
  drawn: {
    rim: [0xf0b548, 0xb9772a],
    folds: [
      [0xfbf0d6, 0xe7cf9c],
      [0xf2dfb6, 0xdcbd80],
    ],
    letters: { color: 0x8a4a05, outline: 0xfff6df },
  },
} as const satisfies Record<string, Verdict>;
export type VerdictName = keyof typeof VERDICTS;

const FOLDS = 17;

/** The right half of the fan; the left one is its mirror image. */
const half = ({ rim, folds }: Verdict): Recipe => ({
  width: RADIUS,
  height: SHOWN,
  draw: (pen) => {
    const reach = RADIUS - 8;
    const onRim = (fold: number) => {
      const angle = (fold * Math.PI) / FOLDS;
      return `${reach * Math.sin(angle)} ${RADIUS - reach * Math.cos(angle)}`;
    };
    pen.circle(0, RADIUS, RADIUS, { fill: rim });
    for (let i = 0; i <= FOLDS / 2; i++)
      pen.path(`M0 ${RADIUS}L${onRim(i - 0.5)}A${reach} ${reach} 0 0 1 ${onRim(i + 0.52)}Z`, {
        height: SHOWN,
        fill: folds[i % 2]!,
      });
    pen.circle(0, RADIUS, RADIUS - 15, { edge: rim, edgeWidth: 2 });
  },
});

const pictures = atlas({ won: half(VERDICTS.won), lost: half(VERDICTS.lost), drawn: half(VERDICTS.drawn) });

/** Stands on the upper edge of the sheet, which hides its lower end. */
export const ResultFan = ({
  verdict,
  title,
  titleName = "title",
  scale = 1,
  y = 0,
  children,
  ...node
}: Piece<{ verdict: VerdictName; title: string; titleName?: string; scale?: number; y?: number }>) => (
  // A small one stands a little higher, or the sheet's ribbon would hide the feet of its letters. Its lower end stays hidden.
  <node name="fan" scale={scale} y={y + Math.min((1 - scale) * 20, scale * (SHOWN - RISE))} {...node}>
    {[1, -1].map((side) => (
      <Image picture={pictures[verdict]} anchorX={0} anchorY={1} y={RISE} scaleX={side} />
    ))}
    <Text
      name={titleName}
      string={title}
      font="brush"
      fontSize={112}
      spacing={6}
      y={RISE * 0.47}
      outlineWidth={7}
      {...VERDICTS[verdict].letters}
    />
    {children}
  </node>
);
