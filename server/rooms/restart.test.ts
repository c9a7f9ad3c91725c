import { describe, expect, it, onTestFinished, vi } from "vitest";
import type { Body } from "#protocol/codec";
import { gameFamilies, NetId } from "#protocol/const";
import { TEST_GAMES, TestGame } from "../../tests/family";
import { HighCardId } from "../../tests/high-card/messages";
import type { Value } from "../data/database";
import type { Guest } from "../testing/guest";
import { KilledServer } from "../testing/killed-server";
import { startServer } from "../testing/server";

const { joined, rejoined } = gameFamilies.find(({ mainID }) => mainID === TEST_GAMES)!;

/** Ann's room, in which bob sits too. */
async function friends() {
  const server = new KilledServer({});
  onTestFinished(() => server.remove());
  const players = (await server.town.players("ann", "bob")) as [Guest, Guest];
  const room_id = await server.town.openRoom(players, { count_limit: 2, total_ju: 3 });
  /** Starts the server again. Ann and bob log in on it, one after the other. */
  const restart = async () => {
    server.restart(60_000);
    const back = ["ann", "bob"].map((name) => server.town.guest(name)) as [Guest, Guest];
    for (const one of back) await one.logIn();
    return back;
  };
  const dealt = async (one: Guest) => {
    await one.hear(HighCardId.DEAL);
    // What has changed at the seats is kept by now.
    await server.town.clock.run(1000);
  };
  return { server, players, room_id, restart, dealt };
}

const results = ({ heard }: Guest): Body[] =>
  heard.flatMap(({ netId, data }) => (netId === HighCardId.ROUND_END ? [data!] : []));

describe("a restart of the server", () => {
  it("costs friends no more than the round that runs", async () => {
    const { server, players, room_id, restart, dealt } = await friends();
    const [ann] = players;
    for (const one of players) one.playAlone();
    await server.town.clock.until(() => results(ann).length, "the first round ends");
    ann.heard = ann.heard.filter(({ netId }) => netId === HighCardId.ROUND_END);
    await dealt(ann);

    const back = await restart();
    const { gains, scores } = results(ann)[0]!;
    expect(back[0].last(rejoined)).toMatchObject({
      roomInfo: { room_id, cur_ju: 1 },
      selfInfo: { name: "ann", score: scores[0] },
      othersInfo: [{ name: "bob", score: scores[1] }],
    });
    // The round that was cut off is dealt again as soon as both are back.
    await back[0].hear(HighCardId.DEAL);
    expect(back[1].last(NetId.S2C_JOIN_ROOM_RECV)).toMatchObject({ msg: "服务器刚刚重启，本局重新发牌" });
    for (const one of back) one.playAlone();
    const { rounds } = await back[1].hear(HighCardId.MATCH_END);
    expect(rounds).toHaveLength(3);
    expect(rounds[0]).toEqual(gains);

    const [again] = await restart();
    expect(again.last(NetId.S2C_JOIN_ROOM_NEED)).toMatchObject({ room_id: 0 });
    const range = { stime: 0, etime: 2 ** 31 - 1, uid: 100_001 };
    const { logs } = await again.ask(NetId.C2S_ROOM_LOG, range, NetId.S2C_ROOM_LOG);
    expect(logs).toMatchObject([{ room_id, total_ju: 3 }]);
    for (const round_id of [1, 2, 3]) {
      const asked = { log_data_id: logs[0].id, round_id };
      const replay = await again.ask(NetId.C2S_ROUND_GAME_LOG, asked, NetId.S2C_ROUND_GAME_LOG);
      expect(replay).toMatchObject({ roomInfo: { cur_ju: round_id } });
      expect(replay.oplogs.at(-1).cmd).toBe(round_id === 3 ? HighCardId.MATCH_END : HighCardId.ROUND_END);
      again.heard = [];
    }
  });

  it("leaves friends who are in the middle of a match the time to come back", async () => {
    const { server, players, room_id } = await friends();
    for (const one of players) one.playAlone();
    await players[0].hear(HighCardId.ROUND_END);
    server.restart(60_000);
    await server.town.clock.run(7_000_000);
    expect(await server.town.guest("ann").logIn()).toMatchObject({ room_id });
  });

  it("keeps the room that waits for a friend", async () => {
    const server = new KilledServer({});
    onTestFinished(() => server.remove());
    const [ann] = (await server.town.players("ann", "bob")) as [Guest, Guest];
    const room_id = await server.town.openRoom([ann], { count_limit: 2, total_ju: 3 });
    ann.say(NetId.C2S_READY);
    await server.town.clock.run(1500);
    server.restart(60_000);
    const [again, bob] = ["ann", "bob"].map((name) => server.town.guest(name)) as [Guest, Guest];
    await again.logIn();
    await bob.logIn();
    expect(again.last(rejoined)).toMatchObject({
      roomInfo: { room_id, total_ju: 3 },
      selfInfo: { ready: 1 },
    });
    await bob.ask(NetId.C2S_JOIN_ROOM, { room_id }, joined);
    bob.say(NetId.C2S_READY);
    await again.hear(HighCardId.DEAL);
    expect(again.last(NetId.S2C_JOIN_ROOM_RECV)).toBeUndefined();
  });

  it("finds all that a round has brought, or nothing of it", async () => {
    const found = [];
    for (let changes = 0; found.at(-1) !== "1 1 1"; changes++) {
      const { server, players, dealt } = await friends();
      for (const one of players) one.say(NetId.C2S_READY);
      await dealt(players[0]);
      server.killAfter(changes);
      for (const one of players) one.playAlone();
      await server.town.clock.run(20_000);
      server.restart(0);
      const { database } = server;
      const { wins } = database.get<{ wins: number }>`SELECT sum(win) AS wins FROM accounts`!;
      const { rounds } = database.get<{ rounds: number }>`SELECT count(*) AS rounds FROM rounds`!;
      const { match } = database.get<{ match: string }>`SELECT match FROM rooms`!;
      found.push(`${wins} ${rounds} ${JSON.parse(match).round}`);
    }
    expect(found.length).toBeGreaterThan(4);
    expect(new Set(found.slice(0, -1))).toEqual(new Set(["0 0 0"]));
  });
});

