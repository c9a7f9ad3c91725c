/*
 * Times the card searches on one 36-card hand, mostly against a tractor of trumps, with hand and
 * tractor built while the module loads so that this work stays out of the timings.
 */
import { bench } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { followHint } from "./follow-hint";
import { findTractors } from "./forms";
import { orderOf } from "./order";
import { legalPlays, suggestPlay } from "./play";
import { packOf, sdhRoom } from "./room";

// The banker of a three-player game holds 36 cards, the most that anybody ever has to look through.
const order = orderOf(sdhRoom(4), 0x30);
/**
 * The fixed seed deals the same hand on each run, which keeps the timings comparable.
 */
const hand = shuffled(packOf(order.room), seeded(7)).slice(0, 36);
const trumps = packOf(order.room).filter((card) => order.rankOf(card) >= 0x40);
const tractor = findTractors(order, trumps, 3)[0]!;

bench("hint for a full hand on a tractor", () => void followHint(order, hand, tractor));
bench("suggested play for a full hand on a tractor", () => void suggestPlay(order, hand, tractor));
bench("suggested lead of a full hand", () => void suggestPlay(order, hand, []));
bench("is there only one legal play?", () => {
  // Destructuring takes no more than two plays, enough to tell whether there is a choice.
  const [, second] = legalPlays(order, hand, tractor);
  return void second;
});
bench("the order of a round", () => void orderOf(order.room, 0x20));
