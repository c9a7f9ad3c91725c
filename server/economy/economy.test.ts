/*
 * Plays guests against a whole server and checks that gold and diamonds move exactly as its
 * answers say. A guest asks with one message and waits for the reply; the purse is then read from
 * the last user data sent to that guest, so a check sees what a client would see. What costs money
 * takes three steps in order: get an order, let the trial store pay it, claim it. Tests run the
 * clock themselves, which brings about new days, expiry and late payments.
 */
import { describe, expect, it } from "vitest";
import { VirtualClock } from "#engine/core/virtual-clock";
import { seeded } from "#games/shared/random";
import type { ShopProduct } from "#protocol/bodies/economy";
import type { Award } from "#protocol/bodies/lobby";
import type { Body } from "#protocol/codec";
import { type MessageId, NetId, PropNo, ServerPath, ShopMType } from "#protocol/const";
import { TEST_GAMES, TestRoom } from "../../tests/family";
import { HighCardId } from "../../tests/high-card/messages";
import { Database } from "../data/database";
import { goldRoomsOf } from "../rooms/gold";
import type { Guest } from "../testing/guest";
import { startServer } from "../testing/server";

const DAY_MS = 86_400_000;
const record = (guest: Guest): Body => guest.last(NetId.S2C_LOAD_USER_DATA)!;
/**
 * Gold comes first and diamonds second. The random test changes its expected purses by these
 * positions, so the order must stay.
 */
const purse = (guest: Guest) => [record(guest).gold, record(guest).card];

/** All that is for sale, as a client hears it. */
async function catalogue(guest: Guest): Promise<ShopProduct[]> {
  // The list of tabs is itself JSON inside a field of the answer, and so is the content of each
  // tab below.
  const { dict_key } = await guest.ask(NetId.C2S_SHOP_DICT_KEY, {}, NetId.S2C_SHOP_DICT_KEY);
  const tabs = [];
  for (const { mtype } of JSON.parse(dict_key))
    tabs.push(await guest.ask(NetId.C2S_SHOP_KEY_DATA, { mtype }, NetId.S2C_SHOP_KEY_DATA));
  return tabs.flatMap(({ key_data }) => JSON.parse(key_data).value);
}

/**
 * Without an order number of its own, a second purchase repeats order "1" and is answered as that
 * order. A test that wants a new purchase has to pass another number.
 */
const buy = (guest: Guest, id: unknown, order = "1"): Promise<Body> =>
  guest.ask(NetId.C2S_EXCHANGE, { id, order }, NetId.S2C_EXCHANGE);

/**
 * Each entry holds the arguments of guest.ask in their order, so that one can be spread straight
 * into the call.
 */
const CLAIMS: readonly (readonly [MessageId, Body, MessageId])[] = [
  [NetId.C2S_SIGN_IN, {}, NetId.S2C_SIGN_IN],
  [NetId.C2S_DAILY, { dailyType: 2 }, NetId.S2C_DAILY],
  [NetId.C2S_DRAW_MAIL, { mtype: 2 }, NetId.S2C_DRAW_MAIL],
];

/** Pays for something, and gives back the order. */
async function pay(
  town: ReturnType<typeof startServer>,
  guest: Guest,
  product_id: number,
  exchange_id = 0,
): Promise<{ order: string; paid: Body }> {
  // The order number ties the steps together: the store pays it, and the claim then names it.
  // Claimed before the payment has counted, it would be refused.
  const { order } = await guest.ask(NetId.C2S_SHOP_ORDER, { product_id, exchange_id }, NetId.S2C_SHOP_ORDER);
  town.pay(order);
  return { order, paid: await guest.ask(NetId.C2S_CHARGE_EXCHANGE, { order }, NetId.S2C_CHARGE_EXCHANGE) };
}

