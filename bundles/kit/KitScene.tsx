/*
 * Puts the kit's parts on one scene, on a river background, so that their looks can be compared
 * and their presses tried. `KitDemo` sits on the node `parts`, above the ring and the toast, and
 * finds both by name. Buttons all over the scene share its one method `onPress` and differ only in
 * the `data` they send; the toast shows the answer. The strip at the bottom takes the first 19
 * enamel pictures, from x = -612 to -612 + 18 × 68 = 612, which fills the width evenly.
 */
import fox from "icon:fluent-emoji-flat/fox";
import { Component, EditBox, Label, ToggleGroup, tween } from "#engine";
import { Image, Text } from "./basics";
import { ActionButton, CallButton, IconButton, IconEntry, TextButton } from "./buttons";
import { Check, Divider, Radio, Switch, Tab, TabRow } from "./choices";
import { enamel, enamelNames } from "./enamel";
import { icons } from "./icons";
import { MoneyChip, NightBar, NightStrip, ToastBox } from "./night";
import { CloseButton, FieldBox, ListRow, Panel, Ribbon } from "./paper";
import { Avatar, Dial, portrait } from "./players";
import { Lantern, River } from "./scenery";
import { Seat } from "./seats";
import { type MoodName, moods } from "./theme";
import { Progress, RedDot, Ring, SliderBar } from "./values";

/** Turns the ring, and tells what was pressed. */
class KitDemo extends Component {
  /**
   * One count for all buttons together, not one for each: after "关闭" and then "复制" the toast reads
   * "复制 × 2".
   */
  #presses = 0;

  /**
   * The ring is looked up below this component's own node, so it has to stay inside `parts` and
   * keep its name.
   */
  override start(): void {
    // One turn takes 1.2 seconds. `to` aims at a fixed angle, so the angle must go back to 0
    // before the next round; left at -360, the ring would already be at its goal and stand still.
    // The jump can't be seen, as both angles look the same.
    tween(this.node.need("ring")).to(1.2, { angle: -360 }).set({ angle: 0 }).forever().start();
  }

  /**
   * The button's `data` arrives as the second argument, after the touch, which isn't needed here.
   * The buttons refer to this method by its name in a string, so a new name has to be entered at
   * each of them.
   */
  onPress(_touch: unknown, what: string): void {
    this.#presses += 1;
    // The path leads from `parts` to the node `toast` and on to its child `text`, which must carry
    // a `Label`. Each press replaces the former message.
    this.node.need("toast/text", Label).string = `${what} × ${this.#presses}`;
  }
}

/**
 * `Object.keys` gives plain strings, hence the cast. The order of the keys in `moods` sets the
 * order of the buttons on the scene. The places are reckoned for three moods: the big buttons
 * stand at -205, 0 and 205. A fourth would come to 410, past the panel's edge at 350, its call
 * button would find no character in "吃碰过", and at 150 + 3 × 116 = 498 it would lie on the dial at
 * 500.
 */
const ALL_MOODS = Object.keys(moods) as MoodName[];

/** All parts of the kit at a glance. */
export default (
  <scene name="KitScene" width={1334} height={750}>
    <River moon={false} boat={false} />
    <Lantern x={620} y={375} />
    <node name="parts">
      <KitDemo />
      <Panel x={-290} y={24} width={700} height={628}>
        <Ribbon title="按钮与选项" y={310} />
        <CloseButton x={335} y={300} onClick="onPress" data="关闭" />
        {ALL_MOODS.map((mood, i) => (
          <>
            <ActionButton
              mood={mood}
              text="确定"
              x={-205 + i * 205}
              y={236}
              width={188}
              height={76}
              onClick="onPress"
              data={mood}
            />
            <ActionButton
              mood={mood}
              text="取消"
              x={-245 + i * 142}
              y={160}
              width={130}
              height={56}
              onClick="onPress"
              data={mood}
            />
          </>
        ))}
        <TextButton text="复制" x={178} y={160} onClick="onPress" data="复制" />
        <TextButton mood="night" text="详情" x={274} y={160} width={80} onClick="onPress" data="详情" />
        <Divider width={620} y={118} />
        <node x={-310} y={80}>
          <ToggleGroup />
          {["8局", "16局", "24局"].map((text, i) => (
            <Radio text={text} x={i * 130} width={126} checked={i === 1} />
          ))}
        </node>
        <Check text="炸弹不可拆" x={90} y={80} checked />
        <TabRow y={16} width={620}>
          {["战绩", "消息", "活动", "帮助"].map((text, i) => (
            <Tab text={text} width={155} checked={i === 0} />
          ))}
        </TabRow>
        <FieldBox x={-155} y={-56} width={310}>
          <EditBox placeholder="请输入房间号" fontSize={22} />
        </FieldBox>
        <Switch x={60} y={-56} checked />
        <Switch x={160} y={-56} />
        <Text look="note" string="声音" x={254} y={-56} />
        <SliderBar x={-155} y={-112} width={290} progress={0.6} />
        <Progress x={155} y={-112} width={290} progress={0.35} />
        <ListRow width={620} y={-180}>
          <Avatar picture={portrait(fox)} width={60} x={-268} />
          <Text look="body" string="衡山听雨" align="left" x={-226} y={13} />
          <Text look="note" string="ID 20731" align="left" x={-226} y={-16} />
          <Text look="body" string="+1,280" x={60} color={0xc23a22} />
          <TextButton text="查看" x={246} onClick="onPress" data="查看" />
        </ListRow>
        <Text look="heading" string="标题" x={-270} y={-250} />
        <Text look="field" string="字段：" x={-180} y={-250} />
        <Text look="body" string="正文 123" x={-70} y={-250} />
        <Text look="note" string="说明文字" x={50} y={-250} />
      </Panel>
      <NightBar x={250} y={323} width={300}>
        <Text look="number" string="房号 683 201" x={-46} />
        <Text look="lightQuiet" string="21:47" x={90} />
      </NightBar>
      <MoneyChip icon={icons.coin} amount="28.6万" x={215} y={262} onPlus="onPress" />
      <MoneyChip icon={icons.gem} amount="1,280" x={455} y={262} width={210} onPlus="onPress" />
      {[icons.gear, icons.page, icons.speech, icons.microphone].map((icon, i) => (
        <IconButton icon={icon} x={130 + i * 68} y={196} onClick="onPress" data="图标" />
      ))}
      <IconButton icon={icons.headphone} caption="客服" x={430} y={196} onClick="onPress" data="客服" />
      <IconEntry icon={icons.envelope} caption="邮件" x={520} y={190} onClick="onPress" data="邮件">
        <RedDot x={24} y={32} />
      </IconEntry>
      {ALL_MOODS.map((mood, i) => (
        <CallButton mood={mood} text={"吃碰过"[i]!} x={150 + i * 116} y={96} onClick="onPress" data="牌" />
      ))}
      <Dial seconds="12" left={0.7} x={500} y={96} />
      <Seat picture={portrait(fox)} nick="衡山听雨" score="+24" marks={["zhuang"]} x={160} y={-30} />
      <Text look="call" string="三带二" x={330} y={-20} />
      <Ring name="ring" x={500} y={-30} />
      <Progress dark progress={0.6} x={420} y={-110} />
      <ToastBox name="toast" string="按一下试试" x={380} y={-190} width={400} />
    </node>
    <NightStrip y={-335} height={80} />
    {enamelNames.slice(0, 19).map((name, i) => (
      <Image picture={enamel(name)} x={-612 + i * 68} y={-335} />
    ))}
  </scene>
);
