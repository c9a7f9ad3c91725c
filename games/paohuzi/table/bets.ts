/*
 * Asks the players for two bets, sends this player's answers to the server and makes the text that
 * shows a chair's bets. What has been answered lives in two collections by chair, filled by the
 * result messages while the table is open and by `build` when a room is entered or rebuilt.
 * `betOf` and `piaoOf` read them, and the round's result relies on `piaoOf` too. An own answer is
 * only sent from here: it enters the collections when a result message names the chair.
 */
import type { Handlers } from "#client/online/handlers";
import { LoginAPI } from "#client/online/login-api";
import type { Operations } from "#client/table/table-part";
import type { ZipaiRoomRecord, ZipaiSeatRecord } from "#games/shared/zipai/messages";
import { ZipaiBets } from "#games/shared/zipai/table/bets";
import type { BodyOf } from "#protocol/bodies";
import type { RoomReply } from "#protocol/bodies/rooms";
import { NetId } from "#protocol/const";
import type { PaoHZGameTable } from "./pao-hz-game-table";

/** The answers to both bets; 0 is none yet. */
const Answer = { OPEN: 0, YES: 1, NO: 2 } as const;
/** `status` of a room that waits for them. */
const Status = { BIRD: 23, PIAO: 25 } as const;

/** What players bet before the cards are dealt: 打鸟 on the whole match, 飘 on the round. */
export class PaohuziBets extends ZipaiBets<PaoHZGameTable> {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_PHZ_NOTIFY_DA_NIAO]: (message) => this.notifyDaNiao(message),
      [NetId.S2C_PHZ_DA_NIAO_RESULT]: ({ index, daniao }) => {
        // Only a yes is kept, so a chair that refused looks here like one that hasn't answered;
        // `told` hears of both.
        if (daniao === Answer.YES) this.#birds.add(index);
        this.told(index);
      },
      [NetId.S2C_PHZ_NOTIFY_PIAO_SCORE]: (message) => this.netPiaoFen(message),
      [NetId.S2C_PHZ_PIAO_SCORE_RESULT]: ({ index, is_piao }) => {
        this.#piaos.set(index, is_piao);
        this.told(index);
      },
    };
  }

  /**
   * The keys are the names that `notifyDaNiao` and `netPiaoFen` hand to `ask`, so both places have
   * to change together.
   */
  override get operations(): Operations {
    return {
      daniao: () => this.#bird(Answer.YES),
      budaniao: () => this.#bird(Answer.NO),
      piao: () => this.#piao(Answer.YES),
      bupiao: () => this.#piao(Answer.NO),
    };
  }

  /** Who has bet on the match, by chair, and what everybody has answered about the round. */
  #birds = new Set<number>();
  #piaos = new Map<number, number>();

  override build(room: RoomReply): void {
    const { roomInfo, selfInfo, othersInfo } = room;
    const records = [selfInfo, ...othersInfo] as readonly ZipaiSeatRecord[];
    const birds = records.filter(({ is_daniao }) => is_daniao === Answer.YES);
    this.#birds = new Set(birds.map(({ index }) => index));
    const piaos = this.areSeen(room) ? records : [];
    // A record without `is_piao` counts as not answered, which `betOf` shows as nothing rather
    // than as a refusal.
    this.#piaos = new Map(piaos.map(({ index, is_piao = Answer.OPEN }) => [index, is_piao]));
    this.show();
    const { status, opt_time } = roomInfo as ZipaiRoomRecord;
    // The chairs still to answer: a missing value and 0 both count as open. With answers 1, 2 and
    // 0 at chairs 1, 2 and 3 this gives [3].
    const open = (bet: "is_daniao" | "is_piao") =>
      records.filter((record) => !record[bet]).map(({ index }) => index);
    if (status === Status.BIRD) this.notifyDaNiao({ opt_time }, open("is_daniao"));
    // The live message brings its own score; a room's record is asked without one, so it comes
    // from the rules.
    if (status === Status.PIAO)
      this.netPiaoFen({ opt_time, piao_score: this.table.rules.piao ?? 0 }, open("is_piao"));
  }

  /**
   * Only the answers about the round go; the bets on the match must outlast it.
   */
  override resetUI(): void {
    this.#piaos.clear();
    super.resetUI();
  }

  /**
   * With a bet on the match and a yes at 3 points this gives "打鸟 飘3分", after a no "打鸟 不飘", and
   * without any answer an empty string.
   */
  protected override betOf(chair: number): string {
    const piao = this.piaoOf(chair);
    const answer = piao ? `飘${piao}分` : this.#piaos.get(chair) === Answer.NO && "不飘";
    return [this.#birds.has(chair) && "打鸟", answer].filter(Boolean).join(" ");
  }

  /** 飘: what a player has bet on the round. */
  piaoOf(chair: number): number {
    // The map holds answers, not points: a yes is worth what the room's rules say, and 0 stands
    // for a no, no answer or a room without this bet.
    return this.#piaos.get(chair) === Answer.YES ? (this.table.rules.piao ?? 0) : 0;
  }

  #bird(daniao: number): void {
    LoginAPI.sendMsg(NetId.C2S_PHZ_FPF_DA_NIAO, { daniao });
    this.answered();
  }

  #piao(is_piao: number): void {
    LoginAPI.sendMsg(NetId.C2S_PHZ_PIAO_SCORE, { is_piao });
    this.answered();
  }

  // --- messages ---

  notifyDaNiao({ opt_time }: BodyOf<typeof NetId.S2C_PHZ_NOTIFY_DA_NIAO>, chairs?: readonly number[]): void {
    this.ask("是否选择打鸟", ["budaniao", "daniao"], opt_time, chairs);
  }

  netPiaoFen(
    { opt_time, piao_score }: BodyOf<typeof NetId.S2C_PHZ_NOTIFY_PIAO_SCORE>,
    chairs?: readonly number[],
  ): void {
    this.ask(`是否选择飘 ${piao_score} 分`, ["bupiao", "piao"], opt_time, chairs);
  }
}
