/*
 * Checks which lists of the card model are shared and which are copied: the hand stays the same
 * array through sorting, adding and clearing, while recorded plays are independent of the caller's
 * array.
 */
import { expect, it } from "vitest";
import { SDH_GameCardData } from "./sdh-game-card-data";

it("keeps one live hand that its holders may sort", () => {
  const model = new SDH_GameCardData();
  const hand = model.getMyHandCardData();
  model.setMyAddHandCardData([5, 5, 9]);
  hand.sort((a, b) => b - a);
  model.setMyAddHandCardData([7]);
  // Only one of the two fives goes, and the 8, which is not held, is ignored: 9 5 5 7 becomes 9 5
  // 7.
  model.setDeleteMyHandCardData([5, 8]);
  expect(model.getMyHandCardData()).toEqual([9, 5, 7]);
  model.ClearCardData();
  expect(hand).toEqual([]);
  model.setMyAddHandCardData([6]);
  expect(hand).toEqual([6]);
});

it("remembers the plays of every chair as they were made", () => {
  const model = new SDH_GameCardData();
  const play = [5, 9];
  model.setAddPlayerOutCardData(3, play);
  play.reverse();
  model.setAddPlayerOutCardData(3, [7]);
  model.setAddPlayerOutCardData(1, [8]);
  // Chair 2 has not played but still gets an empty list, so that the index stays the chair less 1.
  expect(model.getAllPlayerOutCardData()).toEqual([[[8]], [], [[5, 9], [7]]]);
  // The getter can be handed over bare because it is an arrow function that keeps its own `this`.
  expect([1, 2, 3, 4].map(model.getPlayerOutCardDataTheEnd)).toEqual([[8], [], [7], []]);
});

it("forgets the round", () => {
  const model = new SDH_GameCardData();
  model.setMainColor(0x20);
  model.setPlayerFirstOutCardData([5]);
  model.setBuriedCardData([6]);
  model.setTipOutCardData([7]);
  model.setAddPlayerOutCardData(1, [8]);
  model.ClearCardData();
  const lists = [model.getPlayerFirstOutCardData(), model.getBuriedCardData(), model.getTipOutCardData()];
  expect([model.getMainColor(), ...lists, model.getAllPlayerOutCardData()]).toEqual([0x40, [], [], [], []]);
  model.setPlayerFirstOutCardData([5]);
  model.setPlayerFirstOutCardData(null);
  expect(model.getPlayerFirstOutCardData()).toEqual([]);
});