// Keeps its own account of each purse from the answers alone and compares it with the server's
// after every step. The seed fixes the choices made here, so a failure can be repeated.
it("players have exactly what they have been told, over restarts of the server", async () => {
  const database = new Database();
  const random = seeded(11);
  const pick = <T>(list: readonly T[]): T => list[Math.floor(random() * list.length)]!;
  let town = startServer({ database });
  let players = await town.players("ann", "bob", "cat");
  const products = await catalogue(players[0]!);
  // Each purse is a new array, which the steps below change in place through `own`.
  const expected = players.map((guest) => purse(guest));
  const orders = players.map(() => new Map<string, ShopProduct>());
  const outcomes = { bought: 0, again: 0, claimed: 0, refused: 0, played: 0 };

  for (let step = 0; step < 600; step++) {
    const who = Math.floor(random() * players.length);
    const guest = players[who]!;
    const own = expected[who]!;
    // Adds up only awards in a currency: 2 is gold, at position 0, and the other goes to the
    // diamonds at position 1. Awards of things have no currency and leave the purse as it is.
    const take = (awards: readonly Award[] = []) => {
      for (const { award_currency_id, award_num } of awards)
        if (award_currency_id) own[award_currency_id === 2 ? 0 : 1]! += award_num;
    };
    const dice = random();
    // Of 600 steps about half buy, 35% claim, 5% play a game, 8% let eight hours pass and 2%
    // restart the server, which makes some twelve restarts.
    if (dice < 0.5) {
      // Now and then an earlier order is sent once more with its own product, as by a client that
      // missed the answer. A new order takes the step as its number, which no other step has.
      const again = random() < 0.3 && orders[who]!.size > 0;
      const [order, product] = again ? pick([...orders[who]!]) : [`${step}`, pick(products)];
      const { code, award_info } = await buy(guest, product.id, order);
      // A repeated order is also answered "ok" with its awards, but nothing may be booked for it
      // here, or the expected purse would be charged and filled twice.
      const isNew = code === "ok" && !again;
      if (isNew) {
        orders[who]!.set(order, product);
        own[product.currency_id === 2 ? 0 : 1]! -= product.price;
        take(award_info);
      }
      outcomes[code !== "ok" ? "refused" : again ? "again" : "bought"]++;
    } else if (dice < 0.85) {
      // Claims answer with a flat list of awards or with a list of lists. A refusal may have
      // neither, hence the empty defaults.
      const { code, award_info = [], award_infos = [] } = await guest.ask(...pick(CLAIMS));
      take([...award_info, ...award_infos.flat()]);
      outcomes[code === "ok" ? "claimed" : "refused"]++;
    } else if (dice < 0.9) {
      const game = { room_type: -1, game_type: TEST_GAMES, sub_type: 1 };
      // Leaves no table or round messages of earlier games in the list, so the waits below are
      // about this game. The user data must stay, because purse reads the last of them.
      guest.heard = guest.heard.filter(({ netId }) => netId === NetId.S2C_LOAD_USER_DATA);
      await guest.ask(NetId.C2S_ROOM_MATCH, game, NetId.S2C_ROOM_MATCH);
      const { selfInfo } = await guest.hear(TestRoom.JOINED);
      guest.say(NetId.C2S_READY);
      // Seats count from 1 but the gains from 0, so seat 1 reads gains[0]. A loss is negative and
      // lowers the expected gold.
      own[0]! += (await guest.hear(HighCardId.ROUND_END)).gains[selfInfo.index - 1];
      outcomes.played++;
    } else if (dice < 0.98) await town.clock.run(DAY_MS / 3);
    else {
      // Only the database and the clock outlive the restart. The guests are made anew in the same
      // order, since `expected` and `orders` go by position.
      town.server.close();
      town = startServer({ database, clock: town.clock, seed: step });
      players = players.map(({ name }) => town.guest(name));
      for (const one of players) await one.logIn();
    }
    await town.clock.run(10);
    // All three purses are compared, not just that of the player whose turn it was, so a change
    // that reaches the wrong player fails too.
    expect(players.map((one) => purse(one))).toEqual(expected);
  }
  // Every kind of outcome must have come up at least eleven times; otherwise a server that refused
  // everything could pass.
  expect(Math.min(...Object.values(outcomes))).toBeGreaterThan(10);
});

