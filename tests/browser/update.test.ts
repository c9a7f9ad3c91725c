/*
 * Plays the life of an installed app: a package is built, a patch and a missing bundle lie on an
 * update server, and the app has to fetch both. Three temporary folders stand for the package, the
 * device's disk and the update server. One small web server acts as the app's shell and chooses at
 * each request for the start page which version on the disk comes first. In the page, a faked
 * native bridge leads file access back to this process, so that the client and the shell's boot
 * work on the same disk.
 */
import { execFileSync } from "node:child_process";
import { generateKeyPairSync } from "node:crypto";
import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from "node:fs";
import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { tmpdir } from "node:os";
import { dirname, extname, join, resolve } from "node:path";
import type { Browser } from "playwright-core";
import { afterAll, beforeAll, expect, inject, it } from "vitest";
import type { AppFiles } from "#client/update/app";
import { Installation } from "#client/update/installation";
import { launchBrowser } from "#tools/browser";
import { makeZip, patchOf, signList } from "#tools/updates/make";
import { GamePage, GameServerProcess } from "./game-page";

const ROOT = resolve(import.meta.dirname, "../..");
const folder = mkdtempSync(join(tmpdir(), "app-"));
const [PACKAGE, DEVICE, UPDATES] = ["package", "device", "updates"].map((name) => join(folder, name)) as [
  string,
  string,
  string,
];
const TYPES: Readonly<Record<string, string>> = { ".html": "text/html", ".js": "text/javascript" };

/** The device's disk, as the shell hands it to the program. */
const disk: AppFiles = {
  read: async (path) => {
    const file = join(DEVICE, path);
    return existsSync(file) ? new Uint8Array(readFileSync(file)) : null;
  },
  async write(path, bytes) {
    mkdirSync(dirname(join(DEVICE, path)), { recursive: true });
    writeFileSync(join(DEVICE, path), bytes);
  },
  // Renaming fails when the target's folder doesn't exist, so that is made first.
  async rename(from, to) {
    mkdirSync(dirname(join(DEVICE, to)), { recursive: true });
    renameSync(join(DEVICE, from), join(DEVICE, to));
  },
  // With force, removing what isn't there is no error.
  remove: async (path) => rmSync(join(DEVICE, path), { recursive: true, force: true }),
  list: async (path) => (existsSync(join(DEVICE, path)) ? readdirSync(join(DEVICE, path)) : []),
};

let game: GameServerProcess;
let browser: Browser;
let shell: Server;
let updates: Server;
/** Which files come before those of the package. */
let version = "";

/** Answers with files of these folders, the first that has it. */
const serve = async (folders: () => readonly string[]): Promise<Server> => {
  // The folders are asked for anew at each request, since the version can change between two of
  // them.
  const server = createServer(async ({ url = "" }, response) => {
    const path = url === "/" ? "/index.html" : url.split("?")[0]!;
    // A request for the start page is a start of the app. The version has to be settled before the
    // folders are listed below, or the page would still come from the version before.
    if (path === "/index.html") version = await new Installation(disk, "1.0.0").boot();
    const found = folders()
      .map((one) => join(one, path))
      .find((one) => existsSync(one));
    response.writeHead(found ? 200 : 404, {
      "Content-Type": TYPES[extname(path)] ?? "application/octet-stream",
      "Access-Control-Allow-Origin": "*",
    });
    response.end(found && readFileSync(found));
  });
  await new Promise<void>((ready) => void server.listen(0, "127.0.0.1", ready));
  return server;
};
const addressOf = (server: Server) => `http://localhost:${(server.address() as AddressInfo).port}`;

/**
 * The public half is built into the package and the private half signs the list of updates, so
 * both have to come from the same pair. A new pair is made for each run.
 */
const { privateKey, publicKey } = generateKeyPairSync("ec", { namedCurve: "P-256" });

beforeAll(async () => {
  for (const one of [DEVICE, UPDATES]) mkdirSync(one);
  browser = await launchBrowser(inject("chromium"));
  game = await GameServerProcess.start({ TRIAL_PAYMENTS: "a key" });
  updates = await serve(() => [UPDATES]);
  // The order decides: a patched file hides the one of the same name in the package, and whatever
  // the patch lacks is still found further back.
  shell = await serve(() => [...(version ? [join(DEVICE, version)] : []), join(DEVICE, "bundles"), PACKAGE]);
  // Vite writes these settings into the scripts, so the three servers have to listen before the
  // build, when their ports are known.
  execFileSync(process.execPath, ["node_modules/vite/bin/vite.js", "build", "--outDir", PACKAGE], {
    cwd: ROOT,
    stdio: "pipe",
    env: {
      ...process.env,
      VITE_HOST: "android",
      VITE_GAME_SERVER: `${game.address.replace("http", "ws")}/ws`,
      VITE_WEB_SERVER: game.address,
      VITE_UPDATE_SERVER: addressOf(updates),
      VITE_UPDATE_KEY: publicKey.export({ type: "spki", format: "der" }).toString("base64"),
    },
  });
}, 180_000);

afterAll(async () => {
  await browser?.close();
  await game?.remove();
  // Any of them may be undefined when the preparation failed halfway.
  for (const server of [shell, updates]) server?.close();
  rmSync(folder, { recursive: true, force: true });
}, 60_000);

