import { CurrencyNo, EffectiveMode, PropNo, ShopMType } from "#protocol/const";
import type { Account } from "../accounts/accounts";
import { goldRooms, LEVELS } from "../rooms/gold";
import type { Draft } from "./wares";

const { eCurrencyCard } = CurrencyNo;
const mtype = ShopMType.eGiftPack;
const week = (prop: number) => ({ goods: { prop, mode: EffectiveMode.eDay, count: 7 } });

/** For who pays for the first time. */
export const firstPack: Draft = {
  product: { mtype, name: "首充礼包", num: 1, price: 6, currency_id: 0 },
  gifts: [{ gold: 60_000, card: 60 }, week(PropNo.ePropHead5), week(PropNo.ePropClock13)],
  most: { times: 1, every: "life" },
};

/** The same where nobody can pay with money. */
export const firstPackForDiamonds: Draft = {
  product: { mtype, name: "首充礼包", num: 1, price: 60, currency_id: eCurrencyCard },
  gifts: [{ gold: 60_000 }, week(PropNo.ePropHead5), week(PropNo.ePropClock13)],
  most: { times: 1, every: "life" },
};

export const dailyPack: Draft = {
  product: { mtype, name: "每日特惠", num: 1, price: 3, currency_id: 0 },
  gifts: [{ gold: 50_000, card: 20 }, week(PropNo.ePropClock4)],
  most: { times: 1, every: "day" },
};

/** The level that the player played last, if they have too little gold for it now. */
const lostLevel = ({ gold, level }: Account) =>
  goldRooms.find(({ id, min }) => id === level && gold < min)?.lvl;

/** For who has lost the gold that their level takes, one for each level: it is enough to go on there. */
const happyPacks: readonly Draft[] = LEVELS.filter(({ min }) => min > 0).map(({ lvl, min }) => ({
  product: { mtype, name: "欢乐礼包", num: 1, price: min / 500, currency_id: eCurrencyCard },
  gifts: [{ gold: min * 2.5 }],
  isFor: (account) => lostLevel(account) === lvl,
}));

export const packs: readonly Draft[] = [firstPack, dailyPack, ...happyPacks];
