/*
 * Checks what the session tells its listeners and what it keeps, by assigning to `LoginInfo` as
 * the rest of the client would and counting the events on its bus. `LoginInfo`, `PropInfo` and
 * `TaskInfo` are shared by all tests, so the setup empties the storage and forgets the player
 * before each one. Time comes from the stage's clock, which lets the tests of month cards skip
 * hours at once.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { UserConfig } from "#client/config/user-config";
import { director, MemoryStore, onError, storage } from "#engine";
import { startStage } from "#engine/testing";
import type { ShopProduct } from "#protocol/bodies/economy";
import type { UserData } from "#protocol/bodies/login";
import { EffectiveMode } from "#protocol/const";
import { LoginInfo } from "./login-info";
import { PropInfo } from "./prop-info";
import { TaskInfo } from "./task-info";

const { Event, dispatch } = LoginInfo;
const player: UserData = { uid: 7, sex: 1, card: 0, gold: 500, invite_id: 0, novice: 0 };
const login = (uid: number) => ({ uid, account: `a${uid}`, password: "p" });

let stage: ReturnType<typeof startStage>;

beforeEach(() => {
  // The store is changed before the settings are forgotten, so that they are next read from the
  // empty one.
  storage.use(new MemoryStore());
  UserConfig.forget();
  stage = startStage();
  LoginInfo.forgetPlayer();
  onError();
});

const listener = {};
// `hear` registers under this one object, so a single call removes whatever a test has listened
// to.
afterEach(() => dispatch.off(listener));

/** What an event of the session tells from now on. */
function hear(event: keyof typeof Event): ReturnType<typeof vi.fn> {
  const heard = vi.fn();
  dispatch.on(listener, event, heard);
  return heard;
}

describe("the player's record", () => {
  it("is told when it comes and whenever something in it changes", () => {
    const heard = hear(Event.USER_DATA);
    // A copy, because announcing a record replaces its fields with getters and setters; the shared
    // `player` has to stay plain.
    LoginInfo.userData = { ...player };
    // The same value again is no change, so the count stays at 1.
    LoginInfo.userData.gold = 500;
    expect(heard).toHaveBeenCalledTimes(1);
    LoginInfo.userData.gold = 900;
    expect(heard).toHaveBeenCalledTimes(2);
    expect(heard).toHaveBeenLastCalledWith({ ...player, gold: 900 });
    const same = LoginInfo.userData;
    LoginInfo.userData = same;
    same.gold = 1000;
    // Assigning the same record tells it a third time. The change of gold is the fourth and is
    // told once, though the fields were observed twice: the newer accessor replaces the older.
    expect(heard).toHaveBeenCalledTimes(4);
  });

  it("keeps a change that a listener can't deal with", () => {
    const report = vi.fn();
    onError(report);
    hear(Event.USER_DATA).mockImplementation(() => {
      throw new Error("no label");
    });
    LoginInfo.userData = { ...player };
    LoginInfo.userData.gold = 1;
    // Two reports, one for the record's arrival and one for the change, and the new value holds in
    // spite of both.
    expect([LoginInfo.userData.gold, report.mock.calls.length]).toEqual([1, 2]);
  });
});

it("changes a red dot that the server knows, and no other", () => {
  const heard = hear(Event.REDDOT_STATE);
  LoginInfo.redDotValue("mail", 0);
  LoginInfo.redDot = [{ name: "mail", state: 1 }];
  LoginInfo.redDotValue("shop", 1);
  LoginInfo.redDotValue("mail", 0);
  // The first call was made with state 1, but the mock keeps the list itself and so shows the
  // later 0. The second call is the change, told as the bare value. Neither the call before the
  // list came nor the unknown "shop" tells anything.
  expect(heard.mock.calls).toEqual([[[{ name: "mail", state: 0 }]], [0]]);
});

