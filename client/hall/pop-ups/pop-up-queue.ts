import { HostConfig } from "#client/config/host-config";
import type { Dialog } from "#client/framework/dialogs/dialog";
import { closeHallDialog, type HallDialogName, openHallDialog } from "#client/hall/hall-dialogs";
import { HallInfo } from "#client/hall/hall-info";
import { isOffered } from "#client/hall/offered";
import { LoginInfo } from "#client/session/login-info";
import { director, type Timer } from "#engine";
import type { Award } from "#protocol/bodies/lobby";
import { offerGold } from "./gold-offers";

const GATE_MS = 300;

/** What the server may want to show, by its own words. */
const popUps: Readonly<Record<string, HallDialogName>> = {
  gift_pack_ice: "firstGiftPack",
  gift_pack: "dailyDeal",
  sign_in: "Sign",
  share_to_others: "Share",
  advertisement_show: "Advertisement",
  relief: "ReliefFund",
  activity: "ActivityMain",
  relegation: "HappyPack",
  moon_card: "monthCard",
  popup_collect: "EnterGameGuide",
  popup_search_guide: "SearchGameGuide",
  popup_invite: "TuiJianGuan",
};

/** What is offered only to who has no gold. */
const HELP: readonly string[] = ["relief", "pay_products"];

/** Shows what the server wants to show, one dialog after the other. */
class PopUpQueue {
  #keys: readonly string[] = [];
  /** Dialogs that are open, or about to: the next one waits for them. */
  #open = 0;
  /** Runs as long as the player has no time yet. */
  #gate: Timer | null = null;

  constructor() {
    LoginInfo.dispatch.on(this, LoginInfo.Event.NEW_PLAYER, () => this.#begin([]));
  }

  /** Begins when the player has time: idle in the lobby. */
  afterLogin(keys: readonly string[]): void {
    this.#begin(keys);
    if (!keys.length) return;
    this.#gate = director.clock.every(GATE_MS, () => {
      if (!LoginInfo.shouldExecute) return;
      LoginInfo.shouldExecute = false;
      this.#openGate();
      this.openHallPop();
    });
  }

  /** Begins at once. */
  afterBankruptcy(keys: readonly string[]): void {
    this.#begin(keys);
    this.openHallPop();
  }

  /** The player has something else to look at. What still waits for them to have time goes on waiting. */
  end(): void {
    if (!this.#gate) this.#keys = [];
  }

  /** Something is open, or about to. */
  get isShowing(): boolean {
    return this.#open > 0;
  }

  /** Shows the next one, unless another is open. */
  openHallPop(): void {
    while (!this.#gate && !this.#open && this.#keys.length) {
      const [key, ...rest] = this.#keys;
      this.#keys = rest;
      // The next match is asked for in another way, whether the pack is shown or not.
      if (key === "relegation") LoginInfo.happyPack_state = true;
      // Who has got gold meanwhile needs no help.
      if (HELP.includes(key!) && (LoginInfo.userData?.gold ?? 0) >= HostConfig.pochanGold) continue;
      const dialog = popUps[key!];
      if (dialog && isOffered(dialog)) void this.#show(openHallDialog(dialog));
      if (key === "pay_products") void this.#show(offerGold(HallInfo.products, () => this.#begin([])));
    }
  }

  /** Shows a dialog to which another one has led. What is still to come waits for it. */
  showNext(dialog: HallDialogName): void {
    void this.#show(openHallDialog(dialog));
  }

  /** Shows what the player got, in place of the dialog that asked for it. */
  async showAward(awards: readonly Award[] | undefined, from?: HallDialogName): Promise<void> {
    const opening = openHallDialog("GetAward");
    void this.#show(opening);
    if (from) closeHallDialog(from);
    (await opening)?.initData(awards);
  }

  #begin(keys: readonly string[]): void {
    this.#openGate();
    this.#keys = keys;
  }

  #openGate(): void {
    this.#gate?.stop();
    this.#gate = null;
  }

  async #show(opening: Promise<Dialog | null>): Promise<void> {
    this.#open += 1;
    const dialog = await opening;
    const goOn = () => {
      this.#open -= 1;
      // Who leaves for another scene is not followed.
      if (!director.scene?.isValid) this.#keys = [];
      this.openHallPop();
    };
    if (dialog?.isValid) dialog.node.on("destroyed", goOn);
    else goOn();
  }
}

export const popUpQueue = new PopUpQueue();
