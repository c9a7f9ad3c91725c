import { type Clock, wait } from "#engine/core/clock";
import { ErrNo } from "#protocol/const";
import { HEADS, headAddress } from "#protocol/heads";
import type { Database } from "../data/database";
import { type Change, Ledger, MOST } from "../economy/ledger";
import { tryTo } from "../log";
import { Refusal } from "../read";
import type { GoldLevel, GoldRoom } from "../rooms/gold";
import { Devices } from "./devices";
import { Doorkeeper } from "./doorkeeper";
import { isAccountName, isNewName, key, nameFrom, openidOf, publicName } from "./names";
import { type Caller, PasswordQueue } from "./password-queue";
import type { Passwords } from "./passwords";
import { Stakes } from "./stakes";

/** What everybody at a table may know of a player, bots included. */
export interface Profile {
  uid: number;
  name: string;
  head: string;
  sex: number;
  gold: number;
  /** rounds won and lost */
  win: number;
  lose: number;
  /** what they wear, as JSON text */
  skin?: string;
}

export interface Account extends Profile {
  account: string;
  /** rounds against other people or for gold */
  played: number;
  /** The number of their last login. It ends those before, on whichever server they were. */
  login: number;
  card: number;
  skin: string;
  signature: string;
  /** seconds since 1970 */
  created: number;
  lastLogin: number;
  /** the level of the last gold game, for "next round" */
  level: number | null;
  /** 1 until the player has done what beginners do */
  novice: number;
  /** who brought the player here; 0 when nobody did */
  inviter: number;
}

/** A player, and the login by which they are here. */
export type Visitor = Pick<Account, "uid" | "login">;

/** What players say about themselves and wear, and how they began. */
export type Manner = Pick<Account, "name" | "head" | "sex" | "signature" | "skin" | "novice" | "inviter">;

/** What a player has won or lost at a table. */
export interface Gain {
  uid: number;
  amount: number;
}

/** Somebody whom a host has signed in. */
export interface Identity {
  /** the host's own name for the account */
  id: string;
  name: string;
  /** address of their picture there */
  head?: string;
}

/** The servers of the host that players come from. */
export interface Host {
  /** Trades in a code that the host has given a device; null for one that is none, or is too old. */
  verify(code: string): Promise<Identity | null>;
  /** The name of the group that the host's word stands for; null for what is not its word. */
  group(said: string): string | null;
  /** A name by which it follows a table that waits for players. */
  activity(room: number): string;
  /** A player's keys to the room in which the host carries the voices of a table. */
  voiceRoom(room: number, player: Account): Readonly<Record<string, string>>;
}

/** How an account is found, with the hash of its password. */
interface Login {
  uid: number;
  password: string;
}

const TABLES = [
  `CREATE TABLE accounts (
    uid INTEGER PRIMARY KEY,
    account TEXT NOT NULL,
    name TEXT NOT NULL,
    head TEXT NOT NULL,
    sex INTEGER NOT NULL,
    gold INTEGER NOT NULL DEFAULT 0,
    card INTEGER NOT NULL DEFAULT 0,
    win INTEGER NOT NULL DEFAULT 0,
    lose INTEGER NOT NULL DEFAULT 0,
    created INTEGER NOT NULL,
    lastLogin INTEGER NOT NULL DEFAULT 0,
    level INTEGER
  ) STRICT;
  CREATE TABLE logins (name TEXT PRIMARY KEY, uid INTEGER NOT NULL REFERENCES accounts, password TEXT NOT NULL) STRICT`,
  `ALTER TABLE accounts ADD COLUMN skin TEXT NOT NULL DEFAULT '';
  ALTER TABLE accounts ADD COLUMN signature TEXT NOT NULL DEFAULT ''`,
  // Whoever was here before is no beginner.
  `ALTER TABLE accounts ADD COLUMN novice INTEGER NOT NULL DEFAULT 0;
  ALTER TABLE accounts ADD COLUMN inviter INTEGER NOT NULL DEFAULT 0;
  CREATE INDEX invited ON accounts (inviter) WHERE inviter > 0`,
  `ALTER TABLE accounts ADD COLUMN played INTEGER NOT NULL DEFAULT 0;
  UPDATE accounts SET played = win + lose;
  ALTER TABLE accounts ADD COLUMN login INTEGER NOT NULL DEFAULT 0`,
];

/** What a player reads who wants to use gold while a round is played for it. */
export const AT_STAKE = "您的金币场对局还没有结束，金币暂时不能使用";

/** Why gold comes and goes at the tables of a level. */
export const goldGame = (lvl: number): string => `gold game ${lvl}`;

/** What a new player starts with. */
const START: Change = { gold: 30_000, card: 100 };
const FIRST_UID = 100_001;

const PASSWORD = /^.{6,64}$/su;
/** In the place of a hash, for whoever comes by their host only. */
const NO_PASSWORD = "";

