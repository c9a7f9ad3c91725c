/*
 * Picks the voice, words and sound for what a player has just done at the table. `callOf` goes by
 * the kind of the play: singles and pairs are told by rank, a bomb by its size, the rest by a
 * fixed phrase.
 */
import { rankOf } from "#games/shared/poker/ranks";
import type { Play } from "#games/shared/poker/rules/turn";
import { type Call, SheddingCalls } from "#games/shared/poker/table/shedding-calls";
import { QFLogicType } from "../rules/plays";
import { xiFor } from "../rules/scoring";

/** What players say of the round, and what bursts in over the table. */
export class QfCalls extends SheddingCalls {
  protected override readonly atPlays = true;

  protected override callOf(play: Play | null): Call {
    if (!play) return { voice: "lord_v_pass_2" };
    // Needs at least one card; only the voices of singles and pairs use the rank.
    const rank = rankOf(play.cards[0]!);
    switch (play.kind) {
      case QFLogicType.CT_SINGLE:
        return { voice: `lord_v_1card_${rank}` };
      case QFLogicType.DOUBLE:
        return { voice: `lord_v_2card_${rank}` };
      case QFLogicType.CT_SINGLE_LINE:
        return { voice: "lord_v_straight", words: "顺子", sound: "cardtype_one_line" };
      case QFLogicType.DOUBLE_LINE:
        return { voice: "liandui", words: "连对", sound: "cardtype_double_line" };
      case QFLogicType.CT_THREE_TAKE_DOUBLE:
        return { voice: "lord_v_3with2", words: "三带二" };
      case QFLogicType.BOMB: {
        const size = play.cards.length;
        // When `xiFor` gives 0, four cards read `4张炸弹`.
        const words = xiFor(size) ? `喜 +${xiFor(size)}` : `${size}张炸弹`;
        return { voice: "lord_v_bomb", words, isThrown: true };
      }
      // Any kind without a case above is announced as a plane.
      default:
        return { voice: "lord_v_plane_1", words: "飞机", sound: "plane" };
    }
  }
}
