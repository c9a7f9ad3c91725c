import loaders from "virtual:bundles";
import { afterEach, expect, vi } from "vitest";
import { ClientRecord, ClientRecordKey } from "#client/config/client-record";
import { HostConfig } from "#client/config/host-config";
import { createKey } from "#client/config/sealed-text";
import { Inspector } from "#client/dev/inspector";
import { SceneController } from "#client/framework/scene-controller";
import { SMessageController } from "#client/messages/s-message-controller";
import { surroundings } from "#client/messages/surroundings";
import { dialLocal } from "#client/messages/w-socket";
import { browser, type Platform, runOn } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import { joinParts } from "#client/start/joints";
import { LoadingScene } from "#client/start/loading-scene";
import { tableTime } from "#client/table/table-time";
import { bundles, director, EditBox, MemoryStore, onError, storage, TouchInput } from "#engine";
import { startStage } from "#engine/testing";
import type { Connection } from "#protocol/connection";
import { GameState } from "#protocol/const";
import { Database } from "#server/data/database";
import { startServer } from "#server/testing/server";
import { TEST_GAMES, TestGame } from "../family";
import highCardScene from "../high-card/scene";

/** What went wrong on the way, messages that froze the game included. A test that provokes something takes it out. */
export const faults: string[] = [];

afterEach(() => {
  onError();
  expect(faults.splice(0)).toEqual([]);
});

/**
 * The whole client without a screen, and its server, in one process and on one clock. There is one client at a time;
 * other players are the server's `guest`s. The common dialogs come no sooner than `resources`. All else tells of the
 * server: it has the test games and the same clock, or others. `host` is where the client runs, if not in a browser,
 * `saved` what it remembers there, and `way` the milliseconds that a message takes.
 */
export async function startClient({
  resources = Promise.resolve(),
  host = browser,
  saved = {},
  way = 0,
  ...kind
}: {
  resources?: Promise<void>;
  host?: Platform;
  saved?: Readonly<Record<string, string | boolean>>;
  way?: number;
} & Parameters<typeof startServer>[0] = {}) {
  // What the client notes for its developers fills screens. Errors are always to be seen.
  if (!process.env.LOG) console.log = console.warn = () => {};
  // Modules are read in real time; from here on only the clock counts.
  for (const load of Object.values(loaders)) await load();
  const { clock } = startStage();
  onError((what, error) => faults.push(`${what} ${error}`));
  runOn(host);
  SMessageController.forget();
  HostConfig.forget();
  LoginInfo.forgetPlayer();
  LoadingScene.forget();
  tableTime.forget();
  storage.use(new MemoryStore());
  ClientRecord.keyKeeper = createKey;
  await ClientRecord.load();
  const { LOGIN_AGREE_USERMENT, LOGIN_AGREE_USERMENT_NEW } = ClientRecordKey;
  const records = { [LOGIN_AGREE_USERMENT]: true, [LOGIN_AGREE_USERMENT_NEW]: true, ...saved };
  for (const [key, value] of Object.entries(records)) ClientRecord.saveRecord(key, value);
  bundles.register({
    ...loaders,
    resources: () => resources.then(loaders.resources),
    "high-card": async () => ({
      default: { modules: { "scenes/HighCard.tsx": { default: highCardScene } }, svgs: {}, files: {} },
    }),
    ...(!("poker" in loaders) && { poker: async () => ({ default: { modules: {}, svgs: {}, files: {} } }) }),
  });
  joinParts();

  const database = new Database();
  const openServer = () => startServer({ database, clock, ...kind });
  const touches = new TouchInput(() => director.scene);
  const road = {
    clock,
    /** Fingers that do more than tap. */
    touches,
    /** The game server; null while it is down. */
    server: openServer() as ReturnType<typeof startServer> | null,
    /** The remote configuration; null when it can't be had. */
    config: "{}" as string | null,
    inspector: new Inspector(touches),

    stopServer() {
      road.server?.server.close();
      road.server = null;
    },
    /** With the accounts of before. */
    restartServer() {
      road.server = openServer();
    },

    /** Waits for a scene. */
    scene: (name: string) => clock.until(() => director.scene?.name === name, `the scene ${name}`),
    /** Waits until the player can read a text. */
    text: (text: string) =>
      clock.until(() => road.inspector.texts.some((seen) => seen.includes(text)), `"${text}" is to be read`),
    /** Taps on what is or soon will be at the path. */
    async tap(path: string) {
      await clock.until(() => attempt(() => road.inspector.placeOf(path)), `"${path}" can be tapped`);
      road.inspector.tap(path);
    },
    /** The server hears what the tap asks for, and its answer is lost with the connection. Then there is another one. */
    async tapInVain(path: string) {
      const socket = SMessageController.getInstance().socket!;
      socket.onMessage = () => {};
      await road.tap(path);
      await clock.run(100);
      socket.close();
      await clock.run(1000);
    },
    /** No server offers the smallest game in its lobby. This does. */
    offerHighCard() {
      const game = { mainID: TEST_GAMES, sub_type: TestGame.HIGH_CARD, sortID: 1, state: GameState.normal };
      HostConfig.setAllGameCfg({ allPrivateCfg: [game] });
    },
    type(path: string, text: string) {
      road.inspector.find(path).need("", EditBox).type(text);
    },

    /** From the launch screen to the lobby. */
    async logIn(account: string, password = "secret") {
      road.type("register/account", account);
      road.type("register/password", password);
      await road.tap("btnLogin");
      await road.scene("NewHall");
    },
  };
  surroundings.dial = dialLocal(
    (connection: Connection) => road.server?.server.accept(connection) ?? !!road.server,
    way,
  );
  vi.stubGlobal("fetch", async (address: string, init?: RequestInit) => {
    const answer = await road.server?.server.serve(new Request(new URL(address, "http://localhost"), init));
    if (answer) return answer;
    if (road.config === null) throw new TypeError("Failed to fetch");
    return new Response(road.config);
  });
  await SceneController.getInstance().toScene("Loading", "main");
  await road.scene("Loading");
  return road;
}

function attempt<T>(look: () => T): T | null {
  try {
    return look();
  } catch {
    return null;
  }
}
