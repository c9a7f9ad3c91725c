/*
 * Runs the HTTP and WebSocket layers over real connections on this machine: the game's messages,
 * requests that ask for too much, answers that nobody reads, uploads and the page's files. Tests
 * put their server into the shared `http`, nearly always through `listen`, and `listenToSockets`
 * is then hung on that same server, so it has to come second. The hook after each test closes the
 * server and removes the folder. Some tests wait for real milliseconds even beside a virtual
 * clock, because that clock moves no sockets.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import {
  createServer,
  get,
  type IncomingMessage,
  type RequestListener,
  request,
  type Server,
} from "node:http";
import { type AddressInfo, connect, type Socket } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { gzipSync } from "node:zlib";
import { afterEach, beforeEach, describe, expect, it, onTestFinished, vi } from "vitest";
import { WebSocket } from "ws";
import { SystemClock, wait } from "#engine/core/clock";
import { VirtualClock } from "#engine/core/virtual-clock";
import { type Body, decodeReply, encodeReply, encodeRequest, type NetMessage } from "#protocol/codec";
import { type MessageId, NetId, ServerPath } from "#protocol/const";
import { scryptPasswords } from "../accounts/passwords";
import { Database } from "../data/database";
import { openDatabase } from "../data/open-database";
import { GameServer } from "../game-server";
import type { Player } from "../player";
import { Voices } from "../rooms/voices";
import { Session } from "../session";
import { readable } from "../testing/server";
import { Turns } from "../turns";
import { openToAll } from "./crowd";
import { listen as listenAt } from "./listen";
import { serveGamePages } from "./pages";
import { allOf, answerWith } from "./service";
import { staticFiles } from "./static-files";
import { listenToSockets, networkOf } from "./websocket";

let folder: string;
let http: Server;

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), "server-"));
});
afterEach(() => {
  // `close` alone lets connections live on whose requests still wait for an answer, and some tests
  // never give one.
  http.closeAllConnections();
  http.close();
  rmSync(folder, { recursive: true });
});

/**
 * Opens a server to which 127.0.0.2 is a stranger's network, with two connections at most. It gives up a connection after
 * so many milliseconds of `silence`.
 */
async function listen(answer: RequestListener = () => {}, silence?: number): Promise<string> {
  // Only the one loopback address counts as near here, so a client that binds itself to another
  // one is counted like a stranger, against a limit of 2. An undefined `silence` falls back to the
  // default of `openToAll`.
  http = openToAll(answer, 2, (address) => address === "127.0.0.1", silence);
  await new Promise<void>((resolve) => http.listen(0, "127.0.0.1", resolve));
  return `127.0.0.1:${(http.address() as AddressInfo).port}`;
}

