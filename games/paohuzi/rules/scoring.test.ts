/*
 * Checks what a won round and a finished match pay, as tables of cases. For a round, a case is
 * laid over default values, a room is built from the sub type and options, and the result comes
 * from `resultOf`, with no real play before it. One table compares the points of each seat, the
 * next one the names and the fan, and a single test the records of the names. The end of a match
 * calls `settled` directly with totals. Cases share the card lists at the top, so variations are
 * made with slices and spreads and leave those lists unchanged.
 */
import { describe, expect, it } from "vitest";
import { PHZSubGame } from "#protocol/const";
import { dahuType, CardGroupType as T } from "../../shared/zipai/codes";
import type { ZipaiCardGroup } from "../../shared/zipai/groups";
import type { ZipaiRound } from "../../shared/zipai/round/round";
import { newSeat } from "../../shared/zipai/round/seats";
import type { Win } from "../../shared/zipai/round/witness";
import { resultOf } from "./result";
import { roomOf } from "./room";
import { settled } from "./scoring";
import type { Params } from "./variant";

/**
 * The kind is stated, not worked out from the cards, so this also builds pairs and mixed groups
 * such as 3, 3, 19. A wrong kind would go unnoticed here.
 */
const run = (typ: T, ...cards: number[]): ZipaiCardGroup => ({ typ, cards });
const same = (typ: T, card: number): ZipaiCardGroup => run(typ, ...new Array<number>(3).fill(card));

/** 17 hu-xi, and four red cards. */
const PLAIN = [
  run(T.T_JU123, 17, 18, 19),
  run(T.T_JU2710, 2, 7, 10),
  same(T.T_WEI, 24),
  run(T.T_JU, 4, 5, 6),
  run(T.T_JU, 3, 4, 5),
  run(T.T_JU, 3, 3, 19),
  run(T.T_JU, 20, 21, 22),
];
/** 21 hu-xi, and eleven red cards. */
const RED = [
  run(T.T_JU2710, 18, 23, 26),
  run(T.T_JU2710, 2, 7, 10),
  same(T.T_WEI, 26),
  run(T.T_JU, 7, 7, 23),
  run(T.T_JU, 4, 5, 6),
  run(T.T_JU, 20, 21, 22),
  same(T.T_CAN, 17),
];
/** 18 hu-xi without a red card. */
const BLACK = [
  same(T.T_CAN, 17),
  same(T.T_CAN, 19),
  same(T.T_WEI, 24),
  run(T.T_JU, 4, 5, 6),
  run(T.T_JU, 3, 4, 5),
  run(T.T_JU, 20, 21, 22),
  run(T.T_JU, 8, 8, 24),
];

/** 6 hu-xi, and a red card in each group. */
const FLOWERS = [
  run(T.T_JU2710, 2, 7, 10),
  run(T.T_JU2710, 18, 23, 26),
  same(T.T_WEI, 7),
  run(T.T_JU123, 1, 2, 3),
  run(T.T_JU, 21, 22, 23),
  run(T.T_JU, 24, 25, 26),
  run(T.T_DUI, 18, 18),
];

/**
 * Whatever a case leaves out takes the defaults in `pointsOf`.
 */
interface Case {
  readonly groups: readonly ZipaiCardGroup[];
  /**
   * Stated by hand and not added up from `groups`, so it has to be changed along with them. The 毛胡
   * case gives 18 for two plain runs.
   */
  readonly xi: number;
  /**
   * Replaces single fields of the default win, in which seat 1 wins with card 24 that it has drawn
   * itself. Setting only `from` therefore leaves `by` at 1.
   */
  readonly won?: Partial<Win>;
  /**
   * Rounds without a winner just before this one, for variants where these raise the fan.
   */
  readonly drawn?: number;
  /** How often everybody has played a card. */
  readonly plays?: number;
  /**
   * By seat. With bets of 2, 2, 0 and a hand of 1 tun, seat 0 owes 1 + 2 + 2 = 5 and seat 2 owes 1
   * + 2 + 0 = 3, so the winner gets 8.
   */
  readonly piao?: readonly number[];
}

