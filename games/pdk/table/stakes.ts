import { Backgrounds } from "#client/table/backgrounds";
import { GameTable } from "#client/table/game-table";
import { Component, type EaseName, Label, Tween, tween } from "#engine";

/** While players bet, the highest stake stands in the middle; then it makes room for the cards. */
const PLACES = {
  open: { y: 130, scale: 1 },
  agreed: { y: 196, scale: 0.5 },
};
const SECONDS = 0.5;

/** What a point counts in this round, when the players have raised it. */
export class Stakes extends Component {
  #times = 1;
  #isOpen = false;

  show(times: number, isOpen: boolean): void {
    if (times === this.#times && isOpen === this.#isOpen) return;
    const hasGrown = times > this.#times;
    this.#times = times;
    this.#isOpen = isOpen;
    GameTable.instance?.part(Backgrounds).showName(!isOpen || times < 2, "stakes");
    const { node } = this;
    node.need("", Label).string = times > 1 ? `倍数：x${times}` : "";
    Tween.stopAll(node);
    if (hasGrown) node.scale = 0;
    const ease: EaseName = hasGrown ? "backOut" : "quadInOut";
    tween(node)
      .to(SECONDS, PLACES[isOpen ? "open" : "agreed"], ease)
      .start();
  }
}
