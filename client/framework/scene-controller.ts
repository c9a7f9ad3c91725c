import { Arrival, type Bundle, bundles, director, instantiateScene, type Prefab } from "#engine";
import { Tools } from "./tools";

const UNKNOWN = "UNKNOWN";

/** Where a bundle keeps the scene of a name. */
const pathOf = (sceneName: string): string => `scenes/${sceneName}`;

/** The scene of that name in a loaded bundle. */
export const sceneIn = (bundle: Bundle, sceneName: string): Prefab | null => bundle.prefab(pathOf(sceneName));

/** Switches scenes and remembers where the player is and was. */
export class SceneController {
  static readonly UNKNOWN = UNKNOWN;
  static #instance: SceneController | null = null;

  /** The scene before the last switch; `UNKNOWN` until the first. */
  beforeScene: string = UNKNOWN;
  #localScene: string = UNKNOWN;

  static getInstance(): SceneController {
    SceneController.#instance ??= new SceneController();
    return SceneController.#instance;
  }

  /** The present scene's name, from the moment in which a switch is asked for. */
  get localScene(): string {
    if (this.#localScene === UNKNOWN) this.#localScene = director.scene?.name ?? UNKNOWN;
    return this.#localScene;
  }

  /**
   * To a scene by its name, from the given bundle or from one that is loaded already. A scene that can't be had is
   * reported, and the player stays where they are.
   */
  async toScene(sceneName: string, bundleName?: string): Promise<boolean> {
    try {
      const sources = bundleName ? [await bundles.load(bundleName)] : bundles.allLoaded;
      const asset = sources.map((bundle) => sceneIn(bundle, sceneName)).find((scene) => scene !== null);
      if (!asset) throw new Error(`No loaded bundle has the scene "${sceneName}"`);
      this.toSceneWithSceneAsset(asset, sceneName);
      return true;
    } catch (error) {
      Tools.printError(error, `跳转场景失败 ${sceneName}`);
      return false;
    }
  }

  /** To a scene that is loaded; `launched` is called when it runs. */
  toSceneWithSceneAsset(asset: Prefab, sceneName: string, launched?: () => void): void {
    const scene = instantiateScene(asset);
    Arrival.of(scene);
    this.beforeScene = this.localScene;
    this.#localScene = sceneName;
    director.runScene(scene, launched);
  }
}
