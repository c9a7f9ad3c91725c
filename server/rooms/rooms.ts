import type { Body } from "#protocol/codec";
import { ErrNo, gameFamilies, NetId, PDKSubGame } from "#protocol/const";
import type { Records } from "../data/records";
import type { RoomWish, ServerGame } from "../game";
import { logError } from "../log";
import type { Player } from "../player";
import { numberIn, Refusal, whole } from "../read";
import type { Requests } from "../requests";
import { Tally } from "../tally";
import { chat } from "./chat";
import { Headcount } from "./gold";
import type { KeptRoom, KeptRow } from "./kept-rooms";
import { Room } from "./room";
import { readRoomOptions } from "./room-options";
import type { RoomServer } from "./room-server";

/** What players read where a game has no server side yet. */
export const NOT_OPEN = "暂未开放";
const ROOM_NUMBERS = { first: 100_000, last: 999_999 };

/** How often a player may do in so long what troubles others: try numbers of rooms that aren't open, open new ones, invite. */
const GUESSES = { ms: 60_000, most: 10 };
const OPENINGS = { ms: 60_000, most: 10 };
const INVITATIONS = { ms: 10_000, most: 1 };

/** The players of the last match, and the room in which they go on. */
interface Company extends Pick<Room, "game" | "players"> {
  options: RoomWish;
  /** how many practice partners were with them */
  bots: number;
  next: Room | null;
  /** who is invited there and has neither come nor refused */
  invited: Set<Player>;
}

/** All rooms, and what players ask of them. */
export class Rooms {
  readonly server: RoomServer;
  #open = new Map<number, Room>();
  #companies = new Map<Player, Company>();
  /** The number that the player was given last for a new room. */
  #offered = new Map<Player, number>();
  readonly #guesses: Tally;
  readonly #openings: Tally;
  readonly #invitations: Tally;

  constructor(
    server: Omit<RoomServer, "closed" | "reopen" | "headcount">,
    private readonly games: readonly ServerGame[],
    private readonly records: Records,
  ) {
    this.#guesses = new Tally(server.clock, GUESSES.ms);
    this.#openings = new Tally(server.clock, OPENINGS.ms);
    this.#invitations = new Tally(server.clock, INVITATIONS.ms);
    this.server = {
      ...server,
      headcount: new Headcount(),
      closed: (room) => this.#closed(room),
      reopen: (room) => this.#reopen(room),
    };
  }

  /** Opens the private rooms again that were open when the server ended. */
  resume(): void {
    for (const row of this.server.keptRooms.before()) {
      try {
        this.#resume(row);
      } catch (error) {
        logError("A room can't be opened again", error);
      }
    }
  }

  /** The server ends. All rooms stay as they are kept. */
  stop(): void {
    this.server.keptRooms.keepChanges();
    for (const room of this.#open.values()) room.stop();
  }

  #resume({ seats, match, record }: KeptRow): Room {
    const kept: KeptRoom = JSON.parse(seats);
    const game = this.find(kept.mainType, kept.options.subType);
    const room = new Room(this.server, kept.id, game, kept.options, null, match);
    room.resume(kept, record);
    this.#open.set(room.id, room);
    return room;
  }

