import { settings } from "#client/config/settings";
import { isDeveloping } from "#client/dev/developing";
import type { MiniGameRuntime } from "./mini-game/runtime";
import type { NativeApp } from "./native/bridge";
import { runOn } from "./platform";

/** Where the shells put what the client calls. */
interface Shell {
  wx?: MiniGameRuntime;
  app?: NativeApp;
}

/** A build runs on the host that it is made for. Developers can try any of them in a page: `?host=mini-game`. */
export async function chooseHost(): Promise<void> {
  const tried = isDeveloping() && new URLSearchParams(location.search).get("host");
  if (tried) {
    const host = (await import("./trial/page")).hostInPage(tried);
    if (host) runOn(host);
    else console.warn("没有这个平台：", tried);
    return;
  }
  const { host } = settings;
  const { wx, app } = globalThis as Shell;
  if (host === "mini-game") runOn((await import("./mini-game/mini-game")).miniGame(wx!));
  if (host === "android" || host === "ios") runOn((await import("./native/native")).native(host, app!));
}
