import type { ZipaiRound } from "../../shared/zipai/round/round";
import type { PenghuRoom } from "./room";
import { firstCardHu, type PenghuHu } from "./rules";

export interface RoundResult {
  /** By seat; they add up to nothing. */
  readonly points: readonly number[];
  readonly hu?: PenghuHu;
  /** The seat that has played the winning card from its hand, and pays for everybody. */
  readonly discarder?: number | undefined;
}

/** How often the banker's wins and losses count after so many wins in a row. */
export const streakTimes = ({ streak }: PenghuRoom, wins: number): number =>
  wins === 0 ? 1 : streak.grows ? Math.min(wins + 1, streak.most) : streak.most;

/** What a hu brings. `wins` tells how often in a row the banker has won before, `birds` what each seat has bet. */
export function resultOf(
  room: PenghuRoom,
  { win, seats, banker }: ZipaiRound,
  wins: number,
  birds: readonly number[],
): RoundResult {
  const points = seats.map(() => 0);
  if (!win) return { points };
  const { seat: winner, by, from, isFirst } = win;
  const isDi = isFirst && winner !== banker && from !== "dealt";
  const found = win.hu as PenghuHu;
  const hu = isDi ? firstCardHu(found) : found;
  const discarder = from === "played" ? by : undefined;
  const doubles = room.bankerPaysDouble && wins > 0 && discarder === banker ? 2 : 1;
  for (const seat of seats.keys()) {
    if (seat === winner) continue;
    const withBanker = seat === banker || winner === banker;
    const betting = withBanker || !room.birds?.onlyBanker ? birds[seat]! + birds[winner]! : 0;
    const due = hu.xi * (withBanker ? streakTimes(room, wins) * doubles : 1) + betting;
    points[discarder ?? seat]! -= due;
    points[winner]! += due;
  }
  return { points, hu, discarder };
}
