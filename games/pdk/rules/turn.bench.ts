/*
 * Times offersFor, once leading and once following, on a hundred hands dealt ahead from a fixed
 * seed. Shuffling thus stays out of the timing; both benches draw on one counter that wraps
 * around.
 */
import { bench } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { dealOf } from "./room";
import { offersFor } from "./turn";

const random = seeded(1);
const rules = { threeWithOne: true, fourWithThree: true, threeAces: true, splitBombs: true };
const { deck, handSize } = dealOf(1);
const hands = Array.from({ length: 100 }, () => shuffled(deck, random).slice(0, handSize));
let next = 0;
const hand = () => hands[next++ % hands.length]!;

bench("leads of a full hand", () => {
  offersFor({ hand: hand(), standing: [], room: rules });
});
bench("answers to a triple with two", () => {
  offersFor({ hand: hand(), standing: [0x03, 0x13, 0x23, 0x04, 0x05], room: rules });
});