describe("the game over a real WebSocket", () => {
  /** Says something over a new connection and gives back the first answer with the id. */
  async function ask(host: string, id: MessageId, body: Body, answer: MessageId): Promise<Body> {
    // Replies with other ids are passed over, since the server may say more than was asked for.
    // `terminate` drops the connection without a closing handshake, so nothing of it is left when
    // the caller stops the server.
    const socket = new WebSocket(`ws://${host}/ws`);
    socket.on("open", () => socket.send(encodeRequest(id, body)));
    return new Promise((resolve, reject) => {
      socket.on("error", reject);
      socket.on("message", (data) => {
        const { netId, data: found } = decodeReply(data as Buffer);
        if (netId !== answer) return;
        socket.terminate();
        resolve(found!);
      });
    });
  }

  it("registers, restarts with its database and logs in", async () => {
    const account = { account: "橘子洲头", password: "secret" };
    // Each run builds clock, server and database object anew and shares only the folder with the
    // other. So the login can succeed only if the registration was written there.
    const run = async (id: MessageId, answer: MessageId) => {
      const host = await listen();
      const database = openDatabase(folder);
      const clock = new SystemClock();
      // A cost of 1024 keeps the hashing short.
      const passwords = scryptPasswords(clock, { N: 2 ** 10, r: 8, p: 1 });
      const server = new GameServer({ clock, random: Math.random, database, games: [], passwords });
      const stop = listenToSockets(http, clock, server.accept);
      const reply = await ask(host, id, account, answer);
      // The sockets are stopped before the database closes, so that no message arrives for a
      // database that is gone. The port is free to change: the next run asks for its own.
      stop();
      database.close();
      http.close();
      return reply;
    };
    expect(await run(NetId.C2S_REGISTER, NetId.S2C_REGISTER)).toMatchObject({ code: "ok" });
    expect(await run(NetId.C2S_LOGIN, NetId.S2C_JOIN_ROOM_NEED)).toMatchObject({ room_id: 0 });
  });

  it("tells who runs it, once, that the web server in front names no callers", async () => {
    const host = await listen();
    listenToSockets(http, new SystemClock(), () => {});
    const told = vi.spyOn(console, "info");
    onTestFinished(() => told.mockRestore());
    // Gives back how many lines have been told since the spy was set, not whether this connection
    // caused one. So 1 after both of the last two connections means that the second added nothing.
    const open = async (origin: string, named?: string) => {
      const headers = named ? { "X-Forwarded-For": named } : {};
      const socket = new WebSocket(`ws://${host}/ws`, { origin, headers });
      await new Promise((resolve) => socket.on("open", resolve));
      return told.mock.calls.length;
    };
    // A page opened by a bare address gives no hint of a web server in front, and in the next case
    // the caller is named. Only an origin with a host name and no named caller brings the line.
    expect(await open("http://10.0.0.1:8080")).toBe(0);
    expect(await open("https://play.example", "10.6.6.6")).toBe(0);
    for (let time = 0; time < 2; time++) expect(await open("https://play.example")).toBe(1);
    expect(told.mock.calls[0]!.join()).toContain("X-Forwarded-For");
  });

  it("ends the connection of a client that sends one message in many pieces", async () => {
    const host = await listen();
    const closed = new Promise<void>((resolve) => {
      listenToSockets(http, new SystemClock(), (connection) => {
        connection.onClose = resolve;
      });
    });
    const socket = new WebSocket(`ws://${host}/ws`);
    socket.on("open", () => {
      // With `fin: false` each of these is a fragment and the message is never complete. The
      // connection therefore has to end because of the number of pieces, not because of what a
      // whole message says.
      for (let i = 0; i < 100; i++) socket.send("x", { binary: true, fin: false });
    });
    await closed;
  });

  it("lets the next requests wait while a client reads nothing", async () => {
    const host = await listen();
    let asked = 0;
    // Each request of a few bytes costs an answer of a megabyte. If the session took all 60 at
    // once, some 60 MB would pile up for a client that has stopped reading.
    const answer = async ({ send }: Session) => {
      asked++;
      send(new Uint8Array(1_000_000));
    };
    const clock = new SystemClock();
    listenToSockets(http, clock, (line) => void new Session(line, "", clock, answer, () => {}));
    const socket = new WebSocket(`ws://${host}/ws`);
    await new Promise((resolve) => socket.on("open", resolve));
    let heard = 0;
    socket.on("message", () => heard++);
    socket.pause();
    for (let i = 0; i < 60; i++) socket.send(encodeRequest(NetId.C2S_HEARTBEAT));
    await vi.waitFor(() => expect(asked).toBeGreaterThan(0), 5000);
    // Gives the server time to go on with further requests, if it would. Without the pause the
    // next check could pass merely because it came early.
    await new Promise((resolve) => setTimeout(resolve, 100));
    // The systems on the way take some megabytes.
    expect(asked).toBeLessThan(30);
    // Holding back must not mean dropping: once the client reads again, each of the 60 requests
    // gets its answer.
    socket.resume();
    await vi.waitFor(() => expect(heard).toBe(60), 5000);
  });

  it("keeps little for a client that reads nothing, however short the messages are", async () => {
    const host = await listen();
    // The server's own end of the connection, whose `writableLength` and `destroyed` are read
    // below. The listener has to be there before the client connects.
    const wire = new Promise<Socket>((resolve) => http.on("connection", resolve));
    const clock = new SystemClock();
    let answers = 0;
    const answer = ({ send }: Session) => {
      for (let i = 0; i < 20; i++) send(new Uint8Array(10));
      answers += 20;
    };
    const accepted = new Promise<Session>((resolve) =>
      listenToSockets(http, clock, (line) => resolve(new Session(line, "", clock, answer, () => {}))),
    );
    const socket = new WebSocket(`ws://${host}/ws`);
    await new Promise((resolve) => socket.on("open", resolve));
    socket.pause();
    // From here on the client reads nothing, and messages are sent from outside any request as
    // well as in answer to one.
    const [{ send }, line] = [await accepted, await wire];
    // The systems on the way take some megabytes first.
    while (!line.writableLength) {
      // Filled until Node itself has to keep bytes: `writableLength` stays 0 as long as the system
      // takes everything. The short wait lets each write reach the system before the next look.
      send(new Uint8Array(30_000));
      await wait(clock, 5);
    }
    for (let i = 0; i < 60; i++) socket.send(encodeRequest(NetId.C2S_HEARTBEAT));
    await vi.waitFor(() => expect(answers).toBeGreaterThan(0));
    await wait(clock, 100);
    // All 60 requests would make 1200 answers. Fewer than 200 means that at most nine requests
    // were taken while the line was full.
    expect(answers).toBeLessThan(200);
    // What others do is told unasked.
    for (let i = 0; i < 10_000; i++) send(new Uint8Array(10));
    // These are only 100,000 bytes of content, so a limit on content in megabytes would not notice
    // them. No wait comes before the check: the connection has to be cut within `send` itself.
    expect(line.destroyed).toBe(true);
  });

  it("lets newcomers in while a crowd asks for a lot at once, and does it all in its order, to the last word", async () => {
    const host = await listen();
    const clock = new SystemClock();
    // One object for all sessions, through which they share the server's time. With one for each,
    // no session would know of the others' work.
    const turns = new Turns(clock);
    let since = 0;
    const done: unknown[] = [];
    const answer = ({ send }: Session, { netId, data }: NetMessage) => {
      // Not counted in `since` and without delay, so a newcomer's heartbeat measures nothing but
      // how long it had to wait behind the crowd.
      if (netId === NetId.C2S_HEARTBEAT) return send(encodeReply(NetId.S2C_HEARTBEAT));
      since++;
      const end = clock.elapsed() + 2 * Math.random();
      // Burns up to 2 ms without giving the event loop a chance, as real work would. Newcomers can
      // only be let in between two such pieces.
      while (clock.elapsed() < end);
      done.push(data!.signature);
      send(encodeReply(NetId.S2C_SIGNATURE, { code: "ok", signature: data!.signature }));
    };
    listenToSockets(http, clock, (...from) => void new Session(...from, clock, answer, () => {}, turns));
    const open = async () => {
      const socket = new WebSocket(`ws://${host}/ws`);
      await new Promise((resolve) => socket.on("open", resolve));
      return socket;
    };
    const wish = (signature: string) => encodeRequest(NetId.C2S_SIGNATURE, { signature });
    // One connection for `ann`, who leaves at once, and 60 for the crowd, which brings 600 wishes.
    const [ann, ...crowd] = await Promise.all(Array.from({ length: 61 }, open));
    const wishes = Array.from({ length: 10 }, (_, i) => `${i}`);
    const heard = crowd.map((one) => {
      const answers: unknown[] = [];
      // A heartbeat's reply carries no signature and is noted as `beat`. It was sent last, so it
      // has to be heard last, although it takes no work.
      one.on("message", (data) => answers.push(decodeReply(data as Buffer).data?.signature ?? "beat"));
      for (const signature of wishes) one.send(wish(signature));
      one.send(encodeRequest(NetId.C2S_HEARTBEAT));
      return answers;
    });
    // The wish is on its way when the connection is dropped. It must be done all the same, though
    // nobody is there to hear the reply.
    ann!.send(wish("bye"));
    ann!.terminate();
    // Ten signatures and one beat for each of the 60. Until all are heard, one newcomer after
    // another connects and asks.
    while (heard.flat().length < 60 * 11) {
      since = 0;
      const newcomer = await open();
      newcomer.send(encodeRequest(NetId.C2S_HEARTBEAT));
      await new Promise((resolve) => newcomer.once("message", resolve));
      // 150 is a quarter of the crowd's wishes. If everything that had arrived were done in one
      // go, the first newcomer would wait for far more of them.
      expect(since).toBeLessThan(150);
    }
    expect(heard).toEqual(crowd.map(() => [...wishes, "beat"]));
    expect(done).toContain("bye");
  });

  it("says its last word although the server ends in the same moment", async () => {
    const host = await listen();
    // `stop` is called inside the callback that is handed to the call which returns it. That works
    // because the callback first runs when a client connects, after the assignment.
    const stop = listenToSockets(http, new SystemClock(), (line) => {
      line.send(new Uint8Array([7]));
      line.close();
      stop();
    });
    const heard: Buffer[] = [];
    const socket = new WebSocket(`ws://${host}/ws`);
    // An `error` event without a listener would be thrown and end the test, and how the connection
    // ends is not the point here: only the byte has to arrive before `close`.
    socket.on("message", (data) => heard.push(data as Buffer)).on("error", () => {});
    await new Promise((resolve) => socket.on("close", resolve));
    expect(heard).toEqual([Buffer.of(7)]);
  });

  it("ends the connection of a client that sends texts", async () => {
    vi.spyOn(console, "info").mockImplementation(() => {});
    const host = await listen();
    const closed = new Promise<void>((resolve) => {
      listenToSockets(http, new SystemClock(), (connection) => {
        connection.onClose = resolve;
      });
    });
    // The game speaks in binary messages, so a text can't be one of its own. The path differs from
    // the `/ws` of the other tests and leads to the game as well.
    const socket = new WebSocket(`ws://${host}/wss/8887`);
    socket.on("open", () => socket.send("hello"));
    await closed;
  });
});

