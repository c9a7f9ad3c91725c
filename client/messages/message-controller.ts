import { Tools } from "#client/framework/tools";
import { director, reportError, type Timer } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import type { NetMessage } from "#protocol/codec";
import { type MessageId, NetId } from "#protocol/const";
import { Delivery } from "./delivery";
import { messageToString } from "./message-text";
import type { SMessageControllerDelegate } from "./s-message-controller-delegate";

/** One live message goes out in this time at most. */
const PACE_MS = 1;
/** What the handlers of messages that go out together may take before the screen has its turn. */
const BUDGET_MS = 4;
/** How long a message may hold the queue, in seconds in which the player sees the game. */
const TIME_OUT_SECONDS = 15;
/** Who comes back hears within this time what has happened meanwhile, if the server can be reached. */
const RETURN_MS = 3000;
/** From one recorded message to the next. */
const RECORD_MS = 1500;

/** What arrives beside the queue: it is handled at once, whatever is being shown. */
const DIRECT: ReadonlySet<string> = new Set([
  NetId.S2C_ROOM_CHAT,
  NetId.S2C_AUTO_OPERATE,
  NetId.S2C_GOLD_ROOM_CNF,
  NetId.S2C_ROOM_LOG,
  NetId.S2C_BROADCAST,
]);

/** Messages that many scenes have no use for. */
const MAY_GO_UNHEARD: ReadonlySet<string> = new Set([
  NetId.S2C_TASK_SYNC,
  NetId.S2C_PHONE_VERIFI,
  NetId.S2C_AGENT_OK,
  NetId.S2C_SIGN_IN_INFO,
  NetId.S2C_GIFT_PACK_DAILY_INFO,
]);

/**
 * Hands out messages one at a time: the next one waits until a handler has finished with the last. So the animations
 * set the pace, in live play and in the replay of a recorded game alike.
 */
export class MessageController {
  /** A paused replay stands still, but for `playNextRecord`. */
  pauseDispatchRecordMessage = false;

  /** The message that is being handled, and whether it comes from a recorded game. */
  #held: Delivery | null = null;
  #isRecord = false;
  /** When the last message that was handed out had come. */
  #since = 0;
  /** What has come until then happened while nobody looked. */
  #missed = Number.NEGATIVE_INFINITY;
  #timeOut: Timer | null = null;

  #waiting: { message: NetMessage; since: number }[] = [];
  /** What has gone past others that wait, or are being handled. */
  #ahead: { message: NetMessage; since: number }[] = [];
  #paused = false;
  #pump: Timer | null = null;
  /** When the next live message may go out. */
  #due = 0;

  /** How many messages the loaded record has; 0 when there is none. */
  recordLength = 0;
  #recorded: NetMessage[] = [];
  #waitingRecords: NetMessage[] = [];
  #replay: Timer | null = null;

  constructor(protected readonly delegate: SMessageControllerDelegate) {
    director.shown.add(() => {
      this.#missed = director.clock.elapsed() + RETURN_MS;
      this.#wake();
    });
  }

  /** Releases the message that is being handled, whichever it is: what it was to change is no more. */
  continue(): void {
    this.#held = null;
    this.#timeOut?.stop();
    this.#wake();
  }

