/*
 * Leads new players through the welcome, their gifts and the first prize, and then tries the
 * notice board, the shop and the invitations. `road` is shared by the whole module and replaced
 * before use, by a `beforeEach` or by the test itself. Where a player's history matters, it is
 * written straight into the server's database, mostly followed by a restart of the server, so that
 * the client connects again and learns of it. Rewards are checked by the purse, whose first number
 * is the gold. Dialogs lie on top of each other, so each gift has to be taken before the next tap.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI } from "#client/online/hall-api";
import { LoginInfo } from "#client/session/login-info";
import { PropInfo } from "#client/session/prop-info";
import { Label } from "#engine";
import sandaha from "#games/sandaha/server";
import { GameState, GameSwitchID, NetId, PropNo } from "#protocol/const";
import { startClient } from "./client";
import { isThere } from "./company";
import { purse, skipSignIn, takeGift } from "./gifts";

let road: Awaited<ReturnType<typeof startClient>>;
/**
 * For tests that begin in the lobby: the daily sign-in would otherwise lie over the buttons they
 * tap.
 */
const arrive = async (name: string) => {
  await road.logIn(name);
  await skipSignIn(road);
};

describe("a new player", () => {
  beforeEach(async () => {
    road = await startClient({ novices: true });
    await road.server!.players("ann");
  });

  it("is shown around, gets a pack once, and a prize for the first gold that is won", async () => {
    await road.logIn("ann");
    await road.tap("NoviceGuide/content/pack/award");
    await takeGift(road);
    // What the pack leaves in the purse. Other tests compare with the same two numbers to show
    // that it came exactly once.
    expect(purse()).toEqual([40_000, 120]);
    await road.tap("top/NoviceTask/badge");
    await road.text("新手场累计赢得100金币");
    await road.clock.run(100);
    await road.tap("TextDialog/content/close");

    // The last tables have brought enough, and somebody else's more than that.
    const { database } = road.server!;
    // Books a win for uid 100001, which is Ann as the first player registered. This touches the
    // ledger alone and leaves the gold of her account as it is.
    const won = (reason: string, gold: number) =>
      database.run`INSERT INTO ledger (uid, time, reason, gold, card) VALUES (100001, 0, ${reason}, ${gold}, 0)`;
    // The goal is 100 from the beginners' tables, booked as `gold game 0`. The 5000 have another
    // reason and must not count, so she stands at 60.
    won("gold game 1", 5000);
    won("gold game 0", 60);
    road.stopServer();
    road.restartServer();
    await road.clock.run(3000);
    // Coming back after a lost connection is no new visit, so the welcome isn't shown again.
    expect(road.inspector.texts).not.toContain("欢迎新朋友");
    // 60 and 40 make exactly 100, which must be enough for the prize.
    won("gold game 0", 40);
    database.run`UPDATE accounts SET gold = gold + 40`;
    road.stopServer();
    road.restartServer();
    await road.text("领新手奖");
    await road.tap("top/NoviceTask/badge");
    await road.tap("TextDialog/content/ly/left");
    await takeGift(road);
    await road.text("我已经是老司机了");
    // With the prize taken she is no novice any more, and the client has to know it without
    // another login.
    expect(LoginInfo.userData!.novice).toBe(0);
  });
});

it("a second tap in a hurry presses nothing of what comes next", async () => {
  road = await startClient({ novices: true });
  await road.server!.players("ann");
  /** Where the finger comes down again, there is something new by now. */
  async function hurry(path: string): Promise<void> {
    // The tap has to fall at the very moment when the button appears, so the wait ends as soon as
    // the path is there and no time passes before the touch.
    await road.clock.until(() => isThere(path), path);
    const { center } = road.inspector.find(path).worldBox;
    road.touches.start(1, center);
    road.touches.end(1, center);
    await road.clock.run(1000);
    // A second later the button is still there: the early tap was swallowed. The same button works
    // for a tap that comes later.
    expect(isThere(path)).toBe(true);
  }
  // Not awaited, because the welcome may open before the login is through, and `hurry` must be
  // watching by then.
  void road.logIn("ann");
  await hurry("NoviceGuide/content/close");
  await road.tap("NoviceGuide/content/pack/award");
  await hurry("GetAward/content/sure");
  // The gift that ignored the hurried tap is now taken in the ordinary way, and its dialog must be
  // gone afterwards.
  await takeGift(road);
  expect(isThere("GetAward")).toBe(false);
});

