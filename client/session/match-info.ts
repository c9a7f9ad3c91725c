import { Dispatch } from "#client/framework/dispatch";
import { announceFields } from "./listen";

const Event = { MATCH_STATE: "MATCH_STATE", MATCH_GAME_ROUND: "MATCH_GAME_ROUND" } as const;

/** The match of many tables in which the player is; tables show how it stands. */
class Match {
  readonly Event = Event;
  readonly dispatch = new Dispatch<{
    MATCH_STATE: [state: Match["stateInfo"]];
    MATCH_GAME_ROUND: [round: number];
  }>();

  /** The player's rank, how many players each stage has, and the present stage, from 1. */
  stateInfo: { rank: number; nums: readonly number[]; round: number } | null = null;
  matchCurJu = 0;
  matchTotalJu = 0;
  curMatchName = "";
  /** A game of the match runs. */
  matchGameStar = false;

  constructor() {
    announceFields<Match>(this, this.dispatch, {
      stateInfo: Event.MATCH_STATE,
      matchCurJu: Event.MATCH_GAME_ROUND,
      matchTotalJu: Event.MATCH_GAME_ROUND,
    });
  }
}

export const MatchInfo = new Match();
