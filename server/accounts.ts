import type { Clock } from "#engine/core/clock";
import { ErrNo } from "#protocol/const";
import type { Files } from "./files";
import { HEADS, headAddress } from "./heads";
import { logError } from "./log";
import type { Passwords } from "./passwords";
import { Refusal } from "./read";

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
}

export interface Account extends Profile {
  account: string;
  /** a hash, see passwords.ts */
  password: string;
  card: number;
  /** seconds since 1970 */
  created: number;
  lastLogin: number;
  /** the level of the last gold game, for "next round" */
  level?: number;
}

/** What a new player starts with. */
const START = { gold: 30_000, card: 100 };
const FIRST_UID = 100_001;
const FILE = "accounts.json";

const ACCOUNT = /^[\p{L}\p{N}_]{2,16}$/u;
const PASSWORD = /^.{6,64}$/su;

/** Everybody who has registered. They are kept in a file, as a list. */
export class Accounts {
  #byUid = new Map<number, Account>();
  #byName = new Map<string, Account>();
  #lastUid = FIRST_UID - 1;

  constructor(
    private readonly files: Files,
    private readonly passwords: Passwords,
    private readonly clock: Clock,
  ) {
    const saved = files.read(FILE);
    for (const account of saved ? (JSON.parse(saved) as Account[]) : []) this.#add(account);
  }

  find(uid: number): Account | undefined {
    return this.#byUid.get(uid);
  }

  /** Completes when the new account is on the disk. */
  async register(name: string, password: string, isWanted: () => boolean): Promise<Account> {
    const refuse = (message: string) => new Refusal(message, ErrNo.REGISTER_ERROR);
    if (!ACCOUNT.test(name)) throw refuse("账号应为2到16个字母、数字或汉字");
    if (!PASSWORD.test(password)) throw refuse("密码应为6到64个字符");
    const taken = () => this.#byName.has(key(name));
    if (taken()) throw refuse("账号已存在");
    const hash = await this.passwords.hash(password, isWanted);
    // Somebody else may have been quicker.
    if (taken()) throw refuse("账号已存在");

    const uid = this.#lastUid + 1;
    const now = Math.floor(this.clock.now() / 1000);
    const account: Account = {
      uid,
      account: name,
      password: hash,
      name,
      head: headAddress(uid % HEADS),
      sex: 1 + (uid % 2),
      ...START,
      win: 0,
      lose: 0,
      created: now,
      lastLogin: 0,
    };
    this.#add(account);
    try {
      await this.#write();
    } catch (error) {
      this.#byUid.delete(uid);
      this.#byName.delete(key(name));
      throw error;
    }
    return account;
  }

  async logIn(name: string, password: string, isWanted: () => boolean): Promise<Account> {
    const account = this.#byName.get(key(name));
    if (!account) throw new Refusal("账号不存在，请先注册", ErrNo.ACCOUNT);
    if (!(await this.passwords.fits(password, account.password, isWanted)))
      throw new Refusal("密码错误", ErrNo.PASSWORD);
    account.lastLogin = Math.floor(this.clock.now() / 1000);
    this.save();
    return account;
  }

  /** To be called after a change to an account. */
  save(): void {
    this.#write().catch((error) => logError("The accounts can't be saved", error));
  }

  #write(): Promise<void> {
    return this.files.write(FILE, () => JSON.stringify([...this.#byUid.values()]));
  }

  #add(account: Account): void {
    this.#lastUid = Math.max(this.#lastUid, account.uid);
    this.#byUid.set(account.uid, account);
    this.#byName.set(key(account.account), account);
  }
}

/** Two names that only differ in capitals or in the width of their letters are one. */
const key = (name: string): string => name.normalize("NFKC").toLowerCase();
