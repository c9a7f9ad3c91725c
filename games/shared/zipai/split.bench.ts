/*
 * Times bestSplit, counting of the cards included, on 20 different cards and on ten pairs; a pair
 * is allowed, since 20 leaves 2 when divided by 3.
 */
import { bench, describe } from "vitest";
import { countCards } from "./cards";
import { groupXi } from "./groups";
import { bestSplit, shapesOf } from "./split";

describe("hu search of 20 cards", () => {
  const form = { shapes: shapesOf("pair", "triple", "quad", "run", "mixed", "2710"), xi: groupXi };
  const search = (cards: readonly number[]) => () => void bestSplit(countCards(cards), true, form);
  bench("all different", search([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26]));
  bench("many ways", search([1, 1, 2, 2, 3, 3, 4, 4, 5, 5, 17, 17, 18, 18, 19, 19, 20, 20, 21, 21]));
});
