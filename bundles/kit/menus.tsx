/** Menus over the table: dark glass that points at its button, with entries one below the other. */
import { Button, Layout, type Picture, ref } from "#engine";
import { Fill, Image, type Piece, type Pressed, Text } from "./basics";
import { Callout, type Pointing } from "./callouts";
import { gold } from "./theme";

const WIDTH = 232;

/** As high as the entries that are shown. */
export const Menu = ({ children, ...node }: Piece<Pointing>) => (
  <Callout dark side="below" width={WIDTH} anchorY={1} {...node}>
    <Layout type="column" fit="content" besides={[ref("pointer")]} />
    {children}
  </Callout>
);

/** What a menu offers. The line above it lies on the menu's edge when it is the first. */
export const MenuEntry = ({
  icon,
  text,
  textName = "text",
  onClick = null,
  data = "",
  children,
  ...node
}: Piece<Pressed & { icon: Picture; text: string; textName?: string }>) => (
  <node width={WIDTH} height={72} {...node}>
    <Button onClick={onClick} data={data} />
    <Fill name="line" width={WIDTH - 28} height={1.5} y={36} color={gold[1]} opacity={70} />
    <Image name="icon" picture={icon} x={-78} width={42} height={42} />
    <Text name={textName} look="light" font="title" string={text} fontSize={27} align="left" x={-46} />
    {children}
  </node>
);
