/*
 * Checks what `autoMove` decides for a hand that plays by itself. Each row changes a small state,
 * names the kinds on offer and gives the expected move; the state has little more than the fields
 * the function reads, hence the cast.
 */
import { expect, it } from "vitest";
import { MahjongOperationType as Op } from "../rules/operations";
import { tiles } from "../rules/testing";
import { autoMove } from "./auto-discard";
import type { MjState } from "./state";

/**
 * The request is a pair of id and body, and here just the body's action is pinned.
 */
const PASS = {
  pass: { tiles: [], request: expect.arrayContaining([expect.objectContaining({ action: 1 })]) },
};

it.each<[string, Partial<MjState>, Op[], unknown]>([
  ["discards what was drawn", { discards: true }, [], { discard: 9 }],
  ["also instead of a gang", { discards: true }, [Op.WIK_GANG_AN], { discard: 9 }],
  ["lets a peng pass", {}, [Op.WIK_PENG, Op.WIK_LEFT], PASS],
  ["lets no win pass", {}, [Op.WIK_PENG, Op.WIK_CHI_HU], null],
  ["discards nothing that wins", { discards: true }, [Op.WIK_CHI_HU], null],
  ["leaves it to the player whether to show a hand", { discards: true }, [Op.WIK_ZTSX], null],
  ["leaves the last tile to the player", {}, [Op.WIK_NEED], null],
  ["waits for its turn", {}, [], null],
  ["keeps a tile that may not go", { discards: true, locked: [9] }, [], { refusal: expect.any(String) }],
])("a hand that plays by itself %s", (_, more, kinds, move) => {
  const actions = kinds.map((action_id) => ({ action_id, relevant_card: 5 }));
  // The fifth tile, w9, stands for the one just drawn: it is the 9 in the expected moves and in
  // `locked`.
  const cards = tiles(more.discards ? "w1 w2 w3 w4 w9" : "w1 w2 w3 w4");
  const state = {
    own: 1,
    thrower: 2,
    seats: [{ cards, discards: [], melds: [] }],
    discards: false,
    locked: [],
    offer: kinds.length > 0 ? { wait_time: 9, action_flag: 7, actions } : null,
    ...more,
  };
  expect(autoMove(state as unknown as MjState)).toEqual(move);
});
