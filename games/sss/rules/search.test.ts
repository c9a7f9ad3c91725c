import { describe, expect, it } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { Arrangement } from "./arrangement";
import { deckFor } from "./deck";
import { cardsOf, ranksOf } from "./fixtures";
import { isSpecial } from "./groups";
import { readRow } from "./rows";
import { anyArrangement, recommend } from "./search";

const best = (hand: string) => recommend(cardsOf(hand))[0]!.map(({ cards }) => ranksOf(cards));

describe("recommended arrangements", () => {
  it.each([
    // Two full houses and a pair leave nothing to think about.
    ["A♠ A♥ A♦ K♠ K♥ Q♠ Q♥ Q♦ 9♠ 9♥ 5♠ 5♦ 2♣", ["AAA99", "QQQ55", "KK2"]],
    // Three aces in front are worth three points and leave two strong rows.
    ["A♠ A♥ A♦ K♠ J♠ 8♠ 6♠ 3♠ Q♣ 10♣ 7♣ 5♣ 2♣", ["KJ863", "QT752", "AAA"]],
    // Four of a kind is worth twice as much in the middle.
    ["9♠ 9♥ 9♦ 9♣ 3♠ 3♥ 3♦ 3♣ K♠ K♥ J♠ 10♥ 6♦", ["T9999", "63333", "KKJ"]],
    // A special hand comes before anything else.
    ["A♠ 2♥ 3♦ 4♣ 5♠ 6♥ 7♦ 8♣ 9♠ 10♥ J♦ Q♣ K♠", ["65432", "JT987", "AKQ"]],
  ])("%s", (hand, rows) => expect(best(hand)).toEqual(rows));

  it("are arrangements of the same cards that the dialog accepts, in rooms of any size and order", () => {
    const random = seeded(11);
    for (let deal = 0; deal < 20; deal++) {
      const hand = shuffled(deckFor(2 + (deal % 5)), random).slice(0, 13);
      const order = { a5Smallest: deal % 2 === 0 };
      const found = recommend(hand, order);
      expect(found.length).toBeGreaterThan(0);
      for (const groups of [...found, anyArrangement(hand, order)]) {
        expect(groups.flatMap(({ cards }) => cards).sort()).toEqual([...hand].sort());
        if (isSpecial(groups)) continue;
        // Typed in by hand, row by row, it must pass as well.
        const typed = groups.reduce(
          (arrangement, { cards }, place) => {
            const rest = [...arrangement.hand];
            const places = cards.map((card) => {
              const at = rest.indexOf(card);
              rest[at] = -1;
              return at;
            });
            return arrangement.place(place as 0 | 1 | 2, places);
          },
          Arrangement.ofHand(hand, order),
        );
        expect(typed.isReady).toBe(true);
        expect(typed.groups).toEqual(groups);
        expect(groups.map(({ cards }) => readRow(cards, order).kind)).toEqual(groups.map((g) => g.cardsType));
      }
    }
  });
});

it.each([
  [2, 52],
  [4, 52],
  [5, 65],
  [6, 78],
])("%i players play with %i cards", (players, size) => expect(deckFor(players)).toHaveLength(size));
