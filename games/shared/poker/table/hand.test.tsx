/*
 * Plays with the hand and the played cards on a small stage, through touches at points of the
 * world and a clock that the tests advance themselves. Each test gets a new scene, finger and list
 * of sounds, so nothing carries over. The helpers read where cards are at that moment, in the
 * order in which they are drawn, and turn this into points to touch. A test therefore has to
 * advance the clock before it measures cards that are still moving.
 */
import { beforeEach, describe, expect, it } from "vitest";
import {
  bundles,
  instantiate,
  type Node,
  picture,
  ref,
  Sprite,
  sound,
  TouchInput,
  type Vec2,
  vec,
  WHITE,
} from "#engine";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { recordSounds, startStage } from "#engine/testing";
import { HandPoker } from "./hand-poker";
import { PokerHandCardManager } from "./poker-hand-card-manager";
import { PokerOutCardManager } from "./poker-out-card-manager";

const select = sound({ tones: [{ seconds: 0.1 }] });
// The sound's path in the bundle, without its ending, is the name under which the tests later hear
// it: poker/res/sounds/select.
bundles.register({
  poker: async () => ({
    default: { modules: { "res/sounds/select.ts": { default: select } }, svgs: {}, files: {} },
  }),
});
await bundles.load("poker");

const face = picture({ width: 114, height: 160, draw: () => {} });
const card = (
  <node width={114} height={160}>
    <Sprite />
    <HandPoker face={() => face} />
  </node>
);
/**
 * The line lies 258 above the middle of the hand, from -274 to -16. The pulling tests choose their
 * heights on either side of it.
 */
const table = (
  <node>
    <node name="ground" width={2000} height={2000} />
    <node name="line" y={-16} />
    <node name="hand" width={1240} height={160} y={-274}>
      <PokerHandCardManager card={card} ground={ref("../ground")} outCardLine={ref("../line")} />
    </node>
    <node name="played">
      <PokerOutCardManager card={card} light={ref("light")} seal={ref("seal")} />
      <node name="light" active={false} />
      <node name="seal" active={false} />
    </node>
  </node>
);

/** So many cards; they lie as they are numbered, the highest on the left. */
const cards = (count: number) => Array.from({ length: count }, (_, i) => count - i);

let clock: VirtualClock;
let scene: Node;
let finger: TouchInput;
let hand: PokerHandCardManager;
let played: PokerOutCardManager;
let heard: string[];

beforeEach(() => {
  ({ clock, scene } = startStage({ width: 1280, height: 720 }));
  finger = new TouchInput(() => scene);
  const root = scene.addChild(instantiate(table));
  hand = root.need("hand", PokerHandCardManager);
  played = root.need("played", PokerOutCardManager);
  heard = recordSounds();
});

/**
 * Cards that wait for their deal or have been put back are inactive, and the light and the seal
 * are no cards: none of them may shift the indices that the tests use.
 */
const shown = (row: Node) => row.drawOrder.filter((node) => node.active && node.getComponent(HandPoker));
const placesIn = (row: Node) => shown(row).map(({ x, y }) => [Math.round(x), Math.round(y)]);

/** The upper left corner of a card, from where all of it that isn't covered goes to the right and down. */
const cornerOf = (index: number): Vec2 => {
  // Half of 114 and half of 160, as a node's position is the middle of its card and y grows
  // upwards.
  const { x, y } = shown(hand.node)[index]!;
  return vec(x - 57, y + 80);
};
/**
 * A negative distance down is a point above the card's upper edge.
 */
const at = (index: number, right: number, down: number): Vec2 => {
  const { x, y } = cornerOf(index);
  return hand.node.toWorld(vec(x + right, y - down));
};

/**
 * A single point makes a tap. The points are worked out before the finger lands, so they don't
 * follow cards that rise under it. The time at the end lets the cards settle before the next
 * measurement.
 */
function slide(...points: Vec2[]): void {
  finger.start(1, points[0]!);
  for (const point of points.slice(1)) finger.move(1, point);
  finger.end(1, points.at(-1)!);
  clock.advance(200);
}

