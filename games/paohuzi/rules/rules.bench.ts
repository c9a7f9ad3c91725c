/*
 * Measures how long the search for wins and waits takes on one hand that is ready and on many
 * random ones, all by the same rules with piao hu on.
 */
import { bench, describe } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { deck } from "../../shared/zipai/cards";
import { byXi, findDiscardWaits, findHu, findWaits } from "../../shared/zipai/hu";
import { paohuziRules } from "./rules";

describe("a seat's hand", () => {
  const rules = paohuziRules(14, { is_piao_hu: 1 });
  // One card short: 20 and 21 wait for the 22 that the first measurement offers.
  const ready = {
    hand: [17, 18, 19, 2, 7, 10, 18, 23, 26, 4, 5, 6, 5, 6, 7, 3, 3, 19, 20, 21],
    melds: [],
  };
  // The fixed seed gives every run the same 200 hands, so timings can be compared.
  const random = seeded(1);
  const dealt = Array.from({ length: 200 }, () => ({
    hand: shuffled(deck(), random).slice(0, 20),
    melds: [],
  }));
  let next = 0;

  bench("hu", () => {
    findHu(ready, rules, { card: 22, from: "drawn" });
  });
  bench("waits of a ready hand", () => {
    findWaits(ready, byXi(rules));
  });
  bench("waits of a dealt hand", () => {
    // Goes round the hands, so no single deal decides the result.
    findWaits(dealt[next++ % dealt.length]!, byXi(rules));
  });
  bench("waits after each card that can be played", () => {
    findDiscardWaits({ ...ready, hand: [...ready.hand, 9] }, rules, byXi(rules));
  });
});
