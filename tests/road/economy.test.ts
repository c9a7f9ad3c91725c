/*
 * Takes a player through whatever gives or costs gold and diamonds, from the sign-in gift, mail,
 * shop and relief to the stakes of a round, and through the things that are bought and worn. The
 * tests tap through the client's dialogs against a running server, and compare the purse and the
 * texts on the screen. Some write to the server's database to set up a state, or close and restart
 * the server to lose an answer on its way. Others hand messages to the client's delegate directly,
 * where the order in which data comes matters.
 */
import { beforeEach, expect, it } from "vitest";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { TextDialog } from "#client/framework/dialogs/text-dialog";
import { jump } from "#client/hall/activity/jump";
import { findHallDialog, openHallDialog } from "#client/hall/hall-dialogs";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { LoginInfo } from "#client/session/login-info";
import { ProMotionInfo } from "#client/session/pro-motion-info";
import { PropInfo } from "#client/session/prop-info";
import { recordSounds } from "#engine/testing";
import { EffectiveMode, GameState, GameSwitchID, NetId, PROP_NTYPE, PropNo } from "#protocol/const";
import { TEST_GAMES, TestGame } from "../family";
import { startClient } from "./client";
import { isThere } from "./company";
import { purse, skipSignIn, takeGift } from "./gifts";

let road: Awaited<ReturnType<typeof startClient>>;
beforeEach(async () => {
  road = await startClient();
  await road.server!.players("ann");
});

it("a new player signs in, opens the mail, buys gold and a frame, and wears it", async () => {
  await road.logIn("ann");
  await road.text("每日签到");
  await road.tap("Sign/content/sign");
  await takeGift(road);
  expect(road.inspector.texts).not.toContain("每日签到");
  // The purse is gold, then diamonds. A new player has 30,000 and 100, and the sign-in adds 2,000
  // gold.
  expect(purse()).toEqual([32_000, 100]);
  await road.tap("Fuli");
  await road.text("已完成");
  // Relief brings nothing to who has enough.
  expect(road.inspector.texts).not.toContain("+3000");
  await road.tap("Fuli/content/gifts/relief/go");
  await road.tap("ReliefFund/content/get");
  await road.text("金币充足，不能领取救济");
  await road.tap("ReliefFund/content/close");

  await road.tap("mail");
  await road.tap("MailMain/content/list/mails/mail1");
  await road.tap("MailDetail/content/get");
  await takeGift(road);
  await road.tap("MailDetail/content/delete");
  await road.text("很抱歉，还没有收到邮件哦！");
  await road.tap("MailMain/content/close");
  // The mail brought 20,000 gold and 60 diamonds.
  expect(purse()).toEqual([52_000, 160]);

  await road.tap("Shop");
  await road.tap("Shop/content/shelf2/cards/10001");
  await road.text("【10钻石】");
  await road.tap("TextDialog/content/ly/left");
  await takeGift(road);
  // Ten diamonds were changed into 10,000 gold.
  expect(purse()).toEqual([62_000, 150]);

  await road.tap("Shop/content/tabs/22");
  await road.tap("Shop/content/preview/buy");
  await road.tap("ShopSelProp/content/pay");
  await road.text("翠叶头像框");
  await road.tap("TextDialog/content/ly/left");
  await takeGift(road);
  await road.tap("Shop/content/preview/use");
  await road.text("使用中");
  expect(PropInfo.propSkin).toMatchObject({ headk: PropNo.ePropHead1 });
  // The frame cost 20 diamonds and no gold.
  expect(purse()).toEqual([62_000, 130]);
});

it("a gift that is asked for twice in a hurry comes once, and without a reproach", async () => {
  await road.logIn("ann");
  await road.tap("Sign/content/sign");
  // This press isn't awaited and follows the first directly, so the gift is asked for again before
  // its arrival has closed the way to the button.
  road.inspector.tap("Sign/content/sign");
  await road.text("恭喜获得");
  // Leaves time for an answer to the second request, whose complaint would otherwise come after
  // the check.
  await road.clock.run(300);
  expect(road.inspector.texts).not.toContain("今天已经签到过了");
});

