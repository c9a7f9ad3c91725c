/*
 * Puts the trial hosts through sign-in, payment, battery and, for the mini-game, adverts,
 * microphone and place, with answers that come, are refused, come late, come twice or never come.
 * A virtual clock stands for real waiting: `told` asks something, runs the clock ahead and gives
 * back what was said by then. Each test sets the shared `answer` before it asks, and a stubbed
 * `fetch` counts what reaches the trial store. The bridge to the apps is also tried directly, with
 * small hand-made apps.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { director } from "#engine";
import { VirtualClock } from "#engine/core/virtual-clock";
import { AdvertState } from "#protocol/const";
import { native } from "./native/native";
import { AdvertSlot, type Pass } from "./platform";
import type { Answer } from "./trial/answers";
import { HOSTS, trialHost } from "./trial/hosts";

let clock: VirtualClock;
/** What the stand-ins answer from now on. */
let answer: Answer;
/** How often their store has taken money. */
let paid: number;

beforeEach(() => {
  clock = new VirtualClock();
  // The adverts read the day and their waiting time from the director, so it must have the same
  // clock that `told` runs.
  director.clock = clock;
  answer = "granted";
  paid = 0;
  // The reply names the last part of the address: `/voices` gives "answer to voices". The tests
  // expect these texts as codes and uploads.
  vi.stubGlobal("fetch", async (url: string) => {
    if (url.endsWith("/trial/store")) paid += 1;
    return new Response(`answer to ${url.split("/").at(-1)}`);
  });
});

/**
 * Read at the moment of asking, so a test can change `answer` for a host that is already open.
 */
const ask = () => answer;
const ann = { name: "ann", secret: "s" };
const open = (name: string) => trialHost(name, ann, ask)!;
const openMiniGame = () => open("mini-game");

const bill = { order: "a1", product: 7, title: "60钻石", price: 6, sign: "s" };
/**
 * Gives "nothing" if there is no end after `ms`, by default 15 minutes. That keeps a question
 * still open apart from one that ended with null.
 */
const told = async (question: Promise<unknown>, ms = 900_000) => {
  let said: unknown = "nothing";
  void question.then((what) => (said = what));
  await clock.run(ms);
  return said;
};

describe.each(HOSTS)("on %s", (name) => {
  it.each<[Answer, boolean]>([
    ["granted", true],
    ["twice", true],
    ["refused", false],
    // Apps lead to other programs, where people may have to type a password. A mini-game's host answers at once.
    ["late", name !== "mini-game"],
    ["never", false],
  ])("a sign-in that is answered %s ends, with a code or without: %s", async (given, hasCode) => {
    const host = open(name);
    host.agreed?.(false);
    answer = given;
    // A host without a list of accounts is asked once, with no account named.
    for (const by of host.accounts ?? [undefined]) {
      const said = (await told(host.signIn!(by))) as Pass | null;
      if (hasCode) expect(JSON.parse(said!.token)).toMatchObject({ code: "answer to sign-in" });
      else expect(said).toBeNull();
    }
  });

  it.each<[Answer, number]>([
    ["granted", 1],
    ["refused", 0],
    ["late", 1],
    ["twice", 2],
    ["never", 0],
  ])(
    "a payment that is answered %s is taken %i times, and the player doesn't wait for ever",
    async (given, times) => {
      const host = open(name);
      const receipts: string[] = [];
      // Listens before paying, since the bridge drops a text that finds neither a waiting question
      // nor a listener.
      host.onReceipt?.((receipt) => receipts.push(receipt));
      answer = given;
      const said = await told(host.pay!(bill));
      expect(paid).toBe(times);
      // What is unknown is asked of the server. Nobody may be told that it was not paid when it was.
      if (times) expect(["paid", "unknown"]).toContain(said);
      expect(receipts).toHaveLength(name === "ios" ? times : 0);
    },
  );
});

it.each(HOSTS)("on %s, a battery is told or not", async (name) => {
  const host = open(name);
  expect(await told(host.battery!())).toBe(name === "mini-game" ? 0.64 : 0.18);
  answer = "never";
  // Silence leaves the level at its default of -1, which becomes null and not an empty battery.
  if (name === "mini-game") expect(await told(host.battery!())).toBeNull();
  expect(await native("ios", { call: () => "" }, {}).battery!()).toBeNull();
});

it("each phone store is told of a bill in its own words", () => {
  const said = (store: string) => {
    const call = vi.fn((method: string, _text: string) => (method === "getZFChannel" ? store : ""));
    void native("android", { call }, {}).pay!(bill);
    // Read without waiting, so the bill has to reach the app before `pay` first waits for
    // anything. With no call of "pay" the text "null" is parsed, which is what an unknown store
    // gives.
    return JSON.parse(call.mock.calls.find(([method]) => method === "pay")?.[1] ?? "null");
  };
  expect(said("oppo")).toMatchObject({ order: "a1", amount: 6, productName: "60钻石" });
  expect(said("vivo")).toMatchObject({ cpOrderNumber: "a1", orderAmount: 6, sign: "s" });
  expect(said("huawei")).toMatchObject({ cpOrderNumber: "a1", order_id: "a1", amount: 6, product_id: 7 });
  expect(said("another")).toBeNull();
});

