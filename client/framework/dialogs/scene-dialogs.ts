import { Component, director, type Prefab } from "#engine";
import type { DialogClass } from "./dialog";

/**
 * Dialogs that one scene has in a version of its own: a table's menu, or its round result where others ask for a round
 * result in general. Sits on the scene. Whoever opens a listed dialog by its class, or by a class that it is built
 * on, gets the prefab from here, and not the one at the class's own bundle and path.
 */
export class SceneDialogs extends Component {
  prefabs: readonly Prefab[] = [];

  /** The running scene's own version of a dialog. */
  static find(type: DialogClass): Prefab | null {
    const own = director.scene?.getComponent(SceneDialogs)?.prefabs ?? [];
    return own.find((prefab) => prefab.children.some((piece) => isA(piece.type, type))) ?? null;
  }
}

const isA = (own: Prefab["type"], type: DialogClass): boolean =>
  typeof own === "function" && (own.prototype === type.prototype || own.prototype instanceof type);
