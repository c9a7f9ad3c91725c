import { describe, expect, it } from "vitest";
import { NetId } from "#protocol/const";
import type { Answer } from "#server/game";
import { copiesOf } from "../../shared/cards";
import { discards } from "../rules/actions";
import { MahjongOperationType as Op } from "../rules/operations";
import type { MahjongSeat } from "../rules/seat";
import { tiles } from "../rules/testing";
import { isSuited } from "../rules/tiles";
import { mahjongRules } from "../rules/variants";
import { chooseDiscard, chooseOffer, type Sight } from "./bot";
import game from "./index";
import { DryTable } from "./testing";

const sight = (hand: string, open = "", subType = 1, params = {}): Sight => ({
  own: { cards: tiles(hand), weaves: [] },
  rules: mahjongRules(subType, { can_dian_pao: 1, ...params }),
  open: tiles(open),
  left: 50,
  players: 4,
});

describe("a bot", () => {
  it.each<[string, Sight, string]>([
    ["throws the tile that fits nowhere", sight("w123456 b3478 t22 t9 b3"), "t9"],
    ["keeps the wait with most tiles left", sight("w123456 b345 t22 t4 t67"), "t4"],
    ["counts what lies open", sight("w123456 b345 t22 t679", "t5 t5 t5 t5 t8"), "t6"],
  ])("%s", (_, seen, tile) => expect(chooseDiscard(seen)).toBe(tiles(tile)[0]));

  it.each<[string, string, Op, boolean]>([
    ["a peng that brings it nearer", "w55 b123456 t2378 w9", Op.WIK_PENG, true],
    ["no peng that breaks its hand", "w55 b123456 t23789", Op.WIK_PENG, false],
    ["a gang of tiles that stand alone", "w555 b123456 t2378", Op.WIK_GANG_MING, true],
  ])("claims %s", (_, hand, action_id, takes) => {
    const offer = { action_id, relevant_card: 5 };
    expect(chooseOffer(sight(hand), [offer])).toBe(takes ? offer : null);
  });

  it("wins far more than its share from beginners", () => {
    const table = new DryTable(1, 4, { can_dian_pao: 1 }, 8);
    const play = game.open(table);
    const rounds = 80;
    let points = 0;
    for (let i = 0; i < rounds; i++) {
      const bot = 1 + (i % 4);
      table.play(play, (chair) => (chair === bot ? play.choose(chair) : beginner(table, play, chair)));
      points += table.results.at(-1)![bot - 1]!;
    }
    expect(points / rounds).toBeGreaterThan(0);
  });
});

/** Takes whatever is offered, and throws the tile with the fewest neighbours. */
function beginner(table: DryTable, play: ReturnType<typeof game.open>, chair: number): Answer {
  const { notify, all_cards } = { ...play.more!(chair), ...play.seat!(chair, chair) } as {
    notify: { actions: { action_id: number; relevant_card: number }[] };
    all_cards: MahjongSeat;
  };
  const offer = notify.actions.at(-1);
  if (offer)
    return [NetId.C2S_MJ_OPERATE_REQUEST, { action: offer.action_id, relevant_card: offer.relevant_card }];
  const { cards } = all_cards;
  const company = (tile: number) =>
    3 * copiesOf(cards, tile) +
    (isSuited(tile) ? [-2, -1, 1, 2].filter((step) => cards.includes(tile + step)).length : 0);
  const rules = mahjongRules(table.options.subType, table.options.params);
  const [worst] = discards({ cards, weaves: [] }, rules).sort((a, b) => company(a) - company(b));
  return [NetId.C2S_MJ_OUT_CARD, { relevant_card: worst }];
}
