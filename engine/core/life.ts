import type { Component } from "./component";
import { guarded } from "./log";
import type { Node } from "./node";

interface Task {
  run: () => void;
  interval: number;
  left: number;
  due: number;
  /** it will not run any more, though it should have */
  dropped?: (() => void) | undefined;
}

/**
 * Where a component stands between being made and being destroyed, and what it has scheduled. Nodes and the
 * director drive it; a component's own code uses the methods of `Component`.
 */
export class Life {
  /** Components at work now, in the order in which they woke. The director runs through them at every frame. */
  static readonly awake = new Set<Life>();

  /** The fields that the prefab set; see `Component.clonedFields`. */
  props: readonly string[] = [];
  /** True while a prefab or a copy sets the fields one by one: what depends on several of them waits for `onBuilt`. */
  building = false;
  ended = false;

  #component: Component;
  #enabled = true;
  #loaded = false;
  #started = false;
  #tasks: Task[] = [];

  constructor(component: Component) {
    this.#component = component;
  }

  get node(): Node {
    return this.#component.node;
  }

  get enabled(): boolean {
    return this.#enabled;
  }
  set enabled(value: boolean) {
    if (value === this.#enabled) return;
    this.#enabled = value;
    this.#component.node.spoil();
    if (value) this.wake();
    else this.rest();
  }

  /** All fields are set. */
  built(): void {
    this.building = false;
    this.#hook("onBuilt");
  }

  /** The node is active in the running scene, perhaps for the first time. */
  load(): void {
    if (this.#loaded || this.ended) return;
    this.#loaded = true;
    this.#hook("onLoad");
  }

  /** Begins to work, if nothing stands against it. */
  wake(): void {
    if (!this.#enabled || this.ended || Life.awake.has(this) || !this.#component.node.activeInHierarchy)
      return;
    this.load();
    Life.awake.add(this);
    this.#hook("onEnable");
  }

  /** Ends the work until the next `wake`. */
  rest(): void {
    if (Life.awake.delete(this)) this.#hook("onDisable");
  }

  /** Ends it for good. */
  end(): void {
    if (this.ended) return;
    this.rest();
    this.ended = true;
    this.unschedule();
    if (this.#loaded) this.#hook("onDestroy");
  }

  /**
   * The first frame of a component begins with its `start`, before any component's `update`. What is over by then never
   * starts.
   */
  begin(): void {
    if (this.#started || !this.#component.isValid) return;
    this.#started = true;
    this.#hook("start");
  }

  /** One frame of this component. One that woke during the frame waits for the next. */
  frame(seconds: number): void {
    if (!this.#started) return;
    for (const task of this.#tasks) this.#runTask(task, seconds);
    if (Life.awake.has(this)) guarded(this.#label("update"), () => this.#component.update(seconds));
  }

  /** A task that is scheduled again starts anew. */
  schedule(run: () => void, interval: number, times: number, delay: number, dropped?: () => void): void {
    if (this.ended) {
      dropped?.();
      return;
    }
    this.unschedule(run);
    this.#tasks = [...this.#tasks, { run, interval, left: times, due: delay, dropped }];
  }

  unschedule(run?: () => void): void {
    const dropped = this.#tasks.filter((task) => !run || task.run === run);
    for (const task of dropped) task.left = 0;
    this.#tasks = this.#tasks.filter((task) => task.left > 0);
    for (const task of dropped) task.dropped?.();
  }

  /** A long frame runs a task as often as its interval fits, so that countdowns keep time. */
  #runTask(task: Task, seconds: number): void {
    task.due -= seconds;
    while (task.left > 0 && task.due <= 1e-9) {
      task.left -= 1;
      if (task.left <= 0) this.#tasks = this.#tasks.filter((other) => other !== task);
      guarded(this.#label("a scheduled task"), task.run);
      if (task.interval <= 0) break;
      task.due += task.interval;
    }
  }

  #hook(name: "onBuilt" | "onLoad" | "start" | "onEnable" | "onDisable" | "onDestroy"): void {
    guarded(this.#label(name), () => this.#component[name]());
  }

  #label(what: string): () => string {
    return () => `${this.#component.constructor.name}.${what} on "${this.#component.node.path}" failed`;
  }
}