// IPv6 addresses count by their first four groups, so the devices of one house are one network. In
// the fourth row `::` stands for a single zero group, which gives the same network as the third. A
// forwarded name counts only when the caller is this machine; of two names the last is taken, and
// one that is no address leaves the caller's own.
it.each([
  ["an address", "10.0.0.1", undefined, "10.0.0.1"],
  ["one in the other notation", "::ffff:10.0.0.1", undefined, "10.0.0.1"],
  ["a house with IPv6", "2001:db8:0:7::1", undefined, "2001:db8:0:7::/64"],
  ["its other devices", "2001:db8::7:a:b:c:d", undefined, "2001:db8:0:7::/64"],
  ["whom a program here names", "127.0.0.1", "10.6.6.6, 2001:db8::9", "2001:db8:0:0::/64"],
  ["whom somebody else names", "10.0.0.1", "10.6.6.6", "10.0.0.1"],
  ["who is named by no address", "::1", "localhost", "0:0:0:0::/64"],
])("a request belongs to a network: %s", (_, remoteAddress, named, network) => {
  expect(networkOf({ headers: { "x-forwarded-for": named }, socket: { remoteAddress } })).toBe(network);
});

describe("a request that offers another protocol", () => {
  // The first two offers aren't for the game and get the page as if nothing had been offered. The
  // third asks for the game's path with the wrong protocol, so it's left to the WebSocket side,
  // which answers 400 with a text of its own.
  it.each([
    ["HTTP/2", "/", "h2c", [200, "page"]],
    ["a WebSocket elsewhere", "/hot-reload", "websocket", [200, "page"]],
    ["no WebSocket where the game is", "/ws", "h2c", [400, expect.anything()]],
  ])("is answered: %s", async (_, path, Upgrade, answer) => {
    const host = await listen((_, response) => response.end("page"));
    listenToSockets(http, new SystemClock(), () => {});
    const got = await new Promise((resolve, reject) => {
      // Node's client reports a changed protocol as `upgrade` and an ordinary answer as
      // `response`. Only the latter is listened for, so a server that accepted the offer would
      // fail the test.
      const request = get(`http://${host}${path}`, { headers: { Connection: "Upgrade", Upgrade } });
      request.on("error", reject);
      request.on("response", async (response) => {
        let body = "";
        for await (const part of response) body += part;
        resolve([response.statusCode, body]);
      });
    });
    expect(got).toEqual(answer);
  });
});

