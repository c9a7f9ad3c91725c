/** Cards that belong together in a result: what they are called, the cards, what they count. */
import { Layout } from "#engine";
import { type Piece, Text } from "../basics";
import { ink } from "../theme";

/** Its cards lie one below the other on "cards"; `high` is the room for as many as there can be. */
export const CardGroup = ({
  title = "",
  points = "",
  spacing = -17,
  high = 190,
  children,
  ...node
}: Piece<{ title?: string; points?: string; spacing?: number; high?: number }>) => (
  <node width={60} height={high + 60} {...node}>
    <Text name="title" look="field" string={title} y={high / 2 + 14} />
    <node name="cards" y={high / 2 - 4} height={high} anchorY={1}>
      <Layout type="column" spacing={spacing} countScale />
      {children}
    </node>
    <Text name="points" string={points} bold color={ink.red} y={-high / 2 - 16} />
  </node>
);
