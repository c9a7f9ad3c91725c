import type { Tricks } from "../rules/tricks";

/**
 * The hands of a round as whoever is to act sees them, and the cards that nobody holds: of what this player doesn't know,
 * nothing says where it is.
 */
export function seenInTurn({ hands, seat }: Tricks, rest: readonly number[]) {
  const unseen = [...hands.filter((_, other) => other !== seat), rest].flat().sort((a, b) => a - b);
  return {
    hands: hands.map((hand, other) => (other === seat ? hand : unseen.splice(0, hand.length))),
    rest: unseen,
  };
}
