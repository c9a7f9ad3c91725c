/** Things that show a value or a state: sliders, progress, the turning ring, red dots and seals. */
import { atlas, Component, type Handler, ProgressBar, type Recipe, ref, Slider, Sprite } from "#engine";
import { Image, type Piece, Text, toMeasure } from "./basics";
import { gold, ink, type Mood, type MoodName, moods, night, paper, SOFT_MARGIN, shadows } from "./theme";

const HEIGHT = 16;

const LOOKS = {
  track: { fill: paper.shade, edge: paper.fieldEdge },
  nightTrack: night,
  filled: moods.amber,
} as const satisfies Record<
  string,
  Pick<Mood, "fill" | "edge"> | typeof night | { fill: number; edge: number }
>;

const bar = toMeasure(
  (look: keyof typeof LOOKS, height: number): Recipe => ({
    width: height + 10,
    height,
    insets: { left: height / 2 + 1, right: height / 2 + 1 },
    draw: (pen) =>
      pen.box(0, 0, height + 10, height, {
        radius: height / 2,
        edgeWidth: 1.5,
        fill: LOOKS[look].fill,
        edge: LOOKS[look].edge,
      }),
  }),
);

const RING = 88;

const pictures = atlas({
  knob: {
    width: 40,
    height: 40,
    margin: SOFT_MARGIN,
    draw: (pen) =>
      pen.shadow(shadows.soft, () => pen.circle(20, 20, 20, { fill: 0xfffaf0, edge: gold, edgeWidth: 5 })),
  },
  ring: {
    width: RING,
    height: RING,
    draw: ({ canvas }) => {
      canvas.lineWidth = 8;
      canvas.lineCap = "butt";
      const pieces = 60;
      for (let i = 0; i < pieces; i++) {
        const begin = (i / pieces) * 1.8 * Math.PI;
        canvas.beginPath();
        canvas.arc(RING / 2, RING / 2, RING / 2 - 5, begin, begin + (2 * Math.PI) / pieces);
        canvas.strokeStyle = `rgba(255, 217, 120, ${i / pieces})`;
        canvas.stroke();
      }
    },
  },
  cell: {
    width: 32,
    height: 18,
    draw: (pen) => {
      pen.box(0, 0, 29, 18, { radius: 5, edge: ink.lightQuiet, edgeWidth: 2 });
      pen.box(29, 5, 3, 8, { radius: 1.5, fill: ink.lightQuiet });
    },
  },
  charge: {
    width: 12,
    height: 10,
    insets: { left: 3, right: 3 },
    draw: (pen) => pen.box(0, 0, 12, 10, { radius: 2, fill: 0xffffff }),
  },
  dot: { width: 18, height: 18, draw: (pen) => pen.circle(9, 9, 9, { fill: 0xe8372a, edge: 0xffffff }) },
});

/** Ends the filled part of a slider's track at the handle. */
class SliderFill extends Component {
  override update(): void {
    const slider = this.node.parent!.need("", Slider);
    this.node.width = slider.progress * slider.node.width;
  }
}

/** A value between 0 and 1 to pull: volumes. */
export const SliderBar = ({
  progress = 0,
  onChange = null,
  data = "",
  width = 300,
  children,
  ...node
}: Piece<{ progress?: number; onChange?: Handler<Slider>; data?: string }>) => (
  <node width={width} height={56} {...node}>
    <Slider handle={ref("handle")} progress={progress} onChange={onChange} data={data} />
    <Image name="track" picture={bar("track", HEIGHT)} width={width} />
    <Image name="filled" picture={bar("filled", HEIGHT)} x={-width / 2} anchorX={0} width={1}>
      <SliderFill />
    </Image>
    <Image name="handle" picture={pictures.knob} />
    {children}
  </node>
);

/** How far something has come; on dark grounds with `dark`. The `ProgressBar` is on this node. */
export const Progress = ({
  progress = 0,
  dark = false,
  width = 300,
  height = HEIGHT,
  children,
  ...node
}: Piece<{ progress?: number; dark?: boolean }>) => (
  <Image picture={bar(dark ? "nightTrack" : "track", height)} width={width} {...node}>
    <Image name="bar" picture={bar("filled", height)} width={width} />
    <ProgressBar bar={ref("bar", Sprite)} progress={progress} />
    {children}
  </Image>
);

/** What is left in a battery. The `ProgressBar` is on this node, the colour on "bar". */
export const Cell = ({ progress = 1, children, ...node }: Piece<{ progress?: number }>) => (
  <Image picture={pictures.cell} {...node}>
    <Image name="bar" picture={pictures.charge} x={-1.5} width={21} />
    <ProgressBar bar={ref("bar", Sprite)} progress={progress} />
    {children}
  </Image>
);

/** A ring to be turned while something loads. */
export const Ring = (props: Piece) => <Image picture={pictures.ring} {...props} />;

/** Something new waits here. */
export const RedDot = (props: Piece) => <Image picture={pictures.dot} {...props} />;

const seal = toMeasure(
  (mood: MoodName): Recipe => ({
    width: 38,
    height: 38,
    draw: (pen) => pen.circle(19, 19, 19, { fill: moods[mood].fill, edge: gold[0] }),
  }),
);

/** A small seal with a character or a number: 庄, 房, 3. */
export const Seal = ({
  text = "",
  mood = "red",
  textName = "text",
  children,
  ...node
}: Piece<{ text?: string; mood?: MoodName; textName?: string }>) => (
  <Image picture={seal(mood)} {...node}>
    <Text name={textName} string={text} font="title" fontSize={23} color={0xfff6df} />
    {children}
  </Image>
);
