import { describe, expect, it } from "vitest";
import { PHZSubGame } from "#protocol/const";
import { seeded, shuffled } from "../../shared/random";
import { deck } from "../../shared/zipai/cards";
import { bot, playRound, simplePlayer } from "../../shared/zipai/testing/players";
import { roomOf } from "../rules/room";
import { waysOf } from "./paohuzi";

describe("a bot", () => {
  it.each([
    ["BOPI", 0.43],
    ["CDPHZ", 0.33],
    ["HYLHQ", 0.5],
    ["YYWHZ", 0.2],
  ] as const)(
    "wins more than both others of %s, who play their loneliest card and take every peng",
    (name, share) => {
      const random = seeded(3);
      const room = roomOf(PHZSubGame[name], 3, {});
      const { weights, sorted } = waysOf(room);
      const rounds = 150;
      const wins = [0, 0];
      for (let i = 0; i < rounds; i++) {
        const seat = i % 3;
        const players = [0, 1, 2].map((other) => (other === seat ? bot(weights) : simplePlayer(sorted)));
        const { win } = playRound(room.terms, shuffled(deck(), random), Math.floor(i / 3) % 3, players);
        if (win) wins[Number(win.seat !== seat)]!++;
      }
      expect(wins[0]! / rounds).toBeGreaterThan(share);
      expect(wins[0]).toBeGreaterThan(wins[1]!);
    },
  );
});
