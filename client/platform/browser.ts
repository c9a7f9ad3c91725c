import { director } from "#engine";
import type { Platform, ShareMessage } from "./platform";

/** Empty where the client runs without a page, as in tests. */
const device = globalThis.navigator?.userAgent ?? "";

/** Apple's tablets call themselves desktops, but have a touch screen. */
const isIOS = /iPhone|iPad|iPod/.test(device) || (/Macintosh/.test(device) && navigator.maxTouchPoints > 1);

/** Some browsers tell it to secure pages. */
interface WithBattery {
  getBattery?(): Promise<{ level: number; charging: boolean }>;
}

/** Secure pages only; elsewhere, and on a low battery, the device decides. */
const holdScreen = (): void => void globalThis.navigator?.wakeLock?.request("screen").catch(() => {});

/** Where friends reach a server that runs on this machine. */
let homeAddress = "";

/** The client's own page on a phone or a desktop. */
export const browser: Platform = {
  name: isIOS || /Mobi|Android/.test(device) ? "web_mobile" : "web_desktop",
  isIOS,
  origin: globalThis.location?.origin ?? "http://localhost",

  foundBy: "address",

  sharesPictures: !!globalThis.navigator?.canShare?.({
    files: [new File([], "picture.png", { type: "image/png" })],
  }),

  getLaunchInfo() {
    const query = Object.fromEntries(new URLSearchParams(globalThis.location?.search));
    if (!Object.keys(query).length) return null;
    history.replaceState(null, "", location.pathname);
    return query;
  },

  async setClipboardText(text) {
    try {
      await navigator.clipboard.writeText(text);
      return true;
    } catch {
      return copySelected(text);
    }
  },

  /** Addresses come from servers, too: anything but a web page is refused. */
  openUrl(address) {
    if (/^https?:\/\//i.test(address)) window.open(address, "_blank", "noopener");
    else console.warn("不是网页地址：", address);
  },

  async share(message) {
    const { text, url } = linkOf(message);
    const files = filesOf(message);
    if (navigator.share)
      try {
        await navigator.share({ text, url, ...(navigator.canShare?.({ files }) && { files }) });
        return "asked";
      } catch (error) {
        if ((error as Error).name === "AbortError") return "asked";
      }
    return (await browser.setClipboardText(`${text} ${url}`)) ? "copied" : "failed";
  },

  reachedAt(address) {
    homeAddress = address;
  },

  /** The browser lets go whenever the page is left. */
  keepScreenOn() {
    holdScreen();
    director.shown.add(holdScreen);
  },

  restart: () => location.reload(),

  async canRestart() {
    const page = await fetch(".", { cache: "no-store" }).catch(() => null);
    return !!page?.ok;
  },

  /** What has no battery says that it's full and charged. */
  async battery() {
    const page = globalThis.navigator as WithBattery | undefined;
    const battery = await page?.getBattery?.().catch(() => null);
    return battery && !(battery.level === 1 && battery.charging) ? battery.level : null;
  },

  whenOnline(call) {
    globalThis.window?.addEventListener("online", call);
    return () => globalThis.window?.removeEventListener("online", call);
  },
};

function linkOf({ des, content = "", query = "" }: ShareMessage): { text: string; url: string } {
  // Every device calls itself by this name.
  const isLocal = /^(localhost|127\.[\d.]+|\[::1\])$/.test(location.hostname);
  const link = new URL(location.pathname, (isLocal && homeAddress) || location.origin);
  link.search = query;
  return { text: des || content, url: link.href };
}

const filesOf = ({ picture }: ShareMessage): File[] =>
  picture ? [new File([picture], "picture.png", { type: picture.type })] : [];

/** The old way, which also works on pages that are not secure, such as a friend's in the same house. */
function copySelected(text: string): boolean {
  const field = document.createElement("textarea");
  field.value = text;
  document.body.append(field);
  field.select();
  const copied = document.execCommand("copy");
  field.remove();
  return copied;
}
