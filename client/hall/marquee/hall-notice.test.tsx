/*
 * Runs the marquee on a virtual clock and compares what its strip shows over time. Before each
 * test the stage is new, no switches are set and the lobby is entered. Tests then feed news with
 * tell, change scenes with enter, and read the strip through line at one moment or through seen
 * over a stretch. Since seen moves the clock, the order of calls within a test is its timeline.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { SceneController } from "#client/framework/scene-controller";
import { pinned, XWidget } from "#client/framework/x-widget";
import { director, RichText, ref } from "#engine";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { startStage } from "#engine/testing";
import type { News } from "#protocol/bodies/lobby";
import { GameState, GameSwitchID } from "#protocol/const";
import { HallNotice } from "./hall-notice";
import { NewsPlace } from "./news-place";

const lobby = (
  <scene name="NewHall" width={1334} height={750}>
    <node name="broadcast">
      <XWidget />
      <HallNotice strip={ref("strip")} txtNotice={ref("strip/text", RichText)} />
      <node name="strip" anchorX={0} width={600}>
        <node name="text">
          <RichText />
        </node>
      </node>
    </node>
  </scene>
);
/**
 * Has no broadcast node of its own, so the marquee found here is the one that came along from the
 * lobby.
 */
const table = <scene name="PDK" width={1280} height={720} />;

let clock: VirtualClock;
beforeEach(() => {
  ({ clock } = startStage());
  GameSwitchConfig.setGameSwitchItems({ allBtnCfg: [] });
  enter(lobby, "NewHall");
});

function enter(scene: typeof lobby, name: string): void {
  SceneController.getInstance().toSceneWithSceneAsset(scene, name);
  clock.advance(50);
}
const marquee = () => director.scene!.need("broadcast", HallNotice);
/**
 * Hands the news straight to the marquee's handler; without arguments the list is empty.
 */
const tell = (...broadcfg: News[]) => marquee().netBroad({ broadcfg });

/** The line that runs now as it is read; null when none does. */
function line(): string | null {
  const { strip, txtNotice } = marquee();
  if (!strip!.active) return null;
  return txtNotice!
    .layout()
    .lines.flatMap(({ spans }) => spans.map(({ text }) => text))
    .join("");
}
/** What is seen in so many seconds, in its order. */
function seen(seconds: number): (string | null)[] {
  // Begins with the present line and adds only changes, so one line that ends gives its text and
  // then null. It looks every 100 ms: equal lines with no gap seen between them count once.
  const lines = [line()];
  for (let i = 0; i < seconds * 10; i++) {
    clock.advance(100);
    if (line() !== lines.at(-1)) lines.push(line());
  }
  return lines;
}

const notice = (text: string, more: Partial<News> = {}): News => ({ type: 1, text, loop: 1, ...more });
/**
 * The name holds a tag, which WON expects to be read as plain text and not taken as markup.
 */
const won: News = { type: 2, username: "<b>ann", game_name: "三打哈", room_name: "初级场", gold: 500 };
const WON = "恭喜玩家 <b>ann 在 三打哈--初级场 赢得 500 金币";

