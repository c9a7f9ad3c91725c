import {
  Button,
  Component,
  clamp,
  type Node,
  onTouch,
  type Timer,
  type Touch,
  type Vec2,
  vec,
} from "#engine";

/** Two millimetres on a phone, and a little more. */
const NEAR = 28;
/** Not 不叫 and its like: above them lies what the player can choose in their place. */
const PRESSED_FROM_ABOVE = ["buyao", "tishi", "chupai", "maipai"];

/**
 * The table around the buttons of a turn. A finger that has just missed one lowers no cards, and right above those with
 * which the player plays it presses them. Not below: chosen cards may stand there, and who wants one down would play them.
 * Cards and questions beside the buttons lie in front of the table, and take their fingers themselves.
 */
export class ButtonMargin extends Component {
  #touches: Timer | null = null;
  #meant: Node | null = null;

  override onEnable(): void {
    this.#touches = onTouch(this.node, {
      // Before the hand, which lowers its cards.
      capture: true,
      start: (touch) => this.#press(touch),
      end: (touch) => this.#lift(touch),
    });
  }

  override onDisable(): void {
    this.#touches?.stop();
  }

  #press(touch: Touch): void {
    const row = this.node.parent!.find("OperationBtnManager0");
    const buttons = row?.children.filter((node) => node.activeInHierarchy && node.getComponent(Button)) ?? [];
    const missed = buttons.filter((button) => {
      const { x, y } = wayFrom(button, touch.point);
      return Math.max(Math.abs(x), Math.abs(y)) <= NEAR;
    });
    this.#meant = missed.find((button) => isFor(button, touch)) ?? null;
    if (missed.length) touch.stop();
  }

  #lift(touch: Touch): void {
    const button = this.#meant;
    if (button?.activeInHierarchy && isFor(button, touch)) button.need("", Button).click(touch);
  }
}

function isFor(button: Node, { point }: Touch): boolean {
  const { x, y } = wayFrom(button, point);
  return PRESSED_FROM_ABOVE.includes(button.name) && x === 0 && y >= 0 && y <= NEAR;
}

/** How far the point is from the button's edge; nothing where it's on the button. */
function wayFrom(button: Node, point: Vec2): Vec2 {
  const { x, y } = button.fromWorld(point);
  const { box } = button;
  return vec(x - clamp(x, box.x, box.right), y - clamp(y, box.y, box.top));
}
