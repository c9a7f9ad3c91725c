import { Component, instantiate, type Node, type Prefab, vec } from "#engine";
import { flyCoins } from "./coins";

/** How long the points are seen before the result covers the table. */
const SECONDS = 1.1;
/** How far from the middle of a seat its points begin, towards the middle of the table. */
const BESIDE = 64;
const BELOW = 92;
const BEFORE = 52;
const GAP = 8;
/** Where they are clear of cards that lie in those places: over a portrait. */
const OVER = 72;
/** Where cards lie beside the seats of others: below a name. Many digits begin where that does, not beyond the screen. */
const NAME = { below: 137, half: 62 };

/** How far a seat reaches towards the middle: the player's name may stand beside the portrait. */
function edgeOf(seat: Node): number {
  const { x, width } = seat.need("nickbg");
  return Math.max(BESIDE, Math.abs(x) + (x && width / 2 + GAP));
}

interface Gain {
  seat: Node;
  gain: number;
}

/** What a round has brought rises from the seats, and coins fly from the losers to the winners. */
export class Gains extends Component {
  points!: (gain: number) => Prefab;
  coin!: Prefab;
  /** The cards lie close beside and below the seats. */
  clearOfCards = false;
  /** The cards lie beside the seats. The player's own lie below, and what is theirs stands apart from the neighbour's. */
  belowNames = false;
  /** The seat at the top has room before its portrait then, and not behind its name. */
  beforeTop = false;

  #skip: () => void = () => {};

  /** Completes when it has been seen, or as soon as the player taps. What is still seen makes room: one bomb may follow another. */
  async show(gains: readonly Gain[], withCoins: boolean): Promise<void> {
    const { node } = this;
    this.#skip();
    node.destroyChildren();
    node.active = true;
    for (const { seat, gain } of gains) this.#write(this.points(gain), seat);
    if (withCoins)
      for (const loser of gains.filter(({ gain }) => gain < 0))
        for (const winner of gains.filter(({ gain }) => gain > 0))
          flyCoins(node, this.coin!, loser.seat, winner.seat);
    let skip = () => {};
    const skipped = new Promise<void>((resolve) => {
      skip = resolve;
    });
    this.#skip = skip;
    await Promise.race([this.wait(SECONDS), skipped]);
    if (!this.isValid || this.#skip !== skip) return;
    node.destroyChildren();
    node.active = false;
  }

  skip(): void {
    this.#skip();
  }

  #write(points: Prefab, seat: Node): void {
    const text = this.#put(points, seat);
    const side = Math.sign(text.x);
    const isOwn = text.y < 0;
    if (Math.abs(text.x) < 2 * BESIDE) {
      if (!this.clearOfCards && !this.belowNames) text.y -= BELOW;
      else {
        text.anchorX = Number(this.beforeTop);
        text.x += this.beforeTop ? -BEFORE : edgeOf(seat);
      }
      return;
    }
    text.anchorX = side < 0 ? 0 : 1;
    if (this.clearOfCards || (this.belowNames && !isOwn)) {
      text.x += side * NAME.half;
      text.y += this.clearOfCards ? OVER : -NAME.below;
    } else text.x -= side * edgeOf(seat);
  }

  #put(prefab: Prefab, seat: Node): Node {
    const thing = this.node.addChild(instantiate(prefab));
    thing.position = this.node.pointFrom(seat, vec());
    return thing;
  }
}
