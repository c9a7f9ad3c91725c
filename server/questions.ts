import type { Clock, Timer } from "#engine/core/clock";

interface Question {
  seconds: number;
  timer: Timer | null;
}

/** Whose answers a table waits for. */
export class Questions {
  #open = new Map<number, Question>();

  /** `patience` tells how many milliseconds a seat has (null: as long as it wants), `late` answers in its place. */
  constructor(
    private readonly clock: Clock,
    private readonly patience: (chair: number, seconds: number) => number | null,
    private readonly late: (chair: number) => void,
  ) {}

  has(chair: number): boolean {
    return this.#open.has(chair);
  }

  ask(chair: number, seconds: number): void {
    this.close(chair);
    const ms = this.patience(chair, seconds);
    const timer = ms === null ? null : this.clock.after(ms, () => this.late(chair));
    this.#open.set(chair, { seconds, timer });
  }

  /** The seat's patience has changed: its time begins anew. */
  askAgain(chair: number): void {
    const question = this.#open.get(chair);
    if (question) this.ask(chair, question.seconds);
  }

  close(chair: number): void {
    this.#open.get(chair)?.timer?.stop();
    this.#open.delete(chair);
  }

  closeAll(): void {
    for (const chair of [...this.#open.keys()]) this.close(chair);
  }

  /**
   * Closes the question while `answer` runs, which may ask the same seat again. When it fails, the question is open
   * as before, its time running on.
   */
  answer(chair: number, answer: () => void): void {
    const question = this.#open.get(chair);
    this.#open.delete(chair);
    try {
      answer();
    } catch (error) {
      if (question && !this.#open.has(chair)) this.#open.set(chair, question);
      throw error;
    }
    question?.timer?.stop();
  }
}
