import type { Clock, Timer } from "#engine/core/clock";
import type { RunningVote } from "#protocol/bodies/rooms";
import { encodeReply } from "#protocol/codec";
import { NetId } from "#protocol/const";
import { Refusal } from "../read";
import type { Room } from "./room";

/** How long the players have. Whoever has said nothing by then is taken to agree. */
const SECONDS = 120;
/** After a refusal the same seat can't ask again for so long. */
const PAUSE_MS = 60_000;
/** Until their first cards, friends just go. Whoever pressed that while the cards were coming wants no vote. */
const CROSSING_MS = 1000;
/** Bots think about it: the question has to be on the screens before anybody answers. */
const BOT_MS = 1500;

/** So long everybody reads that the room stays, before the game goes on below it. */
const READING_MS = 2000;

/** Where a vote stands, as the vote messages say it. */
const Result = { OPEN: 1, STAYS: 2, DISMISSED: 3 } as const;
type Result = (typeof Result)[keyof typeof Result];

/**
 * The players' vote about dismissing their room. Time stands still at the table until it's over. Its own time runs on also
 * when everybody has gone: whoever has asked for it wants to be free.
 */
export class Dismissal {
  /** what each chair has said, the one that asked first; empty when there is no vote */
  #votes = new Map<number, boolean>();
  #end = 0;
  #timers: Timer[] = [];
  /** until when seats that were refused have to wait */
  #pauses = new Map<number, number>();

  constructor(
    private readonly room: Room,
    private readonly clock: Clock,
  ) {}

  /** For a player who comes back while a vote goes on. */
  get info(): RunningVote | null {
    const [asker] = this.#votes.keys();
    if (!asker) return null;
    const info = [...this.#votes].map(([index, agrees]) => ({ index, typ: Number(agrees) }));
    return { vote_index: asker, info, time: this.#secondsLeft };
  }

  get #secondsLeft(): number {
    return Math.max(0, Math.ceil((this.#end - this.clock.elapsed()) / 1000));
  }

  /** The seat asks for the vote, and agrees. Of two who ask at once, the second agrees with the first. */
  ask(chair: number): void {
    if (this.#votes.size) {
      this.vote(chair, true);
      return;
    }
    const wait = (this.#pauses.get(chair) ?? 0) - this.clock.elapsed();
    if (wait > 0) throw new Refusal(`牌友刚刚不同意解散，请${Math.ceil(wait / 1000)}秒后再申请`);
    const { begun, player } = this.room.sitter(chair);
    if (player !== this.room.owner && begun !== null && this.clock.elapsed() - begun < CROSSING_MS)
      throw new Refusal("刚刚发牌，现在离开要牌友同意解散");
    // It may begin while everybody still reads how the last one has ended.
    this.stop();
    this.room.clock.standStill("vote");
    this.#votes.set(chair, true);
    this.#end = this.clock.elapsed() + SECONDS * 1000;
    this.#after(SECONDS * 1000, () => this.#tell(chair, Result.DISMISSED));
    this.room.send(encodeReply(NetId.S2C_APPLY_JIESAN, { index: chair, time: this.#secondsLeft }));
    this.#askBots();
  }

  /** Whoever has refused may still agree. */
  vote(chair: number, agrees: boolean): void {
    if (!this.#votes.size || this.#votes.get(chair) === agrees) return;
    this.#votes.set(chair, agrees);
    this.#tell(chair, this.#count());
    this.#askBots();
  }

  /** Nobody sits on the chair any more. That may decide the vote. */
  left(chair: number): void {
    this.#votes.delete(chair);
    if (!this.#votes.size) return;
    const result = this.#count();
    if (result === Result.OPEN) this.#askBots();
    else this.#tell(chair, result);
  }

  stop(): void {
    for (const timer of this.#timers) timer.stop();
    this.#timers = [];
    this.#votes.clear();
  }

  #count(): Result {
    const { length } = this.room.sitters;
    const unanimous = this.room.options.params.jiesan_type === 1;
    const needed = unanimous ? length : Math.floor(length / 2) + 1;
    const votes = [...this.#votes.values()];
    const agreed = votes.filter(Boolean).length;
    if (agreed >= needed) return Result.DISMISSED;
    return length - (votes.length - agreed) < needed ? Result.STAYS : Result.OPEN;
  }

  /** Whoever has gone agrees with the others: a vote that is told twice means that the time is up. */
  #tell(index: number, result: Result): void {
    const typ = Number(this.#votes.get(index) ?? true);
    this.room.send(encodeReply(NetId.S2C_APPLY_JIESAN_AGREE, { index, typ, result }));
    if (result === Result.OPEN) return;
    const [asker] = this.#votes.keys();
    this.#pauses.set(asker!, this.clock.elapsed() + PAUSE_MS);
    this.stop();
    if (result === Result.DISMISSED) this.room.dismiss();
    else this.#after(READING_MS, () => this.room.clock.goOn("vote"));
  }

  /** When all people have voted, the bots go with most of them, one after another. */
  #askBots(): void {
    const { sitters } = this.room;
    const people = sitters.filter(({ bot }) => !bot).map(({ chair }) => this.#votes.get(chair));
    const next = sitters.find(({ bot, chair }) => bot && !this.#votes.has(chair));
    if (!next || !this.#votes.size || people.includes(undefined)) return;
    this.#after(BOT_MS, () => this.vote(next.chair, people.filter(Boolean).length * 2 > people.length));
  }

  #after(ms: number, run: () => void): void {
    this.#timers.push(this.clock.after(ms, run));
  }
}
