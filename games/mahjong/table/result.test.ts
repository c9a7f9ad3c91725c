/*
 * Builds one round result, reads it through `roundRows` under the rules and stakes of different
 * variants, and compares the birds and tags of the rows. Since the result stays the same,
 * differences between calls come from the variant, its parameters or the unit.
 */
import { expect, it } from "vitest";
import type { MjRoundResult } from "../messages";
import { MahjongOperationType as Op } from "../rules/operations";
import type { MahjongParams } from "../rules/params";
import { tiles } from "../rules/testing";
import { mahjongRules, stakesOf } from "../rules/variants";
import { roundRows } from "./result";

/** The first three have won on the fourth's tile, who is banker; the birds are 1, 2 and 4. */
function rows(subType: number, params: MahjongParams, unit = "") {
  const players = [1, 2, 3, 4].map((id) => ({
    id,
    typ: id < 4 ? [3] : [],
    score: 0,
    score_f: 0,
    total_score: 0,
    total_score_f: 0,
    hu_card_count: 1,
    dian_gang_count: Number(id === 4),
    jie_gang_count: 0,
    an_gang_count: 0,
    peng_gang_count: 0,
    all_cards: { id, cards: tiles("w55"), out_cards: [], weaves: [], score: 0, score_f: 0 },
    qs_hu_typs: id === 2 ? [Op.WIK_SI_XI, Op.WIK_SI_XI, Op.WIK_BAN_BAN] : [],
    params: JSON.stringify({
      score_info: { score: id < 4 ? 6 : 0, hu_type_string: id < 4 ? "碰碰胡 接炮" : "" },
    }),
  }));
  // A negative bird has hit; its tile is the absolute value. Player 4 is both payer and banker.
  const result: MjRoundResult = {
    cur_ju: 1,
    hu_reason: 2,
    players,
    hu_card: 5,
    dian_pao: 4,
    banker_id: 4,
    result_stat: 0,
    niao_cards: [-1, -18, 36],
  };
  const seatOf = (chair: number) => chair % 4;
  return roundRows(result, { rules: mahjongRules(subType), stakes: stakesOf(subType, params), unit, seatOf });
}
const birds = (...from: Parameters<typeof rows>) =>
  rows(...from).map((row) => row.birds.map(({ tile }) => tile));

it("gives birds that are counted round the table to whom they sit with, the payer too", () => {
  // Counted from player 4, bird 1 falls to that player, 2 to player 1 and 4 to player 3. Player 2
  // has won and still gets none.
  expect(birds(793, { zhuang_xian: 1 })).toEqual([[18], [], [36], [1]]);
  expect(birds(301, { zhua_niao: 2 })).toEqual([[18], [], [36], [1]]);
  // Here birds aren't counted by seats: every winner has all three, the payer none.
  expect(birds(1, {})).toEqual([[1, 18, 36], [1, 18, 36], [1, 18, 36], []]);
});

it("names hands that were only shown, and tells in gold rooms what a hand is worth", () => {
  const [first, second, , payer] = rows(793, {}, "番");
  expect(second!.shown).toEqual(["大四喜 ×2", "板板胡"]);
  // The total needs both a unit and a score above 0, so the payer has none even with a unit.
  expect(first!.tags).toEqual(["碰碰胡", "接炮", "合计 6番"]);
  expect(payer!.tags).toEqual(["点炮"]);
  expect(rows(793, {})[0]!.tags).toEqual(["碰碰胡", "接炮"]);
});

it("tells whose discard made a gang, where that seat pays for all", () => {
  // The payer's `dian_gang_count` is 1 in every call, but becomes a tag only where the stakes make
  // the feeder pay for a gang.
  expect(rows(1, {})[3]!.tags).toEqual(["点炮", "点杠 ×1"]);
});
