/*
 * Plays scripted answers through the opening of a round and checks the state they lead to. A
 * string such as "1- 0+" is folded through afterAnswer, one answer at a time, from a fresh opening
 * whose king is seat 1. Order matters, because each answer is stored under whichever question is
 * open at that moment.
 */
import { expect, it } from "vitest";
import {
  Answer,
  afterAnswer,
  askedIn,
  lastWords,
  type Opening,
  opened,
  BBTZGameTablestatus as Status,
  sealsOf,
  stakesOf,
  wantBoth,
} from "./opening";

/** Seat 1 holds the joker. Each answer is a seat and what it says. */
const said = (answers: string, status: number = Status.KING_SHOOT) =>
  (answers.match(/\d[+-]/g) ?? []).reduce(
    (opening, [seat, sign]) => afterAnswer(opening, Number(seat), sign === "+" ? Answer.YES : Answer.NO),
    { ...opened(status), king: 1 },
  );

// A row holds the answers, the status reached, the seats still to answer and the banker, -1 while
// nobody banks. In the last row seats 2 and 0 both say yes; the search starts at king + 1, so seat
// 2 banks although seat 0 answered first.
it.each([
  ["", Status.KING_SHOOT, [1], -1],
  ["1+", Status.DOU_DAO, [0, 2], 1],
  ["1+ 2-", Status.DOU_DAO, [0], 1],
  ["1+ 2- 0-", Status.OUT_CARD_START, [], 1],
  ["1+ 2- 0+", Status.LEI_DAO, [1], 1],
  ["1+ 2- 0+ 1-", Status.OUT_CARD_START, [], 1],
  ["1-", Status.BACK_SHOOT, [0, 2], -1],
  ["1- 0+", Status.BACK_SHOOT, [2], -1],
  ["1- 0- 2-", Status.OVER, [], -1],
  ["1- 0+ 2-", Status.DOU_DAO, [1, 2], 0],
  // Of two the next one after the joker banks.
  ["1- 0+ 2+", Status.DOU_DAO, [0, 1], 2],
])("after %j the round stands at %i and waits for %j", (answers, status, asked, banker) => {
  const opening = said(answers);
  expect([opening.status, askedIn(opening), opening.banker]).toEqual([status, asked, banker]);
});

it("deals when everybody has said whether they hammer", () => {
  expect(askedIn(said("0+ 2-", Status.HAMMER))).toEqual([1]);
  expect(said("0+ 2- 1-", Status.HAMMER).status).toBe(Status.DEAL);
});

it("keeps at each seat what was said last, and a seal for each yes", () => {
  // Seat 2 banks here, and seat 1's 陡 opens LEI_DAO for it. That answer is still open, so
  // lastWords falls back to its 反枪.
  const opening = said("1- 0+ 2+ 0- 1+");
  const words = [0, 1, 2].map((seat) => lastWords(opening, seat));
  expect(words).toEqual([
    { text: "不陡", isBold: false },
    { text: "陡", isBold: true },
    { text: "反枪", isBold: true },
  ]);
  const seals = ({ said, banker }: Opening) => said.map((one, seat) => sealsOf(one, seat, banker));
  // Two have said 反枪, and one banks.
  expect([wantBoth(opening), seals(opening)]).toEqual([true, [[], ["陡"], ["枪"]]]);
  expect(wantBoth(said("1- 0- 2+"))).toBe(false);
  // Who hammers is forgotten when the cards come, but for the seal.
  expect(lastWords({ ...said("0+ 2- 1-", Status.HAMMER), status: Status.KING_SHOOT }, 0)).toBeNull();
});

it("settles with whoever banks, or has surrendered", () => {
  expect(stakesOf(said("1- 0- 2+ 0+ 1- 2+"))).toMatchObject({
    banker: 2,
    dou: [true, false, false],
    counterDou: true,
    backShot: true,
  });
  // With nobody banking, banker stays -1 and stakesOf puts king, seat 1, in its place.
  expect(stakesOf(said("1- 0- 2-"))).toMatchObject({ banker: 1, backShot: false });
});
