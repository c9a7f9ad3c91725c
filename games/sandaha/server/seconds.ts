/*
 * Works out the time limits told to the players, raising the defaults to the agreed seconds where
 * those are higher, except for betting.
 */
import type { Table } from "#server/game";
import { BET_SECONDS } from "../../shared/poker/server/betting";
import type { SdhConfig } from "../messages";

/** Seconds for each answer, where the players haven't agreed on more. */
const SECONDS = { bid: 15, trump: 20, bury: 30, first: 20, play: 15 };

export function secondsAt({ seconds: agreed }: Table): SdhConfig {
  // With 20 agreed, a bid gets 20 instead of 15, while burying keeps its 30.
  const atLeast = (seconds: number) => Math.max(agreed, seconds);
  return {
    time_out_calling_score: atLeast(SECONDS.bid),
    time_out_setting_trump_card: atLeast(SECONDS.trump),
    time_out_putting_conceal_card: atLeast(SECONDS.bury),
    time_out_bet: BET_SECONDS,
    time_out_out_card: atLeast(SECONDS.play),
    time_out_first_out_card: atLeast(SECONDS.first),
  };
}
