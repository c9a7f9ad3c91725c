import { describe, expect, it } from "vitest";
import { seeded, shuffled } from "../random";
import { deck, POKER_SET } from "./cards";
import { CardGroupType as T } from "./codes";
import { type HuResult, PHZLogic } from "./logic";

/** The search by the book: every order of every group, nothing remembered. Fit for small hands only. */
function searchEverything(
  logic: PHZLogic,
  cards: readonly number[],
): Pick<HuResult, "max_xi" | "max_hu_groups"> {
  const left = new Map(POKER_SET.map((card) => [card, cards.filter((c) => c === card).length]));
  const has = (card: number) => left.get(card) ?? 0;
  const needPair = cards.length % 3 === 2;
  const path: NonNullable<HuResult["max_hu_groups"]> = [];
  let best: typeof path | undefined;
  let max = -1;
  const step = (total: number, pairTaken: boolean) => {
    const attempt = (typ: T, ...group: [number, ...number[]]) => {
      for (const card of group) left.set(card, has(card) - 1);
      const { xi } = logic.push_groups(path, typ, ...group);
      step(total + xi, pairTaken || typ === T.T_DUI);
      logic.pop_groups(path);
      for (const card of group) left.set(card, has(card) + 1);
    };
    for (const c of POKER_SET) {
      if (has(c) === 0) continue;
      const n = logic.value(c);
      const o = logic.othercard(c);
      if (needPair && !pairTaken && has(c) === 2) attempt(T.T_DUI, c, c);
      if (has(c) === 3) attempt(T.T_CAN, c, c, c);
      if (has(c) === 4) attempt(T.T_TI, c, c, c, c);
      if (n <= 8) {
        if (has(c + 1) && has(c + 2)) attempt(n === 1 ? T.T_JU123 : T.T_JU, c, c + 1, c + 2);
        if (logic.can_2710 === 1 && n === 2 && has(c + 5) && has(c + 8)) attempt(T.T_JU2710, c, c + 5, c + 8);
        if (logic.can_1510 === 1 && n === 1 && has(c + 4) && has(c + 9)) attempt(T.T_JU1510, c, c + 4, c + 9);
      }
      if (has(c) === 2 && has(o)) attempt(T.T_JU, c, c, o);
      if (has(c) === 1 && has(o) >= 2) attempt(T.T_JU, c, o, o);
    }
    if ([...left.values()].every((copies) => copies === 0) && total > max) {
      max = total;
      best = structuredClone(path);
    }
  };
  step(0, false);
  return { max_xi: max, max_hu_groups: best };
}

describe("hu search", () => {
  it.each([
    { cards: [], xi: 0, groups: [] },
    { cards: [1, 2, 3, 17, 18, 19], xi: 9, groups: [T.T_JU123, T.T_JU123] },
    { cards: ["2", "7", "10"], xi: 3, groups: [T.T_JU2710] },
    { cards: [1, 1, 1], xi: 6, groups: [T.T_CAN] },
    { cards: [3, 3, 19], xi: 0, groups: [T.T_JU] },
    { cards: [3, 3], xi: 0, groups: [T.T_DUI] },
    { cards: [9, 9, 9, 9, 25, 25, 25, 25], xi: 21, groups: [T.T_TI, T.T_TI] },
  ])("splits $cards for $xi", ({ cards, xi, groups }) => {
    const result = new PHZLogic().judgeHu(cards);
    expect(result).toMatchObject({ hu: true, yx_hu_flag: true, max_xi: xi, max_left_cards: [] });
    expect(result.max_hu_groups?.map(({ typ }) => typ)).toEqual(groups);
  });

  it.each([[[11]], [[1, 2, 3, 255, 255, 255]], [[9, 10, 11]], [[1, 2, 4]], [[3, 3, 4, 4, 5]]])(
    "finds no split of %j",
    (cards) => {
      expect(new PHZLogic().judgeHu(cards)).toEqual({
        hu: false,
        max_xi: -1,
        max_hu_groups: undefined,
        max_left_cards: undefined,
        yx_hu_flag: false,
      });
    },
  );

  it("forms 2-7-10 and 1-5-10 only when told to", () => {
    const logic = new PHZLogic();
    expect(logic.judgeHu([17, 21, 26]).hu).toBe(false);
    Object.assign(logic, { can_2710: 0, can_1510: 1 });
    expect(logic.judgeHu([17, 21, 26]).max_xi).toBe(6);
    expect(logic.judgeHu([2, 7, 10]).hu).toBe(false);
  });

  it("finds what trying everything finds, group for group", () => {
    const random = seeded(7);
    // Few numbers, so that the cards can go together in many ways.
    const dense = [1, 2, 3, 5, 7, 10].flatMap((n) => [n, n, n, n, n + 16, n + 16, n + 16, n + 16]);
    let splits = 0;
    for (let round = 0; round < 1500; round++) {
      const logic = Object.assign(new PHZLogic(), { can_1510: round % 2, jiang_card: round % 11 });
      const from = round % 3 ? dense.slice(0, 16 + 8 * (round % 5)) : deck().slice(0, 28);
      const cards = shuffled(from, random).slice(0, 5 + (round % 5));
      const expected = searchEverything(logic, cards);
      expect(logic.judgeHu(cards), cards.join()).toMatchObject(expected);
      if (expected.max_xi >= 0) splits++;
    }
    expect(splits).toBeGreaterThan(100);
  });
});

