import type { IncomingMessage, ServerResponse } from "node:http";
import { Refusal } from "../read";

/** Answers a request over HTTP, if it's for this part of the server. */
export type Service = (request: Request, path: string) => Promise<Response | null>;

/** Nothing that is sent here is longer: a minute of a voice. */
const MOST_BYTES = 2_000_000;

/** The services don't care under which name they are called. */
const HERE = "http://server";

/** Hands a web server's requests to the game server. False for what is none of its affairs. */
export async function answerWith(
  serve: (request: Request) => Promise<Response | null>,
  incoming: IncomingMessage,
  response: ServerResponse,
): Promise<boolean> {
  const { method = "", headers, url = "" } = incoming;
  if (!["GET", "POST"].includes(method) || !URL.canParse(url, HERE)) return false;
  const body = method === "POST" ? await bodyOf(incoming) : null;
  if (body === "too long") {
    response.writeHead(413, { Connection: "close" }).end();
    return true;
  }
  const type = headers["content-type"];
  const answer = await serve(
    new Request(new URL(url, HERE), {
      method,
      headers: type ? { "content-type": type } : {},
      ...(body && { body }),
    }),
  );
  if (!answer) return false;
  response.writeHead(answer.status, {
    "Cache-Control": "no-store",
    "X-Content-Type-Options": "nosniff",
    ...Object.fromEntries(answer.headers),
  });
  response.end(Buffer.from(await answer.arrayBuffer()));
  return true;
}

async function bodyOf(incoming: IncomingMessage): Promise<Uint8Array<ArrayBuffer> | "too long"> {
  const parts: Buffer[] = [];
  let length = 0;
  for await (const part of incoming) {
    length += part.length;
    if (length > MOST_BYTES) return "too long";
    parts.push(part);
  }
  return new Uint8Array(Buffer.concat(parts));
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
