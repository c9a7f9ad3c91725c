/*
 * Puts counters around the context's draw methods and the director's `frame`, and writes them to
 * the page twice a second. Both wrappers add to the same four numbers: a frame counts as drawn
 * when `calls` is higher after it than before. The report sets them back to zero, so each one
 * covers only its own stretch of time.
 */
import type { Director } from "../core/director";

const REFRESH_MS = 500;

/**
 * For developers: how the frames fare, in a corner of the page. `?statistics` in the page's address brings it up.
 * "Drawn" are the frames in which anything changed.
 */
export function showStatistics(director: Director, gl: WebGL2RenderingContext): void {
  const board = document.createElement("pre");
  board.style.cssText =
    "position:fixed;left:0;bottom:0;margin:0;padding:4px 8px;font:12px/1.4 monospace;color:#ffe9b0;background:#000a;pointer-events:none";
  document.body.append(board);

  let [frames, drawn, spent, calls] = [0, 0, 0, 0];
  for (const name of [
    "drawElements",
    "drawArrays",
    "drawElementsInstanced",
    "drawArraysInstanced",
  ] as const) {
    // Bound before the name is overwritten: the browser's methods work only on their own context.
    const draw = gl[name].bind(gl) as (...args: number[]) => void;
    (gl as unknown as Record<string, typeof draw>)[name] = (...args) => {
      calls += 1;
      draw(...args);
    };
  }
  const frame = director.frame.bind(director);
  director.frame = (seconds) => {
    const [begun, before] = [director.clock.elapsed(), calls];
    frame(seconds);
    spent += director.clock.elapsed() - begun;
    frames += 1;
    if (calls > before) drawn += 1;
  };
  director.clock.every(REFRESH_MS, () => {
    let nodes = 0;
    director.scene?.walk((node) => {
      nodes += 1;
      return node.active;
    });
    // 30 frames in 500 ms, times 2, are 60 a second.
    const rate = 1000 / REFRESH_MS;
    board.textContent = [
      `${frames * rate} frames/s, ${drawn * rate} drawn`,
      `${(spent / Math.max(1, frames)).toFixed(1)} ms a frame`,
      `${Math.round(calls / Math.max(1, drawn))} draw calls`,
      `${nodes} nodes`,
    ].join("\n");
    [frames, drawn, spent, calls] = [0, 0, 0, 0];
  });
}
