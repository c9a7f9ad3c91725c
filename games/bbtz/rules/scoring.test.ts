/*
 * Checks the deal, the end of a round and its settlement for three seats, with the two who do not
 * bank playing as one side. Card points decide through scoreSides which side wins; scoreRound
 * turns a winner and the stakes into points for each seat, which add up to zero in every row here.
 */
import { expect, it } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { companyOf, deck, handSizes } from "./room";
import { scoreRound, scoreSides } from "./scoring";

const plain = { isZhuDou: 0, isShuangJin: 0 };
const nobody = [false, false, false];

it("deals all 53 cards, the short hand to another seat in each round", () => {
  expect([0, 1, 2, 3].map(handSizes)).toEqual([
    [17, 18, 18],
    [18, 17, 18],
    [18, 18, 17],
    [17, 18, 18],
  ]);
  expect([new Set(deck).size, 17 + 18 + 18]).toEqual([53, 53]);
});

// The list holds the seats that are out. One of the others being out is not enough, and the
// partner is 3 - banker - seat: for seat 0 that is 3 - 1 - 0 = 2.
it("ends when the banker is out, or both others are, who lead for each other", () => {
  const { isOver, partnerOf } = companyOf(1);
  expect([[], [0], [1], [2, 0]].map(isOver)).toEqual([false, false, true, true]);
  expect([0, 1, 2].map(partnerOf)).toEqual([2, undefined, 0]);
});

// In the first row the banker's 锤 doubles both stakes to 2. Seat 1's 陡 and the answer to it double
// that seat's twice more, to 8, so the banker wins 8 + 2 = 10. With 助抖 seat 2 pays 8 as well.
it.each([
  [
    "one 陡 and its answer",
    { hammered: [true, false, false], dou: [false, true, false], counterDou: true },
    true,
    plain,
    [10, -8, -2],
  ],
  [
    "the same with 助抖",
    { hammered: [true, false, false], dou: [false, true, false], counterDou: true },
    true,
    { ...plain, isZhuDou: 1 },
    [16, -8, -8],
  ],
  ["a surrender after a 锤", { hammered: [true, false, false] }, false, plain, [-4, 2, 2]],
  ["锤 of another", { hammered: [false, false, true] }, false, plain, [-3, 1, 2]],
  ["反枪 that wins", { hammered: nobody, backShot: true }, true, { ...plain, isShuangJin: 1 }, [4, -2, -2]],
  ["反枪 that loses", { hammered: nobody, backShot: true }, false, { ...plain, isShuangJin: 1 }, [-2, 1, 1]],
])("settles %s", (_, stakes, bankerWins, options, points) =>
  expect(scoreRound({ banker: 0, ...stakes }, bankerWins, options)).toEqual(points),
);

// Seat 0 banks. A 5 counts 5, a 10 or a K counts 10, and points left in hand go to the side that
// is out. The second and third rows both end 50 to 50, and there the side that is out wins: first
// the banker with 35 + 15, then the others.
it.each([
  [{ banker: 40, others: 45 }, [[], cardsOf("5 10"), []], { banker: 15, others: 0 }, true],
  [{ banker: 35, others: 50 }, [[], cardsOf("5 10"), []], { banker: 15, others: 0 }, true],
  [{ banker: 50, others: 35 }, [cardsOf("5 K"), [], []], { banker: 0, others: 15 }, false],
  [{ banker: 60, others: 40 }, [cardsOf("3"), [], []], { banker: 0, others: 0 }, true],
])("counts %o and what is left in hands for the side that is out", (taken, hands, chaoScore, bankerWins) =>
  expect(scoreSides(taken, hands, 0)).toEqual({ chaoScore, bankerWins }),
);
