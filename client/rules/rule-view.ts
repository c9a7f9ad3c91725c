import { openDialog } from "#client/framework/dialogs/open-dialog";
import { showMessage } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { Component, EditBox, instantiate, type Node, type Prefab, TextWidget, Toggle } from "#engine";
import {
  changed,
  exchanged,
  isChosen,
  isOpen,
  isRead,
  isRowShown,
  isShown,
  pressed,
  stepped,
} from "#games/shared/options/choosing";
import type { Amount, Choice, Options, OptionTable, Row } from "#games/shared/options/table";
import { amountText, textOf } from "#games/shared/options/telling";
import { RoomTuoGuan } from "./room-tuo-guan";
import { RuleShift } from "./rule-shift";

/** Texts of this length need a larger box. */
const LONG_TEXT = 45;

/**
 * The options of a room as rows of marks, boxes and numbers. It shows what they are and tells what the player makes of
 * them; what follows from a choice is the table's affair.
 */
export class RuleView extends Component {
  /** Draws the rows of a table, with all that they may ever show. */
  rows!: (table: OptionTable) => Prefab;
  /** Gets the options that the player has chosen. Without it they can only be read. */
  onChange: ((options: Options) => void) | null = null;

  #table: OptionTable | null = null;
  #rows: Node | null = null;
  #options: Options = {};

  show(table: OptionTable, options: Options): void {
    this.#options = options;
    if (table !== this.#table) {
      this.#table = table;
      this.#rows?.destroy();
      this.#rows = this.node.addChild(instantiate(this.rows(table)));
    }
    for (const [i, row] of table.rows.entries()) this.#showRow(this.#rows!.need(`row${i}`), row);
  }

  #showRow(node: Node, row: Row): void {
    node.active = isRowShown(row, this.#options);
    if (row.amount) this.#showAmount(node.need("choices/amount"), row.amount);
    for (const [i, choice] of row.choices.entries()) {
      const place = node.need(`choices/choice${i}`);
      place.active = (this.onChange ? isShown : isRead)(row, choice, this.#options);
      this.#showChoice(place, choice);
    }
  }

  #showChoice(node: Node, choice: Choice): void {
    const toggle = node.need("", Toggle);
    const chosen = isChosen(choice, this.#options);
    toggle.isChecked = chosen;
    // What the game ticks for good looks so; whoever only reads sees it like the rest.
    toggle.greyWhenDisabled = !!this.onChange || choice.usable?.(this.#options) === false;
    toggle.interactable = !!this.onChange && isOpen(choice, this.#options);
    node.need("text", TextWidget).string = textOf(choice, this.#options);
    const more = node.find("more");
    if (!more) return;
    const hasNumber = choice.amount && !choice.amount.listed;
    more.active = chosen && (hasNumber || !!this.onChange);
    if (hasNumber) this.#showAmount(more, choice.amount!);
  }

  #showAmount(node: Node, amount: Amount): void {
    const value = node.need("value", TextWidget);
    value.string = amountText(amount, this.#options);
    if (value instanceof EditBox) value.interactable = !!this.onChange;
    for (const name of ["less", "more"]) node.need(name).active = !!this.onChange;
  }

  // --- what the player does; `place` says where: row/choice ---

  onChoice(_: unknown, place: string): void {
    const choice = this.#choiceAt(place)!;
    GameSound.playButtonClick();
    EditBox.focused?.blur();
    const before = isChosen(choice, this.#options);
    this.#change(pressed(this.#table!, this.#options, choice));
    if (choice.hint && !before && isChosen(choice, this.#options)) tell(choice.hint);
  }

  onLess(_: unknown, place: string): void {
    this.#step(place, -1);
  }
  onMore(_: unknown, place: string): void {
    this.#step(place, 1);
  }

  onTyped(box: EditBox, place: string): void {
    this.#change(
      changed(this.#table!, this.#options, this.#amountAt(place), Number(box.string || Number.NaN)),
    );
  }

  onTip(_: unknown, place: string): void {
    GameSound.playButtonClick();
    tell(this.#choiceAt(place)!.tip!);
  }

  /** Another card for a box, or a number from a list. */
  async onPick(_: unknown, place: string): Promise<void> {
    GameSound.playButtonClick();
    const choice = this.#choiceAt(place)!;
    const { card, key, amount } = choice;
    const table = this.#table!;
    if (card) {
      const taken = table.rows.flatMap(({ choices }) =>
        choices.flatMap((one) => (one.card ? Number(this.#options[one.key]) : [])),
      );
      const picker = await openDialog(RuleShift);
      picker?.setData(Number(this.#options[key]), taken, (code) =>
        this.#change(exchanged(table, this.#options, choice, code)),
      );
    } else {
      const picker = await openDialog(RoomTuoGuan);
      picker?.setData(amount!, Number(this.#options[amount!.key]), (number) =>
        this.#change(changed(table, this.#options, amount!, number)),
      );
    }
  }

  #step(place: string, direction: 1 | -1): void {
    GameSound.playButtonClick();
    // It goes on from what was typed.
    EditBox.focused?.blur();
    this.#change(stepped(this.#table!, this.#options, this.#amountAt(place), direction));
  }

  #change(options: Options): void {
    this.show(this.#table!, options);
    this.onChange!(options);
  }

  #choiceAt(place: string): Choice | undefined {
    const [row, choice] = place.split("/").map(Number);
    return this.#table!.rows[row!]!.choices[choice!];
  }

  #amountAt(place: string): Amount {
    return (this.#choiceAt(place) ?? this.#table!.rows[Number.parseInt(place, 10)])!.amount!;
  }
}

const tell = (text: string): void =>
  void showMessage({ title: "提示", text, ...(text.length > LONG_TEXT && { width: 900 }) });