describe("a client that asks for too much at once is cut off", () => {
  // The two empty strings give the line break after the last header and the blank line that ends
  // the head, so requests can be put one after another in a single text.
  const ask = (...headers: string[]) => ["GET / HTTP/1.1", ...headers, "", ""].join("\r\n");
  const offer = ["Connection: Upgrade", "Upgrade: h2c"];
  const chunked = "Transfer-Encoding: chunked";

  // The last column is how many requests reach the answer. Four may wait, so the fifth page costs
  // the connection; an offer may wait for none, so it's cut behind one page. Names and values
  // together make 200 entries for a hundred headers, which is the limit, and `offer` adds two
  // headers to the 98. A body without a length is refused at its head.
  it.each([
    ["a thousand pages", ask("Host: x").repeat(1000), 4],
    ["them without a host", ask().repeat(1000), 4],
    ["them with an expectation", ask("Host: x", "Expect: cake").repeat(1000), 4],
    ["another protocol before it has its page", ask("Host: x") + ask("Host: x", ...offer), 1],
    ["something with a hundred headers", ask(...Array(100).fill("a: b")), 0],
    ["another protocol with as many", ask(...offer, ...Array(98).fill("a: b")), 0],
    ["something with a body of unknown length", `${ask(chunked)}${"1\r\nx\r\n".repeat(1000)}`, 0],
  ])("%s", async (_, sent, heard) => {
    let asked = 0;
    // Counts and never answers, so each request goes on waiting and the count for the connection
    // can't fall.
    const host = await listen(() => void asked++);
    const line = connect(Number(host.split(":")[1]), "127.0.0.1", () => line.write(sent));
    // The connection may be reset instead of closed, which comes as an error first. Without
    // reading, its end might not be noticed.
    line.on("error", () => {}).resume();
    await new Promise((resolve) => line.on("close", resolve));
    expect(asked).toBe(heard);
  });

  it("the first connection of a network that has too many: pages and the game count apart", async () => {
    const host = await listen((_, response) => response.end("page"));
    listenToSockets(http, new SystemClock(), () => {});
    const cut: string[] = [];
    // `localAddress` decides which network the server sees: the near one, which may have as many
    // connections as it likes, or the stranger's with two.
    const open = async (name: string, localAddress: string) => {
      const line = connect({ port: Number(host.split(":")[1]), host: "127.0.0.1", localAddress });
      line.on("error", () => {}).on("close", () => cut.push(name));
      await new Promise((resolve) => line.on("connect", resolve));
      return line;
    };
    const play = async (name: string, localAddress: string) => {
      const game = new WebSocket(`ws://${host}/ws`, { localAddress });
      game.on("close", () => cut.push(name));
      await new Promise((resolve) => game.on("open", resolve));
    };
    for (const name of ["a", "b", "c"]) {
      await open(`near ${name}`, "127.0.0.1");
      await play(`near player ${name}`, "127.0.0.1");
    }
    // Each player comes in as a visitor and moves to the game's count with the upgrade. The third
    // makes three there, so `player a`, the first, is cut, and the count of pages is empty again.
    for (const name of ["a", "b", "c"]) await play(`player ${name}`, "127.0.0.2");
    for (const name of ["a", "b"]) await open(name, "127.0.0.2");
    // The third page of the network pushes out `a`. That it then gets its answer shows that the
    // newcomer stays.
    const last = await open("c", "127.0.0.2");
    last.write("GET / HTTP/1.1\r\n\r\n");
    await new Promise((resolve) => last.on("data", resolve));
    // The whole list is compared: neither the near ones nor the second and third of the stranger's
    // network may be in it.
    await vi.waitFor(() => expect(cut).toEqual(["player a", "a"]));
  });

  it("whoever only holds on to the game, also after a login elsewhere, and nobody who plays behind the same address", async () => {
    const host = await listen();
    const clock = new SystemClock();
    const database = new Database();
    const server = new GameServer({ clock, random: Math.random, database, games: [], passwords: readable });
    listenToSockets(http, clock, server.accept);
    const cut: string[] = [];
    const open = async (name: string) => {
      const game = new WebSocket(`ws://${host}/ws`, { localAddress: "127.0.0.2" });
      game.on("close", () => cut.push(name));
      await new Promise((resolve) => game.on("open", resolve));
      return game;
    };
    // With an account of its own each name is a new player. `ann 2` to `ann 4` share that of
    // `ann`, so each login takes the player over from the connection before.
    const play = async (name: string, account = name) => {
      const game = await open(name);
      for (const id of [NetId.C2S_REGISTER, NetId.C2S_LOGIN] as const)
        game.send(encodeRequest(id, { account, password: "secret" }));
      // Resolves with the reply to the login, when the connection has stopped counting as one on
      // which nobody is logged in.
      await new Promise<void>((resolve) =>
        game.on("message", (data) => {
          if (decodeReply(data as Buffer).netId === NetId.S2C_JOIN_ROOM_NEED) resolve();
        }),
      );
    };
    // Three players behind one address are above the limit of two, but each leaves the count on
    // logging in, before the next one comes.
    for (const name of ["ann", "bob", "cat"]) await play(name);
    for (const name of ["a", "b", "c"]) await open(name);
    // After `c` has pushed out `a`, `b` and `c` are left. `ann 2` pushes out `b`, and her login
    // puts `ann` back into the count behind `c`. `ann 3` pushes out `c` and returns `ann 2` to it;
    // `ann 4` then finds `ann` as the first.
    for (const name of ["ann 2", "ann 3", "ann 4"]) await play(name, "ann");
    await vi.waitFor(() => expect(cut).toContain("ann"));
    // Time for a connection that should have stayed to be cut after all, so that the list would
    // show it.
    await wait(clock, 50);
    expect(cut).toEqual(["a", "b", "c", "ann"]);
  });
});

