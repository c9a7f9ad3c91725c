/*
 * Checks what a seat may do at each moment of a round, from the wall and its wildcards to claims,
 * turn actions, discards and waits. Hands are written as short text, turned into tile numbers and
 * passed to the rule functions together with the rules of a numbered variant. Offers come back as
 * action ids, which are turned into names so that an expectation reads as a line of words. Random
 * cases run on fixed seeds and therefore repeat exactly.
 */
import { describe, expect, it } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { claims, discards, robs, turnActions } from "./actions";
import { forRound, wallOf } from "./mahjong-rules";
import { MahjongOperationType } from "./operations";
import type { MahjongParams } from "./params";
import { lay, type MahjongSeat, type Offer } from "./seat";
import { melds, tiles } from "./testing";
import { mahjongRules } from "./variants";
import { tingData, waits } from "./waits";

/**
 * Leaves `drawn` unset, which matters at a seat's own turn: `turnActions` offers a win only when a
 * drawn tile is present.
 */
const seat = (hand: string, ...laid: string[]): MahjongSeat => ({
  cards: tiles(hand),
  weaves: melds(...laid),
});
/** A seat that has just drawn the last of its tiles. */
const drawing = (hand: string): MahjongSeat => ({ ...seat(hand), drawn: tiles(hand).at(-1)! });
/**
 * Cuts the four characters of `WIK_` from each name, so that `WIK_CHI_HU` reads `CHI_HU`.
 */
const names = new Map(
  Object.entries(MahjongOperationType).map(([name, id]) => [id as number, name.slice(4)]),
);
/**
 * Keeps the order in which the offers were made, so the expected texts also fix that order: runs,
 * peng, gangs, then the win. No offers give an empty string.
 */
const named = (offers: Offer[]) => offers.map((offer) => names.get(offer.action_id)).join(" ");

const CHANGSHA = mahjongRules(793);
const HONGZHONG = (params: MahjongParams = {}) => mahjongRules(301, params);

describe("the wall", () => {
  // Sizes follow from four copies of a kind: 27 suit kinds make 108, and all 34 kinds make 136.
  // Eight red dragons beside the suits give 116.
  it.each<[number, MahjongParams, number]>([
    [793, {}, 108],
    [1, {}, 108],
    [30, {}, 112],
    [301, { hong_zhong_count: 8 }, 116],
    [10, {}, 136],
    [10, { no_feng_pai: 1 }, 108],
    [97, { daifeng: 1 }, 136],
    [98, {}, 136],
    [99, {}, 136],
  ])("of %i with %j has %i tiles", (subType, params, size) =>
    expect(wallOf(mahjongRules(subType, params))).toHaveLength(size),
  );

  it("turns up a wildcard where the room plays with one", () => {
    // `kinds` counts the different wildcards over 300 rounds, and `each` collects how many
    // different ones a single round had. One number in `each` means that the rounds all agreed.
    const turned = (subType: number, params: MahjongParams) => {
      const random = seeded(1);
      const rounds = Array.from({ length: 300 }, () => forRound(mahjongRules(subType, params), random).laizi);
      return {
        kinds: new Set(rounds.flat()).size,
        each: new Set(rounds.map((laizi) => new Set(laizi).size)),
      };
    };
    // Without `daifeng` the wildcard comes from the 27 suit kinds, one a round.
    expect(turned(97, { haozi: 0 })).toEqual({ kinds: 27, each: new Set([1]) });
    // Winds and dragons together are 4 + 3 = 7 kinds.
    expect(turned(97, { haozi: 1, daifeng: 1 })).toEqual({ kinds: 7, each: new Set([1]) });
    // The same choice without `daifeng` leaves no such tile to turn up, so the rounds have no
    // wildcard.
    expect(turned(97, { haozi: 1 })).toEqual({ kinds: 0, each: new Set([0]) });
    // Here a round has two different wildcards, drawn from all 34 kinds.
    expect(turned(98, { haozi: 3 })).toEqual({ kinds: 34, each: new Set([2]) });
    expect(forRound(HONGZHONG(), () => 0.5).laizi).toEqual(tiles("HZ"));
  });
});

