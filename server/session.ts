import type { Clock } from "#engine/core/clock";
import {
  decodeRequest,
  encodeFailure,
  type Frame,
  LONGEST_REQUEST,
  type NetMessage,
  ProtocolError,
} from "#protocol/codec";
import type { Connection } from "#protocol/connection";
import { type MessageId, NetId } from "#protocol/const";
import type { Caller } from "./accounts/password-queue";
import { log, logError } from "./log";
import type { Player } from "./player";
import { Refusal } from "./read";
import { Turns } from "./turns";

/** What one client may ask of the server. A lobby that opens sends some twenty messages at once. */
export const LIMITS = {
  /** bytes of a message */
  message: LONGEST_REQUEST,
  /** Pieces in which it may come, as its sender and as the network cut it. Each takes far more memory than its bytes. */
  fragments: 16,
  chunks: 64,
  /** messages at once */
  burst: 120,
  /** messages a second in the long run */
  rate: 20,
  /** bytes that wait for an earlier message to be done with, or for the next turn */
  waiting: 64 * 1024,
};

/** What somebody may still ask for. Every message costs a piece of it, and time fills it up again. */
export class Budget {
  #left = LIMITS.burst;
  #counted = 0;

  /** `now` is what the clock says. */
  spend(now: number): void {
    const refilled = this.#left + ((now - this.#counted) / 1000) * LIMITS.rate;
    this.#counted = now;
    this.#left = Math.min(LIMITS.burst, refilled) - 1;
    if (this.#left < 0) throw new ProtocolError("Too many messages");
  }
}

/** Does what a message asks; what takes longer gives a promise. */
type Handle = (session: Session, message: NetMessage) => void | Promise<void>;

/**
 * One connection. Its messages are handled one after the other, so a slow one holds back nobody else's; whatever goes
 * wrong with one stays here. A client that breaks the protocol or floods the server is cut off.
 */
export class Session implements Caller {
  /** Nobody sees the page: its last heart-beat has said so. */
  isHidden = false;
  #player: Player | null = null;
  #open = true;
  /** As they came: read, they may take twenty times the room. */
  #waiting: Frame[] = [];
  #bytes = 0;
  #busy = false;
  /** Null for a connection inside this process, where nobody asks for too much. */
  readonly #turns: Turns | null;
  readonly #budget = new Budget();

  constructor(
    private readonly connection: Connection,
    readonly address: string,
    private readonly clock: Clock,
    private readonly handle: Handle,
    private readonly closed: (session: Session) => void,
    /** the same for all who share the server */
    turns = new Turns(clock),
  ) {
    this.#turns = address ? turns : null;
    connection.onMessage = (message) => this.#receive(message);
    connection.onClose = () => this.#close();
    connection.onDrain = () => this.#goOn();
  }

  /** who has logged in here */
  get player(): Player | null {
    return this.#player;
  }

  set player(player: Player | null) {
    this.#player = player;
    this.connection.hasPlayer?.(player !== null);
  }

  get isOpen(): boolean {
    return this.#open;
  }

  send = (frame: Uint8Array<ArrayBuffer>): void => this.connection.send(frame);

  cut(why: string): void {
    log(`A connection is cut: ${why}`, { uid: this.player?.uid });
    this.#waiting = [];
    this.connection.close();
  }

  #close(): void {
    this.#open = false;
    // What somebody did last counts, although it was the others' turn.
    if (this.#turns?.leave(this.#hear)) this.#hear();
    this.#waiting = [];
    this.closed(this);
  }

  #receive(frame: Frame): void {
    if (!this.#open) return;
    try {
      this.#budget.spend(this.clock.elapsed());
      if (frame.byteLength > LIMITS.message) throw new ProtocolError("A message is too long");
      const mustWait = this.#isHeld || this.#waiting.length > 0 || this.#turns?.isOver(this.#hear);
      if (mustWait && !this.#isHeartbeat(frame)) this.#keep(frame);
      else this.#answer(frame);
    } catch (error) {
      this.cut(String(error));
    }
  }

  /** An earlier message isn't done with, or its answer isn't read. */
  get #isHeld(): boolean {
    return this.#busy || this.connection.isFull === true;
  }

  #keep(frame: Frame): void {
    this.#bytes += frame.byteLength;
    if (this.#bytes > LIMITS.waiting) throw new ProtocolError("Too much waits");
    // What comes from the network is a piece of something larger, which would be kept with it.
    this.#waiting.push(new Uint8Array(frame));
    this.#goOn();
  }

  /** A client that waits for long wants to know whether the server is still there. */
  #isHeartbeat(frame: Frame): boolean {
    return this.#busy && !this.connection.isFull && decodeRequest(frame).netId === NetId.C2S_HEARTBEAT;
  }

  #answer(frame: Frame): void {
    if (this.#turns) this.#turns.use(this.#hear, () => this.#run(frame));
    else this.#run(frame);
  }

  /** Does what a message asks. One that breaks the protocol is an error here. */
  #run(frame: Frame): void {
    // Whoever logs in again and again may ask for no more.
    this.player?.budget.spend(this.clock.elapsed());
    const message = decodeRequest(frame);
    const { netId } = message;
    try {
      const longer = this.handle(this, message);
      if (!longer) return;
      this.#busy = true;
      longer
        .catch((error) => this.#failed(netId, error))
        .then(() => {
          this.#busy = false;
          this.#goOn();
        });
    } catch (error) {
      this.#failed(netId, error, message.data);
    }
  }

  /** However much somebody asks for at once, all others are heard in between. */
  #goOn(): void {
    if (!this.#open || this.#isHeld || !this.#waiting.length) return;
    if (this.#turns) this.#turns.wait(this.#hear);
    else this.#hear();
  }

  #hear = (): void => {
    try {
      while (!this.#isHeld && this.#waiting.length) {
        const frame = this.#waiting.shift()!;
        this.#bytes -= frame.byteLength;
        this.#answer(frame);
        if (this.#turns?.isOver(this.#hear)) break;
      }
    } catch (error) {
      this.cut(String(error));
    }
    this.#goOn();
  };

  /** Tells the player what the server has refused or couldn't do. */
  #failed(netId: string, error: unknown, data?: NetMessage["data"]): void {
    const refused = error instanceof Refusal;
    if (!refused) logError(`The request ${netId} has failed`, error, { uid: this.player?.uid }, data);
    const { code, message } = refused ? error : new Refusal("服务器出错了，请稍后再试");
    this.send(encodeFailure(netId as MessageId, code, message));
  }
}
