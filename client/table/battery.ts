import { platform } from "#client/platform/platform";
import { type Color, Component, type ProgressBar } from "#engine";

/** With so little left, the player should think of a cable. */
const LOW = 0.2;

/** What is left in the device's battery, beside the time. It isn't shown where nobody knows. */
export class Battery extends Component {
  cell!: ProgressBar;
  /** With enough, and with little. */
  colors: readonly [Color, Color] = [0, 0];

  override onEnable(): void {
    void this.#look();
    this.schedule(this.#look, 60);
  }
  override onDisable(): void {
    this.unschedule(this.#look);
  }

  #look = async (): Promise<void> => {
    const left = await platform().battery?.();
    if (typeof left !== "number" || !this.isValid) return;
    this.cell.node.active = true;
    this.cell.progress = left;
    this.cell.bar!.node.color = this.colors[left > LOW ? 0 : 1];
  };
}
