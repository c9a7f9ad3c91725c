import { SceneName } from "#client/config/bundle-info";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { hideSpinner, showMessage, showToast } from "#client/framework/dialogs/tell";
import { SceneController } from "#client/framework/scene-controller";
import type { Handlers, HandlersOf } from "#client/login/handlers";
import { LoginMessageListener } from "#client/login/login-message-listener";
import type { Delivery } from "#client/messages/delivery";
import { LoginInfo } from "#client/session/login-info";
import { type ProMotionBlock, ProMotionInfo } from "#client/session/pro-motion-info";
import { CurrencyNo, ErrNo, GameSwitchID, NetId } from "#protocol/const";
import { GoldGames } from "./gold-room/gold-games";
import { HallAPI, RoomMatch } from "./hall-api";
import {
  type Award,
  closeHallDialog,
  type HallDialogName,
  isHallDialogOpen,
  openHallDialog,
} from "./hall-dialogs";
import { HallInfo, type OfferedProduct } from "./hall-info";
import { POOR } from "./pop-ups/gold-offers";
import { popUpQueue } from "./pop-ups/pop-up-queue";
import { tellLack } from "./shop-door";

/** The answer to who asked for something: what they got, or why they didn't. */
interface Gift {
  code?: string;
  msg?: string;
  award_info?: readonly Award[];
}

/** While one of these is open, a purchase leads back to it and not into a game. */
const SHOPS = ["Shop", "dailyDeal", "firstGiftPack", "BuDan", "HappyPack", "monthCard"] as const;

const tellInBox = (text: string) => void showMessage({ title: "提示", text });

/** What the server gives, sells and offers: in the lobby and at every table. */
export abstract class OfferListener extends LoginMessageListener {
  static override readonly handlers: Handlers = {
    [NetId.S2C_GET_DAILY_SHOW]: "netGetDailyShow",
    [NetId.S2C_POPUP_FOR_RELIEF]: "netPopupForRelief",
    [NetId.S2C_SHARE_TO_OTHERS]: "netShareToOthers",
    [NetId.S2C_GIFT_PACK_DAILY]: "netGiftPackDaily",
    [NetId.S2C_GIFT_PACK_ICE]: "netGiftPackIce",
    [NetId.S2C_DAILY]: "netDaily",
    [NetId.S2C_SIGN_IN]: "netSignIn",
    [NetId.S2C_GET_TYPE_REWARD]: "netSignIn",
    [NetId.S2C_GIFT_PACK_NOVICE]: "netGiftPackNovice",
    [NetId.S2C_ADD_GOLD_REQUEST]: "netAddGoldRequest",
    [NetId.S2C_ADD_GOLD_ADHU]: "netAddGoldAdHu",
    [NetId.S2C_EXCHANGE]: "netExchange",
    [NetId.S2C_CHARGE_EXCHANGE]: "netChargeExchange",
    [NetId.S2C_CHAT_COST]: "netChatCost",
    [NetId.S2C_PROMOTION]: "netProMotion",
    [NetId.S2C_SHOP_DICT_KEY]: "netShopDictKey",
    [NetId.S2C_SHOP_KEY_DATA]: "netShopKeyData",
  } satisfies HandlersOf<OfferListener>;

  override start(): void {
    super.start();
    if (!LoginInfo.products?.length) HallAPI.getShopDictKey();
  }

  // --- pop-ups ---

  /** Comes with every login; only the first one's are shown. */
  netGetDailyShow({ items = [] }: { items?: readonly string[] }, controller: Delivery): void {
    controller.continue();
    if (!LoginInfo.tangchung_login) return;
    LoginInfo.tangchung_login = false;
    popUpQueue.afterLogin(items);
  }

  /** The player has run out of gold. */
  netPopupForRelief(
    notice: {
      items?: readonly string[];
      products?: readonly OfferedProduct[];
      gift_id_relegation?: number;
    },
    controller: Delivery,
  ): void {
    controller.continue();
    hideSpinner();
    const { items = [], products = HallInfo.products } = notice;
    const { gift_id_relegation = HallInfo.gift_id_relegation } = notice;
    Object.assign(HallInfo, { products, gift_id_relegation });
    if (!items.length) {
      tellLack(POOR);
      return;
    }
    HallInfo.bBuyPack = false;
    popUpQueue.afterBankruptcy(items);
  }

  // --- gifts ---

  netShareToOthers(gift: Gift, controller: Delivery): void {
    take(gift, controller);
  }

  netGiftPackDaily(gift: Gift, controller: Delivery): void {
    take(gift, controller, { refused: tellInBox });
  }

