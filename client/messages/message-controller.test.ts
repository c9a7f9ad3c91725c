/*
 * Checks the order and the moment in which messages reach their handlers, on a virtual clock, so
 * that minutes pass at once and the times are exact. `play` connects a client whose handler notes
 * time and name of each message and ends as the message itself demands. The tables pair a script
 * with the lines expected from it. Most live times follow from one rule: a message goes out 1 ms
 * after the queue becomes free. Further tests cover the log, the replay of records, the pace under
 * load and damaged frames.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { director, onError, wait } from "#engine";
import { VirtualClock } from "#engine/core/virtual-clock";
import { seeded } from "#games/shared/random";
import { encodeFailure, encodeJsonReply, encodeReply } from "#protocol/codec";
import { type MessageId, NetId } from "#protocol/const";
import type { Delivery } from "./delivery";
import { startMessages } from "./testing";

const warnings: unknown[][] = [];
const errors: string[] = [];

beforeEach(() => {
  // Empties both arrays in place, because the callbacks below and the tests share these same
  // objects.
  warnings.length = errors.length = 0;
  vi.spyOn(console, "log").mockReturnValue();
  vi.spyOn(console, "warn").mockImplementation((...words) => void warnings.push(words));
  onError((what, error) => errors.push(`${what} ${error}`));
});
afterEach(() => {
  vi.restoreAllMocks();
  onError();
});

/** What a shown message does: it ends after so many milliseconds (never without a number), or something special. */
type End = number | null | "fails" | "fails later" | "lets others pass";

/** A connected client that shows each message under its name and notes when. */
function play() {
  const { clock, server, controller, delegate } = startMessages();
  const shown: string[] = [];
  // `continue` is a reserved word, hence the new name `done`. The handler's result decides how
  // long it is busy: undefined ends at once, a promise when it settles.
  const show = ({ name, end }: { name: string; end: End }, { continue: done }: Delivery): unknown => {
    shown.push(`${clock.elapsed()} ${name}`);
    if (end === "fails") throw new Error(name);
    if (end === "fails later") return Promise.reject(new Error(name));
    if (end === 0) return undefined;
    // Calls `done` three times on purpose: only the first may release the queue. The promise
    // returned below never settles in this case, so the release can't come from there.
    if (end === "lets others pass") for (const ms of [5, 10, 50]) clock.after(ms, done);
    // For null no timer is set and the promise stays open for good.
    return new Promise<void>((resolve) => typeof end === "number" && clock.after(end, resolve));
  };
  delegate.on({}, NetId.S2C_READY, show);
  delegate.on({}, NetId.S2C_ROOM_CHAT, show);
  controller.conn();
  clock.advance(0);
  return {
    clock,
    controller,
    delegate,
    shown,
    /** The server sends a message. */
    say: (name: string, end: End = 0) => server.send(NetId.S2C_READY, { name, end }),
    chat: (name: string) => server.send(NetId.S2C_ROOM_CHAT, { name, end: 0 }),
    unheard: (netId: MessageId) => server.send(netId),
    // The clock stands at 0 when a script runs, so these delays can be read as times in the
    // expected lines.
    at: (ms: number, act: () => void) => clock.after(ms, act),
    // Names the records r1, r2 and so on by position, and replaces those loaded before.
    records: (...ends: End[]) =>
      controller.loadRecordMessage(
        ends.map((end, index) => ({ cmd: NetId.S2C_READY, name: `r${index + 1}`, end })),
      ),
  };
}
type Game = ReturnType<typeof play>;

it("knows when a message came, however long it has waited for others to be shown", async () => {
  const { clock, server, controller, delegate } = startMessages();
  const late: number[] = [];
  delegate.on({}, NetId.S2C_READY, async () => {
    // Both messages come at 0. The first is handed out at 1, the second at 1002, after the first
    // has ended at 1001. Rounded to hundreds, that makes 0 and 1000.
    late.push(clock.elapsed() - controller.came);
    await wait(clock, 1000);
  });
  controller.conn();
  clock.advance(0);
  for (let i = 0; i < 2; i++) server.send(NetId.S2C_READY, {});
  await clock.run(1500);
  expect(late.map((ms) => Math.round(ms / 100) * 100)).toEqual([0, 1000]);
});

