import { bench } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { seeded, shuffled } from "../../shared/random";
import { dealOf } from "./room";
import { hintsFor, offersFor } from "./turn";

const random = seeded(1);
const { deck, handSize } = dealOf({ is_liu67: 1 });
const hands = Array.from({ length: 100 }, () => shuffled(deck, random).slice(0, handSize));
const plane = cardsOf("5 5 5 6 6 6 7 8 9 10");
/** Triples everywhere: no hand has more choices. */
const triples = cardsOf(
  "6 6 6 7 7 7 8 8 8 9 9 9 10 10 10 J J J Q Q Q K K K A A A 2 2 2 5 5 5 joker joker joker",
);
let next = 0;

bench("leads of a full hand", () => {
  offersFor({ hand: hands[next++ % hands.length]!, standing: [] });
});
bench("hints for the worst hand against a plane", () => {
  hintsFor({ hand: triples, standing: plane });
});
