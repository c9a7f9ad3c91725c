import type { Handlers } from "#client/online/handlers";
import { LoginAPI } from "#client/online/login-api";
import type { Operations } from "#client/table/table-part";
import type { ZipaiRoomRecord, ZipaiSeatRecord } from "#games/shared/zipai/messages";
import { ZipaiBets } from "#games/shared/zipai/table/bets";
import type { BodyOf } from "#protocol/bodies";
import type { RoomReply } from "#protocol/bodies/rooms";
import { NetId } from "#protocol/const";

/** The answers to both bets; 0 is none yet. */
const Answer = { OPEN: 0, YES: 1, NO: 2 } as const;
/** `status` of a room that waits for them. */
const Status = { BIRD: 23, PIAO: 25 } as const;

/** What players bet before the cards are dealt: 打鸟 on the whole match, 飘 on the round. */
export class PaohuziBets extends ZipaiBets {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_PHZ_NOTIFY_DA_NIAO]: (message) => this.notifyDaNiao(message),
      [NetId.S2C_PHZ_DA_NIAO_RESULT]: ({ index, daniao }) => {
        if (daniao === Answer.YES) this.#birds.add(index);
        this.told(index);
      },
      [NetId.S2C_PHZ_NOTIFY_PIAO_SCORE]: (message) => this.netPiaoFen(message),
      [NetId.S2C_PHZ_PIAO_SCORE_RESULT]: ({ index, is_piao }) => {
        if (is_piao === Answer.YES) this.#piaos.add(index);
        this.told(index);
      },
    };
  }

  override get operations(): Operations {
    return {
      daniao: () => this.#bird(Answer.YES),
      budaniao: () => this.#bird(Answer.NO),
      piao: () => this.#piao(Answer.YES),
      bupiao: () => this.#piao(Answer.NO),
    };
  }

  /** Who has bet, by chair. */
  #birds = new Set<number>();
  #piaos = new Set<number>();

  override build({ roomInfo, selfInfo, othersInfo }: RoomReply): void {
    const records = [selfInfo, ...othersInfo] as readonly ZipaiSeatRecord[];
    const betting = (field: "is_daniao" | "is_piao") =>
      new Set(records.filter((record) => record[field] === Answer.YES).map(({ index }) => index));
    this.#birds = betting("is_daniao");
    this.#piaos = betting("is_piao");
    this.show();
    const { status, opt_time } = roomInfo as ZipaiRoomRecord;
    const own = records[0]!;
    if (status === Status.BIRD && !own.is_daniao) this.notifyDaNiao({ opt_time });
    if (status === Status.PIAO && !own.is_piao)
      this.netPiaoFen({ opt_time, piao_score: Number(this.table.params.piao_score) });
  }

  override resetUI(): void {
    this.#piaos.clear();
    super.resetUI();
  }

  protected override betOf(chair: number): string {
    return [this.#birds.has(chair) && "打鸟", this.#piaos.has(chair) && "飘"].filter(Boolean).join(" ");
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

  notifyDaNiao({ opt_time }: BodyOf<typeof NetId.S2C_PHZ_NOTIFY_DA_NIAO>): void {
    this.ask("是否选择打鸟", ["budaniao", "daniao"], opt_time);
  }

  netPiaoFen({ opt_time, piao_score }: BodyOf<typeof NetId.S2C_PHZ_NOTIFY_PIAO_SCORE>): void {
    this.ask(`是否选择飘 ${piao_score} 分`, ["bupiao", "piao"], opt_time);
  }
}
