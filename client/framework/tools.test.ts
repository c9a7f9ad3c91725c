/*
 * Checks how `Tools` writes scores, which picture addresses it refuses or rewrites, how it spaces
 * repeated loading, and how it measures distances.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { loadImagesWith, Node, Sprite } from "#engine";
import { startStage } from "#engine/testing";
import { Tools } from "./tools";

beforeEach(() => void startStage());

describe("score texts", () => {
  // Decimals are cut, not rounded: 0.009 is 90 ten-thousandths, less than one step of 100, and
  // becomes 0; 123456 is 12.3456万 and keeps 12.34.
  it.each([
    [0, "0"],
    [12.5, "12.5"],
    [1.13, "1.13"],
    [1.3, "1.3"],
    [0.05, "0.05"],
    [0.009, "0"],
    [-3, "-3"],
    [123.456, "123.4"],
    [1234.5, "1234"],
    [100000, "10万"],
    [123456, "12.34万"],
    [12345678, "1234万"],
    [123456789, "1.23亿"],
  ])("%d is read as %s", (value, text) => expect(Tools.getShowGold(value)).toBe(text));

  it("marks gains and leaves decimals out when asked", () => {
    expect([Tools.getShowGold(8, 1), Tools.getShowGold(-8, 1), Tools.getShowGold(8.5, false, true)]).toEqual([
      "+8",
      "-8",
      "8",
    ]);
  });
});

describe("remote pictures", () => {
  // After its first slash a path needs a word character or a hyphen, which rules out `//`. The
  // address with a space passes that pattern, but `URL` throws on it.
  it.each([
    ["https://heads.example/1.jpg", true],
    ["/heads/1.svg", true],
    ["//heads.example/1.jpg", false],
    ["http://heads.example/1.jpg", false],
    ["https://heads example/1.jpg", false],
    ["", false],
  ])("from %j: %s", async (address, loads) => {
    const sprite = new Node("head").addComponent(Sprite);
    const answer = new Promise((resolve) => Tools.setWechatHead(sprite, address, resolve));
    expect(await answer).toBe(loads);
  });

  it("are asked for by the address that the server gave, written as addresses are", async () => {
    const asked: string[] = [];
    loadImagesWith(async (address) => {
      asked.push(address);
      return { width: 1, height: 1 };
    });
    const sprite = new Node("head").addComponent(Sprite);
    await Tools.setWechatHead(sprite, "https://heads.example/a%2Fb%3D.png?n=湘");
    // `URL` writes 湘 as its UTF-8 bytes and leaves the escapes that are there alone, so `%2F` is
    // not escaped twice.
    expect(asked).toEqual(["https://heads.example/a%2Fb%3D.png?n=%E6%B9%98"]);
  });
});

it("a picture that can't be had is asked for less and less often", async () => {
  const { clock } = startStage();
  let asked = 0;
  loadImagesWith(async () => {
    asked++;
    throw new Error("It isn't there");
  });
  const told = vi.spyOn(console, "error").mockReturnValue();
  // Not awaited: while the sprite still wants this picture and loading fails, the call doesn't
  // end.
  void Tools.setWechatHead(new Node("head").addComponent(Sprite), "https://heads.example/gone.png");
  await clock.run(600_000);
  // The pauses double from 1 s to 32 s and then stay at 60 s, which makes about 15 attempts in
  // these ten minutes.
  expect(asked).toBeLessThan(20);
  told.mockRestore();
});

it("measures the way from Changsha to Beijing", () => {
  // Longitude goes before latitude; a precision of -1 allows a difference of less than 5 km.
  expect(Tools.getDistance(112.94, 28.23, 116.4, 39.9)).toBeCloseTo(1339, -1);
});
