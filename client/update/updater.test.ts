/*
 * Runs the real updater, installation and bundles against an in-memory disk, a virtual clock and a
 * map that plays the server. A test publishes a signed list with its archives, lets run() drive an
 * update to its end, and then asks started() which files the next start would get. Disk, clock,
 * server and the counters are module variables that are renewed before each test, and helpers read
 * them when they are called, so a test may swap the disk halfway. Later blocks try the ZIP reader,
 * the version order and the bundles in the same surroundings.
 */
import { generateKeyPairSync } from "node:crypto";
import { beforeEach, describe, expect, it, vi } from "vitest";
import { VirtualClock } from "#engine/core/virtual-clock";
import { makeZip, patchOf, signList } from "#tools/updates/make";
import type { AppFiles } from "./app";
import { AppBundles } from "./app-bundles";
import { getLocalVersion, Installation } from "./installation";
import { openAppBundles } from "./open-bundles";
import { type UpdateProgress, Updater } from "./updater";
import { compareVersions } from "./version";
import { readZip } from "./zip";

/**
 * The private key signs the lists in publish(), and the public one goes to the updater as base64
 * of its DER form. A list signed with any other key has to fail.
 */
const keys = (() => {
  const { privateKey, publicKey } = generateKeyPairSync("ec", { namedCurve: "P-256" });
  return {
    private: privateKey.export({ type: "pkcs8", format: "pem" }).toString(),
    public: publicKey.export({ type: "spki", format: "der" }).toString("base64"),
  };
})();

/** Files that outlive the program. One of its changes may be the last: it fails, and so does all that follows. */
class Disk implements AppFiles {
  readonly files = new Map<string, Uint8Array<ArrayBuffer>>();
  /** changes until the device is switched off */
  left = Infinity;

