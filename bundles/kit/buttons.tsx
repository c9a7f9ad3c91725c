/** What players press. All of them give way under the finger and are at least 56 units high. */
import { Button, type Insets, Layout, type Picture, type Recipe } from "#engine";
import { Image, type Piece, type Pressed, Text, toMeasure } from "./basics";
import { DROP_MARGIN, gold, ink, type MoodName, moods, night, SOFT_MARGIN, shadows, shine } from "./theme";

/** A picture that keeps its round ends and is stretched between them. */
const ends = (reach: number): { width: number; insets: Partial<Insets> } => ({
  width: 2 * reach + 8,
  insets: { left: reach, right: reach },
});

const pillow = toMeasure((mood: MoodName, height: number): Recipe => {
  const { fill, edge } = moods[mood];
  const { width, insets } = ends(height / 2.6);
  return {
    width,
    height,
    insets,
    margin: DROP_MARGIN,
    draw: (pen) => {
      pen.shadow(shadows.drop, () => pen.box(0, 0, width, height, { radius: height / 3.2, fill, edge }));
      pen.box(5, 4, width - 10, height * 0.42, { radius: height / 4, fill: shine });
    },
  };
});

/** How the big button looks in a mood, for those that change it. */
export const buttonLook = (mood: MoodName, height = 68) => ({
  picture: pillow(mood, height),
  outline: moods[mood].outline,
});

/**
 * The big button: say what it does in two to four characters. Its mood says how much it matters. With an icon, whatever
 * lies on it stands in a row. A `grey` one would be refused now: a press still says why.
 */
export const ActionButton = ({
  mood = "amber",
  grey = false,
  icon,
  text = "",
  titleName = "title",
  font = "title",
  width = 200,
  height = 68,
  fontSize = Math.round(height * 0.45),
  onClick = null,
  data = "",
  children,
  ...node
}: Piece<
  Pressed & {
    mood?: MoodName;
    grey?: boolean;
    icon?: Picture | null;
    text?: string;
    titleName?: string;
    /** "text" suits a number that stands alone. */
    font?: "title" | "text";
    fontSize?: number;
  }
>) => (
  <Image picture={pillow(mood, height)} grey={grey} width={width} height={height} {...node}>
    <Button onClick={onClick} data={data} />
    {icon && <Layout type="row" align="center" spacing={6} />}
    {icon && <Image name="icon" picture={icon} width={height * 0.54} height={height * 0.54} />}
    <Text
      name={titleName}
      string={text}
      font={font}
      bold={font === "text"}
      fontSize={fontSize}
      color={0xfff6df}
      outline={grey ? ink.black : moods[mood].outline}
      outlineWidth={2}
      spacing={font === "text" ? 0 : 3}
      {...(icon ? {} : { width: width - 28, height, overflow: "shrink" })}
    />
    {children}
  </Image>
);

/** A flat plate with round ends. */
export const tablet = toMeasure((mood: MoodName | "night", height: number): Recipe => {
  const { fill, edge } = mood === "night" ? night : moods[mood];
  const { width, insets } = ends(height / 2 + 2);
  return {
    width,
    height,
    insets,
    margin: SOFT_MARGIN,
    draw: (pen) =>
      pen.shadow(shadows.soft, () =>
        pen.box(0, 0, width, height, { radius: height / 2, fill, edge, edgeWidth: 1.5 }),
      ),
  };
});

/** A small button in a row or beside a text. It is drawn smaller than it is: the finger still finds it. */
export const TextButton = ({
  mood = "jade",
  text = "",
  titleName = "title",
  width = 108,
  height = 56,
  onClick = null,
  data = "",
  children,
  ...node
}: Piece<Pressed & { mood?: MoodName | "night"; text?: string; titleName?: string }>) => (
  <node width={width} height={height} {...node}>
    <Button onClick={onClick} data={data} />
    <Image name="bg" picture={tablet(mood, 42)} width={width} height={42} />
    <Text
      name={titleName}
      string={text}
      font="title"
      fontSize={23}
      color={0xfff6df}
      outline={mood === "night" ? null : moods[mood].outline}
      outlineWidth={1.5}
      spacing={2}
      width={width - 20}
      height={42}
      overflow="shrink"
    />
    {children}
  </node>
);

const disc = toMeasure((mood: MoodName | "night", size: number): Recipe => {
  const call = mood !== "night";
  const { fill } = call ? moods[mood] : night;
  return {
    width: size,
    height: size,
    margin: call ? DROP_MARGIN : SOFT_MARGIN,
    draw: (pen) =>
      pen.shadow(call ? shadows.drop : shadows.soft, () =>
        pen.circle(size / 2, size / 2, size / 2, {
          fill,
          edge: call ? gold[0] : night.edge,
          edgeWidth: call ? 4 : 1.5,
        }),
      ),
  };
});

/** How far a button with a caption reaches below its disc. */
const CAPTION = 32;

/**
 * An icon on a dark disc with a golden edge, or on a bright one. Its place is the middle of the disc; `caption` stands below,
 * and belongs to the button.
 */
export const IconButton = ({
  icon,
  mood = "night",
  caption,
  width = 56,
  onClick = null,
  data = "",
  children,
  ...node
}: Piece<Pressed & { icon?: Picture; mood?: MoodName | "night"; caption?: string }>) => (
  <node width={width} {...below(width, caption === undefined ? 0 : CAPTION)} {...node}>
    <Button onClick={onClick} data={data} />
    <Image picture={disc(mood, width)} width={width} height={width} />
    {icon && <Image name="icon" picture={icon} width={width * 0.62} height={width * 0.62} />}
    {caption !== undefined && <Text name="caption" look="caption" string={caption} y={-width / 2 - 17} />}
    {children}
  </node>
);

const below = (width: number, more: number) => ({
  height: width + more,
  anchorY: (width / 2 + more) / (width + more),
});

/** An icon alone with its name below, for bars and columns of the lobby. */
export const IconEntry = ({
  icon,
  caption,
  size = 48,
  onClick = null,
  data = "",
  children,
  ...node
}: Piece<Pressed & { icon: Picture; caption: string; size?: number }>) => (
  <node width={size + 32} height={size + 32} {...node}>
    <Button onClick={onClick} data={data} />
    <Image name="icon" picture={icon} y={14} width={size} height={size} />
    <Text name="caption" look="caption" string={caption} y={-size / 2 - 1} />
    {children}
  </node>
);

/** A move that the table offers: 碰, 胡, 过. */
export const CallButton = ({
  mood = "red",
  text,
  width = 100,
  onClick = null,
  data = "",
  children,
  ...node
}: Piece<Pressed & { mood?: MoodName; text: string }>) => (
  <Image picture={disc(mood, width)} width={width} height={width} {...node}>
    <Button onClick={onClick} data={data} />
    <Text
      name="title"
      string={text}
      font="brush"
      fontSize={width * 0.54}
      color={0xfff6df}
      outline={moods[mood].outline}
      outlineWidth={3}
    />
    {children}
  </Image>
);