it("a player says who they are, and goes another way", async () => {
  await road.logIn("ann");
  await skipSignIn(road);
  await road.tap("userinfo");
  // Whoever has never put anything on uses what is plain.
  await road.text("默认相框");
  await road.tap("DetailInfo/content/main/sex/女");
  await road.tap("DetailInfo/content/main/signature");
  road.type("DetailInfo/content/main/signature", "沿着湘江慢慢走");
  await road.tap("DetailInfo/content/tabs/头像");
  await road.tap("DetailInfo/content/heads/head7");
  // Reads the user data anew at each call, so the wait below sees what the server's answers have
  // changed.
  const now = () => LoginInfo.userData!;
  // The head is chosen last. Once it has changed, the sex and the signature sent before it are
  // expected to be there too.
  await road.clock.until(() => now().head === "/heads/7.svg", "the head has changed");
  expect(now()).toMatchObject({ sex: 2, signature: "沿着湘江慢慢走" });
  await road.tap("DetailInfo/content/close");

  await road.tap("HallSetting");
  await road.tap("HallSetting/content/doors/玩法规则");
  await road.tap("GameRule/content/close");
  await road.tap("HallSetting/content/out");
  await road.scene("Loading");
});

it("a shop that is opened before its goods have come shows what was asked for, and everything once", async () => {
  await road.logIn("ann");
  await skipSignIn(road);
  // Forgets the goods and asks for them again, so that the jump opens the shop while there is
  // nothing to put on its shelves.
  LoginInfo.products = null;
  HallAPI.getShopDictKey();
  await jump("Shop/22");
  await road.clock.run(1000);
  await road.tap("Shop/content/shelf22/cards/2202");
  await road.tap("Shop/content/tabs/2");
  await road.tap("Shop/content/shelf2/cards/10001");
  await road.text("【10钻石】");
});

it("a connection that is lost while the goods come costs no kind of them", async () => {
  await road.logIn("ann");
  await skipSignIn(road);
  const delegate = SMessageControllerDelegate.getInstance();
  // Counts the different kinds, not the goods: many wares of one kind still count as one.
  const kinds = () => new Set(LoginInfo.products!.map(({ mtype }) => mtype)).size;
  await road.clock.run(1000);
  const all = kinds();
  const [gold] = LoginInfo.products!;
  await road.tap("Shop");
  LoginInfo.products = null;
  // Two kinds are announced but the goods of only one arrive before the connection goes. A client
  // that took this for the whole stock would never get back to the number in "all".
  delegate.emit(NetId.S2C_SHOP_DICT_KEY, { dict_key: JSON.stringify([{ mtype: 2 }, { mtype: 22 }]) });
  delegate.emit(NetId.S2C_SHOP_KEY_DATA, { key_data: JSON.stringify({ value: [gold] }) });
  road.server!.server.close();
  road.restartServer();
  await road.clock.until(() => kinds() === all, "everything is there");

  // It is asked for once more while the player looks at it.
  await road.clock.run(500);
  // An empty list begins the loading over again. The tap follows at once and finds its card only
  // if the shelf keeps its goods meanwhile.
  delegate.emit(NetId.S2C_SHOP_DICT_KEY, { dict_key: "[]" });
  road.inspector.tap("Shop/content/shelf2/cards/10001");
  await road.text("【10钻石】");
});

it.each([
  ["Shop", "1万金币"],
  ["ActivityMain", "好友一起玩，礼物两边送"],
] as const)("%s, opened without a connection, has all there is when that is back", async (name, text) => {
  await road.logIn("ann");
  await skipSignIn(road);
  road.server!.server.close();
  // With both stores emptied, the dialog can't fill itself from what the lobby loaded earlier; the
  // text has to come after the restart.
  LoginInfo.products = ProMotionInfo.allProMotionData = null;
  await openHallDialog(name);
  road.restartServer();
  await road.text(text);
});

