/*
 * Times the hint search on one hand of 46 cards, for a lead and against a single three; the fixed
 * seed keeps the hand equal between runs.
 */
import { bench } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { seeded, shuffled } from "../../shared/random";
import { getHints } from "./dtz-logic";
import { describePlay } from "./plays";
import { packs } from "./testing";

const params = { jiFuPai: 4, keDaiPai: 1 };
const hand = shuffled(packs(4), seeded(1)).slice(0, 46);
const single = describePlay(cardsOf("3"), params)!;

bench("hints for a lead, 46 cards", () => void getHints(hand, {}, params));
bench("hints against a single, 46 cards", () => void getHints(hand, single, params));
