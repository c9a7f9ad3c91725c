import type { Clock } from "#engine/core/clock";
import { decodeRequest, encodeFailure, type Frame, type NetMessage, ProtocolError } from "#protocol/codec";
import type { Connection } from "#protocol/connection";
import type { MessageId } from "#protocol/const";
import { log, logError } from "./log";
import type { Player } from "./player";
import { Refusal } from "./read";
import type { Caller } from "./turns";

/** What one client may ask of the server. A lobby that opens sends some twenty messages at once. */
export const LIMITS = {
  /** bytes of a message */
  message: 32 * 1024,
  /** messages at once */
  burst: 120,
  /** messages a second in the long run */
  rate: 20,
};

/** Does what a message asks; what takes longer gives a promise. */
type Handle = (session: Session, message: NetMessage) => void | Promise<void>;

/**
 * One connection. Its messages are handled one after the other, so a slow one holds back nobody else's; whatever goes
 * wrong with one stays here. A client that breaks the protocol or floods the server is cut off.
 */
export class Session implements Caller {
  /** who has logged in here */
  player: Player | null = null;
  #open = true;
  #waiting: NetMessage[] = [];
  #busy = false;
  #budget = LIMITS.burst;
  #counted: number;

  constructor(
    private readonly connection: Connection,
    readonly address: string,
    private readonly clock: Clock,
    private readonly handle: Handle,
    private readonly closed: (session: Session) => void,
  ) {
    this.#counted = clock.elapsed();
    connection.onMessage = (message) => this.#receive(message);
    connection.onClose = () => this.#close();
  }

  get isOpen(): boolean {
    return this.#open;
  }

  send = (frame: Uint8Array<ArrayBuffer>): void => this.connection.send(frame);

  cut(why: string): void {
    log(`A connection is cut: ${why}`, { uid: this.player?.uid });
    this.connection.close();
  }

  #close(): void {
    this.#open = false;
    this.#waiting = [];
    this.closed(this);
  }

  #receive(frame: Frame): void {
    if (!this.#open) return;
    try {
      this.#spend();
      if (frame.byteLength > LIMITS.message) throw new ProtocolError("A message is too long");
      this.#waiting.push(decodeRequest(frame));
      this.#next();
    } catch (error) {
      this.cut(String(error));
    }
  }

  /** Every message costs a piece of a budget that time fills up again. */
  #spend(): void {
    const now = this.clock.elapsed();
    const refilled = this.#budget + ((now - this.#counted) / 1000) * LIMITS.rate;
    this.#counted = now;
    this.#budget = Math.min(LIMITS.burst, refilled) - 1;
    if (this.#budget < 0) throw new ProtocolError("Too many messages");
  }

  #next(): void {
    while (!this.#busy && this.#waiting.length) {
      const message = this.#waiting.shift()!;
      try {
        const longer = this.handle(this, message);
        if (!longer) continue;
        this.#busy = true;
        longer
          .catch((error) => this.#failed(message, error))
          .then(() => {
            this.#busy = false;
            this.#next();
          });
      } catch (error) {
        this.#failed(message, error);
      }
    }
  }

  /** Tells the player what the server has refused or couldn't do. */
  #failed({ netId, data }: NetMessage, error: unknown): void {
    const refused = error instanceof Refusal;
    if (!refused) logError(`The request ${netId} has failed`, error, { uid: this.player?.uid }, data);
    const { code, message } = refused ? error : new Refusal("服务器出错了，请稍后再试");
    this.send(encodeFailure(netId as MessageId, code, message));
  }
}
