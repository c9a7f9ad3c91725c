import type { Round } from "./round";

/** What every player gets from each other one for a bomb that nobody has beaten. */
export const BOMB = 10;
/** How much more the cards cost who has played nothing. */
export const SHUT_OUT = 2;

/** What a bomb brings to its owner and takes from the others, by seat. */
export const bombPoints = (owner: number, players: number, times = 1): number[] =>
  Array.from({ length: players }, (_, seat) => (seat === owner ? players - 1 : -1) * BOMB * times);

/** The seat has played nothing, and somebody else is out. */
export const isShutOut = ({ plays, isOver }: Round, seat: number): boolean => isOver && plays[seat] === 0;

/** Who pays for everybody, for having let the next player go out: that one's neighbour, or nobody. */
export const payerOf = ({ isCareless, seat: winner, room }: Round): number | undefined =>
  isCareless ? (winner + room.players - 1) % room.players : undefined;

/**
 * The points of a round that is over, by seat; they add up to nothing. Each card left costs one, but a lone last card
 * nothing. `times` is the multiplier that the players of a gold room have chosen.
 */
export function pointsOf(round: Round, times = 1): number[] {
  const { hands, seat: winner, room, bombs } = round;
  const points = hands.map(() => 0);
  const payer = payerOf(round);
  for (const [seat, hand] of hands.entries()) {
    const lost = hand.length > 1 ? hand.length * (isShutOut(round, seat) ? SHUT_OUT : 1) * times : 0;
    points[winner]! += lost;
    points[payer ?? seat]! -= lost;
  }
  for (const [owner, count] of bombs.entries())
    for (const [seat, won] of bombPoints(owner, room.players, times * count).entries()) points[seat]! += won;
  return points;
}
