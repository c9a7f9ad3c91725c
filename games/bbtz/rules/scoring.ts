import { pointsOf } from "../../shared/poker/cards";
import type { BBTZOptions } from "./room";

/** What has been said before the first card, by seat. */
export interface Stakes {
  /** Who banks; after a surrender who has surrendered. */
  banker: number;
  /** 锤 */
  hammered: readonly boolean[];
  /** 陡, by those who do not bank. */
  dou?: readonly boolean[];
  /** 反陡: the banker has answered. */
  counterDou?: boolean;
  /** 反枪: the banker doesn't hold the joker. */
  backShot?: boolean;
}

/** How often the stake between the banker and another seat is doubled, whoever wins. */
export function doublesOf(
  { banker, hammered, dou = [], counterDou = false }: Stakes,
  seat: number,
  { isZhuDou }: Pick<BBTZOptions, "isZhuDou">,
): number {
  const isSteep = isZhuDou ? dou.includes(true) : dou[seat] === true;
  return [hammered[banker], hammered[seat], isSteep, isSteep && counterDou].filter(Boolean).length;
}

/** What each seat gets: the banker settles with each of the others apart. Who surrenders loses as a banker does. */
export function scoreRound(
  stakes: Stakes,
  bankerWins: boolean,
  options: Pick<BBTZOptions, "isZhuDou" | "isShuangJin">,
): number[] {
  const { banker, backShot } = stakes;
  const winsDouble = backShot && bankerWins && options.isShuangJin > 0;
  const points = [0, 0, 0];
  for (const seat of [0, 1, 2]) {
    if (seat === banker) continue;
    const stake = (bankerWins ? 1 : -1) * 2 ** (doublesOf(stakes, seat, options) + (winsDouble ? 1 : 0));
    points[banker]! += stake;
    points[seat]! -= stake;
  }
  return points;
}

/** What a side has at the end of a round: 捡分 from its tricks, 朝分 from the hands that are left, and whether it wins. */
export function scoreSides(
  taken: { banker: number; others: number },
  hands: readonly (readonly number[])[],
  banker: number,
) {
  const left = pointsOf(hands.flat());
  const bankerIsOut = hands[banker]!.length === 0;
  const chaoScore = { banker: bankerIsOut ? left : 0, others: bankerIsOut ? 0 : left };
  const lead = taken.banker + chaoScore.banker - taken.others - chaoScore.others;
  return { chaoScore, bankerWins: lead > 0 || (lead === 0 && bankerIsOut) };
}
