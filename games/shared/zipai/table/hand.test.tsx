/*
 * Stages the table scene on a test clock and plays with the hand through one simulated finger. The
 * hand's tests follow a press from the touched card through moving and letting go to the columns,
 * the chosen card and the signal of a played one. Which card goes where depends on world
 * positions, so places are read from the views before the finger sets off. The last two tests
 * leave the hand: one counts the clock's alarms, the other the levels of an offer.
 */
import loaders from "virtual:bundles";
import { beforeEach, describe, expect, it, vi } from "vitest";
import scene from "#bundles/phz/ZipaiTableScene";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { Toast } from "#client/framework/dialogs/toast";
import { GameSound } from "#client/framework/game-sound";
import { tableTime } from "#client/table/table-time";
import { bundles, director, instantiateScene, Label, type Node, TouchInput, vec } from "#engine";
import { startStage } from "#engine/testing";
import { HandPoker } from "#games/shared/poker/table/hand-poker";
import type { ZipaiTurn } from "../messages";
import { levelsOf } from "./answers";
import { PHZHandCardManager } from "./phz-hand-card-manager";
import { PlayClock } from "./play-clock";

let hand: PHZHandCardManager;
let finger: TouchInput;
let clock: ReturnType<typeof startStage>["clock"];

beforeEach(async () => {
  ({ clock } = startStage());
  director.runScene(instantiateScene(scene));
  await clock.run(100);
  // Its row of buttons is for between the rounds.
  director.scene!.need("OperationBtnManager0").active = false;
  hand = director.scene!.need("HandCardManager0", PHZHandCardManager);
  // Sorted, this becomes [1, 2, 3], [5, 5, 5], [8, 24] and [10]. The tests rely on 10 standing
  // alone and on the three 5s being locked.
  hand.data = [1, 2, 3, 5, 5, 5, 8, 24, 10];
  await clock.run(500);
  finger = new TouchInput(() => director.scene);
});

/** The view of the first card with this code. */
const view = (code: number): Node =>
  hand.node.componentsBelow(HandPoker).find(({ node, data }) => node.active && data === code)!.node;

/**
 * Both ends are at one point, so the finger has travelled less than SLIDE and the hand takes it
 * for a tap.
 */
const tap = (code: number) => {
  finger.start(1, view(code).worldPosition);
  finger.end(1, view(code).worldPosition);
};

/** Drags a card, as seen from its place, and lets it go. */
function drag(code: number, x: number, y: number, lift: "end" | "cancel" = "end"): void {
  // Read once, before the press: both points are measured from where the card stood at rest.
  const from = view(code).worldPosition;
  const to = vec(from.x + x, from.y + y);
  finger.start(1, from);
  finger.move(1, to);
  // A cancelled touch isn't lifted, so the hand neither plays nor moves the card and only puts it
  // down.
  if (lift === "end") finger.end(1, to);
  else finger.cancelAll();
}

