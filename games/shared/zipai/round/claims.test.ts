/*
 * Checks who gets the card in the middle. Each case sorts its claims with inOrder, turns the
 * chosen actions into a map and passes both to settle, whose result is compared as text. The last
 * test looks at which claims are asked about at all.
 */
import { describe, expect, it } from "vitest";
import { OperationType as W } from "../codes";
import { type Choice, type Claim, inOrder, inQuestion, settle } from "./claims";

/** Three seats, of which 0 has brought the card. */
const claims = (...list: readonly [seat: number, action: W, forced?: "forced"][]): Claim[] =>
  inOrder(
    list.map(([seat, action_id, forced]) => ({
      seat,
      call: { action_id, relevant_card: 1 },
      isForced: forced !== undefined,
    })),
    (seat) => seat,
  );
/**
 * A null stays in the map as a declined card, while a seat that is left out has not answered yet;
 * settle treats the two differently.
 */
const chosen = (choices: Readonly<Record<number, W | null>>) =>
  new Map(
    Object.entries(choices).map(([seat, action]): [number, Choice] => [
      Number(seat),
      action && { action, path: [] },
    ]),
  );

describe("the card in the middle", () => {
  const { WIK_HU: HU, WIK_WEI: WEI, WIK_TI: TI, WIK_PAO: PAO, WIK_PENG: PENG, WIK_CHI: CHI } = W;

  // In the case with the forced wei, seat 0's claim ranks 1 and seat 1's hu 2, so it settles with
  // no answers.
  it.each<[who: string, list: Claim[], choices: Readonly<Record<number, W | null>>, taker: string]>([
    ["a hu before a peng", claims([1, PENG], [2, HU]), { 1: PENG, 2: HU }, "2 hu"],
    ["of two hu the next seat's", claims([2, HU], [1, HU]), { 1: HU, 2: HU }, "1 hu"],
    ["a peng before a chi", claims([1, CHI], [2, PENG]), { 1: CHI, 2: PENG }, "2 peng"],
    ["the drawer's chi before the next seat's", claims([1, CHI], [0, CHI]), { 0: CHI, 1: CHI }, "0 chi"],
    ["who draws three equal ones, before another's hu", claims([1, HU], [0, WEI, "forced"]), {}, "0 wei"],
    ["who draws a fourth one wins first", claims([0, TI, "forced"], [0, HU]), { 0: HU }, "0 hu"],
    ["a pao, once a hu is declined", claims([1, PAO, "forced"], [1, HU]), { 1: null }, "1 pao"],
    ["nobody while a hu is thought about", claims([1, PENG], [2, HU]), { 1: PENG }, "open"],
    ["a peng without waiting for a chi", claims([1, CHI], [2, PENG]), { 2: PENG }, "2 peng"],
    ["nobody who only declines", claims([1, CHI], [2, PENG]), { 1: null, 2: null }, "nobody"],
  ])("goes to %s", (_, list, choices, taker) => {
    const names = { [HU]: "hu", [WEI]: "wei", [TI]: "ti", [PAO]: "pao", [PENG]: "peng", [CHI]: "chi" };
    const claim = settle(list, chosen(choices));
    // The && keeps null and undefined apart, so that null can end as "nobody" and undefined as
    // "open".
    const found = claim && `${claim.seat} ${names[claim.call.action_id as keyof typeof names]}`;
    expect(found === undefined ? "open" : (found ?? "nobody")).toBe(taker);
  });

  it("is no question for those who come after a forced call", () => {
    // Seat 0's own hu ranks 0, the forced pao 4 and the peng 5, so the cut before the pao leaves
    // only seat 0.
    const list = claims([1, PENG], [2, PAO, "forced"], [0, HU]);
    expect(inQuestion(list).map(({ seat }) => seat)).toEqual([0]);
  });
});