it("a new player who takes all gifts begins among beginners all the same", async () => {
  road = await startClient({ novices: true, games: [sandaha] });
  await road.server!.players("ann");
  await road.logIn("ann");
  await road.tap("NoviceGuide/content/pack/award");
  await takeGift(road);
  await road.tap("Fuli");
  await road.tap("Fuli/content/gifts/sign_in/go");
  await road.tap("Sign/content/sign");
  await takeGift(road);
  await road.tap("mail");
  await road.tap("MailMain/content/list/mails/mail1");
  await road.tap("MailDetail/content/get");
  await takeGift(road);
  for (const dialog of ["MailDetail", "MailMain"]) await road.tap(`${dialog}/content/close`);
  // The pack brings her to 40,000 as in the other tests, so the sign-in and the mail have added
  // 22,000.
  expect(purse()[0]).toBe(62_000);

  await road.tap("三打哈");
  await road.tap("GoldRoomListLayer/quick");
  await road.scene("sandaha");
  // The quick entry must not go by her gold alone: with 62,000 she still lands at a table where a
  // point counts 10.
  await road.text("底分 10");
});

it("a new player who has had the prize for the first wins is offered it no more, though the answer was lost", async () => {
  road = await startClient({ novices: true });
  await road.server!.players("ann");
  // The 100 are booked before the first login, so the prize is on offer as soon as the welcome is
  // closed.
  road.server!.database.run`
    INSERT INTO ledger (uid, time, reason, gold, card) VALUES (100001, 0, 'gold game 0', 100, 0)`;
  await road.logIn("ann");
  await road.tap("NoviceGuide/content/close");
  await road.tap("top/NoviceTask/badge");
  // No gift is taken after this tap. Even so, the client must end up with a player who is no
  // novice, and without the offer.
  await road.tapInVain("TextDialog/content/ly/left");
  expect(LoginInfo.userData!.novice).toBe(0);
  expect(road.inspector.texts).not.toContain("领新手奖");
});

/**
 * Ends in the Loading scene, from where the tests log in again. Unlike a lost connection, that
 * counts as a new visit.
 */
const signOut = async () => {
  await road.tap("HallSetting");
  await road.tap("HallSetting/content/out");
  await road.scene("Loading");
};

describe("a new player who has closed the welcome", () => {
  beforeEach(async () => {
    road = await startClient({ novices: true, games: [sandaha] });
    await road.server!.players("ann");
    await road.logIn("ann");
    await road.tap("NoviceGuide/content/close");
  });

  it("is left alone until the first game has been played", async () => {
    await road.clock.run(5000);
    // Five seconds without any dialog in front: closing the welcome must not make room for the
    // next one.
    expect(DialogHelper.front).toBeNull();
    // One lost game stands for the first game played. The daily sign-in is held back until then,
    // and appears when the hall is entered again.
    road.server!.database.run`UPDATE accounts SET lose = 1`;
    road.stopServer();
    road.restartServer();
    await road.clock.run(3000);
    HallAPI.enterHall();
    await road.text("每日签到");
  });

  it("still gets the pack at the next visit, also after the prize for the first wins", async () => {
    const { database } = road.server!;
    // The same player comes back over a new connection, and the welcome she has closed must stay
    // closed.
    road.stopServer();
    road.restartServer();
    await road.clock.run(3000);
    expect(road.inspector.texts).not.toContain("欢迎新朋友");
    database.run`INSERT INTO ledger (uid, time, reason, gold, card) VALUES (100001, 0, 'gold game 0', 100, 0)`;
    database.run`UPDATE accounts SET gold = gold + 100`;
    road.stopServer();
    road.restartServer();
    await road.text("领新手奖");
    await road.tap("top/NoviceTask/badge");
    await road.tap("TextDialog/content/ly/left");
    await takeGift(road);
    await road.tap("TextDialog/content/close");
    // The prize has ended her time as a novice, but the pack was never taken, so the next login
    // has to offer it again.
    await signOut();
    await road.logIn("ann");
    await road.tap("NoviceGuide/content/pack/award");
    await takeGift(road);
    // 40,000 with the pack, 100 written into the account above, and 8,000 from the prize.
    expect(purse()).toEqual([48_100, 120]);
  });

  it("is led to the game that most people play here", async () => {
    await signOut();
    await road.logIn("ann");
    await road.tap("NoviceGuide/content/first/go");
    await road.text("新手场");
    // Sandaha is the one game this client was started with, so the guide has to lead there.
    expect(road.inspector.find("GoldRoomListLayer/top/left/title").need("", Label).string).toBe("三打哈");
    // Who goes there first finds the pack on the way back, once.
    for (const isThere of [true, false]) {
      // Within this loop `isThere` is the expectation of the pass and hides the imported function.
      // The first way back shows the pack, which is taken before she enters the game again, and
      // the second way back shows none.
      await road.tap("GoldRoomListLayer/top/left/back");
      await road.clock.run(500);
      expect(road.inspector.texts.includes("新手礼包")).toBe(isThere);
      if (isThere) await road.tap("NewNovicePack/content/award");
      if (isThere) await takeGift(road);
      if (isThere) await road.tap("三打哈");
    }
    expect(purse()).toEqual([40_000, 120]);
  });
});