describe("the shop", () => {
  it("sells nothing that the player can't pay, has for good, or that isn't there", async () => {
    const [ann] = (await startServer().players("ann")) as [Guest];
    const products = await catalogue(ann);
    const forever = products.find(
      ({ prop_id, name }) => prop_id === PropNo.ePropClock1 && name.includes("永久"),
    )!;
    // A new player has 100 diamonds, so a price above 160 is out of reach.
    const dear = products.find(({ price, currency_id }) => currency_id === 1 && price > 160)!;
    // All four attempts use order "1", yet each gets its own message: a refused purchase doesn't
    // use up the number.
    for (const [id, msg] of [
      [dear.id, "钻石不足"],
      [forever.id, "金币不足"],
      [1, "该商品暂时不能购买"],
      ["all", "操作无效"],
    ] as const)
      expect(await buy(ann, id)).toMatchObject({ msg });
    expect(purse(ann)).toEqual([30_000, 100]);
  });

  it("knows an order by its number, whatever else it says", async () => {
    const [ann] = (await startServer().players("ann")) as [Guest];
    const products = await catalogue(ann);
    const gold = products.find(({ mtype }) => mtype === ShopMType.eGoldGetDiamond)!;
    const clock = products.find(({ mtype }) => mtype === ShopMType.eShopClock)!;
    expect(await buy(ann, gold.id)).toMatchObject({ code: "ok" });
    // The number already belongs to the gold, so another product under it is refused instead of
    // being sold or answered as the old order.
    expect(await buy(ann, clock.id)).toMatchObject({ code: "e2", msg: "订单号已用于其它商品" });
    expect(await buy(ann, gold.id)).toMatchObject({ code: "ok" });
    expect(await buy(ann, gold.id, "a\0b")).toMatchObject({ code: "e2", msg: "操作无效" });
    // Ten diamonds became 10,000 gold once. Had the repeated order been booked as well, this would
    // be 50,000 and 80.
    expect(purse(ann)).toEqual([40_000, 90]);
  });

  it("lets players wear what they have bought until it runs out; friends see it at the table", async () => {
    const { clock, players, openRoom } = startServer();
    const [ann, bob] = (await players("ann", "bob")) as [Guest, Guest];
    const week = (await catalogue(ann)).find(({ prop_id }) => prop_id === PropNo.ePropHead1)!;
    const wear = (value: number) => ({ data: [{ name: "headk", value }] });
    expect(await ann.ask(NetId.C2S_SET_USER_SKIN, wear(PropNo.ePropHead1), NetId.S2C_ERROR)).toMatchObject({
      data: { msg: "您还没有这件装扮" },
    });
    await buy(ann, week.id);
    // No time has passed on the clock since the purchase, so the full 604,800 seconds are left.
    expect(ann.last(NetId.S2C_USER_PROP_UPDATE)!.user_prop_data).toMatchObject([
      { prop_id: PropNo.ePropHead1, valid_seconds: 7 * 86_400 },
    ]);
    await ann.ask(NetId.C2S_SET_USER_SKIN, wear(PropNo.ePropHead1), NetId.S2C_LOAD_USER_DATA);
    const skin = JSON.stringify({ headk: PropNo.ePropHead1 });
    expect(record(ann)).toMatchObject({ skin });
    await openRoom([ann, bob], { count_limit: 2 });
    expect(bob.last(TestRoom.JOINED)).toMatchObject({ othersInfo: [{ name: "ann", skin }] });

    await clock.run(7 * DAY_MS);
    // After exactly seven days the head has run out. Entering the hall must send fresh user data
    // before the daily show, as record would otherwise still find the old skin.
    await ann.ask(NetId.C2S_ENTER_HALL, {}, NetId.S2C_GET_DAILY_SHOW);
    expect(record(ann).skin).toBe("{}");
  });
});

