/*
 * Follows purchases from the tap in a dialog to the change in the player's purse, with a client
 * and a server started for each test. A `paymentKey` turns on trial payments, and the tests
 * without it check that no money is asked for. `pay` confirms a payment, `takeGift` accepts what
 * it brought, and `purse` gives gold and then diamonds. Much of it is about delivery that is
 * disturbed, by a late payment, a stopped server or a player who goes elsewhere, where each thing
 * must still come once.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { ClientRecord } from "#client/config/client-record";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { HostConfig } from "#client/config/host-config";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { openHallDialog } from "#client/hall/hall-dialogs";
import { PaidOrders } from "#client/hall/pay/paid-orders";
import { SMessageController } from "#client/messages/s-message-controller";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI } from "#client/online/hall-api";
import { browser } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import { GameSceneController } from "#client/start/game-scene-controller";
import type { Body } from "#protocol/codec";
import {
  AllGameID,
  ErrNo,
  GameState,
  GameSwitchID,
  HALL_LASTGAMETAF,
  MainIDGame,
  NetId,
  PDKSubGame,
} from "#protocol/const";
import { startClient } from "./client";
import { purse, skipSignIn, takeGift } from "./gifts";

let road: Awaited<ReturnType<typeof startClient>>;

/**
 * The trial dialog has to be open before the price is read. The price is compared as a whole text,
 * so ￥3 isn't taken for ￥30.
 */
const pay = async (price: string) => {
  await road.text("不会真的扣钱");
  expect(road.inspector.texts).toContain(price);
  await road.tap("TrialPayment/content/pay");
};
const toLobby = async () => {
  await road.logIn("ann");
  await skipSignIn(road);
};

