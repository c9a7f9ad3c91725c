import { ErrNo } from "#protocol/const";

/** A request that can't be granted, with the text that the player sees. Throwing it is how every part of the server says no. */
export class Refusal extends Error {
  override name = "Refusal";
  constructor(
    message = "操作无效",
    readonly code: string = ErrNo.OTHER,
  ) {
    super(message);
  }
}

const MAX = 2 ** 31 - 1;

/** Reads a whole number that a player has sent; a text of digits counts as one. */
export function whole(value: unknown, min = 0, max = MAX): number {
  const number = typeof value === "string" && /^-?\d{1,10}$/.test(value) ? Number(value) : value;
  if (!Number.isInteger(number) || (number as number) < min || (number as number) > max) throw new Refusal();
  return number as number;
}

/** The number that a value stands for; null when it's none. Some dialogs write them as texts, and nothing as an empty one. */
export const numberIn = (value: unknown): number | null =>
  (typeof value === "number" || (typeof value === "string" && value.trim())) && Number.isFinite(Number(value))
    ? Number(value)
    : null;

/** Reads a text of at most `longest` characters. Nobody can type a zero, and nothing can keep one. */
export function text(value: unknown, longest = 100): string {
  if (typeof value !== "string" || value.length > longest || value.includes("\0")) throw new Refusal();
  return value;
}

/** Reads a list, item by item. */
export function list<T>(value: unknown, longest: number, item: (value: unknown) => T): T[] {
  if (!Array.isArray(value) || value.length > longest) throw new Refusal();
  return value.map((one) => item(one));
}

/** Reads a record, which may also come as its JSON text. */
export function record(value: unknown): Record<string, unknown> {
  let found = value;
  if (typeof value === "string")
    try {
      found = JSON.parse(value);
    } catch {
      // Refused below.
    }
  if (typeof found !== "object" || found === null || Array.isArray(found)) throw new Refusal();
  return found as Record<string, unknown>;
}
