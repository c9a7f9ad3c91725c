import { Component, type Node, type Prefab, Rect, rgb, type Tween, tween, type Vec2, vec } from "#engine";
import { CardStock } from "./card-stock";
import { fadeIn, fadeOut } from "./fading";
import type { HandPoker, Leg, Pose } from "./hand-poker";

/** From line to line: rank and suit stay free. */
const LINE_STEP = 84;

/** Of cards that spread, and of those that come or go where they lie. */
const SECONDS = { spread: 0.1, come: 0.15, go: 0.1 };

/** What goes out lies below what comes, in the order that it had. */
const BELOW = { depth: -1, step: 0.01 };

/** How a card comes to its place, by its index in the play: where it starts, and the way from there. */
export type Entrance = (place: Vec2, index: number) => { from: Partial<Pose>; legs: readonly Leg[] };

/** Out of the middle of the row. A single card has no way to go: all come larger and fade in, so that none is there at once. */
const spread: Entrance = ({ x, y }) => ({
  from: { x: 0, y: 0, scale: 1.2, opacity: 60 },
  legs: [{ seconds: SECONDS.spread, to: { x, y, scale: 1, opacity: 255 } }],
});

/** Degrees from card to card of a play that was thrown down; where there is no middle one, none lies straight. */
const ASKEW = 5;
const askew = (index: number, count: number): number => {
  const fromMiddle = index - Math.floor(count / 2);
  return -ASKEW * (count % 2 || fromMiddle < 0 ? fromMiddle : fromMiddle + 1);
};

/** How bright cards are that have been beaten, and the others; the change takes some seconds. */
const LIGHT = { beaten: 170, full: 255, seconds: 0.15 };

/** How much higher cards lie that matter more than the others. */
const RISE = 30;

/** Of the light around the cards. */
const EDGE = 13;

/** What a seat has just played. The cards begin at the node, end there or lie around it, by its `anchorX`. */
export class PokerOutCardManager extends Component {
  /** What each card is a copy of: a node with a `HandPoker`. */
  card!: Prefab;
  /** From card to card. */
  cardSpace = 60;
  /** How long a line may be: its cards lie closer then. */
  room = Number.POSITIVE_INFINITY;
  /** Beside a player, more cards than this go on in a line below. */
  lineLength = 9;
  /** Several lines lie around the node, and leave room below. */
  isCentered = false;
  /** Which cards matter more than the others. */
  rises: ((code: number) => boolean) | null = null;
  /** Golden light behind the play that has to be beaten, and the seal on it. */
  light: Node | null = null;
  seal: Node | null = null;

  #codes: readonly number[] = [];
  #stock: CardStock | null = null;
  #cards: readonly HandPoker[] = [];
  #isThrown = false;
  #shines = false;
  #isBeaten = false;
  #brightness = LIGHT.full;
  #dimming: Tween<PokerOutCardManager> | null = null;
  /** How long the cards take to their places. */
  #flight = 0;

  /** The codes of the cards, as they lie. What is new fades in where it lies, what goes away fades out, and the rest stays. */
  get data(): readonly number[] {
    return this.#codes;
  }
  set data(codes: readonly number[]) {
    this.#lay(codes);
  }

  override onLoad(): void {
    this.#stock = new CardStock(this.node, this.card);
    this.#show();
  }

  /** Shows a play: the cards spread from the node, or enter as the game has it. A pass leaves what lies there. */
  outCard(codes: readonly number[], enter: Entrance = spread): void {
    if (codes.length === 0) return;
    // Among several decks, what lies there may look the same.
    this.#lay([]);
    this.#lay(codes);
    this.enter(enter);
  }

