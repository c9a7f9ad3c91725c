/*
 * Watches a recorded round in the replay and compares what is on the table with what was dealt.
 * Before each test bob and ann play one round with stacked cards, then Ann logs in and opens its
 * replay. One helper gathers the viewer's name, hand, played cards and progress into a list, so a
 * single comparison covers the whole picture. Playing, pausing, stepping and changing seats are
 * checked against it, as are a lost server, an unreadable recording and a login from elsewhere.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { SMessageController } from "#client/messages/s-message-controller";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI } from "#client/online/hall-api";
import { GameTable } from "#client/table/game-table";
import { Replay } from "#client/table/replay/replay";
import { Seats } from "#client/table/seats";
import { onError } from "#engine";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import type { HighCardTable } from "../high-card/table";
import { startClient } from "./client";

let road: Awaited<ReturnType<typeof startClient>>;

const ANN = [0x3b, 0x3c, 0x3d];
const BOB = [2, 3, 4];

/** What is seen: who sits at the bottom with which cards, which cards have been played, and how far the bar is. */
const seen = () => {
  // The table is looked up at each call, as the replay may have put a new one in its place.
  const table = GameTable.instance as HighCardTable;
  return [
    table.part(Seats).self.nick,
    table.hand.flatMap(({ code }) => code ?? []),
    [0, 2].map((seat) => table.played.get(seat)!.code ?? null),
    road.inspector.texts.find((text) => text.endsWith("%")),
  ];
};
/**
 * The state before the first play, seen by Ann. Tests return to it after a reset.
 */
const dealt = ["ann", ANN, [null, null], "0.00%"];

beforeEach(async () => {
  road = await startClient();
  const players = (await road.server!.players("bob", "ann")) as [Guest, Guest];
  // Cards go out in the order of the players, so bob's three come first.
  road.server!.stack(...BOB, ...ANN);
  await road.server!.openRoom(players, { count_limit: 2, total_ju: 1 });
  for (const one of players) one.playAlone();
  // Whoever logs in sooner sees the result once more.
  await road.clock.run(70_000);
  await road.logIn("ann");
  // The match and the round to be replayed; this server has seen no more than one of each.
  HallAPI.RoundGameLog(1, 1);
  await road.scene("HighCard");
});

