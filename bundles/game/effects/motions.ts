/** What the things do that players show each other. Each movement takes about a second, and can be joined by others. */
import { type Clip, type Node, type Numbers, tween, vec } from "#engine";

export const together =
  (...clips: readonly Clip[]): Clip =>
  (node) =>
    clips.flatMap((clip) => clip(node));

/** To one side, to the other and back, some times over. */
export const sway =
  (amounts: Numbers<Node>, times = 2, seconds = 0.8): Clip =>
  (node) => {
    const by = (share: number) =>
      Object.fromEntries(Object.entries(amounts).map(([name, amount]) => [name, share * amount]));
    const quarter = seconds / times / 4;
    return tween(node)
      .by(quarter, by(1), "sineOut")
      .by(2 * quarter, by(-2), "sineInOut")
      .by(quarter, by(1), "sineIn")
      .repeat(times);
  };

/** Grows and shrinks again. */
export const swell =
  (scale: number, times = 1, seconds = 0.8): Clip =>
  (node) => {
    const half = seconds / times / 2;
    return tween(node).to(half, { scale }, "sineOut").to(half, { scale: 1 }, "sineIn").repeat(times);
  };

export const hop =
  (height: number, times = 2): Clip =>
  (node) =>
    tween(node).jump(0.8, height, times);

/** Over, and it stays so. */
export const turn =
  (angle: number, seconds = 0.6): Clip =>
  (node) =>
    tween(node).delay(0.15).by(seconds, { angle }, "backOut");

/** The small pieces on a thing fly apart; those that fall do so in a bow. */
export const scatter =
  (reach: number, fall = 0, seconds = 0.8): Clip =>
  (node) =>
    node.children.map((piece, i, all) => {
      const way = (2 * Math.PI * (i + 0.5)) / all.length;
      const goal = vec(reach * Math.cos(way), reach * Math.sin(way));
      const bend = vec(goal.x * 0.7, goal.y + fall);
      return tween(piece).parallel(
        tween(piece).bezier(seconds, [bend, vec(goal.x, goal.y - fall)], "quadOut"),
        tween(piece)
          .delay(seconds / 2)
          .to(seconds / 2, { opacity: 0 }),
      );
    });

/** The small pieces rise one after the other, or fall with a negative height, as long as somebody watches. */
export const stream =
  (height: number, width: number, seconds = 1.4): Clip =>
  (node) =>
    node.children.map((piece, i, all) => {
      const x = ((((i * 3) % all.length) + 0.5) / all.length - 0.5) * width;
      const round = tween(piece)
        .set({ x, y: -height / 2, opacity: 0 })
        .parallel(
          tween(piece).by(seconds, { y: height }),
          tween(piece)
            .to(seconds / 4, { opacity: 255 })
            .delay(seconds / 2)
            .to(seconds / 4, { opacity: 0 }),
        )
        .forever();
      return tween(piece)
        .set({ opacity: 0 })
        .delay((i / all.length) * seconds)
        .append(round);
    });

const RIFFLE_SECONDS = 0.7;

/** Cards part into two piles and fall together again, one from each side in turn. */
export const riffle =
  (seconds: number): Clip =>
  (node) =>
    node.children.map((card, i, all) => {
      const x = i % 2 ? 130 : -130;
      const after = (i / all.length) * 0.25;
      return tween(card)
        .set({ x: 0, y: i * 2, angle: 0 })
        .to(0.15, { x, angle: x / -16 }, "quadOut")
        .delay(after)
        .to(0.2, { x: 0, angle: 0 }, "quadIn")
        .delay(RIFFLE_SECONDS - 0.35 - after)
        .repeat(Math.floor(seconds / RIFFLE_SECONDS));
    });
