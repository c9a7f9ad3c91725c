import { pack52, Suit, suitOf } from "../../shared/poker/cards";

/** The deck for 2 to 6 players: one pack; the fifth player adds a second suit of spades, the sixth one of hearts. */
export function deckFor(players: number): number[] {
  const extra = [Suit.spades, Suit.hearts].slice(0, Math.max(0, players - 4));
  return [...pack52(), ...extra.flatMap((suit) => pack52().filter((card) => suitOf(card) === suit))];
}