describe("with a full disk", () => {
  function town() {
    const town = startServer();
    const { database } = town;
    const disk = { isFull: false };
    for (const name of ["run", "all"] as const) {
      const run = database[name].bind(database) as (...statement: unknown[]) => never;
      database[name] = (text: TemplateStringsArray, ...values: Value[]) => {
        if (disk.isFull && /^\s*(INSERT|UPDATE|DELETE)/.test(text[0]!))
          throw new Error("database or disk is full");
        return run(text, ...values);
      };
    }
    vi.spyOn(console, "error").mockImplementation(() => {});
    onTestFinished(() => void vi.restoreAllMocks());
    return { ...town, disk };
  }

  it("players log in, and friends play a round again that can't be kept", async () => {
    const { clock, disk, guest, players, openRoom, database } = town();
    const [ann, bob] = (await players("ann", "bob")) as [Guest, Guest];
    await openRoom([ann, bob], { count_limit: 2, total_ju: 1 });
    for (const one of [ann, bob]) one.say(NetId.C2S_READY);
    await ann.hear(HighCardId.DEAL);
    disk.isFull = true;
    for (const one of [ann, bob]) one.playAlone();
    expect(await ann.hear(NetId.S2C_JOIN_ROOM_RECV)).toMatchObject({
      msg: "服务器繁忙，本局作废，请重新开始",
    });
    expect(results(ann)).toEqual([]);
    const again = guest("ann");
    expect(await again.logIn()).not.toMatchObject({ room_id: 0 });
    disk.isFull = false;
    again.playAlone();
    await clock.until(() => results(bob).length, "the round is played again");
    expect(database.all`SELECT win, lose FROM accounts ORDER BY win`).toEqual([
      { win: 0, lose: 1 },
      { win: 1, lose: 0 },
    ]);
  });

  it("nobody reads that they have won gold", async () => {
    const { clock, disk, players, database } = town();
    const [ann] = (await players("ann")) as [Guest];
    ann.say(NetId.C2S_ROOM_MATCH, { room_type: -1, game_type: TEST_GAMES, sub_type: TestGame.HIGH_CARD });
    await ann.hear(joined);
    ann.say(NetId.C2S_READY);
    await ann.hear(HighCardId.DEAL);
    disk.isFull = true;
    ann.playAlone();
    await ann.hear(NetId.S2C_LEAVE_ROOM);
    expect(results(ann)).toEqual([]);
    expect(ann.last(NetId.S2C_JOIN_ROOM_RECV)).toMatchObject({ msg: "服务器繁忙，本局作废，金币不变" });
    await clock.run(1000);
    expect(database.all`SELECT gold FROM accounts`).toEqual([{ gold: 30_000 }]);
  });
});
