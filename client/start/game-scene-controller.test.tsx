/*
 * Drives the switches between scenes with made-up bundles and a virtual clock. Slow loaders and an
 * updater settled by hand hold a load open, so that a test can look at the waiting view, the pause
 * of messages and the result at chosen moments. Bundles, stage and messages are set up anew before
 * each test.
 */
import loaders from "virtual:bundles";
import { beforeEach, expect, it } from "vitest";
import { startMessages } from "#client/messages/testing";
import { type BundleFiles, bundles, director, TextWidget } from "#engine";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { startStage } from "#engine/testing";
import { MainIDGame } from "#protocol/const";
import { GameSceneController } from "./game-scene-controller";
import { UpdateGame } from "./update-game";

/** A bundle that comes after a second. */
const slow = (files: Partial<BundleFiles>) => async () => {
  // `clock` is read only when the bundle is asked for, after `beforeEach` has set it; the second
  // passes as the test moves that clock.
  await new Promise<void>((arrive) => clock.after(1000, arrive));
  return { default: { modules: {}, svgs: {}, files: {}, ...files } };
};
const scene = (name: string) => ({
  modules: { [`scenes/${name}.tsx`]: { default: <scene name={name} width={1280} height={720} /> } },
});

/** The bundles of this program that are needed here; they come in real time, so they are loaded first. */
const own = { main: loaders.main!, resources: loaders.resources! };

let clock: VirtualClock;
let controller: ReturnType<typeof startMessages>["controller"];

beforeEach(async () => {
  bundles.register({
    ...own,
    hall: slow({}),
    game: slow({}),
    poker: slow({}),
    ddz: slow(scene("DDZ")),
    gdy: slow(scene("GDY")),
  });
  for (const name of Object.keys(own)) await bundles.load(name);
  ({ clock } = startStage());
  ({ controller } = startMessages(clock));
});

const isWaiting = () => director.scene!.componentsBelow(UpdateGame).length > 0;
const isRead = (text: string) => () =>
  director.scene!.componentsBelow(TextWidget).some(({ string }) => string === text);

it("loads a game's bundles while the player waits, the second time at once, and keeps messages for its table", async () => {
  const entering = GameSceneController.toGameAsync(MainIDGame.GT_DOU_DI_ZHU, 1);
  // The pause is set before the first await, so it already holds when the call returns.
  expect(controller.pauseDispatchMessage).toBe(true);
  await clock.until(isWaiting);
  await clock.until(() => director.scene?.name === "DDZ");
  expect([await entering, controller.pauseDispatchMessage]).toEqual([true, true]);

  // The bundles are loaded by now, so none is missing and no waiting view opens.
  void GameSceneController.toGameAsync(MainIDGame.GT_DOU_DI_ZHU, 1);
  await clock.run(1);
  expect(isWaiting()).toBe(false);
});

it("goes only where the player was sent last", async () => {
  const first = GameSceneController.toGameAsync(MainIDGame.GT_GDY, 1);
  await clock.run(100);
  void GameSceneController.toLaunchScreen();
  // The run must outlast the abandoned load, whose bundles come one after another; it yields false
  // because a later switch was counted.
  await clock.run(5000);
  expect([await first, director.scene?.name]).toEqual([false, "Loading"]);
});

it("shows how far the files are and that it tries again, and in the end what to do", async () => {
  const at = { share: 0, failures: 0 };
  let settle = { arrive: () => {}, fail: (_: Error) => {} };
  const updater = {
    isOutdated: false,
    // Each call replaces `settle`, so it ends the latest update only.
    update: () => new Promise<void>((arrive, fail) => (settle = { arrive, fail })),
    progress: () => at,
  };
  bundles.updater = updater;
  bundles.register({ ...own, hall: slow({}), game: slow({}), poker: slow({}), dzd: slow(scene("DZD")) });
  const enter = () => GameSceneController.toGameAsync(MainIDGame.GT_DZD, 1);
  void enter();
  at.share = 0.62;
  await clock.until(isRead("62%"));
  Object.assign(at, { share: 0.3, failures: 2 });
  await clock.until(isRead("网络连接失败！正在重试(2)！请检查网络环境!"));
  // The share fell from 0.62 to 0.3, yet the number shown doesn't go back.
  expect(isRead("62%")()).toBe(true);

  settle.fail(new TypeError("Failed to fetch"));
  await clock.until(isRead("网络连接失败，请退出重试......DZD"));
  await clock.until(() => !isWaiting());

  void enter();
  await clock.run(1000);
  // Set before the failure, which then leads to the offer of a restart instead of advice to try
  // again.
  updater.isOutdated = true;
  settle.fail(new Error("It is answered with 404"));
  await clock.until(isRead("新版本已经准备好，是否重启应用？"));

  updater.isOutdated = false;
  void enter();
  await clock.run(1000);
  settle.arrive();
  // The load goes on only after this line has run, so whatever asks for files from here on gets
  // them at once.
  bundles.updater = { ...updater, update: async () => {} };
  await clock.until(() => director.scene?.name === "DZD");
});

it("stays where it is for a game that nobody knows", async () => {
  // No table is found, so no switch begins and messages aren't paused.
  expect(await GameSceneController.toGameAsync(99, 1)).toBe(false);
  expect(controller.pauseDispatchMessage).toBe(false);
});