describe("in a mini-game", () => {
  it.each<[Answer, unknown]>([
    ["granted", AdvertState.OK],
    ["refused", AdvertState.EXIT],
    ["twice", AdvertState.OK],
  ])("an advert that is %s ends as %s, on every day and at every place", async (given, state) => {
    const host = openMiniGame();
    answer = given;
    for (const slot of Object.values(AdvertSlot)) {
      expect(await told(host.advert!(slot))).toBe(state);
      // A day passes between places, so the weekday that picks one of the two units changes on the
      // way.
      await clock.run(86_400_000);
    }
  });

  it("an advert is shown once, however often it's asked for", async () => {
    const host = openMiniGame();
    answer = "late";
    // Both are asked before the clock moves. The first marks its unit as busy before it waits for
    // anything, so the second fails at once.
    const [first, second] = [host.advert!(AdvertSlot.POP_UP), host.advert!(AdvertSlot.POP_UP)];
    expect([await told(second, 100), await told(first)]).toEqual([AdvertState.FAIL, AdvertState.OK]);
  });

  it("an advert whose end isn't told keeps the next one waiting for minutes only, and still counts when it is", async () => {
    const ends: ((answer: Answer) => void)[] = [];
    // Each question to the player keeps its own end here: `ends[0]` belongs to the first advert,
    // `ends[1]` to the second.
    const host = trialHost("mini-game", ann, () => new Promise<Answer>((end) => ends.push(end)))!;
    const watch = () => host.advert!(AdvertSlot.POP_UP);
    const first = watch();
    // The refused request never gets as far as a question. After 60 and 300 seconds, six minutes
    // in all, the unit is free again though the first advert is still open.
    expect([await told(watch(), 60_000), await told(first, 300_000)]).toEqual([AdvertState.FAIL, "nothing"]);
    const second = watch();
    // Gives loading and showing time to reach the question; before that there is no `ends[1]`.
    await clock.run(100);
    ends[1]!("granted");
    expect([await told(second, 100), await told(first, 100)]).toEqual([AdvertState.OK, "nothing"]);
    // The second's end was taken off the top of the unit's list, so this late one finds the first
    // still waiting.
    ends[0]!("granted");
    expect(await told(first, 100)).toBe(AdvertState.OK);
  });

  it.each<[Answer, boolean]>([
    ["granted", true],
    ["refused", false],
    ["never", false],
    ["late", false],
  ])("a microphone that is %s gives something to send: %s", async (given, hasVoice) => {
    const recorder = openMiniGame().recorder!;
    answer = given;
    expect(await told(recorder.allow())).toBe(hasVoice);
    expect(await told(recorder.start(60))).toBe(hasVoice);
    // After a failed start there is no file: `stop` gives null in place of an upload.
    const upload = (await told(recorder.stop())) as Awaited<ReturnType<typeof recorder.stop>>;
    expect(upload && (await upload("/voices", { uid: "1" }))).toBe(hasVoice ? "answer to voices" : null);
  });

  it("a place is told or not", async () => {
    expect(await told(openMiniGame().place!())).toEqual({ lon: 112.94, lat: 28.23 });
    answer = "refused";
    expect(await told(openMiniGame().place!())).toBeNull();
  });
});

it("an app's functions are texts to the client, and a page has none", () => {
  // Stands for the global object, so the last line can check that the real one got no functions.
  const global: Record<string, (...said: unknown[]) => void> = {};
  const host = native("ios", { call: () => "" }, global);
  const receipts: unknown[] = [];
  const words: string[] = [];
  host.onWord!((word) => words.push(word));
  // Only the first is JSON with a text as its message; a number, broken JSON and an object are
  // dropped.
  for (const said of ['{"message":"未安装微信"}', '{"message":7}', "{", {}]) global.AppleLog!(said);
  expect(words).toEqual(["未安装微信"]);
  host.onReceipt!((receipt) => receipts.push(receipt));
  global.ApplePayCallback!({ order: 1 });
  global.ApplePayCallback!("a receipt");
  // The bridge looks names up in maps, so a name that plain objects inherit finds no listener.
  global.NativeCallback!("constructor", "x");
  // The object arrived as an empty text: the bridge passes on nothing but strings.
  expect(receipts).toEqual(["", "a receipt"]);
  expect("NativeCallback" in globalThis).toBe(false);
});
