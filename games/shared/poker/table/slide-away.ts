import { GameSound } from "#client/framework/game-sound";
import { Component, type Node, Tween, tween, type Vec2, vec } from "#engine";

const SECONDS = 0.2;

/** Something that the player can push out of the way, and pull back again. */
export class SlideAway extends Component {
  /** how far, by what lies on the node */
  way: (node: Node) => Vec2 = () => vec();

  #isAway = false;
  /** It isn't at home, or not yet again. */
  #isOut = false;
  /** Where the shape of the screen has put it. */
  #home: Vec2 = vec();

  onSlide(): void {
    GameSound.playButtonClick();
    const { node } = this;
    if (!this.#isOut) this.#home = vec(node.x, node.y);
    const { x, y } = this.#home;
    const way = this.way(node);
    this.#isAway = !this.#isAway;
    this.#isOut = true;
    Tween.stopAll(node);
    tween(node)
      .to(SECONDS, this.#isAway ? { x: x + way.x, y: y + way.y } : { x, y }, "quadOut")
      .call(() => {
        this.#isOut = this.#isAway;
      })
      .start();
  }
}
