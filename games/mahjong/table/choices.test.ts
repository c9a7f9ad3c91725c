/*
 * Checks which buttons an offer turns into and which hint goes with them. The states hold just the
 * fields that `choicesOf` and `hintFor` read, hence the casts.
 */
import { expect, it } from "vitest";
import { MahjongOperationType as Op } from "../rules/operations";
import { choicesOf, hintFor } from "./choices";
import type { MjState } from "./state";

const offered = (no_pass: number, ...actions: [action_id: number, relevant_card: number][]) =>
  choicesOf({
    stakes: [],
    offer: {
      wait_time: 9,
      action_flag: 7,
      no_pass,
      actions: actions.map(([action_id, relevant_card]) => ({ action_id, relevant_card })),
    },
  } as unknown as MjState);

it("has a button for each thing to do, the ways of one kind behind it, and the way out last", () => {
  // Offered out of button order on purpose: the result must follow the fixed order. Both runs
  // share one button, where they keep the order of the offer, so `WIK_RIGHT` with 5 (3, 4, 5)
  // comes before `WIK_LEFT` with 5 (5, 6, 7).
  const choices = offered(0, [Op.WIK_CHI_HU, 5], [Op.WIK_RIGHT, 5], [Op.WIK_GANG_AN, 9], [Op.WIK_LEFT, 5]);
  expect(choices.map(({ text, ways }) => [text, ways.map(({ tiles }) => tiles)])).toEqual([
    [
      "吃",
      [
        [3, 4, 5],
        [5, 6, 7],
      ],
    ],
    ["杠", [[9, 9, 9, 9]]],
    ["胡", [[5]]],
    ["过", [[]]],
  ]);
  expect(choices[0]!.ways[1]!.request[1]).toEqual({ action: Op.WIK_LEFT, relevant_card: 5, action_flag: 7 });
  expect(choices[3]!.ways[0]!.request[1]).toEqual({ action: Op.WIK_NULL, relevant_card: 0, action_flag: 7 });
});

it("lets nobody pass who must win", () => {
  expect(offered(1, [Op.WIK_CHI_HU, 5]).map(({ text }) => text)).toEqual(["胡"]);
});

it("offers a hand that is only shown by its name, and tells that the round goes on", () => {
  const actions = [Op.WIK_CHI_HU, Op.WIK_SI_XI, Op.WIK_ZTSX].map((action_id) => ({
    action_id,
    relevant_card: 5,
  }));
  // `no_pass` is left out here, which counts as being free to pass.
  const offer = { wait_time: 9, action_flag: 7, actions };
  expect(choicesOf({ stakes: [], offer } as unknown as MjState).map(({ text }) => text)).toEqual([
    "大四喜",
    "中途大四喜",
    "胡",
    "过",
  ]);
  expect(hintFor({ offer })).toContain("接着打");
  // A plain win alone needs no explanation.
  expect(hintFor({ offer: { ...offer, actions: [actions[0]!] } })).toBe("");
  const need = { action_id: Op.WIK_NEED, relevant_card: 0 };
  expect(hintFor({ offer: { ...offer, actions: [need] } })).toContain("海底");
  // The hint about gangs needs both kinds at once, a 补 and a 杠; with the first alone, as checked
  // last, there is nothing to compare.
  const fours = [Op.WIK_BU_AN_GANG, Op.WIK_KAI_AN_GANG].map((action_id) => ({ action_id, relevant_card: 5 }));
  expect(hintFor({ offer: { ...offer, actions: fours } })).toContain("杠翻两张");
  expect(hintFor({ offer: { ...offer, actions: fours.slice(0, 1) } })).toBe("");
});
