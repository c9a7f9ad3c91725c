import type { Clock, Timer } from "#engine/core/clock";
import type { Random } from "#games/shared/random";
import { type Body, encodeReply } from "#protocol/codec";
import { ErrNo, type GameFamily, gameFamilies, NetId } from "#protocol/const";
import type { Profile } from "./accounts";
import { readChat } from "./chat";
import { DismissVote, VoteResult } from "./dismiss-vote";
import type { RoomOptions, RoomReply, ServerGame } from "./game";
import type { GoldRoom } from "./gold";
import { logError } from "./log";
import type { Player } from "./player";
import { option, Refusal } from "./read";
import { Sitter } from "./sitter";
import { LiveTable } from "./table";

/** How long a gold table waits for its players to load the scene. */
const GETTING_READY_MS = 10_000;
/** A room that every player has left without a word is closed after this. */
const ABANDONED_MS = 600_000;

/** `state` and `room_status` of the room record. */
const State = { READY: 2, PLAY: 3 } as const;

/** What a room needs of the server. */
export interface House {
  readonly clock: Clock;
  readonly random: Random;
  /** The players' records have changed. */
  save(): void;
  /** The room is no more. */
  closed(room: Room): void;
}

/** Who sits at a table, how they come and go, and what they say to each other. The game itself is in table.ts. */
export class Room {
  readonly family: GameFamily;
  readonly table: LiveTable;
  readonly created: number;
  owner: Player | null = null;
  #isOpen = true;
  #chairs: (Sitter | null)[];
  #vote: DismissVote | null = null;
  #hurry: Timer | null = null;
  #abandoned: Timer | null = null;

  constructor(
    private readonly house: House,
    readonly id: number,
    readonly game: ServerGame,
    readonly options: RoomOptions,
    /** null for a private room */
    readonly level: GoldRoom | null = null,
  ) {
    this.family = gameFamilies.find(({ mainID }) => mainID === game.mainType)!;
    this.created = house.clock.now();
    this.#chairs = Array(options.players).fill(null);
    this.table = new LiveTable(this, house.clock, house.random);
  }

  get sitters(): Sitter[] {
    return this.#chairs.filter((sitter) => sitter !== null);
  }
  get players(): Player[] {
    return this.sitters.flatMap(({ player }) => player ?? []);
  }
  get isFull(): boolean {
    return !this.#chairs.includes(null);
  }

