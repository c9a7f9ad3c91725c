/*
 * Checks the arranging of thirteen cards step by step, from a loose hand and from a
 * recommendation, and the patterns that the buttons offer. Steps can be chained from one shared
 * start because each returns an arrangement and leaves the old one as it was. Cards are mostly
 * compared by rank alone, which keeps the expected values readable.
 */
import { describe, expect, it } from "vitest";
import { Arrangement } from "./arrangement";
import { cardsOf } from "./fixtures";
import { groupOf, Place } from "./groups";
import { patternsIn } from "./patterns";
import { rankOf, SSSLogicType } from "./rows";

const { back, middle, front } = Place;
/**
 * An empty slot stays undefined, so gaps in a row show up in the expected lists.
 */
const ranks = (cards: readonly (number | undefined)[]) => cards.map((card) => card && rankOf(card));
const groups = (...rows: string[]) => rows.map((row) => groupOf(cardsOf(row)));

describe("arranging by hand", () => {
  // Written highest first, as the hand is sorted, so places can be counted off here: 0 and 1 are
  // the aces, 12 is the two.
  const cards = cardsOf("A♠ A♥ K♠ K♥ Q♠ Q♥ 9♣ 8♣ 7♦ 6♦ 5♦ 3♣ 2♦");
  const start = Arrangement.ofHand(cards);
  /** Places the cards at these places of the hand, row after row. */
  const filled = (...steps: [0 | 1 | 2, number[]][]) =>
    steps.reduce((arrangement, [place, from]) => arrangement.place(place, from), start);

  // The order in which places are named doesn't matter: cards go in by hand order, so 4, 0, 1, 2,
  // 3 puts A A K in front, and a king and a queen stay behind. With one gap only the first of two
  // cards moves. A full row gives back the very same object.
  it("fills a row from its first empty slot and leaves the rest in the hand", () => {
    const full = start.place(front, [4, 0, 1, 2, 3]);
    expect(ranks(full.rows[front]!)).toEqual([14, 14, 13]);
    expect(ranks(full.hand)).toEqual([13, 12, 12, 9, 8, 7, 6, 5, 3, 2]);
    const gap = full.takeBack(front, 0);
    expect(ranks(gap.rows[front]!)).toEqual([undefined, 14, 13]);
    expect(ranks(gap.place(front, [1, 2]).rows[front]!)).toEqual([13, 14, 13]);
    expect(gap.clear(front).hand).toEqual(start.hand);
    expect(full.place(front, [0])).toBe(full);
  });

  // Each step counts places in what the step before has left over. Once the aces and the two are
  // gone, 0 to 3 are K K Q Q and 9 is the three.
  it("marks both rows of a pair that stands the wrong way round, and sends nothing then", () => {
    // A pair of aces in front, two pairs in the middle, a straight at the back.
    const right = filled([front, [0, 1, 12]], [middle, [0, 1, 2, 3, 9]], [back, [0, 1, 2, 3, 4]]);
    expect(right.groups.map(({ cardsType }) => cardsType)).toEqual([
      SSSLogicType.SHUN,
      SSSLogicType.TWO_PAIRS,
      SSSLogicType.DOUBLE,
    ]);
    expect(right.isReady).toBe(true);
    const wrong = right.switchRows();
    expect(wrong.outOfOrder).toEqual([true, true, false]);
    expect(wrong.isReady).toBe(false);
    // An incomplete row is read as no cards at all, so its kind is ERROR whatever still lies in
    // it.
    const open = right.takeBack(back, 2);
    expect(open.isReady).toBe(false);
    expect(open.groups[back]).toEqual({ cards: [], cardsType: SSSLogicType.ERROR });
  });

  // Button 1 offers two pairs, here A K, A Q and K Q, and the fourth press wraps round to the
  // first. Placing cards forgets the button. Button 7 has no offer in this hand, so pressing it
  // returns the same object.
  it("cycles through the offers of a button and starts again after another one", () => {
    const raised = (arrangement: Arrangement) => arrangement.raised;
    const first = start.press(1);
    expect(raised(first)).toEqual([0, 1, 2, 3]);
    expect(raised(first.press(1))).toEqual([0, 1, 4, 5]);
    expect(raised(first.press(1).press(1))).toEqual([2, 3, 4, 5]);
    expect(raised(first.press(1).press(1).press(1))).toEqual([0, 1, 2, 3]);
    expect(raised(first.press(0).press(0))).toEqual([2, 3]);
    expect(raised(first.press(1).press(0).press(1))).toEqual([0, 1, 2, 3]);
    expect(first.place(back, first.raised)).toMatchObject({ raised: [] });
    expect(start.press(7)).toBe(start);
  });
});

