import type { ParamsOf } from "../../shared/options/table";
import { BIG_JOKER, faceOf, pack52, SMALL_JOKER } from "../../shared/poker/cards";
import type options from "../options";

/** All options of a room. */
export type QfParams = ParamsOf<typeof options>;

/** Those that change how it is played, under the names that travel. */
export interface QFOptions {
  /** 1: the sixes and sevens are in the game. */
  is_liu67: number;
  /** 喜分: 0 added up, 1 multiplied by how many there are. */
  xi_score_type: number;
  /** What the places of a round are worth: see `PLACES`. */
  rank_reward: number;
  /** What the winner of the match gets on top. */
  jiFuPai: number;
}

export const PLAYERS = 3;
const PACKS = 3;
const BOTTOM = 6;

/** The deck of a room, and how many cards each player gets. Six stay at the bottom. */
export function dealOf({ is_liu67 }: Pick<QFOptions, "is_liu67">): { deck: number[]; handSize: number } {
  const out = is_liu67 ? [3, 4] : [3, 4, 6, 7];
  const pack = [...pack52().filter((card) => !out.includes(faceOf(card))), SMALL_JOKER, BIG_JOKER];
  const deck = Array.from({ length: PACKS }, () => pack).flat();
  return { deck, handSize: (deck.length - BOTTOM) / PLAYERS };
}

/** How gold rooms are played. */
export const goldOptions: QFOptions = { is_liu67: 1, xi_score_type: 0, rank_reward: 0, jiFuPai: 100 };
