import { FACE_NAMES, faceOf } from "../cards";

/** How many cards of a rank the player has not seen yet. */
export interface RankLeft {
  name: string;
  left: number;
}

/** From the highest to the lowest, as most games have them: jokers, 2, ace, king ... 3. */
const FACES = [15, 14, 2, 1, 13, 12, 11, 10, 9, 8, 7, 6, 5, 4, 3];
const JOKERS: Readonly<Record<number, string>> = { 15: "大王", 14: "小王" };

/** Counts the cards of a deck that nobody has shown. Ranks that the deck doesn't have are left out. */
export function countCards(deck: readonly number[], seen: readonly number[]): RankLeft[] {
  const count = (cards: readonly number[], face: number) =>
    cards.filter((card) => faceOf(card) === face).length;
  return FACES.filter((face) => count(deck, face) > 0).map((face) => ({
    name: JOKERS[face] ?? FACE_NAMES[face - 1]!,
    left: Math.max(0, count(deck, face) - count(seen, face)),
  }));
}
