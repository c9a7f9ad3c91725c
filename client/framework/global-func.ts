import { director } from "#engine";
import { shuffled } from "#games/shared/random";
import * as goldText from "./gold-text";
import * as labelText from "./label-text";

/** How amounts, names and times are written everywhere, and a few small helpers. */
export const GlobalFunc = {
  ...goldText,
  ...labelText,

  /** Whether the screen has the shape that the scene was drawn for. */
  viewScale(): boolean {
    const shape = ({ width, height }: { width: number; height: number }) => (width / height).toFixed(2);
    return shape(director.screen) === shape(director.design);
  },

  /** Shuffles in place. */
  randomSort<T>(list: T[]): T[] {
    list.splice(0, list.length, ...shuffled(list, Math.random));
    return list;
  },
};
