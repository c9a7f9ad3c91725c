/*
 * Plays whole private rooms through guests' messages on a started test server, and checks what
 * each seat hears back. The `room` helper seats the named guests and hands out the server's own
 * tools together with `startRound` and `play`, which most tests chain to bring the table to the
 * state they need. Messages sent with `say` take effect as the test's clock runs, so a check
 * follows either `clock.run` or an answer awaited by `ask` or `hear`. The groups go from the
 * room's life to votes on dismissing it, then the records it leaves, and last the invitations to
 * play again.
 */
import { describe, expect, it, vi } from "vitest";
import type { Body } from "#protocol/codec";
import { NetId } from "#protocol/const";
import { TEST_GAMES, TestGame, TestRoom } from "../../tests/family";
import { HighCardId } from "../../tests/high-card/messages";
import { HighCard, highCard } from "../../tests/high-card/server";
import type { Guest } from "../testing/guest";
import { Sealed, sealedCards } from "../testing/sealed-cards";
import { startServer } from "../testing/server";

const CREATE = TestRoom.CREATE;
/**
 * The same kind of room reply comes under three ids: this one for whoever opens the room, `JOINED`
 * for a friend who sits down, and `REJOINED` for a player who already has a chair. Waiting for one
 * of them therefore also checks how the server took the request.
 */
const CREATED = TestRoom.CREATED;
const JOINED = TestRoom.JOINED;
const REJOINED = TestRoom.REJOINED;
const DEAL = HighCardId.DEAL;
const PLAY = HighCardId.PLAY;
const PLAYED = HighCardId.PLAYED;
const RESULT = HighCardId.ROUND_END;

/**
 * The order matters: it gives the chairs, so ann sits on 1 and dan on 4, and the accounts get
 * their numbers in the same order.
 */
const NAMES = ["ann", "bob", "cat", "dan"];

/** A private room of the test game with everybody in it; the first is the owner. */
async function room(params: Body = {}, names = NAMES) {
  const town = startServer();
  const players = await town.players(...names);
  const [owner, ...others] = players as [Guest, ...Guest[]];
  // `params` comes last, so a test can override both defaults. With two names and `count_limit:
  // 3`, chair 3 stays free for a latecomer; without it the room is exactly full.
  const room_id = await town.openRoom(players, { count_limit: names.length, total_ju: 2, ...params });
  const created = owner.last(CREATED)!;
  const { clock } = town;
  // Only sends. Nothing is awaited here, so the caller has to run the clock or wait for a message
  // before checking the effect.
  const all = (id: Parameters<Guest["say"]>[0], body?: Body) => {
    for (const one of players) one.say(id, body);
  };
  const startRound = async () => {
    // What was heard before is dropped, so later counts and `last` speak of this round on. A test
    // that counts deals over two rounds must call this only once.
    for (const one of players) one.heard = [];
    all(NetId.C2S_READY, { niu: 0 });
    await Promise.all(players.map((one) => one.hear(DEAL)));
  };
  /** Everybody plays their first card, from one chair to another. */
  const play = async (from = 1, to = names.length) => {
    // Chairs count from 1 and both ends are included: `play(3, 4)` becomes `slice(2, 4)`, which is
    // cat and dan.
    for (const one of players.slice(from - 1, to)) {
      one.say(PLAY, { card: one.last(DEAL)!.cards[0] });
      // Each card has to be dealt with before the next player speaks, because a move out of turn
      // is refused.
      await clock.run(10);
    }
  };
  const newcomer = (name: string) => town.guest(name).register();
  return { ...town, players, newcomer, owner, others, created, room_id, all, startRound, play };
}

