/*
 * Tests the card count on bare numbers first, then the recorder's strip on a running table. For
 * the second part a scene is built anew before each test, and `play` puts a prop in the bag,
 * builds the room from a made-up reply and has the cards counted. The tests then read which nodes
 * are active, after moving the shared clock past the slide. `play` works on `GameTable.instance`,
 * so the scene has to run before it.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { TableFrame } from "#bundles/game/table";
import { Recorder } from "#bundles/poker/recorder";
import { HallNotice } from "#client/hall/marquee/hall-notice";
import { startMessages } from "#client/messages/testing";
import { PropInfo } from "#client/session/prop-info";
import { seatWith } from "#client/table/fixtures";
import { GameTable } from "#client/table/game-table";
import { director, instantiateScene } from "#engine";
import { startStage } from "#engine/testing";
import type { RoomReply } from "#protocol/bodies/rooms";
import { EffectiveMode, MainIDGame, NetId, PropNo, RoomType, THLSubGame } from "#protocol/const";
import { BIG_JOKER, pack52, SMALL_JOKER } from "../cards";
import { CardRecorder } from "./card-recorder";
import { countCards } from "./count-cards";

const DECK = [...pack52(), SMALL_JOKER, BIG_JOKER];

describe("counting", () => {
  // Name and number are run together: `104` is four tens, `22` is two twos.
  const left = (seen: readonly number[], deck = DECK) =>
    countCards(deck, seen)
      .map(({ name, left }) => `${name}${left}`)
      .join(" ");

  it("tells what nobody has shown, rank by rank as the deck has them", () => {
    // Two of the four twos are seen, so 4 - 2 leaves `22`. All threes are seen, yet `30` stays in
    // the list, because a rank drops out only when the deck itself lacks it.
    expect(left([0x02, 0x12, BIG_JOKER, 0x03, 0x13, 0x23, 0x33])).toBe(
      "大王0 小王1 22 A4 K4 Q4 J4 104 94 84 74 64 54 44 30",
    );
    // A card of a game that calls a marked one its joker; and marks of the round above the code.
    expect(left([0x102], [0x02, 0x42, 0x0d])).toBe("21 K1");
  });
});

class GoldTable extends GameTable {
  static override readonly parts = [CardRecorder];
}

const scene = (
  <scene name="THL" width={1280} height={720}>
    <GoldTable />
    <TableFrame seats={["own", "right"]} moves={null} />
    <Recorder />
  </scene>
);

describe("the card recorder", () => {
  let messages: ReturnType<typeof startMessages>;

  /** In the middle of a round, with such a recorder in the bag. */
  function play(
    effective_mode: number,
    { table_type = RoomType.gold, use_recorder = [] }: Partial<RoomReply["roomInfo"]> = {},
  ) {
    const prop = { id: 1, prop_id: PropNo.ePropJPQ, prop_name: "", prop_describe: "", effective_mode };
    PropInfo.allPropInfo = [
      { ...prop, prop_count: 2, valid_seconds: 0, create_date: 0, end_date: Number.MAX_SAFE_INTEGER },
    ] as typeof PropInfo.allPropInfo;
    const roomInfo = { room_id: 1, main_type: MainIDGame.GT_THL, sub_type: THLSubGame.THL, table_type };
    // `use_recorder` lists chairs. With the player's own in it, `build` marks the recorder as in
    // use, whatever the prop's mode; `count` reads that mark, so it has to come after `build`.
    const room = { ...roomInfo, count_limit: 2, total_ju: 1, cur_ju: 1, params: {}, status: 3, use_recorder };
    GameTable.instance!.build({
      roomInfo: room,
      selfInfo: seatWith(1),
      othersInfo: [seatWith(2)],
    } as never as RoomReply);
    GameTable.instance!.part(CardRecorder).count(DECK, [0x02]);
    // Lets the slide of 0.3 seconds end: a strip that goes out is switched off only by the last
    // step of its tween.
    messages.clock.advance(1000);
  }
  const isShown = (path = "") => director.scene!.need("GameCountCard").need(path).activeInHierarchy;

  beforeEach(async () => {
    const { clock } = startStage();
    messages = startMessages(clock);
    messages.controller.conn();
    director.runScene(instantiateScene(scene));
    await clock.run(100);
  });

  // The last column is the recorder, then its strip. A counted prop brings only the button, since
  // `count` returns before opening; outside gold rooms it returns before showing even that.
  it.each([
    ["by itself for who has it for a time", EffectiveMode.eDay, {}, [true, true]],
    ["by itself for who has it for ever", EffectiveMode.eLast, {}, [true, true]],
    ["when asked for who has a few", EffectiveMode.eCount, {}, [true, false]],
    ["again for who has used it in this round", EffectiveMode.eCount, { use_recorder: [1] }, [true, true]],
    ["never among friends", EffectiveMode.eDay, { table_type: RoomType.srf }, [false, false]],
  ])("comes %s", (_, mode, room, shown) => {
    play(mode, room);
    expect([isShown(), isShown("strip/content")]).toEqual(shown);
  });

  it("opens as soon as the server has taken one, and takes the place of the news", () => {
    const covered = vi.spyOn(HallNotice, "cover");
    play(EffectiveMode.eCount);
    messages.server.send(NetId.S2C_USE_CARD_RECORDER, { code: 1 });
    messages.clock.advance(1000);
    expect(isShown("strip/content")).toBe(true);
    expect(covered).toHaveBeenLastCalledWith(expect.anything(), true);
    // The recorder is in use by now, so the press folds the strip instead of asking whether to
    // spend one.
    GameTable.instance!.onOperate(null, "recorder");
    messages.clock.advance(1000);
    expect(isShown("strip/content")).toBe(false);
    expect(covered).toHaveBeenLastCalledWith(expect.anything(), false);
  });

  it("stays folded for who comes back to the round, and opens in the next one", () => {
    play(EffectiveMode.eDay);
    // Folding an open strip sets a mark that neither `build` nor `resetUI` clears; `roundBegins`
    // does, hence the call of `beginRound` before the last `play`.
    GameTable.instance!.onOperate(null, "recorder");
    messages.clock.advance(1000);
    play(EffectiveMode.eDay);
    expect([isShown(), isShown("strip/content")]).toEqual([true, false]);
    GameTable.instance!.beginRound();
    play(EffectiveMode.eDay);
    expect(isShown("strip/content")).toBe(true);
  });
});