describe("claims on a discard", () => {
  const previous = { fromPrevious: true };

  // The names tell where the claimed tile stands in its run: with w5, LEFT is w567, CENTER w456
  // and RIGHT w345. In the two gang rows, KAI_MING_GANG appears only if the hand still waits once
  // the gang is laid: b123456 t2278 waits for t6 and t9, while the scattered hand waits for
  // nothing.
  it.each<[string, string, string, string]>([
    ["every run", "w34678 b1 t1 b9 t9 b147 t4", "w5", "LEFT CENTER RIGHT"],
    ["runs only inside the suit", "w89 b12 t147 b5 t1 b8 t5 b9 t9", "b1", ""],
    ["a peng", "w55 b147 t147 b2 t2 b9 t9 w1", "w5", "PENG"],
    ["a gang, opened only by a hand that waits", "w555 b147 t147 b2 t2 b9 t9", "w5", "PENG BU_MING_GANG"],
    ["an opened gang", "w555 b123456 t2278", "w5", "PENG BU_MING_GANG KAI_MING_GANG"],
    ["a win", "w123456 b345678 t2", "t2", "CHI_HU"],
  ])("are %s", (_, hand, tile, offers) =>
    expect(named(claims(seat(hand), tiles(tile)[0]!, CHANGSHA, previous))).toBe(offers),
  );

  it("hang on the moment", () => {
    const [five] = tiles("w5") as [number];
    const hand = seat("w5567 b123456 t22 w9");
    // w6 and w7 make the run and the two fives make the peng.
    expect(named(claims(hand, five, CHANGSHA, previous))).toBe("LEFT PENG");
    // A run needs the discard of the previous seat; a peng may come from any other.
    expect(named(claims(hand, five, CHANGSHA))).toBe("PENG");
    // On the last tile only a win can be claimed, and this hand has none.
    expect(named(claims(hand, five, CHANGSHA, { ...previous, lastTile: true }))).toBe("");
    // A fixed hand may no longer take a run or a peng.
    expect(named(claims({ ...hand, fixed: true }, five, CHANGSHA, previous))).toBe("");
  });

  it("hang on the wildcards of a Hongzhong hand", () => {
    const claimed = (hand: string, tile: string, params: MahjongParams) =>
      named(claims(seat(hand), tiles(tile)[0]!, HONGZHONG(params), previous));
    // The hands differ in one tile, a wildcard against a third t9, so a different answer can only
    // come from the wildcard.
    const [red, none] = ["w5567 b147 t147 b9 t9 HZ", "w5567 b147 t147 b9 t9 t9"];
    expect(claimed(red, "w5", {})).toBe("LEFT PENG");
    // `can_peng` 2 allows a peng only to a hand without wildcards, so `red` loses it and `none`
    // keeps it below.
    expect(claimed(red, "w5", { can_chi: 0, can_peng: 2 })).toBe("");
    expect(claimed(none, "w5", { can_chi: 0, can_peng: 2 })).toBe("PENG");
    // Two red dragons would complete this hand as its pair, yet a discarded wildcard cannot be
    // claimed at all, not even for a win.
    expect(claimed("w123456 b345678 HZ", "HZ", { can_dian_pao: 1 })).toBe("");
  });

  it("leave a passed win to the own draw", () => {
    // The hand waits for t2. `passedHu` blocks a win on a discard and on a tile added to a peng,
    // but not one from the wall.
    const waiting: MahjongSeat = { ...seat("w123456 b345678 t2"), passedHu: true };
    const [two] = tiles("t2") as [number];
    expect(named(claims(waiting, two, CHANGSHA))).toBe("");
    expect(robs(waiting, two, CHANGSHA)).toBe(false);
    expect(robs({ ...waiting, passedHu: false }, two, CHANGSHA)).toBe(true);
    const drawn = { ...waiting, cards: [...waiting.cards, two], drawn: two };
    expect(named(turnActions(drawn, CHANGSHA))).toBe("CHI_HU");
  });
});

