/*
 * Takes a player from a chosen product to its payment or exchange. askToBuy sorts out the currency
 * first: goods without one go straight to the cashier, the others are compared with the gold or
 * diamonds in LoginInfo. Who has enough is asked to agree; who lacks diamonds may be offered a
 * pack by offerDiamonds.
 */
import { showMessage, showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { GlobalFunc } from "#client/framework/global-func";
import { toPay } from "#client/hall/pay/cashier";
import { sellsForMoney } from "#client/hall/shop-door";
import { LoginInfo } from "#client/session/login-info";
import { PropInfo } from "#client/session/prop-info";
import type { ShopProduct } from "#protocol/bodies/economy";
import { CurrencyNo, gameCurrencyNo, ShopMType } from "#protocol/const";
import { titleOf } from "./titles";

/** What a thing is called where its duration is said apart. */
export const plainName = (name: string): string => GlobalFunc.strSplice(name, PropInfo.findChar);

const marked = (text: string): string => `<color=#d64d24>【${text}】</color>`;

/** Leads to a purchase, if the player can pay and agrees. `tooPoor` leads to more gold. */
export async function askToBuy(product: ShopProduct, buy: () => void, tooPoor = () => {}): Promise<void> {
  const { price, currency_id } = product;
  if (!currency_id) return toPay(product);
  const { gold = 0, card = 0 } = LoginInfo.userData ?? {};
  const forGold = currency_id === CurrencyNo.eCurrencyGold;
  // Having exactly the price is enough. Before the user data is there, both balances count as 0.
  if (price > (forGold ? gold : card)) {
    if (!forGold) return offerDiamonds(product, card);
    // `tooPoor` runs once the toast's promise is settled, and only for gold.
    await showToast("您的金币不足，请先购买金币!");
    return tooPoor();
  }
  const cost = marked(GlobalFunc.formatGold(price) + gameCurrencyNo[currency_id]);
  await showMessage({
    title: "提示",
    text: `是否用${cost}兑换${marked(titleOf(product))}？`,
    leftBtnClick: (dialog) => {
      GameSound.playButtonClick();
      // SellingDialog makes the order number before the question is shown, so a second tap sends
      // the same order again.
      buy();
      dialog.close();
    },
    rightBtnClick: (dialog) => dialog.onClose(),
  });
}

/** Diamonds that are enough, where they are for sale: what they are for is bought with them at once. */
async function offerDiamonds(product: ShopProduct, card: number): Promise<void> {
  // What the player has counts too: with 30 diamonds and a price of 100, a pack of 70 will do.
  const isEnough = ({ mtype, num }: ShopProduct) =>
    mtype === ShopMType.eDiamondGetRMB && num + card >= product.price;
  // The first pack that fits is taken, in the order of the list, which need not be the cheapest.
  const diamonds = sellsForMoney() ? null : LoginInfo.products?.find(isEnough);
  if (!diamonds) return showToast("钻石不足");
  const [money, more] = [marked(`${diamonds.price}元`), marked(`${diamonds.num}钻石`)];
  const { num } = diamonds;
  const rest = num > product.price ? `，兑换后剩余${marked(`${num - product.price}钻石`)}还可继续使用！` : "";
  await showMessage({
    text: `钻石不足，是否用${money}充值${more}？\n充值成功后将为您自动兑换${marked(titleOf(product))}${rest}`,
    leftBtnClick: (dialog) => {
      GameSound.playButtonClick();
      // The product's id goes along with the payment, as the text promises the exchange right
      // after it.
      toPay(diamonds, product.id);
      dialog.close();
    },
  });
}