describe("a recommended arrangement", () => {
  const given = groups("Q♠ Q♥ Q♦ 2♣ 2♦", "9♠ 9♥ 3♦ 3♣ K♠", "A♠ K♥ 4♦");

  it("stays as it came until a card changes its row", () => {
    const start = Arrangement.ofGroups(given);
    expect(ranks(start.rows[middle]!)).toEqual([9, 9, 3, 3, 13]);
    // A swap within one row must keep the given groups themselves, hence `toBe`.
    expect(start.swap(front, 0, front, 2).groups).toBe(given);
    // The four in front changes places with the king in the middle. Slots aren't sorted again, but
    // the kinds are now read from the cards: a pair of kings in front, below 9 9 3 3 4.
    const changed = start.swap(front, 2, middle, 4);
    expect(ranks(changed.rows[front]!)).toEqual([14, 13, 13]);
    expect(changed.groups[front]!.cardsType).toBe(SSSLogicType.DOUBLE);
    expect(changed.isReady).toBe(true);
    // The back row keeps one pair, the middle row gets two.
    const wrong = start.swap(back, 0, middle, 4).swap(back, 1, middle, 0);
    expect([wrong.outOfOrder, wrong.isReady]).toEqual([[true, true, false], false]);
  });

  // Special rows are shown from low to high, so back slot 0 is a two and front slot 2 the ace. The
  // back row becomes A Q Q Q 2, which counts as three of a kind once the given kind is dropped.
  it("loses a special hand with the first card that changes its row", () => {
    const special = [{ ...given[0]!, cardsType: SSSLogicType.LIU_DUI_BAN }, given[1]!, given[2]!];
    const start = Arrangement.ofGroups(special);
    expect(start.isReady).toBe(true);
    expect(start.swap(back, 0, front, 2).groups[back]!.cardsType).toBe(SSSLogicType.THREE);
  });

  // The swap gives both rows A K 9 5 4 in different suits; only a stronger middle row would be out
  // of order.
  it("accepts equal middle and back rows", () => {
    const equal = Arrangement.ofGroups(groups("A♠ K♥ 9♦ 5♣ 4♠", "A♥ K♦ 9♣ 5♠ 3♠", "8♠ 7♥ 4♦"));
    expect(equal.swap(middle, 4, front, 2).isReady).toBe(true);
  });

  // The second swap undoes the first, but the recommendation is gone by then, so the rows are
  // really compared. A 2 3 4 5 beats the straight up to the king unless it counts as the smallest.
  it("follows the room's order of straights", () => {
    const rows = groups("A♥ 2♦ 3♣ 4♠ 5♠", "K♠ Q♥ J♦ 10♣ 9♠", "8♠ 7♥ 2♥");
    const ready = (a5Smallest: boolean) =>
      Arrangement.ofGroups(rows, { a5Smallest }).swap(back, 3, front, 2).swap(back, 3, front, 2).isReady;
    expect([ready(false), ready(true)]).toEqual([true, false]);
  });
});

describe("patterns in a hand", () => {
  const offers = (hand: string) => patternsIn(cardsOf(hand)).map((offers) => offers.length);

  // Each number counts the offers of one button. A three isn't offered as a pair too, and two
  // threes make no full house. Four of a kind needs a fifth card. Six pairs give 15 twos of pairs,
  // and six cards in each of two suits give 6 + 6 flushes.
  it.each([
    // pairs, two pairs, threes, straights, flushes, full houses, fours, straight flushes, fives
    ["A♠ A♥ A♦ K♠ K♥", [1, 0, 1, 0, 0, 1, 0, 0, 0]],
    ["A♠ A♥ A♦ K♠ K♥ K♦", [0, 0, 2, 0, 0, 0, 0, 0, 0]],
    ["A♠ A♥ A♦ A♣", [0, 0, 0, 0, 0, 0, 0, 0, 0]],
    ["A♠ A♥ A♦ A♣ 2♠", [0, 0, 0, 0, 0, 0, 1, 0, 0]],
    ["A♠ 2♥ 3♦ 4♣ 5♠ 6♠ 6♥", [1, 0, 0, 3, 0, 0, 0, 0, 0]],
    ["2♥ 4♥ 6♥ 8♥ 10♥ Q♥ 2♠ 4♠ 6♠ 8♠ 10♠ Q♠ 3♣", [6, 15, 0, 0, 12, 0, 0, 0, 0]],
    ["10♥ J♥ Q♥ K♥ A♥ A♠", [1, 0, 0, 1, 1, 0, 0, 1, 0]],
  ])("%s", (hand, counts) => expect(offers(hand)).toEqual(counts));

  it("lists the lowest straight first and the highest groups first", () => {
    // The fourth list holds the straights. An ace that starts one still has rank 14.
    const [, , , straights] = patternsIn(cardsOf("A♠ 2♥ 3♦ 4♣ 5♠ 6♠"));
    expect(straights!.map(ranks)).toEqual([
      [14, 2, 3, 4, 5],
      [2, 3, 4, 5, 6],
    ]);
    expect(patternsIn(cardsOf("2♥ 2♠ K♦ K♣"))[0]!.map(ranks)).toEqual([
      [13, 13],
      [2, 2],
    ]);
  });
});
