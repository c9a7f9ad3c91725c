import { pack52 } from "../../shared/poker/cards";
import { BIG_JOKER, SMALL_JOKER } from "./kinds";

/** So many full packs with jokers, for tests and benchmarks. */
export const packs = (count: number): number[] =>
  Array.from({ length: count }, () => [...pack52(), SMALL_JOKER, BIG_JOKER]).flat();
