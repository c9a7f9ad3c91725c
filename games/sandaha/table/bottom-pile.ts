import { Component, Tween, tween } from "#engine";
import { BOTTOM } from "../rules/pace";
import { TrumpPoker } from "./trump-poker";

const APPEAR_SECONDS = 0.15;

/** The bottom, face down in the middle until the banker takes it. */
export class BottomPile extends Component {
  /** How large the cards are and how far they lie from one another, face down; and open, which is lower. */
  closed = { scale: 1, step: 0 };
  open = { scale: 1, step: 0, y: 0 };

  override onEnable(): void {
    this.#close();
  }

  get #cards(): TrumpPoker[] {
    return this.node.children.map((card) => card.need("", TrumpPoker));
  }

  #close(): void {
    const cards = this.#cards;
    const { scale, step } = this.closed;
    for (const [i, card] of cards.entries()) {
      Tween.stopAll(card.node);
      card.data = 0;
      const x = (i - (cards.length - 1) / 2) * step;
      Object.assign(card.node, { active: true, opacity: 0, scale, x, y: 0 });
      tween(card.node).to(APPEAR_SECONDS, { opacity: 255 }).start();
    }
  }

  /** Everybody may see the cards: they turn over where they lie. Completes when they have been seen. */
  async turnOver(codes: readonly number[]): Promise<boolean> {
    const { scale, step, y } = this.open;
    const ways = this.#cards.map((card, i) => {
      const { node } = card;
      const code = codes[i];
      node.active = code !== undefined;
      if (code === undefined) return true;
      return tween(node)
        .to(BOTTOM.apart, { x: (i - (codes.length - 1) / 2) * step, y, scale }, "backOut")
        .to(BOTTOM.half, { scaleX: 0 })
        .call(() => {
          card.data = code;
        })
        .to(BOTTOM.half, { scaleX: scale })
        .delay(BOTTOM.read)
        .finished();
    });
    return (await Promise.all(ways)).every(Boolean);
  }
}
