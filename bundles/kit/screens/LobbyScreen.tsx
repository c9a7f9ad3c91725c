import flower from "icon:fluent-emoji-flat/blossom";
import firecracker from "icon:fluent-emoji-flat/firecracker";
import lens from "icon:fluent-emoji-flat/magnifying-glass-tilted-left";
import megaphone from "icon:fluent-emoji-flat/megaphone";
import moneyBag from "icon:fluent-emoji-flat/money-bag";
import hug from "icon:fluent-emoji-flat/people-hugging";
import king from "icon:fluent-emoji-flat/prince";
import redEnvelope from "icon:fluent-emoji-flat/red-envelope";
import cart from "icon:fluent-emoji-flat/shopping-cart";
import trophy from "icon:fluent-emoji-flat/trophy";
import gift from "icon:fluent-emoji-flat/wrapped-gift";
import { Image, Text } from "../basics";
import { ActionButton, IconEntry } from "../buttons";
import { pokerCards } from "../cards/poker";
import { zipaiCards } from "../cards/zipai";
import { iconPicture, icons } from "../icons";
import { MoneyChip, NightBar, NightStrip } from "../night";
import { Avatar, portrait } from "../players";
import { hues, Poster } from "../poster";
import { Lantern, River } from "../scenery";
import { RedDot } from "../values";

const zipai = zipaiCards(3, "S");
const Fan = ({ codes, x, y, scale }: { codes: readonly string[]; x: number; y: number; scale: number }) =>
  codes.map((code, i) => (
    <Image
      picture={(code.startsWith("z") ? zipai[code.slice(1)] : pokerCards[code])!}
      x={x + (i - (codes.length - 1) / 2) * 95 * scale}
      y={y + (i % 2) * 10 * scale}
      angle={((codes.length - 1) / 2 - i) * 16}
      scale={scale}
    />
  ));

const LEFT = [
  [moneyBag, "免费金币"],
  [redEnvelope, "首充礼包"],
  [gift, "每日特惠"],
  [lens, "找游戏"],
] as const;
const BOTTOM = [
  [iconPicture(cart), "商城"],
  [icons.gear, "设置"],
  [iconPicture(flower), "福利"],
  [icons.headphone, "客服"],
  [iconPicture(trophy), "战绩"],
  [iconPicture(megaphone), "推荐官"],
  [iconPicture(firecracker), "活动"],
  [iconPicture(hug), "分享"],
] as const;

/** How the lobby is put together. */
export default (
  <scene name="LobbyScreen" width={1334} height={750}>
    <River moonX={343} moonY={175} moonScale={0.52} boat={false} />
    <Lantern x={-575} y={375} />
    <Lantern x={538} y={375} cord={74} size={44} />
    <Lantern x={595} y={375} cord={95} size={70} />
    <NightBar width={300} height={76} x={-499} y={323}>
      <Avatar picture={portrait(king)} width={76} x={-112} />
      <Text look="light" string="橘子洲头" fontSize={24} align="left" x={-64} y={12} />
      <Text look="lightQuiet" string="ID 10086" align="left" x={-64} y={-16} />
    </NightBar>
    <Image picture={icons.envelope} x={-267} y={326}>
      <RedDot x={24} y={19} />
    </Image>
    <MoneyChip icon={icons.coin} amount="28.6万" x={-72} y={326} onPlus={() => {}} />
    <MoneyChip icon={icons.gem} amount="1,280" width={210} x={178} y={326} onPlus={() => {}} />
    {LEFT.map(([icon, caption], i) => (
      <IconEntry icon={iconPicture(icon, 62)} caption={caption} size={62} x={-591} y={184 - i * 104} />
    ))}
    <Poster
      hue={hues.red}
      title="三打哈"
      subtitle="长沙 · 湘潭 · 岳阳"
      large
      width={330}
      height={440}
      x={-352}
      y={33}
      art={<Fan codes={["0x27", "0x32", "0x0D"]} x={0} y={-74} scale={0.95} />}
    />
    <Poster
      hue={hues.blue}
      title="扑克合集"
      subtitle="跑得快 · 同花 · 十三张"
      width={370}
      height={206}
      x={24}
      y={150}
      art={<Fan codes={["0x31", "0x2A", "0x1C"]} x={90} y={-36} scale={0.7} />}
    />
    <Poster
      hue={hues.green}
      title="跑胡子"
      subtitle="常德 · 邵阳 · 衡阳"
      width={370}
      height={206}
      x={418}
      y={150}
      art={<Fan codes={["z0x12", "z0x17", "z0x1A"]} x={90} y={-36} scale={0.5} />}
    />
    <Poster hue={hues.violet} title="麻将合集" subtitle="长沙 · 转转 · 红中" x={-42} y={-82} />
    <Poster
      hue={hues.brown}
      title="二七王"
      subtitle="三人乐"
      x={221}
      y={-82}
      art={<Fan codes={["0x02", "0x17"]} x={0} y={-40} scale={0.6} />}
    />
    <Poster hue={hues.teal} title="更多游戏" subtitle="全部金币场" x={484} y={-82} />
    <NightStrip width={2600} y={-327} />
    {BOTTOM.map(([icon, caption], i) => (
      <IconEntry icon={icon} caption={caption} x={-601 + i * 92} y={-331} />
    ))}
    <ActionButton text="创建房间" width={236} height={84} x={265} y={-275} />
    <ActionButton mood="jade" text="加入房间" width={236} height={84} x={523} y={-275} />
  </scene>
);