  sitter(chair: number): Sitter {
    const sitter = this.#chairs[chair - 1];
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
      const { chair } = this.#sit(player.account, player);
      this.#watch();
      player.sendJson(isOwner ? created : joined, this.#reply(chair));
    });
  }

  addBot(profile: Profile): void {
    this.#sit(profile, null).ready = true;
  }

  /** A gold table begins when its players are ready, or have had time enough. */
  begin(): void {
    this.attempt(() => this.#hurryUp(GETTING_READY_MS));
  }

  /** The player is back after a lost connection, or on another device. */
  comeBack(player: Player): void {
    this.attempt(() => {
      const { chair } = this.of(player);
      this.#watch();
      player.sendJson(this.family.rejoined, this.#reply(chair));
      this.send(encodeReply(NetId.S2C_IN_LINE, { index: chair }));
    });
  }

  goOffline(player: Player): void {
    this.send(encodeReply(NetId.S2C_OUT_LINE, { index: this.of(player).chair }));
    this.#watch();
  }

  /** To be called whenever somebody has come or gone. */
  #watch(): void {
    this.#abandoned?.stop();
    if (this.players.some(({ line }) => line)) return;
    this.#abandoned = this.house.clock.after(ABANDONED_MS, () => this.close());
  }

  /** Leaves while nothing is at stake. Later it takes everybody's vote. */
  leave(player: Player): void {
    const { chair } = this.of(player);
    if (this.level) throw new Refusal("游戏进行中，不能离开", ErrNo.LEAVE_ROOM_WHEN_PALYING);
    if (this.table.round > 0) this.#askToDismiss(chair);
    else if (player === this.owner) this.#sendAway(ErrNo.LEAVE_ROOM_JIE_SAN);
    else {
      this.send(encodeReply(NetId.S2C_LEAVE_ROOM, { index: chair, reason: ErrNo.LEAVE_ROOM_SELF }));
      this.#chairs[chair - 1] = null;
      player.room = null;
      this.#watch();
    }
  }

  /**
   * Runs a part of the game without which nobody could go on, or even see the room. If it fails, whoever is here goes
   * back to the lobby.
   */
  attempt(run: () => void): void {
    if (!this.#isOpen) return;
    try {
      run();
    } catch (error) {
      logError(`The game in room ${this.id} has failed`, error);
      this.#fail();
    }
  }

  #fail(): void {
    this.send(
      encodeReply(NetId.S2C_JOIN_ROOM_RECV, { code: ErrNo.ROOM_NOT_EXISTS, msg: "房间出错了，已解散" }),
    );
    this.#sendAway(ErrNo.LEAVE_ROOM_JIE_SAN);
  }

  close(): void {
    this.#isOpen = false;
    this.table.stop();
    this.#vote?.stop();
    this.#hurry?.stop();
    this.#abandoned?.stop();
    for (const player of this.players) player.room = null;
    this.house.closed(this);
  }

  #sit(profile: Profile, player: Player | null): Sitter {
    const chair = this.#chairs.indexOf(null) + 1;
    const sitter = new Sitter(chair, profile, player, this.level !== null);
    const others = this.sitters;
    this.#chairs[chair - 1] = sitter;
    if (player) player.room = this;
    const seated = this.game.seated ?? NetId.S2C_TABLE_USER_INFO;
    for (const other of others) other.player?.sendJson(seated, this.#seat(chair, other.chair));
    return sitter;
  }

  #sendAway(reason: string): void {
    for (const { chair, player } of this.sitters)
      player?.send(NetId.S2C_LEAVE_ROOM, { index: chair, reason });
    this.close();
  }

  // From round to round

  ready(player: Player): void {
    this.#getReady([this.of(player)]);
  }

  #hurryUp(ms: number): void {
    this.#hurry = this.house.clock.after(ms, () => this.#getReady(this.sitters));
  }

  #getReady(sitters: readonly Sitter[]): void {
    if (this.table.playing) return;
    for (const sitter of sitters) {
      if (sitter.ready) continue;
      sitter.ready = true;
      this.send(encodeReply(NetId.S2C_READY, { index: sitter.chair, score: Math.trunc(sitter.score) }));
    }
    if (!this.isFull || !this.sitters.every((sitter) => sitter.ready)) return;
    this.#hurry?.stop();
    this.table.startRound();
  }

  roundOver(matchIsOver: boolean): void {
    const { limit } = this.table;
    if (matchIsOver) this.close();
    // Where the server plays for those who are away, it also goes on for them.
    else if (limit) this.#hurryUp(limit * 1000);
    this.house.save();
    for (const player of this.players) player.sendRecord();
  }

  // Dismissing

  #askToDismiss(chair: number): void {
    if (this.#vote) return;
    const unanimous = option(this.options.params.jiesan_type) === 1;
    const { clock } = this.house;
    this.#vote = new DismissVote(clock, chair, this.options.players, unanimous, () =>
      this.#voted(chair, true, VoteResult.DISMISSED),
    );
    this.send(encodeReply(NetId.S2C_APPLY_JIESAN, { index: chair, time: this.#vote.secondsLeft }));
  }

  vote(player: Player, agrees: boolean): void {
    const { chair } = this.of(player);
    if (!this.#vote || this.#vote.of(chair) === agrees) return;
    this.#voted(chair, agrees, this.#vote.cast(chair, agrees));
  }

  #voted(index: number, agrees: boolean, result: VoteResult): void {
    this.send(encodeReply(NetId.S2C_APPLY_JIESAN_AGREE, { index, typ: Number(agrees), result }));
    if (result === VoteResult.OPEN) return;
    this.#vote?.stop();
    this.#vote = null;
    if (result !== VoteResult.DISMISSED) return;
    this.table.stop();
    try {
      this.table.play.dismissed();
    } catch (error) {
      logError(`The result of room ${this.id} has failed`, error);
    }
    this.close();
  }

  chat(player: Player, request: Body): void {
    const others = this.sitters.filter((sitter) => sitter.player !== player);
    const said = readChat(
      request,
      others.map(({ chair }) => chair),
    );
    this.send(encodeReply(NetId.S2C_ROOM_CHAT, { index: this.of(player).chair, ...said }));
  }

  // What the room looks like

  /** The table as it is now, with every hand open. */
  replayStart(): Body {
    const reply = this.#compose(1, (chair) => this.#seat(chair, chair));
    return this.game.replay?.(reply, this.table) ?? reply;
  }

  #reply(viewer: number): Body {
    const reply = this.#compose(viewer, (chair) => this.#seat(chair, viewer));
    return this.game.reply?.(reply, this.table) ?? reply;
  }

  #compose(viewer: number, seat: (chair: number) => Body): RoomReply {
    const { options, level, table } = this;
    const state = table.playing ? State.PLAY : State.READY;
    const identity = { main_type: this.game.mainType, sub_type: options.subType };
    return {
      code: ErrNo.OK,
      msg: "",
      roomInfo: {
        room_id: this.id,
        ...identity,
        table_type: table.type,
        count_limit: options.players,
        total_ju: options.rounds,
        cur_ju: table.round,
        params: options.params,
        qunzhu: 0,
        base: table.base,
        state,
        room_status: state,
        ...table.play.room?.(),
      },
      selfInfo: seat(viewer),
      othersInfo: this.sitters.filter(({ chair }) => chair !== viewer).map(({ chair }) => seat(chair)),
      ...(level && {
        cnf: {
          cnf_id: level.id,
          game_type: identity.main_type,
          sub_type: options.subType,
          lvl: level.lvl,
          min: level.min,
          max: level.max,
          base: level.base,
          count_limit: options.players,
          game_name: level.game.name,
          params: options.params,
        },
      }),
      ...(this.#vote && { vote: this.#vote.info() }),
      ...table.play.more?.(viewer),
    };
  }

  #seat(chair: number, viewer: number): Body {
    return { ...this.sitter(chair).record(), ...this.table.play.seat?.(chair, viewer) };
  }
}
