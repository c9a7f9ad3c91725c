import { type Clock, SystemClock, type Timer } from "./clock";
import { Rect, type Size, type Vec2, vec } from "./geometry";
import { Life } from "./life";
import { guarded } from "./log";
import { Node } from "./node";
import type { Scene } from "./scene";
import { Signal } from "./signal";
import { Tween } from "./tween";

/** A page that was hidden, or a device that stalled, goes on from where it was: no frame passes more than this. */
const LONGEST_FRAME = 0.25;

/** What is late passes in steps of so many seconds, and so many milliseconds lie between two of them. */
const HURRY = { seconds: 1, ms: 1 };

interface Sides {
  readonly left: number;
  readonly right: number;
}

/**
 * Runs the one scene of the program, frame by frame. The clock and the screen's size come from outside, so the same
 * game runs in a browser and, without a screen, in a test.
 */
export class Director {
  /** The source of all time. Replace it before anything is started. */
  clock: Clock = new SystemClock();
  /** The running scene. Change it by `runScene`. */
  scene: Scene | null = null;

  /** The screen or its visible part changed; `visible` is up to date. */
  readonly resized = new Signal();
  /** The page came to the front, or left it. */
  readonly shown = new Signal();
  readonly hidden = new Signal();
  /** A new scene runs: its components are loaded. */
  readonly launched = new Signal<[Scene]>();
  /** Everything has moved: what follows from it, such as the places in a layout, is put right before drawing. */
  readonly settling = new Signal();
  /** The end of a frame: time to draw. */
  readonly drawn = new Signal();

  /**
   * A scene's first picture is still in the making, and the player sees what was there before: movements wait for it. The
   * screen sets it.
   */
  isPreparing = false;

  /**
   * The scene still shows what has long happened. Asked at each frame: while it says yes, movements and waits pass as fast
   * as the device can, but for those of nodes that keep their time.
   */
  isBehind: () => boolean = () => false;

  #screen: Size = { width: 1334, height: 750 };
  #covered: Sides = { left: 0, right: 0 };
  #corner: Size = { width: 0, height: 0 };
  #next: { scene: Scene; launched?: (() => void) | undefined } | null = null;
  #frames: Timer | null = null;
  #hurry: Timer | null = null;
  #inBackground = false;

