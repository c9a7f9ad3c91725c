import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import {
  Component,
  clamp,
  instantiate,
  type Node,
  onTouch,
  type Picture,
  type Prefab,
  Sprite,
  type Timer,
  type Touch,
  tween,
  type Vec2,
  vec,
} from "#engine";
import { CUT } from "../rules/pace";
import { CUTS } from "../rules/round";

const CARDS = 100;
/** They lie in an arc of this width, which is a part of a circle. The names at both sides stay free on any screen. */
const WIDTH = 840;
const RADIUS = 2300;
/** Where the deck is open, a whole card can be seen. */
const GAP = 104;
const STEP = (WIDTH - GAP) / (CARDS - 1);

/** Of the cards that would be lifted. */
const LIFTED = 0xffdf9a;
const PLAIN = 0xffffff;

/** The deck before the deal. It opens under the finger of whoever cuts it. */
export class CutDeck extends Component {
  card: Prefab | null = null;
  face: ((code: number) => Picture | null) | null = null;
  /** What tells the player what to do. */
  hint: Node | null = null;
  /** Gets the finger. */
  reach: Node | null = null;

  /** Where it would be cut. */
  place: number = CUTS.usual;

  #cards: readonly Node[] = [];
  #touches: Timer | null = null;

  override onEnable(): void {
    const open = (touch: Touch) => this.#open(touch.point);
    const end = () => GameSound.playEffect("res/sounds/select", BundleInfo.POKER);
    this.#touches = onTouch(this.reach!, { start: open, move: open, end });
  }
  override onDisable(): void {
    this.#touches?.stop();
  }

  /** The player cuts it, or watches somebody else. Nothing without a deck. */
  show(who: "own" | "other" | null): void {
    const { node } = this;
    node.active = who !== null;
    this.hint!.active = who === "own";
    this.reach!.active = who === "own";
    if (!who === !this.#cards.length) return;
    for (const card of this.#cards) card.destroy();
    const count = who ? CARDS : 0;
    this.#cards = Array.from({ length: count }, () => node.addChild(instantiate(this.card!)));
    this.#lay();
  }

  #open(point: Vec2): void {
    const { x } = this.node.fromWorld(point);
    this.place = clamp(Math.round((x + WIDTH / 2 - GAP / 2) / STEP), CUTS.first, CUTS.last);
    this.#lay();
  }

  #lay(): void {
    this.hint!.x = this.place * STEP + (GAP - WIDTH) / 2;
    for (const [i, card] of this.#cards.entries()) {
      const x = i * STEP + (i >= this.place ? GAP : 0) - WIDTH / 2;
      const angle = Math.asin(x / RADIUS);
      card.setPosition(x, RADIUS * (Math.cos(angle) - 1));
      card.angle = (-angle * 180) / Math.PI;
      card.color = i < this.place ? LIFTED : PLAIN;
    }
  }

  /** The card at that place is turned up and goes to its player. */
  async turn(place: number, code: number, player: Node): Promise<boolean> {
    this.place = place;
    this.#lay();
    const card = this.#cards[place]!;
    card.zIndex = CARDS;
    card.need("", Sprite).picture = this.face!(code);
    card.color = PLAIN;
    for (const other of this.#cards)
      if (other !== card) tween(other).delay(CUT.turned).set({ active: false }).start();
    return tween(card)
      .to(CUT.turned / 2, { angle: 0, y: card.y + 60, scale: 1.15 }, "backOut")
      .delay(CUT.turned)
      .to(CUT.flight, { ...this.node.pointFrom(player, vec()), scale: 0.4 }, "quadIn")
      .set({ active: false })
      .delay(CUT.rest)
      .finished();
  }
}
