import { GameSound } from "#client/framework/game-sound";
import { popUpQueue } from "#client/hall/pop-ups/pop-up-queue";
import { SellingDialog } from "#client/hall/shop/selling-dialog";
import type { Handlers } from "#client/online/handlers";
import { LoginInfo } from "#client/session/login-info";
import type { PackOffer } from "#protocol/bodies/economy";
import type { Verdict } from "#protocol/bodies/login";
import { ErrNo, type MessageId, NetId } from "#protocol/const";

/** Base of the dialogs that sell one pack. What was in it takes the dialog's place. */
export abstract class PackDialog extends SellingDialog<PackOffer> {
  override get handlers(): Handlers {
    return {
      [this.answer]: (offer: PackOffer) => this.show(offer),
      [NetId.S2C_EXCHANGE]: (message) => this.netBought(message),
      [NetId.S2C_CHARGE_EXCHANGE]: (message) => this.netBought(message),
    };
  }

  #offer: PackOffer | null = null;

  /** The offer comes with this message. */
  protected abstract readonly answer: MessageId;
  protected abstract readonly request: () => void;

  override onLoad(): void {
    super.onLoad();
    // Nobody is to pay for it twice, nor to be offered relief while it is still to come.
    LoginInfo.dispatch.on(this, LoginInfo.Event.PAID, (product) => {
      if (product !== this.#offer?.product.id) return;
      popUpQueue.end();
      this.close();
    });
    this.ask(this.answer, this.request);
  }

  override show(offer: PackOffer): this {
    this.#offer = offer;
    return super.show(offer);
  }

  onBtnBuy(): void {
    GameSound.playButtonClick();
    this.buy(this.#offer!.product);
  }

  netBought({ code }: Verdict): void {
    if (code === ErrNo.OK) this.close();
  }
}
