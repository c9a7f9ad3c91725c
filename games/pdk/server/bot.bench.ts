import { bench } from "vitest";
import { seeded } from "../../shared/random";
import { roomOf } from "../rules/room";
import { deal } from "../rules/round";
import { chooseCards } from "./bot";

const random = seeded(1);
const rounds = Array.from({ length: 50 }, () => deal(roomOf(), random));
let next = 0;

bench("a bot's first lead", () => {
  chooseCards(rounds[next++ % rounds.length]!, random);
});
