/*
 * Plays scripted rounds of subtype 793 against the real game and checks what the chairs are told,
 * offered and paid. `dealt` gets the hands by chair and then the wall, whose first tile goes to
 * chair 1 as its fourteenth. `say` answers for a chair, while `actions`, `last` and `scores` read
 * the outcome. The answers must come in the order in which the game asks, as a chair that isn't
 * asked is refused.
 */
import { describe, expect, it } from "vitest";
import { NetId } from "#protocol/const";
import type { MjOperation, MjRoundResult } from "../messages";
import { MahjongHuType as Hu, MahjongHuReason } from "../rules/hu-types";
import { MahjongOperationType as Op } from "../rules/operations";
import { tiles } from "../rules/testing";
import { act, dealt, out } from "./testing";

const CHANGSHA = 793;
const NOTHING = "w147 b147 t147 w2 b2 t2 w9";

describe("hands that score without winning", () => {
  const FOUR = "w8888 b147 t147 w2 b5 t3";

  it("are shown before the first turn, and paid at once", () => {
    // Chair 2 gets 5 points: 3 from chair 1, which has the first turn, and 2 from chair 3.
    const params = { play_sx: 1, play_lls: 1, zhuang_xian: 1 };
    const { say, last, actions, scores, play } = dealt(CHANGSHA, params, [NOTHING, FOUR, NOTHING], "b9");
    expect(actions(2)).toEqual([Op.WIK_SI_XI]);
    // Chairs 1 and 3 have nothing to show and get 1; chair 2 still has to decide and gets 0.
    expect([1, 2, 3].map((chair) => last(NetId.S2C_MJ_WAIT, chair))).toEqual([
      { switch: 1 },
      { switch: 0 },
      { switch: 1 },
    ]);
    // Chair 1 already holds its fourteenth tile, but its turn is held back until chair 2 has
    // answered.
    expect(() => say(1, out("b9"))).toThrow("isn't asked");
    say(2, act("WIK_SI_XI", "w8"));
    expect(scores()).toEqual([-3, 5, -2]);
    const shown = last<MjOperation>(NetId.S2C_MJ_OPERATE_RESULT, 1);
    expect(shown).toMatchObject({ id: 2, action: Op.WIK_SI_XI, huCards: [8, 8, 8, 8] });
    // The four shown tiles are left out of the thirteen, so nine remain.
    expect(shown.operate_player_cards.cards).toHaveLength(9);
    expect(play.seat!(2, 1)).toMatchObject({ qs_hu_typs: [Op.WIK_SI_XI] });
    say(1, out("b9"));
  });

  it("need not be shown", () => {
    const { say, scores } = dealt(CHANGSHA, { play_sx: 1 }, [NOTHING, FOUR], "b9");
    say(2, act("WIK_NULL"));
    say(1, out("b9"));
    expect(scores()).toEqual([0, 0]);
  });

  it("may come with a draw, and the turn goes on", () => {
    // Three w8 are dealt and the fourth is drawn, so the hand only comes about in chair 2's first
    // turn.
    const hands = [NOTHING, "w888 b147 t147 w2 b5 t39"];
    const { say, actions, scores } = dealt(CHANGSHA, { play_ztsx: 1 }, hands, "b9 w8");
    say(1, out("b9"));
    expect(actions(2)).toContain(Op.WIK_ZTSX);
    say(2, act("WIK_ZTSX", "w8"));
    expect(scores()).toEqual([-2, 2]);
    // The same four isn't offered for points twice, but it can still be laid as a gang.
    expect(actions(2)).toEqual([Op.WIK_BU_AN_GANG]);
    say(2, out("w8"));
  });
});

