/*
 * Plays a table through the real client against a test server and checks what the player can read
 * and tap. A fresh client and server stand before each test, with ann brought to a table in the
 * HighCard scene where bob is sitting. Time passes when a test runs road.clock, so a limit given
 * to it is part of what is checked. The tests about fingers and about coming back from the
 * background use a company instead, which brings a road of its own.
 */
import { afterEach, beforeEach, describe, expect, it } from "vitest";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { TextDialog } from "#client/framework/dialogs/text-dialog";
import { SMessageController } from "#client/messages/s-message-controller";
import { LoginAPI } from "#client/online/login-api";
import { browser, runOn } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import { GameSceneController } from "#client/start/game-scene-controller";
import { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import { Button, director, type Vec2 } from "#engine";
import { NetId } from "#protocol/const";
import { TestRoom } from "../family";
import { startClient } from "./client";
import { isThere, startCompany } from "./company";

let road: Awaited<ReturnType<typeof startClient>>;

beforeEach(async () => {
  road = await startClient();
  // Ann is created along with bob, because the login on the next line needs her account, but just
  // bob is steered as a guest. Ann is played through the client.
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  const room = await road.server!.openRoom([bob!], { count_limit: 2, total_ju: 2 });
  bob!.playAlone();
  LoginAPI.joinRoom(room);
  await road.scene("HighCard");
});

/** Who sits at which seat, with their points. */
const seats = () =>
  [...GameTable.instance!.part(Seats).playerData].map(([seat, { nick, score }]) => [seat, nick, score]);

describe("a table", () => {
  describe("without a connection", () => {
    // Holds the callback that the client hands to whenOnline, so that a test can announce the
    // network itself. Until then it does nothing.
    let goOnline = () => {};

    beforeEach(async () => {
      runOn({ ...browser, whenOnline: (call) => (goOnline = call) });
      // The table asks for it when it begins.
      director.scene!.name = "elsewhere";
      // Closing the socket makes the client build the table again, now with the replaced platform.
      // The scene was renamed just before, so waiting for HighCard can't be satisfied by the old
      // one. The server stops last, when the new table has run for a second.
      SMessageController.getInstance().socket!.close();
      await road.scene("HighCard");
      await road.clock.run(1000);
      road.stopServer();
    });
    // The platform is shared by the tests that follow, so the replaced one must not outlive this
    // group.
    afterEach(() => runOn(browser));

    it("comes back by itself, however long it takes, and the question goes with it", async () => {
      await road.text("多次重连失败");
      await road.clock.run(60_000);
      // Nothing lies over the question.
      expect(DialogHelper.front).toBeInstanceOf(TextDialog);
      road.restartServer();
      // Nobody taps here: the question has to vanish through the reconnection alone, even after a
      // minute without a server.
      await road.clock.until(() => !DialogHelper.front, "the table is back", 5000);
      await road.text("准备");
    });

    it("doesn't wait for the next attempt when the device has a network again", async () => {
      await road.text("多次重连失败");
      const tried = () => SMessageController.getInstance().isConn();
      await road.clock.run(100);
      road.restartServer();
      goOnline();
      // The short limit is the point of the test. The connection must stand within 500 ms of
      // goOnline, with the question already on the screen.
      await road.clock.until(tried, "the connection", 500);
    });

    it("is waited for on the player's word, and asks again", async () => {
      // The left button keeps waiting, which shows the reconnecting text and later the same
      // question again. The right one gives up and leads to the Loading scene.
      await road.tap("TextDialog/content/ly/left");
      await road.text("网络重连中");
      await road.text("多次重连失败");
      await road.tap("TextDialog/content/ly/right");
      await road.scene("Loading");
    });

    it("doesn't give up when the network has just come back", async () => {
      // Unlike the tests above, this one doesn't wait for the question. Server and network return
      // 9600 ms after the server was stopped, and the client must still get through.
      await road.clock.run(9600);
      road.restartServer();
      goOnline();
      await road.clock.until(() => SMessageController.getInstance().isConn(), "the table is back", 5000);
    });
  });

  it("comes before the room that a link leads to, and says so", async () => {
    // Logs in from the launch screen and tells whether the player was informed that a running game
    // keeps her from the linked room. In both cases she lands at her table.
    const logIn = async () => {
      await GameSceneController.toLaunchScreen();
      await road.scene("Loading");
      road.type("register/account", "ann");
      road.type("register/password", "secret");
      await road.tap("btnLogin");
      await road.scene("HighCard");
      await road.clock.run(500);
      return road.inspector.texts.includes("您当前正在游戏无法跳转房间");
    };
    // pop hands the link out once and null from then on, so the first login finds it and the
    // second finds none.
    const links = [{ roomid: "123456" }];
    runOn({ ...browser, getLaunchInfo: () => links.pop() ?? null });
    expect(await logIn()).toBe(true);
    // Gives the message time to go, since the second login looks for the same text and must not
    // find the first one's.
    await road.clock.run(5000);
    // It is used up.
    expect([await logIn(), LoginInfo.wx_roomid]).toEqual([false, 0]);
    runOn(browser);
  });

  it("has no button under a phone's camera", async () => {
    director.covered = { left: 47, right: 47 };
    await road.clock.run(100);
    const { x, right } = director.clear;
    const buttons = director.scene!.componentsBelow(Button).filter(({ node }) => node.activeInHierarchy);
    // Without a minimum number of buttons, an empty list would let the check below pass for
    // nothing.
    expect(buttons.length).toBeGreaterThan(5);
    const covered = buttons.filter(({ node }) => node.worldBox.x < x || node.worldBox.right > right);
    // Comparing paths instead of a count makes a failure name the buttons that are covered.
    expect(covered.map(({ node }) => node.path)).toEqual([]);
    director.covered = { left: 0, right: 0 };
  });

  it("leads through a match", async () => {
    await road.text("未开局");
    expect(seats()).toEqual([
      [0, "ann", 0],
      [2, "bob", 0],
    ]);
    // The match has two rounds. The first begins with the ready button, the second with the
    // continue button of the result, and after the last one the record is offered in place of
    // another round.
    for (let round = 1; round <= 2; round++) {
      await road.tap(round === 1 ? "OperationBtnManager0/ready" : "btncontinue");
      await road.text(`第 ${round}/2 局`);
      await road.clock.until(() => director.scene!.need("Player0/turn").active, "the turn");
      await road.tap("hand/card0");
      await road.text(round === 1 ? "继续游戏" : "查看战绩");
    }
  });
});

it("takes no finger at a table before who has come back sees what is", async () => {
  const company = await startCompany();
  const { road } = company;
  await company.play();
  // The client stands still for five seconds while the clock, and the server with it, goes on.
  // What it shows on its return is therefore out of date.
  director.stop();
  director.inBackground = true;
  await road.clock.run(5000);
  director.run();
  director.inBackground = false;
  await road.clock.run(20);
  // The inspector taps at once and throws, 20 ms after the return. The tap after it is awaited and
  // gets through to the same card.
  expect(() => road.inspector.tap("hand/card0")).toThrow("goes to nothing");
  await road.tap("hand/card0");
  await road.clock.run(400);
  expect(road.server!.tableOf("ann")!.asked(3)).toBeNull();
});

describe("a hurried finger", () => {
  /** A second tap that belongs to the first comes so soon. */
  const TWICE_MS = 120;

  let company: Awaited<ReturnType<typeof startCompany>>;
  beforeEach(async () => {
    company = await startCompany();
  });

  const seated = () => GameTable.instance!.part(Seats).playerData.size;

  /** On a button, if not quite in its middle. */
  async function placeOf(button: string) {
    const path = `OperationBtnManager0/${button}`;
    await company.road.clock.until(() => isThere(path), `${button} is offered`);
    const { x, width, center } = director.scene!.need(path).worldBox;
    // With x as the left edge, this is halfway between edge and centre: a button from 100 with a
    // width of 80 is hit at 120, not at 140.
    return { x: x + width / 4, y: center.y };
  }
  // Touches a point, not a named button, so the finger hits whatever lies there at that moment.
  async function tap(point: Vec2, ms: number) {
    const { touches, clock } = company.road;
    touches.start(1, point);
    touches.end(1, point);
    await clock.run(ms);
  }
  async function tapTwice(button: string) {
    // The place is looked up once for both taps. If the first one changes the buttons, the second
    // lands on what has taken their place, 120 ms later.
    const place = await placeOf(button);
    for (const ms of [TWICE_MS, 1000]) await tap(place, ms);
  }

  it("that comes down twice leaves each chair to the friend who is awaited, or calls one partner", async () => {
    const { road, bob, cat } = company;
    const room = await road.server!.openRoom([bob], { count_limit: 4 });
    bob.say(NetId.C2S_READY);
    LoginAPI.joinRoom(room);
    await road.scene("HighCard");
    await road.clock.run(1000);
    await tapTwice("ready");
    // Bob and ann make two, so the second tap on ready has called no partner. The double tap on
    // partner then adds one, and the fourth chair is still free for cat.
    expect(seated()).toBe(2);
    await tapTwice("partner");
    expect(seated()).toBe(3);
    await cat.ask(NetId.C2S_JOIN_ROOM, { room_id: room }, TestRoom.JOINED);
  });

  it("calls nobody in the place of a friend who goes in this moment", async () => {
    await company.sitDown();
    await company.road.clock.run(1000);
    // Measured while cat still sits there. The tap comes after she has gone, when another button
    // may lie under the finger, and the count must stay at two.
    const place = await placeOf("ready");
    company.cat.say(NetId.C2S_LEAVE_ROOM);
    await company.road.clock.until(() => seated() === 2, "cat has gone");
    await tap(place, 1000);
    expect(seated()).toBe(2);
  });
});
