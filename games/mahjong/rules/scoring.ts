import type { MahjongHuType as Hu } from "./hu-types";
import type { GangSort, Stakes } from "./stakes";
import { rankOf, tilePoints } from "./tiles";

/** A gang that lies on the table. Seats count from 0. */
export interface Gang {
  seat: number;
  sort: GangSort;
  tile: number;
  /** The tiles are wildcards. */
  isWild?: boolean;
  /** Whose discard it was made with. */
  from?: number;
}

export interface Winner {
  seat: number;
  types: readonly Hu[];
  /** The points of the tile that has completed the hand. */
  points: number;
  /** Wildcards among the winning hand, and whether it has claimed anything. */
  laizi: number;
  concealed: boolean;
}

/** All that decides what a round brings. */
export interface Ending {
  players: number;
  banker: number;
  /** Earlier rounds in a row with the same banker. */
  streak: number;
  winners: readonly Winner[];
  /** Whose tile was won on; nobody's when the winner has drawn it. */
  feeder?: number;
  /** The tile was the fourth of the feeder's gang. */
  isRobbed?: boolean;
  /** The feeder has declared that its hand waits. */
  isReady?: boolean;
  gangs: readonly Gang[];
  birds: readonly number[];
  /** There was none left to turn up: the winning tile is the bird. */
  isLastTile?: boolean;
  /** What each seat has staked on top (飘). */
  piao: readonly number[];
}

/** So many birds double what is paid (中鸟翻倍), and no more. */
const MOST_DOUBLINGS = 3;

const isHit = (tile: number): boolean => [1, 5, 9].includes(rankOf(tile));

/** From where birds are counted round the table. */
interface BirdBase extends Pick<Ending, "banker" | "feeder" | "players"> {
  winners: readonly { seat: number }[];
}

/** Where a bird sits: it is counted from the winner or, where the banker counts for more, from the banker. */
export function birdSeat(
  bird: number,
  { banker, winners, feeder, players }: BirdBase,
  stakes: Stakes,
): number {
  const from = stakes.banker > 0 ? banker : winners.length > 1 ? feeder! : winners[0]!.seat;
  return (from + rankOf(bird) - 1) % players;
}

/** What a bird adds to what `payer` pays to `winner`. */
function raise(bird: number, winner: number, payer: number, ending: Ending, stakes: Stakes): number {
  const { by, worth } = stakes.birds;
  if (ending.isLastTile && stakes.birds.lastHitsAll) return 1;
  if (by === "points") return worth!(bird);
  if (by === "hits") return Number(isHit(bird));
  const seat = birdSeat(bird, ending, stakes);
  return Number(seat === winner || seat === payer);
}

/** Whether a bird has changed anything. */
export const hits = (bird: number, ending: Ending, stakes: Stakes): boolean =>
  ending.winners.some(({ seat }) =>
    payersOf(seat, ending, stakes).some((payer) => raise(bird, seat, payer, ending, stakes) > 0),
  );

/** Who owes something to a winner. */
function payersOf(winner: number, { players, feeder, isRobbed }: Ending, stakes: Stakes): number[] {
  if (feeder !== undefined && !stakes.allPayFed && !(isRobbed && stakes.robbedPaysAll)) return [feeder];
  return Array.from({ length: players }, (_, seat) => seat).filter((seat) => seat !== winner);
}

/** Who pays for all that others owe to a winner. */
const payerForAll = (
  { feeder, isReady }: Pick<Ending, "feeder" | "isReady">,
  stakes: Stakes,
): number | undefined => (stakes.allPayFed && isReady ? undefined : feeder);

