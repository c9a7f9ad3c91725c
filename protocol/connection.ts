import type { Frame } from "./codec";

/**
 * One end of a connection that carries binary messages, whole and in order. Whoever gets an end sets both listeners
 * before anything can arrive.
 */
export interface Connection {
  onMessage: (message: Frame) => void;
  /** The connection has ended, whichever side closed it. Called once; nothing arrives after it. */
  onClose: () => void;
  /** The other side reads more slowly than this one sends. Once it has caught up, `onDrain` is called. */
  readonly isFull?: boolean;
  onDrain?: () => void;
  /** Is told whether somebody is logged in on it: where there are too many connections, the others give way. */
  hasPlayer?(isIn: boolean): void;
  /** What is sent after the end is lost. */
  send(message: Uint8Array<ArrayBuffer>): void;
  /** Ends the connection; `onClose` of this side is called before it returns. */
  close(): void;
}

/** Runs something soon, never before the caller has returned, and in the order of the calls. */
type Later = (run: () => void) => void;

class End implements Connection {
  onMessage: Connection["onMessage"] = () => {};
  onClose = (): void => {};
  other!: End;
  #open = true;

  constructor(private readonly later: Later) {}

  send(message: Uint8Array<ArrayBuffer>): void {
    if (!this.#open) return;
    this.later(() => {
      if (this.other.#open) this.other.onMessage(message);
    });
  }

  close(): void {
    this.#end();
    this.later(() => this.other.#end());
  }

  #end(): void {
    if (!this.#open) return;
    this.#open = false;
    this.onClose();
  }
}

/**
 * Both ends of a connection inside one process. `later` is how its messages travel: `(run) => clock.after(0, run)` puts
 * client and server on one clock.
 */
export function connectionPair(later: Later): [Connection, Connection] {
  const [one, two] = [new End(later), new End(later)];
  one.other = two;
  two.other = one;
  return [one, two];
}
