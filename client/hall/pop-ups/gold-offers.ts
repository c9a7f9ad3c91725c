import { SceneName } from "#client/config/bundle-info";
import type { Dialog } from "#client/framework/dialogs/dialog";
import { showMessage } from "#client/framework/dialogs/tell";
import { GlobalFunc } from "#client/framework/global-func";
import { SceneController } from "#client/framework/scene-controller";
import { Errand } from "#client/hall/errand";
import { askNextMatch } from "#client/hall/next-match";
import { isOffered } from "#client/hall/offered";
import { toPay } from "#client/hall/pay/cashier";
import { LoginInfo } from "#client/session/login-info";
import { GameSceneController } from "#client/start/game-scene-controller";
import type { OfferedProduct } from "#protocol/bodies/lobby";

/** What a player without gold reads. */
export const POOR = "您的金币不足，请去商城购买";

/**
 * Offers gold for diamonds, or for money, to who has run out of it; without an offer there is nothing left to do at a table. `settled`
 * is called when nothing else needs to be offered.
 */
export async function offerGold(
  products: readonly OfferedProduct[],
  settled: () => void,
): Promise<Dialog | null> {
  const [product, diamonds] = products;
  // Whoever lacks the diamonds, too, can pay for them.
  const paid = diamonds && LoginInfo.products?.find(({ id }) => id === diamonds.product_id);
  if (product && !!paid === !!diamonds && isOffered("Shop"))
    return showMessage({
      text: `金币不足，是否用\n【${paid ? `${paid.price}元` : `${product.price}钻石`}】购买【${GlobalFunc.formatGold(product.num)}金币】?`,
      leftBtnClick: (dialog) => {
        settled();
        if (paid) toPay(paid, product.product_id, askNextMatch);
        else Errand.buy(product.product_id, askNextMatch);
        dialog.close();
      },
    });
  settled();
  const notice = await showMessage({ text: POOR });
  notice?.node.on("destroyed", () => {
    if (SceneController.getInstance().localScene !== SceneName.HALL) void GameSceneController.toHall();
  });
  return notice;
}
