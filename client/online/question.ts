import { hideSpinner, NO_CONNECTION, openSpinner, showMessage } from "#client/framework/dialogs/tell";
import { SMessageController } from "#client/messages/s-message-controller";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Component, director, Node } from "#engine";
import { type MessageId, NetId } from "#protocol/const";

/** An answer that comes sooner needs no spinner. */
const QUICK_SECONDS = 0.3;

/** Asks for the whole scene: for who closes the dialog with the press that asks. */
export function askForScene(answer: MessageId, send: () => void): void {
  const scene = director.scene!;
  const name = "question";
  const node = scene.find(name) ?? scene.addChild(new Node(name));
  (node.getComponent(Question) ?? node.addComponent(Question)).ask(answer, send);
}

/**
 * What a dialog asks the server, and waits for: one question at a time. When the connection is lost meanwhile, it is
 * asked again on the new one; when no answer comes at all, the player is told.
 */
export class Question extends Component {
  #send: (() => void) | null = null;
  #answer: MessageId | null = null;
  /** How many answers the present connection owes: earlier questions that this one has replaced get theirs first. */
  #owed = 0;
  #spins = false;
  #unanswered = () => {};

  /**
   * Asks with `send`. The message `answer`, or an error, ends the waiting; what it says is for others to show. When none
   * comes, `unanswered` is called.
   */
  ask(answer: MessageId, send: () => void, unanswered = () => {}): void {
    const owed = this.isOpen && answer === this.#answer ? this.#owed : 0;
    this.#end();
    const delegate = SMessageControllerDelegate.getInstance();
    // Before all others: the spinner that one of them may open is not this one.
    for (const id of [answer, NetId.S2C_ERROR]) delegate.on(this, id, (_, __, heard) => this.#hear(heard), 1);
    delegate.listenSocketOpen(this, () => this.#begin(1));
    this.#answer = answer;
    this.#send = send;
    this.#unanswered = unanswered;
    this.#begin(owed + 1);
  }

  /** An answer is still to come. */
  get isOpen(): boolean {
    return this.#send !== null;
  }

  override onDestroy(): void {
    this.#end();
  }

  #hear(id: string): void {
    if (id === this.#answer) this.#owed -= 1;
    if (id === NetId.S2C_ERROR || this.#owed <= 0) this.#end();
  }

  #begin(owed: number): void {
    if (!this.#send) return;
    this.#owed = owed;
    this.#send();
    this.unschedule(this.#spin);
    this.scheduleOnce(this.#spin, QUICK_SECONDS);
  }

  #spin = (): void => {
    // Who has been logged out says first how to go on. It's asked again then.
    if (SMessageController.getInstance().isShutDown) return;
    this.#spins = true;
    void openSpinner((spinner) =>
      spinner.setProgress(() => {
        this.#end();
        void showMessage({ title: "提示", text: NO_CONNECTION });
        this.#unanswered();
      }),
    );
  };

  #end(): void {
    this.#send = null;
    this.unschedule(this.#spin);
    if (this.#spins) hideSpinner();
    this.#spins = false;
  }
}
