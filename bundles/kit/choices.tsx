/** What players choose with: radio and check marks with their texts, tabs, switches, sliders. */
import {
  atlas,
  Component,
  type Handler,
  Label,
  Layout,
  type Picture,
  type Recipe,
  ref,
  ScrollView,
  Toggle,
  ToggleGroup,
} from "#engine";
import { Image, type Piece, Text, toMeasure } from "./basics";
import { Shade } from "./paper";
import { gold, ink, moods, paper, SOFT_MARGIN, shadows, type TextLook } from "./theme";

const MARK = 33;

const pictures = atlas({
  radio: {
    width: MARK,
    height: MARK,
    draw: (pen) => pen.circle(16.5, 16.5, 16.5, { fill: 0xfffaf0, edge: paper.markEdge, edgeWidth: 3 }),
  },
  dot: { width: 18, height: 18, draw: (pen) => pen.circle(9, 9, 8.5, { fill: 0xd0452a }) },
  check: {
    width: MARK,
    height: MARK,
    draw: (pen) =>
      pen.box(0, 0, MARK, MARK, { radius: 8.5, fill: 0xfffaf0, edge: paper.markEdge, edgeWidth: 3 }),
  },
  tick: {
    width: 26,
    height: 26,
    draw: (pen) => pen.path("M5 13l6 7 11-14", { edge: 0xd0452a, edgeWidth: 5 }),
  },
  tab: {
    width: 40,
    height: 68,
    insets: { left: 16, right: 16 },
    draw: (pen) => pen.box(0, 0, 40, 68, { radius: 13, ...moods.red }),
  },
  switchOff: {
    width: 84,
    height: 42,
    draw: (pen) => pen.box(0, 0, 84, 42, { radius: 21, fill: paper.shade, edge: paper.fieldEdge }),
  },
  switchOn: {
    width: 84,
    height: 42,
    draw: (pen) => pen.box(0, 0, 84, 42, { radius: 21, ...moods.jade }),
  },
  knob: {
    width: 36,
    height: 36,
    margin: SOFT_MARGIN,
    draw: (pen) =>
      pen.shadow(shadows.soft, () => pen.circle(18, 18, 18, { fill: 0xfffaf0, edge: gold, edgeWidth: 3 })),
  },
});

/** Gives the text on its node the look that suits the toggle around it. */
export class ToggleText extends Component {
  plain: Partial<TextLook> = {};
  chosen: Partial<TextLook> = {};

  #shown: boolean | null = null;

  override update(): void {
    const chosen = this.node.parent!.need("", Toggle).isChecked;
    if (chosen === this.#shown) return;
    this.#shown = chosen;
    Object.assign(this.node.need("", Label), chosen ? this.chosen : this.plain);
  }
}

/** What a toggle tells, and how it begins; see `Toggle`. */
interface Choice {
  text?: string;
  textName?: string;
  checked?: boolean;
  onClick?: Handler;
  onChange?: Handler<Toggle>;
  /** Handed to the handlers, so that many toggles can share a method. */
  data?: string;
}

const marked = (box: keyof typeof pictures, mark: keyof typeof pictures) =>
  function Mark({
    text = "",
    textName = "text",
    checked = false,
    onClick = null,
    onChange = null,
    data = "",
    children,
    ...node
  }: Piece<Choice>) {
    return (
      <node width={186} height={56} anchorX={0} {...node}>
        <Toggle mark={ref("mark")} isChecked={checked} onClick={onClick} onChange={onChange} data={data} />
        <Image name="box" picture={pictures[box]} x={18} />
        <Image name="mark" picture={pictures[mark]} x={18} />
        <Text name={textName} string={text} x={44} align="left">
          <ToggleText plain={{ color: ink.paper }} chosen={{ color: ink.chosen }} />
        </Text>
        {children}
      </node>
    );
  };

/** One of several: put them below a node with a `ToggleGroup`. `x` is its left end. */
export const Radio = marked("radio", "dot");
/** On or off, by itself. `x` is its left end. */
export const Check = marked("check", "tick");

/** What a list's edges fade over, and a little of the next tab. */
const BESIDE = 70;

/** On a tab's mark: one that is chosen at the edge of a list comes into view. */
class RevealsTab extends Component {
  override onEnable(): void {
    const tab = this.node.parent!;
    let node = tab.parent;
    while (node && !node.getComponent(ScrollView)) node = node.parent;
    node?.getComponent(ScrollView)?.reveal(tab, BESIDE, 0.15);
  }
}

/** A tab on its ground; the chosen one lies on a red tablet. See {@link TabColumn}. */
export const Tab = ({
  icon,
  text = "",
  textName = "text",
  checked = false,
  onClick = null,
  onChange = null,
  data = "",
  width = 172,
  children,
  ...node
}: Piece<Choice & { icon?: Picture }>) => (
  <node width={width} height={68} {...node}>
    <Toggle mark={ref("mark")} isChecked={checked} onClick={onClick} onChange={onChange} data={data} />
    <Image name="mark" picture={pictures.tab} width={width}>
      <RevealsTab />
    </Image>
    {icon && <Image name="icon" picture={icon} x={42 - width / 2} width={38} height={38} />}
    <Text
      name={textName}
      string={text}
      font="title"
      fontSize={26}
      x={icon ? 24 : 0}
      width={width - (icon ? 76 : 28)}
      height={44}
      overflow="shrink"
    >
      <ToggleText
        plain={{ color: 0x7a5530, outline: null }}
        chosen={{ color: 0xfff6df, outline: moods.red.outline, outlineWidth: 1.5 }}
      />
    </Text>
    {children}
  </node>
);

/** The ground of tabs one below the other. */
export const TabColumn = ({ children, ...node }: Piece) => (
  <Shade width={172} {...node}>
    <ToggleGroup />
    <Layout type="column" padding={{ top: 10 }} spacing={12} />
    {children}
  </Shade>
);

/** The ground of tabs side by side. */
export const TabRow = ({ children, ...node }: Piece) => (
  <Shade height={68} {...node}>
    <ToggleGroup />
    <Layout type="row" />
    {children}
  </Shade>
);

const dots = toMeasure(
  (width: number): Recipe => ({
    width,
    height: 2,
    draw: (pen) => {
      for (let x = 0; x < width; x += 9) pen.box(x, 0, 3, 2, { fill: paper.dots });
    },
  }),
);

/** A dotted line between rows. */
export const Divider = ({ width = 822, ...props }: Piece) => (
  <Image picture={dots(width)} width={width} height={2} {...props} />
);

/** A switch that slides from one side to the other. */
export const Switch = ({
  checked = false,
  onClick = null,
  onChange = null,
  data = "",
  children,
  ...node
}: Piece<Omit<Choice, "text" | "textName">>) => (
  <node width={84} height={56} {...node}>
    <Toggle mark={ref("mark")} isChecked={checked} onClick={onClick} onChange={onChange} data={data} />
    <Image name="off" picture={pictures.switchOff} />
    <Image name="off" picture={pictures.knob} x={-21} />
    <Image name="mark" picture={pictures.switchOn}>
      <Image name="on" picture={pictures.knob} x={21} />
    </Image>
    {children}
  </node>
);
