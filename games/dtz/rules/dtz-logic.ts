import { suitOf } from "../../shared/poker/cards";
import {
  type PackRules,
  searchBomb,
  searchDiZha,
  searchTongZi,
  searchXi,
} from "../../shared/poker/many-packs/bombs";
import {
  leadHints,
  searchDouble,
  searchDoubleLine,
  searchSingle,
  searchThree,
  searchThreeLine,
} from "../../shared/poker/many-packs/hints";
import { rankOf } from "../../shared/poker/many-packs/patterns";
import { type DTZParams, getCardType, DTZLogicType as Kind } from "./kinds";
import { leads, rankOfPlay, type ToBeat, triplesOf } from "./plays";

/** What a hand can play here, in the order of the hint button; empty when the player must pass. */
export function getHints(hand: readonly number[], toBeat: ToBeat, params: DTZParams): number[][] {
  const rules: PackRules = { threePacks: params.jiFuPai === 3, attachments: Boolean(params.keDaiPai) };
  if (leads(toBeat)) return leadHints(hand, rules);
  const rank = rankOfPlay(toBeat);
  const size = toBeat.cards.length;
  const suit = suitOf(toBeat.cards[0]!);
  switch (toBeat.type) {
    case Kind.SINGLE:
      return searchSingle(hand, rules, rank);
    case Kind.DOUBLE:
      return searchDouble(hand, rules, rank);
    case Kind.THREE:
      return searchThree(hand, rules, rank);
    case Kind.DOUBLE_LINE:
      return searchDoubleLine(hand, rules, rank, size / 2);
    case Kind.THREE_LINE:
      return searchThreeLine(hand, rules, rank, triplesOf(toBeat));
    case Kind.BOMB:
      return searchBomb(hand, rules, rank, size).found;
    case Kind.TONGZI:
      return searchTongZi(hand, rules, rank, suit).found;
    case Kind.DIZHA:
      return rules.threePacks ? searchDiZha(hand, rank).found : [];
    case Kind.XI:
      return rules.threePacks ? [] : searchXi(hand, rank, suit).found;
    default:
      console.warn("未处理的类型", toBeat.type);
      return [];
  }
}

/** What the rules ask of the running table. */
export interface DTZLogicHost {
  params: DTZParams;
  /** The cards that the server's turn notice lists as playable. */
  canOutArray: readonly number[];
}

/** The table's rule engine: the rules of this folder with the running table's options. */
export class DTZLogic {
  readonly getCardLogicValue = rankOf;
  readonly getCardType = getCardType;

  constructor(private readonly table: DTZLogicHost) {}

  /**
   * The hint list: against the last play, or for a lead when there is none. Where the search finds nothing that beats
   * the last play, what the server says can be played is the one hint.
   */
  getResult(hand: readonly number[], last: readonly number[] = [], play: ToBeat = {}): number[][] {
    const { params, canOutArray } = this.table;
    if (last.length === 0) return getHints(hand, {}, params);
    const hints = getHints(hand, leads(play) ? play : { ...play, cards: last }, params);
    return hints.length === 0 && canOutArray.length > 0 ? [[...canOutArray]] : hints;
  }
}
