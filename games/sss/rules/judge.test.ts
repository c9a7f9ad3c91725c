/*
 * Checks which layouts `judge` accepts for a hand and which reason it gives otherwise. Rows are
 * written as text split by bars; accepted ones are compared by kind, refused ones by message.
 */
import { expect, it } from "vitest";
import { cardsOf } from "./fixtures";
import { judge } from "./judge";
import { SSSLogicType } from "./rows";

const HAND = "K♠ K♥ K♦ 9♠ 9♥ | A♥ 2♠ 3♣ 4♣ 5♦ | Q♠ Q♦ 4♥";
/**
 * Six pairs and a two; the jacks are split between back and middle row, since a special hand is
 * read from all its cards together.
 */
const PAIRS = "A♠ A♥ K♠ K♥ J♠ | J♦ 9♣ 9♦ 5♠ 5♥ | 3♠ 3♦ 2♣";

it.each<[what: string, held: string, laid: string, outcome: string | SSSLogicType[], room?: object]>([
  ["rows in order", HAND, HAND, [SSSLogicType.HU_LU, SSSLogicType.SHUN, SSSLogicType.DOUBLE]],
  ["a front row above the middle one", HAND, "K♠ K♥ K♦ 9♠ 9♥ | 2♠ 3♣ 4♣ 4♥ 5♦ | Q♠ Q♦ A♥", "倒水，无法展示"],
  [
    "the back and the middle row the wrong way round",
    HAND,
    "A♥ 2♠ 3♣ 4♣ 5♦ | K♠ K♥ K♦ 9♠ 9♥ | Q♠ Q♦ 4♥",
    "倒水，无法展示",
  ],
  ["a card twice", HAND, "K♠ K♥ K♦ 9♠ 9♥ | A♥ 2♠ 3♣ 4♣ 5♦ | Q♠ Q♠ 4♥", "这不是您手里的牌"],
  ["a better card", HAND, "K♠ K♥ K♦ 9♠ 9♥ | A♥ 2♠ 3♣ 4♣ 5♦ | Q♠ Q♦ Q♥", "这不是您手里的牌"],
  ["a card too few", HAND, "K♠ K♥ K♦ 9♠ 9♥ | A♥ 2♠ 3♣ 4♣ 5♦ | Q♠ Q♦", "这不是您手里的牌"],
  ["rows of other sizes", HAND, "K♠ K♥ K♦ 9♠ 9♥ | Q♠ Q♦ 4♥ | A♥ 2♠ 3♣ 4♣ 5♦", "头道3张，中道和尾道各5张"],
  ["a fourth row", HAND, `${HAND} |`, "头道3张，中道和尾道各5张"],
])("%s", (_, held, laid, outcome) => {
  // The bar at the end of the last case gives an empty fourth row: the cards still match the hand,
  // so only the row sizes can refuse it.
  const rows = laid.split("|").map((row) => cardsOf(row.trim()));
  const judged = judge(cardsOf(held.replaceAll(" |", "")), { rows, isSpecial: false }, {});
  expect(typeof judged === "string" ? judged : judged.map(({ cardsType }) => cardsType)).toEqual(outcome);
});

it("takes a special hand for what its cards make, and no other for one", () => {
  // The hand is made from the rows themselves, so the check for foreign cards can't decide the
  // outcome.
  const claim = (held: string) => {
    const rows = held.split(" | ").map(cardsOf);
    return judge(rows.flat(), { rows, isSpecial: true }, {});
  };
  expect(claim(PAIRS)).toMatchObject([{ cardsType: SSSLogicType.LIU_DUI_BAN }, {}, {}]);
  expect(claim(HAND)).toBe("不是特殊牌型");
});
