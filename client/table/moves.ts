import { Arrival, Button, Layout, type Node } from "#engine";
import { OperationName } from "./operation-name";
import { TablePart } from "./table-part";

/** Where buttons are: the row below the middle, and in some games a further one for calls beside the player's cards. */
const ROWS = ["OperationBtnManager0", "callButtons"];
const { READY, START, INVITE, PARTNER, SHUFFLE } = OperationName;
/** What is no move in the game: the player does it themselves, even if the server plays for them. */
const BETWEEN_ROUNDS: readonly string[] = [READY, START, INVITE, PARTNER, SHUFFLE];

/**
 * What the player can do now: a row of buttons. Each button has the name of its operation (`OperationName`), and the
 * press leads to whichever part knows that operation.
 */
export class Moves extends TablePart {
  #rows: readonly Node[] = [];
  #buttons: readonly Node[] = [];
  #offered: readonly string[] = [];
  #idle: readonly string[] = [];
  #areTaken = false;

  override start(): void {
    this.#rows = ROWS.flatMap((row) => this.table.node.find(row) ?? []);
    const buttons = this.#rows.flatMap(({ children }) => children);
    this.#buttons = buttons.filter((node) => node.getComponent(Button));
    this.offer([]);
  }

  override resetUI(): void {
    this.offer([]);
  }

  /** There is something to do. */
  get isOffering(): boolean {
    return this.#offered.length > 0;
  }

  /** Offers these operations, in place of those before. Idle ones only keep their place, so that no other comes there. */
  offer(names: readonly string[], idle: readonly string[] = []): void {
    const before = String(this.#offered);
    this.#offered = [...names, ...idle].sort();
    this.#idle = idle;
    this.#show();
    // Between the rounds they come and go with the players, and lie where others were.
    const isOther = String(this.#offered) !== before;
    if (isOther && names.some((name) => BETWEEN_ROUNDS.includes(name))) this.ignoreSecondTap();
  }

  /** A finger that comes down twice has meant what it pressed first. */
  ignoreSecondTap(): void {
    Arrival.of(this.#rows[0]!);
  }

  /** The server takes the player's moves for them, or no longer. */
  take(areTaken: boolean): void {
    this.#areTaken = areTaken;
    this.#show();
  }

  /** In a replay there is nothing to do. */
  #show(): void {
    const isLive = !this.table.isReplay();
    for (const button of this.#buttons) {
      const isBetween = BETWEEN_ROUNDS.includes(button.name);
      button.active = isLive && (isBetween || !this.#areTaken) && this.#offered.includes(button.name);
      // The games have their own reasons to make a move's button grey.
      if (isBetween) button.need("", Button).interactable = !this.#idle.includes(button.name);
    }
    // A finger that comes down in this very moment finds the button that is seen next.
    for (const row of this.#rows) row.getComponent(Layout)?.layOut();
  }
}
