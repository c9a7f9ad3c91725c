import { expect, it, vi } from "vitest";
import { BundleInfo, SceneName } from "#client/config/bundle-info";
import { ClientRecordKey } from "#client/config/client-record";
import { Dialog, type DialogClass } from "#client/framework/dialogs/dialog";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { Loading } from "#client/framework/dialogs/loading";
import { SMessageController } from "#client/messages/s-message-controller";
import { trialHost } from "#client/platform/trial/hosts";
import { GameSceneController } from "#client/start/game-scene-controller";
import { GameAPI } from "#client/table/game-api";
import { Button, bundles, director, guarded, instantiate, type Node, TextWidget, Toggle } from "#engine";
import paodekuai from "#games/pdk/server";
import { NetId } from "#protocol/const";
import { startClient } from "./client";

/** Where the lobby's dialogs lie. */
const { PREFABS1, PREFABS2, HALL, LOBBY, LOBBYGOLDROOM } = BundleInfo;
const BUNDLES = [PREFABS1, PREFABS2, HALL, LOBBY, LOBBYGOLDROOM];
/** Longer than the server takes to answer. */
const SETTLED_MS = 500;
/** The levels of gold games are deaf for a second after a press. */
const DEAF_MS = 1000;
/** Bots and auto-play have ended a round by then. */
const MATCH_MS = 120_000;
/** In one state a button may have nothing to do, such as the one that deletes from an empty field. */
const TRIES = 3;

type Fill = (dialog: Node) => void;
type Open = () => Promise<unknown>;

/** What the host was asked for. */
let questions = 0;

/** Ann comes to the lobby. There is something in each of its dialogs: she has mail, a friend, and a match behind her. */
async function arrive() {
  const player = { name: "ann", secret: "mine" };
  const host = trialHost("mini-game", player, () => {
    questions += 1;
    return "granted";
  })!;
  // The player comes when everything is ready, and not by themselves.
  const saved = { [ClientRecordKey.LOGIN_AGREE_USERMENT]: false };
  const road = await startClient({ host, saved, paymentKey: "a key", games: [paodekuai] });
  const { server, database, ...town } = road.server!;
  const ann = town.guest("ann");
  const token = JSON.stringify({ code: server.trial!.signIn(player.name, player.secret) });
  await ann.ask(NetId.C2S_LOGIN, { account: "", password: "", token }, NetId.S2C_LOGIN);
  const [bob] = await town.players("bob");
  await bob!.ask(NetId.C2S_BIND_INVITE, { invite_id: 100_001 }, NetId.S2C_BIND_INVITE);
  await town.openRoom([ann, bob!], { count_limit: 2, total_ju: 4 });
  for (const one of [ann, bob!]) one.playAlone();
  const isOver = () => database.get`SELECT 1 FROM matches WHERE played = rounds`;
  await road.clock.until(isOver, "the match is over", 900_000);
  database.run`UPDATE accounts SET played = 20`;
  // Whoever comes sooner sees the result of the match.
  await road.clock.run(60_000);
  await road.tap("agreement/box");
  await road.tap("btnSignIn");
  await road.scene(SceneName.HALL);
  return road;
}

/** All dialogs in the lobby's bundles, and how their prefabs fill them for a picture. */
async function lobbyDialogs(): Promise<Map<DialogClass, Fill | undefined>> {
  const found = new Map<DialogClass, Fill | undefined>();
  for (const bundle of await Promise.all(BUNDLES.map((name) => bundles.load(name))))
    for (const path of bundle.paths) {
      const prefab = bundle.prefab(path);
      const dialog = prefab && instantiate(prefab).getComponent(Dialog);
      const { samples = {} } = (bundle.files.modules[`${path}.tsx`] ?? {}) as {
        samples?: Record<string, Fill>;
      };
      if (dialog) found.set(dialog.constructor as DialogClass, Object.values(samples)[0]);
    }
  return found;
}

const openDialogs = (): Dialog[] => director.scene!.componentsBelow(Dialog);

/** Where there is something to press: a dialog, or the lobby itself. */
type Place = DialogClass | "lobby";

const isIn = (place: Place, dialog: Dialog | null): boolean =>
  place === "lobby" ? !dialog : dialog instanceof place;

const nameOf = (place: Place): string => (place === "lobby" ? place : place.name);

/** What can be pressed there, by its path and what stands on it. */
function buttonsOf(place: Place): Map<string, Button> {
  const { scene } = director;
  const root = place === "lobby" ? scene!.name === SceneName.HALL && scene : DialogHelper.find(place)?.node;
  if (!root) return new Map();
  const isBehind = ({ node }: Button) =>
    openDialogs().some((dialog) => node.path.startsWith(dialog.node.path));
  // A curtain only takes the fingers that miss the dialog.
  const buttons = root
    .componentsBelow(Button)
    .filter(({ node, interactable, press }) => node.activeInHierarchy && interactable && press !== "none")
    .filter((button) => place !== "lobby" || !isBehind(button));
  const name = ({ node }: Button) => {
    const text = node.componentsBelow(TextWidget).find(({ string }) => string)?.string ?? "";
    return `${node.path.slice(root.path.length + 1)} ${text}`;
  };
  return new Map(buttons.map((button) => [name(button), button]));
}

