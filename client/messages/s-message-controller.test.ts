/*
 * Plays out drops, retries, spinners, heart-beats and replayed logs, and checks what a client with
 * a substitute server notices. Most tests plan their steps on a clock that moves only when
 * advanced, so a minute of outage passes at once and the expected times are exact. The client
 * built for them writes each attempt, spinner call, opening and close into one list of strings,
 * which is compared as a whole. One test instead talks to a WebSocket server on the local machine
 * in real time. The tests replace members of the shared surroundings, which therefore have to be
 * put back after each.
 */
import { once } from "node:events";
import type { AddressInfo } from "node:net";
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { WebSocket, WebSocketServer } from "ws";
import { director, onError, SystemClock } from "#engine";
import { encodeJsonReply } from "#protocol/codec";
import { NetId } from "#protocol/const";
import { SMessageController } from "./s-message-controller";
import { surroundings } from "./surroundings";
import { startMessages } from "./testing";
import { dialLocal, dialServer, silence } from "./w-socket";

/**
 * A shallow copy: it brings back members that a test has replaced, such as dial or spinner, but
 * not changes made inside one of them.
 */
const original = { ...surroundings };

beforeEach(() => {
  for (const level of ["log", "warn", "error"] as const) vi.spyOn(console, level).mockReturnValue();
});
afterEach(() => {
  SMessageController.forget();
  Object.assign(surroundings, original);
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

/** A client that notes every attempt to connect, the spinner and what its listeners hear. */
function start() {
  const { clock, server, controller, delegate } = startMessages();
  /** A line for each moment. */
  const events: string[] = [];
  const note = (what: string) => {
    const at = `${clock.elapsed()} `;
    // The last line is taken off and put back longer, so things that happen in the same
    // millisecond share a line in their order: "1000 closed" becomes "1000 closed, connects".
    if (events.at(-1)?.startsWith(at)) events.push(`${events.pop()}, ${what}`);
    else events.push(at + what);
  };
  const local = dialLocal(server.accept);
  /** How long an attempt takes to fail. */
  const failing = { ms: 0 };
  // With the server down, an attempt fails within the same millisecond unless failing.ms is set.
  // Then a mute socket stands in, whose close() does nothing, so its onClose still comes after the
  // client has given it up.
  surroundings.dial = (address) => {
    note("connects");
    if (server.up || !failing.ms) return local(address);
    const socket = { ...silence(), send() {}, close() {} };
    clock.after(failing.ms, () => socket.onClose());
    return socket;
  };
  // These note calls, not changes. "spinner" appears again at each retry while it is already
  // there, and "no spinner" at each opening even if none was shown.
  surroundings.spinner = {
    showReconnecting: () => note("spinner"),
    hideReconnecting: () => note("no spinner"),
  };
  delegate.listenSocketOpen({}, () => note("open"));
  delegate.listenSocketClose({}, (reason) => note(`closed ${reason}`.trim()));
  const drop = () => server.client!.close();
  const at = (ms: number, act: () => void) => clock.after(ms, act);
  return { clock, server, controller, delegate, events, drop, at, failing };
}
type Client = ReturnType<typeof start>;

describe("the connection", () => {
  it.each<[rule: string, script: (client: Client) => void, events: string[]]>([
    [
      "comes back at once after a drop, unseen",
      ({ controller, at, drop }) => {
        // No attempt to reconnect has been made since the opening, so the pause is 0 and the new
        // attempt falls into the millisecond of the drop. The spinner stays away because the
        // opening has set the quiet flag. The close from the client's own socket at 2000 counts as
        // a drop too.
        controller.conn();
        at(1000, drop);
        at(2000, () => controller.socket!.close());
      },
      [
        "0 connects, no spinner, open",
        "1000 closed, connects, no spinner, open",
        "2000 closed, connects, no spinner, open",
      ],
    ],
    [
      "is there at once when it was prepared, and made anew when the prepared one is gone",
      ({ controller, at, drop }) => {
        // The second call must not dial again. Until conn() claims it, a prepared connection is
        // announced to nobody: it opens without "open", and its loss at 3500 gives neither
        // "closed" nor a new attempt.
        controller.prepare();
        controller.prepare();
        at(1000, () => controller.conn());
        at(2000, () => controller.shutDown());
        at(3000, () => controller.prepare());
        at(3500, drop);
        at(4000, () => controller.conn());
      },
      ["0 connects", "1000 no spinner, open", "3000 connects", "4000 connects, no spinner, open"],
    ],
    [
      "is tried every 3 seconds, with a spinner for 15",
      ({ controller, server, at, drop }) => {
        // The retry at 1000 is the quiet one. The spinner starts at 4000 and its 15 seconds end at
        // 19000, just ahead of the attempt due in that millisecond, which therefore shows none.
        // The server is back at 20000, but is found only by the next attempt at 22000.
        controller.conn();
        at(1000, () => {
          server.up = false;
          drop();
        });
        at(20_000, () => {
          server.up = true;
        });
      },
      [
        "0 connects, no spinner, open",
        "1000 closed, connects, closed CONNECT_FAIL",
        "4000 spinner, connects, closed CONNECT_FAIL",
        "7000 spinner, connects, closed CONNECT_FAIL",
        "10000 spinner, connects, closed CONNECT_FAIL",
        "13000 spinner, connects, closed CONNECT_FAIL",
        "16000 spinner, connects, closed CONNECT_FAIL",
        "19000 no spinner, connects, closed CONNECT_FAIL",
        "22000 connects, no spinner, open",
      ],
    ],
    [
      "shows the spinner at once when the first attempt of all fails",
      ({ controller, server, at }) => {
        // Nothing has opened yet, so the quiet flag is not set: the retry follows with no pause
        // and already shows the spinner. The one after it waits the full 3 seconds.
        server.up = false;
        controller.conn();
        at(1000, () => {
          server.up = true;
        });
      },
      [
        "0 connects, closed CONNECT_FAIL, spinner, connects, closed CONNECT_FAIL",
        "3000 spinner, connects, no spinner, open",
      ],
    ],
    [
      "leaves 3 seconds between the starts of two attempts, or after one that took longer",
      ({ controller, server, failing, at, drop }) => {
        // The attempt of 1000 fails at 1500, so 2500 ms remain and the next starts at 4000. It
        // still takes 500 ms, because the slower failure is set only at 4100.
        controller.conn();
        at(1000, () => {
          server.up = false;
          failing.ms = 500;
          drop();
        });
        at(4100, () => {
          failing.ms = 4000;
        });
        // The attempt of 7000 is given up here, and its late close at 11000 must go unheard. The
        // player's own attempt fails at 11200, which is 4200 ms after the last automatic start.
        // That is more than 3000, so a whole pause follows, up to 14200.
        at(7100, () => controller.shutDown());
        at(7200, () => controller.conn());
        at(11_300, () => {
          server.up = true;
        });
      },
      [
        "0 connects, no spinner, open",
        "1000 closed, connects",
        "1500 closed CONNECT_FAIL",
        "4000 spinner, connects",
        "4500 closed CONNECT_FAIL",
        "7000 spinner, connects",
        "7200 connects",
        "11200 closed CONNECT_FAIL",
        "14200 spinner, connects, no spinner, open",
      ],
    ],
    [
      "stays closed when the client has closed it, and comes back without a spinner when nobody needs one",
      ({ controller, delegate, server, at, drop }) => {
        // Closing by shutDown() tells the listeners nothing and plans no retry, hence no line at
        // 1000.
        controller.conn();
        at(1000, () => controller.shutDown());
        at(2000, () => controller.conn());
        at(3000, () => {
          server.up = false;
          drop();
        });
        // No spinner is up yet, but the call also marks it as seen for this outage, so the
        // attempts at 6000 and 9000 go on without one.
        at(4000, () => delegate.leaveSpinner());
        at(7000, () => {
          server.up = true;
        });
      },
      [
        "0 connects, no spinner, open",
        "2000 connects, no spinner, open",
        "3000 closed, connects, closed CONNECT_FAIL",
        "4000 no spinner",
        "6000 connects, closed CONNECT_FAIL",
        "9000 connects, no spinner, open",
      ],
    ],
    [
      "is left alone by an attempt that was due before the player's own",
      ({ controller, server, at, drop }) => {
        // The failure at 1000 plans a retry for 4000. If the player's success at 2000 left it
        // standing, it would forget the open connection and dial again, and a line for 4000 would
        // appear.
        controller.conn();
        at(1000, () => {
          server.up = false;
          drop();
        });
        at(2000, () => {
          server.up = true;
          controller.conn();
        });
      },
      [
        "0 connects, no spinner, open",
        "1000 closed, connects, closed CONNECT_FAIL",
        "2000 connects, no spinner, open",
      ],
    ],
    [
      "shows the spinner again in the next outage, whenever the last one was",
      ({ controller, server, at, drop }) => {
        // The first outage shows its spinner at 4000, so that timer would run out at 19000, in the
        // middle of the second. The opening at 7000 has to stop it, or the spinner would be
        // missing at 21000 and 24000.
        const outage = (from: number, to: number) => {
          at(from, () => {
            server.up = false;
            drop();
          });
          at(to, () => {
            server.up = true;
          });
        };
        controller.conn();
        outage(1000, 5000);
        outage(18_000, 22_000);
      },
      [
        "0 connects, no spinner, open",
        "1000 closed, connects, closed CONNECT_FAIL",
        "4000 spinner, connects, closed CONNECT_FAIL",
        "7000 spinner, connects, no spinner, open",
        "18000 closed, connects, closed CONNECT_FAIL",
        "21000 spinner, connects, closed CONNECT_FAIL",
        "24000 spinner, connects, no spinner, open",
      ],
    ],
  ])("%s", (_, script, events) => {
    // A script acts at time 0 and plans the rest; the steps run when the clock advances. No answer
    // to a heart-beat is ever sent here, so silence alone doesn't cut a connection during the
    // minute.
    const client = start();
    script(client);
    client.clock.advance(60_000);
    expect(client.events).toEqual(events);
  });

  it("calls back for the attempt that was asked for and no other", () => {
    const { clock, controller, server, drop } = start();
    const [first, second] = [vi.fn(), vi.fn()];
    controller.conn(first);
    // The later request takes the place of the earlier one, whose callback is dropped.
    controller.conn(second);
    clock.advance(100);
    // The connection comes back by itself after this, and must not call the second callback again.
    drop();
    clock.advance(100);
    expect([first.mock.calls.length, second.mock.calls.length]).toEqual([0, 1]);
    server.up = false;
    controller.conn(first);
    // Lets the requested attempt fail while the server is still down. The one that later gets
    // through is automatic and owes nobody a callback.
    clock.advance(0);
    server.up = true;
    clock.advance(5000);
    expect(controller.isConn()).toBe(true);
    expect(first).not.toHaveBeenCalled();
  });

  it("sends what can be sent, and a heart-beat every 4 seconds", () => {
    const { clock, controller, server } = start();
    expect(controller.sendMsg(NetId.C2S_JOIN_ROOM, { room_id: 1 })).toBe(false);
    controller.conn(() => controller.sendMsg(NetId.C2S_JOIN_ROOM, { room_id: 2 }));
    clock.advance(9000);
    // The heart-beat of the opening goes out before the callback's request; the others follow at
    // 4000 and 8000.
    expect(server.received.map(({ netId }) => netId)).toEqual(["0005", "0104", "0005", "0005"]);
    expect(server.received[1]!.data).toEqual({ room_id: 2, cmd: "0104" });
    expect(controller.sendMsg(NetId.C2S_JOIN_ROOM, "3" as unknown as object)).toBe(false);
    expect(controller.response).toBe(false);
    server.send(NetId.S2C_HEARTBEAT);
    clock.advance(1);
    expect(controller.response).toBe(true);
    // Heart-beats are none of the player's requests, be it that they are back at the page.
    for (const away of [true, false]) director.inBackground = away;
    clock.advance(4000);
    // Four messages were there before. The return to the page adds a heart-beat at once and the
    // regular one comes at 12000, while going away adds none.
    expect([controller.response, server.received.length]).toEqual([true, 6]);
    controller.shutDown();
    clock.advance(9000);
    expect(controller.isConn()).toBe(false);
    expect(server.received).toHaveLength(6);
  });

  it("is made again when the server falls silent, if it has answered before", () => {
    const { clock, controller, server, events, at } = start();
    let answers = false;
    clock.every(100, () => {
      // While answers is false the messages pile up unread, so those sent before 20000 are
      // answered together once it turns true.
      if (answers && server.received.splice(0).length) server.send(NetId.S2C_HEARTBEAT);
    });
    controller.conn();
    at(20_000, () => {
      answers = true;
    });
    at(30_000, () => {
      answers = false;
    });
    // The heart-beat of 28000 is the last one answered. Those of 32000 and 36000 stay open, and at
    // 40000 the connection is closed instead of sending a third. A new connection counts its
    // opening heart-beat, so it lasts 8 seconds: 40000, 44000, cut at 48000.
    clock.advance(60_000);
    expect(events).toEqual([
      "0 connects, no spinner, open",
      "40000 closed, connects, no spinner, open",
      // Silence from the first moment on is no better.
      "48000 closed, connects, no spinner, open",
      "56000 closed, connects, no spinner, open",
    ]);
    expect(controller.response).toBe(false);
  });

  it("says that nobody sees the page, and is made again if it dies meanwhile, before the player is back", () => {
    const { clock, controller, server, events, at } = start();
    const said: unknown[] = [];
    clock.every(100, () => {
      const beats = server.received.splice(0);
      said.push(...beats.map(({ data }) => data?.hidden));
      // The last answer is to the heart-beat of 16000. Those of 20000 and 24000 get none, so the
      // cut comes at 28000, two seconds before the player returns.
      if (beats.length && clock.elapsed() < 19_000) server.send(NetId.S2C_HEARTBEAT);
    });
    controller.conn();
    at(10_000, () => {
      director.inBackground = true;
    });
    at(30_000, () => {
      director.inBackground = false;
    });
    clock.advance(30_100);
    const [seen, hidden] = [undefined, true];
    expect(said).toEqual([seen, seen, seen, hidden, hidden, hidden, hidden, hidden, seen]);
    expect(events).toEqual(["0 connects, no spinner, open", "28000 closed, connects, no spinner, open"]);
  });

  it.each([
    ["has died is made again after four seconds", 0, ["15000 closed, connects, no spinner, open"]],
    ["is slow stays", 3500, []],
  ])("while the page is frozen, %s", (_, slowness, events) => {
    const client = start();
    const { clock, controller, server, at } = client;
    clock.every(100, () => {
      if (!server.received.splice(0).length) return;
      // The answer to the return's heart-beat takes about 3500 ms in the slow case, just in time
      // before the next one is due at 15000.
      if (clock.elapsed() < 10_000) server.send(NetId.S2C_HEARTBEAT);
      else if (slowness) clock.after(slowness, () => server.send(NetId.S2C_HEARTBEAT));
    });
    controller.conn();
    at(10_000, () => {
      director.inBackground = true;
    });
    at(11_000, () => {
      // Nothing runs meanwhile, not even a clock that only ever moves on.
      const later = clock.now() - clock.elapsed() + 60_000;
      // Only the time of day jumps by a minute; elapsed time and the timers go on as before. The
      // return thus looks like one from a frozen page, and the count starts at 1 instead of 0: the
      // heart-beat at 11000 makes it 2, and the one due at 15000 closes the line.
      vi.spyOn(clock, "now").mockImplementation(() => later + clock.elapsed());
      director.inBackground = false;
    });
    // Ends before 23000, when the new connection, silent as well, would be cut in its turn.
    clock.advance(22_000);
    expect(client.events.slice(1)).toEqual(events);
  });

  it("takes a wrong address for a server that can't be reached", () => {
    const { clock, controller, events } = start();
    vi.stubGlobal("WebSocket", WebSocket);
    onError(() => {});
    surroundings.dial = dialServer;
    controller.conn();
    // Stops short of the retry at 3000. No "connects" is noted, since dialServer has replaced the
    // dial that notes it.
    clock.advance(2000);
    onError();
    expect(events).toEqual(["0 closed CONNECT_FAIL, spinner, closed CONNECT_FAIL"]);
  });

  it("survives a real server that cuts it again and again", async () => {
    const cuts = 30;
    const { controller, delegate } = startMessages();
    director.clock = new SystemClock();
    // Port 0 lets the system pick a free one, which socketAddr reads back below.
    const network = new WebSocketServer({ port: 0 });
    await once(network, "listening");
    vi.stubGlobal("WebSocket", WebSocket);
    surroundings.dial = dialServer;
    surroundings.socketAddr = () => `ws://127.0.0.1:${(network.address() as AddressInfo).port}`;

    let sent = 0;
    let connections = 0;
    network.on("connection", (client) => {
      const turn = connections++;
      // The client's first message is the heart-beat it sends on opening, so the replies start
      // when the connection is in use.
      client.once("message", () => {
        for (let i = 0; i < 3; i++)
          client.send(encodeJsonReply(NetId.S2C_READY, { index: sent++, score: 0 }));
        if (turn === cuts) return;
        // The cuts take turns: a hard break, a proper close, and a text frame that the client must
        // answer with a new connection.
        if (turn % 3 === 0) client.terminate();
        else if (turn % 3 === 1) client.close();
        else client.send("not binary");
      });
    });
    const heard: number[] = [];
    // Turns 0 to 30 send three messages each, so the last index is 3 * 31 - 1 = 92.
    const last = 3 * (cuts + 1) - 1;
    await new Promise<void>((resolve) => {
      delegate.on({}, NetId.S2C_READY, ({ index }, { continue: done }) => {
        heard.push(index);
        done();
        if (index === last) resolve();
      });
      controller.conn();
    });
    expect(connections).toBe(cuts + 1);
    expect(controller.isConn()).toBe(true);
    // Holds only if the indexes rise strictly, without repeats. Gaps are allowed, as a cut may
    // swallow messages on their way; the last connection isn't cut, so its three must all arrive.
    expect(heard).toEqual([...new Set(heard)].sort((a, b) => a - b));
    expect(heard.slice(-3)).toEqual([last - 2, last - 1, last]);
    // Has to come before the server closes, or the client would take that for a drop and keep
    // trying to connect.
    controller.shutDown();
    network.close();
  });
});

describe("debug logs", () => {
  it("play again what a table has received, and hold no password", async () => {
    const { clock, server, controller, delegate } = startMessages();
    const heard: unknown[] = [];
    const login: unknown[] = [];
    delegate.on({}, NetId.S2C_READY, ({ index }, { continue: done }) => {
      heard.push(index);
      done();
    });
    delegate.on({}, NetId.S2C_LOGIN, ({ data }, { continue: done }) => {
      login.push(data);
      done();
    });
    controller.conn();
    clock.advance(0);
    server.send(NetId.S2C_LOGIN, { data: { account: "a1", password: "S3" } });
    for (const index of [1, 2, 3]) server.send(NetId.S2C_READY, { index });
    clock.advance(100);
    await controller.saveHistoryMessage("match.json");
    controller.reset();
    await controller.loadLog("match.json");
    // Plays the first three of four entries: the login, 1 and 2. The next call goes on from there
    // and plays the 3.
    controller.executeLog(3);
    clock.advance(100);
    expect(heard).toEqual([1, 2, 3, 1, 2]);
    controller.executeLog();
    clock.advance(100);
    expect(heard).toEqual([1, 2, 3, 1, 2, 3]);
    expect(login).toEqual([
      { account: "a1", password: "S3" },
      { account: "a1", password: "***" },
    ]);
    // The history was emptied by reset(), and messages played from a log are not recorded again.
    await controller.saveHistoryMessage("empty.json");
    expect(await surroundings.files.readText("empty.json")).toBe("[]");
    // A log that doesn't exist raises no error and leaves nothing to play.
    await controller.loadLog("none.json");
    controller.executeLog();
    clock.advance(100);
    expect(heard).toHaveLength(6);
  });
});
