import { friendsGames } from "#client/config/game-catalogue";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { HostConfig } from "#client/config/host-config";
import { platform } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import { TaskInfo } from "#client/session/task-info";
import { GameState, GameSwitchID, PacketID } from "#protocol/const";
import { type HallDialogName, hallDialogs } from "./hall-dialogs";
import { hasAdverts } from "./welfare/adverts";

const isOn = (feature: GameSwitchID): boolean => !GameSwitchConfig.isGameSwitchByID(feature);

const hasPack = (pack: PacketID): boolean =>
  HostConfig.config.allPacket.some(({ packetID, state }) => packetID === pack && state === GameState.normal);

const gamesFinished = (): number => {
  const { win_ju = 0, lose_ju = 0 } = LoginInfo.userData ?? {};
  return win_ju + lose_ju;
};

/** When a dialog is offered, by a button or of itself. One that is not here always is. */
const rules: Readonly<Partial<Record<HallDialogName, () => boolean>>> = {
  ActivityMain: () => isOn(GameSwitchID.eActivity) || isOn(GameSwitchID.eNotice),
  Advertisement: hasAdverts,
  CreateRoom: () =>
    isOn(GameSwitchID.eCreateRoom) &&
    friendsGames(HostConfig.config.allGame).some(({ state }) => state === GameState.normal),
  EnterGameGuide: () =>
    !!platform().arrival &&
    isOn(GameSwitchID.eEnterGameGuide) &&
    !!TaskInfo.getUserActionTaskInfoByJobKey("enter_game_2")?.job_data.length,
  Fuli: () => isOn(GameSwitchID.eFuli),
  GameRecord: () => isOn(GameSwitchID.eGameRecord),
  /** The settings lead there, too. */
  GameRule: () => !isOffered("HallSetting"),
  HallSetting: () => isOn(GameSwitchID.eBtnSet),
  HappyPack: () => isOn(GameSwitchID.eHappyPack),
  Invite: () => isOn(GameSwitchID.eTuiJianGuan),
  IosRechargeGuide: () => !!platform().paysByMessage && isOn(GameSwitchID.eRechargeGuide),
  MailMain: () => isOn(GameSwitchID.eMail),
  NoviceGuide: () => isOn(GameSwitchID.eNovice),
  ReliefFund: () => isOn(GameSwitchID.eRelief),
  SearchGameGuide: () => !!platform().foundBy && isOn(GameSwitchID.eSearchGameGuide),
  ShareQun: () => !!platform().groupOf && isOn(GameSwitchID.eShareGroupLink),
  Share: () => isOn(GameSwitchID.eShare),
  /** While a store reviews the client, nothing is sold. */
  Shop: () =>
    isOn(GameSwitchID.eShop) &&
    (!platform().paysByMessage || gamesFinished() > LoginInfo.ios_show_shop_num) &&
    HostConfig.config.review_version_game !== HostConfig.s_review_version_game,
  Sign: () => isOn(GameSwitchID.eSign),
  TuiJianGuan: () => isOn(GameSwitchID.eTuiJianGuan),
  dailyDeal: () =>
    isOffered("Shop") &&
    isOn(GameSwitchID.eDailyPack) &&
    hasPack(PacketID.giftbag) &&
    HostConfig.config.showBtn_dailyDeal === "1",
  firstGiftPack: () => isOffered("Shop") && isOn(GameSwitchID.eFirstPack) && hasPack(PacketID.firstPack),
  freeGold: () => isOn(GameSwitchID.freeGold),
  /** Whoever has one gets its daily gift, also where nothing is sold. */
  monthCard: () =>
    isOn(GameSwitchID.eYueKa) && (isOffered("Shop") || LoginInfo.userBoughtMoonCardIDArr.length > 0),
};

/** Whether the player can have the dialog: it is built, and the server has not switched its feature off. */
export const isOffered = (dialog: HallDialogName): boolean =>
  !!hallDialogs[dialog] && (rules[dialog]?.() ?? true);