/** Seat 0 deals; seat 1 wins the sixth card or so, if not said otherwise. */
function pointsOf(subType: number, players: number, params: Params, one: Case) {
  const room = roomOf(subType, players, params);
  const melds = one.groups as ZipaiCardGroup[];
  // Holds only some fields of a round. With four players seat 2 rests, which is why the third
  // number of such a case is the share of the resting seat.
  const round = {
    terms: room.terms,
    banker: 0,
    left: 9,
    deck: [4],
    resting: players === 4 ? 2 : null,
    seats: Array.from({ length: players }, () => ({
      ...newSeat([1, 2, 3, 4], room.terms),
      plays: one.plays ?? 3,
    })),
    win: {
      seat: 1,
      card: 24,
      by: 1,
      from: "drawn",
      isFirst: false,
      hu: { xi: one.xi, melds, groups: [] },
      ...one.won,
    },
  };
  // Seat 1 also won the round before, so any case that turns on `is_papo` counts as a second win
  // in a row.
  const before = { drawn: one.drawn ?? 0, winner: 1, piao: one.piao ?? [] };
  // The cast switches off type checking for the round: a field that scoring starts to read would
  // be undefined here without a compile error.
  return resultOf(room, round as unknown as ZipaiRound, before);
}

describe("a won round", () => {
  const { BOPI, FPF, AHPHZ, HYLHQ, HYSHK, CDPHZ, YYWHZ } = PHZSubGame;
  // 17 is 2 above a minimum of 15. With 3 hu-xi to a tun that adds floor(2 / 3) = 0 to the first
  // tun, so each loser pays 1. With 1 to a tun it is 2 to start, 2 on top and 1 for the own draw,
  // so 5.
  const plain = { groups: PLAIN, xi: 17 };
  const red = { groups: RED, xi: 21 };
  const black = { groups: BLACK, xi: 18 };
  // Seat 0 has played the winning card. Where it pays alone it owes the shares of both losers, 2 *
  // 17 = 34, and seat 2 owes nothing.
  const played = { by: 0, from: "played" } as const;
  // Makes all names count and not just the dearest, which lifts the same black hand from 20 to 80
  // points for each loser.
  const flow = { is_mingtang_add: 1 };

  it.each<[why: string, subType: number, params: Params, one: Case, points: number[]]>([
    ["pays hu-xi in 剥皮", BOPI, {}, plain, [-17, 34, -17]],
    ["ignores names in the classic 剥皮", BOPI, { mode_count: 0 }, red, [-21, 42, -21]],
    ["doubles for many red cards", BOPI, { mode_count: 1 }, red, [-42, 84, -42]],
    ["doubles for none", BOPI, { mode_count: 2 }, black, [-36, 72, -36]],
    ["shares it with who rests", BOPI, {}, { groups: PLAIN, xi: 15 }, [-23, 37, 9, -23]],
    [
      "doubles on the first card",
      BOPI,
      { is_tiandi_hu: 1 },
      { ...plain, won: { isFirst: true } },
      [-34, 68, -34],
    ],
    ["is paid by the discarder alone", FPF, {}, { ...plain, won: played }, [-34, 34, 0]],
    ["with 100 hu-xi for dealt cards", FPF, {}, { ...plain, won: { from: "dealt" } }, [-117, 234, -117]],
    ["counts tun above fifteen", AHPHZ, { tun_xi: 3, qi_hu_huxi: 15 }, plain, [-1, 2, -1]],
    [
      "starts with two tun, and one for the own draw",
      AHPHZ,
      { tun_xi: 1, qi_hu_huxi: 15, beatsocre2: 1, zimo_tun: 1 },
      plain,
      [-5, 10, -5],
    ],
    [
      "adds what winner and loser have bet",
      AHPHZ,
      { tun_xi: 3, qi_hu_huxi: 15 },
      { ...plain, piao: [2, 2, 0] },
      [-5, 8, -3],
    ],
    ["counts double after the same seat has won", AHPHZ, { tun_xi: 3, is_papo: 1 }, plain, [-2, 4, -2]],
    [
      "costs who has played the card double",
      HYLHQ,
      { tun_xi: 1, dian_pao_fan: 1 },
      { ...plain, won: played },
      [-48, 48, 0],
    ],
    ["adds a tun for each card that is turned up again", HYLHQ, { xing_count: 1 }, plain, [-7, 14, -7]],
    ["takes the dearest name", HYSHK, {}, { ...black, xi: 20 }, [-20, 40, -20]],
    ["or all of them", HYSHK, flow, { ...black, xi: 20 }, [-80, 160, -80]],
    [
      "adds fans up",
      CDPHZ,
      { wanfa_model: 1, fan_model: 1, is_heihu: 1, is_haidihu: 1 },
      { ...black },
      [-18, 36, -18],
    ],
    [
      "multiplies fans up to the cap, and drawn rounds with them",
      CDPHZ,
      { wanfa_model: 1, fan_model: 2, is_heihu: 1, huang_fan: 2, fengding_count: 20 },
      { ...black, drawn: 2 },
      [-60, 120, -60],
    ],
    [
      "pays four times for red cards everywhere",
      YYWHZ,
      { has_hua_hu_zi: 1 },
      { groups: FLOWERS, xi: 6 },
      [-24, 48, -24],
    ],
    [
      "but not with a black group",
      YYWHZ,
      { has_hua_hu_zi: 1 },
      { groups: [...FLOWERS.slice(1), run(T.T_JU, 3, 4, 5)], xi: 6 },
      [-6, 12, -6],
    ],
  ])("%s", (_, subType, params, one, points) => {
    // The number of expected points also sets the number of players.
    expect(pointsOf(subType, points.length, params, one).points).toEqual(points);
  });

  // Six triples without a red card, so 乌胡 and 对对胡 would fit too. The case shows that the name
  // covering them is told alone, with its own fan of 10.
  const BLACK_PAIRS = [17, 19, 24, 4, 5, 8].map((card) => same(T.T_CAN, card));
  // The card was turned by seat 2, so this is no own draw. The cases add `plays: 0`, since 听胡 is
  // about a seat that has not played yet.
  const first = { from: "turned", by: 2, isFirst: true } as const;
  const { CDQMT, HSSHK, CZZP } = PHZSubGame;
  const ALL = { wanfa_model: 6, fan_model: 1 };
  // Sets each listed option to 1. The names are plain strings, so the compiler does not catch a
  // misspelt one.
  const sums = (params: Params, ...options: string[]) => ({
    ...params,
    ...Object.fromEntries(options.map((option) => [option, 1])),
  });

  it.each<[why: string, subType: number, params: Params, one: Case, names: dahuType[], fan: number]>([
    [
      "黑对 stands for 乌胡 and 对对胡",
      CDPHZ,
      sums({ wanfa_model: 5 }, "is_heihu", "is_duiduihu", "is_heidui"),
      { groups: BLACK_PAIRS, xi: 18 },
      [dahuType.BLACK_HU_PAIRS],
      10,
    ],
    [
      "红乌 stands for 红胡",
      CDPHZ,
      sums({ wanfa_model: 4 }, "is_honghu", "is_hongwu"),
      { groups: [...RED.slice(0, 5), run(T.T_JU2710, 2, 7, 10)], xi: 21 },
      [dahuType.HONG_WU],
      5,
    ],
    [
      "听胡 counts for the first card",
      CDPHZ,
      sums({ wanfa_model: 1 }, "is_tinghu"),
      { ...plain, plays: 0, won: first },
      [dahuType.hu_tinghu],
      4,
    ],
    [
      "unless that is a 地胡",
      CDPHZ,
      sums({ wanfa_model: 1 }, "is_tinghu", "is_dihu"),
      { ...plain, plays: 0, won: first },
      [dahuType.hu_dihu],
      4,
    ],
    [
      "全名堂 knows what needs no tick",
      CDQMT,
      ALL,
      {
        groups: [
          run(T.T_JU2710, 2, 7, 10),
          run(T.T_JU2710, 18, 23, 26),
          ...BLACK.slice(0, 3),
          BLACK[3]!,
          BLACK[3]!,
        ],
        xi: 27,
      },
      [dahuType.HU_YI_BAN_GAO, dahuType.HU_JYMT],
      4,
    ],
    [
      "衡山 has names of its own",
      HSSHK,
      { is_mingtang_add: 1 },
      { groups: [...BLACK.slice(1), same(T.T_CAN, 18)], xi: 18 },
      [dahuType.HU_YI_KUAI_BIAN],
      3,
    ],
    [
      "闲家报听 needs no 天胡报听",
      YYWHZ,
      { is_xian_jia_bao_ting_8fan: 1 },
      { ...plain, plays: 0, won: first },
      [dahuType.hu_tinghu],
      8,
    ],
    [
      "毛胡 is told",
      CZZP,
      {},
      { groups: [run(T.T_JU, 6, 7, 8), run(T.T_JU, 22, 23, 24)], xi: 18 },
      [dahuType.HU_PIAO_HU],
      1,
    ],
  ])("%s", (_, subType, params, one, names, fan) => {
    const { score } = pointsOf(subType, 3, params, one);
    // The default win is an own draw, which may be told as a name of its own. It is dropped here
    // to keep the expected lists short, while the fan is compared as it is.
    const told = score!.names.map(({ hu_type }) => hu_type).filter((type) => type !== dahuType.hu_zimo);
    expect([told, score!.fan]).toEqual([names, fan]);
  });

  it("tells its names with what they bring", () => {
    const { score } = pointsOf(FPF, 3, {}, { ...red, won: { from: "dealt" } });
    // Each part of a name gets its own record: 100 hu-xi on top under `p_typ` 5, a multiplier of 2
    // under 1. The order is that of the variant's list of names.
    expect(score!.names).toEqual([
      { hu_type: dahuType.hu_tianhu, p_typ: 5, value: 100 },
      { hu_type: dahuType.hu_honghu, p_typ: 1, value: 2 },
    ]);
  });
});

