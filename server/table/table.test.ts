/*
 * Plays rounds through a test server and its guests, to check how a table waits for answers,
 * answers for players and goes on from round to round. The tests move the clock and look at what
 * the guests have heard; emptying `heard` leaves older messages out. `dealt` opens a table at
 * which several seats are asked at once, `turns` one at which they play after each other. Some
 * tests also take the table itself with `tableOf`, to ask or show something directly.
 */
import { describe, expect, it, vi } from "vitest";
import type { Body } from "#protocol/codec";
import { NetId } from "#protocol/const";
import { TEST_GAMES, TestGame, TestRoom } from "../../tests/family";
import { HighCardId } from "../../tests/high-card/messages";
import { highCard } from "../../tests/high-card/server";
import type { Guest } from "../testing/guest";
import { Sealed, SealedCards, sealedCards } from "../testing/sealed-cards";
import { startServer } from "../testing/server";

const JOINED = TestRoom.JOINED;
const REJOINED = TestRoom.REJOINED;
const AUTO = NetId.S2C_AUTO_OPERATE;

/** A table of the game without turns. Its first round has been dealt: ann has the highest card, cat the lowest. */
async function dealt(params: Body = {}) {
  const town = startServer();
  const players = (await town.players("ann", "bob", "cat")) as [Guest, Guest, Guest];
  // Three cards each in the order of the chairs: ann gets 52, 2 and 3, bob 4, 5 and 51, cat 7, 8
  // and 9.
  town.stack(52, 2, 3, 4, 5, 51, 7, 8, 9);
  const room_id = await town.openRoom(players, { total_ju: 2, ...params }, sealedCards);
  const [ann, bob, cat] = players;
  ann.say(Sealed.START);
  await cat.hear(Sealed.HAND);
  // Everybody lays their first card, 52, 4 and 7. Ann's is the highest, and bob and cat get an
  // offer, each with a question number of its own.
  const lay = async () => {
    for (const one of players) one.say(Sealed.LAY, { card: one.last(Sealed.HAND)!.cards[0] });
    await cat.hear(Sealed.OFFER);
  };
  return { ...town, players, ann, bob, cat, room_id, lay };
}

describe("a question", () => {
  it("is answered by its own moves, and only by an answer to itself", async () => {
    const { clock, ann, bob, cat, lay } = await dealt();
    expect(await bob.ask(Sealed.DARE, { action: 1 }, NetId.S2C_ERROR)).toMatchObject({
      data: { msg: "还没轮到您" },
    });
    await lay();
    const [first, second] = [bob, cat].map((one) => one.last(Sealed.OFFER)!.action_flag as number);
    expect(first).not.toBe(second);
    expect(await bob.ask(Sealed.LAY, { card: 5 }, NetId.S2C_ERROR)).toMatchObject({ netId: Sealed.LAY });
    expect(await ann.ask(Sealed.DARE, { action: 1 }, NetId.S2C_ERROR)).toMatchObject({ netId: Sealed.DARE });

    cat.say(Sealed.DARE, { action: 0, action_flag: second });
    // An answer that comes too late is nobody's fault.
    bob.heard = [];
    // 1 was the number of the table's first question. Numbers only count up, so it can't be that
    // of bob's offer, and the answer is dropped without an error.
    bob.say(Sealed.DARE, { action: 1, action_flag: 1 });
    await clock.run(10);
    expect(bob.heard).toEqual([]);
    bob.say(Sealed.DARE, { action: 1, action_flag: first });
    expect(await bob.hear(Sealed.RESULT)).toMatchObject({ gains: [0, 1, -1, 0] });
  });

  it("waits for whoever comes back, with the time that is left", async () => {
    const { clock, guest, bob } = await dealt();
    const prompt = async () => {
      const back = guest("bob");
      await back.logIn();
      return back.last(REJOINED)!.selfInfo.lastpacket;
    };
    await clock.run(10_000);
    // The prompt gave 30 s, and 10 have passed.
    expect(await prompt()).toEqual({ cmd: Sealed.HAND, cards: [4, 5, 51], opt_time: 20 });
    bob.line.close();
    const back = guest("bob");
    await back.logIn();
    back.say(Sealed.LAY, { card: 4 });
    expect(await prompt()).toBeUndefined();
  });

  it("rests while the players vote about dismissing the room", async () => {
    const { clock, guest, ann, bob, cat } = await dealt();
    await clock.run(10_000);
    ann.say(NetId.C2S_LEAVE_ROOM);
    // The 100 s of the vote don't run on the room's clock, so there are still 20 s left
    // afterwards.
    await clock.run(100_000);
    const back = guest("bob");
    await back.logIn();
    expect(back.last(REJOINED)!.selfInfo.lastpacket.opt_time).toBe(20);
    for (const one of [back, cat]) one.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ: 0 });
    // Two seconds more, in which everybody reads how it has ended.
    await clock.run(22_000);
    // The pause of 2 s, the 20 s that were left and 3 s of grace make 25 s: nothing is laid after
    // 22, but it is after 26.
    expect(cat.last(Sealed.LAID)).toBeUndefined();
    await clock.run(4000);
    expect(cat.last(Sealed.LAID)).toBeDefined();
    expect(bob.last(AUTO)).toBeUndefined();
  });

  it("is answered with a plain move when the game chooses a wrong one", async () => {
    const failure = vi.spyOn(console, "error").mockImplementation(() => {});
    const choose = vi.spyOn(SealedCards.prototype, "choose");
    // The first choice is a card nobody holds, the second throws, and from the third on the game
    // chooses for itself. Both failures are logged and replaced by a plain move.
    choose.mockReturnValueOnce([Sealed.LAY, { card: 99 }]).mockImplementationOnce(() => {
      throw new Error("no idea");
    });
    const { cat } = await dealt();
    expect((await cat.hear(Sealed.LAID)).cards).toEqual([52, 4, 9]);
    expect(failure).toHaveBeenCalledTimes(2);
    vi.restoreAllMocks();
  });
});

