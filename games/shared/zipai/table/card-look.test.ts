/*
 * Checks how cardLook turns the two stored records into design, print and scale, starting each
 * test with both records unset.
 */
import { beforeEach, expect, it } from "vitest";
import { ClientRecord } from "#client/config/client-record";
import { startStage } from "#engine/testing";
import { cardLook } from "./card-look";

beforeEach(() => {
  startStage();
  ClientRecord.saveRecord("ZIPAI_CHANGGE_CARDS", undefined);
  ClientRecord.saveRecord("ZIPAI_CHANGGE_CARDS_ZPDAXIAO", undefined);
});

it("keeps design and print in one number, in which 0 is a choice too", () => {
  const kept = () => ClientRecord.getRecord("ZIPAI_CHANGGE_CARDS");
  // Nothing is stored, so the usual 8 is read: 8 % 5 is design 3, in small print.
  expect([cardLook.design, cardLook.isSmallPrint, kept()]).toEqual([3, true, undefined]);
  cardLook.isSmallPrint = false;
  expect(kept()).toBe(3);
  cardLook.design = 0;
  expect([kept(), cardLook.design, cardLook.isSmallPrint]).toEqual([0, 0, false]);
  cardLook.isSmallPrint = true;
  expect(kept()).toBe(5);
});

// 0 and "big" are no sizes from 1 to 3, so they count as 2, like a missing record.
it.each([
  [undefined, 1],
  [0, 1],
  ["big", 1],
  [1, 0.85],
  [3, 1.15],
])("draws the hand in its size: %s", (size, scale) => {
  ClientRecord.saveRecord("ZIPAI_CHANGGE_CARDS_ZPDAXIAO", size);
  expect(cardLook.scale).toBeCloseTo(scale);
});