describe("a finger on the hand", () => {
  it("chooses the card that is seen below it, or just beside it", () => {
    hand.data = cards(20);
    const step = cornerOf(1).x - cornerOf(0).x;
    // Twelve spots on each card: near both sides and in the middle of the strip that shows, each
    // at 20 above the card, just inside its upper and lower edge, and 20 below it.
    const spots = [2, step / 2, step - 2].flatMap((right) => [-20, 2, 158, 180].map((down) => [right, down]));
    for (const [right, down] of spots as [number, number][]) {
      for (const [i, point] of cards(20)
        .map((_, i) => at(i, right, down))
        .entries()) {
        finger.start(1, point);
        finger.end(1, point);
        expect(hand.getAllCheckHandCard(), `card ${i} at ${right}, ${down}`).toEqual([20 - i]);
        hand.unCheckAllHandCard();
      }
      clock.advance(200);
    }
    slide(at(19, 112, 80));
    expect(hand.getAllCheckHandCard(), "the whole of the last card").toEqual([1]);
  });

  it("finds a chosen card above its neighbours, and in the place below it", () => {
    hand.data = cards(16);
    for (const [right, down] of [
      [100, 10],
      [20, 180],
    ] as const) {
      hand.setCheckHandCards([12, 11]);
      clock.advance(200);
      // Index 5 is the 11, so a tap that finds it lowers it and leaves 12. Its corner is measured
      // when it has risen: 10 down is where it stands out above its neighbours, and 180 down is 20
      // below its lower edge, where it lay before.
      slide(at(5, right, down));
      expect(hand.getAllCheckHandCard()).toEqual([12]);
    }
  });

  it("finds each of two rows where they are seen", () => {
    hand.rowLength = 23;
    hand.data = cards(46);
    // The end of the back row, a card of it, and the one in front of that.
    for (const point of [at(22, 100, 100), at(5, 20, 4), at(5, 20, 150)]) slide(point);
    // The back row holds 46 to 24 and the front row 23 to 1. Index 22 is thus the 24 and index 5
    // the 41; the point 150 below that corner is covered by index 28, the 18. The result is in the
    // order of the hand, not of the taps.
    expect(hand.getAllCheckHandCard()).toEqual([41, 24, 18]);
  });

  it("answers in the same frame, and trembles without choosing a second card", () => {
    hand.data = cards(16);
    finger.start(1, at(4, 74, 80));
    expect(shown(hand.node).filter((node) => node.color !== 0xffffff).length).toBe(1);
    // Sixteen cards of 114 within a width of 1240 lie at most about 75 apart, (1240 - 114) / 15.
    // Going from 74 to 84 thus crosses the next card's edge, and must still count as a tap.
    finger.move(1, at(4, 84, 86));
    finger.end(1, at(4, 84, 86));
    clock.advance(17);
    expect(shown(hand.node)[4]!.y).toBeGreaterThan(5);
    expect(hand.getAllCheckHandCard()).toEqual([12]);
  });

  it("chooses what it slides over, also when it leaves the hand, and says so once", () => {
    hand.data = cards(16);
    let told = 0;
    hand.selected.add(() => told++);
    slide(at(3, 20, 80), at(5, 20, 0), at(6, 20, -300));
    expect([hand.getAllCheckHandCard(), told, heard]).toEqual([
      [13, 12, 11, 10],
      1,
      ["poker/res/sounds/select"],
    ]);
    finger.start(1, at(0, 20, 80));
    // A touch that is cancelled neither chooses nor tells: the count goes from 1 to 2 with the
    // slide that turns back, and to 3 with the tap on the table.
    finger.cancelAll();
    slide(at(0, 20, 80), at(4, 20, 80), at(0, 22, 80));
    expect(hand.getAllCheckHandCard(), "turned back").toEqual([16, 13, 12, 11, 10]);
    slide(hand.node.toWorld(vec(0, 300)));
    expect([hand.getAllCheckHandCard(), told], "a tap on the table").toEqual([[], 3]);
  });

  it("pulls chosen cards over the line, when it is the player's turn", () => {
    hand.data = cards(16);
    hand.pulledOut.add(() => played.outCard(hand.preOutCard()));
    hand.setCheckHandCards([16]);
    // For a card whose middle is at height 0, this ends at 80 + 200 = 280, beyond the line at 258.
    // Only the missing turn keeps the cards in the hand.
    slide(at(3, 20, 80), at(3, 20, -200));
    expect(played.data).toEqual([]);
    hand.unCheckAllHandCard();

    hand.enabledOutCard = true;
    hand.setCheckHandCards([16]);
    clock.advance(500);
    // This one ends at 180, short of the line, and so only adds 13 to the choice. The next slide
    // starts on the 13 again, which a plain lift would lower; pulled over the line, it goes out
    // with 16.
    slide(at(3, 20, 80), at(3, 20, -100));
    expect([hand.getAllCheckHandCard(), played.data]).toEqual([[16, 13], []]);
    slide(at(3, 20, 80), at(3, 20, -300));
    expect([hand.data.length, played.data]).toEqual([14, [16, 13]]);
  });
});

