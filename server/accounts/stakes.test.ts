import Libsql from "libsql";
import { describe, expect, it } from "vitest";
import { VirtualClock } from "#engine/core/virtual-clock";
import { NetId, ShopMType } from "#protocol/const";
import { TEST_GAMES, TestRoom } from "../../tests/family";
import { HighCardId } from "../../tests/high-card/messages";
import { Database } from "../data/database";
import { wares } from "../economy/wares";
import { goldRoomsOf } from "../rooms/gold";
import type { Guest } from "../testing/guest";
import { startServer } from "../testing/server";

const [NOVICE, SECOND] = goldRoomsOf(TEST_GAMES, 1).map(({ id }) => id);
/** A clock for a week costs 10,000 gold, and everybody begins with 30,000. */
const clockForAWeek = wares.find(({ product }) => product.mtype === ShopMType.eShopClock)!.product.id;
const buy = (guest: Guest, order: string) =>
  guest.ask(NetId.C2S_EXCHANGE, { id: clockForAWeek, order }, NetId.S2C_EXCHANGE);
const match = (guest: Guest, room_type = NOVICE) =>
  guest.ask(NetId.C2S_ROOM_MATCH, { room_type }, NetId.S2C_ROOM_MATCH);
const gold = (guest: Guest): number => guest.last(NetId.S2C_LOAD_USER_DATA)!.gold;
const AT_STAKE = { msg: "您的金币场对局还没有结束，金币暂时不能使用" };

/** Two servers, each with its own clock, on tables that others use too. */
function twoServers() {
  const connection = new Libsql(":memory:");
  const database = new Database({ connect: () => connection, isRemote: true });
  const [here, there] = [1, 2].map((name) =>
    startServer({ database, clock: new VirtualClock(), name: `${name}` }),
  );
  return { here: here!, there: there! };
}

describe("gold that a player plays for", () => {
  it("is looked at again when the cards are dealt", async () => {
    const town = startServer();
    const [ann, bob, cat] = (await town.players("ann", "bob", "cat")) as [Guest, Guest, Guest];
    for (const one of [ann, bob, cat]) await match(one, SECOND);
    await bob.hear(TestRoom.JOINED);
    await town.clock.run(10);
    for (const order of ["1", "2", "3"]) await buy(bob, order);
    expect(gold(bob)).toBe(0);
    for (const one of [ann, bob, cat]) one.say(NetId.C2S_READY);
    expect(await bob.hear(NetId.S2C_JOIN_ROOM_RECV)).toMatchObject({ msg: "金币不足，已离开牌桌" });
    expect(await bob.hear(NetId.S2C_LEAVE_ROOM)).toMatchObject({ reason: "L3" });
    // The others play with a bot.
    const { gains } = await ann.hear(HighCardId.ROUND_END);
    expect(gains).toHaveLength(3);
    expect(gold(bob)).toBe(0);
  });

  it("is looked at again when the match begins", async () => {
    const town = startServer();
    const [ann] = (await town.players("ann")) as [Guest];
    await match(ann, SECOND);
    for (const order of ["1", "2", "3"]) await buy(ann, order);
    ann.heard = [];
    expect(await ann.hear(NetId.S2C_ROOM_MATCH)).toMatchObject({ code: "e1", msg: "金币不足" });
    await town.clock.run(20_000);
    expect(ann.last(TestRoom.JOINED)).toBeUndefined();
  });

  it("can't be spent until the round is over, on no server, and is played for once", async () => {
    const { here, there } = twoServers();
    const [ann] = (await here.players("ann")) as [Guest];
    await match(ann);
    await ann.hear(TestRoom.JOINED);
    ann.say(NetId.C2S_READY);
    await ann.hear(HighCardId.DEAL);
    expect(await buy(ann, "1")).toMatchObject(AT_STAKE);

    const ann2 = there.guest("ann");
    await ann2.logIn();
    expect(await buy(ann2, "2")).toMatchObject(AT_STAKE);
    // Asking again would only start some match later on.
    expect(await match(ann2)).toMatchObject({ ...AT_STAKE, code: "e3" });
    // What costs diamonds can be had.
    const byDiamonds = wares.find(({ product }) => product.mtype === ShopMType.eGoldGetDiamond)!.product.id;
    const { code } = await ann2.ask(NetId.C2S_EXCHANGE, { id: byDiamonds, order: "3" }, NetId.S2C_EXCHANGE);
    expect(code).toBe("ok");

    await here.clock.run(120_000);
    expect(await buy(ann2, "4")).toMatchObject({ code: "ok" });
    const { sum } = here.database.get<{ sum: number }>`SELECT sum(gold) AS sum FROM ledger`!;
    expect(gold(ann2)).toBe(sum);
  });

  it("is free again a minute after the server was killed", async () => {
    const { here, there } = twoServers();
    const [ann] = (await here.players("ann")) as [Guest];
    await match(ann);
    await ann.hear(TestRoom.JOINED);
    ann.say(NetId.C2S_READY);
    await ann.hear(HighCardId.DEAL);
    // From here on its time stands still.
    const ann2 = there.guest("ann");
    await ann2.logIn();
    expect(await match(ann2)).toMatchObject(AT_STAKE);
    await there.clock.run(90_000);
    expect(await match(ann2)).toMatchObject({ code: "ok" });
    expect(await buy(ann2, "1")).toMatchObject({ code: "ok" });
  });
});

describe("a login on another server", () => {
  it.each<[string, (guest: Guest) => void]>([
    ["pays", (guest) => guest.say(NetId.C2S_EXCHANGE, { id: clockForAWeek, order: "1" })],
    ["plays for gold", (guest) => guest.say(NetId.C2S_ROOM_MATCH, { room_type: NOVICE })],
    ["claims something", (guest) => guest.say(NetId.C2S_SIGN_IN)],
  ])("ends the one before when it %s", async (_, act) => {
    const { here, there } = twoServers();
    const [ann] = (await here.players("ann")) as [Guest];
    const ann2 = there.guest("ann");
    await ann2.logIn();
    ann.heard = [];
    act(ann);
    await here.clock.run(100);
    expect(ann.heard).toMatchObject([{ netId: NetId.S2C_LOGIN, data: { code: "kick" } }]);
    expect(gold(ann2)).toBe(30_000);
    expect(await buy(ann2, "2")).toMatchObject({ code: "ok" });
  });

  it("finds the purse as it was left there", async () => {
    const { here, there } = twoServers();
    const [ann] = (await here.players("ann")) as [Guest];
    const ann2 = there.guest("ann");
    await ann2.logIn();
    for (const order of ["1", "2", "3"]) await buy(ann2, order);
    await ann.logIn();
    expect(gold(ann)).toBe(0);
    expect(await buy(ann, "4")).toMatchObject({ code: "e1" });
    expect(await match(ann, SECOND)).toMatchObject({ code: "e1" });
  });
});
