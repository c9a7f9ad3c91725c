import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { flyCoins } from "#client/table/results/coins";
import { Component, Label, type Node, type Prefab } from "#engine";
import type { TablePoints } from "../messages";

/** What lies in the running trick, and what its fives, tens and kings count. */
export class TrickPoints extends Component {
  coin: Prefab | null = null;

  show(points: TablePoints | null): void {
    const { node } = this;
    node.active = points !== null;
    if (!points) return;
    const { cap5FenValue, cap10FenValue, capKFenValue } = points.eachFenValue;
    const texts = {
      "sum/score": `${points.score}分`,
      "counted/five/points": String(cap5FenValue),
      "counted/ten/points": String(cap10FenValue),
      "counted/king/points": String(capKFenValue),
    };
    for (const [path, text] of Object.entries(texts)) node.need(path, Label).string = text;
  }

  /** They go to who has taken the trick; other things are paid by the seats. */
  pay(seat: Node, payers: readonly Node[] = [this.node]): void {
    GameSound.playEffect("res/sounds/coin_fly", BundleInfo.GAME);
    for (const payer of payers) flyCoins(this.node.parent!, this.coin!, payer, seat);
  }
}
