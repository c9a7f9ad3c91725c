import { Component, director, type Node, type Tween, tween, vec } from "#engine";
import type { HandPoker } from "#games/shared/poker/table/hand-poker";
import { INVALID_CARD } from "../cards";
import { SHOWN } from "../pace";

/** How large a card is where others bring it from. */
const SMALL = 0.2;

/** The place where everybody sees the card that a seat has played or turned up. */
export class BroughtCard extends Component {
  card!: HandPoker;
  /** How long everything takes; less where players have agreed to play fast. */
  pace = 1;

  #moving: Tween<Node> | null = null;
  #since = 0;
  /** The card that is on its way here. */
  #coming: number | null = null;

  /** A card that is just coming goes on. */
  show(code: number | null): void {
    if (code !== null && code === this.#coming) return;
    this.#coming = null;
    this.#moving?.stop();
    const { node } = this.card;
    node.active = code !== null;
    node.position = vec();
    node.scale = 1;
    if (code !== null) this.card.data = code;
  }

  /** The card comes from where it was, in that size. */
  async bring(code: number, from: Node, size = SMALL): Promise<boolean> {
    this.show(null);
    this.show(code);
    this.#coming = code;
    this.#since = director.clock.elapsed();
    const { node } = this.card;
    node.position = this.node.pointFrom(from, vec());
    node.scale = size;
    this.#moving = tween(node).to(this.pace * SHOWN.flight, { x: 0, y: 0, scale: 1 }, "quadOut");
    const isHere = await this.#moving.finished();
    if (isHere) this.#coming = null;
    return isHere;
  }

  /** The card goes to where it will lie, as soon as everybody has read it; nobody reads a back. */
  leave(to: Node): Promise<boolean> {
    this.#coming = null;
    const { node } = this.card;
    const { x, y } = this.node.pointFrom(to, vec());
    const seen =
      this.card.data === INVALID_CARD ? SHOWN.card : (director.clock.elapsed() - this.#since) / 1000;
    this.#moving = tween(node)
      .delay(Math.max(0, this.pace * SHOWN.card - seen))
      .to(this.pace * SHOWN.flight, { x, y, scale: 0.35 }, "quadIn");
    return this.#moving.finished();
  }
}
