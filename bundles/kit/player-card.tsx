/** Who somebody at the table is, and what can be thrown at them. */
import { type Children, Layout, type Picture, picture, ref, Sprite } from "#engine";
import { type Piece, Text } from "./basics";
import { Callout, type Pointing } from "./callouts";
import { Divider } from "./choices";
import { Avatar } from "./players";
import { Tile } from "./slips";

const WIDTH = 460;
const INNER = WIDTH - 44;

/** A number and what it counts. */
const Count = ({
  name,
  number,
  caption,
  x,
}: {
  name: string;
  number: string;
  caption: string;
  x: number;
}) => (
  <node x={x}>
    <Text name={name} string={number} fontSize={26} bold y={32} />
    <Text look="note" string={caption} />
  </node>
);

/**
 * Points at the seat that it tells of. Below the dotted line stands whatever the program shows: "money", the things to
 * throw on "props", a row of settings.
 */
export const PlayerCard = ({
  picture: shown = null,
  nick = "",
  id = "",
  ip = "",
  rounds = "0",
  wins = "0",
  head,
  children,
  ...node
}: Piece<
  Pointing & {
    picture?: Picture | null;
    nick?: string;
    id?: string;
    ip?: string;
    rounds?: string;
    wins?: string;
    /** What goes on the portrait. */
    head?: Children;
  }
>) => (
  <Callout width={WIDTH} {...node}>
    <Layout
      type="column"
      fit="content"
      across="center"
      padding={{ top: 18, bottom: 22 }}
      spacing={12}
      besides={[ref("pointer")]}
    />
    <node name="person" width={INNER} height={108}>
      <Avatar name="head" picture={shown} x={-160}>
        {head}
      </Avatar>
      <node name="lines" y={ip === "" ? -16 : 0}>
        <Text name="name" string={nick} fontSize={27} y={32} {...LINE} />
        <Text name="id" look="note" string={id} {...LINE} />
        <Text name="ip" look="note" string={ip} y={-32} {...LINE} width={280} />
        <Count name="all_ju" number={rounds} caption="总对局" x={90} />
        <Count name="win_ju" number={wins} caption="胜局" x={170} />
      </node>
    </node>
    <Divider width={INNER} />
    {children}
  </Callout>
);
const LINE = { x: -100, width: 146, height: 34, align: "left", overflow: "shrink" } as const;

const shade = picture({
  width: 94,
  height: 106,
  draw: (pen) => pen.box(0, 0, 94, 106, { radius: 13, fill: "rgba(30, 20, 8, .55)" }),
});

/** The things to throw, four in a line. */
export const Throwables = ({ children, ...node }: Piece) => (
  <node name="props" width={INNER} {...node}>
    <Layout type="grid" columns={4} fit="content" spacing={13} lineSpacing={10} />
    {children}
  </node>
);

/** Something to throw. "node_time" darkens it while the player must wait, and goes round with the time. */
export const Throwable = ({ children, ...tile }: Parameters<typeof Tile>[0]) => (
  <Tile size={56} {...tile}>
    <node name="node_time" width={94} height={106} active={false}>
      <Sprite picture={shade} fill="radial" />
    </node>
    {children}
  </Tile>
);