  netGiftPackIce(gift: Gift, controller: Delivery): void {
    if (take(gift, controller, { refused: tellInBox })) HallInfo.bBuyPack = true;
  }

  netSignIn(gift: Gift, controller: Delivery): void {
    take(gift, controller, { from: "Sign" });
  }

  netGiftPackNovice(gift: Gift, controller: Delivery): void {
    take(gift, controller, { from: "NoviceGuide" });
  }

  /** The relief fund: 3 tells what there is, 2 hands it out, 4 hands out what sharing has brought. */
  async netDaily(
    answer: Gift & { dailyType: number; relief_share_person_gold?: number },
    controller: Delivery,
  ): Promise<void> {
    const { dailyType, relief_share_person_gold: award_num = 0 } = answer;
    const gold: Award = { award_currency_id: CurrencyNo.eCurrencyGold, award_name: "金币", award_num };
    if (dailyType === 2) take(answer, controller);
    else if (dailyType === 4) take({ ...answer, award_info: [gold] }, controller);
    else controller.continue();
    if (dailyType === 3) (await openHallDialog("ReliefFund"))?.netDaily(answer, controller);
  }

  /** For a watched advert. What it brings after a won game shows on the result. */
  netAddGoldRequest(gift: Gift & { typ?: string; op?: string }, controller: Delivery): void {
    if (gift.typ && gift.op !== "ad_hu") take(gift, controller, { from: "Advertisement" });
    else controller.continue();
  }

  /** An offer for the result of a gold game. */
  netAddGoldAdHu(offer: object, controller: Delivery): void {
    controller.continue();
    const { eAdvice, eGameEndAdvice } = GameSwitchID;
    if (![eAdvice, eGameEndAdvice].some((id) => GameSwitchConfig.isGameSwitchByID(id)))
      LoginInfo.settlement_data = offer;
  }

  // --- the shop ---

  netExchange({ code, msg }: { code: string; msg: string }, controller: Delivery): void {
    controller.continue();
    if (msg) void showToast(msg);
    if (code === ErrNo.OK) this.#goOnPlaying();
  }

  /** A payment has arrived, or not. */
  netChargeExchange({ code, msg }: { code: string; msg: string }, controller: Delivery): void {
    controller.continue();
    void showToast(code === ErrNo.OK ? "购买成功" : msg);
    if (code === ErrNo.OK) this.#goOnPlaying();
    closeHallDialog("BuDan");
  }

  /** A chat or a thing to throw that the player can't pay. */
  netChatCost({ code, msg }: { code: string; msg: string }, controller: Delivery): void {
    controller.continue();
    if (code !== ErrNo.OK) tellLack(msg);
  }

  netProMotion({ data }: { data: readonly ProMotionBlock[] }, controller: Delivery): void {
    controller.continue();
    ProMotionInfo.allProMotionData = data;
  }

  /** The shop's categories; what each sells comes one by one. */
  netShopDictKey({ dict_key }: { dict_key: string }, controller: Delivery): void {
    controller.continue();
    const categories: { mtype: number }[] = JSON.parse(dict_key);
    LoginInfo.products = null;
    for (const { mtype } of [...categories, { mtype: -1 }]) HallAPI.getShopDataByKey(mtype);
  }

  netShopKeyData({ key_data }: { key_data: string }, controller: Delivery): void {
    controller.continue();
    const { value }: { value: object[] } = JSON.parse(key_data);
    LoginInfo.products = [...(LoginInfo.products ?? []), ...value];
  }

  /** The game that the player had no gold for. */
  #goOnPlaying(): void {
    if (!SHOPS.some(isHallDialogOpen)) this.toSendRoomMath();
  }

  /** Asks for a match again: at a table for the next one there, in the lobby for one of the last game. */
  toSendRoomMath(): void {
    const { last } = GoldGames;
    if (SceneController.getInstance().localScene !== SceneName.HALL) HallAPI.roomMatch(RoomMatch.AFTER_PACK);
    else if (last) HallAPI.roomMatch(RoomMatch.QUICK, last.mainID, last.sub_type);
  }
}

/** Shows what the player got, or tells why it's nothing, in place of the dialog that asked for it. */
function take(
  { code = ErrNo.OK, msg, award_info }: Gift,
  controller: Delivery,
  { from, refused = showToast }: { from?: HallDialogName; refused?: (text: string) => void } = {},
): boolean {
  controller.continue();
  if (code === ErrNo.OK) void popUpQueue.showAward(award_info, from);
  else {
    if (from) closeHallDialog(from);
    if (msg) refused(msg);
  }
  return code === ErrNo.OK;
}
