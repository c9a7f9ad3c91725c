import { deflateRawSync, inflateRawSync } from "node:zlib";
import type { Clock } from "#engine/core/clock";
import type { RecordedMessage } from "#protocol/bodies/records";
import type { RoomReply } from "#protocol/bodies/rooms";
import type { Body } from "#protocol/codec";
import { ErrNo, NetId } from "#protocol/const";
import type { Accounts } from "../accounts/accounts";
import type { RoomWish } from "../game";
import { text, whole } from "../read";
import type { Requests } from "../requests";
import type { Room } from "../rooms/room";
import { baseScoreOf, roomParams } from "../rooms/room-options";
import type { RoundLog } from "../table/match-log";
import type { Database } from "./database";

/** A finished match as the record list shows it. */
interface Match {
  id: number;
  room: number;
  mainType: number;
  subType: number;
  /** seconds since 1970 */
  created: number;
  started: number;
  /** rounds played, and rounds agreed; 0 while the match goes on */
  played: number;
  rounds: number;
  baseScore: number;
  /** what the room was opened with, as JSON text */
  options: string | null;
  /** the {@link Seat}s by chair, as JSON text; null for a free chair */
  seats: string;
}

interface Seat {
  uid: number;
  name: string;
  head: string;
  score: number;
}

interface Round {
  time: number;
  /** the {@link Replay}, deflated; null for a game without replays */
  replay: Uint8Array | null;
  /** where older rounds have theirs, as JSON texts */
  start: string;
  messages: string;
}

const TABLES = [
  `CREATE TABLE matches (
    id INTEGER PRIMARY KEY,
    room INTEGER NOT NULL,
    mainType INTEGER NOT NULL,
    subType INTEGER NOT NULL,
    created INTEGER NOT NULL,
    started INTEGER NOT NULL,
    played INTEGER NOT NULL,
    rounds INTEGER NOT NULL,
    baseScore REAL NOT NULL,
    seats TEXT NOT NULL
  ) STRICT;
  CREATE INDEX matchesByStart ON matches (started);

  CREATE TABLE matchPlayers (
    match INTEGER NOT NULL REFERENCES matches,
    uid INTEGER NOT NULL,
    PRIMARY KEY (match, uid)
  ) STRICT;
  CREATE INDEX matchesByPlayer ON matchPlayers (uid);

  CREATE TABLE rounds (
    match INTEGER NOT NULL REFERENCES matches,
    round INTEGER NOT NULL,
    time INTEGER NOT NULL,
    points TEXT NOT NULL,
    start TEXT NOT NULL,
    messages TEXT NOT NULL,
    PRIMARY KEY (match, round)
  ) STRICT`,
  // Replays are deflated. What was kept before stays as it is, until it is forgotten.
  `ALTER TABLE rounds ADD COLUMN replay BLOB;
  ALTER TABLE matches ADD COLUMN options TEXT`,
];

/** Players look back a week; a day more for those in other time zones. */
const KEPT_SECONDS = 8 * 86_400;
const PAGE = 20;
/** So many can be looked up: a player's last matches, and a match's first rounds. Some play without end. */
const MOST = { matches: 500, rounds: 100 };

/** How a round was played: the table at the deal, and all that was told from then on. */
interface Replay {
  start: Body;
  messages: RecordedMessage[];
}

/** The private rooms' finished matches: the list, each round's result, and its replay. */
export class Records {
  constructor(
    private readonly database: Database,
    private readonly clock: Clock,
    private readonly accounts: Accounts,
  ) {
    database.migrate("records", TABLES);
  }

