import { showMessage, showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { GlobalFunc } from "#client/framework/global-func";
import { LoginInfo } from "#client/session/login-info";
import { PropInfo } from "#client/session/prop-info";
import type { ShopProduct } from "#protocol/bodies/economy";
import { CurrencyNo, gameCurrencyNo } from "#protocol/const";

/** What a thing is called where its duration is said apart. */
export const plainName = (name: string): string => GlobalFunc.strSplice(name, PropInfo.findChar);

/** A product as a question names it. */
const titleOf = ({ prop_id, num, name }: ShopProduct): string =>
  prop_id === undefined ? GlobalFunc.formatGold(num) + name : name;

const marked = (text: string): string => `<color=#d64d24>【${text}】</color>`;

/** Asks whether to buy, if the player can pay. `tooPoor` leads to more gold; nobody sells diamonds. */
export async function askToBuy(product: ShopProduct, buy: () => void, tooPoor: () => void): Promise<void> {
  const { price, currency_id } = product;
  const { gold = 0, card = 0 } = LoginInfo.userData ?? {};
  const forGold = currency_id === CurrencyNo.eCurrencyGold;
  if (price > (forGold ? gold : card)) {
    await showToast(forGold ? "您的金币不足，请先购买金币!" : "钻石不足");
    if (forGold) tooPoor();
    return;
  }
  const cost = marked(GlobalFunc.formatGold(price) + gameCurrencyNo[currency_id]);
  await showMessage({
    title: "提示",
    text: `是否用${cost}兑换${marked(titleOf(product))}？`,
    leftBtnClick: (dialog) => {
      GameSound.playButtonClick();
      buy();
      dialog.close();
    },
    rightBtnClick: (dialog) => dialog.onClose(),
  });
}
