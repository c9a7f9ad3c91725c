import { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import type { Play } from "#games/shared/poker/rules/turn";
import { type Call, SheddingCalls } from "#games/shared/poker/table/shedding-calls";
import { THLLogicType as Kind } from "../rules/groups";

/** So many cards of one suit are worth more than a word. */
const GREAT = 9;

/** What players say of the round. The plays have their names on them, and how many cards there are says it all. */
export class ThlCalls extends SheddingCalls {
  protected override callOf(play: Play | null): Call {
    if (!play) return { voice: "buyao" };
    const { kind, cards } = play;
    const { length } = cards;
    if (kind === Kind.TONG_HUA)
      return {
        voice: `tonghua_${length}`,
        sound: "rocket",
        shakes: length >= GREAT,
      };
    return { voice: `zhangshu_${length}`, ...(kind === Kind.BOMB && { sound: "boom" }) };
  }

  /** The round is over. Completes when everybody has read it. */
  over(): Promise<void> {
    return this.shout("本局结束");
  }

  protected override say(seat: number, words: string): void {
    const sex = GameTable.instance!.part(Seats).playerData.get(seat)?.sex;
    this.sound(`thl/${sex === 1 ? "man" : "woman"}/${words}`);
  }
}
