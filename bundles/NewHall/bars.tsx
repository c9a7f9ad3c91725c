/** What stands around the posters: the player and what they have, the column of gifts, the row of buttons, the rooms. */
import { NoviceBadge } from "#bundles/hall/novice-task";
import { FAR, Image } from "#bundles/kit/basics";
import { ActionButton, IconEntry, TextButton } from "#bundles/kit/buttons";
import { type EnamelName, enamel } from "#bundles/kit/enamel";
import { icons } from "#bundles/kit/icons";
import { NightStrip } from "#bundles/kit/night";
import { RedDot } from "#bundles/kit/values";
import { pinned, XWidget } from "#client/framework/x-widget";
import { HallBottom } from "#client/hall/bars/hall-bottom";
import { HallColumn } from "#client/hall/bars/hall-column";
import { HallDoor } from "#client/hall/bars/hall-door";
import { HallRedDot, MonthCardDot } from "#client/hall/bars/hall-red-dot";
import { HallTop } from "#client/hall/bars/hall-top";
import type { HallDialogName } from "#client/hall/hall-dialogs";
import { Button, type Children, Layout, ref } from "#engine";
import UserCard from "./res/prefab/UserCard";
import UserGold from "./res/prefab/UserGold";
import userinfo from "./res/prefab/userinfo";

/**
 * The row layout sets its children out in the order they stand here, 22 apart, so moving a line
 * moves the thing on the screen. `userinfo`, `UserGold` and `UserCard` are finished elements and
 * not components, hence the braces. HallTop finds the share button by the name "share", and the
 * samples of the lobby scene by the path "top/share", so neither name can change alone. The mail
 * node joins a button and a HallDoor by hand, as Door does for entries with a caption.
 */
export const TopBar = () => (
  <node name="top" width={1300} height={76}>
    <XWidget config={pinned({ top: 8, left: 18 })} />
    <Layout type="row" spacing={22} across="center" />
    <HallTop btnShare={ref("share")} />
    {userinfo}
    <node name="mail" width={84} height={76}>
      <Button onClick="openDialog" />
      <HallDoor dialog="MailMain" />
      <Image picture={icons.envelope} />
      <RedDot x={24} y={19}>
        <HallRedDot of="mail" />
      </RedDot>
    </node>
    {UserGold}
    {UserCard}
    <TextButton name="share" mood="night" text="分享" onClick="onBtnGameshare" />
    <NoviceBadge />
  </node>
);

/** An icon that opens a dialog, as long as there is one. */
const Door = ({
  dialog,
  icon,
  caption,
  size,
  children,
}: {
  /**
   * Goes to HallDoor and is the name of the node as well, so two doors to the same dialog in one
   * row or column would share a name.
   */
  dialog: HallDialogName;
  /**
   * Only the name of the picture: Door has it drawn by `enamel`, at the size of the entry.
   */
  icon: EnamelName;
  caption: string;
  /**
   * One number for the picture and for the entry around it, so that the two can't drift apart: 62
   * in the column of gifts, 48 in the lower bar.
   */
  size: number;
  /**
   * Hung in the entry after its HallDoor. The month card puts its red dot here.
   */
  children?: Children;
}) => (
  <IconEntry name={dialog} icon={enamel(icon, size)} caption={caption} size={size} onClick="openDialog">
    <HallDoor dialog={dialog} />
    {children}
  </IconEntry>
);

/** It gives its room to the posters when there is nothing in it. */
export const GiftColumn = () => (
  <node name="gifts" width={112} height={512}>
    <HallColumn />
    <Layout type="column" spacing={8} align="center" across="center" />
    <Door dialog="freeGold" icon="purse" caption="免费金币" size={62} />
    <Door dialog="firstGiftPack" icon="redEnvelope" caption="首充礼包" size={62} />
    <Door dialog="dailyDeal" icon="gift" caption="每日特惠" size={62} />
    <Door dialog="monthCard" icon="moonCard" caption="月卡" size={62}>
      <RedDot name="dot" x={30} y={34}>
        <MonthCardDot />
      </RedDot>
    </Door>
    <Door dialog="SearchGameGuide" icon="lens" caption="找游戏" size={62} />
  </node>
);

/**
 * The bar is pinned to both sides of the screen, and its row keeps 26 free at each end. The rooms
 * take what they need, 236 + 22 + 236 = 494, and "doors" grows into the rest: at the design width
 * 1334 - 52 - 20 - 494 = 768, over which its nine entries are spread. The entry "help" is no Door,
 * because it opens no hall dialog: it has a click handler of its own, and HallBottom gets hold of
 * it by its name.
 */
export const BottomBar = () => (
  <node name="bottom" width={1334} height={96}>
    <XWidget config={pinned({ left: 0, right: 0, bottom: 0 })} />
    <NightStrip width={FAR} />
    <node name="row" height={96}>
      <XWidget config={pinned({ left: 26, right: 26 })} />
      <Layout type="row" spacing={20} grow={ref("doors")} />
      <node name="doors">
        <Layout type="row" align="spread" across="center" />
        <HallBottom btnHelp={ref("help")} />
        <Door dialog="Shop" icon="stall" caption="商城" size={48} />
        <Door dialog="HallSetting" icon="gear" caption="设置" size={48} />
        <Door dialog="Fuli" icon="fortune" caption="福利" size={48} />
        <IconEntry name="help" icon={icons.headphone} caption="客服" onClick="onBtnCheckKeFu" />
        <Door dialog="GameRecord" icon="trophy" caption="战绩" size={48} />
        <Door dialog="GameRule" icon="book" caption="玩法" size={48} />
        <Door dialog="TuiJianGuan" icon="megaphone" caption="推荐官" size={48} />
        <Door dialog="ActivityMain" icon="firecracker" caption="活动" size={48} />
        <Door dialog="Share" icon="beads" caption="分享" size={48} />
      </node>
      <RoomButtons />
    </node>
  </node>
);

/** Rooms for friends. */
const RoomButtons = () => (
  <node name="rooms" height={84} y={14}>
    <Layout type="row" spacing={22} fit="content" />
    <ActionButton name="CreateRoom" text="创建房间" width={236} height={84} onClick="openDialog">
      <HallDoor dialog="CreateRoom" />
    </ActionButton>
    <ActionButton name="RoomJoin" mood="jade" text="加入房间" width={236} height={84} onClick="openDialog">
      <HallDoor dialog="RoomJoin" />
    </ActionButton>
  </node>
);