describe("a private room", () => {
  it("is played from its creation to the match's result", async () => {
    const { players, owner, created, room_id, startRound, play } = await room();
    // No round has begun, so `cur_ju` is 0 and `status` is 2, the state of a table that isn't
    // playing. The owner was alone when this was sent, hence no others.
    expect(created).toMatchObject({
      code: "ok",
      roomInfo: { room_id, table_type: 1, count_limit: 4, total_ju: 2, cur_ju: 0, status: 2 },
      selfInfo: { index: 1, name: "ann", ready: 0 },
      othersInfo: [],
    });
    expect(players[3]!.last(JOINED)).toMatchObject({
      selfInfo: { index: 4, name: "dan" },
      othersInfo: NAMES.slice(0, 3).map((name) => ({ name })),
    });
    // Those who already sit are told of each arrival, so the owner's latest news is the last
    // friend, on chair 4.
    expect(owner.last(NetId.S2C_TABLE_USER_INFO)).toMatchObject({ index: 4, name: "dan" });

    // The room is for two rounds: the first result leaves the match open, the second ends it.
    for (const isOver of [false, true]) {
      await startRound();
      await play();
      const results = players.map((one) => one.last(RESULT));
      expect(results[0]).toMatchObject({ isOver });
      // What some win the others lose, so the gains of a round add up to 0.
      expect(results[0]!.gains.reduce((sum: number, gain: number) => sum + gain)).toBe(0);
      // The set has one element only if all four were told exactly the same result.
      expect(new Set(results.map((result) => JSON.stringify(result))).size).toBe(1);
    }
    // The match is over: everybody is free again.
    expect(await owner.ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_JOIN_ROOM_NEED)).toMatchObject({ room_id: 0 });
  });

  it("lets only the seat move whose turn it is, and only with its own cards", async () => {
    const { clock, players, owner, startRound } = await room();
    await startRound();
    // One card of bob's serves for two refusals: bob holds it but it isn't his turn, and for the
    // owner it is the turn but not her card.
    const [card] = players[1]!.last(DEAL)!.cards;
    expect(await players[1]!.ask(PLAY, { card }, NetId.S2C_ERROR)).toMatchObject({
      data: { msg: "还没轮到您" },
    });
    expect(await owner.ask(PLAY, { card }, NetId.S2C_ERROR)).toMatchObject({ data: { msg: "您没有这张牌" } });
    // A value that is no card at all is refused as well, and the error names the message it
    // answers.
    expect(await owner.ask(PLAY, { card: "all" }, NetId.S2C_ERROR)).toMatchObject({ netId: PLAY });
    // The question is still open.
    expect(await owner.ask(PLAY, { card: owner.last(DEAL)!.cards[2] }, PLAYED)).toMatchObject({ index: 1 });
    // Without `tuo_guan` nobody plays in place of a slow player. After ten minutes the owner's
    // card is still the only one on the table, and since all lines are open the room isn't given
    // up either.
    await clock.run(600_000);
    expect(owner.heard.filter(({ netId }) => netId === PLAYED)).toHaveLength(1);
  });

  it.each<[string, Body, string]>([
    ["a game without a server side", { sub_type: 99 }, "暂未开放"],
    ["a number of players that the game doesn't know", { params: '{"count_limit":5}' }, "不支持该人数"],
    ["options that are none", { params: "x" }, "操作无效"],
  ])("is not created with %s", async (_, request, msg) => {
    const { players } = startServer();
    const [ann] = await players("ann");
    // The request is spread last, so each row spoils one field of an otherwise good request.
    const whole = { sub_type: 1, total_ju: 4, params: "{}", ...request };
    expect(await ann!.ask(CREATE, whole, NetId.S2C_JOIN_ROOM_RECV)).toMatchObject({ code: "r3", msg });
  });

  it("has the usual numbers where its creator has chosen none", async () => {
    const { players } = startServer();
    const [ann] = await players("ann");
    // Both 0 and an empty text count as no choice. `readRoomOptions` passes over them with `||`:
    // the players fall back to the usual 4, and the rounds to the 8 sent beside the options.
    const request = { sub_type: 1, total_ju: 8, params: '{"count_limit":"0","total_ju":""}' };
    const { roomInfo } = await ann!.ask(CREATE, request, CREATED);
    expect(roomInfo).toMatchObject({ count_limit: 4, total_ju: 8 });
  });

  it("takes nobody when it's full or unknown", async () => {
    const { newcomer, room_id } = await room({}, ["ann", "bob"]);
    const eve = await newcomer("eve");
    const join = async (guest: Guest, number: unknown) =>
      (await guest.ask(NetId.C2S_JOIN_ROOM, { room_id: number }, NetId.S2C_JOIN_ROOM_RECV)).msg;
    // Two names make a room for two, so eve finds no free chair and no bot to replace.
    expect(await join(eve, room_id)).toBe("房间已满");
    expect(await join(eve, 100_000)).toBe("房间不存在");
    expect(await join(eve, "x")).toBe("操作无效");
  });

  it("can't be found by trying numbers", async () => {
    const { clock, newcomer, room_id } = await room({}, ["ann", "bob"]);
    const eve = await newcomer("eve");
    const join = async (number: number) =>
      (await eve.ask(NetId.C2S_JOIN_ROOM, { room_id: number }, NetId.S2C_JOIN_ROOM_RECV)).msg;
    // Ten wrong numbers use up the tries. The eleventh is turned away although its number is
    // right, so the answer doesn't tell that the room exists.
    for (let i = 0; i < 10; i++) expect(await join(100_000 + i)).toBe("房间不存在");
    expect(await join(room_id)).toBe("尝试次数过多，请稍后再试");
    // A minute later the same number gets its true answer, which shows that the refusal before was
    // about the tries.
    await clock.run(60_000);
    expect(await join(room_id)).toBe("房间已满");
  });

  it("has the number that its owner was given last, none of their choice: that would tell which are taken", async () => {
    const { players } = startServer();
    const [eve] = (await players("eve")) as [Guest];
    const given = async () =>
      (await eve.ask(NetId.C2S_GAME_ROOM_SERVER, {}, NetId.S2C_GAME_ROOM_SERVER)).room_id;
    const open = async (room_id: number) => {
      const { roomInfo } = await eve.ask(CREATE, { room_id, sub_type: 1, params: "{}" }, CREATED);
      // The room must be left again, since a player who still sits in one would be led back to it
      // instead of getting a new one.
      await eve.ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_LEAVE_ROOM);
      return roomInfo.room_id;
    };
    const [before, last] = [await given(), await given()];
    // Neither a number made up by the player nor one given earlier and since replaced is accepted:
    // a room opens, but under another number.
    for (const chosen of [123_456, before]) expect(await open(chosen)).not.toBe(chosen);
    expect(await open(last)).toBe(last);
  });

  it("is one of ten that a player opens in a minute, also to go on; what is refused isn't counted", async () => {
    const { clock, openRoom, owner, others, startRound, play } = await room({ total_ju: 1 }, ["ann", "bob"]);
    await startRound();
    await play();
    // Whoever sits elsewhere is called later.
    await openRoom(others);
    const goOn = () => owner.ask(NetId.C2S_NEXT_GAME, {}, CREATED);
    const request = { sub_type: 1, params: "{}" };
    // The room of the first match was ann's first, and these nine turns open one each, which makes
    // ten. Two more requests in every turn must not count: creating while she already sits in a
    // room, which only shows that room again, and asking for a game that is refused.
    for (let i = 1; i < 10; i++) {
      await goOn();
      await owner.ask(CREATE, request, REJOINED);
      await owner.ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_LEAVE_ROOM);
      await owner.ask(CREATE, { ...request, sub_type: 99 }, NetId.S2C_JOIN_ROOM_RECV);
    }
    // The eleventh is refused on both ways to a new room. If the extra requests in the loop
    // counted, the loop itself would have failed earlier.
    for (const open of [goOn, () => openRoom([owner])])
      await expect(open()).rejects.toThrow("开房太频繁，请稍后再试");
    await clock.run(60_000);
    await openRoom([owner]);
  });

  it("takes odd fields for what they are", async () => {
    const errors = vi.spyOn(console, "error").mockReturnValue();
    const { clock, players, openRoom } = startServer();
    const [ann] = await players("ann");
    // Turning this object into a text or a number throws a TypeError, because its `toString` can't
    // be called. It finds places that convert a field without looking at its type first.
    const odd = { toString: 1 };
    const create = (request: Body) =>
      ann!.ask(CREATE, { sub_type: 1, total_ju: 1, params: "{}", ...request }, CREATED);
    // An object among the options is refused before the game could read it as a number.
    await expect(create({ params: { count_limit: odd } })).rejects.toThrow("操作无效");
    await create({ room_id: odd });
    const friends = await players("cat", "dan");
    await openRoom(friends, { count_limit: 2 }, sealedCards);
    for (const one of friends) one.say(NetId.C2S_READY);
    const { cards } = await friends[0]!.hear(Sealed.HAND);
    friends[0]!.say(Sealed.LAY, { card: cards[0], action_flag: odd });
    await clock.run(10);
    // The odd fields were met as ordinary input: no exception was logged on the way.
    expect(errors).not.toHaveBeenCalled();
    errors.mockRestore();
  });

  it("tells friends about where each of them is", async () => {
    // Three chairs for two names, so that cat can still come in.
    const { guest, room_id, others, newcomer } = await room({ count_limit: 3 }, ["ann", "bob"]);
    expect(others[0]!.last(JOINED)!.othersInfo[0]).toMatchObject({ lon: 112.9, lat: 28.2 });
    // The account has to exist first. Cat then logs in on a second connection, which sends the
    // place along.
    await newcomer("cat");
    const cat = guest("cat");
    const place = { lon: 112.93876, lat: 28.22843 };
    await cat.ask(NetId.C2S_LOGIN, { account: "cat", password: "secret", ...place }, NetId.S2C_LOGIN);
    await cat.ask(NetId.C2S_JOIN_ROOM, { room_id }, JOINED);
    // The place is passed on with three decimals: 112.93876 becomes 112.939 and 28.22843 becomes
    // 28.228.
    expect(others[0]!.last(NetId.S2C_TABLE_USER_INFO)).toMatchObject({ lon: 112.939, lat: 28.228 });
  });

  it("is left before the first round; without its owner it's closed", async () => {
    const { clock, players, owner, others, room_id } = await room();
    const [bob, cat] = others as [Guest, Guest];
    await bob.ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_LEAVE_ROOM);
    await clock.run(10);
    // The news goes out before the chair is cleared, so bob hears of his own leaving too, and
    // everybody reads chair 2.
    expect(players.map((one) => one.last(NetId.S2C_LEAVE_ROOM)?.index)).toEqual([2, 2, 2, 2]);
    // The free chair is taken again.
    expect((await bob.ask(NetId.C2S_JOIN_ROOM, { room_id }, JOINED)).selfInfo.index).toBe(2);

    owner.say(NetId.C2S_LEAVE_ROOM);
    await clock.run(10);
    // When the owner goes, the room closes and each player is sent away with their own chair
    // number, unlike before, where all read the number of the one who left.
    expect(players.map((one) => one.last(NetId.S2C_LEAVE_ROOM)?.index)).toEqual([1, 2, 3, 4]);
    expect(await cat.ask(NetId.C2S_JOIN_ROOM, { room_id }, NetId.S2C_JOIN_ROOM_RECV)).toMatchObject({
      msg: "房间不存在",
    });
  });

  it("sits out a lost connection: the table is the same for whoever comes back", async () => {
    const { clock, guest, owner, others, room_id, startRound, play } = await room();
    const cat = others[1]!;
    await startRound();
    // Ann and bob have played, so it is cat's turn when the line breaks.
    await play(1, 2);
    cat.line.close();
    await clock.run(10);
    expect(owner.last(NetId.S2C_OUT_LINE)).toEqual({ index: 3 });

    const back = guest("cat");
    expect(await back.logIn()).toMatchObject({ room_id });
    expect(owner.last(NetId.S2C_IN_LINE)).toEqual({ index: 3 });
    const table = back.last(REJOINED)!;
    // Cat's own hand is sent again while the other hands stay hidden as empty lists. `status` 3
    // says that the round is still running.
    expect(table).toMatchObject({
      roomInfo: { status: 3, cur_ju: 1 },
      selfInfo: { index: 3, hand_cards: cat.last(DEAL)!.cards },
      othersInfo: [1, 2, 4].map((index) => ({ index, hand_cards: [], out_line: 0 })),
    });
    expect(table.played).toEqual(
      owner.heard.filter(({ netId }) => netId === PLAYED).map(({ data }) => data!.card),
    );
    // The turn has waited for cat: a card from the returned hand is accepted on the new
    // connection.
    expect(await back.ask(PLAY, { card: table.selfInfo.hand_cards[1] }, PLAYED)).toMatchObject({ index: 3 });
  });

  it("is closed when all its players have gone for good", async () => {
    const { clock, players, guest, startRound } = await room();
    await startRound();
    for (const one of players) one.line.close();
    // No round has ended yet, so the shorter wait of 600,000 ms applies, counted from the last
    // player's going. One second more is enough to see the room closed.
    await clock.run(601_000);
    expect(await guest("ann").logIn()).toMatchObject({ room_id: 0 });
  });

  it("plays for those who take too long where that was agreed, and gives the cards back at most twice", async () => {
    const { clock, owner, others, startRound, play } = await room({
      tuo_guan: 1,
      auto_time: 20,
      total_ju: 100,
    });
    const auto = (guest: Guest) => guest.last(NetId.S2C_AUTO_OPERATE);
    await startRound();
    // Long enough for the limit of 20 seconds to pass on ann's turn, after which the table plays
    // her card.
    await clock.run(24_000);
    expect(auto(others[0]!)).toEqual({ index: 1, status: 1 });
    expect(others[0]!.last(PLAYED)).toMatchObject({ index: 1 });
    expect(await owner.ask(NetId.C2S_AUTO_OPERATE, { status: 0 }, NetId.S2C_AUTO_OPERATE)).toMatchObject({
      status: 0,
    });

    // Whoever chooses it doesn't wait for the limit, and is free again in the next round.
    await others[0]!.ask(NetId.C2S_AUTO_OPERATE, { status: 1 }, NetId.S2C_AUTO_OPERATE);
    await clock.run(1500);
    expect(owner.last(PLAYED)).toMatchObject({ index: 2 });
    await play(3, 4);
    expect(owner.last(RESULT)).toBeDefined();
    // Nobody says that they are ready, yet a second deal comes. `startRound` cleared the messages
    // before the first one, so two deals are counted.
    await clock.run(21_000);
    expect(owner.heard.filter(({ netId }) => netId === DEAL)).toHaveLength(2);
  });

  it("relays phrases, faces and what costs nothing, and tells the sender what it can't", async () => {
    const { clock, owner, others } = await room();
    // Gives back what bob heard, or else the code that the owner was refused with. The lists are
    // cleared first, so an old message can't pass for the answer, and the second that passes keeps
    // the phrases from being dropped as too frequent.
    const say = async (msg_type: number, msg_value: unknown) => {
      for (const one of [owner, ...others]) one.heard = [];
      owner.say(NetId.C2S_ROOM_CHAT, { msg_type, msg_value });
      await clock.run(1000);
      return others[0]!.last(NetId.S2C_ROOM_CHAT) ?? owner.last(NetId.S2C_CHAT_COST)?.code;
    };
    expect(await say(0, "11")).toEqual({ index: 1, msg_type: 0, msg_value: "11" });
    expect(await say(1, "07")).toEqual({ index: 1, msg_type: 1, msg_value: "07" });
    const thrown = { to: 2, motion: 6 };
    // Only the known fields are relayed: the extra `html` is gone from what bob receives.
    expect(await say(4, JSON.stringify({ ...thrown, html: "<img>" }))).toMatchObject({
      msg_value: JSON.stringify(thrown),
    });
    expect(await say(4, '{"motion":3000}')).toMatchObject({ msg_value: '{"motion":3000}' });
    // These differ from accepted messages in small ways. The target 1 is the sender's own chair,
    // and motion 3000 goes through without a target but not with one.
    for (const [type, value] of [
      [0, "12"],
      [1, "<b>"],
      [4, '{"to":1,"motion":1}'],
      [4, '{"to":2,"motion":3000}'],
      [4, '{"to":2,"motion":14}'],
      [4, '{"motion":3004}'],
      [4, "["],
      [3, "tip"],
      [6, '{"uid":1}'],
      [0, 5],
    ] as const)
      expect(await say(type, value)).toBe("e2");
  });

  it("relays no more than a phrase a second and a thing every five, and drops the rest without a word", async () => {
    const { clock, owner, others } = await room();
    const thing = JSON.stringify({ to: 2, motion: 6 });
    for (const one of [owner, ...others]) one.heard = [];
    // One message every 100 ms makes ten seconds in all, with 50 phrases and 50 things in turn. Of
    // these, 10 and 3 get through.
    for (let i = 0; i < 100; i++) {
      owner.say(
        NetId.C2S_ROOM_CHAT,
        i % 2 ? { msg_type: 4, msg_value: thing } : { msg_type: 0, msg_value: "1" },
      );
      await clock.run(100);
    }
    const heard = others[0]!.heard.map(({ data }) => data!.msg_type);
    // The first comes at once.
    expect(heard.filter((type) => type === 0)).toHaveLength(10);
    expect(heard.filter((type) => type === 4)).toHaveLength(3);
    // What comes too fast gets no answer, unlike a message that is refused for its content.
    expect(owner.last(NetId.S2C_CHAT_COST)).toBeUndefined();
  });

  it("takes the last of several presses of the auto-play button", async () => {
    const { clock, owner, others, all } = await room();
    all(NetId.C2S_READY);
    await clock.run(10);
    // The presses alternate from 1 to 0, beginning with 1 at `i = 0` and ending with 0 at `i =
    // 99`, and no time passes between them.
    for (let i = 0; i < 100; i++) owner.say(NetId.C2S_AUTO_OPERATE, { status: (i + 1) % 2 });
    await clock.run(400);
    const heard = others[0]!.heard.filter(({ netId }) => netId === NetId.S2C_AUTO_OPERATE);
    // The first press is told and then the last one; the 98 between them never reach the others.
    expect(heard.map(({ data }) => data!.status)).toEqual([1, 0]);
  });

  it("is dismissed, not stuck, when its game fails", async () => {
    const failure = vi.spyOn(console, "error").mockImplementation(() => {});
    const open = vi.spyOn(highCard, "open").mockImplementation(() => ({
      moves: {},
      choose: () => ["0000", {}],
      dismissed() {},
      deal() {
        throw new Error("no cards");
      },
    }));
    const { clock, players, all } = await room();
    open.mockRestore();
    all(NetId.C2S_READY);
    await clock.run(10);
    expect(players.map((one) => one.last(NetId.S2C_LEAVE_ROOM)?.index)).toEqual([1, 2, 3, 4]);
    // The failure is logged once for the room, not once for each player who is sent away.
    expect(failure).toHaveBeenCalledOnce();
  });

  it("is dismissed when its game fails in the middle of a result", async () => {
    vi.spyOn(console, "error").mockImplementation(() => {});
    const failing = vi.spyOn(HighCard.prototype, "dismissed").mockImplementation(() => {
      throw new Error("no result");
    });
    const { players } = await room({ total_ju: 1 });
    for (const one of players) one.playAlone();
    await players[0]!.hear(NetId.S2C_LEAVE_ROOM);
    failing.mockRestore();
  });

  it("is dismissed when it can't be shown, so that nobody is locked out by it", async () => {
    vi.spyOn(console, "error").mockImplementation(() => {});
    const { guest, owner, newcomer, room_id } = await room({}, ["ann", "bob"]);
    // Every room reply asks the game for `more`, so from here on no room can be shown. Ann and bob
    // must already sit at their table, or it would never have opened.
    const more = vi.spyOn(HighCard.prototype, "more").mockImplementation(() => {
      throw new Error("no table");
    });
    const eve = await newcomer("eve");
    const number = await eve.ask(NetId.C2S_GAME_ROOM_SERVER, {}, NetId.S2C_GAME_ROOM_SERVER);
    // The spread carries the number that eve was just given, so the join below asks for the very
    // room whose creation failed.
    const request = { ...number, sub_type: TestGame.HIGH_CARD, params: '{"count_limit":2}' };
    expect(await eve.ask(CREATE, request, NetId.S2C_JOIN_ROOM_RECV)).toMatchObject({ code: "r3" });
    expect(await eve.ask(NetId.C2S_JOIN_ROOM, request, NetId.S2C_JOIN_ROOM_RECV)).toMatchObject({
      msg: "房间不存在",
    });

    // Logging in leads bob back to his room, and showing it fails. The room is broken up instead,
    // so he ends in the lobby with `room_id` 0 rather than failing at each login.
    expect(await guest("bob").logIn()).toMatchObject({ room_id: 0 });
    more.mockRestore();
    expect(owner.last(NetId.S2C_LEAVE_ROOM)).toMatchObject({ index: 1 });
    expect(await eve.ask(NetId.C2S_JOIN_ROOM, { room_id }, NetId.S2C_JOIN_ROOM_RECV)).toMatchObject({
      msg: "房间不存在",
    });
  });
});

