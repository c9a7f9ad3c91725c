/*
 * Checks bestSplit on fixed hands and against a plain search that shares only groupXi and the card
 * helpers with it. Both may use a pair only when the hand's size leaves 2 on division by 3. The
 * random rounds compare the groups as well as the total, so both searches have to prefer the same
 * one of equal splits.
 */
import { expect, it } from "vitest";
import { seeded, shuffled } from "../random";
import { countCards, deck, numberOf, otherCase, POKER_SET } from "./cards";
import { CardGroupType as T } from "./codes";
import { type CountedGroup, groupXi } from "./groups";
import { bestSplit, type Kind, shapesOf } from "./split";

const KINDS: readonly Kind[] = ["pair", "triple", "quad", "run", "mixed"];

const split = (cards: readonly number[], ...more: Kind[]) =>
  bestSplit(countCards(cards), cards.length % 3 === 2, { shapes: shapesOf(...KINDS, ...more), xi: groupXi });

/** The search by the book: every order of every group, nothing remembered. Fit for small hands only. */
function searchEverything(cards: readonly number[], ...more: Kind[]) {
  const left = countCards(cards);
  const needPair = cards.length % 3 === 2;
  const path: CountedGroup[] = [];
  let best: { xi: number; groups: CountedGroup[] } | undefined;
  const step = (total: number, pairTaken: boolean) => {
    // Takes the group, searches the rest and puts the cards back, so that the next attempt starts
    // from the same hand.
    const attempt = (typ: T, ...group: [number, ...number[]]) => {
      for (const card of group) left[card]!--;
      const xi = groupXi(typ, group[0]);
      path.push({ typ, cards: group, xi });
      step(total + xi, pairTaken || typ === T.T_DUI);
      path.pop();
      for (const card of group) left[card]!++;
    };
    // Cards and groups come in the order in which split.ts tries its shapes; another order could
    // end in a different split of equal worth.
    for (const c of POKER_SET) {
      const held = left[c]!;
      if (held === 0) continue;
      const n = numberOf(c);
      const o = otherCase(c);
      // Equal cards go together or not at all, so three of a card never give a pair.
      if (needPair && !pairTaken && held === 2) attempt(T.T_DUI, c, c);
      if (held === 3) attempt(T.T_CAN, c, c, c);
      if (held === 4) attempt(T.T_TI, c, c, c, c);
      if (n <= 8 && left[c + 1] && left[c + 2]) attempt(n === 1 ? T.T_JU123 : T.T_JU, c, c + 1, c + 2);
      if (more.includes("2710") && n === 2 && left[c + 5] && left[c + 8])
        attempt(T.T_JU2710, c, c + 5, c + 8);
      if (more.includes("1510") && n === 1 && left[c + 4] && left[c + 9])
        attempt(T.T_JU1510, c, c + 4, c + 9);
      if (held === 2 && left[o]) attempt(T.T_JU, c, c, o);
      if (held === 1 && left[o]! >= 2) attempt(T.T_JU, c, o, o);
    }
    // Starting from -1 lets a split worth 0 count, such as 3, 3, and the strict comparison keeps
    // the first of equals. The path is copied because it goes on changing.
    if (POKER_SET.every((card) => left[card] === 0) && total > (best?.xi ?? -1))
      best = { xi: total, groups: structuredClone(path) };
  };
  step(0, false);
  return best;
}

it.each([
  { cards: [], xi: 0, groups: [] },
  { cards: [1, 2, 3, 17, 18, 19], xi: 9, groups: [T.T_JU123, T.T_JU123] },
  { cards: [2, 7, 10], xi: 3, groups: [T.T_JU2710] },
  { cards: [1, 1, 1], xi: 3, groups: [T.T_CAN] },
  { cards: [3, 3, 19], xi: 0, groups: [T.T_JU] },
  { cards: [3, 3], xi: 0, groups: [T.T_DUI] },
  { cards: [9, 9, 9, 9, 25, 25, 25, 25], xi: 21, groups: [T.T_TI, T.T_TI] },
])("splits $cards for $xi", ({ cards, xi, groups }) => {
  const found = split(cards, "2710");
  expect([found?.xi, found?.groups.map(({ typ }) => typ)]).toEqual([xi, groups]);
});

// In the second hand, taking 3, 4, 5 leaves 3 and 4, which are no pair.
it.each([[[1, 2, 4]], [[3, 3, 4, 4, 5]]])("finds no split of %j", (cards) =>
  expect(split(cards, "2710")).toBeUndefined(),
);

it("forms 2-7-10 and 1-5-10 only when told to", () => {
  expect([split([17, 21, 26], "2710"), split([2, 7, 10], "1510")]).toEqual([undefined, undefined]);
  expect(split([17, 21, 26], "1510")?.xi).toBe(6);
});

it("finds what trying everything finds, group for group", () => {
  const random = seeded(7);
  // Few numbers, so that the cards can go together in many ways.
  const dense = [1, 2, 3, 5, 7, 10].flatMap((n) => [n, n, n, n, n + 16, n + 16, n + 16, n + 16]);
  let splits = 0;
  for (let round = 0; round < 1500; round++) {
    const kinds: Kind[] = round % 2 ? ["2710", "1510"] : ["2710"];
    // Eight cards of dense share a number, so 16 of them cover 1 and 2, and 48 cover all six
    // numbers.
    const from = round % 3 ? dense.slice(0, 16 + 8 * (round % 5)) : deck().slice(0, 28);
    const cards = shuffled(from, random).slice(0, 5 + (round % 5));
    const expected = searchEverything(cards, ...kinds);
    expect(split(cards, ...kinds), cards.join()).toEqual(expected);
    if (expected) splits++;
  }
  // Two searches that find nothing agree too, so enough hands must really split.
  expect(splits).toBeGreaterThan(100);
});