describe("the hand", () => {
  it("is dealt card by card, and can be touched when it is there", async () => {
    // The promises are awaited only after the clock has advanced, since the test itself has to
    // move the deal on. The second deal takes the place of the first, which then ends with false.
    const first = hand.sendCard(cards(16));
    const second = hand.sendCard(cards(15));
    clock.advance(300);
    slide(at(0, 20, 80));
    expect(hand.getAllCheckHandCard()).toEqual([]);
    clock.advance(500);
    expect([await first, await second]).toEqual([false, true]);
    slide(at(0, 20, 80));
    expect(hand.getAllCheckHandCard()).toEqual([15]);
  });

  it("closes the gap that played cards leave, whatever fingers do meanwhile", () => {
    hand.data = cards(5);
    const places = placesIn(hand.node);
    hand.setCheckHandCards([4, 3]);
    hand.preOutCard();
    clock.advance(100);
    const before = cornerOf(0).x;
    finger.start(1, at(0, 20, 80));
    expect(cornerOf(0).x).toBe(before);
    finger.cancelAll();
    clock.advance(500);
    // Three cards in the middle of the row take the inner three of the five places.
    expect(placesIn(hand.node)).toEqual(places.slice(1, 4));
    // The report names 5 while 4 and 3 are waiting, so those two come back and 5 goes.
    expect(hand.outCard([5])).toBe(false);
    expect(hand.data).toEqual([4, 3, 2, 1]);
  });

  it("lets no card travel from row to row, or past another one", () => {
    hand.rowLength = 4;
    // With six cards the first term is 0 and the order is 6 to 1. With five, comparing 6 to 2
    // gives 1 - 0, so 2 goes to the front and has to change rows.
    hand.order = (codes) =>
      [...codes].sort(
        (a, b) => Number(codes.length < 6 && b === 2) - Number(codes.length < 6 && a === 2) || b - a,
      );
    hand.data = cards(6);
    const rows = new Set(placesIn(hand.node).map(([, y]) => y));
    hand.outCard([4]);
    // Looks every 20 ms for a card at a height between the rows. Going out and coming in take 120
    // ms each, so the change is over within the 400.
    for (let ms = 0; ms < 400; ms += 20) {
      expect(placesIn(hand.node).filter(([, y]) => !rows.has(y!))).toEqual([]);
      clock.advance(20);
    }
    const seen = shown(hand.node);
    expect(seen.map((node) => node.need("", HandPoker).data)).toEqual([2, 6, 5, 3, 1]);
    expect(seen.map(({ opacity }) => opacity)).toEqual(seen.map(() => 255));
  });

  it("loses no card that is sorted before it has been dealt, nor one on its way from elsewhere", () => {
    const order = (codes: readonly number[]) => [...codes].sort((a, b) => a - b);
    const whole = () => shown(hand.node).map(({ opacity, scale }) => [opacity, scale]);
    void hand.sendCard(cards(13));
    clock.advance(100);
    hand.order = order;
    hand.regroup();
    clock.advance(600);
    expect(whole()).toEqual(cards(13).map(() => [255, 1]));

    played.outCard(cards(3));
    // The three new cards start from played ones at half size. Sorting the hand in the middle of
    // their way must not leave them small, or half faded.
    played.node.scale = 0.5;
    hand.order = null;
    hand.glide(() => {
      hand.data = cards(16);
    }, played.lying);
    clock.advance(100);
    hand.order = order;
    hand.regroup();
    clock.advance(600);
    expect(whole()).toEqual(cards(16).map(() => [255, 1]));
  });

  it("glides into another shape: what stays moves, and new cards come from where they were", () => {
    hand.data = cards(5);
    const [first] = placesIn(hand.node);
    // In the space of the hand this is 226 + 274 = 500, the height at which the new 6 has to
    // start.
    played.node.setPosition(0, 226);
    hand.glide(() => {
      hand.rowLength = 4;
      hand.data = [6, ...cards(5)];
    }, [played.node]);
    expect([hand.data.length, ...placesIn(hand.node).slice(0, 2)]).toEqual([6, [0, 500], first]);
    clock.advance(500);
    expect(new Set(placesIn(hand.node).map(([, y]) => y)).size).toBe(2);
  });

  it("makes no card anew, and rests when nothing happens", async () => {
    hand.data = cards(16);
    const nodes = hand.node.children.length;
    void hand.sendCard(cards(16));
    clock.advance(2000);
    hand.outCard([5]);
    // It goes out first.
    clock.advance(200);
    hand.data = cards(16);
    expect(hand.node.children.length).toBe(nodes);
    clock.advance(2000);
    // Clears the marks left by all that went before, so that a stale scene afterwards can only
    // come from the idle second that follows.
    scene.walk((node) => {
      node.stale = false;
    });
    clock.advance(1000);
    expect(scene.stale).toBe(false);
  });
});