it("a new player gets the pack alone where nobody is shown around", async () => {
  road = await startClient({ novices: true });
  await road.server!.players("ann");
  await road.logIn("ann");
  await road.tap("NoviceGuide/content/close");
  // Hides the guide by its switch. The message that follows announces one pack, which now has to
  // come in a dialog of its own.
  const hideGuide = { allBtnCfg: [{ id: GameSwitchID.eNovice, state: GameState.hide }] };
  GameSwitchConfig.setGameSwitchItems(hideGuide);
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_GIFT_PACK_NOVICE_INF, { count: 1, leadCount: 0 });
  await road.tap("NewNovicePack/content/award");
  // A second tap on the same button must not fetch a second pack, as the purse shows below.
  await road.tap("NewNovicePack/content/award");
  await takeGift(road);
  expect(purse()).toEqual([40_000, 120]);
  expect(road.inspector.texts).not.toContain("新手礼包");
});

describe("the board", () => {
  beforeEach(async () => {
    road = await startClient();
    await road.server!.players("ann");
    await arrive("ann");
  });

  it("is read, and its code exchanged once", async () => {
    await road.tap("ActivityMain");
    await road.tap("ActivityMain/content/kinds/公告");
    await road.text("适度游戏益脑");
    // The first pass wins the gold and the second is told that the code has been used, with the
    // same 36,666 in the purse.
    for (const [told, gold] of [
      ["恭喜获得", 36_666],
      ["您已经兑换过了", 36_666],
    ] as const) {
      // The first pass still has the board open at the notices and changes to the activities.
      // Afterwards the board is closed and has to be opened again.
      if (told !== "恭喜获得") await road.tap("ActivityMain");
      else await road.tap("ActivityMain/content/kinds/活动");
      await road.tap("ActivityMain/content/entries/view/content/见面礼码");
      await road.tap("ActivityMain/content/entry/go");
      await road.tap("ExchangeCode/content/field");
      // The code is written in already. Others write it as they like.
      if (told !== "恭喜获得") road.type("ExchangeCode/content/field", "xiang2027 ");
      // Typed in small letters and with a blank at the end, the code is still recognised: the
      // answer is that it has been used, not that it is unknown.
      await road.tap("ExchangeCode/content/sure");
      await road.text(told);
      if (told === "恭喜获得") await takeGift(road);
      expect(purse()[0]).toBe(gold);
    }
  });

  it("hears what players think, and doesn't ask again", async () => {
    await road.tap("ActivityMain");
    await road.tap("ActivityMain/content/entries/view/content/玩家评价");
    await road.tap("ActivityMain/content/entry/go");
    // Nothing is sent without stars, and the player is told so.
    await road.tap("PingFen/content/send");
    await road.text("请先选择一个星级评分");
    await road.tap("PingFen/content/words");
    road.type("PingFen/content/words", "好玩");
    await road.tap("PingFen/content/stars/star4");
    // The later star replaces the earlier one, so 2 is what must be stored.
    await road.tap("PingFen/content/stars/star2");
    // The opinion is sent while no server is there. The words must stay in the field, and arrive
    // once the server is back.
    road.stopServer();
    await road.tap("PingFen/content/send");
    await road.clock.run(1000);
    expect(road.inspector.texts).toContain("好玩");
    road.restartServer();
    await road.text("感谢您的评价");
    await road.clock.run(500);
    // Exactly one row: waiting for the server must not lead to a second entry.
    expect(road.server!.database.all`SELECT stars, text FROM feedback`).toEqual([{ stars: 2, text: "好玩" }]);
    await road.tap("ActivityMain");
    expect(road.inspector.texts).not.toContain("玩家评价");
  });
});