describe("a vote about dismissing the room", () => {
  // A `typ` of 1 agrees and 0 refuses. A result of 1 means that the vote goes on, 2 that the room
  // stays, and 3 that it is dismissed. Ann's asking counts as her agreement: in the first row she
  // and bob are 2 of 4, which isn't more than half, and dan makes 3. Two refusals already rule
  // that out.
  it.each<[string, Body, [chair: number, typ: number][], number]>([
    [
      "more than half agree",
      {},
      [
        [2, 1],
        [3, 0],
        [4, 1],
      ],
      3,
    ],
    [
      "half refuse",
      {},
      [
        [2, 0],
        [3, 0],
      ],
      2,
    ],
    [
      "one who refused thinks better of it",
      {},
      [
        [2, 0],
        [2, 1],
        [4, 1],
      ],
      3,
    ],
    [
      "one refuses where all must agree",
      { jiesan_type: 1 },
      [
        [2, 1],
        [3, 0],
      ],
      2,
    ],
    [
      "all agree where all must",
      { jiesan_type: 1 },
      [
        [2, 1],
        [3, 1],
        [4, 1],
      ],
      3,
    ],
  ])("ends when %s", async (_, params, votes, result) => {
    const { clock, owner, players, startRound } = await room(params);
    await startRound();
    // Once a round has begun, leaving a private room only opens a vote.
    expect(await owner.ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_APPLY_JIESAN)).toEqual({
      index: 1,
      time: 120,
    });
    for (const [i, [index, typ]] of votes.entries()) {
      players[index - 1]!.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ });
      await clock.run(10);
      // The vote must stay open up to the last listed voice and end exactly there, neither earlier
      // nor later.
      const isLast = i === votes.length - 1;
      const heard = owner.last(NetId.S2C_APPLY_JIESAN_AGREE);
      expect(heard).toEqual({ index, typ, result: isLast ? result : 1 });
    }
    // The end of the match is told only if the room was dismissed; otherwise the game goes on.
    expect(owner.last(HighCardId.MATCH_END) !== undefined).toBe(result === 3);
  });

  it("is no part of the replay of a round that is dealt meanwhile, and neither is who is away then", async () => {
    const { clock, owner, players, all, startRound, play, tableOf } = await room({ tuo_guan: 1 });
    await startRound();
    players[3]!.say(NetId.C2S_AUTO_OPERATE, { status: 1 });
    await play();
    // Between the rounds this opens a vote too, and it is still running when the next round is
    // dealt.
    owner.say(NetId.C2S_LEAVE_ROOM);
    players[3]!.say(NetId.C2S_READY);
    await clock.run(10);
    players[3]!.line.close();
    all(NetId.C2S_READY);
    await clock.until(() => tableOf("ann")!.playing, "the second round");
    const start = JSON.parse(tableOf("ann")!.log.take().start);
    // Dan really is on auto-play at the live table, so the `false` in the replay comes from how
    // its start is written.
    expect(tableOf("ann")!.seat(4).auto).toBe(true);
    const dan = { out_line: 0, tuoguan: false };
    // The start is seen from chair 1, so the others are chairs 2, 3 and 4, and an empty object
    // matches whatever is there.
    expect(start).toMatchObject({ roomInfo: { cur_ju: 2 }, othersInfo: [{}, {}, dan] });
    expect(start).not.toHaveProperty("vote");
  });

  it("takes whoever asks for it, too, to agree", async () => {
    const { clock, owner, others, startRound } = await room();
    await startRound();
    // With a vote already open, asking to leave counts as agreeing to it: ann, bob and cat make 3
    // of 4, and the third voice ends it.
    for (const one of [owner, ...others.slice(0, 2)]) one.say(NetId.C2S_LEAVE_ROOM);
    await clock.run(10);
    expect(owner.last(NetId.S2C_APPLY_JIESAN_AGREE)).toEqual({ index: 3, typ: 1, result: 3 });
  });

  it("is shown to whoever comes back, and counts silence as agreement", async () => {
    const { clock, guest, owner, others, startRound } = await room();
    await startRound();
    owner.say(NetId.C2S_LEAVE_ROOM);
    others[0]!.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ: 0 });
    await clock.run(50_000);
    const back = guest("dan");
    await back.logIn();
    // The vote had 120 seconds and 50 have passed, so 70 are left. Only those who have spoken are
    // listed.
    expect(back.last(REJOINED)!.vote).toEqual({
      vote_index: 1,
      info: [
        { index: 1, typ: 1 },
        { index: 2, typ: 0 },
      ],
      time: 70,
    });
    // The time runs out with cat and dan silent. Counted as agreeing, they make three with ann
    // against bob's refusal.
    await clock.run(70_000);
    expect(back.last(NetId.S2C_APPLY_JIESAN_AGREE)).toMatchObject({ result: 3 });
  });
});

