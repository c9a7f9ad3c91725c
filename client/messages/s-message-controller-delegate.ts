import { Dispatch } from "#client/framework/dispatch";
import { Tools } from "#client/framework/tools";
import { director, type Timer } from "#engine";
import type { Body, NetMessage } from "#protocol/codec";
import { NetId } from "#protocol/const";
import { Delivery } from "./delivery";
import type { SMessageController } from "./s-message-controller";
import { surroundings } from "./surroundings";

const HEARTBEAT_MS = 4000;
/** So many heart-beats in a row may stay without an answer. */
const PATIENCE = 2;
/** A page that has said none for so long, by the time of day, was frozen: the system lets it do nothing. */
const FROZEN_MS = 8000;
/** From the start of one attempt to connect again to the start of the next. */
const RETRY_MS = 3000;
const SPINNER_MS = 15_000;

const SOCKET_OPEN = "SOCKET_OPEN";
const SOCKET_CLOSE = "SOCKET_CLOSE";

/**
 * Handles one message. The next one comes when it has ended; a promise, when it has settled. `delivery` is for those
 * that let others pass earlier. When it returns `true`, handlers of lower priority don't see the message.
 */
// biome-ignore lint/suspicious/noExplicitAny: each message has its own shape; its handler names it
export type MessageHandler = (message: any, delivery: Delivery, netId: string) => unknown;

/** Knows who handles which message, and keeps the connection alive. */
export class SMessageControllerDelegate {
  static #instance: SMessageControllerDelegate | null = null;

  #messages = new Dispatch();
  #socketEvents = new Dispatch();

  #heartbeat: Timer | null = null;
  /** When the last one was due. */
  #lastBeat = 0;
  /** The server answers heart-beats, as it did on connections before. */
  #answers = false;
  /** Heart-beats since something has come from it. */
  #unanswered = 0;
  #reconnect: Timer | null = null;
  /** When the last attempt to connect again began; null since the connection is open. */
  #lastAttempt: number | null = null;
  /** The first attempt after a drop goes unseen. */
  #quiet = false;
  /** Ends the spinner. */
  #spinner: Timer | null = null;
  /** It has been there long enough: this outage shows it no more. */
  #spinnerSeen = false;

  static getInstance(): SMessageControllerDelegate {
    SMessageControllerDelegate.#instance ??= new SMessageControllerDelegate();
    return SMessageControllerDelegate.#instance;
  }

  /** Tests begin with a new one. */
  static forget(): void {
    SMessageControllerDelegate.#instance = null;
  }

  // --- handlers ---

  /** Registers a method of the target, once per target and message: registering again replaces it. */
  on(target: object, netId: string, handler: MessageHandler, priority = 0): void {
    const handle: MessageHandler = (message, delivery, id) => {
      const failed = (error: unknown) =>
        Tools.printError(error, `MessageController call delegate dispatch fail ${id}`);
      try {
        const result = handler.call(target, message, delivery, id);
        if (result instanceof Promise) delivery.waitFor(result.catch(failed));
        return result;
      } catch (error) {
        return failed(error);
      }
    };
    this.#messages.on(target, netId, handle, priority);
  }

  /** Removes the target's handler of the message, or all that it has. */
  off(target: object, netId?: string): void {
    this.#messages.off(target, netId);
  }

  /**
   * Hands a message to its handlers at once, as if it had arrived; true when there was one. The queue doesn't wait for
   * them.
   */
  emit(netId: string, message: unknown): boolean {
    return this.dispatch({ netId, data: message as Body }, new Delivery());
  }

  /** The queue's way to the handlers. */
  dispatch({ netId, data }: NetMessage, delivery: Delivery): boolean {
    return this.#messages.emit(netId, data, delivery, netId) || netId === NetId.S2C_HEARTBEAT;
  }

  // --- the connection ---

  listenSocketOpen(target: object, listener: () => void): void {
    this.#socketEvents.on(target, SOCKET_OPEN, () => listener.call(target));
  }

