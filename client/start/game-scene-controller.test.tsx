import loaders from "virtual:bundles";
import { beforeEach, expect, it } from "vitest";
import { Loading } from "#client/framework/dialogs/loading";
import { startMessages } from "#client/messages/testing";
import { type BundleFiles, bundles, director, TextWidget } from "#engine";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { startStage } from "#engine/testing";
import { MainIDGame } from "#protocol/const";
import { GameSceneController } from "./game-scene-controller";

/** A bundle that comes after a second, or not at all while the network is down. */
let isDown = false;
const slow = (files: Partial<BundleFiles>) => async () => {
  await new Promise<void>((arrive) => clock.after(1000, arrive));
  if (isDown) throw new TypeError("Failed to fetch");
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
  isDown = false;
  bundles.register({
    ...own,
    game: slow({}),
    poker: slow({}),
    ddz: slow(scene("DDZ")),
    gdy: slow(scene("GDY")),
  });
  for (const name of Object.keys(own)) await bundles.load(name);
  ({ clock } = startStage());
  ({ controller } = startMessages(clock));
});

const spinner = () => director.scene!.componentsBelow(Loading).length;
const isRead = (text: string) => () =>
  director.scene!.componentsBelow(TextWidget).some(({ string }) => string === text);

it("loads a game's bundles behind a spinner, the second time at once, and keeps messages for its table", async () => {
  const entering = GameSceneController.toGameAsync(MainIDGame.GT_DOU_DI_ZHU, 1);
  expect(controller.pauseDispatchMessage).toBe(true);
  await clock.until(spinner);
  await clock.until(() => director.scene?.name === "DDZ");
  expect([await entering, controller.pauseDispatchMessage]).toEqual([true, true]);

  void GameSceneController.toGameAsync(MainIDGame.GT_DOU_DI_ZHU, 1);
  await clock.run(1);
  expect(spinner()).toBe(0);
});

it("goes only where the player was sent last", async () => {
  const first = GameSceneController.toGameAsync(MainIDGame.GT_GDY, 1);
  await clock.run(100);
  void GameSceneController.toLaunchScreen();
  await clock.run(5000);
  expect([await first, director.scene?.name]).toEqual([false, "Loading"]);
});

it("tries a preload again when the player has read that it failed", async () => {
  bundles.register({ ...own, game: slow({}), poker: slow({}), dzd: slow(scene("DZD")) });
  isDown = true;
  let ready = false;
  void GameSceneController.preloadingGame(MainIDGame.GT_DZD, 1).then((done) => (ready = done));
  await clock.until(isRead("网络异常，资源加载失败！\n请确保网络正常后重试!"));
  isDown = false;
  director.scene!.need("TextDialog").destroy();
  await clock.until(() => ready);
});

it("stays where it is for a game that nobody knows", async () => {
  expect(await GameSceneController.toGameAsync(99, 1)).toBe(false);
  expect(controller.pauseDispatchMessage).toBe(false);
});
