import { BundleInfo } from "#client/config/bundle-info";
import { KivraDialog } from "#client/framework/dialogs/kivra-dialog";
import { GameSound } from "#client/framework/game-sound";
import type { RuleView } from "#client/rules/rule-view";
import type { Options, OptionTable } from "#games/shared/options/table";

/** The rules of the room, to be read. */
export class GameParams extends KivraDialog {
  static override __path = "res/prefabs/dialog/GameParams/GameParams";
  static override __bundle = BundleInfo.GAME;

  view!: RuleView;

  override setData(table: OptionTable, options: Options): this {
    this.view.show(table, options);
    return this;
  }

  onClose(): void {
    GameSound.playButtonClick();
    this.close();
  }
}
