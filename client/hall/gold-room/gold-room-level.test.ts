/*
 * Pins the rules of a gold level, such as opening hours, gold range, shown crowd and the choice
 * among levels, by running the pure functions on built levels. Time, gold and random draws are all
 * handed in, so no clock or session is needed. The first group looks at one level at a time, the
 * second at five levels in ascending order, on which both choices rely.
 */
import { describe, expect, it } from "vitest";
import { levelWith, openAt } from "./fixtures";
import { isOpen, quickStart, rangeText, recommended, shownPeople, suits } from "./gold-room-level";

/** A time of some day on this device. */
const at = (time: string): number => {
  // Local time, because isOpen reads local hours. The 30 seconds show that a closing minute counts
  // to its end: 8:30:30 is still within 8:00 to 8:30.
  const [hour, minute] = time.split(":").map(Number);
  return new Date(2027, 0, 3, hour, minute, 30).getTime();
};
const NOON = at("12:00");

describe("a level", () => {
  // An end before its start runs past midnight. The last two rows can't be read: one fails to
  // parse, the other gives NaN minutes, so both count as always open.
  it.each<[hours: string | undefined, open: string[], closed: string[]]>([
    [undefined, ["0:00", "12:00"], []],
    [openAt(), ["12:00"], []],
    [openAt(["8:00", "8:30"]), ["8:00", "8:30"], ["7:59", "8:31", "20:15"]],
    [openAt(["8:30", "12:15"]), ["8:30", "9:00", "12:15"], ["8:29", "12:16"]],
    [openAt(["22:00", "02:00"]), ["22:00", "23:59", "0:00", "2:00"], ["2:01", "12:00", "21:59"]],
    [openAt(["8:00", "9:00"], ["20:00", "21:00"]), ["8:30", "20:30"], ["12:00"]],
    ["{", ["12:00"], []],
    ['{"tArr":[{"start":"early","end":"9:00"}]}', ["12:00"], []],
  ])("with the hours %s is open at %j and closed at %j", (gold_time_kaifang, open, closed) => {
    const level = levelWith(0, { ...(gold_time_kaifang !== undefined && { gold_time_kaifang }) });
    expect(open.map((time) => isOpen(level, at(time)))).toEqual(open.map(() => true));
    expect(closed.map((time) => isOpen(level, at(time)))).toEqual(closed.map(() => false));
  });

  // Amounts are cut, not rounded: 12,345,678 gives 1234.5万.
  it.each([
    [0, 60_000, "0~6万"],
    [10_000, 12_345_678, "1万~1234.5万"],
    [1_500_000, -1, "150万以上"],
    [5000, 0, "5000以上"],
  ])("from %i to %i gold says %s", (min, max, text) => {
    expect(rangeText(levelWith(0, { min, max }))).toBe(text);
  });

  it.each([
    [0, 100, 260],
    [1, 133, 148],
    [10, 151, 193],
    [1000, 2008, 5020],
  ])("with %i people shows from %i to %i", (count, least, most) => {
    // A grid of 60 first draws by 50 second ones reaches both extremes without chance. pop hands
    // out the last entry first, so that one picks the factor from 2 to 5.
    const shown = Array.from({ length: 3000 }, (_, i) => {
      const draws = [(i % 50) / 50, Math.floor(i / 50) / 60];
      return shownPeople(count, () => draws.pop()!);
    });
    expect([Math.min(...shown), Math.max(...shown)]).toEqual([least, most]);
  });
});

describe("the levels of a game", () => {
  const levels = [
    levelWith(0, { max: 60_000 }),
    levelWith(1, { min: 10_000, max: 300_000 }),
    levelWith(2, { min: 60_000, max: 1_500_000 }),
    levelWith(3, { min: 300_000, max: 0 }),
    levelWith(4, { min: 2_000_000, gold_time_kaifang: openAt(["1:00", "2:00"]) }),
  ];

  // Quick start needs gold strictly above min, so 10,000 stays on level 0 and 10,001 goes to level
  // 1. Level 3's max of 0 is no upper end for recommended, but quickStart takes only -1 as such,
  // hence none for 9,000,000.
  it.each<[gold: number, novice: number, best: number | undefined, quick: number | undefined]>([
    [0, 0, 0, undefined],
    [5000, 0, 0, 0],
    [10_000, 0, 1, 0],
    [10_001, 0, 1, 1],
    [200_000, 0, 2, 1],
    [300_000, 0, 3, 2],
    [200_000, 1, 0, 1],
    [9_000_000, 0, 3, undefined],
  ])("for %i gold (novice %i) recommend %s and start quickly on %s", (gold, novice, best, quick) => {
    expect(recommended(levels, { gold, novice }, NOON)?.params.lvl).toBe(best);
    expect(quickStart(levels, gold, NOON)?.params.lvl).toBe(quick);
  });

  it("are open to novices below, whatever they have been given", () => {
    // 62,000 is past level 0's max of 60,000, so only the novice flag lets the player in there.
    const fitting = (novice: number) => levels.map((level) => suits(level, { gold: 62_000, novice }));
    expect(fitting(1)).toEqual([true, true, true, false, false]);
    expect(fitting(0)).toEqual([false, true, true, false, false]);
  });

  it("count only while they are open", () => {
    const night = at("1:30");
    expect(recommended(levels, { gold: 9_000_000, novice: 0 }, night)).toBe(levels[4]);
    expect(quickStart(levels, 9_000_000, night)).toBe(levels[4]);
    expect(recommended([], { gold: 1, novice: 1 }, night)).toBeNull();
  });
});
