import { Label } from "#engine";
import type { TablePoints } from "#games/shared/poker/messages";
import { TrickPoints } from "#games/shared/poker/table/trick-points";
import { type CardLayerData, groupWords } from "../rules/groups";

const NOTHING = "无";

/** What the player has chosen, what lies in the trick, and what has to be beaten. */
export class GroupBoard extends TrickPoints {
  override show(points: TablePoints | null): void {
    this.node.active = points !== null;
    this.#write("score", `${points?.score ?? 0}分`);
  }

  choose(group: CardLayerData | undefined): void {
    this.#write("chosen", group && groupWords(group));
  }
  last(group: CardLayerData | undefined): void {
    this.#write("last", group && groupWords(group));
  }

  #write(name: string, text = NOTHING): void {
    this.node.need(name, Label).string = text;
  }
}
