import { expect, onTestFinished, vi } from "vitest";
import { SceneName } from "#client/config/bundle-info";
import { Dialog } from "#client/framework/dialogs/dialog";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { TextDialog } from "#client/framework/dialogs/text-dialog";
import { messageToString } from "#client/messages/message-text";
import { SMessageController } from "#client/messages/s-message-controller";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { LoginAPI } from "#client/online/login-api";
import { browser } from "#client/platform/platform";
import { Dismiss } from "#client/table/dismiss";
import { GameAPI } from "#client/table/game-api";
import { GameTable } from "#client/table/game-table";
import { RoundSummary } from "#client/table/results/round-summary";
import { TotalSummary } from "#client/table/results/total-summary";
import { Button, director, type Node } from "#engine";
import { type Random, seeded } from "#games/shared/random";
import { NetId, RoomType } from "#protocol/const";
import { wrongPurses } from "#server/testing/purses";
import { faults } from "../road/client";
import { isOnAuto } from "./incidents";
import { startTable } from "./table";
import type { Variant } from "./variants";

/** So many things happen in an evening. */
const STEPS = 120;
/** Between two of them. Some wait until a clock has run out. */
const PAUSE_MS = 1500;
const LONG_MS = 60_000;
const REST_MS = 5000;
/** A finger that lands on the place of a dialog sooner was meant for that. */
const CLOSED_MS = 320;
/** Two taps that are one wish, or a hurry. */
const TWICE_MS = 120;

/** What a page outside would do is none of this. */
const host = {
  ...browser,
  openUrl() {},
  restart() {},
  setClipboardText: async () => true,
  share: async () => "asked" as const,
};

const ANN = { account: "ann", password: "secret", token: "", channel: "", lon: 0, lat: 0 };

/** What changes with a new connection, and may: who is away is looked for no more, and who has closed a vote sees it again. */
const MAY_CHANGE = /\/matching\/|^\+ Dismiss|callButtons\/chupai|^. waits |^. bids|^. chi\/|\/pai\//;
/** Gold that is bought in a round is at the own seat at once, and the server tells it with the next one. */
const GOLD = /Player0\/nickbg\/score/;
/** Players arrange their cards, and choose some: only which ones they are is the server's. */
const OWN_CARD = /^(HandCardManager0)(?: {2}(s?0x\w+))?.*/;

/** What the server tells who comes back. All other dialogs are the player's own. */
const TOLD = [RoundSummary, TotalSummary, Dismiss, TextDialog];

const pick = <T>(things: readonly T[], random: Random): T => things[Math.floor(random() * things.length)]!;

/** The lines that the others lack. */
function without(lines: readonly string[], others: readonly string[]): string[] {
  const left = others.map((line) => line.replace(OWN_CARD, "$1 $2"));
  return lines.filter((line) => {
    const at = left.indexOf(line.replace(OWN_CARD, "$1 $2"));
    if (at >= 0) left.splice(at, 1);
    return at < 0 && line.replace(OWN_CARD, "$1 $2") !== "HandCardManager0 ";
  });
}

/**
 * Ann plays one game with the whole client, and does whatever can be done meanwhile. Each evening has a diary; the same
 * seed gives the same one.
 */