  /** What has just been laid there comes from elsewhere. */
  enter(enter: Entrance): void {
    this.#shine(false);
    for (const [i, card] of this.#cards.entries()) {
      const { from, legs } = enter(this.#placeOf(i), i);
      card.travel(from, legs);
      this.#flight = legs.reduce((sum, { seconds }) => sum + seconds, 0);
    }
  }

  /** The cards themselves. */
  get lying(): readonly Node[] {
    return this.#cards.map(({ node }) => node);
  }

  /** Where the middle of the cards is, from the node: what is written over a play belongs there. */
  getOutCardMidPointX(): number {
    return (0.5 - this.node.anchorX) * this.#width;
  }

  /** The cards are the best play so far. It shows as soon as they lie there. */
  showBest(isBest: boolean): void {
    const isNews = !this.#shines;
    this.#shine(isBest && this.#codes.length > 0);
    if (this.#shines && !isNews) this.#placeLight();
  }

  /** Another play has beaten the cards: they step back. */
  showBeaten(isBeaten: boolean): void {
    if (isBeaten === this.#isBeaten) return;
    this.#isBeaten = isBeaten;
    this.#dimming?.stop();
    this.#dimming = tween<PokerOutCardManager>(this)
      .to(LIGHT.seconds, { brightness: isBeaten ? LIGHT.beaten : LIGHT.full })
      .start();
  }

  get brightness(): number {
    return this.#brightness;
  }
  set brightness(value: number) {
    this.#brightness = value;
    for (const { node } of this.#cards) node.color = rgb(value, value, value);
  }

  #placeLight(): void {
    const { center, width, height, right, top } = this.box;
    if (this.light) this.light.position = center;
    this.light?.setSize(width + 2 * EDGE, height + 2 * EDGE);
    this.seal?.setPosition(right - EDGE, top - EDGE);
  }

  /** The cards were thrown down, and lie askew as soon as they are there. */
  showThrown(isThrown: boolean): void {
    if (isThrown === this.#isThrown) return;
    this.#isThrown = isThrown;
    const { length } = this.#cards;
    for (const [i, card] of this.#cards.entries())
      card.lean(isThrown && length > 1 ? askew(i, length) : 0, this.#flight);
  }

  #shine(shines: boolean): void {
    if (shines === this.#shines) return;
    this.#shines = shines;
    for (const node of [this.light, this.seal]) {
      const come = (delay: number) => {
        this.#placeLight();
        fadeIn(node!, delay);
      };
      // What goes out does so where it is, with the cards of the last play.
      if (node?.active) fadeOut(node, () => this.#shines && come(Math.max(0, this.#flight - SECONDS.go)));
      else if (node && shines) come(this.#flight);
    }
  }

  /** All that the cards cover, from the node. */
  get box(): Rect {
    const { height } = this.#stock!.size;
    const bottom = this.#top - this.#depth - height / 2;
    return new Rect(-this.node.anchorX * this.#width, bottom, this.#width, height + this.#depth);
  }

  /** How far the last line lies below the first one. */
  get #depth(): number {
    return LINE_STEP * Math.max(0, Math.ceil(this.#codes.length / this.#line) - 1);
  }
  get #top(): number {
    return this.isCentered ? this.#depth / 2 : 0;
  }

  reset(): void {
    this.data = [];
  }

  /** How many cards a line holds. */
  get #line(): number {
    return this.node.anchorX === 0.5 ? Number.POSITIVE_INFINITY : this.lineLength;
  }

  /** How many cards the longest line has. */
  get #longest(): number {
    return Math.min(this.#codes.length, this.#line);
  }

  get #space(): number {
    const room = this.room - this.#stock!.size.width;
    return Math.min(this.cardSpace, room / Math.max(1, this.#longest - 1));
  }

  get #width(): number {
    return this.#longest && (this.#longest - 1) * this.#space + this.#stock!.size.width;
  }

  #placeOf(index: number): Vec2 {
    const left = -this.node.anchorX * this.#width + this.#stock!.size.width / 2;
    const [line, column] = [Math.floor(index / this.#line), index % this.#line];
    const rise = this.rises?.(this.#codes[index]!) ? RISE : 0;
    return vec(left + column * this.#space, this.#top + rise - LINE_STEP * line);
  }

  #lay(codes: readonly number[]): void {
    this.#codes = codes;
    this.#flight = 0;
    this.#show();
    // What goes out keeps its light.
    this.#dimming?.stop();
    this.#isBeaten = false;
    this.brightness = LIGHT.full;
  }

  #show(): void {
    const stock = this.#stock;
    if (!stock) return;
    const before = [...this.#cards];
    this.#cards = this.#codes.map((code, i) => {
      const at = this.#isThrown ? -1 : before.findIndex(({ data }) => data === code);
      const card = at < 0 ? stock.take(code) : before.splice(at, 1)[0]!;
      card.node.zIndex = i;
      card.moveTo(this.#placeOf(i), at < 0 ? 0 : SECONDS.come);
      if (at < 0) card.travel({ opacity: 0 }, [{ seconds: SECONDS.come, to: { opacity: 255 } }]);
      return card;
    });
    this.#isThrown = false;
    for (const [i, card] of before.entries()) {
      card.node.zIndex = BELOW.depth + i * BELOW.step;
      card.fadeOut(SECONDS.go, () => stock.putBack(card));
    }
  }
}
