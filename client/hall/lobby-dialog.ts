import { DrawnDialog } from "#client/framework/dialogs/drawn-dialog";
import { GameSound } from "#client/framework/game-sound";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { type Handlers, handlersOf } from "#client/online/handlers";
import { Question } from "#client/online/question";
import { EditBox, Layout, ScrollView } from "#engine";
import type { MessageId } from "#protocol/const";

/**
 * Base of the lobby's dialogs. A subclass declares where its prefab lies and which messages it hears, asks the server
 * for its facts, and shows them:
 *
 *     export class Sign extends LobbyDialog<SignInInfo> {
 *       static override __path = "dialog/sign/Sign";
 *       static override __bundle = BundleInfo.PREFABS2;
 *
 *       override get handlers(): Handlers {
 *         return { [NetId.S2C_SIGN_IN_INFO]: (info) => this.show(info) };
 *       }
 *     }
 *
 * Its prefab has a `Question` on its root.
 */
export abstract class LobbyDialog<Facts> extends DrawnDialog<Facts> {
  get handlers(): Handlers {
    return {};
  }

  override onLoad(): void {
    super.onLoad();
    const delegate = SMessageControllerDelegate.getInstance();
    for (const [id, handler] of handlersOf(this)) delegate.on(this, id, handler);
  }

  /** What scrolls stays where the player has it, unless it has another name. */
  override show(facts: Facts): this {
    // Whoever still writes has done: the box goes, and what is in it must be heard before.
    EditBox.focused?.blur();
    const scrolled = new Map(this.#lists.map(({ node, offset }) => [node.name, offset]));
    super.show(facts);
    for (const list of this.#lists) {
      list.content?.getComponent(Layout)?.layOut();
      list.scrollTo(scrolled.get(list.node.name) ?? {});
    }
    return this;
  }

  get #lists(): ScrollView[] {
    return this.content?.componentsBelow(ScrollView) ?? [];
  }

  /** Asks the server, and once more if the connection is lost meanwhile; see `Question`. */
  protected ask(answer: MessageId, send: () => void): void {
    this.node.need("", Question).ask(answer, send, () => {
      // It has nothing to show, not even a button that closes it.
      if (!this.content) this.close();
    });
  }

  /** Asks for what can be had once: a second press while the server has not answered is the same wish. */
  protected claim(answer: MessageId, send: () => void): void {
    if (!this.node.need("", Question).isOpen) this.ask(answer, send);
  }

  onBtnClose(): void {
    GameSound.playButtonClick();
    this.close();
  }

  override onBack(): void {
    this.onBtnClose();
  }
}
