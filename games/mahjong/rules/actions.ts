import { copiesOf, without } from "../../shared/cards";
import { allows, huTypes, type Win } from "./hu";
import type { GangKinds, MahjongRules } from "./mahjong-rules";
import { MahjongOperationType as Op } from "./operations";
import { lay, type MahjongSeat, type Offer } from "./seat";
import { isSuited, rankOf } from "./tiles";
import { tingData, waits } from "./waits";

/** The moment at which a seat is asked. */
export interface Moment extends Omit<Win, "from"> {
  /** The tile comes from the seat whose turn was just before: only then a run can be made with it. */
  fromPrevious?: boolean;
}

/** Whether the seat may win with its cards, the last tile among them. */
function canHu(seat: MahjongSeat, cards: readonly number[], rules: MahjongRules, win: Win): boolean {
  if (rules.mustDeclare && !seat.fixed) return false;
  if (seat.passedHu && win.from !== "wall") return false;
  return huTypes(cards, seat.weaves, rules, win).length > 0;
}

/** The gangs of one sort that the seat may make of a tile. */
function gangs(
  seat: MahjongSeat,
  tile: number,
  sort: keyof Omit<GangKinds, "opens">,
  rules: MahjongRules,
): Offer[] {
  if (seat.passedGangs?.includes(tile)) return [];
  return rules.gangs.flatMap((kinds) => {
    const offer = { action_id: kinds[sort], relevant_card: tile };
    const after = lay(seat, offer, 0);
    if (!after) return [];
    if (!kinds.opens && !seat.fixed) return offer;
    const waiting = waits(after, rules);
    if (waiting.length === 0) return [];
    if (!seat.fixed || !rules.keepsWaits) return offer;
    const cards = without(seat.cards, seat.drawn === undefined ? [] : [seat.drawn])!;
    return String(waits({ ...seat, cards }, rules)) === String(waiting) ? offer : [];
  });
}

/** What a seat may do with another seat's discard; nothing when it is not asked. */
export function claims(seat: MahjongSeat, tile: number, rules: MahjongRules, moment: Moment = {}): Offer[] {
  if (rules.laizi.includes(tile)) return [];
  const offers: Offer[] = [];
  const offer = (action_id: number) => offers.push({ action_id, relevant_card: tile });
  const laizi = seat.cards.filter((card) => rules.laizi.includes(card)).length;
  const holds = (other: number) => seat.cards.includes(other) && !rules.laizi.includes(other);

  if (!moment.lastTile) {
    if (!seat.fixed && rules.chi && moment.fromPrevious && isSuited(tile)) {
      const rank = rankOf(tile);
      if (rank < 8 && holds(tile + 1) && holds(tile + 2)) offer(Op.WIK_LEFT);
      if (rank > 1 && rank < 9 && holds(tile - 1) && holds(tile + 1)) offer(Op.WIK_CENTER);
      if (rank > 2 && holds(tile - 2) && holds(tile - 1)) offer(Op.WIK_RIGHT);
    }
    if (!seat.fixed && allows(rules.peng, laizi) && copiesOf(seat.cards, tile) > 1) offer(Op.WIK_PENG);
    offers.push(...gangs(seat, tile, "ming", rules));
  }
  if (canHu(seat, [...seat.cards, tile], rules, { ...moment, from: "discard" })) offer(Op.WIK_CHI_HU);
  return offers;
}

/** Whether a seat may win on the tile that another seat adds to its peng. */
export const robs = (seat: MahjongSeat, tile: number, rules: MahjongRules, moment: Moment = {}): boolean =>
  canHu(seat, [...seat.cards, tile], rules, { ...moment, from: "gang" });

/** What a seat may do at its turn, after its draw, beside discarding. */
export function turnActions(seat: MahjongSeat, rules: MahjongRules, moment: Moment = {}): Offer[] {
  if (seat.declared) return [];
  const offers: Offer[] = [];
  if (!moment.lastTile) {
    for (const tile of new Set(seat.cards)) {
      const isWild = rules.laizi.includes(tile);
      if (!isWild || rules.gangsLaizi) offers.push(...gangs(seat, tile, "an", rules));
      if (!isWild) offers.push(...gangs(seat, tile, "peng", rules));
    }
  }
  const relevant_card = seat.drawn ?? seat.cards.at(-1)!;
  if (rules.mustDeclare && !seat.fixed && tingData(seat, rules).length > 0)
    offers.push({ action_id: Op.WIK_TING_PAI, relevant_card });
  if (seat.drawn !== undefined && canHu(seat, seat.cards, rules, { ...moment, from: "wall" }))
    offers.push({ action_id: Op.WIK_CHI_HU, relevant_card });
  return offers;
}

/** The tiles that a seat may discard at its turn. */
export function discards(seat: MahjongSeat, rules: MahjongRules): number[] {
  if (seat.fixed && seat.drawn !== undefined) return [seat.drawn];
  const kinds = seat.declared
    ? tingData(seat, rules).map(({ out_card }) => out_card)
    : [...new Set(seat.cards)];
  const free = rules.keepsLaizi ? kinds.filter((tile) => !rules.laizi.includes(tile)) : kinds;
  return free.length > 0 ? free : kinds;
}
