/** The large cards of the lobby: a coloured sheet with a golden line, a game's name and things that peep out. */
import {
  Button,
  type Children,
  type Color,
  type Handler,
  Mask,
  type Pen,
  type Picture,
  picture,
  type Recipe,
} from "#engine";
import { Image, type Part, Text } from "./basics";
import { DROP_MARGIN, shadows } from "./theme";

/** The sheet, the pool of light on it and the outline of the letters. */
export interface Hue {
  sheet: Color;
  light: Color;
  outline: Color;
}

export const hues = {
  red: { sheet: 0xb63a24, light: 0xef8a4b, outline: 0x6f170c },
  blue: { sheet: 0x2567a8, light: 0x59b0dc, outline: 0x0e3560 },
  green: { sheet: 0x1c7a5d, light: 0x63c79d, outline: 0x0a4331 },
  violet: { sheet: 0x6a4a9c, light: 0xa98be0, outline: 0x34205a },
  brown: { sheet: 0xa5601a, light: 0xf0b352, outline: 0x5a2f06 },
  teal: { sheet: 0x1d5a63, light: 0x56a9ad, outline: 0x0b2f35 },
} as const satisfies Record<string, Hue>;

const light = picture({
  width: 200,
  height: 200,
  draw: (pen) => pen.circle(100, 100, 100, { fill: 0xffffff }),
});

/** The pool of light on a sheet, for pictures that are drawn in one piece. */
export function lightPool(pen: Pen, color: Color, x: number, y: number, radius: number): void {
  const { canvas } = pen;
  canvas.globalAlpha *= 0.55;
  pen.circle(x, y, radius, { fill: color });
  canvas.globalAlpha /= 0.55;
}

const SIDE = 60;
const sheets = new Map<Hue, Picture>();
const line = picture({
  width: SIDE,
  height: SIDE,
  insets: 22,
  draw: (pen) => pen.box(4, 4, SIDE - 8, SIDE - 8, { radius: 17, edge: "rgba(255, 226, 160, .85)" }),
});

function sheetOf(hue: Hue): Picture {
  let sheet = sheets.get(hue);
  if (!sheet) {
    const draw: Recipe["draw"] = (pen) => {
      pen.shadow(shadows.drop, () => pen.box(0, 0, SIDE, SIDE, { radius: 20, fill: hue.sheet }));
      const gleam = [
        [0.35, "rgba(255, 255, 255, .2)"],
        [0.65, "rgba(255, 255, 255, 0)"],
      ] as const;
      pen.box(0, 0, SIDE, SIDE, { radius: 20, fill: gleam });
    };
    sheets.set(hue, (sheet = picture({ width: SIDE, height: SIDE, margin: DROP_MARGIN, insets: 21, draw })));
  }
  return sheet;
}

/** A game, or a family of games, to enter. `art` peeps out of the sheet and is cut off at its golden line. */
export const Poster = ({
  hue,
  title,
  subtitle = "",
  large = false,
  art,
  width = 238,
  height = 210,
  onClick = null,
  data = "",
  children,
  ...node
}: Part<{
  hue: Hue;
  title: string;
  subtitle?: string;
  /** Title and subtitle in the middle, for the sheet that everybody should see first. */
  large?: boolean;
  art?: Children;
  onClick?: Handler;
  data?: string;
}>) => {
  const pool = Math.min(width, height) * (large ? 1 : 1.1) + (large ? 0 : Math.max(0, width - height) * 0.9);
  const x = large ? 0 : 22 - width / 2;
  const align = large ? "center" : "left";
  return (
    <Image picture={sheetOf(hue)} width={width} height={height} {...node}>
      <Button onClick={onClick} data={data} />
      <node name="art" width={width - 12} height={height - 12}>
        <Mask radius={15} />
        <Image
          picture={light}
          x={width * 0.22}
          y={-height * 0.16}
          width={pool}
          height={pool}
          color={hue.light}
          opacity={140}
        />
        {art}
      </node>
      <Image picture={line} width={width} height={height} />
      <Text
        name="title"
        string={title}
        font="brush"
        fontSize={large ? 68 : 38}
        color={0xfff6df}
        outline={hue.outline}
        outlineWidth={large ? 4 : 3}
        spacing={large ? 6 : 2}
        align={align}
        x={x}
        y={height / 2 - (large ? 66 : 40)}
      />
      <Text
        name="subtitle"
        look="light"
        string={subtitle}
        fontSize={large ? 21 : 17}
        opacity={230}
        align={align}
        x={x + (large ? 0 : 2)}
        y={height / 2 - (large ? 120 : 74)}
      />
      {children}
    </Image>
  );
};