  /** Keeps all messages back while a scene is loaded. The next scene clears it, and the last one's message is over. */
  get pauseDispatchMessage(): boolean {
    return this.#paused;
  }
  set pauseDispatchMessage(value: boolean) {
    console.log("暂停解析消息？", value, this.#held === null);
    this.#paused = value;
    if (!value) this.continue();
  }

  /** When the message came that is being handled, or for which a scene is loaded: what it says was true then. */
  get came(): number {
    return this.#held || this.#paused ? this.#since : director.clock.elapsed();
  }

  /** What has gone past the message that is being handled: it is newer than what that one says. */
  overtaking<Id extends MessageId>(id: Id): readonly BodyOf<Id>[] {
    const newer = this.#ahead.filter(({ message, since }) => message.netId === id && since >= this.came);
    return newer.map(({ message }) => message.data as BodyOf<Id>);
  }

  /** The server has said all that happened while nobody looked. */
  protected heardAll(): void {
    this.#missed = Math.min(this.#missed, director.clock.elapsed());
  }

  /** The player has just come back, and there may be news that they don't know of yet. */
  get expectsNews(): boolean {
    return director.clock.elapsed() <= this.#missed;
  }

  /** What is being shown happened while nobody looked, or there is more of that. */
  get isBehind(): boolean {
    if (director.inBackground || this.#paused) return false;
    const oldest = this.#held ? this.#since : (this.#waiting[0]?.since ?? Number.POSITIVE_INFINITY);
    return oldest <= this.#missed;
  }

  /** Forgets all that waits and begins anew. */
  reset(): void {
    this.clearRecord();
    this.#paused = false;
    this.forgetConnection();
    this.continue();
  }

  /**
   * Forgets what a lost connection still had to say. A recorded game needs none and goes on; what the next connection
   * says waits for the scene that is being loaded, too.
   */
  forgetConnection(): void {
    this.clearMessage();
    this.#pump?.stop();
    this.#pump = null;
    if (!this.#held || !this.#isRecord) this.continue();
  }

  clearMessage(): void {
    this.#waiting = [];
  }

  // --- live messages ---

  /** Takes a live message; false when it went past the queue. */
  protected accept(message: NetMessage): boolean {
    if (!DIRECT.has(message.netId)) {
      this.enqueue(message);
      return true;
    }
    console.warn("直接分发的消息NetId:", message.netId);
    if (this.isIdle) this.#ahead = [];
    else this.#ahead.push({ message, since: director.clock.elapsed() });
    if (!this.delegate.dispatch(message, new Delivery()))
      console.warn("2消息没有送达,请在需要的地方关注并处理这条消息！", message.netId);
    return false;
  }

  protected enqueue(message: NetMessage): void {
    const since = director.clock.elapsed();
    // What comes meanwhile is late, too, until nothing waits any more.
    if (this.isBehind) this.#missed = Math.max(this.#missed, since);
    const last = this.#waiting.at(-1)?.message.netId;
    // A page that is away for half a day gets thousands.
    if (last === NetId.S2C_HEARTBEAT && last === message.netId) this.#waiting.pop();
    this.#waiting.push({ message, since });
    this.#wake();
  }

  /** Something has come that is still to be shown. */
  get hasNews(): boolean {
    return this.#waiting.length > 0;
  }

  /** All live messages have been shown. */
  get isIdle(): boolean {
    return this.#free && !this.#waiting.length;
  }

  get #free(): boolean {
    return !this.#held && !this.#paused && !director.inBackground;
  }

  #wake(): void {
    if (this.#pump || !this.#free || !this.#waiting.length) return;
    this.#due = director.clock.elapsed() + PACE_MS;
    this.#pump = director.clock.after(PACE_MS, () => this.#handOutDue());
  }

  /** Timers may come late, in browsers usually after 4 ms: then all that has fallen due goes out together. */
  #handOutDue(): void {
    const { clock } = director;
    const now = clock.elapsed();
    while (this.#free && this.#waiting.length && this.#due <= now && clock.elapsed() - now < BUDGET_MS) {
      this.#due += PACE_MS;
      const { message, since } = this.#waiting.shift()!;
      if (!this.#handOut(message, since) && !MAY_GO_UNHEARD.has(message.netId))
        console.warn("1消息没有送达,请在需要的地方关注并处理这条消息！", message.netId);
    }
    this.#pump?.stop();
    const more = this.#free && this.#waiting.length;
    this.#pump = more ? clock.after(PACE_MS, () => this.#handOutDue()) : null;
  }

  // --- a recorded game ---

  /**
   * Replaces the recorded messages. Each is a message's fields with its id as `cmd`. Handlers may change what they get,
   * so it is a copy: the same records play again when the player starts over.
   */
  loadRecordMessage(records: readonly { cmd: string }[]): void {
    this.clearRecord();
    this.#recorded = records.map((record) => ({ netId: record.cmd, data: Tools.clone(record) }));
    this.recordLength = records.length;
  }

  /** Plays the next recorded messages, or all of them, one in each interval at most. */
  executeRecord(count = -1, interval = RECORD_MS): void {
    const released = this.#recorded.splice(0, count < 0 ? this.#recorded.length : count);
    if (!released.length) return;
    this.#waitingRecords.push(...released);
    this.#replay ??= director.clock.every(interval, () => this.#playRecord());
  }

  /** How many of the recorded messages are still to come. */
  getRecordMessageQueneLength(): number {
    return this.#recorded.length + this.#waitingRecords.length;
  }

  clearRecord(): void {
    this.recordLength = 0;
    this.#recorded = [];
    this.#waitingRecords = [];
    this.#stopReplay();
    this.pauseDispatchRecordMessage = false;
  }

  #stopReplay(): void {
    this.#replay?.stop();
    this.#replay = null;
  }

  #playRecord(): void {
    if (!this.#waitingRecords.length) {
      this.#stopReplay();
      return;
    }
    if (!director.inBackground && !this.#paused && !this.pauseDispatchRecordMessage) this.playNextRecord();
  }

  /** Plays the next released message now, unless the last one is still being shown. */
  playNextRecord(): void {
    if (this.#held || !this.#waitingRecords.length) return;
    const message = this.#waitingRecords.shift()!;
    if (message.netId !== NetId.S2C_HEARTBEAT) console.log(messageToString(message));
    // What comes beside the queue holds nothing up in a replay either.
    const delivered = DIRECT.has(message.netId)
      ? this.delegate.dispatch(message, new Delivery())
      : this.#handOut(message, director.clock.elapsed(), true);
    if (!delivered) console.warn("(Record)消息没有送达,请在需要的地方关注并处理这条消息！", message.netId);
  }

  // --- one message ---

  /** Gives a message to its handlers and lets it hold the queue; false when it has none. */
  #handOut(message: NetMessage, since: number, isRecord = false): boolean {
    const delivery = new Delivery(() => {
      if (this.#held === delivery) this.continue();
    });
    this.#held = delivery;
    this.#since = since;
    this.#isRecord = isRecord;
    const delivered = this.delegate.dispatch(message, delivery);
    delivery.end();
    if (this.#held === delivery) this.#limit(message);
    return delivered;
  }

  /**
   * Counts the seconds instead of measuring the time, so that a device asleep or a hidden page doesn't use it up, nor a
   * scene that takes long to load.
   */
  #limit(message: NetMessage): void {
    let seconds = 0;
    this.#timeOut = director.clock.every(1000, () => {
      if (director.inBackground || this.#paused || ++seconds < TIME_OUT_SECONDS) return;
      reportError("消息处理超时，请检查消息处理是否会结束。超时的消息是：", messageToString(message));
      this.continue();
    });
  }
}
