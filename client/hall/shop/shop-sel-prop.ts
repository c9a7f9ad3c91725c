/*
 * Lets the player pick one of several offers of the same goods and hands the pick to a callback.
 * The opener calls initData first, which keeps the callback and shows the first offer. Each later
 * choice goes through show again, so the stored facts match what is on screen when the purchase
 * button reads them.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import type { ShopProduct } from "#protocol/bodies/economy";
import type { ShopGoods } from "./shelves";

export interface ChoiceFacts {
  goods: ShopGoods;
  chosen: ShopProduct;
}

/** For how long, or how many: the offers of one thing. */
export class ShopSelProp extends LobbyDialog<ChoiceFacts> {
  static override __path = "dialog/shop/ShopSelProp";
  static override __bundle = BundleInfo.PREFABS1;

  /** Also above a background that fills the screen. */
  override zOrder = 10;
  #facts: ChoiceFacts | null = null;
  #buy: (product: ShopProduct) => void = () => {};

  initData(goods: ShopGoods, buy: (product: ShopProduct) => void): void {
    this.#buy = buy;
    this.show({ goods, chosen: goods.shopdata[0]! });
  }

  override show(facts: ChoiceFacts): this {
    this.#facts = facts;
    return super.show(facts);
  }

  onSelItem(_: unknown, id: string): void {
    GameSound.playButtonClick();
    const { goods } = this.#facts!;
    // Button ids arrive as text, so the numeric offer id is turned into a string before comparing.
    this.show({ goods, chosen: goods.shopdata.find((offer) => String(offer.id) === id)! });
  }

  onBtnGoBuy(): void {
    GameSound.playButtonClick();
    this.#buy(this.#facts!.chosen);
    this.close();
  }
}