describe("a client that doesn't read its answer", () => {
  /** More than the systems on the way take. */
  const page = Buffer.alloc(50_000_000);
  const ask = (method: string, ...headers: string[]) =>
    [`${method} / HTTP/1.1`, ...headers, "", ""].join("\r\n");

  /** Says something over a new connection, and reads nothing until it's told to go on. */
  function say(host: string, sent: string): Socket {
    // Paused before anything arrives. What the server sends then fills the buffers of the system
    // and after that those of the server.
    const line = connect(Number(host.split(":")[1]), "127.0.0.1").pause();
    line.on("error", () => {}).write(sent);
    return line;
  }

  // With 100 ms of silence allowed, the three cases reach the timeout in different ways: with a
  // page half sent, with a page sent by way of `answerOffer`, and with nothing sent at all.
  it.each([
    ["a page", ask("GET")],
    ["one in place of another protocol", ask("GET", "Connection: Upgrade", "Upgrade: h2c")],
    ["none, because it asks for nothing", ""],
  ])("is given up with time, and the system keeps nothing for it: %s", async (_, sent) => {
    const host = await listen((_, response) => void response.end(page), 100);
    const givenUp = new Promise((resolve) => http.on("connection", (socket) => socket.on("close", resolve)));
    const line = say(host, sent);
    await givenUp;
    // The client reads only after the server has given up. A plain close would let the system go
    // on delivering what it still held; after a reset far less than the 50 MB arrives.
    await new Promise((resolve) => line.resume().on("close", resolve));
    expect(line.bytesRead).toBeLessThan(1_000_000);
  });

  it("can't have the server keep a form that nobody takes", async () => {
    let form: IncomingMessage | undefined;
    const host = await listen(async (request, response) => {
      if (request.method === "POST") form = request;
      // As a file, the page is there a little later.
      else await null;
      response.end(page);
    });
    // Both requests go over one connection. The answer to the first is never read, so that to the
    // form has to wait behind it, while the form's 200,000 bytes keep coming.
    say(host, ask("GET") + ask("POST", "Content-Length: 200000") + "x".repeat(200_000));
    // `complete` turns true when the whole body has been read. Left alone, the form would stay
    // where its reading stopped, as its handler never touches the body.
    await vi.waitFor(() => expect(form?.complete).toBe(true));
  });

  it("has the server keep a voice once, however often it asks for it", async () => {
    const clock = new VirtualClock();
    // Just what the upload needs of a player: the token that the form below repeats, and a line
    // that takes whatever is said.
    const ann = { line: () => {}, voiceToken: "t" } as unknown as Player;
    const answer = answerWith(allOf([new Voices(clock, () => ann).serve]), clock);
    const host = await listen(async (request, response) => void (await answer(request, response)));
    const voice = new Blob(["OggS", new Uint8Array(1_900_000).fill(7)]);
    const body = new FormData();
    for (const [name, value] of Object.entries({ uid: "1", token: "t", file: voice })) body.set(name, value);
    const { url } = await (await fetch(`http://${host}${ServerPath.voice}`, { method: "POST", body })).json();

    const before = process.memoryUsage().arrayBuffers;
    // Four requests on each of 20 connections, as many as may wait on one. A copy of 1.9 MB for
    // each would come to about 152 MB, against the 20 MB allowed below.
    for (let i = 0; i < 20; i++) say(host, ask("GET").replace("/", url).repeat(4));
    await new Promise((resolve) => setTimeout(resolve, 300));
    expect(process.memoryUsage().arrayBuffers - before).toBeLessThan(20_000_000);
    // One shared copy must also be left as it was: a client that does read gets the same bytes
    // back after all those answers.
    const heard = Buffer.from(await (await fetch(`http://${host}${url}`)).arrayBuffer());
    expect(heard.equals(Buffer.from(await voice.arrayBuffer()))).toBe(true);
  });
});

