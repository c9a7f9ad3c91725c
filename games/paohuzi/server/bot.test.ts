/*
 * Checks the shared bot with the rules of several variants. One part plays whole rounds against
 * simple players and compares wins; the other looks at what a bot is allowed to know of laid
 * groups.
 */
import { describe, expect, it } from "vitest";
import { PHZSubGame } from "#protocol/const";
import { seeded, shuffled } from "../../shared/random";
import { deck } from "../../shared/zipai/cards";
import { CardGroupType } from "../../shared/zipai/codes";
import { ZipaiRound } from "../../shared/zipai/round/round";
import { sightOf } from "../../shared/zipai/server/bot";
import { bot, playRound, silent, simplePlayer } from "../../shared/zipai/testing/players";
import { roomOf } from "../rules/room";
import { columnsOf, weightsOf } from "./paohuzi";

describe("a bot", () => {
  it.each(["BOPI", "CDPHZ", "HYLHQ", "YYWHZ"] as const)(
    "wins far more of %s than players who play their loneliest card and take every peng",
    (name) => {
      // A fixed seed deals the same decks in each run, so the outcome doesn't vary by chance.
      const random = seeded(3);
      const room = roomOf(PHZSubGame[name], 3, {});
      const player = bot(weightsOf(room));
      const simple = simplePlayer(columnsOf(room).group);
      const rounds = 120;
      const wins = [0, 0];
      for (let i = 0; i < rounds; i++) {
        const seat = i % 3;
        const players = [0, 1, 2].map((other) => (other === seat ? player : simple));
        // The bot's seat changes each round and the banker every third, so nine rounds pair each
        // seat with each banker. In round 5 the bot has seat 2 and the banker is seat 1.
        const { win } = playRound(room.terms, shuffled(deck(), random), Math.floor(i / 3) % 3, players);
        // wins[0] is the bot's and wins[1] belongs to both others. Drawn rounds count for nobody.
        if (win) wins[Number(win.seat !== seat)]!++;
      }
      const [own, others] = wins as [number, number];
      // Half of others is what one simple player wins on average. If they win 40 together, the bot
      // needs more than 32.
      expect(own).toBeGreaterThan(1.6 * (others / 2));
    },
  );

  it("sees which cards the others have taken, but not those that lie face down", () => {
    const { terms } = roomOf(PHZSubGame.YJGHZ, 3, { is_hide_wai_liu: 1 });
    const round = new ZipaiRound(terms, deck(), 0, silent);
    const melds = [
      { typ: CardGroupType.T_WEI, cards: [5, 5, 5] },
      { typ: CardGroupType.T_PENG, cards: [6, 6, 6] },
    ];
    round.seats[1] = { ...round.seats[1]!, melds };
    // Seat 1 sees its own hidden 5s, while seat 2 sees only the peng of 6s.
    expect([1, 2].map((seat) => sightOf(round, seat).open)).toEqual([
      [5, 5, 5, 6, 6, 6],
      [6, 6, 6],
    ]);
  });
});
