import { expect, onTestFinished, vi } from "vitest";
import { SceneName } from "#client/config/bundle-info";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { SMessageController } from "#client/messages/s-message-controller";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { LoginAPI } from "#client/online/login-api";
import { browser } from "#client/platform/platform";
import { GameTable } from "#client/table/game-table";
import { RoundSummary } from "#client/table/results/round-summary";
import { Button, director } from "#engine";
import { seeded } from "#games/shared/random";
import { NetId, RoomType } from "#protocol/const";
import { wrongPurses } from "#server/testing/purses";
import { wish } from "#server/testing/wishes";
import { faults } from "../road/client";
import { closeOwnDialogs, seenTwice } from "./at-rest";
import { tapAnything } from "./finger";
import { ROUNDS, startTable } from "./table";
import type { Variant } from "./variants";

/** So many things happen in an evening. */
const STEPS = 120;
/** At most so much time passes between two of them, and a message takes so long. */
export const PACES = { usual: { pause: 1500, way: 0 }, hasty: { pause: 300, way: 150 } };
/** How often she is compared with the server. */
const COMPARED = 0.05;
/** Some wait until a clock has run out. */
const LONG_MS = 60_000;
/** A finger that lands sooner where a dialog was is taken for one that meant the dialog. */
const CLOSED_MS = 320;
const ANSWER_MS = 200;
/** Who wants to come in tries again after this. */
const PATIENCE_MS = 3000;

/** What would lead out of the game happens elsewhere. */
const host = {
  ...browser,
  openUrl() {},
  restart() {},
  setClipboardText: async () => true,
  share: async () => "asked" as const,
};

const ANN = { account: "ann", password: "secret", token: "", channel: "", lon: 0, lat: 0 };

/**
 * Ann plays one game with the whole client, and does whatever can be done meanwhile. The same seed gives the same
 * evening. Should it fail, she tells what has happened.
 */
export async function playAtRandom(
  variant: Variant,
  kind: RoomType,
  seed: number,
  { pause, way } = PACES.usual,
): Promise<void> {
  const table = await startTable(variant, seed, { host, way });
  const { road, clock, company } = table;
  const random = seeded(seed);
  const controller = SMessageController.getInstance();
  // The server tells its errors nowhere else.
  vi.spyOn(console, "error").mockImplementation((...what) => void faults.push(what.join(" ")));
  // Some players say something now and then.
  vi.spyOn(Math, "random").mockImplementation(seeded(seed));
  onTestFinished(() => void vi.restoreAllMocks());

  const isHere = () => !director.inBackground;
  const isAtTable = () => !!GameTable.instance && !GameTable.instance.isReplay();

  function show(isShown: boolean): void {
    if (isShown) director.run();
    else director.stop();
    director.inBackground = !isShown;
  }

  /** What she has looked at doesn't lie over her cards. */
  async function play(): Promise<void> {
    closeOwnDialogs();
    await clock.run(CLOSED_MS);
    if (!table.confirm() && isAtTable()) table.act();
  }

  /** From wherever she is. */
  async function comeIn(): Promise<void> {
    const { mainID, sub_type, family } = variant.game;
    if (director.scene!.name === SceneName.LOADING) {
      road.type("register/account", ANN.account);
      road.type("register/password", ANN.password);
      road.inspector.find("btnLogin").need("", Button).click();
    } else if (kind === RoomType.gold) HallAPI.roomMatch(RoomMatch.QUICK, mainID, sub_type);
    else {
      // Who still sits at a table is only led back there.
      company.bob.say(family.createRoom, wish(mainID, sub_type, ROUNDS, random));
      await clock.run(ANSWER_MS);
      // He may have lost the connection himself.
      const room = road.server!.tableOf("bob");
      if (room) LoginAPI.joinRoom(room.id);
    }
  }

  const startAgain = async () => {
    await table.startServerAgain();
    table.friendsPlayOn();
  };

  /** What can happen, how often it does, and when. What comes of it may be worth telling. */
  const events: Readonly<Record<string, [often: number, when: () => unknown, happen: () => unknown]>> = {
    "taps on": [8, isHere, () => tapAnything(road.touches, clock, random, 1)],
    "taps twice on": [4, isHere, () => tapAnything(road.touches, clock, random, 2)],
    plays: [6, () => isHere() && isAtTable(), play],
    "sees that": [2, isAtTable, () => table.happen()],
    waits: [1, () => true, () => clock.run(random() * LONG_MS)],
    "puts the page away": [1, isHere, () => show(false)],
    "comes back to the page": [3, () => !isHere(), () => show(true)],
    "has a phone that sleeps": [1, () => !isHere(), () => table.time.run(random() * LONG_MS)],
    "loses the connection": [1, () => controller.socket, () => controller.socket!.close()],
    "meets a server that has been started again": [0.3, () => true, startAgain],
    "logs in elsewhere": [0.3, () => true, () => table.guest("ann").say(NetId.C2S_LOGIN, ANN)],
    "comes in": [8, () => isHere() && !isAtTable(), comeIn],
  };

  async function happen(): Promise<void> {
    const possible = Object.entries(events).filter(([, [, when]]) => when());
    let left = random() * possible.reduce((sum, [, [often]]) => sum + often, 0);
    const [name, [, , does]] = possible.find(([, [often]]) => {
      left -= often;
      return left < 0;
    })!;
    console.info(`${(clock.elapsed() / 1000).toFixed(1)} s: ann ${name} ${(await does()) ?? ""}`);
  }

  /** Whatever has happened, she finds her way to a table from there, and can play on. */
  async function playToTheEnd(): Promise<void> {
    if (!isHere()) show(true);
    await table.play(isAtTable, async () => {
      closeOwnDialogs();
      await clock.run(CLOSED_MS);
      if (!table.confirm()) await comeIn();
      await clock.run(PATIENCE_MS);
    });
    const isOver = () =>
      !isAtTable() ||
      GameTable.instance!.isFinish ||
      (GameTable.instance!.isGold() && DialogHelper.find(RoundSummary));
    await table.play(isOver, play);
  }

  await table.sitDown(kind, true);
  for (let i = 0; i < STEPS; i++) {
    await happen();
    await clock.run(random() * pause);
    // She has answered past her buttons, which don't know it until the game goes on.
    if (random() < COMPARED && isHere() && !table.hasAnswered) {
      // What is on its way comes first: a login takes a few messages.
      await clock.run(way * 10);
      const looks = await seenTwice(table);
      if (looks) expect(looks[1], "After a lost connection, she sees").toEqual(looks[0]);
    }
    if (faults.length) throw new Error(faults[0]);
  }
  await playToTheEnd();
  expect(wrongPurses(road.server!.database)).toEqual([]);
}
