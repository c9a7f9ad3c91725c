/*
 * Runs a HandState without a screen: scripted finger steps, hints and server reports go in, and
 * the hand written out as a line of text is compared with the expected one. Each case builds its
 * own state, so no choice leaks into the next. The steps name cards by code; the line lists them
 * in the order that the grouping gives, not as they were handed in.
 */
import { expect, it } from "vitest";
import type { Grouping } from "./hand-groups";
import { type HandShape, HandState } from "./hand-state";

const byRank = (cards: readonly number[]) => [{ cards: [...cards].sort((a, b) => b - a) }];

const handOf = (
  codes: readonly number[],
  { groups = byRank, ...shape }: Partial<HandShape> & { groups?: Grouping } = {},
) => {
  const state = new HandState(groups, {
    rowLength: Number.POSITIVE_INFINITY,
    inColumns: false,
    ...shape,
  });
  state.set(codes);
  return state;
};

/** What a player sees: `^` stands above the others, `*` is under the finger, `x` is dark. */
const look = ({ cards }: HandState): string =>
  cards
    .map(({ code, raised, focused, canOut }) =>
      [code, raised && "^", focused && "*", canOut || "x"].filter((sign) => sign && sign !== true).join(""),
    )
    .join(" ");

/** What a finger does, by the codes of the cards: `press`, `slide` and `lift`; `tap` is the first and the last. */
function touch(state: HandState, steps: string): void {
  for (const step of steps.split(", ")) {
    const [what, code] = step.split(" ");
    // A pull, lift or lose names no card: the code is then NaN, nothing is found, and the missing
    // card isn't used. Of equal codes, the first in the hand is meant.
    const card = state.cards.find((other) => other.code === Number(code))!;
    if (what === "press" || what === "tap") state.press(card);
    if (what === "slide") state.slide(card);
    if (what === "pull") state.pulled = true;
    if (what === "lift" || what === "tap") state.lift();
    if (what === "lose") state.letGo();
  }
}

// No group here is whole, so a lift flips just the cards in focus. With 7 chosen, a slide from 8
// to 6 raises 8 and 6 and lowers 7; after a pull, the same lift would leave all three raised.
it.each([
  ["a card answers before the finger leaves it", "press 7", "9 8 7* 6 5 4"],
  ["a tap chooses a card", "tap 7", "9 8 7^ 6 5 4"],
  ["another tap lets it go", "tap 7, tap 5, tap 7", "9 8 7 6 5^ 4"],
  ["a slide takes all between its ends, in either direction", "press 5, slide 8", "9 8* 7* 6* 5* 4"],
  ["a slide that turns back leaves what it has passed", "press 8, slide 4, slide 7, lift", "9 8^ 7^ 6 5 4"],
  ["a slide changes the side of each card", "tap 7, press 8, slide 6, lift", "9 8^ 7 6^ 5 4"],
  ["a lost finger changes nothing", "tap 7, press 9, slide 4, lose", "9 8 7^ 6 5 4"],
  ["pulled cards stay chosen", "tap 7, press 7, pull, lift", "9 8 7^ 6 5 4"],
  ["a pull takes along what was slid over", "tap 4, press 8, slide 7, pull, lift", "9 8^ 7^ 6 5 4^"],
])("%s", (_, steps, expected) => {
  const state = handOf([4, 5, 6, 7, 8, 9]);
  touch(state, steps);
  expect(look(state)).toBe(expected);
});

// The focus is a rectangle of rows and columns, not a run through the hand: 6 and 5 come between 8
// and 3 in the list, but lie outside the columns that those two span.
it("takes the cards between the corners of a slide over two rows", () => {
  const state = handOf([9, 8, 7, 6, 5, 4, 3, 2, 1], { rowLength: 5 });
  touch(state, "press 8, slide 3");
  //                       9  8 7  6
  expect(look(state)).toBe("9 8* 7* 6 5 4* 3* 2 1");
});

/** Columns of cards with the same tens: the first card of each on top, all on the same ground. Three of them are a bomb. */
const inColumns: Grouping = (codes) =>
  [1, 2, 3].map((ten) => {
    // A code outside 10 to 39 would be in no column and so drop out of the hand, as the state
    // builds its cards from the groups.
    const cards = codes.filter((code) => Math.floor(code / 10) === ten);
    return { cards, isWhole: cards.length > 2 };
  });

it.each([
  ["a slide along the ground takes one of each column", "press 12, slide 31, lift", "10 11 12^ 20 21^ 31^"],
  ["a slide down a column takes its cards", "press 10, slide 12, lift", "10^ 11^ 12^ 20 21 31"],
])("in columns, %s", (_, steps, expected) => {
  // With three cards the first column would be whole, and the slide from 12 to 31 would pass over
  // it instead of taking 12.
  const loose: Grouping = (codes) => inColumns(codes).map((group) => ({ ...group, isWhole: false }));
  const state = handOf([10, 11, 12, 20, 21, 31], { groups: loose, inColumns: true });
  touch(state, steps);
  expect(look(state)).toBe(expected);
});

