/*
 * Times `recommend` on a hundred seeded hands of thirteen cards, dealt before the measurement and
 * taken in turn.
 */
import { bench } from "vitest";
import { pack52 } from "../../shared/poker/cards";
import { seeded, shuffled } from "../../shared/random";
import { recommend } from "./search";

const random = seeded(1);
const hands = Array.from({ length: 100 }, () => shuffled(pack52(), random).slice(0, 13));
let next = 0;

bench("recommended arrangements of a hand", () => {
  recommend(hands[next++ % hands.length]!);
});
