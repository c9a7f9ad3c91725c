import { withMinus } from "#client/framework/score-text";
import { guarded } from "#engine";
import type { Outcome, RoomLog } from "#protocol/bodies/records";

/** A match with its outcome read, the best player first. */
export interface Match extends Omit<RoomLog, "content">, Outcome {}

export function matchOf({ content, ...log }: RoomLog): Match {
  const outcome: Partial<Outcome> | undefined =
    typeof content === "string"
      ? guarded("A record can't be read", () => JSON.parse(content) as Outcome)
      : content;
  const players = [...(outcome?.players ?? [])].sort((a, b) => b.score - a.score);
  return { ...log, players, log_data_id: outcome?.log_data_id ?? 0 };
}

/** Fractions leave crumbs when they are added up. */
const inCents = (amount: number): number => Math.round(amount * 100) / 100;

/** A score as it is, or with two decimals: 3, −12.50. */
export function amountText(amount: number): string {
  const value = inCents(amount);
  return withMinus(Number.isInteger(value) ? value : value.toFixed(2));
}

/** A score with its sign: +3, −0.5. */
export const gainText = (score: number): string => `${score >= 0 ? "+" : ""}${withMinus(inCents(score))}`;

/** The base score of a match; empty when there is none. */
export const baseScoreText = (difen: number): string => (difen > 0 ? `${inCents(difen)}底分` : "");

/** What a player did in some matches. Where all have the same score, nobody has won. */
export function totalsOf(
  matches: readonly Match[],
  uid: number,
): { played: number; won: number; score: number } {
  const own = matches.flatMap(({ players }) => players.filter((player) => player.uid === uid));
  const won = matches.filter(
    ({ players }) => players[0]?.uid === uid && players.at(-1)!.score < players[0].score,
  );
  return { played: matches.length, won: won.length, score: own.reduce((sum, { score }) => sum + score, 0) };
}

const DAY_SECONDS = 86_400;

/** A day of the device's calendar, as the server is asked for it; `back` 0 is today. */
export function dayBack(now: number, back: number): { stime: number; etime: number; text: string } {
  const today = new Date(now);
  const day = new Date(today.getFullYear(), today.getMonth(), today.getDate() - back);
  const stime = day.getTime() / 1000;
  const text = [day.getFullYear(), day.getMonth() + 1, day.getDate()].join("/");
  return { stime, etime: stime + DAY_SECONDS - 1, text };
}

/** Rows put their players in lines of four. */
export const linesFor = (players: number): number => Math.max(1, Math.ceil(players / 4));

/** When something was played: 9:05. */
export const hourText = (seconds: number): string => {
  const time = new Date(seconds * 1000);
  return `${time.getHours()}:${String(time.getMinutes()).padStart(2, "0")}`;
};
