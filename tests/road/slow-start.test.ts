import { expect, it, vi } from "vitest";
import { browser } from "#client/platform/platform";
import { bundles, director } from "#engine";
import { startClient } from "./client";

it("waits in the launch screen when the login has ended before the client is ready, and stays logged in", async () => {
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
  await road.server!.guest("ann").logIn();
  await road.text("账号已在其它设备上登录，是否重新登入");
});

it("starts anew by itself when a newer version has taken the common dialogs away", async () => {
  const restart = vi.fn();
  bundles.updater = { ...bundles.updater, isOutdated: true };
  await startClient({ host: { ...browser, restart } });
  expect(restart).toHaveBeenCalled();
});
