import type { Timer } from "#engine/core/clock";
import { encodeReply } from "#protocol/codec";
import { ErrNo, NetId } from "#protocol/const";
import type { Room } from "./room";
import type { Sitter } from "./sitter";

/** How long a gold table waits for its players to load the scene. */
const LOADING_MS = 10_000;
/** How long who is back first, after a break of all or a restart of the server, waits for the others. */
export const RETURNING_MS = 60_000;
/**
 * For whom the server plays, it also goes on: soon where nobody reads the result, and later for who may only have been slow.
 * Tables show hands and points before it.
 */
const AWAY_MS = { offline: 5000, absent: 10_000 };
/** Bots do something one after another. */
const BOT_MS = 1000;

/** The time before a round: everybody gets ready, and then it begins. */
export class Intermission {
  #bots: Timer | null = null;
  /** After a restart of the server nothing is dealt until everybody is back. */
  #isResuming = false;
  /** Everybody was ready when the server ended: it has cut off a round. */
  #wasDealt = false;
  #returning: Timer | null = null;

  constructor(private readonly room: Room) {}

  /** A gold room's players have come. Their tables get ready by themselves, but not for ever. */
  open(): void {
    for (const sitter of this.room.sitters) if (sitter.bot) this.ready(sitter);
    this.#hurry(LOADING_MS);
  }

  /** A round is over, but not the match. */
  begin(): void {
    const { limit } = this.room.table.answers;
    this.#hurry(AWAY_MS.offline, ({ isAway, offline }) => isAway && offline);
    this.#hurry(AWAY_MS.absent, ({ isAway }) => isAway);
    if (limit) this.#hurry(limit * 1000);
    this.expectBots();
  }

  /** After so many seconds the server goes on for the player; 0 when it never does. */
  secondsFor({ isAway, offline }: Sitter): number {
    if (isAway) return AWAY_MS[offline ? "offline" : "absent"] / 1000;
    return this.room.table.answers.limit ?? 0;
  }

  /** The server has been started again. Nobody is there yet. */
  resume(): void {
    this.#isResuming = true;
    this.#wasDealt = this.#areReady;
  }

  /** Somebody has come back, after a restart or a lost connection. */
  cameBack(): void {
    if (!this.#isResuming) return;
    if (this.room.sitters.some(({ offline }) => offline))
      this.#returning ??= this.room.clock.after(RETURNING_MS, () => this.#resumed());
    else this.#resumed();
  }

  #resumed(): void {
    this.#isResuming = false;
    this.#returning?.stop();
    const { table, players } = this.room;
    if (this.#wasDealt)
      for (const player of players)
        player.send(NetId.S2C_JOIN_ROOM_RECV, { code: ErrNo.OTHER, msg: "服务器刚刚重启，本局重新发牌" });
    if (table.round) this.begin();
    this.#deal();
  }

  /** The player has pressed the button. So they are here, and take their cards back. */
  goOn(sitter: Sitter): void {
    if (sitter.isAway) this.room.table.answers.setAuto(sitter, false);
    this.ready(sitter);
  }

  ready(sitter: Sitter): void {
    const { room } = this;
    if (room.table.playing) return;
    if (!sitter.ready) {
      sitter.ready = true;
      room.server.keptRooms.changed(room);
      const { chair, score } = sitter;
      room.send(encodeReply(NetId.S2C_READY, { index: chair, score: Math.trunc(score) }));
      room.table.readied(chair);
    }
    this.#deal();
  }

  /** Begins the round, if everybody is ready. */
  #deal(): void {
    const { room } = this;
    if (this.#isResuming || !this.#areReady) return;
    room.attempt(() => {
      if (!room.admit()) return;
      room.clock.clear();
      room.table.startRound();
    });
  }

  get #areReady(): boolean {
    const { sitters, game, options } = this.room;
    const areEnough = sitters.length >= (game.fewest ?? options.players);
    return areEnough && sitters.every(({ ready }) => ready);
  }

  /** Somebody has gone, for whom the others may have waited. A bot sits down there at a gold table. */
  left(): void {
    if (this.room.level) this.expectBots();
    else if (!this.room.table.playing) this.#deal();
  }

  #hurry(ms: number, whom: (sitter: Sitter) => boolean = () => true): void {
    const { room } = this;
    room.clock.after(ms, () => {
      for (const sitter of room.sitters) if (whom(sitter)) this.ready(sitter);
    });
  }

  /**
   * Soon the next bot gets ready, and before that it takes a free chair at a gold table. A friend's chair stays free until
   * somebody calls a practice partner.
   */
  expectBots(): void {
    this.#bots?.stop();
    this.#bots = this.room.clock.after(BOT_MS, () => this.room.attempt(() => this.#nextBot()));
  }

  #nextBot(): void {
    const { freeChair, level, table, sitters } = this.room;
    // A friend may have come in the middle of a round.
    if (table.playing) return;
    const next = sitters.find(({ bot, ready }) => bot && !ready);
    if (freeChair && level) this.room.addBot();
    else if (next) this.ready(next);
    else return;
    this.expectBots();
  }
}
