import { enamel } from "#bundles/kit/enamel";
import type { StageName } from "#bundles/kit/goods";
import type { DailyGift } from "#client/hall/welfare/daily-gifts";
import type { Picture } from "#engine";

/** What stands for each of the day's gifts. */
export const giftLooks: Readonly<Record<DailyGift["key"], { mood: StageName; icon: Picture }>> = {
  ad_give: { mood: "violet", icon: enamel("film", 72) },
  sign_in: { mood: "red", icon: enamel("calendar", 72) },
  relief: { mood: "green", icon: enamel("purse", 72) },
  group: { mood: "red", icon: enamel("speech", 72) },
  desktop: { mood: "violet", icon: enamel("phone", 72) },
  invite: { mood: "green", icon: enamel("friends", 72) },
};