describe("hu-xi", () => {
  it.each([
    [[17, 17], 0],
    [[17, 17, 17, 17], 12],
    [[1, 1, 1, 1], 9],
    [[17, 17, 17], 6],
    [["3", "3", "3"], 3],
    [[1, 1, 1, 5], 3],
    [[3, 1, 2], 3],
    [[1, 2, 3, 5], 3],
    [[5, 1, 2, 3], 0],
    [[26, 18, 23], 6],
    [[2, 2, 7], 0],
    [[2, 7, 26], 0],
    [[4, 5, 6], 0],
  ])("a column %j counts %i", (column, xi) => expect(new PHZLogic().getHuXi(column)).toBe(xi));

  it("counts a column 1-5-10 only in a room that plays it", () => {
    const columns = [
      [1, 5, 10],
      [21, 17, 26],
    ];
    const inRoom = (params?: object) =>
      columns.map((column) => new PHZLogic(() => ({ params })).getHuXi(column));
    expect(inRoom({ can_1510: 1 })).toEqual([3, 6]);
    expect(inRoom({ can_1510: 0 })).toEqual([0, 0]);
    expect(inRoom()).toEqual([0, 0]);
  });

  it("gives one short column of a WHZ hand a point in each pass", () => {
    const logic = new PHZLogic();
    const pass = (...columns: number[][]) => {
      logic.yywhzHu = 0;
      return columns.map((column) => logic.getWHZHuXi(column));
    };
    expect(pass([2, 2, 7], [5, 5, 9], [3, 3, 3], [2, 7])).toEqual([1, 0, 1, 0]);
    expect(pass([2, 7, 10], [18, 26], [4, 4])).toEqual([1, 1, 0]);
    expect(pass([2], [2, 23], [7, 4, 2], [4, 4, 4, 4], [1, 2, 3], [9, 9])).toEqual([0, 0, 0, 1, 0, 1]);
  });

  it("raises groups of the number after the jiang card", () => {
    const logic = Object.assign(new PHZLogic(), { jiang_card: 10 });
    const xi = (typ: T, card: number) => logic.push_groups([], typ, card, card, card).xi;
    expect([T.T_LONG, T.T_PAO, T.T_CAN, T.T_PENG].map((typ) => [xi(typ, 1), xi(typ, 17)])).toEqual([
      [12, 24],
      [9, 18],
      [6, 12],
      [3, 6],
    ]);
    expect([xi(T.T_WEI, 1), xi(T.T_TI, 17), xi(T.T_CAN, 2)]).toEqual([3, 12, 3]);
  });
});