function owed(winner: Winner, payer: number, ending: Ending, stakes: Stakes): number {
  const { seat, types, points, laizi, concealed } = winner;
  const { banker, streak, piao, birds } = ending;
  const isDrawn = ending.feeder === undefined || !!(ending.isRobbed && stakes.robbedPaysAll);
  const win =
    stakes.win(types, isDrawn, points) +
    (seat === banker || payer === banker ? stakes.banker + streak * stakes.streak : 0) +
    (laizi === 0 ? stakes.withoutLaizi : 0) +
    (concealed ? stakes.concealed : 0);
  const raised = birds.reduce((sum, bird) => sum + raise(bird, seat, payer, ending, stakes), 0);
  const all = stakes.birds.multiplies ? win * 2 ** Math.min(MOST_DOUBLINGS, raised) : win + raised;
  return Math.min(stakes.cap, all + piao[seat]! + piao[payer]!);
}

/** What each other seat owes for a gang. */
const gangWorth = ({ sort, tile, isWild }: Gang, { gangs, laiziGang }: Stakes): number =>
  laiziGang === undefined ? gangs[sort] : isWild ? laiziGang : gangs[sort] * tilePoints(tile);

/** What the gangs bring, by seat. */
export function gangPoints(
  ending: Pick<Ending, "players" | "gangs" | "winners" | "feeder" | "isReady">,
  stakes: Stakes,
): number[] {
  const { players, gangs, winners } = ending;
  const points = new Array<number>(players).fill(0);
  if (stakes.gangsNeedWinner && winners.length === 0) return points;
  for (const gang of gangs) {
    const { seat, from } = gang;
    const hasWon = winners.some((winner) => winner.seat === seat);
    if (stakes.gangsNeedWin && !hasWon) continue;
    const forAll =
      (hasWon && stakes.feederPaysWinnersGangs ? payerForAll(ending, stakes) : undefined) ??
      (stakes.feederPaysGang ? from : undefined);
    for (let other = 0; other < players; other++) {
      if (other === seat) continue;
      points[forAll ?? other]! -= gangWorth(gang, stakes);
      points[seat]! += gangWorth(gang, stakes);
    }
  }
  return inFull(points, stakes);
}

/** Stakes may be tenths: no sum may grow a tail. */
const inFull = (points: readonly number[], { base }: Stakes): number[] =>
  points.map((point) => Math.round(point * base * 100) / 100);

/** The points of a round that is over, by seat; they add up to nothing. */
export function pointsOf(ending: Ending, stakes: Stakes): number[] {
  const points = new Array<number>(ending.players).fill(0);
  for (const winner of ending.winners)
    for (const payer of payersOf(winner.seat, ending, stakes)) {
      const amount = owed(winner, payer, ending, stakes);
      points[winner.seat]! += amount;
      points[payerForAll(ending, stakes) ?? payer]! -= amount;
    }
  const gangs = gangPoints(ending, stakes);
  return inFull(points, stakes).map((point, seat) => Math.round((point + gangs[seat]!) * 100) / 100);
}

/** What a seat gets at once for a hand that it shows (起手胡). */
export function shownPoints(
  seat: number,
  { players, banker }: Pick<Ending, "players" | "banker">,
  stakes: Stakes,
): number[] {
  const points = new Array<number>(players).fill(0);
  for (let payer = 0; payer < players; payer++) {
    if (payer === seat) continue;
    const amount = stakes.shown + (seat === banker || payer === banker ? stakes.banker : 0);
    points[payer]! -= amount;
    points[seat]! += amount;
  }
  return points;
}

/** How many birds are turned up. */
export function birdsFor({ winners }: Pick<Ending, "winners">, { birds }: Stakes): number {
  const isPure = winners.some(({ laizi }) => laizi === 0);
  return winners.length === 0 ? 0 : birds.count + (isPure ? (birds.moreWithoutLaizi ?? 0) : 0);
}

/** Who is banker next: the winner, or who has fed several; if nobody has won, who drew last. */
export function nextBanker(ending: Ending, stakes: Stakes, lastDrawer: number): number {
  const { winners, feeder, banker, players } = ending;
  const next = (banker + 1) % players;
  if (stakes.bankerGoesRound === "always") return next;
  if (stakes.bankerGoesRound)
    return winners.length === 0 || winners.some(({ seat }) => seat === banker) ? banker : next;
  if (winners.length === 0) return lastDrawer;
  return winners.length > 1 ? feeder! : winners[0]!.seat;
}
