import { Tools } from "#client/framework/tools";
import { director, guarded } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import {
  type Body,
  decodeReply,
  deserial,
  encodeJsonReply,
  encodeReply,
  encodeRequest,
  type Frame,
  type NetMessage,
  serial,
} from "#protocol/codec";
import { ErrNo, type MessageId, NetId } from "#protocol/const";
import { redact } from "#protocol/redact";
import { MessageController } from "./message-controller";
import { SMessageControllerDelegate } from "./s-message-controller-delegate";
import { surroundings } from "./surroundings";
import { silence, type WSocket } from "./w-socket";

/** So long an attempt to connect may stay without an answer. */
const CONNECT_MS = 8000;

/** Frames of the present scene that a debug log can hold: a few matches. */
const MAX_HISTORY = 10_000;

/** The one connection to the game server. */
export class SMessageController extends MessageController {
  static #instance: SMessageController | null = null;

  /** The server has sent something since the player's last request. */
  response = false;
  /** Closing it is like a drop: the connection is made again. */
  socket: WSocket | null = null;

  #open = false;
  /** Somebody has logged in elsewhere, and the player hasn't said yet how to go on. */
  #isKicked = false;
  /** A connection that nobody has asked for yet. */
  #prepared: { socket: WSocket; address: string; isOpen: boolean } | null = null;
  /** Heart-beats whose answers are still to come. */
  #beats = 0;
  #history: Frame[] = [];
  #log: NetMessage[] = [];

  static getInstance(): SMessageController {
    SMessageController.#instance ??= new SMessageController(SMessageControllerDelegate.getInstance());
    return SMessageController.#instance;
  }

  /** Tests begin with a new one. */
  static forget(): void {
    SMessageController.#instance?.shutDown();
    SMessageController.#instance = null;
    SMessageControllerDelegate.forget();
  }

  constructor(delegate: SMessageControllerDelegate) {
    super(delegate);
    director.shown.add(() => this.delegate.comeBack(this));
  }

  isConn(): boolean {
    return this.#open;
  }

  /** There is no connection, and none is made by itself. */
  get isShutDown(): boolean {
    return !this.socket && !this.delegate.connectsAgain;
  }

  /**
   * The player will soon ask for a connection: it's made already, so that they wait less. Nobody hears of one that comes
   * to nothing.
   */
  prepare(): void {
    if (this.socket || this.#prepared) return;
    const address = surroundings.socketAddr();
    const prepared = { socket: surroundings.dial(address), address, isOpen: false };
    this.#prepared = prepared;
    prepared.socket.onOpen = () => {
      prepared.isOpen = true;
    };
    prepared.socket.onClose = () => {
      if (this.#prepared === prepared) this.#prepared = null;
    };
  }

  /** Connects anew. `opened` is called if this attempt succeeds, not after the ones that follow by themselves. */
  conn(opened?: () => void): void {
    const address = surroundings.socketAddr();
    const prepared = this.#prepared?.address === address ? this.#prepared : null;
    if (prepared) this.#prepared = null;
    this.shutDown();
    this.#isKicked = false;
    console.log("Websocket Addr", address);
    const socket = prepared?.socket ?? surroundings.dial(address);
    this.socket = socket;
    // A network that swallows everything never says no.
    const silent = director.clock.after(CONNECT_MS, () => socket.close());
    socket.onOpen = () => {
      silent.stop();
      this.#open = true;
      this.#beats = 0;
      guarded("MessageController call delegate socketOpen fail", () => this.delegate.socketOpen(this));
      opened?.();
    };
    socket.onMessage = (frame) => this.#receive(frame);
    socket.onClose = () => {
      silent.stop();
      // A hidden page would take the account back by itself. The news waits until the player looks.
      if (this.#isKicked) return this.shutDown();
      const reason = this.#open ? "" : "CONNECT_FAIL";
      this.#leave();
      guarded("MessageController call delegate socketClose fail", () =>
        this.delegate.socketClose(this, reason),
      );
    };
    if (prepared?.isOpen) director.clock.after(0, () => socket.onOpen());
  }

  /** Ends the connection for good: nothing connects again by itself. */
  shutDown(): void {
    this.delegate.socketShutDown();
    this.#leave()?.close();
    this.#prepared?.socket.close();
  }

  /** Sends a message to the server; false when it could not go out. */
  sendMsg<Id extends MessageId>(netId: Id, data: BodyOf<Id> | null = null): boolean {
    if (typeof data !== "object") {
      console.error("data必须是一个对象", netId);
      return false;
    }
    const frame = guarded("MessageController call delegate encode fail", () => encodeRequest(netId, data));
    if (!frame) return false;
    this.response = false;
    if (!this.socket || !this.#open) {
      console.warn("消息发送失败，网络未连接");
      return false;
    }
    this.socket.send(frame);
    return true;
  }

  /** Asks the server for a sign of life. The answers come in the order of what else it says. */
  beat(): void {
    const { response } = this;
    // The server takes whoever says something for somebody who sees what it tells.
    if (this.sendMsg(NetId.C2S_HEARTBEAT, director.inBackground ? { hidden: true } : null)) this.#beats += 1;
    else this.heardAll();
    this.response = response;
  }

  override forgetConnection(): void {
    this.clearLog();
    this.clearHistoryMessage();
    super.forgetConnection();
  }

  #leave(): WSocket | null {
    const { socket } = this;
    if (socket) Object.assign(socket, silence());
    this.socket = null;
    this.#open = false;
    return socket;
  }

  #receive(frame: Frame): void {
    this.response = true;
    const message = guarded("MessageController call delegate decode fail", () => decodeReply(frame));
    if (!message) {
      console.warn("消息解析失败，请在MessageController对应的代理中解析");
      return;
    }
    this.delegate.socketMessage(message.netId);
    if (message.netId === NetId.S2C_LOGIN)
      this.#isKicked = (message.data as BodyOf<typeof NetId.S2C_LOGIN> | null)?.code === ErrNo.KICK;
    const isQueued = this.accept(message);
    if (message.netId === NetId.S2C_HEARTBEAT && --this.#beats <= 0) this.heardAll();
    if (!isQueued) return;
    this.#history.push(frame);
    if (this.#history.length > MAX_HISTORY) this.#history.shift();
  }

  // --- debug logs: what a table has received, to be played again ---

  clearHistoryMessage(): void {
    this.#history = [];
  }

  clearLog(): void {
    this.#log = [];
  }

  async saveHistoryMessage(path: string): Promise<void> {
    try {
      await surroundings.files.writeText(path, JSON.stringify(this.#history.map(withoutSecrets).map(serial)));
      console.log(path, "保存日志", "成功");
    } catch (error) {
      Tools.printError(error, `${path} 保存日志 失败`);
    }
  }

  async loadLog(path: string): Promise<void> {
    this.clearLog();
    try {
      const frames: string[] = JSON.parse(await surroundings.files.readText(path));
      this.#log = frames.map((frame) => decodeReply(deserial(frame)));
      console.log(path, "加载日志", "成功");
    } catch (error) {
      Tools.printError(error, `${path} 加载日志 失败`);
    }
  }

  /** Plays the next messages of the loaded log, or all of them, as if they came now. */
  executeLog(count = -1): void {
    for (const message of this.#log.splice(0, count < 0 ? this.#log.length : count)) this.enqueue(message);
  }
}

function withoutSecrets(frame: Frame): Uint8Array {
  const { netId, data } = decodeReply(frame);
  const id = netId as MessageId;
  return data ? encodeJsonReply(id, redact(data) as Body) : encodeReply(id);
}
