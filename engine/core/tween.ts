import { Component } from "./component";
import { type Ease, type EaseName, easings } from "./easing";
import { type Vec2, vec } from "./geometry";
import { guarded } from "./log";
import { Node } from "./node";

/** One step of a tween under way. Takes the seconds that passed, gives back those that it did not need. */
type Running = (seconds: number) => number;
/** A step that can be begun, any number of times; undefined when there is still time to go. */
type Step = () => Running;

/** The numeric fields of a thing: what a tween can move. */
export type Numbers<T> = { [K in keyof T as T[K] extends number ? K : never]?: number };

const NOT_DONE = -1;

const lasting =
  (duration: number, begin: () => (share: number) => void): Step =>
  () => {
    const apply = begin();
    let passed = 0;
    return (seconds) => {
      passed += seconds;
      // Frames add up with tiny errors: six of a tenth of a second may miss it by a hair.
      const done = passed >= duration - 1e-9;
      apply(done ? 1 : passed / duration);
      return done ? Math.max(0, passed - duration) : NOT_DONE;
    };
  };

const inRow =
  (steps: readonly Step[]): Step =>
  () => {
    let at = 0;
    let running: Running | undefined;
    return (seconds) => {
      let left = seconds;
      while (at < steps.length) {
        running ??= steps[at]!();
        left = running(left);
        if (left < 0) return NOT_DONE;
        running = undefined;
        at += 1;
      }
      return left;
    };
  };

const together =
  (steps: readonly Step[]): Step =>
  () => {
    let running = steps.map((step) => step());
    return (seconds) => {
      let left = seconds;
      running = running.filter((run) => {
        const rest = run(seconds);
        if (rest >= 0) left = Math.min(left, rest);
        return rest < 0;
      });
      return running.length > 0 ? NOT_DONE : left;
    };
  };

const again =
  (step: Step, times: number): Step =>
  () => {
    let round = 0;
    let running: Running | undefined;
    return (seconds) => {
      let left = seconds;
      while (round < times) {
        running ??= step();
        const rest = running(left);
        if (rest < 0) return NOT_DONE;
        running = undefined;
        round += 1;
        // A round that takes no time would never end: one a frame is enough.
        if (rest === left && times === Number.POSITIVE_INFINITY) return NOT_DONE;
        left = rest;
      }
      return left;
    };
  };

/**
 * A movement of a thing's numeric fields, told step by step:
 * `tween(node).to(0.2, { x: 100 }, "quadOut").call(() => ...).start()`.
 *
 * It ends with its target: a destroyed node is moved no further, a hidden one is. What has no end of its own, such as
 * a plain record, must be let go by `stop`. A tween that was not started does nothing, and can serve as a step of
 * others (`parallel`, `append`).
 */
export class Tween<T extends object> {
  /** Which fields of which things the steps set: who breaks a movement off can put them back. */
  readonly moves = new Map<object, ReadonlySet<string>>();

  #steps: Step[] = [];
  #running: Running | null = null;
  #ended: ((reached: boolean) => void)[] = [];

  constructor(readonly target: T) {}

  /** Moves the fields to the given values. */
  to(seconds: number, values: Numbers<T>, ease: EaseName | Ease = "linear"): this {
    return this.#move(seconds, values, ease, (_from, value) => value);
  }

  /** Moves the fields on by the given amounts. */
  by(seconds: number, amounts: Numbers<T>, ease: EaseName | Ease = "linear"): this {
    return this.#move(seconds, amounts, ease, (from, amount) => from + amount);
  }

