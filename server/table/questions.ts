import type { Timer } from "#engine/core/clock";
import type { Question } from "../game";
import type { RoomClock } from "../rooms/room-clock";

interface Open {
  number: number;
  moves: readonly string[];
  isForced: boolean;
  seconds: number;
  /** when its time is up */
  due: number;
  timer: Timer | null;
}

/** Whose answers a table waits for. */
export class Questions {
  #open = new Map<number, Open>();
  #count = 0;

  /**
   * `patience` tells how many milliseconds a seat has (null: as long as it wants) of whose time so many are left; `late`
   * answers in its place.
   */
  constructor(
    private readonly clock: RoomClock,
    private readonly patience: (chair: number, left: number) => number | null,
    private readonly late: (chair: number) => void,
  ) {}

  get(chair: number): Question | null {
    const question = this.#open.get(chair);
    if (!question) return null;
    const { number, moves, isForced, due } = question;
    return {
      number,
      moves,
      isForced,
      secondsLeft: Math.max(0, Math.ceil((due - this.clock.elapsed()) / 1000)),
    };
  }

  ask(chair: number, question: Pick<Question, "moves" | "isForced"> & { seconds: number }): number {
    this.close(chair);
    const number = ++this.#count;
    this.#open.set(chair, { ...question, number, due: 0, timer: null });
    this.beginAnew(chair);
    return number;
  }

  /** The seat has all its time from now on. */
  beginAnew(chair: number): void {
    const question = this.#open.get(chair);
    if (!question) return;
    question.due = this.clock.elapsed() + question.seconds * 1000;
    this.hurry(chair);
  }

  /** To be called when the seat's patience has changed. The time that has passed stays so. */
  hurry(chair: number): void {
    const question = this.#open.get(chair);
    if (!question) return;
    question.timer?.stop();
    const ms = this.patience(chair, question.due - this.clock.elapsed());
    question.timer = ms === null ? null : this.clock.after(Math.max(0, ms), () => this.late(chair));
  }

  /**
   * For a seat whose time is up while somebody still thinks in its place: `run` comes then, if nothing has happened to the
   * question before. Gives back whether that is still so.
   */
  wait(chair: number, ms: number, run: () => void): () => boolean {
    const question = this.#open.get(chair);
    const timer = this.clock.after(ms, run);
    question?.timer?.stop();
    if (question) question.timer = timer;
    return () => question?.timer === timer && this.#open.get(chair) === question;
  }

  close(chair: number): void {
    this.#open.get(chair)?.timer?.stop();
    this.#open.delete(chair);
  }

  closeAll(): void {
    for (const chair of [...this.#open.keys()]) this.close(chair);
  }

  /** Takes the question away while its answer is played. Its time runs on. */
  take(chair: number): Open {
    const question = this.#open.get(chair)!;
    this.#open.delete(chair);
    return question;
  }

  /** The answer was refused: the question is open as before. */
  putBack(chair: number, question: Open): void {
    if (!this.#open.has(chair)) this.#open.set(chair, question);
  }
}
