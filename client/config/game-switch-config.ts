import { GameState, type GameSwitchID } from "#protocol/const";

/** The features that the server has switched off. What it doesn't mention is on. */
export class GameSwitchConfig {
  static #items: readonly { id: number; state: GameState }[] = [];

  /** Takes over the server's list; without one the last list holds. */
  static setGameSwitchItems({
    allBtnCfg,
  }: {
    allBtnCfg?: readonly { id: number; state: GameState }[];
  }): void {
    if (allBtnCfg) GameSwitchConfig.#items = allBtnCfg;
  }

  /** Whether the feature is hidden. */
  static isGameSwitchByID(id: GameSwitchID): boolean {
    return GameSwitchConfig.#items.find((item) => item.id === id)?.state === GameState.hide;
  }
}
