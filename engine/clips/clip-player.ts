import { guarded } from "../core/log";
import type { Node } from "../core/node";
import { type Tween, tween } from "../core/tween";
import { Widget } from "../widgets/widget";
import { generalClips } from "./general";

/** A short scripted movement of a node and what lies below it: tweens, not yet started, that run side by side. */
// biome-ignore lint/suspicious/noExplicitAny: a clip may move anything
export type Clip = (node: Node) => Tween<any> | readonly Tween<any>[];

/** Clips by name: what a bundle may keep for a node, as the default export of a file. */
export type Clips = Readonly<Record<string, Clip>>;

/** A field that the running clip sets: as it was before, and as the clip left it. */
interface Trace {
  target: Record<string, unknown>;
  field: string;
  before: unknown;
  after?: unknown;
}

/**
 * Plays short clips by name on its node. A name that stands for nothing is over at once: whoever waits for the end of
 * a clip goes on, whether there is something to see or not.
 */
export class ClipPlayer extends Widget {
  /** The node's own clips. Those of `generalClips` can be played by every player. */
  clips: Clips = {};
  /** Goes round from the beginning. */
  autoPlay = "";

  #name: string | null = null;
  #running: Tween<Node> | null = null;
  #traces: Trace[] = [];

  /** The clip that runs now. */
  get playing(): string | null {
    return this.#name;
  }

  override start(): void {
    if (this.autoPlay && !this.#name) this.play(this.autoPlay, true);
  }

  override onDestroy(): void {
    this.stop();
  }

  /**
   * Plays a clip in place of the one before it, which is broken off. `onComplete` is called at its end; not of a clip
   * that goes round, and not when it is broken off.
   */
  play(name: string, loop = false, onComplete?: () => void): void {
    this.stop();
    const clip = this.clips[name] ?? (generalClips as Clips)[name];
    if (!clip) {
      if (onComplete) guarded(`The end of the clip "${name}" on "${this.node.path}" failed`, onComplete);
      return;
    }
    this.#name = name;
    this.#round(clip, loop, () => {
      this.#name = null;
      onComplete?.();
    });
  }

  /** Plays a clip and completes at its end; with false as soon as it is broken off. */
  played(name: string): Promise<boolean> {
    return new Promise((resolve) => {
      this.play(name, false, () => resolve(true));
      if (this.#name) this.#running!.finished().then(() => resolve(false));
    });
  }

  /** Breaks the clip off. What it has moved goes back to where it was. */
  stop(): void {
    this.#running?.stop();
    this.#running = null;
    this.#name = null;
    this.#putBack();
  }

  #round(clip: Clip, loop: boolean, ended: () => void): void {
    let begun = false;
    const movement = tween(this.node).parallel(...[clip(this.node)].flat());
    this.#traces = [...movement.moves].flatMap(([target, fields]) =>
      [...fields].flatMap((field) => tracesOf(target as Trace["target"], field)),
    );
    movement.call(() => {
      for (const trace of this.#traces) trace.after = trace.target[trace.field];
      if (!loop) ended();
      else if (begun) {
        this.#putBack();
        this.#round(clip, loop, ended);
      }
    });
    this.#running = movement;
    // Nothing may be seen of the node as it was before the clip's first moment.
    movement.start().advance(0);
    begun = true;
  }

  /** What the last clip moved, and nobody else has moved since, returns. */
  #putBack(): void {
    for (const { target, field, before, ...end } of this.#traces)
      if (!("after" in end) || end.after === target[field]) target[field] = before;
    this.#traces = [];
  }
}

/** `scale` stands for two fields, which may differ. */
const tracesOf = (target: Trace["target"], field: string): Trace[] =>
  (field === "scale" ? ["scaleX", "scaleY"] : [field]).map((name) => ({
    target,
    field: name,
    before: target[name],
  }));
