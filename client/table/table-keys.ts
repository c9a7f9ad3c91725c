import { isDeveloping } from "#client/dev/developing";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { SMessageController } from "#client/messages/s-message-controller";
import { surroundings } from "#client/messages/surroundings";
import { backToLogin } from "#client/start/reconnection";
import { keyboard, type Timer } from "#engine";
import type { RoomReply } from "#protocol/bodies/rooms";
import { TablePart } from "./table-part";

/** The keyboard at a table. */
export class TableKeys extends TablePart {
  #keys: Timer | null = null;
  /** The room as the server described it last, before anything changed. */
  #room = "";

  /** What developers have: lost connections, and all that the table has heard since, to be played again. */
  readonly #tools: Readonly<Record<string, () => unknown>> = {
    KeyS: () => this.#controller.socket?.close(),
    KeyQ: backToLogin,
    KeyW: () => this.#write(),
    KeyR: () => this.#read(),
    Space: () => this.#controller.executeLog(1),
    KeyL: () => this.#controller.executeLog(10),
    KeyE: () => this.#controller.executeLog(),
  };

  override start(): void {
    this.#keys = keyboard.pressed.add((code) => this.onKeyDown(code));
  }

  override end(): void {
    this.#keys?.stop();
  }

  override build(room: RoomReply): void {
    if (isDeveloping()) this.#room = JSON.stringify(room);
  }

  /** Escape leads out: of the dialog in front, or of the room. */
  onKeyDown(code: string): void {
    if (isDeveloping()) this.#tools[code]?.();
    if (code !== "Escape") return;
    const { front } = DialogHelper;
    if (front) front.onBack();
    else this.table.onOperate(null, "leave");
  }

  get #controller(): SMessageController {
    return SMessageController.getInstance();
  }
  get #path(): string {
    return `RecordInfo_${this.table.node.name}`;
  }

  async #write(): Promise<void> {
    await surroundings.files.writeText(`${this.#path}_roomInfo.json`, this.#room);
    await this.#controller.saveHistoryMessage(`${this.#path}.json`);
  }

  async #read(): Promise<void> {
    this.#controller.reset();
    await this.#controller.loadLog(`${this.#path}.json`);
    const room = await surroundings.files.readText(`${this.#path}_roomInfo.json`);
    if (room) this.table.build(JSON.parse(room));
  }
}
