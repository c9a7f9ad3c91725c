import type { Pen } from "#engine";
import { metal, red, SHINING, WIRE } from "./materials";

/** A paper lantern in a box of 96 units. The first screen shows it, so it comes without the other icons. */
export const lantern = (pen: Pen): void => {
  pen.path("M48 78V95M41 80V90M55 80V90", { edge: SHINING[1], edgeWidth: 4 });
  pen.path("M48 11C20 11 7 27 7 43S20 75 48 75 89 59 89 43 76 11 48 11Z", { height: 86, ...red });
  pen.path("M48 11C32 18 28 31 28 43S32 68 48 75M48 11C64 18 68 31 68 43S64 68 48 75", {
    ...WIRE,
    edgeWidth: 2.5,
  });
  pen.box(32, 3, 32, 12, { radius: 4, ...metal });
  pen.box(32, 71, 32, 12, { radius: 4, ...metal });
};
