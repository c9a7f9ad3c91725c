/*
 * Checks how a play that wins the trick so far is classed by `takeoverOf`. Each case goes through
 * `readRoom` first, so the state under test is built from a room record as it is for a returning
 * player.
 */
import { expect, it } from "vitest";
import { seatWith } from "#client/table/fixtures";
import { NOBODY, Status } from "../messages";
import { cards } from "../rules/testing";
import { readRoom } from "./state";
import { takeoverOf } from "./takeover";

/**
 * `readRoom` shifts it left by 4, so the state holds 32 as its trump.
 */
const HEARTS = 2;
const BANKER = 2;

/** Chair 1 leads, and chair 2 banks. */
function takeover(plays: readonly string[], winner: number, next: string) {
  const chairs = [1, 2, 3, 4].map((chair) => seatWith(chair));
  // The cast to `never` below hides missing fields from the type checker: whatever `readRoom`
  // comes to need must be added here by hand.
  const room = {
    roomInfo: {
      sub_type: 2,
      params: {},
      table_type: 1,
      count_limit: 4,
      game_state_info: {
        game_status: Status.TRICKS,
        banker_user: BANKER,
        trump_color: HEARTS,
        call_score: [],
        CALL_SCORE: { jiao_fen_jia_pai_player: NOBODY },
        bet_data: [],
        color_laps: [],
        shou_color: [],
        DISCARD: {
          history: [],
          current_out_user: plays.length + 1,
          current_score: 0,
          multiple: 0,
          first_out_user: 1,
          turn_out_cards: plays.map(cards),
          turn_winner: winner,
        },
      },
    },
    selfInfo: chairs[0],
    othersInfo: chairs.slice(1),
  };
  // As chair 1 leads, three plays on the table make this chair 4, and nobody follows.
  const chair = plays.length + 1;
  return takeoverOf(readRoom(room as never), {
    last_out_user: chair,
    last_out_cards: cards(next),
    is_biggest: true,
    is_last_turn: false,
    current_out_user: chair === 4 ? NOBODY : chair + 1,
    round_num: 1,
  });
}

// The null case has chair 3 beating chair 1: neither banks, so the trick stays with their side.
it.each([
  ["the banker's higher card", ["♠K"], 1, "♠A", "higher"],
  ["the banker's trump", ["♠K"], 1, "♥5", "ruff"],
  ["a trump over the banker's", ["♠K", "♥5"], 2, "♥8", "overruff"],
  ["a higher trump, where trumps were led", ["♥5", "♥8"], 2, "♥A", "higher"],
  ["a trump over a friend's card", ["♠K", "♠5"], 1, "♥5", null],
  ["the last card", ["♠K", "♠A", "♠5"], 2, "♥5", "last"],
])("a trick is taken over by %s", (_, plays, winner, next, expected) => {
  expect(takeover(plays, winner, next)).toBe(expected);
});
