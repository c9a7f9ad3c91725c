/*
 * Checks matches for gold from the request to the payment, and the arithmetic of `settle` by
 * itself. A guest asks with `room_type`, which is either a level's own number from `levelsOf` or a
 * negative code such as -1, where the server picks the level. The table then comes as a `JOINED`
 * message. Tests that need a certain purse write it straight into the database and log in again
 * before they play.
 */
import { describe, expect, it } from "vitest";
import type { Body } from "#protocol/codec";
import { NetId } from "#protocol/const";
import { TEST_GAMES, TestRoom } from "../../tests/family";
import { HighCardId } from "../../tests/high-card/messages";
import type { Guest } from "../testing/guest";
import { startServer } from "../testing/server";
import { LEVELS, settle } from "./gold";

const JOINED = TestRoom.JOINED;
const RESULT = HighCardId.ROUND_END;
const GAME = { game_type: TEST_GAMES, sub_type: 1 };

const levelsOf = async (guest: Guest, game: Body = GAME) =>
  (await guest.ask(NetId.C2S_GOLD_ROOM_CNF, game, NetId.S2C_GOLD_ROOM_CNF)).data as Body[];
/** How many play at each level. Whoever names the game more than once is told once. */
const people = async (guest: Guest): Promise<number[]> => {
  const request = { game_list: Array(100).fill(GAME) };
  const { online_num } = await guest.ask(NetId.C2S_TOTAL_ONLINE_NUM, request, NetId.S2C_TOTAL_ONLINE_NUM);
  expect(online_num).toHaveLength(1);
  return online_num[0].rooms.map(({ people_num }: Body) => people_num);
};
const gold = (guest: Guest): number => guest.last(NetId.S2C_LOAD_USER_DATA)!.gold;

