/** What players say: a bubble beside the speaker, as long as the words need. */
import { atlas, ClipPlayer, type Color, Layout, type Recipe } from "#engine";
import { Image, type Piece, Text } from "./basics";
import { drawPointer, POINTER, type Side } from "./callouts";
import { tableClips } from "./clips";
import { DROP_MARGIN, ink, paper, shadows } from "./theme";

const HEIGHT = 60;
const WIDTH = 110;
/** How far the pointer of a bubble above or below stands from its left end. */
const TIP = 46;

/** The bubble lies in the picture's middle, its pointer in the border that is never stretched. */
const bubble = (side: Side): Recipe => {
  const [left, right, top, bottom] = (["right", "left", "below", "above"] as const).map((other) =>
    other === side ? POINTER - 3 : 0,
  ) as [number, number, number, number];
  const tip = {
    right: { x: left + 3, y: HEIGHT / 2, angle: 180 },
    left: { x: WIDTH - 3, y: HEIGHT / 2, angle: 0 },
    below: { x: TIP, y: top + 3, angle: -90 },
    above: { x: TIP, y: HEIGHT - 3, angle: 90 },
  }[side];
  return {
    width: WIDTH + left + right,
    height: HEIGHT + top + bottom,
    margin: DROP_MARGIN,
    insets: { left: left + TIP + 20, right: right + 24 },
    draw: (pen) => {
      const look = { edge: paper.edge, edgeWidth: 3 };
      pen.shadow(shadows.drop, () =>
        pen.box(left, top, WIDTH, HEIGHT, { radius: 26, fill: paper.fill, ...look }),
      );
      pen.at(tip, () => drawPointer(pen, { fill: 0xfaf2df, breadth: 32, ...look }));
    },
  };
};

const pictures = atlas({
  left: bubble("left"),
  right: bubble("right"),
  above: bubble("above"),
  below: bubble("below"),
});

/** Its place is where it points: the speaker's edge, with the bubble on the named side of it. Its player knows "pop". */
export const Bubble = ({
  side = "right",
  text = "",
  textName = "des",
  color = ink.paper,
  x = 0,
  children,
  ...node
}: Piece<{ side?: Side; text?: string; textName?: string; color?: Color }>) => {
  const { height } = pictures[side];
  const anchor = {
    right: { x, anchorX: 0 },
    left: { x, anchorX: 1 },
    above: { x: x - TIP, anchorX: 0, anchorY: 0 },
    below: { x: x - TIP, anchorX: 0, anchorY: 1 },
  }[side];
  const free = { left: side === "right" ? POINTER : 0, right: side === "left" ? POINTER : 0 };
  return (
    <Image picture={pictures[side]} {...anchor} {...node}>
      <Layout type="row" fit="content" padding={{ left: 24 + free.left, right: 24 + free.right }} />
      <ClipPlayer clips={tableClips} />
      <Text name={textName} string={text} fontSize={24} color={color} y={middleOf(side, height)} />
      {children}
    </Image>
  );
};

/** The middle of the bubble itself, from the edge at which it is held. */
const middleOf = (side: Side, height: number): number =>
  side === "above" ? height - HEIGHT / 2 : side === "below" ? HEIGHT / 2 - height : 0;
