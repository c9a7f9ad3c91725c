/*
 * Plays a finger on a staged `OwnHand` and checks which tile is lifted and which codes `played`
 * emits. Each test starts from a fresh stage with `TURN` on show, and a virtual clock stands in
 * for waiting. `touch` makes one whole gesture and lets its motion finish, so gestures can follow
 * one another.
 */
import { beforeEach, expect, it } from "vitest";
import { instantiate, type Node, TouchInput } from "#engine";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { recordSounds, startStage } from "#engine/testing";
import { OwnHand, type OwnTiles } from "./own-hand";

const tile = () => (
  <node width={76} height={118}>
    <node name="ting1" />
    <node name="ting2" />
    <node name="wild" />
    <node name="back" />
  </node>
);
const table = (
  <node name="hand" width={1160} height={176} y={-290}>
    <OwnHand tile={tile} />
  </node>
);

/**
 * Without melds, slot numbers are indexes into `codes`: slot 2 is the locked tile, and slots 0 and
 * 1 are the equal pair.
 */
const TURN: OwnTiles = {
  codes: [1, 1, 2, 3, 4, 5, 6, 7, 8, 9, 17, 18, 19, 41],
  melds: 0,
  mayPlay: true,
  locked: [2],
  wild: [],
  marks: new Map(),
};

let clock: VirtualClock;
let hand: OwnHand;
let node: Node;
let finger: TouchInput;
let played: number[];

beforeEach(() => {
  const stage = startStage({ width: 1280, height: 720 });
  clock = stage.clock;
  recordSounds();
  node = stage.scene.addChild(instantiate(table));
  finger = new TouchInput(() => stage.scene);
  hand = node.need("", OwnHand);
  played = [];
  hand.played.add((code) => played.push(code));
  hand.show(TURN);
  clock.advance(1000);
});

/** From the middle of a tile over other places, counted from there, to where the finger is lifted. */
function touch(slot: number, ...ways: readonly [x: number, y: number][]): void {
  // Looked up anew for each touch, because names follow the slots and a lifted tile stands higher.
  const start = node.need(`tile${slot}`).worldPosition;
  finger.start(1, start);
  let end = start;
  for (const [x, y] of ways) {
    end = { x: start.x + x, y: start.y + y } as typeof start;
    finger.move(1, end);
  }
  finger.end(1, end);
  clock.advance(1000);
}

it("lifts a tile with a tap, and plays it with another one", () => {
  touch(13);
  expect([hand.raised, played]).toEqual([41, []]);
  touch(3);
  expect([hand.raised, played]).toEqual([3, []]);
  touch(3);
  expect(played).toEqual([3]);
});

it("plays what is pulled out, and takes back what is not pulled far enough", () => {
  // At 60 the finger is above half a tile (59), so the tile follows it; 80 stays below the 92 that
  // playing takes.
  touch(5, [10, 60], [40, 80]);
  expect(played).toEqual([]);
  const { x, y } = node.need("tile5");
  touch(5, [10, 60], [40, 140]);
  expect(played).toEqual([5]);
  clock.advance(1000);
  // Nobody has taken the tile out of the hand: the server might not allow it.
  expect(node.need("tile5")).toMatchObject({ x, y });
});

it("leaves nothing lifted when one of two equal tiles has gone", () => {
  // Answers the play at once, while the finger's lift is still being handled. The tile played must
  // be the one to go; if its twin went instead, the raised one would stay up.
  hand.played.add(() => hand.show({ ...TURN, codes: TURN.codes.slice(1), mayPlay: false }));
  for (const _ of [1, 2]) touch(0);
  expect([played, hand.raised]).toEqual([[1], null]);
  expect(node.need("tile0").y).toBe(node.need("tile5").y);
});

it("means the tile on which a sliding finger stops, and doesn't play it", () => {
  // Tiles are 79.5 wide, so 80 reaches slot 6 and 159 slot 7. Having travelled 14 or more, the
  // finger no longer counts as tapping.
  touch(5, [80, 0], [159, 0]);
  expect([hand.raised, played]).toEqual([7, []]);
  // It ends on the tile already lifted, which must not count as the second tap.
  touch(6, [79.5, 5]);
  expect([hand.raised, played]).toEqual([7, []]);
});

it("plays nothing out of turn, and no locked tile", () => {
  // The second tap lowers a tile that can't be played, and the third lifts it again.
  for (const _ of [1, 2, 3]) touch(2);
  touch(2, [0, 60], [0, 200]);
  hand.show({ ...TURN, mayPlay: false });
  for (const _ of [1, 2, 3]) touch(13);
  touch(13, [0, 60], [0, 200]);
  expect(played).toEqual([]);
});

it("keeps a lifted tile up while others come and go", () => {
  touch(8);
  // Every tile moves down one slot, so the lifted one is known by its identity and not by its
  // place.
  hand.show({ ...TURN, codes: TURN.codes.slice(1) });
  expect(hand.raised).toBe(8);
  hand.show({ ...TURN, codes: TURN.codes.filter((code) => code !== 8) });
  expect(hand.raised).toBeNull();
});

it("is dealt face up and then in order; until then no finger moves it, and whoever comes back finds it in its place", () => {
  const places = () => node.children.map(({ x, y, scaleX, opacity }) => [x, y, scaleX, opacity]);
  const before = places();
  // The first thirteen come in reverse, so code 19 of slot 12 is dealt to slot 0. The drawn 41
  // stays last.
  const dealt = [...TURN.codes.slice(0, 13).reverse(), 41];
  hand.deal(dealt);
  clock.advance(250);
  // The first four tiles lie there as they came.
  expect(node.children.filter(({ opacity }) => opacity > 0)).toHaveLength(4);
  expect(node.need("tile12").x).toBe(before[0]![0]);
  // Refused while the deal is running, though `touch` still moves the clock on by a second.
  touch(12);
  expect(hand.raised).toBeNull();
  clock.advance(1000);
  expect(places()).toEqual(before);
  touch(12);
  expect(hand.raised).toBe(19);
  hand.deal(dealt);
  // Showing the hand ends a running deal at once, with every tile face up in its place.
  hand.show(TURN);
  expect(node.children.every(({ opacity, scaleX }) => opacity === 255 && scaleX === 1)).toBe(true);
});
