import headphone from "icon:fluent-emoji-flat/headphone";
import book from "icon:fluent-emoji-flat/open-book";
import scroll from "icon:fluent-emoji-flat/scroll";
import shield from "icon:fluent-emoji-flat/shield";
import { VolumeRows } from "#bundles/game/volumes";
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Divider } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { iconPicture } from "#bundles/kit/icons";
import { DialogFrame } from "#bundles/kit/paper";
import { Tile } from "#bundles/kit/slips";
import { HallSetting } from "#client/hall/settings/hall-setting";
import { Label, Layout, ref } from "#engine";

const DOORS = [
  { icon: iconPicture(book), text: "玩法规则", onClick: "onBtnRuleClick" },
  { icon: iconPicture(headphone), text: "联系客服", onClick: "onBtnHelp" },
  { icon: iconPicture(scroll), text: "用户协议", onClick: "onBtnAgreement" },
  { icon: iconPicture(shield), text: "隐私政策", onClick: "onBtnPrivacy" },
];

/** Sound first, the way out last. */
export default (
  <node name="HallSetting">
    <HallSetting txt_chanel={ref("content/channel", Label)} txt_version={ref("content/version", Label)} />
    <Curtain />
    <DialogFrame name="content" title="游戏设置" width={960} height={540} y={-13} onClose="onBtnClose">
      <VolumeRows x={-148} y={142} />
      <Divider width={840} y={50} />
      <node name="doors" width={848} y={-30}>
        <Layout type="row" spacing={16} />
        {DOORS.map((door) => (
          <Tile {...door} name={door.text} size={50} width={200} height={112} />
        ))}
      </node>
      <Text name="channel" look="note" align="left" x={-416} y={-164} />
      <Text name="version" look="note" align="left" x={-416} y={-196} />
      <ActionButton
        {...{ name: "out", mood: "jade", text: "返回登录", width: 240, height: 76, x: 304, y: -180 }}
        onClick="onBtnRightClick"
      />
    </DialogFrame>
  </node>
);
