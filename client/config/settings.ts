import { builtEdition, type EditionKey } from "#protocol/editions";

/** What was set when the client was built, by variables of the shell or of a file `.env.local`. */
const env: Readonly<Record<string, string | undefined>> = import.meta.env;

/**
 * What differs from one deployment to the next. Without any of it the client is the zipai edition and speaks to the
 * server that its page comes from.
 */
export const settings = {
  edition: builtEdition,
  /** The game server, such as "wss://play.example/ws". */
  gameServer: env.VITE_GAME_SERVER ?? "",
  /** Where the services over HTTP are, such as "https://play.example". */
  webServer: env.VITE_WEB_SERVER ?? "",
  /** Other game servers by name, as JSON. The one that is stored as "chooseServer" takes the place of `gameServer`. */
  servers: JSON.parse(env.VITE_SERVERS ?? "{}") as Readonly<Record<string, string>>,
  /** The promotion code of the shop or campaign that hands this build out. */
  spreadCode: env.VITE_SPREAD_CODE ?? "0",
  /** The host that this build is made for: "mini-game", "android" or "ios"; empty for a browser's page. */
  host: env.VITE_HOST ?? "",
  /** Where an app finds its updates, and the public key of whoever signs them. Without a key there are none. */
  updateServer: env.VITE_UPDATE_SERVER ?? "",
  updateKey: env.VITE_UPDATE_KEY ?? "",
  /** A mini-game's adverts: for each edition the two units of every `AdvertSlot`, as JSON. */
  adverts: JSON.parse(env.VITE_ADVERTS ?? "{}") as Readonly<
    Partial<Record<EditionKey, readonly (readonly [string, string])[]>>
  >,
  /** What a mini-game sells, as its host knows it. */
  offer: env.VITE_OFFER ?? "",
  /** Address of the picture that a mini-game's messages carry; without one, hosts show the screen. */
  sharePicture: env.VITE_SHARE_PICTURE ?? "",
  /** What the law wants to be read on the launch screen. */
  legalNotice:
    env.VITE_LEGAL_NOTICE ??
    "抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。",
};
