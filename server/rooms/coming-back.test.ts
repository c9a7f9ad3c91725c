/*
 * Plays rooms on a test server and checks what players find after losing the connection, asking
 * for a second seat or wanting to play again. Guests say and ask what a client would, and the
 * tests move the clock themselves, also by hours. To come back, a test closes the guest's `line`
 * and logs in through a new guest of the same name. The `room_id` of that login tells where the
 * player belongs; 0 means that no room holds them.
 */
import { describe, expect, it } from "vitest";
import type { Body } from "#protocol/codec";
import { NetId } from "#protocol/const";
import { TEST_GAMES, TestGame, TestRoom } from "../../tests/family";
import { HighCardId } from "../../tests/high-card/messages";
import type { Guest } from "../testing/guest";
import { Sealed, sealedCards } from "../testing/sealed-cards";
import { startServer } from "../testing/server";

const REJOINED = TestRoom.REJOINED;
const CREATED = TestRoom.CREATED;
const RESULT = HighCardId.ROUND_END;
const TOTAL = HighCardId.MATCH_END;
const GAME = { game_type: TEST_GAMES, sub_type: TestGame.HIGH_CARD };

/** Ann's and Bob's room. */
async function twoFriends(params: Body = {}) {
  // Three players log in, but only Ann and Bob get seats; Cat stays free for a test that needs
  // somebody else. `params` come last, so a test can replace the two seats or the single round.
  const town = startServer();
  const [ann, bob, cat] = (await town.players("ann", "bob", "cat")) as [Guest, Guest, Guest];
  const room_id = await town.openRoom([ann, bob], { count_limit: 2, total_ju: 1, ...params });
  return { ...town, ann, bob, cat, room_id };
}

describe("whoever loses the connection when the match ends", () => {
  // With one round in the match, the first result is also its end. Bob's line closes only after
  // Ann has that result, so he drops out of a finished match, and his new login must still name
  // the room.
  async function lostAtTheEnd() {
    const town = await twoFriends();
    const { clock, ann, bob, room_id } = town;
    ann.playAlone();
    bob.playAlone();
    await clock.until(() => ann.last(RESULT), "the result");
    bob.line.close();
    const back = town.guest("bob");
    expect(await back.logIn()).toEqual({ cmd: NetId.S2C_JOIN_ROOM_NEED, room_id });
    return { ...town, back };
  }

  it("finds the table as it was, with the result", async () => {
    const { ann, back } = await lostAtTheEnd();
    expect(back.last(REJOINED)).toMatchObject({ selfInfo: { name: "bob" }, othersInfo: [{ name: "ann" }] });
    expect(back.last(RESULT)).toEqual(ann.last(RESULT));
  });

  it.each<[string, (back: Guest) => unknown]>([
    ["leaves", (back) => back.ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_JOIN_ROOM_NEED)],
    ["is in the lobby", (back) => back.ask(NetId.C2S_ENTER_HALL, {}, NetId.S2C_GET_DAILY_SHOW)],
  ])("is free as soon as he %s", async (_, go) => {
    const { guest, back } = await lostAtTheEnd();
    await go(back);
    expect(await guest("bob").logIn()).toMatchObject({ room_id: 0 });
  });

  it("has a minute for it, unless another room is more fun", async () => {
    const { clock, guest, openRoom, back } = await lostAtTheEnd();
    // Bob takes a new seat while the finished room is still kept for him, and from then on a login
    // leads to the new one. Ann has done nothing, so the minute has to run out before she is free.
    const next = await openRoom([back]);
    expect(await guest("bob").logIn()).toMatchObject({ room_id: next });
    await clock.run(60_000);
    expect(await guest("ann").logIn()).toMatchObject({ room_id: 0 });
  });
});

