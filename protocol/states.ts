import type { ValueOf } from "./value-of";

/** State of a game in the catalogue and of a feature switch. What the server does not mention is `normal`. */
export const GameState = { normal: 1, lock: 2, hide: 3, force: 4 } as const;
export type GameState = ValueOf<typeof GameState>;

/** The features that the server can hide. */
export const GameSwitchID = {
  eTouXian: 1,
  eWelfare: 2,
  eDailyPack: 3,
  eGold: 4,
  eDiamod: 5,
  eShop: 6,
  eShare: 7,
  eGameRecord: 8,
  eBtnMore: 9,
  eBtnSet: 10,
  eServer: 11,
  eQuickGame: 12,
  eCreateRoom: 13,
  eNovice: 14,
  eAdvice: 15,
  eMail: 16,
  eActivity: 17,
  eNotice: 18,
  eSign: 19,
  eRelief: 20,
  eTurnTable: 21,
  eFirstPack: 22,
  eDuiHuan: 23,
  ePaoMaDen: 24,
  eMatch: 25,
  eQinYouQUan: 26,
  eGameEndAdvice: 29,
  eHappyPack: 32,
  eShopDress: 33,
  eDressClock: 34,
  eDressEmoji: 35,
  eDressHead: 36,
  eDressHallBg: 37,
  eDressGameBg: 38,
  eDetailSign: 39,
  eAdviceFree: 40,
  eTimedLogin: 50,
  eRank: 51,
  eSurvey: 52,
  eCanChangeHead: 53,
  eGoldPray: 54,
  eSrfPray: 55,
  eShopPray: 56,
  eShopProp: 57,
  eInterstitialAd: 58,
  eSrfxipai: 59,
  eFuli: 60,
  eCanBuyDiamond: 62,
  eYueKa: 65,
  eYueKaGouMai: 66,
  eEnterGameGuide: 67,
  eSearchGameGuide: 68,
  eTuiJianGuan: 69,
  eGDYJPQ: 70,
  eZLMZJPQ: 71,
  ePDKJPQ: 72,
  eRechargeGuide: 73,
  eGiftPackDiamond: 82,
  eWXUserInfo: 85,
  freeGold: 86,
  eShareGroupLink: 87,
  eEnterGameGuideNew: 88,
  isTVorShare: 89,
} as const;
export type GameSwitchID = ValueOf<typeof GameSwitchID>;

export const SexType = { man: 1, woman: 2 } as const;
export type SexType = ValueOf<typeof SexType>;

/** The levels of every gold game, by their numbers. */
export const LEVEL_NAMES = ["新手场", "初级场", "中级场", "高级场", "大师场"] as const;

/** Pages of the novice guide. */
export const NoviceGuideType = { eHallTip: 0, eGameTip: 1, eRoomTip: 2 } as const;
export type NoviceGuideType = ValueOf<typeof NoviceGuideType>;

/** How the last rewarded advert went: watched to its end, not shown, closed early. */
export const AdvertState = { OK: 0, FAIL: 1, EXIT: 2 } as const;
export type AdvertState = ValueOf<typeof AdvertState>;
