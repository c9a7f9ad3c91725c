import { createServer, IncomingMessage, type RequestListener, type Server, ServerResponse } from "node:http";
import type { Socket } from "node:net";
import { isForGame, isHere, networkOf } from "./websocket";

/**
 * What a client may have open over HTTP. Bytes say little about that: each request, header and piece of a body takes far
 * more memory. Browsers, and web servers in front, stay far below.
 */
const LIMITS = {
  /** requests of one connection that wait for an answer: browsers wait for each */
  waiting: 4,
  /** headers of a request. Of their bytes Node takes 16 KB: on one machine a browser sends the cookies of all programs. */
  headers: 100,
};

/**
 * So many connections one network may have, which may be a whole school, and besides them as many to the game on which
 * nobody is logged in. Players are as many as they like.
 */
const CONNECTIONS = 1000;

/** A connection over which nothing has moved for so long is given up. */
const SILENCE_MS = 30_000;

/** How many requests of a connection wait for an answer. */
const waiting = new WeakMap<Socket, number>();
const waitingOn = (socket: Socket) => waiting.get(socket) ?? 0;

/**
 * Of all that has come at once Node makes requests, even when the first of them has cost the connection. It stops only at
 * one that offers another protocol. So one that is too much looks like that, and the connection is cut where those go.
 */
class Incoming extends IncomingMessage {
  declare offers: boolean | null;
  declare tooMuch: boolean | undefined;

  /** Node asks when it knows the headers, and again when it has read everything. */
  get upgrade(): boolean {
    this.tooMuch ??= isTooMuch(this);
    return this.tooMuch || !!this.offers;
  }

  set upgrade(offers: boolean | null) {
    this.offers = offers;
  }
}

function isTooMuch({ socket, offers, headers, rawHeaders }: Incoming): boolean {
  // Another protocol begins when everything before it has been answered.
  if (socket.destroyed || waitingOn(socket) >= (offers ? 1 : LIMITS.waiting)) return true;
  // Node drops what is above its limit, and with it who is asking. Browsers send a form with its length.
  return rawHeaders.length >= 2 * LIMITS.headers || headers["transfer-encoding"] !== undefined;
}

/** The open connections of each network. The first of them has been there for the longest time. */
class Crowds {
  readonly #crowds = new Map<string, Set<Socket>>();

  constructor(private readonly most: number) {}

  /** When there are too many, the first gives way: whoever only holds on keeps nobody else out. */
  enter(socket: Socket): void {
    // With a lost connection its player is gone, too.
    if (socket.destroyed) return;
    const network = networkOf({ headers: {}, socket });
    const crowd = this.#crowds.get(network) ?? new Set();
    this.#crowds.set(network, crowd.add(socket));
    const [first] = crowd;
    if (crowd.size <= this.most) return;
    first!.destroy();
    this.leave(first!);
  }

  /** Gives back whether the connection was there. */
  leave(socket: Socket): boolean {
    const network = networkOf({ headers: {}, socket });
    const crowd = this.#crowds.get(network);
    const left = !!crowd?.delete(socket);
    if (!crowd?.size) this.#crowds.delete(network);
    return left;
  }
}

/** Ends when there is an answer, whether or not the client has read it. */
type Answer = (...asked: Parameters<RequestListener>) => void | Promise<void>;

/**
 * Opens a web server to everybody: whoever asks for too much at once is cut off. Connections from near are as many as they
 * like: there may be another web server, with everybody behind it.
 */
export function openToAll(
  answer: Answer,
  connections = CONNECTIONS,
  isNear = isHere,
  silence = SILENCE_MS,
): Server {
  const visitors = new Crowds(connections);
  const strangers = new Crowds(connections);
  const options = {
    IncomingMessage: Incoming,
    // What Node refuses by itself would not be counted.
    requireHostHeader: false,
  };
  const http = createServer(options, async (request, response) => {
    const { socket } = request;
    waiting.set(socket, waitingOn(socket) + 1);
    response.on("close", () => waiting.set(socket, waitingOn(socket) - 1));
    // Nobody reads what comes with the others, nor the rest of a form that has its answer. It would pile up while the
    // client doesn't read that.
    if (request.method !== "POST") request.resume();
    await answer(request, response);
    request.resume();
  });
  http.on("checkExpectation", (request, response) => http.emit("request", request, response));
  http.maxHeadersCount = LIMITS.headers;
  http.timeout = silence;
  // Where an answer isn't read, the system would keep its part of it for minutes more.
  http.on("timeout", (socket) => (socket.writableLength ? socket.resetAndDestroy() : socket.destroy()));
  http.on("connection", (socket) => {
    if (isNear(socket.remoteAddress ?? "")) return;
    visitors.enter(socket);
    socket.on("close", () => visitors.leave(socket) || strangers.leave(socket));
  });
  http.on("upgrade", (request: Incoming, socket: Socket) => {
    if (request.tooMuch) socket.destroy();
    else if (!isForGame(request)) answerOffer(http, request, socket);
    else if (visitors.leave(socket)) {
      strangers.enter(socket);
      socket.on("player", (isIn) => (isIn ? strangers.leave(socket) : strangers.enter(socket)));
    }
  });
  return http;
}

/** Some clients offer another protocol with every request. They get their page as if they had offered nothing. */
function answerOffer(http: Server, request: IncomingMessage, socket: Socket): void {
  // Nobody else listens any more, not even for a lost line.
  socket.on("error", () => {});
  socket.on("timeout", () => http.emit("timeout", socket));
  socket.resume();
  const response = new ServerResponse(request);
  response.shouldKeepAlive = false;
  response.assignSocket(socket);
  response.on("finish", () => socket.destroySoon());
  http.emit("request", request, response);
}
