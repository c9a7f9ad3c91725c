/*
 * Turns an address with a number into an SVG picture, an animal icon on a coloured ground; the
 * number is a row of the table, so moving a row changes what an address shows.
 */
import bear from "icon:fluent-emoji-flat/bear";
import cat from "icon:fluent-emoji-flat/cat-face";
import dragon from "icon:fluent-emoji-flat/dragon-face";
import fox from "icon:fluent-emoji-flat/fox";
import frog from "icon:fluent-emoji-flat/frog";
import koala from "icon:fluent-emoji-flat/koala";
import lion from "icon:fluent-emoji-flat/lion";
import monkey from "icon:fluent-emoji-flat/monkey-face";
import panda from "icon:fluent-emoji-flat/panda";
import penguin from "icon:fluent-emoji-flat/penguin";
import rabbit from "icon:fluent-emoji-flat/rabbit-face";
import tiger from "icon:fluent-emoji-flat/tiger-face";

/** Each animal with the colour behind it. */
const heads: readonly (readonly [animal: string, ground: string])[] = [
  [panda, "#9fd8c4"],
  [fox, "#a8d8b9"],
  [tiger, "#a9d3ee"],
  [rabbit, "#f6c3c9"],
  [koala, "#f4e2a6"],
  [lion, "#b9dca0"],
  [monkey, "#f7d2a2"],
  [frog, "#f9ecc0"],
  [penguin, "#bfe0f2"],
  [bear, "#cfe5b4"],
  [cat, "#c9c3ea"],
  [dragon, "#fbd0bb"],
];

/** The head at an address of `headAddress`, as SVG text; undefined for any other address. */
export function headAt(address: string): string | undefined {
  // `/heads/1.svg` gives row 1, the fox. An address that doesn't match becomes NaN, and a number
  // past the last row, such as 99, finds nothing: both end as undefined.
  const head = heads[Number(/^\/heads\/(\d{1,3})\.svg$/.exec(address)?.[1] ?? Number.NaN)];
  if (!head) return undefined;
  const [animal, ground] = head;
  // The icon's own size gives way to a place: 14 + 100 + 14 fills the 128 of the view box.
  const placed = animal.replace(/ width="\d+" height="\d+"/, ' x="14" y="14" width="100" height="100"');
  return (
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 128 128" width="128" height="128">' +
    `<rect width="128" height="128" fill="${ground}"/>${placed}</svg>`
  );
}
