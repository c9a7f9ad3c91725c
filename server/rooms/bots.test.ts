/*
 * Checks the bots that fill a friend's room: who they are, when they come, when they give up a
 * chair and how they vote. The first test calls `botProfile` directly. The others play through a
 * test server, where guests send messages and the virtual clock has to be run before the answers
 * can be looked at. What the server did is judged by the messages that Ann and Bob receive.
 */
import { describe, expect, it } from "vitest";
import type { VirtualClock } from "#engine/core/virtual-clock";
import type { Body } from "#protocol/codec";
import { NetId } from "#protocol/const";
import { TestRoom } from "../../tests/family";
import { HighCardId } from "../../tests/high-card/messages";
import { NICKNAMES } from "../accounts/names";
import type { Guest } from "../testing/guest";
import { startServer } from "../testing/server";
import { botProfile } from "./bots";
import { LEVELS } from "./gold";

const CREATED = TestRoom.CREATED;
const JOINED = TestRoom.JOINED;
const DEAL = HighCardId.DEAL;
const RESULT = HighCardId.ROUND_END;
const VOTED = NetId.S2C_APPLY_JIESAN_AGREE;

it("nobody meets a bot of the same name, also where the house has chosen theirs", () => {
  const player = { uid: 1, name: NICKNAMES[1]!, head: "", sex: 1, gold: 0, win: 0, lose: 0 };
  // The random numbers sweep the whole range, so each free name gets drawn. With ten names and one
  // taken, 0, 0.1 … 0.9 pick the places 0, 0, 1 … 8 of the nine left.
  const met = NICKNAMES.map((_, i) => botProfile([player], LEVELS[0]!, () => i / NICKNAMES.length).name);
  expect(met).not.toContain(player.name);
});

/** Ann's room, where nobody else sits yet. */
async function lonelyRoom(params: Body = {}) {
  const town = startServer();
  const [ann, bob] = (await town.players("ann", "bob")) as [Guest, Guest];
  const room_id = await town.openRoom([ann], { total_ju: 2, ...params });
  // Counts from Ann's first message on, so the tests compare running totals, not what is new since
  // the last look.
  const count = (id: string) => ann.heard.filter(({ netId }) => netId === id).length;
  return { ...town, ann, bob, room_id, count };
}

describe("practice partners in a friend's room", () => {
  const call = async (guest: Guest, clock: VirtualClock) => {
    guest.say(NetId.C2S_CALL_PARTNER);
    await clock.run(10);
  };

  it("come when they are called, and play this match and the next with whoever is alone", async () => {
    const { clock, ann, count } = await lonelyRoom();
    // A minute passes without a call, and nobody sits down.
    await clock.run(60_000);
    expect(count(NetId.S2C_TABLE_USER_INFO)).toBe(0);
    // One call more than there are free chairs: three partners come, and the fourth call adds
    // nobody.
    for (let i = 0; i < 4; i++) await call(ann, clock);
    const names = ann.heard.filter(({ netId }) => netId === NetId.S2C_TABLE_USER_INFO);
    const heads = [...names.map(({ data }) => data!.head), ann.last(CREATED)!.selfInfo.head];
    // Three different names, and four different heads with Ann's among them.
    expect([new Set(names.map(({ data }) => data!.name)).size, new Set(heads).size]).toEqual([3, 4]);
    expect(names.every(({ data }) => data!.isrobot)).toBe(true);
    // Nobody begins without the owner.
    expect([count(NetId.S2C_READY), count(DEAL)]).toEqual([3, 0]);
    ann.say(NetId.C2S_READY);
    await clock.run(10);
    expect(count(DEAL)).toBe(1);

    ann.playAlone();
    await clock.until(() => ann.last(RESULT)?.isOver, "the match ends");
    expect([count(DEAL), count(RESULT)]).toEqual([2, 2]);
    // The partners stay for the next match: no further call is made, and the third deal in all is
    // the first of the new match.
    await ann.ask(NetId.C2S_NEXT_GAME, {}, CREATED);
    await clock.until(() => count(DEAL) === 3, "the next match begins soon", 10_000);
  });

  it("make room for friends until the first deal", async () => {
    // Ann and two partners fill all three chairs, so Bob can only get in if one of them goes.
    const { clock, ann, bob, room_id, count } = await lonelyRoom({ count_limit: 3 });
    for (let i = 0; i < 2; i++) await call(ann, clock);
    const table = await bob.ask(NetId.C2S_JOIN_ROOM, { room_id }, JOINED);
    // Bob gets chair 2, where the first partner sat; the other one stays.
    expect(table).toMatchObject({ selfInfo: { index: 2, name: "bob" }, othersInfo: [{}, { isrobot: true }] });
    await clock.run(10);
    expect(ann.last(NetId.S2C_LEAVE_ROOM)).toMatchObject({ index: 2 });
    expect(ann.last(NetId.S2C_TABLE_USER_INFO)).toMatchObject({ index: 2, name: "bob" });
    for (const one of [ann, bob]) one.say(NetId.C2S_READY);
    await clock.run(10);
    expect(count(DEAL)).toBe(1);
  });

  it("let nobody in once the match has begun", async () => {
    const { clock, ann, bob, room_id } = await lonelyRoom();
    ann.playAlone();
    await clock.until(() => ann.last(DEAL), "the first round");
    // The same request that got Bob a chair before the deal is now refused, though he and Ann are
    // the only people here.
    expect(await bob.ask(NetId.C2S_JOIN_ROOM, { room_id }, NetId.S2C_JOIN_ROOM_RECV)).toMatchObject({
      msg: "房间已满",
    });
  });

  // Each row has the title's end, Bob's vote and the last vote that Ann hears. Ann sits on chair 1
  // and Bob on 2, so index 3 is a partner.
  it.each([
    ["agree", 1, { index: 3, typ: 1, result: 3 }],
    ["refuse when people are at odds", 0, { index: 3, typ: 0, result: 2 }],
  ])("vote after the people, and %s", async (_, typ, end) => {
    // With a hundred rounds, the match is far from over while the vote runs.
    const { clock, ann, bob, room_id } = await lonelyRoom({ total_ju: 100 });
    await bob.ask(NetId.C2S_JOIN_ROOM, { room_id }, JOINED);
    ann.playAlone();
    bob.playAlone();
    await clock.until(() => ann.last(DEAL), "the first round");

    await ann.ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_APPLY_JIESAN);
    await clock.run(10_000);
    // Ten seconds without a vote: the partners wait for Bob, and Ann's own request isn't announced
    // as one.
    expect(ann.last(VOTED)).toBeUndefined();
    bob.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ });
    await clock.run(1000);
    // A second later Bob's vote is still the latest. The partner's follows within three more and
    // settles the matter, so no vote from chair 4 comes after it.
    expect(ann.last(VOTED)).toEqual({ index: 2, typ, result: 1 });
    await clock.run(3000);
    expect(ann.last(VOTED)).toEqual(end);
  });
});