describe("a match for gold", () => {
  it("seats bots beside a player who waits alone, plays to the end and pays", async () => {
    const { clock, players } = startServer();
    const [ann] = (await players("ann")) as [Guest];
    const [novice] = await levelsOf(ann);
    expect(novice).toMatchObject({ params: { ...GAME, lvl: 0, min: LEVELS[0]!.min, base: LEVELS[0]!.base } });
    const before = gold(ann);

    const request = { room_type: novice!.cnf_id };
    expect(await ann.ask(NetId.C2S_ROOM_MATCH, request, NetId.S2C_ROOM_MATCH)).toMatchObject({ code: "ok" });
    expect(await ann.ask(NetId.C2S_ROOM_MATCH, request, NetId.S2C_ROOM_MATCH)).toMatchObject({ code: "o1" });
    const table = await ann.hear(JOINED);
    expect(table).toMatchObject({
      roomInfo: { table_type: 2, base: LEVELS[0]!.base, status: 2 },
      cnf: { cnf_id: novice!.cnf_id, count_limit: 3, lvl: 0 },
      selfInfo: { name: "ann", score: before, isrobot: false, lon: 0, lat: 0 },
      othersInfo: [{ isrobot: true }, { isrobot: true }],
    });
    expect(table.othersInfo[0].name).not.toBe(table.othersInfo[1].name);
    // Three sit at the table, but the two bots aren't counted.
    expect(await people(ann)).toEqual([1, 0, 0, 0, 0]);

    // She never moves: the server plays for her.
    ann.say(NetId.C2S_READY);
    const { gains } = await ann.hear(RESULT);
    // `gold` reads the last user data that has come, so whatever follows the result gets a moment
    // to arrive.
    await clock.run(10);
    const own = gains[table.selfInfo.index - 1];
    expect(Math.abs(own)).toBeGreaterThan(0);
    expect(gold(ann)).toBe(before + own);
    expect(await people(ann)).toEqual([0, 0, 0, 0, 0]);

    // "Next round" names no game.
    await ann.ask(NetId.C2S_ROOM_MATCH, { room_type: -3 }, NetId.S2C_ROOM_MATCH);
    // The first table is still among the messages heard, so the second `JOINED` has to be counted;
    // `last` would be content with the old one.
    await clock.until(() => ann.heard.filter(({ netId }) => netId === JOINED).length === 2, "the next table");
  });

  it("brings players together without waiting when there are enough, and can't be left", async () => {
    const { clock, players } = startServer();
    const three = (await players("ann", "bob", "cat")) as [Guest, Guest, Guest];
    for (const one of three) one.say(NetId.C2S_ROOM_MATCH, { room_type: -1, ...GAME });
    await clock.run(100);
    expect(new Set(three.map((one) => one.last(JOINED)?.roomInfo.room_id)).size).toBe(1);
    const refusal = await three[0].ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_ERROR);
    expect(refusal.data.msg).toBe("游戏进行中，不能离开");
  });

  // Each row gives her gold, one of her cards, what the round brings and how the notice puts it.
  // Without gold a lost round costs 0, since `settle` takes no more than a loser has. The loss is
  // written with a real minus sign, not a hyphen.
  it.each([
    ["has won", 30_000, 0x3d, 100, "+100"],
    ["has lost", 30_000, 0x01, -50, "−50"],
    ["had nothing to lose", 0, 0x01, 0, "不变"],
  ])("tells who was away when it ended, and %s, how much", async (_, before, card, gain, told) => {
    const { clock, database, players, guest, stack } = startServer();
    const [ann] = (await players("ann")) as [Guest];
    database.run`UPDATE accounts SET gold = ${before}`;
    await ann.logIn();
    // Two bots sit before her.
    stack(0x03, 0x13, 0x23, 0x04, 0x14, 0x24, card, 0x02, 0x12);
    ann.say(NetId.C2S_ROOM_MATCH, { room_type: -1, ...GAME });
    // The cards have to be dealt before she goes: whoever leaves earlier is just forgotten, and
    // there would be nothing to tell.
    await ann.hear(HighCardId.DEAL);
    ann.line.close();
    await clock.run(180_000);
    const read = async () => {
      const back = guest("ann").stayAwake();
      expect(await back.logIn()).toMatchObject({ room_id: 0 });
      await clock.run(5000);
      return [gold(back) - before, back.last(NetId.S2C_JOIN_ROOM_RECV)?.msg];
    };
    expect(await read()).toEqual([gain, `您离开的那一局已结束：金币${told}`]);
    // The second login finds the same gold and no notice: neither the payment nor the message
    // comes twice.
    expect(await read()).toEqual([gain, undefined]);
  });

  it("is on the level that the player has chosen last", async () => {
    const { clock, players } = startServer();
    const [ann] = (await players("ann")) as [Guest];
    const [novice, beginner] = await levelsOf(ann);
    for (const { cnf_id } of [novice!, beginner!])
      expect(await ann.ask(NetId.C2S_ROOM_MATCH, { room_type: cnf_id }, NetId.S2C_ROOM_MATCH)).toMatchObject({
        code: "ok",
      });
    // Asking for the same level again is answered with o1, but another level is accepted and
    // replaces the first. Ten seconds are enough for a table to come, and it must be the only one.
    await clock.run(10_000);
    const tables = ann.heard.filter(({ netId }) => netId === JOINED);
    expect(tables.map(({ data }) => (data as Body).cnf.cnf_id)).toEqual([beginner!.cnf_id]);
  });

  // `last` is an index into the levels, left out for whoever has no last level. Gold alone doesn't
  // decide: 62000 is enough for level 2, which begins at 60000, but leads there only with `last:
  // 2`, and 10000 leads to level 0 although level 1 begins there. 90000 stays on level 0, below
  // its limit of 100000, while 50000 is too little for level 2 and falls to 1.
  it.each<[who: string, account: { gold: number; novice?: number; last?: number }, lvl: number]>([
    ["a novice with all gifts", { gold: 62_000, novice: 1 }, 0],
    ["a novice who was led upwards once", { gold: 62_000, novice: 1, last: 2 }, 0],
    ["a player who could afford more", { gold: 62_000 }, 1],
    ["a player on the edge of a level", { gold: 10_000 }, 0],
    ["a new player who has bought gold on the first level", { gold: 30_000 + 60_000, last: 0 }, 0],
    ["a player who still fits where they were", { gold: 62_000, last: 2 }, 2],
    ["a player who has fallen below their last level", { gold: 50_000, last: 2 }, 1],
    ["the richest", { gold: 9_000_000, last: 0 }, 4],
  ])("takes %s (%j) to level %i", async (_, { gold, novice = 0, last }, lvl) => {
    const { database, players, guest } = startServer();
    const [ann] = (await players("ann")) as [Guest];
    const levels = await levelsOf(ann);
    const level = last === undefined ? null : levels[last]!.cnf_id;
    ann.line.close();
    database.run`UPDATE accounts SET gold = ${gold}, novice = ${novice}, level = ${level}`;
    const back = guest("ann");
    await back.logIn();
    back.say(NetId.C2S_ROOM_MATCH, { room_type: -1, ...GAME });
    expect((await back.hear(JOINED)).cnf.lvl).toBe(lvl);
  });

  it("on a level for weaker players is refused with the one to which the next press leads", async () => {
    const { database, players, guest } = startServer();
    const [ann] = (await players("ann")) as [Guest];
    const [novice] = await levelsOf(ann);
    ann.line.close();
    // Exactly the limit of the first level is already too much, because the gold has to be below
    // it. Level 1 takes 10000 up to 300000, so both the question and the next press lead there.
    database.run`UPDATE accounts SET gold = 100000`;
    const back = guest("ann");
    await back.logIn();
    const request = { room_type: novice!.cnf_id };
    const { code, msg } = await back.ask(NetId.C2S_ROOM_MATCH, request, NetId.S2C_ROOM_MATCH);
    expect([code, msg]).toEqual(["e2", "您的金币超过了新手场的上限，要去初级场（底分50）吗？"]);
    back.say(NetId.C2S_ROOM_MATCH, { room_type: -1, ...GAME });
    expect((await back.hear(JOINED)).cnf).toMatchObject({ lvl: 1, base: 50 });
  });

  it("forgets players who have gone before it begins", async () => {
    const { clock, players } = startServer();
    const [ann, bob] = (await players("ann", "bob")) as [Guest, Guest];
    for (const one of [ann, bob]) one.say(NetId.C2S_ROOM_MATCH, { room_type: -1, ...GAME });
    await clock.run(100);
    // Two of three are waiting, so there is no table yet when Ann goes. Bob then gets two bots,
    // and she keeps no chair.
    ann.line.close();
    const table = await bob.hear(JOINED);
    expect(table.othersInfo.map(({ isrobot }: Body) => isrobot)).toEqual([true, true]);
  });

  it.each<[string, Body, Body]>([
    ["a level for richer players", { level: 4 }, { code: "e1" }],
    ["a game without a server side", { room_type: -1, game_type: 18, sub_type: 19 }, { msg: "暂未开放" }],
    ["a level that doesn't exist", { room_type: 5 }, { msg: "暂未开放" }],
    ["a next round without a first", { room_type: -3 }, { code: "o2" }],
    ["nonsense", { room_type: -9 }, { msg: "操作无效" }],
  ])("is refused for %s", async (_, request, reply) => {
    const { players } = startServer();
    const [ann] = (await players("ann")) as [Guest];
    // `level` is only the test's own index: the number that the request needs has to be asked from
    // the server first.
    const { level, ...body } = request;
    if (level) body.room_type = (await levelsOf(ann))[level]!.cnf_id;
    expect(await ann.ask(NetId.C2S_ROOM_MATCH, body, NetId.S2C_ROOM_MATCH)).toMatchObject(reply);
  });
});

describe("settling", () => {
  // Points, purses, gains and, in the last row, the most that each may win, all at a base of 10.
  // There the losers owe 20 and 40, and the shares are 50 and 10. The first winner may keep 30, so
  // 20 go back by what was owed, 7 and 13, and the losers pay 13 and 27. Where 10 are shared 2 to
  // 1, the first gets 6.67 rounded to 7 and the second the remaining 3.
  it.each([
    ["everybody pays", [3, -1, -2], [500, 500, 500], [30, -10, -20]],
    ["nobody pays more than they have", [3, -1, -2], [500, 4, 500], [24, -4, -20]],
    ["winners share what was paid", [2, 1, -3], [0, 0, 10], [7, 3, -10]],
    ["nobody has anything", [1, -1], [0, 0], [0, 0]],
    ["points with decimals", [0.1, 0.2, -0.3], [0, 0, 100], [1, 2, -3]],
    ["a draw", [0, 0], [9, 9], [0, 0]],
    ["nobody wins more than they may", [5, 1, -2, -4], [90, 90, 90, 90], [30, 10, -13, -27], [30, 30, 0, 0]],
  ])("%s", (_, points, purses, gains, most?: number[]) => {
    expect(settle(points, 10, purses, most)).toEqual(gains);
  });
});
