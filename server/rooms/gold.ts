import { type Game, gameFamilies, RoomType } from "#protocol/const";
import type { Account } from "../accounts/accounts";

/** A level of a gold game. */
export interface GoldLevel {
  /** 0 novice to 4 master */
  lvl: number;
  /** the gold that a player needs */
  min: number;
  /** the gold above which a player is too strong; -1: none is */
  max: number;
  /** what a point is worth */
  base: number;
}

/**
 * The same for every game. The first level takes everybody, so nobody is left without a game, and keeps who buys a small
 * pack of gold there: nobody is to play for more without having asked for it.
 */
export const LEVELS: readonly GoldLevel[] = [
  { lvl: 0, min: 0, max: 100_000, base: 10 },
  { lvl: 1, min: 10_000, max: 300_000, base: 50 },
  { lvl: 2, min: 60_000, max: 1_500_000, base: 200 },
  { lvl: 3, min: 300_000, max: 8_000_000, base: 1000 },
  { lvl: 4, min: 1_500_000, max: -1, base: 5000 },
];

/** A level of one game, under the number by which a match asks for it. */
export interface GoldRoom extends GoldLevel {
  id: number;
  game: Game;
}

export const goldRooms: readonly GoldRoom[] = gameFamilies
  .flatMap(({ games }) => games)
  .filter(({ rooms }) => rooms.includes(RoomType.gold))
  .flatMap((game) =>
    LEVELS.map((level) => ({ ...level, game, id: (game.mainID * 1000 + game.sub_type) * 10 + level.lvl })),
  );

export const goldRoomsOf = (mainType: number, subType: number): GoldRoom[] =>
  goldRooms.filter(({ game }) => game.mainID === mainType && game.sub_type === subType);

/** Gifts make nobody too strong for the first level: novices can always begin there. */
export const fits = (
  { lvl, min, max }: GoldLevel,
  { gold, novice }: Pick<Account, "gold" | "novice">,
): boolean => (lvl === 0 && novice === 1) || (gold >= min && (max === -1 || gold < max));

/** How many people play at each level. */
export class Headcount {
  #of = new Map<GoldRoom, number>();

  at(level: GoldRoom): number {
    return this.#of.get(level) ?? 0;
  }
  add(level: GoldRoom | null, change: number): void {
    if (level) this.#of.set(level, this.at(level) + change);
  }
}

/** Points may have decimals; a sum of them must not grow a tail. */
export const sum = (a: number, b: number): number => Math.round((a + b) * 100) / 100;

/** Whoever has next to nothing can still win so many points. */
const LEAST_WIN = 100;

/** Nobody can win more in a round than they had when it began. */
export const mostWin = (had: number, base: number): number => Math.max(had, LEAST_WIN * base);

/**
 * Turns points into gold. Losers pay what they owe as far as they have it; the winners share what was paid by their
 * points. What is above a winner's `most` stays with those who would have paid it.
 */
export function settle(
  points: readonly number[],
  base: number,
  gold: readonly number[],
  most: readonly number[] = points.map(() => Number.POSITIVE_INFINITY),
): number[] {
  const owed = points.map((point, i) => (point < 0 ? Math.min(Math.round(-point * base), gold[i]!) : 0));
  const shares = divided(
    total(owed),
    points.map((point) => Math.max(0, point)),
  );
  const won = shares.map((share, i) => Math.min(share, Math.max(0, most[i]!)));
  const kept = divided(total(shares) - total(won), owed);
  return points.map((_, i) => won[i]! + kept[i]! - owed[i]!);
}

const total = (amounts: readonly number[]): number => amounts.reduce((all, one) => all + one, 0);

/** Whole parts of an amount, by weight; together they are all of it. */
function divided(amount: number, weights: readonly number[]): number[] {
  let [left, weight] = [amount, total(weights)];
  return weights.map((own) => {
    if (own <= 0) return 0;
    const part = Math.min(left, Math.round((left * own) / weight));
    left -= part;
    weight -= own;
    return part;
  });
}
