/** Places for more than can be seen at once: lists of rows, scrolling tabs, arrows to turn pages. */
import {
  Button,
  type Color,
  Component,
  clamp,
  type Handler,
  Layout,
  ListView,
  Mask,
  type Picture,
  picture,
  ref,
  ScrollBar,
  ScrollView,
  ToggleGroup,
} from "#engine";
import { Image, type Piece, Text } from "./basics";
import { Shade } from "./paper";
import { moods, paper, paperAt, SOFT_MARGIN, shadows } from "./theme";

/** Seen as long as there is more behind this edge. */
class FadesAtEnd extends Component {
  view!: ScrollView;
  edge: "top" | "bottom" | "left" | "right" = "bottom";

  override update(): void {
    const { range, offset } = this.view;
    const behind = {
      top: offset.y,
      bottom: range.y - offset.y,
      left: offset.x,
      right: range.x - offset.x,
    };
    this.node.opacity = clamp(behind[this.edge] * 8, 0, 255);
  }
}

const FADE = 56;
const fade = picture({
  width: 8,
  height: FADE,
  insets: { left: 3, right: 3 },
  draw: (pen) =>
    pen.box(-2, 0, 12, FADE + 2, { fill: ["rgba(255, 255, 255, 0)", "rgba(255, 255, 255, .95)"] }),
});
const thumb = picture({
  width: 6,
  height: 16,
  insets: { top: 5, bottom: 5 },
  draw: (pen) => pen.box(0, 0, 6, 16, { radius: 3, fill: 0xffffff }),
});

/** Lists take nearly the whole height of their panel. */
const LIST_ENDS = [paperAt(0.07), paperAt(0.9)] as const;

/**
 * Lies on the node of a `ScrollView` and says that it has more to show: an edge with something behind it fades into the
 * `ground`, which may be another one above than below, and a thin bar on the right tells where one is.
 */
export const ScrollHints = ({
  width = 0,
  height = 0,
  ground = LIST_ENDS,
  bar = true,
}: {
  width?: number;
  height?: number;
  ground?: readonly [above: Color, below: Color];
  bar?: boolean;
}) => (
  <node name="hints" width={width} height={height} zIndex={1}>
    {(["top", "bottom"] as const).map((edge) => (
      <Image
        name={edge}
        picture={fade}
        color={ground[edge === "top" ? 0 : 1]}
        width={width}
        y={((edge === "top" ? 1 : -1) * (height - FADE)) / 2}
        scaleY={edge === "top" ? -1 : 1}
      >
        <FadesAtEnd edge={edge} view={ref("../..", ScrollView)} />
      </Image>
    ))}
    {bar && (
      <node name="track" width={6} height={height - 12} x={width / 2 - 4}>
        <Image name="thumb" picture={thumb} color={paper.markEdge}>
          <ScrollBar view={ref("../../..", ScrollView)} />
        </Image>
      </node>
    )}
  </node>
);

/** Keeps the ends of a row where they are, however long it is on this screen. */
class Ends extends Component {
  override update(): void {
    const { width, anchorX } = this.node.parent!;
    const left = FADE / 2 - anchorX * width;
    for (const end of this.node.children) end.x = end.name === "left" ? left : left + width - FADE;
  }
}

/** The same for a row that scrolls sideways. */
export const SideHints = ({ height, ground }: { height: number; ground: Color }) => (
  <node name="hints" zIndex={1}>
    <Ends />
    {(["left", "right"] as const).map((edge) => (
      <Image name={edge} picture={fade} color={ground} width={height} angle={edge === "left" ? -90 : 90}>
        <FadesAtEnd edge={edge} view={ref("../..", ScrollView)} />
      </Image>
    ))}
  </node>
);

/** An empty list: what it will hold, and how it stands. */
export const Nothing = ({ icon, text, children, ...node }: Piece<{ icon: Picture; text: string }>) => (
  <node name="nothing" {...node}>
    <Image picture={icon} width={104} height={104} y={52} opacity={170} />
    <Text look="note" string={text} fontSize={26} y={-34} />
    {children}
  </node>
);

/** Tabs one below the other on their ground, which scroll. They lie on "view/content". */
export const TabList = ({ width = 172, height = 580, children, ...node }: Piece) => (
  <Shade width={width} height={height} {...node}>
    <node name="view" width={width} height={height - 16}>
      <Mask />
      <ScrollView content={ref("content")} />
      <node name="content" width={width}>
        <ToggleGroup />
        <Layout type="column" spacing={7} fit="content" />
        {children}
      </node>
      <ScrollHints width={width} height={height - 16} ground={[paper.shade, paper.shade]} bar={false} />
    </node>
  </Shade>
);

/** A list of rows that are all copies of the one inside. The `ListView` is on this node. */
export const RowList = ({
  spacing = 10,
  width = 0,
  height = 0,
  children,
  ...node
}: Piece<{ spacing?: number }>) => (
  <node width={width} height={height} {...node}>
    <Mask />
    <ListView template={ref("row")} spacing={spacing} />
    {children}
    <ScrollHints width={width} height={height} bar={false} />
  </node>
);

const arrow = picture({
  width: 44,
  height: 44,
  margin: SOFT_MARGIN,
  draw: (pen) => {
    pen.shadow(shadows.soft, () => pen.circle(22, 22, 22, moods.jade));
    pen.path("M18 13l10 9-10 9", { edge: 0xfff6df, edgeWidth: 5 });
  },
});

/** Turns to what lies before (`to` left) or after. */
export const ArrowButton = ({
  to,
  onClick,
  children,
  ...node
}: Piece<{ to: "left" | "right"; onClick: Handler }>) => (
  <node width={60} height={60} {...node}>
    <Button onClick={onClick} />
    <Image name="arrow" picture={arrow} scaleX={to === "left" ? -1 : 1} />
    {children}
  </node>
);
