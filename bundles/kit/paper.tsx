/** Paper: panels, dialogs, their titles, rows and fields. */
import { atlas, Button, Component, director, type Handler, type Recipe } from "#engine";
import { Image, type Piece, type Pressed, Text, toMeasure } from "./basics";
import { DROP_MARGIN, gold, moods, paper, SOFT_MARGIN, shadows } from "./theme";

/** The middle of a panel's picture is stretched, and all of the gradient lies in it: so it runs evenly at any height. */
const CORNER = 50;
const SIDE = 2 * CORNER + 20;
const FRETWORK = "M17 44V29a12 12 0 0 1 12-12H44M24 44V33a9 9 0 0 1 9-9H44M17 44H31V31H44V17";

/** Where fretwork is: right of and below the middle are 1. Beside a cross, its corner has none. */
const CORNERS = {
  plain: [],
  cross: [
    [0, 0],
    [0, 1],
    [1, 1],
  ],
  full: [
    [0, 0],
    [1, 0],
    [0, 1],
    [1, 1],
  ],
} as const;

const panel = toMeasure(
  (corners: keyof typeof CORNERS): Recipe => ({
    width: SIDE,
    height: SIDE,
    margin: DROP_MARGIN,
    insets: CORNER,
    draw: (pen) => {
      const corner = CORNER / SIDE;
      const fill = [[corner, paper.fill[0]] as const, [1 - corner, paper.fill[1]] as const];
      pen.shadow(shadows.drop, () =>
        pen.box(0, 0, SIDE, SIDE, { radius: 23, fill, edge: paper.edge, edgeWidth: 3 }),
      );
      pen.box(9, 9, SIDE - 18, SIDE - 18, { radius: 16, edge: paper.line, edgeWidth: 2 });
      for (const [x, y] of CORNERS[corners])
        pen.at({ x: x * SIDE, y: y * SIDE, scaleX: 1 - 2 * x, scaleY: 1 - 2 * y }, () =>
          pen.path(FRETWORK, { edge: paper.fretwork, edgeWidth: 2 }),
        );
    },
  }),
);

const pictures = atlas({
  ribbon: {
    width: 80,
    height: 52,
    margin: SOFT_MARGIN,
    insets: { left: 30, right: 30 },
    draw: (pen) =>
      pen.shadow(shadows.soft, () =>
        pen.path("M1 1h78l-16 25 16 25H1l16-25z", { height: 52, fill: moods.red.fill, edge: moods.red.edge }),
      ),
  },
  close: {
    width: 64,
    height: 64,
    margin: SOFT_MARGIN,
    draw: (pen) => {
      pen.shadow(shadows.soft, () =>
        pen.circle(32, 32, 31.5, { fill: moods.red.fill, edge: gold[0], edgeWidth: 3 }),
      );
      pen.path("M22 22l20 20M42 22l-20 20", { edge: 0xfff6df, edgeWidth: 6 });
    },
  },
  shade: {
    width: 40,
    height: 40,
    insets: 15,
    draw: (pen) => pen.box(0, 0, 40, 40, { radius: 14, fill: paper.shade }),
  },
  row: {
    width: 40,
    height: 40,
    insets: 14,
    draw: (pen) => pen.box(0, 0, 40, 40, { radius: 12, fill: paper.field, edge: paper.dots, edgeWidth: 2 }),
  },
  field: {
    width: 40,
    height: 40,
    insets: 14,
    draw: (pen) =>
      pen.box(0, 0, 40, 40, { radius: 13, fill: paper.field, edge: paper.fieldEdge, edgeWidth: 2 }),
  },
});

/** A sheet of paper with fretwork in its `corners`; small sheets are better `plain`. */
export const Panel = ({ corners = "full", ...props }: Piece<{ corners?: keyof typeof CORNERS }>) => (
  <Image picture={panel(corners)} {...props} />
);

/** The red ribbon with a title, for the upper edge of a panel. */
export const Ribbon = ({
  title,
  titleName = "title",
  children,
  ...node
}: Piece<{ title: string; titleName?: string }>) => (
  <Image picture={pictures.ribbon} width={Math.max(300, title.length * 42 + 130)} height={52} {...node}>
    <Text
      name={titleName}
      string={title}
      font="title"
      fontSize={32}
      color={0xffeec4}
      outline={moods.red.outline}
      outlineWidth={1.5}
      spacing={8}
    />
    {children}
  </Image>
);

/** How much higher a cross stands along the upper edge, where it shares the line of the title. */
const RISE = 10;

/** Keeps a cross beside what a host lays over the upper right corner, also while its dialog still grows. */
class BesideCorner extends Component {
  #moved = 0;

  override update(): void {
    const moved = this.#moved;
    if (!director.corner.width && !moved) return;
    const { node } = this;
    const { right, top } = node.worldBox;
    const { visible } = director;
    const depth = visible.top - top + Math.sign(moved) * RISE;
    const way = Math.max(0, right + moved - visible.right + director.cornerWidth(depth));
    if (way === moved) return;
    this.#moved = way;
    node.x += moved - way;
    node.y += (Math.sign(way) - Math.sign(moved)) * RISE;
  }
}

/** The red disc with a cross. It stands alone at the edge of the screen: fingers may miss it by a little. */
export const CloseButton = ({ onClick = null, data = "", children, ...node }: Piece<Pressed>) => (
  <node width={88} height={88} {...node}>
    <BesideCorner />
    <Button onClick={onClick} data={data} />
    <Image name="cross" picture={pictures.close} />
    {children}
  </node>
);

/**
 * A dialog's sheet: a panel with its title on the upper edge and a cross in the corner (none without `onClose`).
 * With `tabs`, a column of them lies along its left edge.
 */
export const DialogFrame = ({
  title,
  onClose,
  closeName = "close",
  titleName = "title",
  tabs = false,
  width = 1120,
  height = 640,
  children,
  ...node
}: Piece<{ title?: string; onClose?: Handler; closeName?: string; titleName?: string; tabs?: boolean }>) => (
  <Panel
    corners={tabs ? "plain" : onClose === undefined ? "full" : "cross"}
    width={width}
    height={height}
    {...node}
  >
    {children}
    {title !== undefined && <Ribbon name="ribbon" title={title} titleName={titleName} y={height / 2 - 4} />}
    {onClose !== undefined && (
      <CloseButton name={closeName} x={width / 2 - 15} y={height / 2 - 14} onClick={onClose} />
    )}
  </Panel>
);

/** A darker part of a panel: the ground of tabs, the head of a table. */
export const Shade = (props: Piece) => <Image picture={pictures.shade} {...props} />;

/** One row of a list. */
export const ListRow = (props: Piece) => <Image picture={pictures.row} height={76} {...props} />;

/** What an edit box lies on. */
export const FieldBox = (props: Piece) => <Image picture={pictures.field} height={62} {...props} />;
