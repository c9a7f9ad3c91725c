/*
 * Checks rowsOf against 300 shuffled hands for each of three settings of jiFuPai. The generator is
 * seeded with jiFuPai, so a failing hand comes back on the next run.
 */
import { expect, it } from "vitest";
import { rankOf } from "#games/shared/poker/ranks";
import { cellsOf } from "#games/shared/poker/table/hand-groups";
import { seeded, shuffled } from "#games/shared/random";
import { dealOf } from "../rules/room";
import { rowsOf } from "./hand";

/** The most cards that a phone shows beside each other so that each can be read and hit. */
const WIDEST = 27;

it.each([3, 4, 5])("lays a hand so that no set is torn apart, and few ranks: 牌数 %i", (jiFuPai) => {
  const room = { jiFuPai, keDaiPai: 0 };
  const random = seeded(jiFuPai);
  const { deck, handSize } = dealOf(3, { ...room, kouDiPai: 0 });
  let split = 0;
  for (let i = 0; i < 300; i++) {
    // Odd passes take a full hand, even ones anything from 1 card up, so that hands on both sides
    // of the limit of 23 are laid.
    const size = i % 2 ? handSize : 1 + Math.floor(random() * handSize);
    const groups = rowsOf(room)(shuffled(deck, random).slice(0, size));
    const cards = groups.flatMap((group) => group.cards);
    const rows = cellsOf(groups).map(({ row }) => row);
    const [upper, lower] = [0, 1].map((row) => cards.filter((_, at) => rows[at] === row));
    expect(cards).toHaveLength(size);
    expect(rows.includes(1)).toBe(size > 23);
    expect(Math.max(upper!.length, lower!.length)).toBeLessThanOrEqual(WIDEST);
    // With one row `lower` is empty, and the 0 keeps `most` below every rank. Equal values mean
    // that one rank lies in both rows.
    const [least, most] = [Math.min(...upper!.map(rankOf)), Math.max(0, ...lower!.map(rankOf))];
    expect(least).toBeGreaterThanOrEqual(most);
    split += Number(least === most);
  }
  // breakOf counts a torn rank like 4 cards too many or too few, so tearing can still be the
  // cheapest break. It may happen in fewer than one hand in five.
  expect(split).toBeLessThan(60);
});
