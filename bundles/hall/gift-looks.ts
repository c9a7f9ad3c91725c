import calendar from "icon:fluent-emoji-flat/calendar";
import clapper from "icon:fluent-emoji-flat/clapper-board";
import handshake from "icon:fluent-emoji-flat/handshake";
import phone from "icon:fluent-emoji-flat/mobile-phone-with-arrow";
import party from "icon:fluent-emoji-flat/partying-face";
import speech from "icon:fluent-emoji-flat/speech-balloon";
import type { StageName } from "#bundles/kit/goods";
import { iconPicture } from "#bundles/kit/icons";
import type { DailyGift } from "#client/hall/welfare/daily-gifts";
import type { Picture } from "#engine";

/** What stands for each of the day's gifts. */
export const giftLooks: Readonly<Record<DailyGift["key"], { mood: StageName; icon: Picture }>> = {
  ad_give: { mood: "violet", icon: iconPicture(clapper, 72) },
  sign_in: { mood: "red", icon: iconPicture(calendar, 72) },
  relief: { mood: "green", icon: iconPicture(handshake, 72) },
  group: { mood: "red", icon: iconPicture(speech, 72) },
  desktop: { mood: "violet", icon: iconPicture(phone, 72) },
  invite: { mood: "green", icon: iconPicture(party, 72) },
};
