/*
 * Takes two players through one session against the built page: the first signs in on a trial
 * host, collects gold, buys a pack and opens a room, and the second joins that room by the number
 * in the address. Both share one browser and one server, but each has a browser context of its
 * own, so their storage is apart as on two devices. The steps build on each other and can't be
 * reordered. At the end a voice message has to reach the friend's page.
 */
import type { Browser, BrowserContext } from "playwright-core";
import { afterAll, beforeAll, expect, inject, it } from "vitest";
import type { Inspector } from "#client/dev/inspector";
import { launchBrowser } from "#tools/browser";
import { GamePage, GameServerProcess } from "./game-page";

declare const inspector: Inspector;

let server: GameServerProcess;
let browser: Browser;

beforeAll(async () => {
  // Its microphone hums.
  browser = await launchBrowser(
    inject("chromium"),
    "--use-fake-device-for-media-stream",
    "--use-fake-ui-for-media-stream",
  );
  server = await GameServerProcess.start({ TRIAL_PAYMENTS: "a key" });
}, 60_000);

afterAll(async () => {
  await browser?.close();
  await server?.remove();
}, 60_000);

const newDevice = async (): Promise<BrowserContext> => {
  const device = await browser.newContext({ viewport: { width: 844, height: 390 } });
  device.setDefaultTimeout(60_000);
  return device;
};

it("on the page of a trial host, somebody earns gold, buys a pack and speaks to a friend", async () => {
  const game = await GamePage.open(await newDevice(), `${server.address}/?host=mini-game`);
  // The page stands still until a dialog is answered, and without a listener Playwright would
  // dismiss it.
  game.page.on("dialog", (question) => void question.accept());
  const takeGift = async () => {
    await game.text("恭喜获得");
    await game.tap("GetAward/content/sure");
  };
  await game.tap("WeChatUserPrivateMent/content/sure");
  await game.tap("agreement/box");
  await game.tap("btnSignIn");
  await game.scene("NewHall");
  await game.tap("NoviceGuide/content/pack/award");
  await takeGift();
  await game.tap("freeGold");
  await game.tap("freeGold/content/gifts/ad_give/go");
  await takeGift();
  await game.tap("freeGold/content/close");
  await game.tap("dailyDeal");
  await game.tap("dailyDeal/content/buy");
  await takeGift();

  await game.tap("CreateRoom");
  await game.tap("CreateRoom/content/create");
  await game.text("房号");
  // The number is shown in two groups: "123 456" on the screen becomes 123456 in the friend's
  // address.
  const room = await game.page.evaluate(() =>
    /(\d{3}) (\d{3})/.exec(inspector.texts.join("\n"))!.slice(1).join(""),
  );
  const friend = await GamePage.open(await newDevice(), `${server.address}/?roomid=${room}`);
  await friend.tap("WeChatUserPrivateMent/content/sure");
  await friend.type("register/account", "湘水渔翁");
  await friend.type("register/password", "secret");
  await friend.tap("btnRegister");
  await friend.text("房号");

  // The waiting begins before anybody speaks, or a quick answer could pass unseen.
  const voice = friend.page.waitForResponse((response) => response.url().includes("/verify/up.php/"));
  // The first press asks for the microphone.
  await game.tap("right/chat/Voice");
  // The mouse still rests on the button from the tap.
  await game.page.mouse.down();
  await game.text("0:02");
  await game.page.mouse.up();
  expect((await voice).status()).toBe(200);
  expect([...game.errors, ...friend.errors]).toEqual([]);
}, 300_000);
