/*
 * Times `chooseCards` on the opening turn of fifty rounds, dealt ahead from a fixed seed and taken
 * in rotation.
 */
import { bench } from "vitest";
import { seeded } from "../../shared/random";
import { roomWith } from "../rules/fixtures";
import { deal } from "../rules/round";
import { chooseCards } from "./bot";

const random = seeded(1);
const rounds = Array.from({ length: 50 }, () => deal(roomWith(), random));
let next = 0;

bench("a bot's first lead", () => {
  chooseCards(rounds[next++ % rounds.length]!, random);
});
