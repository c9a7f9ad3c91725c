import type { SSSOrder } from "./rows";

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

type Params = Partial<Record<string, unknown>>;

/** Reads the options of a room, as its record has them. Gold rooms have none. */
export function roomOf(params: Params = {}): SSSRoom {
  const option = (key: string) => Number(params[key]) || 0;
  const marks = [option("is_mapai1"), option("is_mapai2"), option("is_mapai3")];
  return {
    order: { a5Smallest: option("is_a5small") === 1 },
    marked: option("is_mapai") ? marks.filter((card) => card > 0) : [],
    eachMarkedCounts: option("mapai_count") === 2,
    pool: option("reward_score"),
    poolWins: option("reward_score") ? option("mvp_count") : 0,
    byHand: option("is_shoudong") === 1,
  };
}
