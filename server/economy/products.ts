import { CurrencyNo, EffectiveMode, PropNo, ShopMType } from "#protocol/const";
import { clocks, cloths, frames, nameOf, useOf, views } from "./names";
import type { Draft } from "./wares";

const { eCurrencyCard, eCurrencyGold } = CurrencyNo;

/** Piles of gold, by their price in diamonds, with the part of them that comes on top. */
const GOLD: readonly (readonly [price: number, gold: number, more: string])[] = [
  [10, 10_000, ""],
  [60, 60_000, ""],
  [120, 125_000, "多送5000"],
  [300, 320_000, "多送2万"],
  [680, 750_000, "多送7万"],
  [1280, 1_450_000, "多送17万"],
  [3280, 3_900_000, "多送62万"],
  [6480, 8_000_000, "多送152万"],
];
const BEST_SELLER = 300;

/** Diamonds, by their price in yuan. */
const DIAMONDS: readonly (readonly [price: number, diamonds: number, more: string])[] = [
  [6, 60, ""],
  [12, 120, ""],
  [30, 310, "多送10"],
  [68, 720, "多送40"],
  [98, 1060, "多送80"],
  [198, 2180, "多送200"],
  [328, 3680, "多送400"],
  [648, 7480, "多送1000"],
];
const BEST_DEAL = 68;
/** What so many yuan are worth at least. */
export const diamondsFor = (yuan: number): number => yuan * 10;

/** What a thing to wear costs for a week, for a month and for good. */
type Prices = readonly [week: number, month: number, forever: number];
const PLAIN: Prices = [20, 60, 200];
const FINE: Prices = [40, 120, 400];
const RARE: Prices = [80, 240, 800];
const FRAMES: readonly Prices[] = [
  PLAIN,
  PLAIN,
  PLAIN,
  FINE,
  RARE,
  FINE,
  PLAIN,
  FINE,
  FINE,
  RARE,
  PLAIN,
  RARE,
];
/** Clocks cost gold. */
const CLOCK: Prices = [10_000, 30_000, 100_000];

const LASTS = [
  { effective_mode: EffectiveMode.eDay, num: 7, text: "7天" },
  { effective_mode: EffectiveMode.eDay, num: 30, text: "30天" },
  { effective_mode: EffectiveMode.eLast, num: 1, text: "永久" },
] as const;

const wear = (mtype: ShopMType, prop: number, prices: Prices, currency_id: CurrencyNo): Draft[] =>
  LASTS.map(({ text, num, effective_mode }, i) => ({
    product: {
      mtype,
      prop_id: prop,
      name: `${nameOf(prop)}(${text})`,
      desc: useOf(prop),
      price: prices[i]!,
      currency_id,
      num,
      effective_mode,
    },
    gifts: [{ goods: { prop, mode: effective_mode, count: num } }],
  }));

/** For a few rounds, or for a week. */
const tools = (prop_id: number, few: number, week: number, recommend = 0): readonly Draft[] =>
  [
    { num: 5, text: "5个", price: few, effective_mode: EffectiveMode.eCount },
    { num: 7, text: "7天", price: week, effective_mode: EffectiveMode.eDay, recommend },
  ].map(({ text, ...pack }) => ({
    product: {
      mtype: ShopMType.ePropGetDiamond,
      prop_id,
      currency_id: eCurrencyCard,
      name: `${nameOf(prop_id)}(${text})`,
      desc: useOf(prop_id),
      ...pack,
    },
    gifts: [{ goods: { prop: prop_id, mode: pack.effective_mode, count: pack.num } }],
  }));

/** What lies on the shelves of the shop. */
export const products: readonly Draft[] = [
  ...GOLD.map(([price, num, desc_ex]) => ({
    product: {
      mtype: ShopMType.eGoldGetDiamond,
      name: "金币",
      num,
      price,
      currency_id: eCurrencyCard,
      desc_ex,
      recommend: Number(price === BEST_SELLER),
    },
    gifts: [{ gold: num }],
  })),
  ...frames.flatMap((prop, i) => wear(ShopMType.eShopHead, prop, FRAMES[i]!, eCurrencyCard)),
  ...clocks.flatMap((prop) => wear(ShopMType.eShopClock, prop, CLOCK, eCurrencyGold)),
  ...tools(PropNo.ePropJPQ, 30, 98, 1),
  ...cloths.flatMap((prop) => wear(ShopMType.eShopGameBg, prop, PLAIN, eCurrencyCard)),
  ...views.flatMap((prop) => wear(ShopMType.eShopHallBg, prop, FINE, eCurrencyCard)),
  ...DIAMONDS.map(([price, num, desc_ex]) => ({
    product: {
      mtype: ShopMType.eDiamondGetRMB,
      name: "钻石",
      num,
      price,
      currency_id: 0 as const,
      desc_ex,
      recommend: Number(price === BEST_DEAL),
    },
    gifts: [{ card: num }],
  })),
];

/** The same shelf as the card recorders'. */
export const viewers = tools(PropNo.ePropKPQ, 40, 128);
