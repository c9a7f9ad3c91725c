/*
 * Plays short three-handed rounds of PDK through the state functions and compares the whole
 * outcome of each. Every state derives from one starting state by spreading, so that no case
 * disturbs another. Moves go through afterMove as a server message would, and the results are read
 * back with movesOf, usefulRanks and hintsOf.
 */
import { expect, it } from "vitest";
import { nobodysTurn } from "#client/table/clocks";
import { isBeaten } from "#games/shared/poker/table/shedding-state";
import { cardsOf, plainRules } from "../rules/fixtures";
import { rankOf } from "../rules/plays";
import { pdkRules } from "../rules/turn";
import { afterMove, hintsOf, movesOf, type PdkState, usefulRanks } from "./state";

const [four, five, six] = cardsOf("456") as [number, number, number];

const begun: PdkState = {
  room: { ...plainRules, mustBeat: false } as PdkState["room"],
  phase: "playing",
  own: 1,
  seats: [[four, six], [], []].map((hand) => ({ hand, left: 2, last: null, bet: 0, isShutOut: false })),
  banker: 1,
  standing: [],
  owner: 0,
  next: 1,
  turn: nobodysTurn,
  must: undefined,
  played: [],
  rest: 0,
  times: 0,
  isHigh: false,
};
/**
 * The turn goes round 1, 2, 3, 1. Calling it without cards is a pass, since afterMove then gets an
 * empty list.
 */
const play = (state: PdkState, index: number, ...out_card_data: number[]) => ({
  ...state,
  ...afterMove(state, { index, cur_user: (index % 3) + 1, out_card_data, left_time: 15 }),
});
const lasts = ({ seats }: PdkState) => seats.map(({ last }) => last);

// After two passes the turn is back at chair 1, whose own play is gone while the passes still show
// as empty lists. Only the next lead turns them into null.
it("leaves the passes on the table until whoever has won the trick leads", () => {
  const won = play(play(play(begun, 1, four), 2), 3);
  expect(lasts(won)).toEqual([null, [], []]);
  expect(won.standing).toEqual([]);
  expect(lasts(play(won, 1, six))).toEqual([[six], null, null]);
});

it("offers what the player can press, and knows when nothing beats the standing play", () => {
  const answered = play(play(play(begun, 1, four), 2, five), 3);
  expect([movesOf(answered), isBeaten(answered, pdkRules)]).toEqual([["buyao", "tishi", "chupai"], false]);
  expect(usefulRanks(answered)).toEqual(new Set([rankOf(six)]));
  const [two] = cardsOf("2");
  // The six that is left can't beat a two. There are no offers then, and usefulRanks gives null
  // rather than an empty set.
  const beaten = play(play(play(begun, 1, four), 2, two!), 3);
  expect([movesOf(beaten), isBeaten(beaten, pdkRules)]).toEqual([["buyao"], true]);
  expect(usefulRanks(beaten), "the hand stays as it is").toBeNull();

  const betting: PdkState = { ...begun, phase: "betting", turn: { ...nobodysTurn, chairs: [1] } };
  expect(movesOf(betting)).toEqual(["bujiabei", "jiabei"]);
  expect(movesOf({ ...betting, isHigh: true })).toEqual(["bujiabei", "jiabei", "chaojijiabei"]);
});

// With one card at the next player, single cards are offered from the highest down: A before K on
// a 9. Pairs keep their rising order, and the bomb comes last either way.
it.each([
  ["9", 1, "7 K A 55 4444", ["A", "K", "4444"]],
  ["9", 2, "7 K A 55 4444", ["K", "A", "4444"]],
  ["88", 1, "7 K AA 99", ["99", "AA"]],
  ["", 1, "7 K 55", ["55", "K", "7", "5"]],
  ["", 2, "7 K 55", ["55", "7", "K", "5"]],
])("hints on %j, with %i cards at the next player, from %s at %j", (standing, left, hand, hints) => {
  const state: PdkState = {
    ...begun,
    standing: cardsOf(standing),
    seats: begun.seats.map((seat, i) => (i ? { ...seat, left } : { ...seat, hand: cardsOf(hand) })),
  };
  const faces = (cards: readonly number[]) => cards.map((card) => card % 16);
  expect(hintsOf(state).map(({ cards }) => faces(cards))).toEqual(hints.map((text) => faces(cardsOf(text))));
});