/** All that can be seen of dialogs. What is drawn anew counts as a change. */
function seen(): Map<Node, string> {
  const pieces = new Map<Node, string>();
  for (const { node } of openDialogs())
    node.walk((piece) => {
      if (piece.active) pieces.set(piece, piece.getComponent(TextWidget)?.string ?? "");
      return piece.active;
    });
  return pieces;
}

/** Presses all that there is to press in the lobby's dialogs, and in those that they lead to. */
class Finger {
  readonly pressed = new Map<Place, number>();
  readonly dead: string[] = [];
  readonly #sent = vi.spyOn(SMessageController.prototype, "sendMsg");

  constructor(private readonly road: Awaited<ReturnType<typeof arrive>>) {}

  async pressAll(place: Place, open: Open): Promise<void> {
    this.pressed.set(place, 0);
    /** The presses that lead to each button. */
    const ways = new Map<string, readonly string[]>();
    const queue: string[] = [];
    const look = (way: readonly string[]) => {
      for (const name of buttonsOf(place).keys()) {
        if (ways.has(name)) continue;
        ways.set(name, way);
        queue.push(name);
      }
    };
    const goTo = async (name: string) => {
      if (isIn(place, DialogHelper.front) && buttonsOf(place).has(name)) return;
      await this.#clear();
      await open();
      await this.#settle();
      for (const step of ways.get(name) ?? []) await this.#press(place, step);
    };
    await goTo("");
    look([]);
    const failures: string[] = [];
    for (const name of queue) {
      await goTo(name);
      // What could be had once is gone.
      if (!buttonsOf(place).has(name)) continue;
      this.pressed.set(place, this.pressed.get(place)! + 1);
      if (failures.includes(name)) await this.road.clock.run(DEAF_MS);
      if (!(await this.#press(place, name))) {
        failures.push(name);
        // The others come first, and leave the dialog in another state.
        if (failures.filter((one) => one === name).length < TRIES) queue.push(name);
        else this.dead.push(`${nameOf(place)}: ${name}`);
      }
      look([...ways.get(name)!, name]);
      const next = DialogHelper.front?.constructor as DialogClass | undefined;
      // The spinner is no dialog to press in.
      if (next && next !== Loading && director.scene!.name === SceneName.HALL && !this.pressed.get(next))
        await this.pressAll(next, async () => {
          await goTo(name);
          await this.#press(place, name);
        });
    }
  }

  /** Whether anything has come of it. */
  async #press(place: Place, name: string): Promise<boolean> {
    for (const { node, passes } of openDialogs()) if (passes) node.destroy();
    await this.road.clock.run(20);
    const button = buttonsOf(place).get(name);
    // What is chosen already stays so.
    const isChosen = button instanceof Toggle && button.isChecked;
    const [before, scene, sent, asked] = [seen(), director.scene, this.#sent.mock.calls.length, questions];
    guarded(`${nameOf(place)}: ${name}`, () => button?.click());
    await this.#settle();
    const now = seen();
    return (
      isChosen ||
      scene !== director.scene ||
      sent !== this.#sent.mock.calls.length ||
      asked !== questions ||
      before.size !== now.size ||
      [...now].some(([node, text]) => before.get(node) !== text)
    );
  }

  async #settle(): Promise<void> {
    await this.road.clock.run(SETTLED_MS);
  }

  /** Back to the lobby, where nothing is open. A game for gold has to be played to its end. */
  async #clear(): Promise<void> {
    const { clock, tap } = this.road;
    while (director.scene!.name !== SceneName.HALL) {
      if (director.scene!.name === SceneName.LOADING) await tap("btnSignIn");
      else {
        GameAPI.leaveRoom();
        await this.#settle();
        await GameSceneController.toHall();
      }
      await clock.run(MATCH_MS);
    }
    for (const dialog of openDialogs()) dialog.close();
    await clock.run(20);
  }
}

it("every button in the lobby's dialogs does something", { timeout: 300_000 }, async () => {
  const finger = new Finger(await arrive());
  await finger.pressAll("lobby", async () => {});
  for (const [type, fill] of await lobbyDialogs()) {
    const open = () => DialogHelper.getDialogAsync(type);
    if (!finger.pressed.get(type)) await finger.pressAll(type, open);
    // What others fill has nothing to show by itself.
    if (!finger.pressed.get(type)) await finger.pressAll(type, async () => fill?.((await open())!.node));
  }
  expect(finger.dead).toEqual([]);
  expect([...finger.pressed].filter(([, count]) => !count).map(([place]) => nameOf(place))).toEqual([]);
});
