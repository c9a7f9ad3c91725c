import { type Body, encodeReply } from "#protocol/codec";
import { type MessageId, NetId } from "#protocol/const";
import type { Answer, Question, Table } from "../game";
import { logError } from "../log";
import { numberIn, Refusal } from "../read";
import { RETURNING_MS } from "../rooms/intermission";
import type { Room } from "../rooms/room";
import type { Sitter } from "../rooms/sitter";
import { Questions } from "./questions";
import type { LiveTable } from "./table";

/** How long answers take, in milliseconds if not said otherwise. */
const TIMES = {
  /** seconds for a usual answer at a gold table, and what the clocks show where there is no limit */
  answerSeconds: 15,
  /** on top of a limit, for the way to the player and the animations there */
  grace: 3000,
  /** how long a bot thinks, and how much longer at most */
  thinking: 800,
  hesitating: 900,
  /** before the server answers for a player on auto-play */
  auto: 1000,
  /** for whoever thinks in the place of a bot */
  longestThought: 2000,
  /** before another press of the auto-play button shows */
  press: 300,
};
/** Seconds that a private room may give for an answer. */
const LIMITS = { least: 5, most: 300 };
/** Who was put on auto-play more often than this in a round stays there. */
const MOST_LAPSES = 2;

/** `status` of the auto-play message. */
const Auto = { OFF: 0, ON: 1, STAYS_ON: 2 } as const;

/**
 * Who answers a table's questions: the players, and the server for bots, for those on auto-play and for those who take
 * too long.
 */
export class Answers {
  /** Seconds after which the server answers for a player; null when the room has no limit. */
  readonly limit: number | null;
  /** Whoever takes too long is put on auto-play. */
  readonly #putsOnAuto: boolean;
  readonly #questions: Questions;
  /** Until then nobody is late only because they aren't back yet. */
  #returning = 0;
  /** who has just pressed the auto-play button, and what they have pressed since */
  #presses = new Map<Sitter, boolean | null>();

