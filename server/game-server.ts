import { randomUUID } from "node:crypto";
import type { Clock } from "#engine/core/clock";
import { type Random, shuffled } from "#games/shared/random";
import type { BodyOf } from "#protocol/bodies";
import { type Body, encodeReply, type NetMessage } from "#protocol/codec";
import type { Connection } from "#protocol/connection";
import { ErrNo, NetId } from "#protocol/const";
import { type Account, Accounts } from "./accounts/accounts";
import { DEVICE_SECONDS } from "./accounts/devices";
import { type Passwords, scryptPasswords } from "./accounts/passwords";
import { TrialHost } from "./accounts/trial-host";
import type { Database } from "./data/database";
import { Records } from "./data/records";
import { Economy } from "./economy";
import type { Purchase } from "./economy/payments";
import type { ServerGame } from "./game";
import { allOf } from "./http/service";
import { lobbyRequests } from "./lobby/lobby";
import { News } from "./lobby/news";
import { Notices } from "./lobby/notices";
import { openLobby } from "./lobby/open-lobby";
import { Player } from "./player";
import { Refusal, record, text } from "./read";
import type { Requests } from "./requests";
import { hostedRequests } from "./rooms/hosted-rooms";
import { KeptRooms } from "./rooms/kept-rooms";
import { Matching } from "./rooms/matching";
import type { RoomServer } from "./rooms/room-server";
import { Rooms } from "./rooms/rooms";
import { Voices } from "./rooms/voices";
import { Session } from "./session";
import { type Think, thinkInPlace } from "./table/bot-threads";
import { Turns } from "./turns";

export interface GameServerOptions {
  clock: Clock;
  random: Random;
  /** How decks are shuffled, if not fairly. */
  shuffle?: RoomServer["shuffle"];
  /** where accounts and records are kept */
  database: Database;
  games: readonly ServerGame[];
  /** Who thinks for the bots, if not this thread. */
  think?: Think | undefined;
  passwords?: Passwords;
  /**
   * Signs what is paid with money, and who signs in, as a trial. Without it nothing costs money, and players have accounts
   * of this server only.
   */
  paymentKey?: string | undefined;
  /** Tells whoever advertises the game of each purchase. */
  report?: ((purchase: Purchase) => void) | undefined;
  /** Which server it is, where several share the database: after a restart it goes on with its own rooms. */
  name?: string;
}

/** Somebody has logged in to the account elsewhere. */
const KICKED = encodeReply(NetId.S2C_LOGIN, { code: ErrNo.KICK, msg: "账号已在其它设备上登录" });

/** What the players of a gold room find in the lobby after a restart. */
const CUT_OFF = "服务器重启了，刚才的一局不算，金币不变";

/**
 * The game server. It knows nothing of networks: whoever has a connection gives it to `accept`, be it a WebSocket or a
 * client in the same process.
 */
export class GameServer {
  readonly #clock: Clock;
  readonly #accounts: Accounts;
  readonly #economy: Economy;
  readonly #games: readonly ServerGame[];
  readonly #requests: Map<string, Requests[string]>;
  readonly #turns: Turns;
  #sessions = new Set<Session>();
  #players = new Map<number, Player>();
  readonly #rooms: Rooms;
  readonly #news: News;
  /** Stands in for hosts and their stores, where that is wanted. */
  readonly trial: TrialHost | null;
  /** Answers requests over HTTP; null for what is none of the game's affairs. */
  readonly serve: (request: Request) => Promise<Response | null>;

