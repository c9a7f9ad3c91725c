import type { PropOffer } from "#protocol/bodies/economy";
import { CurrencyNo, EffectiveMode } from "#protocol/const";
import type { PropUse } from "../game";
import type { Player } from "../player";
import { nameOf } from "./names";
import type { Till } from "./till";
import { showGoods } from "./wardrobe";
import { wares } from "./wares";

/** Uses a prop at a table: one that is counted is gone then, others last. */
export function useUp({ accounts, ledger }: Till, player: Player, prop: number): PropUse {
  const { uid } = player;
  const own = ledger.goodsOf(uid).filter((one) => one.prop === prop && ledger.isValid(one));
  if (!own.length) return { isUsed: false, offer: offerOf(prop, player.account.card) };
  if (own.every(({ mode }) => mode === EffectiveMode.eCount)) {
    accounts.book(uid, { goods: { prop, mode: EffectiveMode.eCount, count: -1 } }, nameOf(prop));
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
