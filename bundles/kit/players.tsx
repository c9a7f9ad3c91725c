/** People: the avatar in its golden ring, and the countdown. */
import { ClipPlayer, Mask, type Picture, picture, type Recipe, Sprite, type Stop } from "#engine";
import { Image, type Piece, Text, toMeasure } from "./basics";
import { gold, SOFT_MARGIN, shadows } from "./theme";

const ground = toMeasure(
  (size: number): Recipe => ({
    width: size,
    height: size,
    draw: (pen) => pen.circle(size / 2, size / 2, size / 2 - 1, { fill: 0xf3e6c8 }),
  }),
);

/** An icon as a portrait, for players without a picture of their own. */
export const portrait = (svg: string): Picture =>
  picture({ width: 84, height: 84, draw: (pen) => pen.svg(svg, 9, 9, 66, 66) });

/** A ring of metal, as thick as suits its size. */
export const ring = (size: number, metal: readonly Stop[] = gold): Recipe => ({
  width: size,
  height: size,
  margin: SOFT_MARGIN,
  draw: (pen) =>
    pen.shadow(shadows.soft, () =>
      pen.circle(size / 2, size / 2, size / 2, { edge: metal, edgeWidth: Math.max(4, size * 0.066) }),
    ),
});
const goldRing = toMeasure((size: number) => ring(size));

/**
 * A portrait in a golden ring, or in another frame. The picture lies on the child "head/picture", cut round, the ring
 * on the child "frame".
 */
export const Avatar = ({
  picture: shown = null,
  width = 92,
  frame = goldRing(width),
  children,
  ...node
}: Piece<{ picture?: Picture | null; frame?: Picture }>) => (
  <Image picture={ground(width)} width={width} height={width} {...node}>
    <node name="head" width={width - 8} height={width - 8}>
      <Mask shape="round" />
      <node name="picture" width={width - 8} height={width - 8}>
        <Sprite picture={shown} />
      </node>
    </node>
    <Image name="frame" picture={frame} width={width} height={width} />
    {children}
  </Image>
);

const dial = toMeasure(
  (size: number): Recipe => ({
    width: size,
    height: size,
    margin: SOFT_MARGIN,
    draw: (pen) =>
      pen.shadow(shadows.soft, () =>
        pen.circle(size / 2, size / 2, size / 2, { fill: 0xfffaf0, edge: gold, edgeWidth: size * 0.08 }),
      ),
  }),
);

const hand = toMeasure(
  (size: number): Recipe => ({
    width: size,
    height: size,
    draw: (pen) => pen.circle(size / 2, size / 2, size * 0.38, { edge: 0xe2553a, edgeWidth: size * 0.065 }),
  }),
);

const alarm = toMeasure(
  (size: number): Recipe => ({
    width: size,
    height: size,
    draw: (pen) => pen.circle(size / 2, size / 2, size * 0.43, { fill: [0xf0654a, 0xb8261a] }),
  }),
);

/**
 * The turn's countdown: the ring on "ring" empties by its sprite's `fillRange`, the seconds stand on "time". A picture on
 * "face" covers the plain dial, and "alarm" all of it when time is short.
 */
export const Dial = ({
  seconds = "",
  width = 74,
  fontSize = width * 0.38,
  left = 1,
  children,
  ...node
}: Piece<{ seconds?: string; fontSize?: number; left?: number }>) => (
  <Image picture={dial(width)} width={width} height={width} {...node}>
    <ClipPlayer />
    <node name="face">
      <Sprite sizeMode="picture" />
    </node>
    <node name="ring" width={width} height={width}>
      <Sprite picture={hand(width)} fill="radial" fillRange={-left} />
    </node>
    <Text
      name="time"
      string={seconds}
      width={width * 0.54}
      overflow="shrink"
      fontSize={fontSize}
      color={0x5b2a12}
    />
    <Image name="alarm" picture={alarm(width)} width={width} height={width} active={false}>
      <Text name="time" string={seconds} fontSize={fontSize * 1.15} color={0xfff6df} bold />
    </Image>
    {children}
  </Image>
);
