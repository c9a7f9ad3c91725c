/** The card recorder: how many cards of each rank nobody has seen yet. */
import { Layout, Mask } from "#engine";
import { Fill, type Piece, Text } from "./basics";
import { NightBox } from "./night";
import { ink } from "./theme";

const HEIGHT = 64;

/** A rank with its count; "gone" darkens it when none is left. */
export const RankCell = ({ rank = "", left = "0" }: { rank?: string; left?: string }) => (
  <node name="item" width={45} height={HEIGHT}>
    <Text name="name" look="light" string={rank} y={15} />
    <Text name="count" look="number" string={left} bold y={-15} color={ink.score} />
    <Fill name="gone" width={45} height={HEIGHT - 8} color={0x0b2a25} opacity={190} active={left === "0"} />
  </node>
);

/** Its cells lie on "content", which slides in from the right. */
export const RecorderStrip = ({ children, width = 690, ...node }: Piece) => (
  <node width={width} height={HEIGHT + 8} {...node}>
    <Mask />
    <NightBox name="content" height={HEIGHT}>
      <Layout type="row" fit="content" padding={{ left: 8, right: 8 }} />
      {children}
    </NightBox>
  </node>
);
