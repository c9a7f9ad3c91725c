import { openTricks, type Tricks } from "../../shared/poker/rules/tricks";
import { type PlayOptions, readPlay } from "./plays";
import { type DTZOptions, dealOf } from "./room";
import { bothRewards, noRewards, type Rewards, rewardsOf } from "./scoring";

export interface DtzRound extends Tricks {
  /** Whoever leads first. */
  readonly banker: number;
  /** What nobody gets; turned up at the end. */
  readonly stock: readonly number[];
  /** by seat */
  readonly rewards: readonly Rewards[];
}

export function deal(
  deck: readonly number[],
  players: number,
  banker: number,
  options: Pick<DTZOptions, "jiFuPai" | "kouDiPai">,
): DtzRound {
  const { handSize } = dealOf(players, options);
  const hands = Array.from({ length: players }, (_, seat) =>
    deck.slice(seat * handSize, (seat + 1) * handSize),
  );
  const stock = deck.slice(players * handSize);
  return { ...openTricks(hands, banker), banker, stock, rewards: hands.map(() => noRewards) };
}

/** The round after a move. A set pays when it takes the trick: one that was beaten is worth nothing. */
export function withRewards(round: DtzRound, room: PlayOptions): DtzRound {
  const { won } = round;
  const play = won && readPlay(won.best, room);
  if (!play) return round;
  const rewards = round.rewards.map((before, seat) =>
    seat === won.winner ? bothRewards(before, rewardsOf(play, room)) : before,
  );
  return { ...round, rewards };
}
