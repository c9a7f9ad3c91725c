/** Where things are shown that one can get: cards, coloured stages, medals, prices. */
import { atlas, Button, Layout, type Paint, type Picture, type Recipe } from "#engine";
import { Image, type Piece, type Pressed, Text, toMeasure } from "./basics";
import { icons } from "./icons";
import { ring } from "./players";
import { ink, moods, paper, SOFT_MARGIN, shadows } from "./theme";

/** What a thing stands before: gold on green, diamonds on violet, what is worn on red. */
const STAGES = {
  green: [0x2d9a78, 0x17604b],
  violet: [0x7b60b8, 0x4a3683],
  red: [0xdc593a, 0x8f2619],
  amber: [0xf0cd7d, 0xcf8d3e],
  /** what is over */
  past: [0xd3c7a6, 0xb5a680],
} as const satisfies Record<string, Paint>;
export type StageName = keyof typeof STAGES;

const stage = toMeasure((mood: StageName, width: number, height: number): Recipe => {
  const radius = Math.max(height * 0.56, Math.min(width * 0.37, height * 0.7));
  return {
    width,
    height,
    draw: (pen) => {
      pen.box(0, 0, width, height, { radius: 12, fill: STAGES[mood] });
      pen.inside(0, 0, width, height, 12, () =>
        pen.circle(width / 2, height * 0.02 + radius, radius, { fill: "rgba(255, 246, 223, .2)" }),
      );
    },
  };
});

/** The coloured ground of a card, with light from above. */
export const Stage = ({
  mood = "green",
  width = 210,
  height = 140,
  ...props
}: Piece<{ mood?: StageName }>) => <Image picture={stage(mood, width, height)} {...props} />;

const card = (fill: Paint, edge: Paint, edgeWidth: number): Recipe => ({
  width: 48,
  height: 100,
  margin: SOFT_MARGIN,
  insets: { left: 20, right: 20, top: 20, bottom: 20 },
  draw: (pen) =>
    pen.shadow(shadows.soft, () => pen.box(0, 0, 48, 100, { radius: 16, fill, edge, edgeWidth })),
});

const pictures = atlas({
  plain: card([0xfffefa, 0xfaefd4], paper.line, 2),
  chosen: card([0xfff8e4, 0xffe1a0], 0xe58a1c, 4.5),
  past: card([0xf2e6cb, 0xe6d6b0], paper.line, 2),
});
export type CardLook = keyof typeof pictures;

/** A card with something on it. With `onClick`, the whole card is the button. */
export const GoodsCard = ({
  look = "plain",
  onClick,
  data = "",
  children,
  ...node
}: Piece<Partial<Pressed> & { look?: CardLook }>) => (
  <Image picture={pictures[look]} {...node}>
    {onClick !== undefined && <Button onClick={onClick} data={data} />}
    {children}
  </Image>
);

/** An amount with the currency before it. */
export const Price = ({
  icon = icons.gem,
  text,
  fontSize = 26,
  light = false,
  ...node
}: Piece<{ icon?: Picture | null; text: string; fontSize?: number; light?: boolean }>) => (
  <node height={fontSize * 1.3} {...node}>
    <Layout type="row" fit="content" spacing={fontSize * 0.25} />
    {icon && <Image picture={icon} width={fontSize * 1.15} height={fontSize * 1.15} />}
    <Text
      name="price"
      string={text}
      bold
      fontSize={fontSize}
      {...(light
        ? { color: ink.light, outline: moods.amber.outline, outlineWidth: 2 }
        : { color: ink.paper })}
    />
  </node>
);

const medal = toMeasure((mood: StageName, size: number): Recipe => {
  const rim = ring(size);
  return {
    ...rim,
    draw: (pen) => {
      pen.circle(size / 2, size / 2, size / 2 - 2, { fill: STAGES[mood] });
      rim.draw(pen);
    },
  };
});

/** A round stage in a golden ring. */
export const Medal = ({ mood = "green", width = 160, ...props }: Piece<{ mood?: StageName }>) => (
  <Image picture={medal(mood, width)} width={width} height={width} {...props} />
);