  /** The reason is "CONNECT_FAIL" when the server could not be reached. */
  listenSocketClose(target: object, listener: (reason: string) => void): void {
    this.#socketEvents.on(target, SOCKET_CLOSE, (reason) => listener.call(target, reason));
  }

  socketOpen(controller: SMessageController): void {
    console.log("SMessageControllerDelegate 网络连接成功");
    this.#lastAttempt = null;
    this.#quiet = true;
    this.#endSpinner();
    this.#spinnerSeen = false;
    surroundings.spinner.hideReconnecting();
    this.#startHeartbeat(controller);
    this.#socketEvents.emit(SOCKET_OPEN);
  }

  socketClose(controller: SMessageController, reason: string): void {
    console.log("SMessageControllerDelegate 网络连接断开");
    this.socketShutDown();
    this.#reconnect = director.clock.after(this.#pause(), () => this.#connectAgain(controller));
    this.#socketEvents.emit(SOCKET_CLOSE, reason);
  }

  /** The client has closed the connection itself, and nothing makes it again. */
  socketShutDown(): void {
    this.#heartbeat?.stop();
    this.#reconnect?.stop();
    this.#reconnect = null;
  }

  /** A lost connection will be made again. */
  get connectsAgain(): boolean {
    return this.#reconnect !== null;
  }

  /** This outage needs no spinner any more, be it that the player knows enough. The attempts to connect go on. */
  leaveSpinner(): void {
    this.#endSpinner();
    this.#spinnerSeen = true;
    surroundings.spinner.hideReconnecting();
  }

  /** None after a drop. A failed attempt that took long is followed by a whole one. */
  #pause(): number {
    if (this.#lastAttempt === null) return 0;
    const passed = director.clock.elapsed() - this.#lastAttempt;
    return passed > RETRY_MS ? RETRY_MS : RETRY_MS - passed;
  }

  #connectAgain(controller: SMessageController): void {
    // Whoever watches a recorded game needs no connection.
    if (!this.#quiet && !this.#spinnerSeen && !controller.recordLength) this.#showSpinner();
    this.#quiet = false;
    console.log("网络连接断开，正在自动重连");
    this.#lastAttempt = director.clock.elapsed();
    controller.forgetConnection();
    controller.conn();
  }

  #showSpinner(): void {
    surroundings.spinner.showReconnecting();
    this.#spinner ??= director.clock.after(SPINNER_MS, () => this.leaveSpinner());
  }

  #endSpinner(): void {
    this.#spinner?.stop();
    this.#spinner = null;
  }

  /** A message has come from the server. */
  socketMessage(netId: string): void {
    this.#unanswered = 0;
    if (netId === NetId.S2C_HEARTBEAT) this.#answers = true;
  }

  /** The player is back at the page. */
  comeBack(controller: SMessageController): void {
    // What was said before the answer is older than the return.
    if (!controller.isConn() || !this.#wasFrozen) controller.beat();
    else this.#startHeartbeat(controller, PATIENCE - 1);
  }

  /** Whether the line may have died long ago, and nobody has asked. */
  get #wasFrozen(): boolean {
    return director.clock.now() - this.#lastBeat > FROZEN_MS;
  }

  /** A phone that was asleep or changes its network may keep a dead connection open for minutes: silence ends it. */
  #startHeartbeat(controller: SMessageController, unanswered = 0): void {
    const beat = () => {
      // It may be due before the page hears that it's seen again. One answer then tells enough.
      if (this.#wasFrozen) return this.#startHeartbeat(controller, PATIENCE - 1);
      this.#lastBeat = director.clock.now();
      if (!this.#answers || this.#unanswered++ !== PATIENCE) return controller.beat();
      controller.response = false;
      controller.socket?.close();
    };
    this.#unanswered = unanswered;
    this.#lastBeat = director.clock.now();
    this.#heartbeat?.stop();
    this.#heartbeat = director.clock.every(HEARTBEAT_MS, beat);
    beat();
  }
}