  #reopen(room: Room): void {
    room.stop();
    const row = { seats: JSON.stringify(room.kept), match: room.table.kept, record: room.record };
    const again = this.#resume(row);
    for (const player of again.players) if (player.line) again.comeBack(player);
  }

  get requests(): Requests {
    const seated =
      (act: (room: Room, player: Player, request: Body) => void): Requests[string] =>
      (player, request) => {
        if (player.room) act(player.room, player, request);
      };
    return {
      ...Object.fromEntries(
        gameFamilies.map(({ mainID, createRoom }) => [
          createRoom,
          entering((player, request) => this.#create(player, mainID, request)),
        ]),
      ),
      [NetId.C2S_GAME_ROOM_SERVER]: (player) => {
        const room_id = this.#freeNumber();
        this.#offered.set(player, room_id);
        player.send(NetId.S2C_GAME_ROOM_SERVER, { room_id, service_name: "" });
      },
      [NetId.C2S_JOIN_ROOM]: entering((player, { room_id }) => this.#join(player, whole(room_id))),
      [NetId.C2S_CALL_PARTNER]: seated((room) => room.callPartner()),
      [NetId.C2S_READY]: seated((room, player) => room.intermission.goOn(room.of(player))),
      [NetId.C2S_APPLY_JIESAN_AGREE]: seated((room, player, { typ }) =>
        room.dismissal.vote(room.of(player).chair, typ === 1),
      ),
      [NetId.C2S_AUTO_OPERATE]: seated((room, player, { status }) =>
        room.table.answers.press(room.of(player), status === 1),
      ),
      [NetId.C2S_ROOM_CHAT]: (player, request) => {
        try {
          if (player.room) chat(player.room, player, request);
        } catch (error) {
          if (!(error instanceof Refusal)) throw error;
          player.sendJson(NetId.S2C_CHAT_COST, { code: error.code, msg: error.message });
        }
      },
      [NetId.C2S_NEXT_GAME]: entering((player) => this.#goOn(player)),
      [NetId.C2S_INVITE_JOIN_ROOM]: (player) => {
        const company = this.#companies.get(player);
        company?.invited.delete(player);
        const inviter = company?.next?.owner;
        if (!inviter || !this.#mayCall(player, "answer")) return;
        inviter.sendJson(NetId.S2C_INVITE_JOIN_ROOM, { code: ErrNo.TIPS, nickname: player.account.name });
      },
    };
  }

  /** A room that nobody has entered yet. */
  open(game: ServerGame, options: RoomWish, number = this.#freeNumber(), level?: Room["level"]): Room {
    const room = new Room(this.server, number, game, options, level);
    this.#open.set(number, room);
    return room;
  }

  find(mainType: number, subType: number): ServerGame {
    const game = this.games.find((one) => one.mainType === mainType && one.subTypes.includes(subType));
    if (!game) throw new Refusal(NOT_OPEN, ErrNo.NO_ROOM_MATCH);
    return game;
  }

  leave(player: Player): void {
    player.finished = null;
    // A table whose room is gone goes back to the lobby.
    if (player.room) player.room.leave(player);
    else player.sendJson(NetId.S2C_JOIN_ROOM_NEED, { room_id: 0 });
  }

  #create(player: Player, mainType: number, request: Body): void {
    // Only Paodekuai's request doesn't name the variant: private rooms have one.
    const subType = whole(request.sub_type ?? request.mj_type ?? PDKSubGame.PDK);
    const game = this.find(mainType, subType);

    const options = readRoomOptions(game, subType, request);
    this.#countOpening(player);
    // Whoever could choose the number would learn which ones are taken, and join there.
    const offered = this.#offered.get(player);
    const isGood = offered === numberIn(request.room_id) && !this.#open.has(offered);
    this.open(game, options, isGood ? offered : this.#freeNumber()).enter(player);
  }

  /** Every room takes memory, and its rounds the disk. */
  #countOpening({ uid }: Player): void {
    const name = `${uid}`;
    if (this.#openings.of(name) >= OPENINGS.most) throw new Refusal("开房太频繁，请稍后再试");
    this.#openings.add(name);
  }

  #join(player: Player, number: number): void {
    const name = `${player.uid}`;
    // A right one has to wait, too: else the answer would tell which it is.
    if (this.#guesses.of(name) >= GUESSES.most) throw new Refusal("尝试次数过多，请稍后再试");
    const room = this.#open.get(number);
    if (!room || room.level) {
      this.#guesses.add(name);
      throw new Refusal("房间不存在");
    }
    if (!room.place) throw new Refusal("房间已满");
    room.enter(player);
    this.#companies.get(player)?.invited.delete(player);
  }

  /** Plays again with the same company: whoever asks first opens the room and invites the others. */
  #goOn(player: Player): void {
    const company = this.#companies.get(player) ?? this.#companyBefore(player);
    if (!company) throw new Refusal("找不到上一局的牌友了，请回大厅重新创建房间");
    const { game, options, players, bots } = company;
    const invites = !this.#waits(company.next);
    const calls = invites && players.some((other) => other !== player && !other.room);
    if (calls && !this.#mayCall(player, "invite")) throw new Refusal("邀请太频繁，请稍后再试");
    if (invites) {
      this.#countOpening(player);
      company.next = this.open(game, options);
    }
    company.next!.enter(player);
    if (!invites) return;
    for (let i = 0; i < bots; i++) company.next!.callPartner();
    company.invited = new Set(players);
    for (const other of players) this.invite(other);
  }

  #waits(room: Room | null): boolean {
    return room !== null && this.#open.get(room.id) === room && room.place > 0;
  }

  /** The company of the player's last match waits for them. Whoever was away reads so as soon as they are back. */
  invite(player: Player): void {
    const { next = null, invited } = this.#companies.get(player) ?? {};
    if (player.room || !invited?.has(player) || !this.#waits(next)) return;
    const { id: room_id, owner } = next!;
    const nickname = owner!.account.name;
    player.sendJson(NetId.S2C_INVITE_JOIN_ROOM, { code: ErrNo.OK, nickname, room_id });
  }

  /** Others see an invitation, and the answer to one, wherever they are. */
  #mayCall({ uid }: Player, what: "invite" | "answer"): boolean {
    const name = `${uid} ${what}`;
    if (this.#invitations.of(name) >= INVITATIONS.most) return false;
    this.#invitations.add(name);
    return true;
  }

  /** Those of the player's last match before a restart of the server. */
  #companyBefore({ uid }: Player): Company | null {
    const last = this.records.last(uid);
    if (!last) return null;
    const players = last.uids.flatMap((one) => this.server.player(one) ?? []);
    const company: Company = {
      game: this.find(last.mainType, last.options.subType),
      options: last.options,
      players,
      bots: last.uids.length - players.length,
      next: null,
      invited: new Set(),
    };
    for (const one of players) if (!this.#companies.has(one)) this.#companies.set(one, company);
    return company;
  }

  #closed(room: Room): void {
    this.#open.delete(room.id);
    this.server.keptRooms.closed(room);
    if (room.level || !room.table.round) return;
    const { game, options, players, sitters } = room;
    const bots = sitters.length - players.length;
    const company: Company = { game, options, players, bots, next: null, invited: new Set() };
    for (const player of players) this.#companies.set(player, company);
  }

  #freeNumber(): number {
    const { first, last } = ROOM_NUMBERS;
    for (;;) {
      const number = first + Math.floor(this.server.random() * (last - first + 1));
      if (!this.#open.has(number)) return number;
    }
  }
}

/**
 * A request that leads to a seat. Whoever has one, and has only lost sight of it, is led back there. The one message
 * whose text the lobby always shows tells a refusal, whatever the game.
 */
function entering(act: Requests[string]): Requests[string] {
  return (player, request) => {
    try {
      if (player.room) player.returnToTable();
      else act(player, request);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      player.sendJson(NetId.S2C_JOIN_ROOM_RECV, { code: ErrNo.ROOM_NOT_EXISTS, msg: error.message });
    }
  };
}
