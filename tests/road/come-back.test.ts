/*
 * Starts the client when something is left from before, such as a saved login, a finished match or
 * a seat at a table, and checks where the player lands and what can be read there. Where the start
 * itself is to log somebody in, the resources are held back until ann's account exists, because
 * the launch screen is already there when startClient returns. The last two tests let a guest
 * prepare ann's past, close her line, and log her in again through the client.
 */
import { describe, expect, it } from "vitest";
import { ClientRecordKey } from "#client/config/client-record";
import { HostConfig } from "#client/config/host-config";
import { HallNotice } from "#client/hall/marquee/hall-notice";
import { SMessageController } from "#client/messages/s-message-controller";
import { browser } from "#client/platform/platform";
import type { Answer } from "#client/platform/trial/answers";
import { trialHost } from "#client/platform/trial/hosts";
import { LoginInfo } from "#client/session/login-info";
import { GameSceneController } from "#client/start/game-scene-controller";
import { director } from "#engine";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { TestRoom } from "../family";
import { startClient } from "./client";

const ann = JSON.stringify({ account: "ann", password: "secret", code: "" });

it("an app finds the server's new address and logs the last player in, but only when it starts", async () => {
  let arrive = () => {};
  // The executor runs at once, so from here on arrive is the real resolver. It is called only when
  // the account and the new configuration are in place; otherwise the start could run ahead of
  // them.
  const resources = new Promise<void>((resolve) => (arrive = resolve));
  const app = { ...browser, origin: "", signIn: async () => null };
  const saved = { [ClientRecordKey.LOGIN_LOGININFO]: ann };
  const road = await startClient({ resources, host: app, saved });
  await road.server!.players("ann");
  road.config = JSON.stringify({ servercnf: { default_url: "wss://new.example/ws" } });
  arrive();
  await road.scene("NewHall");
  expect(HostConfig.config.socketAddr).toBe("wss://new.example/ws");

  // The login is still saved, so only the rule that it is used once, at the start, keeps ann on
  // the launch screen for these ten seconds.
  await GameSceneController.toLaunchScreen();
  await road.clock.run(10_000);
  expect(director.scene?.name).toBe("Loading");
});

describe("without a tap", () => {
  /** Who is here after a while; null while the launch screen waits for a tap. Somebody who `comes` has the time they need. */
  async function startOn(
    name: string,
    saved: Readonly<Record<string, string | boolean>>,
    answer: Answer,
    comes: boolean,
  ) {
    const asked: string[] = [];
    const ask = (question: string) => {
      asked.push(question);
      return answer;
    };
    const host = trialHost(name, { name: "小明", secret: "mine" }, ask)!;
    let arrive = () => {};
    const resources = new Promise<void>((resolve) => (arrive = resolve));
    const road = await startClient({ host, saved, resources, paymentKey: "a key" });
    await road.server!.players("ann");
    arrive();
    // Gathers what can be read at ten moments, 500 ms apart, since a message may be gone again by
    // the end. The check for complaints needs these, not only the last screen.
    const read = new Set<string>();
    for (let ms = 0; ms < 5000; ms += 500) {
      await road.clock.run(500);
      for (const text of road.inspector.texts) read.add(text);
    }
    if (comes) await road.scene("NewHall");
    const isIn = director.scene?.name === "NewHall";
    return { read, asked, who: isIn ? LoginInfo.userData!.name : null };
  }
  const known = { [ClientRecordKey.LOGIN_LOGININFO]: ann };
  // The account stays ann and only the password changes, from the one she has on the server to
  // "another", so the server knows her but must turn this login down.
  const outdated = { [ClientRecordKey.LOGIN_LOGININFO]: ann.replace("secret", "another") };
  // Saved values are laid over the defaults of startClient, which agree to the terms. This takes
  // back one of the two agreements; the other stays true.
  const undecided = { [ClientRecordKey.LOGIN_AGREE_USERMENT]: false };

  // After the title, each row gives the host, what is saved, what the host answers, and who is in
  // the lobby in the end. With the outdated login, for example, the mini-game goes on to its host
  // and 小明 comes in, while the app on ios has nobody else to ask and stays at null.
  it.each([
    ["a mini-game's host says who is here", "mini-game", {}, "granted", "小明"],
    ["a mini-game remembers who was here", "mini-game", known, "refused", "ann"],
    ["a mini-game asks again when what it remembers is outdated", "mini-game", outdated, "granted", "小明"],
    ["an app waits for a tap when what it remembers is outdated", "ios", outdated, "granted", null],
    ["nobody comes who hasn't agreed to the terms", "mini-game", undecided, "granted", null],
    ["nobody comes whom the host doesn't name, and nobody hears of it", "mini-game", {}, "refused", null],
    ["a phone store says who is here now", "android-vivo", known, "granted", "小明"],
    ["a phone store is not asked about strangers", "android-vivo", {}, "granted", null],
    ["an app without such a store remembers who was here", "ios", known, "refused", "ann"],
  ] as const)("%s", async (_, name, saved, answer, who) => {
    const { read, who: found, asked } = await startOn(name, saved, answer, who !== null);
    expect(found).toBe(who);
    expect([...read].filter((text) => /失败|错误|请同意/.test(text))).toEqual([]);
    // When nobody comes although the host would have granted it, the host must not even have been
    // asked. The row with "refused" is left out, because there the question may be put and simply
    // leads to nothing.
    if (!who && answer === "granted") expect(asked).toEqual([]);
  });

  it("who taps doesn't wait for a host that says nothing", async () => {
    let answer: Answer = "never";
    const host = trialHost("mini-game", { name: "小明", secret: "mine" }, () => answer)!;
    const road = await startClient({ host, paymentKey: "a key" });
    await road.clock.run(2000);
    // The host looks at this variable when a question is put. Whatever was asked in the first two
    // seconds met "never", so the tap has to bring a question of its own.
    answer = "granted";
    await road.tap("btnSignIn");
    await road.scene("NewHall");
  });
});

it("whoever was away when the company of the last match went on reads so in the lobby", async () => {
  const road = await startClient();
  const [bob, ann] = (await road.server!.players("bob", "ann")) as [Guest, Guest];
  await road.server!.openRoom([bob, ann], { count_limit: 2, total_ju: 1 });
  for (const one of [bob, ann]) one.playAlone();
  await road.clock.run(70_000);
  // Ann must be gone before bob asks for the next game, or she would hear of it at once and not
  // from the lobby.
  ann.line.close();
  const { room_id } = (await bob.ask(NetId.C2S_NEXT_GAME, {}, TestRoom.CREATED)).roomInfo;
  await road.logIn("ann");
  await road.text(`bob 房间:${room_id}`);
});

it("who comes back to a table by a new page reads the news there, also over a lost connection", async () => {
  const road = await startClient();
  const [bob, ann] = (await road.server!.players("bob", "ann")) as [Guest, Guest];
  await road.server!.openRoom([bob, ann], { count_limit: 2 });
  ann.line.close();
  // Typed and tapped step by step, because logIn waits for the lobby, and ann, who still has her
  // seat, goes straight to the table.
  road.type("register/account", "ann");
  road.type("register/password", "secret");
  await road.tap("btnLogin");
  await road.scene("HighCard");
  SMessageController.getInstance().socket!.close();
  await road.text("欢迎来到");
  bob.say(NetId.C2S_LEAVE_ROOM);
  await road.scene("NewHall");
  await road.text("欢迎来到");
  // Neither the new connection nor the change from table to lobby may leave a second notice
  // behind.
  expect(director.scene!.componentsBelow(HallNotice)).toHaveLength(1);
});