describe("an opened gang", () => {
  /** Waits for t2 and t5 beside its four. */
  const FOUR = "w8888 b123456 t34 t8";

  it("turns up two tiles, and wins with one of them", () => {
    // The t8 drawn first makes the pair that the waiting hand lacks; t5 and w3 are then turned up
    // for the gang.
    const { say, last, play } = dealt(CHANGSHA, { zha_niao: 0 }, [FOUR, NOTHING], "t8 t5 w3");
    say(1, act("WIK_KAI_AN_GANG", "w8"));
    expect(last(NetId.S2C_MJ_EXP_OPERATE)).toMatchObject({ id: 1, kgCards: tiles("t5 w3") });
    expect(play.more!(1)).toMatchObject({ notify: { kgCards: tiles("t5 w3") } });
    say(1, act("WIK_CHI_HU", "t5"));
    const { players } = last<MjRoundResult>(NetId.S2C_MJ_HU);
    expect(players[0]).toMatchObject({ typ: [Hu.HU_GANG_SHANG_HUA], score: 6 });
    // Only the tile that wins goes into the hand; the other one ends among the discards.
    expect(players[0]!.all_cards).toMatchObject({ out_cards: tiles("w3") });
  });

  it("leaves them to the others", () => {
    // Waits for t5 beside t67, with t22 as the pair, so one of the two tiles left to the others
    // wins.
    const waits = "w123456 b789 t2267";
    const { say, last, actions } = dealt(CHANGSHA, { zha_niao: 0 }, [FOUR, waits], "t8 t1 t5");
    say(1, act("WIK_KAI_AN_GANG", "w8"));
    say(1, act("WIK_NULL"));
    expect(last<MjOperation>(NetId.S2C_MJ_OPERATE_RESULT)).toMatchObject({
      action: Op.WIK_SPEC,
      operate_player_cards: { out_cards: tiles("t1 t5") },
    });
    expect(actions(2)).toContain(Op.WIK_CHI_HU);
    say(2, act("WIK_CHI_HU", "t5"));
    expect(last<MjRoundResult>(NetId.S2C_MJ_HU)).toMatchObject({ dian_pao: 1, hu_card: 37 });
  });
});

describe("the last tile", () => {
  /** Nobody claims anything until one tile is left. */
  function nearlyOver() {
    const round = dealt(CHANGSHA, {}, [NOTHING, NOTHING.replace("w9", "b9")], "t9");
    const { table, play, say } = round;
    const asked = () => [1, 2].find((chair) => table.asked(chair))!;
    const isLast = () => round.play.more!(asked()) as { notify: { actions: { action_id: number }[] } };
    // In a turn without offers the list is empty, hence the `?.`: the loop then simply goes on.
    while (isLast().notify.actions[0]?.action_id !== Op.WIK_NEED) {
      const chair = asked();
      const mayDiscard = table.asked(chair)!.moves.includes(NetId.C2S_MJ_OUT_CARD);
      say(chair, mayDiscard ? play.plain!(chair) : act("WIK_NULL"));
    }
    return { ...round, asked };
  }

  it("is offered to one after the other", () => {
    const { table, say, last, asked } = nearlyOver();
    const first = asked();
    say(first, act("WIK_NULL"));
    // With chairs 1 and 2, `3 - first` is the other one.
    expect(asked()).toBe(3 - first);
    say(asked(), act("WIK_NULL"));
    expect(table.isOver).toBe(true);
    expect(last<MjRoundResult>(NetId.S2C_MJ_HU).hu_reason).toBe(MahjongHuReason.HU_REASON_HUANG);
  });

  it("is seen by all, and goes when it doesn't win", () => {
    const { table, play, say, last, asked } = nearlyOver();
    const chair = asked();
    say(chair, act("WIK_NEED"));
    const [tile] = last<{ card: number[] }>(NetId.S2C_MJ_HAI_DI_CARD, 3 - chair).card;
    const { lock_cards } = play.more!(chair) as { lock_cards: number[] };
    // Whoever takes the last tile may not change the hand any more, so the drawn tile is the only
    // one that isn't locked.
    expect(lock_cards).not.toContain(tile);
    say(chair, [NetId.C2S_MJ_OUT_CARD, { relevant_card: tile }]);
    expect(table.isOver).toBe(true);
  });
});
