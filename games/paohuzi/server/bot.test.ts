import { describe, expect, it } from "vitest";
import { PHZSubGame } from "#protocol/const";
import { seeded, shuffled } from "../../shared/random";
import { deck } from "../../shared/zipai/cards";
import { bot, playRound, simplePlayer } from "../../shared/zipai/testing/players";
import { roomOf } from "../rules/room";
import { columnsOf, weightsOf } from "./paohuzi";

describe("a bot", () => {
  it.each(["BOPI", "CDPHZ", "HYLHQ", "YYWHZ"] as const)(
    "wins far more of %s than players who play their loneliest card and take every peng",
    (name) => {
      const random = seeded(3);
      const room = roomOf(PHZSubGame[name], 3, {});
      const player = bot(weightsOf(room));
      const simple = simplePlayer(columnsOf(room).group);
      const rounds = 120;
      const wins = [0, 0];
      for (let i = 0; i < rounds; i++) {
        const seat = i % 3;
        const players = [0, 1, 2].map((other) => (other === seat ? player : simple));
        const { win } = playRound(room.terms, shuffled(deck(), random), Math.floor(i / 3) % 3, players);
        if (win) wins[Number(win.seat !== seat)]!++;
      }
      const [own, others] = wins as [number, number];
      expect(own).toBeGreaterThan(1.6 * (others / 2));
    },
  );
});