describe("a server", () => {
  it("listens where it's told to, and says in one line why it can't", async () => {
    http = createServer((_, response) => response.end("page"));
    // Port 0 lets the system choose, and the returned address names the port it chose. That server
    // stays open, so the same port is taken in the first case below.
    const place = await listenAt(http, { HOST: "127.0.0.1", PORT: "0" });
    expect(await (await fetch(place)).text()).toBe("page");
    expect((http.address() as AddressInfo).address).toBe("127.0.0.1");
    const PORT = new URL(place).port;
    for (const [env, why] of [
      [
        { HOST: "127.0.0.1", PORT },
        `127.0.0.1, port ${PORT}: another program uses it. Choose another one with PORT`,
      ],
      [{ HOST: "127.0.0.1", PORT: "http" }, "127.0.0.1, port http: PORT is a number up to 65535"],
      [
        { HOST: "192.0.2.1", PORT: "0" },
        "192.0.2.1, port 0: this machine has no such address. HOST names one of its own",
      ],
    ] as const)
      await expect(listenAt(createServer(), env)).rejects.toThrow(`The server can't listen on ${why}`);
  });
});

describe("what is sent over HTTP", () => {
  /** A server that takes 100 bytes of each, and 250 of all together; what it has read, and what it has in memory. */
  async function open() {
    const clock = new VirtualClock();
    const read: string[] = [];
    const serve = async (request: Request) => {
      if (!request.url.endsWith("/voice")) return null;
      const pieces: string[] = [];
      // Joined with a comma, so that the test sees how the body was handed on: `hello!` means in
      // one piece, while two would read `hello, !`.
      for await (const piece of request.body as unknown as AsyncIterable<Uint8Array>)
        pieces.push(Buffer.from(piece).toString());
      read.push(pieces.join(", "));
      return new Response("taken");
    };
    const answer = answerWith(serve, clock, { body: 100, together: 250, ms: 1000 });
    const host = await listen(async (request, response) => {
      // Whatever the service doesn't take ends here, without waiting for the rest of the body.
      if (!(await answer(request, response))) response.writeHead(405).end();
    });
    /** Sends a body but for its last sign. */
    const begin = (path: string, part: string) => {
      // One byte more is announced than is sent, so the upload stays open until `end` adds the
      // exclamation mark.
      const headers = { "Content-Length": part.length + 1 };
      const upload = request(`http://${host}`, { path, method: "POST", headers });
      // Settles on whichever comes first. A status can arrive while the body is still unfinished,
      // which is how a refusal shows that nobody waited.
      const ended = new Promise<number | string>((resolve) => {
        upload.on("response", ({ statusCode }) => resolve(statusCode!));
        upload.on("error", () => resolve("cut off"));
      });
      upload.write(part);
      return { ended, end: () => upload.end("!") };
    };
    return { clock, read, begin };
  }

  it("isn't waited for where nobody wants it, and is refused when it's too long", async () => {
    const { begin, read } = await open();
    expect(await begin("/elsewhere", "x").ended).toBe(405);
    expect(await begin("http://a:b@x/voice", "x").ended).toBe(405);
    // 102 bytes are announced where 100 are allowed, and the refusal comes although the last one
    // is never sent.
    expect(await begin("/voice", "x".repeat(101)).ended).toBe(413);
    const whole = begin("/voice", "hello");
    whole.end();
    expect(await whole.ended).toBe(200);
    expect(read).toEqual(["hello!"]);
  });

  it("gives way when it never ends: to others, and with time", async () => {
    const { begin, clock, read } = await open();
    const slow = [];
    for (const name of "abc") {
      slow.push(begin("/voice", name.repeat(80)));
      // Real time for each upload to arrive before the next, since the order decides which one
      // gives way.
      await new Promise((resolve) => setTimeout(resolve, 20));
    }
    // Three uploads of 81 announced bytes make 243 and fit into 250. The fourth would make 324, so
    // the oldest, `a`, is cut off, and 243 are left.
    const quick = begin("/voice", "q".repeat(80));
    quick.end();
    expect(await quick.ended).toBe(200);
    expect(await slow[0]!.ended).toBe("cut off");
    slow[1]!.end();
    expect(await slow[1]!.ended).toBe(200);
    // The second upload could still be finished after that. The third reaches the limit of 1000 ms
    // on the virtual clock and is cut off by time alone, so only `q` and `b` were ever read.
    clock.advance(1000);
    expect(await slow[2]!.ended).toBe("cut off");
    expect(read.map((text) => text[0])).toEqual(["q", "b"]);
  });
});

