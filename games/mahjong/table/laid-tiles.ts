import { isChi, meldTiles, type Weave } from "../rules/melds";
import {
  type FacePlacement,
  HandMahjongState,
  liesOnAnother,
  type Placement,
  placeFace,
  placeTile,
  type TileRow,
} from "../rules/placement";
import type { ViewName } from "../rules/table-view";
import { HIDDEN_TILE } from "../rules/tiles";
import type { Thrown } from "./drawings";
import { handOf, isWhole, type MjSeat, type MjState } from "./state";

/** A tile on the table: where it is drawn, with what, and what is written on it. */
export interface LaidTile extends Placement {
  /** the same for the same place */
  key: string;
  code: number;
  seat: number;
  state: HandMahjongState;
  view: ViewName;
  /** Its face on the body; null while it is hidden. */
  face: FacePlacement | null;
  /** Who gave this tile of a meld, as its owner sees them: 1 to the right, 2 opposite, 3 to the left, 0 nobody. */
  giver: number;
  /** a discard that hides an earlier one */
  liesOnAnother: boolean;
  /** the last discard */
  isLast: boolean;
  /** a wildcard, among the discards or in an open hand */
  isWild: boolean;
  /** The round has been won with it. */
  hasWon: boolean;
  /** It lies in the player's own row, which is larger on wide screens. */
  isOwnRow: boolean;
}

const SLOTS = 14;

const { Erect, Fallen, Covered } = HandMahjongState;

const laid = (
  row: TileRow,
  slot: number,
  code: number,
  state: HandMahjongState,
  { isLast = false, isWild = false, hasWon = false, giver = 0 } = {},
): LaidTile => ({
  ...placeTile(row, slot, state),
  // Its light falls on the felt, and not on its neighbours.
  ...(hasWon && { zIndex: -1 }),
  key: `${row.kind}${row.seat}.${row.group ?? 0}.${slot}`,
  code,
  seat: row.seat,
  state,
  liesOnAnother: liesOnAnother(row, slot),
  isLast,
  isWild,
  hasWon,
  giver,
  view: row.view,
  isOwnRow: row.seat === 0 && row.kind !== "discards",
  face: code === HIDDEN_TILE ? null : placeFace(row.seat, row.view),
});

function standing(cards: MjSeat, row: TileRow, state: MjState, chair: number): LaidTile[] {
  const first = 3 * cards.melds.length;
  const shown = [...(state.shown[chair] ?? [])].sort((a, b) => a - b);
  return handOf(cards, state).flatMap((held, i, { length }) => {
    const isApart = isWhole(cards) && i === length - 1;
    const code = held === HIDDEN_TILE ? (shown[i] ?? HIDDEN_TILE) : held;
    if (row.seat === 0 && state.phase !== "over") return [];
    return [
      laid(row, isApart ? SLOTS - 1 : first + i, code, code === HIDDEN_TILE ? Erect : Fallen, {
        hasWon: isApart && state.winners.includes(chair),
        isWild: state.rules.laizi.includes(code),
      }),
    ];
  });
}

/** A run always has its tile from the left. */
const giverOf = ({ weaveKind, provider_id }: Weave, seat: number, seatOf: (chair: number) => number) =>
  isChi(weaveKind) || !provider_id ? 0 : (seatOf(provider_id) - seat + 4) % 4;

/** The tile of a meld that tells who gave it: the one in the middle, or the one on top. */
const tells = (slot: number, { length }: readonly number[]) => slot === (length === 4 ? 3 : 1);

/** Everything that lies on the table but the player's own hand. `seatOf` tells where a chair is seen. */
export function laidTiles(state: MjState, seatOf: (chair: number) => number, view: ViewName): LaidTile[] {
  const ofTwo = state.seats.length === 2;
  return state.seats.flatMap((cards, i) => {
    const place = { seat: seatOf(i + 1), view, ofTwo };
    const last = state.thrower === i + 1 ? cards.discards.length - 1 : -1;
    return [
      ...standing(cards, { kind: "hand", ...place }, state, i + 1),
      ...cards.discards.map((code, slot) => {
        const row = { kind: "discards", ...place } as const;
        const isLast = slot === last;
        if (i + 1 === state.own && slot === state.covered)
          return laid(row, slot, HIDDEN_TILE, Covered, { isLast });
        return laid(row, slot, code, Fallen, { isLast, isWild: state.rules.laizi.includes(code) });
      }),
      ...cards.melds.flatMap((meld, group) =>
        (meldTiles(meld.weaveKind, meld.centerCard) ?? []).map((code, slot, codes) =>
          laid({ kind: "meld", ...place, group }, slot, code, code === HIDDEN_TILE ? Covered : Fallen, {
            giver: tells(slot, codes) ? giverOf(meld, place.seat, seatOf) : 0,
          }),
        ),
      ),
    ];
  });
}

/** The last discard, if somebody else has thrown it: until the next one it is seen large as well. */
export function thrownTile(
  { phase, seats, thrower, own, rules }: MjState,
  seatOf: (chair: number) => number,
): Thrown | null {
  const tile = seats[thrower - 1]?.discards.at(-1);
  if (phase !== "playing" || thrower === own || !tile) return null;
  return { seat: seatOf(thrower), tile, isWild: rules.laizi.includes(tile) };
}
