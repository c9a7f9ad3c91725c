import { answered } from "#client/platform/patience";
import { guarded, reportError, storage } from "#engine";
import { browserKeyKeeper, type KeyKeeper, seal, unseal } from "./sealed-text";

export const ClientRecordKey = {
  /** the last login as JSON text, with the password that the server issued; empty when there is none */
  LOGIN_LOGININFO: "LOGIN_LOGININFO",
  /** its account alone, for devices that can't seal the rest, such as a friend's phone in the same house */
  LOGIN_ACCOUNT: "LOGIN_ACCOUNT",
  /** the agreement box of the launch screen is ticked */
  LOGIN_AGREE_USERMENT: "LOGIN_AGREE_USERMENT",
  /** the consent dialog was accepted */
  LOGIN_AGREE_USERMENT_NEW: "LOGIN_AGREE_USERMENT_NEW",
} as const;

/** Records with secrets. They lie on the device sealed, or not at all. */
const SECRET: ReadonlySet<string> = new Set([ClientRecordKey.LOGIN_LOGININFO]);

/** Some browsers' databases never answer. */
const UNSEALING_SECONDS = 3;

const place = (key: string): string => `record/${key}`;

/**
 * What the client remembers from one start to the next, by key: texts, numbers, booleans, records, lists and maps.
 * Reading is immediate, and every read of a key gives the same object.
 */
export class ClientRecord {
  static keyKeeper: KeyKeeper = browserKeyKeeper;

  static #values = new Map<string, unknown>();
  static #key: Promise<CryptoKey> | null = null;
  static #sealing: Promise<void> = Promise.resolve();
  static #unsealing: Promise<unknown> = Promise.resolve();

  /** Unseals the records with secrets. The program waits for it when it starts, before anybody reads, but not for ever. */
  static async load(): Promise<void> {
    ClientRecord.#values.clear();
    ClientRecord.#key = null;
    ClientRecord.#unsealing = Promise.all([...SECRET].map(ClientRecord.#unseal));
    await answered(ClientRecord.#unsealing, null, UNSEALING_SECONDS);
  }

  /** Fulfilled when all secrets that lay on the device are read, or can't be. A busy device takes longer than `load`. */
  static get unsealed(): Promise<unknown> {
    return ClientRecord.#unsealing;
  }

  static async #unseal(key: string): Promise<void> {
    const sealed = storage.get(place(key));
    if (!sealed) return;
    try {
      const value = fromText(await unseal(await ClientRecord.#getKey(), sealed));
      // Somebody may have logged in meanwhile, or out.
      if (!ClientRecord.#values.has(key)) ClientRecord.#values.set(key, value);
    } catch (error) {
      reportError(`The record ${key} can't be unsealed and counts as none`, error);
    }
  }

  /** The value that was saved last, with its type; undefined when none was. */
  static getRecord<T>(key: string): T | undefined {
    const values = ClientRecord.#values;
    if (!values.has(key) && !SECRET.has(key)) {
      const text = storage.get(place(key));
      if (text !== null)
        values.set(
          key,
          guarded(`The record ${key} is damaged`, () => fromText(text)),
        );
    }
    return values.get(key) as T | undefined;
  }

  static saveRecord(key: string, value: unknown): void {
    ClientRecord.#values.set(key, value);
    if (!SECRET.has(key)) storage.set(place(key), toText(value));
    else if (value) ClientRecord.#sealing = ClientRecord.#saveSealed(key, value);
    else storage.remove(place(key));
  }

  /** Fetches the key for secrets ahead: a busy device can take seconds for it. */
  static prepareKey(): void {
    ClientRecord.#getKey().catch(() => {});
  }

  /** Fulfilled when all secrets saved so far lie on the device, or can't. */
  static get sealed(): Promise<void> {
    return ClientRecord.#sealing;
  }

  static async #saveSealed(key: string, value: unknown): Promise<void> {
    try {
      const sealed = await seal(await ClientRecord.#getKey(), toText(value));
      if (ClientRecord.#values.get(key) === value) storage.set(place(key), sealed);
    } catch (error) {
      // No keys on pages that aren't secure: the login holds until the page is closed.
      console.warn("这台设备不能安全地保存登录信息", error);
    }
  }

  static #getKey(): Promise<CryptoKey> {
    ClientRecord.#key ??= ClientRecord.keyKeeper();
    return ClientRecord.#key;
  }
}

// JSON knows no maps: they travel as their entries, so that numbers stay numbers.
const toText = (value: unknown): string =>
  JSON.stringify(value, (_, part) => (part instanceof Map ? { $map: [...part] } : part));

const fromText = (text: string): unknown =>
  JSON.parse(text, (_, part) => (part?.$map ? new Map(part.$map) : part));
