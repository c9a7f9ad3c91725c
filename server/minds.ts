import type { MessagePort, Worker } from "node:worker_threads";
import type { Clock, Timer } from "#engine/core/clock";
import type { Random } from "#games/shared/random";
import type { Answer, RunningGame, ServerGame } from "./game";
import { logError } from "./log";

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

interface Mind {
  worker: Worker;
  /** It has started, and has nothing to do. */
  isFree: boolean;
  task?: Task | undefined;
  patience?: Timer;
}

/** Whoever takes longer will never come to an end. */
const LONGEST_MS = 20_000;
/** When so many thoughts wait, another thread helps. */
const MANY = 10;
/** The next one would come too late. */
const TOO_MANY = 1000;

/**
 * Threads that think for the bots, each of one thing at a time. One that dies or hangs is replaced, and its thought is
 * given up.
 */
export class Minds {
  #minds = new Set<Mind>();
  #waiting: Task[] = [];

  constructor(
    private readonly clock: Clock,
    private readonly start: () => Worker,
    private readonly most: number,
  ) {
    this.#add();
  }

  readonly think: Think = ({ mainType, subTypes }, sight, done) => {
    if (this.#waiting.length === TOO_MANY) {
      done(null);
      return;
    }
    this.#waiting.push({ message: { mainType, subType: subTypes[0]!, sight }, done });
    this.#goOn();
  };

  #goOn(): void {
    const minds = [...this.#minds];
    for (const mind of minds) if (mind.isFree) this.#give(mind);
    const isStarting = minds.some(({ isFree, task }) => !isFree && !task);
    const wanted = minds.length ? MANY : 1;
    if (this.#waiting.length >= wanted && minds.length < this.most && !isStarting) this.#add();
  }

  #give(mind: Mind): void {
    const task = this.#waiting.shift();
    if (!task) return;
    mind.task = task;
    mind.isFree = false;
    mind.patience = this.clock.after(LONGEST_MS, () => void mind.worker.terminate());
    mind.worker.postMessage(task.message);
  }

  #add(): void {
    const mind: Mind = { worker: this.start(), isFree: false };
    this.#minds.add(mind);
    const finish = (answer: Answer | null) => {
      const { task } = mind;
      mind.patience?.stop();
      mind.task = undefined;
      task?.done(answer);
      this.#goOn();
    };
    mind.worker
      .on("message", (answer: Answer | null) => {
        mind.isFree = true;
        finish(answer);
      })
      .on("error", (error) => logError("A thread that thinks for bots has failed", error))
      .on("exit", () => {
        this.#minds.delete(mind);
        finish(null);
      })
      // The server may end without it.
      .unref();
  }
}

/** The other end of {@link Minds}, on a thread of its own. */
export function thinkFor(games: readonly ServerGame[], port: MessagePort): void {
  port.on("message", ({ mainType, subType, sight }: Task["message"]) => {
    let answer: Answer | null = null;
    try {
      const game = games.find((one) => one.mainType === mainType && one.subTypes.includes(subType))!;
      answer = game.think!(sight, Math.random);
    } catch (error) {
      logError("A bot can't think", error);
    }
    port.postMessage(answer);
  });
  // It's ready.
  port.postMessage(null);
}