it.each(["Fuli", "GameRecord", "ActivityMain"] as const)(
  "%s, opened without a connection, gives way to the message that there is none",
  async (name) => {
    await road.logIn("ann");
    await skipSignIn(road);
    road.stopServer();
    ProMotionInfo.allProMotionData = null;
    await openHallDialog(name);
    await road.clock.until(() => DialogHelper.front instanceof TextDialog, "the message");
    await road.clock.run(300);
    await road.tap("TextDialog/content/close");
    // Nothing lies under the message, so the dialog that was opened without a connection has gone
    // as well.
    expect(DialogHelper.front).toBeNull();
  },
);

it("a purchase whose answer is lost with the connection counts once", async () => {
  await road.logIn("ann");
  await skipSignIn(road);
  await road.tap("Shop");
  await road.tap("Shop/content/shelf2/cards/10002");
  await road.tap("TextDialog/content/ly/left");
  const { database, server } = road.server!;
  // Asks the ledger on the server's side, which knows of the purchase sooner than the client does.
  const bought = () => database.all`SELECT gold FROM ledger WHERE reason LIKE 'shop%'`;
  await road.clock.until(() => bought().length, "the purchase is kept");
  // The server has booked the purchase, but the client still shows the old purse. Closing the
  // server at this moment loses the answer and not the purchase.
  expect(purse()).toEqual([30_000, 100]);
  server.close();
  road.restartServer();
  await takeGift(road);
  // 60,000 gold for 60 diamonds, taken once: a purchase repeated after the reconnection would show
  // here and as a second row in the ledger.
  expect(purse()).toEqual([90_000, 40]);
  expect(bought()).toEqual([{ gold: 60_000 }]);
});

it("a mail whose gift has come, or that is gone, is seen so, though the answer was lost", async () => {
  await road.logIn("ann");
  await skipSignIn(road);
  await road.tap("mail");
  await road.tap("MailMain/content/list/mails/mail1");
  await road.clock.run(500);
  await road.tapInVain("MailDetail/content/get");
  // The sign-in was skipped, so only the mail's 20,000 gold and 60 diamonds have been added, and
  // just once.
  expect(purse()).toEqual([50_000, 160]);
  expect(isThere("MailDetail/content/get")).toBe(false);
  await road.tapInVain("MailDetail/content/delete");
  expect(isThere("MailDetail")).toBe(false);
  await road.text("很抱歉，还没有收到邮件哦！");
});

it("a player without gold is offered the day's gift, which may be enough", async () => {
  road.server!.database.run`UPDATE accounts SET gold = 0`;
  road.restartServer();
  await road.logIn("ann");
  await road.tap("Sign/content/sign");
  await takeGift(road);
  await road.clock.run(1000);
  // From 0 the sign-in leads to 2,000 gold. That is enough for no relief to be offered, hence no
  // dialog in front a second later.
  expect([purse(), DialogHelper.front]).toEqual([[2000, 100], null]);
});

it("a player without gold is offered relief, a few times a day", async () => {
  const { database } = road.server!;
  database.run`UPDATE accounts SET gold = 0`;
  road.restartServer();
  await road.logIn("ann");
  await skipSignIn(road);
  await road.text("可领取救济剩余 3 次");
  await road.tap("ReliefFund/content/get");
  await takeGift(road);
  expect(purse()).toEqual([3000, 100]);
  // The texts are a list, so this looks for a piece that reads exactly so, not for a part of a
  // longer one.
  expect(road.inspector.texts).not.toContain("领取救济");
});

