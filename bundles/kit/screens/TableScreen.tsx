import fox from "icon:fluent-emoji-flat/fox";
import panda from "icon:fluent-emoji-flat/panda";
import king from "icon:fluent-emoji-flat/prince";
import { Text } from "../basics";
import { ActionButton, IconButton } from "../buttons";
import { PokerCard } from "../cards/shown";
import { Felt } from "../felt";
import { icons } from "../icons";
import { NightBar } from "../night";
import { Avatar, Dial, NamePlate, portrait } from "../players";
import { Seal } from "../values";

const Player = ({
  icon,
  name,
  score,
  x,
  y,
  banker = false,
}: {
  icon: string;
  name: string;
  score: string;
  x: number;
  y: number;
  banker?: boolean;
}) => (
  <node x={x} y={y}>
    <NamePlate string={name} y={-69}>
      <Text look="light" string={score} fontSize={18} color={0xffd978} y={-11} />
    </NamePlate>
    <Avatar picture={portrait(icon)} />
    {banker && <Seal text="庄" x={36} y={30} />}
  </node>
);

const Cards = ({
  codes,
  x,
  y,
  scale = 1,
  step = 76,
}: {
  codes: readonly number[];
  x: number;
  y: number;
  scale?: number;
  step?: number;
}) => (
  <node x={x} y={y}>
    {codes.map((code, i) => (
      <PokerCard code={code} x={i * step} scale={scale} />
    ))}
  </node>
);

/** How a poker table is put together. */
export default (
  <scene name="TableScreen" width={1280} height={720}>
    <Felt title="跑得快" />
    <NightBar width={356} x={-446} y={323}>
      <Text look="number" string="房号 683 201" fontSize={20} x={-82} />
      <Text look="light" string="第 3/8 局" fontSize={18} x={32} />
      <Text look="lightQuiet" string="21:47" x={128} />
    </NightBar>
    <IconButton icon={icons.page} x={528} y={320} />
    <IconButton icon={icons.gear} x={596} y={320} />
    <IconButton icon={icons.microphone} x={596} y={-42} />
    <IconButton icon={icons.speech} x={596} y={-110} />
    <Player icon={fox} name="衡山听雨" score="+24" x={-556} y={164} />
    <Player icon={panda} name="湘水渔翁" score="-16" x={556} y={164} banker />
    <Player icon={king} name="橘子洲头" score="-8" x={-556} y={-110} />
    <Text look="call" string="不要" x={-378} y={134} />
    <Cards codes={[0x07, 0x26, 0x15, 0x34, 0x23]} x={246} y={134} scale={0.62} step={38} />
    <ActionButton mood="jade" text="不出" x={-220} y={-78} width={150} height={62} />
    <Dial seconds="12" left={0.8} x={-84} y={-78} />
    <ActionButton text="提示" x={52} y={-78} width={150} height={62} />
    <ActionButton mood="red" text="出牌" x={224} y={-78} width={150} height={62} />
    <Cards codes={[0x3d, 0x2d, 0x0c, 0x1b, 0x2a, 0x3a, 0x09]} x={-494} y={-274} />
    <Cards codes={[0x18, 0x27, 0x36, 0x05, 0x14]} x={38} y={-239} />
    <Cards codes={[0x24, 0x33]} x={418} y={-274} />
  </scene>
);
