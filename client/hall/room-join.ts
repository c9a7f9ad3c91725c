import { BundleInfo } from "#client/config/bundle-info";
import { KivraDialog } from "#client/framework/dialogs/kivra-dialog";
import { GameSound } from "#client/framework/game-sound";
import { LoginAPI } from "#client/online/login-api";
import { Question } from "#client/online/question";
import { LoginInfo } from "#client/session/login-info";
import type { Label, Node } from "#engine";
import { NetId } from "#protocol/const";

/** The number pad for a friend's room. The last digit asks for the room: there is no button for it. */
export class RoomJoin extends KivraDialog {
  static override __path = "dialog/RoomJoin/RoomJoin";
  static override __bundle = BundleInfo.PREFABS1;

  /** The cells, one for each digit of a room's number. */
  inputNums: readonly Label[] = [];
  /** Tells what to do while all cells are empty. */
  placeholder!: Node;

  #digits = "";

  override onLoad(): void {
    LoginInfo.shouldExecute = false;
  }

  /** A player who comes back to the pad wants another room. */
  override onEnable(): void {
    this.#show("");
  }

  onClickedNum(_: unknown, digit: string): void {
    if (this.#digits.length === this.inputNums.length) return;
    GameSound.playButtonClick();
    this.#show(this.#digits + digit);
    if (this.#digits.length === this.inputNums.length) this.#ask(Number(this.#digits));
  }

  /** "1" takes back the last digit, anything else all of them. */
  onClickedDel(_: unknown, mode: string): void {
    this.#show(mode === "1" ? this.#digits.slice(0, -1) : "");
  }

  override onBack(): void {
    this.onClickedClose();
  }

  onClickedClose(): void {
    GameSound.playButtonClick();
    LoginInfo.shouldExecute = true;
    this.close();
  }

  #show(digits: string): void {
    this.#digits = digits;
    for (const [i, cell] of this.inputNums.entries()) cell.string = digits[i] ?? "";
    this.placeholder.active = digits === "";
  }

  /** A room that lets the player in ends the lobby, and this pad with it. A refusal leaves the number to be put right. */
  #ask(room: number): void {
    this.node.need("", Question).ask(NetId.S2C_JOIN_ROOM_RECV, () => LoginAPI.joinRoom(room));
  }
}