it("a player without gold or relief is offered gold for diamonds, or for money when those are missing", async () => {
  // Empties the purse, waits until the client knows it, and only then enters the hall again, which
  // brings the next offer. Entering sooner would let the client choose the offer by the old purse.
  const poor = async (card: number) => {
    road.server!.database.run`UPDATE accounts SET gold = 0, card = ${card}`;
    // The next answer tells the player.
    HallAPI.setUserSkin([]);
    await road.clock.until(() => purse().join() === `0,${card}`, "the purse is as it is");
    HallAPI.enterHall();
  };
  // Takes the place of the client from beforeEach, as this one needs a payment key. Its server has
  // to be told of ann again.
  road = await startClient({ paymentKey: "a key" });
  await road.server!.players("ann");
  await road.logIn("ann");
  await road.tap("Sign/content/sign");
  await takeGift(road);
  // Three is the number of times a day that relief can be had. Each claim fills the purse, so it
  // is emptied before the next.
  for (let claims = 0; claims < 3; claims++) {
    await poor(100);
    await road.tap("ReliefFund/content/get");
    await takeGift(road);
  }
  // Without diamonds the offer is for money; with 100 of them, further down, it is 10 diamonds for
  // 10,000 gold.
  await poor(0);
  await road.text("【6元】购买【6万金币】");
  await road.clock.run(300);
  await road.tap("TextDialog/content/close");
  await poor(100);
  await road.text("【10钻石】购买【1万金币】");
  await road.tap("TextDialog/content/ly/left");
  await road.clock.until(() => purse()[0] === 10_000, "the gold is there");
});

it("whoever comes back another day is offered one thing more, in turns", async () => {
  // An account created at time 0 doesn't belong to a player on their first day.
  road.server!.database.run`UPDATE accounts SET created = 0`;
  road.restartServer();
  await road.logIn("ann");
  await skipSignIn(road);
  const offers = () => (["ActivityMain", "TuiJianGuan"] as const).filter(findHallDialog);
  await road.clock.until(() => offers().length, "something is offered");
  await road.tap(`${offers()[0]}/content/close`);
  await road.clock.run(2000);
  // Neither of the two may follow the one that was closed, and nothing else may be in front.
  expect([offers(), DialogHelper.front]).toEqual([[], null]);
});

it("whoever chooses one of the free gifts is offered nothing else before they have seen it", async () => {
  road.server!.database.run`UPDATE accounts SET created = 0`;
  road.restartServer();
  await road.logIn("ann");
  await road.tap("Sign/content/close");
  await road.tap("freeGold/content/gifts/relief/go");
  await road.clock.run(2000);
  // Two seconds are time enough for another offer to push in front, so relief must still be the
  // foremost dialog. After it is closed something else does come.
  expect(DialogHelper.front).toBe(findHallDialog("ReliefFund"));
  await road.tap("ReliefFund/content/close");
  await road.clock.run(2000);
  expect(DialogHelper.front).not.toBeNull();
});

it("a frame that was had for some days, and then for good, is one thing in the pack", async () => {
  const { database } = road.server!;
  database.run`UPDATE accounts SET card = 1000`;
  road.restartServer();
  await road.logIn("ann");
  await skipSignIn(road);
  await road.tap("Shop");
  await road.tap("Shop/content/tabs/22");
  // Buys the first and the third offer for the same frame, 10009 for some days and 10011 for good.
  // The pack must then show it as permanent.
  for (const place of [0, 2]) {
    await road.tap("Shop/content/preview/buy");
    await road.tap(`ShopSelProp/content/offers/${10_009 + place}`);
    await road.tap("ShopSelProp/content/pay");
    await road.tap("TextDialog/content/ly/left");
    await takeGift(road);
  }
  await road.tap("Shop/content/preview/use");
  await road.tap("Shop/content/close");
  await road.tap("userinfo");
  await road.tap("DetailInfo/content/tabs/背包");
  const items = `DetailInfo/content/pack/pack${PROP_NTYPE.PROP_HEAD}/items`;
  await road.tap(`${items}/${PropNo.ePropHead1}`);
  await road.text("有效期：永久");
  const names = road.inspector.find(items).children.map(({ name }) => name);
  // A set drops repeated names but keeps their order, so the two lists are equal only when no name
  // occurs twice.
  expect(names).toEqual([...new Set(names)]);
});

