/*
 * Hands a room's option table and the chosen options to a view, and keeps the caller's way to
 * further explanation for a tap. Until `setData` has run, that tap makes only its sound.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { KivraDialog } from "#client/framework/dialogs/kivra-dialog";
import { GameSound } from "#client/framework/game-sound";
import type { RuleView } from "#client/rules/rule-view";
import type { Node } from "#engine";
import type { Options, OptionTable } from "#games/shared/options/table";

/** The rules of the room, to be read. */
export class GameParams extends KivraDialog {
  static override __path = "res/prefabs/dialog/GameParams/GameParams";
  static override __bundle = BundleInfo.GAME;

  view!: RuleView;
  more!: Node;

  #tellMore: (() => void) | null = null;

  /** `tellMore` shows how the game is played at all. */
  override setData(table: OptionTable, options: Options, tellMore: (() => void) | null = null): this {
    this.view.show(table, options);
    this.#tellMore = tellMore;
    // Set both ways, so filling the dialog again without `tellMore` hides what an earlier call had
    // shown.
    this.more.active = tellMore !== null;
    return this;
  }

  onTellMore(): void {
    GameSound.playButtonClick();
    // The dialog doesn't close itself here; that is left to the callback.
    this.#tellMore?.();
  }

  onClose(): void {
    GameSound.playButtonClick();
    this.close();
  }
}
