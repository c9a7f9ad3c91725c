import { BundleInfo, SceneName } from "#client/config/bundle-info";
import { hideSpinner, showMessage, showSpinner, showToast } from "#client/framework/dialogs/tell";
import { ResHelper } from "#client/framework/res-helper";
import { SceneController } from "#client/framework/scene-controller";
import { Tools } from "#client/framework/tools";
import { SMessageController } from "#client/messages/s-message-controller";
import { bundles, director, type Prefab } from "#engine";
import { gameOf, type TableScene } from "#protocol/const";

/** A scene and all that it is made of, in the order of loading; its own bundle comes last. */
interface Place {
  scene: string;
  bundles: readonly string[];
}

const LAUNCH: Place = { scene: SceneName.LOADING, bundles: [BundleInfo.MAIN] };
const LOBBY: Place = { scene: SceneName.HALL, bundles: [BundleInfo.NEWHALL] };

/** What games of several kinds take from elsewhere. It exists as soon as one of them needs it. */
const SHARED: readonly string[] = [BundleInfo.COMMON, BundleInfo.HALL];

const placeOf = ({ scene, packs }: TableScene): Place => ({
  scene,
  bundles: [...SHARED.filter((name) => bundles.names.includes(name)), ...packs.map(({ bundle }) => bundle)],
});

const isLoaded = (place: Place): boolean => place.bundles.every((name) => bundles.loaded(name));

async function load({ scene, bundles }: Place): Promise<Prefab> {
  for (const name of bundles) await ResHelper.loadBundle(name);
  return ResHelper.loadScene(bundles.at(-1)!, scene);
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
    if (!isLoaded(place)) void showSpinner(failure);
    const asset = await load(place);
    if (mine !== latest) return false;
    hideSpinner();
    SceneController.getInstance().toSceneWithSceneAsset(asset, place.scene);
    return true;
  } catch (error) {
    Tools.printError(error, `跳转场景失败 ${place.scene}`);
    if (mine !== latest) return false;
    controller.pauseDispatchMessage = false;
    hideSpinner();
    void showMessage({ title: "提示", text: failure });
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
    return go(LOBBY, "网络连接失败，请退出重试...");
  },

  toLaunchScreen(): Promise<boolean> {
    return go(LAUNCH, "网络连接失败，请退出重试...");
  },

  /** Fetches a game's scene before there is a room; null when it can't be had. The caller may close the spinner itself. */
  async preloadingGameAsync(mainType: number, subType: number, closeLoading = true): Promise<Prefab | null> {
    const table = tableOf(mainType, subType);
    if (!table) return null;
    const place = placeOf(table);
    const failure = "网络连接失败，请退出重试.....";
    if (!isLoaded(place)) void showSpinner(failure);
    try {
      const asset = await load(place);
      if (closeLoading) hideSpinner();
      return asset;
    } catch (error) {
      Tools.printError(error);
      hideSpinner();
      void showMessage({ title: "提示", text: failure });
      return null;
    }
  },

  /**
   * The same in the background: true as soon as the game can begin. A failure is shown and, when the player has read it,
   * tried again.
   */
  async preloadingGame(mainType: number, subType: number): Promise<boolean> {
    const table = tableOf(mainType, subType);
    const { scene } = director;
    while (table && scene?.isValid) {
      try {
        await load(placeOf(table));
        return true;
      } catch (error) {
        Tools.printError(error);
        const text = "网络异常，资源加载失败！\n请确保网络正常后重试!";
        const message = await showMessage({ title: "提示", text, leftBtnClick: (dialog) => dialog.close() });
        if (!message) return false;
        await new Promise((read) => (message.destroyCb = read));
      }
    }
    return false;
  },
};
