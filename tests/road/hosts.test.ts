/*
 * Plays a client on trial hosts through signing in, paying, adverts, voices, links and the
 * profile, and checks the texts on the screen, the purse and what the host was asked. startOn
 * prepares the host, the server and an account that has been used before; signIn then leads to the
 * hall, where most tests begin. What the host answers is one shared value, which says changes and
 * which holds until the next change, so it must be set before the step that asks. Time passes as
 * the tests run road.clock, and amounts are measured against the 30,000 gold and 100 diamonds of
 * the start.
 */
import { describe, expect, it, vi } from "vitest";
import { ClientRecordKey } from "#client/config/client-record";
import { HostConfig } from "#client/config/host-config";
import { UserConfig } from "#client/config/user-config";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { TextDialog } from "#client/framework/dialogs/text-dialog";
import { openHallDialog } from "#client/hall/hall-dialogs";
import { DailyDeal } from "#client/hall/packs/packs";
import { openShop } from "#client/hall/shop-door";
import { SMessageController } from "#client/messages/s-message-controller";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { LoginAPI } from "#client/online/login-api";
import { platform } from "#client/platform/platform";
import type { Answer } from "#client/platform/trial/answers";
import { HOSTS, trialHost } from "#client/platform/trial/hosts";
import { LoginInfo } from "#client/session/login-info";
import { GameSceneController } from "#client/start/game-scene-controller";
import { seatWith } from "#client/table/fixtures";
import { GameAPI } from "#client/table/game-api";
import { GameTable } from "#client/table/game-table";
import { RoundSummary } from "#client/table/results/round-summary";
import { Seats } from "#client/table/seats";
import { director, ProgressBar, sounds, TextWidget, Toggle, vec } from "#engine";
import mahjong from "#games/mahjong/server";
import paodekuai from "#games/pdk/server";
import { ChatType, NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { TEST_GAMES, TestGame, TestRoom } from "../family";
import { startClient } from "./client";
import { purse, skipSignIn, takeGift } from "./gifts";

/**
 * Used by the host and by the earlier login in startOn alike, so both lead to the same account.
 * The tests expect the name again in the profile.
 */
const player = { name: "小明", secret: "mine" };

/** The client on a host, which answers as it is told, and remembers what it has asked. */
async function startOn(name: string, { device = "android", ...options }: Options = {}) {
  let answer: Answer = "granted";
  let openMenu = () => {};
  const asked: string[] = [];
  // Each question is noted before it is answered, so asked also holds what was refused. The answer
  // is read at that moment, and says can change it between two questions.
  const ask = (question: string) => {
    asked.push(question);
    return answer;
  };
  const hasMenu = (open: () => void) => void (openMenu = open);
  const host = trialHost(name, player, ask, { device, hasMenu })!;
  // Nobody has agreed to anything yet, so nobody is logged in without a tap.
  const saved = { [ClientRecordKey.LOGIN_AGREE_USERMENT]: false };
  // The options come last and win over the values before them: a test can bring its own games or
  // database.
  const road = await startClient({ host, paymentKey: "a key", saved, ...options });
  // They have been here before.
  const code = road.server!.server.trial!.signIn(player.name, player.secret);
  // The same name and secret log in once over a guest's connection, before the client does
  // anything, so the later sign-in finds an account that exists.
  const login = { account: "", password: "", token: JSON.stringify({ code }) };
  await road.server!.guest("").ask(NetId.C2S_LOGIN, login, NetId.S2C_LOGIN);
  // Without a condition this covers each account in the database at that time. It has to follow
  // the login, as it can't change a row that isn't there yet.
  road.server!.database.run`UPDATE accounts SET novice = 0`;
  // openMenu is handed out with the value it has now, so the host must have passed its own
  // function to hasMenu before this line. The answer, however, stays changeable through says.
  return { road, host, asked, openMenu, says: (what: Answer) => void (answer = what) };
}
type Options = Parameters<typeof startClient>[0] & { device?: string };
type Road = Awaited<ReturnType<typeof startClient>>;

/** On hosts with several kinds of accounts, the player's is the one that others have, too. */
const tapSignIn = (road: Road) => road.tap(platform().accounts ? "signIn/wx" : "btnSignIn");

/**
 * Doesn't wait for the hall, because a test may want the sign-in to fail. The box is tapped only
 * when it is empty: on a second attempt it is ticked already, and another tap would take the
 * consent back.
 */
async function enter(road: Road) {
  await road.scene("Loading");
  if (!director.scene!.need("agreement/box", Toggle).isChecked) await road.tap("agreement/box");
  await tapSignIn(road);
}

/** A round to its result. */
async function playForGold(road: Road): Promise<void> {
  // Asks for a table directly instead of walking through the gold rooms. One card is enough to end
  // the round, but whether it is won stays open, so callers have to allow for both results.
  HallAPI.roomMatch(RoomMatch.QUICK, TEST_GAMES, TestGame.HIGH_CARD);
  await road.scene("HighCard");
  await road.clock.until(() => director.scene!.need("Player0/turn").active, "the turn");
  await road.tap("hand/card0");
  await road.text("继续游戏");
}

/**
 * Ends in the hall with the sign-in and the free-gold dialogs closed. A test that needs the
 * sign-in dialog calls enter instead.
 */
async function signIn(road: Road) {
  await enter(road);
  await road.scene("NewHall");
  await skipSignIn(road);
}

/**
 * Returns once the button is tapped, not when something is paid. The callers run the clock and
 * look at the purse or take the gift themselves.
 */
async function order(road: Road) {
  await road.tap("dailyDeal");
  await road.tap("dailyDeal/content/buy");
}

// Both tests run once for each entry of HOSTS, so they may rely only on what all these hosts have
// in common.
describe.each(HOSTS)("on %s", (name) => {
  it("players sign in with the host's account, and have the same one again", async () => {
    const { road, says } = await startOn(name);
    // The box is still empty here, so the tap must bring the request to agree and no login.
    await tapSignIn(road);
    await road.text("请同意用户协议和隐私协议");
    says("refused");
    await enter(road);
    await road.text("账号信息为空,请重新登录");
    says("granted");
    // The box has stayed ticked since the refused attempt, which is why enter looks before it
    // taps.
    await signIn(road);
    const { uid } = LoginInfo.userData!;
    expect(LoginInfo.userData).toMatchObject({ name: "小明", gold: 30_000 });
    // A lost connection is made again with what the server has given the device.
    road.stopServer();
    road.restartServer();
    await road.clock.run(10_000);
    await GameSceneController.toLaunchScreen();
    await enter(road);
    await road.scene("NewHall");
    // The uid was noted before the connection broke and before the way back to the launch screen.
    // The same one afterwards means that no second account was made.
    expect(LoginInfo.userData!.uid).toBe(uid);
  });

  it("what is paid comes once, and what is refused costs nothing", async () => {
    const { road, says } = await startOn(name);
    await signIn(road);
    says("refused");
    await order(road);
    // Twenty seconds leave time for a late delivery, so an unchanged purse means that the refused
    // order brings nothing.
    await road.clock.run(20_000);
    expect(purse()).toEqual([30_000, 100]);
    says("twice");
    // Some stores say nothing of a refusal: then the pack could be paid, and is put away.
    if (!DialogHelper.find(DailyDeal)) await road.tap("dailyDeal");
    await road.tap("dailyDeal/content/buy");
    await takeGift(road);
    await road.clock.run(20_000);
    // One pack is 50,000 gold and 20 diamonds: 30,000 becomes 80,000 and 100 becomes 120. The
    // twenty seconds before give a second delivery the chance to show, and it must not come.
    expect(purse()).toEqual([80_000, 120]);
  });
});

/** When the server dies, and what else goes wrong. */
it.each([
  ["the store tells it late", 0, "late", false],
  ["the server dies before it has written the order", 20, "once", false],
  ["the server dies while the store takes the money", 60, "late", false],
  ["the server dies when the money is taken", 200, "once", false],
  ["the player leaves meanwhile", 60, "late", true],
] as const)("nothing that was paid is lost or comes twice when %s", async (_, ms, mood, leaves) => {
  // Made beforehand and handed to the client's server, so the test can read the payments itself
  // after the server was stopped and started again.
  const { database } = (await import("#server/testing/server")).startServer();
  const { road } = await startOn("mini-game", { database });
  await signIn(road);
  // Set after signing in, so that the sign-in runs as usual and only the order meets this mood.
  road.server!.server.trial!.mood = mood;
  await order(road);
  // The number is how long after the order the server stops. With 60 the order is 60 milliseconds
  // old then; with 0 the server isn't stopped at all.
  await road.clock.run(ms);
  if (ms) {
    road.stopServer();
    road.restartServer();
  }
  if (leaves) await GameSceneController.toHall();
  await road.clock.run(60_000);
  const paid = database.all`SELECT number FROM payments`.length;
  // When the server dies, it is open whether the payment was written. Both outcomes are allowed,
  // but the purse must agree with the table: a written payment means one pack, none means an
  // unchanged purse.
  expect(purse()).toEqual(paid ? [80_000, 120] : [30_000, 100]);
  // Only without a stop is it certain that the payment goes through, so only then is exactly one
  // row required.
  if (ms) return;
  expect(paid).toBe(1);
});

describe("adverts in a mini-game", () => {
  it("bring gold, a few times a day and only to who sees them to the end", async () => {
    const { road, says } = await startOn("mini-game");
    await signIn(road);
    await road.tap("freeGold");
    const watch = () => road.tap("freeGold/content/gifts/ad_give/go");
    // The refused advert is not counted anywhere, but the first sum below shows that it brought
    // nothing: it expects 32,000 and no more.
    says("refused");
    await watch();
    await road.clock.run(1000);
    says("twice");
    for (let times = 1; times <= 4; times++) {
      await watch();
      await takeGift(road);
      // Each advert adds 2000 although the host answers "twice": 32,000 after the first and 38,000
      // after the fourth.
      expect(purse()).toEqual([30_000 + 2000 * times, 100]);
      if (times !== 3) continue;
      // The host forgets to tell the end of one.
      says("never");
      await watch();
      // After this long wait another advert can be watched. The one without an end brings nothing,
      // as the fourth turn expects 38,000 and not 40,000.
      await road.clock.run(301_000);
      says("granted");
    }
    await road.text("已完成");
  });

  it("double the sign-in", async () => {
    const { road } = await startOn("mini-game");
    // signIn would close the very dialog that is needed here, so the test goes only as far as the
    // hall.
    await enter(road);
    await road.scene("NewHall");
    await road.text("看广告可获得2倍奖励");
    await road.tap("Sign/content/view");
    await road.text("2000金币");
    await road.tap("Sign/content/view");
    await road.tap("Sign/content/sign");
    await takeGift(road);
    // The gain is 4000, twice the 2000 that the dialog shows after the first tap on the view
    // button.
    expect(purse()).toEqual([34_000, 100]);
  });

  it("double the relief, or not", async () => {
    const { road } = await startOn("mini-game");
    // Changed before the player signs in, so that the client gets the low sum with the login. The
    // relief of 6000 then makes 6100.
    road.server!.database.run`UPDATE accounts SET gold = 100`;
    await signIn(road);
    await road.text("金币 x6000");
    await road.tap("ReliefFund/content/get");
    await takeGift(road);
    expect(purse()).toEqual([6100, 100]);
  });

  it.each([
    ["mini-game", "for an advert"],
    ["ios", "for nothing where there are none"],
  ])("give back what a game has cost, or bring the gain once more: in %s %s", async (name) => {
    const { road, asked } = await startOn(name);
    await signIn(road);
    await playForGold(road);
    await road.clock.run(1000);
    const before = purse()[0]!;
    // The round can end either way, and each way has its own offer. A loss is given back, so the
    // purse returns to 30,000. A gain comes once more: with 31,000 after the round, 2 * 31,000 -
    // 30,000 makes 32,000.
    const lost = before < 30_000;
    await road.text(lost ? "本局免输" : "金币翻倍");
    await road.tap("offer");
    await road.tap("TextDialog/content/ly/left");
    await takeGift(road);
    expect(purse()[0]).toBe(lost ? 30_000 : 2 * before - 30_000);
    expect(road.inspector.texts).not.toContain(lost ? "本局免输" : "金币翻倍");
    // Sent past the button, which is gone by now: the server itself must know that this round's
    // reward was taken.
    LoginAPI.addGoldRequest("coin", "ad_give_back_gold");
    await road.text("本局的奖励已经领取过了");
    expect(asked.some((question) => question.includes("广告"))).toBe(name === "mini-game");
  });

  it("are offered for a game no more once one has been seen, though the connection was lost meanwhile", async () => {
    const { road, says } = await startOn("mini-game");
    await signIn(road);
    await playForGold(road);
    await road.clock.run(1000);
    says("late");
    await road.tap("offer");
    await road.tap("TextDialog/content/ly/left");
    await road.clock.run(1000);
    // The connection breaks while the advert is still running. Two seconds later the offer still
    // stands, and it goes only when the gift has come.
    SMessageController.getInstance().socket!.close();
    await road.clock.run(2000);
    expect(road.inspector.texts.join()).toMatch(/本局免输|金币翻倍/);
    await takeGift(road);
    expect(road.inspector.texts.join()).not.toMatch(/本局免输|金币翻倍/);
  });

  it.each(["mini-game", "ios"])(
    "are offered for a game as long as they count, in time: in %s",
    async (name) => {
      const { road, says } = await startOn(name);
      await signIn(road);
      // Looks for either text, since the round may have been won or lost.
      const isOffered = () => /本局免输|金币翻倍/.test(road.inspector.texts.join());
      await playForGold(road);
      await road.clock.until(isOffered);
      // The offer is nearly two minutes old when it is taken up. What counts is when the advert
      // was begun, as the gift still comes though the advert ends later.
      await road.clock.run(110_000);
      // The advert takes a minute.
      says("late");
      await road.tap("offer");
      await road.tap("TextDialog/content/ly/left");
      await road.clock.run(30_000);
      await takeGift(road);
      expect(isOffered()).toBe(false);

      await road.tap("btncontinue");
      // The old result has to be gone before the next turn is awaited, so that the card is played
      // in the new round.
      await road.clock.until(() => !DialogHelper.find(RoundSummary));
      await road.clock.until(() => director.scene!.need("Player0/turn").active, "the turn");
      await road.tap("hand/card0");
      await road.clock.until(isOffered);
      await road.clock.run(110_000);
      await road.tap("offer");
      // 110 and 15 seconds make 125 since the offer appeared. It was still good after 110 and is
      // gone now, but the dialog opened in between remains, and its button must get a refusal.
      await road.clock.run(15_000);
      expect(isOffered()).toBe(false);
      await road.tap("TextDialog/content/ly/left");
      await road.text("本局的奖励已经不能领取了");
    },
  );
});

describe("voices", () => {
  // The place is worked out anew at each call from where the button is. A positive height lies
  // above it, which is how a finger slides away upwards.
  const finger = (road: Road, height = 0) => {
    const { x, y } = road.inspector.find("right/chat/Voice").worldBox.center;
    return vec(x, y + height);
  };
  // Seats the player at a table that bob has opened. Bob is a guest on the server without a
  // screen, so what reaches the others can be read from the messages he has heard.
  async function sitDown() {
    const { road, says } = await startOn("mini-game");
    await signIn(road);
    const [bob] = (await road.server!.players("bob")) as [Guest];
    LoginAPI.joinRoom(await road.server!.openRoom([bob]));
    await road.scene("HighCard");
    await road.clock.run(1000);
    /** Holds the button for so long, and lifts the finger so far above it. */
    const speak = async (ms: number, height = 0) => {
      // The same number, 9, goes through start, move and end, so the three count as one finger.
      // The second at the end leaves time for the voice to be sent.
      road.touches.start(9, finger(road));
      await road.clock.run(ms);
      road.touches.move(9, finger(road, height));
      road.touches.end(9, finger(road, height));
      await road.clock.run(1000);
    };
    // Filters bob's messages afresh at each call, so the count grows as voices arrive.
    const heard = () =>
      bob.heard.filter(({ netId }) => netId === NetId.S2C_ROOM_CHAT).map(({ data }) => data!);
    return { road, says, bob, speak, heard };
  }

  it("reach the others when the button was held, and not when the finger has left it upwards", async () => {
    const { road, bob, speak, heard } = await sitDown();
    // The first press asks for the microphone.
    await speak(1000);
    await speak(100);
    await speak(3000, 60);
    // None of the three arrives: the first press went to the question about the microphone, the
    // second was too short, and the third ended 60 above the button.
    expect(heard()).toEqual([]);
    road.touches.start(9, finger(road));
    // On a busy machine the microphone takes its time.
    await road.text("松开发送，上滑取消");
    await road.clock.run(2200);
    // The clock over the button counts whole seconds: after 2.2 seconds it reads 0:02.
    expect(road.inspector.texts).toContain("0:02");
    road.touches.end(9, finger(road));
    await road.clock.run(500);
    expect(heard()).toMatchObject([{ msg_type: ChatType.Voice }]);
    expect(director.scene!.need("Player0/voice").active).toBe(true);
    // The voice is little more than two seconds long, so after five the mark at the seat must have
    // gone out by itself.
    await road.clock.run(5000);
    expect(director.scene!.need("Player0/voice").active).toBe(false);

    // What isn't bob's own, and what isn't here, is not passed on.
    const [{ msg_value }] = heard() as [{ msg_value: string }];
    for (const value of [msg_value, "https://elsewhere.example/1.mp3"])
      bob.say(NetId.C2S_ROOM_CHAT, { msg_type: ChatType.Voice, msg_value: value });
    await road.clock.run(1000);
    expect(heard()).toHaveLength(1);
  });

  it("are recorded for a minute at most, and end with the game's being away", async () => {
    const { road, speak, heard } = await sitDown();
    await speak(10);
    // The first short press is spent on the microphone's permission. A press of 90 seconds, longer
    // than a recording may last, still gives one message and not two.
    await speak(90_000);
    expect(heard()).toHaveLength(1);
    road.touches.start(9, finger(road));
    await road.clock.run(1000);
    director.inBackground = true;
    await road.clock.run(1000);
    director.inBackground = false;
    road.touches.end(9, finger(road));
    await road.clock.run(1000);
    // The recording was broken off when the game went into the background. Lifting the finger
    // after the return must not send what was recorded, so the count stays at one.
    expect(heard()).toHaveLength(1);
  });

  it("take a player who is logged in, and a sound", async () => {
    const { road } = await sitDown();
    const send = async (fields: Record<string, string>, content = "ID3 a voice") => {
      const body = new FormData();
      for (const [name, value] of Object.entries(fields)) body.append(name, value);
      // The declared type is the same for each upload. The server therefore has to look at the
      // content itself to refuse "<html>".
      body.append("file", new Blob([content], { type: "audio/mpeg" }));
      return (await fetch("/verify/up.php", { method: "POST", body })).status;
    };
    const own = { uid: String(LoginInfo.userData!.uid), token: LoginInfo.voiceToken };
    expect(await send(own)).toBe(200);
    expect(await send({ ...own, token: "" })).toBe(403);
    // The token belongs to one player: with the next uid it is worth nothing, though it is valid
    // for its owner.
    expect(await send({ ...own, uid: String(LoginInfo.userData!.uid + 1) })).toBe(403);
    expect(await send(own, "<html>")).toBe(403);
    await road.clock.run(100);
  });
});

describe("links in a mini-game", () => {
  it("bring gold from each group that they are followed in", async () => {
    const { road, host } = await startOn("mini-game");
    await signIn(road);
    await road.tap("freeGold");
    await road.tap("freeGold/content/gifts/group/go");
    await road.text("当前剩余3次");
    await road.tap("ShareQun/content/btnShare");
    await takeGift(road);
    // One group brings 8000. The sum is checked again at the end, when neither the forged ticket
    // nor the old link may have added to it.
    expect(purse()).toEqual([38_000, 100]);
    const forged = JSON.stringify({ encryptedData: "group7 forged", iv: "" });
    HallAPI.enterShareTicket(LoginInfo.userData!.uid, forged, 0);
    await road.text("链接已失效");
    // One of yesterday is no reason to tell a group again.
    const query = `uid=${LoginInfo.userData!.uid}&type=0&time=${road.clock.now() - 86_400_000}`;
    await host.share({ des: "来玩", to: "group", query });
    await road.text("链接已失效!");
    expect(purse()).toEqual([38_000, 100]);
  });

  it("to a table go on telling how many are there", async () => {
    const { road, host } = await startOn("mini-game");
    await signIn(road);
    const [bob] = (await road.server!.players("bob")) as [Guest];
    const room = await road.server!.openRoom([bob], { count_limit: 4 });
    LoginAPI.joinRoom(room);
    await road.scene("HighCard");
    const share = vi.spyOn(host, "share");
    await road.tap("OperationBtnManager0/invite");
    await road.clock.run(1000);
    // Only the first argument of the first call is compared, and only in these fields. The four
    // seats come from the count_limit with which bob's room was opened.
    expect(share.mock.calls[0]![0]).toMatchObject({
      query: `roomid=${room}`,
      room: { activity: `room ${room}`, seats: 4 },
      img: "photo",
    });
  });

  it("lead players who come back by them into a room", async () => {
    const { road, host } = await startOn("mini-game");
    await signIn(road);
    const [bob] = (await road.server!.players("bob")) as [Guest];
    const room = await road.server!.openRoom([bob]);
    // The link is shared by the test itself, without a button. The room's number travels in the
    // query, and following the link must end at the table.
    await host.share({ des: "来玩", query: `roomid=${room}` });
    await road.scene("HighCard");
  });

  it("and the desktop bring something once", async () => {
    const { road } = await startOn("mini-game");
    await signIn(road);
    // The last two calls are alike. All three together add 2000 gold, so the repetition brings
    // nothing of its own.
    for (const scene of [1089, 1023, 1023]) HallAPI.getTypeReward(scene);
    await takeGift(road);
    await road.clock.run(1000);
    expect(purse()).toEqual([32_000, 100]);
  });
});

it.each([
  ["mini-game", "点击顶部的搜索栏输入"],
  ["ios", "点击顶部的搜索栏输入"],
  ["android-oppo", null],
])("players who look for the game in %s read %s", async (name, line) => {
  const { road } = await startOn(name);
  await signIn(road);
  // A line of null means that the host has no such guide: its entry must be hidden, and the test
  // ends there.
  expect(director.scene!.find("middle/gifts/SearchGameGuide")!.active).toBe(!!line);
  if (!line) return;
  await road.tap("SearchGameGuide");
  await road.text(line);
  expect(road.inspector.texts).not.toContain("复制");
});

it("a store that takes no mahjong has one more way to Paodekuai in its place", async () => {
  // The server offers mahjong as well, so its absence from the posters comes from the host and not
  // from a missing game.
  const { road } = await startOn("android-xiaomi", { games: [paodekuai, mahjong] });
  await signIn(road);
  // Names only the active posters, in their order: a hidden one gives an empty list, which flatMap
  // drops.
  const posters = () =>
    director
      .scene!.need("middle/center/posters")
      .children.flatMap(({ active, name }) => (active ? name : []));
  expect(posters()).toEqual(["扑克合集", "跑得快", "more"]);
  await road.tap("more");
  await road.text("字 牌");
  expect(road.inspector.texts).not.toContain("麻 将");
});

it("the way out of a table stands beside the host's own menu", async () => {
  const { road, host } = await startOn("mini-game");
  await signIn(road);
  const [bob] = (await road.server!.players("bob")) as [Guest];
  LoginAPI.joinRoom(await road.server!.openRoom([bob]));
  await road.scene("HighCard");
  for (const screen of [
    { width: 844, height: 390 },
    { width: 1024, height: 768 },
  ]) {
    director.screen = screen;
    await road.clock.run(100);
    const { right, top } = director.scene!.need("right/btn_more").worldBox;
    // The host measures its menu in units of the screen, so the corner is converted from the
    // scene's before they are compared. The button's right edge must end left of the menu,
    // whatever the shape of the screen.
    expect(director.toScreen(vec(right, top)).x).toBeLessThan(screen.width - host.menuSize!().width);
  }
});

it("the way out of each dialog stands beside the host's own menu, too", async () => {
  const { road, host } = await startOn("mini-game");
  await signIn(road);
  const menu = host.menuSize!();
  for (const screen of [
    { width: 667, height: 375 },
    { width: 844, height: 390 },
    { width: 1024, height: 768 },
  ]) {
    // The size is set before the dialogs are opened, so each of them is laid out for this screen.
    director.screen = screen;
    await openShop();
    for (const name of WIDE_DIALOGS) {
      const { node } = (await openHallDialog(name))!;
      await road.clock.until(() => node.find("content/close"), `the cross of ${name}`);
      await road.clock.run(500);
      const { right, top } = node.need("content/close").worldBox;
      const corner = director.toScreen(vec(right, top));
      // A cross is out of the way if it lies left of the menu or below it; one of the two is
      // enough. Screen heights count from the top here. The dialog's name is passed along to tell
      // which one failed.
      expect(corner.x <= screen.width - menu.width || corner.y >= menu.height, name).toBe(true);
      // The path uses the name of the dialog's node, which may differ from the one it was opened
      // by. Each dialog is closed before the next, so they don't pile up.
      await road.tap(`${node.name}/content/close`);
      await road.clock.run(100);
    }
  }
});
/**
 * Declared below its test, which is fine because the test's body runs only after the whole module
 * has loaded. As a constant list it keeps the exact names that openHallDialog accepts.
 */
const WIDE_DIALOGS = [
  "Shop",
  "CreateRoom",
  "GameRecord",
  "DetailInfo",
  "MailMain",
  "ActivityMain",
  "Sign",
  "monthCard",
  "TuiJianGuan",
  "HallSetting",
] as const;

it("a table shows how much is left in the battery, as long as the host tells it", async () => {
  const { road, host } = await startOn("mini-game");
  await signIn(road);
  const [bob] = (await road.server!.players("bob")) as [Guest];
  LoginAPI.joinRoom(await road.server!.openRoom([bob]));
  await road.scene("HighCard");
  const cell = () => director.scene!.need("lefttop/ly/SystemTime/battery", ProgressBar);
  await road.clock.until(() => cell().node.active, "the battery is shown");
  expect(cell().progress).toBe(0.64);
  // Each pair is what the host tells and what the table then shows. When the host knows nothing,
  // null, the last value stays: 0.2 remains until 0.1 is told.
  for (const [left, shown] of [
    [0.2, 0.2],
    [null, 0.2],
    [0.1, 0.1],
  ] as const) {
    host.battery = async () => left;
    // A little more than a minute, so that the table has asked the host again before the bar is
    // read.
    await road.clock.run(61_000);
    expect(cell().progress).toBe(shown);
  }
});

/** No game's own table knows the option: the dialog adds it where the host can do it. */
const WITH_VOICES = {
  room_id: 0,
  sub_type: TestGame.HIGH_CARD,
  qunzhu: 0,
  params: '{"voip_chat":1,"close_mic":1}',
};

it("where a room's voices are carried all the time, everybody sees who can be heard and who hears", async () => {
  const { road, says } = await startOn("mini-game");
  await signIn(road);
  const [cat] = (await road.server!.players("cat")) as [Guest];
  const { room_id } = (await cat.ask(TestRoom.CREATE, WITH_VOICES, TestRoom.CREATED)).roomInfo;
  const askForKeys = vi.spyOn(GameAPI, "flushWXSessionKey");
  // Refused before joining, since the client asks for the microphone on entering the room.
  says("refused");
  LoginAPI.joinRoom(room_id);
  await road.scene("HighCard");
  await road.text("未获得麦克风权限");
  // It's among the rules of the room, for who reads them.
  await road.tap("right/btn_wanfa");
  await road.text("实时语音");
  await road.tap("GameParams/content/close");
  // Without it nothing can be switched on: a press asks for it again.
  await road.tap("right/chat/VoipChat");
  await road.clock.run(5000);
  await road.tap("VoIPChat/content/microphone/switch");
  await road.clock.run(500);
  await road.text("未获得麦克风权限");
  // A refusal leaves the switch off, and cat must not hear of a change that never took place.
  expect(road.inspector.find("VoIPChat/content/microphone/switch").need("", Toggle).isChecked).toBe(false);
  expect(cat.last(NetId.S2C_UPDATE_VOIP_CONFIG)).toBeUndefined();
  says("granted");
  await road.tap("VoIPChat/content/microphone/switch");
  await road.text("麦克风已开启");
  // The pattern matches any text with at least one character: the call must carry something,
  // whatever it is.
  expect(askForKeys).toHaveBeenLastCalledWith(expect.stringMatching(/./));
  askForKeys.mockRestore();
  // The music stays low when the player has looked at something else meanwhile.
  const { musicVolume } = sounds;
  // Away and back without any time between. The volume must stay where the open microphone has put
  // it, below the player's own setting.
  director.inBackground = true;
  director.inBackground = false;
  await road.clock.run(100);
  expect(sounds.musicVolume).toBe(musicVolume);
  expect(musicVolume).toBeLessThan(UserConfig.getConfig().musicVoice);
  await road.tap("VoIPChat/content/earphone/switch");
  await road.text("听筒已关闭");
  // The others are not told at once: the new state is looked for only after 400 milliseconds.
  await road.clock.run(400);
  expect(cat.last(NetId.S2C_UPDATE_VOIP_CONFIG)).toMatchObject({ onMicrophone: true, onEarphone: false });
  expect(director.scene!.need("Player0/deaf").active).toBe(true);
  // Both are switched back, the dialog is closed and opened again, and the microphone goes on a
  // second time: the state must survive the closing.
  await road.tap("VoIPChat/content/earphone/switch");
  await road.tap("VoIPChat/content/microphone/switch");
  await road.tap("VoIPChat/mask");
  await road.tap("right/chat/VoipChat");
  await road.tap("VoIPChat/content/microphone/switch");
  await road.text("麦克风已开启");
  const heard = () => cat.last(NetId.S2C_UPDATE_VOIP_CONFIG);
  await road.clock.run(400);
  expect(heard()).toMatchObject({ onMicrophone: true, onEarphone: true });
  // On this second switching on, the message carries the two states but no voip_info.
  expect(heard()).not.toHaveProperty("voip_info");
  const mark = () => director.scene!.need("Player0/voice").active;
  expect(mark()).toBe(true);
  await road.tap("VoIPChat/content/microphone/switch");
  await road.clock.run(400);
  expect(mark()).toBe(false);
});

it("where a room's voices are carried, the mark at a seat follows who speaks", async () => {
  const { road, host } = await startOn("mini-game");
  let speak = (_: readonly string[]) => {};
  // Catches the function by which the client wants to hear of speakers, so that the test can name
  // them itself. It must be in place before the client enters a room.
  host.voiceRoom!.onSpeakers = (heard) => void (speak = heard);
  await signIn(road);
  // Cat signs in as a second player of the same host. Speakers are named by openid, and hers is
  // taken from the answer to the room's creation.
  const code = road.server!.server.trial!.signIn("小红", "hers");
  const cat = road.server!.guest("");
  await cat.ask(
    NetId.C2S_LOGIN,
    { account: "", password: "", token: JSON.stringify({ code }) },
    NetId.S2C_LOGIN,
  );
  const { roomInfo, selfInfo } = await cat.ask(TestRoom.CREATE, WITH_VOICES, TestRoom.CREATED);
  LoginAPI.joinRoom(roomInfo.room_id);
  await road.scene("HighCard");
  await road.text("点击开启麦克风，即可语音聊天");
  // Counts the visible marks over the four possible seats; a seat without such a node counts as
  // none.
  const marks = () =>
    [0, 1, 2, 3].filter((seat) => director.scene!.find(`Player${seat}/voice`)?.activeInHierarchy).length;
  speak([selfInfo.openid]);
  expect(marks()).toBe(1);
  // The list names everybody who speaks at the moment, so an empty one puts the mark out.
  speak([]);
  expect(marks()).toBe(0);
  // Whoever sits down on the chair of somebody who spoke has said nothing yet.
  speak([selfInfo.openid]);
  const seats = GameTable.instance!.part(Seats);
  // Leaving and entering are told to the client's seats directly, without the server. The new
  // player takes the same index, and the mark must not pass over to them.
  seats.userLeave(selfInfo.index);
  seats.userEnter({ ...seatWith(selfInfo.index), uid: 7 });
  expect(marks()).toBe(0);
});

describe("a mini-game's player", () => {
  it("gets relief twice over for telling a group, and some more for others when there is none left", async () => {
    const { road } = await startOn("mini-game");
    await signIn(road);
    // Takes the gold away in the database and then sends a request, after which the client learns
    // of the new sum. The dialog isn't awaited, because the caller waits for its text instead.
    const poor = async () => {
      road.server!.database.run`UPDATE accounts SET gold = 0`;
      HallAPI.setUserSkin([]);
      await road.clock.until(() => purse()[0] === 0, "the gold is gone");
      void openHallDialog("ReliefFund");
    };
    // The order of the rows is the order of one day: an advert first, then two shares, then two
    // further groups, whose count falls from 2 to 1. After these five nothing is left.
    for (const [text, button, gold] of [
      ["看广告可获得2倍救济", "get", 6000],
      ["分享好友可获得2倍救济", "get", 6000],
      ["分享好友可获得2倍救济", "get", 6000],
      ["分享不同群可额外领取 2 次", "more/share", 3000],
      ["分享不同群可额外领取 1 次", "more/share", 3000],
    ] as const) {
      await poor();
      await road.text(text);
      await road.tap(`ReliefFund/content/${button}`);
      await takeGift(road);
      // The purse was empty before, so it now holds exactly the gift.
      expect(purse()[0]).toBe(gold);
    }
    await poor();
    await road.text("今天的已领完，明天再来");
  });

  it("takes over the name and the picture that they have there, if they want to", async () => {
    const { road, says, asked } = await startOn("mini-game");
    await signIn(road);
    await road.tap("userinfo");
    await road.tap("DetailInfo/content/tabs/头像");
    await road.tap("DetailInfo/content/heads/head7");
    const head = () => LoginInfo.userData!.head!;
    // The head is changed to one of the game's own first, so that the host's picture can be
    // recognised as new later.
    await road.clock.until(() => head() === "/heads/7.svg", "the head has changed");
    says("refused");
    await road.tap("DetailInfo/content/identity/host/refresh");
    await road.text("未获得授权");
    // How the game treats what it knows of players comes before everything else, and is asked once.
    const privacy = "同意游戏的隐私保护指引？";
    expect(asked.at(-1)).toBe(privacy);
    says("granted");
    for (let i = 0; i < 2; i++) await road.tap("DetailInfo/content/identity/host/refresh");
    await road.clock.until(() => head().startsWith("/trial/heads/"), "the picture has come");
    // Looks only at what came after the question about privacy. Two refreshes bring two logins,
    // but the name and picture are asked for once, and privacy not again.
    expect(asked.slice(asked.lastIndexOf(privacy) + 1)).toEqual([
      "允许使用您的昵称和头像？",
      "微信登录",
      "微信登录",
    ]);
    expect(LoginInfo.userData!.name).toBe("小明");
  });

  it("is asked for them as a guest, and sees the own profile all the same", async () => {
    const { road } = await startOn("mini-game");
    await signIn(road);
    const dot = () => director.scene!.need("top/userinfo/head/dot").active;
    expect(dot()).toBe(false);
    // The name is changed only in the client's memory. The dot must follow it straight away,
    // without running the clock.
    LoginInfo.userData!.name = "游客7";
    expect(dot()).toBe(true);
    const answer = async (button: string) => {
      await road.tap("userinfo");
      await road.text("您现在是游客身份");
      await road.clock.run(500);
      await road.tap(button);
    };
    // Closing the question is no obstacle: the profile stands open behind it and can be closed in
    // turn.
    await answer("TextDialog/content/close");
    await road.tap("DetailInfo/content/close");
    // Who has a name by then need not answer any more.
    await road.tap("userinfo");
    await road.text("您现在是游客身份");
    LoginInfo.userData!.name = "小红";
    await road.clock.run(500);
    // The question was open when the name changed, and it must have gone by itself within half a
    // second.
    expect(DialogHelper.find(TextDialog)).toBeNull();
    LoginInfo.userData!.name = "游客7";
    await road.clock.run(500);
    await answer("TextDialog/content/ly/left");
    await road.clock.until(() => LoginInfo.userData!.name === "小明", "the host's name");
    expect(dot()).toBe(false);
  });

  it("hears of what is new by the host's messages, if they want to", async () => {
    const { road, says } = await startOn("mini-game");
    await signIn(road);
    await road.tap("HallSetting");
    // The refusal comes first, so the second round also shows that a player who said no can still
    // change their mind.
    for (const [answer, text] of [
      ["refused", "没有订阅新功能通知"],
      ["granted", "已订阅新功能通知"],
    ] as const) {
      says(answer);
      await road.tap("HallSetting/content/news");
      await road.text(text);
    }
  });

  it("reads what each way to free gold brings, also where it is something else", async () => {
    const { road } = await startOn("mini-game");
    await signIn(road);
    const { uid } = LoginInfo.userData!;
    // Three days of signing in are written straight into the ledger, with no gold or diamonds, so
    // the purse stays as it was. They must be there before the dialog is opened, which then speaks
    // of 10 diamonds.
    for (const day of [1, 2, 3])
      road.server!.database.run`
        INSERT INTO ledger (uid, time, gold, card, reason, once) VALUES (${uid}, 0, 0, 0, 'sign-in', ${`sign-in ${day}`})`;
    await road.tap("freeGold");
    await road.text("可领10钻石");
    const told = (way: string) =>
      road.inspector
        .find(`freeGold/content/gifts/${way}`)
        .componentsBelow(TextWidget)
        .map(({ string }) => string);
    expect(told("invite")).toContain("可领30钻石");
    expect(told("desktop")).toContain("可领2000金币");
  });

  it("is compared with friends by the gold they have now", async () => {
    const { road, asked } = await startOn("mini-game");
    await signIn(road);
    const { uid } = LoginInfo.userData!;
    // Takes the latest of these messages, since one is sent whenever the gold has changed: 30,000
    // after signing in, and 50,000 once the mail's 20,000 have been taken.
    const told = () => asked.findLast((line) => line.startsWith("好友排行"));
    expect(told()).toBe(`好友排行 {"type":"update","gold":30000,"upUid":${uid}}`);
    await road.tap("mail");
    await road.tap("MailMain/content/list/mails/mail1");
    await road.tap("MailDetail/content/get");
    await takeGift(road);
    expect(told()).toContain('"gold":50000');
  });

  it("tells friends of the game by the host's own menu, one of them or all", async () => {
    const { road, openMenu, asked, says } = await startOn("mini-game");
    await signIn(road);
    openMenu();
    await road.clock.run(100);
    expect(asked.at(-1)).toContain(`输入我的邀请码${LoginInfo.userData!.uid}`);
    says("refused");
    openMenu();
    await road.clock.run(100);
    // With a refusal the last question is another one than before: it is about telling all
    // friends, not a single one.
    expect(asked.at(-1)).toContain("分享到朋友圈");
  });

  it("sends friends a picture of a result", async () => {
    const { road, asked } = await startOn("mini-game");
    await signIn(road);
    await playForGold(road);
    await road.tap("btnshare");
    await road.clock.run(1000);
    expect(asked.at(-1)).toContain("转发图片和");
  });

  it("is shown how to pay by message, and gets what was paid so", async () => {
    const { road } = await startOn("mini-game", { device: "ios" });
    await signIn(road);
    // There is no shop before the first game.
    expect(director.scene!.find("bottom/row/doors/Shop")!.active).toBe(false);
    // One finished round is what opens the shop; whether it was won doesn't matter.
    await playForGold(road);
    await road.tap("btnquit");
    await road.scene("NewHall");
    await road.tap("Shop");
    await road.text("点击支付按钮进行充值");
    await road.tap("IosRechargeGuide/content/close");
    await road.tap("Shop/content/tabs/5");
    // The card on the shelf is named by the product's id, so that is looked up in the list the
    // server has sent. The product adds 60 diamonds: 100 becomes 160.
    const { id } = LoginInfo.products!.find(({ mtype }) => mtype === 5)!;
    await road.tap(`Shop/content/shelf5/cards/${id}`);
    await takeGift(road);
    expect(purse()[1]).toBe(160);
  });

  it("who can't buy anything yet sees no month cards, but still gets the gift of one that they have", async () => {
    const { road } = await startOn("mini-game", { device: "ios" });
    await signIn(road);
    const door = () => director.scene!.find("middle/gifts/monthCard")!.active;
    expect(door()).toBe(false);
    // The door to the month cards appears only after a first round, as the shop's does.
    await playForGold(road);
    await road.tap("btnquit");
    await road.scene("NewHall");
    expect(door()).toBe(true);
    await road.tap("monthCard");
    await road.tap("card1/buy");
    await takeGift(road);
    await road.text("到期");
    // A store reviews the game: nothing is sold meanwhile.
    HostConfig.config.review_version_game = HostConfig.s_review_version_game;
    await road.tap("monthCard/content/close");
    // The hall is entered anew, so that its doors are set up under the changed setting.
    await GameSceneController.toHall();
    await road.clock.run(100);
    expect(door()).toBe(true);
    await road.tap("monthCard");
    await road.tap("card1/claim");
    await takeGift(road);
    await road.text("今日已领");
    const cards = road.inspector.find("monthCard/content/cards").children;
    // Neither of the two cards may offer to sell anything now, although the gift of the first
    // could still be claimed.
    expect(cards.map((card) => !!card.find("buy"))).toEqual([false, false]);
  });

  it("looks for what was paid and hasn't come, a few times", async () => {
    const { road } = await startOn("mini-game");
    await signIn(road);
    await road.tap("Shop");
    await road.tap("Shop/content/tabs/5");
    // It was paid on another device.
    const { id } = LoginInfo.products!.find(({ mtype }) => mtype === 5)!;
    const orders: string[] = [];
    const heard = SMessageControllerDelegate.getInstance();
    heard.on(orders, NetId.S2C_SHOP_ORDER, ({ order }) => void orders.push(order!));
    // Writes an order without opening the host's payment. Its number is caught from the server's
    // answer, because it is needed to pay it from outside.
    HallAPI.shopOrder(id, 0);
    await road.clock.until(() => orders.length, "the order is written");
    road.server!.pay(orders[0]!);
    await road.tap("Shop/content/help/orders");
    await takeGift(road);
    // Only the diamonds grow, by 60: the missing order was found by the tap on the help button.
    expect(purse()).toEqual([30_000, 160]);
    // With the tap that found the order these make four. Two more searches are allowed and find
    // nothing, and the next is refused.
    for (const text of ["没有找到未到账的订单", "没有找到未到账的订单", "点击次数已达上限"]) {
      await road.tap("Shop/content/help/orders");
      await road.text(text);
      await road.clock.run(3000);
    }
  });
});
