/** Small things that say something about what they lie on: ticks, tags, stamps, pennants, a crown. */
import { atlas, ClipPlayer, Layout, type Recipe } from "#engine";
import { Image, type Piece, Text } from "./basics";
import { tablet } from "./buttons";
import { tableClips } from "./clips";
import { gold, ink, type Mood, type MoodName, moods, SOFT_MARGIN, shadows } from "./theme";

const SIZE = 40;

const disc = ({ fill }: Mood, sign: string): Recipe => ({
  width: SIZE,
  height: SIZE,
  margin: SOFT_MARGIN,
  draw: (pen) => {
    pen.shadow(shadows.soft, () => pen.circle(20, 20, 20, { fill, edge: gold[0] }));
    pen.path(sign, { edge: 0xffffff, edgeWidth: 5 });
  },
});

const pictures = atlas({
  yes: disc(moods.jade, "M11.5 20.5l6 6.5 11-13"),
  no: disc(moods.red, "M13.5 13.5l13 13M26.5 13.5l-13 13"),
  open: disc(moods.amber, "M11.5 20h.1M20 20h.1M28.5 20h.1"),
  voice: disc(moods.jade, "M11 17v6M20 11v18M29 15v10"),
  deaf: disc(moods.red, "M10 17v6M18 12v16M25 16.5l6 7M31 16.5l-6 7"),
  crown: {
    width: 68,
    height: 46,
    margin: SOFT_MARGIN,
    draw: (pen) => {
      const edge = 0x9c4a12;
      pen.shadow(shadows.soft, () =>
        pen.path("M11 40 5 13 20 24 34 6 48 24 63 13 57 40Z", {
          height: 44,
          fill: gold,
          edge,
          edgeWidth: 2.5,
        }),
      );
      pen.box(9, 36, 50, 8, { radius: 3, fill: moods.red.fill, edge, edgeWidth: 1.5 });
      for (const [x, y] of [
        [5, 12],
        [34, 6],
        [63, 12],
      ] as const)
        pen.circle(x, y, 5, { fill: moods.red.fill, edge: gold[0], edgeWidth: 1.5 });
    },
  },
  stamp: {
    width: 60,
    height: 60,
    insets: 14,
    draw: (pen) => {
      pen.box(0, 0, 60, 60, { radius: 9, fill: "rgba(255, 250, 240, .72)", edge: ink.red, edgeWidth: 4 });
      pen.box(6.5, 6.5, 47, 47, { radius: 5, edge: ink.red, edgeWidth: 1.5 });
    },
  },
  pennant: {
    width: 40,
    height: 40,
    margin: SOFT_MARGIN,
    insets: { top: 6, bottom: 16 },
    draw: (pen) =>
      pen.shadow(shadows.soft, () =>
        pen.path("M1 1H39V39L20 29 1 39Z", {
          height: 40,
          fill: moods.red.fill,
          edge: gold[0],
          edgeWidth: 1.5,
        }),
      ),
  },
});

/**
 * A disc with a sign: a tick, a cross, three dots for what is still open, bars for a voice, and a cross beside them for
 * who hears none.
 */
export const Mark = ({ sign, ...props }: Piece<{ sign: "yes" | "no" | "open" | "voice" | "deaf" }>) => (
  <Image picture={pictures[sign]} {...props} />
);

/** Sits on the portrait of whoever won. */
export const Crown = (props: Piece) => <Image picture={pictures.crown} {...props} />;

/** A few words on a plate with round ends, which is as long as they need: 自摸, 炸弹 ×3. */
export const Tag = ({
  text = "",
  textName = "text",
  mood = "red",
  height = 36,
  children,
  ...node
}: Piece<{ text?: string; textName?: string; mood?: MoodName | "night" }>) => (
  <Image picture={tablet(mood, height)} height={height} {...node}>
    <Layout type="row" fit="content" padding={{ left: height * 0.45, right: height * 0.45 }} spacing={4} />
    <Text
      name={textName}
      string={text}
      font="title"
      fontSize={Math.max(22, height * 0.64)}
      color={ink.light}
      outline={mood === "night" ? null : moods[mood].outline}
      outlineWidth={1.5}
    />
    {children}
  </Image>
);

/** A red stamp, a little askew, on what is done or decided: 已签, 大倒. Its player knows "stamp". */
export const Stamp = ({
  text = "",
  textName = "text",
  fontSize = 42,
  angle = 10,
  children,
  ...node
}: Piece<{ text?: string; textName?: string; fontSize?: number }>) => (
  <Image picture={pictures.stamp} height={fontSize * 1.5} angle={angle} {...node}>
    <Layout type="row" fit="content" padding={{ left: 18, right: 14 }} />
    <ClipPlayer clips={tableClips} />
    <Text name={textName} string={text} font="brush" fontSize={fontSize} spacing={4} color={ink.red} />
    {children}
  </Image>
);

/** Hangs from the upper edge of a card; its words stand one below the other. */
export const Pennant = ({
  text,
  textName = "text",
  children,
  ...node
}: Piece<{ text: string; textName?: string }>) => (
  <Image picture={pictures.pennant} height={text.length * 25 + 20} anchorY={1} {...node}>
    <Text
      name={textName}
      string={[...text].join("\n")}
      font="title"
      fontSize={23}
      color={ink.light}
      lineHeight={25}
      anchorY={1}
      y={-5}
    />
    {children}
  </Image>
);