describe("what the players' tables still show", () => {
  it("takes nobody's time, and no bot answers before it has been seen", async () => {
    const { clock, tableOf, ann, bob, cat } = await dealt({ tuo_guan: 1 });
    const table = tableOf("ann")!;
    cat.say(NetId.C2S_AUTO_OPERATE, { status: 1 });
    await clock.run(10);
    table.shows(5);
    for (const chair of [1, 2, 3]) table.ask(chair, { moves: [Sealed.LAY] });
    expect(table.asked(1)!.secondsLeft).toBe(table.secondsFromNow);
    // Cat is on auto-play, so her answer comes after the 5 s that are shown and 1 s more: not at
    // 5.9 s, but by 6.1 s.
    await clock.run(5900);
    expect(table.asked(3)).not.toBeNull();
    await clock.run(200);
    expect(table.asked(3)).toBeNull();
    // Who is quicker may answer at once, and who isn't has all their time.
    bob.say(Sealed.LAY, { card: bob.last(Sealed.HAND)!.cards[0] });
    await clock.run(table.seconds * 1000);
    // Now 6.1 s and ann's whole limit have passed. Her question ends only 8 s beyond the limit, 5
    // shown and 3 of grace; without the 5 it would be closed already.
    expect([1, 2].map((chair) => table.asked(chair) !== null)).toEqual([true, false]);
    expect(ann.last(AUTO)).toMatchObject({ index: 3 });
  });

  it("is waited for, but not during a vote, and not by a room that has closed", async () => {
    const { clock, tableOf, ann, bob, cat } = await dealt();
    const table = tableOf("ann")!;
    const later = vi.fn();
    // Something shows for 1 s when the vote begins. `typ` 0 lets the room go on, and the call
    // comes late; 1 closes the room, and it never comes.
    const vote = async ([asker, ...others]: readonly Guest[], typ: number) => {
      table.shows(1);
      table.whenSeen(later);
      asker!.say(NetId.C2S_LEAVE_ROOM);
      await clock.run(10_000);
      expect(later).not.toHaveBeenCalled();
      for (const one of others) one.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ });
      await clock.run(10_000);
    };
    await vote([ann, bob, cat], 0);
    expect(later).toHaveBeenCalledOnce();
    later.mockClear();
    await vote([bob, cat, ann], 1);
    expect(later).not.toHaveBeenCalled();
  });
});

