/*
 * Tests the common course of a round in two ways. First, complete rounds are played for the listed
 * subtypes under several sets of parameters, and tiles and points are counted afterwards. Then
 * scripted rounds check single rules: what is hidden, who may claim, who pays, and when a win is
 * offered or forced. The scripted ones fix the hands and the next tiles of the wall, so a hand, a
 * wall and the answers must fit together.
 */
import { describe, expect, it } from "vitest";
import { NetId } from "#protocol/const";
import type { MjDeal, MjDraw, MjNotify, MjOperation, MjRoundResult, MjTurn } from "../messages";
import { MahjongHuReason } from "../rules/hu-types";
import { wallOf } from "../rules/mahjong-rules";
import type { Weave } from "../rules/melds";
import { MahjongOperationType as Op } from "../rules/operations";
import type { MahjongParams } from "../rules/params";
import { tiles } from "../rules/testing";
import { HIDDEN_TILE } from "../rules/tiles";
import { mahjongRules } from "../rules/variants";
import { facesOf } from "../rules/waits";
import game from "./index";
import { act, DryTable, dealt, out } from "./testing";

const NOTHING = "w147 b147 t147 w2 b2 t2 w9";
/**
 * Lacks only a second t5 for its pair.
 */
const WAITS = "w123456 b345678 t5";

describe.each([...game.subTypes])("rounds of %i", (subType) => {
  const rooms: MahjongParams[] = [
    {},
    { can_dian_pao: 1, can_qi_xiao_dui: 1, zhuang_xian: 1, niao_num: 6, ma: 6, zhua_niao: 2 },
    {
      play_lls: 1,
      play_qys: 1,
      play_bbh: 1,
      play_sx: 1,
      play_ztsx: 1,
      play_ztlls: 1,
      play_yzh: 1,
      zha_niao_num: 8,
    },
    { baoting: 1, queyimen: 1, daifeng: 1, haozi: 1, points_beishu: 0.3, guogangbukegang: 1, lun_zhuang: 1 },
    { can_dian_pao: 2, can_peng: 2, bu_ke_chu_hong_zhong: 1, piao_fen: 1, you_hu_bi_hu: 0 },
  ];
  it.each(rooms)("lose no tile and no point with %j", (params) => {
    const rules = mahjongRules(subType, params);
    const { keepsBack = 0 } = rules;
    for (const players of game.players) {
      const table = new DryTable(subType, players, params, players);
      const play = game.open(table);
      // The second round goes on with the same table and game, so it also covers what is carried
      // over from the first.
      for (let i = 0; i < 2; i++) {
        table.play(play);
        const result = table.last<MjRoundResult>(NetId.S2C_MJ_HU);
        // Parameters such as 0.3 may lead to fractions, whose sum can miss 0 by a rounding error.
        expect(table.results.at(-1)!.reduce((sum, point) => sum + point, 0)).toBeCloseTo(0);
        const lying = result.players.flatMap(({ all_cards: { cards, out_cards, weaves } }) => [
          ...cards,
          ...out_cards,
          ...facesOf(weaves as Weave[]),
        ]);
        // Everybody who wins on a tile shows it.
        const wins = result.players.filter(({ typ }) => typ.length > 0).length;
        // The tile was given once but lies in the hand of each winner: with three winners, two
        // copies are taken out before counting.
        for (let copy = 1; copy < wins; copy++) lying.splice(lying.indexOf(result.hu_card), 1);
        // Where none was left to turn up, the winning tile was the bird.
        const isEmpty = table.last<MjDraw | undefined>(NetId.S2C_MJ_DRAW_CARD)?.nof_left === 0;
        // Birds are told with a sign, such as -25 for b9; the tile is the number without it.
        const birds = isEmpty ? [] : result.niao_cards.map(Math.abs);
        // Starts from the full set and strikes out what lies on the table. A tile that turns up
        // too often is no longer found, and one that got lost leaves too many over.
        const left = wallOf(rules);
        for (const tile of [...lying, ...birds]) {
          expect(left).toContain(tile);
          left.splice(left.indexOf(tile), 1);
        }
        // Undefined when the round ended before anybody drew; then the number told at the deal
        // still holds. Tiles kept back aren't part of either number, so they are added.
        const drawn = table.last<MjDraw | undefined>(NetId.S2C_MJ_DRAW_CARD)?.nof_left;
        expect(left).toHaveLength(
          (drawn ?? table.last<MjDeal>(NetId.S2C_MJ_GAME_START).nof_left) + keepsBack - birds.length,
        );
      }
    }
  });
});

