/*
 * Checks how thoughts for bots are handed out to threads, and how a table goes on when such a
 * thought comes late or not at all. The first suite gives BotThreads and thinkFor a fake thread:
 * what is posted piles up in `asked`, while the tests emit `message`, `error` and `exit`
 * themselves and move a virtual clock. The second suite runs a server whose `think` just keeps the
 * callback, so each test decides when the answer arrives.
 */
import { EventEmitter } from "node:events";
import type { MessagePort, Worker } from "node:worker_threads";
import { describe, expect, it, vi } from "vitest";
import { VirtualClock } from "#engine/core/virtual-clock";
import { NetId } from "#protocol/const";
import { HighCardId } from "../../tests/high-card/messages";
import { highCard } from "../../tests/high-card/server";
import type { Answer, ServerGame } from "../game";
import type { Guest } from "../testing/guest";
import { startServer } from "../testing/server";
import { BotThreads, type Think, thinkFor } from "./bot-threads";

/** Both ends of a thread. */
class Thread extends EventEmitter {
  asked: object[] = [];
  postMessage = (message: object) => void this.asked.push(message);
  terminate = () => void this.emit("exit");
  unref = () => this;
}

describe("the threads on which bots think", () => {
  const card = (n: number): Answer => [HighCardId.PLAY, { card: n }];

  function begin() {
    const clock = new VirtualClock();
    const threads: Thread[] = [];
    const start = () => threads[threads.push(new Thread()) - 1] as unknown as Worker;
    const pool = new BotThreads(clock, start, 2);
    const found: (Answer | null)[] = [];
    /** Thoughts are gathered for a moment. */
    const ask = (...numbers: number[]) => {
      // The 100 ms that follow are more than the 30 ms of gathering, so whatever a free thread can
      // take has been posted when this returns.
      for (const n of numbers) pool.think(highCard, { n }, (answer) => void found.push(answer));
      clock.advance(100);
    };
    /** What a thread has been sent at a time. */
    const sent = (thread: Thread) => thread.asked.map((tasks) => (tasks as object[]).length);
    return { clock, threads, found, ask, sent };
  }

  it("get what has gathered, and help one another when much waits", () => {
    const { clock, threads, found, ask, sent } = begin();
    ask(...Array.from({ length: 70 }, (_, i) => i));
    // Nothing is posted before a thread's first message. While one is starting no other is added,
    // though 70 thoughts wait.
    expect(threads.map(sent)).toEqual([[]]);
    threads[0]!.emit("message", null);
    clock.advance(100);
    // The first thread takes a full bundle of 50. The 20 left are more than the 10 that call for
    // help, so the second thread starts.
    expect(threads.map(sent)).toEqual([[50], []]);
    threads[1]!.emit("message", null);
    clock.advance(100);
    expect(threads.map(sent)).toEqual([[50], [20]]);
    threads[1]!.emit("message", card(2));
    expect(found).toEqual([card(2)]);
  });

  it("are replaced when they die or hang, and give up only what they thought about", () => {
    const { clock, threads, found, ask } = begin();
    vi.spyOn(console, "error").mockReturnValue();
    threads[0]!.emit("message", null);
    ask(1, 2, 3);
    threads[0]!.emit("error", new Error("no memory"));
    // The dead thread was at 1, which gets null; 2 and 3 go back to the queue.
    threads[0]!.emit("exit");
    expect(found).toEqual([null]);
    clock.advance(100);
    threads[1]!.emit("message", null);
    // The second thread hangs on 2 and is ended after 20 s. The third hasn't reported yet, holds
    // nothing and so isn't timed, however long this runs.
    clock.advance(60_000);
    expect(found).toEqual([null, null]);
    threads[2]!.emit("message", null);
    clock.advance(100);
    threads[2]!.emit("message", card(3));
    expect(found).toEqual([null, null, card(3)]);
    vi.restoreAllMocks();
  });

  it("take no more than they can think about, also when one has died", () => {
    const { threads, found, ask } = begin();
    threads[0]!.emit("message", null);
    ask(...Array(50).keys());
    // All 1000 are accepted, as the limit is checked before each is added. With the 49 that the
    // dead thread hands back, 1049 wait, so the next three get null at once.
    ask(...Array(1000).keys());
    // What it leaves waits again, beside all that waits already.
    threads[0]!.emit("exit");
    found.length = 0;
    ask(1, 2, 3);
    expect(found).toEqual([null, null, null]);
  });

  it("answer with what the game thinks, or that it can't", () => {
    const think = ({ n }: { n: number }) => {
      if (!n) throw new Error("nothing to see");
      return card(n);
    };
    vi.spyOn(console, "error").mockReturnValue();
    const { mainType, subTypes } = highCard;
    const port = new Thread();
    thinkFor([Object.create(highCard, { think: { value: think } })], port as unknown as MessagePort);
    port.emit(
      "message",
      [7, 0].map((n) => ({ mainType, subType: subTypes[0], sight: { n } })),
    );
    // The first null says that the thread is ready, the last one that thinking about 0 has thrown.
    expect(port.asked).toEqual([null, card(7), null]);
    vi.restoreAllMocks();
  });
});

