import { BundleInfo } from "#client/config/bundle-info";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { ScrollView } from "#engine";
import type { Shop, Ware } from "./shop";

/** How much of the next one is seen beside the one that is shown. */
const BESIDE = 100;
const SCROLL_SECONDS = 0.1;

export interface BackgroundFacts {
  wares: readonly Ware[];
  chosen: Ware;
}

/**
 * A cloth or a view as large as the screen, with the others of its kind below. It is a window of the shop: what is
 * pressed here happens there, and it shows what the shop tells.
 */
export class ShopDressBgShow extends LobbyDialog<BackgroundFacts> {
  static override __path = "dialog/shop/ShopDressBgShow";
  static override __bundle = BundleInfo.PREFABS1;

  override zOrder = 10;
  #shop: Shop | null = null;
  #facts: BackgroundFacts | null = null;

  initData(shop: Shop): void {
    this.#shop = shop;
    shop.refresh();
  }

  override show(facts: BackgroundFacts): this {
    const { chosen } = facts;
    const isNew = chosen.id !== this.#facts?.chosen.id;
    this.#facts = facts;
    super.show(facts);
    const strip = this.content!.componentsBelow(ScrollView)[0]!;
    if (isNew) strip.reveal(strip.content!.need(String(chosen.id)), BESIDE, SCROLL_SECONDS);
    return this;
  }

  onBtnSelBuy(_: unknown, id: string): void {
    this.#shop!.onBtnSelBuy(_, id);
  }
  onBtnDressBuy(_: unknown, id: string): void {
    this.#shop!.onBtnDressBuy(_, id);
  }
  onBtnUse(_: unknown, id: string): void {
    this.#shop!.onBtnUse(_, id);
  }

  onBtnLeft(): void {
    this.#turn(-1);
  }
  onBtnRight(): void {
    this.#turn(1);
  }

  #turn(step: number): void {
    const { wares, chosen } = this.#facts!;
    const next = wares[wares.findIndex(({ id }) => id === chosen.id) + step];
    if (next) this.onBtnSelBuy(null, String(next.id));
  }
}
