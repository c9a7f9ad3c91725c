/** The large cards of the lobby: a coloured sheet with a golden line, a game's name and things that peep out. */
import {
  Button,
  type Children,
  type Color,
  Component,
  type Handler,
  Label,
  Mask,
  type Pen,
  type Picture,
  picture,
  type Recipe,
} from "#engine";
import { Image, type Piece, Text } from "./basics";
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

/** The measures of a poster at which its letters and things have their own size, and where the letters stand then. */
const DRAWN = {
  large: { width: 330, height: 440, title: { size: 68, y: -66 }, subtitle: { size: 24, y: -122 } },
  small: { width: 238, height: 206, title: { size: 42, y: -42 }, subtitle: { size: 22, y: -79 } },
} as const;
const LEFT = 22;
/** How far three things in a fan reach from its middle, and five; and how far they stay away from a sheet's edge. */
const FAN = { side: 155, top: 80, bottom: 102 } as const;
const WIDE_FAN = { side: 232, top: 80, bottom: 144 } as const;
const CLEAR = 24;

/** Keeps what is on a poster in its place, and as large as the sheet allows. */
class PosterShape extends Component {
  large = false;

  override onLoad(): void {
    this.node.on("size", this.#fit);
    this.#fit();
  }

  #fit = (): void => {
    const { node, large } = this;
    const { width, height } = node;
    const drawn = DRAWN[large ? "large" : "small"];
    const grown = Math.min(width / drawn.width, height / drawn.height);
    // Beside the letters things are seen whole, below them they peep out.
    const beside = !large && width > 1.8 * height;
    for (const name of ["title", "subtitle"] as const) {
      const { size, y } = drawn[name];
      node.need(name, Label).fontSize = Math.round(size * (name === "title" ? grown : Math.min(grown, 1.15)));
      node
        .need(name)
        .setPosition(
          large ? 0 : LEFT * grown - width / 2,
          height / 2 + y * grown - (beside ? 0.18 * height : 0),
        );
    }

    node.need("line").setSize(width, height);
    node.need("art").setSize(width - 12, height - 12);
    const light = node.need("art/light");
    light.width = light.height = large ? width : 1.1 * height + 0.4 * Math.max(0, width - height);
    light.setPosition(0.22 * width, -0.16 * height);

    // A sheet that is much wider than high has room for more things.
    const wide = node.find("art/wide");
    const long = !large && width > 2.3 * height;
    if (wide) wide.active = long;
    const usual = node.need("art/things");
    usual.active = !wide?.active;
    if (large) {
      usual.scale = grown;
      usual.setPosition(0, -0.17 * height);
      return;
    }
    const things = wide?.active ? wide : usual;
    const { side, top, bottom } = wide?.active ? WIDE_FAN : FAN;
    things.scale = beside
      ? Math.min((height - 2 * CLEAR) / (top + bottom), (0.45 * width) / (2 * side))
      : Math.min(0.68 * grown, (width / 2 - CLEAR) / side);
    const right = width / 2 - CLEAR - side * things.scale;
    things.setPosition(
      width > 1.4 * height ? right : 0,
      beside ? ((bottom - top) / 2) * things.scale : -0.22 * height,
    );
  };
}

/**
 * A game, or a family of games, to enter. `art` is drawn for the middle of a large sheet; it peeps out of smaller ones
 * and is cut off at their golden line.
 */
export const Poster = ({
  hue,
  title,
  subtitle = "",
  large = false,
  art,
  wideArt,
  width = 238,
  height = 210,
  onClick = null,
  data = "",
  children,
  ...node
}: Piece<{
  hue: Hue;
  title: string;
  subtitle?: string;
  /** Title and subtitle in the middle, for the sheet that everybody should see first. */
  large?: boolean;
  art?: Children;
  /** Instead of it on sheets that are very wide: a fan of five. */
  wideArt?: Children;
  onClick?: Handler;
  data?: string;
}>) => (
  <Image picture={sheetOf(hue)} width={width} height={height} {...node}>
    <PosterShape large={large} />
    <Button onClick={onClick} data={data} />
    <node name="art">
      <Mask radius={15} />
      <Image name="light" picture={light} color={hue.light} opacity={140} />
      <node name="things">{art}</node>
      {wideArt && <node name="wide">{wideArt}</node>}
    </node>
    <Image name="line" picture={line} />
    <Text
      name="title"
      string={title}
      font="brush"
      color={0xfff6df}
      outline={hue.outline}
      outlineWidth={large ? 4 : 3}
      spacing={large ? 6 : 2}
      align={large ? "center" : "left"}
    />
    <Text name="subtitle" look="light" string={subtitle} opacity={235} align={large ? "center" : "left"} />
    {children}
  </Image>
);
