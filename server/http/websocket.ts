import type { IncomingMessage, Server } from "node:http";
import { isIP, isIPv6, type Socket } from "node:net";
import type { Duplex } from "node:stream";
import { type WebSocket, WebSocketServer } from "ws";
import type { Clock } from "#engine/core/clock";
import type { Connection } from "#protocol/connection";
import { ServerPath } from "#protocol/const";
import { log } from "../log";
import { LIMITS } from "../session";

/** How often the server asks whether a client is still there. Browsers answer even for a page that sleeps. */
const PING_MS = 7000;
/** So many questions wait for an answer at most: one may be on its way when the server is busy for long. */
const MOST_UNANSWERED = 2;
/** A client that takes its messages so slowly that more than these bytes wait for it is cut off. */
const MOST_WAITING = 4 * 1024 * 1024;
/** While more than these bytes wait for it, its next requests wait, too: it hasn't read the answers to those before. */
const MOST_UNREAD = 64 * 1024;
/** What each message that waits takes besides its own bytes, which may be ten. */
const MESSAGE_BYTES = 600;

/** Whether a request that offers another protocol wants to be a connection of the game. */
export const isForGame = ({ url }: IncomingMessage): boolean => url?.startsWith(ServerPath.game) ?? false;

/** A program on this machine that hands connections on says whose they are; nobody else is believed. */
export const isHere = (address: string): boolean => /^(::ffff:)?127\.|^::1$/.test(address);

/** The network that a request comes from. Who has an IPv6 address has a whole /64 of them. */
export function networkOf({
  headers,
  socket,
}: {
  headers: IncomingMessage["headers"];
  socket: Pick<Socket, "remoteAddress">;
}): string {
  const own = socket.remoteAddress ?? "";
  const named = String(headers["x-forwarded-for"] ?? "")
    .split(",")
    .at(-1)!
    .trim();
  const address = (isHere(own) && isIP(named) ? named : own).replace(/^::ffff:(?=\d+\.)/i, "");
  if (!isIPv6(address)) return address;
  const [before = [], after = []] = address.split("::").map((part) => part.split(":").filter(Boolean));
  const groups = [...before, ...Array(Math.max(0, 8 - before.length - after.length)).fill("0"), ...after];
  return `${groups
    .slice(0, 4)
    .map((group) => Number.parseInt(group, 16).toString(16))
    .join(":")}::/64`;
}

/** This server speaks no https, so there is another one in front, and nobody here says whose connection it is. */
const isNameless = ({ headers, socket }: IncomingMessage): boolean =>
  !!headers.origin?.startsWith("https:") &&
  !(isHere(socket.remoteAddress ?? "") && headers["x-forwarded-for"]);

const NAMELESS =
  "Players come by https, but no web server on this machine names them in X-Forwarded-For. They all count as one address, " +
  "which is soon kept out: server/README.md tells what to do";

/** Takes the game connections of an HTTP server and leaves all others alone. Gives back how to stop. */
export function listenToSockets(
  http: Pick<Server, "on" | "off">,
  clock: Clock,
  accept: (connection: Connection, address: string) => void,
): () => void {
  const sockets = new WebSocketServer({
    noServer: true,
    maxPayload: LIMITS.message,
    maxFragments: LIMITS.fragments,
    maxBufferedChunks: LIMITS.chunks,
  });
  let hasWarned = false;
  const upgrade = (request: IncomingMessage, socket: Duplex, head: Buffer) => {
    if (!isForGame(request) || socket.destroyed) return;
    if (!hasWarned && isNameless(request)) {
      hasWarned = true;
      log(NAMELESS);
    }
    sockets.handleUpgrade(request, socket, head, (client) =>
      accept(connect(client, socket, clock), networkOf(request)),
    );
  };
  http.on("upgrade", upgrade);
  return () => {
    http.off("upgrade", upgrade);
    for (const client of sockets.clients) client.terminate();
    sockets.close();
  };
}

/** What is sent in one step goes out in one write. A call costs the server more than the bytes do. */
function gatherWrites(socket: Duplex): void {
  if (socket.writableCorked) return;
  socket.cork();
  process.nextTick(() => socket.uncork());
}

function connect(client: WebSocket, socket: Duplex, clock: Clock): Connection {
  let unanswered = 0;
  const ping = clock.every(PING_MS, () => {
    if (unanswered === MOST_UNANSWERED) return client.terminate();
    unanswered++;
    client.ping();
  });
  let unwritten = 0;
  const waiting = () => client.bufferedAmount + unwritten * MESSAGE_BYTES;
  const connection: Connection = {
    onMessage() {},
    onClose() {},
    get isFull() {
      return client.isPaused;
    },
    hasPlayer: (isIn) => void socket.emit("player", isIn),
    send(message) {
      if (client.readyState !== client.OPEN) return;
      if (waiting() > MOST_WAITING) return client.terminate();
      gatherWrites(socket);
      unwritten++;
      client.send(message, written);
      if (waiting() > MOST_UNREAD) client.pause();
    },
    close() {
      if (client.readyState !== client.OPEN) return;
      // The last word goes out at once: the process may be about to end.
      socket.uncork();
      client.close();
      end();
    },
  };
  const written = () => {
    unwritten--;
    if (!client.isPaused || waiting() > MOST_UNREAD) return;
    client.resume();
    connection.onDrain?.();
  };
  let ended = false;
  const end = () => {
    if (ended) return;
    ended = true;
    // The other side has its last word.
    client.resume();
    ping.stop();
    connection.onClose();
  };
  client.on("pong", () => {
    unanswered = 0;
  });
  client.on("message", (data, isBinary) => {
    unanswered = 0;
    if (ended) return;
    if (isBinary) connection.onMessage(data as Buffer);
    else connection.close();
  });
  client.on("close", end);
  // A broken frame or a lost line: "close" follows.
  client.on("error", () => {});
  return connection;
}
