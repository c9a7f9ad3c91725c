/*
 * Answers requests about gold rooms and gathers players into one queue per level until a table is
 * full or the wait is over. A match request is first resolved to a level, by choice, quick start
 * or the last one played, and then joins that level's queue. #begin empties the queue, drops those
 * who can no longer play, fills the free chairs with bots and opens the room. A player waits in
 * one queue at a time, since joining one takes them out of the others.
 */
import type { Timer } from "#engine/core/clock";
import type { Body } from "#protocol/codec";
import { ErrNo, LEVEL_NAMES, NetId } from "#protocol/const";
import { AT_STAKE } from "../accounts/accounts";
import type { Player } from "../player";
import { list, Refusal, record, whole } from "../read";
import type { Requests } from "../requests";
import { fits, type GoldRoom, goldRooms, goldRoomsOf } from "./gold";
import { NOT_OPEN, type Rooms } from "./rooms";

/** How long a player waits for others before bots sit down. */
const WAIT_MS = 3000;

/** `room_type` of a match request that names no level. */
const QUICK = -1;
/**
 * The bound given to whole() for room_type. #wanted takes numbers below QUICK as a wish for the
 * last level again.
 */
const LOWEST = -3;

const POOR = { code: ErrNo.GOLD_NOT_ENOUGH, msg: "金币不足" };

interface Queue {
  players: Player[];
  timer: Timer;
}

const typesOf = ({ game }: GoldRoom) => ({ game_type: game.mainID, sub_type: game.sub_type });

/** Brings the players of gold games together. */
export class Matching {
  /**
   * Keyed by the level object itself, so the lookups rely on goldRooms and goldRoomsOf handing out
   * the same objects.
   */
  #queues = new Map<GoldRoom, Queue>();

  constructor(private readonly rooms: Rooms) {}

  readonly requests: Requests = {
    [NetId.C2S_GOLD_ROOM_CNF]: (player, { game_type, sub_type }) => {
      // The lookup uses what whole() makes of the two fields, while the answer repeats them as
      // they were sent.
      const data = goldRoomsOf(whole(game_type), whole(sub_type)).map(({ id, lvl, min, max, base }) => ({
        cnf_id: id,
        params: { game_type, sub_type, lvl, min, max, base, gold_time_kaifang: "" },
      }));
      player.sendJson(NetId.S2C_GOLD_ROOM_CNF, { data });
    },

    [NetId.C2S_TOTAL_ONLINE_NUM]: (player, { game_list }) => {
      const asked = list(game_list, 100, record).map(({ game_type, sub_type }) => ({
        game_type: whole(game_type),
        sub_type: whole(sub_type),
      }));
      // Keeps the first of equal pairs, so a game that is named twice is answered once: 1/2, 1/2,
      // 1/3 gives two entries.
      const isFirst = ({ game_type, sub_type }: (typeof asked)[number], i: number) =>
        asked.findIndex((game) => game.game_type === game_type && game.sub_type === sub_type) === i;
      const online_num = asked.filter(isFirst).map((game) => ({
        ...game,
        rooms: goldRoomsOf(game.game_type, game.sub_type).map((level) => ({
          room_type: level.id,
          people_num: this.#people(level),
        })),
      }));
      player.sendJson(NetId.S2C_TOTAL_ONLINE_NUM, { online_num });
    },

    [NetId.C2S_ROOM_MATCH]: (player, request) => {
      const answer = (code: string, msg: string) => player.send(NetId.S2C_ROOM_MATCH, { code, msg });
      try {
        // Comes before the checks of gold and level, so a player who already has a table gets back
        // to it whatever the request says.
        if (player.room) {
          answer(ErrNo.OK, "正在返回您的牌桌...");
          player.room.playOn(player);
          return;
        }
        if (this.rooms.server.accounts.stakes.has(player.uid)) throw new Refusal(AT_STAKE, ErrNo.TIPS);
        const level = this.#wanted(player, request);
        // Asking again for the same level neither restarts the wait nor counts the player twice
        // towards a full table.
        if (this.#queues.get(level)?.players.includes(player))
          throw new Refusal("正在匹配中", ErrNo.IN_LIST_MATCH);
        // Throws when the level can't be played for gold. It runs before #forget, so a refused
        // request leaves the player in the queue where they were.
        const { players } = this.#plan(level);
        // Whoever asks for another level has changed their mind.
        this.#forget(player);
        // Sent before #wait, because the player who completes the table begins the match within
        // that call.
        answer(ErrNo.OK, "正在为您匹配牌友...");
        this.#wait(player, level, players);
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        answer(error.code, error.message);
      }
    },

    /** Whoever leaves a table may have asked for the next match there already. */
    [NetId.C2S_LEAVE_ROOM]: (player) => {
      this.#forget(player);
      this.rooms.leave(player);
    },
  };

  /**
   * The queue and its timer stay even when nobody is left in it. Whoever joins 2 s into the wait
   * therefore waits 1 s at most, and #begin opens no room for an empty queue.
   */
  #forget(player: Player): void {
    for (const queue of this.#queues.values())
      queue.players = queue.players.filter((other) => other !== player);
  }

  #wanted(player: Player, request: Body): GoldRoom {
    const wanted = whole(request.room_type, LOWEST);
    if (wanted === QUICK) return this.#quickStart(player, request);
    if (wanted >= 0) return this.#level(player, wanted);
    const last = this.#lastLevel(player);
    return fits(last, player.account) ? last : this.#quickStart(player, typesOf(last));
  }

