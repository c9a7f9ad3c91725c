import { EffectiveMode, ErrNo, NetId } from "#protocol/const";
import { Refusal, text, whole } from "../read";
import type { Requests } from "../requests";
import { awardsOf } from "./awards";
import { products, purchaseOf } from "./products";
import type { Till } from "./till";

const types = [...new Set(products.map(({ mtype }) => mtype))];

export const shopRequests = (till: Till): Requests => ({
  [NetId.C2S_SHOP_DICT_KEY]: (player) =>
    player.sendJson(NetId.S2C_SHOP_DICT_KEY, { dict_key: JSON.stringify(types.map((mtype) => ({ mtype }))) }),
  [NetId.C2S_SHOP_KEY_DATA]: (player, { mtype }) =>
    player.sendJson(NetId.S2C_SHOP_KEY_DATA, {
      key_data: JSON.stringify({ value: products.filter((product) => product.mtype === mtype) }),
    }),

  /** Buys something. An order that arrives again is answered again and costs nothing. */
  [NetId.C2S_EXCHANGE]: till.claim(NetId.S2C_EXCHANGE, (player, { id, order }) => {
    const product = products.find((one) => one.id === whole(id));
    if (!product) throw new Refusal("该商品暂时不能购买");
    const { uid, gold, card } = player.account;
    const purchase = purchaseOf(product);
    const once = `order ${text(order, 40)}`;
    if (till.ledger.has(uid, once)) return { award_info: awardsOf(purchase) };
    if (card + (purchase.card ?? 0) < 0) throw new Refusal("钻石不足", ErrNo.CARD_NOT_ENOUGH);
    if (gold + (purchase.gold ?? 0) < 0) throw new Refusal("金币不足", ErrNo.GOLD_NOT_ENOUGH);
    const { goods } = purchase;
    const owned = goods && till.ledger.goodsOf(uid).filter(({ prop }) => prop === goods.prop);
    if (owned?.some(({ mode }) => mode === EffectiveMode.eLast)) throw new Refusal("您已永久拥有");
    return { award_info: till.give(player, [purchase], `shop ${product.id}`, once) };
  }),
});