describe("a table whose bots think elsewhere", () => {
  const { PLAY, PLAYED } = HighCardId;

  /** Without a thought it plays the lowest card. */
  const game: ServerGame = {
    ...highCard,
    // `choose` gives a sight instead of a move, which sends the table to `think`; `plain` is its
    // way out when no answer comes.
    open(table: Parameters<typeof highCard.open>[0]) {
      const play = highCard.open(table);
      const cards = (chair: number): number[] => play.seat!(chair, chair).hand_cards;
      return Object.assign(play, {
        choose: (chair: number) => ({ sight: cards(chair) }),
        plain: (chair: number): Answer => [PLAY, { card: Math.min(...cards(chair)) }],
      });
    },
  };

  /** Ann is on auto-play, and somebody thinks about her first card. */
  async function thinking() {
    const done: Parameters<Think>[2][] = [];
    const town = startServer({ games: [game], think: (_game, _sight, answer) => void done.push(answer) });
    const [ann, bob] = (await town.players("ann", "bob")) as [Guest, Guest];
    await town.openRoom([ann, bob], { count_limit: 2, total_ju: 2 });
    for (const one of [ann, bob]) one.say(NetId.C2S_READY);
    const { cards } = await ann.hear(HighCardId.DEAL);
    ann.say(NetId.C2S_AUTO_OPERATE, { status: 1 });
    await town.clock.until(() => done.length, "the server thinks");
    const answer = (card: number) => done[0]!([PLAY, { card }]);
    return { ...town, ann, bob, answer, low: Math.min(...cards), high: Math.max(...cards) };
  }

  it("takes the answer, once the vote is over that has come between", async () => {
    const { clock, ann, bob, answer, high } = await thinking();
    bob.say(NetId.C2S_LEAVE_ROOM);
    await clock.run(10);
    // The room's clock rests during the vote, so the answer, put on it with no delay, waits until
    // the vote is over. The plain move, due after 2 s, has been dropped for it.
    answer(high);
    await clock.run(5000);
    expect(bob.last(PLAYED)).toBeUndefined();
    ann.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ: 0 });
    // Everybody reads how it has ended.
    await clock.run(2010);
    expect(bob.last(PLAYED)).toMatchObject({ index: 1, card: high });
  });

  it("doesn't wait for it for ever, nor hears it later", async () => {
    const { clock, bob, answer, low, high } = await thinking();
    await clock.run(2000);
    expect(bob.last(PLAYED)).toMatchObject({ index: 1, card: low });
    // The plain move has ended the question, so `isWaiting` is false and this answer is dropped.
    answer(high);
    await clock.run(10);
    expect(bob.heard.filter(({ netId }) => netId === PLAYED)).toHaveLength(1);
  });

  it("leaves the move to a player who is back", async () => {
    const { clock, ann, bob, answer, low, high } = await thinking();
    // Switching off takes the waiting timer from the question, which is how the table knows that
    // the thought is no longer wanted.
    ann.say(NetId.C2S_AUTO_OPERATE, { status: 0 });
    await clock.run(1000);
    answer(high);
    await clock.run(5000);
    expect(bob.last(PLAYED)).toBeUndefined();
    ann.say(PLAY, { card: low });
    await clock.run(10);
    expect(bob.last(PLAYED)).toMatchObject({ index: 1, card: low });
  });
});