describe("messages are handed out", () => {
  it.each<[rule: string, script: (game: Game) => void, shown: string[]]>([
    [
      "in order, each after the end of the last",
      ({ say }) => {
        // Handed out at 1, it ends at 1001, and the next follows at 1002. "card" ends at once, so
        // "turn" comes at 1003, ends at 1023 and lets "play" out at 1024.
        say("deal", 1000);
        say("card");
        say("turn", 20);
        say("play");
      },
      ["1 deal", "1002 card", "1003 turn", "1024 play"],
    ],
    [
      "past the queue for a chat, which frees nothing",
      ({ say, chat, at }) => {
        say("deal", 1000);
        say("card");
        // Shown at 100 exactly, without the 1 ms of the queue. "card" still has to wait for the
        // end of "deal".
        at(100, () => chat("hello"));
      },
      ["1 deal", "100 hello", "1002 card"],
    ],
    [
      "while one is still busy that lets others pass, once",
      ({ say }) => {
        // Released 5 ms after its start at 1, so "b" comes at 7. If the second call, at 11,
        // released anything, "c" would come while "b" is busy, and not at 108.
        say("a", "lets others pass");
        say("b", 100);
        say("c");
      },
      ["1 a", "7 b", "108 c"],
    ],
    [
      "while a table hands itself a message again, which frees nothing",
      ({ say, at, delegate }) => {
        say("deal", 1000);
        say("card");
        // The emitted message doesn't come from the queue. Its end at 105 mustn't release "deal",
        // which holds the queue until 1001.
        at(100, () => delegate.emit(NetId.S2C_READY, { name: "stored", end: 5 }));
      },
      ["1 deal", "100 stored", "1002 card"],
    ],
    [
      "after the last of several handlers has ended",
      ({ say, delegate, clock }) => {
        // A second handler that takes 500 ms for each message. "a" is over at 501 and not at 21,
        // and the failure of "b" in one handler doesn't cut the other short: it ends at 1002.
        delegate.on({}, NetId.S2C_READY, () => wait(clock, 500), 1);
        say("a", 20);
        say("b", "fails later");
        say("c");
      },
      ["1 a", "502 b", "1003 c"],
    ],
    [
      "on after one that fails, or that nobody wants",
      ({ say, unheard }) => {
        // A handler that throws has ended, and a message without a handler has nothing to wait
        // for. It takes its millisecond all the same, so "b" comes at 3.
        say("a", "fails");
        unheard(NetId.S2C_LEAVE_ROOM);
        say("b");
      },
      ["1 a", "3 b"],
    ],
    [
      "not during a pause, whose end frees the last scene's message",
      ({ say, chat, at, controller }) => {
        const pause = (value: boolean) => () => {
          controller.pauseDispatchMessage = value;
        };
        at(10, pause(true));
        // Never ends by itself. It goes out at 801, after the first pause, and holds the queue
        // until the end of the second pause releases it at 1700.
        at(20, () => say("join", null));
        at(30, () => chat("hello"));
        at(800, pause(false));
        at(900, pause(true));
        at(910, () => say("seats"));
        at(1700, pause(false));
      },
      ["30 hello", "801 join", "1701 seats"],
    ],
    [
      "not in the background, except chats",
      ({ say, chat, at }) => {
        at(10, () => {
          director.inBackground = true;
          say("a");
          say("b");
          chat("hello");
        });
        at(60_000, () => {
          director.inBackground = false;
        });
      },
      ["10 hello", "60001 a", "60002 b"],
    ],
    [
      "at once after half a day in the background, whatever heart-beats have come",
      ({ say, unheard, at }) => {
        director.inBackground = true;
        // A heart-beat replaces the one waiting directly before it, so a single one is left. It
        // goes out at 5001 and "a" at 5002; without that, "a" would come some ten seconds later.
        for (let beats = 0; beats < 10_000; beats++) unheard(NetId.S2C_HEARTBEAT);
        say("a");
        at(5000, () => {
          director.inBackground = false;
        });
      },
      ["5002 a"],
    ],
    [
      "after 15 seconds when a handler never ends",
      ({ say, at }) => {
        say("a", null);
        // Would end at 31002, but is given up at 30002 like "a" at 15001. The limit counts from
        // the moment a message is handed out, not from when it came.
        say("b", 16_000);
        at(15_500, () => say("c"));
      },
      ["1 a", "15002 b", "30003 c"],
    ],
    [
      "after 15 seconds that the player has seen",
      ({ say, at }) => {
        say("a", null);
        say("b");
        // The limit ticks at 1001, 2001 and so on, and the half millisecond puts the change
        // between two ticks. Four are counted before the background and the fifth at 65001, so the
        // fifteenth falls on 75001.
        at(5000.5, () => {
          director.inBackground = true;
        });
        at(65_000.5, () => {
          director.inBackground = false;
        });
      },
      ["1 a", "75002 b"],
    ],
    [
      "anew after a reset",
      ({ say, at, controller }) => {
        say("a", 100);
        say("b");
        at(50, () => {
          controller.pauseDispatchMessage = true;
          // Drops "b", releases "a" and lifts the pause. "a" ends at 101, when "c" is being
          // handled, and this late end mustn't release "c", which lasts until 251.
          controller.reset();
          say("c", 200);
          say("d");
        });
      },
      ["1 a", "51 c", "252 d"],
    ],
  ])("%s", async (_, script, shown) => {
    const game = play();
    script(game);
    await game.clock.run(100_000);
    expect(game.shown).toEqual(shown);
  });

  it("with a word in the log for those that time out, fail or find nobody", () => {
    const { clock, say, unheard, chat, controller, delegate } = play();
    say("a", null);
    clock.advance(16_000);
    // `splice(0)` also empties the list, so the exact comparison further down sees only what is
    // reported from here on.
    expect(errors.splice(0).join()).toMatch(/消息处理超时.*超时的消息是.*Game\.Ready_s2c.*"name":"a"/s);
    // The next scene takes long to load.
    say("join", null);
    clock.advance(10);
    controller.pauseDispatchMessage = true;
    // Four times the limit, but the seconds of a pause don't count, so "join" isn't reported as
    // timed out.
    clock.advance(60_000);
    expect(warnings).toEqual([]);
    controller.pauseDispatchMessage = false;
    // This id is on the list of those that may go unheard, so it leaves no warning, unlike
    // S2C_LEAVE_ROOM below.
    unheard(NetId.S2C_TASK_SYNC);
    unheard(NetId.S2C_HEARTBEAT);
    unheard(NetId.S2C_LEAVE_ROOM);
    say("b", "fails");
    clock.advance(100);
    expect(warnings).toEqual([["1消息没有送达,请在需要的地方关注并处理这条消息！", NetId.S2C_LEAVE_ROOM]]);
    expect(errors).toEqual([`MessageController call delegate dispatch fail ${NetId.S2C_READY} Error: b`]);
    delegate.on(
      {},
      NetId.S2C_ROOM_CHAT,
      () => {
        throw new Error("chat");
      },
      1,
    );
    // Sent after the warnings have been compared, since a message that goes past the queue writes
    // a warning of its own. The failure of its handler is the second error.
    chat("hello");
    clock.advance(100);
    expect(errors).toHaveLength(2);
  });
});

