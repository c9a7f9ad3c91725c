/*
 * Chooses the voice, words and sound for each play, and calls out at the end who was shut out.
 * `callOf` maps the kind of a play to a Call, mostly with the rank of its first card in the name
 * of the voice; a missing play is a pass. `shutOut` is awaited by the round before it shows the
 * result.
 */
import { vec } from "#engine";
import { groupByRank } from "#games/shared/poker/cards";
import { type Call, SheddingCalls } from "#games/shared/poker/table/shedding-calls";
import { Kind, type Play, rankOf } from "../rules/plays";

/**
 * Counts cards, not ranks: a straight of eight, but only four pairs in a row.
 */
const LONG = 8;
const ACE = 14;

const TRIPLES: Readonly<Record<number, string>> = {
  [Kind.THREE]: "三张",
  [Kind.THREE_TAKE_SINGLE]: "三带一",
  [Kind.THREE_TAKE_DOUBLE]: "三带二",
};

/**
 * The name ends in 2, 3 or 4, by chance.
 */
const passes = () => `lord_v_pass_${2 + Math.floor(Math.random() * 3)}`;

/** What players say of the round, and what bursts in over the table. */
export class PdkCalls extends SheddingCalls {
  protected override readonly bomb = { seconds: 0.6, at: vec(0, 30) };

  protected override callOf(play: Play | null): Call {
    if (!play) return { voice: passes() };
    const { kind, cards } = play;
    // The first card speaks for the whole play, so it has to be one of the triple when others are
    // taken along, and the highest of a straight.
    const rank = rankOf(cards[0]!);
    const isLong = cards.length >= LONG;
    switch (kind) {
      case Kind.SINGLE:
        return { voice: `lord_v_1card_${rank}` };
      case Kind.DOUBLE:
        return { voice: `lord_v_2card_${rank}` };
      case Kind.THREE:
      case Kind.THREE_TAKE_SINGLE:
      case Kind.THREE_TAKE_DOUBLE:
        return { voice: `lord_v_3card_${rank}`, words: TRIPLES[kind]! };
      case Kind.SINGLE_LINE: {
        const sound = "cardtype_one_line";
        if (rank === ACE) return { voice: "lord_v_top_straight", words: "通天顺", sound };
        // The last card is the low end: 7 down to 3 gives `lord_v_straight_3_7`.
        const voice = `lord_v_straight_${rankOf(cards.at(-1)!)}_${rank}`;
        return { voice, words: isLong ? "超长顺子" : "顺子", sound };
      }
      case Kind.DOUBLE_LINE:
        return isLong
          ? { voice: "pairs", words: "超长连对", sound: "cardtype_double_line" }
          : { voice: "liandui", words: "连对", sound: "cardtype_double_line" };
      case Kind.FOUR_TAKE_THREE:
        return { voice: "lord_v_4_3", words: "四带三" };
      case Kind.BOMB:
        return { voice: `lord_v_bomb_by_value_${rank}`, words: "炸弹", isThrown: true };
      case Kind.ROCKET:
        return { voice: "lord_v_rocket1", words: "王炸", sound: "rocket" };
      // Kinds not named above are called as planes. Ranks with at least three cards are counted:
      // 333444 has two and gets the smaller call, 333444555 has three.
      default: {
        const triples = [...groupByRank(cards, rankOf).values()].filter(({ length }) => length >= 3);
        return triples.length > 2
          ? { voice: "lord_v_plane_2", words: "航天飞机", sound: "plane" }
          : { voice: "lord_v_plane_1", words: "飞机", sound: "plane" };
      }
    }
  }

  /** The round is over, and so many have never played. */
  async shutOut(players: number): Promise<void> {
    if (!players) return;
    this.sound("danshuangguan");
    await this.shout(players > 1 ? "双关" : "单关");
  }
}
