import type { Timer } from "#engine/core/clock";
import { encodeReply } from "#protocol/codec";
import { ErrNo, type GameFamily, gameFamilies, NetId } from "#protocol/const";
import type { Profile } from "../accounts/accounts";
import type { RoomOptions, RoomWish, ServerGame } from "../game";
import { logError } from "../log";
import type { Player } from "../player";
import { Refusal } from "../read";
import { LiveTable } from "../table/table";
import { botProfile } from "./bots";
import { Dismissal } from "./dismissal";
import { type GoldRoom, LEVELS } from "./gold";
import { Intermission } from "./intermission";
import type { KeptRoom, KeptSitter } from "./kept-rooms";
import { RoomClock } from "./room-clock";
import { roomParams } from "./room-options";
import { roomReply, seatRecord } from "./room-reply";
import type { RoomServer } from "./room-server";
import { Sitter } from "./sitter";

/** A room that every player has left without a word is closed after this. Friends in the middle of a match have longer. */
const ABANDONED_MS = { room: 600_000, match: 7_200_000 };
/** For so long whoever lost the connection at the end of a match can come back to its result. */
const RESULT_MS = 60_000;
/**
 * Who has said something between these two has seen it. A device that is awake does so every four seconds; the line of one
 * that has fallen asleep stays open for much longer.
 */
const SEEN_MS = { from: 5000, to: 10_000 };

/** Who sits at a table, and how they come and go. The game itself is in table.ts. */
export class Room {
  readonly family: GameFamily;
  readonly clock: RoomClock;
  readonly table: LiveTable;
  readonly intermission: Intermission;
  readonly dismissal: Dismissal;
  readonly options: RoomOptions;
  created: number;
  /** The number of its match in the records, once a round has ended. */
  record: number | null = null;
  /** Chair 1 comes first. */
  readonly chairs: (Sitter | null)[];
  owner: Player | null = null;
  isOpen = true;
  #abandoned: Timer | null = null;
  /** The match is over, and they don't know how it has ended. */
  #unread: readonly Player[] = [];

  constructor(
    readonly server: RoomServer,
    readonly id: number,
    readonly game: ServerGame,
    wish: RoomWish,
    /** null for a private room */
    readonly level: GoldRoom | null = null,
    /** the match of a room that was open before */
    match?: string,
  ) {
    this.family = gameFamilies.find(({ mainID }) => mainID === game.mainType)!;
    const { subType, players: count_limit } = wish;
    const params = roomParams(game.mainType, subType, { ...wish.params, count_limit });
    // Levels may be played in a way that friends can't choose.
    this.options = { ...wish, params: { ...params, ...(level && wish.params) } };
    this.created = server.clock.now();
    this.chairs = Array(count_limit).fill(null);
    this.clock = new RoomClock(server.clock);
    this.intermission = new Intermission(this);
    this.dismissal = new Dismissal(this, server.clock);
    this.table = new LiveTable(this, match);
  }

  get sitters(): Sitter[] {
    return this.chairs.filter((sitter) => sitter !== null);
  }
  get players(): Player[] {
    return this.sitters.flatMap(({ player }) => player ?? []);
  }
  /** Where the next friend sits down: on a free chair, or a bot's. 0 when there is none, or it is too late. */
  get place(): number {
    if (this.table.round > 0 && (!this.game.fewest || this.options.closes)) return 0;
    return this.freeChair || this.chairs.findIndex((sitter) => sitter?.bot) + 1;
  }

  get freeChair(): number {
    return this.chairs.indexOf(null) + 1;
  }

  sitter(chair: number): Sitter {
    const sitter = this.chairs[chair - 1];
    if (!sitter) throw new Error(`Nobody sits on chair ${chair} of room ${this.id}`);
    return sitter;
  }
  of(player: Player): Sitter {
    return this.sitters.find((sitter) => sitter.player === player)!;
  }

  send(frame: Uint8Array<ArrayBuffer>): void {
    for (const player of this.players) player.line?.(frame);
  }

