/** What a player could not read or hit: the gallery names it below each picture. */
import {
  Button,
  director,
  EditBox,
  Label,
  type Matrix,
  type Node,
  Rect,
  Slider,
  Sprite,
  TextWidget,
  type Vec2,
} from "#engine";
import { isNear } from "#engine/view/sight";

/** A phone shows half of what is designed: with fewer units, a text can't be read there, nor a button be hit. */
const READABLE = 22;
const PRESSABLE = 56;

/** Units that nobody sees. */
const TOLERANCE = 1;

const EVERYWHERE = new Rect(-1e6, -1e6, 2e6, 2e6);

/** What kind of flaw it is, and an example. */
type Flaw = readonly ["too small" | "cut" | "sticks out" | "hard to hit", what: string];

/** Texts that are drawn too small, cut, or wider than what they lie on, and things too small to press. */
export function flawsBelow(root: Node): string[] {
  // Rows of a list share their names: one of them is enough.
  const flaws = new Map<string, string>();
  root.walk((node) => {
    if (!node.activeInHierarchy || node.opacity === 0) return false;
    for (const [kind, what] of [...textFlaws(node), ...pressFlaws(node)]) {
      const key = `${kind} ${node.path} ${node.name ? "" : what}`;
      if (!flaws.has(key)) flaws.set(key, `${kind}: ${what} at ${node.path}`);
    }
    return true;
  });
  return [...flaws.values()];
}

function textFlaws(node: Node): Flaw[] {
  const text = node.getComponent(TextWidget);
  if (!text?.enabled) return [];
  const { lines, width } = text.layout();
  const letters = lines.flatMap(({ spans }) => spans).filter(({ picture }) => picture === undefined);
  const drawn = letters.map((span) => span.text).join("");
  const box = boxOf(text, width);
  if (!drawn.trim() || !isNear(node, box)) return [];

  const matrix = node.worldMatrix;
  const size = Math.min(...letters.map(({ look }) => look.size)) * scaleOf(matrix);
  const plate = plateUnder(node, matrix.apply(box.center));
  const { x, right } = matrix.around(box);
  const beyond = Math.max(plate.x - x, right - plate.right);
  const quote = `"${drawn}"`;
  return [
    ...(size < READABLE - 0.05
      ? [["too small", `${quote} (${Number(size.toFixed(1))} units)`] as const]
      : []),
    ...(isCut(text, drawn) ? [["cut", quote] as const] : []),
    ...(beyond > TOLERANCE ? [["sticks out", `${quote} (${Math.round(beyond)} units)`] as const] : []),
  ];
}

/** Where the letters lie, in the node's space: its own box may be wider, or too narrow for a word. */
function boxOf({ node, align }: TextWidget, width: number): Rect {
  const { x, y, height } = node.box;
  const share = { left: 0, center: 0.5, right: 1 }[align];
  return new Rect(x + (node.width - width) * share, y, width, height);
}

function isCut(text: TextWidget, drawn: string): boolean {
  const letters = (string: string) => string.replace(/\s/g, "");
  // A password is drawn as dots.
  if (text instanceof EditBox) return letters(drawn).length < letters(text.string || text.placeholder).length;
  return text instanceof Label && letters(drawn) !== letters(text.string);
}

/** The picture around the text on which its middle lies; else the screen. */
function plateUnder(node: Node, middle: Vec2): Rect {
  for (let at = node.parent; at; at = at.parent) {
    // What scrolls may go on behind the edge.
    if (at.clip) return EVERYWHERE;
    const { worldBox } = at;
    if (at.getComponent(Sprite)?.picture && worldBox.contains(middle)) return worldBox;
  }
  return director.visible;
}

function pressFlaws(node: Node): Flaw[] {
  const target = node.getComponent(Button) ?? node.getComponent(EditBox) ?? node.getComponent(Slider);
  const { width, height } = node.worldBox;
  if (!target?.enabled || Math.min(width, height) > PRESSABLE - TOLERANCE || !isNear(node, node.box))
    return [];
  return [["hard to hit", `${Math.round(width)} x ${Math.round(height)} units`]];
}

const scaleOf = ({ a, b, c, d }: Matrix): number => Math.sqrt(Math.abs(a * d - b * c));
