/*
 * Measures how long offersFor takes for a lead, against a single and against a pair. The hands are
 * dealt once, from a fixed seed, so that runs can be compared.
 */
import { bench } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { seeded, shuffled } from "../../shared/random";
import { dealOf } from "./room";
import { dtzRules } from "./turn";

const rules = { jiFuPai: 4, keDaiPai: 1 };
const { deck, handSize } = dealOf(3, { ...rules, kouDiPai: 0 });
const random = seeded(1);
const hands = Array.from({ length: 100 }, () => shuffled(deck, random).slice(0, handSize));
/**
 * Shared by the three benches: it moves on with each call and wraps around after 100 hands.
 */
let next = 0;
const offers = (standing: readonly number[]) =>
  void dtzRules.offersFor({ hand: hands[next++ % hands.length]!, standing, room: rules });
const single = cardsOf("5");
const pair = cardsOf("5 5");

bench("offers for a lead, 46 cards", () => offers([]));
bench("offers against a single, 46 cards", () => offers(single));
bench("offers against a pair, 46 cards", () => offers(pair));
