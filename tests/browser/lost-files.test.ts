/*
 * Lets downloads of the built game fail and checks that the player gets through all the same. Each
 * matching file is aborted at its first request, and registering must still lead to the lobby.
 * Then the table's file answers 404 and the page reads differently, until the game offers a
 * restart. After it the player logs in again and finds the table.
 */
import type { Browser, BrowserContext } from "playwright-core";
import { afterAll, beforeAll, expect, inject, it } from "vitest";
import { launchBrowser } from "#tools/browser";
import { GamePage, GameServerProcess } from "./game-page";

let server: GameServerProcess;
let browser: Browser;
let device: BrowserContext;

beforeAll(async () => {
  browser = await launchBrowser(inject("chromium"));
  server = await GameServerProcess.start();
  device = await browser.newContext({ viewport: { width: 844, height: 390 } });
}, 60_000);

afterAll(async () => {
  await browser?.close();
  await server?.remove();
});

it("are asked for again, and when a newer version has none of them, the player may start anew", async () => {
  // The common dialogs, the lobby, a table, and what they share: each file is lost once.
  const lost = new Set<string>();
  await device.route(/assets\/(resources|dialogs|NewHall|hall-dialogs|game|sdh)-/, async (route) => {
    const file = route.request().url();
    if (lost.has(file)) return route.continue();
    lost.add(file);
    await route.abort();
  });
  const game = await GamePage.open(device, server.address);
  await game.tap("WeChatUserPrivateMent/content/sure");
  await game.type("register/account", "湘水渔翁");
  await game.type("register/password", "secret");
  await game.tap("btnRegister");
  await game.scene("NewHall");

  // Another version goes online while the player is in the lobby.
  const isGone = /assets\/sdh-/;
  // Playwright asks the latest matching route first, so these requests get their 404 without
  // reaching the handler above.
  await device.route(isGone, (route) => route.fulfill({ status: 404 }));
  await device.route(`${server.address}/`, (route) =>
    route.request().isNavigationRequest() ? route.continue() : route.fulfill({ body: "another page" }),
  );
  await game.tap("NoviceGuide/content/first/go");
  await game.tap("quick");
  await game.text("新版本已经准备好，是否重启应用？");
  await device.unroute(isGone);
  await game.tap("TextDialog/content/ly/left");
  await game.scene("Loading");
  await game.comeBack();
  // The seat at the table is still there.
  await game.scene("sandaha");
  // A Set keeps the order of insertion, so this also checks which files were asked for first.
  expect([...lost].join()).toMatch(/resources.*NewHall.*sdh/);
}, 180_000);
