import { Layout, ref } from "#engine";
import { Text, Veil } from "../basics";
import { ActionButton } from "../buttons";
import { enamel } from "../enamel";
import { icons } from "../icons";
import { Menu, MenuEntry } from "../menus";
import { DialogFrame } from "../paper";
import { Dial } from "../players";
import { Voter } from "../votes";
import { FOX, KING, PANDA, SampleTable, TIGER } from "./sample";

/** The table's menu, and the vote that it may lead to. */
export default (
  <scene name="MenuScreen" width={1280} height={720}>
    <SampleTable />
    <Veil opacity={150} />
    <DialogFrame title="解散房间" width={740} height={500} y={-24} onClose={() => {}}>
      <Dial seconds="87" left={0.72} width={100} x={-268} y={148} />
      <Text string="秒之后房间将自动解散" fontSize={30} bold align="left" x={-200} y={168} />
      <node name="lydes" x={-200} y={126} anchorX={0}>
        <Layout type="row" fit="content" />
        <Text look="note" string="衡山听雨" fontSize={22} />
        <Text look="note" string="申请解散房间，超半数玩家同意即解散" fontSize={22} />
      </node>
      <node name="voters" y={-16} width={680} height={188}>
        <Layout type="row" align="center" spacing={10} />
        <Voter {...FOX} stand="asks" />
        <Voter {...TIGER} stand="agrees" />
        <Voter {...PANDA} stand="refuses" />
        <Voter {...KING} stand="chooses" own />
      </node>
      <ActionButton mood="jade" text="不同意" x={-126} y={-176} width={220} height={72} />
      <ActionButton mood="red" text="同意" x={126} y={-176} width={220} height={72} />
    </DialogFrame>
    <Menu target={ref("../GameTable/right/btn_more")}>
      <MenuEntry icon={enamel("door")} text="解散房间" />
      <MenuEntry icon={enamel("scroll")} text="玩法" />
      <MenuEntry icon={icons.gear} text="游戏设置" />
    </Menu>
  </scene>
);
