import type { ShopProduct } from "#protocol/bodies/economy";
import type { Award } from "#protocol/bodies/lobby";
import { CurrencyNo } from "#protocol/const";
import type { Account } from "../accounts/accounts";
import { awardsOf } from "./awards";
import type { Change } from "./ledger";
import { charms } from "./luck";
import { monthCards } from "./month-cards";
import { firstPackForDiamonds, packs } from "./packs";
import { products, viewers } from "./products";

/** Something for sale, as its file writes it down. */
export interface Draft {
  product: Omit<ShopProduct, "id" | "sort" | "can_buy">;
  /** what it brings */
  gifts: readonly Change[];
  /** how often a player can have it, every day or ever */
  most?: { times: number; every: "day" | "life" };
  /** for whom it is, if not for everybody */
  isFor?: (account: Account) => boolean;
}

export interface Ware extends Draft {
  product: ShopProduct;
}

/** Numbers of props are lower: the client keeps both in one list. */
const FIRST_ID = 10_001;

/** All that is ever for sale. Orders name what they are for by its number, so new things come last. */
const drafts: readonly Draft[] = [
  ...products,
  ...packs,
  ...monthCards,
  firstPackForDiamonds,
  ...viewers,
  ...charms,
];
export const wares: readonly Ware[] = drafts.map((draft, i) => ({
  ...draft,
  product: { ...draft.product, id: FIRST_ID + i, sort: i + 1, can_buy: 1 },
}));

export const wareOf = (draft: Draft): Ware => wares[drafts.indexOf(draft)]!;

export const costsMoney = ({ product }: Ware): boolean => product.currency_id === 0;

/** What buying it changes: the price, if it's not in money, and what is sold. */
export function purchaseOf({ product: { price, currency_id }, gifts }: Ware): readonly Change[] {
  const [first, ...others] = gifts;
  if (!currency_id) return gifts;
  return [{ ...first, [currency_id === CurrencyNo.eCurrencyGold ? "gold" : "card"]: -price }, ...others];
}

export const awardsIn = ({ gifts }: Pick<Ware, "gifts">): Award[] => gifts.flatMap(awardsOf);
