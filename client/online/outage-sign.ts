import { SMessageController } from "#client/messages/s-message-controller";
import { Component, type Node } from "#engine";

/** A short drop goes unseen. */
const SHORT_SECONDS = 3;

/** Says in a corner that there is no connection, for as long as it's being made again. */
export class OutageSign extends Component {
  sign!: Node;

  #seconds = 0;

  override update(seconds: number): void {
    const controller = SMessageController.getInstance();
    this.#seconds = controller.isConn() || controller.isShutDown ? 0 : this.#seconds + seconds;
    this.sign.active = this.#seconds > SHORT_SECONDS;
  }
}
