import { GameSwitchConfig } from "#client/config/game-switch-config";
import { showToast } from "#client/framework/dialogs/tell";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI } from "#client/online/hall-api";
import { Question } from "#client/online/question";
import { LONGEST_ADVERT_MS } from "#client/platform/patience";
import { type AdvertSlot, platform } from "#client/platform/platform";
import { Component, director, Node } from "#engine";
import { AdvertState, GameSwitchID, type MessageId, NetId } from "#protocol/const";

/** Whether adverts can be watched for something: the host has some, and the server wants it. */
export const hasAdverts = (): boolean =>
  !!platform().advert && !GameSwitchConfig.isGameSwitchByID(GameSwitchID.eAdvice);

/** One advert, from the press of its button to what it brings. */
class WatchedAdvert extends Component {
  #playsUntil = 0;

  /** The advert is on the screen, or the server is still to say something. */
  get isBusy(): boolean {
    return director.clock.elapsed() < this.#playsUntil || this.node.need("", Question).isOpen;
  }

  begin(slot: AdvertSlot, answer: MessageId, claim: () => void): void {
    const delegate = SMessageControllerDelegate.getInstance();
    const question = this.node.addComponent(Question);
    const play = async (isSpared: boolean) => {
      delegate.off(this, NetId.S2C_NO_AD_STATUS);
      this.#playsUntil = director.clock.elapsed() + LONGEST_ADVERT_MS;
      const state = isSpared ? AdvertState.OK : await platform().advert!(slot);
      this.#playsUntil = 0;
      if (state === AdvertState.FAIL) void showToast("广告暂时看不了，请稍后再试");
      if (state !== AdvertState.OK) return;
      // Whoever has seen it to the end gets what it brings, wherever they are by now.
      if (this.isValid) question.ask(answer, claim);
      else claim();
    };
    // The other messages don't wait for its end.
    delegate.on(this, NetId.S2C_NO_AD_STATUS, ({ status }) => void play(!!status));
    question.ask(NetId.S2C_NO_AD_STATUS, HallAPI.noAdStatus);
  }
}

/** Lets the player watch an advert, if the server doesn't spare them, and then claims what it brings. */
export function watchAdvert(slot: AdvertSlot, answer: MessageId, claim: () => void): void {
  const before = director.scene!.find("advert", WatchedAdvert);
  // A second press is the same wish.
  if (before?.isBusy) return;
  before?.node.destroy();
  director.scene!.addChild(new Node("advert")).addComponent(WatchedAdvert).begin(slot, answer, claim);
}