describe("the hand in columns", () => {
  it("plays a card that is dragged over the line in the player's turn, and else puts it back", () => {
    const played: (number | null)[] = [];
    // The choice has to be read inside the handler: the hand emits first and clears the chosen
    // card right after.
    hand.pulledOut.add(() => played.push(hand.chosen));
    const { columns } = hand;
    // Four drags fail, each for its own reason: it isn't the player's turn, the card stays below
    // the line, the touch is cancelled, or the card is locked among three alike.
    drag(10, 0, 400);
    hand.enabledOutCard = true;
    drag(10, 0, 60);
    drag(10, 0, 400, "cancel");
    drag(5, 0, 400);
    expect([played, hand.columns]).toEqual([[], columns]);
    drag(10, 0, 400);
    expect([played, hand.chosen]).toEqual([[10], null]);
  });

  // With 0 the finger has only landed when its card goes; with 60 it is already dragging, and the
  // hand has to end that drag itself.
  it.each([0, 60])("plays no other card when the one under the finger goes, dragged by %i", (by) => {
    const played = vi.fn();
    hand.pulledOut.add(played);
    hand.enabledOutCard = true;
    const { x, y } = view(1).worldPosition;
    finger.start(1, vec(x, y));
    finger.move(1, vec(x, y + by));
    // Card 1 goes while the finger is down, and 2 becomes the bottom card of that column. The
    // finger must not pick it up.
    hand.data = [2, 3, 5, 5, 5, 8, 24, 10];
    finger.move(1, vec(x, y + 390));
    finger.end(1, vec(x, y + 400));
    expect([played.mock.calls, hand.chosen]).toEqual([[], null]);
    // A new touch works as usual, so nothing of the broken drag is left behind.
    drag(2, 0, 400);
    expect(played).toHaveBeenCalledOnce();
  });

  it("says that a card is played exactly when it is, and else it can go on top of a column", () => {
    const played: (number | null)[] = [];
    hand.pulledOut.add(() => played.push(hand.chosen));
    hand.enabledOutCard = true;
    const hint = () => hand.outCardLine.need("hint", Label).string;
    const from = view(10).worldPosition;
    const onTop = vec(view(3).worldPosition.x, hand.node.toWorld({ x: 0, y: 250 }).y);
    // Each pass lifts the finger 12 higher. The first two travel 0 and 12, less than 16, and are
    // taps; from 24 on they are drags. Nothing here takes a played 10 out of the hand, so `from`
    // holds for every pass.
    for (let y = from.y; y < onTop.y + 200; y += 12) {
      finger.start(1, from);
      finger.move(1, vec(from.x, y));
      const isOut = hint() === "松手出牌";
      played.length = 0;
      finger.end(1, vec(from.x, y));
      // The height stands on both sides only so that a failure tells where it happened.
      expect([y, played]).toEqual([y, isOut ? [10] : []]);
    }
    // The highest pass has played the card, so the loop did cross the line.
    expect(played).toEqual([10]);
    finger.start(1, view(10).worldPosition);
    finger.move(1, onTop);
    finger.end(1, onTop);
    expect(hand.columns).toEqual([
      [1, 2, 3, 10],
      [5, 5, 5],
      [8, 24],
    ]);
  });

  it("stays as it is while cards only leave it", () => {
    // 2 and 8 leave. The other cards keep their columns, so 1 and 3 still stand together, which a
    // fresh sort undoes.
    hand.data = [1, 3, 5, 5, 5, 24, 10];
    expect(hand.columns).toEqual([[1, 3], [5, 5, 5], [24], [10]]);
    hand.sort();
    expect(hand.columns).toEqual([[1], [3], [5, 5, 5], [24], [10]]);
  });

  it("is arranged by its player", () => {
    expect(hand.columns).toEqual([[1, 2, 3], [5, 5, 5], [8, 24], [10]]);
    // 88 to the left is over the neighbouring column, [8, 24].
    drag(10, -88, 200);
    expect(hand.columns).toEqual([
      [1, 2, 3],
      [5, 5, 5],
      [8, 24, 10],
    ]);
    // A table that is built anew clears it first.
    const { data } = hand;
    // An empty hand isn't remembered as an arrangement, so the player's own columns are still
    // known when the same cards return.
    hand.data = [];
    hand.data = data;
    expect(hand.columns).toEqual([
      [1, 2, 3],
      [5, 5, 5],
      [8, 24, 10],
    ]);
    hand.data = [1, 3, 5, 5, 5, 8, 24, 10];
    expect(hand.columns).toEqual([
      [1, 3],
      [5, 5, 5],
      [8, 24, 10],
    ]);
    // A card that comes in ends the player's arrangement: all is sorted anew, and 10 stands alone
    // again.
    hand.data = [...hand.data, 2];
    expect(hand.columns).toEqual([[1, 2, 3], [5, 5, 5], [8, 24], [10]]);
  });

  it("is sorted again when its player wants that", () => {
    const { columns } = hand;
    drag(10, -88, 200);
    hand.sort();
    expect(hand.columns).toEqual(columns);
  });

  it("keeps to its room when the cards are larger", () => {
    const reach = () => hand.node.need("reach").worldBox;
    const { x, width } = reach();
    // The node grows by 1.15, so the width inside it has to shrink by as much for the touch area
    // to stay the same on the screen.
    hand.scale = 1.15;
    expect([reach().x, reach().width]).toEqual([expect.closeTo(x), expect.closeTo(width)]);
  });

  it("chooses the card that is seen under a tap, and lowers it with the next one", () => {
    // The second tap on 1 lowers it, hence the first null. 5 is grey, as one of three alike, and
    // can't be chosen at all.
    const chosen = [3, 2, 1, 1, 5].map((code) => {
      tap(code);
      return hand.chosen;
    });
    expect(chosen).toEqual([3, 2, 1, null, null]);
  });

  it.each([
    ["三张或四张一样的不能拆开", 5],
    ["这张牌现在不能打", 8],
  ])("tells who wants a grey card: %s", async (why, code) => {
    bundles.register(loaders);
    // It's read in real time, which a busy machine takes.
    await bundles.load(Toast.__bundle);
    // Only 8 needs a mark; 5 is locked by its column alone.
    hand.mark([8], []);
    tap(code);
    await clock.run(100);
    expect(DialogHelper.find(Toast)?.des.string).toBe(why);
  });

  it("plays the very card that was chosen, not another one like it", async () => {
    hand.data = [5, 5, 21, 9];
    await clock.run(500);
    drag(5, 200, 0);
    expect(hand.columns).toEqual([[5, 21], [9], [5]]);
    await clock.run(500);
    // Two cards have the code 5, so the lone one is found by its place, one column to the right of
    // 9.
    const last = hand.node.fromWorld(view(9).worldPosition);
    finger.start(1, hand.node.toWorld({ x: last.x + 88, y: last.y }));
    finger.end(1, hand.node.toWorld({ x: last.x + 88, y: last.y }));
    // The card is taken out by identity. Going by code would also take the 5 that stands with 21.
    hand.preOutCard();
    expect(hand.columns).toEqual([[5, 21], [9]]);
  });
});

