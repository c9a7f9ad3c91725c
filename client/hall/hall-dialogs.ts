import type { Dialog, DialogClass } from "#client/framework/dialogs/dialog";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { openDialog } from "#client/framework/dialogs/open-dialog";
import type { ReliefInfo } from "#protocol/bodies/economy";
import type { Award } from "#protocol/bodies/lobby";
import type { NoviceGuideType, ShopMType } from "#protocol/const";
import { ActivityMain } from "./activity/activity-main";
import { PingFen } from "./activity/ping-fen";
import { GetAward } from "./award/get-award";
import { CreateRoom } from "./create-room/create-room";
import { ExchangeCode } from "./exchange/exchange-code";
import { SearchGameGuide } from "./guides/search-game-guide";
import { Invite } from "./invite/invite";
import { Share } from "./invite/share";
import { TuiJianGuan } from "./invite/tui-jian-guan";
import { MailMain } from "./mail/mail-main";
import { NoviceGuide } from "./novice/novice-guide";
import { MonthCard } from "./packs/month-card";
import { DailyDeal, FirstGiftPack, HappyPack } from "./packs/packs";
import { DetailInfo } from "./profile/detail-info";
import { GameRecord } from "./records/game-record";
import { RoomJoin } from "./room-join";
import { GameRule } from "./rules/game-rule";
import { HallSetting } from "./settings/hall-setting";
import { Shop } from "./shop/shop";
import { FreeGold, Fuli } from "./welfare/fuli";
import { ReliefFund } from "./welfare/relief-fund";
import { Sign } from "./welfare/sign";

/** The dialogs to which the lobby has more to say than "open". */
interface TalkingDialogs {
  CreateRoom: Dialog & { onCreateRoom(room: number): void };
  /** Shows what the player got; closes at once when that is nothing. */
  GetAward: Dialog & { initData(awards: readonly Award[] | undefined): void };
  NoviceGuide: Dialog & { setGuideType(type: NoviceGuideType, count: number): void };
  ReliefFund: Dialog & { netDaily(info: ReliefInfo): void };
  Shop: Dialog & { onToggleBack(event: unknown, tab: ShopMType): void };
}

type QuietDialog =
  | ("ActivityMain" | "Advertisement" | "DetailInfo" | "EnterGameGuide" | "Fuli" | "GameRecord")
  | ("GameRule" | "HallSetting" | "HappyPack" | "Invite" | "MailMain" | "NewNovicePack" | "RoomJoin")
  | ("SearchGameGuide" | "Share" | "Sign" | "TuiJianGuan" | "dailyDeal" | "firstGiftPack" | "freeGold")
  | ("ExchangeCode" | "PingFen" | "monthCard");

type HallDialogs = TalkingDialogs & Record<QuietDialog, Dialog>;
export type HallDialogName = keyof HallDialogs;

/**
 * The dialogs behind the lobby's buttons, pop-ups and messages. A feature enters its own here; until then its button is
 * not shown, and its pop-up is left out. Functions, since some dialogs open others.
 */
export const hallDialogs: { [Name in HallDialogName]?: () => DialogClass<HallDialogs[Name]> } = {
  ActivityMain: () => ActivityMain,
  CreateRoom: () => CreateRoom,
  DetailInfo: () => DetailInfo,
  HappyPack: () => HappyPack,
  ExchangeCode: () => ExchangeCode,
  Fuli: () => Fuli,
  GameRecord: () => GameRecord,
  GameRule: () => GameRule,
  GetAward: () => GetAward,
  HallSetting: () => HallSetting,
  Invite: () => Invite,
  MailMain: () => MailMain,
  NoviceGuide: () => NoviceGuide,
  PingFen: () => PingFen,
  ReliefFund: () => ReliefFund,
  RoomJoin: () => RoomJoin,
  SearchGameGuide: () => SearchGameGuide,
  Share: () => Share,
  Shop: () => Shop,
  Sign: () => Sign,
  dailyDeal: () => DailyDeal,
  firstGiftPack: () => FirstGiftPack,
  freeGold: () => FreeGold,
  monthCard: () => MonthCard,
  TuiJianGuan: () => TuiJianGuan,
};

/** Opens a dialog of the lobby, or gives the open one; null when there is none of that name yet. */
export async function openHallDialog<Name extends HallDialogName>(
  name: Name,
): Promise<HallDialogs[Name] | null> {
  const type = hallDialogs[name]?.();
  return type ? ((await openDialog<Dialog>(type)) as HallDialogs[Name] | null) : null;
}

export function closeHallDialog(name: HallDialogName): void {
  const type = hallDialogs[name]?.();
  if (type) DialogHelper.closeDialog(type);
}

/** The dialog, if it's open. */
export function findHallDialog<Name extends HallDialogName>(name: Name): HallDialogs[Name] | null {
  const type = hallDialogs[name]?.();
  return type ? (DialogHelper.find<Dialog>(type) as HallDialogs[Name] | null) : null;
}

export const isHallDialogOpen = (name: HallDialogName): boolean => findHallDialog(name) !== null;
