/*
 * Checks the browser platform against a made-up page: launch links, battery, opening addresses and
 * sharing. `openPage` replaces the globals that the platform's methods read when they are called,
 * and returns the spies that the cases inspect. Values that the platform works out while it loads,
 * such as its name and origin, are settled before any of this and aren't covered.
 */
import { afterEach, describe, expect, it, vi } from "vitest";
import { browser } from "./browser";

// The stubs replace real globals, so they are taken back after each case.
afterEach(() => vi.unstubAllGlobals());

/** A page at an address, with what its browser offers. */
function openPage(address: string, navigator: object = {}) {
  const [location, open, writeText] = [new URL(address), vi.fn(), vi.fn(async () => {})];
  const replaceState = (_: unknown, _title: string, path: string) => {
    // Changes the same URL object that stands in for the page's location, so a later look at the
    // address sees the query gone.
    location.href = new URL(path, location).href;
  };
  vi.stubGlobal("location", location);
  vi.stubGlobal("history", { replaceState });
  vi.stubGlobal("window", { open });
  // The case's own entries come last and can therefore override the clipboard.
  vi.stubGlobal("navigator", { clipboard: { writeText }, ...navigator });
  return { location, open, writeText };
}

it("tells once what a followed link carries, and doesn't follow it again after a reload", () => {
  const { location } = openPage("https://play.example/?roomid=123456&inviteID=7");
  expect(browser.getLaunchInfo()).toEqual({ roomid: "123456", inviteID: "7" });
  // The first call removes the query from the address, so the second finds nothing, just as a
  // reload would.
  expect([browser.getLaunchInfo(), location.href]).toEqual([null, "https://play.example/"]);
});

// A full, charging battery is also what a device without one reports, so it yields null; half full
// and charging yields 0.5. A refusal and a missing method both end as null, not as an error.
it.each([
  ["what is left", { getBattery: async () => ({ level: 0.5, charging: true }) }, 0.5],
  ["nothing of a device without a battery", { getBattery: async () => ({ level: 1, charging: true }) }, null],
  ["nothing where pages may not know", { getBattery: () => Promise.reject(new Error()) }, null],
  ["nothing where the browser doesn't", {}, null],
])("tells of the battery %s", async (_, navigator, left) => {
  openPage("https://play.example/", navigator);
  expect(await browser.battery!()).toBe(left);
});

it("opens web pages and nothing else", () => {
  const { open } = openPage("https://play.example/");
  const warn = vi.spyOn(console, "warn").mockReturnValue();
  // Only the last address begins with http or https; the other two are refused with a warning
  // each.
  for (const address of ["javascript:alert(1)", "", "https://pay.example/1"]) browser.openUrl(address);
  expect(open.mock.calls.map(([address]) => address)).toEqual(["https://pay.example/1"]);
  expect(warn).toHaveBeenCalledTimes(2);
});

describe("sharing", () => {
  const message = { des: "来玩", query: "roomid=123456" };
  const url = "https://play.example/?roomid=123456";
  // The platform tells failures apart by the error's name, so the name is set as well as the
  // message.
  const failing = (name: string) => async () => Promise.reject(Object.assign(new Error(name), { name }));

  it("leaves the choice of friends to the device", async () => {
    const share = vi.fn(async () => {});
    // The page's own `old=1` must not reach friends: the link takes only the path and gets the
    // message's query instead.
    const { writeText } = openPage("https://play.example/?old=1", { share });
    expect(await browser.share(message)).toBe("asked");
    expect(share).toHaveBeenCalledExactlyOnceWith({ text: "来玩", url });
    expect(writeText).not.toHaveBeenCalled();
  });

  // Friends can't reach a loopback name, so the address given to `reachedAt` replaces it. A page
  // with a public name keeps its own origin even though that address is set.
  it.each([
    ["http://localhost:8080/", "http://192.168.1.5:8080/?roomid=123456"],
    ["http://[::1]:8080/", "http://192.168.1.5:8080/?roomid=123456"],
    ["https://play.example/", url],
  ])("from %s leads friends to %s", async (page, link) => {
    const { writeText } = openPage(page);
    browser.reachedAt!("http://192.168.1.5:8080");
    await browser.share(message);
    // The address is kept in the module and would otherwise carry over into later cases.
    browser.reachedAt!("");
    expect(writeText.mock.calls).toEqual([[`来玩 ${link}`]]);
  });

  it.each([true, false])("sends a picture along where the device takes it: %s", async (takes) => {
    const share = vi.fn(async (_data: ShareData) => {});
    // Without a picture the list of files is empty, so this says no and only text and link are
    // shared. The same happens to a picture that the device refuses.
    const canShare = ({ files }: ShareData) => takes && files?.[0]?.type === "image/png";
    openPage("https://play.example/", { share, canShare });
    const picture = new Blob(["..."], { type: "image/png" });
    await browser.share({ ...message, picture });
    await browser.share(message);
    expect(share.mock.calls.map(([{ files }]) => files?.length)).toEqual([takes ? 1 : undefined, undefined]);
  });

  // Closing the device's dialog is the player's choice, so nothing is copied behind it. Any other
  // failure falls back to the clipboard, as does a browser without sharing.
  it.each([
    ["is none", undefined, "copied"],
    ["can't do it", failing("NotAllowedError"), "copied"],
    ["was closed by the player", failing("AbortError"), "asked"],
  ])("when the device's own way %s", async (_, share, outcome) => {
    const { writeText } = openPage("https://play.example/", { share });
    expect(await browser.share(message)).toBe(outcome);
    expect(writeText.mock.calls).toEqual(outcome === "copied" ? [[`来玩 ${url}`]] : []);
  });
});
