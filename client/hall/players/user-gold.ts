import { GameSound } from "#client/framework/game-sound";
import { GlobalFunc } from "#client/framework/global-func";
import { isOffered } from "#client/hall/offered";
import { openShop } from "#client/hall/shop-door";
import { platform } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import { Component, type Label, type Node } from "#engine";
import type { UserData } from "#protocol/bodies/login";

/** The middle of a chip without the plus: the amount takes its room. */
const MIDDLE = 20;

/** Shows how much of something the player has, always as it is now, and leads to more. */
abstract class UserMoney extends Component {
  amount!: Label;
  /** The way to the shop, as long as there is one. */
  plus!: Node;

  override onLoad(): void {
    this.plus.active = isOffered("Shop");
    if (!this.plus.active) this.amount.node.x = MIDDLE;
    LoginInfo.dispatch.on(this, LoginInfo.Event.USER_DATA, (data) => this.show(data));
    if (LoginInfo.userData) this.show(LoginInfo.userData);
  }

  openShop(): void {
    GameSound.playButtonClick();
    void openShop();
  }

  protected abstract show(data: UserData): void;

  protected write(amount: number): void {
    this.amount.string = GlobalFunc.formatGold(amount);
  }
}

/** The player's gold. */
export class UserGold extends UserMoney {
  /** What the host knows. */
  #ranked = -1;

  protected override show({ uid, gold }: UserData): void {
    this.refreshGold(gold);
    if (gold !== this.#ranked) platform().rank?.({ uid, gold });
    this.#ranked = gold;
  }

  /** Shows another amount, such as another player's, until the own one changes. */
  refreshGold(amount: number): void {
    this.write(amount);
  }
}

/** The player's diamonds. */
export class UserCard extends UserMoney {
  protected override show({ card }: UserData): void {
    this.refreshCard(card);
  }

  /** As `refreshGold`. */
  refreshCard(amount: number): void {
    this.write(amount);
  }
}
