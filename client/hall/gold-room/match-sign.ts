import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { LoginInfo } from "#client/session/login-info";
import { Component, type Label, type Node, Tween, tween } from "#engine";
import { ErrNo, NetId } from "#protocol/const";
import { nextTip } from "./match-tips";

const TURN_SECONDS = 1.3;

/** Says that a table is looked for, until it appears or the server says why not, and a tip to read meanwhile. */
export class MatchSign extends Component {
  sign!: Node;
  ring!: Node;
  /** On a plate of its own. */
  tip!: Label;

  override onLoad(): void {
    const delegate = SMessageControllerDelegate.getInstance();
    delegate.on(this, NetId.S2C_ROOM_MATCH, ({ code }: { code: string }) => {
      // Whoever asks again waits already.
      if (code !== ErrNo.IN_LIST_MATCH) this.#show(code === ErrNo.OK);
    });
    // Who is away is looked for no more, nor who has left.
    delegate.listenSocketClose(this, () => this.#show(false));
    delegate.on(this, NetId.S2C_JOIN_ROOM_NEED, () => this.#show(false));
  }

  /** Whoever has a table already is on the way there. */
  get isLooking(): boolean {
    return this.sign.active && !LoginInfo.roomInfo;
  }

  #show(isLooking: boolean): void {
    this.sign.active = isLooking;
    Tween.stopAll(this.ring);
    if (isLooking) this.tip.string = nextTip();
    this.tip.node.parent!.active = this.tip.string !== "";
    if (isLooking) tween(this.ring).set({ angle: 0 }).to(TURN_SECONDS, { angle: -360 }).forever().start();
  }
}
