import { GameTable } from "#client/table/game-table";
import type { Play } from "#games/shared/poker/rules/turn";
import { type Call, SheddingCalls } from "#games/shared/poker/table/shedding-calls";
import { BBTZLogicType as Kind, logicValue, readPlay } from "../rules/plays";
import type { BBTZGameTable } from "./bbtz-game-table";

/** How an answer sounds. Nobody says 不陡. */
const ANSWERS: Readonly<Record<string, string>> = {
  锤: "chui",
  不锤: "buchui",
  开枪: "kaiqiang",
  投降: "touxiang",
  反枪: "fanqiang",
  不反枪: "bufanqiang",
  陡: "dou",
  反陡: "fandou",
  不反陡: "bufandou",
};

/** What players say of the round, and what bursts in over the table. */
export class BbtzCalls extends SheddingCalls {
  protected override readonly atPlays = true;

  protected override callOf(play: Play | null): Call {
    const read = play && readPlay(play.cards);
    if (!read) return { voice: "lord_v_pass_1" };
    const { kind, cards } = read;
    const value = logicValue(cards[0]!);
    switch (kind) {
      case Kind.SINGLE:
        return { voice: `single_${value}` };
      case Kind.DOUBLE:
        return { voice: `couple_${value}` };
      case Kind.DOUBLE_LINE:
        return { voice: "liandui", words: "连对", sound: "cardtype_double_line" };
      case Kind.THREE:
        return { voice: `sandai${cards.length - 3}`, words: ["三张", "三带一", "三带二"][cards.length - 3]! };
      case Kind.THREE_LINE:
        return { voice: "lord_v_plane_1", words: "飞机", sound: "plane" };
      case Kind.SI_DAI:
        return { voice: `sidai${cards.length - 4}`, words: `四带${" 一二三"[cards.length - 4]}` };
      case Kind.SHUNZI:
        return { voice: "lord_v_straight", words: "顺子", sound: "cardtype_one_line" };
      case Kind.F510K:
        return { voice: "510kfu", words: "副510K", isThrown: true };
      case Kind.Z510K:
        return { voice: "510k", words: "正510K", isThrown: true };
      case Kind.BOMB:
        return { voice: "bomb1", words: "炸弹", isThrown: true };
      case Kind.TONGHUASHUN:
        return { voice: "tonghuashun", words: "同花顺", sound: "cardtype_one_line", shakes: true };
      case Kind.DIZHA:
        return { voice: "dizha", words: "地炸", isThrown: true, shakes: true };
      default:
        return { voice: "tianzha", words: "天炸", sound: "rocket", shakes: true };
    }
  }

  /** Somebody has answered a question. */
  answer(seat: number, words: string): void {
    const voice = ANSWERS[words];
    if (voice) this.say(seat, voice);
  }

  /** Whoever holds the three of spades leads. */
  lead(seat: number): void {
    this.say(seat, "woyouhei3wochutou");
  }

  /** Somebody is out as the first one. */
  out(seat: number): void {
    this.say(seat, "touyou");
  }

  /** Where everybody sees how many cards the others hold, nobody has to say it. */
  override warn(seat: number): void {
    const table = GameTable.instance as BBTZGameTable;
    if (table.params.yuPaiCount === 1) return;
    this.say(seat, "last");
    this.sound("lastcard");
  }

  /** One voice speaks for everybody here. */
  protected override say(_seat: number, words: string): void {
    this.sound(`bbtz_woman/${words}`);
  }
}
