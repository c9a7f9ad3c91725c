import { GameSwitchConfig } from "#client/config/game-switch-config";
import { showToast } from "#client/framework/dialogs/tell";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI } from "#client/online/hall-api";
import { Question } from "#client/online/question";
import { type AdvertSlot, platform } from "#client/platform/platform";
import { Component, director, Node } from "#engine";
import { AdvertState, GameSwitchID, type MessageId, NetId } from "#protocol/const";

/** Whether adverts can be watched for something: the host has some, and the server wants it. */
export const hasAdverts = (): boolean =>
  !!platform().advert && !GameSwitchConfig.isGameSwitchByID(GameSwitchID.eAdvice);

/** One advert, from the press of its button to what it brings. */
class WatchedAdvert extends Component {
  begin(slot: AdvertSlot, answer: MessageId, claim: () => void): void {
    const delegate = SMessageControllerDelegate.getInstance();
    const question = this.node.addComponent(Question);
    delegate.on(this, answer, () => this.node.destroy());
    delegate.on(this, NetId.S2C_NO_AD_STATUS, async ({ status }: { status: number }) => {
      delegate.off(this, NetId.S2C_NO_AD_STATUS);
      const state = status ? AdvertState.OK : await platform().advert!(slot);
      if (state === AdvertState.FAIL) void showToast("广告暂时看不了，请稍后再试");
      // Whoever has seen it to the end gets what it brings, wherever they are by now.
      if (state === AdvertState.OK && this.isValid) question.ask(answer, claim);
      else if (state === AdvertState.OK) claim();
      else this.node.destroy();
    });
    question.ask(NetId.S2C_NO_AD_STATUS, HallAPI.noAdStatus);
  }
}

/** Lets the player watch an advert, if the server doesn't spare them, and then claims what it brings. */
export function watchAdvert(slot: AdvertSlot, answer: MessageId, claim: () => void): void {
  // There is one screen: a second press is the same wish.
  if (director.scene!.find("advert")) return;
  director.scene!.addChild(new Node("advert")).addComponent(WatchedAdvert).begin(slot, answer, claim);
}
