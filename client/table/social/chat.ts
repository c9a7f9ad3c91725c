/*
 * Lets the player send a ready phrase or face. Either press ends in sendChat, which passes the
 * kind and the key, not the words themselves, to GameAPI and closes the panel; changing the page
 * leaves it open.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { DrawnDialog } from "#client/framework/dialogs/drawn-dialog";
import { GameSound } from "#client/framework/game-sound";
import type { Node } from "#engine";
import { ChatType } from "#protocol/const";
import { GameAPI } from "../game-api";

/** The phrases and faces to choose from. The panel points at the button that has opened it. */
export class Chat extends DrawnDialog<Node> {
  static override __path = "res/prefabs/dialog/Chat/Chat";
  static override __bundle = BundleInfo.GAME;

  override hangs = true;

  override setData(button: Node): this {
    return this.show(button);
  }

  onTabClick(_: unknown, page: string): void {
    GameSound.playButtonClick();
    // One name matches and the other is hidden: "faces" shows the faces and hides the words.
    for (const name of ["words", "faces"]) this.content!.need(name).active = name === page;
  }

  onTextClick(_: unknown, key: string): void {
    this.sendChat(ChatType.Words, key);
  }

  onEmojiClick(_: unknown, key: string): void {
    this.sendChat(ChatType.Emoji, key);
  }

  sendChat(kind: ChatType, value: string): void {
    GameSound.playButtonClick();
    GameAPI.roomChat(kind, value);
    this.close();
  }
}
