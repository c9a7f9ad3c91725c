import { BundleInfo } from "#client/config/bundle-info";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { isOffered } from "#client/hall/offered";
import { SellingDialog } from "#client/hall/shop/selling-dialog";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import { LoginInfo } from "#client/session/login-info";
import type { ShopProduct } from "#protocol/bodies/economy";
import type { Award } from "#protocol/bodies/lobby";
import type { CardPrivilege } from "#protocol/bodies/login";
import { GameSwitchID, NetId, ShopMType } from "#protocol/const";

export interface CardFacts {
  id: number;
  /** null until the catalogue has come, and where it is not for sale */
  product: ShopProduct | null;
  atOnce: readonly Award[];
  daily: readonly Award[];
  /** what else it gives, in words */
  rights: readonly string[];
  /** in seconds since 1970; null for a card that the player doesn't have */
  until: number | null;
  /** today's is taken */
  isClaimed: boolean;
}

const AT_ONCE = "moon_card_key_award_at_once";
const DAILY = "moon_card_key_award_daliy";
const CARDS: readonly number[] = [ShopMType.eMonthCardDiamond, ShopMType.eMonthCardRMB];

/** The month cards, side by side: what they give, and today's gift of those that the player has. */
export class MonthCard extends SellingDialog<readonly CardFacts[]> {
  static override __path = "dialog/monthCard/monthCard";
  static override __bundle = BundleInfo.PREFABS2;

  override get handlers(): Handlers {
    return {
      [NetId.S2C_USER_MOON_CARD]: () => this.refresh(),
      [NetId.S2C_SHOP_KEY_DATA]: () => this.refresh(),
    };
  }

  override onLoad(): void {
    super.onLoad();
    this.ask(NetId.S2C_USER_MOON_CARD, HallAPI.getUserMoonCard);
    this.refresh();
  }

  refresh(): void {
    const { moonCardInfo, userMoonCard, products } = LoginInfo;
    const { info: own = [], task_info = [] } = userMoonCard ?? {};
    const forSale = isOffered("Shop") ? (products ?? []) : [];
    this.show(
      (moonCardInfo?.info ?? []).map(({ id, privilege }) => {
        const place = own.findIndex(({ moon_card_id }) => moon_card_id === id);
        const task = task_info[place];
        return {
          id,
          product: forSale.find(({ mtype, ext }) => CARDS.includes(mtype) && ext === String(id)) ?? null,
          atOnce: awardOf(privilege, AT_ONCE),
          daily: awardOf(privilege, DAILY),
          rights: privilege.flatMap(({ custom_name }) => custom_name ?? []),
          until: own[place]?.expire_time ?? null,
          isClaimed: !!task && task.cur_v >= task.total_v,
        };
      }),
    );
  }

  onBtnBuy(_: unknown, id: string): void {
    GameSound.playButtonClick();
    const product = LoginInfo.products?.find((one) => one.id === Number(id));
    // This switch works the other way round: while it is hidden, cards are for sale.
    if (!GameSwitchConfig.isGameSwitchByID(GameSwitchID.eYueKaGouMai)) void showToast("月卡功能维护中");
    else if (product) this.buy(product);
  }

  onBtnClaim(_: unknown, id: string): void {
    GameSound.playButtonClick();
    this.claim(NetId.S2C_GET_MOON_CARD_AWARD_DAILY, () => HallAPI.getMoonCardAwardDaily(Number(id)));
  }
}

const awardOf = (privilege: readonly CardPrivilege[], key: string): readonly Award[] =>
  privilege.find((one) => one.key === key)?.value?.award ?? [];
