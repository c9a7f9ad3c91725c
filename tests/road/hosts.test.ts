import { describe, expect, it } from "vitest";
import type { Answer } from "#client/platform/trial/answers";
import { HOSTS, trialHost } from "#client/platform/trial/hosts";
import { LoginInfo } from "#client/session/login-info";
import { GameSceneController } from "#client/start/game-scene-controller";
import { NetId } from "#protocol/const";
import { startClient } from "./client";
import { purse, skipSignIn, takeGift } from "./gifts";

const player = { name: "小明", secret: "mine" };

/** The client on a host, which answers as it is told. */
async function startOn(name: string, options: Parameters<typeof startClient>[0] = {}) {
  let answer: Answer = "granted";
  const host = trialHost(name, player, () => answer)!;
  const road = await startClient({ host, paymentKey: "a key", ...options });
  // They have been here before.
  const code = road.server!.server.trial!.signIn(player.name, player.secret);
  const login = { account: "", password: "", token: JSON.stringify({ code }) };
  await road.server!.guest("").ask(NetId.C2S_LOGIN, login, NetId.S2C_LOGIN);
  road.server!.database.run`UPDATE accounts SET novice = 0`;
  return { road, host, says: (what: Answer) => void (answer = what) };
}
type Road = Awaited<ReturnType<typeof startClient>>;

async function signIn(road: Road) {
  await road.tap("btnSignIn");
  await road.scene("NewHall");
  await skipSignIn(road);
}

async function order(road: Road) {
  await road.tap("dailyDeal");
  await road.tap("dailyDeal/content/buy");
}

describe.each(HOSTS)("on %s", (name) => {
  it("players sign in with the host's account, and have the same one again", async () => {
    const { road, says } = await startOn(name);
    says("refused");
    await road.tap("btnSignIn");
    await road.text("登录失败，请重试");
    says("granted");
    await signIn(road);
    const { uid } = LoginInfo.userData!;
    expect(LoginInfo.userData).toMatchObject({ name: "小明", gold: 30_000 });
    // A lost connection is made again with what the server has given the device.
    road.stopServer();
    road.restartServer();
    await road.clock.run(10_000);
    await GameSceneController.toLaunchScreen();
    await road.tap("btnSignIn");
    await road.scene("NewHall");
    expect(LoginInfo.userData!.uid).toBe(uid);
  });

  it("what is paid comes once, and what is refused costs nothing", async () => {
    const { road, says } = await startOn(name);
    await signIn(road);
    says("refused");
    await order(road);
    await road.clock.run(20_000);
    expect(purse()).toEqual([30_000, 100]);
    says("twice");
    await road.tap("dailyDeal/content/buy");
    await takeGift(road);
    await road.clock.run(20_000);
    expect(purse()).toEqual([80_000, 120]);
  });
});

/** When the server dies, and what else goes wrong. */
it.each([
  ["the store tells it late", 0, "late", false],
  ["the server dies before it has written the order", 20, "once", false],
  ["the server dies while the store takes the money", 60, "late", false],
  ["the server dies when the money is taken", 200, "once", false],
  ["the player leaves meanwhile", 60, "late", true],
] as const)("nothing that was paid is lost or comes twice when %s", async (_, ms, mood, leaves) => {
  const { database } = (await import("#server/testing/server")).startServer();
  const { road } = await startOn("mini-game", { database });
  await signIn(road);
  road.server!.server.trial!.mood = mood;
  await order(road);
  await road.clock.run(ms);
  if (ms) {
    road.stopServer();
    road.restartServer();
  }
  if (leaves) await GameSceneController.toHall();
  await road.clock.run(60_000);
  const paid = database.all`SELECT number FROM payments`.length;
  expect(purse()).toEqual(paid ? [80_000, 120] : [30_000, 100]);
  if (ms) return;
  expect(paid).toBe(1);
});
