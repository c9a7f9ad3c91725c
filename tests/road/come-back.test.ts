import { expect, it } from "vitest";
import { ClientRecord, ClientRecordKey } from "#client/config/client-record";
import { HostConfig } from "#client/config/host-config";
import { browser } from "#client/platform/platform";
import { GameSceneController } from "#client/start/game-scene-controller";
import { director } from "#engine";
import { startClient } from "./client";

it("an app finds the server's new address and logs the last player in, but only when it starts", async () => {
  let arrive = () => {};
  const resources = new Promise<void>((resolve) => (arrive = resolve));
  const app = { ...browser, origin: "", signIn: async () => null };
  const road = await startClient({ resources, host: app });
  await road.server!.players("ann");
  const account = JSON.stringify({ account: "ann", password: "secret", code: "" });
  ClientRecord.saveRecord(ClientRecordKey.LOGIN_LOGININFO, account);
  road.config = JSON.stringify({ servercnf: { default_url: "wss://new.example/ws" } });
  arrive();
  await road.scene("NewHall");
  expect(HostConfig.config.socketAddr).toBe("wss://new.example/ws");

  await GameSceneController.toLaunchScreen();
  await road.clock.run(10_000);
  expect(director.scene?.name).toBe("Loading");
});