describe("where payments are tried", () => {
  beforeEach(async () => {
    road = await startClient({ paymentKey: "a key" });
    await road.server!.players("ann");
  });

  it("a player buys diamonds, packs and a month card, and gets each thing once", async () => {
    await toLobby();
    await road.tap("Shop");
    await road.tap("Shop/content/tabs/5");
    await road.text("60钻石");
    // The card in the shelf is named by the product's id, so the id is looked up in the list that
    // the server sent.
    const { id } = LoginInfo.products!.find(({ mtype }) => mtype === 5)!;
    await road.tap(`Shop/content/shelf5/cards/${id}`);
    await pay("￥6");
    await takeGift(road);
    // A new player has 30 000 gold and 100 diamonds; the 60 bought make 160. The sums below build
    // on it: the pack adds 60 000 and 60, the month card 100 000 and 300, and its daily claim 10
    // 000 and 20.
    expect(purse()).toEqual([30_000, 160]);
    await road.tap("Shop/content/close");

    await road.tap("firstGiftPack");
    await road.tap("firstGiftPack/content/buy");
    await pay("￥6");
    await takeGift(road);
    expect(purse()).toEqual([90_000, 220]);
    await road.tap("firstGiftPack");
    await road.text("已购买");
    await road.tap("firstGiftPack/content/close");

    await road.tap("monthCard");
    await road.tap("monthCard/content/cards/card2/buy");
    await pay("￥30");
    await takeGift(road);
    expect([purse(), LoginInfo.canPinBiMotions]).toEqual([[190_000, 520], true]);
    // The dot marks that there is something to claim. It has to go once today's share is taken.
    expect(road.inspector.tree("gifts/monthCard")).toContain("dot");
    await road.tap("monthCard/content/cards/card2/claim");
    await takeGift(road);
    expect(purse()).toEqual([200_000, 540]);
    await road.text("今日已领");
    expect(road.inspector.tree("gifts/monthCard")).not.toContain("dot");
  });

  it("gold that is missing for a match is paid, and leads to the match, unless there is more to buy", async () => {
    await toLobby();
    // The call is recorded but goes nowhere, so the player stays in the lobby and the second pass
    // can begin there.
    const match = vi.spyOn(HallAPI, "roomMatch").mockReturnValue();
    const game = { mainID: MainIDGame.GT_PAO_DE_KUAI, sub_type: PDKSubGame.PDK, sortID: 1 };
    HostConfig.setAllGameCfg({ allGoldCfg: [{ ...game, state: GameState.normal }] });
    ClientRecord.saveRecord(HALL_LASTGAMETAF, AllGameID.PDK);
    const diamonds = LoginInfo.products!.find(({ mtype }) => mtype === 5)!;
    const products = [
      { product_id: 10_001, price: 10, num: 10_000 },
      { product_id: diamonds.id, price: diamonds.price, num: diamonds.num },
    ];
    // The pass with the shop comes first, because calls are counted over both: none after it, one
    // after the other.
    for (const isShopping of [true, false]) {
      const notice = { items: ["pay_products"], products };
      // Just the client's number is set to zero. The server's account keeps its gold, as the sum
      // at the end shows.
      LoginInfo.userData!.gold = 0;
      SMessageControllerDelegate.getInstance().emit(NetId.S2C_POPUP_FOR_RELIEF, notice);
      await road.text("【6元】");
      await road.tap("TextDialog/content/ly/left");
      await road.text("不会真的扣钱");
      if (isShopping) await openHallDialog("Shop");
      await pay("￥6");
      if (isShopping) await takeGift(road);
      if (isShopping) await road.tap("Shop/content/close");
      await road.clock.run(3000);
      expect(match).toHaveBeenCalledTimes(isShopping ? 0 : 1);
    }
    // Each pass buys 60 diamonds and spends 10 of them on 10 000 gold. So 100 + 2 × 50 makes 200
    // diamonds, and 30 000 + 2 × 10 000 makes 50 000 gold.
    expect([purse(), match.mock.calls]).toEqual([[50_000, 200], [[-1, 6, 1]]]);
    // In the second pass no gift was taken by hand, so its dialog must not stand in the way of the
    // match either.
    expect(road.inspector.texts).not.toContain("恭喜获得");
    match.mockRestore();
  });

  it("diamonds that are missing are paid, and what they are for is bought at once", async () => {
    await toLobby();
    await road.tap("Shop");
    await road.tap("Shop/content/shelf2/cards/10003");
    await road.text("【6元】");
    await road.tap("TextDialog/content/ly/left");
    await pay("￥6");
    await takeGift(road);
    // The 100 diamonds weren't enough for a price of 120. With 60 more there are 160, and 40 are
    // left after the purchase, which brings 125 000 gold.
    expect(purse()).toEqual([155_000, 40]);
  });

  it("whoever has paid for a pack is not offered relief while it is still to come", async () => {
    // Written before the login and followed by a restart, so that ann arrives with no gold and
    // relief is offered to her.
    road.server!.database.run`UPDATE accounts SET gold = 0`;
    road.restartServer();
    await toLobby();
    await road.tap("ReliefFund/content/close");
    SMessageControllerDelegate.getInstance().emit(NetId.S2C_POPUP_FOR_RELIEF, {
      items: ["gift_pack", "relief"],
    });
    // Has to be set before the purchase, so that the payment is still on its way when the pack's
    // dialog is done.
    road.server!.server.trial!.mood = "late";
    await road.tap("dailyDeal/content/buy");
    await pay("￥3");
    await road.clock.run(1000);
    // Relief is next in the list of items, but no dialog may open while the paid pack is awaited.
    expect(DialogHelper.front).toBeNull();
    await takeGift(road);
  });

  it("a store's receipt goes to the server again and again, but not one that is too long for it", async () => {
    await toLobby();
    // The spy lets the messages through and just records them, so sending works as usual.
    const sent = vi.spyOn(SMessageController.getInstance(), "sendMsg");
    const receipts = () =>
      sent.mock.calls.flatMap(([id, body]) =>
        id === NetId.C2S_CHARGE_EXCHANGE ? [String((body as Body).code).length] : [],
      );
    // With no server there is no answer to the receipt, which is what makes the client send it
    // again.
    road.stopServer();
    for (const length of [33_000, 20_000]) PaidOrders.addReceipt("x".repeat(length));
    await road.clock.until(() => receipts().length > 1, "it's sent again", 600_000);
    // The receipt of 33 000 was added first and never appears; the shorter one is there twice.
    expect(receipts()).toEqual([20_000, 20_000]);
    sent.mockRestore();
    road.restartServer();
    await road.clock.run(60_000);
    expect(SMessageController.getInstance().isConn()).toBe(true);
  });

  it.each([
    ["as soon as there is one again", false],
    ["also where the player has gone elsewhere meanwhile", true],
  ])("what was paid when the connection was lost comes %s, once", async (_, leaves) => {
    await toLobby();
    await road.tap("dailyDeal");
    await road.tap("dailyDeal/content/buy");
    await pay("￥3");
    const { database, server } = road.server!;
    const bought = () => database.all`SELECT gold FROM ledger WHERE once LIKE 'paid%'`;
    // The server is closed once the payment is in its ledger. It then knows of the purchase, while
    // the client hasn't shown the gift yet.
    await road.clock.until(() => bought().length, "the payment is kept");
    server.close();
    road.server = null;
    // There is no way to pay a second time meanwhile.
    await road.text("成功后自动到账");
    expect(road.inspector.texts).not.toContain("￥3");
    await road.clock.run(15_000);
    if (leaves) await GameSceneController.toHall();
    road.restartServer();
    await road.clock.until(() => road.inspector.texts.includes("恭喜获得"), "the gift", 5000);
    await takeGift(road);
    // The deal brings 50 000 gold and 20 diamonds. The single row in the ledger proves that it was
    // booked once, in spite of the restart.
    expect([purse(), bought()]).toEqual([[80_000, 120], [{ gold: 50_000 }]]);
    // Entering the hall again must not bring the same gift a second time.
    await GameSceneController.toHall();
    await road.clock.run(1000);
    expect(road.inspector.texts).not.toContain("恭喜获得");
  });
});

