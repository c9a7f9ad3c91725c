import { Image, Text } from "#bundles/kit/basics";
import { enamel } from "#bundles/kit/enamel";
import { NightBar } from "#bundles/kit/night";
import { texts } from "#bundles/kit/theme";
import { pinned, XWidget } from "#client/framework/x-widget";
import { HallNotice } from "#client/hall/marquee/hall-notice";
import { NewsPlace } from "#client/hall/marquee/news-place";
import { OutageSign } from "#client/online/outage-sign";
import { Mask, RichText, ref } from "#engine";

/** In the middle between what the upper bar ends with and the posters. */
const NEWS = 96;
const WIDTH = 620;
const OUTAGE_WIDTH = 260;

/** Where the lobby tells its news: between the upper bar and the posters. */
export const HallNews = () => (
  <node name="news">
    <NewsPlace config={pinned({ top: NEWS, right: 26 + WIDTH })} width={WIDTH} />
  </node>
);

/** The line of news. It goes along to the tables, so it grows to the right from where a scene has room for it. */
export const Marquee = ({ isSpare = false }) => (
  <node name="broadcast">
    <XWidget />
    <HallNotice isSpare={isSpare} strip={ref("strip")} txtNotice={ref("strip/view/text", RichText)} />
    <NightBar name="strip" anchorX={0} width={WIDTH} height={32}>
      <Image picture={enamel("megaphone", 28)} x={28} />
      <node name="view" anchorX={0} x={53} width={WIDTH - 70} height={32}>
        <Mask />
        <node name="text" anchorX={0}>
          <RichText {...texts.light} />
        </node>
      </node>
    </NightBar>
  </node>
);

/** Between the player's plate and the marquee, while the lobby has no connection. */
export const Outage = () => (
  <node name="outage">
    <XWidget config={pinned({ top: NEWS, left: 350 + OUTAGE_WIDTH / 2 })} />
    <OutageSign sign={ref("sign")} />
    <NightBar name="sign" width={OUTAGE_WIDTH} height={32} active={false}>
      <Text look="light" string="网络断开，正在重连" fontSize={22} />
    </NightBar>
  </node>
);