it("whoever is away or asleep when the match ends, and for longer than its result is there, reads so once", async () => {
  const { clock, players, openRoom, guest } = startServer();
  const [ann, bob, cat] = (await players("ann", "bob", "cat")) as [Guest, Guest, Guest];
  await openRoom([ann, bob, cat], { count_limit: 3, total_ju: 1 });
  for (const one of [ann, bob, cat]) one.playAlone();
  await clock.until(() => ann.last(RESULT), "the result");
  bob.line.close();
  // A phone in a pocket says nothing more, and nobody knows yet that it's gone.
  cat.line.send = () => {};
  // Who has seen the result needs no word about it, even if the page is closed there.
  await clock.run(10_000);
  ann.line.close();
  await clock.run(10_000);
  cat.line.close();
  // 10 + 10 + 41 seconds make 61 since the result, just more than the minute for which a finished
  // room is kept.
  await clock.run(41_000);
  const read = async (name: string) => {
    const back = guest(name).stayAwake();
    expect(await back.logIn()).toMatchObject({ room_id: 0 });
    await clock.run(5000);
    return back.last(NetId.S2C_JOIN_ROOM_RECV)?.msg;
  };
  const over = "牌局已结束，打完的局在战绩里";
  expect([await read("bob"), await read("cat")]).toEqual([over, over]);
  // Bob has read the notice a moment ago and Ann saw the result itself, so neither gets one now.
  // The order matters: Bob's first reading has to come before this one.
  expect([await read("bob"), await read("ann")]).toEqual([undefined, undefined]);
});

describe("whoever has a seat and asks for another one", () => {
  it.each<[string, Parameters<Guest["say"]>]>([
    ["a new room", [TestRoom.CREATE, { sub_type: 1, params: "{}" }]],
    ["another room", [NetId.C2S_JOIN_ROOM, { room_id: 100_000 }]],
    ["a match", [NetId.C2S_ROOM_MATCH, { room_type: -1, ...GAME }]],
  ])("is led back there: %s", async (_, [id, body]) => {
    const { ann, room_id } = await twoFriends();
    expect((await ann.ask(id, body!, REJOINED)).roomInfo.room_id).toBe(room_id);
  });
});

describe("playing again with the same company", () => {
  it("is for the players of the last match, also of a dismissed one", async () => {
    const { clock, openRoom, ann, bob, cat } = await twoFriends();
    for (const one of [ann, bob, cat]) one.playAlone();
    await clock.until(() => ann.last(RESULT), "the first match ends");
    await openRoom([ann, cat], { count_limit: 2, total_ju: 9 });
    await clock.until(() => cat.last(RESULT), "the second match goes on");
    ann.say(NetId.C2S_LEAVE_ROOM);
    // Ann's wish to leave opened the vote and counts as her yes. Of two seats two must agree, 2 /
    // 2 + 1 = 2, so Cat's yes dismisses the match.
    cat.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ: 1 });
    await clock.until(() => cat.last(TOTAL), "the second match is dismissed");

    await ann.ask(NetId.C2S_NEXT_GAME, {}, CREATED);
    await cat.hear(NetId.S2C_INVITE_JOIN_ROOM);
    expect(bob.last(NetId.S2C_INVITE_JOIN_ROOM)).toBeUndefined();
  });
});

