import { BundleInfo } from "#client/config/bundle-info";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { openDialog } from "#client/framework/dialogs/open-dialog";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { GamePropCfg } from "#client/hall/goods/game-prop-cfg";
import { openHallDialog } from "#client/hall/hall-dialogs";
import { isOffered } from "#client/hall/offered";
import { BuDan } from "#client/hall/pay/bu-dan";
import { guideOnceADay } from "#client/hall/pay/ios-recharge-guide";
import { goldShelf } from "#client/hall/shop-door";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import { LoginInfo } from "#client/session/login-info";
import { PropInfo } from "#client/session/prop-info";
import type { ShopProduct } from "#protocol/bodies/economy";
import type { OwnProp } from "#protocol/bodies/login";
import { EffectiveMode, GameSwitchID, NetId, ShopMType } from "#protocol/const";
import { SellingDialog } from "./selling-dialog";
import { canBuy, isElsewhere, type ShopGoods, shelfOf } from "./shelves";
import { ShopDressBgShow } from "./shop-dress-bg-show";
import { ShopSelProp } from "./shop-sel-prop";

const { eGoldDir, eGoldGetDiamond, eDiamondGetRMB, ePropGetDiamond, eShoppray } = ShopMType;
const { eShopClock, eShopEmoji, eShopGameBg, eShopHallBg, eShopHead } = ShopMType;

/** What the server calls the way to the daily sign-in. */
const SIGN_IN = "test";

/** The tabs, with the switches that hide them. Those that stand together share a tab of their own. */
const TABS: readonly { types: readonly ShopMType[]; hiddenBy?: GameSwitchID }[] = [
  { types: [eGoldGetDiamond] },
  { types: [eGoldDir] },
  { types: [eDiamondGetRMB], hiddenBy: GameSwitchID.eCanBuyDiamond },
  { types: [ePropGetDiamond], hiddenBy: GameSwitchID.eShopProp },
  { types: [eShopHead, eShopClock, eShopGameBg, eShopHallBg, eShopEmoji], hiddenBy: GameSwitchID.eShopDress },
  { types: [eShoppray], hiddenBy: GameSwitchID.eShopPray },
];
const HIDDEN_BY: Readonly<Partial<Record<ShopMType, GameSwitchID>>> = {
  [eShopClock]: GameSwitchID.eDressClock,
  [eShopEmoji]: GameSwitchID.eDressEmoji,
  [eShopHead]: GameSwitchID.eDressHead,
  [eShopGameBg]: GameSwitchID.eDressGameBg,
  [eShopHallBg]: GameSwitchID.eDressHallBg,
};

export interface Ware extends ShopGoods {
  /** what the player has of it */
  own: OwnProp | null;
  isWorn: boolean;
}

export interface ShopFacts {
  /** the first type of each tab that sells something */
  tabs: readonly ShopMType[];
  tab: ShopMType;
  /** the types that share the open tab */
  parts: readonly ShopMType[];
  type: ShopMType;
  wares: readonly Ware[];
  /** what is looked at, among things to wear */
  chosen: Ware | null;
  /** The player has just chosen it. */
  isNew: boolean;
  /** what helps with payments in money */
  help: { guide: boolean; orders: boolean };
}

const isShown = (hiddenBy: GameSwitchID | undefined): boolean =>
  hiddenBy === undefined || !GameSwitchConfig.isGameSwitchByID(hiddenBy);

/** What is worn or thrown is looked at before it's bought. */
const isLookedAt = (type: ShopMType): boolean => type === eShopEmoji || PropInfo.getUserSkinName(type) !== "";

/** Sells gold and what players wear. What nothing is sold of has no tab. */
export class Shop extends SellingDialog<ShopFacts> {
  static override __path = "dialog/shop/Shop";
  static override __bundle = BundleInfo.PREFABS1;

  override get handlers(): Handlers {
    return {
      [NetId.S2C_SHOP_KEY_DATA]: () => this.refresh(),
    };
  }

  /** What the player wants to see, and what of it is there: the goods come one type after the other. */
  #wanted: ShopMType = eGoldGetDiamond;
  #type: ShopMType = eGoldGetDiamond;
  #chosen = 0;