/** Everybody who has registered. */
export class Accounts {
  /** One object for each account that somebody has asked for; it follows the table. */
  #known = new Map<number, Account>();
  readonly ledger: Ledger;
  readonly stakes: Stakes;
  readonly #doorkeeper: Doorkeeper;
  readonly #devices: Devices;
  readonly #logins: PasswordQueue;

  constructor(
    private readonly database: Database,
    private readonly passwords: Passwords,
    private readonly clock: Clock,
  ) {
    database.migrate("accounts", TABLES);
    this.ledger = new Ledger(database, clock);
    this.stakes = new Stakes(database, clock);
    this.#doorkeeper = new Doorkeeper(database, clock);
    this.#devices = new Devices(database, clock);
    this.#logins = new PasswordQueue(clock, 1);
  }

  find(uid: number): Account | undefined {
    const known = this.#known.get(uid);
    if (known) return known;
    const row = this.database.get<Account>`SELECT * FROM accounts WHERE uid = ${uid}`;
    return row && this.#follow(row);
  }

  async register(name: string, password: string, caller: Caller): Promise<void> {
    const refuse = (message: string) => new Refusal(message, ErrNo.REGISTER_ERROR);
    if (!isNewName(name)) throw refuse("账号应为2到16个字母、数字或汉字");
    if (!PASSWORD.test(password)) throw refuse("密码应为6到64个字符");
    // The form was filled in for another account. Nobody could ever type this again.
    if (this.#devices.isSecret(password)) throw refuse("请为新账号输入密码");
    if (this.#login(name)) throw refuse("账号已存在");
    const forget = this.#doorkeeper.countNewcomer(caller.address);
    try {
      const hash = await this.passwords.hash(password, key(name), caller);
      // They log in next, and somebody behind the same address may be guessing passwords.
      this.database.transaction(() => this.#doorkeeper.remember(this.#add(name, hash), caller.address));
    } catch (error) {
      forget();
      throw error;
    }
  }

  /**
   * Somebody comes with an account of a host: theirs here is made the first time. Gives back its name, and with what the
   * device logs in from now on.
   */
  signIn(identity: Identity, { address }: Caller): { name: string; password: string } {
    const name = nameFrom(identity.name);
    const login = `@${identity.id}`;
    const known = this.#login(login);
    const forget = known ? () => {} : this.#doorkeeper.countNewcomer(address);
    try {
      return this.database.transaction(() => {
        if (known) this.alter(known.uid, { name });
        const uid = known?.uid ?? this.#add(login, NO_PASSWORD, name, identity.head);
        return { name: login, password: this.#devices.welcome(uid) };
      });
    } catch (error) {
      forget();
      throw error;
    }
  }

  /** The player has another name or picture at their host, and wants to have them here. */
  renew(uid: number, identity: Identity): void {
    if (openidOf(this.find(uid)!) !== identity.id) throw new Refusal("请使用登录时的账号");
    this.alter(uid, { name: nameFrom(identity.name), ...(identity.head && { head: identity.head }) });
  }

  #add(name: string, hash: string, shown = name, picture?: string): number {
    return this.database.transaction(() => {
      // Somebody else may have been quicker.
      if (this.#login(name)) throw new Refusal("账号已存在", ErrNo.REGISTER_ERROR);
      const last = this.database.get<{ uid: number | null }>`SELECT max(uid) AS uid FROM accounts`?.uid;
      const uid = (last ?? FIRST_UID - 1) + 1;
      const [head, sex] = [picture ?? headAddress(uid % HEADS), 1 + (uid % 2)];
      this.database.run`INSERT INTO accounts (uid, account, name, head, sex, created, novice)
        VALUES (${uid}, ${name}, ${publicName(shown, uid)}, ${head}, ${sex}, ${this.ledger.now}, 1)`;
      this.database.run`INSERT INTO logins (name, uid, password) VALUES (${key(name)}, ${uid}, ${hash})`;
      this.book(uid, START, "registration");
      return uid;
    });
  }

  /** Gives back with what the device logs in from now on, too. It stays the same one: a reply may be lost. */
  async logIn(
    name: string,
    password: string,
    caller: Caller,
  ): Promise<{ account: Account; password: string }> {
    const login = this.#login(name);
    if (!login) throw new Refusal("账号不存在，请先注册", ErrNo.ACCOUNT);
    const { uid } = login;
    const isKnown = this.#devices.knows(uid, password);
    if (!isKnown) await this.#compare(password, login, name, caller);
    // A login takes some milliseconds. However many come at once, everybody else is heard in between.
    if (caller.address) await this.#logins.take(key(name), caller, () => wait(this.clock, 0));
    // Without a place to keep a secret, the password does.
    let secret = password;
    tryTo("note a login", () => {
      secret = this.database.transaction(() => {
        this.#doorkeeper.remember(uid, caller.address);
        this.database.run`
          UPDATE accounts SET lastLogin = ${this.ledger.now}, login = login + 1 WHERE uid = ${uid}`;
        return this.#devices.welcome(uid, isKnown ? password : undefined);
      });
    });
    const account = this.#follow(this.database.get<Account>`SELECT * FROM accounts WHERE uid = ${uid}`!);
    // It may be an account from before, or a host may have another name for them.
    const shown = publicName(account.name, uid);
    if (shown !== account.name) this.alter(uid, { name: shown });
    return { account, password: secret };
  }

  async #compare(
    password: string,
    { uid, password: hash }: Login,
    name: string,
    caller: Caller,
  ): Promise<void> {
    if (this.#devices.isSecret(password)) throw new Refusal("登录已过期，请重新输入密码", ErrNo.PASSWORD);
    const fits = async () =>
      hash !== NO_PASSWORD && (await this.passwords.fits(password, hash, key(name), caller));
    if (!(await this.#doorkeeper.admit(uid, caller.address, fits)))
      throw new Refusal("密码错误", ErrNo.PASSWORD);
  }

  /**
   * The one door through which gold, diamonds and props come and go. Call it in the transaction that keeps what the
   * change is for, and refuse a player who has too little before: here that is an error, and so is a second change that
   * is to be booked `once`.
   */
  book(uid: number, change: Change, reason: string, once: string | null = null): void {
    const { gold = 0, card = 0 } = change;
    this.database.transaction(() => {
      if (!this.ledger.enter(uid, change, reason, once))
        throw new Error(`Account ${uid} has too little for this: ${reason}`);
      const row = this.database.get<Account>`
        UPDATE accounts SET gold = min(gold + ${gold}, ${MOST}), card = min(card + ${card}, ${MOST})
        WHERE uid = ${uid} RETURNING *`;
      this.database.whenKept(() => this.#follow(row!));
    });
  }

  /** Changes what is not money. */
  alter(uid: number, manner: Partial<Manner>): void {
    const {
      name = null,
      head = null,
      sex = null,
      signature = null,
      skin = null,
      novice = null,
      inviter = null,
    } = manner;
    const row = this.database.get<Account>`
      UPDATE accounts SET name = coalesce(${name}, name), head = coalesce(${head}, head), sex = coalesce(${sex}, sex),
        signature = coalesce(${signature}, signature), skin = coalesce(${skin}, skin),
        novice = coalesce(${novice}, novice), inviter = coalesce(${inviter}, inviter)
      WHERE uid = ${uid} RETURNING *`;
    this.database.whenKept(() => this.#follow(row!));
  }

  /**
   * Whether the player has logged in nowhere else since. What is known of them is as new as the database: another server
   * may have changed it.
   */
  isHere({ uid, login }: Visitor): boolean {
    const row = this.database.get<Account>`SELECT * FROM accounts WHERE uid = ${uid}`;
    return this.#follow(row!).login === login;
  }

  /**
   * A round for gold begins. Until `endRound` or `stakes.breakOff` its players can't spend their gold, on any server. It takes
   * all of them: what it gives back says why somebody can't play.
   */
  beginRound<Player extends Visitor>(players: readonly Player[], { min }: GoldLevel): [Player, string][] {
    return this.database.transaction(() => {
      const unable = players.flatMap((player): [Player, string][] => {
        const { uid } = player;
        if (!this.isHere(player)) return [[player, "账号已在其它设备上登录"]];
        if (this.stakes.isElsewhere(uid)) return [[player, AT_STAKE]];
        return this.find(uid)!.gold < min ? [[player, "金币不足，已离开牌桌"]] : [];
      });
      if (!unable.length) for (const { uid } of players) this.stakes.take(uid);
      return unable;
    });
  }

  /**
   * Keeps what a round has brought its players, all at once: the gold, if they have played for it, and that they have won
   * or lost. Call it in the transaction that keeps the rest of the round. What can't be kept is an error.
   */
  endRound(gains: readonly Gain[], level: Pick<GoldRoom, "id" | "lvl"> | null): void {
    this.database.transaction(() => {
      for (const { uid, amount } of gains) {
        if (level) this.book(uid, { gold: amount }, goldGame(level.lvl));
        this.#count({ uid, amount }, level?.id ?? null, gains.length);
      }
      if (level) this.stakes.release(gains.map(({ uid }) => uid));
    });
  }

  #count({ uid, amount }: Gain, level: number | null, people: number): void {
    const [win, lose] = [Number(amount > 0), Number(amount < 0)];
    const played = Number(level !== null || people > 1);
    const row = this.database.get<Account>`
      UPDATE accounts SET win = win + ${win}, lose = lose + ${lose}, played = played + ${played},
        level = coalesce(${level}, level)
      WHERE uid = ${uid} RETURNING *`;
    this.database.whenKept(() => this.#follow(row!));
  }

  #login(name: string): Login | undefined {
    if (!isAccountName(name)) return undefined;
    return this.database.get`SELECT uid, password FROM logins WHERE name = ${key(name)}`;
  }

  #follow(row: Account): Account {
    const account = Object.assign(this.#known.get(row.uid) ?? {}, row);
    this.#known.set(row.uid, account);
    return account;
  }
}
