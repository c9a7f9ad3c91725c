/** A vote at the table: everybody sees how everybody stands. */
import type { Children, Picture } from "#engine";
import { type Piece, Text } from "./basics";
import { Mark } from "./marks";
import { Avatar } from "./players";
import { Slip } from "./slips";
import { sides } from "./theme";

/** How a voter stands, by the name of the child that tells it. */
const STANDS = {
  asks: { sign: "yes", word: "发起解散", color: sides.yes },
  agrees: { sign: "yes", word: "已同意", color: sides.yes },
  refuses: { sign: "no", word: "不同意", color: sides.no },
  thinks: { sign: "open", word: "等待中", color: sides.open },
  /** The player's own vote is still open. */
  chooses: { sign: "open", word: "等您选择", color: sides.no },
} as const;

/** Somebody who votes. One of the children named after the stands is shown; "own" is the edge of the player's slip. */
export const Voter = ({
  picture = null,
  nick = "",
  stand = "thinks",
  own = false,
  head,
  children,
  ...node
}: Piece<{
  picture?: Picture | null;
  nick?: string;
  stand?: keyof typeof STANDS;
  own?: boolean;
  /** What goes on the portrait. */
  head?: Children;
}>) => (
  <Slip {...VOTER} {...node}>
    <Slip name="own" look="own" {...VOTER} active={own} />
    <Avatar name="head" picture={picture} y={32}>
      {head}
    </Avatar>
    <Text name="lbnick" string={nick} fontSize={23} y={-36} width={146} height={30} overflow="shrink" />
    {Object.entries(STANDS).map(([name, { sign, word, color }]) => (
      <node name={name} active={name === stand}>
        <Mark sign={sign} x={36} y={2} />
        <Text string={word} fontSize={23} color={color} y={-68} />
      </node>
    ))}
    {children}
  </Slip>
);
const VOTER = { width: 158, height: 188 };
