/*
 * Times `offersFor` on an empty table, taking 100 seeded full hands in turn so that no single hand
 * decides the result.
 */
import { bench } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { dealOf } from "./room";
import { offersFor } from "./turn";

const random = seeded(1);
const { deck, handSize } = dealOf({ is_liu67: 1 });
const hands = Array.from({ length: 100 }, () => shuffled(deck, random).slice(0, handSize));
let next = 0;

bench("leads of a full hand", () => {
  offersFor({ hand: hands[next++ % hands.length]!, standing: [] });
});