describe("a seat's own turn", () => {
  it("offers concealed and added gangs", () => {
    // Four w5 in the hand make the concealed gang, and the single b1 joins the peng already laid.
    // Tile numbers are 5 for w5 and 17 for b1.
    const own = seat("w5555 b1479 t14", "WIK_PENG b1");
    expect(turnActions(own, mahjongRules(1))).toEqual([
      { action_id: MahjongOperationType.WIK_GANG_AN, relevant_card: 5 },
      { action_id: MahjongOperationType.WIK_GANG_PENG, relevant_card: 17 },
    ]);
    // After the last tile no gang is offered, and `passedGangs` blocks by tile number, whichever
    // sort of gang it would be.
    expect(turnActions(own, mahjongRules(1), { lastTile: true })).toEqual([]);
    expect(turnActions({ ...own, passedGangs: [5, 17] }, mahjongRules(1))).toEqual([]);
  });

  it("has a fixed hand discard what it draws, and gang only while it waits for the same", () => {
    const rules = (gaitingbukegang: number) => mahjongRules(97, { haozi: 3, baoting: 1, gaitingbukegang });
    const [five] = tiles("w5") as [number];
    // With or without its fives this hand waits for t6 and t9, through t78 beside the pair t22, so
    // the gang changes nothing and stays allowed.
    const same: MahjongSeat = { ...seat("w5555 b123456 t2278"), fixed: true, drawn: five };
    expect(discards(same, rules(1))).toEqual([five]);
    expect(named(turnActions(same, rules(1)))).toBe("GANG_AN");
    // Without its fives the hand no longer waits for t2, only for w5 and w8.
    const fewer: MahjongSeat = { ...seat("w555567 b123456 t22"), fixed: true, drawn: five };
    expect(named(turnActions(fewer, rules(1)))).toBe("CHI_HU");
    // With `gaitingbukegang` at 0 the waits before and after are not compared; it is enough that
    // the hand still waits after the gang.
    expect(named(turnActions(fewer, rules(0)))).toBe("GANG_AN CHI_HU");
  });

  it("wins only after declaring where the room asks for it", () => {
    const rules = mahjongRules(97, { haozi: 3, baoting: 1 });
    // The hand is already complete, but `mustDeclare` holds the win back until the seat is fixed.
    // Declaring is offered because a discard of t2 leaves it waiting for t2 again.
    const hand = drawing("w123456 b345678 t22");
    expect(named(turnActions(hand, rules))).toBe("TING_PAI");
    expect(named(turnActions({ ...hand, fixed: true }, rules))).toBe("CHI_HU");
  });

  it("discards only what leaves it waiting once it has declared", () => {
    const rules = mahjongRules(97, { haozi: 3, baoting: 1 });
    // Discarding t9 leaves a wait for t2, and discarding t2 a wait for t9; any other discard
    // breaks a run. A declared seat gets no further actions until it has discarded.
    const declared: MahjongSeat = { ...drawing("w123456 b345678 t29"), declared: true };
    expect(discards(declared, rules)).toEqual(tiles("t29"));
    expect(turnActions(declared, rules)).toEqual([]);
  });

  it("wins with a tile that it draws, not with one that it has claimed", () => {
    // Eleven tiles and the peng form a complete hand, yet without `drawn` there is no win. Below,
    // any tile of the hand will do as `drawn`, since the win check looks only at whether it is
    // set.
    const claimed = seat("w123456 b345 t22", "WIK_PENG b9");
    expect(named(turnActions(claimed, CHANGSHA))).toBe("");
    expect(named(turnActions({ ...claimed, drawn: claimed.cards[0]! }, CHANGSHA))).toBe("CHI_HU");
  });

  it("keeps red dragons in the hand where the room says so", () => {
    const hand = seat("w12 HZ HZ", "WIK_PENG w9", "WIK_PENG b9", "WIK_PENG t9");
    // Both red dragons show up as one entry, because discards are listed by kind.
    expect(discards(hand, HONGZHONG())).toEqual(tiles("w12 HZ"));
    expect(discards(hand, HONGZHONG({ bu_ke_chu_hong_zhong: 1 }))).toEqual(tiles("w12"));
  });

  it("lays down melds without losing a tile", () => {
    const random = seeded(3);
    const wall = wallOf(CHANGSHA);
    let laid = 0;
    for (let i = 0; i < 300; i++) {
      // The first tile plays the discard and the other thirteen are the hand that may claim it.
      const [tile, ...cards] = shuffled(wall, random).slice(0, 14) as [number, ...number[]];
      for (const offer of claims({ cards, weaves: [] }, tile, CHANGSHA, { fromPrevious: true })) {
        const after = lay({ cards, weaves: [] }, offer, 2)!;
        // Relies on the gang ids being greater than `WIK_PENG` and the run ids not. A gang takes
        // three tiles from the hand, leaving 10; a run or peng takes two, leaving 11.
        const gone = offer.action_id > MahjongOperationType.WIK_PENG ? 3 : 2;
        expect(after.cards).toHaveLength(13 - gone);
        expect(after.weaves).toEqual([{ weaveKind: offer.action_id, centerCard: tile, provider_id: 2 }]);
        laid++;
      }
    }
    // Guards against a loop that passes because hardly any hand had an offer.
    expect(laid).toBeGreaterThan(50);
    // An added gang uses up one tile and replaces the peng instead of standing beside it.
    const added = lay(
      seat("w5", "WIK_PENG w5"),
      { action_id: MahjongOperationType.WIK_GANG_PENG, relevant_card: 5 },
      0,
    );
    expect(added).toMatchObject({ cards: [], weaves: melds("WIK_GANG_PENG w5") });
  });
});