  constructor(options: GameServerOptions) {
    const { clock, random, shuffle = shuffled, database, games } = options;
    this.#clock = clock;
    this.#turns = new Turns(clock);
    this.#games = games;
    this.#accounts = new Accounts(database, options.passwords ?? scryptPasswords(clock), clock);
    const news = new News(clock, () => [...this.#sessions].flatMap(({ player }) => player ?? []));
    this.#news = news;
    const tell = (notice: string) => this.#economy.notePayment(notice);
    this.trial = options.paymentKey ? new TrialHost(options.paymentKey, clock, tell, options.report) : null;
    this.#economy = new Economy(database, this.#accounts, news, this.trial, this.trial);
    const voices = new Voices(clock, (uid) => this.#players.get(uid));
    this.serve = allOf([voices.serve, this.#economy.serve, ...(this.trial ? [this.trial.serve] : [])]);
    const records = new Records(database, clock, this.#accounts);
    const { afterGoldGame, offerAfterGame, offerLeft, useProp } = this.#economy;
    const keptRooms = new KeptRooms(database, clock, this.#accounts, records, options.name ?? "");
    const player = (uid: number) => {
      const account = this.#accounts.find(uid);
      return account && this.#player(account);
    };
    const surroundings = {
      clock,
      random,
      shuffle,
      accounts: this.#accounts,
      keptRooms,
      player,
      afterGoldGame,
      offerAfterGame,
      offerLeft,
      useProp,
      voices,
      news,
      think: options.think ?? thinkInPlace(random),
    };
    this.#rooms = new Rooms(surroundings, games, records);
    const matching = new Matching(this.#rooms);
    const parts = [this.#economy, this.#rooms, matching, records, news, new Notices(database, clock)];
    const all = Object.assign(
      {},
      lobbyRequests,
      hostedRequests(this.trial),
      ...parts.map(({ requests }) => requests),
    );
    this.#requests = new Map(Object.entries(all));
    const enterHall = this.#requests.get(NetId.C2S_ENTER_HALL)!;
    this.#requests.set(NetId.C2S_ENTER_HALL, (player, request) => {
      // The company of their last match may have called while they were at another table.
      this.#rooms.invite(player);
      return enterHall(player, request);
    });
    this.#rooms.resume();
  }

  /** `address` is where the connection comes from; one inside this process has none. */
  accept = (connection: Connection, address = ""): void => {
    this.#sessions.add(
      new Session(
        connection,
        address,
        this.#clock,
        (session, message) => this.#handle(session, message),
        (session) => {
          this.#sessions.delete(session);
          this.#leave(session);
        },
        this.#turns,
      ),
    );
  };

  /** Ends every connection. Private rooms go on when the server is started again. */
  close(): void {
    this.#news.ending();
    this.#rooms.stop();
    this.#accounts.stakes.close();
    for (const session of this.#sessions) session.cut("the server stops");
  }

  #handle(session: Session, { netId, data }: NetMessage): void | Promise<void> {
    const request = data ?? {};
    // Whoever is here has also read what they were told. A hidden page only keeps its line.
    const isSeen = netId !== NetId.C2S_HEARTBEAT || !request.hidden;
    if (session.player && isSeen) Object.assign(session.player, { heard: this.#clock.elapsed(), missed: "" });
    if (netId === NetId.C2S_HEARTBEAT) {
      session.isHidden = !isSeen;
      const left_time = session.player?.secondsLeft;
      return session.send(encodeReply(NetId.S2C_HEARTBEAT, left_time === undefined ? null : { left_time }));
    }
    if (netId === NetId.C2S_LOGIN) return this.#logIn(session, credentials(request));
    if (netId === NetId.C2S_REGISTER) return this.#register(session, credentials(request));
    const { player } = session;
    if (!player) return;
    const run = this.#requests.get(netId);
    if (run && !this.#accounts.isHere(player)) {
      this.#leave(session);
      session.send(KICKED);
    } else if (run) return run(player, request);
    else if (player.room) player.room.table.request(player.room.of(player).chair, netId, request);
  }

  async #register(session: Session, { account, password }: Body): Promise<void> {
    const answer = (code: string, msg: string) =>
      session.send(encodeReply(NetId.S2C_REGISTER, { code, msg, channel: "" }));
    try {
      await this.#accounts.register(text(account), text(password), session);
      answer(ErrNo.OK, "注册成功");
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      answer(error.code, error.message);
    }
  }

  async #logIn(session: Session, request: Body): Promise<void> {
    const { token, lon, lat } = request;
    const reply = (body: BodyOf<typeof NetId.S2C_LOGIN>) => session.send(encodeReply(NetId.S2C_LOGIN, body));
    try {
      const by =
        !request.account && token
          ? await this.#signIn(token, session)
          : { name: text(request.account), password: text(request.password) };
      const { account, password } = await this.#accounts.logIn(by.name, by.password, session);
      if (!session.isOpen) return;
      // A phone in the pocket logs in by itself. Its line was dead when the player went on elsewhere: it hears of that now.
      const isAlone = session.isHidden && by.password === password;
      const before = this.#players.get(account.uid);
      if (isAlone && before?.line && before.device !== password) {
        before.login = account.login;
        return session.send(KICKED);
      }

      const player = this.#enter(session, account);
      player.device = password;
      player.place(lon, lat);
      const now = Math.floor(this.#clock.now() / 1000);
      const data = {
        uid: account.uid,
        account: account.account,
        password,
        expires_time: now + DEVICE_SECONDS,
        server_time: now,
        openid: "",
        isregister: false,
      };
      reply({ code: ErrNo.OK, msg: "", data });
      openLobby(player, this.#games, this.#economy);
      this.#rooms.invite(player);
      if (this.#accounts.stakes.wasCutOff(player.uid)) player.missed = CUT_OFF;
      const { missed: msg } = player;
      if (msg) player.sendJson(NetId.S2C_JOIN_ROOM_RECV, { code: ErrNo.ROOM_NOT_EXISTS, msg });
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      reply({ code: error.code, msg: error.message });
    }
  }

  /** A host knows the player. */
  async #signIn(token: unknown, session: Session): Promise<{ name: string; password: string }> {
    if (!this.trial) throw new Refusal("暂不支持该登录方式", ErrNo.SDK_AUTH);
    const { code } = record(text(token, 4000));
    const identity = await this.trial.verify(text(code, 400));
    if (!identity) throw new Refusal("登录已失效，请重新登录", ErrNo.SDK_AUTH);
    return this.#accounts.signIn(identity, session);
  }

  /** The account belongs to the connection that logged in last. */
  #enter(session: Session, account: Account): Player {
    const player = this.#player(account);
    if (session.player !== player) this.#leave(session);
    session.player = player;
    for (const other of this.#sessions) {
      if (other === session || other.player !== player) continue;
      other.player = null;
      other.send(KICKED);
    }
    player.login = account.login;
    player.voiceToken = randomUUID();
    player.line = session.send;
    if (!session.isHidden) player.heard = this.#clock.elapsed();
    return player;
  }

  #player(account: Account): Player {
    const player = this.#players.get(account.uid) ?? new Player(account);
    this.#players.set(account.uid, player);
    return player;
  }

  /** The session's player is gone, unless they have logged in elsewhere. */
  #leave(session: Session): void {
    const { player } = session;
    session.player = null;
    if (!player) return;
    player.line = null;
    player.room?.goOffline(player);
  }
}

/** What counts in a stranger's message. While passwords are compared it's kept, and nothing else that came with it. */
const credentials = (request: Body): Body =>
  Object.fromEntries(
    ["account", "password", "token", "lon", "lat"]
      .map((name) => [name, request[name]])
      .filter(([, value]) => typeof value !== "object"),
  );
