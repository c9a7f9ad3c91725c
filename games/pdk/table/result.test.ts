/*
 * Checks what a round's result says of each player: won or lost, and the remarks on bombs and on
 * paying for everybody.
 */
import { expect, it } from "vitest";
import type { PdkPlayerResult } from "../messages";
import { cardsOf } from "../rules/fixtures";
import { rowsOf, verdictFor } from "./result";

const player = (index: number, hand: string, score: number, is_baopei = false): PdkPlayerResult => ({
  index,
  score,
  total_score: score,
  is_baopei,
  hands: cardsOf(hand),
  zhai: 0,
  is_chuntian: false,
});

it("tells who pays for everybody, and who has lost all the same", () => {
  // Player 1 pays 0 but still holds cards, and so has lost; player 2 pays for both.
  const players = [player(1, "334", 0), player(2, "5566", -7, true), player(3, "", 7)];
  expect(players.map(({ index }) => verdictFor(index, players))).toEqual(["lost", "lost", "won"]);
  expect(rowsOf(players, 1, true).map(({ remark }) => remark)).toEqual(["", "包赔", ""]);
  expect(rowsOf(players, 1).map(({ won }) => won)).toEqual([false, false, true]);
});

it("tells at a gold table who has paid for others' bombs", () => {
  // One bomb in all, by player 2: the others have 1 - 0 = 1 against them, player 2 has 1 - 1 = 0
  // and gets no such remark.
  const players = [player(1, "34", -120), { ...player(2, "5", 200), zhai: 1 }, player(3, "", -80)];
  expect(rowsOf(players, 1, true).map(({ remark }) => remark)).toEqual(["被炸 ×1", "炸弹 ×1", "被炸 ×1"]);
  expect(rowsOf(players, 1).map(({ remark }) => remark)).toEqual(["炸弹 ×0", "炸弹 ×1", "炸弹 ×0"]);
});
