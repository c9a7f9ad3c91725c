import { BundleInfo } from "#client/config/bundle-info";
import { DrawnDialog } from "#client/framework/dialogs/drawn-dialog";
import { GameSound } from "#client/framework/game-sound";
import type { GamePlayerData } from "#client/table/game-player-data";
import { Layout, ScrollView } from "#engine";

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
  #isList = true;

  /** Players look for the last trick. Another one may end while they do. */
  tell(view: HistoryView): void {
    this.#view = view;
    this.show({ ...view, isList: this.#isList });
    const tricks = this.content!.need("panel/view", ScrollView);
    tricks.content!.need("", Layout).layOut();
    tricks.scrollTo("right");
  }

  onKind(_: unknown, kind: string): void {
    GameSound.playButtonClick();
    this.#isList = kind === "list";
    this.tell(this.#view);
  }
}
