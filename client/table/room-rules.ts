/*
 * Answers the rules operation with one of two dialogs: the options of this room, or the page about
 * its game. Nothing is stored here: the option table and the options are worked out from the
 * table's room and params at each reading, so they follow what changes there.
 */
import { HostConfig } from "#client/config/host-config";
import { openDialog } from "#client/framework/dialogs/open-dialog";
import { withVoice } from "#client/hall/create-room/voice-rules";
import { GameRule } from "#client/hall/rules/game-rule";
import { optionTableOf } from "#games/option-tables";
import { beginning } from "#games/shared/options/choosing";
import type { Options, OptionTable } from "#games/shared/options/table";
import { heldRules, rulesTold } from "#games/shared/options/telling";
import { gameOf } from "#protocol/const";
import { GameParams } from "./game-params";
import { OperationName } from "./operation-name";
import { type Operations, TablePart } from "./table-part";

/** By which rules the room is played, as its creator has chosen them. In gold rooms they are the game's own. */
export class RoomRules extends TablePart {
  override get operations(): Operations {
    return {
      [OperationName.RULES]: async () => {
        const { options, optionTable, table } = this;
        const isGold = table.isGold();
        // Without an option table there is nothing to list, so the game's page opens at once. A
        // gold room with tellsGoldRules lists its held rules first, and the callback leads on to
        // that page.
        if (!optionTable || (isGold && !table.tellsGoldRules)) await this.#tellGame();
        else if (!isGold) (await openDialog(GameParams))?.setData(withVoice(optionTable), options);
        else
          (await openDialog(GameParams))?.setData(
            heldRules(optionTable, options),
            options,
            () => void this.#tellGame(),
          );
      },
    };
  }

  /** How the game is played here. Some are for gold only: then the game that they come from knows what can be chosen. */
  async #tellGame(): Promise<void> {
    const { params, room } = this.table;
    const game = gameOf(room.main_type, room.sub_type);
    // A game that isn't found opens no dialog, and without a page nothing more happens.
    const page = game && (await openDialog(GameRule));
    if (!page) return;
    const table = this.optionTable ?? optionTableOf(HostConfig.changeSubID(game.subID));
    // The page gets a copy, so that setting an entry there leaves the table's params as they are.
    if (this.table.isGold()) page.setRoom(game.subID, { table, params: { ...params } });
    else page.setSelType(game.subID);
  }

  get optionTable(): OptionTable | undefined {
    const { main_type, sub_type } = this.table.room;
    return optionTableOf(gameOf(main_type, sub_type)?.subID);
  }

  get options(): Options {
    const { total_ju, count_limit } = this.table.room;
    // The room's total_ju and count_limit come last and so win over entries of the same name in
    // params.
    return this.optionTable
      ? beginning(withVoice(this.optionTable), { ...this.table.params, total_ju, count_limit })
      : {};
  }

  get texts(): readonly string[] {
    return this.optionTable ? rulesTold(this.optionTable, this.options) : [];
  }
}
