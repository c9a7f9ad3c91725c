import { expect, it } from "vitest";
import { nobodysTurn } from "#client/table/clocks";
import { isBeaten } from "#games/shared/poker/table/shedding-state";
import { cardsOf, plainRules } from "../rules/fixtures";
import { pdkRules } from "../rules/turn";
import { afterMove, movesOf, type PdkState } from "./state";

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
const play = (state: PdkState, index: number, ...out_card_data: number[]) => ({
  ...state,
  ...afterMove(state, { index, cur_user: (index % 3) + 1, out_card_data, left_time: 15 }),
});
const lasts = ({ seats }: PdkState) => seats.map(({ last }) => last);

it("leaves the passes on the table until whoever has won the trick leads", () => {
  const won = play(play(play(begun, 1, four), 2), 3);
  expect(lasts(won)).toEqual([null, [], []]);
  expect(won.standing).toEqual([]);
  expect(lasts(play(won, 1, six))).toEqual([[six], null, null]);
});

it("offers what the player can press, and knows when nothing beats the standing play", () => {
  const answered = play(play(play(begun, 1, four), 2, five), 3);
  expect([movesOf(answered), isBeaten(answered, pdkRules)]).toEqual([["buyao", "tishi", "chupai"], false]);
  const [two] = cardsOf("2");
  const beaten = play(play(play(begun, 1, four), 2, two!), 3);
  expect([movesOf(beaten), isBeaten(beaten, pdkRules)]).toEqual([["buyao"], true]);

  const betting: PdkState = { ...begun, phase: "betting", turn: { ...nobodysTurn, chairs: [1] } };
  expect(movesOf(betting)).toEqual(["bujiabei", "jiabei"]);
  expect(movesOf({ ...betting, isHigh: true })).toEqual(["bujiabei", "jiabei", "chaojijiabei"]);
});