describe("a recorded game is played", () => {
  it.each<[rule: string, script: (game: Game) => void, shown: string[]]>([
    [
      "in steps of its own pace, each after the end of the last",
      ({ records, controller, say, at }) => {
        // The replay ticks every 1500 ms. "r2" runs from 3000 to 5000, so the tick at 4500 passes
        // unused and "r3" waits for 6000.
        records(0, 2000, 0);
        controller.executeRecord();
        at(100, () => say("live"));
      },
      ["101 live", "1500 r1", "3000 r2", "6000 r3"],
    ],
    [
      "as far as it is released",
      ({ records, controller, at }) => {
        records(0, 0, 0, 0);
        controller.executeRecord(2, 1000);
        // Adds "r3" to the running replay, which keeps its interval of 1000. "r4" is never
        // released and so never shown.
        at(1500, () => controller.executeRecord(1));
      },
      ["1000 r1", "2000 r2", "3000 r3"],
    ],
    [
      "not during a pause, except step by step",
      ({ records, controller, at }) => {
        const step = () => controller.playNextRecord();
        records(0, 3000, 0, 0);
        controller.executeRecord();
        controller.pauseDispatchRecordMessage = true;
        at(2000, step);
        at(4000, step);
        // The last message is still being shown.
        at(5000, step);
        at(9100, step);
        // The replay's timer has kept ticking during the pause. The first tick after 20000 is the
        // fourteenth, at 21000.
        at(20_000, () => {
          controller.pauseDispatchRecordMessage = false;
        });
      },
      ["2000 r1", "4000 r2", "9100 r3", "21000 r4"],
    ],
    [
      "anew when it is loaded again, and not after a reset",
      ({ records, controller, at }) => {
        records(null, 0);
        controller.executeRecord();
        at(2000, () => {
          // Ends "r1", which would never end by itself. The new records start with their own
          // interval, counted from 2000, and the second reset comes before "r3" is due at 5000.
          controller.reset();
          records(0, 0, 0);
          controller.executeRecord(-1, 1000);
        });
        at(4500, () => controller.reset());
      },
      ["1500 r1", "3000 r1", "4000 r2"],
    ],
    [
      "past what comes beside the queue, which holds nothing up",
      ({ controller }) => {
        const record = (cmd: string, name: string, end: End) => ({ cmd, name, end });
        controller.loadRecordMessage([
          record(NetId.S2C_ROOM_CHAT, "hello", null),
          record(NetId.S2C_READY, "card", 0),
        ]);
        controller.executeRecord();
      },
      ["1500 hello", "3000 card"],
    ],
    [
      "on when the connection is lost and made again",
      ({ records, controller, at, say }) => {
        // "r1" is busy until 3500. Losing the connection drops the waiting live message but must
        // not release a record: otherwise "r2" would already come at 3000.
        records(2000, 0, 0);
        controller.executeRecord();
        at(1600, () => say("lost"));
        at(1700, () => controller.forgetConnection());
      },
      ["1500 r1", "4500 r2", "6000 r3"],
    ],
  ])("%s", async (_, script, shown) => {
    const game = play();
    script(game);
    await game.clock.run(30_000);
    expect(game.shown).toEqual(shown);
  });

  it("from its first message to its last, also when it starts over", () => {
    const { clock, controller, delegate } = startMessages();
    const hands: number[][] = [];
    delegate.on({}, NetId.S2C_READY, ({ cards }, { continue: done }) => {
      // Takes the cards out of the message it was given. The second round still gets [1, 2],
      // because loading copies the records.
      hands.push(cards.splice(0));
      done();
    });
    const records = [{ cmd: NetId.S2C_READY, cards: [1, 2] }, { cmd: NetId.S2C_LEAVE_ROOM }];
    const left = () => controller.getRecordMessageQueneLength();
    for (const _ of "ab") {
      controller.loadRecordMessage(records);
      expect(left()).toBe(2);
      controller.executeRecord();
      // Released records still count as left until they are played.
      expect(left()).toBe(2);
      clock.advance(1500);
      expect(left()).toBe(1);
      clock.advance(1500);
      expect(left()).toBe(0);
    }
    expect(hands).toEqual([
      [1, 2],
      [1, 2],
    ]);
  });
});

