/*
 * Measures how long the bot takes to choose a card in a three-player BOPI room.
 */
import { bench } from "vitest";
import { PHZSubGame } from "#protocol/const";
import { seeded, shuffled } from "../../shared/random";
import { deck } from "../../shared/zipai/cards";
import { ZipaiRound } from "../../shared/zipai/round/round";
import { chooseCard, sightOf } from "../../shared/zipai/server/bot";
import { silent } from "../../shared/zipai/testing/players";
import { roomOf } from "../rules/room";
import { weightsOf } from "./paohuzi";

const room = roomOf(PHZSubGame.BOPI, 3, {});
const random = seeded(1);
/**
 * The rounds are dealt and started out here, so that only the choice is timed. Those without a
 * player after the start are dropped, since nobody has to choose a card in them.
 */
const rounds = Array.from({ length: 50 }, () => {
  const round = new ZipaiRound(room.terms, shuffled(deck(), random), 0, silent);
  round.start();
  return round;
}).filter(({ player }) => player !== null);
let next = 0;

bench("a bot's first card", () => {
  chooseCard(sightOf(rounds[next++ % rounds.length]!, 0), room.terms, weightsOf(room));
});