  readonly requests: Requests = {
    [NetId.C2S_ROOM_LOG]: (player, request) => player.sendJson(NetId.S2C_ROOM_LOG, this.#list(request)),

    [NetId.C2S_PLAY_GAME_LOG]: (player, { log_data_id }) => {
      const match = this.database.get<Match>`SELECT * FROM matches WHERE id = ${whole(log_data_id)}`;
      const seats: (Seat | null)[] = JSON.parse(match?.seats ?? "[]");
      const played = this.database.all<{ time: number; points: string }>`
        SELECT time, points FROM rounds WHERE match = ${whole(log_data_id)} ORDER BY round LIMIT ${MOST.rounds}`;
      const rounds = played.map(({ time, points }) => {
        const scores: number[] = JSON.parse(points);
        const round_simple_logs = seats.flatMap((seat, i) =>
          seat ? { ...seat, score: scores[i] ?? 0 } : [],
        );
        return { create_time: time, round_simple_logs };
      });
      player.sendJson(NetId.S2C_PLAY_GAME_LOG, { rounds });
    },

    [NetId.C2S_ROUND_GAME_LOG]: (player, { log_data_id, round_id }) => {
      const round = this.database.get<Round>`
        SELECT time, start, messages, replay FROM rounds JOIN matches ON id = match
        WHERE match = ${whole(log_data_id)} AND round = ${whole(round_id)} AND played > 0`;
      const replay = round && replayOf(round);
      const found = replay && {
        ...upToDate(replay.start),
        code: ErrNo.OK,
        msg: "",
        create_time: round.time,
        log_data_id,
        round_id,
        oplogs: replay.messages,
      };
      player.sendJson(NetId.S2C_ROUND_GAME_LOG, found ?? { code: ErrNo.OTHER, msg: "没有找到这局的回放" });
    },

    [NetId.C2S_QUERY_USER_INFO]: (player, { uid }) => {
      const typed = typeof uid === "number" ? String(uid) : text(uid);
      const found = /^\d{1,9}$/.test(typed) ? this.accounts.find(Number(typed)) : undefined;
      const info = found && { uid: found.uid, name: found.name, head: found.head };
      player.sendJson(NetId.S2C_QUERY_USER_INFO, info ? { code: ErrNo.OK, info } : { code: ErrNo.ACCOUNT });
    },
  };

  /**
   * Keeps a round of a match that goes on, whose number it gives back. Players find the match when it is finished. For use
   * in a transaction, like `finish`.
   */
  addRound({ id: room, game, options, created, record }: Room, log: RoundLog): number {
    const { database } = this;
    const match =
      record ??
      database.get<{ id: number }>`
        INSERT INTO matches (room, mainType, subType, created, started, played, rounds, baseScore, options, seats)
        VALUES (${room}, ${game.mainType}, ${options.subType}, ${Math.floor(created / 1000)}, ${log.time},
          0, ${options.rounds}, ${baseScoreOf(game, options)}, ${JSON.stringify(options)}, '[]')
        RETURNING id`!.id;
    const replay = log.start ? deflateRawSync(`{"start":${log.start},"messages":[${log.messages}]}`) : null;
    database.run`
      INSERT INTO rounds (match, round, time, points, start, messages, replay)
      SELECT ${match}, count(*) + 1, ${log.time}, ${JSON.stringify(log.points)}, '', '', ${replay}
      FROM rounds WHERE match = ${match}`;
    return match;
  }

  /** The match is over. Forgets those that nobody can look up any more. */
  finish(match: number, { chairs }: Pick<Room, "chairs">): void {
    const { database } = this;
    const seats = chairs.map((seat): Seat | null => {
      if (!seat) return null;
      const { uid, name, head, score } = seat;
      return { uid, name, head, score };
    });
    const { played } = database.get<{ played: number }>`
      SELECT count(*) AS played FROM rounds WHERE match = ${match}`!;
    database.run`
      UPDATE matches SET seats = ${JSON.stringify(seats)}, played = ${played}, rounds = iif(rounds, rounds, ${played})
      WHERE id = ${match}`;
    for (const seat of seats)
      if (seat) database.run`INSERT OR IGNORE INTO matchPlayers (match, uid) VALUES (${match}, ${seat.uid})`;
    this.#forget();
  }

  /** The player's last match: what it was played by, and by whom. */
  last(uid: number): { mainType: number; options: RoomWish; uids: number[] } | null {
    const match = this.database.get<Match>`
      SELECT matches.* FROM matchPlayers JOIN matches ON id = match WHERE uid = ${uid} ORDER BY id DESC LIMIT 1`;
    if (!match?.options) return null;
    const seats: (Seat | null)[] = JSON.parse(match.seats);
    const uids = seats.flatMap((seat) => seat?.uid ?? []);
    return { mainType: match.mainType, options: JSON.parse(match.options), uids };
  }

  /** A few at a time: after a long pause the first match must not wait for all. */
  #forget(): void {
    const { database } = this;
    const oldest = Math.floor(this.clock.now() / 1000) - KEPT_SECONDS;
    const old = database.all<{ id: number }>`SELECT id FROM matches WHERE started < ${oldest} LIMIT ${PAGE}`;
    for (const { id } of old) {
      database.run`DELETE FROM rounds WHERE match = ${id}`;
      database.run`DELETE FROM matchPlayers WHERE match = ${id}`;
      database.run`DELETE FROM matches WHERE id = ${id}`;
    }
  }

