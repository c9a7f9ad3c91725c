import type { ShopProduct } from "#protocol/bodies/economy";
import { PropNo, type ShopMType } from "#protocol/const";

/** One place on a shelf: the offers of one thing. */
export interface ShopGoods {
  /** the prop's number, or the product's own for what is no prop */
  id: number;
  mtype: ShopMType;
  shopdata: readonly ShopProduct[];
}

/** These are sold in several packs, each in a place of its own. */
const PACKED: readonly (number | undefined)[] = [PropNo.ePropJPQ, PropNo.ePropKPQ, undefined];

/** What is got elsewhere has a button that leads there. */
export const isElsewhere = ({ can_jump, jump_str }: ShopProduct): boolean => can_jump === 1 && !!jump_str;
export const canBuy = (offer: ShopProduct): boolean => offer.can_buy !== 0 && !isElsewhere(offer);

/** What the shop sells under a type, in its order. */
export function shelfOf(products: readonly ShopProduct[], type: ShopMType): ShopGoods[] {
  const places = new Map<number, ShopProduct[]>();
  for (const product of products) {
    if (product.mtype !== type) continue;
    const key = PACKED.includes(product.prop_id) ? product.id : product.prop_id!;
    places.set(key, [...(places.get(key) ?? []), product]);
  }
  return [...places]
    .map(([id, shopdata]) => ({ id, mtype: type, shopdata }))
    .sort((a, b) => a.shopdata[0]!.sort - b.shopdata[0]!.sort);
}