it("nothing costs money where nobody can pay", async () => {
  road = await startClient();
  await road.server!.players("ann");
  await toLobby();
  await road.tap("Shop");
  await road.tap("Shop/content/shelf2/cards/10003");
  await road.text("钻石不足");
  // An empty list means that no text on the screen names a price in money.
  expect(road.inspector.texts.filter((text) => text.includes("元") || text.includes("￥"))).toEqual([]);
});

it("where diamonds are not for sale, nobody is led to them", async () => {
  road = await startClient({ paymentKey: "a key" });
  await road.server!.players("ann");
  await toLobby();
  GameSwitchConfig.setGameSwitchItems({
    allBtnCfg: [{ id: GameSwitchID.eCanBuyDiamond, state: GameState.hide }],
  });
  await road.tap("Shop");
  await road.tap("Shop/content/shelf2/cards/10003");
  await road.text("钻石不足");
  expect(road.inspector.texts).not.toContain("提示");
});

it("where nothing is paid with money, the first pack is for diamonds, once", async () => {
  road = await startClient();
  await road.server!.players("ann");
  await toLobby();
  await road.tap("firstGiftPack");
  await road.text("仅需60钻石");
  await road.tap("firstGiftPack/content/buy");
  await road.tap("TextDialog/content/ly/left");
  await takeGift(road);
  // The pack's 60 diamonds are taken from 100, and its gold makes 90 000 out of 30 000.
  expect(purse()).toEqual([90_000, 40]);
  await road.tap("firstGiftPack");
  await road.text("已购买");
});

it("a store hears that all is delivered only when something was", async () => {
  // Takes the place of the platform's own `settled`, so the test can see when it is called.
  const settled = vi.fn();
  road = await startClient({ host: { ...browser, settled }, paymentKey: "a key" });
  await road.server!.players("ann");
  await toLobby();
  PaidOrders.askForAll();
  await road.text("没有找到未到账的订单");
  expect(settled).not.toHaveBeenCalled();
  // The award list is empty, yet the order is answered with OK; that is enough for the store to be
  // told.
  const paid = { order: "1", code: ErrNo.OK, award_info: [] };
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_CHARGE_EXCHANGE, paid);
  expect(settled).toHaveBeenCalled();
});