describe("the records of private rooms", () => {
  const day = (now: number) => {
    // The request wants seconds while the clock gives milliseconds. The span is 24 hours less one
    // second, beginning at the given moment.
    const stime = Math.floor(now / 1000);
    return { stime, etime: stime + 86_399, pagenum: 1, typ: "0" };
  };

  it("are there after a restart: the list, the rounds, and each round from its deal on", async () => {
    const { clock, database, players, room_id, startRound, play } = await room();
    const from = day(clock.now());
    await startRound();
    await play();
    await startRound();
    // The hands are noted before anything is played, because the replay has to begin with them
    // complete.
    const hands = players.map((one) => one.last(DEAL)!.cards);
    await play();
    const uid = 100_003; // cat's

    // A second server on the same database has none of the first one's rooms in memory, so
    // whatever eve reads was stored. She also wasn't at the table.
    const [eve] = await startServer({ database, clock }).players("eve");
    const { logs, maxpage } = await eve!.ask(NetId.C2S_ROOM_LOG, { ...from, uid }, NetId.S2C_ROOM_LOG);
    expect([logs.length, maxpage]).toEqual([1, 1]);
    expect(logs[0]).toMatchObject({ room_id, total_ju: 2, all_ju: 2, game_type: TEST_GAMES, sub_type: 1 });
    const { players: seats, log_data_id } = JSON.parse(logs[0].content);
    expect(seats.map(({ name }: Body) => name)).toEqual(NAMES);

    const { rounds } = await eve!.ask(NetId.C2S_PLAY_GAME_LOG, { log_data_id }, NetId.S2C_PLAY_GAME_LOG);
    expect(rounds).toHaveLength(2);
    const total = (i: number) =>
      rounds.reduce((sum: number, round: Body) => sum + round.round_simple_logs[i].score, 0);
    // The scores of the single rounds must add up, seat by seat, to the score in the list.
    expect(seats.map((_: Body, i: number) => total(i))).toEqual(seats.map(({ score }: Body) => score));

    const replay = await eve!.ask(
      NetId.C2S_ROUND_GAME_LOG,
      { log_data_id, round_id: 2 },
      NetId.S2C_ROUND_GAME_LOG,
    );
    expect(replay).toMatchObject({ code: "ok", roomInfo: { cur_ju: 2, main_type: TEST_GAMES } });
    // The replay is told from chair 1, and the others follow by chair, so the order is that of
    // `players`. Unlike a running table, it shows every hand.
    expect([replay.selfInfo, ...replay.othersInfo].map(({ hand_cards }) => hand_cards)).toEqual(hands);
    // The second round is also the last, so the end of the match follows its four cards and its
    // result.
    const told = [PLAYED, PLAYED, PLAYED, PLAYED, RESULT, HighCardId.MATCH_END];
    expect(replay.oplogs.map(({ cmd }: Body) => cmd)).toEqual(told);
    // Strangers don't read where the players were.
    expect(JSON.stringify(replay)).not.toMatch(/112\.9|28\.2/);
  });

  it("leave out other days, other games and other players, and say when there is no replay", async () => {
    const { clock, owner, newcomer, startRound, play } = await room({ total_ju: 1 }, ["ann", "bob"]);
    const request = { ...day(clock.now()), uid: 100_001 };
    await startRound();
    await play();
    const eve = await newcomer("eve");
    const count = async (changes: Body) =>
      (await eve.ask(NetId.C2S_ROOM_LOG, { ...request, ...changes }, NetId.S2C_ROOM_LOG)).logs.length;
    expect(await count({})).toBe(1);
    // Eve registered third after ann and bob, so this is her own number, and she has played
    // nothing.
    expect(await count({ uid: 100_003 })).toBe(0);
    // Beginning the span at its own end leaves out the match, which was played at its start.
    expect(await count({ stime: request.etime })).toBe(0);
    expect(await count({ game_type: TEST_GAMES, sub_type: 1 })).toBe(1);
    expect(await count({ game_type: 18, sub_type: 33 })).toBe(0);
    const none = await owner.ask(
      NetId.C2S_ROUND_GAME_LOG,
      { log_data_id: 1, round_id: 9 },
      NetId.S2C_ROUND_GAME_LOG,
    );
    expect(none).toMatchObject({ code: "e2", msg: "没有找到这局的回放" });
  });
});

