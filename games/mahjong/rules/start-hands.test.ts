/*
 * Checks which hands score without winning, both as dealt and later in play. Hands are written as
 * suit letters with ranks, and results are compared as names in the order in which they are found.
 */
import { expect, it } from "vitest";
import { MahjongOperationType } from "./operations";
import { laterHands, type ScoringHand, startHands } from "./start-hands";
import { tiles } from "./testing";
import { mahjongRules } from "./variants";

/**
 * `slice(4)` cuts off the prefix `WIK_`.
 */
const names = new Map(
  Object.entries(MahjongOperationType).map(([name, id]) => [id as number, name.slice(4)]),
);
const named = (hands: ScoringHand[]) => hands.map((hand) => names.get(hand.action_id)).join(" ");

const keys = "lls qys bbh sx jjg st yzn jtyn yzh mhsn ztlls ztsx".split(" ");
/**
 * Every kind is switched on, so a row below also fails when its hand scores for a kind that it
 * does not list.
 */
const ALL = mahjongRules(793, Object.fromEntries(keys.map((key) => [`play_${key}`, 1])));

it.each([
  ["two triplets", "w111 b333 t12578 w58", "LIU_LIU_SHUN"],
  ["two times two triplets", "w111888 b333777 t2", "LIU_LIU_SHUN LIU_LIU_SHUN"],
  ["a four", "w1111 b2358 t12578", "SI_XI"],
  ["no 2, 5 or 8", "w134679 b134 t1346", "BAN_BAN"],
  ["a suit missing", "w1234567 b234568", "QUE_YI_SE"],
  ["three pairs in a row", "w112233 b258 t1258", "JIE_JIE_GAO"],
  ["a pair in all suits", "w1133 b1125 t11589", "SAN_TONG"],
  ["a pair of 2 in dots and bamboos", "w1358 b22589 t2258", "JTYV"],
  ["three 5 of dots", "w1358 b55589 t2468", "MHSN"],
  ["a 5 as the only 将", "w13467 b13467 t346", "BAN_BAN"],
  ["a 5 as the only 将", "w13567 b13467 t346", "YI_ZHI_HUA"],
  ["a 5 alone in its suit", "w123567 b123678 t5", "YI_ZHI_HUA"],
  ["a 1 of bamboos alone in its suit", "w123567 b123678 t1", "YI_ZHI_NIAO"],
  ["nothing", "w123567 b123567 t9", ""],
])("a dealt hand scores for %s", (_, hand, kinds) => expect(named(startHands(tiles(hand), ALL))).toBe(kinds));

it("scores only what the room plays, and shows the tiles", () => {
  // The four also counts as a triplet and would pair with `b333`, but only `play_sx` is on.
  const hand = tiles("w1111 b333 t125789");
  expect(startHands(hand, mahjongRules(793, { play_sx: 1 }))).toEqual([
    { action_id: MahjongOperationType.WIK_SI_XI, cards: tiles("w1111") },
  ]);
  expect(startHands(hand, mahjongRules(793))).toEqual([]);
});

it("scores fours and triplets that come later, each tile once for a kind", () => {
  const hand = tiles("w1111 b333 t125789");
  // `w1` serves both kinds, since spent tiles are kept apart for each kind.
  const first = laterHands(hand, ALL, []);
  expect(named(first)).toBe("ZTSX ZTLLS");
  expect(laterHands(hand, ALL, first)).toEqual([]);
  // The dealt triplets `w111 b333` are spent for `ZTLLS`, but not for `ZTSX`, so the fourth `w1`
  // still scores.
  expect(named(laterHands(hand, ALL, startHands(tiles("w111 b333 t1257889"), ALL)))).toBe("ZTSX");
});