export async function playAtRandom(variant: Variant, kind: RoomType, seed: number, diary: string[]) {
  const table = await startTable(variant, seed, { host });
  const { road, clock } = table;
  const random = seeded(seed);
  const controller = SMessageController.getInstance();
  const note = (what: string) => diary.push(`${(clock.elapsed() / 1000).toFixed(1)} s: ${what}`);
  vi.spyOn(console, "error").mockImplementation((...what) => void faults.push(what.join(" ")));
  const { dispatch } = SMessageControllerDelegate.prototype;
  vi.spyOn(SMessageControllerDelegate.prototype, "dispatch").mockImplementation(function (
    this: SMessageControllerDelegate,
    message,
    delivery,
  ) {
    if (message.netId !== NetId.S2C_HEARTBEAT) note(`  hears ${messageToString(message).slice(0, 200)}`);
    return dispatch.call(this, message, delivery);
  });
  onTestFinished(() => {
    vi.restoreAllMocks();
    director.inBackground = false;
  });

  /** What a finger reaches: buttons and the own cards. */
  function things(): Node[] {
    const scene = director.scene!;
    const buttons = scene
      .componentsBelow(Button)
      .filter(({ interactable, press }) => interactable && press !== "none");
    const cards: Node[] = [];
    GameTable.instance?.ownHand?.walk((node) => {
      if (!node.children.length) cards.push(node);
      return node.active;
    });
    const nodes = random() < 0.3 && cards.length ? cards : buttons.map(({ node }) => node);
    return nodes.filter((node) => node.activeInHierarchy && isReached(node));
  }
  const isReached = (node: Node) => road.touches.targetAt(node.worldBox.center)?.path.startsWith(node.path);

  async function tap(times: number): Promise<string> {
    const found = things();
    if (!found.length) return "nothing";
    const node = pick(found, random);
    const { path } = node;
    const { center } = node.worldBox;
    for (let i = 0; i < times; i++) {
      if (i) await clock.run(TWICE_MS);
      road.touches.start(-1, center);
      road.touches.end(-1, center);
    }
    return path;
  }

  const isHere = () => !director.inBackground;
  const isAway = () => director.inBackground;
  const isAtTable = () => GameTable.instance && !GameTable.instance.isReplay();
  /** What can happen, and how often it does. What comes of it may be worth a note. */
  const events: Readonly<Record<string, [often: number, when: () => unknown, happen: () => unknown]>> = {
    taps: [8, isHere, () => tap(1)],
    "taps twice": [4, isHere, () => tap(2)],
    plays: [6, () => isHere() && isAtTable(), play],
    "sees something happen": [2, isAtTable, () => table.happen()],
    waits: [1, () => true, () => clock.run(random() * LONG_MS)],
    "puts the page away": [1, isHere, () => show(false)],
    "comes back to the page": [3, isAway, () => show(true)],
    "has a phone that sleeps": [1, isAway, () => table.time.run(random() * LONG_MS)],
    "loses the connection": [1, () => controller.socket, () => controller.socket!.close()],
    "sees the server start again": [0.3, () => true, startServerAgain],
    "logs in elsewhere": [0.3, () => true, () => table.guest("ann").say(NetId.C2S_LOGIN, ANN)],
    "comes in": [8, () => isHere() && !isAtTable(), comeIn],
  };

  async function startServerAgain(): Promise<void> {
    await table.startServerAgain();
    table.friendsPlayOn();
  }

  /** From wherever she is. */
  function comeIn(): void {
    const room = table.company.bob.last(variant.game.family.created)?.roomInfo.room_id;
    if (director.scene!.name === SceneName.LOADING) {
      road.type("register/account", ANN.account);
      road.type("register/password", ANN.password);
      road.inspector.find("btnLogin").need("", Button).click();
    } else if (kind === RoomType.gold) HallAPI.roomMatch(RoomMatch.NEXT);
    else if (room) LoginAPI.joinRoom(room);
  }

  /** What she has looked at doesn't lie over her cards. */
  async function play(): Promise<void> {
    closeOwnDialogs();
    await clock.run(CLOSED_MS);
    if (isAtTable()) table.act();
  }

  function closeOwnDialogs(): void {
    for (const dialog of director.scene!.componentsBelow(Dialog))
      if (!TOLD.some((type) => dialog instanceof type)) dialog.close();
  }

  function show(isShown: boolean): void {
    if (isShown) director.run();
    else director.stop();
    director.inBackground = !isShown;
  }

  async function somethingHappens(): Promise<void> {
    const possible = Object.entries(events).filter(([, [, when]]) => when());
    let left = random() * possible.reduce((sum, [, [often]]) => sum + often, 0);
    const [name, [, , happen]] = possible.find(([, [often]]) => {
      left -= often;
      return left < 0;
    })!;
    note(`${name} ${(await happen()) ?? ""}`);
  }

  /** At rest the client shows what the server knows: a new connection changes nothing. */
  async function compare(): Promise<void> {
    if (!isHere() || !isAtTable() || table.hasAnswered) return;
    table.standStill();
    await clock.run(REST_MS);
    // Friends' room goes with the match.
    if (controller.isConn() && isAtTable() && (kind === RoomType.gold || !GameTable.instance!.isFinish)) {
      closeOwnDialogs();
      if (isOnAuto() && GameTable.instance!.endsAutoPlay) GameAPI.autoOperate(false);
      const uncut = await table.look();
      await table.reconnect();
      note("looks");
      const now = await table.look();
      const changes = [
        ...without(uncut, now).map((line) => `- ${line}`),
        ...without(now, uncut).map((line) => `+ ${line}`),
      ].filter((line) => !MAY_CHANGE.test(line) && !(kind === RoomType.gold && GOLD.test(line)));
      if (changes.length) throw new Error(`A new connection changes what she sees:\n${changes.join("\n")}`);
    }
    table.goOn();
  }

  /** Whatever has happened, she can play on from there. */
  async function playToTheEnd(): Promise<void> {
    if (!isHere()) show(true);
    await clock.run(REST_MS);
    const isOver = () =>
      !isAtTable() ||
      GameTable.instance!.isFinish ||
      (kind === RoomType.gold && DialogHelper.find(RoundSummary));
    // Somebody else has the account: she stays logged out.
    if (controller.isConn()) await table.play(isOver, play);
  }

  await table.sitDown(kind, true);
  for (let i = 0; i < STEPS; i++) {
    await somethingHappens();
    await clock.run(random() * PAUSE_MS);
    if (random() < 0.05) await compare();
    if (faults.length) throw new Error(faults[0]);
  }
  await playToTheEnd();
  expect(wrongPurses(road.server!.database)).toEqual([]);
}