it("what a player wears lies on the table and behind the lobby", async () => {
  road = await startClient();
  await road.server!.players("ann");
  await arrive("ann");
  await road.tap("Shop");
  await road.tap("Shop/content/tabs/22");
  // Each pair is a part of the shop and a ware in it, one for the lobby and one for the table.
  // Both go the same way: buy, pay, confirm, take, and then put on.
  for (const [part, ware] of [
    ["23", PropNo.ePropHallBg2],
    ["24", PropNo.ePropGameBg3],
  ] as const) {
    await road.tap(`Shop/content/parts/${part}`);
    await road.tap(`Shop/content/shelf${part}/cards/${ware}`);
    await road.tap("ShopDressBgShow/content/below/deal/buttons/buy");
    await road.tap("ShopSelProp/content/pay");
    await road.tap("TextDialog/content/ly/left");
    await takeGift(road);
    await road.tap("ShopDressBgShow/content/below/deal/buttons/use");
    await road.text("使用中");
    await road.tap("ShopDressBgShow/content/title/back");
  }
  // Both are worn at the same time, so putting on the second must not take off the first.
  expect(PropInfo.propSkin).toMatchObject({ bg: PropNo.ePropHallBg2, cloth: PropNo.ePropGameBg3 });
});

it("whoever follows a friend's link says so, and is welcomed", async () => {
  road = await startClient();
  const [ann] = await road.server!.players("ann", "bob");
  // Set before the login, as if Bob had come by Ann's link. The number is hers, since she was
  // registered first.
  LoginInfo.invitedByID = 100_001;
  await road.logIn("bob");
  await road.text("绑定成功");
  await road.tap("TuiJianGuan");
  await road.text("已绑定邀请码：100001");
  // Ann's side is asked as well, because the text on Bob's screen doesn't show that the server has
  // noted him under her name.
  const { inviters } = await ann!.ask(NetId.C2S_INVITE_GET_USERS, {}, NetId.S2C_INVITE_GET_USERS);
  expect(inviters).toMatchObject([{ award_status: 0, user_info: { name: "bob" } }]);
});

it("a friend's code can be typed, and the answer says why a wrong one is wrong", async () => {
  road = await startClient();
  await road.server!.players("ann", "bob", "cat");
  await arrive("bob");
  await road.tap("TuiJianGuan");
  await road.tap("TuiJianGuan/content/level/bind");
  // Numbers follow the order of registration: Ann is 100001, Bob 100002 and Cat 100003. Cat came
  // after Bob and so can't have invited him, while Ann can. The good code is last, because Bob is
  // bound after it.
  for (const [code, told] of [
    ["", "请输入邀请码"],
    ["7", "邀请码无效"],
    ["100003", "您注册得比对方早"],
    ["100001", "绑定成功"],
  ] as const) {
    await road.tap("Invite/content/bind/code");
    road.type("Invite/content/bind/code", code);
    await road.tap("Invite/content/bind/sure");
    // An empty field is answered at once. Any other code has to be confirmed first, even one that
    // turns out to be wrong.
    if (code) await road.tap("TextDialog/content/ly/left");
    await road.text(told);
  }
  await road.text("您的邀请人");
});
