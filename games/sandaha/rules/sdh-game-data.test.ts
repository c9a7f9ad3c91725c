/*
 * Checks the room state that the table works from: seats, resets, defaults for missing values, and
 * the player's props. A new object before each test, instead of the shared instance, keeps one
 * test's chairs and props out of the next. Some setters add instead of replacing, and some fields
 * outlive both kinds of reset, so the order of calls matters.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { SDH_GameData } from "./sdh-game-data";

let data: SDH_GameData;
beforeEach(() => {
  data = new SDH_GameData();
});

describe("the seats", () => {
  // The own chair always lands on 0. From chair 3 of 4, chair 1 is (1 - 3 + 4) % 4 = 2. With three
  // players a result of 2 becomes 3, which leaves the opposite place empty.
  it.each([
    [4, 3, [2, 3, 0, 1]],
    [4, 1, [0, 1, 2, 3]],
    [3, 2, [3, 0, 1]],
    [3, 1, [0, 1, 3]],
    [3, 3, [1, 3, 0]],
  ])("of %i players, seen from chair %i", (count, me, seats) => {
    data.setMySelfChairID(me);
    expect(seats.map((_, i) => data.SwitchChairID(i + 1, count))).toEqual(seats);
  });

  it("hold one player each, however few there are", () => {
    data.setPlayerInfo({ index: 1, sex: 2, score: 10 });
    data.setPlayerInfo({ index: 2, sex: 0, score: 20 });
    // The second record for chair 1 replaces the first, and a sex other than 2 is stored as 1.
    data.setPlayerInfo({ index: 1, sex: 7, score: 30 });
    expect([data.getPlayerSex(1), data.getCurPlayerGoldNum(1)]).toEqual([1, 30]);
    data.DeletePlayerInfo(1);
    expect([data.getPlayerInfo(1), data.getCurPlayerGoldNum(1)]).toEqual([undefined, 0]);
    data.setRefreshPlayerGoldNum(2, 25);
    // Nobody sits on chair 3, so this score is dropped and no player is created.
    data.setRefreshPlayerGoldNum(3, 25);
    expect([data.getCurPlayerGoldNum(2), data.getCurPlayerGoldNum(3)]).toEqual([25, 0]);
  });
});

describe("the resets", () => {
  // A function, so that the state is read afresh after each change.
  const facts = () => [
    data.getBankerPlayer(),
    data.getPlayerUpScore(),
    data.getBankerTXTimes(),
    data.getCurPlayerMainColor(),
    data.getMaxMultiply(),
    data.getMySelfChairID(),
    data.getGameType(),
    data.m_MaxScore,
    data.getPlayerInfo(1)?.score,
    data.getMultiplyTime(),
    data.m_BaoFu,
    data.game_status,
  ];

  it("forget the round, or the room too, but never what the next message sets anyway", () => {
    expect(facts()).toEqual([-1, 0, 0, 0x40, 1, -1, 0, 0, undefined, 0, 0, 2]);
    data.setMySelfChairID(1);
    data.setPlayerInfo({ index: 1, sex: 1, score: 9 });
    data.setGameType(13);
    data.setGameScoreValue(80, 5, 5);
    data.setMultiplyTime(8);
    data.m_BaoFu = 1;
    data.game_status = 6;
    data.setBankerPlayer(1);
    data.setCurPlayerMainColor(0x20);
    data.setMaxMultiply(4);
    // The setter adds up: 15 and 20 give the 35 expected below.
    for (const points of [15, 20]) data.setPlayerUpScore(points);
    data.setBankerTXTimes(1);
    expect(facts()).toEqual([1, 35, 1, 0x20, 4, 1, 13, 80, 9, 8, 1, 6]);
    expect(data.getIsTheBankerIsMe()).toBe(true);

    data.initGameData(true);
    expect(facts()).toEqual([-1, 0, 0, 0x40, 1, 1, 13, 80, 9, 8, 1, 6]);
    data.initGameData(false);
    // The bet time, `m_BaoFu` and the phase are kept outside both the round and the room, so 8, 1
    // and 6 survive even the full reset.
    expect(facts()).toEqual([-1, 0, 0, 0x40, 1, -1, 0, 0, undefined, 8, 1, 6]);
  });
});

it("keeps sound values when a message brings none", () => {
  data.setMultiply(2);
  expect(data.getMultiply()).toBe(2);
  for (const wrong of [3, "none", undefined]) {
    data.setMultiply(wrong);
    expect(data.getMultiply()).toBe(0);
  }
  // A missing bet falls back to 1, whereas a missing or negative ready time keeps the 12 that was
  // set before.
  data.setMaxMultiply(undefined);
  expect(data.getMaxMultiply()).toBe(1);
  data.setReadyTime_eqg(12);
  data.setReadyTime_eqg(undefined);
  data.setReadyTime_eqg(-1);
  expect(data.getReadyTime_eqg()).toBe(12);
});

it("counts the player's own props by the piece and by time", () => {
  const piece = { prop_id: 0, effective_mode: 1, valid_seconds: 0, prop_count: 2 };
  const timed = { prop_id: 1, effective_mode: 0, valid_seconds: 60, prop_count: 0 };
  data.setMySelfChairID(1);
  // This record is for another chair, so its props are not taken for the player's own.
  data.setPlayerInfo({ index: 2, sex: 1, score: 0, prop_data: [timed] });
  expect(data.getPlayerPropTime(1)).toBe(false);
  data.setPlayerInfo({ index: 1, sex: 1, score: 0, prop_data: [piece, timed] });
  expect([data.getPlayerPropTime(0), data.getPlayerPropTime(1)]).toEqual([false, true]);
  expect([data.getPlayerPropCount(0), data.getPlayerPropCount(1)]).toEqual([2, 0]);

  data.setPlayerPropCount(0, 0);
  // A prop with 0 pieces is no longer found, so a later count cannot bring it back; only adding a
  // new entry does.
  data.setPlayerPropCount(0, 5);
  expect(data.getPlayerPropCount(0)).toBe(0);
  data.setPlayerProp({ ...piece, prop_count: 3 });
  expect(data.getPlayerPropCount(0)).toBe(3);

  data.setPlayerInfo({ index: 1, sex: 1, score: 5 });
  expect(data.getPlayerPropCount(0)).toBe(3);
  // A record that lists props replaces the whole list, so the timed one is gone; the record before
  // it had no list and changed nothing.
  data.setPlayerInfo({ index: 1, sex: 1, score: 5, prop_data: [{ ...piece, prop_count: 1 }] });
  expect([data.getPlayerPropCount(0), data.getPlayerPropTime(1)]).toEqual([1, false]);
});