describe("waits", () => {
  // Variant 793 wants a pair of 2, 5 or 8, so a lone t3 waits for nothing, and b3456 fails where
  // b2345 waits for b2 and b5. In the last row HZ is wild; w3 fits because 123, 345 and 6-8 with
  // HZ as the 7 leave t22 as the pair.
  it.each<[number, string, string]>([
    [1, "w123456 b345678 t2", "t2"],
    [1, "w123456 b34567 t22", "b258"],
    [793, "w123456 b345678 t3", ""],
    [793, "w123456 b2345 t222", "b25"],
    [793, "w123456 b3456 t222", ""],
    // Nobody can wait for a fifth tile.
    [1, "w1111 b123456789", ""],
    [1, "w1111234 b123 t123", "w4"],
    [30, "w123456 b345 t22 HZ w8", "w36789 t2 HZ"],
  ])("in %i with %s are %s", (subType, hand, found) =>
    expect(waits(seat(hand), mahjongRules(subType))).toEqual(tiles(found)),
  );

  it("are told for each discard, with the tiles that are still unseen", () => {
    // The third argument lists tiles seen elsewhere. Of t9, one is in the hand and three are seen,
    // so 4 - 1 - 3 = 0 remain; of t2, 4 - 1 - 1 = 2. A wait is listed even when none remain.
    const hand = seat("w123456 b345678 t29");
    expect(tingData(hand, mahjongRules(1), tiles("t2 t9 t99"))).toEqual([
      { out_card: 34, Ting_cards: [41], Count_cards: [0], AllTing: false, hu_type: 0 },
      { out_card: 41, Ting_cards: [34], Count_cards: [2], AllTing: false, hu_type: 0 },
    ]);
  });

  it("know a hand that wins on every tile, and one that wins big", () => {
    // Once w9 is gone, the lone wildcard pairs with whatever tile comes.
    const [free] = tingData(seat("w123456 b345678 HZ w9"), mahjongRules(30)).filter(
      (data) => data.out_card === 9,
    );
    expect(free).toMatchObject({ AllTing: true, hu_type: 0 });
    // Six pairs are there already. Discarding b4 (20) waits for t5, and discarding t5 (37) waits
    // for b4; both would be seven pairs, marked by `hu_type` 1.
    const big = tingData(seat("w1133557799 b114 t5"), mahjongRules(1, { can_qi_xiao_dui: 1 }));
    expect(big.map(({ out_card, hu_type }) => [out_card, hu_type])).toEqual([
      [20, 1],
      [37, 1],
    ]);
  });
});
