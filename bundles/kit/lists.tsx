/** Places for more than can be seen at once: lists of rows, scrolling tabs, arrows to turn pages. */
import { Button, type Handler, Layout, ListView, Mask, picture, ref, ScrollView, ToggleGroup } from "#engine";
import { Image, type Piece } from "./basics";
import { Shade } from "./paper";
import { moods, SOFT_MARGIN, shadows } from "./theme";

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
    </node>
  </Shade>
);

/** A list of rows that are all copies of the one inside. The `ListView` is on this node. */
export const RowList = ({ spacing = 10, children, ...node }: Piece<{ spacing?: number }>) => (
  <node {...node}>
    <Mask />
    <ListView template={ref("row")} spacing={spacing} />
    {children}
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