describe("a replay", () => {
  it("shows the round from every seat, as fast as the viewer likes", async () => {
    expect(seen()).toEqual(dealt);
    await road.clock.run(3600);
    // The recording has four steps here. Bob's 4 is the first, at 25 percent, and Ann's 0x3d the
    // second, at 50.
    expect(seen()).toEqual(["ann", ANN, [null, 4], "25.00%"]);
    await road.tap("content/pause");
    // A second passes at a stand before the step by hand, which therefore has to lead from 25 to
    // 50 percent and no further.
    await road.clock.run(1000);
    await road.tap("content/next");
    await road.clock.run(500);
    // The bar leaves bob's cards in sight: all but its main buttons is gone.
    const second = ["ann", [0x3b, 0x3c], [0x3d, 4]];
    expect(seen()).toEqual([...second, undefined]);
    await road.tap("Replay/table");
    expect(seen()).toEqual([...second, "50.00%"]);

    // From the beginning, and still at a stand.
    await road.tap("views/view0");
    // Changing seats starts the round anew but keeps the pause: after five seconds not one card
    // has been played.
    await road.clock.run(5000);
    await road.tap("Replay/table");
    expect(seen()).toEqual(["bob", BOB, [null, null], "0.00%"]);
    await road.tap("views/view1");
    await road.clock.run(5000);
    // The same button lets the replay run again. The following 3600 milliseconds bring two steps,
    // where from the opening of the scene they brought one.
    await road.tap("content/pause");
    await road.clock.run(3600);
    await road.tap("Replay/table");
    expect(seen()).toEqual([...second, "50.00%"]);
    await road.tap("more/reset");
    await road.clock.run(100);
    expect(seen()).toEqual(dealt);
  });

  it("needs no connection, and asks nothing of the server", async () => {
    await road.clock.run(3600);
    // The spy only listens, and messages still go out. Heartbeats are left out of the check below
    // because they belong to the connection and not to the replay.
    const said = vi.spyOn(SMessageController.getInstance(), "sendMsg");
    road.stopServer();
    // The table can only be looked at.
    expect(() => road.inspector.tap("hand/card0")).toThrow("Replay");
    await road.text("· 第1局");
    await road.tap("btncontinue");
    await road.clock.run(20_000);
    expect(seen()).toEqual(["ann", [0x3b, 0x3c], [0x3d, 4], "100.00%"]);
    expect(DialogHelper.front).toBeInstanceOf(Replay);
    expect(said.mock.calls.filter(([id]) => id !== NetId.C2S_HEARTBEAT)).toEqual([]);
    // The connection's return must not take the viewer away from the replay: it can still be reset
    // and left as usual.
    road.restartServer();
    await road.clock.run(5000);
    await road.tap("more/reset");
    await road.clock.run(100);
    expect(seen()).toEqual(dealt);
    await road.tap("more/back");
    await road.scene("NewHall");
  });

  it("that this version can't read any more says so, and leads back", async () => {
    const { main_type, sub_type } = GameTable.instance!.room;
    const start = JSON.stringify({ roomInfo: { main_type, sub_type } });
    // Puts the round into a form without a replay, with a start that tells hardly more than the
    // game and with no messages. The game's types are kept, so the client gets as far as trying to
    // open it.
    road.server!.database.run`UPDATE rounds SET replay = NULL, start = ${start}, messages = '[]'`;
    await road.tap("more/back");
    await road.scene("NewHall");
    const reported = vi.fn();
    // The failure is to be told to the player and also reported, exactly once. The handler is
    // taken off again afterwards, as it would otherwise stay for later tests.
    onError(reported);
    HallAPI.RoundGameLog(1, 1);
    await road.text("这局是旧版本录下的，已经不能回放了");
    expect(reported).toHaveBeenCalledOnce();
    onError();
    await road.tap("TextDialog/content/ly/left");
    await road.scene("NewHall");
  });

  it("goes on when the player has been elsewhere and comes back", async () => {
    await road.clock.run(3600);
    // A second login to the same account pushes the client out. After the button is tapped the
    // replay runs to its end, with no need to open it again.
    await road.server!.guest("ann").logIn();
    await road.text("账号已在其它设备上登录");
    await road.tap("TextDialog/content/ly/left");
    await road.clock.run(20_000);
    expect(seen()).toEqual(["ann", [0x3b, 0x3c], [0x3d, 4], "100.00%"]);
  });

  it("has no news below its open bar, nor keeps them from the lobby", async () => {
    const news = () => road.inspector.find("broadcast").opacity;
    expect(news()).toBe(0);
    await road.clock.run(5000);
    // By now the bar has closed by itself, which makes room for the news.
    expect(news()).toBe(255);
    await road.tap("Replay/table");
    // The table is left with the bar open and the news hidden, the case in which the lobby could
    // be left without them.
    expect(news()).toBe(0);
    await road.tap("more/back");
    await road.scene("NewHall");
    expect(news()).toBe(255);
  });

  it("leaves the cards in sight of somebody for whom the server has played", () => {
    const index = GameTable.instance!.part(Seats).self.chairID;
    SMessageControllerDelegate.getInstance().emit(NetId.S2C_AUTO_OPERATE, { index, status: 1 });
    // The seat does take note that the server plays for it, but the cover that goes with this at a
    // live table stays away.
    expect(GameTable.instance!.part(Seats).self.tuoguan).toBe(true);
    expect(GameTable.instance!.node.need("TuoGuan").active).toBe(false);
  });
});
