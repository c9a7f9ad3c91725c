import { randomBytes, type ScryptOptions, scrypt, timingSafeEqual } from "node:crypto";
import { promisify } from "node:util";
import type { Clock } from "#engine/core/clock";
import { type Caller, PasswordQueue } from "./password-queue";

/** How passwords are kept: never as they are. */
export interface Passwords {
  hash(password: string, account: string, caller: Caller): Promise<string>;
  fits(password: string, hash: string, account: string, caller: Caller): Promise<boolean>;
}

const derive = promisify<string, Buffer, number, ScryptOptions, Buffer>(scrypt);
/** Costs about a quarter of a second and 16 MB a try. */
const COST = { N: 2 ** 14, r: 8, p: 5 };
const BYTES = 32;
/** Node has four threads for this and for files. However many clients guess passwords, files must not wait for them. */
const AT_ONCE = 2;

/** Salted scrypt hashes. */
export function scryptPasswords(clock: Clock, { N, r, p } = COST): Passwords {
  const queue = new PasswordQueue(clock, AT_ONCE);

  return {
    async hash(password, account, caller) {
      const salt = randomBytes(16);
      const hash = await queue.take(account, caller, () => derive(password, salt, BYTES, { N, r, p }));
      return [N, r, p, salt.toString("base64"), hash.toString("base64")].join("$");
    },
    async fits(password, hash, account, caller) {
      const [N, r, p, salt = "", right = ""] = hash.split("$");
      const cost = { N: Number(N), r: Number(r), p: Number(p) };
      const made = await queue.take(account, caller, () =>
        derive(password, Buffer.from(salt, "base64"), BYTES, cost),
      );
      return timingSafeEqual(made, Buffer.from(right, "base64"));
    },
  };
}
