import { copiesOf } from "../../shared/cards";
import { groupOf } from "../rules/tiles";
import { facesOf, type TingData, waits } from "../rules/waits";
import { isWhole, type MjState, ownSeat } from "./state";

/** A hand that waits: the tiles that win, each with the number that nobody has shown yet. */
export interface Waiting {
  tiles: readonly { tile: number; left: number }[];
  /** Any tile wins: so many are still to be drawn. */
  any: number | null;
}

const ANY = 1000;
const worth = ({ AllTing, Count_cards }: TingData) =>
  AllTing ? ANY : Count_cards.reduce((sum, count) => sum + count, 0);

/** Discards that leave the hand waiting; 2 where others leave fewer tiles to wait for. */
export function waitMarks({ waits: found }: MjState): ReadonlyMap<number, 1 | 2> {
  const best = Math.max(...found.map(worth));
  const differ = found.some((data) => worth(data) < best);
  return new Map(found.map((data) => [data.out_card, differ && worth(data) === best ? 2 : 1]));
}

/** Whether a drawn tile is one to hope for: the hand waits for tiles of its suit. */
export function hopeFor(tile: number, state: MjState): { tile: number; wins: boolean } | null {
  const waiting = waitingFor(state, null);
  if (!waiting) return null;
  const wins = waiting.any !== null || waiting.tiles.some((one) => one.tile === tile);
  const isNear = waiting.tiles.some((one) => groupOf(one.tile) === groupOf(tile));
  return wins || isNear ? { tile, wins } : null;
}

/** What the player waits for: between the turns as they stand, at their turn when the raised tile has gone. */
export function waitingFor(state: MjState, raised: number | null): Waiting | null {
  const own = ownSeat(state);
  if (state.phase !== "playing" || own.cards.length === 0) return null;
  if (isWhole(own)) {
    const data = state.waits.find(({ out_card }) => out_card === raised);
    if (!data) return null;
    const tiles = data.Ting_cards.map((tile, i) => ({ tile, left: data.Count_cards[i] ?? 0 }));
    return { tiles, any: data.AllTing ? state.left : null };
  }
  const { rules, seats, turnedUp } = state;
  const found = waits({ cards: own.cards, weaves: own.melds }, rules);
  if (found.length === 0) return null;
  const open = seats.flatMap(({ discards, melds }) => [...discards, ...facesOf(melds)]);
  const seen = [...own.cards, ...turnedUp, ...open];
  const tiles = found.map((tile) => ({
    tile,
    left: Math.max(0, rules.tiles.get(tile)! - copiesOf(seen, tile)),
  }));
  return { tiles, any: found.length === rules.tiles.size ? state.left : null };
}
