import type { ValueOf } from "./value-of";

/** The props: in the bag, in the shop, thrown at the table, worn as skins. The skin 0 of a group is the default. */
export const PropNo = {
  // Tools: the card recorder, the card viewer, the lottery ticket
  ePropJPQ: 0,
  ePropKPQ: 1,
  ePropCJJ: 2,

  // Prizes that come by post
  ePropPhone: 1000,
  ePropXTPZ50: 1001,
  ePropXTPZ100: 1002,
  ePropJLF1100: 1003,

  // Things to throw at another seat
  ePropEmojiSe: 2000,
  ePropEmojiDao: 2001,
  ePropEmojiPao: 2002,
  ePropEmojiWX: 2003,
  ePropEmojiCheDang: 2004,
  ePropEmojiDianZang: 2005,
  ePropEmojiEgg: 2006,
  ePropEmojiFeiWeng: 2007,
  ePropEmojiGanBei: 2008,
  ePropEmojiMeiGui: 2009,
  ePropEmojiTuoXie: 2010,
  ePropEmojiZhaDan: 2011,

  // Table clocks
  ePropClock0: 2100,
  ePropClock1: 2101,
  ePropClock2: 2102,
  ePropClock3: 2103,
  ePropClock4: 2104,
  ePropClock5: 2105,
  ePropClock6: 2106,
  ePropClock7: 2107,
  ePropClock8: 2108,
  ePropClock9: 2109,
  ePropClock10: 2110,
  ePropClock11: 2111,
  ePropClock12: 2112,
  ePropClock13: 2113,
  ePropClock14: 2114,
  ePropClock15: 2115,
  ePropClock16: 2116,
  ePropClock17: 2117,
  ePropClock18: 2118,
  ePropClock19: 2119,
  ePropClock20: 2120,
  ePropClock21: 2121,
  ePropClock22: 2122,
  ePropClock23: 2123,
  ePropClock24: 2124,
  ePropClock25: 2125,
  ePropClock26: 2126,
  ePropClock27: 2127,

  // Head frames
  ePropHead0: 2200,
  ePropHead1: 2201,
  ePropHead2: 2202,
  ePropHead3: 2203,
  ePropHead4: 2204,
  ePropHead5: 2205,
  ePropHead6: 2206,
  ePropHead7: 2207,
  ePropHead8: 2208,
  ePropHead9: 2209,
  ePropHead10: 2210,
  ePropHead11: 2211,
  ePropHead12: 2212,

  // Backgrounds: the lobby, the tables, the mahjong tables, the zipai tables
  ePropHallBg0: 2300,
  ePropHallBg1: 2301,
  ePropHallBg2: 2302,
  ePropHallBg3: 2303,
  ePropHallBg4: 2304,
  ePropHallBg5: 2305,
  ePropHallBg6: 2306,
  ePropHallBg7: 2307,
  ePropGameBg0: 2400,
  ePropGameBg1: 2401,
  ePropGameBg2: 2402,
  ePropGameBg3: 2403,
  ePropGameBg4: 2404,
  ePropGameBg5: 2405,
  ePropGameBg6: 2406,
  ePropGameBg7: 2407,
  ePropGameBg8: 2408,
  ePropGameBg9: 2409,
  ePropMjGameBg0: 2450,
  ePropMjGameBg1: 2451,
  ePropMjGameBg2: 2452,
  ePropMjGameBg3: 2453,
  ePropZpGameBg0: 2500,
  ePropZpGameBg1: 2501,
  ePropZpGameBg2: 2502,
  ePropZpGameBg3: 2503,
  ePropZpGameBg4: 2504,
  ePropZpGameBg5: 2505,

  // Luck, played at the table
  ePorppray0: 3000,
  ePorppray1: 3001,
  ePorppray2: 3002,
  ePorppray3: 3003,
  ePropXiPai: 3100,

  // Month cards: the value card and the premium card
  ePropMonthCard1: 4001,
  ePropMonthCard2: 4002,
} as const;
export type PropNo = ValueOf<typeof PropNo>;

/** The kinds of props. */
export const PROP_NTYPE = {
  PROP_OTHER: 0,
  /** a prize that comes by post */
  PROP_SW: 1,
  PROP_CLOCK: 2,
  PROP_EMOJI: 3,
  PROP_HEAD: 4,
  PROP_HALLBG: 5,
  PROP_GAMEBG: 6,
  PROP_PRAY: 7,
} as const;
export type PROP_NTYPE = ValueOf<typeof PROP_NTYPE>;

const KINDS: readonly (readonly [from: number, below: number, kind: PROP_NTYPE])[] = [
  [1000, 2000, PROP_NTYPE.PROP_SW],
  [2000, 2100, PROP_NTYPE.PROP_EMOJI],
  [2100, 2200, PROP_NTYPE.PROP_CLOCK],
  [2200, 2300, PROP_NTYPE.PROP_HEAD],
  [2300, 2400, PROP_NTYPE.PROP_HALLBG],
  [2400, 2500, PROP_NTYPE.PROP_GAMEBG],
  [3000, 3200, PROP_NTYPE.PROP_PRAY],
];

/** A prop's kind: its number tells. */
export const getPropType = (prop: number): PROP_NTYPE =>
  KINDS.find(([from, below]) => prop >= from && prop < below)?.[2] ?? PROP_NTYPE.PROP_OTHER;

/** How long a prop lasts: for a time, for a number of uses, for ever, or free for everybody. */
export const EffectiveMode = { eDay: 0, eCount: 1, eLast: 2, eFree: 3 } as const;
export type EffectiveMode = ValueOf<typeof EffectiveMode>;

export const CurrencyNo = {
  eCurrencyCard: 1,
  eCurrencyGold: 2,
  eCurrencyIngot: 3,
  eCurrencyYB: 4,
  eCurrencyActivity: 5,
} as const;
export type CurrencyNo = ValueOf<typeof CurrencyNo>;

/** What players call a currency. */
export const gameCurrencyNo: Readonly<Record<number, string>> = {
  1: "钻石",
  2: "金币",
  3: "福卡",
  4: "元宝",
  5: "活跃度",
};

/** The tabs of the shop and the types of what it sells. */
export const ShopMType = {
  /** gold for money */
  eGoldDir: 1,
  /** gold for diamonds */
  eGoldGetDiamond: 2,
  /** month card for diamonds */
  eMonthCardDiamond: 4,
  /** diamonds for money */
  eDiamondGetRMB: 5,
  /** month card for money */
  eMonthCardRMB: 6,
  /** gift packs share the number of the month card */
  eGiftPack: 6,
  /** props for diamonds */
  ePropGetDiamond: 10,
  eShopClock: 20,
  eShopEmoji: 21,
  eShopHead: 22,
  eShopHallBg: 23,
  eShopGameBg: 24,
  eShopHot: 25,
  eShoppray: 30,
} as const;
export type ShopMType = ValueOf<typeof ShopMType>;

/** The gift packets. */
export const PacketID = { welfare: 1, giftbag: 2, firstPack: 3, advicePack: 4, monthCard: 5 } as const;
export type PacketID = ValueOf<typeof PacketID>;
