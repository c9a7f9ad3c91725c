import { createHash } from "node:crypto";
import type { Clock } from "#engine/core/clock";
import { ServerPath } from "#protocol/const";
import type { Purchase } from "../economy/payments";
import type { Service } from "../http/service";
import { Refusal, record, text, whole } from "../read";
import type { Account, Host, Identity } from "./accounts";
import { openidOf } from "./names";
import { Seal } from "./seal";

/** How often the store tells of a payment, and when. */
export type Mood = "once" | "twice" | "late" | "never";

const CODE_MS = 300_000;
const LATE_MS = 20_000;

/**
 * Stands in for the hosts' own servers: it signs players in, and takes money that nobody has. The game's server believes
 * it for its signature, as it would the others.
 */
export class TrialHost implements Host {
  mood: Mood = "once";
  readonly #codes: Seal;
  readonly #notices: Seal;
  readonly #groups: Seal;

  constructor(
    readonly key: string,
    private readonly clock: Clock,
    /** Hands the game's server what a store says. */
    private readonly tell: (notice: string) => void,
    /** Tells whoever advertises the game of each purchase. */
    readonly report?: (purchase: Purchase) => void,
  ) {
    this.#codes = new Seal(key, "code");
    this.#notices = new Seal(key, "notice");
    this.#groups = new Seal(key, "group");
  }

  readonly serve: Service = async (request, path) => {
    const pictured = path.startsWith(ServerPath.trialHead) && path.slice(ServerPath.trialHead.length);
    if (pictured) return new Response(faceOf(pictured), { headers: { "Content-Type": "image/svg+xml" } });
    if (request.method !== "POST") return null;
    if (path === ServerPath.trialSignIn) {
      const { name, secret } = record(await request.text());
      return new Response(this.signIn(text(name, 16), text(secret)));
    }
    if (path === ServerPath.trialGroup) {
      const ticket = text(record(await request.text()).ticket, 40);
      return new Response(`${ticket} ${this.#groups.sign(ticket)}`);
    }
    if (path !== ServerPath.trialStore) return null;
    const { order, price } = record(await request.text());
    return new Response(this.pay(text(order), whole(price)));
  };

  /** A code for a player. The secret of their device says which account is theirs. */
  signIn(name: string, secret: string): string {
    const id = createHash("sha256").update(secret).digest("hex").slice(0, 24);
    const content = Buffer.from(JSON.stringify({ id, name, until: this.clock.now() + CODE_MS })).toString(
      "base64url",
    );
    return `${content}.${this.#codes.sign(content)}`;
  }

  /** What the host's server says of a code. */
  async verify(code: string): Promise<Identity | null> {
    const [content = "", signature = ""] = code.split(".");
    if (!this.#codes.fits(content, signature)) return null;
    const { until, id, name } = JSON.parse(Buffer.from(content, "base64url").toString());
    return until > this.clock.now() ? { id, name, head: `${ServerPath.trialHead}${id}` } : null;
  }

  /** The group that its word stands for; null for anybody else's. */
  group(said: string): string | null {
    const [ticket = "", signature = ""] = text(record(said).encryptedData).split(" ");
    return this.#groups.fits(ticket, signature) ? ticket : null;
  }

  activity(room: number): string {
    return `room ${room}`;
  }

  voiceRoom(room: number, player: Account): Readonly<Record<string, string>> {
    const [groupId, nonceStr, timeStamp] = [String(room), String(player.uid), String(this.clock.now())];
    const signature = this.#groups.sign(`voice ${groupId} ${nonceStr} ${timeStamp}`);
    return { groupId, nonceStr, timeStamp, signature, openId: openidOf(player) };
  }

  /** Takes the money. The receipt that the device gets says the same as the notice to the server. */
  pay(order: string, price: number): string {
    const paid = `${order} ${price}`;
    const notice = `${paid} ${this.#notices.sign(paid)}`;
    const times = { once: 1, twice: 2, late: 0, never: 0 }[this.mood];
    for (let i = 0; i < times; i++) this.tell(notice);
    if (this.mood === "late") this.clock.after(LATE_MS, () => this.tell(notice));
    return notice;
  }

  /** Whether a notice is this store's, and what it says. */
  readonly read = (notice: string): Purchase => {
    const [order = "", price = "", signature = ""] = notice.split(" ");
    if (!this.#notices.fits(`${order} ${price}`, signature)) throw new Refusal("订单无效");
    return { order, price: Number(price) };
  };
}

/** Everybody there has a face of their own colour. */
function faceOf(id: string): string {
  const colour = createHash("sha256").update(id).digest("hex").slice(0, 2);
  return (
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 128 128" width="128" height="128">' +
    `<rect width="128" height="128" fill="hsl(${Math.round((360 * Number.parseInt(colour, 16)) / 256)} 60% 70%)"/>` +
    '<g fill="#3d2a1e"><circle cx="44" cy="54" r="8"/><circle cx="84" cy="54" r="8"/></g>' +
    '<path d="M36 78q28 30 56 0" fill="none" stroke="#3d2a1e" stroke-width="7" stroke-linecap="round"/></svg>'
  );
}
