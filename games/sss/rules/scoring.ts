import { isSpecial, Place, type SSSCardGroup } from "./groups";
import type { SSSRoom } from "./room";
import { readRow } from "./rows";
import { pointsOf } from "./search";
import { typeScore } from "./special";

/** An arranged hand. */
type Hand = readonly SSSCardGroup[];

/** 打枪: a player has won all three rows of another, and takes the same points once more. */
export interface Shot {
  /** the seat that is hit */
  target: number;
  points: number;
}

/** What a round has brought to one player. */
export interface Score {
  /** won and lost with the back, the middle and the front row, all opponents together */
  rows: [back: number, middle: number, front: number];
  shots: Shot[];
  /** 全垒打: the player has shot everybody, and takes it all twice. */
  isHomeRun: boolean;
  /** with shots, special hands and home runs */
  total: number;
}

/** With fewer players a home run would be no more than a shot. */
const HOME_RUN_PLAYERS = 3;
const PLACES = [Place.back, Place.middle, Place.front];

/** How often rows count between two hands. */
function timesOf(hands: readonly Hand[], { marked, eachMarkedCounts }: SSSRoom): number {
  const cards = hands.flat().flatMap((row) => row.cards);
  const held = cards.filter((card) => marked.includes(card)).length;
  return held ? 2 * (eachMarkedCounts ? held : 1) : 1;
}

/** What each row brings to the first of two hands, and takes from the second. */
function compareRows(first: Hand, second: Hand, room: SSSRoom): number[] {
  const times = timesOf([first, second], room);
  return PLACES.map((place) => {
    const [a, b] = [first, second].map((hand) => readRow(hand[place]!.cards, room.order));
    if (a!.strength === b!.strength) return 0;
    return times * (a!.strength > b!.strength ? pointsOf(a!.kind, place) : -pointsOf(b!.kind, place));
  });
}

/**
 * Compares everybody with everybody. Seats without a hand, of who came in the middle of the round, have no score; the
 * others' totals add up to nothing.
 */
export function scoresOf(hands: readonly (Hand | undefined)[], room: SSSRoom): (Score | undefined)[] {
  const scores = hands.map(
    (hand): Score | undefined => hand && { rows: [0, 0, 0], shots: [], isHomeRun: false, total: 0 },
  );
  const pay = (from: number, to: number, points: number) => {
    scores[from]!.total -= points;
    scores[to]!.total += points;
  };
  const seats = [...hands.keys()].filter((seat) => hands[seat]);
  for (const a of seats)
    for (const b of seats.filter((seat) => seat > a)) {
      const [first, second] = [hands[a]!, hands[b]!];
      if (isSpecial(first) || isSpecial(second)) {
        const [one, other] = [first, second].map((hand) =>
          isSpecial(hand) ? hand[Place.back]!.cardsType : 0,
        );
        if (one! > other!) pay(b, a, typeScore[one!]!);
        if (other! > one!) pay(a, b, typeScore[other!]!);
        continue;
      }
      const rows = compareRows(first, second, room);
      for (const [place, points] of rows.entries()) {
        scores[a]!.rows[place]! += points;
        scores[b]!.rows[place]! -= points;
        pay(b, a, points);
      }
      const sum = rows.reduce((all, points) => all + points, 0);
      if (rows.every((points) => points > 0)) scores[a]!.shots.push({ target: b, points: sum });
      if (rows.every((points) => points < 0)) scores[b]!.shots.push({ target: a, points: -sum });
    }

  for (const seat of seats) {
    const score = scores[seat]!;
    score.isHomeRun = seats.length >= HOME_RUN_PLAYERS && score.shots.length === seats.length - 1;
    for (const { target, points } of score.shots) pay(target, seat, score.isHomeRun ? 3 * points : points);
  }
  return scores;
}

/** How often each seat has won since somebody last took the pool, and what the pool has just brought. */
export interface Pool {
  wins: readonly number[];
  paid: readonly number[];
}

/**
 * The race for the pool after a round with these totals. Whoever has won rounds enough gets its points from each of the
 * others, and everybody begins anew. Several at once are paid by those who aren't among them.
 */
export function poolAfter(
  before: readonly number[],
  totals: readonly (number | undefined)[],
  room: SSSRoom,
): Pool {
  const none = totals.map(() => 0);
  if (!room.poolWins) return { wins: none, paid: none };
  const wins = totals.map((total, seat) => (before[seat] ?? 0) + Number((total ?? 0) > 0));
  const winners = wins.filter((count) => count >= room.poolWins).length;
  if (!winners) return { wins, paid: none };
  const payers = totals.filter((total, seat) => total !== undefined && wins[seat]! < room.poolWins).length;
  const paid = totals.map((total, seat) => {
    if (total === undefined) return 0;
    return wins[seat]! >= room.poolWins ? payers * room.pool : -winners * room.pool;
  });
  return { wins: none, paid };
}