describe("playing again with the same company", () => {
  it("opens a new room for whoever asks first and invites the others", async () => {
    const { clock, players, startRound, play } = await room({ total_ju: 1 });
    await startRound();
    await play();
    const [ann, bob, cat, dan] = players as [Guest, Guest, Guest, Guest];
    const { room_id } = (await cat.ask(NetId.C2S_NEXT_GAME, {}, CREATED)).roomInfo;
    await clock.run(10);
    expect(ann.last(NetId.S2C_INVITE_JOIN_ROOM)).toMatchObject({ code: "ok", nickname: "cat", room_id });
    await ann.ask(NetId.C2S_JOIN_ROOM, { room_id }, JOINED);
    // Asking to play again leads bob into the room that cat has opened, instead of opening
    // another.
    expect((await bob.ask(NetId.C2S_NEXT_GAME, {}, JOINED)).roomInfo.room_id).toBe(room_id);
    dan.say(NetId.C2S_INVITE_JOIN_ROOM, { result: "0" });
    expect(await cat.hear(NetId.S2C_INVITE_JOIN_ROOM)).toMatchObject({ code: "e3", nickname: "dan" });

    // Nobody can press the others again and again.
    cat.heard = [];
    // Dan has already refused once, and cat was told. Saying it again reaches nobody.
    for (let i = 0; i < 5; i++) dan.say(NetId.C2S_INVITE_JOIN_ROOM, { result: "0" });
    await clock.run(10);
    expect(cat.heard).toEqual([]);
    // Cat owns the new room, so leaving closes it, and the next request would have to open and
    // invite anew.
    await cat.ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_LEAVE_ROOM);
    const again = () => cat.ask(NetId.C2S_NEXT_GAME, {}, CREATED);
    // The limit here is on inviting, not on opening rooms: ten seconds later the same request
    // succeeds.
    await expect(again()).rejects.toThrow("邀请太频繁，请稍后再试");
    await clock.run(10_000);
    await again();
  });

  it("invites who was at another table when they are in the lobby again", async () => {
    const { clock, players, startRound, play, openRoom } = await room({ total_ju: 1 });
    await startRound();
    await play();
    const [ann, , cat] = players as [Guest, Guest, Guest, Guest];
    await openRoom([ann]);
    const { room_id } = (await cat.ask(NetId.C2S_NEXT_GAME, {}, CREATED)).roomInfo;
    await clock.run(100);
    // Ann sits in a room of her own, so the invitation is held back. Leaving that room and
    // entering the lobby brings it.
    expect(ann.last(NetId.S2C_INVITE_JOIN_ROOM)).toBeUndefined();
    await ann.ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_LEAVE_ROOM);
    const invitation = await ann.ask(NetId.C2S_ENTER_HALL, {}, NetId.S2C_INVITE_JOIN_ROOM);
    expect(invitation).toMatchObject({ code: "ok", nickname: "cat", room_id });
  });

  it("invites who was away as soon as they are back, if they haven't refused and the room still waits", async () => {
    const { clock, players, startRound, play, guest } = await room({ total_ju: 1 });
    await startRound();
    await play();
    const [ann, bob, cat, dan] = players as [Guest, Guest, Guest, Guest];
    for (const one of [ann, dan]) one.line.close();
    await clock.run(100);
    const { room_id } = (await cat.ask(NetId.C2S_NEXT_GAME, {}, CREATED)).roomInfo;
    // Bob is connected and refuses, so his new login must not bring the invitation again.
    bob.say(NetId.C2S_INVITE_JOIN_ROOM, { result: "0" });
    const invitation = async (name: string) => {
      const back = guest(name);
      await back.logIn();
      await clock.run(100);
      return back.last(NetId.S2C_INVITE_JOIN_ROOM);
    };
    expect(await invitation("ann")).toMatchObject({ code: "ok", nickname: "cat", room_id });
    expect(await invitation("bob")).toBeUndefined();
    // The owner's leaving closes the room, so dan, who never answered, finds nothing to be invited
    // to.
    cat.say(NetId.C2S_LEAVE_ROOM);
    expect(await invitation("dan")).toBeUndefined();
  });
});
