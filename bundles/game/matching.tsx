import type { Piece } from "#bundles/kit/basics";
import { Text } from "#bundles/kit/basics";
import { NightBar } from "#bundles/kit/night";
import { Ring } from "#bundles/kit/values";
import { MatchSign } from "#client/hall/gold-room/match-sign";
import { Label, Layout, ref } from "#engine";

/** While a table is looked for: that it is, and something to know about its game. */
export const Matching = ({ children, ...node }: Piece) => (
  <node name="matching" width={10} height={56} {...node}>
    <MatchSign sign={ref("sign")} ring={ref("sign/bar/ring")} tip={ref("sign/tip/text", Label)} />
    <node name="sign" active={false}>
      <NightBar name="bar" width={330} height={56}>
        <Ring name="ring" x={-128} width={36} height={36} />
        <Text look="light" string="正在为您匹配牌友..." x={18} />
      </NightBar>
      <NightBar name="tip" y={56} height={46}>
        <Layout type="row" fit="content" padding={{ left: 24, right: 24 }} />
        <Text name="text" look="light" />
      </NightBar>
    </node>
    {children}
  </node>
);
