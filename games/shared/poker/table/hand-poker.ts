import {
  Component,
  type EaseName,
  type Node,
  type Picture,
  rgb,
  Sprite,
  type Tween,
  tween,
  type Vec2,
  WHITE,
} from "#engine";

/** The light on a card that a finger slides over, on one that is chosen where it lies, and on one that can't be played now. */
const FOCUSED = 0xbed6e0;
const CHOSEN = 0xffe08a;
const DISABLED = rgb(190, 190, 190);
/** On cards that belong together. */
const MOODS = { gold: 0xffecb8, red: 0xffddd0, jade: 0xd5f3e3, night: WHITE };

interface Light {
  focused?: boolean;
  canOut: boolean;
  /** It is chosen, and stays where it lies. */
  shines?: boolean;
  /** It is chosen, and rises only a little. */
  isEdged?: boolean;
  mood?: keyof typeof MOODS | undefined;
}

/** How a card looks on its way, in the space of its row. */
export interface Pose {
  x: number;
  y: number;
  scale: number;
  opacity: number;
}

/** A part of a card's way. */
export interface Leg {
  seconds: number;
  to: Partial<Pose>;
  ease?: EaseName;
}

/** Seconds in which a card goes out where it lies, and in which it comes in elsewhere. */
const CHANGE = 0.12;

/** Seconds in which a card comes to lie askew. */
const LEAN = 0.08;

/** A dealt card falls from so far above its place. */
const FALL = { height: 150, seconds: 0.1 };

/** One card of a row: its face, its light, and the way to its place. */
export class HandPoker extends Component {
  /** The picture of a card by its code. */
  face!: (code: number) => Picture | null;

  /** The same where another card covers all but its upper edge. */
  edge: ((code: number) => Picture | null) | null = null;

  /** A golden edge, for chosen cards that can't stand out by their height. */
  ring: Node | null = null;

  #data = 0;
  #isCovered = false;
  #place: Vec2 | null = null;
  #moving: Tween<Node> | null = null;
  #leaning: Tween<Node> | null = null;
  /** It goes out, and how high it is drawn where it comes in. */
  #next: { zIndex: number } | null = null;

  /** Where it is, or will be when it has arrived. */
  get place(): Vec2 {
    return this.#place ?? this.node.position;
  }

  /** The card's code. */
  get data(): number {
    return this.#data;
  }
  set data(code: number) {
    this.#data = code;
    this.#draw();
  }

  /** In a column, all cards but the first are. */
  set isCovered(isCovered: boolean) {
    if (isCovered === this.#isCovered) return;
    this.#isCovered = isCovered;
    this.#draw();
  }

  #draw(): void {
    const face = this.#isCovered && this.edge ? this.edge : this.face;
    this.node.need("", Sprite).picture = face(this.#data);
  }

  light({ focused, canOut, shines, isEdged = false, mood = "night" }: Light): void {
    if (this.ring) this.ring.active = isEdged;
    this.node.color = !canOut ? DISABLED : focused ? FOCUSED : shines ? CHOSEN : MOODS[mood];
  }

  /** It is on its way to another place, and can still be seen at the old one. */
  get isGoing(): boolean {
    return this.#next !== null;
  }

  /** How high it is drawn. A card that goes out stays between those that were beside it. */
  set depth(zIndex: number) {
    (this.#next ?? this.node).zIndex = zIndex;
  }

  /** Goes to a place; without a time, it is there at once. A card that is on its way there goes on. */
  moveTo(place: Vec2, seconds = 0, ease: EaseName = "quadOut"): void {
    if (place.x === this.#place?.x && place.y === this.#place.y) return;
    if (this.#next && seconds) {
      this.#place = place;
      return;
    }
    this.stop();
    this.#place = place;
    if (seconds === 0) this.node.position = place;
    else this.#moving = tween(this.node).to(seconds, { x: place.x, y: place.y }, ease).start();
  }

  /** Comes from elsewhere to the place that it has; the last of the legs ends there. */
  travel(from: Partial<Pose>, legs: readonly Leg[]): void {
    const { node } = this;
    const place = this.#place;
    this.stop();
    this.#place = place;
    Object.assign(node, from);
    const way = tween(node);
    for (const { seconds, to, ease = "quadOut" } of legs) way.to(seconds, to, ease);
    this.#moving = way.start();
  }

  /** Goes out where it lies, and comes in at another place: it would sweep across all cards between them. */
  changeTo(place: Vec2): void {
    const { node } = this;
    const isGoing = this.#next !== null;
    this.#place = place;
    if (isGoing) return;
    this.#moving?.stop();
    // One that hasn't been dealt yet comes in there.
    if (!node.active) Object.assign(node, { active: true, opacity: 0 });
    this.#next = { zIndex: node.zIndex };
    this.#moving = tween(node)
      .to(CHANGE, { opacity: 0 })
      .call(() => {
        const { x, y } = this.#place!;
        Object.assign(node, this.#next, { x, y, scale: 1 });
        this.#next = null;
      })
      .to(CHANGE, { opacity: 255 })
      .start();
  }

  /** Lies at an angle, some seconds from now. */
  lean(angle: number, delay: number): void {
    this.#leaning?.stop();
    this.#leaning = tween(this.node).delay(delay).to(LEAN, { angle }, "quadOut").start();
  }

  /** Goes out where it lies. */
  fadeOut(seconds: number, gone: () => void): void {
    this.#moving?.stop();
    this.#moving = tween(this.node).to(seconds, { opacity: 0 }).call(gone).start();
  }

  /** Comes from the dealer, some seconds from now. Until then it isn't there, so that a deal is no work for one frame. */
  fallTo(place: Vec2, delay: number): void {
    const { node } = this;
    this.moveTo({ x: place.x, y: place.y + FALL.height });
    this.#place = place;
    node.active = false;
    this.#moving = tween(node)
      .delay(delay)
      .set({ active: true, opacity: 0 })
      .to(FALL.seconds, { y: place.y, opacity: 255 }, "quadOut")
      .start();
  }

  /** Stays where it is. */
  stop(): void {
    this.#moving?.stop();
    this.#moving = null;
    this.#leaning?.stop();
    this.#leaning = null;
    this.#next = null;
    this.node.angle = 0;
    this.#place = null;
    this.node.active = true;
    this.node.opacity = 255;
    this.node.scale = 1;
  }
}
