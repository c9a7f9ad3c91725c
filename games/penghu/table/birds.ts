/*
 * Shows the bets of a Penghu table and lets the player choose one. Choices are kept by chair in
 * `#chosen`, filled from messages or, on entering a room, from its records, and `betOf` turns them
 * into the text at each seat. Fixed points are not stored but added there.
 */
import type { Handlers } from "#client/online/handlers";
import { LoginAPI } from "#client/online/login-api";
import { Seats } from "#client/table/seats";
import type { Operations } from "#client/table/table-part";
import type { ZipaiRoomRecord, ZipaiSeatRecord } from "#games/shared/zipai/messages";
import { ZipaiBets } from "#games/shared/zipai/table/bets";
import type { BodyOf } from "#protocol/bodies";
import type { RoomReply } from "#protocol/bodies/rooms";
import { NetId } from "#protocol/const";
import type { PengHZGameTable } from "./peng-hz-game-table";

/** `status` of a room that waits for bets. */
const BIRDS = 23;
/** `niao_score` of who still thinks. */
const OPEN = -1;

/**
 * The part before the number has to match the key `niao` in `operations`.
 */
export const birdButton = (points: number): string => `niao${points}`;

/** 打鸟: what players bet on a round before the cards are dealt. */
export class PenghuBirds extends ZipaiBets<PengHZGameTable> {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_PHZ_DA_NIAO_NOTIFY]: (message) => this.netDaNiaoNotify(message),
      [NetId.S2C_PHZ_DA_NIAO]: ({ id, niao_score }) => {
        this.#chosen.set(id, niao_score);
        this.told(id);
      },
    };
  }

  override get operations(): Operations {
    return {
      niao: (points) => {
        // The server is sent a number, so the points are converted first.
        LoginAPI.sendMsg(NetId.C2S_PHZ_DA_NIAO, { niao_score: Number(points) });
        this.answered();
      },
    };
  }

  /** What has been chosen, by chair. */
  #chosen = new Map<number, number>();

  override build(room: RoomReply): void {
    if (!this.areSeen(room)) return;
    const { roomInfo, selfInfo, othersInfo } = room;
    const { status, opt_time } = roomInfo as ZipaiRoomRecord;
    const records = [selfInfo, ...othersInfo] as readonly ZipaiSeatRecord[];
    // An open bet of -1 is stored as 0, so the open chairs are picked from the records below and
    // not from the map.
    for (const { index, niao_score = 0 } of records) this.#chosen.set(index, Math.max(0, niao_score));
    this.show();
    const open = records.filter(({ niao_score }) => niao_score === OPEN).map(({ index }) => index);
    if (status === BIRDS) this.netDaNiaoNotify({ opt_time }, open);
  }

  override resetUI(): void {
    this.#chosen.clear();
    super.resetUI();
  }

  /** A round begins: what everybody bets without a choice is seen at once. */
  begun(): void {
    // A zero stands for no choice of one's own, which leaves the fixed points to be shown.
    for (const { chairID } of this.table.part(Seats).playerData.values()) this.#chosen.set(chairID, 0);
    this.show();
  }

  /**
   * A choice of 5 with 2 fixed points reads 鸟7分. A chair without an entry shows nothing, not even
   * the fixed points.
   */
  protected override betOf(chair: number): string {
    const chosen = this.#chosen.get(chair);
    const points = chosen === undefined ? 0 : chosen + (this.table.rules.birds?.fixed ?? 0);
    return points ? `鸟${points}分` : "";
  }

  // --- messages ---

  netDaNiaoNotify(
    { opt_time }: Pick<BodyOf<typeof NetId.S2C_PHZ_DA_NIAO_NOTIFY>, "opt_time">,
    chairs?: readonly number[],
  ): void {
    // Relies on the room having birds, as the question makes sense only there.
    this.ask("请选择鸟分", this.table.rules.birds!.choices.map(birdButton), opt_time, chairs);
  }
}
