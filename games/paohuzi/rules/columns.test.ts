/*
 * Tests how a hand is sorted into columns, which columns are locked, and where a dragged card may
 * land. The column styles of the Paohuzi and WHZ tables are run through the shared column
 * functions. Seeded shuffles make every run see the same hands. The drag tests go through one
 * helper, which turns a spot beside a column into a target and then moves the card.
 */
import { describe, expect, it } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { deck, POKER_SET } from "../../shared/zipai/cards";
import {
  type ColumnLayout,
  columnsXi,
  dropTarget,
  isGrey,
  isLocked,
  moveCard,
  slotPosition,
  takeOut,
} from "../../shared/zipai/columns";
import { PHZLogic } from "../../shared/zipai/logic";
import { PAOHUZI_COLUMNS, WHZ_COLUMNS } from "./columns";

describe("sorting a hand into columns", () => {
  // The expected columns show the order of forming. Pairs go before sets, so 2, 2 stays whole
  // although 1 and 3 are there. Sets go before runs, so 2 joins 7 and 10, and the run left over is
  // 3, 4, 5 rather than 2, 3, 4.
  it.each([
    {
      name: "twenty different cards",
      hand: POKER_SET,
      columns: [
        [17, 18, 19],
        [1, 2, 3],
        [20, 21, 22],
        [4, 5, 6],
        [23, 24, 25],
        [7, 8, 9],
        [10, 26],
      ],
      xi: 9,
    },
    {
      name: "pairs, which never join a set",
      hand: [1, 2, 2, 3, 5, 7, 7, 8, 9, 10, 10, 17, 17, 18, 21, 24, 24, 24, 24, 25],
      columns: [[17, 17, 1], [2, 2, 18], [3], [5, 21], [7, 7], [24, 24, 24, 24], [8, 9], [25], [10, 10]],
      xi: 12,
    },
    {
      name: "triples, sets and runs",
      hand: [1, 1, 1, 2, 3, 4, 5, 6, 7, 9, 10, 17, 18, 19, 20, 22, 23, 25, 26, 26],
      columns: [[1, 1, 1], [17, 18, 19], [2, 7, 10], [3, 4, 5], [20], [22, 23], [6], [9, 25], [26, 26]],
      xi: 12,
    },
    {
      name: "cards that have nothing in common",
      hand: [1, 3, 5, 7, 9, 18, 20, 22, 24, 26],
      columns: [[1], [18], [3], [20], [5], [22], [7], [24], [9], [26]],
      xi: 0,
    },
    {
      name: "more columns than a drag would make",
      hand: [1, 1, 1, 2, 4, 4, 5, 5, 6, 8, 17, 19, 20, 20, 21, 21, 23, 25, 25, 26],
      columns: [
        [1, 1, 1],
        [17],
        [2],
        [19],
        [20, 20],
        [4, 4],
        [21, 21],
        [5, 5],
        [6],
        [23],
        [8],
        [25, 25],
        [26],
      ],
      xi: 3,
    },
    { name: "no cards", hand: [], columns: [], xi: 0 },
  ])("sorts $name", ({ hand, columns, xi }) => {
    // Shuffling first shows that the columns depend on the cards alone and not on the order they
    // arrive in.
    const sorted = PAOHUZI_COLUMNS.group(shuffled(hand, seeded(3)));
    expect(sorted).toEqual(columns);
    expect(columnsXi(sorted, PAOHUZI_COLUMNS, new PHZLogic())).toBe(xi);
  });

  it("keeps small and big cards apart in the WHZ games", () => {
    // The runs use up 1 to 9 of both sizes. The two tens remain, and here they stand apart with
    // the big one first, where the Paohuzi style gives [10, 26].
    expect(WHZ_COLUMNS.group(POKER_SET).slice(-2)).toEqual([[26], [10]]);
    // Two cards with a gap, such as 2 and 4, also make a column in this style. The 21 stays alone
    // instead of joining the pair of 5s.
    expect(WHZ_COLUMNS.group([5, 5, 21, 2, 4, 18, 19, 9, 10])).toEqual([
      [18, 19],
      [2, 4],
      [5, 5],
      [21],
      [9, 10],
    ]);
  });

  it("counts the same hu-xi however often it is asked", () => {
    // One logic object serves both counts, so anything the first left behind in it would show in
    // the second.
    const logic = new PHZLogic();
    const columns = WHZ_COLUMNS.group([5, 5, 3, 3, 3]);
    expect([1, 2].map(() => columnsXi(columns, WHZ_COLUMNS, logic))).toEqual([2, 2]);
  });

  it("neither loses nor invents a card", () => {
    const random = seeded(11);
    for (let round = 0; round < 300; round++) {
      // The size runs from 0 to 21 and starts over, so 300 rounds try each size at least 13 times,
      // the empty hand included.
      const hand = shuffled(deck(), random).slice(0, round % 22);
      for (const style of [PAOHUZI_COLUMNS, WHZ_COLUMNS]) {
        const columns = style.group(hand);
        // The copy matters: sort works in place and would reorder the hand before the second style
        // gets it. Sorting numbers as text does no harm, as both sides are sorted alike.
        expect(columns.flat().sort()).toEqual([...hand].sort());
        // The 0 covers the empty hand, for which Math.max alone would give -Infinity.
        expect(Math.max(0, ...columns.map((column) => column.length))).toBeLessThanOrEqual(4);
      }
    }
  });
});