describe("payments", () => {
  it("bring what was ordered, once, and only to who has ordered it", async () => {
    const town = startServer({ paymentKey: "a key" });
    const [ann, bob] = (await town.players("ann", "bob")) as [Guest, Guest];
    const diamonds = (await catalogue(ann)).find(({ mtype }) => mtype === 5)!;
    const { order, paid } = await pay(town, ann, diamonds.id);
    expect(paid).toMatchObject({ code: "ok", order, award_info: [{ award_name: "钻石", award_num: 60 }] });
    const sendAgain = (guest: Guest, body: unknown) =>
      guest.ask(NetId.C2S_CHARGE_EXCHANGE, { order: body }, NetId.S2C_CHARGE_EXCHANGE);
    expect(await sendAgain(ann, order)).toMatchObject({ code: "ok" });
    expect(purse(ann)).toEqual([30_000, 160]);
    // An order starts with its owner's uid in base 36, up to the first underscore. This one names
    // bob but keeps the rest of ann's, and must not pass as his.
    const bobs = order.replace(/^[^_]+/, bob.last(NetId.S2C_LOAD_USER_DATA)!.uid.toString(36));
    for (const wrong of [order, bobs, order.slice(0, -25), "", 7])
      expect((await sendAgain(bob, wrong)).code).not.toBe("ok");
    expect(purse(bob)).toEqual([30_000, 100]);
  });

  it("are worth their price, also when several orders were open for what there is once", async () => {
    const town = startServer({ paymentKey: "a key" });
    const [ann] = (await town.players("ann")) as [Guest];
    const { product } = await ann.ask(NetId.C2S_GIFT_PACK_ICE_INFO, {}, NetId.S2C_GIFT_PACK_ICE_INFO);
    const request = { product_id: product.id, exchange_id: 0 };
    // All four orders are opened before any is paid, so each is accepted while the player doesn't
    // have the pack yet.
    const orders = [];
    for (let i = 0; i < 4; i++)
      orders.push((await ann.ask(NetId.C2S_SHOP_ORDER, request, NetId.S2C_SHOP_ORDER)).order);
    for (const order of orders) town.pay(order);
    const told = [];
    // Each answer is lost once.
    for (const order of [...orders, ...orders]) {
      const { code, award_info } = await ann.ask(
        NetId.C2S_CHARGE_EXCHANGE,
        { order },
        NetId.S2C_CHARGE_EXCHANGE,
      );
      told.push([code, award_info.length, award_info.at(-1).award_num]);
    }
    const diamonds = ["ok", 1, 60];
    // The first order brings the pack with its four awards. The other three can't bring it again
    // and give 60 diamonds each instead.
    expect(told.slice(0, 4)).toEqual([["ok", 4, 1], diamonds, diamonds, diamonds]);
    expect(told.slice(4)).toEqual(told.slice(0, 4));
    // The pack accounts for 60,000 gold and 60 diamonds, the other orders for 180 diamonds. The
    // second round of claims has added nothing.
    expect(purse(ann)).toEqual([90_000, 100 + 60 + 3 * 60]);
  });

  it("count when a store says so, in time, late or twice, and never for another price", async () => {
    const town = startServer({ paymentKey: "a key" });
    const [ann, bob] = (await town.players("ann", "bob")) as [Guest, Guest];
    const { id } = (await catalogue(ann)).find(({ mtype }) => mtype === 5)!;
    const trial = town.server.trial!;
    const order = async () =>
      (await ann.ask(NetId.C2S_SHOP_ORDER, { product_id: id, exchange_id: 0 }, NetId.S2C_SHOP_ORDER))
        .order as string;
    const claim = async (guest: Guest, body: Body) =>
      (await guest.ask(NetId.C2S_CHARGE_EXCHANGE, body, NetId.S2C_CHARGE_EXCHANGE)).code;

    const first = await order();
    // "e4" answers an order whose payment hasn't counted yet; the same order can still be claimed
    // later.
    expect(await claim(ann, { order: first })).toBe("e4");
    expect(() => trial.pay(first, 1)).toThrow("支付金额不符");
    trial.mood = "twice";
    town.pay(first);
    expect([await claim(ann, { order: first }), purse(ann)]).toEqual(["ok", [30_000, 160]]);

    trial.mood = "late";
    const second = await order();
    town.pay(second);
    expect(await claim(ann, { order: second })).toBe("e4");
    // Until the late notice arrives, the claim gets the same answer as an unpaid order. Twenty
    // seconds are enough for it to come.
    await town.clock.run(20_000);
    expect([await claim(ann, { order: second }), purse(ann)]).toEqual(["ok", [30_000, 220]]);

    // Only the device has heard of it, and another player has that by now.
    trial.mood = "never";
    const receipt = `${town.pay(await order())} ${"more".repeat(5000)}`;
    // Bob hands in the receipt, but the payment goes to whoever ordered: his purse stays the same,
    // and ann is told when she next enters the hall.
    await bob.ask(NetId.C2S_CHARGE_EXCHANGE, { order: "", code: receipt }, NetId.S2C_CHARGE_EXCHANGE);
    expect(purse(bob)).toEqual([30_000, 100]);
    await ann.ask(NetId.C2S_ENTER_HALL, {}, NetId.S2C_CHARGE_EXCHANGE);
    expect(purse(ann)).toEqual([30_000, 280]);

    const notice = { method: "POST", body: `${town.pay(await order())} ${"more".repeat(5000)}` };
    const heard = await town.server.serve(new Request(`http://server${ServerPath.paid}`, notice));
    expect(heard?.status).toBe(200);
    await ann.ask(NetId.C2S_ENTER_HALL, {}, NetId.S2C_CHARGE_EXCHANGE);
    expect(purse(ann)).toEqual([30_000, 340]);

    // Nobody pays it any more.
    const old = await order();
    await town.clock.run(4 * DAY_MS);
    // After four days an unpaid order is refused with "e2", no longer put off with "e4".
    expect(await claim(ann, { order: old })).toBe("e2");
  });

  it("are not taken for what the player has had, and nothing is for sale without them", async () => {
    const town = startServer({ paymentKey: "a key" });
    const [ann] = (await town.players("ann")) as [Guest];
    const { product } = await ann.ask(NetId.C2S_GIFT_PACK_ICE_INFO, {}, NetId.S2C_GIFT_PACK_ICE_INFO);
    await pay(town, ann, product.id);
    const again = { product_id: product.id, exchange_id: 0 };
    expect(await ann.ask(NetId.C2S_SHOP_ORDER, again, NetId.S2C_SHOP_ORDER)).toMatchObject({
      msg: "您已经购买过了",
    });
    // It costs money, not nothing.
    expect(await buy(ann, product.id)).toMatchObject({ msg: "该商品暂时不能购买" });
    const [bob] = (await startServer().players("bob")) as [Guest];
    // Products without a currency are those that cost money. A server started without a payment
    // key must not list them.
    expect((await catalogue(bob)).filter(({ currency_id }) => !currency_id)).toEqual([]);
    expect(await buy(bob, product.id)).toMatchObject({ msg: "该商品暂时不能购买" });
  });

  it("a month card brings its gift every day until it ends, and more at the sign-in", async () => {
    const town = startServer({ paymentKey: "a key" });
    const { clock } = town;
    const [ann] = (await town.players("ann")) as [Guest];
    const card = (await catalogue(ann)).find(({ ext }) => ext === "1")!;
    await pay(town, ann, card.id);
    expect(ann.last(NetId.S2C_USER_MOON_CARD)).toMatchObject({ info: [{ moon_card_id: 1 }] });
    const claim = () =>
      ann.ask(NetId.C2S_GET_MOON_CARD_AWARD_DAILY, { moon_card_id: 1 }, NetId.S2C_GET_MOON_CARD_AWARD_DAILY);
    const codes = [];
    // The claims fall on days 0, 1, 29 and 30, two on each. The first succeeds up to day 29 and
    // the second never does, so the card lasts thirty days, counting the day it was bought.
    for (const days of [0, 1, 28, 1]) {
      await clock.run(days * DAY_MS);
      codes.push((await claim()).code, (await claim()).code);
    }
    expect(codes.map((code) => code === "ok")).toEqual([true, false, true, false, true, false, false, false]);
    await pay(town, ann, card.id);
    const signIn = await ann.ask(NetId.C2S_SIGN_IN, {}, NetId.S2C_SIGN_IN);
    expect(signIn.award_info).toMatchObject([{ award_name: "金币", award_num: 4000 }]);
  });
});