describe("friends who are all away", () => {
  const HOUR = 3_600_000;

  /** The second round has begun. */
  async function secondRound(friends: readonly string[], params: Body = {}) {
    const town = startServer();
    const players = await town.players(...friends);
    const room_id = await town.openRoom(players, { count_limit: 2, total_ju: 9, ...params });
    for (const one of players) one.playAlone();
    const deals = () => players[0]!.heard.filter(({ netId }) => netId === HighCardId.DEAL).length;
    await town.clock.until(() => deals() === 2, "the second round");
    const leave = () => {
      for (const one of players) one.line.close();
    };
    return { ...town, players, room_id, leave };
  }

  it.each<[string, string[], number]>([
    ["two hours for a match", ["ann", "bob"], 2 * HOUR],
    ["ten minutes for one among practice partners", ["ann"], HOUR / 6],
  ])("have %s", async (_, friends, ms) => {
    const { clock, guest, room_id, leave } = await secondRound(friends);
    leave();
    // The limit is tested from both sides. For ten minutes that is a login after 599 seconds,
    // which finds the room, and one 601 seconds after Ann has gone again, which doesn't.
    await clock.run(ms - 1000);
    const back = guest("ann");
    expect(await back.logIn()).toMatchObject({ room_id });
    back.line.close();
    await clock.run(ms + 1000);
    expect(await guest("ann").logIn()).toMatchObject({ room_id: 0 });
  });

  it("find what they have paid in the records when they stay away for longer", async () => {
    const { clock, players, openRoom, guest } = startServer();
    const friends = (await players("ann", "bob")) as [Guest, Guest];
    await openRoom(friends, { count_limit: 2 }, sealedCards);
    for (const one of friends) one.say(Sealed.START);
    for (const one of friends) one.say(Sealed.LAY, { card: (await one.hear(Sealed.HAND)).cards[0] });
    const { gains } = await friends[0].hear(Sealed.LAID);
    for (const one of friends) one.line.close();
    await clock.run(HOUR);
    const back = guest("ann");
    await back.logIn();
    const range = { stime: 0, etime: 2 ** 31 - 1, uid: 100_001 };
    const { logs } = await back.ask(NetId.C2S_ROOM_LOG, range, NetId.S2C_ROOM_LOG);
    // A record's content is JSON in a string. Its players have to stand in the order of the gains,
    // because the two lists are compared place by place.
    const scores = JSON.parse(logs[0].content).players.map(({ score }: { score: number }) => score);
    expect(scores).toEqual(gains);
  });

  it("are free soon if one of them has asked for a vote before", async () => {
    const { clock, players, guest, leave } = await secondRound(["ann", "bob"]);
    players[0]!.say(NetId.C2S_LEAVE_ROOM);
    await clock.run(10);
    leave();
    // Ten minutes are more than the vote's 120 seconds and far less than the two hours that two
    // absent friends have. So it's the vote that frees them: silence counts as agreement.
    await clock.run(HOUR / 6);
    expect(await guest("ann").logIn()).toMatchObject({ room_id: 0 });
  });

  it("lose no time when one of them is back while the vote still goes on", async () => {
    const { clock, players, tableOf, guest, leave } = await secondRound(["ann", "bob"], { tuo_guan: 1 });
    const left = () => [1, 2].map((chair) => tableOf("ann")!.asked(chair)?.secondsLeft);
    const before = left();
    players[0]!.say(NetId.C2S_LEAVE_ROOM);
    await clock.run(10);
    leave();
    await clock.run(60_000);
    const back = guest("bob");
    await back.logIn();
    expect(back.last(REJOINED)).toMatchObject({ vote: { vote_index: 1, time: 60 } });
    await clock.run(30_000);
    expect(left()).toEqual(before);
    back.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ: 0 });
    // With two seats one refusal ends the vote. Then come 2 seconds for reading that the room
    // stays, 5 seconds that count at the table, and 10 ms to spare.
    await clock.run(7010);
    expect(left()).toEqual(before.map((seconds) => seconds && seconds - 5));
  });

  it("wait for one another, and nobody is played for because he is back later", async () => {
    const { clock, tableOf, guest, leave } = await secondRound(["ann", "bob"], { tuo_guan: 1 });
    const table = tableOf("ann")!;
    const seatOf = (name: string) => table.seats().find((seat) => seat.name === name)!;
    const asked = () => table.seats().find(({ chair }) => table.asked(chair))!;
    const late = asked().name;
    await clock.run(5000);
    leave();
    await clock.run(HOUR);
    const first = guest(late === "ann" ? "bob" : "ann");
    await first.logIn();
    // 45 seconds are less than the minute for which the first one back waits for the others, so
    // the server hasn't begun to play for the late one.
    await clock.run(45_000);
    expect([asked().name, asked().auto]).toEqual([late, false]);
    await guest(late).logIn();
    // The turn had run for 5 seconds when everybody left, and that is all it has lost: neither the
    // hour nor the 45 seconds were taken from it.
    expect(table.asked(asked().chair)!.secondsLeft).toBe(15);
    // Whoever stays away is played for in the end.
    await clock.run(19_000);
    expect(seatOf(late).auto).toBe(true);
  });

  it("lose no time when a vote ends meanwhile", async () => {
    const { clock, players, tableOf, leave } = await secondRound(["ann", "bob"], { tuo_guan: 1 });
    const [ann, bob] = players as [Guest, Guest];
    const table = tableOf("ann")!;
    const left = () => [1, 2].map((chair) => table.asked(chair)?.secondsLeft);
    const before = left();
    ann.say(NetId.C2S_LEAVE_ROOM);
    bob.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ: 0 });
    // Only 10 ms pass, so the lines close within the 2 seconds in which the players read that the
    // room stays. Those seconds end while everybody is away, and that must not set the table's
    // time going again.
    await clock.run(10);
    expect(ann.last(NetId.S2C_APPLY_JIESAN_AGREE)).toMatchObject({ result: 2 });
    leave();
    await clock.run(HOUR);
    expect(left()).toEqual(before);
  });
});