/** Takes the file of a bundle out of the package: the app brings it when it's needed. */
function takeOut(bundle: string): void {
  const name = readdirSync(join(PACKAGE, "assets")).find(
    (one) => one.startsWith(`${bundle}-`) && one.endsWith(".js"),
  )!;
  const path = join(PACKAGE, "assets", name);
  const content = readFileSync(path);
  const archive = makeZip({ [`assets/${name}`]: content });
  const { size, sha256 } = patchOf(0, "1.0.0", archive, content.length);
  mkdirSync(join(UPDATES, "bundles"));
  // The archive is named by its hash, which the manifest in the package tells, too.
  writeFileSync(join(UPDATES, "bundles", `${sha256}.zip`), archive);
  const manifest = { [bundle]: { size, sha256, unpacked: content.length } };
  writeFileSync(join(PACKAGE, "project.manifest"), JSON.stringify(manifest));
  // From now on the package can't deliver this file, so it has to come from the update server.
  rmSync(path);
}

/** The package with another word on its launch screen, as a patch. */
function publish(): void {
  const changed: Record<string, string> = {};
  for (const name of readdirSync(join(PACKAGE, "assets")).filter((one) => one.endsWith(".js"))) {
    const text = readFileSync(join(PACKAGE, "assets", name), "utf8");
    // Scripts without the sentence stay out of the patch, and the app goes on using those of the
    // package.
    if (text.includes("我已经详细阅读并同意"))
      changed[`assets/${name}`] = text.replaceAll("我已经详细阅读并同意", "新版本我也同意");
  }
  const archive = makeZip(changed);
  writeFileSync(join(UPDATES, "1.0.1.add.zip"), archive);
  // Bytes are counted, not characters. A Chinese character takes three in UTF-8, so the new
  // sentence has 21 bytes where the old one had 30.
  const unpacked = Object.values(changed).reduce((sum, text) => sum + Buffer.byteLength(text), 0);
  const review = [patchOf(1, "1.0.1", archive, unpacked)];
  const key = privateKey.export({ type: "pkcs8", format: "pem" }).toString();
  writeFileSync(
    join(UPDATES, "wconfig.json"),
    signList({ serial: 1, version: "1.0.0", package: null, review }, key),
  );
}

it("an app brings itself up to date, starts anew, and says in the settings what it is", async () => {
  // The patch is made first, while the package still has all its scripts to search through.
  publish();
  takeOut("prefabs2");
  const code = await (
    await fetch(`${game.address}/trial/sign-in`, {
      method: "POST",
      body: JSON.stringify({ name: "小明", secret: "s" }),
    })
  ).text();
  const device = await browser.newContext({ viewport: { width: 844, height: 390 } });
  // What crosses between page and process has to be plain data, so bytes travel as lists of
  // numbers. Strings are paths and stay as they are; a list such as [80, 75] becomes two bytes
  // here, and bytes in an answer become a list again.
  await device.exposeFunction("disk", async (name: keyof AppFiles, ...args: (string | number[])[]) => {
    const bytes = args.map((one) => (typeof one === "string" ? one : Uint8Array.from(one)));
    const answer = await (disk[name] as (...args: unknown[]) => Promise<unknown>)(...bytes);
    return answer instanceof Uint8Array ? [...answer] : answer;
  });
  // An init script runs at each load of the page, so the bridge is there again after a restart.
  await device.addInitScript((token) => {
    const { disk } = globalThis as unknown as { disk: (...args: unknown[]) => Promise<never> };
    const files = {
      read: async (path: string) => {
        const bytes: number[] | null = await disk("read", path);
        // A missing file stays null and must not become an empty one.
        return bytes && Uint8Array.from(bytes);
      },
      write: (path: string, bytes: Uint8Array) => disk("write", path, [...bytes]),
      rename: (from: string, to: string) => disk("rename", from, to),
      remove: (path: string) => disk("remove", path),
      list: (path: string) => disk("list", path),
    };
    const call = (method: string) => {
      const reply = () =>
        (globalThis as never as Record<string, (...said: string[]) => void>).NativeCallback!("login", token);
      // The answer to a login comes by a callback, not as the result of the call. The delay lets
      // the call return first, as a sign-in on a device would.
      if (method === "login") setTimeout(reply, 100);
      // Loading the page again asks the shell for the start page, and so boots the installation
      // anew.
      if (method === "restart") location.reload();
      return method === "getAppVersion" ? "1.0.0" : "";
    };
    Object.assign(globalThis, { app: { files, call } });
  }, JSON.stringify({ code }));

  const page = await GamePage.open(device, addressOf(shell));
  // The package still has the old sentence, so this one shows that the patch was fetched and
  // started. The waiting goes on through the restart in between.
  await page.text("新版本我也同意");
  await page.tap("WeChatUserPrivateMent/content/sure");
  await page.tap("agreement/box");
  await page.tap("btnSignIn");
  await page.scene("NewHall");
  await page.tap("NoviceGuide/content/pack/award");
  await page.text("恭喜获得");
  await page.tap("GetAward/content/sure");
  // It lies in the bundle that has just come.
  await page.tap("freeGold");
  await page.tap("freeGold/content/close");
  await page.tap("HallSetting");
  // The bridge still answers 1.0.0 as the app's version, so this number has to come from the
  // patch.
  await page.text("版本： 1.0.1");
  // The shell, too, must have started from the folder of the patch on the device.
  expect(version).toMatch(/^versions\/1\.0\.1-/);
}, 240_000);
