import { NetId, RoomType } from "#protocol/const";
import { pointsOf } from "../../shared/poker/cards";
import { fromEach, pointsFor } from "../rules/scoring";
import { SDH_Global } from "../rules/sdh-global";
import type { Sandaha } from "./sandaha";

/** What has ended a round, and what the tricks so far don't say of it. */
export interface Finish {
  /** an `END_TYPE` */
  end_type: number;
  /** what the others have caught, the bottom included, and how many times that has counted */
  caught?: number;
  bottom?: number;
  /** how the round has ended for the banker */
  grade?: number;
  /** how many times that counts */
  times?: number;
  /** the cards with which the banker has taken the rest */
  banker_cards?: readonly number[];
}

/** Settles the round, and tells what it has brought. */
export function settle(game: Sandaha, { end_type, bottom = 0, times = 1, banker_cards, ...finish }: Finish) {
  const { table, rules, match, banker, auction, bank, tricks } = game;
  const { bid, raiser } = auction!.bidding;
  const { trump, betting, buried, chongGuan } = bank!;
  const caught = finish.caught ?? tricks?.caught ?? 0;
  const grade = finish.grade ?? tricks!.grade(caught);
  const hasWon = grade > 0;
  match.remember({
    banker,
    hasWon,
    isChongGuan: hasWon && chongGuan !== null,
    hasGivenUp: end_type !== SDH_Global.END_TYPE_NORMAL && end_type !== SDH_Global.END_TYPE_NO_TRUMP_CARD,
  });
  const raised = raiser < 0 ? 1 : 2;
  const points = pointsFor(rules, {
    banker,
    bid,
    grade,
    caught,
    times: times * raised * (betting?.highest ?? 1),
    ...(trump !== null && { main: trump }),
  });
  const more = fromEach(rules, banker, hasWon && chongGuan ? chongGuan.times : 0);
  const sticks = match.paySticks(hasWon ? banker : -1);
  const user_score = table.endRound(points.map((won, seat) => won + more[seat]! + (sticks?.[seat] ?? 0)));
  const isLast = table.isLastRound;
  const result = {
    end_type,
    multiple: grade,
    user_score,
    total_score: table.seats().map(({ score }) => score),
    conceal_score: pointsOf(buried),
    conceal_multi: bottom,
    conceal_card: game.bottom,
    banker_conceal_card: buried,
    caught,
    ...(banker_cards && { banker_cards }),
    ...(match.sticks && { kuai_zi: match.sticks }),
    ...(sticks && { kuai_zi_fen: sticks.map((won) => won * table.base) }),
    ...(hasWon &&
      chongGuan && {
        user_chong_score: more.map((won) => won * table.base),
        user_chong_card: more.map((_, seat) => (seat === banker ? chongGuan.cards : [])),
        chong_times: chongGuan.times,
      }),
    is_game_over: Number(isLast),
    opt_time: 0,
  };
  const resultFor = (chair: number) => ({ ...result, opt_time: table.secondsToRead(chair) });
  table.tellEach(NetId.S2C_SDH_GAME_OVER, resultFor, result);
  if (isLast && table.type !== RoomType.gold) match.tellResult();
}
