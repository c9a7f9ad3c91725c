import { GameSwitchConfig } from "#client/config/game-switch-config";
import { hideSpinner, showToast } from "#client/framework/dialogs/tell";
import "./dialog-list";
import { SMessageController } from "#client/messages/s-message-controller";
import type { Handlers } from "#client/online/handlers";
import { Part } from "#client/online/scene-listener";
import { platform } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import { ProMotionInfo } from "#client/session/pro-motion-info";
import { director } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import type { ReliefInfo } from "#protocol/bodies/economy";
import type { Award, Gift } from "#protocol/bodies/lobby";
import type { Verdict } from "#protocol/bodies/login";
import { CurrencyNo, ErrNo, GameSwitchID, NetId } from "#protocol/const";
import { Errand } from "./errand";
import { closeHallDialog, findHallDialog, type HallDialogName } from "./hall-dialogs";
import { HallInfo } from "./hall-info";
import { PaidOrders } from "./pay/paid-orders";
import { POOR } from "./pop-ups/gold-offers";
import { popUpQueue } from "./pop-ups/pop-up-queue";
import { catalogue } from "./shop/catalogue";
import { sellsForMoney, tellLack } from "./shop-door";

/** What the server gives, sells and offers. */
export class Offers extends Part {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_GET_DAILY_SHOW]: (message) => this.netGetDailyShow(message),
      [NetId.S2C_POPUP_FOR_RELIEF]: (message) => this.netPopupForRelief(message),
      [NetId.S2C_SHARE_TO_OTHERS]: (gift) => take(gift, "Share"),
      [NetId.S2C_DAILY]: (message) => this.netDaily(message),
      [NetId.S2C_SIGN_IN]: (message) => this.netSignIn(message),
      [NetId.S2C_GET_TYPE_REWARD]: (message) => this.netSignIn(message),
      /** The last thing that a task brings is its gold, in one sum. */
      [NetId.S2C_TASK_AWARD]: ({ succ, msg, award_info = [] }) => {
        if (!succ) void showToast(msg);
        else if (award_info.length) take({ award_info: withGoldLast(award_info) });
      },
      [NetId.S2C_GIFT_PACK_NOVICE]: (gift) => take(gift, "NoviceGuide"),
      [NetId.S2C_ENTER_WX_SHARE_TICKET]: (gift) => take(gift, "ShareQun"),
      /** For a watched advert. What it brings after a won game shows on the result. */
      [NetId.S2C_ADD_GOLD_REQUEST]: (gift) => {
        if (gift.typ && gift.op !== "ad_hu") take(gift, "Advertisement");
      },
      /** An offer for the result of a gold game. */
      [NetId.S2C_ADD_GOLD_ADHU]: (offer) => {
        const { eAdvice, eGameEndAdvice } = GameSwitchID;
        if ([eAdvice, eGameEndAdvice].some((id) => GameSwitchConfig.isGameSwitchByID(id))) return;
        // The table may have been showing something else since the server has said it.
        const { came } = SMessageController.getInstance();
        const ends = director.clock.now() - (director.clock.elapsed() - came) + offer.time * 1000;
        LoginInfo.settlement_data = { ...offer, ends };
      },
      [NetId.S2C_GET_MOON_CARD_AWARD_DAILY]: (gift) => take(gift),
      [NetId.S2C_EXCHANGE]: (gift) => {
        if (!Errand.isDone(gift.order)) take(gift);
      },
      /** What was paid has come, or can't. It may have been paid long ago, or not yet. */
      [NetId.S2C_CHARGE_EXCHANGE]: ({ order, receipt, ...gift }) => {
        if (receipt) PaidOrders.remove({ receipt });
        if (gift.code === ErrNo.NOTIPSERROR) return;
        PaidOrders.remove({ order });
        if (gift.code === ErrNo.OK) platform().settled?.();
        if (gift.code !== ErrNo.OK || !Errand.isDone(order)) take(gift);
      },
      [NetId.S2C_CHAT_COST]: (message) => this.netChatCost(message),
      [NetId.S2C_PROMOTION]: ({ data }) => (ProMotionInfo.allProMotionData = data),
      /** The shop's categories; what each sells comes one by one. */
      [NetId.S2C_SHOP_DICT_KEY]: ({ dict_key }) => {
        const categories: { mtype: number }[] = JSON.parse(dict_key);
        catalogue.begin([...categories.map(({ mtype }) => mtype), -1]);
      },
      [NetId.S2C_SHOP_KEY_DATA]: ({ key_data }) => catalogue.add(JSON.parse(key_data).value),
    };
  }

  override start(): void {
    catalogue.complete();
  }

  override socketOpen(): void {
    catalogue.complete();
  }

  // --- pop-ups ---

  /** Comes with every login; only the first one's are shown. */
  netGetDailyShow({ items = [] }: BodyOf<typeof NetId.S2C_GET_DAILY_SHOW>): void {
    if (!LoginInfo.tangchung_login) return;
    LoginInfo.tangchung_login = false;
    popUpQueue.afterLogin(items);
  }

  /** The player has run out of gold. */
  netPopupForRelief(notice: BodyOf<typeof NetId.S2C_POPUP_FOR_RELIEF>): void {
    hideSpinner();
    const { items = [], products = HallInfo.products } = notice;
    const { gift_id_relegation = HallInfo.gift_id_relegation } = notice;
    Object.assign(HallInfo, { products, gift_id_relegation });
    if (!items.length) {
      tellLack(POOR);
      return;
    }
    popUpQueue.afterBankruptcy(items);
  }

  // --- gifts ---

  netSignIn(gift: Gift): void {
    take(gift, "Sign");
  }

  netDaily(answer: BodyOf<typeof NetId.S2C_DAILY>): void {
    const { dailyType, relief_share_person_gold: award_num = 0 } = answer;
    const gold: Award = { award_currency_id: CurrencyNo.eCurrencyGold, award_name: "金币", award_num };
    if (dailyType === 2) take(answer, "ReliefFund");
    if (dailyType === 4) take({ ...answer, award_info: [gold] }, "ReliefFund");
    // Whoever has closed the dialog, or left the lobby, wants to know it no more.
    if (dailyType === 3) findHallDialog("ReliefFund")?.netDaily(answer as ReliefInfo);
  }

  // --- the shop ---

  /** A chat or a thing to throw that the player can't pay. */
  netChatCost({ code, msg }: Verdict): void {
    if (code === ErrNo.OK) return;
    if (code === ErrNo.CHAT_NOT_ENOUGH_CARD && !sellsForMoney()) void showToast("钻石不足");
    tellLack(msg);
  }
}

function withGoldLast(awards: readonly Award[]): Award[] {
  const isGold = ({ award_currency_id }: Award) => award_currency_id === CurrencyNo.eCurrencyGold;
  const gold = awards.filter(isGold);
  const award_num = gold.reduce((sum, award) => sum + award.award_num, 0);
  return [
    ...awards.filter((award) => !isGold(award)),
    ...gold.slice(0, 1).map((one) => ({ ...one, award_num })),
  ];
}

/** Shows what the player got, or tells why it's nothing, in place of the dialog that asked for it. */
function take({ code = ErrNo.OK, msg, award_info }: Gift, from?: HallDialogName): void {
  if (code === ErrNo.OK) void popUpQueue.showAward(award_info, from);
  else {
    if (from) closeHallDialog(from);
    if (msg) void showToast(msg);
  }
}
