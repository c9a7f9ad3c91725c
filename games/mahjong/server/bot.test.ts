/*
 * Tests a bot's single choices on hands written with `sight`, and its play over whole rounds on a
 * `DryTable`. There a chair answers in one of two ways: through `answerFor`, where the bot
 * chooses, or through `play.plain`, which gives a simple legal answer.
 */
import { describe, expect, it } from "vitest";
import { NetId } from "#protocol/const";
import { answerFor } from "#server/table/bot-threads";
import type { MjDeal, MjDiscard, MjRoundResult } from "../messages";
import { MahjongOperationType as Op } from "../rules/operations";
import { tiles } from "../rules/testing";
import { mahjongRules } from "../rules/variants";
import { chooseDiscard, chooseOffer, type Sight } from "./bot";
import game from "./index";
import { DryTable } from "./testing";

const sight = (hand: string, open = "", subType = 1, params = {}): Sight => ({
  own: { cards: tiles(hand), weaves: [] },
  rules: mahjongRules(subType, { can_dian_pao: 1, ...params }),
  open: tiles(open),
  left: 50,
  ready: 0,
  players: 4,
});

describe("a bot", () => {
  // Each hand has 14 tiles, one to throw. In the second row, t4 leaves t67, which waits for four
  // t5 and four t8, while throwing t7 would leave t46 with the t5 alone. In the fifth, keeping t2
  // would mean waiting for a tile of two points, too few in 98; east counts ten. In the last, a
  // pair of t2 would be a suit of only two tiles.
  it.each<[string, Sight, string]>([
    ["throws the tile that fits nowhere", sight("w123456 b3478 t22 t9 b3"), "t9"],
    ["keeps the wait with most tiles left", sight("w123456 b345 t22 t4 t67"), "t4"],
    ["counts what lies open", sight("w123456 b345 t22 t679", "t5 t5 t5 t5 t8"), "t6"],
    ["knows runs of winds", sight("w123456 b345 F1 F2 t88 w9", "w9 w9", 98, { fengzuizi: 1 }), "w9"],
    ["waits for a tile that can win", sight("w123456 b345678 F1 t2", "", 98), "t2"],
    ["keeps three pairs and a triplet for a big hand", sight("w2255 b99 t666 w3 w4 b7 t1 t8", "", 793), "t1"],
    ["stays in a suit of which it has ten", sight("w1223456789 b45 t66", "", 793), "b4"],
    ["waits in a suit that can win", sight("w123456 b345678 w9 t2", "", 99, { ying_ba_zhang: 1 }), "t2"],
  ])("%s", (_, seen, tile) => expect(chooseDiscard(seen)).toBe(tiles(tile)[0]));

  // The second hand already waits for t1 and t4 with w55 as its pair, which a peng would use up.
  it.each<[string, string, Op, boolean]>([
    ["a peng that brings it nearer", "w55 b123456 t2378 w9", Op.WIK_PENG, true],
    ["no peng that breaks its hand", "w55 b123456 t23789", Op.WIK_PENG, false],
    ["a gang of tiles that stand alone", "w555 b123456 t2378", Op.WIK_GANG_MING, true],
  ])("claims %s", (_, hand, action_id, takes) => {
    // The code 5 is w5, which each hand holds at least twice.
    const offer = { action_id, relevant_card: 5 };
    expect(chooseOffer(sight(hand), [offer])).toBe(takes ? offer : null);
  });

  it.each(["thinks", "only gives a legal answer"])("throws no wildcard when it %s", (how) => {
    const table = new DryTable(97, 4, { haozi: 0 }, 3);
    const play = game.open(table);
    for (let i = 0; i < 20; i++) {
      table.play(play, (chair) =>
        how === "thinks" ? answerFor(chair, play, game, table.random) : play.plain!(chair),
      );
      const { freedom_lai_zi } = table.last<MjDeal>(NetId.S2C_MJ_GAME_START);
      const discards = table.heard.flatMap(({ id, bodies }) =>
        id === NetId.S2C_MJ_OUT_CARD ? [(bodies[0] as MjDiscard).relevant_card] : [],
      );
      // An empty list would pass the next check without proving anything.
      expect(discards.length).toBeGreaterThan(0);
      expect(discards).not.toContain(freedom_lai_zi);
    }
  });

  it("wins most rounds from players who throw what they draw", () => {
    const table = new DryTable(1, 4, { can_dian_pao: 1 }, 8);
    const play = game.open(table);
    const rounds = 16;
    let won = 0;
    for (let i = 0; i < rounds; i++) {
      // Chairs count from 1, `players` from 0. The bot sits in each chair for four of the 16
      // rounds.
      const bot = 1 + (i % 4);
      table.play(play, (chair) =>
        chair === bot ? answerFor(chair, play, game, table.random) : play.plain!(chair),
      );
      won += Number(table.last<MjRoundResult>(NetId.S2C_MJ_HU).players[bot - 1]!.typ.length > 0);
    }
    // Twelve wins of 16 (0.75) are enough, eleven (0.69) are not; a round that nobody wins counts
    // against the bot.
    expect(won / rounds).toBeGreaterThan(0.7);
  });
});