  override onLoad(): void {
    super.onLoad();
    for (const event of [PropInfo.Event.REFRSH_SKIN, PropInfo.Event.REFRESH_EMOJI])
      PropInfo.dispatch.on(this, event, () => this.refresh());
    if (!LoginInfo.products?.length) this.ask(NetId.S2C_SHOP_DICT_KEY, HallAPI.getShopDictKey);
    guideOnceADay();
  }

  onBtnRechargeGuide(): void {
    GameSound.playButtonClick();
    void openHallDialog("IosRechargeGuide");
  }

  onBtnChongZhiBuDan(): void {
    GameSound.playButtonClick();
    BuDan.look();
  }

  /** Shows what is sold under a type; links give it as a text. */
  onToggleBack(_: unknown, type: ShopMType | string): void {
    GameSound.playButtonClick();
    this.#wanted = Number(type) as ShopMType;
    this.#chosen = 0;
    this.refresh(true);
  }

  /** Something has changed in the shop, in what the player has, or in what they look at. */
  refresh(isNew = false): void {
    const products = LoginInfo.products ?? [];
    const sold = ({ types, hiddenBy }: (typeof TABS)[number]) =>
      isShown(hiddenBy)
        ? types.filter((type) => isShown(HIDDEN_BY[type]) && products.some(({ mtype }) => mtype === type))
        : [];
    const tabs = TABS.map(sold).filter(({ length }) => length > 0);
    const wanted = this.#wanted;
    const parts = tabs.find((types) => types.includes(wanted)) ?? tabs[0] ?? [wanted];
    const type = parts.includes(wanted) ? wanted : parts[0]!;
    this.#type = type;
    const wares = shelfOf(products, type).map((goods) => this.#wareOf(goods));
    const chosen = isLookedAt(type)
      ? (wares.find(({ id }) => id === this.#chosen) ?? wares[0] ?? null)
      : null;
    const forMoney = type === eDiamondGetRMB || type === eGoldDir;
    const help = { guide: forMoney && isOffered("IosRechargeGuide"), orders: forMoney };
    this.show({
      tabs: tabs.map(([first]) => first!),
      tab: parts[0]!,
      parts,
      type,
      wares,
      chosen,
      isNew,
      help,
    });
    const window = DialogHelper.find(ShopDressBgShow);
    // It looks at a shelf that the player may have left, such as for gold.
    if (chosen && GamePropCfg.getDressBgType(type)) window?.show({ wares, chosen });
    else window?.close();
  }

  /** The whole card is the button: of some things it shows more, anything else is bought. */
  onBtnSelBuy(_: unknown, id: string): void {
    GameSound.playButtonClick();
    const goods = this.#find(Number(id));
    if (isLookedAt(goods.mtype)) {
      this.#chosen = goods.id;
      if (GamePropCfg.getDressBgType(goods.mtype))
        void openDialog(ShopDressBgShow).then((dialog) => dialog?.initData(this));
      else this.refresh(true);
    } else this.#choose(goods);
  }

  /** The button of what is looked at. */
  onBtnDressBuy(_: unknown, id: string): void {
    GameSound.playButtonClick();
    this.#choose(this.#find(Number(id)));
  }

  onBtnUse(_: unknown, id: string): void {
    GameSound.playButtonClick();
    const { mtype } = this.#find(Number(id));
    HallAPI.setUserSkin([{ name: PropInfo.getUserSkinName(mtype), value: Number(id) }]);
  }

  #choose(goods: ShopGoods): void {
    const [first] = goods.shopdata;
    if (isElsewhere(first!) && first!.jump_str === SIGN_IN && isOffered("Sign")) {
      void openHallDialog("Sign");
      return;
    }
    if (!goods.shopdata.some(canBuy)) {
      void showToast("该商品暂时不能购买");
      return;
    }
    const buy = (offer: ShopProduct) => this.buy(offer, () => this.onToggleBack(null, goldShelf()));
    if (goods.shopdata.length === 1) buy(goods.shopdata[0]!);
    else void openDialog(ShopSelProp).then((dialog) => dialog?.initData(goods, buy));
  }

  #find(id: number): ShopGoods {
    return shelfOf(LoginInfo.products ?? [], this.#type).find((goods) => goods.id === id)!;
  }

  #wareOf(goods: ShopGoods): Ware {
    const own = PropInfo.getUsePropInfo(goods.id);
    return {
      ...goods,
      own: own?.effective_mode === EffectiveMode.eFree ? null : own,
      isWorn: PropInfo.checkUseSkin(goods.id, goods.mtype),
    };
  }
}
