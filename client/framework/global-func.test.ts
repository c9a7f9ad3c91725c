/*
 * Tables of inputs and exact texts for the amounts, names, captions and times that `GlobalFunc`
 * writes. The rows sit at the limits where a unit, a cut or a padding changes.
 */
import { describe, expect, it } from "vitest";
import { GlobalFunc } from "./global-func";

describe("gold", () => {
  // Each row holds the amount, then `formatGold`, then `formatGold2`. 12,345,678 is 1234.5678万:
  // the first keeps four characters, 1234, the second one decimal, 1234.5. Negative amounts are
  // below every unit and stay plain digits.
  it.each([
    [9999, "9999", "9999"],
    [10_000, "1万", "1万"],
    [10_099, "1万", "1万"],
    [10_500, "1.05万", "1万"],
    [12_345, "1.23万", "1.2万"],
    ["12345", "1.23万", "1.2万"],
    [120_345, "12.03万", "12万"],
    [123_456, "12.34万", "12.3万"],
    [1_234_567, "123.4万", "123.4万"],
    [12_345_678, "1234万", "1234.5万"],
    [99_999_999, "9999万", "9999.9万"],
    [100_000_000, "1亿", "1亿"],
    [250_000_000, "2.5亿", "2亿"],
    [-50_000, "-50000", "-50000"],
  ])("%s is written %s or %s", (amount, one, two) => {
    const { formatGold, formatGold2 } = GlobalFunc;
    expect([formatGold(amount), formatGold2(amount)]).toEqual([one, two]);
  });

  it("is written in groups where every coin counts", () => {
    expect([999, -1234, 1_234_567].map(GlobalFunc.formatGold3)).toEqual(["999", "1,234", "1,234,567"]);
  });
});

describe("labels", () => {
  // The limit is a width of 8: in the fourth row "abc湘江" takes 3 + 4 = 7, and 水 would make 9.
  it.each([
    ["橘子洲头", "橘子洲头"],
    ["橘子洲头人", "橘子洲头 ..."],
    ["abcdefghi", "abcdefgh ..."],
    ["abc湘江水a", "abc湘江 ..."],
    ["🀄🀄🀄a🀄", "🀄🀄🀄a ..."],
  ])("the name %s is shown as %s", (name, shown) => expect(GlobalFunc.trimName(name)).toBe(shown));

  it("have room for five characters of a name at seats", () =>
    expect(["常德牛肉粉", "爱吃辣的小明"].map(GlobalFunc.seatName)).toEqual(["常德牛肉粉", "爱吃辣的 ..."]));

  it("spread short captions to the width of long ones", () => {
    // The arrow keeps `map` from passing the index as `length`. 碰胡 lacks two characters and has
    // one gap, which gets 2 × 2 = 4 spaces.
    expect(["碰胡", "跑得快", "三人打筒", "牌"].map((text) => GlobalFunc.adaptionTxt(text))).toEqual([
      "碰    胡",
      "跑 得 快",
      "三人打筒",
      "牌",
    ]);
  });

  it("count down with days only while there are some", () => {
    expect([GlobalFunc.CDTime(90_061, 0), GlobalFunc.CDTime(3661, 0), GlobalFunc.CDTime(5, 5)]).toEqual([
      "1天01:01:01",
      "01:01:01",
      "",
    ]);
  });

  it("show a server's time as the device's", () => {
    // Built from local date parts, month 2 being March, so the expected text holds in any time
    // zone.
    const time = new Date(2027, 2, 5, 14, 5, 9).getTime() / 1000;
    expect(GlobalFunc.forMathAllTime(time)).toBe("2027-03-05 14:05:09");
  });
});
