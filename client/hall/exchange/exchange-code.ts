import { BundleInfo } from "#client/config/bundle-info";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { popUpQueue } from "#client/hall/pop-ups/pop-up-queue";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import { EditBox } from "#engine";
import { NetId } from "#protocol/const";

/** A code that the house has given out becomes a gift. */
export class ExchangeCode extends LobbyDialog<{ code: string }> {
  static override __path = "res/prefabs/dialog/exchange/ExchangeCode";
  static override __bundle = BundleInfo.HALL;

  override get handlers(): Handlers {
    return {
      /** A refused code can be put right. */
      [NetId.S2C_AD_EXCHANGE_CODE]: ({ msg, award_info }) => {
        if (award_info?.length) void popUpQueue.showAward(award_info, "ExchangeCode");
        else if (msg) void showToast(msg);
      },
    };
  }

  override onLoad(): void {
    super.onLoad();
    this.show({ code: "" });
  }

  /** Whoever comes from where the code is told need not write it down. */
  override setData(code: string): this {
    return this.show({ code });
  }

  onBtnSure(): void {
    GameSound.playButtonClick();
    const code = this.content!.need("field", EditBox).string;
    if (code) this.claim(NetId.S2C_AD_EXCHANGE_CODE, () => HallAPI.adExchangeCode(code));
    else void showToast("请输入兑换码");
  }
}