/** Timers that never come sooner than a browser's. Work takes time here. */
class BrowserClock extends VirtualClock {
  worked = 0;

  override after(ms: number, run: () => void) {
    // Raises shorter delays to 4 ms, so several messages fall due between two timers.
    return super.after(Math.max(4, ms), run);
  }
  override elapsed(): number {
    return super.elapsed() + this.worked;
  }
}

describe("the pace", () => {
  const count = 1000;

  // Sends all messages at once and counts how many are handled at the same reading of the clock.
  // `work` is the time in milliseconds that each handler takes.
  function flood(work: number) {
    const clock = new BrowserClock();
    const { server, controller, delegate } = startMessages(clock);
    const seen: number[] = [];
    const together = new Map<number, number>();
    delegate.on({}, NetId.S2C_READY, ({ index }, { continue: done }) => {
      seen.push(index);
      const now = clock.now();
      together.set(now, (together.get(now) ?? 0) + 1);
      clock.worked += work;
      done();
    });
    controller.conn();
    // An advance of 0, as in the other tests, would fire no timer on this clock.
    clock.advance(10);
    for (let index = 0; index < count; index++) server.send(NetId.S2C_READY, { index });
    return { clock, seen, together };
  }

  it("is a message a millisecond where timers take four", () => {
    const { clock, seen, together } = flood(0);
    clock.advance(500);
    expect(seen.length).toBeGreaterThan(450);
    // Four messages fall due in each step of 4 ms, so 500 ms allow 500 of them and no more.
    expect(seen.length).toBeLessThanOrEqual(500);
    clock.advance(520);
    expect(seen).toEqual(Array.from({ length: count }, (_, index) => index));
    expect(Math.max(...together.values())).toBeLessThan(10);
  });

  it("leaves the screen its turn when the handlers take long", () => {
    const { clock, seen, together } = flood(1.5);
    clock.advance(2000);
    expect(seen).toHaveLength(count);
    // The budget is 4 ms. It is checked before each message: at 0, 1.5 and 3 another one goes out,
    // at 4.5 the loop stops.
    expect(Math.max(...together.values())).toBeLessThanOrEqual(3);
  });
});