describe("a round", () => {
  it("tells everybody only what they may know", () => {
    const { say, last } = dealt(1, {}, [NOTHING, WAITS], "w3 b9");
    expect(last<MjDeal>(NetId.S2C_MJ_GAME_START, 2).othersCards[0]!.cards).toEqual(
      new Array(14).fill(HIDDEN_TILE),
    );
    // The hint about waiting would give away chair 1's hand, so chair 2 gets an empty one.
    expect(last<MjTurn>(NetId.S2C_MJ_OUT_CARD_NOTIFY, 2).TingDatas).toEqual([]);
    say(1, out("w3"));
    expect(last<MjDraw>(NetId.S2C_MJ_DRAW_CARD, 1).card).toBe(HIDDEN_TILE);
    expect(last<MjDraw>(NetId.S2C_MJ_DRAW_CARD, 2).card).toBe(tiles("b9")[0]);
  });

  it("goes on with who has claimed a discard, and takes it out of the row", () => {
    // Chair 1 holds w9 and draws another, and chair 3 has two. That makes all four, so chair 2
    // must have w3 in its place.
    const { say, last, actions, play, table } = dealt(
      1,
      {},
      [NOTHING, NOTHING.replace("w9", "w3"), "w9955 b147 t147 b9 t9 t9"],
      "w9",
    );
    say(1, out("w9"));
    expect(actions(3)).toEqual([Op.WIK_PENG]);
    // Chair 3 does hold two w5, but w9 is the tile on offer.
    expect(() => say(3, act("WIK_PENG", "w5"))).toThrow("操作无效");
    say(3, act("WIK_PENG", "w9"));
    const told = last<MjOperation>(NetId.S2C_MJ_OPERATE_RESULT);
    expect(told).toMatchObject({ id: 3, relevant_player_cards: { id: 1, out_cards: [] } });
    // A replay keeps both hands open.
    expect(JSON.stringify(table.recorded)).not.toContain(`${HIDDEN_TILE}`);
    // Chair 3 has the turn straight after its peng, and chair 2 is passed over.
    expect(last<MjTurn>(NetId.S2C_MJ_OUT_CARD_NOTIFY).id).toBe(3);
    // Who comes back finds the same.
    expect(play.room!()).toMatchObject({ play_status: 4, cur_id: 3 });
    // Chair 3 as chair 1 sees it; the weave names who gave the tile.
    expect(play.seat!(3, 1)).toMatchObject({ all_cards: { weaves: [{ provider_id: 1 }] } });
  });

  it("ends for all who win on a discard; the banker's place goes to who gave it", () => {
    const params = { can_dian_pao: 1, niao_num: 2 };
    // Chair 1 draws the t5 and gives it away; b9 and w3 come next in the wall and become the
    // birds.
    const { say, last, scores, table, play } = dealt(1, params, [NOTHING, WAITS, NOTHING, WAITS], "t5 b9 w3");
    say(1, out("t5"));
    // Chair 4 answers first, but its win can't stand alone while chair 2 may still win too.
    say(4, act("WIK_CHI_HU", "t5"));
    say(2, act("WIK_CHI_HU", "t5"));
    const result = last<MjRoundResult>(NetId.S2C_MJ_HU);
    expect(result).toMatchObject({
      hu_reason: MahjongHuReason.HU_REASON_OTHER,
      dian_pao: 1,
      hu_card: 37,
      niao_cards: [-25, 3],
    });
    expect(result.players[1]!.all_cards.cards.at(-1)).toBe(37);
    // Chair 1 pays 2 to each winner, and chair 3 has no part in it.
    expect(scores()).toEqual([-4, 2, 0, 2]);
    table.begin(play);
    expect(last<MjDeal>(NetId.S2C_MJ_GAME_START).host_id).toBe(1);
  });

  it("lets a gang be robbed, which then is none", () => {
    // Chair 2 waits for w9 beside w78. Chair 1 holds one, chair 3 two, and the last comes as the
    // fourth tile of the wall.
    const hands = [NOTHING, "w12345678 b345 t22", "w99 b25689 t135689"];
    const { say, last, scores } = dealt(301, { can_chi: 0 }, hands, "b9 t9 t9 w9");
    say(1, out("w9"));
    // Goes through at once: without `can_dian_pao` chair 2 isn't asked about the discard, though
    // it would complete its hand.
    say(3, act("WIK_PENG", "w9"));
    say(3, out("b2"));
    say(1, out("t9"));
    say(2, out("t9"));
    // The drawn w9 is added to the peng, and only now can chair 2 win on it.
    say(3, act("WIK_GANG_PENG", "w9"));
    say(2, act("WIK_CHI_HU", "w9"));
    const result = last<MjRoundResult>(NetId.S2C_MJ_HU);
    expect(result).toMatchObject({ hu_reason: MahjongHuReason.HU_REASON_QIANG_GANG, dian_pao: 3 });
    expect(result.players[2]).toMatchObject({
      peng_gang_count: 0,
      all_cards: { weaves: [{ weaveKind: Op.WIK_PENG }] },
    });
    // Only chair 3, whose tile was taken, pays; nothing is left of the gang but the peng.
    expect(scores()).toEqual([0, 1, -1]);
  });

  it.each([
    [1, true],
    [0, false],
  ])("that is dismissed pays its gangs where players have agreed on it: %i", (suan_gang_fen, pays) => {
    const hands = [NOTHING, WAITS, "w999 b258 t258 b9 t9 F1 F2"];
    const { say, play } = dealt(99, { suan_gang_fen }, hands, "F3");
    say(1, out("w9"));
    say(3, act("WIK_GANG_MING", "w9"));
    // The round is still going on, so this is what a dismissal would pay for the gang.
    expect(play.unpaid!().some((points) => points > 0)).toBe(pays);
  });

  it.each([
    [{}, [Op.WIK_CHI_HU]],
    [{ lou_hu: 1 }, []],
  ])("with %j offers who has passed a win after the next draw: %j", (params, later) => {
    // The wall holds the other three t5, one for chair 1, one for chair 2 and, after chair 3 has
    // drawn F1, one more for chair 1.
    const { say, play } = dealt(99, params, [NOTHING, NOTHING, WAITS], "t5 t5 F1 t5");
    const offered = () =>
      (play.more!(3) as { notify: MjNotify }).notify.actions.map((offer) => offer.action_id);
    say(1, out("t5"));
    expect(offered()).toEqual([Op.WIK_CHI_HU]);
    say(3, act("WIK_NULL"));
    say(2, out("t5"));
    // Having passed, chair 3 isn't offered the win again before its own next draw, whichever rule
    // is played.
    expect(offered()).toEqual([]);
    say(3, out("F1"));
    say(1, out("t5"));
    // The draw of F1 lifts the ban, except with `lou_hu`.
    expect(offered()).toEqual(later);
  });

  it("makes who can win do so where it is agreed", () => {
    const { say, actions } = dealt(301, { you_hu_bi_hu: 1 }, [WAITS, NOTHING], "t5");
    expect(actions(1)).toEqual([Op.WIK_CHI_HU]);
    expect(() => say(1, act("WIK_NULL"))).toThrow("操作无效");
    // Discarding isn't even among the moves, so this fails differently from the refused pass.
    expect(() => say(1, out("t5"))).toThrow("isn't asked");
    say(1, act("WIK_CHI_HU", "t5"));

    const params = { you_hu_bi_hu: 1, can_dian_pao: 1 };
    // The t8 would also make a peng with t88, but the win is the only offer.
    const fed = dealt(301, params, [NOTHING, "w123456 b345 t2288"], "t8");
    fed.say(1, out("t8"));
    expect(fed.actions(2)).toEqual([Op.WIK_CHI_HU]);
    expect(() => fed.say(2, act("WIK_NULL"))).toThrow("操作无效");
  });

  it("begins when all have chosen what they stake on top", () => {
    const { say, last, play, scores } = dealt(301, { piao_fen: 2, zhua_niao: 0 }, [WAITS, NOTHING], "t5");
    // No tiles are dealt while somebody still has to choose.
    expect(last(NetId.S2C_MJ_GAME_START)).toBeUndefined();
    expect(play.more!(2)).toMatchObject({ xia_pao_flag: 1, optlist: [0, 1, 2, 3] });
    say(2, [NetId.C2S_MJ_XIA_PAO, { opt: 3 }]);
    // Chair 2 has chosen and isn't asked again; its choice is told as JSON in a string.
    expect(play.more!(2)).toMatchObject({ xia_pao_flag: 0, xia_pao_info: '[{"id":2,"xia_pao":3}]' });
    expect(() => say(1, [NetId.C2S_MJ_XIA_PAO, { opt: 4 }])).toThrow("操作无效");
    say(1, [NetId.C2S_MJ_XIA_PAO, { opt: 1 }]);
    say(1, act("WIK_CHI_HU", "t5"));
    // Both stakes count for the winner: 1 + 3, and 2 for the win itself.
    expect(scores()).toEqual([6, -6]);
  });
});
