/*
 * Reads real icons and small handmade drawings, and checks which become shapes and which null.
 */
import gear from "icon:fluent-emoji-flat/gear";
import envelope from "icon:fluent-emoji-flat/incoming-envelope";
import spade from "icon:game-icons/spades";
import { expect, it } from "vitest";
import { flatSvg } from "./svg";

const svg = (body: string) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32">${body}</svg>`;

it("reads icons as plain shapes, with the looks of the groups around them", () => {
  expect(flatSvg(gear)).toMatchObject({ width: 32, height: 32, shapes: [{ fill: "#b4acbc" }, {}, {}] });
  expect(flatSvg(spade)).toMatchObject({ width: 512, shapes: [{ fill: "currentColor" }] });
  const nested = flatSvg(
    svg(
      '<g fill="#f00" opacity=".5"><rect x="1" y="2" width="6" height="4"/><g opacity=".5"><path d="M0 0h1" fill="#00f"/></g></g><circle cx="4" cy="4" r="2"/>',
    ),
  );
  // The inner group's path has 0.5 * 0.5 = 0.25, and its own fill wins over the group's. The
  // circle stands after both groups have closed, so it is back to black and opaque.
  expect(nested?.shapes).toMatchObject([
    { data: "M1 2h6v4h-6v-4z", fill: "#f00", opacity: 0.5 },
    { fill: "#00f", opacity: 0.25 },
    { data: "M2 4a2 2 0 1 0 4 0a2 2 0 1 0 -4 0z", fill: "#000", opacity: 1 },
  ]);
});

it("leaves to the browser what needs more than shapes", () => {
  expect(flatSvg(envelope)).toBeNull();
  // One such element is enough for null: an unknown shape, a transform, or a fill that points
  // elsewhere.
  for (const body of [
    '<text x="1">字</text>',
    '<path d="M0 0" transform="rotate(3)"/>',
    '<path d="M0 0" fill="url(#a)"/>',
  ])
    expect(flatSvg(svg(body))).toBeNull();
});