  /** Starts the frames. */
  run(): void {
    this.stop();
    this.#frames = this.clock.eachFrame((ms) => {
      this.frame(ms / 1000);
      this.#catchUp();
    });
  }

  /** Ends the frames; `run` goes on. */
  stop(): void {
    this.#frames?.stop();
    this.#hurry?.stop();
    this.#frames = this.#hurry = null;
  }

  /** Replaces the running scene at the beginning of the next frame. The old one is destroyed, persistent nodes move over. */
  runScene(scene: Scene, launched?: () => void): void {
    this.#next = { scene, launched };
  }

  /** Keeps a node, with all below it, across changes of scene. It must lie directly in the scene. */
  persist(node: Node): void {
    if (node.parent !== this.scene)
      throw new Error(`"${node.path}" can't stay: it is not a child of the scene`);
    node.persistent = true;
  }

  /**
   * One frame: scene change, starts, tweens, updates, the end of what was destroyed, settling, drawing. The frame in which
   * a scene begins has enough to do: its picture comes with the next one.
   */
  frame(seconds: number): void {
    const begins = this.#next !== null;
    if (begins) this.#changeScene();
    this.#move(this.isPreparing ? 0 : Math.min(seconds, LONGEST_FRAME));
    if (!begins) this.drawn.emit();
  }

  /** What is late passes between the frames, unseen. Each step is a task of its own: promises and messages go on. */
  #catchUp(): void {
    if (this.#hurry || !this.#isLate) return;
    this.#hurry = this.clock.after(HURRY.ms, () => {
      this.#hurry = null;
      // A frame may have shown the last of it meanwhile.
      if (!this.#isLate) return;
      this.#move(HURRY.seconds, isHurried);
      this.#catchUp();
    });
  }

  get #isLate(): boolean {
    return !this.#next && !this.isPreparing && this.isBehind();
  }

  /** Moves on everything, or what `moves` lets through. */
  #move(seconds: number, moves?: (node: Node | null) => boolean): void {
    for (const life of Life.awake) life.begin();
    Tween.frame(seconds, moves);
    for (const life of Life.awake) if (!moves || moves(life.node)) life.frame(seconds);
    Node.destroyDoomed();
    this.settling.emit();
  }

  #changeScene(): void {
    const { scene, launched } = this.#next!;
    this.#next = null;
    const old = this.scene;
    const kept = old?.children.filter((node) => node.persistent && node.isValid) ?? [];
    for (const node of kept) node.removeFromParent();
    old?.setRunning(false);
    old?.destroy();
    Node.destroyDoomed();
    this.scene = scene;
    for (const node of kept) scene.addChild(node);
    this.resized.emit();
    scene.setRunning(true);
    this.launched.emit(scene);
    if (launched) guarded("The start of a scene failed", launched);
  }

  // --- the screen ---

  /** The size of the screen in its own units (CSS pixels in a browser). */
  get screen(): Size {
    return this.#screen;
  }
  set screen(size: Size) {
    this.#screen = { width: Math.max(1, size.width), height: Math.max(1, size.height) };
    this.resized.emit();
  }

  /** How far a phone's camera and round corners reach into the screen from its sides, in the screen's units. */
  get covered(): Sides {
    return this.#covered;
  }
  set covered(sides: Sides) {
    if (sides.left === this.#covered.left && sides.right === this.#covered.right) return;
    this.#covered = sides;
    this.resized.emit();
  }

  /** What lies over the game in the upper right corner, such as a host's own menu, in the screen's units. */
  get corner(): Size {
    return this.#corner;
  }
  set corner({ width, height }: Size) {
    if (width === this.#corner.width && height === this.#corner.height) return;
    this.#corner = { width, height };
    this.resized.emit();
  }

  /** Screen units for one design unit: the whole design area is always visible. */
  get scale(): number {
    const { width, height } = this.design;
    return Math.min(this.#screen.width / width, this.#screen.height / height);
  }

  /** The size that the running scene was drawn for. */
  get design(): Size {
    return this.scene?.design ?? { width: 1334, height: 750 };
  }

  /** What the player sees, in world coordinates: the design area and what the screen's shape adds around it. */
  get visible(): Rect {
    const { design, scale } = this;
    const [width, height] = [this.#screen.width / scale, this.#screen.height / scale];
    return new Rect((design.width - width) / 2, (design.height - height) / 2, width, height);
  }

  /** The part of `visible` that nothing covers: where buttons and texts belong. */
  get clear(): Rect {
    const { visible, scale } = this;
    const [left, right] = [this.#covered.left / scale, this.#covered.right / scale];
    return new Rect(visible.x + left, visible.y, visible.width - left - right, visible.height);
  }

  /** The world point under a point of the screen, which is measured from its upper left corner. */
  fromScreen({ x, y }: Vec2): Vec2 {
    const { visible, scale } = this;
    return vec(visible.x + x / scale, visible.top - y / scale);
  }

  /** The point of the screen over a world point. */
  toScreen({ x, y }: Vec2): Vec2 {
    const { visible, scale } = this;
    return vec((x - visible.x) * scale, (visible.top - y) * scale);
  }

  /** How far `corner` reaches into the world from the right, for what stands less than `depth` below the upper edge. */
  cornerWidth(depth = 0): number {
    return depth < this.#corner.height / this.scale ? this.#corner.width / this.scale : 0;
  }

  // --- foreground and background ---

  /** Whether the page is hidden. The screen sets it. */
  get inBackground(): boolean {
    return this.#inBackground;
  }
  set inBackground(value: boolean) {
    if (value === this.#inBackground) return;
    this.#inBackground = value;
    (value ? this.hidden : this.shown).emit();
  }
}

/** Whether a node makes up for lost time, with the rest of the scene. */
const isHurried = (node: Node | null): boolean => !node || (!node.keepsTime && isHurried(node.parent));

/** The one director of the program. */
export const director = new Director();
