import { meldTiles } from "../rules/melds";
import { HandMahjongState, type Placement, placeMeld, placeTile, type TileRow } from "../rules/placement";
import { HIDDEN_TILE } from "../rules/tiles";
import { inOrder, isWhole, type MjSeat, type MjState } from "./state";

/** A tile on the table: where it is drawn, with what, and what is written on it. */
export interface LaidTile {
  /** the same for the same place */
  key: string;
  code: number;
  seat: number;
  state: HandMahjongState;
  x: number;
  y: number;
  scaleX: number;
  scaleY: number;
  skewX: number;
  zIndex: number;
  /** Its face on the body; null while it is hidden. */
  face: { x: number; y: number; scaleX: number; scaleY: number; angle: number } | null;
  /** the last discard */
  isLast: boolean;
  /** It lies in the player's own row, which is larger on wide screens. */
  isOwnRow: boolean;
}

/** Far tiles are drawn first: those opposite, then both sides, then the player's own. */
const RANKS = [3, 2, 0, 1];
const RANK = 10_000;
/** On the left, the hand is nearer than the melds. */
const HAND_OF_LEFT = 3000;
const SLOTS = 14;

const { Erect, Fallen, Covered } = HandMahjongState;

const pick = ({ x, y, scaleX, scaleY, angle }: Placement) => ({ x, y, scaleX, scaleY, angle });

function laid(row: TileRow, slot: number, code: number, state: HandMahjongState, isLast = false): LaidTile {
  const { kind, seat, group = 0 } = row;
  const { node, children } = placeTile(row, slot, state);
  const { x, y, scaleX, scaleY, skewX, zIndex } = node;
  const face = children.value!;
  const meld = kind === "meld" ? placeMeld(row) : { x: 0, y: 0, scaleX: 1 };
  const front = kind === "hand" && seat === 3 ? HAND_OF_LEFT : 0;
  return {
    ...{ key: `${kind}${seat}.${group}.${slot}`, code, seat, state, skewX, isLast },
    isOwnRow: seat === 0 && kind !== "discards",
    face: code === HIDDEN_TILE ? null : pick(face),
    x: meld.x + x * meld.scaleX,
    y: meld.y + y * meld.scaleX,
    scaleX: scaleX * meld.scaleX,
    scaleY: scaleY * meld.scaleX,
    zIndex: RANKS[seat]! * RANK + front + zIndex,
  };
}

function handOf(cards: MjSeat, seat: number, { phase, rules }: MjState): LaidTile[] {
  const first = 3 * cards.melds.length;
  return inOrder(cards, rules).flatMap((code, i, { length }) => {
    const slot = isWhole(cards) && i === length - 1 ? SLOTS - 1 : first + i;
    const isOpen = code !== HIDDEN_TILE;
    if (seat === 0 && phase !== "over") return [];
    return [laid({ kind: "hand", seat }, slot, code, isOpen ? Fallen : Erect)];
  });
}

/** Everything that lies on the table but the player's own hand. `seatOf` tells where a chair is seen. */
export function laidTiles(state: MjState, seatOf: (chair: number) => number): LaidTile[] {
  return state.seats.flatMap((cards, i) => {
    const seat = seatOf(i + 1);
    const last = state.thrower === i + 1 ? cards.discards.length - 1 : -1;
    return [
      ...handOf(cards, seat, state),
      ...cards.discards.map((code, slot) =>
        laid({ kind: "discards", seat }, slot, code, Fallen, slot === last),
      ),
      ...cards.melds.flatMap(({ weaveKind, centerCard }, group) =>
        (meldTiles(weaveKind, centerCard) ?? []).map((code, slot) =>
          laid({ kind: "meld", seat, group }, slot, code, code === HIDDEN_TILE ? Covered : Fallen),
        ),
      ),
    ];
  });
}
