import { expect, it } from "vitest";
import { bodySize } from "../rules/placement";
import { melds, tiles } from "../rules/testing";
import { HIDDEN_TILE } from "../rules/tiles";
import { mahjongRules } from "../rules/variants";
import { laidTiles } from "./laid-tiles";
import { cleared, type MjState } from "./state";

const HONGZHONG = 30;

/** Four players near the end of a long round: two have gangs and runs, two have claimed little. */
function longRound(phase: MjState["phase"]): MjState {
  const discards = tiles("w123456789 b123456789 t123");
  const hidden = (count: number) => new Array<number>(count).fill(HIDDEN_TILE);
  const few = {
    cards: hidden(5),
    melds: melds("WIK_GANG_AN w1", "WIK_GANG_MING w2", "WIK_LEFT w3"),
    discards,
  };
  const many = { cards: hidden(14), melds: [], discards };
  const state = {
    rules: mahjongRules(HONGZHONG),
    own: 1,
    seats: [few, few, many, few],
  } as unknown as MjState;
  return { ...cleared(state), seats: state.seats, phase };
}

it.each(["playing", "over"] as const)(
  "keeps hands, melds and discards apart while a round is %s",
  (phase) => {
    const rows = new Map<string, { left: number; right: number; bottom: number; top: number }[]>();
    for (const { key, seat, state, x, y, scaleX, scaleY } of laidTiles(
      longRound(phase),
      (chair) => chair - 1,
    )) {
      const { width, height } = bodySize(seat, state);
      const [w, h] = [(width * scaleX) / 2, (height * scaleY) / 2];
      const row = key.startsWith("discards") ? `discards ${seat}` : `hand ${seat}`;
      const box = { left: x - w, right: x + w, bottom: y - h, top: y + h };
      rows.set(row, [...(rows.get(row) ?? []), box]);
    }
    expect(rows.size).toBe(8);
    const all = [...rows];
    for (const [i, [name, row]] of all.entries())
      for (const [other, tiles] of all.slice(i + 1))
        for (const one of row)
          for (const two of tiles) {
            const wide = Math.min(one.right, two.right) - Math.max(one.left, two.left);
            const high = Math.min(one.top, two.top) - Math.max(one.bottom, two.bottom);
            // Leaning tiles may share a corner of their boxes.
            expect(Math.min(wide, high), `${name} and ${other}`).toBeLessThan(8);
          }
  },
);
