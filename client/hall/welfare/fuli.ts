import { BundleInfo } from "#client/config/bundle-info";
import { DailyGifts } from "./daily-gifts";

/** What there is to get today. */
export class Fuli extends DailyGifts {
  static override __path = "dialog/fuli/Fuli";
  static override __bundle = BundleInfo.PREFABS1;

  protected readonly gifts = ["ad_give", "sign_in", "relief"] as const;
}

/** All the ways to gold that cost nothing. */
export class FreeGold extends DailyGifts {
  static override __path = "dialog/freeGold/freeGold";
  static override __bundle = BundleInfo.PREFABS2;

  protected readonly gifts = ["ad_give", "relief", "sign_in", "invite", "group", "desktop"] as const;
}
