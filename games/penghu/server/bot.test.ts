/*
 * Plays 120 seeded rounds with one bot among three simple players and expects it to win more than
 * 35 percent of them and to end with more points than it lost. Points come from two places: calls
 * are paid during the round and collected by the witness, the result is added afterwards.
 */
import { expect, it } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { deck } from "../../shared/zipai/cards";
import { paymentsFor } from "../../shared/zipai/round/payments";
import type { ZipaiRound } from "../../shared/zipai/round/round";
import type { Witness } from "../../shared/zipai/round/witness";
import { bot, playRound, silent, simplePlayer } from "../../shared/zipai/testing/players";
import { groupHand } from "../rules/columns";
import { resultOf } from "../rules/result";
import { penghuRoom } from "../rules/room";
import { PENGHU_WEIGHTS } from "./penghu";

it("a bot earns more than players who play their loneliest card and take every peng", () => {
  const random = seeded(3);
  const room = penghuRoom(4, { qiangzhihu: 1 });
  const simple = simplePlayer(groupHand);
  let [won, earned] = [0, 0];
  const rounds = 120;
  for (let i = 0; i < rounds; i++) {
    // The bot's seat turns with each round and the third argument of `playRound` every four, so 16
    // rounds go through each combination of the two.
    const seat = i % 4;
    let round: ZipaiRound | undefined;
    const witness: Witness = {
      ...silent,
      called(of, _, made, __, middle) {
        earned += paymentsFor(round!, of, made, middle)[seat]!;
      },
    };
    const players = [0, 1, 2, 3].map((other) => (other === seat ? bot(PENGHU_WEIGHTS) : simple));
    // `called` needs the running round to work out payments, and this is where it gets it.
    const look = (now: ZipaiRound) => {
      round = now;
    };
    const over = playRound(room.terms, shuffled(deck(), random), (i >> 2) % 4, players, { witness, look });
    won += Number(over.win?.seat === seat);
    earned += resultOf(room, over, 0, [0, 0, 0, 0]).points[seat]!;
  }
  expect(won / rounds).toBeGreaterThan(0.35);
  expect(earned / rounds).toBeGreaterThan(0);
});