// Lifting from 20 lowers the whole column, and lifting from 12 lowers 20 and 31. The column itself
// changes as one: it rises if a card of it in focus was down, and goes down if all were up.
it.each([
  ["a tap on one chooses all", "tap 11", "10^ 11^ 12^ 20 21 31"],
  ["another tap lets all go", "tap 11, tap 10", "10 11 12 20 21 31"],
  ["others let it go", "tap 11, tap 20", "10 11 12 20^ 21 31"],
  ["it lets others go", "tap 20, tap 31, tap 12", "10^ 11^ 12^ 20 21 31"],
  ["a slide passes over it", "press 12, slide 31, lift", "10 11 12 20 21^ 31^"],
])("cards that are only chosen together: %s", (_, steps, expected) => {
  const state = handOf([10, 11, 12, 20, 21, 31], { groups: inColumns, inColumns: true });
  touch(state, steps);
  expect(look(state)).toBe(expected);
});

it("leaves cards alone that can't be played", () => {
  const state = handOf([4, 5, 6, 7]);
  touch(state, "tap 7, tap 6");
  // The finger may still land on 7 as a corner of its slide, but only 6 and 4 come into focus: 6
  // was up and goes down, 4 rises.
  state.limit((code) => code !== 7 && code !== 5);
  expect(look(state)).toBe("7x 6^ 5x 4");
  touch(state, "press 7, slide 4, lift");
  expect(look(state)).toBe("7x 6 5x 4^");
});

it("chooses exactly what a hint names, as often as the hand has it", () => {
  const state = handOf([3, 3, 4, 5]);
  touch(state, "tap 5");
  state.check([3, 4, 4]);
  expect(look(state)).toBe("5 4^ 3^ 3");
  state.check([3, 3, 3]);
  expect(look(state)).toBe("5 4 3^ 3^");
});

it("raises a set whole, and not the loose copy beside it", () => {
  const groups = () => [[5], [5, 5, 6, 6], [7]].map((cards) => ({ cards }));
  const state = handOf([5, 5, 5, 6, 6, 7], { groups });
  // The middle group answers all four codes, whatever their order. Picked card by card from the
  // whole hand, the loose 5 would come first and one 5 of the set would stay down.
  state.check([6, 5, 6, 5]);
  expect(look(state)).toBe("5 5^ 5^ 6^ 6^ 7");
  state.check([5]);
  expect(look(state)).toBe("5^ 5 5 6 6 7");
});

/** Plays 7 and 6 of a hand, if it plays here, and hears a report. */
it.each([
  ["what was played here", true, [6, 7], true, "9 8 7 5"],
  ["the same with marks of the round", true, [0x106, 0x107], true, "9 8 7 5"],
  ["other cards", true, [8], false, "9 7 7 6 5"],
  ["fewer cards", true, [7], false, "9 8 7 6 5"],
  ["a refusal", true, [], false, "9 8 7 7 6 5"],
  ["a play that was made elsewhere", false, [0x107, 9], false, "8 7 6 5"],
])("goes by the server's report: %s", (_, playsHere, report, isKnown, hand) => {
  const state = handOf([5, 6, 7, 7, 8, 9]);
  state.check([7, 6]);
  if (playsHere) {
    expect(state.play()).toEqual([7, 6]);
    expect(look(state)).toBe("9 8 7 5");
  }
  // Known means equal in number and in low bytes to the waiting cards: 0x106 and 0x107 count as 6
  // and 7. For a report of 8, the played 7 and 6 return to 9 8 7 5 and the 8 goes, which leaves 9
  // 7 7 6 5.
  expect(state.report(report)).toBe(isKnown);
  expect(look(state)).toBe(hand);
  // The next report is about another play.
  expect([state.isWaiting, state.report([7])]).toEqual([false, false]);
});

it("keeps raised what the player had raised, when the table is cleared and built again", () => {
  const state = handOf([4, 5, 6, 7]);
  touch(state, "tap 7, tap 5");
  // The choice is kept when a hand that has cards is replaced. Going from the empty hand to the
  // next keeps nothing, so 7 and 5 aren't overwritten before they are looked up.
  state.set([]);
  state.set([7, 6, 5, 4]);
  expect(look(state)).toBe("7^ 6 5^ 4");
  state.set([]);
  state.set([7, 6, 5]);
  expect(look(state)).toBe("7 6 5");
});

it("forgets the finger when the cards move below it", () => {
  const state = handOf([4, 5, 6, 7]);
  touch(state, "press 4");
  // Building the hand anew lets the finger go: the slide then has no start and the lift no focus,
  // so neither raises a card.
  state.report([6]);
  touch(state, "slide 7, lift");
  expect(look(state)).toBe("7 5 4");
});