  #move(
    seconds: number,
    values: Numbers<T>,
    ease: EaseName | Ease,
    goal: (from: number, value: number) => number,
  ): this {
    const shape = typeof ease === "string" ? easings[ease] : ease;
    const fields = this.target as Record<string, number>;
    this.#note(this.target, Object.keys(values));
    return this.#add(
      lasting(seconds, () => {
        const ways = Object.entries(values as Record<string, number>).map(([name, value]) => {
          const from = fields[name]!;
          return { name, from, to: goal(from, value) };
        });
        return (share) => {
          const part = shape(share);
          for (const { name, from, to } of ways) fields[name] = share < 1 ? from + (to - from) * part : to;
        };
      }),
    );
  }

  /** Sets fields at once. */
  set(values: Partial<T>): this {
    this.#note(this.target, Object.keys(values));
    return this.call(() => Object.assign(this.target, values));
  }

  /** Waits before the next step. */
  delay(seconds: number): this {
    return this.#add(lasting(seconds, () => () => {}));
  }

  /** Calls back when all steps so far have ended. */
  call(run: () => void): this {
    return this.#add(() => (seconds) => {
      // What follows is often the release of somebody who waits: a failure must not hold it up.
      guarded(`A call in a tween of ${nameOf(this.target)} failed`, run);
      return seconds;
    });
  }

  /** Along a Bezier curve from where the target is: one or two points that bend the way, and its end. */
  bezier(
    this: Tween<T & Vec2>,
    seconds: number,
    points: readonly Vec2[],
    ease: EaseName | Ease = "linear",
  ): this {
    const shape = typeof ease === "string" ? easings[ease] : ease;
    const { target } = this;
    this.#note(target, ["x", "y"]);
    return this.#add(
      lasting(seconds, () => {
        const way = [vec(target.x, target.y), ...points];
        return (share) => Object.assign(target, alongBezier(way, shape(share)));
      }),
    ) as this;
  }

  /** `times` jumps of the given height that end where they began. */
  jump(this: Tween<T & Vec2>, seconds: number, height: number, times = 1): this {
    const { target } = this;
    this.#note(target, ["y"]);
    return this.#add(
      lasting(seconds, () => {
        const ground = target.y;
        return (share) => {
          const part = (share * times) % 1;
          target.y = ground + height * 4 * part * (1 - part);
        };
      }),
    ) as this;
  }

  /** The steps of another tween, after those so far. */
  append(other: Tween<never> | Tween<object>): this {
    return this.#add(this.#stepOf(other));
  }

  /** All of the given tweens side by side; goes on when the last has ended. */
  parallel(...others: (Tween<never> | Tween<object>)[]): this {
    return this.#add(together(others.map((other) => this.#stepOf(other))));
  }

  /** Runs all steps so far `times` times in total. */
  repeat(times: number): this {
    this.#steps = [again(inRow(this.#steps), times)];
    return this;
  }

  forever(): this {
    return this.repeat(Number.POSITIVE_INFINITY);
  }

  #stepOf(other: Tween<never> | Tween<object>): Step {
    for (const [target, fields] of other.moves) this.#note(target, fields);
    return inRow((other as Tween<object>).#steps);
  }

  #note(target: object, fields: Iterable<string>): void {
    this.moves.set(target, new Set([...(this.moves.get(target) ?? []), ...fields]));
  }

  #add(step: Step): this {
    this.#steps.push(step);
    return this;
  }

  /** Begins, or begins anew. The first move is seen in the next frame; steps may still be added until it ends. */
  start(): this {
    this.#running = inRow(this.#steps)();
    running.add(this as unknown as Tween<object>);
    return this;
  }

  /** Stops where it is. */
  stop(): void {
    this.#end(false);
  }

  #end(reached: boolean): void {
    this.#running = null;
    running.delete(this as unknown as Tween<object>);
    for (const ended of this.#ended.splice(0)) ended(reached);
  }

  /**
   * Starts the tween and completes with its last step. Gives false when it will never get there, because it was stopped
   * or its target destroyed: whoever waits learns it at once.
   */
  finished(): Promise<boolean> {
    return new Promise((resolve) => {
      this.#ended.push(resolve);
      if (!this.#running) this.start();
    });
  }

  /** Stops every tween that was made for the target. */
  static stopAll(target: object): void {
    for (const tween of running) if (tween.target === target) tween.stop();
  }

  /** One frame of all tweens, or of those whose nodes `moves` lets through; the director calls it. */
  static frame(seconds: number, moves?: (node: Node | null) => boolean): void {
    for (const tween of [...running]) if (!moves || moves(nodeOf(tween.target))) tween.advance(seconds);
  }

  /** Moves on by some seconds now; the director does it at every frame. With 0, the first position is taken at once. */
  advance(seconds: number): void {
    const { target } = this;
    if ("isValid" in target && !target.isValid) {
      this.stop();
      return;
    }
    const run = this.#running;
    if (!run) return;
    const left = guarded(`A tween of ${nameOf(target)} failed`, () => run(seconds)) ?? 0;
    // A step may have stopped the tween or started it anew.
    if (left < 0 || this.#running !== run) return;
    this.#end(true);
  }
}

const running = new Set<Tween<object>>();

/** Where a thing that moves belongs: nowhere, if it's a plain record. */
const nodeOf = (target: object): Node | null =>
  target instanceof Node ? target : target instanceof Component ? target.node : null;

const nameOf = (target: object): string =>
  target instanceof Node ? `"${target.path}"` : target.constructor.name;

/** Begins the description of a movement; `start` sets it going. */
export const tween = <T extends object>(target: T): Tween<T> => new Tween(target);

function alongBezier(points: readonly Vec2[], share: number): Vec2 {
  if (points.length === 1) return points[0]!;
  const between = points.slice(1).map((to, i) => {
    const from = points[i]!;
    return vec(from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share);
  });
  return alongBezier(between, share);
}
