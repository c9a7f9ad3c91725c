import { NetId, PropNo } from "#protocol/const";
import type { SdhPeek } from "../messages";
import { SDH_Global } from "../rules/sdh-global";
import type { Sandaha } from "./sandaha";

/** 看牌器: who has one may look at the bottom before the bidding is over. */
export class Peeks {
  /** who has, in this round */
  readonly #chairs = new Set<number>();

  constructor(private readonly game: Sandaha) {}

  has(chair: number): boolean {
    return this.#chairs.has(chair);
  }

  forget(): void {
    this.#chairs.clear();
  }

  ask(chair: number): void {
    const refusal = this.has(chair) ? null : this.#take(chair);
    if (refusal) this.#tell(chair, { succ: 0, ...refusal });
    else this.#show(chair);
  }

  /** Nobody pays twice in a round, not even for another deal. */
  #take(chair: number): Omit<SdhPeek, "succ"> | null {
    const { table, rules, banker } = this.game;
    if (!rules.peeks || banker >= 0) return { msg_no: SDH_Global.PROP_MSG_NO_NOT_AVAILABLE };
    const { isUsed, offer } = table.useProp(chair, PropNo.ePropKPQ);
    if (offer) return { msg_no: SDH_Global.PROP_MSG_NO_EXCHANGEABLE, ...offer };
    if (!isUsed) return { msg_no: SDH_Global.PROP_MSG_NO_DIAMOND_NOT_ENOUGH };
    this.#chairs.add(chair);
    return null;
  }

  /** The cards have been dealt again. */
  showAgain(): void {
    for (const chair of this.#chairs) this.#show(chair);
  }

  #show(chair: number): void {
    this.#tell(chair, { succ: 1, conceal_card: this.game.bottom });
  }
  #tell(chair: number, body: SdhPeek): void {
    this.game.table.tellOne(chair, NetId.S2C_SDH_USE_PERSPECTIVE, body);
  }
}
