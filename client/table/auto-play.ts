import { showToast } from "#client/framework/dialogs/tell";
import { SMessageController } from "#client/messages/s-message-controller";
import type { Handlers } from "#client/online/handlers";
import { director } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import { NetId } from "#protocol/const";
import { GameAPI } from "./game-api";
import { Moves } from "./moves";
import { Seats } from "./seats";
import { type Operations, TablePart } from "./table-part";

/** `status` when the server goes on playing for somebody who wants their cards back. */
const STAYS_ON = 2;
/** A refusal is told again after this. */
const TOLD_MS = 1000;

/** The server plays for those who are away, or who want it to. */
export class AutoPlay extends TablePart {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_AUTO_OPERATE]: (message) => this.netAutoOperate(message),
    };
  }

  override get operations(): Operations {
    return {
      autoPlay: () => GameAPI.autoOperate(true),
      endAutoPlay: () => GameAPI.autoOperate(false),
    };
  }

  #told = Number.NEGATIVE_INFINITY;
  /** The player reads how the round has ended. */
  #isOver = false;

  /** Gold tables always have it, friends agree on it. */
  get isOffered(): boolean {
    return this.table.isGold() || this.table.params.tuo_guan === 1;
  }

  override start(): void {
    this.table.part(Seats).changed.add(() => this.#cover());
    this.#cover();
  }

  /** What has come while the room's description waited, for the scene or for the player, is newer. */
  override build(): void {
    const { table } = this;
    if (table.isReplay()) return;
    for (const news of SMessageController.getInstance().overtaking(NetId.S2C_AUTO_OPERATE))
      this.netAutoOperate(news);
    if (table.part(Seats).self.tuoguan && table.endsAutoPlay) GameAPI.autoOperate(false);
  }

  /** What has to be read is not to be covered. */
  roundEnds(): void {
    this.#isOver = true;
    this.#cover();
  }

  override resetUI(): void {
    this.#isOver = false;
    this.#cover();
  }

  netAutoOperate({ index, status }: BodyOf<typeof NetId.S2C_AUTO_OPERATE>): void {
    this.table.part(Seats).change(index, { tuoguan: status !== 0 });
    const now = director.clock.elapsed();
    if (status !== STAYS_ON || now - this.#told <= TOLD_MS) return;
    this.#told = now;
    void showToast("已托管超过2次，取消托管失败");
  }

  /** Lies over the player's own cards, until they are ready for the next round. In a replay there is nothing to take back. */
  #cover(): void {
    const self = this.table.part(Seats).playerData.get(0);
    const isCovered = !!self?.tuoguan && !self.ready && !this.#isOver && !this.table.isReplay();
    this.table.node.need("TuoGuan").active = isCovered;
    this.table.part(Moves).take(isCovered);
  }
}
