import type { IncomingMessage, ServerResponse } from "node:http";
import { pipeline } from "node:stream/promises";
import { ReadableStream } from "node:stream/web";
import { setImmediate } from "node:timers/promises";
import type { Clock } from "#engine/core/clock";
import { Refusal } from "../read";

/** Answers a request over HTTP, if it's for this part of the server. */
export type Service = (request: Request, path: string) => Promise<Response | null>;

/** What is taken in. */
const LIMITS = {
  /** bytes of one body: a minute of a voice */
  body: 2_000_000,
  /** bytes of all bodies that come in at this moment */
  together: 40_000_000,
  /** for a body to be there */
  ms: 60_000,
};

/** To read a form may take a tenth of a second. In between everybody else has some turns: each lets one newcomer in. */
async function letOthers(): Promise<void> {
  for (let turn = 0; turn < 10; turn++) await setImmediate();
}

class TooLong extends Error {}

/** The services don't care under which name they are called. */
const HERE = "http://server";

/** Answers a web server's requests, if they are any of the game server's affairs. */
export type HttpHandler = (incoming: IncomingMessage, response: ServerResponse) => Promise<boolean>;

/**
 * Hands a web server's requests to the services. What comes with a request is taken in while a service reads it, and else
 * not at all.
 */
export function answerWith(
  serve: (request: Request) => Promise<Response | null>,
  clock: Clock,
  limits = LIMITS,
): HttpHandler {
  /** What comes in at this moment, or is read. The first has been at it for the longest time. */
  const uploads = new Set<IncomingMessage>();
  let together = 0;
  /** The last of those that are there and wait to be read. */
  let last = Promise.resolve();

  /** One piece, however many it came in: a small one takes a hundred times its bytes. */
  async function* bodyOf(incoming: IncomingMessage) {
    let body = Buffer.alloc(0);
    let length = 0;
    const late = clock.after(limits.ms, () => incoming.destroy());
    uploads.add(incoming);
    try {
      for await (const part of incoming.iterator({ destroyOnReturn: false })) {
        const before = length;
        length += part.length;
        together += part.length;
        if (length > limits.body) throw new TooLong();
        // Whoever begins and never ends takes nobody else's place.
        if (together > limits.together) [...uploads].find(({ complete }) => !complete)?.destroy();
        if (length > body.length) body = Buffer.concat([body], 2 * length);
        body.set(part, before);
      }
      last = last.then(letOthers);
      await last;
      yield body.subarray(0, length);
    } finally {
      late.stop();
      uploads.delete(incoming);
      together -= length;
    }
  }

  return async (incoming, response) => {
    const { method = "", headers, url = "" } = incoming;
    const address = URL.canParse(url, HERE) ? new URL(url, HERE) : null;
    // No request can be made for an address with a password in it.
    if (!["GET", "POST"].includes(method) || !address || address.username || address.password) return false;
    const type = headers["content-type"];
    const body = method === "POST" && ReadableStream.from(bodyOf(incoming));
    const request = new Request(address, {
      method,
      headers: type ? { "content-type": type } : {},
      // The page's types, which this file has to use, know no stream of Node's.
      ...(body && { body: body as unknown as BodyInit, duplex: "half" }),
    });
    const answer = await serve(request).catch((error) => {
      if (error instanceof TooLong)
        return new Response(null, { status: 413, headers: { Connection: "close" } });
      // Who has gone in the middle of it, or was cut off, hears nothing more.
      if (!incoming.complete) return new Response();
      throw error;
    });
    if (!answer) return false;
    response.writeHead(answer.status, {
      "Cache-Control": "no-store",
      "X-Content-Type-Options": "nosniff",
      ...Object.fromEntries(answer.headers),
    });
    // No more of it is taken than the client reads. Who goes before its end hears nothing more.
    pipeline(answer.body ?? [], response).catch(() => {});
    return true;
  };
}

/** The services together. What one of them refuses is told in its words. */
export const allOf =
  (services: readonly Service[]) =>
  async (request: Request): Promise<Response | null> => {
    const { pathname } = new URL(request.url);
    try {
      for (const serve of services) {
        const answer = await serve(request, pathname);
        if (answer) return answer;
      }
      return null;
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      return new Response(error.message, { status: 403 });
    }
  };
