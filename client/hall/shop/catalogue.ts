import { HallAPI } from "#client/online/hall-api";
import { LoginInfo } from "#client/session/login-info";
import type { ShopProduct } from "#protocol/bodies/economy";

/**
 * What the shop sells. It comes in one list for each kind of goods. While it is asked for again, the goods of before stay
 * on the shelves.
 */
class Catalogue {
  /** The lists that are still to come, and the goods in those that have come. */
  #due = 0;
  #goods: readonly ShopProduct[] = [];

  /** Asks for it, unless all of it is here. An earlier connection may have been lost between two lists. */
  complete(): void {
    if (this.#due > 0 || !LoginInfo.products?.length) HallAPI.getShopDictKey();
  }

  /** The server has named the kinds of goods. */
  begin(kinds: readonly number[]): void {
    this.#due = kinds.length;
    this.#goods = [];
    for (const kind of kinds) HallAPI.getShopDataByKey(kind);
  }

  add(goods: readonly ShopProduct[]): void {
    this.#goods = withGoods(this.#goods, goods);
    this.#due -= 1;
    // What is no longer sold goes with the last list.
    LoginInfo.products = this.#due === 0 ? this.#goods : withGoods(LoginInfo.products ?? [], goods);
  }
}

/** Whoever asks twice hears everything twice. */
const withGoods = (all: readonly ShopProduct[], goods: readonly ShopProduct[]): ShopProduct[] => [
  ...all.filter(({ id }) => !goods.some((one) => one.id === id)),
  ...goods,
];

export const catalogue = new Catalogue();
