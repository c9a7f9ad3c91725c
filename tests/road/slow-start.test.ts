/*
 * Starts the client under bad conditions and checks where it ends up: resources that arrive late,
 * a server that stops meanwhile, a table that loads slowly, and a version that is out of date. The
 * tests hold a step back, by a promise or by a slower updater, break the connection during that
 * time, and then let the step finish.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { SMessageController } from "#client/messages/s-message-controller";
import { browser } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import { bundles, director, wait } from "#engine";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startClient } from "./client";

it("waits in the launch screen when the login has ended before the client is ready, and stays logged in", async () => {
  // Calling arrive is what makes the client's resources ready, so the test decides how long the
  // launch screen stays.
  let arrive = () => {};
  const resources = new Promise<void>((resolve) => (arrive = resolve));
  const road = await startClient({ resources });
  await road.server!.players("ann");
  const inLobby = road.logIn("ann");
  await road.clock.run(3000);
  expect(director.scene?.name).toBe("Loading");
  road.stopServer();
  await road.clock.run(5000);
  road.restartServer();
  await road.clock.run(5000);
  arrive();
  await inLobby;
  // A second login for ann pushes the client out. It can show this question just because it was
  // logged in again itself.
  await road.server!.guest("ann").logIn();
  await road.text("账号已在其它设备上登录，是否重新登入");
});

describe("a newcomer loses the connection while a friend's table loads, and", () => {
  let road: Awaited<ReturnType<typeof startClient>>;
  let bob: Guest;

  beforeEach(async () => {
    road = await startClient({ novices: true });
    [bob] = (await road.server!.players("bob", "ann")) as [Guest];
    LoginInfo.wx_roomid = await road.server!.openRoom([bob], { count_limit: 2 });
    await road.logIn("ann");
    const { updater } = bundles;
    // Fetching the table now takes five seconds, so the server has ann in the room while her
    // screen still shows the lobby.
    bundles.updater = { ...updater, update: () => wait(director.clock, 5000) };
    await road.clock.until(() => road.server!.tableOf("ann"), "ann in the room");
    await road.clock.run(1000);
    // Put back at once for later loads. The update that is already running keeps its five seconds.
    bundles.updater = updater;
    expect(director.scene!.name).toBe("NewHall");
  });

  it("is welcomed when they come back to the lobby", async () => {
    SMessageController.getInstance().socket!.close();
    await road.scene("HighCard");
    await road.clock.run(1000);
    bob.say(NetId.C2S_LEAVE_ROOM);
    await road.scene("NewHall");
    await road.text("新手礼包");
  });

  it("doesn't stay at the table when it has gone meanwhile", async () => {
    const { server } = road;
    // The server is out of reach while bob leaves, so ann can't hear of it. She learns that the
    // room has gone when she comes back.
    road.server = null;
    SMessageController.getInstance().socket!.close();
    bob.say(NetId.C2S_LEAVE_ROOM);
    await road.clock.run(100);
    road.server = server;
    await road.scene("HighCard");
    await road.scene("NewHall");
  });
});

it("starts anew by itself when a newer version has taken the common dialogs away", async () => {
  const restart = vi.fn();
  // beforeEach of the group above doesn't apply here, so the flag is set before the client starts,
  // which is when it's looked at.
  bundles.updater = { ...bundles.updater, isOutdated: true };
  await startClient({ host: { ...browser, restart } });
  expect(restart).toHaveBeenCalled();
});
