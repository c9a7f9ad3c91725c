/*
 * Plays the questions before the first card, the waiting for a silent player and the end of a
 * round against a running server. Each test opens a room for three friends, lets them say
 * something or stay silent, moves the clock on, and compares the last messages that a friend has
 * heard. The joker is stacked for ann, so it is known who is asked to bank first.
 */
import { expect, it } from "vitest";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startServer } from "#server/testing/server";
import { Answer, BBTZGameTablestatus as Status } from "../rules/opening";
import { JOKER } from "../rules/room";
import game from "./index";

const { YES, NO, OPEN } = Answer;

/** Three friends; ann has the joker. */
async function open(params: object = {}) {
  const town = startServer({ games: [game] });
  const friends = (await town.players("ann", "bob", "eve")) as [Guest, Guest, Guest];
  town.stack(JOKER);
  await town.openRoom(friends, { count_limit: 3, total_ju: 4, tuo_guan: 1, auto_time: 210, ...params });
  for (const friend of friends) {
    // Forgetting what was heard while the room opened keeps later checks to messages from the
    // round itself.
    friend.heard = [];
    friend.say(NetId.C2S_READY, { niu: 0 });
  }
  await town.clock.run(100);
  return { ...town, friends };
}

it("takes silence for a no, and puts nobody on auto-play for it", async () => {
  const { clock, friends } = await open({ canHummer: 1 });
  const [ann, bob, eve] = friends;
  for (const friend of friends) friend.stayAwake();
  expect(eve.last(NetId.S2C_TIANZHA_NOTIFY_CHUI_BEGIN)).toMatchObject({ opt_time: 15 });
  bob.say(NetId.C2S_TIANZHA_NOTIFY_CHUI, { isHammer: YES });
  // Longer than the 15 seconds of a question, so the silence of the others has been taken for a no
  // and the cards are dealt.
  await clock.run(18_000);
  expect(ann.last(NetId.S2C_TIANZHA_GAME_START)?.cards).toContain(JOKER);
  expect(bob.last(NetId.S2C_TIANZHA_NOTIFY_STATE_CHANGE)).toMatchObject({ status: Status.KING_SHOOT });
  // Nobody shoots: who has the joker pays, and Bob gets twice as much.
  await clock.run(38_000);
  const result = eve.last(NetId.S2C_TIANZHA_GAME_ROUND_END)!;
  // Ann settles with each of the others apart: Bob's hammer doubles his stake to 2, Eve's stays 1,
  // and Ann loses the sum of 3.
  expect(result.player_info).toMatchObject([
    { round_score: -3, isHammer: NO, isShoot: NO },
    { round_score: 2, isHammer: YES, isShoot: NO },
    { round_score: 1, isDouDao: OPEN },
  ]);
  expect(eve.last(NetId.S2C_AUTO_OPERATE)).toBeUndefined();
});

it("hears only who is asked, and only yes or no", async () => {
  const { clock, friends } = await open({ canHummer: 0 });
  const [ann, bob, eve] = friends;
  // Three messages that must change nothing: an answer from a seat that isn't asked, a number that
  // is neither yes nor no, and a card played before the tricks have begun.
  bob.say(NetId.C2S_TIANZHA_CAL_BANKER, { isShoot: YES });
  ann.say(NetId.C2S_TIANZHA_CAL_BANKER, { isShoot: 3 });
  ann.say(NetId.C2S_TIANZHA_OUT_CARD, { cards: [JOKER] });
  await clock.run(100);
  expect(eve.last(NetId.S2C_TIANZHA_CAL_BANKER)).toBeUndefined();
  ann.say(NetId.C2S_TIANZHA_CAL_BANKER, { isShoot: YES });
  await clock.run(100);
  // The same question still takes Ann's proper answer, which makes her the banker. Seats count
  // from 1 in messages.
  expect(eve.last(NetId.S2C_TIANZHA_NOTIFY_STATE_CHANGE)).toMatchObject({
    status: Status.DOU_DAO,
    bigKingIndex: 1,
    bankerIndex: 1,
  });
});

it("waits for who looks away in their turn as long as the room says, also when they missed the questions", async () => {
  const { clock, friends } = await open({ canHummer: 0 });
  const [ann, bob, eve] = friends;
  const { S2C_TIANZHA_OUT_CARD_NOTIFY: TURN, S2C_TIANZHA_OUT_CARD: PLAY, S2C_AUTO_OPERATE: AUTO } = NetId;
  ann.say(NetId.C2S_TIANZHA_CAL_BANKER, { isShoot: YES });
  // Everybody looks at something else.
  await clock.until(() => eve.last(TURN), "somebody leads");
  const { opt_time } = bob.last(TURN)!;
  expect(opt_time).toBeGreaterThanOrEqual(210);
  // The clock counts milliseconds while the message gives seconds. When the announced time is just
  // up, nobody may have been played for yet.
  await clock.run(opt_time * 1000);
  expect([eve.last(PLAY), eve.last(AUTO)]).toEqual([undefined, undefined]);
  await clock.run(5000);
  // The empty object matches any play: it only matters that one was made, and that auto-play was
  // announced with it.
  expect([eve.last(PLAY), eve.last(AUTO)]).toMatchObject([{}, { status: 1 }]);
});

it("tells everybody how long they can read the result: who is away, and played for, not for long", async () => {
  const { clock, friends } = await open({ canHummer: 0 });
  const [ann, bob, eve] = friends;
  // She banks, and says nothing more.
  ann.say(NetId.C2S_TIANZHA_CAL_BANKER, { isShoot: YES });
  // Bob and Eve act for themselves, so only Ann counts as away when the round ends.
  for (const one of [bob, eve]) one.playAlone();
  const { S2C_TIANZHA_GAME_ROUND_END: RESULT } = NetId;
  await clock.until(() => ann.last(RESULT), "the round ends", 3_600_000);
  await clock.run(100);
  expect(friends.map((one) => one.last(RESULT)!.opt_time)).toEqual([10, 210, 210]);
});