  #list(request: Body): Body {
    const [uid, from, to] = [whole(request.uid), whole(request.stime), whole(request.etime)];
    // 0 stands for every game.
    const [mainType, subType] = [whole(request.game_type ?? 0), whole(request.sub_type ?? 0)];
    const pagenum = whole(request.pagenum ?? 1, 1);
    // The newest rows of a player are their last matches, and the index finds these without the others.
    const found = this.database.all<Match & { total: number }>`
      WITH page AS (
        SELECT id, count(*) OVER () AS total FROM matches
        WHERE id IN (SELECT match FROM matchPlayers WHERE uid = ${uid} ORDER BY rowid DESC LIMIT ${MOST.matches})
          AND started BETWEEN ${from} AND ${to}
          AND ${mainType} IN (0, mainType) AND ${subType} IN (0, subType)
        ORDER BY id DESC LIMIT ${PAGE} OFFSET ${(pagenum - 1) * PAGE})
      SELECT * FROM page JOIN matches USING (id) ORDER BY id DESC`;
    // The list has become shorter than the player has seen it.
    if (!found.length && pagenum > 1) return this.#list({ ...request, pagenum: 1 });

    const logs = found.map((match) => ({
      id: match.id,
      room_id: match.room,
      create_time: match.created,
      start_time: match.started,
      total_ju: match.played,
      all_ju: match.rounds,
      difen: match.baseScore,
      game_type: match.mainType,
      sub_type: match.subType,
      content: JSON.stringify({ players: JSON.parse(match.seats).filter(Boolean), log_data_id: match.id }),
    }));
    const maxpage = Math.max(1, Math.ceil((found[0]?.total ?? 0) / PAGE));
    return { code: ErrNo.OK, msg: "", uid, logs, pagenum, maxpage };
  }
}

function replayOf({ replay, start, messages }: Round): Replay | null {
  if (replay) return JSON.parse(inflateRawSync(replay).toString());
  return start ? { start: JSON.parse(start), messages: JSON.parse(messages) } : null;
}

/** An older version may have kept the room's options in another way. What the game has added to them stays. */
function upToDate({ roomInfo, ...start }: Partial<RoomReply>): Partial<RoomReply> {
  // Strangers may watch it, too: they don't learn where the players were.
  for (const seat of [start.selfInfo, ...(start.othersInfo ?? [])])
    if (seat) Object.assign(seat, { lon: 0, lat: 0 });
  if (!roomInfo) return start;
  const { main_type, sub_type, count_limit, params } = roomInfo;
  const read = roomParams(main_type, sub_type, { ...params, count_limit });
  return { ...start, roomInfo: { ...roomInfo, params: { ...params, ...read } } };
}
