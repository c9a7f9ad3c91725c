import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { GameTable } from "#client/table/game-table";
import {
  Component,
  Node,
  onTouch,
  type Prefab,
  Signal,
  type Timer,
  type Touch,
  type Tween,
  tween,
  type Vec2,
} from "#engine";
import { dealing } from "../pace";
import type { CardOrder, Grouping } from "./hand-groups";
import type { MarkLook } from "./hand-marks";
import { HandState } from "./hand-state";
import { HandView } from "./hand-view";

/** Seconds in which a card rises, in which others close the gap that played ones leave, and in which pulled ones return. */
const TIMES = { rise: 0.07, close: 0.32, back: 0.16 };

/** A finger that moves less has tapped, perhaps on the edge between two cards. */
const SLIDE = 16;

const bySuit: CardOrder = (codes) => [...codes].sort((a, b) => b - a);

/**
 * A hand of poker cards. Its node has the room for a row; the row begins, ends or has its middle there, by `anchorX`. The player chooses by tapping and sliding, and can play by pulling
 * cards over a line. `HandState` tells what all that does to the cards; what a play means is up to the table.
 */
export class PokerHandCardManager extends Component {
  /** What each card is a copy of: a node with a `HandPoker`. */
  card!: Prefab;
  /** Sorts the codes as the game holds them. Without it, suits lie side by side. */
  order: CardOrder | null = null;
  /** Says which cards belong together, in place of `order`. */
  groups: Grouping | null = null;
  /** What is drawn on cards that belong together: their name, and a frame. */
  mark: ((look: MarkLook) => Prefab) | null = null;
  /** Each group lies in a column of its own, one card above the other. */
  inColumns = false;
  /** The lowest row reaches below the edge of the screen. */
  isSunk = false;
  /** The room for the highest column. */
  columnHeight = 420;
  /** The most that is seen of a card behind another one in its column. */
  columnStep = Number.POSITIVE_INFINITY;
  /** All columns have the same step: their height tells how many cards they hold. */
  areEven = false;
  /** The most units from card to card. */
  cardSpace = 76;
  /** A hand with more cards than this lies in two rows. */
  rowLength = Number.POSITIVE_INFINITY;
  /** Cards that are pulled over this node are played. It's shown while they are pulled; without it, none can be. */
  outCardLine: Node | null = null;
  /** What lies behind everything at the table: a tap on it lowers all cards. */
  ground: Node | null = null;
  /** Whether fingers can choose cards. */
  touchEnable = true;
  /** Whether the player can play now. */
  enabledOutCard = false;

  /**
   * The player has chosen other cards; with the codes of those that the finger has just raised. Of what the table changes,
   * nobody hears.
   */
  readonly selected = new Signal<[raised: readonly number[]]>();
  /** The player has pulled the chosen cards over the line, which means the same as the play button. */
  readonly pulledOut = new Signal();

  #state = new HandState((codes) => this.groups?.(codes) ?? [{ cards: (this.order ?? bySuit)(codes) }], this);
  #view: HandView | null = null;
  /** Gets the fingers for the cards, and a little beside them. */
  #reach = new Node("reach");
  #touches: (Timer | null)[] = [];
  #deal: Tween<Node> | null = null;

  /** The codes of the cards, as they lie. What is set is shown at once. */
  get data(): readonly number[] {
    return this.#state.codes;
  }
  set data(codes: readonly number[]) {
    this.#deal?.stop();
    this.#deal = null;
    this.#state.set(codes);
    this.#show();
  }

