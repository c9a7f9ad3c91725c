/** The folders below `bundles/` that code names: a game's own only where it plays sounds from there. */
export const BundleInfo = {
  /** The launch scene. */
  MAIN: "main",
  /** The common dialogs: toast, spinner, message boxes, consent. */
  RESOURCES: "resources",
  /** Lobby pictures, shop and welfare dialogs. */
  HALL: "hall",
  /** The lobby scene and its prefabs. */
  NEWHALL: "NewHall",
  LOBBY: "lobby",
  LOBBYGOLDROOM: "lobbygoldroom",
  PREFABS1: "prefabs1",
  PREFABS2: "prefabs2",
  /** What every table shows. */
  GAME: "game",
  POKER: "poker",
  MAHJONG: "mahjong",
  PHZ: "phz",
  SDH: "sdh",
} as const;

export type BundleName = (typeof BundleInfo)[keyof typeof BundleInfo];

/** The scenes that are no game's. Each game's scene stands in its declaration (`#protocol/games`). */
export const SceneName = {
  /** the launch scene */
  LOADING: "Loading",
  /** the lobby */
  HALL: "NewHall",
} as const;