describe("the end of a match", () => {
  // A total of 8 is below 10 and gets 8 * (3 - 1) = 16 more, which makes it three times as much. A
  // total of 12 gets nothing.
  const beat = { below: 10, times: 3 };
  const add = { below: 9999, points: 5 };
  // `more` is only what comes on top of the totals. In the case with bets, seat 1 loses 0 + 10 to
  // seat 0 and wins 0 + 10 from seat 2, which leaves 0.
  it.each<[why: string, totals: number[], terms: Parameters<typeof settled>[1], more: number[]]>([
    ["multiplies low scores of two players", [8, -8], { beat }, [16, -16]],
    ["leaves others alone", [12, -12], { beat }, [0, 0]],
    ["adds points", [-30, 30], { add }, [-5, 5]],
    ["changes nothing for three players", [4, -2, -2], { beat, add }, [0, 0, 0]],
    ["pays bets to whoever has more", [20, -5, -15], { birds: [10, 0, 10] }, [30, 0, -30]],
    ["pays none between equals", [0, 0], { birds: [10, 10] }, [0, 0]],
  ])("%s", (_, totals, terms, more) => {
    // Adding 0 turns a negative zero into 0, because `toEqual` tells the two apart.
    expect(settled(totals, terms).map((points) => points + 0)).toEqual(more);
  });
});