describe("the marquee", () => {
  it("shows a line as often as it's told, with pauses, and goes when all is told", () => {
    tell(notice("一", { loop: 2, interval: 3000 }), notice("二"));
    // The line runs for 8 seconds and pauses for 3, so at 10.5 the pause is still on; the second
    // turn falls into the next stretch.
    expect(seen(10.5)).toEqual(["一", null]);
    expect(seen(30)).toEqual([null, "一", null, "二", null]);
  });

  // The rows sit on either side of an edge: 40 characters take 8 seconds, while 41 take a quarter
  // of a second each, 10.25. The line is checked 100 ms before and 100 ms after that moment.
  it.each([
    [40, 8],
    [41, 10.25],
  ])("gives a text of %i characters %f seconds", (length, seconds) => {
    tell(notice("长".repeat(length)));
    clock.advance(seconds * 1000 - 100);
    expect(line()).not.toBeNull();
    clock.advance(200);
    expect(line()).toBeNull();
  });

  it("repeats a line for ever, until other news comes", () => {
    tell(notice("一", { loop: -1, interval: 1000 }));
    // A round is 8 seconds and 1 of pause. 100 seconds hold 11 full rounds of two entries, which
    // makes 22, and the start of another.
    expect(seen(100).length).toBeGreaterThan(20);
    tell(notice("二"));
    expect(line()).toBe("二");
    // An empty list is no other news, so the running line stays.
    tell();
    expect(line()).toBe("二");
  });

  it("lets the others have their turn when a line is told for ever", () => {
    enter(table, "PDK");
    HallNotice.atGoldTable = true;
    tell(notice("一", { loop: -1 }));
    // Unlike the notice in the test above, a win does not cut the endless line short: it waits for
    // the turn to end, and the line comes back after it.
    tell(won);
    expect(seen(24)).toEqual(["一", WON, null, "一"]);
  });

  it("keeps to the times of a line: what is over is left out, what is to come holds up the rest", () => {
    // The clock counts milliseconds and the times in news are seconds. The third line could run at
    // once, but it keeps its place behind the second.
    const now = clock.now() / 1000;
    tell(notice("旧", { end_time: now }), notice("新", { begin_time: now + 12 }), notice("后"));
    expect(seen(14)).toEqual([null]);
    expect(seen(12)).toEqual([null, "新", "后"]);
  });

  it("tells tables more than the lobby", () => {
    const bought: News = { type: 4, username: "bob", moon_card: "月卡" };
    // Of these the lobby shows only the purchase. The line of type 3 appears on entering the table
    // and is gone again in the lobby.
    tell({ ...notice("牌桌"), type: 3 }, bought, { type: 9 });
    expect(seen(12)).toEqual(["恭喜玩家 bob 充值 月卡", null]);
    enter(table, "PDK");
    expect(line()).toBe("牌桌");
    enter(lobby, "NewHall");
    expect(line()).toBeNull();
  });

  it("tells at gold tables what others win, beside all else", () => {
    tell(notice("一"));
    enter(table, "PDK");
    // Told before atGoldTable is set, this win is not kept for later: of three wins told, the last
    // check sees two.
    tell(won);
    expect(seen(12)).toEqual(["一", null]);
    HallNotice.atGoldTable = true;
    tell(notice("二"), won);
    clock.advance(4000);
    tell(won);
    expect(seen(24)).toEqual(["二", WON, null, WON, null]);
  });

  // Each row gives the screen's width, the covered width, then the expected left end, length and
  // visibility. The player at the top takes 282 from the middle, so the line starts at 667 + 282 =
  // 949 or further right. At 1334 it ends at 1334 - 156 = 1178, which leaves 229. At 1700 each
  // side gains 183, so the place starts at 1517 - 486 = 1031 and keeps its full 330. With 190
  // covered only 988 - 949 = 39 is left, and the line is hidden.
  it.each([
    [1334, 0, 949, 229, true],
    [1700, 0, 1031, 330, true],
    [1700, 150, 949, 262, true],
    [1334, 190, 949, 39, false],
  ])(
    "leaves a player at the top of the table their room on a screen %i wide, %i of them covered",
    (width, covered, from, length, isSeen) => {
      const seats = (
        <scene name="SDH" width={1334} height={750}>
          <NewsPlace config={pinned({ top: 37, right: 156 + 330 })} width={330} taken={282} />
        </scene>
      );
      director.screen = { width, height: 750 };
      director.corner = { width: covered, height: 80 };
      enter(seats, "SDH");
      tell(notice("一"));
      const { strip } = marquee();
      const { x, width: long } = strip.worldBox;
      expect([x, long, strip.opacity > 0]).toEqual([from, length, isSeen]);
      // Puts the corner back for the tests that follow.
      director.corner = { width: 0, height: 0 };
    },
  );

  it("stays out of sight while a table needs the whole screen, and runs on", () => {
    tell(notice("一", { loop: 2, interval: 1000 }));
    enter(table, "SSS");
    const strip = marquee();
    // Each object stands for one who asks for cover, so the false from other does not lift what
    // one has asked for.
    const [one, other] = [{}, {}];
    HallNotice.cover(one, true);
    HallNotice.cover(other, false);
    expect(strip.node.opacity).toBe(0);
    // Only the opacity is 0. The strip stays active, so line still reads it and the second turn
    // comes after the pause.
    expect(seen(12)).toEqual(["一", null, "一"]);
    HallNotice.cover(one, false);
    expect(strip.node.opacity).toBe(255);
  });

  it("is silent when the server switches it off", () => {
    GameSwitchConfig.setGameSwitchItems({
      allBtnCfg: [{ id: GameSwitchID.ePaoMaDen, state: GameState.hide }],
    });
    tell(notice("一"));
    expect(line()).toBeNull();
  });
});
