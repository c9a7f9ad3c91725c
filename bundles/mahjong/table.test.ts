import { expect, it } from "vitest";
import { SMessageController } from "#client/messages/s-message-controller";
import { surroundings } from "#client/messages/surroundings";
import { dialLocal } from "#client/messages/w-socket";
import { director, instantiateScene, type Node, TouchInput, type Vec2, vec } from "#engine";
import { startStage } from "#engine/testing";
import scene, { samples } from "./scenes/MJ";

const SCREENS = {
  phone: { width: 844, height: 390 },
  tablet: { width: 1024, height: 768 },
  desktop: { width: 1920, height: 1080 },
};

const cornersOf = (node: Node): Vec2[] => {
  const { x, y, right, top } = node.box;
  return [vec(x, y), vec(right, y), vec(right, top), vec(x, top)].map((point) => node.toWorld(point));
};

/** How far two quadrangles reach into each other; below 0 when they are apart. */
function overlap(one: readonly Vec2[], two: readonly Vec2[]): number {
  const depths = [one, two].flatMap((corners) =>
    corners.slice(0, 2).map(({ x, y }, i) => {
      const next = corners[i + 1]!;
      const length = Math.hypot(next.x - x, next.y - y);
      const along = (point: Vec2) => (point.x * (y - next.y) + point.y * (next.x - x)) / length;
      const [a, b] = [one.map(along), two.map(along)];
      return Math.min(Math.max(...a) - Math.min(...b), Math.max(...b) - Math.min(...a));
    }),
  );
  return Math.min(...depths);
}

/** Everything that must stay readable, by what it belongs to: "hand1" are the hand and the melds to the right. */
function thingsOf(root: Node): [name: string, corners: readonly Vec2[]][] {
  const tiles = [root.need("tiles"), root.need("ownRow/laid"), root.need("ownRow/hand")].flatMap((row) =>
    row.children.map((tile) => [tile.name.split(".")[0]!.replace("meld", "hand"), tile] as const),
  );
  const seats = [0, 1, 2, 3]
    .map((seat) => root.need(`Player${seat}`))
    .filter(({ active }) => active)
    .flatMap((seat) => ["nickbg", "head"].map((part) => [seat.name, seat.need(part)] as const));
  const bars = ["lefttop", "middle", "right/btn_wanfa", "right/btn_more", "right/chat"].map(
    (path) => [path, root.need(path)] as const,
  );
  // What others have just thrown lies there large, and buttons keep off the discards.
  const more = ["thrown", BUTTONS].flatMap((path) =>
    (root.find(path)?.children ?? []).map((node) => [path, node] as const),
  );
  return [...tiles, ...seats, ...bars, ...more].map(([name, node]) => [
    name.startsWith("tile") ? "hand0" : name,
    cornersOf(node),
  ]);
}

const BUTTONS = "choices/buttons/row";
/** Buttons may lie on the jade backs of the own tiles, which stand above their faces. Round ones have no corners. */
const [BACKS, CORNERS] = [22, 14];
const roomFor = (name: string, other: string) => (other !== BUTTONS ? 0 : name === "hand0" ? BACKS : CORNERS);

/** A round from the samples, as it is seen. */
function seenOn(screen: keyof typeof SCREENS, sample: keyof typeof samples): Node {
  const { clock } = startStage();
  // A server that never answers.
  surroundings.dial = dialLocal(() => true);
  SMessageController.getInstance().conn();
  director.screen = SCREENS[screen];
  const table = instantiateScene(scene);
  director.runScene(table);
  clock.advance(20);
  samples[sample](table);
  clock.advance(500);
  return table;
}

it("lets one look under the discards that lie on others, while a finger rests on the table", () => {
  const table = seenOn("phone", "longestOfThree");
  const clear = () => table.need("tiles").children.filter(({ opacity }) => opacity < 50).length;
  const touches = new TouchInput(() => table);
  const { center } = table.need("tiles/discards0.0.24").worldBox;
  touches.start(1, center);
  // 34 each: 24 of the player's own have a place, and 32 at the sides.
  expect(clear()).toBe(14);
  touches.end(1, center);
  expect(clear()).toBe(0);
});

it.each(
  Object.keys(SCREENS).flatMap((screen) =>
    (
      [
        "long",
        "longest",
        "flatLongest",
        "longestOfThree",
        "flatLongestOfThree",
        "longestOfTwo",
        "flatLongestOfTwo",
      ] as const
    ).map((sample) => [screen as keyof typeof SCREENS, sample] as const),
  ),
)("on a %s nothing covers anything in the %s round", (screen, sample) => {
  const things = thingsOf(seenOn(screen, sample));
  expect(things.filter(([name]) => name.startsWith("discards")).length).toBeGreaterThan(80);
  const covered = things.flatMap(([name, corners], i) =>
    things
      .slice(i + 1)
      .map(([other, others]) => [name, other, Math.round(overlap(corners, others))] as const)
      .filter(([, other, depth]) => other !== name && depth > roomFor(name, other)),
  );
  expect([...new Set(covered.map(String))]).toEqual([]);
});
