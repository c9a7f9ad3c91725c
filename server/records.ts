/*
 * Stores the finished matches of private rooms and answers players who look them up or replay a
 * round. The list stays in memory, read from disk once at the start, while a match's rounds are
 * read again for each request. `add` appends a match, drops the old ones and writes to disk; the
 * handlers in `requests` go from the list by match id to the rounds file and pick a line by the
 * round's number.
 */
import type { Clock } from "#engine/core/clock";
import type { Body } from "#protocol/codec";
import { ErrNo, NetId } from "#protocol/const";
import type { Accounts } from "./accounts";
import type { Files } from "./files";
import { logError } from "./log";
import type { RoundLog } from "./match-log";
import { option, whole } from "./read";
import type { Requests } from "./requests";
import type { Room } from "./room";

/** A finished match as the record list shows it. */
interface Match {
  id: number;
  room: number;
  mainType: number;
  subType: number;
  /** seconds since 1970 */
  created: number;
  /**
   * Seconds as well, taken from the first round. The age limit and the search by time both go by
   * this field, not by `created`.
   */
  started: number;
  /** rounds played, and rounds agreed */
  played: number;
  rounds: number;
  baseScore: number;
  /**
   * Copied when the match is added. A round's `points` are matched to these players by their place
   * in the list.
   */
  players: { uid: number; name: string; head: string; score: number }[];
}

/** How a round has ended. */
type Result = Pick<RoundLog, "time" | "points">;

const INDEX = "games.json";
const roundsFile = (id: number) => `games/${id}.json`;
/** Players look back a week; a day more for those in other time zones. */
const KEPT_SECONDS = 8 * 86_400;
const PAGE = 20;

/**
 * The private rooms' finished matches. The list is one file, every match's rounds are another: a line with all results,
 * and then one for each replay, so that nobody who looks at one round makes the server read them all.
 */
export class Records {
  /**
   * Oldest first: `add` takes the next id from the last entry, and `#list` turns the order round.
   */
  #matches: Match[];

  constructor(
    private readonly files: Files,
    private readonly clock: Clock,
    private readonly accounts: Accounts,
  ) {
    this.#matches = JSON.parse(files.read(INDEX) ?? "[]");
  }