  override onLoad(): void {
    this.#view = new HandView(this.node, this.card, this.#state, this);
    this.node.addChild(this.#reach).setAnchor(0, 0);
    this.node.on("size", () => this.#show());
    this.#show();
  }

  override onEnable(): void {
    const lift = (touch: Touch) => this.#lift(touch);
    this.#touches = [
      onTouch(this.#reach, {
        start: (touch) => this.#press(touch),
        move: (touch) => this.#slide(touch),
        end: lift,
        cancel: lift,
        clickable: () => this.touchEnable,
      }),
      this.ground && onTouch(this.ground, { start: () => this.#tapGround() }),
    ];
  }

  override onDisable(): void {
    for (const touches of this.#touches) touches?.stop();
  }

  // --- the table ---

  /** Deals a hand. Completes when it can be touched; with false when another one comes before. */
  sendCard(codes: readonly number[]): Promise<boolean> {
    this.data = codes;
    const { between, all } = dealing(codes.length, !GameTable.instance?.isSrf());
    this.#view!.deal(between);
    this.#deal = tween(this.node)
      .delay(all)
      .call(() => {
        this.#deal = null;
      });
    return this.#deal.finished();
  }

  /** Plays the chosen cards before the server has said so, and gives their codes. */
  preOutCard(): number[] {
    this.enabledOutCard = false;
    const played = this.#state.play();
    this.#show(TIMES.close);
    return played;
  }

  /**
   * The server reports what this hand has played. True when `preOutCard` has done it already; else the cards go now, and
   * those that the server didn't take come back.
   */
  outCard(codes: readonly number[]): boolean {
    const isKnown = this.#state.report(codes);
    this.#show(TIMES.close);
    return isKnown;
  }

  /** Cards have been played that the server hasn't reported yet. */
  get havePreOutCard(): boolean {
    return this.#state.isWaiting;
  }

  /** Where these cards are seen, in the world. A card that the hand doesn't have is left out. */
  pointsOf(codes: readonly number[]): Vec2[] {
    return this.#view?.pointsOf(codes) ?? [];
  }

  /**
   * The hand becomes another, or lies in another way: what stays in it glides to its new places, and each new card comes
   * from where one of the `others` lies.
   */
  glide(change: () => void, others: readonly Node[] = []): void {
    const { codes } = this.#state;
    const seen = this.pointsOf(codes).map((point, i) => ({ code: codes[i]!, point }));
    change();
    if (seen.length) this.#view!.glide(seen, TIMES.close, others);
  }

  /** The codes of the chosen cards. */
  getAllCheckHandCard(): number[] {
    return this.#state.raised.map(({ code }) => code);
  }

  /** Chooses exactly these cards, as a hint does, and gives those that the hand has. */
  setCheckHandCards(codes: readonly number[]): number[] {
    this.#state.check(codes);
    this.#show(TIMES.rise);
    return this.getAllCheckHandCard();
  }

  /** Another `groups` or `order` holds from now on. */
  regroup(): void {
    this.#state.regroup();
    this.#show(TIMES.close);
  }

  unCheckAllHandCard(): void {
    this.setCheckHandCards([]);
  }

  /** Says which cards can be played in this turn. The others are dark, and can't be chosen. */
  limitHandCards(canOut: (code: number) => boolean): void {
    this.#state.limit(canOut);
    this.#show(TIMES.rise);
  }

  /** All cards lie low again and can be played. */
  refreshState(): void {
    this.#state.lower();
    this.limitHandCards(() => true);
  }

  reset(): void {
    this.data = [];
  }

  // --- fingers ---

  #press(touch: Touch): void {
    const isOpen = this.touchEnable && !this.#deal;
    const card = isOpen ? this.#view!.cardUnder(this.node.fromWorld(touch.point)) : null;
    if (card) this.#state.press(card);
    // What lies behind the hand can be seen between chosen cards.
    else touch.pass();
    this.#show();
  }

  #slide(touch: Touch): void {
    const [state, view] = [this.#state, this.#view!];
    if (!state.isTouched) return;
    const point = this.node.fromWorld(touch.travelled < SLIDE ? touch.start : touch.point);
    const height = point.y - view.reach.top;
    state.pulled = height > 0 && this.enabledOutCard && this.outCardLine !== null;
    if (!state.pulled) state.slide(view.cardNear(point));
    this.#show(0, height);
  }

  #lift(touch: Touch): void {
    const state = this.#state;
    if (!state.isTouched) return;
    const { pulled } = state;
    const raised = touch.lifted ? state.lift() : null;
    if (!touch.lifted) state.letGo();
    if (raised) {
      GameSound.playEffect("res/sounds/select", BundleInfo.POKER);
      this.selected.emit(raised);
    }
    const isOut = pulled && touch.lifted && touch.point.y > this.outCardLine!.worldPosition.y;
    if (isOut && this.enabledOutCard) this.pulledOut.emit();
    this.#show(pulled ? TIMES.back : TIMES.rise);
  }

  #tapGround(): void {
    if (!this.touchEnable || !this.#state.lower()) return;
    this.#show(TIMES.rise);
    this.selected.emit([]);
  }

  /** Shows the hand as it is now; see `HandView`. */
  #show(seconds = 0, height = 0): void {
    if (!this.#view) return;
    this.#view.show(seconds, height);
    const { pulled, cards } = this.#state;
    const { reach } = this.#view;
    this.#reach.active = cards.length > 0;
    this.#reach.setPosition(reach.x, reach.y);
    this.#reach.setSize(reach.width, reach.height);
    // On their way to the line, cards pass over the buttons.
    this.node.zIndex = pulled ? 1 : 0;
    if (this.outCardLine) this.outCardLine.active = pulled;
  }
}
