import { expect, it } from "vitest";
import { director } from "#engine";
import { startClient } from "./client";

it("waits in the launch screen when the login has ended before the client is ready", async () => {
  let arrive = () => {};
  const resources = new Promise<void>((resolve) => (arrive = resolve));
  const { clock, server, logIn, scene } = await startClient({ resources });
  await server!.players("ann");
  const inLobby = logIn("ann");
  await clock.run(3000);
  expect(director.scene?.name).toBe("Loading");
  arrive();
  await inLobby;
  await scene("NewHall");
});
