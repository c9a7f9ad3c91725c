/*
 * Checks how scores, hours and days of the room log are written, and how one player's day is
 * summed up. Matches from the fixtures go through matchOf, which puts the best score first, and
 * then to totalsOf, which relies on that order to find the winner.
 */
import { describe, expect, it } from "vitest";
import { onError } from "#engine";
import { matchWith, playersWith } from "./fixtures";
import { amountText, baseScoreText, dayBack, gainText, hourText, matchOf, totalsOf } from "./room-log";

describe("texts", () => {
  // 0.1 + 0.2 - 0.3 leaves about 5.6e-17. Rounded to cents that is a whole 0, so it gets no
  // decimals.
  it.each([
    [12.5, "12.50", "+12.5"],
    [-3, "−3", "−3"],
    [0, "0", "+0"],
    [0.1 + 0.2, "0.30", "+0.3"],
    [0.1 + 0.2 - 0.3, "0", "+0"],
    [-1_234_567.89, "−1234567.89", "−1234567.89"],
  ])("of a score of %d: %s in a sum, %s for a player", (score, sum, gain) => {
    expect([amountText(score), gainText(score)]).toEqual([sum, gain]);
  });

  it.each([
    [0.29, "0.29底分"],
    [1, "1底分"],
    [0, ""],
  ])("of a base score of %d", (difen, text) => expect(baseScoreText(difen)).toBe(text));

  it.each([
    [9, 5, "9:05"],
    [21, 30, "21:30"],
    [0, 0, "0:00"],
  ])("of %d hours and %d minutes", (hours, minutes, text) =>
    expect(hourText(new Date(2027, 2, 1, hours, minutes).getTime() / 1000)).toBe(text),
  );
});

it.each([
  [0, "2027/3/1", 1],
  [1, "2027/2/28", 28],
  [6, "2027/2/23", 23],
])("a day %d days ago lasts from midnight to midnight", (back, text, date) => {
  // With `back` 6, Date is given day -5 of March and carries it over to February 23.
  const day = dayBack(new Date(2027, 2, 1, 0, 30).getTime(), back);
  expect(day.text).toBe(text);
  expect(new Date(day.stime * 1000)).toEqual(new Date(2027, date === 1 ? 2 : 1, date));
  expect(day.etime - day.stime).toBe(86_399);
});

describe("a player's day", () => {
  const totals = (uid: number, ...scores: number[][]) =>
    totalsOf(
      scores.map((one) => matchOf(matchWith(one))),
      uid,
    );

  it("counts what was won as the first of the best, and nothing where all are equal", () => {
    // 5 + 3 + 0 - 2 makes 6. The sort keeps equal scores in their order, so of 3, 3, -6 only the
    // first player has a win.
    expect(totals(100_001, [5, -5], [3, 3, -6], [0, 0], [-2, 2])).toEqual({ played: 4, won: 2, score: 6 });
    expect(totals(100_002, [5, -5], [3, 3, -6], [0, 0], [-2, 2])).toEqual({ played: 4, won: 1, score: 0 });
  });

  it("takes outcomes that are read already, and lives with those that can't be", () => {
    onError(() => {});
    const content = { players: playersWith(-1, 1), log_data_id: 3 };
    // The content "{" fails to parse and leaves a match without players, which still counts as
    // played.
    const [read, broken] = [matchOf(matchWith([], { content })), matchOf(matchWith([], { content: "{" }))];
    expect(read).toMatchObject({ log_data_id: 3, players: [{ score: 1 }, { score: -1 }] });
    expect(totalsOf([read, broken], 100_002)).toEqual({ played: 2, won: 1, score: 1 });
  });
});
