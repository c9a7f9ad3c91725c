import * as goldText from "./gold-text";
import * as labelText from "./label-text";

/** How amounts, names and times are written everywhere. */
export const GlobalFunc = { ...goldText, ...labelText };
