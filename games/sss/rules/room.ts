import type { ParamsOf } from "../../shared/options/table";
import type options from "../options";
import type { SSSOrder } from "./rows";

/** All options of a room. */
export type SssParams = ParamsOf<typeof options>;

/** Everything that a room plays by. */
export interface SSSRoom {
  order: SSSOrder;
  /** 码牌: between two players all rows count more when one of them holds such a card. */
  marked: readonly number[];
  /** 每张+2倍: every marked card counts; otherwise it is twice, however many there are. */
  eachMarkedCounts: boolean;
  /** 奖池分: what everybody pays to whoever takes the pool; 0 without a pool. */
  pool: number;
  /** mvp: how many rounds one has to win for it. */
  poolWins: number;
  /** 只允许手动理牌: nobody gets arrangements recommended. */
  byHand: boolean;
}

/** What the options of a room mean. Whatever is left out is off. */
export function roomOf(params: Partial<SssParams>): SSSRoom {
  const { is_mapai1 = 0, is_mapai2 = 0, is_mapai3 = 0, reward_score = 0, mvp_count = 0 } = params;
  return {
    order: { a5Smallest: params.is_a5small === 1 },
    marked: params.is_mapai ? [is_mapai1, is_mapai2, is_mapai3].filter((card) => card > 0) : [],
    eachMarkedCounts: params.mapai_count === 2,
    pool: reward_score,
    poolWins: reward_score ? mvp_count : 0,
    byHand: params.is_shoudong === 1,
  };
}
