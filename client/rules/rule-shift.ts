import { BundleInfo } from "#client/config/bundle-info";
import { KivraDialog } from "#client/framework/dialogs/kivra-dialog";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import type { ToggleGroup } from "#engine";
import { faceOf, suitOf } from "#games/shared/poker/cards";

/** Chooses a card by its suit and its face. */
export class RuleShift extends KivraDialog {
  static override __path = "dialog/createroom/RuleShift";
  static override __bundle = BundleInfo.PREFABS1;

  /** The four suits and the thirteen faces, in the order of the codes. */
  conColor!: ToggleGroup;
  conValue!: ToggleGroup;

  #taken: readonly number[] = [];
  #choose: (card: number) => void = () => {};

  /** Cards that are `taken` can't be chosen. */
  override setData(card: number, taken: readonly number[], choose: (card: number) => void): this {
    this.#taken = taken;
    this.#choose = choose;
    this.conColor.toggles[suitOf(card) >> 4]!.isChecked = true;
    this.conValue.toggles[Math.max(1, faceOf(card)) - 1]!.isChecked = true;
    return this;
  }

  onSure(): void {
    GameSound.playButtonClick();
    const [suit, face] = [this.conColor, this.conValue].map(({ toggles, checked }) =>
      toggles.indexOf(checked!),
    );
    const card = 16 * suit! + face! + 1;
    if (this.#taken.includes(card)) {
      void showToast("已有相同的码牌牌型");
      return;
    }
    this.#choose(card);
    this.close();
  }

  onClose(): void {
    GameSound.playButtonClick();
    this.close();
  }
}
