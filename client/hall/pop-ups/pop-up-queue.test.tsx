/*
 * Checks the order in which pop-ups reach the player, from the server's list of names to the
 * dialogs in the scene. Each test feeds an `Offers` through `login` or `bankruptcy`, lets virtual
 * time pass in `seen`, and compares the names of the scene's children. Closing a dialog or
 * answering the sign-in is what moves the queue on. Session, switches and the dialog table are
 * shared between tests, so they are set anew before each one.
 */
import loaders from "virtual:bundles";
import { afterEach, beforeEach, describe, expect, it } from "vitest";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { Dialog } from "#client/framework/dialogs/dialog";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { Hall } from "#client/hall/hall";
import { hallDialogs } from "#client/hall/hall-dialogs";
import { Offers } from "#client/hall/offers";
import { LoginInfo } from "#client/session/login-info";
import { bundles, director, Node } from "#engine";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { startStage } from "#engine/testing";
import type { Award } from "#protocol/bodies/lobby";
import { GameState, GameSwitchID } from "#protocol/const";
import { popUpQueue } from "./pop-up-queue";

/** Dialogs that are nothing but open. */
class Sign extends Dialog {
  static override __path = "Sign";
  static override __bundle = "test";
}
class ReliefFund extends Dialog {
  static override __path = "ReliefFund";
  static override __bundle = "test";
}
class HappyPack extends Dialog {
  static override __path = "HappyPack";
  static override __bundle = "test";
}
/** As the real one: with nothing to show it closes at once. */
class GetAward extends Dialog {
  static override __path = "GetAward";
  static override __bundle = "test";
  initData(awards: readonly Award[] | undefined): void {
    // A missing list and an empty one both close it, which lets the queue go on after a sign-in
    // without an award.
    if (!awards?.length) this.close();
  }
}
/**
 * Each key is a dialog's `__path` with ".tsx" added, so that opening it by its path finds the node
 * here.
 */
const prefabs = {
  "Sign.tsx": {
    default: (
      <node name="Sign">
        <Sign />
      </node>
    ),
  },
  "ReliefFund.tsx": {
    default: (
      <node name="ReliefFund">
        <ReliefFund />
      </node>
    ),
  },
  "HappyPack.tsx": {
    default: (
      <node name="HappyPack">
        <HappyPack />
      </node>
    ),
  },
  "GetAward.tsx": {
    default: (
      <node name="GetAward">
        <GetAward />
      </node>
    ),
  },
};

let clock: VirtualClock;
let offers: Offers;

/** What the player has before them after a while. */
async function seen(): Promise<string[]> {
  // Dialogs load asynchronously, so the virtual clock has to run before the scene is read. Nodes
  // that are already destroyed don't count.
  await clock.run(400);
  return director.scene!.children.filter(({ isValid }) => isValid).map(({ name }) => name);
}
/**
 * Fails when the dialog isn't open, so each call also checks that it was.
 */
const close = (type: new () => Dialog) => DialogHelper.find(type as never)!.close();
const login = (...items: string[]) => offers.netGetDailyShow({ items });
const bankruptcy = (...items: string[]) => offers.netPopupForRelief({ items });

beforeEach(async () => {
  ({ clock } = startStage());
  bundles.register({
    ...loaders,
    // Answers to the `__bundle` of the dialogs above, beside the real bundles.
    test: async () => ({ default: { modules: prefabs, svgs: {}, files: {} } }),
  });
  await bundles.load("resources");
  // The queue opens dialogs by these names. The table belongs to the module, so `afterEach` takes
  // them out again.
  Object.assign(hallDialogs, {
    Sign,
    ReliefFund,
    HappyPack,
    GetAward,
  });
  LoginInfo.forgetPlayer();
  // Without this, the pack hidden in the first test would stay hidden in the others.
  GameSwitchConfig.setGameSwitchItems({ allBtnCfg: [] });
  // Beside the scene: it hears what the test tells it.
  offers = new Offers(new Node().addComponent(Hall));
  // Login pop-ups wait for this flag; only the test about waiting turns it off.
  LoginInfo.shouldExecute = true;
});

afterEach(() => {
  for (const name of ["Sign", "ReliefFund", "HappyPack", "GetAward"] as const) delete hallDialogs[name];
});

describe("pop-ups", () => {
  it("come one after the other, without those that nobody knows or the server hides", async () => {
    const hidden = { id: GameSwitchID.eHappyPack, state: GameState.hide };
    GameSwitchConfig.setGameSwitchItems({ allBtnCfg: [hidden] });
    login("sign_in", "relegation", "something", "relief");
    expect(await seen()).toEqual(["Sign"]);
    // Still false, although "relegation" is already in the list: the flag changes when its turn
    // comes, not at login.
    expect(LoginInfo.happyPack_state).toBe(false);
    close(Sign);
    expect(await seen()).toEqual(["ReliefFund"]);
    // Its turn has come and gone. The hidden switch kept the dialog away, yet the state was set,
    // and the unknown "something" was passed over too.
    expect(LoginInfo.happyPack_state).toBe(true);
    close(ReliefFund);
    expect(await seen()).toEqual([]);
  });

  it("wait after a login until the player has time, and come once", async () => {
    LoginInfo.shouldExecute = false;
    login("sign_in");
    expect(await seen()).toEqual([]);
    LoginInfo.shouldExecute = true;
    expect(await seen()).toEqual(["Sign"]);
    close(Sign);
    login("relief");
    LoginInfo.shouldExecute = true;
    // The list of a second login opens nothing, even with the flag set again.
    expect(await seen()).toEqual([]);
  });

  it("go on only when the award of the last one is closed, or when there was none", async () => {
    login("sign_in", "relief");
    await seen();
    offers.netSignIn({ code: "ok", award_info: [{ award_name: "金币", award_num: 500 }] });
    // The award takes the place of the sign-in dialog, and relief waits behind it.
    expect(await seen()).toEqual(["GetAward"]);
    close(GetAward);
    expect(await seen()).toEqual(["ReliefFund"]);

    // Arrives while a dialog is still open, so nothing of it shows until that one is closed.
    bankruptcy("sign_in", "relief");
    close(ReliefFund);
    expect(await seen()).toEqual(["Sign"]);
    // Success without `award_info`: the award dialog closes itself, and relief follows without a
    // press.
    offers.netSignIn({ code: "ok" });
    expect(await seen()).toEqual(["ReliefFund"]);
  });

  it("tell why there is no award", async () => {
    login("sign_in", "relief");
    await seen();
    offers.netSignIn({ code: "e2", msg: "今天已经签到" });
    // A refused sign-in shows its message and doesn't hold up the queue: the toast and the next
    // dialog are there together.
    expect(await seen()).toEqual(["Toast", "ReliefFund"]);
  });

  it("offer no relief to who has bought gold meanwhile", async () => {
    bankruptcy("sign_in", "relief");
    await seen();
    // Set after the list was queued, so this passes only if the gold is looked at when the turn of
    // relief comes.
    LoginInfo.userData = { uid: 1, sex: 1, card: 0, gold: 60_000, invite_id: 0, novice: 0 };
    close(Sign);
    expect(await seen()).toEqual([]);
  });

  it("don't follow a player who leaves", async () => {
    login("sign_in", "relief");
    await seen();
    startStage();
    // `seen` must run the clock of the newest stage, as the old one no longer drives the scene.
    ({ clock } = startStage());
    expect(await seen()).toEqual([]);
    // Relief was still waiting when the player left. Even asking the queue to go on must not bring
    // it into the new scene.
    popUpQueue.openHallPop();
    expect(await seen()).toEqual([]);
  });
});
