import { BundleInfo } from "#client/config/bundle-info";
import { DrawnDialog } from "#client/framework/dialogs/drawn-dialog";
import { openDialog } from "#client/framework/dialogs/open-dialog";
import { GameSound } from "#client/framework/game-sound";
import type { Bill, Payment } from "#client/platform/platform";
import { desk } from "#client/platform/trial/desk";

/** The screen of the store that trial servers have, for hosts without one: it says that it's a trial, and takes no money. */
export class TrialPayment extends DrawnDialog<Bill> {
  static override __path = "dialog/pay/TrialPayment";
  static override __bundle = BundleInfo.PREFABS1;

  /** Above whatever sells. */
  override zOrder = 10;
  #bill!: Bill;
  #end: (payment: Payment) => void = () => {};

  static async pay(bill: Bill): Promise<Payment> {
    const dialog = await openDialog(TrialPayment);
    return dialog ? new Promise((resolve) => dialog.begin(bill, resolve)) : "refused";
  }

  begin(bill: Bill, end: (payment: Payment) => void): void {
    // A second bill takes the place of the first one.
    this.#end("refused");
    this.#end = end;
    this.#bill = bill;
    this.show(bill);
  }

  async onBtnPay(): Promise<void> {
    GameSound.playButtonClick();
    const { order, price } = this.#bill;
    const end = this.#end;
    this.#end = () => {};
    this.close();
    // When no answer comes, the money may have been taken all the same.
    end(
      await desk.pay(order, price).then(
        () => "paid",
        () => "unknown",
      ),
    );
  }

  onBtnClose(): void {
    GameSound.playButtonClick();
    this.close();
  }

  override onBack(): void {
    this.onBtnClose();
  }

  override dialogDestroy(): void {
    this.#end("refused");
  }
}
