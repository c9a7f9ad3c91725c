import { BundleInfo, SceneName } from "#client/config/bundle-info";
import { hideSpinner, showLoadFailure, showToast } from "#client/framework/dialogs/tell";
import { ResHelper } from "#client/framework/res-helper";
import { SceneController } from "#client/framework/scene-controller";
import { Tools } from "#client/framework/tools";
import { SMessageController } from "#client/messages/s-message-controller";
import { bundles, type Prefab } from "#engine";
import { gameOf, type Pack, type TableScene } from "#protocol/const";
import { UpdateGame } from "./update-game";

/** A scene and all that it is made of, in the order of loading; its own bundle comes last. */
interface Place {
  scene: string;
  packs: readonly Pack[];
}

const LAUNCH: Place = { scene: SceneName.LOADING, packs: [{ bundle: BundleInfo.MAIN, text: "" }] };
const LOBBY: Place = { scene: SceneName.HALL, packs: [{ bundle: BundleInfo.NEWHALL, text: "加载大厅" }] };

/** Tables show what players wear, as the lobby does. */
const placeOf = ({ scene, packs }: TableScene): Place => ({
  scene,
  packs: [{ ...packs[0]!, bundle: BundleInfo.HALL }, ...packs],
});

async function fetchScene({ scene, packs }: Place): Promise<Prefab> {
  // All files come at the same time; what is made of them has its order.
  await bundles.updater.update(packs.map(({ bundle }) => bundle));
  for (const { bundle } of packs) await ResHelper.loadBundle(bundle);
  return ResHelper.loadScene(packs.at(-1)!.bundle, scene);
}

/** Loads a scene. The player sees how far it is when there is anything to wait for. */
function load(place: Place): Promise<Prefab> {
  const scene = fetchScene(place);
  const missing = place.packs.filter(({ bundle }) => !bundles.loaded(bundle));
  if (missing.length > 0) void UpdateGame.follow(missing, scene);
  return scene;
}

/** Counts the switches that were asked for: only the last one happens. */
let latest = 0;

/**
 * Takes the player to another scene; false when they stay. Messages wait meanwhile: they are meant for the next scene's
 * listener, which lets them go on. Without a next scene they go on here, and the player learns what is wrong.
 */
async function go(place: Place, failure: string): Promise<boolean> {
  const mine = ++latest;
  const controller = SMessageController.getInstance();
  controller.pauseDispatchMessage = true;
  try {
    const asset = await load(place);
    if (mine !== latest) return false;
    // The last scene takes no touches until its end: a second login would take the connection away from the next one.
    SceneController.getInstance().toSceneWithSceneAsset(asset, place.scene, hideSpinner);
    return true;
  } catch (error) {
    Tools.printError(error, `跳转场景失败 ${place.scene}`);
    if (mine !== latest) return false;
    controller.pauseDispatchMessage = false;
    hideSpinner();
    void showLoadFailure(failure);
    return false;
  }
}

function tableOf(mainType: number, subType: number): TableScene | null {
  const game = gameOf(mainType, subType);
  if (!game) console.error("没有找到对应的游戏场景", mainType, subType);
  return game?.table ?? null;
}

/** Moves the player between launch screen, lobby and tables. */
export const GameSceneController = {
  /** To the table of a game, which builds itself from `roomInfo` or `recordInfo` of `LoginInfo`. */
  async toGameAsync(mainType: number, subType: number): Promise<boolean> {
    SMessageController.getInstance().clearHistoryMessage();
    const table = tableOf(mainType, subType);
    if (table) return go(placeOf(table), `网络连接失败，请退出重试......${table.scene}`);
    void showToast("暂未开放");
    return false;
  },

  toHall(): Promise<boolean> {
    console.log("去大厅");
    const controller = SMessageController.getInstance();
    // Nothing works there without a connection. Who has been logged out elsewhere still hears of it, and is asked.
    if (controller.isShutDown && !controller.hasNews) return GameSceneController.toLaunchScreen();
    return go(LOBBY, "网络连接失败，请退出重试...");
  },

  toLaunchScreen(): Promise<boolean> {
    return go(LAUNCH, "网络连接失败，请退出重试...");
  },

  /** Fetches a game's table while the player still chooses. What fails is loaded, or its failure shown, when they sit down. */
  expectGame(mainType: number, subType: number): void {
    const table = gameOf(mainType, subType)?.table;
    if (table) void fetchScene(placeOf(table)).catch(() => {});
  },

  /** Fetches a game's scene before there is a room; null when it can't be had. */
  async preloadingGameAsync(mainType: number, subType: number): Promise<Prefab | null> {
    const table = tableOf(mainType, subType);
    if (!table) return null;
    try {
      return await load(placeOf(table));
    } catch (error) {
      Tools.printError(error);
      void showLoadFailure("网络连接失败，请退出重试.....");
      return null;
    }
  },
};
