/*
 * Turns the phases of a game into the records that clients get. stateOf puts the whole picture
 * together and needs an auction, so it can't be called before the first deal; tricksOf adds the
 * part about the tricks once there are any. trumpsOf serves both this picture and the message sent
 * when play begins. Seats become chairs on the way out by adding one.
 */
import { pointsOf } from "../../shared/poker/cards";
import { NOBODY, type SdhGameState, type SdhTrick, type SdhTrumps, Status } from "../messages";
import { getColorCountAndBouble } from "../rules/forms";
import { TRUMP } from "../rules/order";
import { caughtCards, missingSuits, seatOf, type Trick, winningSeat } from "../rules/round";
import type { Sandaha } from "./sandaha";
import { secondsAt } from "./seconds";

/** What the round waits for. */
function statusOf({ isOver, bank, tricks }: Sandaha): number {
  // The order of these tests matters: earlier phases stay set, so the furthest has to be asked
  // about first.
  if (isOver) return Status.OVER;
  if (tricks) return Status.TRICKS;
  if (!bank) return Status.BIDDING;
  if (bank.trump === null) return Status.TRUMP;
  // Without betting, or once it is over, the bank waits for the buried cards.
  return bank.betting && !bank.betting.isOver ? Status.BETTING : Status.BURYING;
}

/** The round for who comes back, as far as everybody knows it. */
export function stateOf(game: Sandaha): SdhGameState {
  const { table, banker, rules, bottom, bank, tricks, surrender, match } = game;
  const auction = game.auction!;
  // Null both before the bank and before the choice. It is compared with null below, so a trump of
  // 0 would still be told.
  const trump = bank?.trump ?? null;
  const asked = table.seats().flatMap(({ chair }) => table.asked(chair) ?? []);
  return {
    game_status: statusOf(game),
    game_config: secondsAt(table),
    // That a player can play only one card, and has little time, is for them alone to know.
    time_out: Math.max(
      0,
      ...asked.map(({ secondsLeft, isForced }) =>
        isForced && tricks ? secondsAt(table).time_out_out_card : secondsLeft,
      ),
    ),
    call_score: auction.bidding.calls,
    CALL_SCORE: auction.callOf(),
    current_call_score: auction.bidding.bid,
    banker_user: banker < 0 ? NOBODY : banker + 1,
    ...(trump !== null && { trump_color: trump >> 4 }),
    ...(rules.opensBottom && banker >= 0 && { conceal_card: bottom }),
    bet_data: bank?.betting?.bets ?? [],
    surrender_times: surrender?.requests ?? 0,
    ...(surrender?.isRunning && { vote: surrender.vote }),
    ...tricksOf(game),
    color_laps: tricks ? missingSuits(tricks.round).map((suits) => [...suits]) : [],
    shou_color: tricks?.kept.suits ?? [],
    ...(tricks && { banker_baofu: tricks.kept.sideCards(tricks.round) }),
    ...(match.sticks && { kuai_zi: match.sticks }),
  };
}

/** Where the banker has named no suit, everybody tells how many trumps they hold, up to the first card. */
export function trumpsOf({ rules, tricks }: Sandaha): readonly SdhTrumps[] {
  const round = tricks?.round;
  const isTold = rules.moreTrumps.some(({ main, tellsTrumps }) => main === round?.order.main && tellsTrumps);
  // One card on the table is enough to make the list empty, and callers then leave it out.
  if (!isTold || !round || round.tricks.length || round.plays.length) return [];
  return round.hands.map((hand, seat) => {
    const { ColorNum, DoubleNum } = getColorCountAndBouble(round.order, hand, TRUMP);
    return { chair_id: seat + 1, no_trump: !ColorNum, trump_count: ColorNum, pair_count: DoubleNum };
  });
}

function tricksOf(game: Sandaha): Pick<SdhGameState, "DISCARD"> {
  if (!game.tricks) return {};
  const { round } = game.tricks;
  const { order, leader, plays, tricks, hands } = round;
  // True once all hands are empty. With 7 tricks finished and cards left, round_num is 8; with
  // none left it stays at 7 and nobody is next.
  const isTrickOver = hands.every((hand) => !hand.length);
  const wu_zhu_info = trumpsOf(game);
  return {
    DISCARD: {
      round_num: tricks.length + Number(!isTrickOver),
      current_out_user: isTrickOver ? NOBODY : seatOf(round) + 1,
      current_score: pointsOf(caughtCards(round)),
      multiple: Math.min(0, game.tricks.grade()),
      history: tricks.map(byChair),
      first_out_user: leader + 1,
      turn_out_cards: plays,
      turn_winner: winningSeat(order, round, hands.length) + 1,
      ...(wu_zhu_info.length && { wu_zhu_info }),
    },
  };
}

/**
 * Plays are stored from the leader on and told by seat. With 4 plays and leader 2, seat 2 takes
 * play 0 and seat 0 takes play 2; adding the length keeps the index from going negative.
 */
const byChair = ({ leader, plays, winner }: Trick): SdhTrick => ({
  cards: plays.map((_, seat) => plays[(seat - leader + plays.length) % plays.length]!),
  winner: winner + 1,
});
