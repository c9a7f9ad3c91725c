import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { SMessageController } from "#client/messages/s-message-controller";
import type { Handlers } from "#client/online/handlers";
import { director } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import type { RoomReply, RunningVote } from "#protocol/bodies/rooms";
import { NetId } from "#protocol/const";
import { Dismiss, VOTE_SECONDS, type Vote } from "./dismiss";
import { GameAPI } from "./game-api";
import { MoreMenu } from "./more-menu";
import { Readiness } from "./readiness";
import { TotalSummary } from "./results/total-summary";
import { Seats } from "./seats";
import { TablePart } from "./table-part";
import { tableTime } from "./table-time";

/** What a vote message says about the end: the room stays, or it is gone. */
const Result = { STAYS: 2, DISMISSED: 3 } as const;

/** Everybody sees how the vote ended before the match's result covers it. */
const SEEN_SECONDS = 1;
/** So long everybody reads that the room stays. The time at the table stands still until then, as on the server. */
const REFUSED_SECONDS = 2;
/** How often a table without a room looks what its player reads. */
const LOOK_SECONDS = 0.1;

/** The players vote about dismissing their room. */
export class DismissVote extends TablePart {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_APPLY_JIESAN]: ({ index, time = VOTE_SECONDS }) =>
        this.#begin({ vote_index: index, time, info: [{ index, typ: 1 }] }),
      [NetId.S2C_APPLY_JIESAN_AGREE]: (message) => this.netApplyJieSanAgree(message),
    };
  }

  #vote: Vote | null = null;

  /** Who leaves meanwhile has no vote any more, and nobody waits for it. */
  override start(): void {
    this.table.part(Seats).changed.add(() => {
      if (this.#vote && !this.#vote.result && DialogHelper.find(Dismiss)) this.#show(this.#vote);
    });
  }

  override build({ vote }: RoomReply): void {
    this.end();
    if (vote) this.#begin(vote);
  }

  override end(): void {
    this.#vote = null;
    tableTime.goOn();
  }

  /** The players have agreed. Whoever has read so goes. */
  get isDismissed(): boolean {
    return !!this.#vote?.result && this.#vote.result !== "refused";
  }

  /** With the match, what there was to vote about is over, too. */
  matchEnds(): void {
    if (!this.#vote || this.#vote.result) return;
    this.end();
    DialogHelper.find(Dismiss)?.close();
  }

  async netApplyJieSanAgree({ index, typ, result }: BodyOf<typeof NetId.S2C_APPLY_JIESAN_AGREE>) {
    if (!this.#vote) return;
    const agrees = typ === 1;
    // A message without a new vote comes when the time is up.
    const isNew = this.#vote.agrees.get(index) !== agrees;
    const vote: Vote = { ...this.#vote, agrees: new Map(this.#vote.agrees).set(index, agrees) };
    if (result === Result.STAYS) vote.result = "refused";
    if (result === Result.DISMISSED) vote.result = isNew ? "agreed" : "timedOut";
    this.#vote = vote;
    // In a room that is gone no clock runs out any more.
    if (vote.result === "refused") {
      tableTime.goOn(this.#came + REFUSED_SECONDS * 1000);
      void this.#goOnWhenRead(vote);
    }
    // Who has closed the vote hears of it again only when the room is gone.
    if (result === Result.DISMISSED || DialogHelper.find(Dismiss)) this.#show(vote);
    if (result !== Result.DISMISSED) return;
    void this.#leaveWhenRead(vote);
    await this.table.wait(SEEN_SECONDS);
  }

  /** Since then the server's time stands still, or goes on. */
  get #came(): number {
    return SMessageController.getInstance().came;
  }

  #begin({ vote_index: asker, time, info }: RunningVote): void {
    tableTime.standStill(this.#came);
    const agrees = new Map(info.map(({ index, typ }) => [index, typ === 1]));
    const { clock } = director;
    const came = clock.now() - (clock.elapsed() - this.#came);
    const ends = time > 0 ? came + time * 1000 : null;
    this.#vote = { asker, agrees, ends, result: null };
    DialogHelper.find(MoreMenu)?.close();
    this.#show(this.#vote);
    this.table.part(Readiness).withdrawQuestion();
  }

  #show(vote: Vote): void {
    const { self, playerData } = this.table.part(Seats);
    const players = [...playerData.values()].sort((a, b) => a.chairID - b.chairID);
    const needsAll = this.table.params.jiesan_type === 1;
    DialogHelper.getDialog(Dismiss)?.setData(vote, players, self.chairID, needsAll);
  }

  async #goOnWhenRead(vote: Vote): Promise<void> {
    // Somebody may ask once more meanwhile.
    if (!(await this.table.wait(REFUSED_SECONDS)) || this.#vote !== vote) return;
    this.#vote = null;
    DialogHelper.find(Dismiss)?.close();
  }

  /** The room is gone. The match's result takes the vote's place, and whoever has read all that is left goes. */
  async #leaveWhenRead(vote: Vote): Promise<void> {
    await this.table.wait(SEEN_SECONDS);
    do {
      if (!(await this.table.wait(LOOK_SECONDS))) return;
      if (DialogHelper.find(TotalSummary)) DialogHelper.find(Dismiss)?.close();
    } while (DialogHelper.front);
    if (this.#vote === vote) GameAPI.leaveRoom();
  }
}
