import { type ChildProcess, spawn } from "node:child_process";
import { mkdtempSync, rmSync } from "node:fs";
import { createServer } from "node:net";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import type { BrowserContext, Page } from "playwright-core";
import type { Inspector } from "#client/dev/inspector";

declare const inspector: Inspector;

const SERVER = resolve(import.meta.dirname, "../../dist/server/main.js");

/** A busy machine without a graphics card needs many seconds for a scene. */
const PATIENCE_MS = 60_000;

/** The built page and its server, as `npm start` runs them, on a free port and with a data folder of its own. */
export class GameServerProcess {
  #data = mkdtempSync(join(tmpdir(), "game-"));
  #process: ChildProcess | null = null;

  private constructor(
    private readonly port: number,
    private readonly settings: NodeJS.ProcessEnv,
  ) {}

  static async start(settings: NodeJS.ProcessEnv = {}): Promise<GameServerProcess> {
    const server = new GameServerProcess(await freePort(), settings);
    await server.restart();
    return server;
  }

  get address(): string {
    return `http://localhost:${this.port}`;
  }

  /** Starts it, again with the accounts of before. */
  async restart(): Promise<void> {
    const own = { HOST: "127.0.0.1", PORT: String(this.port), DATA: this.#data };
    const env = { ...process.env, ...this.settings, ...own };
    const started = spawn(process.execPath, [SERVER], { env, stdio: ["ignore", "pipe", "inherit"] });
    this.#process = started;
    await new Promise<void>((ready, fail) => {
      started.stdout.once("data", () => ready());
      started.once("exit", (code) =>
        fail(new Error(`The server has ended with ${code}. Is the page built?`)),
      );
    });
  }

  /** As when its terminal is closed. */
  closeLog(): void {
    this.#process?.stdout?.destroy();
  }

  async stop(): Promise<void> {
    const running = this.#process;
    this.#process = null;
    if (!running || running.exitCode !== null) return;
    const ended = new Promise((resolve) => running.once("exit", resolve));
    running.kill();
    await ended;
  }

  async remove(): Promise<void> {
    await this.stop();
    rmSync(this.#data, { recursive: true, force: true });
  }
}

const freePort = (): Promise<number> =>
  new Promise((found, fail) => {
    const probe = createServer().once("error", fail);
    probe.listen(0, "127.0.0.1", () => {
      const { port } = probe.address() as { port: number };
      probe.close(() => found(port));
    });
  });

/** One tab with the game. What a player does happens by the mouse and the keyboard of the page. */
export class GamePage {
  /** What went wrong in the page. */
  readonly errors: string[] = [];
  /** The last that the page has logged: it tells how far it came. */
  readonly #log: string[] = [];

  private constructor(readonly page: Page) {
    page.on("pageerror", (error) => this.errors.push(error.message));
    page.on("console", (message) => {
      this.#log.push(message.text().slice(0, 200));
      if (this.#log.length > 30) this.#log.shift();
      if (message.type() === "error") this.errors.push(message.text());
    });
  }

  static async open(context: BrowserContext, address: string): Promise<GamePage> {
    const game = new GamePage(await context.newPage());
    await game.page.addInitScript(() => localStorage.setItem("DEVELOPER", "1"));
    await game.page.goto(address);
    return game;
  }

  /** Waits for a scene. */
  scene(name: string): Promise<unknown> {
    return this.#until((wanted) => inspector.tree().startsWith(`${wanted} `), name);
  }

  /** Waits until the player can read a text. */
  text(text: string): Promise<unknown> {
    return this.#until((wanted) => inspector.texts.some((seen) => seen.includes(wanted)), text);
  }

  /** Taps on what is or soon will be at the path, as soon as it stands still: dialogs grow as they open. */
  async tap(path: string): Promise<void> {
    const find = () => this.#until((wanted) => inspector.placeOf(wanted), path);
    let before = await find();
    for (;;) {
      await this.page.evaluate(
        () => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))),
      );
      const place = await find();
      if (Math.hypot(place.x - before.x, place.y - before.y) < 0.5) break;
      before = place;
    }
    await this.page.mouse.click(before.x, before.y);
  }

  /** Types into the field at the path, in place of what was there. */
  async type(path: string, text: string): Promise<void> {
    await this.tap(path);
    await this.page.keyboard.press("ControlOrMeta+A");
    await this.page.keyboard.type(text);
  }

  /** Logs in with the account that the page remembers: on a busy machine it comes after the first picture. */
  async comeBack(): Promise<void> {
    await this.#until((wanted) => inspector.tree(wanted).includes('"'), "register/password");
    await this.tap("btnLogin");
  }

  /** Asks the page at every frame until the answer is there; what fails there is told when the time is over. */
  async #until<T>(ask: (wanted: string) => T, wanted: string): Promise<Exclude<T, false>> {
    const deadline = Date.now() + PATIENCE_MS;
    for (;;) {
      const problem = await this.page
        .evaluate(ask, wanted)
        .then((answer) => (answer ? { answer } : String(ask)))
        .catch((error: Error) => error.message);
      if (typeof problem === "object") return problem.answer as Exclude<T, false>;
      if (Date.now() > deadline) {
        const seen = await this.page.evaluate(() => inspector.tree()).catch(String);
        throw new Error(`Still waiting for "${wanted}": ${problem}\n${seen}\n${this.#log.join("\n")}`);
      }
      await this.page.waitForTimeout(50);
    }
  }
}
