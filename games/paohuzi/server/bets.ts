import { NetId } from "#protocol/const";
import type { Bet } from "../../shared/zipai/server/bets";

const SECONDS = 10;
/** The answers to both. */
export const Answer = { YES: 1, NO: 2 } as const;
const question = { choices: [Answer.NO, Answer.YES], seconds: SECONDS };

/** 打鸟: whether the seat bets on having more points than the others when the match ends. */
export const birdBet: Bet = {
  ...question,
  answer: NetId.C2S_PHZ_FPF_DA_NIAO,
  field: "daniao",
  status: 23,
  ask: (table) => table.tell(NetId.S2C_PHZ_NOTIFY_DA_NIAO, { opt_time: SECONDS }),
  tell: (table, index, daniao) => table.tell(NetId.S2C_PHZ_DA_NIAO_RESULT, { index, daniao }),
};

/** 飘: whether the seat plays the round for so many points more. */
export const piaoBet = (piao_score: number): Bet => ({
  ...question,
  answer: NetId.C2S_PHZ_PIAO_SCORE,
  field: "is_piao",
  status: 25,
  ask: (table) => table.tell(NetId.S2C_PHZ_NOTIFY_PIAO_SCORE, { opt_time: SECONDS, piao_score }),
  tell: (table, index, is_piao) =>
    table.tell(NetId.S2C_PHZ_PIAO_SCORE_RESULT, { index, is_piao, piao_score }),
});
