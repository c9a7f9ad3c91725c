/*
 * Plays a three-seat room whose third friend arrives during the second round, and checks how that
 * friend may leave: between rounds, during a vote, after having had cards and after a restart.
 * Each test starts from latecomer(), which returns once ann has heard two hands and cat has a
 * chair but no cards.
 */
import { expect, it, onTestFinished } from "vitest";
import { NetId } from "#protocol/const";
import { TestRoom } from "../../tests/family";
import type { Guest } from "../testing/guest";
import { KilledServer } from "../testing/killed-server";
import { Sealed, sealedCards } from "../testing/sealed-cards";

const JOINED = TestRoom.JOINED;

/** Ann and bob play their second round, and cat has come to the third chair in the middle of it. */
async function latecomer() {
  const server = new KilledServer({});
  onTestFinished(() => server.remove());
  const { town } = server;
  const [ann, bob, cat] = (await town.players("ann", "bob", "cat")) as [Guest, Guest, Guest];
  const room_id = await town.openRoom([ann, bob], { count_limit: 3, total_ju: 9 }, sealedCards);
  ann.say(Sealed.START);
  await ann.hear(Sealed.HAND);
  for (const one of [ann, bob]) one.playAlone();
  // Counts in ann.heard, so a test that trims that list must leave the HAND messages in it.
  const hands = () => ann.heard.filter(({ netId }) => netId === Sealed.HAND).length;
  await town.clock.until(() => hands() === 2, "the second round");
  const { selfInfo } = await cat.ask(NetId.C2S_JOIN_ROOM, { room_id }, JOINED);
  expect(selfInfo).toMatchObject({ index: 3, is_new: true });
  return { ...town, killed: server, ann, bob, cat, room_id, hands };
}

it("a friend for whom the others wait between two rounds may go, and the next one begins", async () => {
  const { clock, ann, cat, hands } = await latecomer();
  // The first round's RESULT goes, so that it can't be taken for the second's, while hands() still
  // finds its two hands.
  ann.heard = ann.heard.filter(({ netId }) => netId === Sealed.HAND);
  await ann.hear(Sealed.RESULT);
  await clock.run(10_000);
  // Ten seconds without a third hand show that the round waits for cat. Once cat has left, 10 ms
  // are enough.
  expect(hands()).toBe(2);
  await cat.ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_LEAVE_ROOM);
  await clock.run(10);
  expect(hands()).toBe(3);
});

it("a friend who goes during a vote may decide it", async () => {
  const { clock, ann, bob, cat } = await latecomer();
  ann.say(NetId.C2S_LEAVE_ROOM);
  bob.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ: 0 });
  await clock.run(10);
  // Bob's answer leaves the result at 1. Cat's leaving then appears as an answer of typ 1 from
  // index 3 and moves it to 2.
  expect(ann.last(NetId.S2C_APPLY_JIESAN_AGREE)).toEqual({ index: 2, typ: 0, result: 1 });
  cat.say(NetId.C2S_LEAVE_ROOM);
  await clock.run(10);
  expect(ann.last(NetId.S2C_APPLY_JIESAN_AGREE)).toEqual({ index: 3, typ: 1, result: 2 });
});

it("a friend who has had cards asks for a vote like everybody else", async () => {
  const { clock, cat, hands } = await latecomer();
  cat.playAlone();
  await clock.until(() => hands() === 3, "the next round");
  // In the first moment they may have pressed what still led out without one.
  const crossing = cat.ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_APPLY_JIESAN);
  await expect(crossing).rejects.toThrow("刚刚发牌");
  await clock.run(1000);
  expect(await cat.ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_APPLY_JIESAN)).toMatchObject({ index: 3 });
});

it("a friend who has had no cards may go after a restart of the server, too", async () => {
  const { clock, killed } = await latecomer();
  // Changes at the chairs are written up to a second late. Without this wait the restart might not
  // find cat in the room.
  await clock.run(1000);
  killed.restart(1000);
  const cat = killed.town.guest("cat");
  await cat.logIn();
  await cat.ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_LEAVE_ROOM);
});