describe("damaged frames", () => {
  it("are told and dropped, and the queue goes on", () => {
    const { clock, server, controller, delegate } = startMessages();
    // A fixed seed gives the same damage in each run.
    const random = seeded(7);
    const below = (limit: number) => Math.floor(random() * limit);
    const samples = [
      encodeJsonReply(NetId.S2C_ROOM_CHAT, { index: 1, msg_type: 1, msg_value: "你好" }),
      encodeReply(NetId.S2C_READY, { index: 1, score: -20 }),
      encodeFailure(NetId.C2S_JOIN_ROOM, "r3", "房间不存在"),
      encodeReply(NetId.S2C_JOIN_ROOM_NEED),
    ];
    const damaged = () => {
      // One in five is a blank frame of up to 39 bytes. The others are copies, so the samples stay
      // whole.
      const frame = random() < 0.2 ? new Uint8Array(below(40)) : samples[below(samples.length)]!.slice();
      // Overwrites one to four bytes. In a frame of length 0 the write has no effect, as typed
      // arrays ignore an index outside their range.
      for (let wrong = below(4); wrong >= 0; wrong--) frame[below(frame.length)] = below(256);
      return random() < 0.2 ? frame.slice(0, below(frame.length)) : frame;
    };
    let handled = 0;
    for (const netId of [NetId.S2C_ROOM_CHAT, NetId.S2C_READY, NetId.S2C_ERROR])
      delegate.on({}, netId, (message, { continue: done }) => {
        // Every tenth message fails in its handler, which must free the queue just as `done` does.
        if (++handled % 10 === 0) throw new Error("A handler can't read it");
        if (message) done();
        else clock.after(1, done);
      });
    const marks: number[] = [];
    delegate.on({}, NetId.S2C_MOON_CARD_INFO, ({ mark }, { continue: done }) => {
      marks.push(mark);
      done();
    });
    controller.conn();
    clock.advance(0);
    const [rounds, each] = [1000, 100];
    for (let mark = 0; mark < rounds; mark++) {
      // Goes out as raw bytes, while the mark after them is sent as a proper message. A mark that
      // is missing or out of order would show that the queue got stuck or lost something.
      for (let sent = 0; sent < each; sent++) server.client!.send(damaged());
      server.send(NetId.S2C_MOON_CARD_INFO, { mark });
      clock.advance(each + 10);
    }
    expect(marks).toEqual(Array.from({ length: rounds }, (_, mark) => mark));
    // Shows that both paths were taken: many damaged frames can still be read and reach a handler,
    // and many others fail to decode.
    expect(handled).toBeGreaterThan(rounds);
    const undecoded = errors.filter((what) => what.includes("decode fail")).length;
    expect(undecoded).toBeGreaterThan(rounds);
    expect(controller.isConn()).toBe(true);
  });
});
