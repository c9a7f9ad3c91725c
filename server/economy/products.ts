import type { ShopProduct } from "#protocol/bodies/economy";
import { CurrencyNo, EffectiveMode, PropNo, ShopMType } from "#protocol/const";
import type { Change } from "./ledger";
import { clocks, frames, nameOf } from "./names";

const { eCurrencyCard, eCurrencyGold } = CurrencyNo;
/** Numbers of props are lower: the client keeps both in one list. */
const FIRST_ID = 10_001;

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

/** What a thing to wear costs for a week, for a month and for good. */
type Prices = readonly [week: number, month: number, forever: number];
const PLAIN: Prices = [20, 60, 200];
const FINE: Prices = [40, 120, 400];
const RARE: Prices = [80, 240, 800];
const FRAMES: readonly Prices[] = [
  ...[PLAIN, PLAIN, PLAIN, FINE, RARE, FINE],
  ...[PLAIN, FINE, FINE, RARE, PLAIN, RARE],
];
/** Clocks cost gold. */
const CLOCK: Prices = [10_000, 30_000, 100_000];

const LASTS = [
  { effective_mode: EffectiveMode.eDay, num: 7, text: "7天" },
  { effective_mode: EffectiveMode.eDay, num: 30, text: "30天" },
  { effective_mode: EffectiveMode.eLast, num: 1, text: "永久" },
] as const;

type Draft = Omit<ShopProduct, "id" | "sort" | "can_buy">;

const wear = (mtype: ShopMType, prop_id: number, prices: Prices, currency_id: CurrencyNo): Draft[] =>
  LASTS.map(({ text, ...lasts }, i) => ({
    ...{ mtype, prop_id, name: `${nameOf(prop_id)}(${text})`, price: prices[i]!, currency_id },
    ...lasts,
  }));

/** For a few rounds, or for a week. */
const RECORDERS: readonly Draft[] = [
  { name: "记牌器(5个)", num: 5, price: 30, effective_mode: EffectiveMode.eCount },
  { name: "记牌器(7天)", num: 7, price: 98, effective_mode: EffectiveMode.eDay, recommend: 1 },
].map((pack) => ({
  ...{ mtype: ShopMType.ePropGetDiamond, prop_id: PropNo.ePropJPQ, currency_id: eCurrencyCard },
  ...pack,
}));

/** All that is for sale. Nothing costs money: there is no way to pay here. */
export const products: readonly ShopProduct[] = [
  ...GOLD.map(([price, num, desc_ex]) => ({
    ...{ mtype: ShopMType.eGoldGetDiamond, name: "金币", num, price, currency_id: eCurrencyCard, desc_ex },
    recommend: Number(price === BEST_SELLER),
  })),
  ...frames.flatMap((prop, i) => wear(ShopMType.eShopHead, prop, FRAMES[i]!, eCurrencyCard)),
  ...clocks.flatMap((prop) => wear(ShopMType.eShopClock, prop, CLOCK, eCurrencyGold)),
  ...RECORDERS,
].map((draft: Draft, i) => ({ ...draft, id: FIRST_ID + i, sort: i + 1, can_buy: 1 }));

/** What buying it changes: the price, and what is sold. */
export function purchaseOf({ price, currency_id, prop_id, num, effective_mode }: ShopProduct): Change {
  const cost = currency_id === eCurrencyGold ? { gold: -price } : { card: -price };
  if (prop_id === undefined) return { ...cost, gold: num };
  return { ...cost, goods: { prop: prop_id, mode: effective_mode!, count: num } };
}
