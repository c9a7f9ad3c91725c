/*
 * Builds one fixed scene from sample values as the module loads: the river and its lanterns first,
 * then the bars, the posters and the buttons over them. The entries at the left and at the bottom
 * come from two lists, and the index of an entry decides its place. Each poster gets its art as a
 * fan of ready elements, so cards, tiles and plain pictures can all be fanned out in the same way.
 * Positions are written out for 1334 by 750, and no layout moves a neighbour when a width changes:
 * the large poster ends at -187, the blue one begins at -161.
 */
import firecracker from "icon:fluent-emoji-flat/firecracker";
import flowerCards from "icon:fluent-emoji-flat/flower-playing-cards";
import lens from "icon:fluent-emoji-flat/magnifying-glass-tilted-left";
import mahjong from "icon:fluent-emoji-flat/mahjong-red-dragon";
import megaphone from "icon:fluent-emoji-flat/megaphone";
import moneyBag from "icon:fluent-emoji-flat/money-bag";
import hug from "icon:fluent-emoji-flat/people-hugging";
import king from "icon:fluent-emoji-flat/prince";
import redEnvelope from "icon:fluent-emoji-flat/red-envelope";
import flower from "icon:fluent-emoji-flat/rosette";
import cart from "icon:fluent-emoji-flat/shopping-cart";
import trophy from "icon:fluent-emoji-flat/trophy";
import gift from "icon:fluent-emoji-flat/wrapped-gift";
import { Image, Text } from "../basics";
import { ActionButton, IconEntry } from "../buttons";
import { Fan, MahjongTile, PokerCard, ZipaiCard } from "../cards/shown";
import { iconPicture, icons } from "../icons";
import { MoneyChip, NightBar, NightStrip } from "../night";
import { Avatar, portrait } from "../players";
import { hues, Poster } from "../poster";
import { Lantern, River } from "../scenery";
import { RedDot } from "../values";

/**
 * These are the bare imported icons, not pictures: the loop that shows them turns each into a
 * picture of 62, the size it also gives the entry. A picture from `icons` would not fit in here.
 * The entries go down from 184 in steps of 104, so the fourth lies at -128.
 */
const LEFT = [
  [moneyBag, "免费金币"],
  [redEnvelope, "首充礼包"],
  [gift, "每日特惠"],
  [lens, "找游戏"],
] as const;
/**
 * Here the pictures are ready, since some come from `icons` and the imported ones have to be
 * converted to stand beside them; the loop passes them on as they are. Entries go right from -601
 * in steps of 92, so the eighth lies at 43. A ninth would come to 135, right at the wide button,
 * whose left edge is at 265 - 118 = 147.
 */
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
      art={<Fan pieces={[0x27, 0x32, 0x0d].map((code) => <PokerCard code={code} />)} y={-70} step={88} />}
    />
    <Poster
      hue={hues.blue}
      title="扑克合集"
      subtitle="跑得快 · 同花 · 十三张"
      width={370}
      height={206}
      x={24}
      y={150}
      art={
        <Fan
          pieces={[0x31, 0x2a, 0x1c].map((code) => <PokerCard code={code} scale={0.7} />)}
          x={90}
          y={-30}
          step={60}
        />
      }
    />
    <Poster
      hue={hues.green}
      title="跑胡子"
      subtitle="常德 · 邵阳 · 衡阳"
      width={370}
      height={206}
      x={418}
      y={150}
      art={
        <Fan
          pieces={[0x12, 0x17, 0x1a].map((code) => <ZipaiCard code={code} whole scale={0.46} />)}
          x={90}
          y={-34}
          step={52}
        />
      }
    />
    <Poster
      hue={hues.violet}
      title="麻将合集"
      subtitle="长沙 · 转转 · 红中"
      x={-42}
      y={-82}
      art={<Fan pieces={[5, 65].map((code) => <MahjongTile code={code} scale={0.8} />)} y={-40} step={72} />}
    />
    <Poster
      hue={hues.brown}
      title="二七王"
      subtitle="三人乐"
      x={221}
      y={-82}
      art={
        <Fan pieces={[0x02, 0x17].map((code) => <PokerCard code={code} scale={0.6} />)} y={-36} step={66} />
      }
    />
    <Poster
      hue={hues.teal}
      title="更多游戏"
      subtitle="全部金币场"
      x={484}
      y={-82}
      art={
        <Fan
          pieces={[flowerCards, mahjong].map((svg) => <Image picture={iconPicture(svg, 80)} />)}
          y={-40}
          step={86}
        />
      }
    />
    <NightStrip y={-327} />
    {BOTTOM.map(([icon, caption], i) => (
      <IconEntry icon={icon} caption={caption} x={-601 + i * 92} y={-331} />
    ))}
    <ActionButton text="创建房间" width={236} height={84} x={265} y={-275} />
    <ActionButton mood="jade" text="加入房间" width={236} height={84} x={523} y={-275} />
  </scene>
);
