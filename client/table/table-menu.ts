import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { AutoPlay } from "./auto-play";
import { Backgrounds } from "./backgrounds";
import { GameSetting } from "./game-setting";
import { MoreMenu } from "./more-menu";
import { Readiness } from "./readiness";
import { RoomRules } from "./room-rules";
import { Seats } from "./seats";
import { type Operations, TablePart } from "./table-part";

/** The menu behind the table's gear. */
export class TableMenu extends TablePart {
  /** When it offers which entry. */
  protected readonly entries: Readonly<Record<string, () => boolean>> = {
    Dismiss: () => this.table.isSrf() && !this.#isGuest,
    quit: () => !this.table.isSrf() || this.#isGuest,
    wanfa: () => this.table.isSrf() && this.table.part(RoomRules).optionTable !== undefined,
    set: () => true,
    tuoguan: () => this.table.part(AutoPlay).isOffered,
    change: () => this.table.part(Backgrounds).choice !== null,
  };

  /** Until their first round, a friend's guest just goes; the room stays. */
  get #isGuest(): boolean {
    const { isNew, master } = this.table.part(Seats).self;
    return this.table.isSrf() && (isNew || (!this.table.room.cur_ju && !master));
  }

  override get operations(): Operations {
    return {
      menu: () => {
        const names = Object.keys(this.entries).filter((name) => this.entries[name]!());
        // Nobody leaves others alone in the middle of a round for gold. Whoever tries reads so.
        const { isOver, isBetween } = this.table.part(Readiness);
        const refused = isOver || this.#isGuest ? [] : ["quit"];
        // There is nothing to play for anybody yet.
        if (isBetween) refused.push("tuoguan");
        DialogHelper.getDialog(MoreMenu)?.setData(names, this.table.node.need("right/btn_more"), refused);
      },
      settings: () => void DialogHelper.getDialog(GameSetting)?.setData(this.table.settings),
    };
  }

  /** Whoever is dealt their first cards while they look at the way out can't just go any more. */
  override resetUI(): void {
    const menu = DialogHelper.find(MoreMenu);
    if (menu && this.#isGuest) menu.close();
  }

  /** The rules have a button of their own, too; in a gold room it's the only one. */
  override build(): void {
    const { table } = this;
    table.node.need("right/btn_wanfa").active = this.entries.wanfa!() || table.isGold();
  }
}
