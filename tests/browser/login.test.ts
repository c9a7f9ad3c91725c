import type { Browser, BrowserContext } from "playwright-core";
import { afterAll, afterEach, beforeAll, beforeEach, expect, inject, it } from "vitest";
import { launchBrowser } from "#tools/browser";
import { GamePage, GameServerProcess } from "./game-page";

let server: GameServerProcess;
let browser: Browser;
let device: BrowserContext;

beforeAll(async () => {
  browser = await launchBrowser(inject("chromium"));
}, 60_000);

beforeEach(async () => {
  server = await GameServerProcess.start();
  device = await browser.newContext({ viewport: { width: 844, height: 390 } });
  device.setDefaultTimeout(60_000);
  // A phone of 2022 can do no more.
  await device.addInitScript(() => {
    for (const [type, name] of [
      [CanvasRenderingContext2D.prototype, "roundRect"],
      [URL, "canParse"],
      [Array.prototype, "findLast"],
      [Array.prototype, "findLastIndex"],
    ] as const)
      Reflect.deleteProperty(type, name);
  });
}, 60_000);

afterEach(async () => {
  await device?.close();
  await server?.remove();
}, 60_000);

afterAll(() => browser?.close(), 60_000);

// A crowded machine has lost a press once in some forty runs. What fails twice is broken.
it("leads a new player into the lobby, and back whatever happens", {
  retry: 1,
  timeout: 180_000,
}, async () => {
  const game = await GamePage.open(device, server.address);
  await game.tap("WeChatUserPrivateMent/content/sure");
  await game.type("register/account", "湘水渔翁");
  await game.page.keyboard.press("Enter");
  await game.page.keyboard.type("secret");
  await game.tap("btnRegister");
  await game.scene("NewHall");

  // The account is remembered.
  await game.page.reload();
  await game.comeBack();
  await game.scene("NewHall");

  // Another tab takes the account over; this one takes it back.
  const other = await GamePage.open(device, server.address);
  await other.comeBack();
  await other.scene("NewHall");
  await game.text("账号已在其它设备上登录，是否重新登入");
  await game.tap("TextDialog/content/ly/left");
  await other.text("账号已在其它设备上登录，是否重新登入");
  await other.tap("TextDialog/content/ly/right");
  await other.scene("Loading");
  expect([...game.errors, ...other.errors]).toEqual([]);
  await other.page.close();

  // The server goes and comes; the client logs in again by itself.
  const back = game.page.waitForEvent("console", { predicate: (line) => line.text() === "加入房间结束" });
  await server.stop();
  await server.restart();
  await back;
  await game.scene("NewHall");
});
