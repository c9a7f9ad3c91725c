import { BundleInfo } from "#client/config/bundle-info";
import { showToast } from "#client/framework/dialogs/tell";
import { openHallDialog } from "#client/hall/hall-dialogs";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import type { Handlers } from "#client/online/handlers";
import { ErrNo, NetId } from "#protocol/const";
import { PaidOrders } from "./paid-orders";

/** So long it can be seen that something is looked for, and thought better of. */
const CALM_SECONDS = 1;
const WAIT_SECONDS = 8;
/** Whoever has looked so often needs somebody who helps. */
const MOST = 3;
let times = 0;

/** Looks for what was paid and hasn't come. */
export class BuDan extends LobbyDialog<object> {
  static override __path = "res/prefabs/dialog/buDan/BuDan";
  static override __bundle = BundleInfo.HALL;

  override zOrder = 10;

  override get handlers(): Handlers {
    return {
      // What there was takes its place, or that there was nothing.
      [NetId.S2C_CHARGE_EXCHANGE]: ({ code }) => {
        if (code !== ErrNo.NOTIPSERROR) this.close();
      },
    };
  }

  override onLoad(): void {
    super.onLoad();
    this.show({});
    this.scheduleOnce(PaidOrders.askForAll, CALM_SECONDS);
    this.scheduleOnce(() => {
      void showToast("暂时没有查到，请稍后再试");
      this.close();
    }, WAIT_SECONDS);
  }

  override update(seconds: number): void {
    this.content!.need("circle").angle -= 360 * seconds;
  }

  static look(): void {
    times += 1;
    if (times > MOST) void showToast("点击次数已达上限,请联系客服处理");
    else void openHallDialog("BuDan");
  }
}
