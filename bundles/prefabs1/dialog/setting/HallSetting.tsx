/*
 * Draws the settings dialog of the hall: volumes, an optional switch for emojis, links to rules
 * and support, version notes and the way back to login. The component supplies the facts and the
 * draw callback lays them out again from scratch. The optional row changes the height of the
 * frame, so positions above and below it are calculated from that height.
 */
import zipped from "icon:fluent-emoji-flat/zipper-mouth-face";
import { VolumeRows } from "#bundles/game/volumes";
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Divider, Switch } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { enamel } from "#bundles/kit/enamel";
import { iconPicture } from "#bundles/kit/icons";
import { Tag } from "#bundles/kit/marks";
import { DialogFrame } from "#bundles/kit/paper";
import { Setting } from "#bundles/kit/settings";
import { Tile } from "#bundles/kit/slips";
import { HallSetting, type SettingFacts } from "#client/hall/settings/hall-setting";
import { Button, Layout, type Node } from "#engine";

/**
 * The text of a door is also used as its node name, so the texts must stay distinct. Four tiles of
 * 200 with three gaps of 16 fill the 848 of their row exactly.
 */
const DOORS = [
  { icon: enamel("book"), text: "玩法规则", onClick: "onBtnRuleClick" },
  { icon: enamel("headphones"), text: "联系客服", onClick: "onBtnHelp" },
  { icon: enamel("scroll"), text: "用户协议", onClick: "onBtnAgreement" },
  { icon: enamel("shield"), text: "隐私协议", onClick: "onBtnPrivacy" },
];

/** What the row of the emojis needs. */
const ROW = 76;

/** Sound first, the way out last. */
const Content = ({ channel, version, edition, blocks, hasNews }: SettingFacts) => {
  // Null means that the switch is not offered, while false means that it is offered and turned
  // off. Testing for truth instead would hide the row from players who block nothing.
  const more = blocks === null ? 0 : ROW;
  // The frame grows evenly around its centre, so everything above the optional row rises by half
  // of the extra height and everything below sinks by the same. With the row, the frame goes from
  // 540 to 616 and both shifts are 38.
  const low = -more / 2;
  // The edition text gives way to the news button. It starts at -416 and ends at -86 when there is
  // news, just before the button at -76; otherwise it may run to 174, before the logout button at
  // 184.
  return (
    <DialogFrame name="content" title="游戏设置" width={960} height={540 + more} y={-13} onClose="onBtnClose">
      <VolumeRows x={-148} y={142 + more / 2} />
      {blocks !== null && (
        <Setting name="emoji" icon={iconPicture(zipped)} text="屏蔽表情" x={-148} y={30 + more / 2}>
          <Switch checked={blocks} x={42} onChange="pinBiMotions" />
          <Tag text="月卡特权" x={150} />
        </Setting>
      )}
      <Divider width={840} y={50 + low} />
      <node name="doors" width={848} y={-30 + low}>
        <Layout type="row" spacing={16} />
        {DOORS.map((door) => (
          <Tile {...door} name={door.text} size={50} width={200} height={112} />
        ))}
      </node>
      <Text look="note" string={channel} align="left" x={-416} y={-164 + low} />
      <Text look="note" string={version} align="left" x={-416} y={-196 + low} />
      <Text
        name="edition"
        look="note"
        string={edition}
        align="left"
        x={-416}
        y={-228 + low}
        width={hasNews ? 330 : 590}
        height={30}
        overflow="shrink"
      />
      <node name="title" width={300} height={60} y={266 + more / 2}>
        <Button onClick="onShowUrl" />
      </node>
      <ActionButton
        name="news"
        text="新功能通知"
        width={240}
        height={76}
        x={44}
        y={-180 + low}
        active={hasNews}
        onClick="onClickTxt"
      />
      <ActionButton
        name="out"
        mood="jade"
        text="返回登录"
        width={240}
        height={76}
        x={304}
        y={-180 + low}
        onClick="onBtnRightClick"
      />
    </DialogFrame>
  );
};

export default (
  <node name="HallSetting">
    <HallSetting draw={(facts) => <Content {...facts} />} />
    <Curtain />
  </node>
);

export const samples = {
  cards: (node: Node) =>
    void node.need("", HallSetting).show({
      channel: "渠道号：11001",
      version: "版本： 3.2.1974",
      blocks: false,
      hasNews: true,
      edition: "澄舟字牌 wss://play.example/ws",
    }),
};
