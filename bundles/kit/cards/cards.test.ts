/*
 * Holds the names in the card atlases against the codes of the games' rules, so that a code
 * without a picture fails here.
 */
import { expect, it } from "vitest";
import { KINDS, MahjongTileCode } from "#games/mahjong/rules/tiles";
import { BIG_JOKER, pack52, SMALL_JOKER } from "#games/shared/poker/cards";
import { POKER_SET } from "#games/shared/zipai/cards";
import { mahjongTiles } from "./mahjong";
import { cardName } from "./names";
import { pokerCards } from "./poker";
import { zipaiCards } from "./zipai";

it("has a picture for every card that the games know", () => {
  const poker = [...pack52(), SMALL_JOKER, BIG_JOKER].map(cardName);
  expect(Object.keys(pokerCards)).toEqual(
    expect.arrayContaining([...poker, ...poker.map((name) => `s${name}`), "paimian", "s0x42", "s0x61"]),
  );
  // Zipai names must match exactly in each design and print: a surplus picture fails like a
  // lacking one. The poker and mahjong atlases may hold more.
  const zipai = [...POKER_SET, 255].map(cardName);
  for (const design of [0, 1, 2, 3, 4])
    for (const print of ["B", "S"] as const)
      expect(Object.keys(zipaiCards(design, print)).sort()).toEqual(
        [...zipai, ...zipai.map((name) => `s${name}`)].sort(),
      );
  // Tile names are decimal, unlike the cards' hexadecimal ones.
  const tiles = [...KINDS, ...Object.values(MahjongTileCode)].filter((code) => code > 0).map(String);
  expect(Object.keys(mahjongTiles)).toEqual(expect.arrayContaining(tiles));
});
