import type { MessagePort, Worker } from "node:worker_threads";
import type { Clock, Timer } from "#engine/core/clock";
import type { Random } from "#games/shared/random";
import type { Answer, RunningGame, ServerGame } from "../game";
import { logError } from "../log";

/** Has a game think of an answer. `done` gets null when it finds none. */
export type Think = (game: ServerGame, sight: object, done: (answer: Answer | null) => void) => void;

/** At once, from what another thread would get. */
export const thinkInPlace =
  (random: Random): Think =>
  (game, sight, done) =>
    done(game.think!(structuredClone(sight), random));

/** What the server would do on a chair. */
export function answerFor(chair: number, play: RunningGame, game: ServerGame, random: Random): Answer {
  const choice = play.choose(chair);
  return "sight" in choice ? game.think!(structuredClone(choice.sight), random) : choice;
}

interface Task {
  message: { mainType: number; subType: number; sight: object };
  done: (answer: Answer | null) => void;
}

interface BotThread {
  worker: Worker;
  hasStarted: boolean;
  /** what it has been given; it thinks about the first one */
  tasks: Task[];
  patience?: Timer;
}

/** To wake a thread takes the server longer than most moves. So thoughts are gathered for a moment nobody notices. */
const GATHERING_MS = 30;
/** Of what has gathered, a thread gets so many things at once. */
const BUNDLE = 50;
/** Whoever takes longer will never come to an end. */
const LONGEST_MS = 20_000;
/** When so many thoughts have to wait, another thread helps. */
const MANY = 10;
/** The next one would come too late. */
const TOO_MANY = 1000;

/**
 * Threads that think for the bots, of one thing after the other. One that dies or hangs is replaced, and only the thought
 * that it was at is given up.
 */
export class BotThreads {
  #threads = new Set<BotThread>();
  #waiting: Task[] = [];
  #gathering = false;

  constructor(
    private readonly clock: Clock,
    private readonly start: () => Worker,
    private readonly most: number,
  ) {
    this.#add();
  }

  readonly think: Think = ({ mainType, subTypes }, sight, done) => {
    if (this.#waiting.length >= TOO_MANY) {
      done(null);
      return;
    }
    this.#waiting.push({ message: { mainType, subType: subTypes[0]!, sight }, done });
    this.#gather();
  };

  #gather(): void {
    if (this.#gathering || !this.#waiting.length) return;
    this.#gathering = true;
    this.clock.after(GATHERING_MS, () => {
      this.#gathering = false;
      this.#share();
      this.#gather();
    });
  }

  #share(): void {
    const threads = [...this.#threads];
    const free = threads.filter(({ hasStarted, tasks }) => hasStarted && !tasks.length);
    const share = Math.min(BUNDLE, Math.ceil(this.#waiting.length / free.length));
    for (const thread of free) this.#give(thread, this.#waiting.splice(0, share));
    const wanted = threads.length ? MANY : 1;
    const isStarting = threads.some(({ hasStarted }) => !hasStarted);
    if (this.#waiting.length >= wanted && threads.length < this.most && !isStarting) this.#add();
  }

  #give(thread: BotThread, tasks: Task[]): void {
    if (!tasks.length) return;
    thread.tasks = tasks;
    this.#watch(thread);
    thread.worker.postMessage(tasks.map(({ message }) => message));
  }

  #watch(thread: BotThread): void {
    thread.patience?.stop();
    if (thread.tasks.length)
      thread.patience = this.clock.after(LONGEST_MS, () => void thread.worker.terminate());
  }

  #add(): void {
    const thread: BotThread = { worker: this.start(), hasStarted: false, tasks: [] };
    this.#threads.add(thread);
    const finish = (answer: Answer | null) => {
      const task = thread.tasks.shift();
      this.#watch(thread);
      task?.done(answer);
      if (!thread.tasks.length && this.#waiting.length >= MANY) this.#share();
    };
    thread.worker
      .on("message", (answer: Answer | null) => {
        thread.hasStarted = true;
        finish(answer);
      })
      .on("error", (error) => logError("A thread that thinks for bots has failed", error))
      .on("exit", () => {
        this.#threads.delete(thread);
        this.#waiting.unshift(...thread.tasks.splice(1));
        finish(null);
        this.#gather();
      })
      // The server may end without it.
      .unref();
  }
}

/** The other end of {@link BotThreads}, on a thread of its own. */
export function thinkFor(games: readonly ServerGame[], port: MessagePort): void {
  const answer = ({ mainType, subType, sight }: Task["message"]): Answer | null => {
    try {
      const game = games.find((one) => one.mainType === mainType && one.subTypes.includes(subType))!;
      return game.think!(sight, Math.random);
    } catch (error) {
      logError("A bot can't think", error);
      return null;
    }
  };
  port.on("message", (tasks: Task["message"][]) => {
    for (const task of tasks) port.postMessage(answer(task));
  });
  // It's ready.
  port.postMessage(null);
}