  // Coming and going

  enter(player: Player): void {
    this.attempt(() => {
      const { created, joined } = this.family;
      const isOwner = !this.level && !this.owner;
      if (isOwner) this.owner = player;
      const sitter = this.#sit(this.place, player.account, player);
      this.#watch();
      player.sendJson(isOwner ? created : joined, roomReply(this, sitter.chair));
      // Where friends come and go, nobody waits for them: the owner says when it begins.
      if (this.owner && !isOwner && this.game.fewest) this.intermission.ready(sitter);
    });
  }

  /** A practice partner takes a free chair, and leaves it to the next friend until the first round begins. */
  callPartner(): void {
    const { level, table, freeChair } = this;
    // A friend may have been faster, or the deal.
    if (!level && !table.round && freeChair) this.attempt(() => this.intermission.ready(this.addBot()));
  }

  /** `expected` are those who sit down after it. */
  addBot(expected: readonly Profile[] = []): Sitter {
    const company = [...this.sitters.map(({ profile }) => profile), ...expected];
    return this.#sit(this.freeChair, botProfile(company, this.level ?? LEVELS[0]!, this.server.random), null);
  }

  /** Who has sat on chair `from[0]` is on the first one now, and so on. */
  reseat(from: readonly number[]): void {
    const sitters = from.map((chair) => this.sitter(chair));
    for (const [i, sitter] of sitters.entries()) {
      sitter.chair = i + 1;
      this.chairs[i] = sitter;
    }
    this.server.keptRooms.changed(this);
  }

  /** The player is back after a lost connection, or on another device. */
  comeBack(player: Player): void {
    this.attempt(() => {
      const isFirst = this.clock.isHeldBy("nobody");
      this.#watch();
      this.table.answers.cameBack(this.of(player), isFirst);
      this.#show(player);
      this.send(encodeReply(NetId.S2C_IN_LINE, { index: this.of(player).chair }));
      this.intermission.cameBack();
    });
  }

  /** The player asks for a match while sitting here. Between the rounds of a gold room that is for the next one. */
  playOn(player: Player): void {
    const { round, playing } = this.table;
    const isBetween = this.level && round > 0 && !playing;
    if (!isBetween) this.comeBack(player);
    else
      this.attempt(() => {
        const sitter = this.of(player);
        player.sendJson(this.family.joined, roomReply(this, sitter.chair));
        this.intermission.goOn(sitter);
      });
  }

  /** The same as coming back, when the match is over. */
  showResult(player: Player): void {
    try {
      this.#show(player);
      if (this.level) this.server.afterGoldGame(player);
    } catch (error) {
      logError(`The result of room ${this.id} can't be shown`, error);
      player.finished = null;
    }
  }

