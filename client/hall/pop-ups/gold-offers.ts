import { SceneName } from "#client/config/bundle-info";
import type { Dialog } from "#client/framework/dialogs/dialog";
import { showMessage } from "#client/framework/dialogs/tell";
import { GlobalFunc } from "#client/framework/global-func";
import { SceneController } from "#client/framework/scene-controller";
import { HallInfo } from "#client/hall/hall-info";
import { isOffered } from "#client/hall/offered";
import { HallAPI, newOrder } from "#client/online/hall-api";
import { askForScene } from "#client/online/question";
import { GameSceneController } from "#client/start/game-scene-controller";
import type { OfferedProduct } from "#protocol/bodies/lobby";
import { NetId } from "#protocol/const";

/** What a player without gold reads. */
export const POOR = "您的金币不足，请去商城购买";

/**
 * Offers gold for diamonds to who has run out of it; without an offer there is nothing left to do at a table. `settled`
 * is called when nothing else needs to be offered.
 */
export async function offerGold(
  products: readonly OfferedProduct[],
  settled: () => void,
): Promise<Dialog | null> {
  const [product] = products;
  if (product && isOffered("Shop"))
    return showMessage({
      text: `金币不足，是否用\n【${product.price}钻石】购买【${GlobalFunc.formatGold(product.num)}金币】?`,
      leftBtnClick: (dialog) => {
        settled();
        const order = newOrder();
        HallInfo.orderForMatch = order;
        askForScene(NetId.S2C_EXCHANGE, () => HallAPI.exchange(product.product_id, order));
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
