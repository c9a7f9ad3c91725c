import { type Picture, Sprite } from "#engine";
import { HandPoker } from "#games/shared/poker/table/hand-poker";
import { Mark } from "../rules/marks";

/** A card that shows whether it is a trump. */
export class TrumpPoker extends HandPoker {
  /** on trumps, and on the trump suit's own among those that are always trumps */
  seals!: Record<"trump" | "own", Picture>;

  override get data(): number {
    return super.data;
  }
  override set data(code: number) {
    super.data = code;
    const seal = code & Mark.OWN ? this.seals.own : code & Mark.TRUMP ? this.seals.trump : null;
    this.node.need("seal", Sprite).picture = seal;
  }
}
