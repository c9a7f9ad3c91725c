/*
 * Looks through the records of finished matches in the lobby, with real matches played beforehand
 * by guests. Ann and bob play one match of three rounds, cat and dan two matches of one round, so
 * the number of matches tells whose records are on show: 1 for ann, 2 for cat. After that Ann logs
 * in and the dialog is opened directly. The tests then walk from match to round to replay, search
 * for another player, change the day, and cut the server off in between.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { GameRecord } from "#client/hall/records/game-record";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { GameTable } from "#client/table/game-table";
import { Label } from "#engine";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { TestGame, TestRoom } from "../family";
import { HighCardId } from "../high-card/messages";
import { startClient } from "./client";

/**
 * Replaced before each test, so no records or open dialogs carry over; closeMessage works on
 * whichever one is current.
 */
let road: Awaited<ReturnType<typeof startClient>>;

/** Friends play a match of the server's test game, in which every round takes a point from all but one. */
async function playMatch(players: readonly Guest[], rounds: number): Promise<void> {
  // The first player opens the room and the others join it, so at least one is required. The
  // room's size is taken from the number of players.
  const [owner, ...others] = players as [Guest, ...Guest[]];
  const { room_id } = await owner.ask(NetId.C2S_GAME_ROOM_SERVER, {}, NetId.S2C_GAME_ROOM_SERVER);
  const params = JSON.stringify({ count_limit: players.length });
  owner.say(TestRoom.CREATE, { room_id, sub_type: TestGame.HIGH_CARD, total_ju: rounds, params });
  await owner.hear(TestRoom.CREATED);
  for (const one of others) await one.ask(NetId.C2S_JOIN_ROOM, { room_id }, TestRoom.JOINED);
  for (let round = 0; round < rounds; round++) {
    // What was heard earlier is forgotten for all players before the first one is ready. Otherwise
    // the wait for the deal could be met by the deal of the round before, and a card no longer
    // held would be played.
    for (const one of players) one.heard = [];
    for (const one of players) one.say(NetId.C2S_READY, { niu: 0 });
    for (const one of players) {
      const { cards } = await one.hear(HighCardId.DEAL);
      // Waiting for the answer before the next player acts keeps the plays in the order of the
      // list.
      await one.ask(HighCardId.PLAY, { card: cards[0] }, HighCardId.PLAYED);
    }
  }
}

/** Nobody reads faster. */
async function closeMessage(): Promise<void> {
  await road.text("提示");
  // The pauses before and after the tap let the message open and close, so that the next step
  // meets neither half-way.
  await road.clock.run(500);
  await road.tap("TextDialog/content/close");
  await road.clock.run(500);
}

beforeEach(async () => {
  road = await startClient();
  const players = await road.server!.players("ann", "bob", "cat", "dan");
  await playMatch(players.slice(0, 2), 3);
  await playMatch(players.slice(2), 1);
  await playMatch(players.slice(2), 1);
  // Whoever comes sooner sees the result of the last match.
  await road.clock.run(60_000);
  await road.logIn("ann");
  road.offerHighCard();
  await DialogHelper.getDialogAsync(GameRecord);
});

describe("the records of friends' rooms", () => {
  it("lead from the match to its rounds, to the replay of one, and back", async () => {
    // Ann has played three rounds but one match: the number counts matches.
    await road.text("局数：1");
    await road.tap("list/content/row/bt_detail");
    await road.text("第3局");
    const rounds = road.inspector.find("RecordShowDetail/content/list/content");
    const scores = rounds.componentsBelow(Label).filter(({ node }) => node.name === "score");
    // Written as in the list of matches.
    expect(new Set(scores.map(({ string }) => string))).toEqual(new Set(["+1", "−1"]));
    // The row gets a name of its own so that a path can point at it. Index 1 is the second round,
    // as the replay's round_id confirms.
    rounds.children[1]!.name = "second";
    await road.tap("second/bt_replay");
    await road.scene("HighCard");
    expect(GameTable.instance!.recordInfo).toMatchObject({ round_id: 2, roomInfo: { cur_ju: 2 } });
    await road.tap("more/back");
    await road.scene("NewHall");
    // Coming back from the replay, the list of rounds is open again without another tap.
    await road.text("第3局");
  });

  it("show a match's rounds, also where the server leaves out who has played", async () => {
    // One round lacks the field for the players and the other has it empty. Both must still get a
    // row, which the second round's number shows.
    const rounds = [{ create_time: 1 }, { create_time: 2, round_simple_logs: [] }];
    SMessageControllerDelegate.getInstance().emit(NetId.S2C_PLAY_GAME_LOG, { rounds });
    await road.text("第2局");
  });

  it("of another player are found by number, and stay on for other days", async () => {
    await road.text("局数：1");
    await road.tap("btn_search");
    // Searching with an empty field is refused with a message, and the dialog stays usable for the
    // next try.
    await road.tap("RecordSearch/content/find");
    await road.text("搜索失败，请输入有效ID，");
    // Numbers are given in the order of creation, so 100003 is cat, who has played two matches.
    road.type("RecordSearch/content/field", "100003");
    await road.tap("RecordSearch/content/find");
    await road.text("ID:100003");
    await road.tap("RecordSearch/content/sure");
    await road.text("局数：2");
    await road.tap("btn_left");
    await road.text("这一天没有战绩");
    await road.tap("btn_right");
    // Still 2 after going a day back and forth. Falling back to Ann's own records would show 1.
    await road.text("局数：2");
  });

  it("come when a lost connection is back; when it stays away, the player is told and can ask again", async () => {
    await road.text("局数：1");
    road.stopServer();
    // The day is asked for while the server is down. Once it is up again the answer must come
    // without a second tap.
    await road.tap("btn_left");
    road.restartServer();
    await road.text("这一天没有战绩");

    road.stopServer();
    await road.tap("btn_right");
    await road.text("网络连接失败，请检查您的网络!");
    await closeMessage();
    // The third game in the list is named so that it can be tapped. Choosing it fails for want of
    // a connection, and the filter has to go on saying that all games are shown.
    road.inspector.find("content/games/view/content").children[2]!.name = "game";
    road.inspector.tap("game");
    await closeMessage();
    expect(road.inspector.find("txt_play").need("", Label).string).toBe("所有游戏");
    road.restartServer();
    // Time for the client to connect again before the same day is asked for once more.
    await road.clock.run(5000);
    await road.tap("btn_right");
    await road.text("局数：1");
  });
});
