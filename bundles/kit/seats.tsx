/** Seats at the table: who sits there, how they stand, and where their clock and their words appear. */
import { atlas, Button, type Children, ClipPlayer, generalClips, type Picture } from "#engine";
import { Image, type Piece, type Pressed, Text } from "./basics";
import { Glow } from "./festive";
import { Mark, Tag } from "./marks";
import { Call } from "./moves";
import { NightBox } from "./night";
import { Avatar, Dial } from "./players";
import { gold, ink } from "./theme";
import { Seal } from "./values";

const PORTRAIT = 92;
const MIDDLE = PORTRAIT / 2;

const pictures = atlas({
  away: {
    width: PORTRAIT,
    height: PORTRAIT,
    draw: (pen) => pen.circle(MIDDLE, MIDDLE, MIDDLE, { fill: "rgba(8, 30, 26, .7)" }),
  },
  free: {
    width: PORTRAIT,
    height: PORTRAIT,
    draw: (pen) => {
      pen.circle(MIDDLE, MIDDLE, MIDDLE, { fill: "rgba(11, 42, 37, .45)" });
      pen.canvas.setLineDash([9, 7]);
      pen.circle(MIDDLE, MIDDLE, MIDDLE, { edge: gold[1], edgeWidth: 3 });
      pen.canvas.setLineDash([]);
      pen.path("M28 46h36M46 28v36", { edge: gold[0], edgeWidth: 6 });
    },
  },
});

/** Where the clock and the words of a seat stand, from the middle of its portrait: always towards the table. */
const PLACES = {
  left: { clock: { x: 96, y: 0 }, words: { x: 178, y: -30 }, inner: 1 },
  right: { clock: { x: -96, y: 0 }, words: { x: -178, y: -30 }, inner: -1 },
  top: { clock: { x: 222, y: 0 }, words: { x: 84, y: -110 }, inner: 1 },
  bottom: { clock: { x: 222, y: 0 }, words: { x: 84, y: 96 }, inner: 1 },
} as const;

/**
 * Somebody at the table. `at` says on which side: at the left and the right the name stands below the portrait, at the
 * top and the bottom beside it. What `head` holds goes on the portrait. All marks are there from the beginning, hidden.
 */
export const Seat = ({
  at = "left",
  picture = null,
  frame,
  nick = "",
  score = "",
  marks = [],
  head,
  children,
  ...node
}: Piece<{
  at?: keyof typeof PLACES;
  picture?: Picture | null;
  /** Worn in place of the golden ring. */
  frame?: Picture;
  nick?: string;
  score?: string;
  /** Names of the marks that are shown already. */
  marks?: readonly SeatMark[];
  head?: Children;
}>) => {
  const { clock, words, inner } = PLACES[at];
  const beside = at === "top" || at === "bottom";
  const mark = (name: SeatMark) => ({ name, active: marks.includes(name) });
  return (
    <node {...(beside ? BESIDE : BELOW)} {...node}>
      <Glow {...mark("turn")} />
      <NightBox name="nickbg" width={beside ? 152 : 124} height={64} {...(beside ? { x: 104 } : { y: -76 })}>
        <Text name="lbnick" string={nick} x={beside ? 9 : 0} y={14} {...LINE} />
        <Text name="score" string={score} x={beside ? 9 : 0} y={-14} {...LINE} bold color={ink.score} />
      </NightBox>
      <Avatar name="head" picture={picture} {...(frame ? { frame } : {})}>
        {head}
      </Avatar>
      <Image {...mark("offline")} picture={pictures.away}>
        <Text look="light" string="离线" font="title" fontSize={26} />
      </Image>
      <Tag {...mark("pochan")} text="破产" mood="night" y={-26} />
      <Tag {...mark("tuoguan")} text="托管" mood="amber" y={4} />
      <Seal {...mark("fz")} text="房" mood="jade" x={-36} y={30} />
      <Seal {...mark("zhuang")} text="庄" x={36} y={30} />
      <Mark {...mark("voice")} sign="voice" x={-inner * 42} y={-16}>
        <ClipPlayer clips={{ play_record: generalClips.pulse }} />
      </Mark>
      <Mark {...mark("deaf")} sign="deaf" width={32} height={32} y={42} />
      <Mark {...mark("zb")} sign="yes" x={inner * 42} y={-16} />
      <Dial {...mark("clock")} seconds="15" {...clock} />
      <Call {...mark("words")} text="不要" {...words} />
      {children}
    </node>
  );
};

/** Turn, offline, auto-play, bankrupt, owner of the room, banker, speaking, hearing nobody, ready; the clock and the words. */
export type SeatMark =
  "turn" | "offline" | "tuoguan" | "pochan" | "fz" | "zhuang" | "voice" | "deaf" | "zb" | "clock" | "words";

/** The box of a seat, whose position is the middle of the portrait. */
const BELOW = { width: 124, height: 156, anchorY: 108 / 156 };
const BESIDE = { width: 226, height: PORTRAIT, anchorX: MIDDLE / 226 };
const LINE = { look: "light", fontSize: 23, width: 114, height: 30, overflow: "shrink" } as const;

/** A seat that waits for somebody. */
export const FreeSeat = ({ onClick = null, data = "", children, ...node }: Piece<Pressed>) => (
  <node {...BELOW} {...node}>
    <Button onClick={onClick} data={data} />
    <Image name="ring" picture={pictures.free} />
    <Text look="light" string="空位" fontSize={23} color={gold[0]} y={-68} />
    {children}
  </node>
);
