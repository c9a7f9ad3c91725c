import type { Piece } from "#bundles/kit/basics";
import { Text } from "#bundles/kit/basics";
import { NightBar } from "#bundles/kit/night";
import { Ring } from "#bundles/kit/values";
import { MatchSign } from "#client/hall/gold-room/match-sign";
import { Label, Layout, ref } from "#engine";

const TIP = 40;

/** While a table is looked for: that it is, in a bar of this height, and something to know about its game. */
export const Matching = ({ height = 56, children, ...node }: Piece) => (
  <node name="matching" width={10} height={height} {...node}>
    <MatchSign sign={ref("sign")} ring={ref("sign/bar/ring")} tip={ref("sign/tip/text", Label)} />
    <node name="sign" active={false}>
      {/* A button may lie below: one glass alone lets it shine through. */}
      <NightBar width={300} height={height} />
      <NightBar name="bar" width={300} height={height}>
        <Ring name="ring" x={-116} width={36} height={36} />
        <Text look="light" string="正在为您匹配牌友..." x={18} />
      </NightBar>
      <NightBar name="tip" y={(height + TIP) / 2} height={TIP}>
        <Layout type="row" fit="content" padding={{ left: 24, right: 24 }} />
        <Text name="text" look="light" />
      </NightBar>
    </node>
    {children}
  </node>
);
