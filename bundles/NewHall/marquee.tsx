import loudspeaker from "icon:fluent-emoji-flat/loudspeaker";
import { Image } from "#bundles/kit/basics";
import { iconPicture } from "#bundles/kit/icons";
import { NightBar } from "#bundles/kit/night";
import { texts } from "#bundles/kit/theme";
import { centred, pinned, XWidget } from "#client/framework/x-widget";
import { HallNotice } from "#client/hall/marquee/hall-notice";
import { Mask, RichText, ref } from "#engine";

const WIDTH = 620;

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