  readonly requests: Requests = {
    [NetId.C2S_ROOM_LOG]: (player, request) => player.sendJson(NetId.S2C_ROOM_LOG, this.#list(request)),

    [NetId.C2S_PLAY_GAME_LOG]: (player, { log_data_id }) => {
      const found = this.#find(log_data_id);
      // An unknown match gives no results, so `found!` below is never reached and the player gets
      // an empty list.
      const results: Result[] = JSON.parse(found?.lines[0] ?? "[]");
      const rounds = results.map(({ time, points }) => ({
        create_time: time,
        round_simple_logs: found!.match.players.map(({ uid, name, head }, i) => ({
          uid,
          name,
          head,
          score: points[i]!,
        })),
      }));
      player.sendJson(NetId.S2C_PLAY_GAME_LOG, { rounds });
    },

    [NetId.C2S_ROUND_GAME_LOG]: (player, { log_data_id, round_id }) => {
      const line = this.#find(log_data_id)?.lines[whole(round_id, 1)];
      const round: RoundLog | null = line ? JSON.parse(line) : null;
      // `start` and the messages are JSON texts within the round's JSON, hence the second parsing.
      // `start` is spread first, so the fields after it replace its own of the same name.
      const replay = round?.start
        ? {
            ...JSON.parse(round.start),
            code: ErrNo.OK,
            msg: "",
            create_time: round.time,
            log_data_id,
            round_id,
            oplogs: round.messages.map((message) => JSON.parse(message)),
          }
        : { code: ErrNo.OTHER, msg: "没有找到这局的回放" };
      player.sendJson(NetId.S2C_ROUND_GAME_LOG, replay);
    },

    [NetId.C2S_QUERY_USER_INFO]: (player, { uid }) => {
      // Whatever doesn't read as one to nine digits counts as an unknown account.
      const found = /^\d{1,9}$/.test(String(uid)) ? this.accounts.find(Number(uid)) : undefined;
      const info = found && { uid: found.uid, name: found.name, head: found.head };
      player.sendJson(NetId.S2C_QUERY_USER_INFO, info ? { code: ErrNo.OK, info } : { code: ErrNo.ACCOUNT });
    },
  };

  /** Keeps what was played in a room. */
  add({ id: room, game, options, created, sitters }: Room, rounds: readonly RoundLog[]): void {
    // Needs at least one round, for the start time. The id is taken before old matches are
    // dropped: after 7 and 8 comes 9, even if both go now. Where `options.rounds` is 0, the rounds
    // played also count as those agreed.
    const match: Match = {
      id: 1 + (this.#matches.at(-1)?.id ?? 0),
      room,
      mainType: game.mainType,
      subType: options.subType,
      created: Math.floor(created / 1000),
      started: rounds[0]!.time,
      played: rounds.length,
      rounds: options.rounds || rounds.length,
      baseScore: option(options.params.difen),
      players: sitters.map(({ uid, name, head, score }) => ({ uid, name, head, score })),
    };
    // In seconds, like `started`. Old matches go only when a new one is added.
    const oldest = this.clock.now() / 1000 - KEPT_SECONDS;
    const [old, kept] = [
      this.#matches.filter(({ started }) => started < oldest),
      this.#matches.filter(({ started }) => started >= oldest),
    ];
    this.#matches = [...kept, match];

    // The rounds first: the list never names a match that can't be opened.
    const results: Result[] = rounds.map(({ time, points }) => ({ time, points }));
    // `add` doesn't wait for this. Old rounds are removed last, once the written list no longer
    // names them; a failed step skips the later ones. JSON escapes line breaks inside texts, so
    // each entry stays on one line.
    this.files
      .write(roundsFile(match.id), () => [results, ...rounds].map((line) => JSON.stringify(line)).join("\n"))
      .then(() => this.files.write(INDEX, () => JSON.stringify(this.#matches)))
      .then(() => Promise.all(old.map(({ id }) => this.files.remove(roundsFile(id)))))
      .catch((error) => logError("A match can't be saved", error));
  }

  #list(request: Body): Body {
    const uid = whole(request.uid);
    const [from, to] = [whole(request.stime), whole(request.etime)];
    // Both ends of the time span are included, and a missing or zero type matches every type.
    // `reverse` works on the filtered copy and leaves `#matches` in order.
    const found = this.#matches
      .filter(({ started }) => started >= from && started <= to)
      .filter(({ players }) => players.some((player) => player.uid === uid))
      .filter(({ mainType }) => !request.game_type || mainType === request.game_type)
      .filter(({ subType }) => !request.sub_type || subType === request.sub_type)
      .reverse();
    const maxpage = Math.max(1, Math.ceil(found.length / PAGE));
    // A page beyond the last shows the last: 45 matches make 3 pages, and page 9 gives the 5
    // oldest. With nothing found, it's an empty page 1 of 1.
    const pagenum = Math.min(maxpage, whole(request.pagenum ?? 1, 1));
    const logs = found.slice((pagenum - 1) * PAGE, pagenum * PAGE).map((match) => ({
      id: match.id,
      room_id: match.room,
      create_time: match.created,
      start_time: match.started,
      total_ju: match.played,
      all_ju: match.rounds,
      difen: match.baseScore,
      game_type: match.mainType,
      sub_type: match.subType,
      content: JSON.stringify({ players: match.players, log_data_id: match.id }),
    }));
    return { code: ErrNo.OK, msg: "", uid, logs, pagenum, maxpage };
  }

  /**
   * The id must be the same number as in the list; a text of digits finds nothing. The file's name
   * comes from the list's id, not from the request.
   */
  #find(id: unknown): { match: Match; lines: string[] } | undefined {
    const match = this.#matches.find((one) => one.id === id);
    const text = match && this.files.read(roundsFile(match.id));
    return text ? { match, lines: text.split("\n") } : undefined;
  }
}
