/*
 * Checks that PosterWall reaches all four edges of its wall with the right number of rows, and
 * that no two posters overlap.
 */
import { expect, it } from "vitest";
import { instantiate } from "#engine";
import { startStage } from "#engine/testing";
import { PosterWall } from "./poster-wall";

const GAME_NAMES = ["a", "b", "c", "d", "e", "f"];

// Width, height, games shown, rows expected. 1570 / 515 is above 1.9, so two rows; 1282 / 766 is
// about 1.67, so three, unless only two posters hang beside the first.
it.each([
  ["a phone", 1570, 515, 6, 2],
  ["a tablet", 1282, 766, 6, 3],
  ["a tablet with fewer games", 1282, 766, 3, 2],
  ["one game", 1282, 515, 1, 1],
])("fills the wall of %s with posters that don't touch", (_, width, height, games, rows) => {
  const { clock, scene } = startStage();
  const wall = instantiate(
    <node width={1000} height={400}>
      <node name="posters">
        <PosterWall />
        {GAME_NAMES.map((name, i) => (
          <node name={name} active={i < games} />
        ))}
      </node>
    </node>,
  );
  scene.addChild(wall);
  clock.advance(20);
  // Resized after the start, so the "size" listener is tested too.
  wall.setSize(width, height);

  const boxes = wall
    .need("posters")
    .children.filter(({ active }) => active)
    .map((poster) => poster.boundingBox);
  const edges = (of: (box: (typeof boxes)[number]) => number) => boxes.map((box) => Math.round(of(box)));
  expect([Math.min(...edges((box) => box.x)), Math.max(...edges((box) => box.right))]).toEqual([
    -width / 2,
    width / 2,
  ]);
  expect(Math.min(...edges((box) => box.y))).toBe(Math.round(-height / 2));
  // The first poster shares its top with the upper row, so it adds none.
  expect(new Set(edges((box) => box.top)).size).toBe(rows);
  for (const [i, box] of boxes.entries())
    expect(boxes.slice(i + 1).filter((other) => box.intersects(other))).toEqual([]);
});