describe("a login", () => {
  const fill = () => {
    LoginInfo.userData = { ...player };
    LoginInfo.products = [{} as ShopProduct];
    LoginInfo.wx_roomid = 123456;
    PropInfo.addProp([{ ...PropInfo.allPropInfo[0]!, prop_id: 2105, effective_mode: EffectiveMode.eLast }]);
    TaskInfo.initUserActionTaskInfo([{ task_key: "t", job_key: "enter_game_2", job_data: [] }]);
  };
  // One value from each place that `fill` has written to, in a fixed order, so that a single
  // comparison covers them all.
  const left = () => [
    LoginInfo.userData?.uid,
    LoginInfo.products?.length,
    PropInfo.getUsePropInfo(2105) !== null,
    TaskInfo.getUserActionTaskInfoByJobKey("enter_game_2")?.task_key,
    LoginInfo.wx_roomid,
  ];

  it("of the same player goes on with what is known", () => {
    LoginInfo.loginData = login(7);
    fill();
    LoginInfo.loginData = login(7);
    expect(left()).toEqual([7, 1, true, "t", 123456]);
  });

  it("of another player starts with nothing but the link that was followed", () => {
    LoginInfo.loginData = login(7);
    fill();
    LoginInfo.loginData = login(8);
    // The room number stays because it came with a link, which is followed no matter who logs in.
    expect(left()).toEqual([undefined, undefined, false, undefined, 123456]);
    expect(LoginInfo.loginData.uid).toBe(8);
  });
});

describe("month cards", () => {
  const HOUR = 3600;
  // `expire_time` is in seconds and the clock in milliseconds. Negative hours give a card that has
  // already ended.
  const card = (hours: number, moon_card_id = 1) => ({
    moon_card_id,
    expire_time: stage.clock.now() / 1000 + hours * HOUR,
  });

  beforeEach(() => {
    // Hours without a screen
    director.stop();
    // Only card 1 carries the right to block emojis; card 2, used below, has none.
    LoginInfo.moonCardInfo = { info: [{ id: 1, privilege: [{ key: "moon_card_key_forbid_emoji" }] }] };
  });

  it("let the player block emojis until the card ends that gives the right", () => {
    UserConfig.getConfig().isPinBiMotions = true;
    LoginInfo.updateLoginInfoUserMoonCardDatas({ info: [card(50, 2), card(30)] });
    expect([LoginInfo.canPinBiMotions, LoginInfo.userBoughtMoonCardIDArr]).toEqual([true, [2, 1]]);
    // After 31 hours the card of 30 is over and card 2 still runs, so having some card is not
    // enough.
    stage.clock.advance(31 * HOUR * 1000);
    expect(LoginInfo.canPinBiMotions).toBe(false);
    // Losing the right by time alone leaves the player's setting as it was.
    expect(UserConfig.getConfig().isPinBiMotions).toBe(true);
    LoginInfo.updateLoginInfoUserMoonCardDatas({ info: [card(19, 2)] });
    // Makes the settings come from storage again, which shows that the update above has switched
    // the blocking off and saved it.
    UserConfig.forget();
    expect([LoginInfo.canPinBiMotions, UserConfig.getConfig().isPinBiMotions]).toEqual([false, false]);
  });

  it("are asked for again when the first of them has ended, if that is within a day", () => {
    const ended = hear(Event.MONTH_CARD_ENDED);
    LoginInfo.updateLoginInfoUserMoonCardDatas({ info: [card(2)] });
    // Replaces the cards of the line before, so nothing may be told after 2 hours. Of the new ones
    // the card of 23 hours ends first, though it stands second.
    LoginInfo.updateLoginInfoUserMoonCardDatas({ info: [card(40), card(23)] });
    // One second short of the end plus ten seconds; the next step reaches it.
    stage.clock.advance(23 * HOUR * 1000 + 9_000);
    expect(ended).not.toHaveBeenCalled();
    stage.clock.advance(1000);
    expect(ended).toHaveBeenCalledOnce();
    // A card that ends in more than a day, one that is already over and no card at all: none of
    // them leads to another event.
    for (const info of [[card(25)], [card(-1)], []]) LoginInfo.updateLoginInfoUserMoonCardDatas({ info });
    stage.clock.advance(30 * HOUR * 1000);
    expect(ended).toHaveBeenCalledOnce();
  });

  it("show a red dot while one of them has a task to do", () => {
    const task = (cur_v: number, moon_card_task_key = "moon_card_task_key_zxyk") => ({
      moon_card_task_key,
      cur_v,
      total_v: 1,
    });
    const dot = (...task_info: ReturnType<typeof task>[]) => {
      LoginInfo.updateLoginInfoUserMoonCardDatas({ info: [card(50), card(50, 2)], task_info });
      return LoginInfo.monthCardRedDot;
    };
    // A task is open while `cur_v` is below `total_v`: 0 of 1 lights the dot and 1 of 1 doesn't.
    // An open task under another key doesn't count.
    expect([dot(task(1), task(0)), dot(task(1)), dot(task(0, "other")), dot()]).toEqual([
      true,
      false,
      false,
      false,
    ]);
  });
});