  constructor(
    private readonly room: Room,
    private readonly table: LiveTable,
  ) {
    const { tuo_guan, auto_time } = room.options.params;
    const { seconds } = room.options;
    this.#putsOnAuto = room.level !== null || tuo_guan === 1;
    const agreed = seconds ?? ((!room.level && auto_time) || TIMES.answerSeconds);
    const hasLimit = this.#putsOnAuto || seconds !== undefined;
    this.limit = hasLimit ? Math.min(LIMITS.most, Math.max(LIMITS.least, agreed)) : null;
    this.#questions = new Questions(
      room.clock,
      (chair, left) => this.#patience(chair, left),
      (chair) => this.#late(chair),
    );
  }

  /** What the clocks show. */
  get seconds(): number {
    return this.limit ?? TIMES.answerSeconds;
  }

  ask(
    chair: number,
    {
      moves = Object.keys(this.table.play.moves) as MessageId[],
      seconds = this.seconds,
      isForced = false,
    }: NonNullable<Parameters<Table["ask"]>[1]>,
  ): number {
    return this.#questions.ask(chair, { moves, seconds: this.table.fromNow(seconds), isForced });
  }
  asked(chair: number): Question | null {
    return this.#questions.get(chair);
  }
  stopAsking(): void {
    this.#questions.closeAll();
  }

  /** A seat answers: its player, or the server for bots and for who is away. */
  answer(chair: number, id: string, body: Body): void {
    if (!this.asked(chair)?.moves.includes(id)) throw new Refusal("还没轮到您");
    const { play, reminders } = this.table;
    const question = this.#questions.take(chair);
    const prompt = reminders.last(chair);
    try {
      play.moves[id]!(chair, body);
    } catch (error) {
      this.#questions.putBack(chair, question);
      throw error;
    }
    question.timer?.stop();
    // The move may have asked the same seat again.
    if (reminders.last(chair) === prompt) reminders.forget(chair);
  }

  /** The answer is one to an earlier question. */
  isTooLate(chair: number, body: Body): boolean {
    const field = this.room.game.prompts?.number;
    return !!field && field in body && numberIn(body[field]) !== this.asked(chair)?.number;
  }

  /** The player presses the auto-play button. Of several presses at once the last one counts. */
  press(seat: Sitter, on: boolean): void {
    if (this.#presses.has(seat)) {
      this.#presses.set(seat, on);
      return;
    }
    this.setAuto(seat, on);
    this.#presses.set(seat, null);
    this.room.server.clock.after(TIMES.press, () => {
      const last = this.#presses.get(seat)!;
      this.#presses.delete(seat);
      if (last !== null && this.room.isOpen) this.press(seat, last);
    });
  }

  /**
   * Somebody is back. After a break of all, who `isFirst` gives the others time for that, too, and whoever comes meanwhile
   * has all their time for an answer.
   */
  cameBack(seat: Sitter, isFirst: boolean): void {
    const now = this.room.clock.elapsed();
    if (isFirst) {
      this.#returning = now + RETURNING_MS;
      for (const { chair, offline } of this.table.seats()) if (offline) this.#questions.hurry(chair);
    }
    if (now < this.#returning && !seat.auto) this.#questions.beginAnew(seat.chair);
  }

  /** Switches auto-play. */
  setAuto(seat: Sitter, on: boolean): void {
    if (seat.auto === on || (on && !this.table.playing)) return;
    if (!on && this.table.playing && seat.lapses > MOST_LAPSES) {
      seat.player?.send(NetId.S2C_AUTO_OPERATE, { index: seat.chair, status: Auto.STAYS_ON });
      return;
    }
    seat.auto = on;
    seat.absent = false;
    const status = on ? Auto.ON : Auto.OFF;
    this.room.send(encodeReply(NetId.S2C_AUTO_OPERATE, { index: seat.chair, status }));
    this.#questions.hurry(seat.chair);
  }

  /** How many milliseconds the seat has, of whose time for this answer so many are left. */
  #patience(chair: number, left: number): number | null {
    const seat = this.room.sitter(chair);
    const { unseen } = this.table;
    if (seat.bot) return unseen + TIMES.thinking + this.table.random() * TIMES.hesitating;
    if (seat.auto) return unseen + TIMES.auto;
    const isLimited = this.limit !== null || this.asked(chair)!.isForced;
    const returning = seat.offline ? this.#returning - this.room.clock.elapsed() : left;
    return isLimited ? Math.max(left, returning) + TIMES.grace : null;
  }

  #late(chair: number): void {
    const seat = this.room.sitter(chair);
    const { isForced } = this.asked(chair)!;
    if (this.#putsOnAuto && !seat.bot && !seat.auto && (!isForced || this.#hasGone(seat))) {
      if (!isForced) seat.lapses++;
      this.setAuto(seat, true);
      seat.absent = true;
    }
    this.table.run(() => this.#choose(chair));
  }

  /** Nothing has come from them for as long as they had: a page that is seen says something every four seconds. */
  #hasGone({ player }: Sitter): boolean {
    return this.room.server.clock.elapsed() - player!.heard > this.limit! * 1000 + TIMES.grace;
  }

  /** The server answers. */
  #choose(chair: number): void {
    this.#try(chair, () => {
      const choice = this.table.play.choose(chair);
      if ("sight" in choice) this.#think(chair, choice.sight);
      else this.answer(chair, ...choice);
    });
  }

  /** Whatever becomes of the thought, the table goes on in time. */
  #think(chair: number, sight: object): void {
    const { room, table } = this;
    const answer = (found: Answer | null) => () =>
      table.run(() => this.#try(chair, () => this.answer(chair, ...(found ?? table.play.plain!(chair)))));
    const isWaiting = this.#questions.wait(chair, TIMES.longestThought, answer(null));
    room.server.think(room.game, sight, (found) => {
      // The player may be back, or others may have ended the question. While they vote, it rests.
      if (isWaiting()) this.#questions.wait(chair, 0, answer(found));
    });
  }

  /** A wrong move of the server's own is no reason to end the room. */
  #try(chair: number, run: () => void): void {
    const { play } = this.table;
    try {
      run();
    } catch (error) {
      if (!play.plain || !this.asked(chair)) throw error;
      logError(`The game in room ${this.room.id} has chosen a wrong move`, error);
      this.answer(chair, ...play.plain(chair));
    }
  }
}
