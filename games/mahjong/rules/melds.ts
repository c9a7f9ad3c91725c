import { MahjongOperationType as Op } from "./operations";
import { HIDDEN_TILE } from "./tiles";

/** A meld as the server tells it. */
export interface Weave {
  /** What was done (`MahjongOperationType`). */
  weaveKind: number;
  /** The claimed tile, or the tile of which there are three or four. */
  centerCard: number;
  /** Chair of the seat that gave the tile. */
  provider_id: number;
}

type Form = "left" | "center" | "right" | "peng" | "open" | "concealed";

const FORMS: ReadonlyMap<number, Form> = new Map<number, Form>([
  [Op.WIK_LEFT, "left"],
  [Op.WIK_CENTER, "center"],
  [Op.WIK_RIGHT, "right"],
  [Op.WIK_PENG, "peng"],
  ...[
    Op.WIK_BU_MING_GANG,
    Op.WIK_BU_PENG_GANG,
    Op.WIK_BU_ZHANG,
    Op.WIK_BU_HUA,
    Op.WIK_KAI_MING_GANG,
    Op.WIK_KAI_PENG_GANG,
    Op.WIK_GANG_MING,
    Op.WIK_GANG_PENG,
    Op.WIK_AN_GANG,
    Op.WIK_MING_GANG,
    Op.WIK_GANG_XUAN_FENG,
  ].map((kind): [number, Form] => [kind, "open"]),
  ...[Op.WIK_BU_AN_GANG, Op.WIK_GANG_AN, Op.WIK_KAI_AN_GANG].map((kind): [number, Form] => [
    kind,
    "concealed",
  ]),
]);

/** The tiles of a meld in the order in which they lie: the claimed tile of a run is always in the middle. */
const LAID: Record<Form, (tile: number) => number[]> = {
  left: (tile) => [tile + 1, tile, tile + 2],
  center: (tile) => [tile - 1, tile, tile + 1],
  right: (tile) => [tile - 2, tile, tile - 1],
  peng: (tile) => [tile, tile, tile],
  open: (tile) => [tile, tile, tile, tile],
  concealed: (tile) => [HIDDEN_TILE, HIDDEN_TILE, HIDDEN_TILE, tile],
};

/** The tiles that a meld shows on the table, nothing for a kind that is no meld. */
export function meldTiles(kind: number, tile: number): number[] | undefined {
  const form = FORMS.get(kind);
  return form && LAID[form](tile);
}

export const isMeld = (kind: number): boolean => FORMS.has(kind);

export const isChi = (kind: number): boolean => kind >= Op.WIK_LEFT && kind <= Op.WIK_RIGHT;

/** Four of a kind, however they came together. */
export const isFour = (kind: number): boolean => meldTiles(kind, 1)?.length === 4;

export const isConcealed = (kind: number): boolean => FORMS.get(kind) === "concealed";
