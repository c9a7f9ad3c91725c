/*
 * Runs PageFiles against a stubbed `fetch` and a virtual clock, so that pauses and timeouts pass
 * without real waiting. A test sets `answer`, and `page` where the version matters, then `outcome`
 * turns the clock until the update settles. `asked` keeps each file request with its time. All of
 * it is made anew before each test, because PageFiles remembers what it has fetched.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { VirtualClock } from "#engine/core/virtual-clock";
import { PageFiles } from "./page-files";

/**
 * Both bundles share kit-1.js: it is 100 of 400 bytes for hall, but 100 of 200 for pdk.
 */
const LIST = {
  hall: { "/assets/hall-1.js": 300, "/assets/kit-1.js": 100 },
  pdk: { "/assets/pdk-1.js": 100, "/assets/kit-1.js": 100 },
};
const type = { headers: { "content-type": "text/javascript" } };

let clock: VirtualClock;
let files: PageFiles;
/** What was asked for, with the time. */
let asked: string[];
/** What the network answers to a request of the file; it fails where there is none. */
let answer: (path: string) => Response | Promise<Response> | null;
/** What the page's address gives. */
let page: string;

beforeEach(() => {
  clock = new VirtualClock();
  files = new PageFiles(LIST, "http://localhost/assets/index-1.js", clock);
  asked = [];
  page = '<script src="/assets/index-1.js">';
  vi.stubGlobal("fetch", async (path: string, { signal }: RequestInit) => {
    // Stays out of `asked`, whose length the answers use to count file requests.
    if (path === ".") return new Response(page);
    asked.push(`${path.slice("/assets/".length)} ${clock.elapsed()}`);
    // A stub has to heed the signal itself, or a request without an answer would hang even after
    // its abort.
    const lost = new Promise<never>((_, fail) =>
      signal!.addEventListener("abort", () => fail(signal!.reason)),
    );
    const response = await Promise.race([answer(path), lost]);
    if (!response) throw new TypeError("Failed to fetch");
    return response;
  });
});

const outcome = async (name: keyof typeof LIST) => {
  let end = "";
  files.update([name]).then(
    () => (end = "here"),
    (error) => (end = error.message),
  );
  await clock.until(() => end);
  return end;
};

it("asks again for a file that fails, after longer and longer pauses, and never twice for what is here", async () => {
  const full = () => new Response("x".repeat(100), type);
  // The current request is already counted: hall-1.js fails as the first, third and fourth, and
  // comes as the fifth.
  answer = (path) => (path.includes("hall") && asked.length < 5 ? null : full());
  expect([await outcome("hall"), await outcome("pdk"), await outcome("pdk")]).toEqual([
    "here",
    "here",
    "here",
  ]);
  expect(asked).toEqual([
    "hall-1.js 0",
    "kit-1.js 0",
    "hall-1.js 500",
    "hall-1.js 1500",
    "hall-1.js 3500",
    "pdk-1.js 3500",
  ]);
});

it("tells how much is here, and how often it has failed", async () => {
  answer = (path) => (path.includes("kit") ? new Response("x".repeat(100), type) : null);
  void files.update(["hall"]).catch(() => {});
  // Tries at 0 and 500 ms have failed by now; the next is due at 1500.
  await clock.run(600);
  expect(files.progress(["hall"])).toEqual({ share: 0.25, failures: 2 });
  expect(files.progress(["pdk"])).toEqual({ share: 0.5, failures: 0 });
});

it("gives up at last, and can be asked again", async () => {
  answer = () => null;
  expect(await outcome("hall")).toBe("Failed to fetch");
  // A network error is no answer, so the page isn't consulted.
  expect(files.isOutdated).toBe(false);
  answer = () => new Response("", type);
  expect(await outcome("hall")).toBe("here");
});

it("doesn't wait for ever for an answer", async () => {
  // The first two requests, one for each file, end only by the 15 seconds of silence.
  answer = () => (asked.length > 2 ? new Response("", type) : new Promise<never>(() => {}));
  expect(await outcome("hall")).toBe("here");
});

it.each([
  ["is gone", () => new Response("", { status: 404 })],
  ["is answered with the page", () => new Response("<html>", { headers: { "content-type": "text/html" } })],
])("knows a file that %s for a newer version's doing, when there is one", async (_, gone) => {
  answer = () => (asked.length > 2 ? new Response("", type) : gone());
  expect([await outcome("hall"), files.isOutdated]).toEqual(["here", false]);

  page = '<script src="/assets/index-2.js">';
  answer = gone;
  // The kit is here since the first update, so only pdk-1.js can fail.
  expect(await outcome("pdk")).toMatch(/pdk-1.js is answered with \d+/);
  expect(files.isOutdated).toBe(true);
});
