/** The start of the page. */
import "./older-browsers";
// The first scene comes with the program, not after it.
import main from "virtual:bundle/main";
import loaders, { files } from "virtual:bundles";
import { bundles, director, storage, wait } from "#engine";
import { fontsReady, loadFonts } from "#engine/view/fonts";
import { View } from "#engine/view/view";
import { BundleInfo, SceneName } from "./config/bundle-info";
import { ClientRecord } from "./config/client-record";
import { isDeveloping } from "./dev/developing";
import { SceneController } from "./framework/scene-controller";
import { surroundings } from "./messages/surroundings";
import { chooseHost } from "./platform/choose";
import { PageFiles } from "./platform/page-files";
import { platform } from "./platform/platform";
import { joinParts } from "./start/joints";
import { preloads } from "./start/preloads";

/** A slow network shows the first screen in the device's own letters. */
const PATIENCE_MS = 3000;

storage.use({
  get: (key) => localStorage.getItem(key),
  set: (key, value) => localStorage.setItem(key, value),
  remove: (key) => localStorage.removeItem(key),
});
await chooseHost();
platform().keepScreenOn();
const app = platform().update;
bundles.updater = app
  ? await (await import("./update/open-bundles")).openAppBundles(app, director.clock)
  : new PageFiles(files, import.meta.url, director.clock);
bundles.register({ ...loaders, main: async () => ({ default: main }) });
joinParts();
if (import.meta.hot) (await import("./dev/saved-prefabs")).showSavedPrefabs();

const canvas = document.querySelector<HTMLCanvasElement>("#game")!;
const [view] = await Promise.all([View.open(canvas, director), ClientRecord.load()]).catch((error) => {
  // Without a graphics card, or with an old browser. The page itself says so.
  document.body.className = "unable";
  throw error;
});
// The launch screen waits for it, and for its failure.
bundles.load(BundleInfo.RESOURCES).catch(() => {});
const firstScreen = fontsReady(wait(director.clock, PATIENCE_MS));
preloads.firstScreen = firstScreen;
preloads.letters = () => loadFonts("game");
await firstScreen;
await SceneController.getInstance().toScene(SceneName.LOADING, BundleInfo.MAIN);
// A canvas is black until something is drawn: the page's own river could be seen in its place.
director.frame(0);
canvas.style.visibility = "visible";
director.run();
// The launch screen and the lobby lie on the same river. Behind the game it has done its work.
view.isHard = (...scenes) => scenes.includes(SceneName.LOADING);
document.documentElement.className = "runs";

// What the first screen can do without.
loadFonts("start");
surroundings.netIdName = (await import("#protocol/net-id-name")).netIdName;
if (isDeveloping()) {
  const { Inspector } = await import("./dev/inspector");
  Object.assign(globalThis, { inspector: new Inspector(view.touches) });
}
