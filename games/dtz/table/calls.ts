/*
 * Turns a play into what is heard and seen at the table: a voice and, for the bigger kinds, words,
 * a sound and how they appear.
 */
import { rankOf } from "#games/shared/poker/ranks";
import type { Play } from "#games/shared/poker/rules/turn";
import { type Call, SheddingCalls } from "#games/shared/poker/table/shedding-calls";
import { DTZLogicType as Kind } from "../rules/plays";

/** What players say of the round, and what bursts in over the table. */
export class DtzCalls extends SheddingCalls {
  protected override readonly atPlays = true;

  /**
   * Null stands for a pass.
   */
  protected override callOf(play: Play | null): Call {
    if (!play) return { voice: "lord_v_pass_2" };
    // The first card speaks for the whole play, which suits kinds of a single rank. The two kinds
    // of lines don't use it.
    const rank = rankOf(play.cards[0]!);
    const size = play.cards.length;
    switch (play.kind) {
      case Kind.SINGLE:
        return { voice: `lord_v_1card_${rank}` };
      case Kind.DOUBLE:
        return { voice: `lord_v_2card_${rank}` };
      case Kind.THREE:
        return { voice: `lord_v_3card_${rank}` };
      case Kind.DOUBLE_LINE:
        return { voice: "liandui", words: "连对", sound: "cardtype_double_line" };
      case Kind.THREE_LINE:
        return { voice: "lord_v_plane_1", words: "飞机", sound: "plane" };
      case Kind.BOMB:
        // Bombs are called by size, not rank: five cards give boom_5 and 5张炸弹.
        return { voice: `boom_${size}`, words: `${size}张炸弹`, isThrown: true };
      case Kind.TONGZI:
        return { voice: `tongzi_${rank}`, words: "筒子", sound: "boom" };
      case Kind.DIZHA:
        return { voice: "dizha", words: "地炸", sound: "rocket" };
      default:
        return { voice: `xi_${rank}`, words: "四喜", inMiddle: true, sound: "rocket" };
    }
  }
}
