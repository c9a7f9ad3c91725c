/** Dark glass with a golden edge: what floats over the tables and the river. */
import { atlas, Button, type Handler, type Picture } from "#engine";
import { FAR, Fill, Image, type Piece, Text } from "./basics";
import { tablet } from "./buttons";
import { gold, moods, night, SOFT_MARGIN, shadows } from "./theme";

const pictures = atlas({
  box: {
    width: 40,
    height: 50,
    margin: SOFT_MARGIN,
    insets: { left: 14, right: 14, top: 14, bottom: 14 },
    draw: (pen) =>
      pen.shadow(shadows.soft, () =>
        pen.box(0, 0, 40, 50, { radius: 12, fill: night.fill, edge: night.edge, edgeWidth: 1.2 }),
      ),
  },
  strip: {
    width: 8,
    height: 96,
    insets: { top: 4 },
    draw: (pen) => {
      pen.box(-2, 1, 12, 97, { fill: night.fill });
      pen.box(-2, 0, 12, 2.5, { fill: gold });
    },
  },
  plus: {
    width: 34,
    height: 34,
    draw: (pen) => {
      pen.circle(17, 17, 17, moods.jade);
      pen.path("M9 17h16M17 9v16", { edge: 0xffffff, edgeWidth: 3.5 });
    },
  },
});

/** A bar with round ends: the room's number and time, a name with its avatar, a number. */
export const NightBar = ({ height = 46, ...props }: Piece) => (
  <Image picture={tablet("night", height)} height={height} {...props} />
);

/** A box with small round corners: the plate below an avatar, a menu, a hint. */
export const NightBox = (props: Piece) => <Image picture={pictures.box} {...props} />;

/** The strip along the lower edge of a screen, with a golden line on top; on tall screens it goes on below its box. */
export const NightStrip = ({ width = FAR, height = 96, children, ...node }: Piece) => (
  <Image picture={pictures.strip} width={width} height={height} {...node}>
    <Fill width={width} height={FAR} y={-height / 2} anchorY={1} color={0x0b2a25} opacity={235} />
    {children}
  </Image>
);

/** How much gold or diamonds somebody has, and the way to more. */
export const MoneyChip = ({
  icon,
  amount = "0",
  amountName = "amount",
  width = 230,
  onPlus,
  children,
  ...node
}: Piece<{ icon: Picture; amount?: string; amountName?: string; onPlus?: Handler }>) => (
  <NightBar width={width} height={42} {...node}>
    <Image name="icon" picture={icon} x={-width / 2 + 20} width={46} height={46} />
    <Text
      name={amountName}
      look="number"
      string={amount}
      x={onPlus === undefined ? 20 : 1}
      width={width - (onPlus === undefined ? 64 : 100)}
      height={42}
      overflow="shrink"
    />
    {onPlus !== undefined && (
      <node name="plus" x={width / 2 - 28} width={56} height={56}>
        <Button onClick={onPlus} />
        <Image picture={pictures.plus} />
      </node>
    )}
    {children}
  </NightBar>
);

/** One line that tells something and goes. */
export const ToastBox = ({
  string = "",
  textName = "text",
  width = 520,
  ...props
}: Piece<{ string?: string; textName?: string }>) => (
  <NightBar width={width} height={60} {...props}>
    <Text name={textName} look="light" string={string} fontSize={24} />
  </NightBar>
);