it("warns once a turn, three seconds before the time to play is over", async () => {
  const played = vi.spyOn(GameSound, "playEffect").mockImplementation(() => undefined);
  const alarms = () => played.mock.calls.filter(([path]) => path.includes("timeup_alarm")).length;
  const dial = director.scene!.need("clock/TimeClock0", PlayClock);
  const wait = async (turn: ZipaiTurn | null) => {
    dial.turn = turn;
    // Five seconds are shown and four go by, so the clock passes three exactly once in each wait.
    dial.showTimer(tableTime.elapsed() + 5000, 5);
    await clock.run(4000);
  };
  const turn = { id: 1, opt_time: 5 };
  await wait(null);
  expect(alarms()).toBe(0);
  await wait(turn);
  // The server has refused a card: the clock runs again.
  await wait(turn);
  expect(alarms()).toBe(1);
  // Turns are told apart by identity: a copy with the same values is a new turn and warns again.
  await wait({ ...turn });
  expect(alarms()).toBe(2);
  played.mockRestore();
});

it("shows the ways to chi level by level", () => {
  const last = [{ gid: 1, typ: 4 as const, cards: [5, 6, 7] }];
  const first = [
    { gid: 1, typ: 4 as const, cards: [4, 5, 6], groups: last },
    { gid: 2, typ: 4 as const, cards: [5, 6, 7] },
  ];
  // A path holds the way picked at each level. Way 1 leads on to `last`, which gives a second
  // level; picking there adds none, as nothing follows. Way 2 ends at once.
  expect([[], [1], [1, 1], [2]].map((path) => levelsOf(first, path).length)).toEqual([1, 2, 2, 1]);
});
