import { createHmac, randomBytes, type ScryptOptions, scrypt, timingSafeEqual } from "node:crypto";
import { promisify } from "node:util";
import { Refusal } from "./read";

/** Whoever asked may be gone when their turn comes: then nothing is done, and the answer is a refusal. */
type IsWanted = () => boolean;
const always: IsWanted = () => true;

/** How passwords are kept: never as they are. */
export interface Passwords {
  hash(password: string, isWanted?: IsWanted): Promise<string>;
  fits(password: string, hash: string, isWanted?: IsWanted): Promise<boolean>;
}

const derive = promisify<string, Buffer, number, ScryptOptions, Buffer>(scrypt);
/** Costs about a quarter of a second and 16 MB a try. */
const COST = { N: 2 ** 14, r: 8, p: 5 };
const BYTES = 32;
/** Node has four threads for this and for files. However many clients guess passwords, files must not wait for them. */
const AT_ONCE = 2;

/**
 * Salted scrypt hashes. A client that comes back after a lost connection logs in again with the same password, twice:
 * so what has just been found right is remembered, under a key that lives as long as the process.
 */
export function scryptPasswords({ N, r, p } = COST): Passwords {
  const key = randomBytes(BYTES);
  const known = new Map<string, Buffer>();
  const mark = (password: string) => createHmac("sha256", key).update(password).digest();

  const lanes = Array<Promise<unknown>>(AT_ONCE).fill(Promise.resolve());
  function inTurn(isWanted: IsWanted, run: () => Promise<Buffer>): Promise<Buffer> {
    const before = lanes.shift()!;
    const done = before.then(() => {
      if (!isWanted()) throw new Refusal();
      return run();
    });
    lanes.push(done.catch(() => {}));
    return done;
  }

  return {
    async hash(password, isWanted = always) {
      const salt = randomBytes(16);
      const hash = await inTurn(isWanted, () => derive(password, salt, BYTES, { N, r, p }));
      return [N, r, p, salt.toString("base64"), hash.toString("base64")].join("$");
    },
    async fits(password, hash, isWanted = always) {
      const marked = mark(password);
      const before = known.get(hash);
      if (before && timingSafeEqual(before, marked)) return true;

      const [N, r, p, salt = "", right = ""] = hash.split("$");
      const cost = { N: Number(N), r: Number(r), p: Number(p) };
      const made = await inTurn(isWanted, () => derive(password, Buffer.from(salt, "base64"), BYTES, cost));
      if (!timingSafeEqual(made, Buffer.from(right, "base64"))) return false;
      known.set(hash, marked);
      return true;
    },
  };
}
