/*
 * Times the hints and the search for the richest order on a hundred shuffled hands of 18 cards,
 * the same in each run because the seed is fixed.
 */
import { bench } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { deck } from "./room";
import { richestOrder } from "./sorting";
import { hintsFor } from "./turn";

const random = seeded(1);
const hands = Array.from({ length: 100 }, () => shuffled(deck, random).slice(0, 18));
let next = 0;
/**
 * Wraps around after the last hand.
 */
const hand = () => hands[next++ % hands.length]!;
const rules = { K510Color: 1, siDai: 3 };

bench(
  "hints for a full hand against a single three",
  () => void hintsFor({ hand: hand(), standing: [3], room: rules }),
);
bench("the richest extraction order of a full hand", () => void richestOrder(hand()));