describe("the page's files", () => {
  // The operator's name is text, not markup, so its signs come out as numeric entities. `$&` would
  // mean the matched text in a replacement string, and it has to appear as it was written.
  it.each([
    [{}, "给您地址的人"],
    [{ OPERATOR: "<b>$&" }, "运营方：&#60;b&#62;$&#38;"],
    [{ OPERATOR_ADDRESS: "a@b.cn" }, "给您地址的人<br />联系方式：a@b.cn"],
  ])("tell in the agreements who runs the server: %o", async (operator, told) => {
    const page = join(folder, "client");
    mkdirSync(join(page, "license"), { recursive: true });
    writeFileSync(join(page, "index.html"), "");
    const text = (inside: string) => `<p>一</p><p class="operator">${inside}</p><p>二</p>`;
    writeFileSync(join(page, "license/help.html"), text("给您地址的人"));
    // Packed from other content. Node's `fetch` accepts gzip by itself, so this would be heard if
    // the agreement were served from the packed file and not from the filled-in text.
    writeFileSync(join(page, "license/help.html.gz"), gzipSync("packed before"));
    const serve = staticFiles(page, operator);
    const host = await listen((request, response) => void serve(request, response));
    expect(await (await fetch(`http://${host}/license/help.html`)).text()).toBe(text(told));
  });

  it("are read once, however many ask for them", async () => {
    writeFileSync(join(folder, "index.html"), "before");
    const serve = staticFiles(folder);
    const host = await listen(async (request, response) => void (await serve(request, response)));
    const read = async () => (await fetch(`http://${host}/`)).text();
    expect(await read()).toBe("before");
    // The file changes on disk, but the same `staticFiles` goes on giving what it read first. A
    // changed page needs a new start of the server.
    writeFileSync(join(folder, "index.html"), "after");
    expect(await read()).toBe("before");
  });

  it("come compressed, with rules for caches and scripts, and nothing else comes", async () => {
    const page = join(folder, "client");
    mkdirSync(join(page, "assets"), { recursive: true });
    writeFileSync(join(page, "index.html"), "<style>a{}</style>");
    writeFileSync(join(page, "assets/a-1.js"), "1;".repeat(999));
    writeFileSync(join(page, "assets/a-1.js.gz"), gzipSync("1;".repeat(999)));
    // Lies next to the page's folder, not in it: the paths further down try to reach it.
    writeFileSync(join(folder, "secret.txt"), "secret");
    const serve = staticFiles(page);
    const host = await listen(async (request, response) => {
      // The game's own pages are asked first and the files after them; 404 is left for what
      // neither takes.
      if (!serveGamePages(request, response) && !(await serve(request, response)))
        response.writeHead(404).end();
    });

    const index = await fetch(`http://${host}/?roomid=1`);
    expect(await index.text()).toBe("<style>a{}</style>");
    const policy = index.headers.get("content-security-policy")!;
    // The inline style is allowed by its hash, 32 bytes that make 44 signs in base64. A style that
    // isn't in the file would not match, and `unsafe` rules aren't needed.
    expect(policy).toMatch(/script-src 'self';.*style-src 'self' 'sha256-[^']{44}';/);
    expect(policy).toMatch(/connect-src 'self'[^;]* ws: wss:/);
    expect(policy).not.toContain("unsafe");

    const script = await fetch(`http://${host}/assets/a-1.js`, { headers: { "accept-encoding": "gzip" } });
    // `fetch` unpacks the body but leaves the header as it came, so both the content and the way
    // it travelled can be checked: 999 times two signs are 1998.
    expect(await script.text()).toHaveLength(1998);
    expect(Object.fromEntries(script.headers)).toMatchObject({
      "content-encoding": "gzip",
      "cache-control": expect.stringContaining("immutable"),
    });

    // There is no file packed in this other way, so the client has to get the plain one and not
    // the gzip that it didn't ask for.
    const plain = await fetch(`http://${host}/assets/a-1.js`, { headers: { "accept-encoding": "br" } });
    expect(await plain.text()).toHaveLength(1998);
    expect(plain.headers.has("content-encoding")).toBe(false);

    // An encoded slash reaches the server as it is, while `fetch` itself resolves encoded dots
    // before sending. The others are a folder, an escape that can't be decoded, and a number
    // beyond the twelve heads: each must be a plain 404 and no failure.
    for (const path of ["/..%2fsecret.txt", "/%2e%2e/secret.txt", "/assets", "/%zz", "/heads/99.svg"])
      expect((await fetch(`http://${host}${path}`)).status).toBe(404);
    const head = await fetch(`http://${host}/heads/1.svg`);
    expect(head.headers.get("content-type")).toBe("image/svg+xml");
    const configuration = await fetch(
      `http://${host}/ostrel-review/gameConfig/review_mini_wechat.json?time=1`,
    );
    expect(await configuration.json()).toHaveProperty("servercnf");
  });
});