it("a frame that runs out while the page is open is taken off", async () => {
  const { database } = road.server!;
  // The clock counts milliseconds, the goods table seconds.
  const since = Math.floor(road.clock.now() / 1000);
  database.run`INSERT INTO goods (uid, prop, mode, count, until, since)
    VALUES (100001, ${PropNo.ePropHead1}, ${EffectiveMode.eDay}, 1, ${since + 60}, ${since})`;
  database.run`UPDATE accounts SET skin = ${JSON.stringify({ headk: PropNo.ePropHead1 })}`;
  road.restartServer();
  await road.logIn("ann");
  expect(PropInfo.propSkin?.headk).toBe(PropNo.ePropHead1);
  // The frame runs out after 60 s. The remaining 15 s give the client time to learn of it and fall
  // back to the plain frame.
  await road.clock.run(75_000);
  expect(PropInfo.propSkin?.headk).toBe(PropNo.ePropHead0);
});

it("a pack without frames begins with what there is", async () => {
  await road.logIn("ann");
  await skipSignIn(road);
  GameSwitchConfig.setGameSwitchItems({
    allBtnCfg: [{ id: GameSwitchID.eDressHead, state: GameState.hide }],
  });
  await road.tap("userinfo");
  await road.tap("DetailInfo/content/tabs/背包");
  // No kind is chosen before this tap, so it succeeds only if the pack has opened on the clocks by
  // itself.
  await road.tap(`DetailInfo/content/pack/pack${PROP_NTYPE.PROP_CLOCK}/items/${PropNo.ePropClock0}`);
});

it("gold stays where it is while a round is played for it, and the shop says so", async () => {
  await road.logIn("ann");
  await skipSignIn(road);
  HallAPI.roomMatch(RoomMatch.QUICK, TEST_GAMES, TestGame.HIGH_CARD);
  await road.scene("HighCard");
  // The gold is tied up from the moment a stake is recorded. Going to the shop sooner could still
  // let the purchase through.
  await road.clock.until(() => road.server!.database.get`SELECT uid FROM stakes`, "the cards are dealt");
  await jump("Shop/20");
  await road.tap("Shop/content/preview/buy");
  await road.tap("ShopSelProp/content/pay");
  await road.tap("TextDialog/content/ly/left");
  await road.text("您的金币场对局还没有结束，金币暂时不能使用");
  expect(purse()).toEqual([30_000, 100]);
});

it("whoever has spent the gold for a level before the cards are dealt is back in the lobby, and reads why", async () => {
  await road.logIn("ann");
  await skipSignIn(road);
  HallAPI.roomMatch(RoomMatch.QUICK, TEST_GAMES, TestGame.HIGH_CARD);
  await road.text("正在为您匹配牌友...");
  // Written while the search for others is still on, so the level's gold is missing when the cards
  // should be dealt. The server isn't restarted, as it has to notice this by itself.
  road.server!.database.run`UPDATE accounts SET gold = 0`;
  await road.text("金币不足，已离开牌桌");
  await road.scene("NewHall");
});