  #show(player: Player): void {
    const { chair, ready, auto } = this.of(player);
    const { playing, reminders } = this.table;
    player.sendJson(this.family.rejoined, roomReply(this, chair));
    if (auto) player.send(NetId.S2C_AUTO_OPERATE, { index: chair, status: Number(auto) });
    // Who is ready for the next round has read it, if there is a next one.
    if (playing || (ready && this.isOpen)) return;
    for (const [id, body] of reminders.result(chair)) {
      const time = id === NetId.S2C_ADD_GOLD_ADHU ? this.server.offerLeft(player.uid) : null;
      if (time !== 0) player.sendJson(id, time ? { ...body, time } : body);
    }
  }

  goOffline(player: Player): void {
    this.send(encodeReply(NetId.S2C_OUT_LINE, { index: this.of(player).chair }));
    this.#watch();
  }

  /** To be called whenever somebody has come or gone. */
  #watch(): void {
    this.#abandoned?.stop();
    if (!this.isOpen) return;
    const { clock, level, players, server, table } = this;
    if (players.some(({ line }) => line)) {
      clock.goOn("nobody");
      return;
    }
    // Gold tables wait for nobody.
    if (!level) clock.standStill("nobody");
    const waits = !level && players.length > 1 && table.results.length > 0;
    this.#abandoned = server.clock.after(ABANDONED_MS[waits ? "match" : "room"], () => {
      // What has been played is settled, as after a vote.
      if (!level && table.round) table.dismiss();
      this.close();
      this.#missed(players);
    });
  }

  /** The match is over, and its result gone: whoever has been away reads so when they are back. */
  #missed(players: readonly Player[]): void {
    if (!this.table.round) return;
    for (const player of players) player.missed = this.#endFor(player);
  }

  #endFor(player: Player): string {
    const gains = this.table.results.at(-1);
    if (!gains) return "牌局已结束";
    if (!this.level) return "牌局已结束，打完的局在战绩里";
    // No record tells of it.
    const gold = gains[this.of(player).chair - 1]!;
    const change = gold ? `${gold > 0 ? "+" : "−"}${Math.abs(gold)}` : "不变";
    return `您离开的那一局已结束：金币${change}`;
  }

  /** Leaves while nothing of theirs is at stake. Later it takes everybody's vote. */
  leave(player: Player): void {
    const { chair, isNew } = this.of(player);
    const { round, playing } = this.table;
    if (this.level && (playing || !round))
      throw new Refusal("游戏进行中，不能离开", ErrNo.LEAVE_ROOM_WHEN_PALYING);
    if (!this.level && round > 0 && !isNew) this.dismissal.ask(chair);
    else if (player === this.owner || this.players.length === 1) this.#sendAway(ErrNo.LEAVE_ROOM_JIE_SAN);
    else this.#part(player, ErrNo.LEAVE_ROOM_SELF);
  }

  #part(player: Player, reason: string): void {
    const { chair } = this.of(player);
    this.send(encodeReply(NetId.S2C_LEAVE_ROOM, { index: chair, reason }));
    this.chairs[chair - 1] = null;
    this.server.keptRooms.changed(this);
    this.#release(player);
    this.#watch();
    this.dismissal.left(chair);
    this.intermission.left();
  }

  /**
   * Whether the next round can begin. For gold it takes what the level takes, and it may have been spent since the last
   * look: whoever has too little goes back to the lobby and reads why, and a bot sits down there.
   */
  admit(): boolean {
    if (!this.level) return true;
    const unable = this.server.accounts.beginRound(this.players, this.level);
    for (const [player, msg] of unable) {
      player.sendJson(NetId.S2C_JOIN_ROOM_RECV, { code: ErrNo.ROOM_NOT_EXISTS, msg });
      this.#part(player, ErrNo.LEAVE_ROOM_NO_GOLD);
    }
    if (!this.players.length) this.close();
    return !unable.length;
  }

  /**
   * Runs a part of the game without which nobody could go on, or even see the room. If it fails, whoever is here goes
   * back to the lobby.
   */
  attempt(run: () => void): void {
    if (!this.isOpen) return;
    try {
      run();
    } catch (error) {
      this.fail(error);
    }
  }

  fail(error: unknown): void {
    logError(`The game in room ${this.id} has failed`, error);
    this.#breakUp("房间出错了，已解散");
  }

  #breakUp(msg: string): void {
    this.send(encodeReply(NetId.S2C_JOIN_ROOM_RECV, { code: ErrNo.ROOM_NOT_EXISTS, msg }));
    this.#sendAway(ErrNo.ROOM_NOT_EXISTS);
  }

  /** Nothing happens here any more. What is kept of the room stays. */
  stop(): void {
    this.isOpen = false;
    this.table.stop();
    this.dismissal.stop();
    this.#abandoned?.stop();
  }

  close(): void {
    this.stop();
    if (this.level) this.server.accounts.stakes.breakOff(this.players.map(({ uid }) => uid));
    for (const player of this.players) this.#release(player);
    this.server.closed(this);
  }

  #sit(chair: number, profile: Profile, player: Player | null): Sitter {
    const before = this.chairs[chair - 1];
    if (before) this.send(encodeReply(NetId.S2C_LEAVE_ROOM, { index: chair, reason: ErrNo.LEAVE_ROOM_SELF }));
    const sitter = new Sitter(chair, profile, player, this.level !== null);
    // Whoever takes a bot's place goes on with what it has won.
    sitter.points = before?.points ?? 0;
    sitter.isNew = !before && this.table.round > 0;
    const others = this.sitters.filter((other) => other !== before);
    this.chairs[chair - 1] = sitter;
    this.server.keptRooms.changed(this);
    if (player) {
      player.room = this;
      player.finished = null;
      this.server.headcount.add(this.level, 1);
    }
    const seated = this.game.seated ?? NetId.S2C_TABLE_USER_INFO;
    for (const other of others) other.player?.sendJson(seated, seatRecord(this, chair, other.chair));
    return sitter;
  }

  #release(player: Player): void {
    player.room = null;
    this.server.headcount.add(this.level, -1);
  }

  #sendAway(reason: string): void {
    for (const { chair, player } of this.sitters)
      player?.send(NetId.S2C_LEAVE_ROOM, { index: chair, reason });
    this.close();
  }

  // After a round

  /** The game has ended a round and told its result. */
  roundOver(matchIsOver: boolean): void {
    const { players } = this;
    this.server.news.won(this);
    if (matchIsOver) this.#finish();
    else this.intermission.begin();
    for (const player of players) {
      player.sendRecord();
      if (this.level) this.server.afterGoldGame(player);
    }
  }

  dismiss(): void {
    this.table.dismiss();
    this.#finish();
  }

  #finish(): void {
    const { players, server } = this;
    this.close();
    for (const player of players) player.finished = this;
    this.#unread = players;
    const seen = server.clock.elapsed() + SEEN_MS.from;
    server.clock.after(SEEN_MS.to, () => {
      this.#unread = this.#unread.filter(({ line, heard }) => !line || heard < seen);
    });
    server.clock.after(RESULT_MS, () => {
      const left = players.filter(({ finished }) => finished === this);
      for (const player of left) player.finished = null;
      this.#missed(left.filter((player) => this.#unread.includes(player)));
    });
  }

  // What outlives the server

  /** Who sits here. A round that is cut off is dealt again, for those who were ready for it. */
  get kept(): KeptRoom {
    const { id, game, options, created, owner, table } = this;
    const chairs = this.chairs.map((seat): KeptSitter | null => {
      if (!seat) return null;
      const { uid, bot, profile, ready, auto, isNew } = seat;
      return { uid, bot: bot ? profile : null, ready: ready || table.playing, auto, isNew };
    });
    return { id, mainType: game.mainType, options, created, owner: owner!.uid, chairs };
  }

  /** Everybody sits where they sat, though nobody may be connected yet. */
  resume({ created, owner, chairs }: KeptRoom, record: number | null): void {
    const { server } = this;
    this.created = created;
    this.record = record;
    this.owner = server.player(owner)!;
    for (const [i, kept] of chairs.entries()) {
      if (!kept) continue;
      const player = kept.bot ? null : server.player(kept.uid)!;
      const sitter = new Sitter(i + 1, kept.bot ?? player!.account, player, false);
      const { ready, auto, isNew = false } = kept;
      this.chairs[i] = Object.assign(sitter, { ready, auto, isNew, points: this.table.totals[i] ?? 0 });
    }
    for (const player of this.players) player.room = this;
    server.keptRooms.changed(this);
    this.#watch();
    this.intermission.resume();
  }

  /** The last round can't be kept, so nobody has won it. Friends play it again; for gold it is over. */
  takeBack(): void {
    const { server, level, players } = this;
    if (level) {
      this.#breakUp("服务器繁忙，本局作废，金币不变");
      return;
    }
    server.reopen(this);
    for (const player of players)
      player.send(NetId.S2C_JOIN_ROOM_RECV, { code: ErrNo.OTHER, msg: "服务器繁忙，本局作废，请重新开始" });
  }
}
