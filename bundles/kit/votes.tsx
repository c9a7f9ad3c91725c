/** A vote at the table: everybody sees how everybody stands. */
import type { Children, Picture } from "#engine";
import { type Part, Text } from "./basics";
import { Mark } from "./marks";
import { Avatar } from "./players";
import { Slip } from "./slips";
import { sides } from "./theme";

/** What the voters say, by the name of the child that shows it. */
const VOTES = {
  none: { sign: "open", word: "等待中", color: sides.open },
  "1": { sign: "yes", word: "已同意", color: sides.yes },
  "0": { sign: "no", word: "不同意", color: sides.no },
} as const;

/** Somebody who votes. One of the children "none", "1" and "0" tells how; "own" is the player's golden edge. */
export const Voter = ({
  picture = null,
  nick = "",
  vote = "none",
  own = false,
  head,
  children,
  ...node
}: Part<{
  picture?: Picture | null;
  nick?: string;
  vote?: keyof typeof VOTES;
  own?: boolean;
  /** What goes on the portrait. */
  head?: Children;
}>) => (
  <Slip width={158} height={188} {...node}>
    <Slip name="own" look="own" width={158} height={188} active={own} />
    <Avatar name="head" picture={picture} y={32}>
      {head}
    </Avatar>
    <Text name="lbnick" string={nick} fontSize={23} y={-36} width={146} height={30} overflow="shrink" />
    {Object.entries(VOTES).map(([name, { sign, word, color }]) => (
      <node name={name} active={name === vote}>
        <Mark sign={sign} x={36} y={2} />
        <Text string={word} fontSize={23} color={color} y={-68} />
      </node>
    ))}
    {children}
  </Slip>
);
