import { GameSound } from "#client/framework/game-sound";
import { Component, Tween, tween } from "#engine";

const SECONDS = 0.2;

/** Something that the player can push up and out of the way, and pull down again. */
export class SlideAway extends Component {
  /** how far */
  way = 0;

  #isAway = false;
  #home = 0;

  override onLoad(): void {
    this.#home = this.node.y;
  }

  onSlide(): void {
    GameSound.playButtonClick();
    this.#isAway = !this.#isAway;
    Tween.stopAll(this.node);
    tween(this.node)
      .to(SECONDS, { y: this.#home + (this.#isAway ? this.way : 0) }, "quadOut")
      .start();
  }
}
