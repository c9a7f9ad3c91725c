import { randomUUID } from "node:crypto";
import { ReadableStream } from "node:stream/web";
import type { Clock, Timer } from "#engine/core/clock";
import { ServerPath } from "#protocol/const";
import type { Service } from "../http/service";
import type { Player } from "../player";
import { Refusal, text, whole } from "../read";

/** A voice is heard at once or never. */
const KEPT_MS = 600_000;
/** Of a player's, and of all together, the oldest go first. */
const MOST_BYTES = { own: 6_000_000, all: 50_000_000 };
/** So many of a player's are kept, however short. */
const MOST_CLIPS = 50;

/** So many bytes are sent at once. */
const PART = 16 * 1024;

/**
 * What a voice comes in: so many fields at most, each with so many bytes before its content. Node reads a form at one go,
 * which takes it a second for thousands of either, or for a long boundary.
 */
const FORM = { fields: 10, head: 1000 };
const BOUNDARY = /^multipart\/form-data\b.*;\s*boundary="?([^\s";\\]{1,70})/i;

/** What recorders make, by how a file begins: nobody is believed who only says so. */
const KINDS: readonly (readonly [type: string, beginning: RegExp])[] = [
  ["audio/webm", /^.E\xdf\xa3/],
  ["audio/ogg", /^OggS/],
  ["audio/mp4", /^.{4}ftyp/s],
  ["audio/mpeg", /^(ID3|\xff[\xe0-\xff])/],
];

interface Clip {
  uid: number;
  type: string;
  bytes: Uint8Array<ArrayBuffer>;
}

/** Reads the form of a request; null for one that holds up everybody. */
async function formOf(request: Request): Promise<FormData | null> {
  const boundary = BOUNDARY.exec(request.headers.get("Content-Type") ?? "")?.[1];
  if (!boundary) return null;
  const body = Buffer.from(await request.arrayBuffer());
  // Nothing else parts the fields for sure: a voice may have empty lines in it, and a head may end without one.
  for (let at = 0, fields = 0; (at = body.indexOf(boundary, at)) >= 0; fields++) {
    at += boundary.length;
    const head = body.toString("latin1", at, at + FORM.head);
    if (fields > FORM.fields || !/^--|\r\n\r\n/.test(head)) return null;
  }
  // Node has to look for the same boundary, however the client has written it.
  const headers = { "Content-Type": `multipart/form-data; boundary="${boundary}"` };
  return new Response(body, { headers }).formData();
}

/** What players say at the tables: taken from who is logged in, and kept for a few minutes. */
export class Voices {
  readonly #clips = new Map<string, Clip & { end: Timer }>();

  constructor(
    private readonly clock: Clock,
    /** Whoever is connected under this number. */
    private readonly player: (uid: number) => Player | undefined,
  ) {}

  readonly serve: Service = async (request, path) => {
    if (path === ServerPath.voice && request.method === "POST") return this.#take(request);
    const clip = request.method === "GET" && this.#clips.get(path);
    if (!clip) return null;
    // A response copies whatever else it's given. However many ask for a clip and read slowly, it's in memory once.
    const parts = ReadableStream.from(this.#partsOf(path, clip.bytes.length)) as unknown as BodyInit;
    return new Response(parts, { headers: { "Content-Type": clip.type } });
  };

  /** Knows the clip only by its address: what is named here is kept for as long as somebody reads. */
  *#partsOf(address: string, length: number) {
    for (let at = 0; at < length; at += PART) yield this.#partOf(address, at);
  }

  #partOf(address: string, at: number): Uint8Array {
    const clip = this.#clips.get(address);
    // Half a voice must not end as if it were whole.
    if (!clip) throw new Error("The voice is forgotten");
    return clip.bytes.slice(at, at + PART);
  }

  /** Whether the player has said it. */
  isOf(uid: number, address: string): boolean {
    return this.#clips.get(address)?.uid === uid;
  }

  async #take(request: Request): Promise<Response> {
    const form = await formOf(request).catch(() => null);
    const uid = whole(form?.get("uid"));
    const player = this.player(uid);
    if (!player?.line || text(form?.get("token")) !== player.voiceToken) throw new Refusal("请先登录");
    const file = form?.get("file");
    if (!(file instanceof Blob)) throw new Refusal();
    const bytes = new Uint8Array(await file.arrayBuffer());
    const beginning = Buffer.from(bytes.subarray(0, 12)).toString("latin1");
    const type = KINDS.find(([, known]) => known.test(beginning))?.[0];
    if (!type) throw new Refusal("不支持的语音格式");
    return Response.json({ url: this.#keep({ uid, type, bytes }) });
  }

  #keep(clip: Clip): string {
    const address = `${ServerPath.voice}/${randomUUID()}`;
    this.#clips.set(address, { ...clip, end: this.clock.after(KEPT_MS, () => this.#drop(address)) });
    const own = [...this.#clips].filter(([, { uid }]) => uid === clip.uid);
    for (const [old] of own.splice(0, own.length - MOST_CLIPS)) this.#drop(old);
    this.#forget(own, MOST_BYTES.own);
    this.#forget([...this.#clips], MOST_BYTES.all);
    return address;
  }

  /** Drops the first of these clips until the others are no more than so many bytes. */
  #forget(clips: readonly [address: string, Clip][], most: number): void {
    let bytes = clips.reduce((sum, [, one]) => sum + one.bytes.length, 0);
    for (const [old, one] of clips) {
      if (bytes <= most) break;
      this.#drop(old);
      bytes -= one.bytes.length;
    }
  }

  /** Its timer has to go, too: it would keep the clip in memory. */
  #drop(address: string): void {
    this.#clips.get(address)?.end.stop();
    this.#clips.delete(address);
  }
}
