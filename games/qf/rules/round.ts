import { openTricks, type Tricks } from "../../shared/poker/rules/tricks";
import { readPlay } from "./plays";
import { dealOf, PLAYERS, type QFOptions } from "./room";
import { xiOf } from "./scoring";

/** Whoever cuts chooses one of these places. */
export const CUTS = { first: 1, usual: 50, last: 99 } as const;

export interface QfRound extends Tricks {
  /** Whoever got the card at which the deck was cut leads. */
  readonly banker: number;
  /** Six cards that nobody gets to see before the end. */
  readonly bottom: readonly number[];
  /** By seat, what each 喜 of this round is worth. */
  readonly xi: readonly (readonly number[])[];
}

/** Deals from the card on at which the deck was cut. That one goes to the banker. */
export function deal(deck: readonly number[], cut: number, banker: number, options: QFOptions): QfRound {
  const cards = [...deck.slice(cut), ...deck.slice(0, cut)];
  const { handSize } = dealOf(options);
  const hands = Array.from({ length: PLAYERS }, (_, seat) => {
    const from = handSize * ((seat - banker + PLAYERS) % PLAYERS);
    return cards.slice(from, from + handSize);
  });
  const bottom = cards.slice(PLAYERS * handSize);
  return { ...openTricks(hands, banker), banker, bottom, xi: hands.map(() => []) };
}

/** The round with the 喜分 of what the seat has just played, whoever wins the trick. */
export function withXi(round: QfRound, seat: number, cards: readonly number[]): QfRound {
  const play = readPlay(cards);
  const worth = play ? xiOf(play) : 0;
  if (!worth) return round;
  return { ...round, xi: round.xi.map((before, i) => (i === seat ? [...before, worth] : before)) };
}
