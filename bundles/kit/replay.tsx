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

const PORTRAIT = 72;

/** The player through whose eyes the round can be seen. */
const Eyes = ({
  picture,
  data = "",
  onClick = null,
  children,
  ...node
}: Piece<Pressed & { picture: Picture | null }>) => (
  <node width={PORTRAIT} height={PORTRAIT} {...node}>
    <Toggle mark={ref("mark")} onClick={onClick} data={data} isChecked={data === "0"} />
    <Avatar name="head" picture={picture} width={62}>
      <Dimmed />
      {children}
    </Avatar>
    <Mark name="mark" sign="yes" scale={0.75} x={22} y={-20} />
  </node>
);

/** The round buttons, as large as those that a running round has in the same corner. */
const BUTTON = 56;
const GAP = 10;
/** How far the replay has come. */
const COUNT = 190;

const HEIGHT = 72;
const EDGE = 12;
/** So many portraits have room on the bar. More of them are smaller. */
const MOST_VIEWS = 4.7;

/**
 * The bar lies in the upper right corner, where nothing is in any replay, and reaches as far along the edge as there are
 * views. Folded, all is gone ("more") but the two buttons at its end, which don't move.
 *
 * Only the last button is bright: it shows two bars while the round runs ("ndPlay") and an arrow while it stands
 * ("ndPause"). The views are named "view0", "view1" ... and hand their number on.
 */
export const ReplayBar = ({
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
  const portraits = Math.min(views.length, MOST_VIEWS) * (PORTRAIT + GAP) - GAP;
  /** From the right end of the bar, one after the other. */
  let end = -EDGE;
  const next = (width: number, gap = 2 * GAP) => {
    const x = end - width / 2;
    end -= width + gap;
    return x;
  };
  const [pause, one, eyes, count] = [next(BUTTON, GAP), next(BUTTON), next(portraits), next(COUNT)];
  const [again, home] = [next(BUTTON, GAP), next(BUTTON, EDGE)];
  const bar = { width: -end, height: HEIGHT, anchorX: 1 };
  return (
    <node name="content" {...bar} {...node}>
      <NightBox name="more" {...bar}>
        <IconButton name="back" icon={signs.home} width={BUTTON} x={home} onClick={onBack} />
        <IconButton name="reset" icon={signs.again} width={BUTTON} x={again} onClick={onReset} />
        <node name="steps" x={count - COUNT / 2} y={16} anchorX={0}>
          <Layout type="row" fit="content" />
          <Text {...LINE} name="lbLocal" string={step} />
          <Text {...LINE} string=" / " />
          <Text {...LINE} name="lbCount" string={steps} />
        </node>
        <Text
          {...LINE}
          name="lbProgress"
          string={share}
          align="right"
          x={count + COUNT / 2}
          y={16}
          color={ink.number}
        />
        <Progress name="progress" dark progress={progress} x={count} y={-18} width={COUNT} />
        <node name="views" x={eyes} height={PORTRAIT} scale={Math.min(1, MOST_VIEWS / views.length)}>
          <ToggleGroup />
          <Layout type="row" fit="content" spacing={GAP} />
          {views.map((picture, i) => (
            <Eyes name={`view${i}`} picture={picture} data={String(i)} onClick={onView}>
              {head}
            </Eyes>
          ))}
        </node>
      </NightBox>
      <IconButton name="next" icon={signs.next} width={BUTTON} x={one} onClick={onNext} />
      <IconButton name="pause" mood="amber" width={BUTTON} x={pause} onClick={onPause}>
        <Image name="ndPlay" picture={signs.pause} width={36} height={36} />
        <Image name="ndPause" picture={signs.play} width={36} height={36} active={false} />
      </IconButton>
      {children}
    </node>
  );
};
const LINE = { look: "light", fontSize: 22 } as const;
