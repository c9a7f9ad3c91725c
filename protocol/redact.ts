/**
 * Names of what no log may show: passwords, tokens, keys, signatures, and the data of payment and of the real person.
 * Part of a name is enough; capitals don't count.
 */
const SECRET =
  "pass_?w(?:or)?d|pwd|token|secret|credential|signature|signpackage|\\bsign\\b|bank(?!er|rupt)|alipay|" +
  "phone_?account|real_?name|(?:api|app|open|pay|pf|private|secret|session)_?key";
const SECRET_NAME = new RegExp(SECRET, "i");
/** The same in a text that is no JSON, like an address or half a message. What follows a secret is not shown either. */
const SECRET_IN_TEXT = new RegExp(`((?:${SECRET})[\\w-]{0,20}[\\\\"']{0,9}\\s{0,9}[:=]).*`, "is");
const HIDDEN = "***";

/** Status codes are short; a longer `code` is what a platform signs a player in with. */
const LONGEST_STATUS = 4;
/** Deeper than any message. */
const MAX_DEPTH = 50;

/**
 * A copy of a value for the log with every secret hidden, in nested records, in lists and in JSON texts. Whatever may
 * hold a message or a player's record passes through here before it is logged.
 */
export const redact = (value: unknown): unknown => copy(value, 0, new Map());

function copy(value: unknown, depth: number, copies: Map<object, unknown>): unknown {
  if (typeof value === "string") return copyText(value, depth);
  if (typeof value !== "object" || value === null) return value;
  if (value instanceof Error) return copyText(value.stack ?? String(value), depth);
  if (ArrayBuffer.isView(value) || value instanceof ArrayBuffer) return `${value.byteLength} bytes`;
  if (copies.has(value)) return copies.get(value);
  if (depth > MAX_DEPTH) return "...";

  const result = (Array.isArray(value) ? [] : {}) as Record<string, unknown>;
  copies.set(value, result);
  for (const [name, item] of value instanceof Map ? value : Object.entries(value))
    result[name] = item && isSecret(String(name), item) ? HIDDEN : copy(item, depth + 1, copies);
  return result;
}

const isSecret = (name: string, value: unknown): boolean =>
  SECRET_NAME.test(name) || (name === "code" && typeof value === "string" && value.length > LONGEST_STATUS);

function copyText(text: string, depth: number): string {
  const start = text.search(/[{[]/);
  const hide = (part: string) => part.replace(SECRET_IN_TEXT, `$1${HIDDEN}`);
  if (start >= 0 && depth <= MAX_DEPTH)
    try {
      const inner = copy(JSON.parse(text.slice(start)), depth + 1, new Map());
      return hide(text.slice(0, start)) + JSON.stringify(inner);
    } catch {
      // No JSON after all.
    }
  return hide(text);
}
