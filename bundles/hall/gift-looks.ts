import calendar from "icon:fluent-emoji-flat/calendar";
import clapper from "icon:fluent-emoji-flat/clapper-board";
import handshake from "icon:fluent-emoji-flat/handshake";
import party from "icon:fluent-emoji-flat/partying-face";
import type { StageName } from "#bundles/kit/goods";
import { iconPicture } from "#bundles/kit/icons";
import type { DailyGift } from "#client/hall/welfare/daily-gifts";
import type { Picture } from "#engine";

/** What stands for each of the day's gifts. */
export const giftLooks: Readonly<Record<DailyGift["key"], { mood: StageName; icon: Picture }>> = {
  ad_give: { mood: "violet", icon: iconPicture(clapper, 72) },
  sign_in: { mood: "red", icon: iconPicture(calendar, 72) },
  relief: { mood: "green", icon: iconPicture(handshake, 72) },
  invite: { mood: "green", icon: iconPicture(party, 72) },
};
