import { openTricks, type Tricks } from "../../shared/poker/rules/tricks";
import { dealOf, type THLOptions } from "./room";
import { xiOf } from "./scoring";
import { thlRules } from "./turn";

export interface ThlRound extends Tricks {
  /** Whoever leads first. */
  readonly banker: number;
  /** by seat: 喜分 */
  readonly xi: readonly number[];
}

export function deal(
  deck: readonly number[],
  players: number,
  banker: number,
  options: Pick<THLOptions, "ji_fu_pai">,
): ThlRound {
  const { handSize } = dealOf(options);
  const hands = Array.from({ length: players }, (_, seat) =>
    deck.slice(seat * handSize, (seat + 1) * handSize),
  );
  return { ...openTricks(hands, banker), banker, xi: hands.map(() => 0) };
}

/** The round after a seat has played these cards: a tong hua pays even if it is beaten. */
export function withXi(
  round: ThlRound,
  seat: number,
  cards: readonly number[],
  options: THLOptions,
): ThlRound {
  const play = thlRules.readPlay(cards, options);
  const made = play ? xiOf(play.group, options) : 0;
  return made ? { ...round, xi: round.xi.map((before, i) => (i === seat ? before + made : before)) } : round;
}
