import { ActivityMain } from "./activity/activity-main";
import { PingFen } from "./activity/ping-fen";
import { GetAward } from "./award/get-award";
import { CreateRoom } from "./create-room/create-room";
import { ExchangeCode } from "./exchange/exchange-code";
import { EnterGameGuide } from "./guides/enter-game-guide";
import { SearchGameGuide } from "./guides/search-game-guide";
import { hallDialogs } from "./hall-dialogs";
import { Invite } from "./invite/invite";
import { Share } from "./invite/share";
import { ShareQun } from "./invite/share-qun";
import { TuiJianGuan } from "./invite/tui-jian-guan";
import { MailMain } from "./mail/mail-main";
import { NewNovicePack } from "./novice/new-novice-pack";
import { NoviceGuide } from "./novice/novice-guide";
import { MonthCard } from "./packs/month-card";
import { DailyDeal, FirstGiftPack, HappyPack } from "./packs/packs";
import { BuDan } from "./pay/bu-dan";
import { IosRechargeGuide } from "./pay/ios-recharge-guide";
import { DetailInfo } from "./profile/detail-info";
import { GameRecord } from "./records/game-record";
import { RoomJoin } from "./room-join";
import { GameRule } from "./rules/game-rule";
import { HallSetting } from "./settings/hall-setting";
import { Shop } from "./shop/shop";
import { Advertisement } from "./welfare/advertisement";
import { FreeGold, Fuli } from "./welfare/fuli";
import { ReliefFund } from "./welfare/relief-fund";
import { Sign } from "./welfare/sign";

/**
 * A feature enters its dialog here; until then its button is not shown, and its pop-up is left out. The dialogs open one
 * another by name, and so none of them needs to know this list.
 */
Object.assign(hallDialogs, {
  ActivityMain,
  Advertisement,
  BuDan,
  CreateRoom,
  DetailInfo,
  EnterGameGuide,
  HappyPack,
  ExchangeCode,
  Fuli,
  GameRecord,
  GameRule,
  GetAward,
  HallSetting,
  Invite,
  IosRechargeGuide,
  MailMain,
  NewNovicePack,
  NoviceGuide,
  PingFen,
  ReliefFund,
  RoomJoin,
  SearchGameGuide,
  Share,
  ShareQun,
  Shop,
  Sign,
  dailyDeal: DailyDeal,
  firstGiftPack: FirstGiftPack,
  freeGold: FreeGold,
  monthCard: MonthCard,
  TuiJianGuan,
} satisfies typeof hallDialogs);
