import loudspeaker from "icon:fluent-emoji-flat/loudspeaker";
import { Image, Text } from "#bundles/kit/basics";
import { iconPicture } from "#bundles/kit/icons";
import { NightBar } from "#bundles/kit/night";
import { texts } from "#bundles/kit/theme";
import { centred, pinned, XWidget } from "#client/framework/x-widget";
import { HallNotice } from "#client/hall/marquee/hall-notice";
import { OutageSign } from "#client/online/outage-sign";
import { Mask, RichText, ref } from "#engine";

const WIDTH = 620;
const OUTAGE_WIDTH = 260;

/** Between the upper bar of the lobby and its posters, and at tables above the middle. */
export const Marquee = () => (
  <node name="broadcast">
    <XWidget />
    <HallNotice
      inHall={pinned({ top: 94, right: 26 + WIDTH / 2 })}
      atTable={centred(0, 270)}
      strip={ref("strip")}
      txtNotice={ref("strip/view/text", RichText)}
    />
    <NightBar name="strip" width={WIDTH} height={36}>
      <Image picture={iconPicture(loudspeaker, 26)} x={28 - WIDTH / 2} />
      <node name="view" x={18} width={WIDTH - 70} height={38}>
        <Mask />
        <node name="text" anchorX={0}>
          <RichText {...texts.light} />
        </node>
      </node>
    </NightBar>
  </node>
);

/** Beside the marquee, while the lobby has no connection. */
export const Outage = () => (
  <node name="outage">
    <XWidget config={pinned({ top: 94, left: 26 + OUTAGE_WIDTH / 2 })} />
    <OutageSign sign={ref("sign")} />
    <NightBar name="sign" width={OUTAGE_WIDTH} height={36} active={false}>
      <Text look="light" string="网络断开，正在重连" fontSize={22} />
    </NightBar>
  </node>
);
