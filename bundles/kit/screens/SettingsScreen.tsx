/*
 * Builds the settings dialog from top to bottom: volumes, switches, links, then version and login.
 * In each row x is where the control begins, and icon and label stand to its left by the row's
 * reach. So the rows at -148 with the default reach of 264 put their icon at -392, while the one
 * at 332 with reach 304 starts its icon at 48 and fits into the right half. Volume turns its
 * fraction into a percentage, 0.3 into 30.
 */
import tile from "icon:fluent-emoji-flat/mahjong-red-dragon";
import speaking from "icon:fluent-emoji-flat/speaking-head";
import zipped from "icon:fluent-emoji-flat/zipper-mouth-face";
import { ToggleGroup } from "#engine";
import { Text } from "../basics";
import { ActionButton } from "../buttons";
import { Divider, Radio, Switch } from "../choices";
import { Curtain } from "../dialogs";
import { enamel } from "../enamel";
import { iconPicture } from "../icons";
import { Tag } from "../marks";
import { DialogFrame } from "../paper";
import { River } from "../scenery";
import { Setting, Volume } from "../settings";
import { Tile } from "../slips";

/**
 * Icon name and caption of each tile. Tiles are 200 wide and 216 apart, so four of them run from
 * -324 to 324 around the middle; another entry would need a new start and step.
 */
const DOORS = [
  ["book", "玩法规则"],
  ["headphones", "联系客服"],
  ["scroll", "用户协议"],
  ["shield", "隐私协议"],
] as const;

/** Sound first, the way out last. */
export default (
  <scene name="SettingsScreen" width={1334} height={750}>
    <River />
    <Curtain />
    <DialogFrame title="游戏设置" width={960} height={668} y={-13} onClose={() => {}}>
      <Volume icon={enamel("notes")} text="背景音乐" value={0.3} x={-148} y={242} />
      <Volume icon={enamel("horn")} text="音效" value={0.7} x={-148} y={168} />
      <Divider width={840} y={126} />
      <Setting icon={iconPicture(speaking)} text="报牌语音" x={-148} y={80}>
        <ToggleGroup />
        <Radio text="普通话" checked />
        <Radio text="长沙话" x={200} />
      </Setting>
      <Setting icon={iconPicture(tile)} text="麻将平铺" x={-148} y={10}>
        <Switch checked x={42} />
      </Setting>
      <Setting icon={iconPicture(zipped)} text="屏蔽表情" x={332} y={10} reach={304}>
        <Tag text="月卡" mood="amber" x={-76} />
        <Switch x={42} />
      </Setting>
      <Divider width={840} y={-32} />
      {DOORS.map(([icon, text], i) => (
        <Tile
          icon={enamel(icon)}
          text={text}
          size={50}
          width={200}
          height={112}
          x={-324 + i * 216}
          y={-106}
        />
      ))}
      <Text look="note" string="渠道号：11001" align="left" x={-416} y={-224} />
      <Text look="note" string="版本： 3.2.1974" align="left" x={-416} y={-256} />
      <ActionButton mood="jade" text="返回登录" width={240} height={76} x={304} y={-240} />
    </DialogFrame>
  </scene>
);
