/** Numbers that are set step by step. */
import { atlas, Button, type Children, type Handler, type Recipe } from "#engine";
import { Image, type Piece, Text } from "./basics";
import { moods, SOFT_MARGIN, shadows } from "./theme";

const SIZE = 40;

const disc = (sign: string): Recipe => ({
  width: SIZE,
  height: SIZE,
  margin: SOFT_MARGIN,
  draw: (pen) => {
    pen.shadow(shadows.soft, () => pen.circle(SIZE / 2, SIZE / 2, SIZE / 2, moods.jade));
    pen.path(sign, { edge: 0xfff6df, edgeWidth: 5 });
  },
});

const pictures = atlas({ less: disc("M12 20H28"), more: disc("M12 20H28M20 12V28") });

/** Drawn smaller than it is: the finger still finds it. */
const Step = ({
  picture,
  onClick,
  data,
  ...node
}: Piece<{ picture: keyof typeof pictures; onClick: Handler; data: string }>) => (
  <node name={picture} width={56} height={56} {...node}>
    <Button onClick={onClick} data={data} />
    <Image name="sign" picture={pictures[picture]} />
  </node>
);

/**
 * A value with a button before it that lowers it, and one behind it that raises it. Both get `data`. A `field` in place
 * of the text lets the player type it.
 */
export const Stepper = ({
  text = "",
  field,
  onLess,
  onMore,
  data = "",
  width = 230,
  children,
  ...node
}: Piece<{ text?: string; field?: Children; onLess: Handler; onMore: Handler; data?: string }>) => (
  <node width={width} height={56} {...node}>
    <Step picture="less" x={28 - width / 2} onClick={onLess} data={data} />
    <Step picture="more" x={width / 2 - 28} onClick={onMore} data={data} />
    {field ?? <Text name="value" string={text} width={width - 112} height={40} overflow="shrink" />}
    {children}
  </node>
);
