import type { PropOffer } from "#protocol/bodies/economy";
import { CurrencyNo, EffectiveMode } from "#protocol/const";
import type { PropUse } from "../game";
import type { Player } from "../player";
import type { Till } from "./till";
import { goodsOf, showGoods } from "./wardrobe";
import { wares } from "./wares";

/**
 * Uses a prop at a table, once a round. One that is counted is gone when the round has its result: a round that is cut
 * off costs none.
 */
export function useUp({ ledger }: Till, player: Player, prop: number): PropUse {
  const own = goodsOf(ledger, player).filter((one) => one.prop === prop);
  if (!own.length) return { isUsed: false, offer: offerOf(prop, player.account.card) };
  if (own.every(({ mode }) => mode === EffectiveMode.eCount)) {
    player.room!.table.usedUp.push({ uid: player.uid, prop });
    showGoods(ledger, player);
  }
  return { isUsed: true, offer: null };
}

/** A few pieces that so many diamonds are enough for. */
function offerOf(prop: number, diamonds: number): PropOffer | null {
  const ware = wares.find(
    ({ product }) =>
      product.prop_id === prop &&
      product.effective_mode === EffectiveMode.eCount &&
      product.currency_id === CurrencyNo.eCurrencyCard &&
      product.price <= diamonds,
  );
  return ware ? { product_id: ware.product.id, price: ware.product.price, prop_num: ware.product.num } : null;
}
