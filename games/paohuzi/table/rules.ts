import { RoomRules } from "#client/table/room-rules";
import { optionTableOf } from "#games/option-tables";
import type { OptionTable } from "#games/shared/options/table";
import { gameOf } from "#protocol/const";
import { optionsLike } from "../rules/relatives";

/** Each town's gold rooms play in their own way, which nobody could guess from the general rules. */
export class PaohuziRules extends RoomRules {
  protected override readonly tellsGoldRules = true;

  override get optionTable(): OptionTable | undefined {
    const { main_type, sub_type } = this.table.room;
    return optionTableOf(gameOf(main_type, optionsLike(sub_type))?.subID);
  }
}