  /**
   * With left = 2, two changes pass and the third throws. The counter then goes below 0, so later
   * changes throw as well. Infinity stays Infinity when it is lowered.
   */
  #change(): void {
    if (this.left-- <= 0) throw new Error("The device is off");
  }
  /**
   * The slash keeps neighbours apart: "archives" finds "archives/x.zip" but not "archives2/x.zip".
   */
  #below(path: string): string[] {
    return [...this.files.keys()].filter((name) => name === path || name.startsWith(`${path}/`));
  }
  async read(path: string) {
    return this.files.get(path) ?? null;
  }
  async write(path: string, bytes: Uint8Array) {
    // A file that is cut off is half there.
    if (this.left === 0) this.files.set(path, Uint8Array.from(bytes.slice(0, bytes.length / 2)));
    this.#change();
    this.files.set(path, Uint8Array.from(bytes));
  }
  /**
   * The change is counted before the map is touched, so a rename that fails leaves both names as
   * they were. It moves a single file, never a folder.
   */
  async rename(from: string, to: string) {
    this.#change();
    this.files.set(to, this.files.get(from)!);
    this.files.delete(from);
  }
  /**
   * Each file below the path costs one change, so a folder can be left half removed when the
   * device goes off.
   */
  async remove(path: string) {
    for (const name of this.#below(path)) {
      this.#change();
      this.files.delete(name);
    }
  }
  /**
   * Gives the names one step below the folder. For "archives", the file "archives/ab.zip" becomes
   * "ab.zip", and the set keeps a subfolder with several files from showing up more than once.
   */
  async list(folder: string) {
    return [...new Set(this.#below(folder).map((name) => name.slice(folder.length + 1).split("/")[0]!))];
  }
}

let disk: Disk;
let clock: VirtualClock;
let server: Map<string, Uint8Array>;
/** An archive that is asked for from now on fails so often. */
let failures: number;
let told: UpdateProgress[];
let restarts: number;
/** When the server was asked. */
let times: number[];

const PACKAGE = { "main.js": "package", "hall.js": "package" };
const text = (bytes: Uint8Array | null | undefined) => bytes && new TextDecoder().decode(bytes);

/** Puts patches on the server, each with its files. */
function publish(
  serial: number,
  patches: Readonly<Record<string, string>>[],
  more: object = {},
  key = keys.private,
) {
  // The first patch is 1.0.1, and its archive has the name that the updater asks for,
  // "1.0.1.add.zip". The unpacked size is counted in characters, which equals bytes as long as the
  // contents are ASCII.
  const review = patches.map((files, i) => {
    const archive = makeZip(files);
    const version = `1.0.${i + 1}`;
    server.set(`${version}.add.zip`, archive);
    return patchOf(i + 1, version, archive, Object.values(files).join("").length);
  });
  // What the caller adds comes last, so it can replace the version, the package and even the
  // patches.
  const list = { serial, version: "1.0.0", package: null, review, ...more };
  server.set("wconfig.json", Buffer.from(signList(list, key)));
}

/**
 * A device address makes the app a tester when the list's whitelist has it. An empty one never
 * does.
 */
const updater = (version = "1.0.0", address = "https://updates.example/hot/", device = "") =>
  new Updater(
    { files: disk, version, born: 0, address: device, restart: () => restarts++, end() {} },
    {
      server: address,
      publicKey: keys.public,
      clock,
      tell: (progress) => told.push(progress),
      // Requests are noted before they can fail, so times also holds the failed ones.
      fetch: async (asked, most, heard) => {
        times.push(clock.elapsed());
        const bytes = server.get(asked.replace(address, "").replace(address.slice(0, -1), ""));
        // Only requests for archives use up failures. A list fails when the server doesn't have
        // it.
        if ((asked.endsWith(".zip") && failures-- > 0) || !bytes) throw new Error("Failed to fetch");
        if (bytes.length > most) throw new Error("Too much");
        heard(bytes.length);
        return Uint8Array.from(bytes);
      },
    },
  );

/**
 * Gives what the run came to, or the message of its error, so that tests can compare both as text.
 * Pauses last until the virtual clock has moved far enough: one of 1000 ms takes ten turns of the
 * loop.
 */
async function run(one = updater()) {
  let end: unknown;
  one.run().then(
    (outcome) => (end = outcome.done),
    (error: Error) => (end = error.message),
  );
  // Digests and signatures take real time.
  while (!end) {
    // A real timer lets pending promises and the work of the crypto library go on before the clock
    // moves again.
    await new Promise((resolve) => setTimeout(resolve));
    clock.advance(100);
  }
  return end;
}

/** What the shell starts: the files of the version that counts, and the package's own for all others. */
async function started(version = "1.0.0") {
  const folder = await new Installation(disk, version).boot();
  return Object.keys(PACKAGE).map((name) => text(disk.files.get(`${folder}/${name}`)) ?? "package");
}

beforeEach(() => {
  disk = new Disk();
  clock = new VirtualClock();
  server = new Map();
  failures = restarts = 0;
  told = [];
  times = [];
});

describe("an update", () => {
  it("brings what is new, patch by patch, and nothing twice", async () => {
    publish(1, [{ "main.js": "one", "hall.js": "one" }]);
    expect([await run(), restarts, await started()]).toEqual(["restarts", 1, ["one", "one"]]);
    expect(await getLocalVersion({ files: disk, version: "1.0.0", born: 0, restart() {}, end() {} })).toBe(
      "1.0.1",
    );
    expect(await run()).toBe("current");
    // The first archive is gone from the server, so this update succeeds only with the copy that
    // the disk has kept under its digest.
    publish(2, [{ "main.js": "one", "hall.js": "one" }, { "hall.js": "two" }]);
    server.delete("1.0.1.add.zip");
    expect([await run(), await started()]).toEqual(["restarts", ["one", "two"]]);
    // All of it is taken back.
    publish(3, []);
    // Without patches the version's name is empty. Nothing is installed then, but the app still
    // restarts, into the package's own files.
    expect([await run(), await started()]).toEqual(["restarts", ["package", "package"]]);
    // The run that took everything back told nothing, so the last two lines are still those of the
    // second update.
    const lines = told.map(({ what }) => what);
    expect(lines.slice(0, 2)).toEqual([
      "需要下载更新补丁包【1KB】",
      expect.stringContaining("正在下载补丁包:"),
    ]);
    expect(lines.slice(-2)).toEqual(["(2/2)解压中,请耐心等待...", "解压完成，..."]);
  });

  it("makes way for the last version when it never comes to the launch screen, and isn't tried again", async () => {
    publish(1, [{ "main.js": "good" }]);
    await run();
    await started();
    publish(2, [{ "main.js": "broken" }]);
    // The run starts with proven(), which settles that the good version works before the broken
    // one takes its place. The starts below have no run between them: three get the broken
    // version, and the fourth goes back.
    expect(await run()).toBe("restarts");
    // Players close a program that has hardly begun: that says nothing yet.
    for (const main of ["broken", "broken", "broken", "good"])
      expect(await started()).toEqual([main, "package"]);
    // The server still lists the broken patch, but its name is now the refused one, so the run
    // ends without an install.
    expect([await run(), await started()]).toEqual(["current", ["good", "package"]]);
  });

  it("belongs to the package that it was made for", async () => {
    publish(1, [{ "main.js": "one" }]);
    await run();
    expect([await started(), await started("1.1.0")]).toEqual([
      ["one", "package"],
      ["package", "package"],
    ]);
  });

  it("asks again for what fails, after longer and longer pauses, and then gives up", async () => {
    publish(1, [{ "main.js": "one" }]);
    failures = 3;
    expect(await run()).toBe("restarts");
    // The first request is for the list and the second is the first try for the archive. Entries 2
    // to 4 are therefore the three repeats, each compared with the request before it.
    expect(times.slice(2, 5).map((time, i) => time - times[i + 1]!)).toEqual([1000, 2000, 4000]);
    expect(Math.max(...told.map(({ failures }) => failures))).toBe(3);
    publish(2, [{ "main.js": "two" }]);
    failures = 99;
    expect(await run()).toBe("Failed to fetch");
    expect(await started()).toEqual(["one", "package"]);
    // Who waits for the list can't play yet.
    times.length = 0;
    server.clear();
    expect(await run()).toBe("Failed to fetch");
    // The list is asked for with one repeat instead of the usual number, which makes two requests.
    expect(times).toHaveLength(2);
  });

  it("offers a package to an app that is too old for patches", async () => {
    const offer = { address: "https://updates.example/new.apk", size: 40_000_000 };
    publish(1, [{ "main.js": "one" }], { version: "1.1.0", package: offer });
    // The package is offered before patches are looked at. Nothing pauses on the way, so this run
    // needs no help from the clock.
    expect(await updater().run()).toEqual({ done: "package", package: offer });
  });
});

describe("testers and reviewers", () => {
  /** Puts the same patches into another folder, with a list of its own. */
  const publishTo = (folder: string, serial: number, files: Readonly<Record<string, string>>, more = {}) => {
    // publish() writes to the top of the server. Its entries are found by comparing with the state
    // before, moved below the folder, and the old top is put back, so the public list survives.
    const before = new Map(server);
    publish(serial, [files], { folder, ...more });
    const there = [...server];
    server = before;
    for (const [name, bytes] of there) if (bytes !== before.get(name)) server.set(`${folder}/${name}`, bytes);
  };
  const tester = () => updater("1.0.0", undefined, "10.0.0.7");

  it.each([
    ["everybody", {}, "public", "public"],
    ["testers only", { hot: false }, "package", "public"],
    ["testers with patches of their own", { test: true }, "public", "tested"],
    ["the version that is reviewed", { inReviewAppVersion: "1.0.0" }, "reviewed", "reviewed"],
    ["a version that isn't reviewed", { inReviewAppVersion: "2.0.0" }, "public", "public"],
  ])("get what is for them: %s", async (_, more, usual, tested) => {
    // In the rows below, the third column is what an ordinary device gets and the fourth what a
    // tester gets. A version in review comes before the testers' folder, so there both get the
    // same.
    publish(1, [{ "main.js": "public" }], { whitelist: ["10.0.0.7"], ...more });
    publishTo("_test", 9, { "main.js": "tested" });
    publishTo("_review", 5, { "main.js": "reviewed" });
    await run();
    expect((await started())[0]).toBe(usual);
    // The tester starts on an empty disk, so nothing from the ordinary device's run can decide the
    // result.
    disk = new Disk();
    await run(tester());
    expect((await started())[0]).toBe(tested);
    // Back among all others, the list for everybody counts, unless there is nothing for them.
    await run();
    // Serials are remembered by folder, so the public list with 1 isn't older than the testers'
    // list with 9. With hot switched off the run ends before versions are compared, and what the
    // tester had stays.
    expect((await started())[0]).toBe("hot" in more ? tested : usual);
  });

  it("have lists that nobody else can be given", async () => {
    publishTo("_test", 9, { "main.js": "tested" });
    // The signature is right, but the signed list names the folder "_test" while the updater asks
    // for the one for everybody.
    server.set("wconfig.json", server.get("_test/wconfig.json")!);
    expect(await run()).toBe("The list of updates can't be right");
  });

  it("alone are offered a package that others don't get yet", async () => {
    publish(1, [], { version: "1.1.0", download: false, whitelist: ["10.0.0.7"] });
    expect([await run(), await run(tester())]).toEqual(["current", "package"]);
  });
});

describe("an update is refused", () => {
  const other = generateKeyPairSync("ec", { namedCurve: "P-256" }).privateKey;
  it.each<[string, () => void, string]>([
    [
      "that somebody else has signed",
      () =>
        publish(2, [{ "main.js": "evil" }], {}, other.export({ type: "pkcs8", format: "pem" }).toString()),
      "The list of updates has not been signed by us",
    ],
    [
      "that is older than one before",
      () => publish(0, [{ "main.js": "evil" }]),
      "The list of updates is older than one that was here before",
    ],
    [
      "whose archive is another one",
      () => {
        // One flipped bit leaves the length as it was, so the size can't give the change away. The
        // list was made before and still has the old digest.
        publish(2, [{ "main.js": "evil" }]);
        const archive = server.get("1.0.1.add.zip")!;
        archive[archive.length - 30]! ^= 1;
      },
      "is not what was listed",
    ],
    [
      "with a version that leads elsewhere",
      () => publish(2, [], { review: [{ ...patchOf(1, "../1", Buffer.from(""), 0) }] }),
      "The list of updates can't be right",
    ],
  ])("%s", async (_, attack, why) => {
    // The list with serial 1 has to be seen before the attack. On a fresh disk serial 0 would not
    // count as older.
    publish(1, []);
    await run();
    attack();
    expect(await run()).toContain(why);
    expect(await started()).toEqual(["package", "package"]);
  });

  it("that doesn't come by a safe line", async () => {
    publish(1, [{ "main.js": "one" }]);
    // The last address only begins like localhost but is another host. The run ends as "current"
    // before anything is asked for.
    for (const address of ["http://updates.example/", "ftp://x/", "http://localhost.evil.example/"])
      expect(await run(updater("1.0.0", address))).toBe("current");
    expect(await run(updater("1.0.0", "http://localhost:8080/"))).toBe("restarts");
  });
});

it("leaves the old version or the new one, wherever it is broken off", async () => {
  const [old, recent] = [
    { "main.js": "old", "hall.js": "old" },
    { "main.js": "new", "hall.js": "new" },
  ];
  publish(1, [old]);
  await run();
  await started();
  // This second run proves the old version after its start, so that there is something to fall
  // back on.
  await run();
  const before = new Map(disk.files);
  publish(2, [old, recent]);
  const seen = new Set<string>();
  // Each round starts from the same files and allows one change more than the round before, so the
  // device goes off once at every change of the update.
  for (let changes = 0; ; changes++) {
    disk = new Disk();
    for (const [path, bytes] of before) disk.files.set(path, bytes);
    disk.left = changes;
    const end = await run();
    // Something left over means that no change failed. It has to be read before the device is
    // switched on again.
    const wasWhole = disk.left > 0;
    disk.left = Infinity;
    const now = await started();
    seen.add(now.join());
    expect([
      ["old", "old"],
      ["new", "new"],
    ]).toContainEqual(now);
    // The next start brings it to its end.
    await run();
    expect(await started()).toEqual(["new", "new"]);
    if (wasWhole && end === "restarts") break;
  }
  // Without this the loop could pass although the breaks led to one of the two versions only.
  expect([...seen].sort()).toEqual(["new,new", "old,old"]);
});

describe("an archive", () => {
  const open = (archive: Buffer, most = 1000) => readZip(Uint8Array.from(archive), most);

  it("gives its files", async () => {
    const files = open(makeZip({ "src/main.js": "a".repeat(500), "assets/a b.png": "" }));
    expect(
      await Promise.all(files.map(async (file) => [file.path, text(await file.read())!.length])),
    ).toEqual([
      ["src/main.js", 500],
      ["assets/a b.png", 0],
    ]);
  });

  it.each([
    "../main.js",
    "/etc/hosts",
    "src/../../main.js",
    "c:/x",
    "src\\main.js",
    "a//b",
    "a/./b",
    "a/.. /b",
  ])("with a file %s is refused", (path) => {
    // Reading the list of files already throws, before any content is unpacked. "a/.. /b" is
    // caught because parts are trimmed before they are checked for dots.
    expect(() => open(makeZip({ [path]: "x" }))).toThrow("can't be written");
  });

  it("is refused with links, with two files of one name, with too much in it, or damaged", async () => {
    const archive = makeZip({ link: "/etc" });
    // The upper half of this field is the Unix mode: 0xa1ff & 0xf000 gives 0xa000, the mark of a
    // link.
    archive.writeUInt32LE(0xa1ff0000, archive.indexOf("PK\x01\x02") + 38);
    expect(() => open(archive)).toThrow("can't be written");
    expect(() => open(makeZip({ "a.js": "1", "A.js": "2" }))).toThrow("can't be written");
    // Each file alone would fit into the 1000 bytes, but together they have 1200.
    expect(() => open(makeZip({ a: "x".repeat(600), b: "x".repeat(600) }))).toThrow("more than it may");
    expect(() => open(Buffer.from("<html>"))).toThrow("no archive");
    const liar = makeZip({ a: "x".repeat(600) });
    // The entry now claims 10 bytes instead of 600. That passes the limit on opening, so the lie
    // shows only when the file is read.
    liar.writeUInt32LE(10, liar.indexOf("PK\x01\x02") + 24);
    await expect(open(liar)[0]!.read()).rejects.toThrow("damaged");
  });
});

it.each([
  ["1.2.3", "1.2.3", 0],
  ["1.2", "1.2.0", -1],
  ["2.0", "1.0.0", -1],
  ["1.10.0", "1.9.0", 1],
])("compares the versions %s and %s", (one, other, result) => {
  // Only the sign counts, as the result is a difference. Parts are compared as numbers, so 10 is
  // newer than 9.
  expect(Math.sign(compareVersions(one, other))).toBe(result);
});

describe("a game that came without its files", () => {
  const files = { "assets/pdk.js": "the game" };
  const archive = makeZip(files);
  const { size, sha256 } = patchOf(1, "1.0.0", archive, 8);
  // Each call makes new bundles on the same disk, as a restart would. Only "pdk" is in the
  // manifest, so "hall" counts as at hand.
  const open = () =>
    new AppBundles(
      disk,
      { pdk: { size, sha256, unpacked: 8 } },
      {
        server: "https://updates.example/hot/",
        clock,
        fetch: async (address, _, heard) => {
          times.push(clock.elapsed());
          if (failures-- > 0) throw new Error("Failed to fetch");
          expect(address).toBe(`https://updates.example/hot/bundles/${sha256}.zip`);
          heard(size);
          return Uint8Array.from(archive);
        },
      },
    );
  const bring = async (bundles: AppBundles) => {
    let end = "";
    bundles.update(["hall", "pdk"]).then(
      () => (end = "here"),
      (error: Error) => (end = error.message),
    );
    while (!end) {
      await new Promise((resolve) => setTimeout(resolve));
      clock.advance(100);
    }
    return end;
  };

  it("gets them when somebody plays it, once", async () => {
    failures = 2;
    const bundles = open();
    expect(bundles.progress(["hall"]).share).toBe(1);
    expect(bundles.progress(["pdk"]).share).toBe(0);
    expect(await bring(bundles)).toBe("here");
    expect(bundles.progress(["pdk"])).toEqual({ share: 1, failures: 0 });
    expect(text(disk.files.get("bundles/assets/pdk.js"))).toBe("the game");
    // Two failures and one success make three requests. The new bundles find the files on the disk
    // and add none.
    expect([await bring(open()), times.length]).toEqual(["here", 3]);
  });

  it("tells when that is impossible, and can be asked again", async () => {
    failures = 6;
    const bundles = open();
    expect([await bring(bundles), await bring(bundles)]).toEqual(["Failed to fetch", "here"]);
  });

  // All three are held just before their files move, so they would overwrite each other's if they
  // were written to one shared place.
  it("keeps them apart from those of others that come at the same time", async () => {
    const names = ["hall", "pdk", "sdh"];
    const archives = names.map((name) => makeZip({ [`${name}.js`]: name }));
    const patches = archives.map((archive) => patchOf(1, "1.0.0", archive, 100));
    const manifest = Object.fromEntries(names.map((name, i) => [name, patches[i]!]));
    const bundles = new AppBundles(disk, manifest, {
      server: "https://updates.example/",
      clock,
      fetch: async (address) =>
        Uint8Array.from(archives[patches.findIndex(({ sha256 }) => address.includes(sha256))]!),
    });
    // No file moves to its place before all of them are written.
    let release = () => {};
    const written = new Promise<void>((resolve) => (release = resolve));
    const { rename } = disk;
    let waiting = 0;
    disk.rename = async (from, to) => {
      // Each archive has one file, so the third rename opens the gate for all. If bundles came one
      // after another, the first would wait forever.
      if (++waiting === names.length) release();
      await written;
      return rename.call(disk, from, to);
    };
    await bundles.update(names);
    expect(names.map((name) => text(disk.files.get(`bundles/${name}.js`)))).toEqual(names);
  });
});

it.each([
  ["no manifest", 404, ""],
  ["a page in its place", 200, "<!doctype html>"],
  ["nothing in it", 200, "null"],
])("an app with %s has all bundles at hand", async (_, status, manifest) => {
  // The manifest is fetched with the global function, not with one that is handed in, so the
  // global one is replaced until the end of the test.
  vi.stubGlobal("fetch", async () => new Response(manifest, { status }));
  const app = { files: disk, version: "1.0.0", born: 0, restart() {}, end() {} };
  const bundles = await openAppBundles(app, clock);
  await bundles.update(["hall"]);
  expect(bundles.progress(["hall"]).share).toBe(1);
  vi.unstubAllGlobals();
});
