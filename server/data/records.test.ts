/*
 * Runs Records by itself on tables in memory and a clock that the tests advance. play writes a
 * finished match through addRound and finish; ask and list put requests to the handlers and catch
 * the reply. Match ids count up from 1 in each test, so the expected ids follow from the order of
 * play. The accounts can be an empty object, since only the user query reads them and no test
 * sends one.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { VirtualClock } from "#engine/core/virtual-clock";
import type { Body } from "#protocol/codec";
import { MahjongSubGame, MainIDGame, type MessageId, NetId } from "#protocol/const";
import type { Accounts } from "../accounts/accounts";
import type { RoomWish } from "../game";
import type { Player } from "../player";
import type { Room } from "../rooms/room";
import { Database } from "./database";
import { Records } from "./records";

const DAY = 86_400;
let clock: VirtualClock;
let database: Database;
let records: Records;

beforeEach(() => {
  clock = new VirtualClock();
  database = new Database();
  records = new Records(database, clock, {} as Accounts);
});

/**
 * Requests and rounds count in seconds, the clock and a room's created in milliseconds.
 */
const now = () => clock.now() / 1000;

/** A match of one round that ends now. */
function play(
  uids: number[],
  mainType: number = MainIDGame.GT_PAO_DE_KUAI,
  options: Pick<RoomWish, "subType" | "params"> = { subType: 1, params: { points_beishu: 1 } },
): void {
  const chairs = uids.map((uid) => ({ uid, name: `${uid}`, head: "", score: 0.5 }));
  // With record null, addRound starts a new match. The id here is the room's number, not the
  // match's.
  const match = {
    id: 123_456,
    game: { mainType },
    options: { ...options, rounds: 8 },
    created: clock.now(),
    record: null,
    chairs,
  };
  const round = {
    time: now(),
    points: uids.map(() => 0),
    start: '{"a":"b"}',
    messages: ['{"c":1}', '{"c":2}'],
  };
  const room = match as unknown as Room;
  // finish counts the rounds in the tables, so addRound must come first; its result is the match
  // id.
  database.transaction(() => records.finish(records.addRound(room, round), room));
}

function ask(id: MessageId, request: Body): Body {
  let answer: Body = {};
  const player = { sendJson: (_: MessageId, body: Body) => void (answer = body) };
  // The handlers answer before they return, so the reply is there on the next line.
  records.requests[id]!(player as unknown as Player, request);
  return answer;
}

const list = (uid: number, more: Body = {}) =>
  ask(NetId.C2S_ROOM_LOG, { uid, stime: 0, etime: now(), pagenum: 1, game_type: 0, sub_type: 0, ...more });

describe("the record list", () => {
  it("has the newest first, page by page, of one player and one game", () => {
    for (let i = 0; i < 45; i++) play([1, 2 + (i % 2)], i % 3 ? MainIDGame.GT_PAO_DE_KUAI : 18);
    const pages = [1, 2, 3].map((pagenum) => list(1, { pagenum }));
    expect(pages.map(({ maxpage }) => maxpage)).toEqual([3, 3, 3]);
    const ids = pages.flatMap(({ logs }) => logs.map(({ id }: Body) => id));
    expect(ids).toEqual(Array.from({ length: 45 }, (_, i) => 45 - i));
    // Page 99 is empty, so #list starts again at page 1.
    expect(list(1, { pagenum: 99 })).toMatchObject({ pagenum: 1, maxpage: 3 });

    // Player 3 is in the matches with odd i, and game 18 in those where 3 divides i: i = 3, 9 and
    // so on to 39, thus ids 4, 10 and so on to 40.
    const some = list(3, { game_type: 18, sub_type: 1 });
    expect(some.logs.map(({ id }: Body) => id)).toEqual([40, 34, 28, 22, 16, 10, 4]);
    expect(list(4)).toMatchObject({ logs: [], pagenum: 1, maxpage: 1 });
  });

  it("is as quick for who has played without end, and so are the rounds of a match without end", () => {
    /** The fastest time counts: a busy machine has slow ones. */
    const ms = (run: () => unknown) =>
      Math.min(
        ...Array.from({ length: 20 }, () => {
          const start = performance.now();
          run();
          return performance.now() - start;
        }),
      );
    for (let i = 0; i < 500; i++) play([1, 2]);
    for (let i = 0; i < 5000; i++) play([3, 4]);
    // Player 3 has ten times the matches, but both lookups stop at the last 500.
    expect(ms(() => list(3))).toBeLessThan(4 * ms(() => list(1)));
    expect(list(3).logs[0].id).toBe(5500);

    // Copies a match's only round under the numbers 2 to last.
    const addRounds = (match: number, last: number) => database.run`
      WITH RECURSIVE more(n) AS (SELECT 2 UNION ALL SELECT n + 1 FROM more WHERE n < ${last})
      INSERT INTO rounds SELECT match, n, time, points, start, messages, replay FROM rounds, more WHERE match = ${match}`;
    addRounds(1, 100);
    addRounds(2, 5000);
    const rounds = (log_data_id: number): Body[] => ask(NetId.C2S_PLAY_GAME_LOG, { log_data_id }).rounds;
    expect(rounds(1)).toHaveLength(100);
    expect(ms(() => rounds(2))).toBeLessThan(4 * ms(() => rounds(1)));
  });

  it("names what a point was worth where the players could choose it", () => {
    const choices = { points_beishu: 0.5 };
    play([1, 2]);
    play([1, 2], MainIDGame.GT_MA_JIANG, { subType: MahjongSubGame.SXTDHMJ, params: choices });
    play([1, 2], MainIDGame.GT_MA_JIANG, { subType: MahjongSubGame.CSMJ, params: choices });
    play([1, 2], MainIDGame.GT_MA_JIANG, {
      subType: MahjongSubGame.DTGSJMJ,
      params: {},
    });
    // Newest first, so the 0.5 in third place is the second match played.
    expect(list(1).logs.map(({ difen }: Body) => difen)).toEqual([0, 0, 0.5, 0]);
  });

  it("forgets matches after eight days, with all that belongs to them", () => {
    play([1, 2]);
    // Exactly eight days is still kept, as #forget compares with <; one second more and match 1
    // goes. finish does the forgetting, so a new match must be played each time.
    clock.advance(8 * DAY * 1000);
    play([1, 2]);
    expect(list(1).logs).toHaveLength(2);
    clock.advance(1000);
    play([1, 2]);
    expect(list(1).logs.map(({ id }: Body) => id)).toEqual([3, 2]);
    expect(ask(NetId.C2S_PLAY_GAME_LOG, { log_data_id: 1 })).toEqual({ rounds: [] });
    expect(ask(NetId.C2S_ROUND_GAME_LOG, { log_data_id: 1, round_id: 1 })).toMatchObject({ code: "e2" });
    expect(ask(NetId.C2S_ROUND_GAME_LOG, { log_data_id: 3, round_id: 1 })).toMatchObject({
      a: "b",
      oplogs: [{ c: 1 }, { c: 2 }],
    });
  });

  it("still has the replays that were kept before they were deflated", () => {
    play([1, 2]);
    // Puts the round into the older form, where messages is one JSON array; with replay NULL,
    // replayOf reads these columns.
    database.run`UPDATE rounds SET replay = NULL, start = '{"a":"b"}', messages = '[{"c":1}]'`;
    expect(ask(NetId.C2S_ROUND_GAME_LOG, { log_data_id: 1, round_id: 1 })).toMatchObject({
      a: "b",
      oplogs: [{ c: 1 }],
    });
  });
});
