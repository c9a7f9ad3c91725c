import type { ValueOf } from "./value-of";

/** The three kinds of games, by what lies on the table. */
export const GameType = { MAHJONG: 0, POKER: 1, ZIPAI: 2 } as const;
export type GameType = ValueOf<typeof GameType>;

/** How a room came about: `srf` is a friends' room, `gold` a room for gold coins. */
export const RoomType = { srf: 1, gold: 2, match: 3, force: 4 } as const;
export type RoomType = ValueOf<typeof RoomType>;

/** The server's main types: one for each game family. With a sub type it names a game. */
export const MainIDGame = {
  GT_NIU_NIU: 1,
  GT_MA_JIANG: 2,
  GT_SHI_SAN_SHUI: 3,
  GT_ZHA_JIN_HUA: 4,
  GT_DOU_DI_ZHU: 5,
  GT_PAO_DE_KUAI: 6,
  GT_SAN_GONG: 7,
  /** not the game S27K, which is a sub type of `GT_SAN_DA_HA` */
  S27K: 7,
  GT_28G: 8,
  GT_TUI_TONG_ZI: 9,
  GT_DA_DAN_ZI: 10,
  GT_SHOWHAND: 11,
  GT_4SP: 13,
  GT_WUZIQI: 14,
  GT_TIANDAKENG: 15,
  GT_NEW_PDK: 16,
  GT_DADAA: 17,
  GT_PAOHUZI: 18,
  GT_BAOWANG: 19,
  GT_510K: 21,
  GT_SAN_DA_HA: 24,
  GT_GDY: 25,
  GT_DZD: 28,
  GT_DHJ: 29,
  GT_BBTZ: 30,
  GT_DATONGZI: 31,
  GT_QIANFEN: 32,
  GT_THL: 33,
  GT_SSS: 34,
} as const;
export type MainIDGame = ValueOf<typeof MainIDGame>;

/** The client's own number of each game: below 1000 mahjong, below 2000 poker, below 3000 zipai. */
export const AllGameID = {
  SXKDDMJ: 2,
  SXTDHMJ: 3,
  DTGSJMJ: 4,
  HZMJ: 5,
  ZZMJ: 6,
  TDH: 7,
  HZMJV1: 8,
  CSMJ: 793,
  CSMJ_JD: 794,
  PDK: 1000,
  XMPDK: 1001,
  PDK_15Z: 1002,
  PDK_DOUBLE: 1003,
  PDK_WZ: 1004,
  PDK_DOUBLE_15Z: 1005,
  SDH: 1100,
  SDH_NS: 1101,
  XTSDH: 1102,
  XTSDH_NS: 1103,
  S27K: 1104,
  S27K_NS: 1105,
  HYSDH: 1106,
  ZZEQG: 1107,
  YUEYANGSDH: 1108,
  YUEYANGSDH_NS: 1109,
  NANXIANMOLIUZI: 1110,
  ZZEQGEX: 1112,
  DDZ: 1203,
  EZ510K: 1204,
  JD510K: 1205,
  GDY: 1300,
  GDY_LAI_ZI: 1301,
  GDY_CI_JI: 1302,
  DZD: 1400,
  DHJ: 1401,
  BBTZ: 1402,
  DTZ: 1410,
  QF: 1411,
  THL: 1412,
  SSS: 1413,
  PHZ: 2000,
  CDPHZ: 2002,
  PENGHU_NEW: 2003,
  PENGHU_NEW_EX: 2004,
  BOPI: 2005,
  FPF: 2006,
  AHPHZ: 2007,
  HHHGW: 2008,
  HYLHQ: 2009,
  HYSHK: 2010,
  CZZP: 2011,
  LYZP: 2012,
  YYWHZ: 2013,
  YJGHZ: 2014,
  CDQMT: 2015,
  HSSHK: 2016,
} as const;
export type AllGameID = ValueOf<typeof AllGameID>;

/** Sub types of `GT_PAOHUZI`. */
export const PHZSubGame = {
  HYLHQ: 2,
  OLDCDPHZ: 7,
  HHHGW: 8,
  YYWHZ: 9,
  BOPI: 10,
  HYSHK: 11,
  PENGHU_NEW: 12,
  PENGHU_NEW_EX: 13,
  FPF: 14,
  AHPHZ: 15,
  CZZP: 16,
  LYZP: 17,
  YJGHZ: 18,
  CDPHZ: 19,
  CDQMT: 20,
  HSSHK: 21,
  PHZ: 33,
  DYZP: 99,
} as const;

/** Sub types of `GT_MA_JIANG`. */
export const MahjongSubGame = {
  ZZMJ: 1,
  TDH: 10,
  HZMJ: 30,
  HNMJ: 50,
  RHMJ: 87,
  SXTDHMJ: 97,
  SXKDDMJ: 98,
  DTGSJMJ: 99,
  XSMJ: 100,
  HSYX: 101,
  HSHH: 102,
  EZHH: 104,
  HZMJV1: 301,
  CSMJ: 793,
  CSMJ_JD: 794,
} as const;

/** Sub types of `GT_SAN_DA_HA`; `_NS` is the variant without shuffling. */
export const SDHSubGame = {
  SDH: 2,
  XTSDH: 3,
  S27K: 4,
  HYSDH: 7,
  ZZEQG: 11,
  YUEYANGSDH: 12,
  NANXIANMOLIUZI: 13,
  SDH_NS: 22,
  XTSDH_NS: 33,
  S27K_NS: 44,
  ZZEQGEX: 112,
  YUEYANGSDH_NS: 122,
} as const;

/** Sub types of `GT_PAO_DE_KUAI`. */
export const PDKSubGame = {
  PDK: 1,
  PDK_15Z: 2,
  PDK_DOUBLE: 3,
  PDK_WZ: 4,
  PDK_DOUBLE_15Z: 5,
} as const;

/** Sub types of `GT_510K`. */
export const WSKSubGame = {
  JD510K: 6,
  EZ510K: 10,
} as const;

/** Sub types of `GT_GDY`. */
export const GDYSubGame = {
  GDY: 1,
  GDY_LAI_ZI: 2,
  GDY_CI_JI: 3,
} as const;

export const DDZSubGame = { DDZ: 1 } as const;
export const DZDSubGame = { DZD: 1 } as const;
export const DHJSubGame = { DHJ: 1 } as const;
export const BBTZSubGame = { BBTZ: 1 } as const;
export const DTZSubGame = { DTZ: 1 } as const;
export const THLSubGame = { THL: 1 } as const;
export const QFSubGame = { QF: 1 } as const;
export const SSSSubGame = { SSS: 1 } as const;
