import { BundleInfo } from "#client/config/bundle-info";
import { DrawnDialog } from "#client/framework/dialogs/drawn-dialog";
import { GameSound } from "#client/framework/game-sound";
import type { GamePlayerData } from "#client/table/game-player-data";

/** All tricks of the round that are over. */
export interface HistoryView {
  rows: readonly {
    player: GamePlayerData;
    isBanker: boolean;
    /** trick by trick */
    plays: readonly { cards: readonly number[]; hasWon: boolean }[];
  }[];
}

/** Shows who has played what: trick by trick, or all cards of each player side by side. */
export class TrickHistory extends DrawnDialog<HistoryView & { isList: boolean }> {
  static override __path = "history";
  static override __bundle = BundleInfo.SDH;

  #view!: HistoryView;

  open(view: HistoryView): void {
    this.#view = view;
    this.show({ ...view, isList: true });
  }

  onKind(_: unknown, kind: string): void {
    GameSound.playButtonClick();
    this.show({ ...this.#view, isList: kind === "list" });
  }
}