it("counted things lie in the pack with their number, and only what can be worn has a button", async () => {
  await road.logIn("ann");
  await skipSignIn(road);
  await road.tap("Shop");
  await road.tap("Shop/content/tabs/10");
  // Looks the ware up by the thing it brings, so the test doesn't depend on the ware's own number.
  const recorders = LoginInfo.products!.find(({ prop_id }) => prop_id === PropNo.ePropJPQ)!;
  await road.tap(`Shop/content/shelf10/cards/${recorders.id}`);
  await road.tap("TextDialog/content/ly/left");
  await takeGift(road);
  await road.tap("Shop/content/close");
  await road.tap("userinfo");
  await road.tap("DetailInfo/content/tabs/背包");
  await road.tap("DetailInfo/content/pack/kinds/道具");
  await road.text("记牌器 x5");
  await road.text("在牌桌上使用");
  expect(road.inspector.texts).not.toContain("使 用");
  await road.tap("DetailInfo/content/close");

  await road.tap("HallSetting");
  await road.tap("HallSetting/content/title");
  await road.text("ws://localhost");
});

it.each([
  ["is not for sale", { can_buy: 0 }, "该商品暂时不能购买"],
  ["is got at the sign-in", { can_jump: 1, jump_str: "test" }, "每日签到"],
  ["leads nowhere yet", { can_jump: 1, jump_str: "elsewhere" }, "该商品暂时不能购买"],
])("the shop says so when a ware %s", async (_, offer, text) => {
  await road.logIn("ann");
  await skipSignIn(road);
  // Every ware gets the same offer, so it doesn't matter which card is tapped. A sale of 8 is
  // shown as 8折, eight tenths of the price.
  LoginInfo.products = LoginInfo.products!.map((product) => ({ ...product, ...offer, sale: 8 }));
  await road.tap("Shop");
  await road.text("8折");
  await road.tap("Shop/content/shelf2/cards/10001");
  await road.text(text);
});

it("the award for a task is shown, its gold in one sum", async () => {
  await road.logIn("ann");
  await skipSignIn(road);
  const gold = (award_num: number) => ({ award_currency_id: 2, award_name: "金币", award_num });
  const award_info = [gold(300), { award_currency_id: 1, award_name: "钻石", award_num: 5 }, gold(200)];
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_TASK_AWARD, { succ: true, msg: "", award_info });
  await road.text("恭喜获得");
  // Keeps the texts that end in an x and a number. The gold came as 300 and 200 with diamonds
  // between them, and has to appear as one 500, after the diamonds.
  expect(road.inspector.texts.filter((text) => /x\d+$/.test(text))).toEqual(["钻石x5", "金币x500"]);
});

it("what can be thrown flies in when it's chosen, and not again when something else changes", async () => {
  await road.logIn("ann");
  await skipSignIn(road);
  const shop = (await openHallDialog("Shop"))!;
  const offer = {
    mtype: 21,
    name: "表情(7天)",
    num: 7,
    price: 68,
    currency_id: 1,
    can_buy: 1,
    sort: 1,
  } as const;
  const kiss = { ...offer, id: 13_000, prop_id: PropNo.ePropEmojiFeiWeng };
  LoginInfo.products = [...LoginInfo.products!, kiss, { ...kiss, id: 13_001, prop_id: PropNo.ePropEmojiEgg }];
  const sounds = recordSounds();
  // Runs two seconds and then empties the record, so each call tells only of the sounds since the
  // one before.
  const heard = async () => {
    await road.clock.run(2000);
    return sounds.splice(0).filter((path) => path.includes("hudong"));
  };
  shop.onToggleBack(null, 21);
  expect(await heard()).toEqual(["game/res/sounds/hudong/prop1"]);
  await road.tap(`Shop/content/shelf21/cards/${PropNo.ePropEmojiEgg}`);
  expect(await heard()).toEqual(["game/res/sounds/hudong/hudong_egg"]);
  // Putting on other things changes the skin while the shelf is open. The chosen thing mustn't fly
  // in again, so no sound is expected.
  PropInfo.propSkin = { bg: 0, clock: 0, cloth: 0, headk: 0 };
  expect(await heard()).toEqual([]);
  // Looking at things to throw costs nothing: the purse is still that of a new player.
  expect(purse()).toEqual([30_000, 100]);
});
