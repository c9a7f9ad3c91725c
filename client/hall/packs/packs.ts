import { BundleInfo } from "#client/config/bundle-info";
import { HallInfo } from "#client/hall/hall-info";
import { HallAPI } from "#client/online/hall-api";
import { LoginInfo } from "#client/session/login-info";
import type { Verdict } from "#protocol/bodies/login";
import { ErrNo, NetId } from "#protocol/const";
import { PackDialog } from "./pack-dialog";

/** For who pays for the first time. */
export class FirstGiftPack extends PackDialog {
  static override __path = "dialog/firstGiftPack/firstGiftPack";
  static override __bundle = BundleInfo.PREFABS2;

  protected readonly answer = NetId.S2C_GIFT_PACK_ICE_INFO;
  protected readonly request = HallAPI.giftPackIceInfo;
}

/** Another one every day. */
export class DailyDeal extends PackDialog {
  static override __path = "dialog/dailyDeal/dailyDeal";
  static override __bundle = BundleInfo.PREFABS2;

  protected readonly answer = NetId.S2C_GIFT_PACK_DAILY_INFO;
  protected readonly request = HallAPI.giftPackDailyInfo;
}

/** For who has lost the gold that their table takes. Without it they go on at another one. */
export class HappyPack extends PackDialog {
  static override __path = "dialog/happyPack/HappyPack";
  static override __bundle = BundleInfo.PREFABS1;

  protected readonly answer = NetId.S2C_GIFT_PACK_INFO;
  protected readonly request = () => HallAPI.giftPackInfo(HallInfo.gift_id_relegation);

  override netBought(answer: Verdict): void {
    if (answer.code === ErrNo.OK) LoginInfo.happyPack_state = false;
    super.netBought(answer);
  }
}
