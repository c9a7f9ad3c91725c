/*
 * Sends requests through the real helper over a scripted `fetch` and a virtual clock, then
 * compares the moments of the attempts and the final text. Time limits and retry delays both run
 * on `director.clock`, so half a minute passes without real waiting.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { director } from "#engine";
import { VirtualClock } from "#engine/core/virtual-clock";
import { HttpRequestHelper } from "./http-request-helper";

type Answer = number | "offline" | "silent";

const http = HttpRequestHelper.getInstance();
const url = "https://game.test/config?name=好";
const lost = Array<Answer>(50).fill("offline");
let clock: VirtualClock;

beforeEach(() => {
  clock = new VirtualClock();
  director.clock = clock;
  for (const level of ["log", "warn"] as const) vi.spyOn(console, level).mockReturnValue();
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

/** A network that gives these answers in turn, the last one for ever; notes when it was asked. */
function network(...answers: Answer[]) {
  const asked: number[] = [];
  vi.stubGlobal("fetch", async (_url: string, { signal }: RequestInit): Promise<Response> => {
    // `asked` is still without this request, so its length is the index of the answer.
    const answer = answers[Math.min(asked.length, answers.length - 1)]!;
    asked.push(clock.elapsed());
    if (answer === "offline") throw new TypeError("Failed to fetch");
    // Stays open until the helper's time limit aborts the signal, then fails as a real `fetch`
    // would.
    if (answer === "silent")
      return new Promise((_, fail) => signal!.addEventListener("abort", () => fail(signal!.reason)));
    return new Response("text", { status: answer });
  });
  return asked;
}

describe("requests", () => {
  // Attempts are 100 ms apart, the default delay. A silent server first costs the full 10,000 ms,
  // so the second attempt comes at 10,100. Retry 2 means three attempts; -1 never equals the
  // count, so it goes on past fifty failures.
  it.each<[name: string, answers: Answer[], retry: number, asked: number[], text: string | null]>([
    ["answered", [200], 5, [0], "text"],
    ["refused, without a retry", [500], 0, [0], null],
    ["refused each time", [500], 2, [0, 100, 200], null],
    ["lost, then answered", ["offline", 404, 200], 5, [0, 100, 200], "text"],
    ["not answered in time", ["silent", 200], 1, [0, 10_100], "text"],
    ["tried without end", [...lost, 200], -1, [...lost, 200].map((_, i) => 100 * i), "text"],
  ])("%s", async (_, answers, retry, asked, text) => {
    const server = network(...answers);
    // Awaited only after the clock has run: until then no delay or time limit can end.
    const answer = http.getSync({}, { url, retry });
    await clock.run(30_000);
    expect(server).toEqual(asked);
    expect(await answer).toBe(text);
  });
});
