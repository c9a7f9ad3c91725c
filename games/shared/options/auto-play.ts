import { radioRow } from "./rows";
import type { Row } from "./table";

/**
 * When the server plays for somebody who takes too long. The games say it in different words; `tuo_guan` is 1 in all of
 * them as soon as the player has chosen a delay.
 */

/** One of a few delays in seconds. `none` is what stands for no auto-play. */
const delayRow = (none: number, delays: readonly (readonly [number, string])[]): Row<"auto_time"> =>
  radioRow("托管", "auto_time", [[none, "不托管", { untold: true }], ...delays], {
    sends: ({ auto_time }) => ({ tuo_guan: Number(auto_time !== none) }),
  });

export const delaysRow = delayRow(10, [
  [60, "60秒"],
  [120, "120秒"],
  [180, "180秒"],
]);

export const lateRow = delayRow(15, [[210, "托管"]]);

/** Any delay up to five minutes. */
export const anyDelayRow = radioRow("托管", "tuo_guan", [
  [0, "不托管", { untold: true }],
  [
    1,
    ({ auto_time }) => `超${auto_time}秒托管`,
    { amount: { key: "auto_time", least: 15, most: 300, step: 15, listed: true, keeps: true } },
  ],
]);

/** There is none. */
export const noDelayRow = radioRow("托管", "tuo_guan", [[0, "不托管", { untold: true }]]);