describe("locked columns", () => {
  it("locks three equal cards and what the server locks, but nothing in the WHZ games", () => {
    const three = [5, 5, 5];
    expect([isLocked(three, PAOHUZI_COLUMNS), isLocked([5, 5], PAOHUZI_COLUMNS)]).toEqual([true, false]);
    // Three cards of one number aren't enough: the 21 is the big card, so they aren't equal.
    expect(isLocked([5, 5, 21], PAOHUZI_COLUMNS)).toBe(false);
    // A card turns grey for either of two reasons: its column is locked, or it is in the list
    // given last.
    expect([isGrey(5, three, PAOHUZI_COLUMNS), isGrey(4, [4, 6], PAOHUZI_COLUMNS, [4])]).toEqual([
      true,
      true,
    ]);
    // The list greys single cards, so the 6 beside a listed 4 keeps its colour.
    expect(isGrey(6, [4, 6], PAOHUZI_COLUMNS, [4])).toBe(false);
    // Four equal cards stay below the locksFrom of 5, and greysLocked is off, so even a listed
    // card isn't grey.
    expect([isLocked([5, 5, 5, 5], WHZ_COLUMNS), isGrey(4, [4], WHZ_COLUMNS, [4])]).toEqual([false, false]);
  });
});

describe("dropping a card", () => {
  const layout: ColumnLayout = {
    rowSpace: 100,
    colSpace: 100,
    direction: "centred",
    cardHeight: 120,
    draggedHeight: 287,
  };
  /** Drags the card at `from` and releases it `dx` beside the centre of column `col`, at height `y`. */
  const drop = (columns: number[][], from: [number, number], col: number, dx: number, y: number) => {
    const place = { col: from[0], row: from[1] };
    // Measured from the slot's own centre, so the cases needn't know where a centred layout puts
    // its columns. With a colSpace of 100, a dx of 50 is the middle of a gap.
    const x = slotPosition(layout, { col, row: 0 }, columns.length, layout.cardHeight).x + dx;
    const target = dropTarget(columns, PAOHUZI_COLUMNS, layout, place, { x, y }, x);
    // Without a target the undefined is passed on, which is how the cases recognise a refused
    // drop.
    return target && moveCard(columns, place, target);
  };
  // Holds a column of each sort the cases need: a plain one, a locked one, a lone card and a full
  // one of four.
  const hand = [[1, 2, 3], [5, 5, 5], [7], [8, 9, 10, 26]];
  // Only the first column has two cards: many(3) is [[1, 2], [3], [4]]. Taking the 2 leaves the
  // number of columns as it was, while taking a lone card frees a column.
  const many = (count: number) => Array.from({ length: count }, (_, i) => (i === 0 ? [1, 2] : [i + 2]));

  // In each case `from` is column and row, and `at` is column, dx and height. Rows count from the
  // bottom, so a height of 50 puts the card at index 0 and 400 puts it last. A column that loses
  // its only card disappears.
  it.each([
    {
      why: "below another card",
      from: [2, 0],
      at: [0, 0, 50],
      columns: [
        [7, 1, 2, 3],
        [5, 5, 5],
        [8, 9, 10, 26],
      ],
    },
    {
      why: "between two cards",
      from: [2, 0],
      at: [0, 20, 160],
      columns: [
        [1, 7, 2, 3],
        [5, 5, 5],
        [8, 9, 10, 26],
      ],
    },
    {
      why: "above the top card",
      from: [2, 0],
      at: [0, 0, 400],
      columns: [
        [1, 2, 3, 7],
        [5, 5, 5],
        [8, 9, 10, 26],
      ],
    },
    { why: "onto a locked column", from: [2, 0], at: [1, 0, 160], columns: undefined },
    { why: "onto a full column", from: [2, 0], at: [3, 0, 160], columns: undefined },
    {
      why: "from row 0 onto row 2 of its own",
      from: [0, 0],
      at: [0, 0, 260],
      columns: [[2, 1, 3], ...hand.slice(1)],
    },
    { why: "on top of its own", from: [0, 0], at: [0, 0, 400], columns: [[2, 3, 1], ...hand.slice(1)] },
    { why: "down its own", from: [0, 2], at: [0, 0, 50], columns: [[3, 1, 2], ...hand.slice(1)] },
    {
      why: "low into a gap",
      from: [0, 0],
      at: [1, 50, 100],
      columns: [[2, 3], [5, 5, 5], [1], [7], [8, 9, 10, 26]],
    },
    { why: "alone into the gap beside it", from: [2, 0], at: [2, 50, 100], columns: hand },
    { why: "beyond the right end", from: [0, 1], at: [3, 80, 200], columns: [[1, 3], ...hand.slice(1), [2]] },
    {
      why: "beyond the left end",
      from: [3, 3],
      at: [0, -80, 200],
      columns: [[26], ...hand.slice(0, 3), [8, 9, 10]],
    },
  ])("$why", ({ from, at, columns }) => {
    expect(drop(hand, from as [number, number], ...(at as [number, number, number]))).toEqual(columns);
  });

  it("makes no twelfth column", () => {
    // The 1 stays behind, so a new column would be the twelfth. With ten columns the same drag is
    // allowed and makes the eleventh.
    expect(drop(many(11), [0, 1], 10, 80, 100)).toBeUndefined();
    expect(drop(many(10), [0, 1], 9, 80, 100)).toHaveLength(11);
    // Between two columns the card joins the first one that reaches there.
    expect(drop(many(11), [0, 1], 4, 50, 100)).toHaveLength(11);
    // With no room for a new column, the 2 goes into column 4, below the 6.
    expect(drop(many(11), [0, 1], 4, 50, 100)?.[4]).toEqual([2, 6]);
    // A lone card gives up its own column, so it may open a new one and the total stays at eleven.
    expect(drop(many(11), [1, 0], 4, 50, 100)?.map((column) => column.length)).toEqual([
      2,
      ...Array(10).fill(1),
    ]);
    // Sorting can give more than eleven columns. Of thirteen, twelve remain once the lone card is
    // lifted, still too many for a new one, so the card joins a neighbour.
    expect(drop(many(13), [1, 0], 4, 50, 100)).toHaveLength(12);
  });

  it("takes cards out and leaves the others where they are", () => {
    const columns = [["5", "5", "21"], ["9"], ["5", "4"]];
    // Number reads the card from each entry, as the columns hold strings here. Two 5s are asked
    // for, so the third one stays in the last column. The emptied column of the 9 goes, and
    // `taken` follows the columns rather than the order asked for.
    expect(takeOut(columns, [5, 9, 5], Number)).toEqual({
      columns: [["21"], ["5", "4"]],
      taken: ["5", "5", "9"],
    });
  });
});