it("a player who has lost the gold for their level is offered enough of it", async () => {
  const town = startServer();
  const [ann] = (await town.players("ann")) as [Guest];
  const game = { room_type: goldRoomsOf(TEST_GAMES, 1)[1]!.id };
  town.stack(2, 3, 4, 0x3b, 0x3c, 0x3d);
  town.database.run`UPDATE accounts SET gold = 10000 WHERE account = 'ann'`;
  // The gold was changed directly in the database, so ann logs in again to go on with the new
  // amount.
  await ann.logIn();
  await ann.ask(NetId.C2S_ROOM_MATCH, game, NetId.S2C_ROOM_MATCH);
  await ann.hear(TestRoom.JOINED);
  ann.say(NetId.C2S_READY);
  const { items, gift_id_relegation } = await ann.hear(NetId.S2C_POPUP_FOR_RELIEF);
  expect(items[0]).toBe("relegation");
  expect(await buy(ann, gift_id_relegation)).toMatchObject({ code: "ok" });
  expect(record(ann).gold).toBeGreaterThan(20_000);
  // Needs a number of its own: under "1" the server would just repeat its earlier "ok".
  expect(await buy(ann, gift_id_relegation, "2")).toMatchObject({ msg: "该商品暂时不能购买" });
});

it("an advert after a game pays once, also where midnight lies between", async () => {
  // 15:59 UTC is 23:59 in China, where the players' day ends, so midnight falls between the two
  // claims.
  const { clock, database, players } = startServer({ clock: new VirtualClock(Date.UTC(2027, 0, 1, 15, 59)) });
  const [ann] = (await players("ann")) as [Guest];
  const { uid } = record(ann);
  database.run`INSERT INTO ledger (uid, time, reason, gold, card)
    VALUES (${uid}, ${clock.now() / 1000}, 'gold game 0', 500, 0)`;
  const claim = { typ: "coin", op: "ad_give_back_gold" };
  const answers = [];
  for (let time = 0; time < 2; time++) {
    answers.push(await ann.ask(NetId.C2S_ADD_GOLD_REQUEST, claim, NetId.S2C_ADD_GOLD_REQUEST));
    // The second claim comes 90 seconds after the game, within the 180 that are allowed. It is
    // therefore refused for having been paid, not for being late.
    await clock.run(90_000);
  }
  expect(answers).toMatchObject([{ code: "ok" }, { msg: "本局的奖励已经领取过了" }]);
});

it("three groups a day bring gold, whatever they are called", async () => {
  const { players, server } = startServer({ paymentKey: "a key" });
  const [ann] = (await players("ann")) as [Guest];
  // The trial endpoint turns a group's name into the encrypted data that a share ticket carries,
  // and the guest then hands that in like a client.
  const enter = async (ticket: string) => {
    const body = JSON.stringify({ ticket });
    const said = await server.serve(new Request("http://server/trial/group", { method: "POST", body }));
    const request = {
      owner_uid: record(ann).uid,
      share_ticket: JSON.stringify({ encryptedData: await said!.text(), iv: "" }),
      type: 0,
    };
    return (await ann.ask(NetId.C2S_ENTER_WX_SHARE_TICKET, request, NetId.S2C_ENTER_WX_SHARE_TICKET)).code;
  };
  const codes = [];
  // The names include the last printable ASCII character, the highest code point and an emoji. If
  // the daily count missed one of the first three, the fourth group would still be paid.
  for (const name of ["~ours", "牌友群", "\u{10FFFF}", "😀", "group"]) codes.push(await enter(name));
  expect(codes.map((code) => code === "ok")).toEqual([true, true, true, false, false]);
});
