/*
 * Turns a settled round into the message that ends it. The `Ending` supplies winners, gangs and
 * birds, the `Round` the tiles, and the table the running totals, so the table must have settled
 * the round first and `gains` must be what that returned. Seats become ids by adding 1, and 0
 * stands for no feeder or no winning tile.
 */
import { MahjongSubGame, RoomType } from "#protocol/const";
import type { Points, Table } from "#server/game";
import type { MjPlayerResult, MjRoundResult, MjScoreInfo } from "../messages";
import { toldHands } from "../rules/hu-names";
import { MahjongHuReason as Reason } from "../rules/hu-types";
import { type Ending, hits } from "../rules/scoring";
import type { Stakes } from "../rules/stakes";
import type { Round } from "./round";
import { cardsOf } from "./view";

/** Variants whose result has the points of the hand beside its name. */
const withPoints = ({ type, options }: Table) =>
  type === RoomType.gold || options.subType === MahjongSubGame.CSMJ;

/**
 * The order matters: a round without winners has no feeder either, and would otherwise pass for a
 * self-drawn win.
 */
function reasonOf({ winners, feeder, isRobbed }: Ending): number {
  if (winners.length === 0) return Reason.HU_REASON_HUANG;
  if (feeder === undefined) return Reason.HU_REASON_SELF;
  return isRobbed ? Reason.HU_REASON_QIANG_GANG : Reason.HU_REASON_OTHER;
}

/** What everybody is told at the end of a round. `gains` is what it has brought them. */
export function roundResult(
  table: Table,
  round: Round,
  ending: Ending,
  stakes: Stakes,
  gains: Points,
): MjRoundResult {
  const { winners, feeder, gangs, birds, banker } = ending;
  const players = round.seats.map((_, seat): MjPlayerResult => {
    const winner = winners.find((one) => one.seat === seat);
    // Counts the gangs this seat laid, by sort; `dian_gang_count` below counts instead those made
    // with a tile it gave.
    const own = (sort: string) => gangs.filter((gang) => gang.seat === seat && gang.sort === sort).length;
    const score = gains[seat]!;
    const total = table.seat(seat + 1).score;
    const hand = winner ? toldHands(winner.types, feeder !== undefined) : "";
    // The worth of the winning hand by itself, 0 for others; `score` is what the whole round
    // brought the seat.
    const worth = winner ? stakes.win(winner.types, feeder === undefined, winner.points) : 0;
    const info: MjScoreInfo = { score: worth, hu_type_string: hand };
    return {
      id: seat + 1,
      typ: winner?.types ?? [],
      score,
      score_f: score,
      total_score: total,
      total_score_f: total,
      all_cards: cardsOf(table, round, seat, seat),
      hu_card_count: winner ? 1 : 0,
      dian_gang_count: gangs.filter((gang) => gang.from === seat).length,
      jie_gang_count: own("ming"),
      an_gang_count: own("an"),
      peng_gang_count: own("peng"),
      qs_hu_typs: round.shownHands[seat]!.map(({ action_id }) => action_id),
      params: JSON.stringify({ score_info: withPoints(table) ? info : hand }),
    };
  });
  // With several winners the first supplies `hu_card`, read as the last tile of its hand. A bird
  // that hits is sent negated, so 5 becomes -5.
  const [winner] = winners;
  return {
    cur_ju: table.round,
    hu_reason: reasonOf(ending),
    players,
    hu_card: winner ? round.seats[winner.seat]!.cards.at(-1)! : 0,
    dian_pao: feeder === undefined ? 0 : feeder + 1,
    niao_cards: birds.map((bird) => (hits(bird, ending, stakes) ? -bird : bird)),
    banker_id: banker + 1,
    result_stat: Number(table.isLastRound && table.type !== RoomType.gold),
  };
}
