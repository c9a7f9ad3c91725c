/*
 * Fills a list with the numbers that an amount allows, ticks the present one and hands the chosen
 * one to the caller before closing. `setData` has to come first: until then choosing a number has
 * no effect but the click and the closing.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { KivraDialog } from "#client/framework/dialogs/kivra-dialog";
import { GameSound } from "#client/framework/game-sound";
import { showRows } from "#client/framework/show";
import { Label, type ListView, Toggle } from "#engine";
import type { Amount } from "#games/shared/options/table";

/** All that a number may be: after how many seconds the server plays for somebody. */
export class RoomTuoGuan extends KivraDialog {
  static override __path = "dialog/createroom/RoomTuoGuan";
  static override __bundle = BundleInfo.PREFABS1;

  list!: ListView;
  #choose: (number: number) => void = () => {};

  override setData({ least, most, step }: Amount, now: number, choose: (number: number) => void): this {
    this.#choose = choose;
    // Both ends count, hence the + 1: least 60, most 180 and step 60 give 60, 120 and 180.
    const numbers = Array.from({ length: (most - least) / step + 1 }, (_, i) => least + i * step);
    showRows(this.list, numbers, (row, number) => {
      row.need("text", Label).string = `${number}秒`;
      const toggle = row.need("", Toggle);
      toggle.data = String(number);
      toggle.isChecked = number === now;
    });
    return this;
  }

  onSelTime(_: unknown, number: string): void {
    GameSound.playButtonClick();
    this.#choose(Number(number));
    this.close();
  }
}
