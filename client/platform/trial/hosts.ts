import { miniGame } from "../mini-game/mini-game";
import type { Shown } from "../mini-game/runtime";
import { native } from "../native/native";
import type { Platform } from "../platform";
import type { Ask } from "./answers";
import { trialApp } from "./app";
import type { TrialPlayer } from "./desk";
import { type Microphone, trialRuntime } from "./runtime";

/** The hosts that can be tried: an app for phones is made for one of their stores. */
export const HOSTS = [
  "mini-game",
  "ios",
  "android-oppo",
  "android-vivo",
  "android-huawei",
  "android-xiaomi",
  "android-ysdk",
] as const;

/**
 * A host whose other side is played: by a test, or by the player in a page. Both have an `origin`, which a real one has
 * not. Null for a host that there isn't.
 */
export function trialHost(
  name: string,
  player: TrialPlayer,
  ask: Ask,
  {
    origin = "http://localhost",
    shown = {},
    microphone = async () => async () => new Blob(["ID3..."]),
    device = "android",
    hasMenu = () => {},
  }: {
    origin?: string;
    shown?: Shown;
    microphone?: Microphone;
    device?: string;
    /** Hears how the host's own menu is opened, if it has one. */
    hasMenu?: (open: () => void) => void;
  } = {},
): Platform | null {
  const [kind, store = ""] = name.split("-");
  if (name === "mini-game") {
    const runtime = trialRuntime({ ask, microphone, player, shown, device });
    hasMenu(runtime.openMenu);
    return { ...miniGame(runtime), origin };
  }
  if (!HOSTS.includes(name as never) || (kind !== "android" && kind !== "ios")) return null;
  // Only this host can call what the client hears from it.
  const global = {};
  return { ...native(kind, trialApp({ ask, player, store, global }), global), origin };
}
