import { without } from "../../shared/cards";
import { isConcealed, type Weave } from "./melds";
import { MahjongOperationType as Op } from "./operations";

/** What the rules need to know of a seat. */
export interface MahjongSeat {
  /** The concealed tiles, with the drawn one at the seat's turn. */
  cards: readonly number[];
  weaves: readonly Weave[];
  /** The tile that the seat has just drawn; for the banker, the last one dealt. Only with it a seat wins at its turn. */
  drawn?: number;
  /** The seat has just declared that it waits: its next discard must leave it waiting. */
  declared?: boolean;
  /**
   * The seat has opened a gang, or declared that it waits and made the discard that goes with it: from now on it
   * discards what it draws.
   */
  fixed?: boolean;
  /** The seat has let a win pass and may not yet win on another's tile again (see `MahjongRules.guoHu`). */
  passedHu?: boolean;
  /** Tiles of which the seat has let a gang pass, where that loses it (see `MahjongRules.guoGang`). */
  passedGangs?: readonly number[];
}

/** An operation as the server offers it and as the player's answer names it. */
export interface Offer {
  /** `MahjongOperationType` */
  action_id: number;
  relevant_card: number;
}

const ADDED: readonly number[] = [Op.WIK_GANG_PENG, Op.WIK_BU_PENG_GANG, Op.WIK_KAI_PENG_GANG];
const OPENED: readonly number[] = [Op.WIK_KAI_MING_GANG, Op.WIK_KAI_AN_GANG, Op.WIK_KAI_PENG_GANG];

/** Whether whoever makes this kind of gang shows that their hand waits. */
export const isOpened = (kind: number): boolean => OPENED.includes(kind);

/** Whether the kind of gang grows out of a peng. */
export const isAdded = (kind: number): boolean => ADDED.includes(kind);

/** The hand's own part of a meld: all but the claimed tile. */
function ownTiles({ action_id, relevant_card: tile }: Offer): number[] {
  if (action_id === Op.WIK_LEFT) return [tile + 1, tile + 2];
  if (action_id === Op.WIK_CENTER) return [tile - 1, tile + 1];
  if (action_id === Op.WIK_RIGHT) return [tile - 2, tile - 1];
  if (isAdded(action_id)) return [tile];
  return new Array<number>(action_id === Op.WIK_PENG ? 2 : isConcealed(action_id) ? 4 : 3).fill(tile);
}

/** The seat with a meld laid down, or nothing when its hand lacks the tiles. `provider` is a chair. */
export function lay(seat: MahjongSeat, offer: Offer, provider: number): MahjongSeat | undefined {
  const cards = without(seat.cards, ownTiles(offer));
  if (!cards) return undefined;
  const { action_id: weaveKind, relevant_card: centerCard } = offer;
  const fixed = seat.fixed || isOpened(weaveKind);
  const { drawn: _, ...rest } = { ...seat, cards, fixed };
  if (!isAdded(weaveKind))
    return { ...rest, weaves: [...seat.weaves, { weaveKind, centerCard, provider_id: provider }] };

  const at = seat.weaves.findIndex(
    (weave) => weave.weaveKind === Op.WIK_PENG && weave.centerCard === centerCard,
  );
  if (at < 0) return undefined;
  return { ...rest, weaves: seat.weaves.map((weave, i) => (i === at ? { ...weave, weaveKind } : weave)) };
}
