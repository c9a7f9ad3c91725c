/*
 * Lists the rounds of one match, a RecordDetail to a row. RecordedGames opens the dialog and
 * passes the server's reply to `refreshDetaiData`, which shows `nothing` instead if there are no
 * rounds.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { KivraDialog } from "#client/framework/dialogs/kivra-dialog";
import { GameSound } from "#client/framework/game-sound";
import { showRows } from "#client/framework/show";
import { Question } from "#client/online/question";
import type { ListView, Node } from "#engine";
import type { RoundLog } from "#protocol/bodies/records";
import { RecordDetail } from "./record-detail";

/** The rounds of a match, each with the way to its replay. */
export class RecordShowDetail extends KivraDialog {
  static override __path = "dialog/record/RecordShowDetail";
  static override __bundle = BundleInfo.PREFABS1;

  list!: ListView;
  /** Seen while the list is empty. */
  nothing!: Node;

  refreshDetaiData({ rounds = [] }: { rounds?: readonly RoundLog[] }): void {
    // The rows share the Question of the dialog's node. They get index + 1, as rounds count from
    // 1: the row at index 0 is round 1.
    const question = this.node.need("", Question);
    showRows(
      this.list,
      rounds,
      (row, round, index) => row.need("", RecordDetail).initData(round, index + 1, question),
      ({ round_simple_logs = [] }) => RecordDetail.heightFor(round_simple_logs.length),
    );
    this.nothing.active = rounds.length === 0;
  }

  onBtnClose(): void {
    GameSound.playButtonClick();
    this.close();
  }
}
