/** Seconds from card to card, for the last one's way, and for a whole hand. */
const DEAL = { friends: 0.02, gold: 0.04, most: 2, fall: 0.1, least: 1 };

/** How a hand of so many cards is dealt: the seconds from one to the next, and for all. The server waits as long. */
export function dealing(cards: number, isGold: boolean): { between: number; all: number } {
  const between = Math.min(isGold ? DEAL.gold : DEAL.friends, DEAL.most / cards);
  return { between, all: Math.max(DEAL.least, cards * between + DEAL.fall) };
}
