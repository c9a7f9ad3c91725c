/** The bar with which players go through a round once more. */
import {
  atlas,
  type Children,
  Component,
  type Handler,
  Layout,
  type Picture,
  type Recipe,
  ref,
  Toggle,
  ToggleGroup,
} from "#engine";
import { Image, type Piece, type Pressed, Text } from "./basics";
import { IconButton } from "./buttons";
import { Mark } from "./marks";
import { NightBox } from "./night";
import { Avatar } from "./players";
import { ink } from "./theme";
import { Progress } from "./values";

const sign = (line: string, solid = ""): Recipe => ({
  width: 40,
  height: 40,
  draw: (pen) => {
    pen.path(solid, { fill: ink.light });
    pen.path(solid + line, { edge: ink.light, edgeWidth: 5 });
  },
});

const signs = atlas({
  again: sign("M33 20a13 13 0 1 1-4-9.4M30 4V12H22"),
  pause: sign("M14 9V31M26 9V31"),
  play: sign("", "M14 9V31L30 20Z"),
  next: sign("M31 9V31", "M9 9V31L24 20Z"),
  home: sign("M5 20L20 6 35 20M10 17V33H30V17M20 33V25"),
});

/** Dims the portrait below it as long as its toggle is not checked. */
class Dimmed extends Component {
  override update(): void {
    this.node.opacity = this.node.parent!.need("", Toggle).isChecked ? 255 : 130;
  }
}

/** The player through whose eyes the round can be seen. */
const Eyes = ({
  picture,
  data = "",
  onClick = null,
  children,
  ...node
}: Piece<Pressed & { picture: Picture | null }>) => (
  <node width={72} height={72} {...node}>
    <Toggle mark={ref("mark")} onClick={onClick} data={data} isChecked={data === "0"} />
    <Avatar name="head" picture={picture} width={62}>
      <Dimmed />
      {children}
    </Avatar>
    <Mark name="mark" sign="yes" scale={0.75} x={22} y={-20} />
  </node>
);

/** Where things stand on the bar: in two lines, or in one where much lies on the table. */
const LAYOUTS = {
  high: {
    bar: { width: 900, height: 136 },
    steps: { x: -426, y: 42 },
    progress: { x: 74, y: 42, width: 490 },
    share: { x: 424, y: 42 },
    buttons: [-388, -302, -216, 388].map((x) => ({ x, y: -20 })),
    views: { x: -32, y: -20 },
  },
  low: {
    bar: { width: 980, height: 84 },
    steps: { x: -246, y: 16 },
    progress: { x: -91, y: -18, width: 310 },
    share: { x: 64, y: 16 },
    buttons: [-446, -370, -294, 446].map((x) => ({ x, y: 0 })),
    views: { x: 82, y: 0 },
  },
};

/**
 * Only the middle button is bright: it shows two bars while the round runs ("ndPlay") and an arrow while it stands
 * ("ndPause"). The views are named "view0", "view1" ... and hand their number on.
 */
export const ReplayBar = ({
  look = "high",
  step = "0",
  steps = "0",
  share = "0%",
  progress = 0,
  views = [],
  onReset = null,
  onPause = null,
  onNext = null,
  onView = null,
  onBack = null,
  head,
  children,
  ...node
}: Piece<
  {
    look?: keyof typeof LAYOUTS;
    step?: string;
    steps?: string;
    share?: string;
    progress?: number;
    views?: readonly (Picture | null)[];
    /** What goes on each portrait. */
    head?: Children;
  } & {
    [Key in "onReset" | "onPause" | "onNext" | "onView" | "onBack"]?: Handler;
  }
>) => {
  const { bar, buttons, ...at } = LAYOUTS[look];
  return (
    <NightBox name="content" {...bar} {...node}>
      <node name="steps" {...at.steps} anchorX={0}>
        <Layout type="row" fit="content" />
        <Text {...LINE} string="第 " />
        <Text {...LINE} name="lbLocal" string={step} />
        <Text {...LINE} string=" 步，共 " />
        <Text {...LINE} name="lbCount" string={steps} />
        <Text {...LINE} string=" 步" />
      </node>
      <Progress name="progress" dark progress={progress} {...at.progress} />
      <Text {...LINE} name="lbProgress" string={share} align="right" {...at.share} color={ink.number} />
      <IconButton name="reset" icon={signs.again} width={62} {...buttons[0]} onClick={onReset} />
      <IconButton name="pause" mood="amber" width={74} {...buttons[1]} onClick={onPause}>
        <Image name="ndPlay" picture={signs.pause} width={48} height={48} />
        <Image name="ndPause" picture={signs.play} width={48} height={48} active={false} />
      </IconButton>
      <IconButton name="next" icon={signs.next} width={62} {...buttons[2]} onClick={onNext} />
      {look === "high" && <Text {...LINE} string="视角" x={-74} y={-20} />}
      <node name="views" {...at.views} anchorX={0} height={72}>
        <ToggleGroup />
        <Layout type="row" fit="content" spacing={12} />
        {views.map((picture, i) => (
          <Eyes name={`view${i}`} picture={picture} data={String(i)} onClick={onView}>
            {head}
          </Eyes>
        ))}
      </node>
      <IconButton name="back" icon={signs.home} width={62} {...buttons[3]} onClick={onBack} />
      {children}
    </NightBox>
  );
};
const LINE = { look: "light", fontSize: 22 } as const;