describe("played cards", () => {
  // Cards lie 60 apart, nine to a row, with rows 84 apart. From the left end the first middle is
  // at 57, half a card, and the ninth at 57 + 8 * 60 = 537, which puts the middle of the row at
  // 297. The tenth starts a new row below the first. At the right end rows also fill from the
  // left: the nineteenth lies at -537, two rows down.
  it.each([
    ["middle", 0.5, 3, [-60, 0], [60, 0], 0],
    ["left end", 0, 9, [57, 0], [537, 0], 297],
    ["left end", 0, 10, [57, 0], [57, -84], 297],
    ["right end", 1, 5, [-297, 0], [-57, 0], -177],
    ["right end", 1, 19, [-537, 0], [-537, -168], -297],
  ] as const)("are placed by their %s (%d), %i of them", (_, anchorX, count, first, last, middle) => {
    played.node.anchorX = anchorX;
    played.outCard(cards(count));
    clock.advance(200);
    const places = placesIn(played.node);
    expect([places[0], places.at(-1), played.getOutCardMidPointX()]).toEqual([first, last, middle]);
  });

  it("lie higher where they matter more", () => {
    played.rises = (code) => code === 2;
    played.data = [1, 2, 3];
    const heights = placesIn(played.node).map(([, y]) => y);
    expect(heights).toEqual([0, 30, 0]);
  });

  it("stay when somebody passes", () => {
    played.outCard([5]);
    played.outCard([]);
    expect(played.data).toEqual([5]);
  });

  it.each([
    [3, [5, 0, -5]],
    [4, [10, 5, -5, -10]],
  ])("lie askew once they are thrown there: %i of them", (count, angles) => {
    // Rounding a small negative angle gives -0, which toEqual tells apart from 0; adding 0 removes
    // the sign.
    const seen = () => shown(played.node).map(({ angle }) => Math.round(angle) + 0);
    played.outCard(cards(count));
    played.showThrown(true);
    expect(seen()).toEqual(angles.map(() => 0));
    clock.advance(300);
    expect(seen()).toEqual(angles);
    played.data = cards(2);
    // Looks at the two on top, as cards of the play before may still be going out below them.
    expect(seen().slice(-2)).toEqual([0, 0]);
  });

  it("come from where the game says, shine when they are there, and fade out", () => {
    const light = played.node.need("light");
    played.outCard(cards(2), ({ x, y }) => ({
      from: { x: 500, y: 0, scale: 2 },
      legs: [
        { seconds: 0.2, to: { x, y } },
        { seconds: 0.2, to: { scale: 1 } },
      ],
    }));
    played.showBest(true);
    expect(placesIn(played.node)).toEqual([
      [500, 0],
      [500, 0],
    ]);
    clock.advance(390);
    // The two legs take 0.4 seconds together, so at 390 ms the cards are still on their way and
    // the light has to wait.
    expect(light.opacity).toBe(0);
    clock.advance(200);
    expect([light.opacity, shown(played.node)[0]!.scale, ...placesIn(played.node)]).toEqual([
      255,
      1,
      [-30, 0],
      [30, 0],
    ]);
    played.reset();
    clock.advance(50);
    const { opacity } = shown(played.node)[0]!;
    expect([opacity > 0, opacity < 255]).toEqual([true, true]);
    clock.advance(100);
    expect(shown(played.node)).toEqual([]);
  });

  it("step back when another play beats them; what lies there next has its own colours", () => {
    const colours = () => new Set(shown(played.node).map(({ color }) => color));
    played.outCard(cards(3));
    played.showBeaten(true);
    clock.advance(200);
    // A set of one colour means that no card was left out.
    expect(colours()).toEqual(new Set([0xaaaaaa]));
    played.outCard(cards(3));
    clock.advance(200);
    expect(colours()).toEqual(new Set([WHITE]));
  });

  it("keep their light until they are gone, also when the next play follows at once", () => {
    const light = played.node.need("light");
    const seen = () => [light.opacity > 0, light.width];
    played.outCard(cards(1));
    played.showBest(true);
    clock.advance(500);
    const before = seen();
    played.reset();
    played.showBest(false);
    // The new play comes with no time in between. After 50 ms the light must still have the width
    // for one card, and only later the one for four.
    played.outCard(cards(4));
    played.showBest(true);
    clock.advance(50);
    expect(seen()).toEqual(before);
    clock.advance(500);
    expect([light.opacity, light.width > Number(before[1])]).toEqual([255, true]);
  });
});