  /** A level that the player has chosen. Who is too strong for it is offered the one to which a quick start leads. */
  #level(player: Player, id: number): GoldRoom {
    const level = goldRooms.find((one) => one.id === id);
    if (!level) throw new Refusal(NOT_OPEN, ErrNo.NO_ROOM_MATCH);
    const { account } = player;
    // Checked before fits(), so that too little gold gets its own message. A min of 30_000 reads
    // as 3万.
    if (account.gold < level.min)
      throw new Refusal(`金币不足，本场至少需要${level.min / 10_000}万金币`, ErrNo.GOLD_NOT_ENOUGH);
    if (fits(level, account)) return level;
    const { lvl, base } = this.#quickStart(player, typesOf(level));
    throw new Refusal(
      `您的金币超过了${LEVEL_NAMES[level.lvl]}的上限，要去${LEVEL_NAMES[lvl]}（底分${base}）吗？`,
    );
  }

  /**
   * Novices begin on the first level. Others go on where they were as long as it fits, else on the lowest level that has
   * room on both sides for a win and a loss.
   */
  #quickStart({ account }: Player, request: { game_type?: unknown; sub_type?: unknown }): GoldRoom {
    const levels = goldRoomsOf(whole(request.game_type), whole(request.sub_type));
    const [first] = levels;
    if (!first) throw new Refusal(NOT_OPEN, ErrNo.NO_ROOM_MATCH);
    if (account.novice) return first;
    const fitting = levels.filter((level) => fits(level, account));
    const last = fitting.find(({ id }) => id === account.level);
    // find takes the first match, so "lowest" rests on the order of goldRoomsOf. The comparison is
    // strict: with exactly 20_000 gold a level with a min of 20_000 is passed over, as one loss
    // would end the stay there. If nothing suits, the first level is returned even if it doesn't
    // fit, and #begin still checks its min.
    return last ?? fitting.find(({ lvl, min }) => lvl > 0 && min < account.gold) ?? first;
  }

  #lastLevel({ account }: Player): GoldRoom {
    const last = goldRooms.find(({ id }) => id === account.level);
    if (!last) throw new Refusal("请先选择一个游戏", ErrNo.NO_ROOM_MATCH);
    return last;
  }

  #wait(player: Player, level: GoldRoom, wanted: number): void {
    const { clock } = this.rooms.server;
    let queue = this.#queues.get(level);
    if (!queue) {
      queue = { players: [], timer: clock.after(WAIT_MS, () => this.#begin(level)) };
      this.#queues.set(level, queue);
    }
    queue.players.push(player);
    // For a table of three, the third player begins the match at once. If only two have come after
    // WAIT_MS, the timer begins it and one bot joins them.
    if (queue.players.length === wanted) this.#begin(level);
  }

  #plan({ game: { mainID, sub_type } }: GoldRoom) {
    const game = this.rooms.find(mainID, sub_type);
    const plan = game.gold?.(sub_type);
    if (!plan) throw new Refusal(NOT_OPEN, ErrNo.NO_ROOM_MATCH);
    return { game, ...plan };
  }

  #begin(level: GoldRoom): void {
    const { players, timer } = this.#queues.get(level)!;
    // When the table filled up early the timer still runs. Left alone, it would find no queue, or
    // cut short the next one for this level.
    timer.stop();
    this.#queues.delete(level);
    // Some may have gone, or sat down elsewhere, or spent their gold.
    const waiting = players.filter(({ line, room }) => line && !room);
    // Players who are still connected but too poor are told so. Those who left or sit at another
    // table hear nothing.
    const here = waiting.filter(({ account }) => account.gold >= level.min);
    for (const player of waiting) if (!here.includes(player)) player.send(NetId.S2C_ROOM_MATCH, POOR);
    if (!here.length) return;

    const { game, ...plan } = this.#plan(level);
    // The plan is spread last, so its fields win over the ones before it. It also brings the
    // number of players.
    const options = { subType: level.game.sub_type, rounds: 1, ...plan };
    const room = this.rooms.open(game, options, undefined, level);
    // Bots sit down before the players enter, so addBot is given the accounts that are still to
    // come.
    const expected = here.map(({ account }) => account);
    for (let i = here.length; i < options.players; i++) room.addBot(expected);
    for (const player of here) room.enter(player);
    room.intermission.open();
  }

  #people(level: GoldRoom): number {
    return (this.#queues.get(level)?.players.length ?? 0) + this.rooms.server.headcount.at(level);
  }
}
