import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import {
  Component,
  instantiate,
  type Node,
  onTouch,
  type Prefab,
  rgb,
  Signal,
  type Timer,
  type Touch,
  Tween,
  tween,
  type Vec2,
  WHITE,
} from "#engine";
import { SHOWN } from "../rules/pace";
import { HandMahjongState, placeTile } from "../rules/placement";
import { HandState, type HeldTile } from "./hand-state";
import { dealtAfter } from "./table-tiles";

/** A raised tile stands so much higher. */
const RAISE = 26;
/** A finger is over the hand up to this height above its middle; what it pulls higher is played. */
const TOP = 92;
const TILE = { width: 79.5, height: 118 };
/** A finger that moves less has tapped. */
const SLIDE = 14;
const SECONDS = 0.14;
/** A drawn tile comes from so far above. */
const FALL = 90;
const TURNING = 0.16;
/**
 * How a hand is dealt, in seconds. Four tiles at a time turn up as they come; then the whole hand turns over, and up again
 * in its order. At last, the drawn tile falls to its place.
 */
const DEAL = { over: 1.1, sorted: 1.4, drawn: 1.7 };
const LOCKED = rgb(150, 150, 150);
const SLOTS = 14;

/** What the hand shows. */
export interface OwnTiles {
  /** as they lie, and how many slots the melds take */
  codes: readonly number[];
  melds: number;
  mayPlay: boolean;
  locked: readonly number[];
  /** tiles that count as any other */
  wild: readonly number[];
  /** marks over tiles: what they lead to wait for; 2 is the best of several */
  marks: ReadonlyMap<number, 1 | 2>;
}

/** Shows a tile's other side. */
const turned = (node: Node, showsBack: boolean) =>
  tween(node)
    .to(TURNING / 2, { scaleX: 0 })
    .call(() => {
      node.need("back").active = showsBack;
    })
    .to(TURNING / 2, { scaleX: 1 });

/**
 * The player's own tiles. A tap lifts one; another tap plays it, and so does pulling it up. `HandState` tells what that
 * does to the hand; what a play means is up to the table. Its node has the room that fingers can reach.
 */
export class OwnHand extends Component {
  /** Draws a tile. Its children "ting1", "ting2" and "wild" are the marks, and "back" covers all of it. */
  tile!: (code: number) => Prefab;

  /** What lies behind everything at the table: a tap on it lowers the lifted tile. */
  ground: Node | null = null;

  readonly played = new Signal<[code: number]>();
  /** Another tile is lifted, or none. */
  readonly chosen = new Signal();

  #state = new HandState();
  #nodes = new Map<HeldTile, Node>();
  #places = new Map<HeldTile, Vec2>();
  #touches: (Timer | null)[] = [];
  /** Under the finger. */
  #held: HeldTile | null = null;
  #pulled = false;
  #melds = 0;
  #isDealt = true;

  get raised(): number | null {
    return this.#state.raised?.code ?? null;
  }

