import { Component, instantiate, type Prefab, tween } from "#engine";

/** What everybody has: a row for each player or side, a number for each title. */
export interface Scores {
  titles: readonly string[];
  rows: readonly { name: string; numbers: readonly number[]; cards?: readonly number[] }[];
}

/** Draws attention to a number that has changed. */
const PULSE = { scale: 1.2, seconds: 0.2 };

/** Tells all the time what everybody has. */
export class ScoreBoard extends Component {
  /** Each number stands on a node with the name of its row and column: "0 2". */
  draw: ((scores: Scores) => Prefab) | null = null;

  #shown: Scores | null = null;

  show(scores: Scores | null): void {
    const before = this.#shown;
    if (JSON.stringify(scores) === JSON.stringify(before)) return;
    this.#shown = scores;
    const { node } = this;
    node.destroyChildren();
    if (!scores) return;
    const board = node.addChild(instantiate(this.draw!(scores)));
    for (const [i, { numbers }] of scores.rows.entries())
      for (const [column, number] of numbers.entries())
        if ((before?.rows[i]?.numbers[column] ?? number) !== number)
          tween(board.need(`${i} ${column}`))
            .to(PULSE.seconds, { scale: PULSE.scale })
            .to(PULSE.seconds, { scale: 1 })
            .start();
  }
}