describe("auto-play", () => {
  const PLAYED = HighCardId.PLAYED;

  async function turns(params: Body) {
    const town = startServer();
    const [ann, bob] = (await town.players("ann", "bob")) as [Guest, Guest];
    await town.openRoom([ann, bob], { count_limit: 2, total_ju: 9, ...params }, highCard);
    for (const one of [ann, bob]) one.say(NetId.C2S_READY);
    await ann.hear(HighCardId.DEAL);
    return { ...town, ann, bob };
  }

  it("gives nobody more time, however often it's switched", async () => {
    const { clock, ann, bob } = await turns({ tuo_guan: 1, auto_time: 15 });
    // Each press comes 500 ms after the last, past the 300 ms in which presses are gathered, so
    // each one counts. Auto-play needs at least 1 s to answer and doesn't get it here; but
    // switching leaves the deadline alone, and 20 s are more than the 15 s of the limit and 3 s of
    // grace.
    for (let i = 0; i < 20; i++) {
      ann.say(NetId.C2S_AUTO_OPERATE, { status: 1 });
      await clock.run(500);
      ann.say(NetId.C2S_AUTO_OPERATE, { status: 0 });
      await clock.run(500);
    }
    expect(bob.last(PLAYED)).toMatchObject({ index: 1 });
  });

  it("goes on for those who are away, and ends with the round for the others, who are told", async () => {
    const { clock, guest, ann, bob } = await turns({});
    for (const one of [ann, bob]) one.say(NetId.C2S_AUTO_OPERATE, { status: 1 });
    await clock.run(10);
    bob.line.close();
    await clock.until(() => ann.last(HighCardId.ROUND_END), "the first round ends");
    ann.heard = [];
    ann.say(NetId.C2S_READY);
    await ann.hear(HighCardId.DEAL);
    // Ann was there when the round ended, so the next one begins with her auto-play off. Bob's
    // stays on, as his line is closed.
    expect(ann.last(AUTO)).toEqual({ index: 1, status: 0 });
    ann.playAlone();
    await clock.until(() => ann.last(HighCardId.ROUND_END), "the second round ends");
    const back = guest("bob");
    await back.logIn();
    expect(back.last(AUTO)).toEqual({ index: 2, status: 1 });
  });

  it("keeps nobody waiting for who has put the phone down, until they press something", async () => {
    const { clock, guest, ann, bob } = await turns({ tuo_guan: 1, auto_time: 15 });
    const count = (id: string) => ann.heard.filter(({ netId }) => netId === id).length;
    ann.playAlone();
    // Bob's silence costs his 15 s and 3 s of grace once. From then on he is on auto-play, and the
    // server answers for him after about 1 s.
    await clock.until(() => count(HighCardId.ROUND_END) === 1, "the first round ends", 40_000);
    expect(ann.last(AUTO)).toEqual({ index: 2, status: 1 });
    const pause = async () => {
      const [from, deals] = [clock.elapsed(), count(HighCardId.DEAL)];
      await clock.until(() => count(HighCardId.DEAL) > deals, "the next round begins");
      return Math.round((clock.elapsed() - from) / 1000);
    };
    // He may only have been slow, and wants to see how it has ended.
    expect(await pause()).toBe(10);
    bob.line.close();
    await clock.until(() => count(HighCardId.ROUND_END) === 2, "the second round ends", 10_000);
    expect(await pause()).toBe(5);
    // Auto-play has lasted over the rounds: ann was told of it just once.
    expect(count(AUTO)).toBe(1);
    const back = guest("bob");
    await back.logIn();
    await clock.until(() => count(HighCardId.ROUND_END) === 3, "the third round ends", 10_000);
    // Coming back alone doesn't switch it off, and the third round still went quickly. Pressing
    // ready does.
    back.say(NetId.C2S_READY);
    await clock.run(10);
    expect(ann.last(AUTO)).toEqual({ index: 2, status: 0 });
  });
});