  override onEnable(): void {
    const lift = (touch: Touch) => this.#lift(touch);
    this.#touches = [
      onTouch(this.node, {
        start: (touch) => this.#press(touch),
        move: (touch) => this.#move(touch),
        end: lift,
        cancel: lift,
        clickable: () => this.#isDealt && this.#state.tiles.length > 0,
      }),
      this.ground && onTouch(this.ground, { start: () => this.#lower() }),
    ];
  }

  override onDisable(): void {
    for (const touches of this.#touches) touches?.stop();
  }

  show({ codes, melds, mayPlay, locked, wild, marks }: OwnTiles): void {
    this.#endDeal();
    const state = this.#state;
    const isNew = state.tiles.length === 0;
    state.hold(codes);
    state.mayPlay = mayPlay;
    state.locked = locked;
    this.#melds = melds;
    if (this.#held && !state.tiles.includes(this.#held)) this.#letGo();
    for (const [tile, node] of this.#nodes) {
      if (state.tiles.includes(tile)) continue;
      node.destroy();
      this.#nodes.delete(tile);
      this.#places.delete(tile);
    }
    for (const tile of state.tiles) {
      const node = this.#nodes.get(tile) ?? this.#add(tile, !isNew);
      const mark = marks.get(tile.code) ?? 0;
      node.need("ting1").active = mark === 1;
      node.need("ting2").active = mark === 2;
      node.need("wild").active = wild.includes(tile.code);
      node.color = mayPlay && locked.includes(tile.code) ? LOCKED : WHITE;
    }
    this.#arrange();
  }

  /** Has the tiles here, but unseen, until they are dealt or shown. */
  hide(): void {
    this.#isDealt = false;
    for (const node of this.#nodes.values()) node.opacity = 0;
  }

  /** The hand has just been dealt, in this order. */
  deal(codes: readonly number[]): void {
    this.hide();
    const order: (number | null)[] = [...codes];
    for (const [i, tile] of this.#state.tiles.entries()) {
      const node = this.#nodes.get(tile)!;
      const { x, y } = this.#placeOf(tile);
      const slot = order.indexOf(tile.code);
      order[slot] = null;
      const comes = dealtAfter(slot);
      if (i === SLOTS - 1)
        tween(node)
          .set({ y: y + FALL })
          .delay(DEAL.drawn)
          .set({ opacity: 255 })
          .to(SECONDS, { y }, "quadOut")
          .start();
      else
        tween(node)
          .set({ x: this.#slotX(slot) })
          .delay(comes)
          .set({ opacity: 255 })
          .append(turned(node, false))
          .delay(DEAL.over - comes - TURNING)
          .append(turned(node, true))
          .delay(DEAL.sorted - DEAL.over - TURNING)
          .set({ x })
          .append(turned(node, false))
          .start();
      node.need("back").active = i < SLOTS - 1;
    }
    this.scheduleOnce(this.#endDeal, SHOWN.deal);
  }

  /** Whatever is still on its way lies in its place. */
  #endDeal = (): void => {
    if (this.#isDealt) return;
    this.#isDealt = true;
    this.unschedule(this.#endDeal);
    for (const [tile, node] of this.#nodes) {
      Tween.stopAll(node);
      node.position = this.#placeOf(tile);
      node.scaleX = 1;
      node.opacity = 255;
      node.need("back").active = false;
    }
  };

  /** A tile that comes into a hand falls to its place. */
  #add(tile: HeldTile, falls: boolean): Node {
    const node = this.node.addChild(instantiate(this.tile(tile.code)));
    this.#nodes.set(tile, node);
    const place = this.#placeOf(tile);
    node.position = { x: place.x, y: place.y + (falls ? FALL : 0) };
    if (!falls) this.#places.set(tile, place);
    return node;
  }

  #placeOf(tile: HeldTile): Vec2 {
    const x = this.#slotX(this.#state.tiles.indexOf(tile));
    return { x, y: tile === this.#state.raised ? RAISE : 0 };
  }

  /** `index` counts from the first tile after the melds. */
  #slotX(index: number): number {
    const row = { kind: "hand", seat: 0, view: "deep" } as const;
    return placeTile(row, 3 * this.#melds + index, HandMahjongState.Erect).x;
  }

  #arrange(): void {
    for (const [i, tile] of this.#state.tiles.entries()) {
      const node = this.#nodes.get(tile)!;
      node.zIndex = i;
      node.name = `tile${3 * this.#melds + i}`;
      if (tile === this.#held && this.#pulled) continue;
      const place = this.#placeOf(tile);
      const before = this.#places.get(tile);
      if (before?.x === place.x && before.y === place.y) continue;
      this.#places.set(tile, place);
      Tween.stopAll(node);
      tween(node).to(SECONDS, { x: place.x, y: place.y }, "quadOut").start();
    }
  }

  // --- the finger ---

  /** The nearest tile: between two of them, and at the ends of the row, there is no gap. */
  #under({ x }: Vec2): HeldTile | null {
    const way = (tile: HeldTile) => Math.abs(this.#placeOf(tile).x - x);
    const [nearest] = [...this.#state.tiles].sort((a, b) => way(a) - way(b));
    return nearest && way(nearest) < TILE.width ? nearest : null;
  }

  #press(touch: Touch): void {
    this.#held = this.#isDealt ? this.#under(this.node.fromWorld(touch.point)) : null;
    if (!this.#held) touch.pass();
  }

  #move(touch: Touch): void {
    const held = this.#held;
    if (!held || touch.travelled < SLIDE) return;
    const point = this.node.fromWorld(touch.point);
    if (this.#pulled || (point.y > TILE.height / 2 && this.#state.canPlay(held))) {
      this.#pulled = true;
      const node = this.#nodes.get(held)!;
      Tween.stopAll(node);
      node.position = point;
      node.zIndex = SLOTS;
      this.#places.delete(held);
      return;
    }
    const other = this.#under(point);
    if (!other || other === this.#state.raised) return;
    this.#held = other;
    this.#state.choose(other);
    this.#arrange();
  }

  #lift(touch: Touch): void {
    const [held, pulled, state] = [this.#held, this.#pulled, this.#state];
    if (!held) return;
    this.#letGo();
    const isOut = pulled && this.node.fromWorld(touch.point).y > TOP;
    const hasTapped = touch.lifted && !pulled && touch.travelled < SLIDE;
    const plays = touch.lifted && (isOut ? state.canPlay(held) : hasTapped && state.tap(held));
    if (plays) {
      state.leaving = held;
      this.played.emit(held.code);
    } else {
      GameSound.playEffect("res/sounds/audio_card_click", BundleInfo.MAHJONG);
      this.chosen.emit();
    }
    this.#arrange();
  }

  #letGo(): void {
    this.#held = null;
    this.#pulled = false;
  }

  #lower(): void {
    if (!this.#state.raised) return;
    this.#state.lower();
    this.#arrange();
    this.chosen.emit();
  }
}
