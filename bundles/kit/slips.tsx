/** White slips that lie on a panel: a player's result, a vote, a thing to choose. */
import { atlas, Button, type Paint, type Picture, type Recipe } from "#engine";
import { Image, type Piece, type Pressed, Text } from "./basics";
import { SOFT_MARGIN, shadows } from "./theme";

const slip = (fill: Paint, edge: Paint, edgeWidth: number): Recipe => ({
  width: 44,
  height: 72,
  margin: SOFT_MARGIN,
  insets: { left: 16, right: 16, top: 16, bottom: 16 },
  draw: (pen) => pen.shadow(shadows.soft, () => pen.box(0, 0, 44, 72, { radius: 13, fill, edge, edgeWidth })),
});

const WHITE = [0xfffefa, 0xfbf3e0] as const;

const pictures = atlas({
  plain: slip(WHITE, 0xe3cc96, 2),
  own: slip(WHITE, [0xdfa345, 0xb9772a], 3.5),
  won: slip([0xffe9ae, 0xffd273], [0xf0b548, 0xd98a1f], 3),
});

/** `own` is the player's, with a golden edge; `won` is all gold. */
export type SlipLook = keyof typeof pictures;

export const Slip = ({ look = "plain", ...props }: Piece<{ look?: SlipLook }>) => (
  <Image picture={pictures[look]} {...props} />
);

/** A slip to press with a picture on it, alone or with its name below: a face, a thing to throw, a door to a page. */
export const Tile = ({
  icon,
  text = "",
  textName = "text",
  size = 62,
  width = 94,
  height = 106,
  onClick = null,
  data = "",
  children,
  ...node
}: Piece<Pressed & { icon: Picture; text?: string; textName?: string; size?: number }>) => (
  <Slip width={width} height={height} {...node}>
    <Button onClick={onClick} data={data} />
    <Image name="icon" picture={icon} width={size} height={size} y={text === "" ? 0 : 14} />
    {text !== "" && (
      <Text
        name={textName}
        string={text}
        fontSize={22}
        y={24 - height / 2}
        width={width - 8}
        height={30}
        overflow="shrink"
      />
    )}
    {children}
  </Slip>
);