describe("a game that needs no full table", () => {
  it("takes friends in the middle of a round, and keeps everybody's points by chair", async () => {
    const { clock, openRoom, players, guest } = startServer();
    const [ann, bob, cat] = (await players("ann", "bob", "cat")) as [Guest, Guest, Guest];
    const room_id = await openRoom([ann, bob, cat], { total_ju: 2 }, sealedCards);
    await bob.ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_LEAVE_ROOM);
    ann.say(Sealed.START);
    await cat.hear(Sealed.HAND);

    const dan = await guest("dan").register();
    expect(await dan.ask(NetId.C2S_JOIN_ROOM, { room_id }, JOINED)).toMatchObject({ selfInfo: { index: 2 } });
    for (const one of [ann, cat, dan]) one.playAlone();
    const first = await dan.hear(Sealed.RESULT);
    // Chair 2 was empty when the first round began, so dan, who took it in the middle, neither
    // wins nor loses there.
    expect(first.gains[1]).toBe(0);
    await clock.until(() => dan.last(Sealed.RESULT)?.isOver, "the match ends");
    expect(dan.last(Sealed.HAND)!.cards).toHaveLength(3);

    const { gains } = dan.last(Sealed.RESULT)!;
    const range = { stime: 0, etime: 2 ** 31 - 1, uid: 100_004 };
    const { logs } = await dan.ask(NetId.C2S_ROOM_LOG, range, NetId.S2C_ROOM_LOG);
    const content = JSON.parse(logs[0].content);
    // The last `gains` are those of the second round alone, so the match is the sum of both.
    const score = (i: number) => first.gains[i] + gains[i];
    expect(content.players).toMatchObject([
      { name: "ann", score: score(0) + 1 },
      { name: "dan", score: score(1) },
      { name: "cat", score: score(2) },
    ]);
    const { log_data_id } = content;
    const { rounds } = await dan.ask(NetId.C2S_PLAY_GAME_LOG, { log_data_id }, NetId.S2C_PLAY_GAME_LOG);
    expect(rounds[0].round_simple_logs.map(({ score }: Body) => score)).toEqual(first.gains.slice(0, 3));
  });

  it("ends with the round in which the agreed time runs out", async () => {
    const { clock, players, ann } = await dealt({ total_ju: 0, total_time: 2 });
    const began = clock.elapsed();
    for (const one of players) one.playAlone();
    await clock.until(() => ann.last(Sealed.RESULT)?.isOver, "the match ends", 180_000);
    // The 2 of `total_time` are minutes. The round that runs when they are over is played to its
    // end, so the match lasts longer than 120 s.
    expect(clock.elapsed() - began).toBeGreaterThan(120_000);
    expect(ann.heard.filter(({ netId }) => netId === Sealed.RESULT).length).toBeGreaterThan(5);
  });
});

describe("a gold match of several rounds", () => {
  it("pays in the middle of a round, and takes a match request for ready", async () => {
    const { clock, players } = startServer();
    const [ann] = (await players("ann")) as [Guest];
    const purse = () => ann.last(NetId.S2C_LOAD_USER_DATA)!.gold as number;
    const before = purse();
    ann.say(NetId.C2S_ROOM_MATCH, { room_type: -1, game_type: TEST_GAMES, sub_type: TestGame.SEALED_CARDS });
    await ann.hear(JOINED);
    ann.say(NetId.C2S_READY);
    await ann.hear(Sealed.HAND);
    ann.playAlone();
    const { gains } = await ann.hear(Sealed.LAID);
    const total = (await ann.hear(Sealed.RESULT)).gains;
    for (const list of [gains, total]) expect(list.reduce((sum: number, gain: number) => sum + gain)).toBe(0);
    await clock.run(10);
    // Chairs count from 1, `gains` from 0. The purse has changed by the round's total alone, which
    // therefore holds whatever was paid in the middle of the round.
    const { index } = ann.last(JOINED)!.selfInfo;
    expect(purse()).toBe(before + total[index - 1]);

    ann.heard = [];
    // The request comes between two rounds and leads ann back to her own chair in the running
    // match. It also makes her ready, as the match then goes on to its end.
    ann.say(NetId.C2S_ROOM_MATCH, { room_type: -3 });
    expect(await ann.hear(JOINED)).toMatchObject({ roomInfo: { cur_ju: 1 }, selfInfo: { index } });
    await clock.until(() => ann.last(Sealed.RESULT)?.isOver, "the match ends");
  });
});
