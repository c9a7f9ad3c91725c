/*
 * Measures how long `QFLogic` takes to find hints for 30 cards against triples with riders, for
 * random hands and for one made of ten triples.
 */
import { bench } from "vitest";
import { pack52 } from "../../shared/poker/cards";
import { cardsOf } from "../../shared/poker/notation";
import { seeded, shuffled } from "../../shared/random";
import { QFLogic } from "./logic";
import { describePlay } from "./patterns";

/**
 * A fixed seed deals the same hundred hands in every run, so that timings can be compared.
 */
const random = seeded(1);
const hands = Array.from({ length: 100 }, () => shuffled([...pack52(), ...pack52()], random).slice(0, 30));
const logic = new QFLogic();
/**
 * All benches share this counter, and the remainder by 100 starts the hands over.
 */
let next = 0;
/**
 * Describing the last play is part of the measured time.
 */
const answer = (hand: number[], last: number[]) => void logic.getResult(hand, last, describePlay(last));

const three = cardsOf("3 3 3 4 5");
const plane = cardsOf("3 3 3 4 4 4 5 6 7 8");
const longPlane = cardsOf("3 3 3 4 4 4 5 5 5 6 7 8 9 10 J");
/** Triples everywhere: no hand of this size has more choices. */
const triples = cardsOf("4 4 4 5 5 5 6 6 6 7 7 7 8 8 8 9 9 9 10 10 10 J J J Q Q Q K K K");

bench("hints for a full hand against a three with two", () => answer(hands[next++ % hands.length]!, three));
bench("hints for a full hand against a plane of two", () => answer(hands[next++ % hands.length]!, plane));
bench("hints for a full hand against a plane of three", () =>
  answer(hands[next++ % hands.length]!, longPlane),
);
bench("the worst hand against a plane of two", () => answer(triples, plane));
bench("the worst hand against a plane of three", () => answer(triples, longPlane));
