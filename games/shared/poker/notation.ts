import { BIG_JOKER, SMALL_JOKER } from "./cards";

const FACES = ["A", "2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K"];
const SUITS = "♦♣♥♠";

/**
 * Cards written for people, as in "♠5 10 K K joker JOKER": small letters mean the small joker. Cards without a
 * suit get mixed ones, a different one for each of four equal faces, so no straight is of one suit by accident.
 */
export function cardsOf(text: string): number[] {
  const seen: Record<string, number> = {};
  return (text.match(/\S+/g) ?? []).map((word) => {
    if (word.toLowerCase() === "joker") return word === "joker" ? SMALL_JOKER : BIG_JOKER;
    const face = FACES.indexOf(word.replace(/^[♦♣♥♠]/, "")) + 1;
    if (face === 0) throw new Error(`No card is called ${word}`);
    const named = SUITS.indexOf(word[0]!);
    const suit = named >= 0 ? named : (face + (seen[face] = (seen[face] ?? 0) + 1)) % 4;
    return suit * 0x10 + face;
  });
}
